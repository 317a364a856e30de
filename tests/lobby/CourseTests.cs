/*
 * Runs the batting and bowling lessons on a headless game and checks that pupils get to the end.
 * Play builds a batting course, sets up a Pupil with random mischief or chosen faults, and
 * advances until the match reaches bowling; it returns the steps that were seen and leaves those
 * of the course in a field. The bowling tests and those for the keyboard build their lesson
 * directly, and the latter choose keys at each poll from the caption on the screen. Two tests
 * stand apart: one times the help film, one checks a table of fault codes.
 */
using System.Numerics;
using Quorvale.Engine;
using Quorvale.Scenes;
using static Quorvale.BattingTutorialController.BattingTutorialStep;

namespace Quorvale.Tests;

/// <summary>The lessons with the bat, played through on the field.</summary>
public sealed class CourseTests : IDisposable
{
    private readonly Game game = HeadlessHost.Start();
    /// <summary>
    /// Made after the game and disposed before it; Play demands that it is empty at the end of a
    /// course.
    /// </summary>
    private readonly Complaints complaints = new();

    /// <summary>
    /// Filled by Play while the course runs, so it has to be read after Play; before that it is
    /// empty.
    /// </summary>
    private HashSet<BattingTutorialController.BattingTutorialStep> all = [];

    public void Dispose()
    {
        complaints.Dispose();
        game.Dispose();
    }

    /// <summary>
    /// No mischief and no faults: the pupil has 200 seconds, and no step with "Failed" in its name
    /// may turn up on the way.
    /// </summary>
    [Theory]
    [InlineData("0")]
    [InlineData("1")]
    [InlineData("2")]
    [InlineData("swipe")]
    public void Whoever_does_as_he_is_told_learns_to_bat_at_once(string course)
    {
        var seen = Play(course, null, 200);
        Assert.DoesNotContain(seen, static step => step.ToString().Contains("Failed", StringComparison.Ordinal));
    }

    /// <summary>
    /// Somebody lets go too early, pulls the scope away, swipes at nothing or falls asleep: every step goes on
    /// from there, and he learns it all the same.
    /// </summary>
    [Theory]
    [InlineData("0", 1)]
    [InlineData("0", 2)]
    [InlineData("1", 3)]
    [InlineData("1", 4)]
    [InlineData("2", 5)]
    [InlineData("swipe", 6)]
    [InlineData("swipe", 7)]
    public void Whoever_does_it_wrong_learns_it_later(string course, int seed) => Play(course, new Random(seed), 900);

    /// <summary>In every step he does all that can be done wrong there: each leads on, and no step of a course is out of his reach.</summary>
    [Theory]
    [InlineData("0")]
    [InlineData("1")]
    [InlineData("2")]
    [InlineData("swipe")]
    public void Every_fault_in_every_step_leads_on(string course)
    {
        var seen = Play(course, null, 1500, Pupil.EveryFault);
        // Who has failed so often has a scope that finds the ball: his hits are never weak.
        if (seen.Contains(eShowAutoAimLockFeaturePopup)) all.ExceptWith([ePracticPlayFailedWithLoftShotHitWithLowPowerNew, eShowCrosshairPowerAssist]);
        // Steps seen beyond those of the course do no harm; the message names those that were
        // missed.
        Assert.True(all.IsSubsetOf(seen), $"Nothing leads to {string.Join(", ", all.Except(seen))}");
    }

    [Fact]
    public void Whoever_hits_weakly_is_told_why_and_goes_on()
    {
        // With this one fault the three steps must all turn up. They come back as a set, so their
        // order is not checked.
        var seen = Play("1", null, 400, [CourseMoment.WeakHit]);
        Assert.True(seen.IsSupersetOf([ePracticPlayFailedWithLoftShotHitWithLowPowerNew, eShowCrosshairPowerAssist, ePracticPlaySusscessWithLoftShotNew]),
            string.Join(" ", seen));
    }

    [Fact]
    public void A_film_that_helps_is_seen_twice_and_after_that_once_for_each_time_that_one_asks()
    {
        // The wait for HELP covers two showings at first and one after each press: 2 + 1 + 1 = 4.
        // So the second wait takes about half as long as the first, and the third as long as the
        // second.
        var shown = 0;
        _ = new InGameMiniVideo(new Canvas("help"), static stage => new StrokeFilm(stage, isSwipe: false), () => shown++, static () => { });
        var seconds = new List<double>();
        for (var i = 0; i < 3; i++)
        {
            var begins = Time.RealNow;
            Assert.True(game.AdvanceUntil(() => game.Reaches("HELP"), 30));
            seconds.Add(Time.RealNow - begins);
            game.Press("HELP");
        }
        Assert.Equal(4, shown);
        Assert.InRange(seconds[1] / seconds[0], 0.4, 0.6);
        Assert.InRange(seconds[2] / seconds[1], 0.95, 1.05);
    }

    /// <summary>
    /// The first three rows differ only in the output and get three different codes, while part and
    /// lesson stay 9 and 2, since PartOf is given the step alone.
    /// </summary>
    [Theory]
    [InlineData(eFailedReleaseToPlayShot, BatsmanOutput.eLateMiss, false, true, "107_1005", 9, 2)]
    [InlineData(eFailedReleaseToPlayShot, BatsmanOutput.eNoShotPlayed, false, true, "107_1001", 9, 2)]
    [InlineData(eFailedReleaseToPlayShot, BatsmanOutput.ePerfectShot, false, true, "-1", 9, 2)]
    [InlineData(eBattingTutorialPracticPlaySuccess, BatsmanOutput.eGoodShot, true, true, "101_1001", 11, 3)]
    [InlineData(eFailedReleaseBeforeBallThrow, BatsmanOutput.eNoShotPlayed, false, false, "106", 9, 2)]
    [InlineData(ePracticPlaySusscessWithLoftShotSwipeControl, BatsmanOutput.eGoodShot, false, true, "-1", 14, 5)]
    public void What_a_pupil_did_wrong_is_written_down(BattingTutorialController.BattingTutorialStep step, BatsmanOutput output, bool isOff,
        bool usedScope, string fault, int part, int lesson) =>
        Assert.Equal((fault, (part, lesson)), (TutorialAnalytics_V2.GetErrorCode((int)step, output, isOff, usedScope), TutorialAnalytics_V2.PartOf((int)step)));

    /// <summary>The last picture is the bowler's: he stands before it, and stays.</summary>
    [Fact]
    public void Whoever_has_learnt_to_bowl_sees_his_bowler_in_the_end()
    {
        new FirstBowlingLesson().Build();
        var pupil = Game.Service<Pupil>();
        pupil.IsListening = true;
        Assert.True(game.AdvanceUntil(() => Game.First<FirstMatchPopup>() != null, 200), string.Join("\n", pupil.Heard.TakeLast(9)));
        pupil.IsListening = false;
        var bowler = PhysicsSceneManager.Instance!.CurrentBowler;
        var trace = new List<string>();
        // Eight rounds of half a second make four seconds, after which he must still stand there.
        // The trace is kept for the message alone; the places on the way are not checked.
        for (var i = 0; i < 8; i++)
        {
            trace.Add($"{bowler.RootPosition} {bowler.Object.Parent?.Name}");
            game.Advance(0.5f);
        }
        Assert.True(Vector3.Distance(bowler.RootPosition, new Vector3(0, 0, 4)) < 0.5f, string.Join("\n", trace));
    }

    /// <summary>The other mouse button pulls the ball from anywhere, but not before there is one.</summary>
    [Fact]
    public void Nobody_bowls_before_he_has_placed_his_marker()
    {
        new FirstBowlingLesson().Build();
        // Clicks the explanations away until the blinking target for the marker is there, the
        // moment at which a pull would come too early.
        Assert.True(game.AdvanceUntil(() =>
        {
            if (game.Reaches("tap to continue")) game.Press("tap to continue");
            return Game.First<ColorBlinker>() != null;
        }, 60));
        game.Advance(1);
        // One finger pulls from height 500 down to 300 and lets go, one frame for each phase. The
        // list is cleared each time so that a frame holds a single touch, and the id stays 1 so
        // that the three belong together.
        foreach (var (height, phase) in new[] { (500, TouchPhase.Began), (300, TouchPhase.Moved), (300, TouchPhase.Ended) })
        {
            game.Host.Touches.Clear();
            game.Host.Touches.Add(new Touch(1, Game.Service<Canvases>().ToWindow(new Vector2(960, height)), phase));
            game.Advance();
        }
        Assert.Equal(GamePlayState.eBowlingControlSelection, PhysicsSceneManager.Instance!.mCurrentGamePlayState);
    }

    /// <summary>He has no mouse: arrows bring the marker to its place, Space pulls the ball, F calls the ability.</summary>
    [Fact]
    public void Who_has_only_keys_learns_to_bowl_too()
    {
        new FirstBowlingLesson().Build();
        var (host, heard, space) = (game.Host, new List<string>(), 0d);
        Assert.True(game.AdvanceUntil(() =>
        {
            // Held keys are chosen afresh at each poll; without this an arrow would go on pushing
            // the marker past its target.
            host.KeysHeld.Clear();
            var said = Game.All<DialougHolderV2>().Select(static each => each.Caption).FirstOrDefault(static text => text.Length > 0) ?? "";
            if (said.Length > 0 && heard.LastOrDefault() != said) heard.Add(said);
            if (game.Reaches("tap to continue")) host.KeysPressed.Add(Key.Enter);
            else if (said.Contains("ACTIVATE ABILITY")) host.KeysPressed.Add(Key.F);
            else if (Game.First<ColorBlinker>() is { } target)
            {
                // Place is flat, so its Y becomes Z on the field. Both points are turned into
                // canvas coordinates, because the arrows are chosen by what the camera shows.
                var (at, camera) = (PhysicsSceneManager.Instance!.Trajectory.P3, Camera.Main!);
                var off = camera.ToCanvas(at with { X = target.Place.X, Z = target.Place.Y }) - camera.ToCanvas(at);
                // Height comes first, then the side, each until it is within 12. With an offset of
                // (40, 30) Up is held until the height fits, and then Right.
                if (MathF.Abs(off.Y) > 12) host.KeysHeld.Add(off.Y > 0 ? Key.Up : Key.Down);
                else if (MathF.Abs(off.X) > 12) host.KeysHeld.Add(off.X > 0 ? Key.Right : Key.Left);
            }
            else if (said.Contains("SPACE") && (space += Time.Delta) % 1.4 < 0.9 && (host.KeysHeld.Add(Key.Space), space % 1.4 < 0.05).Item2)
                host.KeysPressed.Add(Key.Space);
            return Game.First<FirstMatchPopup>() != null;
        }, 200), string.Join("\n", heard.TakeLast(9)));
        // Reaching the end is not enough: the lesson must also have spoken of the arrows.
        Assert.Contains(heard, static line => line.Contains("ARROWS"));
    }

    /// <summary>Space holds the scope, which then finds the ball, also one that only lies there; to let go hits, and swings where others swipe.</summary>
    [Theory]
    [InlineData("0")]
    [InlineData("swipe")]
    public void Who_has_only_keys_learns_to_bat_too(string course)
    {
        const double toRead = 0.5;
        new FirstLesson { Course = course }.Build();
        var (host, match, said, saidAt) = (game.Host, PhysicsSceneManager.Instance!, "", 0d);
        Assert.True(game.AdvanceUntil(() =>
        {
            // Pressed keys and A last for one poll, while Space stays held from poll to poll until
            // a caption asks to let go.
            host.KeysPressed.Clear();
            host.KeysHeld.Remove(Key.A);
            var now = Game.All<DialougHolderV2>().Select(static each => each.Caption).FirstOrDefault(static text => text.Length > 0) ?? "";
            if (now != said) (said, saidAt) = (now, Time.RealNow);
            // The order matters. NOW is answered after 0.2 seconds and so stands before the wait
            // of 0.5 for reading. The captions that ask to let go stand before the last branch,
            // which would take Space again for any text. There Add is true only if Space was not
            // held yet, so a long hold is pressed once.
            if (game.Reaches("tap to continue")) host.KeysPressed.Add(Key.Enter);
            else if (said.Contains("NOW", StringComparison.Ordinal) && Time.RealNow > saidAt + 0.2) host.KeysHeld.Remove(Key.Space);
            else if (Time.RealNow < saidAt + toRead) return match.IsBowling;
            else if (said.Contains("LOFT FOR", StringComparison.Ordinal)) host.KeysPressed.Add(Key.Shift);
            else if (said.Contains("LEG SIDE", StringComparison.Ordinal) && said.Contains("SET", StringComparison.Ordinal)) host.KeysHeld.Add(Key.A);
            else if (said.Contains("RELEASE SPACE", StringComparison.Ordinal) || said.Contains("LET GO TO", StringComparison.Ordinal)) host.KeysHeld.Remove(Key.Space);
            else if (said.Length > 0 && host.KeysHeld.Add(Key.Space)) host.KeysPressed.Add(Key.Space);
            return match.IsBowling;
        }, 250), $"He is left with: {said}");
    }

    /// <summary>
    /// Plays one batting course to its end and returns a copy of the steps seen. A mischief ends at
    /// half of the longest time, so with 900 the pupil behaves from 450 seconds on and has the rest
    /// to finish. Passing any list of faults also sets EnhancedTutorial to 2.
    /// </summary>
    private HashSet<BattingTutorialController.BattingTutorialStep> Play(string course, Random? mischief, double longest,
        IReadOnlyList<CourseMoment>? faults = null)
    {
        new FirstLesson { Course = course }.Build();
        // Weak hits have steps of their own.
        if (faults != null) RemoteConfigService.Instance.RemoteConfigData.EnhancedTutorial = 2;
        var pupil = Game.Service<Pupil>();
        (pupil.IsListening, pupil.Mischief, pupil.Faults) = (true, mischief, faults ?? []);
        IReadOnlySet<BattingTutorialController.BattingTutorialStep> seen = new HashSet<BattingTutorialController.BattingTutorialStep>();
        var ends = game.AdvanceUntil(() =>
        {
            // The last sets are kept when there is no controller to ask, so the result does not
            // depend on its outliving the course.
            if (Game.First<BattingTutorialController>() is { } lessons) (seen, all) = (lessons.Known, lessons.StepsOfCourse());
            // Even the worst comes to his senses.
            if (Time.RealNow > longest / 2) pupil.Mischief = null;
            return PhysicsSceneManager.Instance!.IsBowling;
        }, longest);
        Assert.True(ends,
            $"It never ends, in {Game.First<BattingTutorialController>()?.mCurrentBattingTutorialStep} and {PhysicsSceneManager.Instance!.mCurrentGamePlayState}:\n{string.Join("\n", pupil.Heard.TakeLast(9))}");
        // A course that ends but has left a complaint fails too.
        Assert.Empty(complaints);
        TestContext.Current.TestOutputHelper?.WriteLine($"{Time.RealNow:0} s, {seen.Count} steps: {string.Join(" ", seen.Select(static step => (int)step).Order())}");
        return [.. seen];
    }
}
