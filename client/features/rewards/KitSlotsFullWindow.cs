using Quorvale.Engine;

namespace Quorvale;

/// <summary>For somebody who has come to the tours past the lobby: a victory would bring him no new kit. Does he want to play all the same?</summary>
public sealed class KitSlotsFullWindow : APanelController
{
    private Row kits = null!;
    private Button open = null!, play = null!;

    protected override void Build()
    {
        BePopup();
        new Veil(Root);
        var frame = new PopupFrame(Root, "KIT SLOTS FULL!", 920, 560, OnClickDeclineBtn);
        kits = new Row(frame) { Place = Place.Top(88), Gap = 20 };
        new Label(frame, "Make room first, so your next win can earn a new one.", Style.Body, Colour.Quiet) { Place = Place.Top(272, 800, 90), Wrap = true };
        var buttons = new Row(frame) { Place = Place.Bottom(48) };
        open = new Button(buttons, "OPEN ONE", () => LeaveFor(KitPanel.OpenReady)) { Name = "open a kit" };
        play = new Button(buttons, "PLAY", OnClickPlayBtn) { Name = "play all the same" };
    }

    protected override void OnPropertiesSet()
    {
        (open.Role, play.Role) = UserSession.Instance.Kits.HasReadyKit ? (Role.Primary, Role.Secondary) : (Role.Secondary, Role.Primary);
        open.Text = KitPanel.WordsToOpen;
        foreach (var child in kits.Children.ToArray()) child.Destroy();
        KitPanel.ShowFullSlots(kits, LeaveFor);
    }

    /// <summary>There is no need to go back to the lobby for it.</summary>
    private void LeaveFor(Action kit)
    {
        OnClickDeclineBtn();
        kit();
    }

    private void OnClickPlayBtn()
    {
        UIFrame.Instance!.HidePanel(ScreenId);
        Signals.Get<KitPanelSignals>().Dispatch(SignalHolderForKitPanel.eWantToPlayWithFullKitSlots);
    }

    private void OnClickDeclineBtn() => UIFrame.Instance!.HidePanel(ScreenId);
}
