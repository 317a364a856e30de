using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// The second way to an account: a name and a password, or a number that is sent once where the password is lost. Whether they are right, the backend alone
/// says; none of them is ever written down here.
/// </summary>
public sealed class ONDEXSecurityVerifier
{
    /// <summary>The name by which the player comes in from any computer; empty while there is only this one.</summary>
    public string GetBindInfo() => UserSession.Instance.BoundName;

    /// <summary>Gives this device's player a name and a password, or others than he had.</summary>
    /// <returns>Whether the backend has taken them; otherwise the player has been told why.</returns>
    public async Task<bool> CreateBindRequest(string address, string secondaryPassword)
    {
        if (!await NetworkService.ApiService.LinkPassword(address, secondaryPassword)) return false;
        UserSession.Instance.BoundName = address.Trim().ToLowerInvariant();
        OndexLogger.Info(static () => "The account has another way in");
        return true;
    }

    /// <summary>Asks whoever runs the server for a number. It takes the place of the password, once.</summary>
    /// <param name="address">The name that goes with the password, or that of the squad.</param>
    /// <returns>Why that is not possible; nothing where the number is on its way.</returns>
    public async Task<string> SwapSendOtp(string address)
    {
        try { await AppConfig.Servers.GetReady(); }
        catch (NobodyServesException error) { return error.Message; }
        var refusal = "";
        await NetworkService.ApiService.SendLoginCode(address, error => refusal = error.Message);
        OndexLogger.Info(() => refusal == "" ? "A number was asked for" : "No number can be asked for");
        return refusal;
    }

    /// <summary>Somebody has lost the password of a team that lives on this computer: whoever plays here hears of it after his match.</summary>
    public async Task PassOn(string team, string otp)
    {
        await Delay.Until(static () => !PopupManager.Instance.IsPopupEnabled
            && (!GameFlowManager.HasInstance || GameFlowManager.Instance.GetCurrentGameFlowState is GameFlowState.eNone or GameFlowState.eSplashState or GameFlowState.eLobbyState));
        PopupManager.Instance.ShowSingleButtonPopup($"Pass on <b>{otp}</b> only if it is really {TextBlock.Escape(team)} who asks. Typed as the password, it opens the team once, within ten minutes.", "GOT IT",
            title: "A LOST PASSWORD", picture: "key");
    }
}
