using Quorvale.Engine;

namespace Quorvale;

// What gear, pitch and boosters change in the ball, and what is told about them before it.
public sealed partial class PhysicsSceneManager
{
    private const float SecondsForClass = 5;

    public GearBoostManager gearBoostManager { get; private set; } = null!;
    public PitchConditionsManager pitchConditionsManager { get; private set; } = null!;
    public ConsumableManager mConsumableManager { get; private set; } = null!;

    /// <summary>All that changes the ball, in the order in which it speaks.</summary>
    public AtWork AtWork { get; private set; } = null!;

    private void ListenToBoosts()
    {
        gearBoostManager = Neighbour<GearBoostManager>(each => each.mSceneManager = this);
        pitchConditionsManager = Neighbour<PitchConditionsManager>(each => each.Match = this);
        mConsumableManager = Neighbour<ConsumableManager>(each => each.mSceneManager = this);
        AtWork = Neighbour<AtWork>(each => each.mSceneManager = this);
        AtWork.Changed += () => HudDisplayUpdate?.AbilityUpdateInHud();
        AtWork.Changed += () => { if (mCurrentGamePlayState is > GamePlayState.eNone and <= GamePlayState.eBowlingControlSelection) TakeBowlersStrength(); };
    }

    /// <summary>Before every ball, and again when an ability changes it.</summary>
    internal void TakeBowlersStrength()
    {
        if (mFielderManager.mCurrentBowler == null) return;
        var strength = AtWork.Bowler;
        (BallMovement.MaxSpeedFinalValue, BallMovement.MaxUISpeed) = (strength.Fastest, strength.FastestShown);
        (BallMovement.SpinDominant, BallMovement.SpinNonDominant) = (GetFinalSpinValueFromUIValue(strength.Turn), GetFinalSpinValueFromUIValue(strength.OtherTurn));
        BallMovement.WhiteDotVisibility = strength.DotSeenFrom;
        ExtraBounceValue = strength.Bounce;
    }

    /// <summary>Each side brings its gear and a booster into the coming innings.</summary>
    internal void CheckAndTriggerConsumableForGameplay()
    {
        gearBoostManager.BeginInnings();
        mConsumableManager.BeginInnings();
        AtWork.Gather();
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
