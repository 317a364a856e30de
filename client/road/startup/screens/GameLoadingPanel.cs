using ONDEX;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The progress of the start, and the question that it may have to ask.</summary>
public sealed partial class GameLoadingPanel : AWindowController
{
    /// <summary>Steps that the bar has room for. A start has fewer, and fills the rest at its end.</summary>
    private const int Steps = 56;

    /// <summary>Seconds for which one can read a tip.</summary>
    private const float Reading = 4;

    private int steps, shownTip;
    private double nextTip;
    private Action? onYes, onNo;

    /// <summary>What comes after it goes on from there.</summary>
    public LoadingFoot Foot { get; private set; } = null!;

    protected override void OnPropertiesSet() => Restart();

    public void Restart()
    {
        steps = 0;
        Foot.Bar.CancelTweens();
        Foot.Bar.Value = 0;
        // An earlier try may have come farther.
        UIFrame.Instance!.HidePanel(UIController.UIPanelName.DownloadPanel);
        Foot.SetActive(true);
        errorPopup.SetActive(false);
        (shownTip, nextTip) = (Game.Current.Chance.Int(Tips.Length), 0);
    }

    protected override void OnUpdate()
    {
        if (Time.RealNow < nextTip) return;
        nextTip = Time.RealNow + Reading;
        Foot.Words = MatchManager.Instance.Last.Waits != null ? LoadingPanel.MatchWaits : Tips[shownTip++ % Tips.Length];
    }

    public void IncrementProgress()
    {
        steps = Math.Min(steps + 1, Steps);
        Foot.Bar.CancelTweens();
        Foot.Bar.RunTo(steps / (float)Steps, 0.15f);
    }

    /// <summary>
    /// A device that belongs to another account may change it: the player is asked, and only the latest question is answered.
    /// False where the backend refused for any other reason.
    /// </summary>
    public bool ShowError(LoginResult login, ApiResponseException? error)
    {
        var (now, wanted) = error?.GrpcStatusCode switch { 410 => ("GOOGLE", "FACEBOOK"), 411 => ("FACEBOOK", "GOOGLE"), _ => ("", "") };
        if (now == "") return false;
        ONDEXManager.Instance.LogoutToONDEX();
        // Or the login popup would log in again by itself, and nobody could ever leave.
        Preferences.Delete(AuthPopup.Authenticated);
        errorMsg.Text = $"YOUR DEVICE IS PREVIOUSLY LINKED WITH <b>{now}</b>. DO YOU WANT TO REPLACE IT WITH {wanted} ?";
        onYes = () => LoadingController.Instance?.OnErrorReAuthenticate(login);
        onNo = () => LoadingController.Instance?.OnErrorDeclineAuthenticate();
        errorPopup.SetActive(true);
        return true;
    }

    private void Answer(Action? action)
    {
        onYes = onNo = null;
        errorPopup.SetActive(false);
        action?.Invoke();
    }
}
