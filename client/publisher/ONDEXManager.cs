using ONDEX;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// The game's own way to <see cref="ONDEXHandler"/>: sets the clients up, and lets the player in and out. A guest needs
/// nothing: the name of this device is his account.
/// </summary>
public sealed class ONDEXManager : Singleton<ONDEXManager>
{
    private const float Pause = 3;

    protected override void OnStarted() => Run(InitLater());

    /// <summary>A login needs none of this, and may come before it.</summary>
    private static IEnumerable<Wait> InitLater()
    {
        yield return Wait.Seconds(Pause);
        InitServer();
    }

    public static void InitServer()
    {
        ONDEXHandler.InitSDK(enableLog: false);
        var configs = (ISDKConfigs)ONDEXHandler.UtilityClient;
        configs.SetApplicationKey(AppConfig.Servers.ServerKey);
        configs.SetEnvironment(OndexEnvironment.Production);
        configs.SetDomain(AppConfig.Servers.SocketHost);
        configs.SetOAuthDomain(AppConfig.Servers.SocketHost);
    }

    public static void SetEnvironment(OndexEnvironment env) => ((ISDKConfigs)ONDEXHandler.UtilityClient).SetEnvironment(env);

    /// <summary>One of the platforms; the desktop has the guest's. The answer comes in a later frame.</summary>
    public void LoginToONDEX(AccountPlatform accountPlatform, Action<LoginResult> completion) => ONDEXHandler.LoginClient.Login(accountPlatform, completion);

    /// <summary>With a name and a password. Whether they are right, the backend says.</summary>
    public void LoginToONDEX(string name, string password, Action<LoginResult> completion) =>
        ONDEXHandler.LoginClient.Login(new PasswordLoginParams(name, password), completion);

    /// <summary>Logs in again as the player of the last time.</summary>
    public void AutoLogin(Action<LoginResult> completion) => ONDEXHandler.LoginClient.RestoreLogin(completion);

    /// <param name="successAction">Follows whatever the answer is.</param>
    public void LogoutToONDEX(Action? successAction = null) => ONDEXHandler.LoginClient.LogoutWithCompletion(_ => successAction?.Invoke());

    /// <summary>Ties this device's player to an account that he has elsewhere.</summary>
    public void LinkAccount(AccountPlatform accountPlatform,
        Action<OnGetBindingTokenResult>? completion) => ONDEXHandler.BindClient.GetGuestBindingTokenV2(accountPlatform, result =>
    {
        Tell(result);
        completion?.Invoke(result);
    });

    /// <summary>Gives this device's player a name and a password, so that he can come in from another one.</summary>
    /// <returns>Whether the backend has taken them; otherwise the player has been told why.</returns>
    public Task<bool> LinkAccount(string name, string password)
    {
        var answer = new TaskCompletionSource<bool>(TaskCreationOptions.RunContinuationsAsynchronously);
        ONDEXHandler.SecurityVerifierClient.CreateBindRequest(OtpRecipientType.Email, name, password, result =>
        {
            Tell(result);
            answer.TrySetResult(result.IsSuccess);
        });
        return answer.Task;
    }

    private static void Tell(BaseResult result)
    {
        if (result.IsSuccess) Log.Info("Binding account success");
    }
}
