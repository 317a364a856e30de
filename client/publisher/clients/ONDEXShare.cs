namespace Quorvale;

public sealed class ONDEXShareResult : BaseResult
{
    /// <summary>Where it was to go.</summary>
    public AccountPlatform platform;
}

/// <summary>What friends are to read when they are invited.</summary>
public sealed class ShareRequest
{
    public string Title = "", Message = "", MetaData = "", ObjectId = "";
}

/// <summary>Hands something to others. A desktop has no social networks: what goes to <see cref="AccountPlatform.System"/> arrives, all else is refused at once.</summary>
public sealed class ONDEXShare
{
    private const string Delegate = "ShareDelegate";

    private static readonly HashSet<AccountPlatform> networks =
        [AccountPlatform.Facebook, AccountPlatform.Vkontakte, AccountPlatform.Line, AccountPlatform.Twitter, AccountPlatform.Instagram, AccountPlatform.Telegram, AccountPlatform.Whatsapp, AccountPlatform.Tiktok];

    private Action<ONDEXShareResult>? _onShareCallback;

    public void ShareLink(AccountPlatform platform, IShareLinkContent? content, Action<ONDEXShareResult> callback) =>
        Hand(platform, callback, content is ShareLinkContent || platform == AccountPlatform.Tiktok, "shareTextToSystem", () => [((ShareLinkContent)content!).URL, ((ShareLinkContent)content).Caption, ""]);

    public void ShareImage(AccountPlatform platform, IShareImageContent? content, Action<ONDEXShareResult> callback) => Hand(platform, callback, platform switch
    {
        AccountPlatform.Tiktok => content is TiktokImageContent,
        AccountPlatform.Vkontakte => content is ShareImageContent { FilePaths.Length: > 0 },
        _ => content is ShareImageContent,
    }, "shareImageToSystem", () => [((ShareImageContent)content!).FilePath()]);

    public void ShareVideo(AccountPlatform platform, IShareVideoContent? content, Action<ONDEXShareResult> callback) =>
        Hand(platform, callback, platform == AccountPlatform.Tiktok ? content is TiktokVideoContent : content is ShareVideoContent, "shareVideoToSystem", () => [((ShareVideoContent)content!).FilePath()]);

    public void InviteFriends(AccountPlatform platform, ShareRequest request, Action<ONDEXShareResult> callback) => Refuse(platform, callback, isRight: true);

    public void SendGameMessageToFriends(AccountPlatform platform, List<string> friendIds, ShareRequest request, Action<ONDEXShareResult> callback) =>
        Refuse(platform, callback, platform != AccountPlatform.Facebook || friendIds.Count > 0);

    /// <summary>Whoever waits hears it, also when it can't be read, or when he himself stumbles over it.</summary>
    internal void OnSharNotify(string message)
    {
        if (_onShareCallback is not { } waiting) return;
        try { waiting(BridgeText.Read<ONDEXShareResult>(message)); }
        catch (Exception error) when (error is not OutOfMemoryException) { waiting(new ONDEXShareResult { resultCode = ErrorCode.PluginError, message = error.Message }); }
    }

    private void Hand(AccountPlatform platform, Action<ONDEXShareResult> callback, bool isRight, string method, Func<object?[]> arguments)
    {
        if (platform != AccountPlatform.System || !isRight)
        {
            Refuse(platform, callback, isRight);
            return;
        }
        _onShareCallback = callback;
        NativeSide.Current.Call(Delegate, method, arguments());
    }

    /// <param name="isRight">The thing could go there, if there were a way.</param>
    private void Refuse(AccountPlatform platform, Action<ONDEXShareResult> callback, bool isRight)
    {
        _onShareCallback = callback;
        // Where nothing can be shared at all, nobody answers.
        if (platform != AccountPlatform.System && !networks.Contains(platform)) return;
        callback(new ONDEXShareResult { resultCode = isRight ? ErrorCode.UnsupportedOperation : ErrorCode.InvalidParameter, platform = platform });
    }
}
