using Quorvale.Engine;

namespace Quorvale;

/// <summary>Where an account lives. The desktop offers the guest's, and one with a name and a password; the others belong to phones.</summary>
public enum AccountPlatform { System = -1, Facebook = 3, Guest = 4, Google = 8, Email = 13 }

/// <param name="isChosen">The player has asked for it himself: whoever was here as a visitor is gone.</param>
public sealed record LoginResult(ErrorCode resultCode, AccountPlatform primaryPlatform, string openId = "", string password = "", bool isChosen = false) : BaseResult(resultCode)
{
    /// <summary>Without the password: records are written into logs.</summary>
    public override string ToString() => $"{primaryPlatform}: {resultCode}";
}

/// <summary>The publisher's login. A guest needs none: the name of this device is his account.</summary>
public sealed class ONDEXManager
{
    public static ONDEXManager Instance => Game.Service<ONDEXManager>();

    /// <summary>With a name and a password. Whether they are right, the backend says.</summary>
    public void LoginToONDEX(string name, string password, Action<LoginResult> onResult) =>
        ONDEXHandler.Answer(onResult, new LoginResult(ErrorCode.Success, AccountPlatform.Email, name, password));

    /// <summary>Gives this device's player a name and a password, so that he can come in from another one.</summary>
    /// <returns>Whether the backend has taken them; otherwise the player has been told why.</returns>
    public Task<bool> LinkAccount(string name, string password) => ONDEXHandler.SecurityVerifierClient.CreateBindRequest(name, password);

    /// <summary>Answers in a later frame.</summary>
    public void LoginToONDEX(AccountPlatform platform, Action<LoginResult> onResult) =>
        ONDEXHandler.Answer(onResult, new LoginResult(platform == AccountPlatform.Guest ? ErrorCode.Success : ErrorCode.UnsupportedOperation, platform, isChosen: true));

    /// <summary>Logs in again as the player of the last time.</summary>
    public void AutoLogin(Action<LoginResult> onResult) => ONDEXHandler.Answer(onResult, new LoginResult(ErrorCode.Success, AccountPlatform.Guest));

    /// <param name="successAction">Follows whatever the answer is.</param>
    public void LogoutToONDEX(Action? successAction = null) => Game.Current.MainThread.Post(() => successAction?.Invoke());
}
