namespace Quorvale;

/// <summary>A link and the words that go with it.</summary>
public sealed record ShareLinkContent(string URL, string Caption = "");

public sealed class ONDEXShareResult : BaseResult
{
    /// <summary>Where it was to go.</summary>
    public AccountPlatform platform;
}

/// <summary>Hands something to others. A desktop has no social networks: what goes to <see cref="AccountPlatform.System"/> arrives, all else is refused at once.</summary>
public sealed class ONDEXShare
{
    private Action<ONDEXShareResult>? _onShareCallback;

    public void ShareLink(AccountPlatform platform, ShareLinkContent content, Action<ONDEXShareResult> callback) => Hand(platform, callback, "shareTextToSystem", content.URL, content.Caption);

    /// <param name="filePath">Whoever gets the picture gets a copy.</param>
    public void ShareImage(AccountPlatform platform, string filePath, Action<ONDEXShareResult> callback) => Hand(platform, callback, "shareImageToSystem", filePath);

    /// <summary>Whoever waits hears it, also when it can't be read, or when he himself stumbles over it.</summary>
    internal void OnSharNotify(string message)
    {
        if (_onShareCallback is not { } waiting) return;
        try { waiting(BridgeText.Read<ONDEXShareResult>(message)); }
        catch (Exception error) when (error is not OutOfMemoryException) { waiting(new ONDEXShareResult { resultCode = ErrorCode.PluginError, message = error.Message }); }
    }

    private void Hand(AccountPlatform platform, Action<ONDEXShareResult> callback, string method, params object?[] arguments)
    {
        _onShareCallback = callback;
        if (platform == AccountPlatform.System) NativeSide.Current.Call("ShareDelegate", method, arguments);
        else callback(new ONDEXShareResult { resultCode = ErrorCode.UnsupportedOperation, platform = platform });
    }
}
