using Quorvale.Engine;

namespace Quorvale;

/// <summary>Where an account lives. The desktop offers the guest's; the others belong to phones.</summary>
public enum AccountPlatform { Facebook = 3, Guest = 4, Google = 8 }

/// <param name="ErrorCode">0 when the login succeeded.</param>
public sealed record LoginResult(int ErrorCode, AccountPlatform primaryPlatform, string openId = "")
{
    public bool IsSuccess => ErrorCode == 0;
}

/// <summary>The publisher's login. A guest needs none: the name of this device is his account.</summary>
public sealed class ONDEXManager
{
    private const int Unsupported = 7;

    public static ONDEXManager Instance => Game.Service<ONDEXManager>();

    /// <summary>Answers in a later frame.</summary>
    public void LoginToONDEX(AccountPlatform platform, Action<LoginResult> onResult) =>
        Game.Current.MainThread.Post(() => onResult(new LoginResult(platform == AccountPlatform.Guest ? 0 : Unsupported, platform)));

    /// <summary>Logs in again as the player of the last time.</summary>
    public void AutoLogin(Action<LoginResult> onResult) => LoginToONDEX(AccountPlatform.Guest, onResult);

    public void LogoutToONDEX() => AnalyticsDetail.Send("sdk_logout");
}
