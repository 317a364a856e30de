using Quorvale.Engine;

namespace Quorvale;

// What is heard and shown around the ball. Nothing here decides anything.
public sealed partial class PhysicsSceneManager
{
    private bool mCrowdBoundarySoundTrigger;

    /// <summary>Draws for sounds and looks, so that they never change the play.</summary>
    private Chance VoiceChance { get; } = new(7);

    /// <summary>A sound of the match by its name: play, crowd or commentary.</summary>
    public event Action<string>? SoundWanted;

    /// <summary>The boards around the ground are to show something.</summary>
    public event Action<string>? BillboardWanted;

    /// <summary>The banner of a dismissal has ended: what more there is to tell follows, then the strip returns.</summary>
    public void HudDisplayUpdateCallBackAfterOut()
    {
        var isAllOut = mScoreManager.IsLastWicket() && mScoreManager.currentBallResult
            is BallResult.eBoldOut or BallResult.eCatchOut or BallResult.eStumpedOut;
        if (isAllOut) HudDisplayUpdate.UpdateScoreAnimation(ScoreAnimationType.AllOut, callback: ResetHudAfterHudAnim);
        else ResetHudAfterHudAnim();
    }

    public void HudDisplayUpdateCallBackFor4_6() => ResetHudAfterHudAnim();

    public void ResetHudAfterHudAnim()
    {
        HudDisplayUpdate.ResetHud();
        mGamePlayUIController.ShowTopHud(false, null);
    }

    public void HapticOnOut() { }
    public void CheckForTauntUIActive() => UpdateGameTime(1);

    private void SetHudCharacterRef()
    {
        if (mBatsmanManager.mStrikerBatsman == null || mFielderManager.mCurrentBowler == null) return;
        HudDisplayUpdate.SetStrikers(Striker.GetMyCharacterId, mBatsmanManager.mNonStrikerBatsman!.myCharacter.GetMyCharacterId);
        HudDisplayUpdate.SetBowler(CurrentBowler.GetMyCharacterId);
    }

    private void PlaySound(string clip)
    {
        if (clip != "") SoundWanted?.Invoke(clip);
    }

    private void PlayCrowdSound(string clip) => PlaySound(clip);

    private void PlayCommentary(params string[] oneOf) => PlaySound(VoiceChance.Pick(oneOf));

    private void CrowdSoundForOut()
    {
        if (mCrowdBoundarySoundTrigger) return;
        mCrowdBoundarySoundTrigger = true;
        PlayCrowdSound("CrowdBoundary");
    }

    private void ExecuteShotSfx()
    {
        if (mFielderManager.mIsTrajectoryForOverThrow) return;
        var output = (BatsmanOutput)myBattingData.finalBatsmanOutput;
        if (output is BatsmanOutput.eOutsideEdge or BatsmanOutput.eInsideEdge) PlaySound("ShotEdge");
        if (output > BatsmanOutput.eAverageShot) return;
        PlaySound("BatBallHit");
        if (myBattingData.crossHairForce >= 50) Run(PlayCrowdSoundOnHitShot(0.35f));
    }

    private IEnumerable<Wait> PlayCrowdSoundOnHitShot(float wait)
    {
        yield return Wait.Seconds(wait);
        if (mCrowdBoundarySoundTrigger) yield break;
        mCrowdBoundarySoundTrigger = mIsHitBoundary || mIsCatchPossible;
        PlayCrowdSound(mCrowdBoundarySoundTrigger ? "CrowdBoundary2" : "CrowdBoundary");
    }

    private void CheckAndPlayCommentoryForSingleRun()
    {
        if (totalCountThroughRunning == 1 && !mScoreManager.currentBallResult.IsBoundary() && !HasMisfielded && ballCounter is not (5 or 11))
            PlayCommentary("Commentary_SingleRun_1", "Commentary_SingleRun_2", "Commentary_SingleRun_3");
    }

    private void CheckAndPlayWicketCommentary()
    {
        if (!mScoreManager.currentBallResult.IsOut() || ballCounter >= mOverLimit * 6 - 1) return;
        var which = mScoreManager.totalWickets switch { 0 => "First", 1 => "Second", _ => "Third" };
        PlayCommentary($"Commentary_{which}Wicket_1", $"Commentary_{which}Wicket_2");
    }

    private void ShowBillboard(string what) => BillboardWanted?.Invoke(what);

    private void ShowBillboard(BallResult result)
    {
        var what = result switch
        {
            BallResult.eFour => "eBoundaryFour",
            BallResult.eSix => "eBoundarySix",
            BallResult.eCatchOut => "eOutCatch",
            BallResult.eRunOut => "eOutRunout",
            BallResult.eNoBall => "eNoBall",
            BallResult.eWideBall => "eWideBall",
            BallResult.eBoldOut => "eOutBowled",
            BallResult.eStumpedOut => "eOutStumped",
            _ => "",
        };
        if (what != "") ShowBillboard(what);
    }

    /// <summary>Indoors the first wall has told what the ball is worth: the strip shows it when the throw is in.</summary>
    private void ShowWallRuns()
    {
        var (type, runs) = mScoreManager.mFirstWallHitResult switch
        {
            BallResult.eSix => (ScoreAnimationType.Quorvale, 6),
            BallResult.eFour => (ScoreAnimationType.Four, 4),
            BallResult.eRun2 => (ScoreAnimationType.SingleleRunsPossetive, 2),
            BallResult.eRun3 => (ScoreAnimationType.SingleleRunsPossetive, 3),
            BallResult.eMinus1 => (ScoreAnimationType.SingleleRunsNegative, -1),
            _ => (ScoreAnimationType.None, 0),
        };
        if (type == ScoreAnimationType.None) return;
        var run = totalCountThroughRunning;
        if (run > 0) type = ScoreAnimationType.MultipleRuns;
        mGamePlayUIController.ShowTopHud(true, () => HudDisplayUpdate.UpdateScoreAnimation(type, runs, run, callback: ResetHudAfterHudAnim));
    }
}
