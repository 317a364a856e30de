/*
 * Measures how the time between balls is spent, by listening to the state changes of simulated
 * matches. Watch plays one match and adds its times to the kinds that Count owns, and Count starts
 * matches with rising seeds until enough balls are scored. Within a match the handlers work
 * together: BallScored names the ball, the next bowling selection closes its round, and the next
 * run-up books its times and clears the name. The frame loop meanwhile keeps the moment of the
 * last action.
 */
using Quorvale.Engine;
using Quorvale.Tests;

namespace Quorvale.Bench;

/// <summary>What a player waits for: how long each stretch of a ball takes, from the end of the action to the next run-up.</summary>
internal static class Pauses
{
    private sealed class Kind
    {
        public int Balls;
        /// <summary>
        /// Dead is the sum over all balls and becomes an average only when printed. Worst is the
        /// longest single wait.
        /// </summary>
        public double Dead, Worst;

        /// <summary>From the stroke, or the keeper's gloves, until the next ball comes when the player wants it.</summary>
        public List<double> Rounds { get; } = [];
        public Dictionary<GamePlayState, double> Seconds { get; } = [];
    }

    public static void Count(Options options)
    {
        var (count, seed) = (options.Get("count", 300), options.Get("seed", 1));
        var stadium = Enum.Parse<StadiumName>(options.Get("stadium", nameof(StadiumName.Outdoor_Jamaica)));
        var kinds = new SortedDictionary<string, Kind>();
        for (var balls = 0; balls < count;) balls += Watch(seed++, stadium, kinds);
        foreach (var (what, kind) in kinds)
        {
            // A kind can have balls but no rounds, and Average and Max throw on an empty list, so
            // DefaultIfEmpty puts in a zero.
            Console.WriteLine(FormattableString.Invariant($"{what}: {kind.Balls} balls, {kind.Dead / kind.Balls:0.0} s without action, at most {kind.Worst:0.0}; from stroke to next ball {kind.Rounds.DefaultIfEmpty().Average():0.0} s, at most {kind.Rounds.DefaultIfEmpty().Max():0.0}"));
            // States below 0.05 s a ball are left out, as they would mostly show as 0.0. The slice
            // drops the leading e of the state's name.
            Console.WriteLine("    " + string.Join(", ", kind.Seconds.OrderBy(static each => each.Key).Where(each => each.Value / kind.Balls >= 0.05)
                .Select(each => FormattableString.Invariant($"{each.Key.ToString()[1..]} {each.Value / kind.Balls:0.0}"))));
        }
    }

    private static int Watch(int seed, StadiumName stadium, SortedDictionary<string, Kind> kinds)
    {
        using var game = HeadlessHost.Start(seed);
        var play = PlayedMatch.Begin(seed, stadium);
        var (match, balls, isOver, name, hasThrown) = (play.Match, 0, false, "", false);
        var (entered, lastAction, stroke) = (0.0, 0.0, 0.0);
        Dictionary<GamePlayState, double> seconds = [];
        play.Finished += _ => isOver = true;
        match.GamePlayStateChanged += (left, state) =>
        {
            var now = Time.RealNow;
            // The time since the last change belongs to the state just left, and a state entered
            // several times adds up.
            seconds[left] = seconds.GetValueOrDefault(left) + now - entered;
            entered = now;
            if (state == GamePlayState.eBowlerThrowBall) hasThrown = false;
            if (state == GamePlayState.eFielderThrowBall) hasThrown = true;
            if (state == GamePlayState.eBowlerThrowBall) stroke = 0;
            // The pattern is tested as a whole before the stroke, so either state counts only
            // while none is set. A fielder who takes the ball after a hit doesn't move the start.
            if (state is GamePlayState.eExecuteShot or GamePlayState.eFielderFieldBall && stroke == 0) stroke = now;
            // Needs a scored ball and a known start: a stroke at 12.0 s and a selection at 19.5 s
            // make a round of 7.5 s.
            if (state == GamePlayState.eBowlingControlSelection && name != "" && stroke > 0)
            {
                if (!kinds.TryGetValue(name, out var round)) kinds[name] = round = new Kind();
                round.Rounds.Add(now - stroke);
                stroke = 0;
            }
            if (state != GamePlayState.eBowlerRunnerUp) return;
            // The name is empty before the first scored ball. The times until then are dropped
            // with the reset below.
            if (name != "")
            {
                if (!kinds.TryGetValue(name, out var kind)) kinds[name] = kind = new Kind();
                kind.Balls++;
                kind.Dead += now - lastAction;
                kind.Worst = Math.Max(kind.Worst, now - lastAction);
                foreach (var (each, time) in seconds) kind.Seconds[each] = kind.Seconds.GetValueOrDefault(each) + time;
            }
            (name, seconds) = ("", []);
        };
        match.BallScored += () =>
        {
            balls++;
            var result = match.mScoreManager.currentBallResult;
            // Runs from the result come first, then runs counted through running, and only then
            // the dots. A dot after a hit depends on whether a fielder has thrown since the bowler
            // did.
            name = (match.IsBatting ? "batting, " : "bowling, ") + (result > BallResult.eRun0 ? result.ToString()[1..]
                : match.Ball.mScoreBroadcastData.mCountThroughRunning is > 0 and var runs ? $"run {runs}"
                : match.Shot.CurrentBatsmanOutput.IsHit() ? hasThrown ? "dot, thrown back" : "dot, kept"
                : "dot, missed");
        };
        var before = match.BallPosition;
        while (!isOver && Time.RealNow < 1500)
        {
            game.Advance();
            // A hand at the stick doesn't let the bowler wait.
            if (match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection && Time.RealNow > entered + 0.5) match.RunUp.OnBatterIsReady();
            // More than 0.02 units in one frame counts as movement, but only between the two
            // throwing states. The range relies on the order of the enum's members.
            var isMoving = System.Numerics.Vector3.Distance(before, match.BallPosition) > 0.02f
                && match.mCurrentGamePlayState is >= GamePlayState.eBowlerThrowBall and <= GamePlayState.eFielderThrowBallReached;
            if (isMoving || match.mBatsmanManager.BetweenWickets.IsAnyBatsmanOutsideCrease()) lastAction = Time.RealNow;
            before = match.BallPosition;
        }
        return balls;
    }
}
