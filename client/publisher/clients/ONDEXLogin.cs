/*
 * Carries logins, logouts and the care of the guest account between the game and the native side.
 * Some questions, such as whether a guest exists, are asked with Ask and answered in the return
 * value. The others go out through Call, and those with a completion store it first, to be invoked
 * when the matching public method is given the answer's text. Nothing here checks the order of
 * calls or remembers who is logged in.
 */
using ONDEX.Internal;
using Quorvale.Engine;

namespace ONDEX;

public interface IONDEXLogin
{
    delegate void FindBackGuestCb(OnFindBackGuestResult result);

    LoginResult GetLoginRecord();
    void Login(AccountPlatform accountPlatform, Action<LoginResult>? completion);
    void Login(LoginParams loginParams, Action<LoginResult>? completion);
    /// <summary>
    /// The implementation uses the completion alone and makes no native call; the parameters, the
    /// parent and the theme have no effect.
    /// </summary>
    void ShowLoginDialog(AggregatedLoginParams loginParams, Action<LoginResult>? completion, SceneObject? parent, ThemeType themeType);
    void RestoreLogin(Action<LoginResult>? completion);
    void LogoutDirectly();
    void LogoutWithCompletion(Action<BaseResult>? completion);
    void GetAvailableLoginPlatforms(Action<GetAvailableLoginPlatformsResult>? completion);
    void DeleteGuest();
    bool HasGuestAccount();
    IFacebookLogger GetFacebookLogger();
    string GetGuestUid();
    string GetGuestPassword();
    void SaveGuest(string uid, string password, Action<BaseResult>? completion);
    void FindBackGuest(FindBackGuestCb? callback);
}

/// <summary>The ways into an account. Names, passwords and proofs pass through it and are kept and logged nowhere here.</summary>
public sealed class ONDEXLogin : IONDEXLogin
{
    internal const string Delegate = "LoginDelegate";

    /// <summary>
    /// Both forms of Login and ShowLoginDialog share the first field, so the latest of the three
    /// takes the place of a caller still waiting. A restored login has its own and doesn't disturb
    /// them.
    /// </summary>
    private Action<LoginResult>? _loginCompletion, _restoreLoginCompletion;
    private Action<BaseResult>? _logoutCompletion, _saveGuestCompletion;
    private Action<GetAvailableLoginPlatformsResult>? _getAvailableLoginPlatformsCompletion;
    private IONDEXLogin.FindBackGuestCb? _findBackGuestCb;

    /// <summary>Who is in, as the machine knows it.</summary>
    public LoginResult GetLoginRecord() => BridgeText.Read<LoginResult>(NativeSide.Ask<string>(Delegate, "getLoginRecord"));

    public void Login(AccountPlatform accountPlatform, Action<LoginResult>? completion)
    {
        _loginCompletion = completion;
        Call("login", (int)accountPlatform);
    }

    public void Login(LoginParams loginParams, Action<LoginResult>? completion)
    {
        _loginCompletion = completion;
        // Same native method as the overload above, told apart only by its argument: there the
        // platform's number, here the serialized parameters.
        Call("login", loginParams.Serialize());
    }

    /// <summary>A machine without such a dialog shows none: whoever waits hears the next login.</summary>
    public void ShowLoginDialog(AggregatedLoginParams loginParams, Action<LoginResult>? completion, SceneObject? parent, ThemeType themeType) =>
        _loginCompletion = completion;

    /// <summary>The player of the last time, without a question.</summary>
    public void RestoreLogin(Action<LoginResult>? completion)
    {
        _restoreLoginCompletion = completion;
        Call("restoreLogin");
    }

    /// <summary>
    /// Another native method than the logout with a completion. It leaves _logoutCompletion alone,
    /// so one stored earlier stays there and would hear whatever OnLogout is given next.
    /// </summary>
    public void LogoutDirectly() => Call("logoutDirectly");

    public void LogoutWithCompletion(Action<BaseResult>? completion)
    {
        _logoutCompletion = completion;
        Call("logout");
    }

    public void GetAvailableLoginPlatforms(Action<GetAvailableLoginPlatformsResult>? completion)
    {
        _getAvailableLoginPlatformsCompletion = completion;
        Call("getAvailableLoginPlatforms");
    }

    public void DeleteGuest() => Call("deleteGuest");
    public bool HasGuestAccount() => NativeSide.Ask<bool>(Delegate, "hasGuestAccount");
    /// <summary>
    /// Makes a new logger at each call; a caller who wants to go on with the same one has to keep
    /// it.
    /// </summary>
    public IFacebookLogger GetFacebookLogger() => new SocialLogger();
    public string GetGuestUid() => NativeSide.Ask<string>(Delegate, "getGuestUID");
    public string GetGuestPassword() => NativeSide.Ask<string>(Delegate, "getGuestPassword");

    public void SaveGuest(string uid, string password, Action<BaseResult>? completion)
    {
        _saveGuestCompletion = completion;
        Call("saveGuest", uid, password);
    }

    public void FindBackGuest(IONDEXLogin.FindBackGuestCb? callback)
    {
        _findBackGuestCb = callback;
        Call("findBackGuest");
    }

    public void OnLogin(string msg) => _loginCompletion.Hear(msg);
    public void OnRestoreLogin(string msg) => _restoreLoginCompletion.Hear(msg);
    public void OnLogout(string msg) => _logoutCompletion.Hear(msg);
    public void OnGetAvailableLoginPlatforms(string msg) => _getAvailableLoginPlatformsCompletion.Hear(msg);
    public void OnSaveGuest(string msg) => _saveGuestCompletion.Hear(msg);

    public void OnFindBackGuest(string msg)
    {
        // FindBackGuestCb is a delegate type of its own and doesn't convert to an Action, so the
        // result is read and passed on by hand here. Success only decides about the log line: the
        // callback hears failures too.
        var result = BridgeText.Read<OnFindBackGuestResult>(msg);
        if (result.IsSuccess) Log.Info("FindBackGuest() success");
        _findBackGuestCb?.Invoke(result);
    }

    private static void Call(string method, params object?[] arguments) => NativeSide.Current.Call(Delegate, method, arguments);
}
