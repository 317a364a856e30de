/*
 * Builds the loading screen: the bar with its tips, and over it a veiled question with NO and YES.
 * Restart hides the question, and ShowError fills in its text and shows it.
 */
using Quorvale.Engine;

namespace Quorvale;

public sealed partial class GameLoadingPanel
{
    private static readonly string[] Tips =
    [
        "Watch the marker on the pitch: it shows where the ball will bounce.",
        "Let go with the needle on green, and the ball does what you want.",
        "A spinner turns the ball more than a fast bowler, but gives the batter more time.",
        "Seven legends make a squad: four who bat and three who bowl.",
        "Kits open while you play. Start the next one before you bat.",
        "A ball that is hit early goes to the leg side, a late one to the off side.",
    ];

    private Label errorMsg = null!;
    private Widget errorPopup = null!;

    protected override void Build()
    {
        new StartRoom(Root, isNamed: true);
        Foot = new LoadingFoot(Root);

        errorPopup = new Widget(Root, "errorPopup") { Place = Place.Fill() };
        new Veil(errorPopup);
        var popup = new PopupFrame(errorPopup, "YOUR ACCOUNT", 1000, 630);
        _ = PopupHead.With(popup, Role.Own, "key");
        errorMsg = new Label(popup, "", Style.Body) { Place = Place.Top(282, 860, 150), Wrap = true };
        var buttons = new Row(popup) { Place = Place.Bottom(48), Gap = 24 };
        // The lambda reads onNo at the click, not now: both actions are still null here, and
        // ShowError sets them anew for each question. Passing the field's value directly would tie
        // the button to null for good.
        new Button(buttons, "NO", () => Answer(onNo));
        new Button(buttons, "YES", () => Answer(onYes), Role.Primary);
    }
}
