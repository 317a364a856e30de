using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Beside the pitch, with whoever has the longest way to go.</summary>
/// <param name="isPickUpAwaited">One has seen who goes for the ball, and comes back to him when he has it.</param>
internal sealed class RunnersView(UniCamController director, bool isPickUpAwaited = false) : View(director)
{
    /// <summary>Seconds: then one wants to know how far the ball is.</summary>
    private const float Longest = 1.9f;

    private Batsman? runner;
    private float passed;

    /// <summary>Nobody runs for the camera alone: whoever comes through the picture belongs to it.</summary>
    public override Character? Hero => null;

    private Vector3 RunnerAt => (runner?.myCharacter ?? Striker).RootPosition with { Y = 1 };

    public override void Begin()
    {
        const float away = 9.5f, height = 1.6f, view = 27;
        Director.FreeSight.End();
        runner = Match.mBatsmanManager.BetweenWickets.InDanger;
        var at = RunnerAt;
        // From where the ball is: so one does not come to see the pitch from the other side.
        StandAt(new Vector3(BallAt.X > 0 ? away : -away, height, Beside(at)), at, view);
    }

    /// <summary>
    /// Along the pitch the camera makes a part of his way, too: he stays as large as he is, and the field moves behind him. It is where he
    /// looks, also when he is home and turns: his back tells nothing.
    /// </summary>
    private float Beside(Vector3 at)
    {
        const float share = 0.6f, ahead = 5;
        return at.Z * share + (runner?.Object.Forward.Z ?? 0) * ahead;
    }

    public override void GoOn()
    {
        // One stays with him as long as he runs: to look from one to the other at each turn would make anybody dizzy.
        if (runner is not { IsRunning: true } && Match.mBatsmanManager.BetweenWickets.InDanger is { IsRunning: true } other && other != runner && Onlooker.MayCut) Begin();
        else Ride();
        passed += Time.RealDelta;
        if (!LookAfterBall()) ComeBackForPickUp();
    }

    /// <summary>They run and run, for it is still on its way.</summary>
    private bool LookAfterBall() => passed > Longest && Match.IsOutdoor && Match.mCurrentGamePlayState == GamePlayState.eBallInField && Onlooker.MayCut
        && Outlook.SecondsToPickUp > 2 * Onlooker.ShortestCut && (Director.Show(PursuitView.Of(Director)) || Director.Show(ChaseView.Of(Director)));

    private void Ride()
    {
        const float share = 0.05f, fastest = 7;
        var before = Pivot.Position.Z;
        Pivot.Position = Vector3.Lerp(Pivot.Position, RunnerAt, 0.2f);
        var at = UniCam.Position;
        // Some run like lightning: nobody shall leave the camera behind.
        var most = MathF.Max(fastest * Time.Delta, MathF.Abs(Pivot.Position.Z - before));
        UniCam.Object.Position = at with { Z = at.Z + Math.Clamp(share * (Beside(Pivot.Position) - at.Z), -most, most) };
    }

    /// <summary>Those who run have had their moment: now he will have the ball.</summary>
    private void ComeBackForPickUp()
    {
        if (!isPickUpAwaited || Outlook.SecondsToPickUp > Onlooker.ShortestView || !Onlooker.MayCut) return;
        isPickUpAwaited = false;
        if (Match.mCurrentGamePlayState == GamePlayState.eBallInField) Director.Show(PairView.WhereTheyMeet(Director));
    }
}
