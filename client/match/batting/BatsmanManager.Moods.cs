using Quorvale.Engine;

namespace Quorvale;

// What the two do while nothing is asked of them: nobody stands there like a picture.
public sealed partial class BatsmanManager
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
    private void GoOnWithMoods()
    {
        GoOn(mStrikerBatsman!);
        GoOn(mNonStrikerBatsman!);
    }

    private void GoOn(Batsman batter)
    {
        var who = batter.myCharacter;
        if (batter.IsRunning || !who.HasEnded || who.CurrentState != nameof(AnimIdForBatsman.AnticipateRunRetreatWithDownBat)
            || mSceneManager.mTimelineManager.Directs(who))
            return;
        if (mSceneManager.mScoreManager.currentBallResult.IsOut()) who.Gesture(nameof(AnimIdForBatsman.NonStrikerDisappointed));
        else if (mSceneManager.mCurrentGamePlayState >= GamePlayState.eFielderThrowBallReached) mSceneManager.mTimelineManager.ShowFeeling(who, "RunMade");
        else who.PlayDirectAnimation(AnimIdForBatsman.ReadyToRun);
    }
}
