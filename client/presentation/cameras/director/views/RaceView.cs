using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// Whoever runs for it comes towards us, before him are line and stumps, and the ball flies past us: all that counts is in one picture.
/// </summary>
internal sealed class RaceView(UniCamController director) : View(director)
{
    /// <summary>Degrees.</summary>
    private const float Narrowest = 27;

    private ThrowBallEnd End => Match.Chase.mCurrentThrowBallEnd;
    private Vector3 Stumps => Standpoints.Stumps(End);

    /// <summary>He runs on past his stumps.</summary>
    protected override Character? Comes => Film.Throw.BatterAt(Stumps);
    protected override bool IsRunner(Character who) => true;

    public override void Begin()
    {
        // Whoever runs through this picture belongs to it.
        Director.FreeSight.End();
        StandAt(new Vector3(BallAt.X > 0 ? 1 : -1, 0, 0), Pivot.Position, Narrowest);
        Frame(1);
    }

    public override void GoOn() => Frame(0.1f);

    /// <summary>As long as he is far one stands behind the stumps. The nearer he comes, the more one looks along the line: whoever comes first is seen to come first.</summary>
    /// <param name="share">Of the way to there, in a frame.</param>
    private void Frame(float share)
    {
        // At the right, the map of the field lies over the picture.
        const float farAway = 7, widest = 44, around = 23, aspect = 16f / 9, map = 0.13f, height = 1.2f, middle = 0.95f, line = 12.1f, aboveEye = 1.2f;
        var (side, outwards) = (MathF.Sign(UniCam.Position.X), End == ThrowBallEnd.eBowlerEnd ? 1 : -1);
        var home = new Vector3(0, 0, outwards * line);
        var who = Match.mBatsmanManager.BetweenWickets.RunnerTo(End)?.myCharacter.RootPosition ?? home;
        var far = Eases.Smooth(Math.Clamp((line - who.Z * outwards) / farAway, 0, 1));
        var eye = new Vector3(side * float.Lerp(5.8f, 3.4f, far), height, outwards * (line + float.Lerp(0.6f, 5.1f, far)));
        UniCam.Object.Position = Vector3.Lerp(UniCam.Position, eye, share);
        var (atStumps, atRunner) = (Angles.YawOf(Stumps - eye), Angles.YawOf(who - eye));
        var apart = Angles.Between(atRunner, atStumps);
        // Whoever is home stands up again: there has to be room for his head, below the score.
        var nearest = Vector3.Distance(Film.Throw.BatterAt(Stumps).RootPosition with { Y = height }, eye);
        var least = MathF.Max(Narrowest, 2 * float.RadiansToDegrees(MathF.Atan(aboveEye / nearest)));
        var view = Math.Clamp((MathF.Abs(apart) + around) / aspect / (1 - map), MathF.Min(least, widest), widest);
        var way = Angles.Ahead(atRunner + apart / 2 + map / 2 * view * aspect);
        Pivot.Position = Vector3.Lerp(Pivot.Position, eye with { Y = middle } + way * MathF.Max(Vector3.Distance(who, eye), 5), share);
        Widen(view, share);
    }

    /// <summary>He who runs and he who waits for the ball decide it: nobody else belongs before them.</summary>
    public override void KeepFree(FreeSight sight)
    {
        // Also when he is home.
        var runner = Match.mBatsmanManager.BetweenWickets.RunnerTo(End)?.myCharacter ?? Film.Throw.BatterAt(Stumps);
        var from = UniCam.Position;
        var point = Vector3.Distance(runner.RootPosition, from) > Vector3.Distance(Stumps, from) ? runner.RootPosition : Stumps;
        sight.Keep(UniCam.cam, point, runner, other: Match.mFielderManager.AtStumps.CollectorAt(End).myCharacter);
    }
}
