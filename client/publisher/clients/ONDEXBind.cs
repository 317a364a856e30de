/*
 * Passes the steps of tying a guest or a platform account to the native side and hands the answers
 * back to whoever asked. A request with a completion keeps it in a field and then makes the call
 * by name; the answer comes as text to the public method that reads the same field. Such a field
 * holds one completion and isn't cleared after use, so a second request before the first answer
 * takes the first caller's place.
 */
using ONDEX.Internal;
using Quorvale.Engine;

namespace ONDEX;

public interface IONDEXBind
{
    void GetGuestBindingTokenV2(AccountPlatform platform, Action<OnGetBindingTokenResult>? completion);
    void OnBindGuestSuccess(Action<BaseResult>? completion);
    void OnBindGuestFailure();
    void GetPlatformBindingInfo(Action<OnGetPlatformBindingInfoResult>? completion);
    void GetPlatformBindingToken(AccountPlatform platform, Action<OnGetBindingTokenResult>? completion);
    void OnBindPlatformCompleted();
}

/// <summary>Ties the guest of this machine to an account that he has elsewhere, and tells which ones he has tied.</summary>
public sealed class ONDEXBind : IONDEXBind
{
    internal const string Delegate = "BindDelegate";

    private Action<BaseResult>? _onBindGuestSuccessCompletion;
    private Action<OnGetBindingTokenResult>? _getGuestBindingTokenCompletion, _getPlatformBindingTokenCompletion;
    private Action<OnGetPlatformBindingInfoResult>? _getPlatformBindingInfoCompletion;

    public void GetGuestBindingTokenV2(AccountPlatform platform, Action<OnGetBindingTokenResult>? completion)
    {
        // Kept before the call goes out, so that an answer given while the call still runs would
        // find it.
        _getGuestBindingTokenCompletion = completion;
        Call("getGuestBindingTokenV2", (int)platform);
    }

    public void OnBindGuestSuccess(Action<BaseResult>? completion)
    {
        _onBindGuestSuccessCompletion = completion;
        Call("onBindGuestSuccess");
    }

    public void OnBindGuestFailure() => Call("onBindGuestFailure");

    public void GetPlatformBindingInfo(Action<OnGetPlatformBindingInfoResult>? completion)
    {
        _getPlatformBindingInfoCompletion = completion;
        Call("getPlatformBindingInfo");
    }

    public void GetPlatformBindingToken(AccountPlatform platform, Action<OnGetBindingTokenResult>? completion)
    {
        _getPlatformBindingTokenCompletion = completion;
        Call("getPlatformBindingToken", (int)platform);
    }

    public void OnBindPlatformCompleted() => Call("onBindPlatformCompleted");

    /// <summary>
    /// Shares its name with the request: the overload with an Action asks, this one answers. On the
    /// class a bare null fits both and doesn't compile.
    /// </summary>
    public void OnBindGuestSuccess(string msg) => _onBindGuestSuccessCompletion.Hear(msg);
    /// <summary>
    /// Answers GetGuestBindingTokenV2, although the V2 is missing here: the two meet in the field.
    /// </summary>
    public void OnGetGuestBindingToken(string msg) => Hear(_getGuestBindingTokenCompletion, msg, "GetGuestBindingToken() success");
    public void OnGetPlatformBindingInfo(string msg) => Hear(_getPlatformBindingInfoCompletion, msg, "GetPlatformBindingInfo() success");
    public void OnGetPlatformBindingToken(string msg) => Hear(_getPlatformBindingTokenCompletion, msg, "GetPlatformBindingToken() success");

    private static void Hear<T>(Action<T>? completion, string msg, string line) where T : BaseResult
    {
        // The text is read even where nobody waits, since the log line depends on it. A failure
        // isn't logged, but still reaches the completion.
        var result = BridgeText.Read<T>(msg);
        if (result.IsSuccess) Log.Info(line);
        completion?.Invoke(result);
    }

    private static void Call(string method, params object?[] arguments) => NativeSide.Current.Call(Delegate, method, arguments);
}
