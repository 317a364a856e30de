/*
 * Bowling takes three decisions: the running pointer on the column gives the speed, and after that
 * the turn on the dial and the pitch mark may be settled in either order. Build wires the widgets
 * once, and Begin resets them for a new ball. Follow moves pointer and turn while the controls are
 * open, and whichever decision comes last sends the bowler off through the base class.
 */
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The speed first, from a pointer that runs up and down; then mark and turn.</summary>
public sealed class BowlingControllerOptionD : OlderBowling
{
    private const float PointerSpeed = 2, SecondsToStop = 0.15f, NoBallZone = 0.12f;

    private SpeedColumn column = null!;
    private SpinDial dial = null!;
    private TurnSweep sweep = null!;
    private float passed;
    private bool isStopped;

    protected override WayStep Next => !IsSpeedDecided ? new WayStep(column, HandAnimTutorial.HandAnimType.Hand_Tap, HowToStop(column))
        : !IsPitchDecided ? PlaceMark("Drag the mark to where the ball should land")
        : new WayStep(dial, HandAnimTutorial.HandAnimType.Hand_Tap, "The needle sets the turn: press to stop it", Above: 44);

    /// <summary>First the speed.</summary>
    protected override bool MovesMark => IsSpeedDecided && !IsPitchDecided;

    protected override (float Speed, bool IsFair) Standing => (column.Level * 100, column.Level >= NoBallZone);

    protected override void Build()
    {
        sweep = new TurnSweep(Match);
        dial = new SpinDial(Controls, sweep, StopSpin) { Place = SpinDial.OnPitch };
        column = new SpeedColumn(Controls, 0, new(NoBallZone, Role.Cherry, "NO BALL"), new(0.28f, Role.Sky, "SLOW"),
            new(0.3f, Role.Sun, "MEDIUM"), new(0.3f, Role.Leaf, "FAST"))
        {
            Place = MeterPlace, HasPointer = true,
        };
        column.Pressed += _ => StopPointer();
    }

    protected override void Begin()
    {
        (passed, isStopped) = (0, false);
        // At the very top: whoever wants it gives up nothing but his pace.
        column.Bands = MayUseAbility ? [1 - SpeedColumn.BandTall] : [];
        column.SetActive(true);
        dial.SetActive(false);
    }

    protected override void Follow()
    {
        if (!isStopped)
        {
            // Up in one unit of time, and down in the next.
            passed = (passed + Time.Delta * PointerSpeed) % 2;
            // The second half of the run is folded back, so 0.5 and 1.5 both give level 0.5.
            column.Level = passed <= 1 ? passed : 2 - passed;
        }
        sweep.Advance(Time.Delta);
        Spin = IsSpeedDecided ? sweep.Value : 0;
    }

    /// <summary>One sees where it stands before it makes room for the rest.</summary>
    private void StopPointer()
    {
        BeginTime();
        if (isStopped) return;
        isStopped = true;
        this.After(SecondsToStop, () =>
        {
            // During the wait the controls may have gone or the clock may have decided the speed;
            // on violet the press goes to the ability instead.
            if (!Controls.IsActive || IsSpeedDecided || TakesAbility(column)) return;
            // If the decision is refused, as while the match is held, the pointer runs again. A
            // level of 0.1 is below NoBallZone and gives fault 1.
            isStopped = DecideSpeed(column.Level * 100, column.Level < NoBallZone ? 1 : 0);
            if (!isStopped) return;
            column.SetActive(false);
            dial.SetActive(true);
            dial.Begin();
        });
    }

    protected override void OnMarkPlaced()
    {
        // A finger lifted before the speed is decided must not fix the mark.
        if (MovesMark) DecidePitch();
    }

    protected override void OnRunUp() => dial.SetActive(false);

    private void StopSpin()
    {
        // DecideSpin refuses while the match is held, so the needle may not be stopped then
        // either.
        if (IsSpinDecided || !IsSpeedDecided || Match.IsHeld) return;
        sweep.Stop();
        dial.IsEnabled = false;
        DecideSpin();
    }

    protected override void OnKey(bool isDown)
    {
        if (!isDown) return;
        // A second press during the short wait reaches StopSpin, which ignores it until the speed
        // is decided.
        if (!isStopped) StopPointer();
        else if (!IsSpinDecided) StopSpin();
        else if (IsSpeedDecided && !IsPitchDecided) DecidePitch();
    }
}
