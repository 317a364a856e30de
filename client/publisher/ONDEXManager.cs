using Quorvale.Engine;

namespace Quorvale;

/// <summary>The game's own way to the clients: it sets them up, and lets the player in and out.</summary>
public sealed class ONDEXManager : Singleton<ONDEXManager>
{
    private const float SecondsToStart = 3;

    /// <summary>One of the platforms; the desktop has the guest's. The answer comes in a later frame.</summary>
    public void LoginToONDEX(AccountPlatform accountPlatform, Action<LoginResult> completion) => ONDEXHandler.LoginClient.Login(accountPlatform, completion);

    /// <summary>With a name and a password. Whether they are right, the backend says.</summary>
    public void LoginToONDEX(string name, string password, Action<LoginResult> completion) => ONDEXHandler.LoginClient.Login(new PasswordLoginParams(name, password), completion);

    /// <summary>Logs in again as the player of the last time.</summary>
    public void AutoLogin(Action<LoginResult> completion) => ONDEXHandler.LoginClient.RestoreLogin(completion);

    /// <param name="successAction">Follows whatever the answer is.</param>
    public void LogoutToONDEX(Action? successAction = null) => ONDEXHandler.LoginClient.LogoutWithCompletion(_ => successAction?.Invoke());

    /// <summary>Ties the guest to an account that he has elsewhere.</summary>
    public void LinkAccount(AccountPlatform platform, Action<OnGetBindingTokenResult>? completion) => ONDEXHandler.BindClient.GetGuestBindingTokenV2(platform, result =>
    {
        if (result.IsSuccess) Log.Info("Binding account success");
        completion?.Invoke(result);
    });

    /// <summary>Gives this device's player a name and a password, so that he can come in from another one.</summary>
    /// <returns>Whether the backend has taken them; otherwise the player has been told why.</returns>
    public Task<bool> LinkAccount(string name, string password)
    {
        var answer = new TaskCompletionSource<bool>(TaskCreationOptions.RunContinuationsAsynchronously);
        ONDEXHandler.SecurityVerifierClient.CreateBindRequest(OtpRecipientType.Email, name, password, result =>
        {
            if (result.IsSuccess) Log.Info("Binding account success");
            answer.TrySetResult(result.IsSuccess);
        });
        return answer.Task;
    }

    public void SetEnvironment(OndexEnvironment env) => ONDEXHandler.UtilityClient.SetEnvironment(env);

    /// <summary>For everybody who plays. Nothing here waits for it: a login may come before.</summary>
    public void InitServer()
    {
        var (clients, servers) = (ONDEXHandler.UtilityClient, AppConfig.Servers);
        ONDEXHandler.InitSDK(enableLog: false);
        clients.SetApplicationKey(servers.ServerKey);
        SetEnvironment(OndexEnvironment.Production);
        clients.SetDomain(servers.SocketHost);
        clients.SetOAuthDomain(servers.SocketHost);
    }

    protected override void OnStarted() => this.After(SecondsToStart, InitServer);
}

/// <summary>For those who make the game: the clients tell what they do, and know that nobody plays in earnest.</summary>
public sealed class ONDEXInitilization : GenericSingleton<ONDEXInitilization>
{
    protected override void OnCreated()
    {
        base.OnCreated();
        if (Instance != this) return;
        ONDEXHandler.InitSDK(enableLog: true);
        ONDEXHandler.UtilityClient.SetEnvironment(OndexEnvironment.Test);
    }
}
