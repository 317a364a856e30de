using Quorvale.Engine;

namespace Quorvale;

/// <summary>The ways into an account. Names, passwords and proofs pass through it and are kept and logged nowhere here.</summary>
public sealed class ONDEXLogin
{
    internal const string Delegate = "LoginDelegate";

    internal readonly Waiting<LoginResult> _loginCompletion = new(), _restoreLoginCompletion = new();
    internal readonly Waiting<BaseResult> _logoutCompletion = new(), _saveGuestCompletion = new();
    internal readonly Waiting<GetAvailableLoginPlatformsResult> _getAvailableLoginPlatformsCompletion = new();
    private readonly Waiting<OnFindBackGuestResult> _findBackGuestCb = new();

    /// <summary>Who came in last on this machine.</summary>
    public LoginResult GetLoginRecord() => BridgeText.Read<LoginResult>(NativeSide.Ask<string>(Delegate, "getLoginRecord"));

    public void Login(AccountPlatform accountPlatform, Action<LoginResult> completion)
    {
        _loginCompletion.For(completion);
        Call("login", (int)accountPlatform);
    }

    public void Login(LoginParams loginParams, Action<LoginResult> completion)
    {
        _loginCompletion.For(completion);
        Call("login", loginParams.Serialize());
    }

    /// <summary>This machine has no dialog of its own: whoever comes in by another way is told here, too.</summary>
    public void ShowLoginDialog(AggregatedLoginParams loginParams, Action<LoginResult> completion, SceneObject? parent, ThemeType themeType) => _loginCompletion.For(completion);

    /// <summary>The player of the last time, without a question.</summary>
    public void RestoreLogin(Action<LoginResult> completion)
    {
        _restoreLoginCompletion.For(completion);
        Call("restoreLogin");
    }

    public void LogoutDirectly() => Call("logoutDirectly");

    public void LogoutWithCompletion(Action<BaseResult> completion)
    {
        _logoutCompletion.For(completion);
        Call("logout");
    }

    public void GetAvailableLoginPlatforms(Action<GetAvailableLoginPlatformsResult> completion)
    {
        _getAvailableLoginPlatformsCompletion.For(completion);
        Call("getAvailableLoginPlatforms");
    }

    public void DeleteGuest() => Call("deleteGuest");
    public bool HasGuestAccount() => NativeSide.Ask<bool>(Delegate, "hasGuestAccount");
    public IFacebookLogger GetFacebookLogger() => new NativeEventLogger();
    public string GetGuestUid() => NativeSide.Ask<string>(Delegate, "getGuestUID");
    public string GetGuestPassword() => NativeSide.Ask<string>(Delegate, "getGuestPassword");

    /// <summary>Gives the guest of this machine a name and a password, by which he comes in elsewhere.</summary>
    public void SaveGuest(string uid, string password, Action<BaseResult> completion)
    {
        _saveGuestCompletion.For(completion);
        Call("saveGuest", uid, password);
    }

    public void FindBackGuest(Action<OnFindBackGuestResult> callback)
    {
        _findBackGuestCb.For(callback);
        Call("findBackGuest");
    }

    internal void OnFindBackGuest(string message)
    {
        var found = BridgeText.Read<OnFindBackGuestResult>(message);
        if (found.IsSuccess) Log.Info("FindBackGuest() success");
        _findBackGuestCb.Tell(found);
    }

    private static void Call(string method, params object?[] arguments) => NativeSide.Current.Call(Delegate, method, arguments);
}

/// <summary>Ties a guest's account to another one that he has.</summary>
public sealed class ONDEXBind
{
    private const string Delegate = "BindDelegate";

    private readonly Waiting<OnGetBindingTokenResult> _getGuestBindingTokenCompletion = new(), _getPlatformBindingTokenCompletion = new();
    private readonly Waiting<OnGetPlatformBindingInfoResult> _getPlatformBindingInfoCompletion = new();
    internal readonly Waiting<BaseResult> _onBindGuestSuccessCompletion = new();

    public void GetGuestBindingTokenV2(AccountPlatform platform, Action<OnGetBindingTokenResult> completion)
    {
        _getGuestBindingTokenCompletion.For(completion);
        Call("getGuestBindingTokenV2", (int)platform);
    }

    public void OnBindGuestSuccess(Action<BaseResult> completion)
    {
        _onBindGuestSuccessCompletion.For(completion);
        Call("onBindGuestSuccess");
    }

    public void OnBindGuestFailure() => Call("onBindGuestFailure");

    public void GetPlatformBindingInfo(Action<OnGetPlatformBindingInfoResult> completion)
    {
        _getPlatformBindingInfoCompletion.For(completion);
        Call("getPlatformBindingInfo");
    }

    public void GetPlatformBindingToken(AccountPlatform platform, Action<OnGetBindingTokenResult> completion)
    {
        _getPlatformBindingTokenCompletion.For(completion);
        Call("getPlatformBindingToken", (int)platform);
    }

    public void OnBindPlatformCompleted() => Call("onBindPlatformCompleted");

    internal void OnGetGuestBindingToken(string message) => Hear(message, _getGuestBindingTokenCompletion, "GetGuestBindingToken");
    internal void OnGetPlatformBindingInfo(string message) => Hear(message, _getPlatformBindingInfoCompletion, "GetPlatformBindingInfo");
    internal void OnGetPlatformBindingToken(string message) => Hear(message, _getPlatformBindingTokenCompletion, "GetPlatformBindingToken");

    private static void Hear<T>(string message, Waiting<T> waiting, string what) where T : BaseResult
    {
        var result = BridgeText.Read<T>(message);
        if (result.IsSuccess) Log.Info($"{what}() success");
        waiting.Tell(result);
    }

    private static void Call(string method, params object?[] arguments) => NativeSide.Current.Call(Delegate, method, arguments);
}
