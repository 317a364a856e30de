/*
 * Takes one delivery through three decisions: landing mark, turn and speed. Follow runs the sweep
 * and copies its value into Spin, and while a swipe is on it turns the distance swiped into the
 * column's level. Pointer handlers and OnKey end in the same methods, so both kinds of input obey
 * the same guards. Begin has to reset level and flags for the next ball, because EndSwipe leaves
 * the level standing.
 */
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Mark and turn first; then a quick swipe up the column gives the speed.</summary>
public sealed class BowlingControllerOptionB : OlderBowling
{
    /// <summary>Who wants too much oversteps.</summary>
    private const float NoBallZone = 0.07f;

    private const float LongestSwipe = 0.61f, FullSwipe = SpeedColumn.Tall * 1.8f;

    private SpeedColumn column = null!;
    private Widget around = null!;
    private SpinDial dial = null!;
    private TurnSweep sweep = null!;
    private float swiped, swipeInTime;
    private bool isSwiping, isByKey;

    protected override WayStep Next => !IsPitchDecided ? PlaceMark("Drag the mark to where the ball should land")
        : !IsSpinDecided ? new WayStep(dial, HandAnimTutorial.HandAnimType.Hand_Tap, "The needle sets the turn: press to stop it", Above: 44)
        : new WayStep(column, HandAnimTutorial.HandAnimType.Hand_Drag, "Swipe up: longer is faster, but stay out of the red", new(0, 200));

    protected override (float Speed, bool IsFair) Standing => (SpeedOf(column.Level), column.Level <= Fastest);

    protected override void Build()
    {
        sweep = new TurnSweep(Match);
        dial = new SpinDial(Controls, sweep, StopSpin) { Place = SpinDial.OnPitch };
        // A swipe may begin beside the column and below its foot.
        around = new Widget(Controls, "around the column") { Place = Place.BottomRight(230, 0, 230, 420) };
        column = new SpeedColumn(Controls, 0, new SpeedZone(0.36f, Role.Sky, "SLOW"), new SpeedZone(0.32f, Role.Sun, "MEDIUM"),
            new SpeedZone(0.25f, Role.Leaf, "FAST"), new SpeedZone(NoBallZone, Role.Cherry)) { Place = MeterPlace };
        foreach (var part in (ReadOnlySpan<Widget>)[around, column])
        {
            part.Pressed += _ => BeginSwipe();
            // Only distance is gathered here; Follow turns it into a level, and its clamp keeps a
            // downward drag at 0.
            part.Dragged += finger => swiped += isSwiping ? finger.Delta.Y : 0;
            part.Released += _ => EndSwipe();
        }
    }

    protected override void Begin()
    {
        dial.SetActive(true);
        dial.Begin();
        (swiped, column.Level, isSwiping, isByKey) = (0, 0, false, false);
        column.SetActive(false);
        around.SetActive(false);
    }

    protected override void Follow()
    {
        sweep.Advance(Time.Delta);
        Spin = sweep.Value;
        if (!isSwiping) return;
        swipeInTime += Time.Delta;
        // A held key climbs evenly and would fill the column just as time runs out: released after
        // 0.305 s it stands at 0.5, held to the end it is a no-ball.
        if (isByKey) swiped += FullSwipe * Time.Delta / LongestSwipe;
        column.Level = Math.Clamp(swiped / FullSwipe, 0, 1);
        if (swipeInTime >= LongestSwipe) EndSwipe();
    }

    protected override void OnMarkPlaced()
    {
        if (IsPitchDecided) return;
        column.SetActive(true);
        around.SetActive(true);
        DecidePitch();
    }

    protected override void OnRunUp() => dial.SetActive(false);

    private void StopSpin()
    {
        if (IsSpinDecided || Match.IsHeld) return;
        sweep.Stop();
        dial.IsEnabled = false;
        DecideSpin();
    }

    /// <summary>
    /// Once the speed is decided isSwiping stays false, so later presses change nothing.
    /// </summary>
    private void BeginSwipe() => (isSwiping, swiped, swipeInTime) = (!IsSpeedDecided, 0, 0);

    private void EndSwipe()
    {
        if (!isSwiping) return;
        // Cleared first, so that the release following a swipe ended by time doesn't decide the
        // speed again.
        isSwiping = isByKey = false;
        DecideSpeed(SpeedOf(column.Level), column.Level > Fastest ? 2 : 0);
    }

    private const float Fastest = 1 - NoBallZone;

    /// <summary>
    /// The edge of the red zone, 0.93, counts as 100; a full column gives about 107.5 and fault 2.
    /// </summary>
    private static float SpeedOf(float level) => level / Fastest * 100;

    /// <summary>
    /// One key serves each decision in turn. Releases after the first two reach EndSwipe, which
    /// ignores them as no swipe is on.
    /// </summary>
    protected override void OnKey(bool isDown)
    {
        if (isDown && !IsPitchDecided) OnMarkPlaced();
        else if (isDown && !IsSpinDecided) StopSpin();
        else if (isDown && !IsSpeedDecided)
        {
            BeginSwipe();
            isByKey = true;
        }
        else EndSwipe();
    }
}
