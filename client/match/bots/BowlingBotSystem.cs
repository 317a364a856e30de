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

    /// <summary>Share of his last strokes that the batter has lifted; the last one counts half.</summary>
    private float lifts;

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
        (over, lifts) = (-1, 0);
    }

    /// <summary>Thinks of the next ball, and sets the field for it.</summary>
    public void PlanNextBall()
    {
        UpdateVariationBallChance();
        (gain, isCounted) = (null, false);
        if (mIsVariationBall) UpdateAdaptiveVariation();
        else ChooseDelivery();
        UpdateFieldingBasedOnLength();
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
        if (mSceneManager.Shot.ShotConnected) lifts = (lifts + (mSceneManager.ShotForce.IsloftedShot ? 1 : 0)) / 2;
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

    /// <summary>
    /// Men stand where this ball will be hit, or it takes one of the usual fields. Against a batter who lifts the ball they go out to the rope.
    /// </summary>
    private void UpdateFieldingBasedOnLength()
    {
        var (field, plan) = (mSceneManager.mFielderManager.Placement, table.Fields[(int)mCurrentBowlingLengthVariation / 4]);
        var isDeep = lifts >= 0.5f && Chance.Int(100) < table.DeepField[(int)mCurrentBowlingDifficulty];
        var isOwn = !isDeep && Chance.Int(0, 101) <= table.OwnField[(int)mCurrentBowlingDifficulty] && mSceneManager.AtWork.Field.OwnField;
        var usual = isDeep ? Array.IndexOf(field.Presets, field.Presets.MaxBy(static preset => preset.Places.Average(static place => place.Length())))
            : plan.Usual[(int)mCurrentBowlingDifficulty];
        mSceneManager.Innings.Captain.SetField(usual, table.LearnsField[(int)mCurrentBowlingDifficulty],
            isOwn ? AsTrained((mSceneManager.IsOutdoor ? plan.Outdoor : plan.Indoor)[(int)mCurrentBowlingLengthVariation % 4 < 2 ? 0 : 1]) : null);
    }

    /// <summary>Where a side has not learnt to place somebody, he stands as near to it as its training goes.</summary>
    private int[] AsTrained(int[] plan)
    {
        var field = mSceneManager.mFielderManager.Placement;
        var (locked, points, taken) = (field.GetCustomFieldSlotBlockIndex(), field.TotalFieldPoints, plan.ToArray());
        for (var i = 0; i < taken.Length; i++)
        {
            var wanted = points[taken[i]];
            if (locked.Contains(taken[i]))
                taken[i] = Enumerable.Range(0, points.Length).Where(point => !locked.Contains(point) && !taken.Contains(point))
                    .MinBy(point => Vector2.Distance(points[point], wanted));
        }
        return taken;
    }

    /// <summary>Twice in an over at most.</summary>
    private void UpdateVariationBallChance()
    {
        var now = mSceneManager.Innings.ballCounter / 6;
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
        var (before, after) = (landing - release.Z, Delivery.BatZ - landing);
        var turned = MathF.Tan(ball.finalSpinValue) * after;
        var x = (line + release.X * after / before + ball.finalSwingValue + turned) / (1 + after / before);
        return mSceneManager.Marker.KeepAllowed(x, landing, within: 0.2f);
    }

    private float Within(Vector2 range) => Chance.Float(range.X, range.Y);
}

/// <summary>assets/data/bowling-bot.json: how the computer bowls. Lists of three hold for easy, medium and hard.</summary>
/// <param name="Lengths">Where the ball lands, from the yorker to the bouncer.</param>
/// <param name="Lines">Where it comes past the batter, from the middle stump to far outside off.</param>
/// <param name="SpinCycles">For each group five choices, which follow each other.</param>
/// <param name="SpeedCycles">The same; the fourth holds for beginners.</param>
/// <param name="Scouts">What each has heard of the player counts so much, as a share of how such a ball usually does against him.</param>
/// <param name="Surprises">How often something else comes after two balls of a kind, in percent.</param>
/// <param name="OwnField">How often it places its men for the ball, in percent.</param>
/// <param name="DeepField">How often its men go out to the rope when balls are lifted, in percent.</param>
/// <param name="LearnsField">How often its captain sends a man to where he was hit, in percent.</param>
/// <param name="Fields">For each length.</param>
public sealed record BowlingBotTable(float[] Lengths, float[] Lines, BowlingLengthVariation[][] Groups, int[][] Weights,
    int[][][] SpinCycles, int[][][] SpeedCycles,
    Vector2[] Spin, Vector2[] Speed, int[] NoBall, int[] Variation, float[] Scouts, int[] Surprises, int[] OwnField, int[] DeepField,
    int[] LearnsField, FieldForLength[] Fields) : ICheckedTable
{
    public string? Fault => Lengths.Length != 5 || Lines.Length != 4 ? "There are five Lengths and four Lines."
        : Fields.Length != 5 || Fields.Any(static plan => plan.Usual.Length != 3 || plan.Outdoor.Length != 2 || plan.Indoor.Length != 2)
        ? "Fields needs five plans, each with three Usual, two Outdoor and two Indoor."
        : Groups.Length != 6 || Groups.Any(static group => group.Length < 2) ? "Each of the six Groups needs two deliveries or more."
        : SpinCycles.Length != 3 || SpeedCycles.Length != 4 || SpinCycles.Concat(SpeedCycles)
        .Any(static cycle => cycle.Length != 6 || cycle.Any(static row => row.Length != 5))
            ? "Cycles need six rows of five." : null;
}

/// <summary>Where men stand for a length.</summary>
/// <param name="Usual">One of the usual fields, by difficulty.</param>
/// <param name="Outdoor">Points of the ground for a ball at the stumps, and for one outside off.</param>
/// <param name="Indoor">The same between walls.</param>
public sealed record FieldForLength(int[] Usual, int[][] Outdoor, int[][] Indoor);
