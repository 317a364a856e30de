using Quorvale.Engine;

namespace Quorvale;

/// <summary>The match as it was agreed: who plays whom, where, how long and against what kind of opponent.</summary>
public sealed class Fixture(PhysicsSceneManager match) : MatchPart(match)
{
    private const int MaxOverInGamePlay = 2, MatchesToLearn = 3;

    private StadiumManager? mStadiumManager;

    public MatchType mCurrentMatchType { get; set; }
    public StadiumType mCurrentStadiumType { get; set; }
    public StadiumName mCurrentStadiumName { get; set; }
    public int mOverLimit { get; set; } = MaxOverInGamePlay;
    public DecisionMsgType battingOrBowlingSelectionFirst { get; set; } = DecisionMsgType.eNone;
    public ControllerOption currentControllerOption { get; set; }
    public BattingControlType mCurrentBattingControlType { get; set; }

    public TeamDataHolder mMyTeamData { get; set; } = new();
    public TeamDataHolder mOpponentTeamData { get; set; } = new();

    /// <summary>How the other side is called, if that is not whom the player has met last: balls of an old match are played again.</summary>
    public string? OtherName { get; set; }

    /// <summary>The other side is played on this device.</summary>
    public bool isSinglePlayClicked { get; set; }

    public bool mIsBotMatch { get; set; }

    /// <summary>The line to a player at another device; none against the computer.</summary>
    public new MatchExchange? Exchange { get; set; }

    /// <summary>The bowler's own device starts the run-up so many seconds later: the other side hears of it first, and its stroke comes back in time.</summary>
    public float mSyncDelayTime { get; private set; } = 0.15f;

    /// <summary>How good the computer is, from 1.</summary>
    public int BotDifficulty { get; set; } = 1;

    /// <summary>The runs that the computer goes for when it bats first.</summary>
    public int BotTarget { get; set; } = 30;

    /// <summary>The backend's promise about this match; nothing lets the computer do its best.</summary>
    public bool? mBotWillWin { get; set; }

    /// <summary>Too many wrong balls end the match. Where nobody can lose it, they would only take balls from the batter.</summary>
    public bool? CountsWrongBalls { get; set; }

    /// <summary>The one source of chance of this match: the same seed gives the same match.</summary>
    public new Chance Chance { get; set; } = new(1);

    /// <summary>Matches that the player has played, this one counted in.</summary>
    public int GetCurrentMatchCount { get; set; } = UserSession.Instance.MatchPlayed;

    /// <summary>All strokes of this match, and how often each was played.</summary>
    public ShotCollectionSytem shotCollectionSytem { get; private set; } = null!;

    public bool mFirstInningOver { get; private set; }

    /// <summary>No side gave up, and none was sent off.</summary>
    public bool IsPlayedToItsEnd { get; set; }

    /// <summary>The backend knows how slow the line is.</summary>
    public void UpdateSyncDelayTime(float aUpdatedSyncDelayTimeInMilliSec) => mSyncDelayTime = Math.Clamp(aUpdatedSyncDelayTimeInMilliSec / 1000, 0, 2);

    /// <summary>Which of his first matches this is, for all that makes them easier; 0 for the lesson and the friendly before them, nothing later on.</summary>
    public int? FirstMatches => IsTutorial || mCurrentMatchType == MatchType.eFirstTraineeMatchOutdoor ? 0
        : GetCurrentMatchCount is >= 1 and <= 5 ? GetCurrentMatchCount : null;

    public int CurrentTourIndex => Math.Max(0, DataContainer.Instance.toursData.currentTourIndex);

    public new bool IsTutorial => mCurrentMatchType == MatchType.eTutorialMatch;
    public new bool IsOutdoor => mCurrentStadiumType == StadiumType.eOutdoor;

    /// <summary>The first matches of a newcomer, played on this device alone.</summary>
    public bool IsLocalBotMatch => mCurrentMatchType is MatchType.eFirstTraineeMatchOutdoor or MatchType.eLocalBotMatchOutdoor_BotBatFirst
        or MatchType.eLocalBotMatchIndoor or MatchType.eLocalBotMatchOutdoor_PlayerBatFirst;

    /// <summary>The friendly, and the first match for which something is at stake.</summary>
    public bool IsFirstWin => mCurrentMatchType is MatchType.eFirstTraineeMatchOutdoor or MatchType.eLocalBotMatchOutdoor_PlayerBatFirst;

    /// <summary>Somebody can win this match, and lose it.</summary>
    public bool IsForWinner => mCurrentMatchType is not (MatchType.eTutorialMatch or MatchType.ePracticeModeMatch or MatchType.eEventModeMatch_TopScorer);

    /// <summary>Nobody sits at another device.</summary>
    public bool IsAgainstThisDevice => isSinglePlayClicked || mIsBotMatch;

    /// <summary>Nobody is to be beaten: he learns, practises, or plays for an event.</summary>
    public bool IsAlone => isSinglePlayClicked && !mIsBotMatch;

    /// <summary>The computer's bowler thinks; for a newcomer and in lessons his balls are chosen beforehand.</summary>
    public bool HasThinkingBowler => mCurrentMatchType is MatchType.eOnlineBotMatch or MatchType.ePracticeModeMatch or MatchType.eEventModeMatch_TopScorer;

    /// <summary>In his first matches nobody hurries a player, nor when he practises before them; the computer can wait.</summary>
    public bool HasTimeToLearn => IsAgainstThisDevice && !IsTutorial
        && (FirstMatches <= MatchesToLearn || mCurrentMatchType == MatchType.ePracticeModeMatch && GetCurrentMatchCount <= MatchesToLearn);

    public Scoreboard scoreboard => Game.Service<Scoreboard>();

    public bool myteamWin => scoreboard.Verdict is { WeWon: true };

    /// <summary>Somebody has beaten somebody: not in practice and in the event, nor where both were alike in everything.</summary>
    public bool HasWinner => scoreboard.Judge.Ruling is { Winner: not null };

    public void BeginMatch()
    {
        mFirstInningOver = false;
        Match.BeginInnings();
        shotCollectionSytem = new ShotCollectionSytem(ShotForce.mBattingShotDataHolder, StrokeMeasures.Take);
        mScoreManager.ResetCurrentInningData();
        OpenBook();
        mBowlingBotSystem.ResetBowlingBotData();
        HudDisplayUpdate.SetInitalData();
    }

    private void OpenBook()
    {
        scoreboard.ResetData();
        // Lessons go on as long as they want.
        scoreboard.Init(mMyTeamData, mOpponentTeamData, Innings.mCurrentPlayerState, IsTutorial ? int.MaxValue / Judge.BallsOfOver : mOverLimit,
            CountsWrongBalls ?? IsForWinner);
    }

    public void OnStartFirstInning() => Innings.CheckAndTriggerConsumableForGameplay();

    public void EndFirstInnings()
    {
        mFirstInningOver = true;
        mTimelineManager.RemoveCutscene();
        mTauntSytem.BeginInnings();
        Lesson.CloseSkipOffer();
        scoreboard.InnningsOver();
        Match.BeginInnings();
        Match.StopRoutines();
        Match.SetPhysicsOnActualBall(false);
        MainWorld.IsRunning = false;
        actualBall.SetParent(Match.Object);
        mAbilityManager.DeleteAbility();
        mConsumableManager.DeleteConsumable();
        AtWork.Gather();
        mFielderManager.DeleteAllData();
        mBatsmanManager.DeleteAllData();
        mScoreManager.ResetCurrentInningData();
        shotCollectionSytem.ResetNoOfTimesShotPlayed();
        // The board leaves with the last score on it.
        HudDisplayUpdate.ResetHud();
    }

    public void OnStartSecondInning()
    {
        ChangeSides();
        Match.SetCurrentGameState(battingOrBowlingSelectionFirst == DecisionMsgType.eChooseAsBowlingTeam
            ? GameState.eBowlerChoosePanel : GameState.eBatsmanChoosePanel);
    }

    public void ChangeSides()
    {
        mBowlingBotSystem.ResetBowlingBotData();
        ComputersGoal.scriptedBowling = null;
        Innings.SetCurrentPlayerState(IsBatting ? PlayerState.eBowlingTeam : PlayerState.eBattingTeam);
        Innings.CheckAndTriggerConsumableForGameplay();
        HudDisplayUpdate.SetInitalData();
    }

    /// <summary>The match ends here, whatever the score says.</summary>
    public void OnMatchForfeit(bool aIsMyTeamWin, WonBy by = WonBy.Surrender)
    {
        scoreboard.Judge.Declare(aIsMyTeamWin == (scoreboard.Ours == BattingSide.First) ? BattingSide.First : BattingSide.Second, by);
        Match.SetCurrentGamePlayState(GamePlayState.eNone, true);
        Lesson.CloseSkipOffer();
        Match.SetCurrentGameState(GameState.eMatchFinish);
    }

    /// <summary>Metres from the middle of the ground to the rope.</summary>
    public float GetCurrentStadiumSizeUnit => RadiusOf(mCurrentStadiumName);

    public static float RadiusOf(StadiumName ground) => ground switch
    {
        StadiumName.Outdoor_Singapore => 72,
        StadiumName.Outdoor_SouthAfrica or StadiumName.Outdoor_Sydney or StadiumName.Outdoor_Islamabad => 66,
        _ => 60,
    };

    /// <summary>The edge of the ground gives the ball back.</summary>
    public bool HasWalls => !IsOutdoor && !AtWork.HitBall.BreaksWalls;

    /// <summary>Builds the colliders of the ground that was chosen, in place of the last one's.</summary>
    public void LoadStadiumColliders()
    {
        mStadiumManager.OrNull()?.Object.Destroy();
        mStadiumManager = new SceneObject("Stadium colliders", Match.Object).Add<StadiumManager>(stadium => stadium.Build(Match));
    }

    public void MoveScoreZones(PhysicsWorld world) => mStadiumManager!.MoveScoreZones(world);
    public void OpenGallery() => mStadiumManager!.OpenGallery();
}
