/*
 * Plays seeded matches until enough balls are bowled, and sorts the balls hit into the field by
 * how they were struck and what became of them. The inner Watch plays one match: its handlers note
 * forecasts and count each scored ball, while its loop measures after every frame how fast the
 * ball moves and when a run is called. Shares, errors and hastes are filled across all matches;
 * the outer Watch then prints shares, and the middle and the outer ends of the two lists.
 */
using System.Numerics;
using Quorvale.Engine;
using Quorvale.Tests;

namespace Quorvale.Bench;

/// <summary>What becomes of the balls that are hit into the field, and whether the signs that a batter sees tell the truth.</summary>
internal static class Fielding
{
    public static void Watch(Options options)
    {
        // The count is a lower bound, since a match once begun is played on and all its balls are
        // counted.
        var (count, seed) = (options.Get("count", 1000), options.Get("seed", 1));
        var stadium = Enum.Parse<StadiumName>(options.Get("stadium", nameof(StadiumName.Outdoor_Jamaica)));
        var shares = new SortedDictionary<string, int>();
        var (balls, errors, hastes) = (0, new List<double>(), new List<float>());
        while (balls < count) balls += Watch(seed++, stadium, shares, errors, hastes);
        Console.WriteLine($"{balls} balls");
        // The shares are of all balls bowled, hit or not, and one ball can count in several lines,
        // so they don't add up to 100.
        foreach (var (what, times) in shares) Console.WriteLine(FormattableString.Invariant($"{times,6}  {100.0 * times / balls,5:0.0}%  {what}"));
        // The places picked below are ranks, so the lists must be sorted first: of 200 values
        // those at 10, 100 and 190 are shown.
        errors.Sort();
        hastes.Sort();
        if (hastes.Count > 0)
            Console.WriteLine(FormattableString.Invariant($"The ball came into the hands {hastes[hastes.Count / 20]:0.0} to {hastes[hastes.Count * 19 / 20]:0.0} times as fast as it had flown or rolled before, {hastes[hastes.Count / 2]:0.0} times in the middle."));
        if (errors.Count > 0)
            Console.WriteLine(FormattableString.Invariant($"The throw came {errors[errors.Count / 20]:0.00} to {errors[errors.Count * 19 / 20]:0.00} s after the moment that was foretold when the batters set off, {errors[errors.Count / 2]:0.00} s in the middle."));
    }

    private static int Watch(int seed, StadiumName stadium, SortedDictionary<string, int> shares, List<double> errors, List<float> hastes)
    {
        using var game = HeadlessHost.Start(seed);
        var play = PlayedMatch.Begin(seed, stadium);
        var (match, balls, isOver) = (play.Match, 0, false);
        double? foretold = null;
        var (spare, calls) = (0f, 0);
        play.Finished += _ => isOver = true;
        match.GamePlayStateChanged += (_, state) =>
        {
            // A forecast belongs to one ball, so the next delivery wipes it out.
            if (state == GamePlayState.eBowlerThrowBall) (foretold, calls) = (null, 0);
            // Overthrows and fumbles are left out, because they would measure the mishap and not
            // the forecast.
            if (state == GamePlayState.eFielderThrowBallReached && foretold is { } then && !match.Chase.mIsTrajectoryForOverThrow && !match.Chase.HasFumbled)
                errors.Add(match.Ball.mCurrentBallInFieldTime - then);
        };
        match.BallScored += () =>
        {
            balls++;
            var (chase, result) = (match.Chase, match.mScoreManager.currentBallResult);
            if (chase.fielderIndex < 0 || !match.Shot.CurrentBatsmanOutput.IsHit()) return;
            Count("hit into the field");
            if (result == BallResult.eCatchOut) Count("caught");
            // The first case that fits wins, so each ball gets exactly one ending; a boundary goes
            // before any catch that was tried.
            Count(KindOf(match) + (result.IsBoundary() ? ": boundary"
                : result == BallResult.eCatchOut ? ": caught"
                : chase.mCurrentCatchResult == CatchResult.eFailBecauseOfMissField ? ": dropped"
                : chase.IsCatchTried ? ": caught for nothing"
                : ": fell"));
            if (chase.mCurrentCatchResult == CatchResult.eFailBecauseOfMissField) Count("dropped");
            else if (chase.HasFumbled) Count(chase.HasMisfielded ? "fumbled" : "stopped first, and picked up after");
            // The sign is that of the last call that was measured: below zero the batters set off
            // with too little time.
            if (result == BallResult.eRunOut) Count(spare < 0 ? "run out, and it was to be seen" : "run out, though the run looked safe");
            if (result == BallResult.eRunOut && spare >= 0)
                Console.WriteLine(FormattableString.Invariant($"seed {seed}, {(match.IsBatting ? "player" : "computer")}, run {calls}: {spare:0.00} s to spare, {chase.mCurrentThrowBallEnd}, hit {chase.mIsDirectHit}, astray {chase.mIsTrajectoryForOverThrow}, back {match.Runs.Calls.Exists(static call => call.mRunOrCancleRunOrDive == -1)}"));
            if (calls > 1) Count("more than one run was called");
            if (chase.mIsTrajectoryForOverThrow) Count("overthrown");
            if (chase.mIsDirectHit) Count("direct hit, or stumps broken by who fielded it");
            if (match.Ball.mScoreBroadcastData.mCountThroughRunning > 0 && !result.IsBoundary()) Count("run");
        };
        var (at, free, led, since) = (match.BallPosition, 0f, 0f, 0.0);
        while (!isOver && Time.Now < 1500)
        {
            game.Advance();
            var moved = Time.Delta > 0 ? Vector3.Distance(at, match.BallPosition) : 0;
            at = match.BallPosition;
            // The speed is smoothed, with three tenths from the newest frame: 10 before and 20 now
            // give 13. Setting since in each of these frames leaves it at the last one before the
            // fielder has the ball in reach.
            if (match.mCurrentGamePlayState == GamePlayState.eBallInField)
                (free, led, since) = (float.Lerp(free, moved / MathF.Max(Time.Delta, 1e-4f), 0.3f), 0, Time.Now);
            else if (match.mCurrentGamePlayState == GamePlayState.eFielderReachedAtFieldPoint) led += moved;
            else if (led > 0)
            {
                // A way of 2 in 0.2 s is a speed of 10, and after a free speed of 5 that counts as
                // 2. Slow balls are left out, as a small divisor would blow up the ratio. Setting
                // led to 0 afterwards lets each approach count once.
                if (free > 3) hastes.Add(led / (float)(Time.Now - since) / free);
                led = 0;
            }
            // A call made before the fielder is decided isn't lost: calls stays behind, so the
            // next frames try again until it can be measured.
            if (match.Runs.Calls.Count == calls || match.Chase.mCurrentFieldingState != FieldingState.eFielderDecided) continue;
            calls = match.Runs.Calls.Count;
            (foretold, spare) = (match.Ball.mCurrentBallInFieldTime + match.mFielderManager.InHand.GetSecondsToStumps(), match.Runs.SecondsToSpare);
        }
        return balls;

        void Count(string what) => shares[what] = shares.GetValueOrDefault(what) + 1;
    }

    private static string KindOf(PhysicsSceneManager match)
    {
        var side = match.IsBatting ? "player" : "computer";
        var isHigh = match.ShotForce.mFinalVelocity.Y > 5;
        // Edges are told apart first, so an edge is never counted among the ordinary high or low
        // balls.
        if (match.Shot.CurrentBatsmanOutput.IsEdge())
            return $"{side}'s {(isHigh ? "high" : "low")} {match.Shot.CurrentBatsmanOutput} to a keeper {(match.mFielderManager.Keeper.GetWicketKeeperInitialPos().Z > -16 ? "at the stumps" : "far back")}";
        return isHigh ? $"{side}'s high ball" : $"{side}'s ball along the ground";
    }
}
