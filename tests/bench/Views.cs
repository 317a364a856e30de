using System.Numerics;
using Quorvale.Engine;
using Quorvale.Tests;

namespace Quorvale.Bench;

/// <summary>Looks through the match's camera in each frame, and tells when there is neither a ball nor anybody to be seen.</summary>
internal static class Views
{
    /// <summary>The least share of the picture's height at which one sees a man.</summary>
    private const float Seen = 0.05f;

    public static void Watch(Options options)
    {
        var (all, empty, least) = (0, 0, options.Get("least", 2));
        for (var match = 0; match < options.Get("count", 24); match++)
        {
            var seed = options.Get("seed", 1) + match;
            using var game = HeadlessHost.Start(seed);
            var play = Moves.Begin(seed);
            var isOver = false;
            play.Finished += _ => isOver = true;
            var since = 0;
            var began = "";
            while (!isOver && Time.Now < 1500)
            {
                game.Advance();
                var state = play.Match.mCurrentGamePlayState;
                if (play.Match.mFielderManager.mCurrentBowler == null || play.Match.mBatsmanManager.mStrikerBatsman == null || Camera.Main is not { } camera) continue;
                all++;
                if (ShowsSomething(play.Match, camera))
                {
                    if (since > least) Console.WriteLine($"{since,5} frames: {began}, until {state}");
                    since = 0;
                    continue;
                }
                empty++;
                if (since++ == 0) began = FormattableString.Invariant($"match {seed}, ball {play.Match.ballCounter}, {Time.Now:0.0} s, {state}, {(play.Match.IsBatting ? "batting" : "bowling")}, {(play.Match.mTimelineManager.IsPlaying ? "film" : camera.Object.Name)} at {camera.Position:0}, ball at {play.Match.BallPosition:0}");
            }
        }
        Console.WriteLine($"{100.0 * empty / all:0.0} percent of {all} pictures are empty");
    }

    private static bool ShowsSomething(PhysicsSceneManager match, Camera camera) =>
        (match.mCurrentGamePlayState >= GamePlayState.eBowlerThrowBall && IsInView(camera, match.BallPosition))
        || match.mFielderManager.mTotalFielders.Exists(fielder => IsSeen(camera, fielder.myCharacter))
        || IsSeen(camera, match.Striker) || IsSeen(camera, match.mBatsmanManager.mNonStrikerBatsman!.myCharacter);

    private static bool IsSeen(Camera camera, Character who)
    {
        var chest = who.RootPosition + Vector3.UnitY * 1.3f;
        return IsInView(camera, chest) && 2 / (2 * Vector3.Distance(chest, camera.Position) * MathF.Tan(float.DegreesToRadians(camera.FieldOfView / 2))) > Seen;
    }

    private static bool IsInView(Camera camera, Vector3 point)
    {
        var at = camera.Object.ToLocal(point);
        var half = MathF.Tan(float.DegreesToRadians(camera.FieldOfView / 2));
        return at.Z > 0.3f && MathF.Abs(at.Y) < at.Z * half && MathF.Abs(at.X) < at.Z * half * 16 / 9;
    }
}
