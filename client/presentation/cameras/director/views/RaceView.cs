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

    /// <summary>Seconds since nothing hangs on it any more.</summary>
    private float decided;

    private Vector3? apart;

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

    public override void GoOn()
    {
        if (Outlook.IsBallOver || Match.mCurrentGamePlayState == GamePlayState.eFielderThrowBallReached) decided += Time.RealDelta;
        Frame(0.1f);
    }

    /// <summary>As long as he is far one stands behind the stumps. The nearer he comes, the more one looks along the line: whoever comes first is seen to come first.</summary>
    /// <param name="share">Of the way to there, in a frame.</param>
    private void Frame(float share)
    {
        // At the right, the map of the field lies over the picture.
        const float farAway = 7, widest = 44, around = 23, aspect = Standpoints.Aspect, map = 0.13f, height = 1.2f, middle = 0.95f, line = -Pitch.Guard, aboveEye = 1.2f;
        var (side, outwards) = (MathF.Sign(UniCam.Position.X), End == ThrowBallEnd.eBowlerEnd ? 1 : -1);
        var home = new Vector3(0, 0, outwards * line);
        var who = Match.mBatsmanManager.BetweenWickets.RunnerTo(End)?.myCharacter.RootPosition ?? home;
        var far = Eases.Smooth(Math.Clamp((line - who.Z * outwards) / farAway, 0, 1));
        var eye = new Vector3(side * float.Lerp(5.8f, 3.4f, far), height, outwards * (line + float.Lerp(0.6f, 5.1f, far)));
        const float seconds = 0.7f;
        if (decided > 0) eye = Vector3.Lerp(eye, apart ??= EyeApart(side, outwards), Eases.Smooth(MathF.Min(decided / seconds, 1)));
        UniCam.Object.Position = Vector3.Lerp(UniCam.Position, eye, share);
        var (atStumps, atRunner) = (Angles.YawOf(Stumps - eye), Angles.YawOf(who - eye));
        var between = Angles.Between(atRunner, atStumps);
        // Whoever is home stands up again: there has to be room for his head, below the score.
        var nearest = Vector3.Distance(Film.Throw.BatterAt(Stumps).RootPosition with { Y = height }, eye);
        var least = MathF.Max(Narrowest, 2 * float.RadiansToDegrees(MathF.Atan(aboveEye / nearest)));
        var view = Math.Clamp((MathF.Abs(between) + around) / aspect / (1 - map), MathF.Min(least, widest), widest);
        var way = Angles.Ahead(atRunner + between / 2 + map / 2 * view * aspect);
        Pivot.Position = Vector3.Lerp(Pivot.Position, eye with { Y = middle } + way * MathF.Max(Vector3.Distance(who, eye), 5), share);
        Widen(view, share);
    }

    /// <summary>
    /// Whoever has taken the ball stands right behind the stumps, as if they grew out of him, or before the runner: when it is decided one goes to
    /// where each of them is to be seen.
    /// </summary>
    private Vector3 EyeApart(int side, int outwards)
    {
        const float beside = 4.2f, height = 1.2f;
        var (collector, home) = (Match.mFielderManager.AtStumps.CollectorAt(End).myCharacter.RootPosition, Film.Throw.BatterAt(Stumps).RootPosition);
        var (best, most) = (Vector3.Zero, -1f);
        foreach (var along in (ReadOnlySpan<float>)[17.6f, 15.5f, 9.5f, 7.5f])
        {
            var eye = new Vector3(side * beside, height, outwards * along);
            var least = MathF.Min(Apart(eye, collector, Stumps), Apart(eye, collector, home));
            if (least > most) (best, most) = (eye, least);
        }
        return best;

        static float Apart(Vector3 eye, Vector3 one, Vector3 other) => MathF.Abs(Angles.Between(Angles.YawOf(one - eye), Angles.YawOf(other - eye)));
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
