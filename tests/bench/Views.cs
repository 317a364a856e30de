/*
 * Plays one headless match for each seed and lets a set of watchers judge the main camera in each
 * frame. Watch advances the game, hands camera and match to each watcher's Look, and counts the
 * frames in which nothing is to be seen. The watchers are made anew for each match, but book what
 * they find in static Seen tables, which therefore add up over all matches and are printed at the
 * end. The fields seen and scored name the ball in each report, so they must be set before a match
 * is watched. Lengths are measured in Time.RealNow, while the places in the reports are given in
 * Time.Now.
 */
using System.Numerics;
using Quorvale.Engine;
using Quorvale.Tests;

namespace Quorvale.Bench;

/// <summary>
/// Looks through the match's camera in each frame, and tells when there is neither a ball nor anybody to be seen, when the picture
/// trembles, and where it is dull for long.
/// </summary>
internal static class Views
{
    /// <summary>
    /// The seed of the match being watched, and how many of its balls have been scored. The ball in
    /// play is therefore scored + 1.
    /// </summary>
    private static int seen, scored;
    /// <summary>
    /// For each result, batting and bowling apart, the first ball that had it; kept over all
    /// matches.
    /// </summary>
    private static readonly Dictionary<string, string> Moments = [];

    /// <summary>So ./play --scene OneBall shows it.</summary>
    private static string Ball => $"MATCH={seen} BALL={scored + 1}";

    /// <summary>
    /// What the reports call the picture. The moving camera goes by what its director follows,
    /// since its own name would be the same for each subject.
    /// </summary>
    private static string NameOf(PhysicsSceneManager match, Camera camera) => match.mTimelineManager.IsPlaying ? "film"
        : camera.Object.Name == "Moving camera" && match.uniCamGroundEvents is UniCamController director ? director.Subject
        : camera.Object.Name;

    /// <summary>
    /// The last line of Tell without time and positions; as long as it stays the same and there is
    /// no cut, nothing is printed.
    /// </summary>
    private static string told = "";
    private static readonly CutWatch cuts = new();

    /// <summary>How one ball is shown: a line for each new picture.</summary>
    private static void Tell(PhysicsSceneManager match, Camera camera)
    {
        var now =
            $"{match.mCurrentGamePlayState}, {NameOf(match, camera)}, {match.mScoreManager.currentBallResult}{(PictureWatch.IsDull(match, camera) ? ", dull" : "")}";
        // Asked before the early return, so the watcher gets each frame and not only those that
        // are printed.
        var isCut = cuts.IsCut(camera);
        if (now == told && !isCut) return;
        told = now;
        Console.WriteLine(FormattableString.Invariant($"{Time.RealNow,8:0.00} {(isCut ? "cut" : "   ")} {now}, striker {match.Striker.CurrentState}, ball at {match.BallPosition:0}; one sees {PictureWatch.Tell(match, camera)}"));
    }

    public static void Watch(Options options)
    {
        var (all, empty, least) = (0, 0, options.Get("least", 2));
        for (var match = 0; match < options.Get("count", 24); match++)
        {
            var seed = options.Get("seed", 1) + match;
            using var game = HeadlessHost.Start(seed);
            var play = PlayedMatch.Begin(seed, Enum.TryParse<StadiumName>(options.Get("stadium", ""), out var stadium) ? stadium : null);
            // Those in the stands belong to the picture.
            EnvironmentManager.Build(play.Match.Fixture.mCurrentStadiumName.ToString());
            var isOver = false;
            play.Finished += _ => isOver = true;
            (seen, scored) = (seed, 0);
            // This handler must be added before the one that fills Moments: handlers run in the
            // order in which they were added, so there scored already includes the ball that has
            // just ended.
            play.Match.BallScored += static () => scored++;
            // Frames in a row in which nothing was to be seen; zero means that no gap is open.
            var since = 0;
            var tremble = new Tremble();
            var dull = new Dull(options.Get("each", 0) > 0);
            // The Dull watchers differ only in their question and their patience. They share one
            // table, in which the kind at the start of the key keeps them apart.
            var unseen = new Dull(options.Get("each", 0) > 0, "four unseen", PictureWatch.IsFourUnseen);
            var unclear = new Dull(options.Get("each", 0) > 0, "chase unclear", PictureWatch.IsChaseUnclear, patience: 0.5f);
            var hidden = new Dull(options.Get("each", 0) > 0, "hidden by a batter", PictureWatch.IsChaserHidden, patience: 0.15f);
            var bare = new Dull(options.Get("each", 0) > 0, "before a bare board", PictureWatch.IsBeforeBareBoard, patience: 0.3f);
            var cut = new Dull(options.Get("each", 0) > 0, "head out of the picture", PictureWatch.IsChaserCut, patience: 0.12f);
            var missed = new Dull(options.Get("each", 0) > 0, "dive unseen", PictureWatch.IsDiveUnseen, patience: 0.08f);
            var ghost = new Dull(options.Get("each", 0) > 0, "a ghost", PictureWatch.IsGhostSeen, patience: 0);
            var walled = new Dull(options.Get("each", 0) > 0, "in the wall", PictureWatch.IsInWall, patience: 0.05f);
            var (still, hasty) = (new Still(options.Get("each", 0) > 0), new Hasty(options.Get("each", 0) > 0));
            // TryAdd keeps the first ball of its sort. After the first ball of a match scored is
            // 1, so it is written as BALL=1, without the + 1 that the ball in play needs.
            play.Match.BallScored += () => Moments.TryAdd($"{play.Match.mScoreManager.currentBallResult}, {(play.Match.IsBatting ? "batting" : "bowling")}",
                $"MATCH={seen} BALL={scored}");
            var dolls = new Dolls();
            var lasting = new Lasting(options.Get("each", 0) > 0);
            var began = "";
            // With ball=3 the match ends as soon as the third ball is scored, and Tell speaks only
            // while scored is 2, that is during the third ball. Without that option the match runs
            // to its end or to the time limit.
            while (!isOver && Time.Now < 1500 && !(options.Get("ball", 0) is > 0 and var only && scored >= only))
            {
                game.Advance();
                var state = play.Match.mCurrentGamePlayState;
                if (play.Match.mFielderManager.mCurrentBowler == null || play.Match.mBatsmanManager.mStrikerBatsman == null || Camera.Main is not { } camera)
                {
                    // Between two innings there is nobody to look at.
                    (dull, still) = (new Dull(options.Get("each", 0) > 0), new Still(options.Get("each", 0) > 0));
                    // Such a frame reaches no watcher and isn't counted in all, so the percentage
                    // at the end is of frames with a bowler, a striker and a camera.
                    continue;
                }
                all++;
                tremble.Look(camera, play.Match);
                dull.Look(camera, play.Match);
                unseen.Look(camera, play.Match);
                unclear.Look(camera, play.Match);
                hidden.Look(camera, play.Match);
                bare.Look(camera, play.Match);
                walled.Look(camera, play.Match);
                cut.Look(camera, play.Match);
                ghost.Look(camera, play.Match);
                missed.Look(camera, play.Match);
                still.Look(camera, play.Match);
                dolls.Look(camera, play.Match);
                if (options.Get("ball", 0) == scored + 1) Tell(play.Match, camera);
                hasty.Look(camera, play.Match);
                lasting.Look(camera, play.Match);
                if (PictureWatch.ShowsSomething(play.Match, camera))
                {
                    // The gap is reported when something comes into the picture again, and only if
                    // it was longer than least: with 2, a gap of three frames is the shortest to
                    // be told.
                    if (since > least) Console.WriteLine($"{since,5} frames: {began}, until {state}");
                    since = 0;
                    continue;
                }
                empty++;
                // Only the first frame of a gap is described; the later ones just count on.
                if (since++ == 0)
                    began =
                        FormattableString.Invariant($"{Ball}, {Time.Now:0.0} s, {state}, {(play.Match.IsBatting ? "batting" : "bowling")}, {(play.Match.mTimelineManager.IsPlaying ? "film" : camera.Object.Name)} at {camera.Position:0}, ball at {play.Match.BallPosition:0}");
            }
        }
        foreach (var (what, (count, first)) in Tremble.Seen.OrderByDescending(static each => each.Value.Count))
            Console.WriteLine($"{count,5} trembling frames: {what}, first in {first}");
        // The limit holds for all kinds of Dull together, so with the default of 12 a kind with
        // few seconds may not be listed; raise the option dull to see it.
        foreach (var (what, (seconds, times, longest, where)) in Dull.Seen.OrderByDescending(static each => each.Value.Seconds).Take(options.Get("dull", 12)))
            Console.WriteLine(FormattableString.Invariant($"{seconds:0.0} s in {times} stretches {what}; the longest, {longest:0.0} s, in {where}"));
        foreach (var (what, (seconds, times, longest, where)) in Still.Seen.OrderByDescending(static each => each.Value.Seconds).Take(options.Get("dull", 12)))
            Console.WriteLine(FormattableString.Invariant($"still for {seconds:0.0} s in {times} stretches: {what}; the longest, {longest:0.0} s, in {where}"));
        foreach (var (what, (seconds, times, longest, where)) in Dolls.Seen.OrderByDescending(static each => each.Value.Seconds).Take(options.Get("dull", 12)))
            Console.WriteLine(FormattableString.Invariant($"a doll for {seconds:0.0} s in {times} stretches: {what}; the longest, {longest:0.0} s, in {where}"));
        foreach (var (what, (count, first)) in Hasty.Seen.OrderByDescending(static each => each.Value.Count))
            Console.WriteLine($"{count,5} hasty cuts: {what}, first in {first}");
        foreach (var (what, (count, longest, where)) in Lasting.Seen.OrderByDescending(static each => each.Value.Count))
            Console.WriteLine(FormattableString.Invariant($"{count,5} long pictures: {what}; the longest, {longest:0.0} s, in {where}"));
        Console.WriteLine("first of each: " + string.Join(", ", Moments.OrderBy(static each => each.Key).Select(static each => $"{each.Key} {each.Value}")));
        Console.WriteLine($"{100.0 * empty / all:0.0} percent of {all} pictures are empty");
    }

    /// <summary>Two cuts so soon after each other that nobody has understood the picture between them. The stroke itself may cut as it likes.</summary>
    private sealed class Hasty(bool tellsEach)
    {
        /// <summary>
        /// Cuts at 10.0 s and 10.5 s are hasty, cuts at 10.0 s and 10.7 s aren't. Nothing is booked
        /// before the ball has been in the field for SecondsAtBat.
        /// </summary>
        private const float Shortest = 0.65f, SecondsAtBat = 0.3f;

        public static readonly Dictionary<string, (int Count, string First)> Seen = [];

        private readonly CutWatch cuts = new();
        /// <summary>
        /// Starts below zero, so the first cut always lies further than Shortest from the one
        /// before and isn't booked.
        /// </summary>
        private double last = -1;
        private string first = "", second = "";

        public void Look(Camera camera, PhysicsSceneManager match)
        {
            if (!cuts.IsCut(camera)) return;
            var (before, state) = (last, match.mCurrentGamePlayState);
            // Time and names move on with each cut, even with one that isn't booked, because the
            // next cut is measured from it. Afterwards first is the picture that was just left and
            // second the new one.
            last = Time.RealNow;
            (first, second) = (second, NameOf(match, camera));
            if (state < GamePlayState.eBallInField || match.mTimelineManager.IsPlaying
                || match.Ball.mCurrentBallInFieldTime < SecondsAtBat || last - before > Shortest)
                return;
            var what = $"{state}, {(match.IsBatting ? "batting" : "bowling")}, {first} to {second}";
            // The ball of the first case stays in the table; the default with the present ball is
            // taken only when the key is new.
            var (count, where) = Seen.GetValueOrDefault(what, (0, FormattableString.Invariant($"{Ball}, {Time.Now:0.00} s")));
            Seen[what] = (count + 1, where);
            if (tellsEach) Console.WriteLine(FormattableString.Invariant($"hasty cut after {last - before:0.00} s: {what}, {Ball}, {Time.Now:0.0} s"));
        }
    }

    /// <summary>While the ball is in the field one looks at the same for so long that one wants to know how the others do.</summary>
    private sealed class Lasting(bool tellsEach)
    {
        private const float Longest = 2.4f;

        public static readonly Dictionary<string, (int Count, double Longest, string Where)> Seen = [];

        private readonly CutWatch cuts = new();
        /// <summary>
        /// When the present picture began; zero means that none is being timed.
        /// </summary>
        private double since;
        private string what = "", where = "";

        public void Look(Camera camera, PhysicsSceneManager match)
        {
            var state = match.mCurrentGamePlayState;
            // Films are left out, and so is the first moment after the stroke.
            var isInField = state is >= GamePlayState.eBallInField and <= GamePlayState.eFielderThrowBallReached && !match.mTimelineManager.IsPlaying
                && match.Ball.mCurrentBallInFieldTime > 0.3f;
            // IsCut stands first so that it is asked in each frame, whether or not the ball is in
            // the field. A cut ends the old picture here, and the new one is timed from the next
            // frame on.
            if (!cuts.IsCut(camera) && isInField)
            {
                if (since == 0)
                    (since, what, where) = (Time.RealNow, $"{(match.IsBatting ? "batting" : "bowling")}, {NameOf(match, camera)}",
                        FormattableString.Invariant($"{Ball}, {Time.Now:0.0} s"));
                return;
            }
            // Reached on a cut or when the ball is no longer in the field. A picture that began at
            // 5.0 s and is cut at 8.0 s took 3.0 s and is booked; one that took 2.0 s is dropped.
            if (since > 0 && Time.RealNow - since is var took && took > Longest)
            {
                // For a new key this gives zeros and no place; as took is greater than zero, where
                // then fills the gap.
                var (count, longest, first) = Seen.GetValueOrDefault(what);
                Seen[what] = (count + 1, Math.Max(longest, took), took > longest ? where : first);
                if (tellsEach) Console.WriteLine(FormattableString.Invariant($"{took:0.0} s of {what}, {where}"));
            }
            since = 0;
        }
    }

    /// <summary>For longer than one bears it there are only dots and backs, or something else to complain of.</summary>
    private sealed class Dull(bool tellsEach, string kind = "dull", Func<PhysicsSceneManager, Camera, bool>? isSo = null, float patience = 0.5f)
    {
        /// <summary>
        /// Without a question of its own the watcher asks for dullness.
        /// </summary>
        private readonly Func<PhysicsSceneManager, Camera, bool> isSo = isSo ?? PictureWatch.IsDull;

        public static readonly Dictionary<string, (double Seconds, int Times, double Longest, string Where)> Seen = [];

        /// <summary>
        /// The start of the open stretch, or -1 while there is none.
        /// </summary>
        private double began = -1;
        private string what = "", where = "", seen = "";

        public void Look(Camera camera, PhysicsSceneManager match)
        {
            if (isSo(match, camera))
            {
                // The stretch keeps the description of its first frame: if state or camera change
                // while the complaint lasts, it stays one stretch under the first name.
                if (began >= 0) return;
                began = Time.RealNow;
                if (tellsEach) seen = PictureWatch.Tell(match, camera);
                what =
                    $"{kind}: {match.mCurrentGamePlayState}, {(match.IsBatting ? "batting" : "bowling")}, {NameOf(match, camera)}, {(match.mScoreManager.currentBallResult is var result && result.IsBoundary() ? "boundary" : match.Flight.mIsBallDirectToWk ? "missed" : "in the field")}";
                where = FormattableString.Invariant($"{Ball}, {Time.Now:0.0} s");
                return;
            }
            // Shorter stretches are forgotten. With a patience of 0, as for ghosts, any stretch
            // counts over which the clock has moved at all.
            if (began >= 0 && Time.RealNow - began > patience)
            {
                var (seconds, times, longest, first) = Seen.GetValueOrDefault(what);
                var took = Time.RealNow - began;
                // The table holds the sum, the number and the longest stretch, and the place
                // always belongs to the longest: after 0.8 s and 1.2 s it reads 2.0 s, 2 times,
                // 1.2 s, with the place of the second.
                Seen[what] = (seconds + took, times + 1, Math.Max(longest, took), took > longest ? where : first);
                if (tellsEach) Console.WriteLine(FormattableString.Invariant($"{took:0.0} s {what}, {where}; one saw {seen}"));
            }
            began = -1;
        }
    }

    /// <summary>
    /// For half a second nobody whom one can make out stirs hand, head, foot or bat more than somebody who breathes, and no ball flies: a photograph.
    /// </summary>
    private sealed class Still(bool tellsEach)
    {
        /// <summary>
        /// Seconds without a stir before the picture is booked.
        /// </summary>
        private const float Patience = 0.5f;

        /// <summary>Metres a second that a part of him goes in somebody who does something.</summary>
        private const float Stirs = 0.45f;

        private static readonly string[] Parts = ["Head", "Hold.L", "Hold.R", "Foot.L", "Foot.R", Bat];

        private const string Bat = "bat";

        public static readonly Dictionary<string, (double Seconds, int Times, double Longest, string Where)> Seen = [];

        /// <summary>
        /// Where each part of each figure was when he was last visible, to get its speed from one
        /// frame to the next.
        /// </summary>
        private readonly Dictionary<(Character, string), Vector3> places = [];
        private double began = -1;
        private string what = "", where = "", seen = "";

        public void Look(Camera camera, PhysicsSceneManager match)
        {
            var stirs = false;
            foreach (var who in PictureWatch.Visible(match, camera))
                foreach (var part in Parts)
                {
                    // Only batters have a bat to look at. For the others its place is always the
                    // same default, so it never counts as moved.
                    var (key, at) = ((who, part), part != Bat ? who.PlaceOf(part) : PictureWatch.IsBatter(match, who) ? who.GetBatEndPoint() : default);
                    // The limit is a speed, so it is scaled by the length of the frame: with 0.02
                    // s a part must go more than 9 mm. A part seen for the first time counts as
                    // stirring, as there is nothing to compare it with.
                    if (!places.TryGetValue(key, out var before) || Vector3.Distance(before, at) > Stirs * Time.Delta) stirs = true;
                    // Stored for all parts even when one has already stirred; leaving the loop
                    // early would leave old places behind and give false speeds in the next frame.
                    places[key] = at;
                }
            // While somebody chooses, everything waits for him.
            if (stirs || match.mCurrentGamePlayState is < GamePlayState.eBowlerThrowBall or GamePlayState.eTransiction
                || PictureWatch.IsBallSeen(match, camera) || PictureWatch.IsAtStands(match, camera))
            {
                // Whatever ends the stillness, be it a stir, a change of state, the ball or the
                // stands, closes the stretch, and it is booked only if it was long enough.
                if (began >= 0 && Time.RealNow - began > Patience)
                {
                    var (seconds, times, longest, first) = Seen.GetValueOrDefault(what);
                    var took = Time.RealNow - began;
                    Seen[what] = (seconds + took, times + 1, Math.Max(longest, took), took > longest ? where : first);
                    if (tellsEach) Console.WriteLine(FormattableString.Invariant($"still {took:0.0} s: {what}, {where}; one saw {seen}"));
                }
                began = -1;
            }
            else if (began < 0)
            {
                began = Time.RealNow;
                if (tellsEach) seen = PictureWatch.Tell(match, camera);
                // Fixed at the start, like the place, so a photograph that lasts through a change
                // of state is booked under the state in which it began.
                what =
                    $"{match.mCurrentGamePlayState}, {(match.IsBatting ? "batting" : "bowling")}, {NameOf(match, camera)}, {match.mScoreManager.currentBallResult}";
                where = FormattableString.Invariant($"{Ball}, {Time.Now:0.0} s");
            }
        }
    }

    /// <summary>Somebody whom one sees from near does nothing for a while, though others may be busy beside him.</summary>
    private sealed class Dolls
    {
        /// <summary>
        /// Near is the distance from the camera in metres up to which somebody is judged, and Stirs
        /// the speed in metres a second above which he is busy.
        /// </summary>
        private const float Patience = 0.5f, Near = 9, Stirs = 0.5f;

        private static readonly string[] Parts = ["Head", "Hold.L", "Hold.R"];

        public static readonly Dictionary<string, (double Seconds, int Times, double Longest, string Where)> Seen = [];

        private readonly Dictionary<(Character, string), Vector3> places = [];
        /// <summary>
        /// One open stretch for each figure, so several can be dolls at the same time and each is
        /// timed for himself.
        /// </summary>
        private readonly Dictionary<Character, (double Began, string What, string Where)> still = [];

        public void Look(Camera camera, PhysicsSceneManager match)
        {
            var isWatched = match.mCurrentGamePlayState is > GamePlayState.eExecuteShot and < GamePlayState.eTransiction;
            HashSet<Character> dolls = [];
            foreach (var who in PictureWatch.Visible(match, camera))
            {
                // Outside the play after the stroke, or far away, he counts as busy from the
                // start. His places are still noted below, so the speeds are right when he comes
                // to be judged.
                var stirs = !isWatched || Vector3.Distance(who.RootPosition, camera.Position) > Near;
                foreach (var part in Parts)
                {
                    var at = who.PlaceOf(part);
                    stirs |= !places.TryGetValue((who, part), out var before) || Vector3.Distance(at, before) > Stirs * Time.Delta;
                    places[(who, part)] = at;
                }
                if (stirs) continue;
                dolls.Add(who);
                // The start is kept while he stays a doll; writing it anew in each frame would
                // never let the time grow.
                if (!still.ContainsKey(who))
                    still[who] = (Time.RealNow, $"{match.mCurrentGamePlayState}, {NameOf(match, camera)}, {who.CurrentState}{(who.HasEnded ? " ended" : "")}",
                        FormattableString.Invariant($"{Ball}, {Time.Now:0.0} s"));
            }
            // Goes over a copy, because entries are removed on the way. A stretch ends when its
            // figure moves, leaves the picture, gets too far away or the play is over.
            foreach (var (who, (began, what, where)) in still.ToArray())
            {
                if (dolls.Contains(who)) continue;
                still.Remove(who);
                var took = Time.RealNow - began;
                if (took < Patience) continue;
                var (seconds, times, longest, first) = Seen.GetValueOrDefault(what);
                Seen[what] = (seconds + took, times + 1, Math.Max(longest, took), took > longest ? where : first);
            }
        }
    }

    /// <summary>
    /// A picture that goes to one side, back and to the first side again within a few frames. One turn back alone is a swing that comes to its end.
    /// </summary>
    private sealed class Tremble
    {
        /// <summary>Degrees in a frame: less than that nobody sees, more is a cut.</summary>
        private const float Least = 0.35f, Cut = 8;

        public static readonly Dictionary<string, (int Count, string First)> Seen = [];

        /// <summary>So many frames after a turn back the next one makes it a tremble.</summary>
        private const int Soon = 6;

        /// <summary>
        /// The camera of the last frame, or null when the next frame has nothing to be compared
        /// with.
        /// </summary>
        private Camera? last;
        /// <summary>
        /// Begins at Soon, so the first turn back of a match is never taken for a tremble.
        /// </summary>
        private int sinceTurnedBack = Soon;
        /// <summary>
        /// The angles of the last frame and how far it had turned from the one before.
        /// </summary>
        private Vector3 euler, turned;

        public void Look(Camera camera, PhysicsSceneManager match)
        {
            var now = camera.Object.Euler;
            // A hard hit shakes the picture on purpose.
            if (camera.Object.Name == "Match camera" && match.Ball.mCurrentBallInFieldTime < 0.3f) (last, turned) = (null, default);
            // Only pitching and turning to the side are watched; the roll stays zero.
            var turn = new Vector3(Angles.Between(euler.X, now.X), Angles.Between(euler.Y, now.Y), 0);
            // Another camera or a jump of more than Cut degrees is a new picture and not a
            // movement, so it counts as no turn at all.
            if (camera != last || turn.Length() > Cut) turn = default;
            sinceTurnedBack++;
            // Turns of 1, -1 and 1 degree in three frames give two turns back. The first only sets
            // the counter to 0; at the second it is 1, less than Soon, and one tremble is counted.
            // With six frames between the two it would be 6 and no longer count.
            if (Swings(turn.X, turned.X) || Swings(turn.Y, turned.Y))
            {
                var isTremble = sinceTurnedBack < Soon;
                sinceTurnedBack = 0;
                if (isTremble) Count(camera, match);
            }
            (last, euler, turned) = (camera, now, turn);
        }

        private void Count(Camera camera, PhysicsSceneManager match)
        {
            var what = $"{match.mCurrentGamePlayState}, {(match.IsBatting ? "batting" : "bowling")}, {NameOf(match, camera)}";
            var (count, first) = Seen.GetValueOrDefault(what, (0, FormattableString.Invariant($"{Ball}, {Time.Now:0.00} s")));
            Seen[what] = (count + 1, first);
        }

        /// <summary>
        /// A negative product means opposite directions. Both turns must be visible by themselves,
        /// so 1 and -0.2 degrees are no swing.
        /// </summary>
        private static bool Swings(float one, float other) => one * other < 0 && MathF.Abs(one) > Least && MathF.Abs(other) > Least;
    }
}
