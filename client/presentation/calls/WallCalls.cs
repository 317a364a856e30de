using System.Numerics;
using Quorvale.Engine;
using static Quorvale.SoundLibary;

namespace Quorvale;

/// <summary>What the boards of an arena bring, from the promise that everybody sees at once to the runs that are sure.</summary>
public sealed class WallCalls : MatchPart
{
    private bool hasToldOfCrowd;
    private Ball? cheered;

    public WallCalls(PhysicsSceneManager match) : base(match) => match.WallHit += AnswerWall;

    /// <summary>The boards of the arena answer the ball.</summary>
    private void AnswerWall(BallResult worth, Vector3 at, bool isFirst)
    {
        BallPositionDetermine.ShowImpact(worth, at, isFirst);
        Sounds?.PlaySFXSound(GamePlayPhysicsSounds.BallHitOnScoreZone);
        if (isFirst && at.Y > Tables.Get<ArenaTable>("arena").Gallery) TellOfCrowd();
        if (isFirst) mScoreManager.After(0.3f, () => Commentator.SayWallHit(worth));
    }

    /// <summary>It has met no board: in his first matches a player reads once why it counts all the same.</summary>
    private void TellOfCrowd()
    {
        if (hasToldOfCrowd || Fixture.FirstMatches == null) return;
        hasToldOfCrowd = true;
        mGamePlayUIController.inGameFeedBackPanel.FeedBackText(true, "THE CROWD KEEPS IT: THE BOARD BELOW COUNTS", 1.8f);
    }

    /// <summary>
    /// The ball is at a wall: everybody sees at once what it would bring. It is a promise until the ball is dead, for it can still be caught.
    /// </summary>
    public void PromiseWallRuns()
    {
        var result = mScoreManager.mFirstWallHitResult;
        if (!result.IsBoundary()) return;
        LetCrowdCheer(result);
        if (Chase.MayBeCaught || mBatsmanManager.BetweenWickets.IsAnyBatsmanOutsideCrease()) PromiseRuns(result == BallResult.eSix ? 6 : 4);
    }

    /// <summary>Once for a ball, whether it was promised first or counts at once, as it does in the gallery.</summary>
    private void LetCrowdCheer(BallResult result)
    {
        if (cheered == Ball || Ball.mCrowdBoundarySoundTrigger) return;
        cheered = Ball;
        Sounds?.PlaySFXSound(result == BallResult.eSix ? CrowdChearupSounds.CrowdBoundary2 : CrowdChearupSounds.CrowdBoundary);
    }

    /// <summary>Under a ball that somebody may still catch nobody cheers yet.</summary>
    private void PromiseRuns(int runs) =>
        HudDisplayUpdate.UpdateScoreAnimation(ScoreAnimationType.SingleleRunsPossetive, runs, text: Chase.MayBeCaught ? $"{runs} OR OUT?" : "");

    /// <summary>What the board has promised is sure, and is said while everybody still looks there.</summary>
    public void DeclareWallRuns()
    {
        var (result, hasRun) = (mScoreManager.mFirstWallHitResult, Ball.WallRuns.RunBefore > 0);
        var (type, runs) = BannerOf(result);
        if (type != ScoreAnimationType.None)
            TellWallRuns(type, runs, isAlone: result.IsBoundary() || !hasRun, hasRun ? Announcer.HudDisplayUpdateCallBackFor4_6(result) : Announcer.ResetHudAfterHudAnim);
    }

    /// <param name="isAlone">With a run on top the sum says more than the board alone.</param>
    private void TellWallRuns(ScoreAnimationType type, int runs, bool isAlone, Action then) => mGamePlayUIController.ShowTopHud(true, () =>
    {
        if (isAlone) HudDisplayUpdate.UpdateScoreAnimation(type, runs, callback: then);
        else then();
    });

    /// <summary>What a board brings; a great hit is celebrated as soon as it counts.</summary>
    private (ScoreAnimationType Type, int Runs) BannerOf(BallResult board)
    {
        var runs = new BallWorth().Declared(board, default, false);
        if (board.IsBoundary())
        {
            LetCrowdCheer(board);
            Match.TellBoundary(board);
        }
        return (board switch
        {
            BallResult.eSix => ScoreAnimationType.Quorvale,
            BallResult.eFour => ScoreAnimationType.Four,
            _ => runs switch { > 0 => ScoreAnimationType.SingleleRunsPossetive, < 0 => ScoreAnimationType.SingleleRunsNegative, _ => ScoreAnimationType.None },
        }, runs);
    }

    /// <summary>The ball is over: what the first wall has brought is told, if nobody has read it yet, and what there is on top.</summary>
    public void HudDisplayUpdateForMultipleRunsIndoor()
    {
        var result = mScoreManager.mFirstWallHitResult;
        if (Ball.WallRuns.AreSure)
        {
            // Who had run before has read it all, unless he ran again.
            if (Ball.WallRuns.RunBefore == 0 || Runs.totalCountThroughRunning > Ball.WallRuns.RunBefore)
                Match.Run(TellRestAfterBanner(Announcer.HudDisplayUpdateCallBackFor4_6(result)));
            return;
        }
        var (type, runs) = BannerOf(result);
        if (type == ScoreAnimationType.None) return;
        TellWallRuns(type, runs, isAlone: result.IsBoundary() || Runs.totalCountThroughRunning == 0, Announcer.HudDisplayUpdateCallBackFor4_6(result));
    }

    /// <summary>With the next ball nobody asks for it any more.</summary>
    private IEnumerable<Wait> TellRestAfterBanner(Action rest)
    {
        var told = Ball;
        while (HudDisplayUpdate.GetCurrentScoreAnimationType() != ScoreAnimationType.None) yield return Wait.NextFrame;
        if (told == Ball) rest();
    }
}
