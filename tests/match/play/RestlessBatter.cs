using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>
/// Somebody at the bat who can't stand still: he steps about until the last moment, swings before the ball is bowled,
/// and hits every key while his batters run.
/// </summary>
public sealed class RestlessBatter : Component
{
    private bool isStepping;

    public PhysicsSceneManager Match { get; set; } = null!;
    public Chance Whim { get; set; } = new(1);

    protected override void OnUpdate()
    {
        const float lastStep = -2;
        if (!Match.IsBatting) return;
        var state = Match.mCurrentGamePlayState;
        if (state is >= GamePlayState.eBowlingControlSelection and <= GamePlayState.eBowlerThrowBall && Match.BallPosition.Z > lastStep)
        {
            if (Whim.Int(14) == 0) Step();
            if (state < GamePlayState.eBowlerThrowBall && Whim.Int(150) == 0) Match.Shot.OnBattingControllerUp(false, 0);
        }
        else if (state is >= GamePlayState.eBallInField and <= GamePlayState.eFielderThrowBallReached && Whim.Int(12) == 0)
            Whim.Pick(Match.BattingController!.GetMySceneObject()!.GetAllBelow<PlayKey>()
                .Where(static key => key is { IsActive: true, IsEnabled: true }).DefaultIfEmpty().ToArray())?.Click();
    }

    private void Step()
    {
        var isSideways = !isStepping && Whim.Int(2) == 0;
        Match.Footwork.OnStrikerMoveState(isStepping ? 0 : isSideways ? Whim.Int(2) == 0 ? 1 : -1 : Match.Footwork.mIsStrikerOutOfCrease ? -2 : 2);
        isStepping = isSideways;
    }
}
