using Quorvale.Engine;

namespace Quorvale;

/// <summary>What the bowler bowls: from his strength and the player's controls, from the computer, or from the other device.</summary>
public sealed class Delivery(Ball ball) : BallPart(ball)
{
    private double releasedAt;

    /// <summary>The computer's marker has left the place where it began.</summary>
    public bool istTimeAnimPitchMarker { get; set; }

    /// <summary>Seconds per metre: the fastest and the slowest ball there is.</summary>
    public const float FastestBall = 0.025f, SlowestBall = 0.057f;

    public BallMovementSettings BallMovement { get; } = new();
    public MyBowlingData myBowlingData { get; private set; } = new();

    /// <summary>Kilometres an hour.</summary>
    public float currentBowlingSpeed { get; private set; }

    public int VariationBallType { get; set; } = -1;
    public int noBallStatus { get; private set; }
    public bool myBowlingDataUpdated { get; set; }

    private static float GetCurrentBowlingSpeedUI(float aFinalValue) => MathF.Round((aFinalValue - SlowestBall) / (FastestBall - SlowestBall) * 85 + 75);

    /// <summary>Seconds that the ball needs for a metre: one that skids has another pace once it has pitched. Its record stays as it was bowled.</summary>
    public float SecondsForMetre => myBowlingData.finalSpeedValue * (Flight.ballSkidApplied ? 1 - myBowlingData.ballSkidPerentage : 1);

    /// <summary>The share of its way that the batter's red ball turns in each frame: a fast delivery leaves it less time.</summary>
    public float GetLerpRateFromSpeedValue()
    {
        var values = DataContainer.Instance.balancingValueHolder;
        var fast = MathF.Max(0, (SecondsForMetre - SlowestBall) / (FastestBall - SlowestBall));
        return float.Lerp(values.Red_Dot_Movement_Speed_Min, values.Red_Dot_Movement_Speed_Max, fast);
    }

    /// <summary>Turns as players see them, −20 to 20, into the match's own scale.</summary>
    public static float GetFinalSpinValueFromUIValue(float turn) => (turn + 20) / 40 * 0.7f - 0.35f;

    /// <summary>What the players read of a ball of so many percent.</summary>
    public int SpeedShownOf(float percentage) => (int)GetCurrentBowlingSpeedUI(GetFinalBowlingSpeedForBot(percentage));

    private float GetFinalBowlingSpeed() => GetFinalBowlingSpeedForBot(BowlingController?.GetFinalSpeedValue() ?? 50);

    /// <summary>What an ability adds goes beyond what any arm can do.</summary>
    public float GetFinalBowlingSpeedForBot(float UISpeedPercentage)
    {
        var added = AtWork.Bowler.AddedSpeed;
        var seconds = BallMovement.MinSpeedFinalValue + (UISpeedPercentage + added) * (BallMovement.MaxSpeedFinalValue - BallMovement.MinSpeedFinalValue) / 100;
        return Math.Clamp(seconds, FastestBall * (1 - added / 250), SlowestBall);
    }

    public float GetFinalSpinValue()
    {
        var turn = BowlingController?.GetFinalSpinValue() ?? 0;
        var stock = turn >= 0 == (BallMovement.SpinDominantSide == 0);
        return turn * MathF.Abs(stock ? BallMovement.SpinDominant : BallMovement.SpinNonDominant);
    }

    /// <summary>The ball will turn, and not the way that this bowler's balls mostly do.</summary>
    public bool TurnsToWeakSide => MathF.Abs(myBowlingData.finalSpinValue) > LeastTurn
        && myBowlingData.finalSpinValue >= 0 != (BallMovement.SpinDominantSide == 0);

    private const float LeastTurn = 0.02f;

    /// <summary>The batter's level minus the bowler's.</summary>
    public int GetBatsmanBowlerLevelDiff() => mFielderManager.mCurrentBowler?.Attribute is { } bowler && mBatsmanManager.mStrikerBatsman is { } striker
        ? striker.Attribute.mCurrentCharUpgradeLevel - bowler.mCurrentCharUpgradeLevel : 0;

    /// <summary>The player's controls are set: the delivery stands.</summary>
    public void OnFinalBowlingControl()
    {
        UpdateBowlingData(null);
        Exchange?.BroadcastBowlingData(myBowlingData);
        Trajectory.ShowBowlingTrejectory(false);
        if (Fixture.isSinglePlayClicked) ShotRecord.UpdateBattingDataForAI();
    }

    /// <param name="aData">The delivery of the computer or of the other device; none takes the player's controls.</param>
    public void UpdateBowlingData(MyBowlingData? aData)
    {
        if (aData == null) TakeControls(myBowlingData);
        else
        {
            myBowlingData = aData;
            Trajectory.ExtraBounceValue = aData.finalExtraBounceValue;
            (Ball.wideBallStatus, noBallStatus) = (aData.WideBallStatus, aData.NoBallStatus);
            (VariationBallType, Innings.variationBallCounter) = (aData.VariationBallType, aData.variationBallCounter);
        }
        currentBowlingSpeed = GetCurrentBowlingSpeedUI(myBowlingData.finalSpeedValue);
        myBowlingDataUpdated = true;
    }

    /// <summary>The red fields of a meter lie beyond a bowler's full turn: so many times that far at most.</summary>
    private const float TurnOfNoBall = 5 / 3f;

    /// <summary>Nobody bowls by his own word: what the other device's ball has beyond its bowler's strength, it does not have here.</summary>
    public void KeepWithinStrength(MyBowlingData told)
    {
        var isVariation = told.VariationBallType > 0 && AtWork.Bowler.Variations;
        var gain = isVariation ? VariationBall.Of(BowlingMeter.ClassOf(CurrentBowler.GetCharacterData),
            CurrentBowler.GetCharacterData.characterRarity, told.variationBallCounter) : VariationBall.None;
        var (turn, swing) = (MathF.Max(MathF.Abs(BallMovement.SpinDominant), MathF.Abs(BallMovement.SpinNonDominant)),
            MathF.Abs(BallMovement.Swing) * (1 + gain.AirSwingPercentage / 100));
        if (told.isNoBall) turn *= TurnOfNoBall;
        told.finalSpinValue = Math.Clamp(told.finalSpinValue, -turn, turn);
        told.finalSwingValue = Math.Clamp(told.finalSwingValue, -swing, swing);
        told.finalSpeedValue = MathF.Max(told.finalSpeedValue, GetFinalBowlingSpeedForBot(100 + gain.ExtraSpeedPercentage));
        told.finalExtraBounceValue = isVariation ? 1 + gain.ExtraBouncePercentage / 100 : Trajectory.ExtraBounceValue;
        told.ballSkidPerentage = Math.Clamp(told.ballSkidPerentage, -0.3f, 0.3f);
        told.pitchPointerPosx = Math.Clamp(told.pitchPointerPosx, Marker.mRangPitchBourderX2, Marker.mRangPitchBourderX1);
        told.pitchPointerPosz = Math.Clamp(told.pitchPointerPosz, Marker.mRangPitchBourderZ2, Marker.mRangPitchBourderZ1);
        told.whiteDotAppearenceTime = MathF.Max(told.whiteDotAppearenceTime, BallMovement.WhiteDotVisibility - gain.RedDotPercentage);
        told.whiteDotMoveStartTime = MathF.Max(told.whiteDotMoveStartTime, BallMovement.WhiteDotStartMove - gain.RedDotStartMoveDifference);
    }

    /// <summary>Loads the current bowler's strength, then lets gear and pitch change it.</summary>
    public void UpdateBowlingAttribute()
    {
        var (bowler, strength, settings) = (CurrentBowler, mFielderManager.mCurrentBowler!.Attribute, BallMovement);
        settings.MinSpeedFinalValue = strength.mBowlingSpeed.X;
        settings.MinUISpeed = strength.mBowlingSpeedForUI.X;
        settings.Swing = strength.mSwing;
        settings.SpinDominantSide = bowler.GetMyBowllingStyle is BowllingStyle.eOffCutter or BowllingStyle.eOffSpiner ? 1 : 0;
        settings.PitchMarkerSize = strength.mPitchMarkerSize;
        settings.WhiteDotOffset = strength.mWhiteDotOffset;
        settings.WhiteDotStartMove = bowler.GetMyBowllingClass.IsSpinBowlingClass() ? 12 : 15;
        settings.trajectorSlider = bowler.GetMyBowllingClass switch
        {
            BowlingClass.eSwingSpecialists => 0.3f,
            BowlingClass.eMysteryTurners => Chance.Float(1, 1.5f),
            BowlingClass.eQuickSpinners => 0.4f,
            _ => 0,
        };
        // He may look at its way before he bowls it.
        myBowlingData.trajectory = settings.trajectorSlider;
        settings.activation = Fixture.IsAgainstThisDevice || IsBowling;
        TakeBowlersStrength();
    }

    private void TakeControls(MyBowlingData delivery)
    {
        var controls = BowlingController;
        delivery.finalSpinValue = GetFinalSpinValue();
        delivery.finalSwingValue = BallMovement.Swing * (controls?.GetFinalSwingValue() ?? 0);
        delivery.finalSpeedValue = GetFinalBowlingSpeed();
        (delivery.pitchPointerPosx, delivery.pitchPointerPosz) = (Trajectory.P3.X, Trajectory.P3.Z);
        delivery.isNoBall = controls?.GetNoBallStatus() ?? false;
        delivery.NoBallStatus = noBallStatus = controls?.GetNoBallReason() ?? 0;
        delivery.WideBallStatus = Ball.wideBallStatus;
        delivery.bowlerSide = (int)Innings.currentBowlerSide;
        delivery.bowlingSpeedZone = (int)(controls?.GetCurrentBowlingSpeedSelectedZone() ?? BowlingSpeedSelectedZone.eNone);
        delivery.ballSkidPerentage = controls?.GetBallSkidPercentage() ?? 0;
        FillCommon(delivery);
    }

    /// <summary>What holds for every delivery of this ball.</summary>
    public void FillCommon(MyBowlingData delivery)
    {
        delivery.finalExtraBounceValue = Trajectory.ExtraBounceValue;
        delivery.BallCounter = Innings.ballCounter;
        delivery.fieldPresetIndex = mFielderManager.Placement.currentSelectedPreset;
        delivery.trajectory = BallMovement.trajectorSlider;
        (delivery.whiteDotAppearenceTime, delivery.whiteDotMoveStartTime) = (BallMovement.WhiteDotVisibility, BallMovement.WhiteDotStartMove);
        delivery.whiteDotOffset = BallMovement.WhiteDotOffset;
        delivery.pitchPointerSize = BallMovement.PitchMarkerSize;
        (delivery.VariationBallType, delivery.variationBallCounter) = (VariationBallType, Innings.variationBallCounter);
    }

    /// <summary>What is bowled when nothing came from the other side in time: always a no-ball.</summary>
    public MyBowlingData GenerateBowlingDataRandom2()
    {
        var delivery = new MyBowlingData
        {
            isNoBall = true,
            finalSwingValue = BallMovement.Swing,
            finalSpinValue = BallMovement.SpinDominant,
            finalSpeedValue = Chance.Float(BallMovement.MinSpeedFinalValue, BallMovement.MaxSpeedFinalValue),
            ballSkidPerentage = Chance.Int(0, 4) == 0 ? Chance.Float(-0.3f, 0.3f) : 0,
        };
        FillCommon(delivery);
        SetPitchPointXZnSpeedZone(delivery);
        return delivery;
    }

    private void SetPitchPointXZnSpeedZone(MyBowlingData delivery)
    {
        var last = Ball.LastDelivery ?? new MyBowlingData();
        // With his first ball he has none to bowl again.
        var usual = BowlerTraits.Of(CurrentBowler).Usual
            ?? (last.pitchPointerPosz == 0 ? new UsualBall(new(-0.3f, 0.6f), new(-10, -3), BowlingSpeedSelectedZone.eMediumZone) : null);
        if (usual == null)
        {
            (delivery.pitchPointerPosx, delivery.pitchPointerPosz, delivery.bowlingSpeedZone) =
                (last.pitchPointerPosx, last.pitchPointerPosz, last.bowlingSpeedZone);
            return;
        }
        (delivery.pitchPointerPosx, delivery.pitchPointerPosz) = (Chance.Float(usual.X.X, usual.X.Y), Chance.Float(usual.Z.X, usual.Z.Y));
        delivery.bowlingSpeedZone = (int)usual.Speed;
    }

    /// <summary>Seconds that are left until the bowler lets go, also those that he waits before he runs.</summary>
    public float BowlerReleaseTime
    {
        get => (float)(releasedAt - Time.Now);
        set => releasedAt = Time.Now + value;
    }

    /// <summary>The depth of the ball from which on the batter sees where it will arrive: a special ball hides it longer.</summary>
    public float DotSeenFrom => myBowlingDataUpdated ? myBowlingData.whiteDotAppearenceTime : BallMovement.WhiteDotVisibility;

    /// <summary>Before every ball, and again when an ability changes it.</summary>
    public void TakeBowlersStrength()
    {
        if (mFielderManager.mCurrentBowler == null) return;
        var strength = Match.AtWork.Bowler;
        (BallMovement.MaxSpeedFinalValue, BallMovement.MaxUISpeed) =
            (Math.Clamp(strength.Fastest, FastestBall, SlowestBall), Math.Clamp(strength.FastestShown, 75, 160));
        (BallMovement.SpinDominant, BallMovement.SpinNonDominant) =
            (GetFinalSpinValueFromUIValue(strength.Turn), GetFinalSpinValueFromUIValue(strength.OtherTurn));
        BallMovement.WhiteDotVisibility = strength.DotSeenFrom;
        Trajectory.ExtraBounceValue = strength.Bounce;
    }
}
