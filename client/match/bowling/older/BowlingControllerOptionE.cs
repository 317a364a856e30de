using Quorvale.Engine;

namespace Quorvale;

/// <summary>A pointer runs over the zones of the speed, and the turn over the pitch. Each is locked with a press; the mark moves until then.</summary>
public sealed class BowlingControllerOptionE : OlderBowling
{
    /// <summary>From below: too slow, slow, medium, fast, too fast.</summary>
    private static readonly SpeedZone[] Zones =
        [new(0.1f, Role.Cherry, "NO BALL"), new(0.25f, Role.Sky, "SLOW"), new(0.25f, Role.Sun, "MEDIUM"), new(0.25f, Role.Leaf, "FAST"), new(0.15f, Role.Cherry, "NO BALL")];

    private SpeedColumn column = null!;
    private RoundKey spinLock = null!;
    private Label degrees = null!;
    private TurnSweep sweep = null!;
    private float passed;

    protected override WayStep Next => !IsMarkMoved ? PlaceMark("Drag the mark to where the ball shall land")
        : !IsSpinDecided ? new WayStep(spinLock, HandAnimTutorial.HandAnimType.Hand_Tap, "The turn runs from side to side: press to lock it")
        : new WayStep(column, HandAnimTutorial.HandAnimType.Hand_Tap, "Press to stop the pointer: high is fast, red is a no-ball");

    protected override void Build()
    {
        sweep = new TurnSweep(Match);
        column = new SpeedColumn(Controls, 0, Zones) { Place = Place.BottomLeft(290, 72), HasPointer = true };
        column.Pressed += _ => StopPointer();
        spinLock = new RoundKey(Controls, "lock", "TURN", LockSpin, 72) { Place = Place.BottomRight(110, 110), Name = "spin lock" };
        degrees = new Label(Controls, "", Style.Heading, Colour.White) { Place = Place.BottomRight(280, 150), Align = Align.Right, Outline = 5, Drop = 3 };
    }

    protected override void Begin()
    {
        passed = 0;
        sweep.Begin();
        spinLock.IsEnabled = true;
        spinLock.IsLit = false;
    }

    protected override void Follow()
    {
        if (!IsSpeedDecided)
        {
            passed = (passed + Time.Delta / FillTime) % 2;
            column.Level = passed <= 1 ? passed : 2 - passed;
        }
        sweep.Advance(Time.Delta);
        Spin = sweep.Value;
        var turn = (int)MathF.Round(sweep.Value * 20);
        if (degrees.Text != $"{Math.Abs(turn)}°") degrees.Text = $"{Math.Abs(turn)}°";
    }

    /// <summary>Between the zones in which nobody may bowl lies all that he can.</summary>
    private void StopPointer()
    {
        if (IsSpeedDecided) return;
        var (least, most) = (Zones[0].Share, 1 - Zones[^1].Share);
        // The mark is where it is: with speed and turn the ball is ready.
        if (!IsPitchDecided) DecidePitch();
        DecideSpeed((column.Level - least) / (most - least) * 100, column.Level < least ? 1 : column.Level > most ? 2 : 0);
    }

    private void LockSpin()
    {
        if (IsSpinDecided || Match.IsHeld) return;
        sweep.Stop();
        (spinLock.IsEnabled, spinLock.IsLit) = (false, true);
        DecideSpin();
    }

    /// <summary>He may move it as long as the ball is not on its way.</summary>
    protected override bool MovesMark => true;

    protected override void OnKey(bool isDown)
    {
        if (!isDown) return;
        if (!IsSpinDecided) LockSpin();
        else StopPointer();
    }
}
