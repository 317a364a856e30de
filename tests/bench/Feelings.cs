/*
 * Plays matches without a screen and, frame by frame, measures the faces in the camera's view
 * after a wicket or a boundary. Watch works out from the result and the side of each figure
 * whether he should be glad, and Shown tells how far the muscle for joy or gloom has moved. Wrong
 * faces are gathered by kind over all matches, and printed with the most frequent first.
 */
using Quorvale.Engine;
using Quorvale.Tests;

namespace Quorvale.Bench;

/// <summary>
/// Looks at every face that the match's camera shows once a ball is decided: who laughs about his own bad luck, or grieves over his own success?
/// </summary>
internal static class Feelings
{
    private const float Plain = 0.35f, Near = 0.13f;

    /// <summary>Before that nobody can have understood it, and a face needs its time.</summary>
    private const double SecondsToFeel = 0.8;

    public static void Watch(Options options)
    {
        var wrong = new Dictionary<string, (int Frames, string First)>();
        var faces = 0;
        for (var match = 0; match < options.Get("count", 8); match++)
        {
            var seed = options.Get("seed", 1) + match;
            using var game = HeadlessHost.Start(seed);
            var play = PlayedMatch.Begin(seed, Enum.TryParse<StadiumName>(options.Get("stadium", ""), out var stadium) ? stadium : null);
            var (isOver, balls, decided) = (false, 0, 0.0);
            play.Finished += _ => isOver = true;
            play.Match.BallScored += () => balls++;
            while (!isOver && Time.Now < 1500)
            {
                game.Advance();
                var result = play.Match.mScoreManager.currentBallResult;
                // While nothing is decided the moment moves along with the clock, so Time.Now -
                // decided is how long the outcome has stood. Without this a face would be judged
                // by a result that is only just known.
                if (!(result.IsOut() || result.IsBoundary())
                    || play.Match.mCurrentGamePlayState < GamePlayState.eBallInField && !play.Match.mTimelineManager.IsPlaying)
                    decided = Time.Now;
                if (Time.Now - decided < SecondsToFeel || play.Match.mFielderManager.mCurrentBowler == null
                    || play.Match.mBatsmanManager.mStrikerBatsman == null || Camera.Main is not { } camera)
                    continue;
                foreach (var who in PictureWatch.Visible(play.Match, camera))
                {
                    if (PictureWatch.SizeOf(camera, who) < Near) continue;
                    faces++;
                    // After a wicket the fielders are glad, after a boundary the batters: for a
                    // batter who sees a wicket, true != true gives false.
                    var isGlad = result.IsOut() != PictureWatch.IsBatter(play.Match, who);
                    // A face is wrong only if the unfitting muscle is past Plain and at least as
                    // far gone as the fitting one.
                    if (Shown(who, isGlad ? "Gloom" : "Joy") is not (> Plain and var much) || much < Shown(who, isGlad ? "Joy" : "Gloom")) continue;
                    var what =
                        $"{(PictureWatch.IsBatter(play.Match, who) ? "batter" : "fielder")} {(isGlad ? "grieves" : "laughs")} after {result}: {who.CurrentState}";
                    // The place of the first sighting is kept, while the frames go on counting.
                    var (frames, first) = wrong.GetValueOrDefault(what, (0, FormattableString.Invariant($"MATCH={seed} BALL={balls + 1}, {Time.Now:0.0} s")));
                    wrong[what] = (frames + 1, first);
                }
            }
        }
        foreach (var (what, (frames, first)) in wrong.OrderByDescending(static each => each.Value.Frames))
            Console.WriteLine($"{frames,5} frames: {what}, first in {first}");
        Console.WriteLine($"{faces} faces seen");
    }

    /// <summary>How far a muscle has gone, of all that it can, by his animation or by his mood.</summary>
    private static float Shown(Character who, string muscle)
    {
        const float all = 0.03f;
        var figure = who.Object.Get<Animator>()!;
        var skeleton = figure.Model!.Skeleton;
        var rest = skeleton.Bones[skeleton.Find(muscle)].Rest.Position;
        // Measured from the head, so that turning or walking doesn't count as a face. A way of
        // 0.0105 gives 0.35, which is just Plain.
        return (figure.Bone("Head").ToLocal(figure.Bone(muscle).Position) - rest).Length() / all;
    }
}
