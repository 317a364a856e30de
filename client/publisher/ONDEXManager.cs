using Quorvale.Engine;

namespace Quorvale;

/// <summary>Lets the player in and out. A guest needs nothing: the name of this device is his account.</summary>
public sealed class ONDEXManager
{
    public static ONDEXManager Instance => Game.Service<ONDEXManager>();

    /// <summary>One of the platforms; the desktop has the guest's. The answer comes in a later frame.</summary>
    public void LoginToONDEX(AccountPlatform accountPlatform, Action<LoginResult> completion) => ONDEXHandler.LoginClient.Login(accountPlatform, completion);

    /// <summary>With a name and a password. Whether they are right, the backend says.</summary>
    public void LoginToONDEX(string name, string password, Action<LoginResult> completion) => ONDEXHandler.LoginClient.Login(new PasswordLoginParams { address = name, password = password }, completion);

    /// <summary>Logs in again as the player of the last time.</summary>
    public void AutoLogin(Action<LoginResult> completion) => ONDEXHandler.LoginClient.RestoreLogin(completion);

    /// <param name="successAction">Follows whatever the answer is.</param>
    public void LogoutToONDEX(Action? successAction = null) => ONDEXHandler.LoginClient.LogoutWithCompletion(_ => successAction?.Invoke());

    /// <summary>Gives this device's player a name and a password, so that he can come in from another one.</summary>
    /// <returns>Whether the backend has taken them; otherwise the player has been told why.</returns>
    public Task<bool> LinkAccount(string name, string password)
    {
        var answer = new TaskCompletionSource<bool>(TaskCreationOptions.RunContinuationsAsynchronously);
        ONDEXHandler.SecurityVerifierClient.CreateBindRequest(name, password, result =>
        {
            if (result.IsSuccess) Log.Info("Binding account success");
            answer.TrySetResult(result.IsSuccess);
        });
        return answer.Task;
    }
}
