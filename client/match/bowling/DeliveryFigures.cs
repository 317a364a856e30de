using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>What a bowler reads of his own ball: how fast it was, how long the batter could see it, and how it turned.</summary>
public sealed class DeliveryFigures : PaintedWidget
{
    private const float Cell = 190, Tall = 104, SecondsToSlide = 0.3f, StaysFor = 3, LeavesAfter = 0.5f, Away = 700;

    /// <summary>Metres off its line that take the red dot to the rim; the ring that it measures in, and the one that is drawn.</summary>
    private const float Widest = 0.6f, Ring = 80, DrawnRing = 30;

    /// <summary>Below what is at work in this ball, and once that has gone, below the name of the ball; or instead of it.</summary>
    private static readonly Place UnderEffects = Place.TopLeft(48, 360), UnderSpeed = Place.TopLeft(48, 232), InsteadOfSpeed = Place.TopLeft(48, 168);

    private readonly PhysicsSceneManager match;
    private string speed = "", sight = "", turn = "";
    private bool isNoBall, isDotShown;

    /// <summary>The red dot leaves the middle of its ring as the ball leaves its line.</summary>
    private Vector2 dot;

    private Routine? watch;

    public DeliveryFigures(SceneObject parent, PhysicsSceneManager match) : base(parent, "delivery figures")
    {
        this.match = match;
        TakesInput = false;
        SetActive(false);
    }

    /// <summary>While the bowler runs one sees how long the batter still has to look for the ball in his hand; once it flies, how it leaves its line.</summary>
    public void ShowBallSight()
    {
        Forget();
        watch = match.Run(Steps());

        IEnumerable<Wait> Steps()
        {
            yield return Wait.Seconds(0.1f);
            Come(UnderEffects);
            var shown = -1;
            while (match.Delivery.BowlerReleaseTime is > 0.01f and var left && match.mCurrentGamePlayState < GamePlayState.eBowlerThrowBall)
            {
                var tenths = (int)MathF.Round(left * 10);
                if (tenths != shown) Show(ref sight, FormattableString.Invariant($"{(shown = tenths) / 10f:0.0}"));
                yield return Wait.NextFrame;
            }
            Show(ref sight, "0");
            while (match.mCurrentGamePlayState < GamePlayState.eBowlerThrowBall) yield return Wait.NextFrame;
            Show(ref sight, "");
            Show(ref turn, Turned);
            // What is at work in this ball was read while he ran; it stood here.
            match.mGamePlayUIController.hudDisplayScore.HideEffects();
            Come(UnderSpeed);
            foreach (var step in MoveDot()) yield return step;
        }
    }

    /// <summary>The ball has come to the bat: all that there is to say about it.</summary>
    /// <param name="ballSpotingTime">Seconds in which the batter has seen it.</param>
    public void ShowBowlingFeedBackPanel(float ballSpotingTime)
    {
        Show(ref isNoBall, match.Delivery.myBowlingData.isNoBall);
        Show(ref speed, FormattableString.Invariant($"{match.Delivery.currentBowlingSpeed:0}"));
        Show(ref sight, FormattableString.Invariant($"{ballSpotingTime:0.0} Sec"));
        Show(ref turn, Turned);
        Come(match.mGamePlayUIController.hudDisplayScore.GiveWayToFigures() ? InsteadOfSpeed : UnderSpeed);
        if (!isDotShown) watch = match.Run(MoveDot());
        this.After(StaysFor + LeavesAfter, () => SlideTo(At - new Vector2(Away, 0), SecondsToSlide).With(Eases.SineIn).Then(Forget));
    }

    public void Forget()
    {
        watch?.Stop();
        this.CancelTweens();
        (dot, isDotShown) = (default, false);
        Show(ref speed, "");
        Show(ref sight, "");
        Show(ref turn, "");
        Show(ref isNoBall, false);
        SetActive(false);
    }

    /// <summary>How far off its line a ball turns, in whole degrees.</summary>
    public static int Degrees(float spin) => (int)MathF.Round(MathF.Abs(spin) / 0.35f * 20);

    private string Turned => $"{Degrees(match.Delivery.myBowlingData.finalSpinValue)}°";

    private void Come(Place where)
    {
        this.CancelTweens();
        Place = where;
        if (IsActive) return;
        SetActive(true);
        var rest = At;
        At = rest - new Vector2(Away, 0);
        SlideTo(rest, SecondsToSlide).With(Eases.SineOut);
    }

    /// <summary>It runs from the middle towards where the ball has gone, the faster the farther that is.</summary>
    private IEnumerable<Wait> MoveDot()
    {
        isDotShown = true;
        var (bat, straight) = (match.Trajectory.GetPredictedBallHitPos(), match.Trajectory.GetPredictedBallHitPosWithoutTurn());
        // As the bowler sees it, who looks the other way.
        var goal = new Vector2(-(bat.X - straight.X), bat.Y - straight.Y) / Widest * Ring;
        if (goal.Length() > Ring) goal *= Ring / goal.Length();
        while (dot != goal)
        {
            var (way, step) = (goal - dot, 1.5f * goal.Length() / Ring + 0.5f);
            dot = way.Length() <= step ? goal : dot + way / way.Length() * step;
            yield return Wait.NextFrame;
        }
    }

    private bool IsWhole => speed != "";
    protected override object? Appearance => (IsWhole, speed, sight, turn, isNoBall);
    protected override Vector2 Measure(float width) => new(IsWhole ? 3 * Cell : Cell, Tall);

    protected override void Paint(Pen pen, SKRect box)
    {
        pen.Panel(box, PanelKind.Float);
        if (isNoBall) pen.Plate(box, 16, pen.Theme[Role.Cherry].Base);
        var left = box.Left;
        if (IsWhole) Write("SPEED", speed, "km/h");
        // While he runs up the batter's time has not begun: one reads when it does.
        if (sight != "") Write(IsWhole ? "TIME TO REACT" : "RELEASE IN", sight, "");
        if (turn != "") Write("TURN", turn, "");

        void Write(string header, string value, string unit)
        {
            // The turn leaves room for its ring.
            var middle = left + (header == "TURN" ? Cell * 0.3f : Cell / 2);
            pen.Text(header, middle, box.Top + 28, Style.Note, isNoBall ? SKColors.White : pen.Theme.Quiet.OnDark, Align.Centre, Cell - 12);
            pen.Text(unit == "" ? value : $"{value} <size=60%>{unit}</size>", middle, box.Top + 68, Style.Tag, SKColors.White, Align.Centre, Cell - 12);
            left += Cell;
        }
    }

    protected override void Draw(Brush brush)
    {
        base.Draw(brush);
        if (!isDotShown) return;
        var ring = new Vector2(Width - DrawnRing - 18, Tall / 2);
        brush.Arc(ring.X, ring.Y, DrawnRing, 4, 0, 360, SKColors.White.WithAlpha(150));
        var at = ring + new Vector2(dot.X, -dot.Y) * (DrawnRing / Ring);
        brush.Circle(at.X, at.Y, 11, Theme.Current[Role.Ink].Base);
        brush.Circle(at.X, at.Y, 8, Theme.Current[isNoBall ? Role.Paper : Role.Cherry].Light);
    }
}
