/*
 * Asks the player to confirm the deletion of his account and carries it out. OnPropertiesSet fills
 * in his card and team and enables the buttons; OnDeleteBtn disables them and waits for the
 * backend. Only after a success is the session forgotten; then a visitor is sent home, and anyone
 * else has his local data cleared before the app restarts.
 */
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Asks once more before an account is deleted with all that belongs to it.</summary>
[OpensAs(nameof(UIController.UIPanelName.DeletionAlert))]
public sealed class DeletionAlertPanel : APanelController
{
    private CaptainCard who = null!;
    private PopupHead team = null!;
    private Button delete = null!, cancel = null!;

    protected override void Build()
    {
        BePopup(PanelPriority.Blocker);
        new Veil(Root);
        var popup = new PopupFrame(Root, "GOODBYE?", 1060, 820);
        team = new PopupHead(popup, Role.Own);
        who = new CaptainCard(popup, true) { Place = Place.Top(306) };
        new Label(popup, "Your legends, kits, coins and gems, your friends and your place in the league will be deleted. This can't be undone.",
            Style.Body, Colour.Quiet)
        {
            Place = Place.Top(470, 820, 140), Wrap = true,
        };
        var buttons = new Row(popup) { Place = Place.Bottom(48), Gap = 24 };
        cancel = new Button(buttons, "KEEP MY TEAM", OnCancelBtn, Role.Primary) { Name = "no" };
        delete = new Button(buttons, "DELETE ALL", () => _ = OnDeleteBtn(), Role.Danger);
    }

    protected override void OnPropertiesSet()
    {
        who.ShowMe();
        // One sees whom one leaves.
        team.ShowMyTeam();
        // A successful deletion leaves both buttons disabled, so they are enabled here whenever
        // the panel is given its properties.
        SetBusy(false);
    }

    private void OnCancelBtn() => UIFrame.Instance!.HidePanel(ScreenId);

    private async Task OnDeleteBtn()
    {
        SetBusy(true);
        // No reply at all counts as a failure, just like a reply without success: nothing local is
        // touched and he can press again.
        if (await NetworkService.ApiService.DeleteUserAccount(Trouble.Or("SOMETHING WENT WRONG. PLEASE TRY AGAIN")) is not { Success: true })
        {
            SetBusy(false);
            return;
        }
        UserSession.Instance.Forget();
        // Who was a guest still has his team at home, and all that lies here is that team's.
        if (AppConfig.Servers.Visited != null)
        {
            HouseWay.GoHome();
            return;
        }
        Belongings.Forget();
        ExtraUtils.ClearPersistentPath();
        AppService.Instance.Restart();
    }

    /// <summary>
    /// Both go together, so that while the request runs he can neither send it twice nor close the
    /// panel under it.
    /// </summary>
    private void SetBusy(bool isBusy) => delete.IsEnabled = cancel.IsEnabled = !isBusy;
}
