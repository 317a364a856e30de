using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>What the current bowler can do with this ball.</summary>
public sealed class BallMovementSettings
{
    public float MaxUISpeed, MinUISpeed;

    /// <summary>Seconds per metre at a full and at an empty speed meter.</summary>
    public float MaxSpeedFinalValue, MinSpeedFinalValue;

    public float Swing, SpinDominant, SpinNonDominant;
    public float PitchMarkerSize = 1;

    /// <summary>Depth of the ball from which on the batter sees the white dot, and from which on it moves.</summary>
    public float WhiteDotVisibility, WhiteDotStartMove;

    public float WhiteDotOffset;

    /// <summary>0 for those who turn the ball to leg, 1 for the others.</summary>
    public int SpinDominantSide;

    /// <summary>The bowler's own values count, not the plain ones of a practice.</summary>
    public bool activation = true;

    /// <summary>How high the ball is given air.</summary>
    public float trajectorSlider;
}

// The delivery of this ball: from the bowler's strength and the player's controls, from the computer, or from the other device.
public sealed partial class PhysicsSceneManager
{
    /// <summary>Seconds per metre: the fastest and the slowest ball there is.</summary>
    public const float FastestBall = 0.025f, SlowestBall = 0.057f;

    public BallMovementSettings BallMovement { get; } = new();
    public MyBowlingData myBowlingData { get; private set; } = new();

    /// <summary>The depth at which the batter stands.</summary>
    public const float BatZ = -12.1f;

    /// <summary>Kilometres an hour.</summary>
    public float currentBowlingSpeed { get; private set; }

    public int VariationBallType { get; set; } = -1;
    public int variationBallCounter { get; set; }
    public int noBallStatus { get; private set; }

    /// <summary>Which side a wide went past: 1 that of positive x, 2 the other.</summary>
    public int wideBallStatus { get; private set; }

    public static float GetCurrentBowlingSpeedUI(float aFinalValue) => MathF.Round((aFinalValue - SlowestBall) / (FastestBall - SlowestBall) * 85 + 75);

    /// <summary>The share of its way that the batter's red ball turns in each frame: a fast delivery leaves it less time.</summary>
    public float GetLerpRateFromSpeedValue()
    {
        var values = DataContainer.Instance.balancingValueHolder;
        var fast = MathF.Max(0, (myBowlingData.finalSpeedValue - SlowestBall) / (FastestBall - SlowestBall));
        return float.Lerp(values.Red_Dot_Movement_Speed_Min, values.Red_Dot_Movement_Speed_Max, fast);
    }

    /// <summary>Turns as players see them, −20 to 20, into the match's own scale.</summary>
    public static float GetFinalSpinValueFromUIValue(float turn) => (turn + 20) / 40 * 0.7f - 0.35f;

    public float GetFinalBowlingSpeed() => GetFinalBowlingSpeedForBot(BowlingController?.GetFinalSpeedValue() ?? 50);

    public float GetFinalBowlingSpeedForBot(float UISpeedPercentage) => Math.Clamp(
        BallMovement.MinSpeedFinalValue + UISpeedPercentage * (BallMovement.MaxSpeedFinalValue - BallMovement.MinSpeedFinalValue) / 100, FastestBall, SlowestBall);

    public float GetFinalSpinValue()
    {
        var turn = BowlingController?.GetFinalSpinValue() ?? 0;
        var stock = turn >= 0 == (BallMovement.SpinDominantSide == 0);
        return turn * MathF.Abs(stock ? BallMovement.SpinDominant : BallMovement.SpinNonDominant);
    }

    /// <summary>The batter's level minus the bowler's.</summary>
    public int GetBatsmanBowlerLevelDiff() => mFielderManager.mCurrentBowler?.Attribute is { } bowler && mBatsmanManager.mStrikerBatsman is { } striker
        ? striker.Attribute.mCurrentCharUpgradeLevel - bowler.mCurrentCharUpgradeLevel : 0;

    /// <summary>The player's controls are set: the delivery stands.</summary>
    public void OnFinalBowlingControl()
    {
        UpdateBowlingData(null);
        Exchange?.Tell(myBowlingData);
        ShowBowlingTrejectory(false);
        if (isSinglePlayClicked) UpdateBattingDataForAI();
    }

    /// <param name="aData">The delivery of the computer or of the other device; none takes the player's controls.</param>
    public void UpdateBowlingData(MyBowlingData? aData)
    {
        if (aData == null) TakeControls(myBowlingData);
        else
        {
            myBowlingData = aData;
            ExtraBounceValue = aData.finalExtraBounceValue;
            (wideBallStatus, noBallStatus) = (aData.WideBallStatus, aData.NoBallStatus);
            (VariationBallType, variationBallCounter) = (aData.VariationBallType, aData.variationBallCounter);
        }
        currentBowlingSpeed = GetCurrentBowlingSpeedUI(myBowlingData.finalSpeedValue);
        myBowlingDataUpdated = true;
    }

    /// <summary>Loads the current bowler's strength, then lets gear and pitch change it.</summary>
    private void UpdateBowlingAttribute()
    {
        var (bowler, strength, settings) = (CurrentBowler, mFielderManager.mCurrentBowler!.Attribute, BallMovement);
        (settings.MinSpeedFinalValue, settings.MaxSpeedFinalValue) = (strength.mBowlingSpeed.X, strength.mBowlingSpeed.Y);
        (settings.MinUISpeed, settings.MaxUISpeed) = (strength.mBowlingSpeedForUI.X, strength.mBowlingSpeedForUI.Y);
        settings.Swing = strength.mSwing;
        settings.SpinDominant = GetFinalSpinValueFromUIValue(strength.mSpin.X);
        settings.SpinNonDominant = GetFinalSpinValueFromUIValue(strength.mSpin.Y);
        settings.SpinDominantSide = bowler.GetMyBowllingStyle is BowllingStyle.eOffCutter or BowllingStyle.eOffSpiner ? 1 : 0;
        settings.PitchMarkerSize = strength.mPitchMarkerSize;
        (settings.WhiteDotVisibility, settings.WhiteDotOffset) = (strength.mWhiteDotVisibility, strength.mWhiteDotOffset);
        settings.WhiteDotStartMove = bowler.GetMyBowllingClass.IsSpinBowlingClass() ? 12 : 15;
        settings.trajectorSlider = bowler.GetMyBowllingClass switch
        {
            BowlingClass.eSwingSpecialists => 0.3f,
            BowlingClass.eMysteryTurners => Chance.Float(1, 1.5f),
            BowlingClass.eQuickSpinners => 0.4f,
            _ => 0,
        };
        settings.activation = IsAgainstThisDevice || IsBowling;
        RaiseDeliveryBoosts();
        settings.WhiteDotVisibility = mCurrentMatchType switch
        {
            MatchType.eTutorialMatch => 17,
            MatchType.ePracticeModeMatch or MatchType.eLocalBotMatchOutdoor_BotBatFirst or MatchType.eLocalBotMatchIndoor
                or MatchType.eLocalBotMatchOutdoor_PlayerBatFirst => 40,
            MatchType.eOnlineBotMatch when MatchPlayed is > 0 and < 6 && RemoteConfigService.Instance.RemoteConfigData.MatchState => 30,
            _ => settings.WhiteDotVisibility,
        };
        settings.MaxSpeedFinalValue = Math.Clamp(settings.MaxSpeedFinalValue, FastestBall, SlowestBall);
        settings.MaxUISpeed = Math.Clamp(settings.MaxUISpeed, 75, 160);
    }

    private void TakeControls(MyBowlingData delivery)
    {
        var controls = BowlingController;
        delivery.finalSpinValue = GetFinalSpinValue();
        delivery.finalSwingValue = BallMovement.Swing * (controls?.GetFinalSwingValue() ?? 0);
        delivery.finalSpeedValue = GetFinalBowlingSpeed();
        (delivery.pitchPointerPosx, delivery.pitchPointerPosz) = (P3.X, P3.Z);
        delivery.isNoBall = controls?.GetNoBallStatus() ?? false;
        delivery.NoBallStatus = noBallStatus = controls?.GetNoBallReason() ?? 0;
        delivery.WideBallStatus = wideBallStatus;
        delivery.bowlerSide = (int)currentBowlerSide;
        delivery.bowlingSpeedZone = (int)(controls?.GetCurrentBowlingSpeedSelectedZone() ?? BowlingSpeedSelectedZone.eNone);
        delivery.ballSkidPerentage = controls?.GetBallSkidPercentage() ?? 0;
        FillCommon(delivery);
    }

    /// <summary>What holds for every delivery of this ball.</summary>
    public void FillCommon(MyBowlingData delivery)
    {
        delivery.finalExtraBounceValue = ExtraBounceValue;
        delivery.BallCounter = ballCounter;
        delivery.fieldPresetIndex = mFielderManager.currentSelectedPreset;
        delivery.trajectory = BallMovement.trajectorSlider;
        (delivery.whiteDotAppearenceTime, delivery.whiteDotMoveStartTime) = (BallMovement.WhiteDotVisibility, BallMovement.WhiteDotStartMove);
        delivery.whiteDotOffset = BallMovement.WhiteDotOffset;
        delivery.pitchPointerSize = BallMovement.PitchMarkerSize;
        (delivery.VariationBallType, delivery.variationBallCounter) = (VariationBallType, variationBallCounter);
    }

    /// <summary>How fast it is; of a variation ball first what it is, and how much stronger than a plain one.</summary>
    private void TellKindOfBall()
    {
        var speed = (int)MathF.Round(currentBowlingSpeed);
        if (VariationBallType == -1)
        {
            HudDisplayUpdate.ShowCurrentBallDeliveryStatus(1, "", Vector4.One, "", 0, false, speed);
            return;
        }
        var kind = BowlingMeter.ClassOf(CurrentBowler.Data);
        var gain = VariationBall.Of(kind, CurrentBowler.Data.characterRarity, variationBallCounter);
        var strength = kind.ShowsSpeed ? gain.ExtraSpeed : (gain.LaterDot + gain.LaterDotMove) / 2;
        HudDisplayUpdate.ShowCurrentBallDeliveryStatus(2, kind.Pin, Vector4.One, kind.Variation, strength, VariationBallType != 6, speed);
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
        var last = myBowlingData;
        (Vector2, Vector2, BowlingSpeedSelectedZone)? known = CurrentBowler.GetMyCharacterId switch
        {
            CharacterId.Barricade or CharacterId.LoftyNaught or CharacterId.Mysterio or CharacterId.Riru or CharacterId.Whirligig =>
                (new Vector2(-0.1f, 0.7f), new Vector2(-10, -5), BowlingSpeedSelectedZone.eSlowZone),
            CharacterId.Trishot => (new Vector2(-0.3f, 0.6f), new Vector2(-10, -2), BowlingSpeedSelectedZone.eMediumZone),
            CharacterId.QuickSand => (new Vector2(-0.3f, 0.6f), new Vector2(-10, -3), BowlingSpeedSelectedZone.eFastZone),
            CharacterId.Slingshot or CharacterId.Comet or CharacterId.Hailstorm => (new Vector2(-0.3f, 0.6f), new Vector2(-10, -2), BowlingSpeedSelectedZone.eFastZone),
            // Others bowl again where they bowled last; with their first ball anywhere.
            _ => last.pitchPointerPosz == 0 ? (new Vector2(-0.3f, 0.6f), new Vector2(-10, -3), BowlingSpeedSelectedZone.eMediumZone) : null,
        };
        if (known is not var (x, z, zone))
        {
            (delivery.pitchPointerPosx, delivery.pitchPointerPosz, delivery.bowlingSpeedZone) = (last.pitchPointerPosx, last.pitchPointerPosz, last.bowlingSpeedZone);
            return;
        }
        (delivery.pitchPointerPosx, delivery.pitchPointerPosz) = (Chance.Float(x.X, x.Y), Chance.Float(z.X, z.Y));
        delivery.bowlingSpeedZone = (int)zone;
    }
}
