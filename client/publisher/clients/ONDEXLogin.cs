namespace Quorvale;

/// <summary>The ways into an account. Names, passwords and proofs pass through it and are kept and logged nowhere here.</summary>
public sealed class ONDEXLogin
{
    internal const string Delegate = "LoginDelegate";

    internal readonly Waiting<LoginResult> _loginCompletion = new(), _restoreLoginCompletion = new();
    internal readonly Waiting<BaseResult> _logoutCompletion = new();

    public void Login(AccountPlatform accountPlatform, Action<LoginResult> completion)
    {
        _loginCompletion.For(completion);
        NativeSide.Current.Call(Delegate, "login", (int)accountPlatform);
    }

    public void Login(PasswordLoginParams loginParams, Action<LoginResult> completion)
    {
        _loginCompletion.For(completion);
        NativeSide.Current.Call(Delegate, "login", BridgeText.Write(loginParams));
    }

    /// <summary>The player of the last time, without a question.</summary>
    public void RestoreLogin(Action<LoginResult> completion)
    {
        _restoreLoginCompletion.For(completion);
        NativeSide.Current.Call(Delegate, "restoreLogin");
    }

    public void LogoutWithCompletion(Action<BaseResult> completion)
    {
        _logoutCompletion.For(completion);
        NativeSide.Current.Call(Delegate, "logout");
    }
}
