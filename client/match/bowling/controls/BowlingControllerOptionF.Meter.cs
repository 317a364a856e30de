using Quorvale.Engine;

namespace Quorvale;

// The needle: how fast it goes, and what the ball becomes where it stops.
public sealed partial class BowlingControllerOptionF
{
    private float ShownSpeed
    {
        get
        {
            var (least, most) = (match.BallMovement.MinUISpeed, match.BallMovement.MaxUISpeed);
            return Math.Clamp(least + (most - least) * pull * (1 + additionalSpeed / 100), 75, 160);
        }
    }

    private float ShownTurn
    {
        get
        {
            var dominant = turn >= 0 == (match.BallMovement.SpinDominantSide == 0);
            var most = dominant ? match.BallMovement.SpinDominant : match.BallMovement.SpinNonDominant;
            return MathF.Abs(turn) * MathF.Abs(MathF.Round((most + 0.35f) / 0.7f * 40 - 20));
        }
    }

    /// <summary>The harder the pull, the faster the needle; a batter of a higher level makes it faster still.</summary>
    private float LegSeconds
    {
        get
        {
            if (match.IsTutorial) return 1 - 0.2f * pull;
            var ahead = match.GetBatsmanBowlerLevelDiff();
            var (least, most) = DataContainer.Instance.toursData.TunedBy is { } tour
                ? (tour.BowlerNeedleSpeedLevelDiffMin, tour.BowlerNeedleSpeedLevelDiffMax) : (Table.LevelSpeedLoss.X, Table.LevelSpeedLoss.Y);
            var loss = ahead < 1 ? 0 : least + (ahead - 1) / 13f * (most - least);
            var (fast, slow) = (Table.SecondsPerSegment.X, Table.SecondsPerSegment.Y);
            return (slow - pull * (slow - fast)) * (1 - loss / 100) * (meter.Last - meter.First + 1);
        }
    }

    /// <summary>Levels 2 to 4 charge up to three points, higher ones five; beginners none.</summary>
    private int ChargeLimit => match.mFielderManager.mCurrentBowler!.Attribute.mCurrentCharUpgradeLevel switch { < 2 => -1, < 5 => 3, _ => 5 };

    /// <summary>The faster the arm, the more the ball skids on; the ball's own gear adds to it.</summary>
    private float SkidWithGear => match.gearBoostManager.GetAttributeInfo(AttributeBoostType.ExtraSkid, myTeam: true) is not { } boost ? skid
        : Math.Clamp(skid == 0 ? 0.06f : skid * (1 + boost.X_Val / 100), -0.3f, 0.3f);

    /// <summary>Lays out the meter of this bowler: gear, pitch and boosters widen it or take fields out of it.</summary>
    private void MakeMeter()
    {
        var (bowler, gear) = (match.CurrentBowler.Data, match.gearBoostManager);
        var changes = new List<BowlingMeterRunTimeUpdate>();
        var isPitchTurning = bowler.mBowlingClass.IsSpinBowlingClass() && match.pitchConditionsManager.GetPitchConditionsValue(PitchConditionParam.BallTurn, bowler.mBowlingClass) != 0;
        if (isPitchTurning || gear.GetAttributeInfo(AttributeBoostType.ExtraSpin, myTeam: true) != null) changes.Add(BowlingMeterRunTimeUpdate.IncreaseMeter);
        if (gear.GetFunctionalityInfo(FuntionalityBoostType.NoVariation, myTeam: false) != null) changes.Add(BowlingMeterRunTimeUpdate.NoVarationBall);
        if (match.GetNoBallConsumableActiveStatus && match.mConsumableManager.GetIntValue(false) == 1) changes.Add(BowlingMeterRunTimeUpdate.NoNoball);
        meter = new BowlingMeter(bowler, match.mFielderManager.mCurrentBowler!.Attribute.GetCurrentTurnLevelIndex, changes);
        dial.Pin = meter.Class.Pin;
        dial.ShowFields([.. meter.Segments.Select(static kind => kind switch
        {
            TopBarSegmentTypes.eNoBall => NeedleField.NoBall, TopBarSegmentTypes.eSafeZone => NeedleField.Safe,
            TopBarSegmentTypes.eSpecialZone => NeedleField.Variation, _ => NeedleField.Outside,
        })]);
    }

    /// <summary>With the booster against no-balls the red fields break away when the ball is pulled for the first time.</summary>
    private void BreakNoBallFields()
    {
        if (!match.GetNoBallConsumableActiveStatus || match.mConsumableManager.GetIntValue(false) == 1) return;
        match.mConsumableManager.StartConsumableEffect(false);
        MakeMeter();
        dial.Punch(1.12f, 0.3f);
    }

    private void MoveNeedle()
    {
        leg += Time.Delta / legSeconds;
        if (leg >= 2) leg -= 2;
        var there = leg <= 1 ? leg : 2 - leg;
        var before = needle;
        needle = meter.Start + (meter.End - meter.Start) * there;
        // Each way across is run at the speed that the pull had at its start.
        if ((needle - meter.Start) * (before - meter.Start) <= 0 || leg is > 1 and < 1.05f) legSeconds = LegSeconds;
        turn = meter.TurnAt(needle);
        dial.Needle = needle;
    }

    private void JudgeNeedle()
    {
        turn = meter.TurnAt(needle);
        if (ball == Ball.Ability) return;
        var segment = meter.SegmentAt(needle);
        switch (meter.Segments[segment])
        {
            case TopBarSegmentTypes.eNoBall when !match.IsTutorial:
                ball = Ball.NoBall;
                noBallReason = segment == meter.First ? 1 : 2;
                word.Text = "NO BALL";
                break;
            case TopBarSegmentTypes.eSpecialZone:
                ball = Ball.Special;
                word.Text = meter.Class.Variation;
                BowlVariation();
                break;
            default:
                ball = Ball.Normal;
                word.Text = turn >= 0 ? meter.Class.Stock : meter.Class.Other;
                if (match.variationBallCounter < ChargeLimit - 1) match.variationBallCounter++;
                charge.Full = match.variationBallCounter;
                break;
        }
        word.Punch(1.3f, 0.25f);
    }

    private void BowlVariation()
    {
        var gain = VariationBall.Of(meter.Class, match.CurrentBowler.Data.characterRarity, match.variationBallCounter);
        match.ExtraBounceValue = 1 + gain.ExtraBounce / 100;
        skid = Math.Clamp(gain.Skid, -0.3f, 0.3f);
        match.BallMovement.WhiteDotVisibility -= gain.LaterDot;
        match.BallMovement.WhiteDotStartMove -= gain.LaterDotMove;
        lean *= 1 + gain.AirSwing / 100;
        additionalSpeed = gain.ExtraSpeed;
        match.VariationBallType = meter.ClassNumber;
    }
}
