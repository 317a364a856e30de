namespace Quorvale;

/// <summary>What the two do while nothing is asked of them: nobody stands there like a picture.</summary>
public sealed class BattersMoods(PhysicsSceneManager match) : BattersPart(match)
{
    /// <summary>What he does when he has hit a boundary between walls, and for as long as it takes.</summary>
    public const string Enjoys = "BatSpin";

    /// <summary>The ball has hit a great board, and nobody has to run for it.</summary>
    public void EnjoyBoundary()
    {
        Striker.Gesture(Enjoys);
        if (mNonStrikerBatsman is { IsRunning: false } other) other.myCharacter.Gesture("BatClap");
    }

    /// <summary>Whoever is home looks whether there is another run in it; when the throw is in, he is glad about this one.</summary>
    public void GoOnWithMoods()
    {
        GoOn(mStrikerBatsman!);
        GoOn(mNonStrikerBatsman!);
    }

    private void GoOn(Batsman batter)
    {
        var who = batter.myCharacter;
        if (batter.IsRunning || !who.HasEnded || who.CurrentState != nameof(AnimIdForBatsman.AnticipateRunRetreatWithDownBat)
            || mTimelineManager.Directs(who))
            return;
        if (mScoreManager.currentBallResult.IsOut()) who.Gesture(nameof(AnimIdForBatsman.NonStrikerDisappointed));
        else if (mCurrentGamePlayState >= GamePlayState.eFielderThrowBallReached) mTimelineManager.ShowFeeling(who, "RunMade");
        else who.PlayDirectAnimation(AnimIdForBatsman.ReadyToRun);
    }

    /// <summary>By running, or by a stroke for which nobody has to run.</summary>
    private bool HasGained => Runs.totalCountThroughRunning > 0 || mScoreManager.ResultBehindNoBall.IsBoundary();

    /// <summary>The ball is dead: they loosen up until the next one.</summary>
    public void GoOnWaiting()
    {
        if (mStrikerBatsman?.myCharacter is { IsIdle: true } striker)
            mTimelineManager.ShowFeeling(striker, HasGained ? "RunMade" : Innings.BatterEye.IsFooled ? "Fooled" : "Beaten");
        if (mNonStrikerBatsman?.myCharacter is { IsIdle: true } other) other.Gesture(nameof(AnimIdForBatsman.IdealStriker_v1_CharSpecific_Avg));
    }

    /// <summary>He adjusts his gloves before his first ball and each over, loosens up before the others, and then taps the ground with his bat.</summary>
    public void ResetBatsmanAnimation()
    {
        var striker = mStrikerBatsman!;
        var habit = CheckForCharSpecificBattingAnimPlay(striker) ? AnimIdForBatsman.IdealStriker_v1_CharSpecific_Avg
            : Match.LookChance.Int(2) == 0 ? AnimIdForBatsman.IdealStriker_v2_CharSpecific_Avg
            : AnimIdForBatsman.IdealStriker_v3_CharSpecific_Avg;
        striker.myCharacter.PlayDirectAnimation(habit, 0.95f, () => striker.myCharacter.PlayDirectAnimation(AnimIdForBatsman.BatTappingGround));
    }

    private bool CheckForCharSpecificBattingAnimPlay(Batsman striker)
    {
        if (IsTutorial) return false;
        var isFirst = striker.mFacingBallFirstTime;
        striker.mFacingBallFirstTime = false;
        return isFirst || Innings.ballCounter is 0 or 6;
    }

    /// <summary>The bowler comes: whoever still loosens up gets ready.</summary>
    public void TakeGuard()
    {
        if (Striker.CurrentState.StartsWith("IdealStriker", StringComparison.Ordinal) || GestureEntry.PassesTime(Striker.CurrentState))
            Striker.PlayDirectAnimation(AnimIdForBatsman.BatTappingGround);
    }

    public void PlayNonStrikerBackToCreaseAnimationBeforeRun() =>
        mNonStrikerBatsman!.myCharacter.PlayDirectAnimation(mScoreManager.currentBallResult.IsOut()
            ? AnimIdForBatsman.NonStrikerDisappointed : AnimIdForBatsman.AnticipateRunRetreat);
}
