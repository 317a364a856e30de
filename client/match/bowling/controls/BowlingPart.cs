using Quorvale.Engine;

namespace Quorvale;

/// <summary>A part of the live bowling controls, with signs and a state of its own. It finds its neighbours by name.</summary>
public abstract class BowlingPart(BowlingControllerOptionF controls) : MatchPart(controls.Match)
{
    private static readonly HashSet<Key> None = [];

    protected BowlingControllerOptionF Controls { get; } = controls;

    protected MarkerHand Mark => Controls.Mark;
    protected Sling Sling => Controls.Sling;
    protected TurnNeedle Needle => Controls.Needle;
    protected BallVerdict Verdict => Controls.Verdict;
    protected TrickCharge Charge => Controls.Charge;

    protected GamePlayUIController Hud => mGamePlayUIController;
    protected Tutorial_BowlingControllerEvents Coach => Lesson.TutorialController.tutorial_BowlingControllerEvents;
    protected static BowlingControlMeterDataHolder Table => Tables.Get<BowlingControlMeterDataHolder>("bowling-meter");

    // Whoever answers a question or sets his field does not bowl.
    protected IReadOnlySet<Key> Held => Match.IsHeld ? None : Game.Current.Host.KeysHeld;
    protected IReadOnlySet<Key> Pressed => Match.IsHeld ? None : Game.Current.Host.KeysPressed;
}
