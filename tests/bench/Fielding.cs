using Quorvale.Engine;
using Quorvale.Tests;

namespace Quorvale.Bench;

/// <summary>What becomes of the balls that are hit into the field, and whether the signs that a batter sees tell the truth.</summary>
internal static class Fielding
{
    public static void Watch(Options options)
    {
        var (count, seed) = (options.Get("count", 1000), options.Get("seed", 1));
        var stadium = Enum.Parse<StadiumName>(options.Get("stadium", nameof(StadiumName.Outdoor_Jamaica)));
        var shares = new SortedDictionary<string, int>();
        var (balls, errors) = (0, new List<double>());
        while (balls < count) balls += Watch(seed++, stadium, shares, errors);
        Console.WriteLine($"{balls} balls");
        foreach (var (what, times) in shares) Console.WriteLine(FormattableString.Invariant($"{times,6}  {100.0 * times / balls,5:0.0}%  {what}"));
        errors.Sort();
        if (errors.Count > 0) Console.WriteLine(FormattableString.Invariant($"The throw came {errors[errors.Count / 20]:0.00} to {errors[errors.Count * 19 / 20]:0.00} s after the moment that was foretold when the batters set off, {errors[errors.Count / 2]:0.00} s in the middle."));
    }

    private static int Watch(int seed, StadiumName stadium, SortedDictionary<string, int> shares, List<double> errors)
    {
        using var game = HeadlessHost.Start(seed);
        var play = PlayedMatch.Begin(seed, stadium);
        var (match, balls, isOver) = (play.Match, 0, false);
        double? foretold = null;
        var (spare, calls) = (0f, 0);
        play.Finished += _ => isOver = true;
        match.GamePlayStateChanged += (_, state) =>
        {
            if (state == GamePlayState.eBowlerThrowBall) (foretold, calls) = (null, 0);
            if (state == GamePlayState.eFielderThrowBallReached && foretold is { } then && !match.Chase.mIsTrajectoryForOverThrow && !match.Chase.HasFumbled) errors.Add(match.Ball.mCurrentBallInFieldTime - then);
        };
        match.BallScored += () =>
        {
            balls++;
            var (chase, result) = (match.Chase, match.mScoreManager.currentBallResult);
            if (chase.fielderIndex < 0 || !match.Shot.CurrentBatsmanOutput.IsHit()) return;
            Count("hit into the field");
            if (result == BallResult.eCatchOut) Count("caught");
            if (chase.mCurrentCatchResult == CatchResult.eFailBecauseOfMissField) Count("dropped");
            else if (chase.HasFumbled) Count("fumbled");
            if (result == BallResult.eRunOut) Count(spare < 0 ? "run out, and it was to be seen" : "run out, though the run looked safe");
            if (result == BallResult.eRunOut && spare >= 0)
                Console.WriteLine(FormattableString.Invariant($"seed {seed}, {(match.IsBatting ? "player" : "computer")}, run {calls}: {spare:0.00} s to spare, {chase.mCurrentThrowBallEnd}, hit {chase.mIsDirectHit}, astray {chase.mIsTrajectoryForOverThrow}, back {match.Runs.Calls.Exists(static call => call.mRunOrCancleRunOrDive == -1)}"));
            if (calls > 1) Count("more than one run was called");
            if (chase.mIsTrajectoryForOverThrow) Count("overthrown");
            if (chase.mIsDirectHit) Count("direct hit, or stumps broken by who fielded it");
            if (match.Ball.mScoreBroadcastData.mCountThroughRunning > 0 && !result.IsBoundary()) Count("run");
        };
        while (!isOver && Time.Now < 1500)
        {
            game.Advance();
            if (match.Runs.Calls.Count == calls || match.Chase.mCurrentFieldingState != FieldingState.eFielderDecided) continue;
            calls = match.Runs.Calls.Count;
            (foretold, spare) = (match.Ball.mCurrentBallInFieldTime + match.mFielderManager.GetSecondsToStumps(), match.Runs.SecondsToSpare);
        }
        return balls;

        void Count(string what) => shares[what] = shares.GetValueOrDefault(what) + 1;
    }
}
