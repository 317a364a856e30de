using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// A pointer runs over the zones of the speed, and the turn over the pitch. Each is locked with a press; the mark moves until then. The violet top of
/// each speed sets off the bowler's ability, as long as he has one.
/// </summary>
public sealed class BowlingControllerOptionE : OlderBowling
{
    /// <summary>From below: too slow, slow, medium, fast, too fast.</summary>
    private static readonly SpeedZone[] Zones =
        [new(0.1f, Role.Cherry, "NO BALL"), new(0.25f, Role.Sky, "SLOW"), new(0.25f, Role.Sun, "MEDIUM"),
            new(0.25f, Role.Leaf, "FAST"), new(0.15f, Role.Cherry, "NO BALL")];

    private static readonly float[] AbilityBands = [.. Enumerable.Range(2, 3)
        .Select(static above => Zones.Take(above).Sum(static zone => zone.Share) - SpeedColumn.BandTall)];

    private SpeedColumn column = null!;
    private RoundKey spinLock = null!;
    private Label degrees = null!;
    private TurnSweep sweep = null!;
    private float passed;
    private int shownTurn = -1;

    protected override WayStep Next => !IsMarkMoved ? PlaceMark("Drag the mark to where the ball should land")
        : !IsSpinDecided ? new WayStep(spinLock, HandAnimTutorial.HandAnimType.Hand_Tap, "The turn runs from side to side: press to lock it")
        : new WayStep(column, HandAnimTutorial.HandAnimType.Hand_Tap, HowToStop(column));

    /// <summary>The pointer runs on into the next red zone.</summary>
    protected override (float Speed, bool IsFair) Standing => (PointedSpeed, false);

    protected override void Build()
    {
        sweep = new TurnSweep(Match);
        column = new SpeedColumn(Controls, 0, Zones) { Place = Place.BottomLeft(350, 24), HasPointer = true };
        column.Pressed += _ => StopSpeedSliderTween();
        spinLock = new RoundKey(Controls, "lock", "TURN", OnClickSpinLockBtn, 72) { Place = Place.BottomRight(110, 110), Name = "spin lock" };
        degrees = new Label(Controls, "", Style.Heading, Colour.White) { Place = Place.BottomRight(280, 150), Align = Align.Right, Outline = 5, Drop = 3 };
    }

    protected override void Begin()
    {
        passed = 0;
        sweep.Begin();
        column.Bands = MayUseAbility ? AbilityBands : [];
        spinLock.IsEnabled = true;
        spinLock.IsLit = false;
    }

    protected override void OnAbilityUsed() => column.Bands = [];

    protected override void Follow()
    {
        if (!IsSpeedDecided)
        {
            passed = (passed + Time.Delta / FillTime) % 2;
            column.Level = passed <= 1 ? passed : 2 - passed;
            TellSpeed(PointedSpeed);
        }
        sweep.Advance(Time.Delta);
        Spin = sweep.Value;
        // As his ball will turn, not as far as others can.
        var turn = DeliveryFigures.Degrees(Match.Delivery.GetFinalSpinValue());
        if (turn == shownTurn) return;
        shownTurn = turn;
        degrees.Text = $"{turn}°";
    }

    private static readonly (float Least, float Most) Fair = (Zones[0].Share, 1 - Zones[^1].Share);

    /// <summary>Between the zones in which nobody may bowl lies all that he can.</summary>
    private float PointedSpeed => (column.Level - Fair.Least) / (Fair.Most - Fair.Least) * 100;

    private void StopSpeedSliderTween()
    {
        if (IsSpeedDecided) return;
        if (TakesAbility(column)) return;
        // The mark is where it is: with speed and turn the ball is ready.
        if (!IsPitchDecided) DecidePitch();
        DecideSpeed(PointedSpeed, column.Level < Fair.Least ? 1 : column.Level > Fair.Most ? 2 : 0);
    }

    private void OnClickSpinLockBtn()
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
        if (!IsSpinDecided) OnClickSpinLockBtn();
        else StopSpeedSliderTween();
    }
}
