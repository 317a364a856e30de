using System.Numerics;
using Quorvale.Engine;
using Quorvale.Tests;

namespace Quorvale.Bench;

/// <summary>Measures what whatever is at work in a ball could change: a list of figures for each. What did not come up in a ball is no number.</summary>
internal sealed class BallFigures
{
    /// <summary>What stands before the stroke, and cannot follow from anything else.</summary>
    public static readonly string[] Causes = ["km/h", "turn", "bounce", "skid", "dot", "no-ball", "run-up", "stray", "men", "sprint", "dash"];

    /// <summary>What comes of it, together with what the batter makes of it.</summary>
    public static readonly string[] Results =
    [
        "depth", "aside", "close", "power", "perfect", "good", "lofted", "missed", "steps", "in 5 s", "fumbled", "dropped", "runs", "four+six",
        "caught", "bowled", "wide", "ran",
        "a run", "a four", "home", "far", "rolls on", "dot moves", "led", "weak side", "bounced", "bonus", "past all", "through",
    ];

    public static readonly string[] Names = [.. Causes, .. Results];

    public static int IndexOf(string name) => Array.IndexOf(Names, name) is >= 0 and var at ? at : throw new ArgumentException($"There is no figure {name}.");

    /// <summary>Nobody sees a ball turn by less, in units of the canvas.</summary>
    private const float LeastWay = 12;

    private readonly PhysicsSceneManager match;
    private double[] before = [];
    private double began, reached, fielded, home, far, rollsOn, bounced, past, through;
    private (double At, float Pace)? landed;
    private Widget? dot;
    private WayArrow? arrow;
    private Vector2? firstSeen;
    private Vector2 lastSeen, shownWay;
    private bool isCounted;

    /// <param name="counts">Whether a ball that is on its way is one of those to be measured.</param>
    public BallFigures(PhysicsSceneManager match, Func<bool> counts, Action<double[]> found)
    {
        this.match = match;
        match.GamePlayStateChanged += (_, state) =>
        {
            switch (state)
            {
                case GamePlayState.eBowlerRunnerUp:
                    (began, reached, fielded, home, far, rollsOn, landed, bounced, past, through, firstSeen) =
                        (Time.Now, double.NaN, double.NaN, double.NaN, double.NaN, double.NaN, null, 0, double.NaN, 0, null);
                    break;
                case GamePlayState.eBowlerThrowBall: (isCounted, before) = (counts(), Before()); break;
                case GamePlayState.eBallInField when double.IsNaN(past): past = PassesAll() ? 1 : 0; break;
                case GamePlayState.eFielderReachedAtFieldPoint when double.IsNaN(reached): reached = match.Ball.mCurrentBallInFieldTime < 5 ? 1 : 0; break;
                case GamePlayState.eFielderFieldBall when double.IsNaN(fielded): fielded = Time.Now; break;
                case GamePlayState.eFielderThrowBallReached: home = Time.Now - fielded; break;
            }
        };
        match.AbilityWorked += _ => bounced = 1;
        match.BallScored += () => { if (isCounted) found([.. before, .. After()]); };
    }

    /// <summary>In every frame.</summary>
    public void Look()
    {
        var state = match.mCurrentGamePlayState;
        if (state is >= GamePlayState.eBallInField and < GamePlayState.eRelaxState)
            (far, through) = (Math.Max(double.IsNaN(far) ? 0 : far, (match.BallPosition with { Y = 0 }).Length()), through == 0 ? WayOut : through);
        if (state == GamePlayState.eBallInField) FollowRoll();
        if (state != GamePlayState.eBowlerThrowBall || match.BallPosition.Z < -9 || match.BattingController is not { } batting) return;
        if (dot is null or { IsDestroyed: true })
            (dot, arrow) = (batting.Object.GetAllBelow<Widget>(withInactive: true).FirstOrDefault(static each => each.Name == "dot"),
                batting.Object.GetAllBelow<WayArrow>(withInactive: true).FirstOrDefault());
        if (dot is not { IsActive: true }) return;
        lastSeen = dot.Middle;
        if (firstSeen != null) return;
        (firstSeen, shownWay) = (lastSeen, arrow is { IsActive: true } ? arrow.Way : default);
    }

    /// <summary>The share of its pace that it still has a moment after it has touched the ground, if no wall was in its way.</summary>
    private void FollowRoll()
    {
        const double moment = 0.3;
        const float low = 0.2f, slow = 3;
        var pace = (match.ActualBody.Velocity with { Y = 0 }).Length();
        if (landed is not { } ground)
        {
            if (match.BallPosition.Y < low && pace > slow) landed = (Time.Now, pace);
        }
        else if (double.IsNaN(rollsOn) && Time.Now >= ground.At + moment && (match.IsOutdoor || match.mScoreManager.mFirstWallHitResult == BallResult.eNone))
            rollsOn = pace / ground.Pace;
    }

    private double[] Before()
    {
        var (ball, field) = (match.Delivery.myBowlingData, match.mFielderManager);
        return
        [
            // Beyond the bowler's own slowest ball: legends differ.
            match.Delivery.currentBowlingSpeed - field.mCurrentBowler!.Attribute.mBowlingSpeedForUI.X,
            Math.Abs(float.RadiansToDegrees(ball.finalSpinValue)), ball.finalExtraBounceValue, ball.ballSkidPerentage,
            ball.whiteDotAppearenceTime, ball.isNoBall ? 1 : 0, Time.Now - began - match.Delivery.BowlerReleaseTime,
            match.mBatsmanManager.GetStrikerTechniqueAngle, field.mTotalFielders.Count,
            match.AtWork.Striker.Pace, field.mCurrentBowler.mMyFielder.Strength.Pace,
            ball.pitchPointerPosz, Math.Abs(ball.pitchPointerPosx), field.FieldPlaces.Average(static man => new Vector2(man.X, man.Z).Length()),
        ];
    }

    private double[] After()
    {
        var (shot, score, field, chase) = (match.ShotRecord.myBattingData, match.mScoreManager, match.mFielderManager, match.Chase);
        var (result, caught, ran, isHit) = (score.currentBallResult, chase.mCurrentCatchResult, match.Ball.mScoreBroadcastData.mCountThroughRunning,
            ((BatsmanOutput)shot.finalBatsmanOutput).IsHit());
        var isMissed = chase.mIsMissField ? 1 : 0;
        return
        [
            If(isHit, shot.crossHairForce), If(isHit, (BatsmanHitTiming)shot.batsmanHitTiming == BatsmanHitTiming.ePerfectTiming),
            If(isHit, (BatsmanHitTiming)shot.batsmanHitTiming is >= BatsmanHitTiming.eGoodBeginningTiming and <= BatsmanHitTiming.eGoodEndTiming),
            If(isHit, match.ShotForce.IsloftedShot), isHit ? 0 : 1,
            match.Footwork.mIsStrikerOutOfCrease ? 1 : 0, If(isHit, reached),
            If(isHit && caught == CatchResult.eFailBecauseOfBallGround && !chase.mFieldingAnimType.IsSecondAttempt(), isMissed),
            If(caught is CatchResult.eSuccessDirectCatch or CatchResult.eSuccessReboundCatch or CatchResult.eFailBecauseOfMissField
                or CatchResult.eFailBecauseOfIgniteAbility, isMissed),
            score.currentBallTotalRun, result.IsBoundary() ? 1 : 0,
            // Of those that somebody has held in the air.
            If(caught is CatchResult.eSuccessDirectCatch or CatchResult.eSuccessReboundCatch or CatchResult.eFailBecauseOfReplayAbility,
                result == BallResult.eCatchOut),
            // Of the balls that he has missed, and the stumps have not.
            If(!isHit && match.Trajectory.mIsBallWillHitOnWicket && !match.Ball.IsNoBallOrFreeHit, result == BallResult.eBoldOut),
            If(!isHit, result == BallResult.eWideBall), ran,
            If(result == BallResult.eNone && ran > 0, score.currentBallTotalRun / (double)ran),
            If(result.IsBoundary(), score.currentBallTotalRun / (result == BallResult.eSix ? 6.0 : 4)),
            home, If(isHit, far), rollsOn, Way.Length(),
            If(Way.Length() > LeastWay, Vector2.Dot(Way, shownWay) > 0.9f * Way.Length() * shownWay.Length() && shownWay != default),
            If(MathF.Abs(match.Delivery.myBowlingData.finalSpinValue) > 0.02f,
                match.Delivery.myBowlingData.finalSpinValue >= 0 != (match.Delivery.BallMovement.SpinDominantSide == 0)),
            If(isHit, bounced), score.mBonusZoneScore, If(isHit, past), If(isHit, through > 0),
        ];
    }

    /// <summary>How it leaves a hall: 1 through the boards, and -1 above them, to the people; 0 as long as it is inside.</summary>
    private int WayOut =>
        match.IsOutdoor || Tables.Get<ArenaTable>("arena") is var arena && match.BallPosition is var at && MathF.Abs(at.X) < arena.HalfWidth + 1
        && at.Z < arena.Front + 1 && at.Z > arena.Back - 1 ? 0
        : match.BallPosition.Y < Tables.Get<ArenaTable>("arena").Gallery ? 1
        : -1;

    /// <summary>Nobody stands where he has hit it.</summary>
    private bool PassesAll()
    {
        var way = match.ShotForce.mFinalVelocity;
        return match.mBatsmanManager.Gaps.PassesAll(float.RadiansToDegrees(MathF.Atan2(way.X, way.Z)));
    }

    /// <summary>So far the red ball moves on the screen until it is where it can be hit.</summary>
    private Vector2 Way => firstSeen is { } first ? lastSeen - first : new Vector2(float.NaN);

    private static double If(bool applies, double value) => applies ? value : double.NaN;
    private static double If(bool applies, bool value) => If(applies, value ? 1 : 0);
}
