/*
 * Runs seeded matches without a screen and compares the moments of play with the clips that start
 * in the mixer. One test listens for the crowd after boundaries in a hall. The other notes events
 * and sound starts while a match advances step by step, then holds both lists against the table of
 * expected sounds. Seeds are tried until each kind of event in the table has occurred, or until
 * they run out.
 */
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>What one sees in a match is heard in the same moment, and once.</summary>
public sealed class HeardTests
{
    /// <summary>What happens, what must begin to sound, and within how many seconds. Slow motion stretches what follows a wicket.</summary>
    private static readonly (string What, string Sound, double Within)[] Expected =
    [
        ("pitched", "bounce", 0.05), ("thrown", "throw", 0.05), ("hit", "bat", 0.05), ("stumps", "stumps", 0.05), ("four", "crowd-four", 0.05), ("four", "sting-four", 0.5), ("six", "crowd-six", 0.05),
        ("six", "sting-six", 0.5), ("taken", "crowd-four", 0.05), ("taken", "sting-wicket", 1.5), ("lost", "crowd-groan", 0.05), ("lost", "sting-out", 1.5),
    ];

    /// <summary>A ball into the gallery counts at once, one off a board is a promise first.</summary>
    [Fact]
    public void The_crowd_of_a_hall_cheers_every_four_and_six()
    {
        using var game = HeadlessHost.Start(3);
        var match = PlayedMatch.Begin(3, StadiumName.Indoor_Kolkata).Match;
        match.Sounds = SoundManager.Instance;
        var (told, silent) = (0, new List<double>());
        match.BoundaryScored += _ =>
        {
            told++;
            var since = Time.Now;
            // The look at the mixer waits 0.2 s of game time, so the cheer may start shortly after
            // the event. The time of the boundary is kept so that a failure names it.
            match.After(0.2f, () =>
            {
                if (!Game.Service<SoundMixer>().Playing.Any(static source => source.Clip!.Name is "crowd-four" or "crowd-six")) silent.Add(since);
            });
        };
        Assert.True(game.AdvanceUntil(() => told >= 4, 600));
        // The fourth boundary ends the loop above before its own delayed check has run. These 0.5
        // s let that check finish; without them its silence would go unnoticed.
        game.Advance(0.5);
        Assert.Empty(silent);
    }

    [Fact]
    public void Whatever_is_seen_is_heard_at_once()
    {
        // These two outlive the single match: what one seed didn't show, a later one may, and
        // faults from all seeds are reported together.
        var (happened, faults) = (new HashSet<string>(), new List<string>());
        for (var seed = 2; seed <= 13 && !HasAll(); seed++)
        {
            using var game = HeadlessHost.Start(seed);
            BackendTables.Tell();
            // First he bowls, and then he loses his own wickets.
            var play = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBowlingTeam, Seed: seed));
            var match = play.Match;
            play.Object.Add<ScriptedPlayer>(player => (player.Match, player.Skill, player.Seed) = (match, Skill.Of("poor"), seed));
            match.Sounds = SoundManager.Instance;
            var (isOver, wasOut, moments, heard) = (false, false, new List<(string What, double At)>(), new List<(string Clip, double At)>());
            play.Finished += _ => isOver = true;
            match.BallPitched += () => Note("pitched");
            match.BallHit += how => { if (how <= BatsmanOutput.eInsideEdge) Note("hit"); };
            match.StumpsChanged += (_, how) => { if (how != AnimIdForStump.StumpEntryPoint) Note("stumps"); };
            match.GamePlayStateChanged += (_, state) => { if (state == GamePlayState.eFielderThrowBall) Note("thrown"); };
            match.BoundaryScored += result => Note(result == BallResult.eSix ? "six" : "four");
            var playing = new HashSet<SoundSource>();
            // Once everything has happened, the match runs 3 s longer, since the slowest sound has
            // 1.5 s to begin. The last moment exists by then: a seed starts only while something
            // is still lacking, so this match must have noted it.
            while (!isOver && Time.Now < 1500 && !(HasAll() && Time.Now > moments[^1].At + 3))
            {
                game.Advance();
                var now = Game.Service<SoundMixer>().Playing.ToHashSet();
                // A sound begins when its source is new in the mixer, or when a known source is
                // back within its first 0.02 s, as when it is played again.
                foreach (var source in now)
                    if (!playing.Contains(source) || source.Position < 0.02f) heard.Add((source.Clip!.Name, Time.Now));
                playing = now;
                var isOut = match.Ball.mCrowdBoundarySoundTrigger && match.mScoreManager.currentBallResult.IsOut();
                // Only the step from not out to out counts, otherwise one wicket would be noted on
                // each frame while it lasts. The side at bat decides whether it was lost or taken.
                if (isOut && !wasOut) Note(match.IsBatting ? "lost" : "taken");
                wasOut = isOut;
            }
            // A ball pitched at 12.00 needs a clip starting with "bounce" between 11.96 and 12.05.
            // The 0.04 s before the event allows for a sound noted slightly earlier than its
            // cause.
            foreach (var (what, at) in moments)
                foreach (var (_, sound, within) in Expected.Where(each => each.What == what))
                    if (!heard.Exists(each => each.Clip.StartsWith(sound, StringComparison.Ordinal) && each.At >= at - 0.04 && each.At <= at + within))
                        faults.Add(FormattableString.Invariant($"{seed}, {at:0.00} s: {what}, and no {sound}"));
            // The table only asks for at least one sound. Here none and two are both faults, so a
            // doubled bounce is caught as well.
            foreach (var (_, at) in moments.Where(static each => each.What == "pitched"))
                if (heard.Count(each => each.Clip.StartsWith("bounce", StringComparison.Ordinal) && Math.Abs(each.At - at) < 0.06) is var times and not 1)
                    faults.Add(FormattableString.Invariant($"{seed}, {at:0.00} s: the ball pitches {times} times"));

            void Note(string what)
            {
                happened.Add(what);
                moments.Add((what, Time.Now));
            }
        }
        bool HasAll() => Expected.All(each => happened.Contains(each.What));
        Assert.Empty(faults);
        // An event that never occurred can't produce a fault, so the test would pass without
        // having tried it. This names the kinds that no seed brought about.
        Assert.Equal([], Expected.Select(static each => each.What).Except(happened));
    }
}
