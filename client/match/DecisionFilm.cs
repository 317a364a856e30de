/*
 * Plays the film between a decided ball and the next one. ShowDecision picks a film and hands its
 * start and finish to the timeline; without a film a short wait takes its place. Both ways end in
 * OnDroneCutSceneFinished, which lets a taunt run first if there is one, and then LeaveDecision
 * asks EndOfBall for the next ball. The match has to stay in eDroneUmpireState all the while, or
 * the finish does nothing.
 */
using Quorvale.Engine;
using static Quorvale.SoundLibary;

namespace Quorvale;

/// <summary>The film after a ball that was worth one: the umpire decides, somebody is glad, and whoever is out goes.</summary>
public sealed class DecisionFilm(PhysicsSceneManager match) : MatchPart(match)
{
    public void ShowDecision()
    {
        Ball.mUpdateBallInFieldTimer = false;
        actualBall.SetActive(false);
        AbilityUse.ClearAbilities();
        var film = SetCutSceneToPlay();
        if (film == CutScenesInGame.eNone) Match.Run(CheckAndFinishTauntOption());
        else mTimelineManager.PlayCutScene(film.ToString(), default, OnDroneCutSceneFinished, OnDroneCutSceneStarted, IsForBowlers ? CurrentBowler : Striker);
        EndOfBall.ComeToRest();
    }

    /// <summary>
    /// The timeline's own choice of whom to praise goes first; only when it is null does the side
    /// played here decide.
    /// </summary>
    private bool IsForBowlers => mTimelineManager.PraisesBowlers ?? IsBowling;

    /// <summary>The film that this ball deserves.</summary>
    public CutScenesInGame SetCutSceneToPlay()
    {
        var (result, decider) = (mScoreManager.currentBallResult, mTimelineManager.Decider);
        // A six off a no-ball is booked as a no-ball, but its film is that of the six.
        if (mScoreManager.ResultBehindNoBall.IsBoundary()) result = mScoreManager.ResultBehindNoBall;
        if (!IsForBowlers) return decider.GetBatterCutscene(result, StrikerIsLefty);
        // True only for the last ball of the second innings.
        var isLast = Fixture.mFirstInningOver && Innings.IsLastBall;
        var film = decider.GetBowlerCutscene(result, Chase.mCurrentCatchResult, isLast);
        // However a batter goes, the over is the bowler's: he is glad in his own way, if he has one.
        var own = result.IsOut() ? CutsceneDeciderScript.GetBowlerCelebration(CurrentBowler.GetMyCharacterId) : CutScenesInGame.eNone;
        return own == CutScenesInGame.eNone ? film : own;
    }

    private void OnDroneCutSceneStarted()
    {
        // The order matters: a boundary behind a no-ball is asked for first, so it sounds like a
        // boundary and not like a no-ball.
        Sounds?.PlaySFXSound(mScoreManager.ResultBehindNoBall switch
        {
            BallResult.eSix => GamePlayPhysicsSounds.DroneSfx6,
            BallResult.eFour => GamePlayPhysicsSounds.DroneSfx4,
            _ when mScoreManager.currentBallResult == BallResult.eNoBall => GamePlayPhysicsSounds.DroneSfxNoBall,
            BallResult.eWideBall => GamePlayPhysicsSounds.DroneSfxWideBall,
            _ => GamePlayPhysicsSounds.DroneSfxWickets,
        });
        uniCamGroundEvents.OnDroneUmpireState();
        mTauntSytem.ActivateTauntOption();
        if (IsBatting && mScoreManager.currentBallResult.IsOut()) mGamePlayUIController.ShowBatsmanExit(TellDismissal());
    }

    private void OnDroneCutSceneFinished()
    {
        // The player may have left the match meanwhile.
        if (!Match.Object.IsActive) return;
        // A ball declared dead during the film has left this state and set its own next ball
        // going; going on here would start a second one.
        if (mCurrentGamePlayState != GamePlayState.eDroneUmpireState) return;
        mGamePlayUIController.HideBatsmanExitScreen();
        // If a taunt runs, it calls LeaveDecision itself when it is done. Otherwise the wait is 0
        // seconds after a skipped film, 1.5 after a special ball and 0.5 after any other.
        if (!mTauntSytem.Run(() => LeaveDecision(0))) LeaveDecision(mTimelineManager.WasSkipped ? 0 : mScoreManager.Worth.IsSpecial ? 1.5f : 0.5f);
    }

    private void LeaveDecision(float wait)
    {
        // Asked again because a taunt may call this later, when the match has moved on.
        if (!Match.Object.IsActive || mCurrentGamePlayState != GamePlayState.eDroneUmpireState) return;
        mCameraController.ActivateCameraBehaviour(CameraType.eFrontBatsmanFocousCam, 0, 0);
        EndOfBall.GoOn(wait);
    }

    private IEnumerable<Wait> CheckAndFinishTauntOption()
    {
        // No film means no start callback either, so this way has no sound and no exit screen.
        yield return Wait.RealSeconds(1);
        OnDroneCutSceneFinished();
    }

    /// <summary>Who is out with this ball. It isn't in the book yet.</summary>
    private Dismissal TellDismissal()
    {
        var result = mScoreManager.currentBallResult;
        var isStriker = mBatsmanManager.mLoadNewCharInPlaceOf == BatsmanSubState.eStriker;
        var batter = (isStriker ? mBatsmanManager.mStrikerBatsman : mBatsmanManager.mNonStrikerBatsman)!.myCharacter.GetMyCharacterId;
        var innings = Fixture.scoreboard.GetBatterStats(batter) ?? new BattingStats(batter);
        // The run for a no-ball is nobody's.
        var last = mScoreManager.RunsOfBall(Runs.totalCountThroughRunning) - (result == BallResult.eRunOut && mScoreManager.mIsRunoutAtNoBall ? 1 : 0);
        // The book lacks this ball, so it is added here, but only for the striker: with 20 off 14
        // and one run now, he reads 21 off 15, while a non-striker run out keeps 20 off 14.
        return new Dismissal(batter, result, CurrentBowler.GetCharacterData.mCharacterName, mTimelineManager.Fielder.GetCharacterData.mCharacterName,
            innings.totalRuns + (isStriker ? last : 0), innings.perBallData.Count + (isStriker ? 1 : 0), innings.fours.Count, innings.sixes.Count);
    }
}
