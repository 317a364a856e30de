/*
 * Shows how a shot went and helps to aim and time it, with three widgets that do not call one
 * another. The feedback row slides in three plates on Show and fades them out on Hide. The timing
 * bar runs per ball: Reset frees the marker and drops the old windows, so ShowWindows has to come
 * after it; then Ball moves the marker until Stop freezes it. The aim keeps a match and an angle
 * from Show and projects its chevrons from the ground to the screen at each Draw.
 */
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>After a shot: power, timing and placement, side by side.</summary>
public sealed class ShotFeedback : Row
{
    private readonly Reading power, timing, placement;

    public ShotFeedback(SceneObject? parent) : base(parent, "shot feedback")
    {
        Gap = 16;
        power = new Reading(this, "POWER");
        timing = new Reading(this, "TIMING");
        placement = new Reading(this, "PLACEMENT");
        SetActive(false);
    }

    public void Show(string powerNow, string timingNow, string placementNow, bool isGood)
    {
        // A fade left from Hide would otherwise run on and switch the row off while it is showing
        // the new shot.
        this.CancelTweens();
        SetActive(true);
        // Power turns red only for "MISSED" in a shot that was not good; timing goes by its exact
        // word alone, and placement is never red.
        power.Set(powerNow, isGood || powerNow != "MISSED");
        timing.Set(timingNow, timingNow is not ("EARLY" or "LATE"));
        placement.Set(placementNow, true);
        Opacity = 0;
        // Y grows upwards here, so the row starts 250 below its place and rises. After the wait of
        // 0.3 s it is opaque at 0.5 s and at rest at 0.6 s.
        At = Place.At + new Vector2(0, -250);
        SlideTo(Place.At, 0.3f).With(Eases.SineOut).After(0.3f);
        FadeTo(1, 0.2f).After(0.3f);
    }

    public void Hide()
    {
        // Calls during either fade do nothing: a running fade-out is not restarted, and a row
        // still appearing stays.
        if (!IsActive || Opacity < 1) return;
        this.CancelTweens();
        FadeTo(0, 0.25f).Then(() => SetActive(false));
    }

    private sealed class Reading(SceneObject parent, string title) : PaintedWidget(parent, "reading")
    {
        private string value = "";
        private bool isGood = true;

        public void Set(string now, bool good)
        {
            Show(ref isGood, good);
            Show(ref value, now);
        }

        public override string Caption => value;
        protected override object? Appearance => (title, value, isGood);
        protected override Vector2 Measure(float width) => new(300, 112);

        protected override void Paint(Pen pen, SKRect box)
        {
            pen.Panel(box, PanelKind.Float);
            pen.Text(title, box.MidX, box.Top + 30, Style.Note, pen.Theme.Quiet.OnDark, Align.Centre);
            pen.Text(value, box.MidX, box.Bottom - 38, Style.Heading, isGood ? SKColors.White : pen.Theme[Role.Cherry].Light, Align.Centre, 276);
        }
    }
}

/// <summary>The ball on its way through the seven windows of timing.</summary>
public sealed class TimingBar : Widget
{
    /// <summary>
    /// One tone for each window, in the order of the shares: green in the middle, worse towards
    /// both ends.
    /// </summary>
    private static readonly Role[] Tones = [Role.Cherry, Role.Mango, Role.Sun, Role.Leaf, Role.Sun, Role.Mango, Role.Cherry];

    private readonly Label word;
    private float[] shares = [];
    /// <summary>
    /// While set, the setter of Ball drops new values, so the marker stays where it was.
    /// </summary>
    private bool isStopped;

    public TimingBar(SceneObject? parent) : base(parent, "timing")
    {
        OwnSize = new Vector2(620, 34);
        word = new Label(this, "", Style.Heading, Colour.White) { Place = Place.Bottom(-52), Outline = 5, Drop = 3 };
    }

    /// <summary>How far the ball has come, from 0 to 1.</summary>
    public float Ball { get; set { if (!isStopped) field = value; } }

    public void Reset()
    {
        (isStopped, word.Text) = (false, "");
        // Works only because isStopped was cleared before it.
        Ball = 0;
        shares = [];
    }

    /// <summary>The windows of this ball as shares of the bar.</summary>
    public void ShowWindows(float[] windows) => shares = windows;

    public void Stop(string how)
    {
        isStopped = true;
        word.Text = how;
        this.Punch(1.15f, 0.3f);
    }

    protected override void Draw(Brush brush)
    {
        var theme = Theme.Current;
        brush.Shape([new(-7, -7), new(Width + 7, -7), new(Width + 7, Height + 7), new(-7, Height + 7)], theme[Role.Ink].Base);
        var x = 0f;
        // With fewer than seven shares no window is drawn. A share of 0.1 takes 62 of the 620 and
        // is painted 60 wide, which leaves a gap of 2 between neighbours.
        for (var i = 0; i < 7 && shares.Length >= 7; i++)
        {
            var end = x + shares[i] * Width;
            brush.Shape([new(x + 1, 0), new(end - 1, 0), new(end - 1, Height), new(x + 1, Height)], theme[Tones[i]].Base);
            x = end;
        }
        var at = Math.Clamp(Ball, 0, 1) * Width;
        brush.Circle(at, Height / 2, 21, theme[Role.Ink].Base);
        brush.Circle(at, Height / 2, 16, SKColors.White);
    }
}

/// <summary>Where the shot will go, as a beam on the grass in front of the striker.</summary>
public sealed class AimOnGround(SceneObject? parent) : Widget(parent, "aim")
{
    private PhysicsSceneManager? match;
    private float angle;

    public void Show(PhysicsSceneManager of, float degrees) => (match, angle) = (of, degrees);

    protected override void Draw(Brush brush)
    {
        if (match is not { mBatsmanManager.mStrikerBatsman: not null } || Camera.Main is not { } camera) return;
        // Lifted 3 cm off the ground.
        var feet = match.mBatsmanManager.GetStrikerBatsmanPos with { Y = 0.03f };
        var colour = Theme.Current[Role.Sun].Light.WithAlpha(120);
        const int pieces = 6;
        for (var i = 0; i < pieces; i++)
        {
            // The first piece runs from 1.6 to 2.7 m, the last from 10.1 to 11.2 m.
            var (near, far) = (1.6f + i * 1.7f, 2.7f + i * 1.7f);
            Span<Vector2> chevron = stackalloc Vector2[6];
            var seen = true;
            for (var p = 0; p < 6; p++)
            {
                // Points 0 to 2 are the front edge with its tip in the middle; 3 to 5 return along
                // the rear edge, 0.6 m nearer. The arms lie 6 degrees to either side, so pieces
                // widen with distance.
                var (metres, side) = p switch { 0 => (near, -6f), 1 => (far, 0f), 2 => (near, 6f), 3 => (near - 0.6f, 6f), 4 => (far - 0.6f, 0f), _ => (near - 0.6f, -6f) };
                var at = camera.ToScreen(feet + PhysicsSceneManager.GetPosition(angle + side, metres));
                seen &= at.Z > 0.5f;
                var unit = Game.Service<Canvases>().FromWindow(new Vector2(at.X, at.Y));
                chevron[p] = new Vector2(unit.X, Height - unit.Y);
            }
            // One point behind the camera or too close to it would distort the whole piece, so it
            // is left out.
            if (!seen) continue;
            // The chevron is concave, so it is drawn as two four-sided halves that share the edge
            // from 1 to 4.
            brush.Shape([chevron[0], chevron[1], chevron[4], chevron[5]], colour);
            brush.Shape([chevron[1], chevron[2], chevron[3], chevron[4]], colour);
        }
    }
}
