using Quorvale.Engine;

namespace Quorvale;

/// <summary>For whoever wants to see once more how the game is won. The settings lead here.</summary>
public sealed class RulesWindow : AWindowController<RulesWindowWindowPropeties>
{
    protected override void Build()
    {
        new Room(Root, Role.Grass);
        new Cheer(Root, "THE RULES", 120) { Place = Place.Top(110) };
        new RuleFilms(Root) { Place = Place.Centre(0, -20) };
        new Button(Root, "LET'S GO", OnClickLetsGoButton, Role.Primary) { Place = Place.Bottom(70), Name = "no" };
    }

    protected override void OnPropertiesSet()
    {
        TutorialV2Controller.SetRulePopUpStatus(true);
        UIFrame.Instance!.HidePanel(UIController.UIPanelName.HudPanel);
        if (Game.First<UIController>() is { } ui) ui.BackButtonClicked = Leave;
    }

    protected override void WhileHiding()
    {
        if (Game.First<UIController>() is { } ui && ui.BackButtonClicked == Leave) ui.BackButtonClicked = null;
    }

    /// <summary>Also when a friend has called him away in between.</summary>
    private void Leave()
    {
        UI_Close();
        Properties?.Closed?.Invoke();
    }

    private static void OnClickLetsGoButton()
    {
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.PopupClose);
        Signals.Get<HudPanelSignals>().Dispatch(HudPanelSignals.Back);
    }
}
