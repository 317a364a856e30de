using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>How hard the computer bowls.</summary>
public enum BowlingDifficulty { eEasy, eMedium, eHard }

/// <summary>Lengths and lines that belong together. The computer keeps to those that work.</summary>
public enum LineLengthGroup
{
    eGroup_Yorker_Mid, eGroup_Yorker_Off, eGroup_GoodLength_Mid, eGroup_GoodLength_Off, eGroup_ShortLength_Mid, eGroup_ShortLength_Off,
}

/// <summary>Five lengths, each on four lines.</summary>
public enum BowlingLengthVariation
{
    eYorkerMiddleStump, eYorkerOffStump, eYorkerOutSideOff, eYorkerWideOff,
    eOPMiddleStump, eOPOffStump, eOPOutSideOff, eOPWideOff,
    eGoodMiddleStump, eGoodOffStump, eGoodOutSideOff, eGoodWideOff,
    eShortMiddleStump, eShortOffStump, eShortOutSideOff, eShortWideOff,
    eBouncerMiddleStump, eBouncerOffStump, eBouncerOutSideOff, eBouncerWideOff,
}

public enum BowlingSpeedVariation { eHighSpeed, eMidSpeed, eLowSpeed }

public enum BowlingSpinVariation { eHighSpin, eMidSpin, eLowSpin, eGoogly }

/// <summary>
/// The computer as a bowler. It remembers how each group of deliveries has done, and bowls what hurts; an easy one bowls what does not. But it never
/// lets the batter be sure: after two balls of a kind another one may come, and where it begins with spin and speed nobody knows.
/// </summary>
public sealed class BowlingBotSystem : Component
{
    private const int Groups = 6, MostVariationBallsInOver = 2, EventDifficulty = 4, BallsToExpect = 2;

    private readonly int[] grpWaitage = new int[Groups], grpWaitage_SequenceIndex = new int[Groups],
        speedIndexHolder = new int[Groups], spinIndexHolder = new int[Groups];
    private BowlingBotTable table = null!;
    private BowlingDifficulty mCurrentBowlingDifficulty;
    private LineLengthGroup mCurrentGroup;
    private BowlingLengthVariation mCurrentBowlingLengthVariation, mLastBowlingLengthVariation = BowlingLengthVariation.eBouncerMiddleStump;
    private BowlingSpinVariation mCurrentBowlingSpinVariation;
    private BowlingSpeedVariation mCurrentBowlingSpeedVariation;
    private int mSafeZoneCounter, mVariationBallCountPerOver, alike, over = -1;
    private bool mIsNoBall, mIsVariationBall, isCounted;

    /// <summary>What a variation ball gains: so strong it is, whatever comes between plan and run-up.</summary>
    private VariationBall? gain;

    /// <summary>So many fair balls had come before it.</summary>
    private int charge;

    private readonly Scout scout = new();

    /// <summary>So much better than others do the balls that a player is known not to like.</summary>
    private const float Known = 12;

    /// <summary>What he has heard that the player does not like, when he bowls it now.</summary>
    public string? Heard => mIsVariationBall || table.Scouts[(int)mCurrentBowlingDifficulty] == 0 || scout.Against(mCurrentGroup) < Known ? null
        : mCurrentGroup switch
        {
            <= LineLengthGroup.eGroup_Yorker_Off => "YORKERS",
            <= LineLengthGroup.eGroup_GoodLength_Off => "GOOD LENGTHS",
            _ => "SHORT BALLS",
        };

    public PhysicsSceneManager mSceneManager { get; set; } = null!;

    private BotField Field => field ??= new BotField(mSceneManager);
    private Chance Chance => mSceneManager.Chance;
    private Character Bowler => mSceneManager.CurrentBowler;
    private bool TurnsToLeg => Bowler.GetMyBowllingStyle is BowllingStyle.eLegCutter or BowllingStyle.eLegSpiner;

    protected override void OnCreated() => table = Tables.Get<BowlingBotTable>("bowling-bot");

    /// <summary>How strong the opponent is, from 1 to 5.</summary>
    public void UpdateBowlingDifficultyLevel(int level) =>
        mCurrentBowlingDifficulty = level switch { 3 => BowlingDifficulty.eMedium, 4 or 5 => BowlingDifficulty.eHard, _ => BowlingDifficulty.eEasy };

    public void ResetBowlingBotData()
    {
        var isEvent = mSceneManager.Fixture.mCurrentMatchType == MatchType.eEventModeMatch_TopScorer;
        UpdateBowlingDifficultyLevel(isEvent ? EventDifficulty : mSceneManager.Fixture.BotDifficulty);
        for (var i = 0; i < Groups; i++)
        {
            grpWaitage[i] = Math.Clamp(table.Weights[(int)mCurrentBowlingDifficulty][i]
                + (int)(table.Scouts[(int)mCurrentBowlingDifficulty] * Chance.Float(0, 2) * scout.Against((LineLengthGroup)i)), 0, 100);
            (grpWaitage_SequenceIndex[i], speedIndexHolder[i], spinIndexHolder[i]) = (-1, Chance.Int(5), Chance.Int(5));
            // Players compete for places there, again and again: nobody shall know the first balls by heart.
            if (isEvent) (grpWaitage[i], grpWaitage_SequenceIndex[i]) = (Chance.Int(40, 81), Chance.Int(table.Groups[i].Length) - 1);
        }
        alike = 0;
        over = -1;
        Field.Forget();
    }

    /// <summary>Thinks of the next ball, and sets the field for it.</summary>
    public void PlanNextBall()
    {
        UpdateVariationBallChance();
        (gain, isCounted) = (null, false);
        if (mIsVariationBall) UpdateAdaptiveVariation();
        else ChooseDelivery();
        Field.UpdateFieldingBasedOnLength(mCurrentBowlingLengthVariation, mCurrentBowlingDifficulty);
    }

    /// <summary>The ball that it has planned.</summary>
    public MyBowlingData GetBowlingDataForBot()
    {
        mSceneManager.RunUp.OnClickBowlerSideChangeBtn(GetBowlerSideBasedOnDifficulty());

        var delivery = new MyBowlingData();
        mSceneManager.Delivery.FillCommon(delivery);
        var turn = Turn();
        var percent = Within(table.Speed[(int)mCurrentBowlingSpeedVariation]);
        mIsNoBall = !mIsVariationBall && Chance.Int(1, 101) <= table.NoBall[(int)mCurrentBowlingDifficulty];
        mIsNoBall &= mSceneManager.AtWork.Bowler.NoBalls;
        delivery.finalSwingValue = mCurrentBowlingLengthVariation is BowlingLengthVariation.eYorkerMiddleStump or BowlingLengthVariation.eYorkerOffStump
            or BowlingLengthVariation.eOPMiddleStump or BowlingLengthVariation.eOPOffStump ? mSceneManager.Delivery.BallMovement.Swing : 0;
        mSceneManager.Delivery.VariationBallType = -1;
        if (mIsVariationBall)
        {
            var kind = BowlingMeter.ClassOf(Bowler.GetCharacterData);
            if (gain == null)
            {
                (charge, mSafeZoneCounter) = (mSafeZoneCounter, 0);
                gain = VariationBall.Of(kind, Bowler.GetCharacterData.characterRarity, charge);
            }
            delivery.finalExtraBounceValue = 1 + gain.ExtraBouncePercentage / 100;
            delivery.ballSkidPerentage = gain.SkidPercentage;
            delivery.whiteDotAppearenceTime -= gain.RedDotPercentage;
            delivery.whiteDotMoveStartTime -= gain.RedDotStartMoveDifference;
            delivery.finalSwingValue = mSceneManager.Delivery.BallMovement.Swing * (1 + gain.AirSwingPercentage / 100);
            percent = MathF.Min(percent * (1 + gain.ExtraSpeedPercentage / 100), 110);
            delivery.VariationBallType = mSceneManager.Delivery.VariationBallType = BowlingMeter.NumberOf(kind);
            delivery.variationBallCounter = charge;
        }
        else if (!mIsNoBall && !isCounted)
        {
            // An ability may come between plan and run-up: then he plans the same ball again.
            mSafeZoneCounter = Math.Max(mSafeZoneCounter, Math.Min(mSafeZoneCounter + 1, MostSafeBalls));
            isCounted = true;
        }
        delivery.ballSkidPerentage = mSceneManager.AtWork.Bowler.WithSkid(delivery.ballSkidPerentage);
        delivery.finalSpinValue = Delivery.GetFinalSpinValueFromUIValue(turn);
        delivery.finalSpeedValue = mSceneManager.Delivery.GetFinalBowlingSpeedForBot(percent);
        (delivery.isNoBall, delivery.bowlerSide) = (mIsNoBall, (int)mSceneManager.Innings.currentBowlerSide);
        (delivery.pitchPointerPosx, delivery.pitchPointerPosz) = UpdatePitchMarkerPos(delivery);
        return delivery;
    }

    /// <summary>Learns from a ball that was just scored.</summary>
    public void UpdateWeightage(BallResult aBallResult, int aDeclearRun, int aRunningBwWickets, int aBonusRun)
    {
        var change = aBallResult switch
        {
            BallResult.eBoldOut => 50,
            BallResult.eCatchOut or BallResult.eRunOut or BallResult.eLBWOut or BallResult.eStumpedOut => 25,
            BallResult.eWideBall => mCurrentBowlingDifficulty == BowlingDifficulty.eEasy ? 50 : -50,
            _ => aDeclearRun switch
            {
                0 => aRunningBwWickets == 0 ? 10 : -10 * aRunningBwWickets,
                >= 1 and <= 3 => -10 * aRunningBwWickets - 10,
                4 or 6 => -10 * aRunningBwWickets - 50,
                _ => 0,
            },
        };
        if (aBonusRun >= 1) change -= 10;
        if (mSceneManager.Fixture.HasThinkingBowler) scout.Note(mCurrentGroup, change);
        grpWaitage[(int)mCurrentGroup] = Math.Clamp(grpWaitage[(int)mCurrentGroup] + change, 0, 100);
        Field.Learn();
    }

    /// <summary>So many balls make the next variation stronger: experienced bowlers have more patience.</summary>
    private int MostSafeBalls
    {
        get
        {
            var (level, needs) = (mSceneManager.mFielderManager.mTeamData.GetCurrentLvlAfterCap(Bowler.GetMyCharacterId),
                DataContainer.Instance.balancingValueHolder);
            return level >= needs.Character_VariationBall_Level_Variation_6 ? 4 : level >= needs.Character_VariationBall_Level_Variation_3 ? 2 : 0;
        }
    }

    /// <summary>Twice in an over at most.</summary>
    private void UpdateVariationBallChance()
    {
        var now = mSceneManager.Innings.OversDone;
        if (now != over) (over, mVariationBallCountPerOver, mSafeZoneCounter) = (now, 0, 0);
        mIsVariationBall = mVariationBallCountPerOver < MostVariationBallsInOver && Chance.Int(0, 101) <= table.Variation[(int)mCurrentBowlingDifficulty];
        mIsVariationBall &= mSceneManager.AtWork.Bowler.Variations;
        if (mIsVariationBall) mVariationBallCountPerOver++;
    }

    private void UpdateAdaptiveVariation()
    {
        (mCurrentGroup, mCurrentBowlingLengthVariation) = (Bowler.GetMyBowllingClass, TurnsToLeg) switch
        {
            (BowlingClass.eSwingSpecialists, true) => (LineLengthGroup.eGroup_ShortLength_Mid, BowlingLengthVariation.eShortMiddleStump),
            (BowlingClass.eSwingSpecialists, false) => (LineLengthGroup.eGroup_ShortLength_Off, BowlingLengthVariation.eShortOutSideOff),
            (BowlingClass.eMysteryTurners, _) => (LineLengthGroup.eGroup_GoodLength_Off, BowlingLengthVariation.eGoodOffStump),
            (BowlingClass.eQuickSpinners, true) => (LineLengthGroup.eGroup_GoodLength_Mid, BowlingLengthVariation.eGoodMiddleStump),
            (BowlingClass.eQuickSpinners, false) => (LineLengthGroup.eGroup_GoodLength_Off, BowlingLengthVariation.eGoodOutSideOff),
            _ => (LineLengthGroup.eGroup_ShortLength_Off, BowlingLengthVariation.eShortOffStump),
        };
        mCurrentBowlingSpinVariation = Bowler.GetMyBowllingClass is BowlingClass.eFastPacers or BowlingClass.eMysteryTurners
            ? BowlingSpinVariation.eLowSpin : BowlingSpinVariation.eHighSpin;
        mCurrentBowlingSpeedVariation = Bowler.GetMyBowllingClass == BowlingClass.eMysteryTurners && TurnsToLeg
            ? BowlingSpeedVariation.eMidSpeed : BowlingSpeedVariation.eHighSpeed;
    }

    private void ChooseDelivery()
    {
        var possible = Enumerable.Range(0, Groups).Where(i => !IsIgnoreAnyGroup((LineLengthGroup)i)).ToArray();
        var chosen = BestOf(possible);
        // Whoever has seen two balls of a length waits for the third.
        if (alike >= BallsToExpect && IsSameLength(chosen, (int)mCurrentGroup) && Chance.Int(100) < table.Surprises[(int)mCurrentBowlingDifficulty])
            chosen = BestOf([.. possible.Where(i => !IsSameLength(i, chosen))]);
        alike = IsSameLength(chosen, (int)mCurrentGroup) ? alike + 1 : 1;
        mCurrentGroup = (LineLengthGroup)chosen;

        var lengths = table.Groups[chosen];
        grpWaitage_SequenceIndex[chosen] = (grpWaitage_SequenceIndex[chosen] + 1) % lengths.Length;
        if (lengths[grpWaitage_SequenceIndex[chosen]] == mLastBowlingLengthVariation)
            grpWaitage_SequenceIndex[chosen] = (grpWaitage_SequenceIndex[chosen] + 1) % lengths.Length;
        mCurrentBowlingLengthVariation = mLastBowlingLengthVariation = lengths[grpWaitage_SequenceIndex[chosen]];

        // The first opponents spare a newcomer; once he wins they bowl as everywhere.
        var isBeginner = mSceneManager.Fixture is { CurrentTourIndex: 0, BotDifficulty: <= 1 };
        mCurrentBowlingSpinVariation = isBeginner ? BowlingSpinVariation.eLowSpin
            : (BowlingSpinVariation)table.SpinCycles[(int)mCurrentBowlingDifficulty][chosen][spinIndexHolder[chosen]];
        mCurrentBowlingSpeedVariation =
            (BowlingSpeedVariation)table.SpeedCycles[isBeginner ? 3 : (int)mCurrentBowlingDifficulty][chosen][speedIndexHolder[chosen]];
        spinIndexHolder[chosen] = (spinIndexHolder[chosen] + 1) % 5;
        speedIndexHolder[chosen] = (speedIndexHolder[chosen] + 1) % 5;
    }

    /// <summary>Each length has a group at the stumps and one outside off.</summary>
    private static bool IsSameLength(int one, int other) => one / 2 == other / 2;

    /// <summary>What has hurt most, or least from the easiest one; a little better is who only tries one thing after the other.</summary>
    private int BestOf(int[] groups)
    {
        if (mCurrentBowlingDifficulty == BowlingDifficulty.eEasy && mSceneManager.Fixture.BotDifficulty == 2) return Chance.Pick(groups);
        var wanted = mCurrentBowlingDifficulty == BowlingDifficulty.eEasy ? groups.Min(i => grpWaitage[i]) : groups.Max(i => grpWaitage[i]);
        return Chance.Pick(groups.Where(i => grpWaitage[i] == wanted).ToArray());
    }

    /// <summary>Spinners have no yorker, and beginners are spared the worst.</summary>
    private bool IsIgnoreAnyGroup(LineLengthGroup each) => mCurrentBowlingDifficulty == BowlingDifficulty.eEasy
        ? each == LineLengthGroup.eGroup_Yorker_Mid || (each >= LineLengthGroup.eGroup_ShortLength_Mid && mSceneManager.Fixture.CurrentTourIndex == 0
            && RemoteConfigService.Instance.RemoteConfigData.MatchState)
        : each <= LineLengthGroup.eGroup_Yorker_Off && Bowler.GetMyBowllingClass.IsSpinBowlingClass();

    private BowlerSide GetBowlerSideBasedOnDifficulty() => (mCurrentBowlingDifficulty, Bowler.GetMyBowllingStyle) switch
    {
        (BowlingDifficulty.eEasy, BowllingStyle.eLegCutter or BowllingStyle.eLegSpiner) => BowlerSide.eOverTheWicket,
        (BowlingDifficulty.eHard, BowllingStyle.eOffCutter or BowllingStyle.eOffSpiner) => BowlerSide.eOverTheWicket,
        _ => BowlerSide.eRoundTheWicket,
    };

    /// <summary>In the units in which players see it; leg-spinners turn to the one side, off-spinners to the other.</summary>
    private float Turn()
    {
        var strength = mSceneManager.AtWork.Bowler;
        // Whose ball turns farther to his weak side than he has learnt lets nobody know to which side it goes.
        var isEitherWay = strength.OtherTurn > mSceneManager.mFielderManager.mCurrentBowler!.Attribute.mSpin.Y + 0.01f;
        var isGoogly = mCurrentBowlingSpinVariation == BowlingSpinVariation.eGoogly || isEitherWay && Chance.Int(2) == 0;
        var size = (isGoogly ? strength.OtherTurn : strength.Turn) * Within(table.Spin[(int)mCurrentBowlingSpinVariation]) / 100;
        return TurnsToLeg != isGoogly ? size : -size;
    }

    /// <summary>Where the ball must land to come to the batter on its line.</summary>
    private (float X, float Z) UpdatePitchMarkerPos(MyBowlingData ball)
    {
        var landing = table.Lengths[(int)mCurrentBowlingLengthVariation / 4] + Chance.Float(-0.2f, 0.21f);
        var side = mSceneManager.StrikerIsLefty ? -1 : 1;
        var line = mSceneManager.AtWork.Bowler.Line ?? table.Lines[(int)mCurrentBowlingLengthVariation % 4] * side + Chance.Float(-0.08f, 0.08f);
        var release = mSceneManager.Trajectory.P0;
        // After the pitch the ball goes straight on, less its swing, and turns.
        var (before, after) = (landing - release.Z, Pitch.Guard - landing);
        var turned = MathF.Tan(ball.finalSpinValue) * after;
        var x = (line + release.X * after / before + ball.finalSwingValue + turned) / (1 + after / before);
        return mSceneManager.Marker.KeepAllowed(x, landing, within: 0.2f);
    }

    private float Within(Vector2 range) => Chance.Float(range.X, range.Y);
}
