using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// While a run can be made or is being made, one sees who would be first at the stumps, the runner or the ball. It is what really
/// comes, if nobody fumbles.
/// </summary>
public sealed class RunWatch : Component
{
    /// <summary>Seconds until a hand has done what the eye has seen: what was safe to look at must still be safe then.</summary>
    private const float SecondsToReact = 0.4f;

    private RunRace race = null!;

    public PhysicsSceneManager sceneManager { get; set; } = null!;

    /// <summary>What a run would be now; nothing while there is none to think of.</summary>
    public Role? Verdict => race.IsActive ? race.Verdict : null;

    protected override void OnCreated() => race = new RunRace(Object) { Place = Place.BottomRight(48, 134) };

    protected override void OnUpdate()
    {
        if (!IsRunPossible)
        {
            race.SetActive(false);
            return;
        }
        if (!race.ActiveSelf) race.Begin();
        race.Show(SecondsHome(sceneManager.Chase.mCurrentThrowBallEnd), sceneManager.mFielderManager.InHand.GetSecondsToStumps(), IsAsked,
            sceneManager.IsBatting, sceneManager.Chase.IsCatchOn);
    }

    /// <summary>Somebody is still on his way, and the ball may be there before him: until he is home nobody thinks of the next run.</summary>
    public bool IsClose => race.IsActive && sceneManager.mBatsmanManager.BetweenWickets.IsAnyBatsmanOutsideCrease()
        && sceneManager.Runs.SecondsToSpare < RunRace.Safe;

    private bool IsAsked => sceneManager.BattingController is { MayRun: true } && !IsClose;

    /// <summary>Who may call a run sees what comes of the next one, even while his partner still runs the last.</summary>
    private float SecondsHome(ThrowBallEnd end) => IsAsked ? sceneManager.Runs.SecondsForNextRun(end) + SecondsToReact : sceneManager.Runs.SecondsHome(end);

    /// <summary>Who bowls sees it once the batters run.</summary>
    private bool IsRunPossible => !sceneManager.IsTutorial && !sceneManager.Foresight.mIsHitBoundary && !sceneManager.Chase.IsSnatched
        && sceneManager.Chase.mCurrentFieldingState == FieldingState.eFielderDecided
        && sceneManager.mCurrentGamePlayState is GamePlayState.eBallInField or GamePlayState.eFielderReachedAtFieldPoint
        or GamePlayState.eFielderFieldBall or GamePlayState.eFielderThrowBall
        && sceneManager.Shot.CurrentBatsmanOutput.IsHit() && !sceneManager.mScoreManager.currentBallResult.IsOut()
        && !sceneManager.Ball.mIsFinishOneBallLoopCalled
        // A bowler's ability may forbid it.
        && (sceneManager.IsBatting && sceneManager.AtWork.Striker.CanRun || sceneManager.mBatsmanManager.BetweenWickets.IsAnyBatsmanOutsideCrease());
}
