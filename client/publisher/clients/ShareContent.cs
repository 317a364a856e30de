/*
 * Describes what a player can share: links, images and videos, with extra fields for particular
 * networks. ONDEXShare takes these objects by their interface and then tests the concrete type.
 * The Facebook and Instagram kinds inherit from the plain ones and pass wherever those are
 * accepted, while the Tiktok kinds share only the interface and don't. File contents also load
 * their first file in the background and answer through a callback.
 */
using Quorvale.Engine;

namespace ONDEX;

/// <summary>
/// Empty on purpose of typing: an image can't be passed where a link is asked for, though neither
/// has members in common.
/// </summary>
public interface IShareLinkContent;
public interface IShareImageContent;
public interface IShareVideoContent;

/// <summary>
/// ONDEXShare.ConvertToFacebookScene casts plain numbers to this, so the order matters: 2 gives
/// Reels, and 9, which has no name, gives Wall.
/// </summary>
public enum ShareFacebookScene { Messenger, Wall, Reels, Story }

public sealed class ShareRequest
{
    public string Title = "", Message = "", MetaData = "", ObjectId = "";
}

/// <summary>A link and the words that go with it.</summary>
public class ShareLinkContent : IShareLinkContent
{
    public string URL = "", AssetIdentifier = "", Caption = "";
    public bool EnableEdit;
    public string[] Hashtags = [];

    /// <summary>
    /// Only the first tag is used; an empty array gives an empty text.
    /// </summary>
    public string Hashtag() => Hashtags.FirstOrDefault("");
    /// <summary>
    /// Trims spaces at the ends only. With a tag but no caption, two spaces remain between address
    /// and tag.
    /// </summary>
    public override string ToString() => $"{URL} {Caption} {Hashtag()}".Trim(' ');
}

public class ShareFileContent
{
    private string[] _filePaths = [];

    /// <summary>
    /// Setting copies the array, so later changes to the caller's array don't reach this object;
    /// setting null throws. Reading returns the inner array itself.
    /// </summary>
    public string[] FilePaths { get => _filePaths; set => _filePaths = [.. value]; }

    public string FilePath() => _filePaths.FirstOrDefault("");

    /// <summary>
    /// Ignores case and adds no separator: with prefix "img/", "a.png" becomes "img/a.png" and
    /// "IMG/a.png" stays. A second call therefore changes nothing.
    /// </summary>
    public static string EnsurePathPrefix(string prefix, string path) => path.StartsWith(prefix, StringComparison.OrdinalIgnoreCase) ? path : prefix + path;

    /// <param name="callback">Hears the first file; nothing where there is none.</param>
    public void GetFileData(Action<byte[]> callback)
    {
        if (_filePaths.Length == 0)
        {
            // Answers before this method returns, whereas a file is answered after its reading.
            callback([]);
            return;
        }
        Log.Info($"GetFileData: {_filePaths[0]}");
        _ = LoadFileAsync(_filePaths[0], callback);
    }

    /// <param name="callback">Hears it on the thread that asks.</param>
    public static async Task LoadFileAsync(string filePath, Action<byte[]> callback)
    {
        byte[] data;
        // Reads on a pool thread so the caller isn't held up. The await then returns to the
        // caller's synchronization context, where there is one.
        try { data = await Task.Run(() => File.ReadAllBytes(filePath)); }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException)
        {
            Log.Error($"Failed to load file: {filePath} due to:{error.Message}");
            data = [];
        }
        // Stands outside the try, so an IOException thrown by the callback isn't taken for a
        // failed read. An unreadable file and an empty one look alike here: no bytes.
        callback(data);
    }
}

public class ShareImageContent : ShareFileContent, IShareImageContent
{
    public ShareLinkContent LinkContent = new();
}

public class ShareVideoContent : ShareFileContent, IShareVideoContent
{
    public ShareLinkContent LinkContent = new();
    public byte[] PreviewImageData = [];
}

public sealed class ShareFacebookLinkContent : ShareLinkContent
{
    /// <summary>
    /// Set explicitly, because the enum's default value would be Messenger.
    /// </summary>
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
    public byte[] StickerData = [];
}

public class ShareFacebookStoryContent : ShareFacebookVideoContent
{
    public byte[] BackgroundImageData = [], StickerData = [];
    public string TopBackgroundColor = "", BottomBackgroundColor = "";
}

public sealed class ShareInstagramStoryContent : ShareFacebookStoryContent;

public sealed class ShareInstagramImageStoryContent : ShareImageContent
{
    public string TopBackgroundColor = "", BottomBackgroundColor = "";
}

/// <summary>
/// Names its files by identities and has no paths, so ONDEXShare has nothing to hand to the machine
/// for it.
/// </summary>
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
