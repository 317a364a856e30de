using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>A part of the live batting controls, with signs and a state of its own. It finds its neighbours by name, as a room of the match does.</summary>
public abstract class BattingPart(BattingControllerOptionC controls) : MatchPart(controls.Match)
{
    protected BattingControllerOptionC Controls { get; } = controls;

    protected BattingKeys Keys => Controls.Keys;
    protected Scope Scope => Controls.Scope;
    protected ScopeHand Hand => Controls.Hand;
    protected ScopeMouse Mouse => Controls.Mouse;
    protected ScopeNote Note => Controls.Note;
    protected Overlap Overlap => Controls.Overlap;
    protected AutoAim AutoAim => Controls.AutoAim;
    protected RedBall RedBall => Controls.RedBall;
    protected Widget Dot => Controls.Scope.Dot;
    protected Steering Steering => Controls.Steering;
    protected Loft Loft => Controls.Loft;
    protected Swipe Swipe => Controls.Swipe;
    protected HitMoment HitMoment => Controls.HitMoment;
    protected StrokeReport Report => Controls.Report;
    protected TimingGuide Guide => Controls.Guide;
    protected BattingHints Hints => Controls.Hints;
    protected Readiness Readiness => Controls.Readiness;
    protected BattingHelp Help => Innings.BattingHelp;

    /// <summary>The lessons with the bat, while they run.</summary>
    protected BattingTutorialController? Course => Controls.Pupil.Course;

    protected GamePlayUIController Hud => mGamePlayUIController;
    protected bool IsSwipe => Controls.Swipe.IsChosen;

    protected static Vector2 OnCanvas(Vector3 world)
    {
        if (Camera.Main is not { } camera) return default;
        var at = camera.ToScreen(world);
        return Game.Service<Canvases>().FromWindow(new Vector2(at.X, at.Y));
    }
}
