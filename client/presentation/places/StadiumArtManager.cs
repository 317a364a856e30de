using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// Lets the ground tell the match: its pitch looks as it plays, the sun sinks with the innings, and the stands follow the ball.
/// What shows single moments stands below it.
/// </summary>
public sealed class StadiumArtManager : Component
{
    private const float SecondsOfDusk = 3;

    private EnvironmentManager? place;
    private LiveScreens screens = null!;
    private Ball? risenFor;

    public PhysicsSceneManager Match { get; set; } = null!;

    protected override void OnCreated()
    {
        new SceneObject("Pitch lengths", Match.Object).Add<PitchLengthGuide>(guide => guide.Match = Match);
        Match.actualBall.Add<BallLook>(look => look.Match = Match);
        Match.actualBall.Add<BallNoise>(noise => noise.Match = Match);
        Object.Add<BoundaryShow>(show => show.Match = Match);
        Object.Add<ScorebardDisplayUI>(board => board.Match = Match);
        screens = Object.Add<LiveScreens>(live => live.Match = Match);
        Object.Add<BattingShotVfxSystem>(bat => bat.Match = Match);
        Object.Add<DroneUmpire>(drone => drone.Match = Match);
        foreach (var stumps in Game.All<Stumps>()) stumps.Object.Add<WicketLight>(light => (light.Match, light.End) = (Match, stumps.End));
        Object.Add<StandsNoise>(noise => noise.Match = Match);
        Object.Add<Footsteps>(steps => steps.Match = Match);
        Object.Add<Faces>(faces => faces.Match = Match);
        Match.GamePlayStateChanged += Follow;
        Match.BoundaryScored += CheerBoundary;
        Match.BallBouncedOffWall += CheerWall;
        Match.BallScored += CheerWicket;
        Match.WallHit += LightBoard;
    }

    protected override void OnDestroyed()
    {
        Match.GamePlayStateChanged -= Follow;
        Match.BoundaryScored -= CheerBoundary;
        Match.BallBouncedOffWall -= CheerWall;
        Match.BallScored -= CheerWicket;
        Match.WallHit -= LightBoard;
    }

    /// <summary>Metres at which somebody fills the picture, and at which he is one of many.</summary>
    private const float Portrait = 5.5f, Small = 9;

    protected override void OnLateUpdate()
    {
        if (place.OrNull() is not { } ground) return;
        ground.Spectators.Blur = 0;
        // Before the ball is fielded one looks at the whole ground.
        if (Match.mCurrentGamePlayState is > GamePlayState.eNone and < GamePlayState.eFielderFieldBall && !Match.mTimelineManager.IsPlaying) return;
        if (Camera.Main is not { } camera || Match.mBatsmanManager.mStrikerBatsman is not { } striker) return;
        var nearest = MathF.Min(Small, DistanceTo(striker.myCharacter, camera));
        if (Match.mBatsmanManager.mNonStrikerBatsman is { } other) nearest = MathF.Min(nearest, DistanceTo(other.myCharacter, camera));
        foreach (var fielder in Match.mFielderManager.mTotalFielders) nearest = MathF.Min(nearest, DistanceTo(fielder.myCharacter, camera));
        ground.Spectators.Blur = Eases.Smooth(MathF.Min((Small - nearest) / (Small - Portrait), 1));
    }

    /// <summary>As far as he seems: a narrow view brings him nearer. Whoever stands at the edge does not count.</summary>
    private static float DistanceTo(Character who, Camera camera)
    {
        const float usual = 0.3f;
        if (!who.IsShown) return float.MaxValue;
        var at = camera.Object.ToLocal(who.RootPosition + Vector3.UnitY * 1.3f);
        if (at.Z < 1 || MathF.Abs(at.X) > at.Z * camera.Rise * camera.Aspect * 0.75f || MathF.Abs(at.Y) > at.Z * camera.Rise) return float.MaxValue;
        return at.Z * camera.Rise / usual;
    }

    private void Follow(GamePlayState left, GamePlayState entered)
    {
        if (entered == GamePlayState.eBallLoopInitiate) Enter();
        if (place.OrNull() is not { } ground) return;
        if (entered is GamePlayState.eBallLoopInitiate or GamePlayState.eBowlerThrowBall) ground.NumbersShine = entered == GamePlayState.eBallLoopInitiate;
        LightBoards(ground.HallBoards, entered);
        if (entered is GamePlayState.eBowlerThrowBall) ground.Spectators.Watch();
        else if (entered is GamePlayState.eBallLoopInitiate or GamePlayState.eFielderFieldBall) ground.Spectators.Wait();
    }

    /// <summary>
    /// While one aims they can be read, but for the one that is aimed at they stand back; then there is only the ball, and the board that it meets.
    /// </summary>
    private static void LightBoards(HallBoards? boards, GamePlayState entered)
    {
        if (boards is null) return;
        if (entered == GamePlayState.eBallLoopInitiate) boards.Choose(null);
        boards.Low = entered switch { < GamePlayState.eBowlerRunnerUp => 0.65f, < GamePlayState.eBallInField => 0.8f, _ => 0.75f };
    }

    /// <summary>The first board counts.</summary>
    private void LightBoard(BallResult worth, Vector3 at, bool isFirst)
    {
        if (isFirst) place.OrNull()?.HallBoards?.Choose(at);
    }

    /// <summary>The event that a match belongs to, while it is on; nothing for all others.</summary>
    public static string EventOf(PhysicsSceneManager match) =>
        match.Fixture.mCurrentMatchType == MatchType.eEventModeMatch_TopScorer && EventAPIFetch.Instance.CurrentEvent != null ? "TopScorer" : "";

    /// <summary>The ground may have been built after the match. From one innings to the next the sun sinks.</summary>
    private void Enter()
    {
        var isNew = place.OrNull() is null;
        if (isNew)
        {
            place = EnvironmentManager.Ground;
            if (place is { Screens.Count: > 0 }) screens.Hang(place.Screens);
        }
        if (place is null) return;
        if (isNew && EventOf(Match) is { Length: > 0 } name) place.LoadEventStadiumArtData(name);
        place.Pitch = Match.pitchConditionsManager.CurrentPitchType;
        // A match that is played again has its hour already.
        if (Match.mGamePlayUIController.IsOnlyWatched) return;
        var hour = Match.Fixture.mFirstInningOver ? 1 : 0;
        if (place.Hour != hour && Match.Innings.ballCounter == 0) Object.Tween(SecondsOfDusk, share => place.Hour = hour * share);
    }

    /// <summary>Whoever sits where it comes to gets up before it is there: a six is sure long before, a four in its last metres.</summary>
    protected override void OnUpdate()
    {
        const float six = 0.9f, four = 0.45f;
        var result = Match.mScoreManager.ResultBehindNoBall;
        if (!Match.IsOutdoor || Match.mCurrentGamePlayState != GamePlayState.eBallInField || !result.IsBoundary()
            || !Match.Foresight.mIsHitBoundary || risenFor == Match.Ball)
            return;
        if (Match.Foresight.GetTimeForBallToReachBoundary - Match.Ball.mCurrentBallInFieldTime < (result == BallResult.eSix ? six : four))
            CheerBoundary(result);
    }

    private void CheerBoundary(BallResult result)
    {
        if (risenFor == Match.Ball) return;
        risenFor = Match.Ball;
        place.OrNull()?.Spectators.Cheer(Match.Innings.SideThatBats, Match.BallPosition);
    }

    /// <summary>Between walls everybody sees what a board is worth, long before it counts.</summary>
    private void CheerWall(Vector3 at)
    {
        if (Match.mScoreManager.mFirstWallHitResult.IsBoundary()) CheerBoundary(Match.mScoreManager.mFirstWallHitResult);
    }

    private void CheerWicket()
    {
        if (Match.mScoreManager.currentBallResult.IsOut()) place.OrNull()?.Spectators.Cheer(-Match.Innings.SideThatBats, Match.BallPosition);
    }
}
