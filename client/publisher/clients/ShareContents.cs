/*
 * Holds the game's own descriptions of shared links, images and videos. Two base classes carry the
 * work: one joins a link with its words, the other keeps a private list of paths and reads the
 * first file without blocking. The kinds for single networks add fields to these, except the
 * Tiktok ones, which stand alone behind the interfaces. A reader gets its bytes only through the
 * callback.
 */
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// Has no members; it only lets the compiler keep links, images and videos apart. To reach the
/// data, code must test for the concrete type.
/// </summary>
public interface IShareLinkContent;
public interface IShareImageContent;
public interface IShareVideoContent;

/// <summary>Where on its pages a social network shows it.</summary>
public enum ShareFacebookScene { Messenger, Wall, Reels, Story }

/// <summary>A link and the words that go with it.</summary>
public class ShareLinkContent : IShareLinkContent
{
    public string URL = "", AssetIdentifier = "", Caption = "";
    public bool EnableEdit;
    public string[] Hashtags = [];

    /// <summary>
    /// The length check lets a link without tags give an empty text instead of an index error.
    /// </summary>
    public string Hashtag() => Hashtags.Length > 0 ? Hashtags[0] : "";
    /// <summary>
    /// Trims all white space at both ends, so a line break after the caption goes too when there is
    /// no tag. Gaps in the middle stay.
    /// </summary>
    public override string ToString() => $"{URL} {Caption} {Hashtag()}".Trim();
}

/// <summary>Files that somebody shall get: copies of them.</summary>
public class ShareFileContent
{
    private string[] _filePaths = [];

    /// <summary>
    /// The setter takes a copy, so the caller keeps its own array and may change it freely. The
    /// getter hands out the array held here.
    /// </summary>
    public string[] FilePaths { get => _filePaths; set => _filePaths = [.. value]; }

    public string FilePath() => _filePaths.Length > 0 ? _filePaths[0] : "";

    /// <summary>
    /// Safe to repeat: once the prefix is there, in upper or lower case, the path comes back
    /// unchanged. Nothing is put between prefix and path, so the prefix must bring its own
    /// separator.
    /// </summary>
    public static string EnsurePathPrefix(string prefix, string path) => path.StartsWith(prefix, StringComparison.OrdinalIgnoreCase) ? path : prefix + path;

    public void GetFileData(Action<byte[]> callback)
    {
        // Covers an empty list and an empty first path alike. Later paths aren't tried: with ""
        // and "b.png" the callback hears no bytes.
        if (FilePath() is not { Length: > 0 } path)
        {
            callback([]);
            return;
        }
        Log.Info($"GetFileData: {path}");
        // Returns while the file is still being read. No task comes back, so the callback is the
        // only sign that the reading has ended.
        LoadFileAsync(path, callback);
    }

    /// <summary>Reads on another thread, and answers on this one. Nothing comes of a file that can't be read.</summary>
    public static async void LoadFileAsync(string filePath, Action<byte[]> callback)
    {
        // Starts empty so that a failed read, which is only logged, still leaves something to hand
        // over.
        byte[] data = [];
        try { data = await Task.Run(() => File.ReadAllBytes(filePath)); }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException or NotSupportedException) { Log.Error($"Failed to load file: {filePath} due to: {error.Message}"); }
        // Reached after success and after each of the caught failures, and placed outside the try
        // so that the callback's own exceptions aren't logged as a loading error.
        callback(data);
    }
}

public class ShareImageContent : ShareFileContent, IShareImageContent
{
    /// <summary>
    /// Each image starts with its own empty link, so its fields can be filled in without creating
    /// one first.
    /// </summary>
    public ShareLinkContent LinkContent = new();
}

public class ShareVideoContent : ShareFileContent, IShareVideoContent
{
    public ShareLinkContent LinkContent = new();
    public byte[] PreviewImageData = [];
}

public sealed class ShareFacebookLinkContent : ShareLinkContent
{
    public ShareFacebookScene Scene = ShareFacebookScene.Wall;
}

public sealed class ShareFacebookImageContent : ShareImageContent
{
    public ShareFacebookScene Scene = ShareFacebookScene.Wall;
}

public class ShareFacebookVideoContent : ShareVideoContent
{
    public ShareFacebookScene Scene = ShareFacebookScene.Wall;
}

public sealed class ShareFacebookReelsContent : ShareFacebookVideoContent
{
    /// <summary>
    /// Null until somebody sets it, whereas the story's sticker starts as an empty array. Test for
    /// null before asking its length.
    /// </summary>
    public byte[]? StickerData;
}

public class ShareFacebookStoryContent : ShareFacebookVideoContent
{
    public byte[] BackgroundImageData = [], StickerData = [];
    public string TopBackgroundColor = "", BottomBackgroundColor = "";
}

/// <summary>
/// Adds nothing but its type, by which it can be told from a Facebook story while keeping the same
/// fields.
/// </summary>
public sealed class ShareInstagramStoryContent : ShareFacebookStoryContent;

public sealed class ShareInstagramImageStoryContent : ShareImageContent
{
    /// <summary>
    /// Repeated from the story class, because this one descends from the image branch and can't
    /// inherit them from the video branch.
    /// </summary>
    public string TopBackgroundColor = "", BottomBackgroundColor = "";
}

public sealed class TiktokImageContent : IShareImageContent
{
    public string[] FileIdentities = [];
    public bool IsGreenScreen;
}

public sealed class TiktokVideoContent : IShareVideoContent
{
    public string[] FileIdentities = [];
    public bool IsGreenScreen;
}
