using ONDEX.Internal;

namespace ONDEX;

public sealed class ONDEXShareResult : BaseResult
{
    /// <summary>Where it was to go.</summary>
    public AccountPlatform platform;
}

public interface IONDEXShare
{
    void ShareLink(AccountPlatform platform, IShareLinkContent? content, Action<ONDEXShareResult>? callback);
    void ShareImage(AccountPlatform platform, IShareImageContent? content, Action<ONDEXShareResult>? callback);
    void ShareVideo(AccountPlatform platform, IShareVideoContent? content, Action<ONDEXShareResult>? callback);
    void InviteFriends(AccountPlatform platform, ShareRequest request, Action<ONDEXShareResult>? callback);
    void SendGameMessageToFriends(AccountPlatform platform, List<string> friendIds, ShareRequest request, Action<ONDEXShareResult>? callback);
}

/// <summary>
/// Hands something to others. What goes to <see cref="AccountPlatform.System"/> the machine takes, and answers later. The social networks refuse at once: this
/// machine has none, and what is no content for them is wrong everywhere. A platform where nobody shares anything doesn't answer.
/// </summary>
public sealed class ONDEXShare : IONDEXShare
{
    private Action<ONDEXShareResult>? _onShareCallback;

    public void ShareLink(AccountPlatform platform, IShareLinkContent? content, Action<ONDEXShareResult>? callback) => Hand(platform, callback,
        content is ShareLinkContent || platform == AccountPlatform.Tiktok,
        content is ShareLinkContent link ? () => Call("shareTextToSystem", link.URL, link.Caption, "") : null);

    public void ShareImage(AccountPlatform platform, IShareImageContent? content,
        Action<ONDEXShareResult>? callback) => Hand(platform, callback, platform switch
    {
        AccountPlatform.Tiktok => content is TiktokImageContent,
        AccountPlatform.Vkontakte => content is ShareImageContent { FilePaths.Length: > 0 },
        _ => content is ShareImageContent,
    }, content is ShareImageContent image ? () => Call("shareImageToSystem", image.FilePath()) : null);

    public void ShareVideo(AccountPlatform platform, IShareVideoContent? content, Action<ONDEXShareResult>? callback) => Hand(platform, callback,
        platform == AccountPlatform.Tiktok ? content is TiktokVideoContent : content is ShareVideoContent,
        content is ShareVideoContent video ? () => Call("shareVideoToSystem", video.FilePath()) : null);

    public void InviteFriends(AccountPlatform platform, ShareRequest request, Action<ONDEXShareResult>? callback) =>
        Hand(platform, callback, isRight: true, null);

    public void SendGameMessageToFriends(AccountPlatform platform, List<string> friendIds, ShareRequest request, Action<ONDEXShareResult>? callback) =>
        Hand(platform, callback, platform != AccountPlatform.Facebook || friendIds.Count > 0, null);

    public static ShareFacebookScene ConvertToFacebookScene(int scene) =>
        Enum.IsDefined((ShareFacebookScene)scene) ? (ShareFacebookScene)scene : ShareFacebookScene.Wall;

    public void OnInviteFriends(string message) => OnSharNotify(message);
    public void OnSendGameMessageToFriends(string message) => OnSharNotify(message);

    /// <summary>Whoever waits hears it, also when it can't be read, or when he himself stumbles over it.</summary>
    public void OnSharNotify(string message)
    {
        if (_onShareCallback is not { } waiting) return;
        try { waiting(BridgeText.Read<ONDEXShareResult>(message)); }
        catch (Exception error) when (error is not OutOfMemoryException)
        {
            waiting(new ONDEXShareResult { resultCode = ErrorCode.PluginError, message = error.Message });
        }
    }

    /// <param name="isRight">The content is of the kind that this platform takes.</param>
    /// <param name="share">How the machine takes it; nothing for what it can't take.</param>
    private void Hand(AccountPlatform platform, Action<ONDEXShareResult>? callback, bool isRight, Action? share)
    {
        _onShareCallback = callback;
        switch (platform)
        {
            case AccountPlatform.System when share != null: share(); break;
            case AccountPlatform.System or AccountPlatform.Facebook or AccountPlatform.Vkontakte or AccountPlatform.Line or AccountPlatform.Twitter
                or AccountPlatform.Instagram or AccountPlatform.Telegram or AccountPlatform.Whatsapp or AccountPlatform.Tiktok:
                callback?.Invoke(new() { platform = platform, resultCode = isRight ? ErrorCode.UnsupportedOperation : ErrorCode.InvalidParameter });
                break;
        }
    }

    private static void Call(string method, params object?[] arguments) => NativeSide.Current.Call("ShareDelegate", method, arguments);
}
