using Quorvale.Engine;

namespace Quorvale;

/// <summary>A link and the words that go with it.</summary>
public sealed record ShareLinkContent(string URL, string Caption = "")
{
    /// <summary>The link stands last, so that whoever copies all of it can paste it as it is.</summary>
    public override string ToString() => $"{Caption} {URL}".Trim();
}

/// <param name="FilePath">The picture. Whoever gets it gets a copy.</param>
public sealed record ShareImageContent(string FilePath);

/// <param name="message">Of a picture: where it lies now.</param>
public sealed record ONDEXShareResult(ErrorCode resultCode, string message, AccountPlatform platform) : BaseResult(resultCode, message);

/// <summary>Hands something to others. A desktop has no list of friends to choose from: words go to the clipboard, pictures where the player keeps his own.</summary>
public sealed class ONDEXShare
{
    public void ShareLink(AccountPlatform platform, ShareLinkContent content, Action<ONDEXShareResult> callback) => Hand(platform, callback, () =>
    {
        Device.Instance.Clipboard = content.ToString();
        return "";
    });

    public void ShareImage(AccountPlatform platform, ShareImageContent content, Action<ONDEXShareResult> callback) => Hand(platform, callback, () =>
    {
        var folder = Directory.CreateDirectory(Game.Current.Host.PicturesFolder).FullName;
        var copy = Path.Combine(folder, Path.GetFileName(content.FilePath));
        File.Copy(content.FilePath, copy, overwrite: true);
        return copy;
    });

    private static void Hand(AccountPlatform platform, Action<ONDEXShareResult> callback, Func<string> share)
    {
        ONDEXShareResult result;
        try { result = platform == AccountPlatform.System ? new(ErrorCode.Success, share(), platform) : new(ErrorCode.UnsupportedOperation, "", platform); }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or ArgumentException) { result = new(ErrorCode.PluginError, error.Message, platform); }
        OndexLogger.Info(() => $"Shared by way of {platform}: {result.resultCode}");
        ONDEXHandler.Answer(callback, result);
    }
}
