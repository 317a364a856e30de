using Quorvale.Engine;

namespace Quorvale;

// What gear, pitch and boosters change in the ball, and what is told about them before it.
public sealed partial class PhysicsSceneManager
{
    // The boost shows the white dot later by this much for each of the bowling classes.
    private static readonly float[] LateRedDotShare = [2, 1, 2, 2];

    private const float SecondsForClass = 5;

    public GearBoostManager gearBoostManager { get; private set; } = null!;
    public PitchConditionsManager pitchConditionsManager { get; private set; } = null!;
    public ConsumableManager mConsumableManager { get; private set; } = null!;

    /// <summary>The bowler cannot bowl a no-ball in this innings.</summary>
    public bool GetNoBallConsumableActiveStatus => mConsumableManager.GetCurrentBowlingConsumableType() == ConsumableType.eBowlingHideNoBallZone;

    private void ListenToBoosts()
    {
        gearBoostManager = Neighbour<GearBoostManager>(each => each.mSceneManager = this);
        pitchConditionsManager = Neighbour<PitchConditionsManager>(_ => { });
        mConsumableManager = Neighbour<ConsumableManager>(each => each.mSceneManager = this);

        var gear = gearBoostManager;
        gear.AddGearAttributeBoostEvent(AttributeBoostType.ExtraSpeed, boost => RaiseSpeed(boost.X_Val));
        gear.AddGearAttributeBoostEvent(AttributeBoostType.ExtraSpin, boost => RaiseSpin(boost.X_Val));
        gear.AddGearAttributeBoostEvent(AttributeBoostType.LateRedDot, boost => BallMovement.WhiteDotVisibility =
            mFielderManager.mCurrentBowler!.Attribute.mWhiteDotVisibility - boost.X_Val * LateRedDotShare[(int)CurrentBowler.GetMyBowllingClass]);
        gear.AddGearAttributeBoostEvent(AttributeBoostType.ExtraTiming, boost => LayWindows((average, good, perfect) => (average, good, perfect + boost.X_Val)));
        gear.AddGearFunctionalityBoostEvent(FuntionalityBoostType.BadTiming, _ => LayWindows(static (average, good, _) => (average, good, 0)));
        gear.AddGearFunctionalityBoostEvent(FuntionalityBoostType.PerfectTiming, _ => LayWindows(static (average, _, perfect) => (0, average, perfect)));

        var pitch = pitchConditionsManager;
        pitch.AddPitchConditionUpdate(PitchConditionParam.BallSpeed, RaiseSpeed);
        pitch.AddPitchConditionUpdate(PitchConditionParam.BallTurn, RaiseSpin);
        pitch.AddPitchConditionUpdate(PitchConditionParam.Bounce, change => ExtraBounceValue *= 1 + change);
        pitch.AddPitchConditionUpdate(PitchConditionParam.Timing, change => LayWindows((average, good, perfect) => (average, good, perfect + change)));
        pitch.AddPitchConditionUpdate(PitchConditionParam.AverageTiming, change => LayWindows((_, good, perfect) => (0, good, perfect + change)));
    }

    /// <summary>Before every ball: the bowling side's gear, then the pitch.</summary>
    internal void RaiseDeliveryBoosts()
    {
        if (IsBowling || mIsBotMatch)
        {
            gearBoostManager.TriggerGearAttributeBoostEvent(AttributeBoostType.ExtraSpeed, IsBowling);
            gearBoostManager.TriggerGearAttributeBoostEvent(AttributeBoostType.LateRedDot, IsBowling);
            gearBoostManager.TriggerGearAttributeBoostEvent(AttributeBoostType.ExtraSpin, IsBowling);
        }
        var bowling = CurrentBowler.GetMyBowllingClass;
        pitchConditionsManager.TriggerPitchConditionUpdate(PitchConditionParam.BallSpeed, bowling);
        pitchConditionsManager.TriggerPitchConditionUpdate(PitchConditionParam.BallTurn, bowling);
        pitchConditionsManager.TriggerPitchConditionUpdate(PitchConditionParam.Bounce, bowling);
    }

    /// <summary>Whenever the timing windows are laid: the batter's gear, the bowler's against it, then the pitch.</summary>
    internal void RaiseTimingBoosts(bool battingTeam)
    {
        gearBoostManager.TriggerGearAttributeBoostEvent(AttributeBoostType.ExtraTiming, battingTeam);
        gearBoostManager.TriggerGearFunctionalityBoostEvent(FuntionalityBoostType.PerfectTiming, battingTeam);
        gearBoostManager.TriggerGearFunctionalityBoostEvent(FuntionalityBoostType.BadTiming, !battingTeam);
        pitchConditionsManager.TriggerPitchConditionUpdate(PitchConditionParam.Timing, Striker.Data.mBattingClass);
        pitchConditionsManager.TriggerPitchConditionUpdate(PitchConditionParam.AverageTiming, Striker.Data.mBattingClass);
    }

    private void RaiseSpeed(float percent)
    {
        BallMovement.MaxSpeedFinalValue *= 1 - percent / 100;
        BallMovement.MaxUISpeed *= 1 + percent / 100;
    }

    private void RaiseSpin(float turn)
    {
        var spin = mFielderManager.mCurrentBowler!.Attribute.mSpin;
        BallMovement.SpinDominant = GetFinalSpinValueFromUIValue(spin.X + turn);
        BallMovement.SpinNonDominant = GetFinalSpinValueFromUIValue(spin.Y + turn);
    }

    private void LayWindows(Func<float, float, float, (float Average, float Good, float Perfect)> change)
    {
        var (distance, average, good, perfect) = StrikersWindows;
        var now = change(average, good, perfect);
        mBatsmanManager.mTimingRange.UpdatePerfectNLate(GetBatBallConnectionPoint_Z(), distance, now.Average, now.Good, now.Perfect);
    }

    /// <summary>Each side's boosters for the coming innings: the batting side has one for batters, the bowling side one for bowlers.</summary>
    internal void CheckAndTriggerConsumableForGameplay()
    {
        mConsumableManager.DeleteConsumable();
        mConsumableManager.TriggerConsumable(BattingTeam.BattingBooster);
        mConsumableManager.TriggerConsumable(FieldingTeam.BowlingBooster);
    }

    /// <summary>At the start of an innings the boosters are announced, the player's own first.</summary>
    private IEnumerable<Wait> PlayConsumableCommentary()
    {
        var (batting, bowling) = (mConsumableManager.GetCurrentBattingConsumableType(), mConsumableManager.GetCurrentBowlingConsumableType());
        var told = IsBatting ? batting != ConsumableType.eNone ? batting : bowling : bowling != ConsumableType.eNone ? bowling : batting;
        if (told != ConsumableType.eNone)
        {
            Announce(told);
            yield return Wait.Seconds(5);
        }
        ChangeStateBasedOnCondition(0);
    }

    /// <summary>In his first matches a player is told once about each class.</summary>
    private bool CheckForClassIntroduction()
    {
        // Two players never wait for each other's lessons.
        if (IsTutorial || !mIsBotMatch || MatchPlayed > 4) return false;
        if (mCurrentMatchType is MatchType.eLocalBotMatchOutdoor_BotBatFirst or MatchType.eLocalBotMatchIndoor
            or MatchType.eLocalBotMatchOutdoor_PlayerBatFirst) return false;
        var legend = (IsBowling ? CurrentBowler : Striker).Data;
        var key = IsBowling ? Constants.PlayerPrefNames.ClassIntroducedBowling : Constants.PlayerPrefNames.ClassIntroducedBatiing;
        var known = Preferences.GetText(key);
        if (legend.class_Id.Length == 0 || known.Contains(legend.class_Id, StringComparison.OrdinalIgnoreCase)) return false;
        Preferences.Set(key, known.Length == 0 ? legend.class_Id : $"{known}+{legend.class_Id}");
        mGamePlayUIController.ShowClassIntroductionUI(legend, SecondsForClass);
        return true;
    }
}
