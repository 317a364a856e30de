namespace Quorvale;

// The first friendly: whoever meets the ball often enough is asked whether he wants to play for something.
public sealed partial class PhysicsSceneManager
{
    private const int HitsBeforeSkip = 4;

    private SkipMatchOffer? skipOffer;
    private int mSuccessfullBatBallConnectCount;
    private bool mIsMatchSkipBtnShow;

    /// <summary>Once in each innings, before the bowler begins.</summary>
    private void CheckForSkipMatchOption()
    {
        if (mCurrentMatchType != MatchType.eFirstTraineeMatchOutdoor || mIsMatchSkipBtnShow) return;
        if (IsBatting && hasHitLastBall) mSuccessfullBatBallConnectCount++;
        hasHitLastBall = false;
        if (mSuccessfullBatBallConnectCount < HitsBeforeSkip) return;
        mIsMatchSkipBtnShow = true;
        skipOffer ??= new SkipMatchOffer(mGamePlayUIController.Sheet, this);
        if (IsBatting) skipOffer.Open();
        else skipOffer.ShowKey();
    }

    private bool hasHitLastBall;

    private void CloseSkipOffer()
    {
        mIsMatchSkipBtnShow = false;
        skipOffer?.Destroy();
        skipOffer = null;
    }
}
