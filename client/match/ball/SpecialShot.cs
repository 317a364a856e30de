using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// In the nets of a hall the first perfect hit of each over is a gift: time stands still, and the ball goes to
/// the very point at which the batter aims.
/// </summary>
public sealed class SpecialShot(Ball ball) : BallPart(ball)
{
    private const float SecondsToTarget = 2;

    /// <summary>Nearly still: whoever holds a key goes on playing.</summary>
    private const float StandingTime = 0.004f;

    private Vector3? target;

    /// <summary>He aims now, or has aimed.</summary>
    public bool IsAimed => target != null;

    /// <param name="output">How he has met the ball.</param>
    public bool IsDue(BatsmanOutput output) => output == BatsmanOutput.ePerfectShot
        && Fixture.mCurrentMatchType == MatchType.ePracticeModeMatch && !IsOutdoor && IsBatting
        && Shot.mEdgeConnectZone == 0 && Innings.OverOfSpecialShot != Innings.OversDone;

    /// <summary>The ball waits before the bat.</summary>
    public void Begin()
    {
        Innings.OverOfSpecialShot = Innings.OversDone;
        Match.UpdateGameTime(StandingTime);
    }

    /// <summary>He has aimed: what he has hit counts beside what the board is worth.</summary>
    public void UpdateDataForSpecialShot(Vector3 aTargetPos)
    {
        if (mCurrentGamePlayState != GamePlayState.eSpecialShotExecution) return;
        target = aTargetPos;
        if (mScoreManager.CheckTargetIsInSpecialZon(aTargetPos)) Billboards.ShowBillboard("eShotResultSpecialShot");
        Match.UpdateGameTime(1);
        Match.SetCurrentGamePlayState(GamePlayState.eCalculateShotData);
    }

    /// <summary>What carries the ball from the bat to the target.</summary>
    public Vector3? VelocityFrom(Vector3 bat) =>
        target is { } to ? (to - bat) / SecondsToTarget - Game.Service<Physics>().Main.Gravity * (SecondsToTarget / 2) : null;
}
