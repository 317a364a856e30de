using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Decides what a ball is worth. The scoring zones of the ground report to it.</summary>
public class ScoreManager : Component
{
    private BallWorth? settled;
    private bool mIsActualBallHitBoundaryCheck = true;

    public PhysicsSceneManager mSceneManager { get; private set; } = null!;

    public BallResult currentBallResult { get; set; }

    /// <summary>What the ball came to behind a no-ball.</summary>
    public BallResult resurveInCaseOfNoBall { get; set; }

    /// <summary>A no-ball over the rope is a deed of the batter all the same.</summary>
    public BallResult ResultBehindNoBall => currentBallResult == BallResult.eNoBall ? resurveInCaseOfNoBall : currentBallResult;

    public BallResult mFirstWallHitResult { get; private set; }
    public Vector3 mHitPoint { get; private set; }

    /// <summary>Seconds from the bat to there.</summary>
    public float SecondsToHitPoint { get; private set; }

    /// <summary>The wall that gave the result; −1 before.</summary>
    public int mFirstWallGameObjDirection { get; private set; } = -1;

    public int totalScore => mSceneManager.scoreboard.Judge.Batting.mTotalScore;
    public int totalWickets => mSceneManager.scoreboard.Judge.Batting.mTotalWickets;

    /// <summary>What has been announced of a ball that is not in the book yet.</summary>
    public (int Runs, int Wickets, int Balls) Announced { get; set; }

    /// <summary>What players read: a ball counts from its announcement on.</summary>
    public (int Runs, int Wickets, int Balls, int Needed) OnBoards =>
        (totalScore + Announced.Runs, totalWickets + Announced.Wickets, mSceneManager.scoreboard.currentBowlingTeam.totalBalls + Announced.Balls,
            Math.Max(0, mSceneManager.scoreboard.RunsRequiredToWin() - Announced.Runs));

    /// <summary>What the other device, which keeps the score, has counted for this ball.</summary>
    public int? ToldRuns { get; set; }

    public int currentBallTotalRun { get; private set; }
    public int declearedRun { get; private set; }
    public bool mIsRunoutAtNoBall { get; set; }
    public bool mIsHitOnMultipleWall { get; set; }

    /// <summary>Whether the zones still listen to the foreseen ball and to the real one.</summary>
    public bool mIsCollisionAllowForDummyBall { get; set; } = true;

    public bool mIsCollisionAllowForActualBall { get; set; } = true;

    /// <summary>What counts how much in this ball. With its end it is settled: what was at work may go before the ball is in the book.</summary>
    public BallWorth Worth => settled ?? mSceneManager.AtWork.Worth;

    public void SettleWorth() => settled ??= Worth;

    public int abilityRunMultiplier { get => Worth.Times; set => settled = Worth with { Times = value }; }
    public int mBonusZoneScore { get => Worth.Bonus; set => settled = Worth with { Bonus = value }; }

    public void InitScoreManager(PhysicsSceneManager aSceneManager) => mSceneManager = aSceneManager;

    /// <summary>The foreseen ball has entered a zone: the result is settled before the real ball gets there.</summary>
    public void HitScorePointer(BallResult aResult, GameBehaviour aGameBehaviour, Vector3 aHitPoint, int aHitWallObjDirection)
    {
        if (aResult == BallResult.eFourOrSix) aResult = mSceneManager.Foresight.isBallGrounded ? BallResult.eFour : BallResult.eSix;
        (mFirstWallHitResult, mHitPoint, mFirstWallGameObjDirection) = (aResult, aHitPoint, aHitWallObjDirection);
        SecondsToHitPoint = mSceneManager.Foresight.SecondsForeseen;
        SetAllTriggerStatus(false);
        if (currentBallResult == BallResult.eNoBall) resurveInCaseOfNoBall = aResult;
        else currentBallResult = aResult;
        mSceneManager.Umpire.OnDummyBallReachedBoundary();
    }

    /// <summary>
    /// The foreseen ball bounces off a wall. Off two of them nobody is caught. The real ball can't tell: when it is led into the fielder's
    /// hands, one device of a match may have seen it touch the second wall, and the other one not.
    /// </summary>
    public void ForeseeWall(int direction) => mIsHitOnMultipleWall |= mFirstWallGameObjDirection >= 0 && direction != mFirstWallGameObjDirection;

    /// <summary>The real ball is in a zone.</summary>
    public void Strike(BallResult worth, int direction, Vector3 at)
    {
        var isFirst = mIsCollisionAllowForActualBall;
        mIsCollisionAllowForActualBall = false;
        // What lights up is what counts, though the real ball may have come to the edge of the board beside it.
        if (isFirst && mFirstWallHitResult != BallResult.eNone) (worth, direction, at) = (mFirstWallHitResult, mFirstWallGameObjDirection, mHitPoint);
        HitScorePointActualBall(at);
        if (!mSceneManager.IsOutdoor && (isFirst || direction != mFirstWallGameObjDirection)) mSceneManager.TellWallHit(worth, at, isFirst);
    }

    /// <summary>The foreseen ball has met a board, and the real one is still on its way there.</summary>
    public bool IsOnWayToBoard => !mSceneManager.IsOutdoor && mFirstWallHitResult != BallResult.eNone && mIsCollisionAllowForActualBall;

    /// <summary>The real ball has reached a zone or the boundary.</summary>
    public void HitScorePointActualBall(Vector3 aHitPoint)
    {
        var outdoor = mSceneManager.Fixture.mCurrentStadiumType == StadiumType.eOutdoor;
        if (!mIsActualBallHitBoundaryCheck)
        {
            if (outdoor) mSceneManager.Umpire.OnBallHitBoundaryRopeInReturn();
            return;
        }
        mIsActualBallHitBoundaryCheck = false;
        if (outdoor) mSceneManager.Umpire.OnBallReachedBoundaryForOutdoor();
        else mSceneManager.Umpire.OnBallReachedBoundaryForIndoor();
    }

    public const float RadiusOfTarget = 0.95f;

    /// <summary>What the targets of a special shot are worth, in their order.</summary>
    private static readonly int[] SpecialZones = [10, 8, 5, 10];

    public static IReadOnlyList<Vector2> totalTargetPoints => Tables.Get<ArenaTable>("arena").Targets;

    public static int GetSpecialZonScore(int aSpecialZonIndex) => aSpecialZonIndex < SpecialZones.Length ? SpecialZones[aSpecialZonIndex] : 6;

    /// <summary>A special shot goes there: where a target hangs, its runs come on top.</summary>
    public bool CheckTargetIsInSpecialZon(Vector3 aTargetPos)
    {
        for (var i = 0; i < totalTargetPoints.Count; i++)
        {
            if (Vector2.Distance(totalTargetPoints[i], new Vector2(aTargetPos.X, aTargetPos.Y)) >= RadiusOfTarget) continue;
            mBonusZoneScore = GetSpecialZonScore(i);
            return true;
        }
        return false;
    }

    /// <summary>The bowler has taken wickets with his last two balls, and with this one.</summary>
    public bool IsHattrick(CharacterId bowler) => currentBallResult.IsBowlerWicket()
        && mSceneManager.scoreboard.GetBowlerStats(bowler)?.perBallData is [.., var before, var last]
        && before.ballResult.IsBowlerWicket() && last.ballResult.IsBowlerWicket();

    /// <summary>Adds the ball that has ended to the innings.</summary>
    public void UpdateScore(int aRunningCount)
    {
        var result = currentBallResult;
        declearedRun = Worth.Declared(result, resurveInCaseOfNoBall, mIsRunoutAtNoBall);
        currentBallTotalRun = CountedRuns(aRunningCount);
        if (result.IsBowlerWicket()) mBonusZoneScore = 0;
        if (!mSceneManager.IsBatting || !mSceneManager.Fixture.IsAgainstThisDevice) return;
        if (mSceneManager.Shot.ShotConnected)
            mSceneManager.Innings.Captain.Saw(declearedRun, mSceneManager.ShotForce.mFinalVelocity,
                mSceneManager.ShotForce.IsloftedShot ? mSceneManager.Foresight.Landing : null);
        mSceneManager.mBowlingBotSystem.UpdateWeightage(result, declearedRun,
            Worth.Ran(result, resurveInCaseOfNoBall, aRunningCount, mSceneManager.IsOutdoor), mBonusZoneScore);
    }

    /// <summary>What this ball adds to the score: nobody falls below nothing.</summary>
    public int CountedRuns(int aRunningCount) => ToldRuns ?? Math.Max(RunsOfBall(aRunningCount), -totalScore);

    /// <summary>All that this ball is worth as it stands.</summary>
    public int RunsOfBall(int aRunningCount) =>
        Worth.Total(currentBallResult, resurveInCaseOfNoBall, mIsRunoutAtNoBall, aRunningCount, mSceneManager.IsOutdoor);

    public void ResetCurrentBallResult()
    {
        if (mSceneManager.Innings.prevBallResult == BallResult.eNoBall && !currentBallResult.IsExtra() && !mIsRunoutAtNoBall)
            mSceneManager.Innings.prevBallResult = BallResult.eNone;
        currentBallResult = resurveInCaseOfNoBall = mFirstWallHitResult = BallResult.eNone;
        settled = null;
        ToldRuns = null;
        mIsRunoutAtNoBall = mIsHitOnMultipleWall = false;
        mIsActualBallHitBoundaryCheck = true;
        mFirstWallGameObjDirection = -1;
        SetAllTriggerStatus(true);
    }

    public void ResetCurrentInningData() => mIsRunoutAtNoBall = false;

    public void SetAllTriggerStatus(bool aStatus)
    {
        mIsCollisionAllowForDummyBall = aStatus;
        if (aStatus) mIsCollisionAllowForActualBall = true;
    }

    /// <summary>The next wicket ends the innings.</summary>
    public bool IsLastWicket() => totalWickets == Judge.WicketsOfInnings - 1;
}
