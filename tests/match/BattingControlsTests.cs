/*
 * Plays balls in a headless match with a simulated mouse, with fingers or with keys, and checks
 * strokes, steps, runs, abilities and the hints on the screen. Begin starts a match with the
 * player at the bat and waits until the ball is being chosen; AimAndHit then takes the scope
 * stick, keeps the scope on the red dot and lets go in the timing window asked for. Where a test
 * needs one certain moment, it passes the state change to the controls itself. The ball comes
 * towards falling Z, so a window opens at its X and closes at its smaller Y.
 */
using System.Numerics;
using System.Text.Json;
using Quorvale.Analytics;
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>A hand on the mouse plays real balls: hold the yellow stick, bring the scope over the ball, let go in time.</summary>
public sealed class BattingControlsTests : IDisposable
{
    /// <summary>
    /// A new instance is made for each test case, so no match, held key or finger is left over from
    /// another one.
    /// </summary>
    private readonly Game game = HeadlessHost.Start();
    private readonly Hand hand;

    /// <summary>
    /// One instance field cannot be used to initialise another, so the hand gets its game here.
    /// </summary>
    public BattingControlsTests() => hand = new Hand(game);

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(BatsmanHitTiming.ePerfectTiming, true)]
    [InlineData(BatsmanHitTiming.eEarlyTiming, false)]
    public void A_ball_is_hit_by_aiming_and_letting_go_in_time(BatsmanHitTiming when, bool connects)
    {
        var match = Begin();
        AimAndHit(match, when);
        Assert.Equal(when, match.StrokeTiming.currentHitTiming);
        Assert.Equal(connects, match.Shot.CurrentBatsmanOutput.IsHit());
        // Good timing must be worth something as well: without turning his shot he gets more than
        // 70 percent of the force.
        if (connects) Assert.True(match.ShotSearch.ShotForcePercentage > 70, $"{match.ShotSearch.ShotForcePercentage}");
    }

    /// <summary>Between walls the board says what a hit is worth: whoever has not learnt to turn his shot must not aim at a 1 all evening.</summary>
    [Theory]
    [InlineData(StadiumName.Indoor_Kolkata)]
    [InlineData(StadiumName.Indoor_HongKong)]
    public void A_newcomer_who_only_times_the_ball_hits_a_board_that_pays(StadiumName hall)
    {
        var match = Begin(hall, played: 2);
        Assert.True(game.AdvanceUntil(static () => Game.All<AimedBoard>().Any(), 5), "Nothing says what the stroke may bring.");
        game.Advance();
        // The sign is read before the stroke, since it is the promise against which the result is
        // checked.
        var sign = Game.All<AimedBoard>().Single().Worth;
        AimAndHit(match, BatsmanHitTiming.ePerfectTiming);
        // The result stays eNone until the ball has met its first wall.
        Assert.True(game.AdvanceUntil(() => match.mScoreManager.mFirstWallHitResult != BallResult.eNone, 10), "It comes to no board.");
        Assert.True(match.mScoreManager.mFirstWallHitResult.IsBoundary(), match.mScoreManager.mFirstWallHitResult.ToString());
        // A shot near the border of two boards may meet either, so both that the sign named are
        // right.
        Assert.Contains(match.mScoreManager.mFirstWallHitResult, new[] { sign.Left, sign.Right });
    }

    /// <summary>It stands in the field, and the map hangs before that.</summary>
    [Fact]
    public void Wherever_he_aims_the_sign_of_a_board_is_read_beside_the_map()
    {
        var match = Begin(StadiumName.Indoor_Kolkata, played: 9);
        game.Advance(1);
        var (sign, map, farthest) = (Game.All<AimedBoard>().Single().Object, Game.All<MinimapView>().Single(), 0f);
        // D stays down until the bowler throws, so the aim and the sign with it turn through many
        // directions.
        game.Host.KeysHeld.Add(Key.D);
        while (match.mCurrentGamePlayState < GamePlayState.eBowlerThrowBall)
        {
            game.Advance();
            // The right edge of the sign in canvas units: half the board's width at its scale,
            // taken to the right as the camera sees it.
            var (eye, half) = (Camera.Main!, sign.GetBelow<Board>()!.Size.X / 2 * sign.LocalScale.X);
            farthest = MathF.Max(farthest, eye.ToCanvas(sign.Position + eye.Object.Right * half).X);
        }
        // Half a width from its middle is the left edge of the map, which the sign must not pass.
        // The lower limit, half a width further out, makes sure that the sign came near it at all.
        Assert.InRange(farthest, map.Middle.X - map.Width, map.Middle.X - map.Width / 2);
    }

    /// <summary>Whoever drags a stick where it would stand wants one, also when he has pointed with his mouse before.</summary>
    [Fact]
    public void Sticks_that_have_gone_come_back_to_the_hand_that_drags_them()
    {
        var match = Begin(played: 9);
        game.Advance(1);
        // A drag out in the field counts as pointing with a mouse, and the sticks go.
        hand.Drag(new Vector2(1100, 400), new Vector2(1150, 400), letGo: true);
        var stick = Hand.Find("direction");
        // This drag begins where the stick would stand. It is not let go, because the stick has to
        // be seen while it is held; 100 units to the left are 270 degrees.
        hand.Drag(stick.Middle, stick.Middle + new Vector2(-100, 0), letGo: false);
        Assert.Equal(1, stick.Opacity);
        Assert.Equal(270, match.BattingController!.GetFinalDirectionAngle(false), 1f);
    }

    /// <summary>The keys that turn a shot show by themselves what they do. That must not decide where his own shot goes.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Whoever_does_not_wait_for_the_end_of_a_hint_plays_where_he_wants(bool turns)
    {
        var match = Begin(played: 2);
        float Aim() => match.BattingController!.GetFinalDirectionAngle(false);
        // How far the aim is from the one that the game chose for this ball; at first only the
        // hint moves it.
        float Off() => Angles.Between(match.mBatsmanManager.Gaps.DefaultShotAngle, Aim());
        Assert.True(game.AdvanceUntil(() => Off() > 15, 5), "Nothing is shown.");
        // Either he turns his shot while the hint still does so, or he takes hold in the field
        // without turning.
        if (turns) game.Host.KeysHeld.Add(Key.D);
        else hand.Point(new Vector2(1200, 560), TouchPhase.Began);
        game.Advance(0.3);
        game.Host.KeysHeld.Clear();
        // Two seconds later the aim must still be this one, or the hint has gone on beneath his
        // hand. Whoever turned keeps his turn; whoever only took hold has the game's own aim back,
        // not the one where the hint happened to be.
        var chosen = Aim();
        game.Advance(2);
        Assert.Equal(chosen, Aim());
        Assert.Equal(turns, Off() > 15);
    }

    /// <summary>It leaps when it has found the ball, and turns when he lifts his shot: that is only to be seen.</summary>
    [Fact]
    public void A_scope_that_leaps_makes_no_stroke_harder()
    {
        var match = Begin(played: 9);
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlerThrowBall
            && Hand.Find("dot").IsActive && match.BallPosition.Z < 2, 30));
        // Time stands still for the ball from here on, so a change of force could only come from
        // the leap of the scope.
        match.UpdateGameTime(0);
        // The red ball still comes to its place.
        game.Advance(1);
        var (dot, forces, scales) = (Hand.Find("dot"), new HashSet<float>(), new HashSet<float>());
        // He takes hold 30 units beside the dot, so the scope meets the ball, but not in its
        // middle.
        hand.Point(dot.Middle + new Vector2(30, 0), TouchPhase.Began);
        for (var i = 0; i < 20; i++)
        {
            game.Advance();
            // Rounded, because tiny differences of the calculation do not matter. The set keeps
            // each value once: more than five scales show the leap, and one force shows that it
            // costs nothing.
            forces.Add(MathF.Round(match.BattingController!.GetFinalHorizontalForce()));
            scales.Add(Hand.Find("scope").Scale);
        }
        Assert.True(scales.Count > 5, "It does not leap.");
        Assert.Single(forces);
    }

    /// <summary>A new key is introduced, he reads on, and the bowler waits for him: each of them has something to show.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void A_newcomer_is_shown_one_hand_at_a_time(int played)
    {
        var (match, most) = (Begin(played: played), 0);
        while (match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection)
        {
            game.Advance(0.1);
            // Looks ten times a second and keeps the highest count. As exactly 1 is asked for, a
            // match that shows no hand at all fails as well.
            most = Math.Max(most, Game.All<HandAnimTutorial>().Count(static each => each.IsActive));
        }
        Assert.Equal(1, most);
    }

    /// <summary>Who has held nothing is shown where to, until the ball comes; then he reads what he could have done.</summary>
    [Fact]
    public void Who_presses_nothing_is_told_what_to_press_and_sees_the_ball()
    {
        var (match, hands) = (Begin(played: 1), new List<bool>());
        var line = match.mGamePlayUIController.inGameFeedBackPanel;
        for (var balls = 0; balls < 2; balls++)
        {
            Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlerRunnerUp, 60));
            // Looked at in the run-up, when a hand may still show where to press; once the ball is
            // in the air, none may be left.
            hands.Add(Game.All<HandAnimTutorial>().Any(static each => each.IsActive));
            Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlerThrowBall, 10));
            game.Advance(0.1);
            Assert.DoesNotContain(Game.All<HandAnimTutorial>(), static each => each.IsActive);
            Assert.True(game.AdvanceUntil(() => line is { IsActive: true, Words: "SCOPE NOT ACTIVATED" }, 5));
            Assert.Contains(line.Children.OfType<Label>(), static label => label.Text.Contains("Hold the mouse button", StringComparison.Ordinal));
        }
        // Only the second ball has to show a hand; what the first one showed is noted, but not
        // judged.
        Assert.True(hands[1], "Nothing was shown.");
    }

    /// <summary>The game's records tell what the hand did, in the order in which it was done.</summary>
    [Fact]
    public void A_ball_is_written_down_with_what_the_batter_did()
    {
        var match = Begin();
        var isScored = false;
        match.BallScored += () => isScored = true;
        AimAndHit(match, BatsmanHitTiming.ePerfectTiming);
        // The row is written when the ball is over, so the test waits for the score and then a
        // little longer.
        Assert.True(game.AdvanceUntil(() => isScored, 60));
        game.Advance(0.1);
        // Rows of several tables wait here as JSON texts; Single also makes sure that this ball
        // was written down once, not twice.
        var row = CustomAnalyticsService.Instance.Pending.Select(static each => JsonDocument.Parse(each).RootElement)
            .Single(static each => each.GetProperty("tb_name").GetString() == "ball_information_within_match");
        // The columns in the order in which things happen: he holds, the bowler lets go, the dot
        // comes, he lets go, the dot vanishes.
        string[] way = ["holding_cross_hair_time", "bowler_ball_release_time", "red_dot_appreance_time", "cross_hair_release_time", "red_dot_disapper_time"];
        var times = way.Select(column => row.GetProperty(column).GetString()!).ToArray();
        Assert.DoesNotContain("-1", times);
        // Sorting must change nothing. The times are compared as text, character by character,
        // which gives their order only as long as they are written in one fixed form.
        Assert.Equal(times.Order(StringComparer.Ordinal), times);
        Assert.Equal((1, -1), (row.GetProperty("holding_cross_hair").GetInt32(), row.GetProperty("is_field_changed").GetInt32()));
    }

    /// <summary>A touch takes hints away, but whoever plays by keys touches nothing, and may hold his before he was told to.</summary>
    [Fact]
    public void What_a_newcomer_is_told_of_his_hand_never_lies_over_the_ball_that_he_has_hit()
    {
        var match = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBattingTeam)).Match;
        match.Fixture.GetCurrentMatchCount = 1;
        // Looks for hints that begin with "Hold ", which by now he must no longer need.
        bool IsTold() => VanishTextPopUp.Instance.Object.Children.OfType<VanishingPopupItem>()
            .Any(static hint => hint.IsActive && hint.Caption.StartsWith("Hold ", StringComparison.Ordinal));
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 30));
        // Space goes down before the bowler runs, earlier than any hint could ask for it.
        game.Host.KeysHeld.Add(Key.Space);
        // At -8 the ball is just before the batter, who stands at about -12, so letting go now is
        // a stroke.
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlerThrowBall && match.BallPosition.Z < -8, 30));
        game.Host.KeysHeld.Remove(Key.Space);
        // Long enough for a hint that was still waiting for its turn to come up.
        game.Advance(1.5);
        Assert.False(IsTold());
    }

    /// <summary>Whoever lets go on green is told that he was in time: the green stretch stays where it was shown.</summary>
    [Fact]
    public void The_moment_that_was_shown_is_the_one_that_is_judged()
    {
        var match = Begin();
        match.Fixture.GetCurrentMatchCount = 9;
        var (shown, moved) = (Vector2.Zero, new List<float>());
        // Runs when the stroke is calculated, and notes how far the start of the green stretch has
        // moved since it was last shown.
        match.GamePlayStateChanged += (_, state) =>
        {
            if (state != GamePlayState.eCalculateShotData) return;
            moved.Add(MathF.Abs(match.StrokeTiming.GetTimingRange(BatsmanHitTiming.ePerfectTiming).X - shown.X));
        };
        Game.Service<KeyPlayer>().Match = match;
        while (moved.Count < 6 && !match.Fixture.mFirstInningOver && Time.Now < 300)
        {
            // Read before the game advances: if the stroke falls in that step, shown still holds
            // what the player saw in the frame before.
            if (match.mCurrentGamePlayState == GamePlayState.eBowlerThrowBall) shown = match.StrokeTiming.GetTimingRange(BatsmanHitTiming.ePerfectTiming);
            game.Advance();
        }
        Assert.True(moved.Count > 3, $"Only {moved.Count} balls were hit.");
        // A single ball in the row may be off by more than 0.3; more than one would mean that the
        // bar misleads him.
        Assert.True(moved.Count(static metres => metres > 0.3f) <= 1, string.Join(", ", moved));
    }

    /// <summary>Nobody lets go in the same moment in which he reads that he shall.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void Who_lets_go_as_soon_as_he_has_read_that_he_shall_is_in_time(int played)
    {
        var match = Begin();
        match.Fixture.GetCurrentMatchCount = played;
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlerRunnerUp, 30));
        var finger = new Vector2(1200, 560);
        hand.Point(finger, TouchPhase.Began);
        var (scope, dot, read) = (Hand.Find("scope"), Hand.Find("dot"), 0f);
        while (read < 0.2f && match.mCurrentGamePlayState <= GamePlayState.eBowlerThrowBall)
        {
            // While there is a dot the scope goes onto it in one step; before that the finger
            // stays where it is, but the call still lets time pass.
            hand.Point(finger += dot.IsActive ? dot.Middle - scope.Middle : default, TouchPhase.Moved);
            // Adds up how long the words have been on the screen. It counts real time, since a
            // reader does not get faster or slower with the game. The loop ends after 0.2 seconds,
            // or when the ball is over.
            if (Game.All<Label>().Any(static label => label is { IsActive: true, Text: "RELEASE NOW" })) read += Time.RealDelta;
        }
        hand.Point(finger, TouchPhase.Ended);
        Assert.Equal(BatsmanHitTiming.ePerfectTiming, match.StrokeTiming.currentHitTiming);
    }

    /// <summary>The ring around the red ball is the clock of somebody who has never seen a timing bar: who lets go when it has closed hits perfectly.</summary>
    [Fact]
    public void Who_lets_go_when_the_ring_has_closed_on_the_ball_is_in_time()
    {
        var match = Begin();
        match.Fixture.GetCurrentMatchCount = 1;
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlerRunnerUp, 30));
        var finger = new Vector2(1200, 560);
        hand.Point(finger, TouchPhase.Began);
        var (scope, dot, ring) = (Hand.Find("scope"), Hand.Find("dot"), (ClosingRing)Hand.Find("closing ring"));
        var (widest, hasGrown) = (0f, false);
        // The ring has closed when its share has come down to 1. The state is asked too, so that a
        // ring that never closes ends the loop and fails below.
        while (match.mCurrentGamePlayState <= GamePlayState.eBowlerThrowBall && !(ring.IsActive && ring.Share <= 1))
        {
            var before = ring.Share;
            hand.Point(finger += dot.IsActive ? dot.Middle - scope.Middle : default, TouchPhase.Moved);
            if (!ring.IsActive) continue;
            // The first share that is seen has nothing to be compared with, so growing counts only
            // once widest has a value.
            hasGrown |= widest > 0 && ring.Share > before;
            widest = MathF.Max(widest, ring.Share);
        }
        Assert.True(ring.IsNow, "It has not turned green.");
        // It must begin at more than twice its final size and only get smaller, or nobody could
        // read the moment from it.
        Assert.True(widest > 2 && !hasGrown, $"It does not close evenly, from {widest}.");
        Assert.True(Vector2.Distance(ring.Middle, dot.Middle) < 1, "It lies beside the ball.");
        hand.Point(finger, TouchPhase.Ended);
        Assert.Equal(BatsmanHitTiming.ePerfectTiming, match.StrokeTiming.currentHitTiming);
    }

    /// <summary>Time must never stay slow, whatever comes between: nor run on below a question that was asked in that blink.</summary>
    [Fact]
    public void A_good_stroke_holds_time_for_a_blink_only()
    {
        var match = Begin();
        match.Run(match.MatchCameras.HoldForImpact(weight: 1));
        // Nearly still, but not quite: 0 is kept for a match that is held.
        Assert.True(Time.Scale is > 0 and < 0.2f);
        game.Advance(0.2);
        // The slow stretch is over after 0.2 seconds of the host's time, although hardly any game
        // time has passed.
        Assert.Equal(1, Time.Scale);
        match.Run(match.MatchCameras.HoldForImpact(weight: 1));
        // A question comes while the stroke still holds time. When that blink ends, the scale must
        // not go back to 1 by itself; only letting go of the match may do that.
        match.Hold(this, true);
        game.Advance(0.2);
        Assert.Equal(0, Time.Scale);
        match.Hold(this, false);
        Assert.Equal(1, Time.Scale);
    }

    /// <summary>Whoever swipes says only in the end where it goes: what is green before is green for every side.</summary>
    [Fact]
    public void A_swipe_is_judged_by_what_was_shown_wherever_it_goes()
    {
        // The match takes over the way of batting when it starts, so this has to come before
        // Begin.
        RemoteConfigService.Instance.RemoteConfigData.BattingControllerType = nameof(BattingControlType.SwipeToHit);
        var match = Begin();
        match.Fixture.GetCurrentMatchCount = 9;
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlerThrowBall && match.BallPosition.Z < 3, 30));
        var (shown, sides) = (Green(), 0);
        // X lies above Y, so this is the length of the green stretch; if it were tiny, the
        // comparison below would prove little.
        Assert.True(shown.X - shown.Y > 1, $"Hardly anything is green: {shown}.");
        // Tries 18 directions, from 5 to 345 degrees, on the same ball.
        for (var way = 5; way < 360; way += 20)
        {
            match.ShotSearch.CalculateBattingShotDataV2(way, 100, false);
            // In this direction no clean point of the stroke meets the ball, so there is no
            // perfect moment to compare.
            if (match.ShotSearch.mPerfectDataIndex is < 0 or >= BattingShotData.CleanPoints) continue;
            match.StrokeTiming.UpdateTimingBasedOnBatBallConnectionPose();
            sides++;
            // The window that is judged may be longer than the one shown, but not shorter at
            // either end, apart from 0.01 for rounding. So whatever was green on the screen is
            // perfect, wherever he swipes.
            Assert.True(Green() is var judged && judged.X > shown.X - 0.01f && judged.Y < shown.Y + 0.01f,
                $"{way} degrees: {judged} was judged, {shown} was shown.");
        }
        Assert.True(sides > 8, $"Only {sides} ways to hit it.");

        Vector2 Green() => match.StrokeTiming.GetTimingRange(BatsmanHitTiming.ePerfectTiming);
    }

    [Fact]
    public void Who_comes_down_the_pitch_still_hits_and_must_go_back_first_to_come_again()
    {
        var match = Begin();
        match.Fixture.GetCurrentMatchCount = 9;
        var (stepOut, stepIn) = ((RoundKey)Hand.Find("FORWARD"), (RoundKey)Hand.Find("BACK"));
        Assert.True(game.AdvanceUntil(() => stepOut.IsActive, 5));
        game.Advance(0.5);
        stepOut.Click();
        game.Advance(0.8);
        // His place is at -12.1, and a larger Z is nearer to the bowler; above -11.8 he has
        // clearly left it.
        Assert.True(match.mBatsmanManager.GetStrikerBatsmanPos.Z > -11.8f, "He stands before his line.");
        // Down the pitch only the way back is offered, so he cannot step out twice.
        Assert.Equal((false, true), (stepOut.IsActive, stepIn.IsActive));
        AimAndHit(match, BatsmanHitTiming.ePerfectTiming);
        Assert.True(match.Shot.CurrentBatsmanOutput.IsHit(), match.Shot.CurrentBatsmanOutput.ToString());
    }

    [Fact]
    public void Who_still_steps_when_he_hits_plays_from_where_he_stands()
    {
        var match = Begin();
        match.Fixture.GetCurrentMatchCount = 9;
        game.Host.KeysHeld.Add(Key.Space);
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlerThrowBall && match.BallPosition.Z < 4, 30));
        // The step begins while Space is still down, so that he is on his way when he lets go.
        game.Host.KeysHeld.Add(Key.E);
        bool IsInTime() => match.StrokeTiming.GetTimingRange(BatsmanHitTiming.ePerfectTiming) is var window
            && match.BallPosition.Z <= (window.X + window.Y) / 2;
        Assert.True(game.AdvanceUntil(IsInTime, 5));
        game.Host.KeysHeld.Remove(Key.Space);
        game.Advance();
        // Taken one frame after the stroke began. Half a second later he must stand on the same
        // spot: the stroke breaks the step off, or the bat would swing away from where the ball
        // was judged.
        var feet = match.mBatsmanManager.GetStrikerBatsmanPos;
        game.Advance(0.5);
        Assert.True(match.Shot.CurrentBatsmanOutput.IsHit(), match.Shot.CurrentBatsmanOutput.ToString());
        Assert.Equal(feet, match.mBatsmanManager.GetStrikerBatsmanPos);
    }

    [Fact]
    public void An_ability_called_in_the_middle_of_a_step_leaves_him_his_feet()
    {
        var match = Begin();
        match.Fixture.GetCurrentMatchCount = 9;
        // The ability is made ready by hand, since nobody has scored for it.
        match.Innings.mRunCountToTriggerBattingAbility = 99;
        match.Innings.isBattingAbilityActive = true;
        game.Advance(1);
        ((RoundKey)Hand.Find("FORWARD")).Click();
        // A step is given 0.8 seconds in these tests, so after 0.1 he is still in the middle of it
        // when the ability comes.
        game.Advance(0.1);
        match.AbilityUse.OnClickBattingAbilityBtn();
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 20));
        game.Advance(0.5);
        var back = (RoundKey)Hand.Find("BACK");
        Assert.True(back is { IsActive: true, IsEnabled: true }, "He stands before his line, and cannot go back.");
        back.Click();
        game.Advance(0.8);
        // After the way back he must be on his own line again, to a hundredth. A step that the
        // ability had left half done would show here.
        Assert.Equal(-12.1f, match.mBatsmanManager.GetStrikerBatsmanPos.Z, 0.01f);
    }

    [Fact]
    public void Whoever_runs_runs_on_when_the_throw_goes_astray()
    {
        var match = Begin();
        AimAndHit(match, BatsmanHitTiming.ePerfectTiming);
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBallInField, 5));
        var run = Game.All<RoundKey>().Single(static key => key.Name == "RUN");
        run.Click();
        game.Advance(0.5);
        Assert.False(run.IsEnabled);
        // The fielder has to go after the ball once more while the batters are between the
        // wickets. The state is then told to the controls again, as it would be in play, which
        // must not wake the key for a run.
        match.Ball.ChaseAgain();
        match.BattingController!.UpdateAfterGamePlayStateChange(GamePlayState.eBallInField);
        Assert.False(run.IsEnabled, "He could call for a run that they are making already.");
    }

    /// <summary>He has called his batters back, and strikes the key when the first of them is home.</summary>
    [Fact]
    public void A_dive_that_comes_too_late_keeps_nobody_from_his_next_run()
    {
        var match = Begin();
        AimAndHit(match, BatsmanHitTiming.ePerfectTiming);
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBallInField, 5));
        var (batters, keys) = (match.mBatsmanManager.BetweenWickets, Game.All<Row>().Single(static row => row.Name == "run keys"));
        Press("RUN");
        game.Advance(0.5);
        Press("BACK");
        // Called back, the batters are on their way home, and only then can they dive.
        Assert.True(game.AdvanceUntil(() => Key("DIVE").IsEnabled, 3));
        // The striker is home, while the other may still be running: the dive comes too late for
        // one of them.
        Assert.True(game.AdvanceUntil(() => !match.mBatsmanManager.mStrikerBatsman!.IsRunning, 2));
        Press("DIVE");
        Assert.True(game.AdvanceUntil(() => !batters.IsAnyBatsmanOutsideCrease(), 2));
        game.Advance(0.3);
        // The key for the dive must have gone and the one for a run be back. The press that
        // follows shows that it really works and does not merely look so.
        Assert.Equal((false, true), (Key("DIVE").IsActive, Key("RUN").IsEnabled));
        Press("RUN");
        Assert.True(batters.IsAnyBatsmanOutsideCrease());

        // Looked up by name within their row at each call, so the state is the present one.
        RoundKey Key(string name) => (RoundKey)keys.FindBelow(name)!;
        void Press(string name) => Key(name).Click();
    }

    /// <summary>Who hits in time does without the bar; it comes back when he has missed twice, and stays.</summary>
    [Fact]
    public void The_bar_of_timing_comes_back_to_who_loses_the_beat()
    {
        RemoteConfigService.Instance.InitialiseServices();
        // Many strokes in time, and the mark that the bar has left: the match starts without it.
        Preferences.Set("StrokesInTime", 90);
        Preferences.Set("TimingBarLeft", 1);
        var match = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBattingTeam)).Match;
        match.Fixture.GetCurrentMatchCount = 9;
        var seen = new List<bool>();
        // Notes at each run-up whether the bar is there, so one entry stands for one ball.
        match.GamePlayStateChanged += (_, state) => { if (state == GamePlayState.eBowlerRunnerUp) seen.Add(Hand.Find("timing").IsActive); };
        // He plays nothing on the first two balls, which count as missed, so the bar is there at
        // the third.
        Assert.True(game.AdvanceUntil(() => seen.Count == 3, 200));
        // The third bowler is running already, and this ball is hit well. The bar must still be
        // there for the fourth and fifth: one good stroke does not send it away again.
        AimAndHit(match, BatsmanHitTiming.ePerfectTiming);
        Assert.True(game.AdvanceUntil(() => seen.Count == 5, 200));
        Assert.Equal([false, false, true, true, true], seen);
    }

    /// <summary>His first hall shows him enough that is new: the bar, which he can do without on grass, doesn't go there.</summary>
    [Fact]
    public void Between_walls_the_bar_of_timing_takes_no_leave()
    {
        RemoteConfigService.Instance.InitialiseServices();
        // The same practice that lets him do without the bar outdoors; here it must show on both
        // balls.
        Preferences.Set("StrokesInTime", 90);
        var match = Begin(StadiumName.Indoor_Kolkata, played: 9);
        var seen = new List<bool>();
        match.GamePlayStateChanged += (_, state) => { if (state == GamePlayState.eBowlerRunnerUp) seen.Add(Hand.Find("timing").IsActive); };
        Assert.True(game.AdvanceUntil(() => seen.Count == 2, 100));
        Assert.Equal([true, true], seen);
    }

    /// <summary>The key of a charged ability stands beside the sticks until the bowler runs; afterwards the ball is played as ever.</summary>
    [Fact]
    public void A_charged_ability_can_be_taken_while_the_bowler_thinks()
    {
        var match = Begin();
        match.Innings.mRunCountToTriggerBattingAbility = 99;
        var balls = 0;
        match.BallScored += () => balls++;
        // The first ball goes by unplayed. The key is looked for when the next one is being
        // chosen, and gets 0.6 seconds to come in.
        Assert.True(game.AdvanceUntil(() => balls == 1 && match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 60));
        game.Advance(0.6);
        Assert.True(Hand.Find("ability key").IsActive);
        game.Press(Key.F);
        Assert.True(match.Ball.isBattingAbilityTriggered);
        // The film of the ability runs in between, and the ball is then chosen as before.
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 20));
        AimAndHit(match, BatsmanHitTiming.ePerfectTiming);
        Assert.True(match.Shot.CurrentBatsmanOutput.IsHit(), match.Shot.CurrentBatsmanOutput.ToString());
        Assert.False(Hand.Find("ability key").IsActive);
    }

    /// <summary>The film of his ability comes between: he still stands down the pitch, and from there he only goes back.</summary>
    [Fact]
    public void Who_stands_down_the_pitch_is_offered_the_way_back_and_nothing_else()
    {
        var match = Begin(played: 20);
        match.Innings.mRunCountToTriggerBattingAbility = 99;
        game.Advance(1);
        // W takes him down the pitch, and F calls the ability while he stands there.
        game.Press(Key.W);
        game.Advance(0.7);
        game.Press(Key.F);
        // First the match has to leave this state, then come back to it. With the second wait
        // alone the test would go on before the film had begun.
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState != GamePlayState.eBowlingControlSelection, 3));
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 30));
        game.Advance(1);
        Assert.Equal((true, true, false), (match.Footwork.mIsStrikerOutOfCrease, Hand.Find("BACK").IsActive, Hand.Find("FORWARD").IsActive));
    }

    [Fact]
    public void A_swipe_hits_in_its_direction()
    {
        RemoteConfigService.Instance.RemoteConfigData.BattingControllerType = nameof(BattingControlType.SwipeToHit);
        var match = Begin();
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlerThrowBall && Hand.Find("dot").IsActive, 30));
        var (stick, scope, dot) = (Hand.Find("scope stick"), Hand.Find("scope"), Hand.Find("dot"));
        var finger = stick.Middle;
        hand.Point(finger, TouchPhase.Began);
        // Eight steps, each of half the distance, leave less than a hundredth of it if the dot
        // stands still.
        for (var i = 0; i < 8; i++) hand.Point(finger += (dot.Middle - scope.Middle) * 0.5f, TouchPhase.Moved);
        hand.Point(finger, TouchPhase.Ended);
        // Letting go of the scope is no stroke for somebody who swipes, so the ball must still be
        // on its way.
        Assert.Equal(GamePlayState.eBowlerThrowBall, match.mCurrentGamePlayState);
        var window = match.StrokeTiming.GetTimingRange(BatsmanHitTiming.ePerfectTiming);
        // Waits until the ball enters the perfect window, because the swipe itself decides the
        // moment.
        Assert.True(game.AdvanceUntil(() => match.BallPosition.Z <= window.X, 5));
        hand.Point(new Vector2(500, 600), TouchPhase.Began);
        // The finger travels 80 units to the right in two steps, so the shot should go to about 90
        // degrees; 50 to 120 leaves room for how the swipe is read.
        hand.Point(new Vector2(510, 600), TouchPhase.Moved);
        hand.Point(new Vector2(580, 600), TouchPhase.Moved);
        Assert.Equal(BatsmanHitTiming.ePerfectTiming, match.StrokeTiming.currentHitTiming);
        Assert.True(match.Shot.CurrentBatsmanOutput.IsHit(), match.Shot.CurrentBatsmanOutput.ToString());
        Assert.InRange(match.BattingController!.GetFinalDirectionAngle(false), 50, 120);
    }

    [Fact]
    public void A_computer_bowls_as_soon_as_the_batter_holds_his_stick_and_an_early_click_costs_nothing()
    {
        var match = Begin();
        var stick = Hand.Find("scope stick");
        Assert.True(game.AdvanceUntil(() => stick.IsActive, 2));
        game.Advance(0.4);
        hand.Point(stick.Middle, TouchPhase.Began);
        // A tenth of a second is a click and not a hold: the bowler must not run for it, and must
        // not take it as lost either.
        game.Advance(0.1);
        hand.Point(stick.Middle, TouchPhase.Ended);
        game.Advance(0.5);
        Assert.Equal(GamePlayState.eBowlingControlSelection, match.mCurrentGamePlayState);
        hand.Point(stick.Middle, TouchPhase.Began);
        // A hold, on the other hand, sets him off within half a second.
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlerRunnerUp, 0.5), "He was kept waiting.");
        hand.Point(stick.Middle, TouchPhase.Ended);
        AimAndHit(match, BatsmanHitTiming.ePerfectTiming);
        Assert.True(match.Shot.CurrentBatsmanOutput.IsHit(), match.Shot.CurrentBatsmanOutput.ToString());
    }

    [Fact]
    public void Who_presses_before_the_stick_is_there_holds_it_when_it_comes()
    {
        var match = Begin();
        var (stick, scope) = (Hand.Find("scope stick"), Hand.Find("scope"));
        Assert.False(stick.IsActive, "It is there already.");
        var units = Game.Service<Canvases>().Units;
        // The place where the stick will stand, 222 units in from the right and from the other
        // edge, reckoned from the size of the canvas because there is no stick to ask yet.
        var finger = new Vector2(units.X - 222, 222);
        hand.Point(finger, TouchPhase.Began);
        Assert.True(game.AdvanceUntil(() => ((Joystick)stick).IsHeld, 0.9), "His press is lost.");
        // The stick comes up under the finger that has been waiting for it.
        Assert.True(Vector2.Distance(finger, stick.Middle) < 5, $"{stick.Middle}");
        var before = scope.Middle;
        hand.Point(finger + new Vector2(-40, 0), TouchPhase.Moved);
        // It is not only drawn as held: 40 units to the left take the scope along by more than 10.
        Assert.True(scope.Middle.X < before.X - 10, "It does not follow him.");
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlerRunnerUp, 1), "The bowler waits for him.");
        hand.Point(finger, TouchPhase.Ended);
        Assert.False(((Joystick)stick).IsHeld);
    }

    [Fact]
    public void Who_took_the_stick_before_the_ball_began_holds_it_for_that_ball()
    {
        _ = Begin();
        var (stick, controls) = (Hand.Find("scope stick"), Game.All<BattingControllerOptionC>().Single());
        Assert.True(game.AdvanceUntil(() => stick.IsActive, 2));
        game.Advance(0.4);
        hand.Point(stick.Middle, TouchPhase.Began);
        // A new ball begins while the finger is still down. That clears the hold, and the same
        // finger has to count again as soon as the ball is being chosen, without a second press.
        controls.UpdateAfterGamePlayStateChange(GamePlayState.eBallLoopInitiate);
        Assert.False(controls.Hand.HasTaken);
        controls.UpdateAfterGamePlayStateChange(GamePlayState.eBowlingControlSelection);
        Assert.True(game.AdvanceUntil(() => controls.Hand.HasTaken, 1), "His hold does not count.");
    }

    /// <summary>It comes under the finger. Who still held the mouse when the last ball was over must find it where it belongs.</summary>
    [Fact]
    public void The_stick_is_in_its_place_when_the_next_ball_comes()
    {
        _ = Begin();
        var (stick, controls) = (Hand.Find("scope stick"), Game.All<BattingControllerOptionC>().Single());
        Assert.True(game.AdvanceUntil(() => stick.IsActive, 2));
        game.Advance(0.4);
        // Pressing 300 units away from its place brings the stick there, which is the displacement
        // that must not last.
        var (rest, finger) = (stick.Middle, stick.Middle + new Vector2(-300, 100));
        hand.Point(finger, TouchPhase.Began);
        Assert.True(Vector2.Distance(finger, stick.Middle) < 5);
        controls.UpdateAfterGamePlayStateChange(GamePlayState.eBallLoopInitiate);
        game.Advance(0.1);
        // He lets go between the balls, when the controls do not listen as usual; the stick still
        // has to go home and be free.
        hand.Point(finger, TouchPhase.Ended);
        controls.UpdateAfterGamePlayStateChange(GamePlayState.eBowlingControlSelection);
        game.Advance(1);
        Assert.True(Vector2.Distance(rest, stick.Middle) < 5, $"{stick.Middle}");
        Assert.False(((Joystick)stick).IsHeld);
    }

    /// <summary>On a screen that one touches, each hand has its stick.</summary>
    [Fact]
    public void Both_sticks_can_be_held_at_once()
    {
        var match = Begin();
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlerThrowBall && Hand.Find("dot").IsActive, 30));
        var (aim, stick, scope) = (Hand.Find("direction"), Hand.Find("scope stick"), Hand.Find("scope"));
        var host = (HeadlessHost)game.Host;
        // Hand leads one finger only, so these touches go straight to the host with an id. They
        // are seen at the next Advance.
        void Touch(Vector2 at, TouchPhase phase, int id) => host.Point(Game.Service<Canvases>().ToWindow(at), phase, id);
        var rest = stick.Middle;
        Touch(aim.Middle, TouchPhase.Began, 1);
        Touch(rest, TouchPhase.Began, 0);
        game.Advance();
        var before = scope.Middle;
        // Both fingers move in one frame and in opposite directions, so a mix-up of the two would
        // show at once: the aim goes to 270 degrees, the scope to the right.
        Touch(aim.Middle + new Vector2(-90, 0), TouchPhase.Moved, 1);
        Touch(rest + new Vector2(30, 0), TouchPhase.Moved, 0);
        game.Advance();
        Assert.Equal(270, match.BattingController!.GetFinalDirectionAngle(false), 1f);
        Assert.True(scope.Middle.X > before.X + 10, "The scope does not follow its hand.");
        // Lifting the finger of the direction must not hit; only the one on the scope does.
        Touch(aim.Middle, TouchPhase.Ended, 1);
        game.Advance();
        Assert.False(match.ShotRecord.myBattingDataUpdated, "The wrong hand has hit.");
        Touch(rest, TouchPhase.Ended, 0);
        game.Advance();
        Assert.True(match.ShotRecord.myBattingDataUpdated);
    }

    /// <summary>Both stay for a moment, so that one sees why; over the falling stumps they would mean nothing.</summary>
    [Fact]
    public void Scope_and_ball_that_have_missed_each_other_go_with_the_picture()
    {
        const float pastBat = -10.5f;
        BackendTables.Tell();
        var match = Begin(played: 12);
        var (controls, scope, isSeen) = (Game.All<BattingControllerOptionC>().Single(), Hand.Find("scope"), false);
        // Not each ball that he misses hits the stumps, so balls are bowled until one does. If
        // none comes within 60 seconds, the first wait fails.
        while (!isSeen)
        {
            Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlerRunnerUp, 60), "He is never bowled.");
            Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlerThrowBall && Hand.Find("dot").IsActive, 10));
            // Well beside the place where the stick is taken, so that the scope does not meet the
            // ball by accident.
            var beside = Hand.Find("scope stick").Middle + new Vector2(80, -40);
            hand.Point(Hand.Find("scope stick").Middle, TouchPhase.Began);
            while (match.BallPosition.Z > pastBat && match.mCurrentGamePlayState == GamePlayState.eBowlerThrowBall) hand.Point(beside, TouchPhase.Moved);
            hand.Point(beside, TouchPhase.Ended);
            var picture = Camera.Main;
            // Only a ball that was missed with the scope still on the screen, and that bowls him
            // within 0.2 seconds, tests anything; otherwise the next one is tried.
            isSeen = controls.HasMissed && scope.IsActive && game.AdvanceUntil(() => match.mScoreManager.currentBallResult == BallResult.eBoldOut, 0.2);
            if (!isSeen) continue;
            // The camera that was in use when he let go is no longer the main one, so the picture
            // has changed; one frame later the scope must be gone.
            Assert.True(game.AdvanceUntil(() => Camera.Main != picture, 0.2));
            game.Advance();
            Assert.False(scope.IsActive, "The scope lies over the stumps.");
        }
    }

    [Fact]
    public void The_picture_answers_in_the_very_frame_of_the_hand_and_the_bat_in_the_next()
    {
        var match = Begin();
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlerThrowBall && Hand.Find("dot").IsActive, 30));
        var (stick, scope, dot) = (Hand.Find("scope stick"), Hand.Find("scope"), Hand.Find("dot"));
        var finger = stick.Middle;
        // At rest the scope is paler, so full opacity right after the press shows that the press
        // was answered.
        Assert.InRange(scope.Opacity, 0, 0.9f);
        hand.Point(finger, TouchPhase.Began);
        Assert.Equal(1, scope.Opacity);
        // The finger goes on following until the ball is 0.2 short of the start of the window, and
        // only then lets go.
        var window = match.StrokeTiming.GetTimingRange(BatsmanHitTiming.ePerfectTiming);
        while (match.BallPosition.Z > window.X - 0.2f) hand.Point(finger += (dot.Middle - scope.Middle) * 0.5f, TouchPhase.Moved);
        var before = match.Striker.CurrentState;
        hand.Point(finger, TouchPhase.Ended);
        // The scope goes without any further Advance, while the batter's movement is looked for
        // one frame later.
        Assert.False(scope.IsActive, "The scope is still there.");
        game.Advance();
        Assert.True(match.Striker.IsInStroke && match.Striker.CurrentState != before, match.Striker.CurrentState);
    }

    [Theory]
    [InlineData(BattingControlType.ReleaseToHit)]
    [InlineData(BattingControlType.SwipeToHit)]
    public void Who_has_no_mouse_holds_a_key_and_lets_go_in_time(BattingControlType way)
    {
        RemoteConfigService.Instance.RemoteConfigData.BattingControllerType = way.ToString();
        var match = Begin();
        var host = game.Host;
        Assert.True(game.AdvanceUntil(() => Hand.Find("scope stick").IsActive, 2));
        host.KeysPressed.Add(Key.Space);
        host.KeysHeld.Add(Key.Space);
        game.Advance();
        // A press lasts for one frame only; the key stays among those held until he lets go.
        host.KeysPressed.Clear();
        // The windows lie where this very ball comes to.
        bool IsInTime() => match.StrokeTiming.GetTimingRange(BatsmanHitTiming.ePerfectTiming) is var window
            && match.BallPosition.Z <= (window.X + window.Y) / 2;
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlerThrowBall && IsInTime(), 30));
        host.KeysHeld.Clear();
        game.Advance();
        Assert.Equal(BatsmanHitTiming.ePerfectTiming, match.StrokeTiming.currentHitTiming);
        Assert.True(match.Shot.CurrentBatsmanOutput.IsHit(), match.Shot.CurrentBatsmanOutput.ToString());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Who_presses_the_key_before_there_is_a_stick_gets_his_ball(bool holds)
    {
        var match = Begin();
        var host = game.Host;
        Assert.False(Hand.Find("scope stick").IsActive, "It is there already.");
        host.KeysPressed.Add(Key.Space);
        host.KeysHeld.Add(Key.Space);
        game.Advance();
        // Without this line he holds the key; with it he has only tapped it before there was
        // anything to take.
        if (!holds) host.KeysHeld.Clear();
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlerRunnerUp, 1.5), "The bowler waits for him.");
        // The bowler comes in both cases, but the scope counts as taken only for the one who still
        // holds.
        Assert.Equal(holds, Game.All<BattingControllerOptionC>().Single().Hand.HasTaken);
    }

    [Theory]
    [InlineData(2, BatsmanHitTiming.ePerfectTiming, "MOVE SCOPE")]
    [InlineData(0, BatsmanHitTiming.eAverageBeginningTiming, "EARLY")]
    [InlineData(0, BatsmanHitTiming.eAverageEndTiming, "LATE")]
    public void Who_only_finds_the_edge_reads_whether_it_was_his_aim_or_his_timing(int edge, BatsmanHitTiming when, string blame)
    {
        // Nobody has anything new to tell him.
        Preferences.Set("BowlerWaitsNoMore", 1);
        // The stroke is not played here: its edge zone and its timing are put in by hand. Zone 2
        // blames the aim, although the timing was perfect; zone 0 leaves the timing to blame.
        var match = Begin(played: 20);
        (match.Shot.mEdgeConnectZone, match.StrokeTiming.currentHitTiming) = (edge, when);
        Game.All<BattingFeedbackController>().First().ShowFeedbackAfterBallDelivered(BatsmanOutput.eOutsideEdge, wasScopeUsed: true, wasOff: false);
        game.Advance(0.3);
        // While the ball runs he watches it: he reads of the edge when he chooses his next stroke.
        Assert.Equal("", match.mGamePlayUIController.inGameFeedBackPanel.Words);
        // Moves the advice on to the choice of the next ball, which is when it may be read.
        match.mGamePlayUIController.Advice.On(GamePlayState.eBowlingControlSelection);
        game.Advance(1);
        Assert.Contains(blame, match.mGamePlayUIController.inGameFeedBackPanel.Words, StringComparison.Ordinal);
    }

    /// <summary>Nobody has told him yet that a shot can be turned: his first good stroke must not be punished for its direction.</summary>
    [Fact]
    public void No_direction_costs_a_newcomer_power_until_he_has_hit_a_ball()
    {
        var match = Begin(played: 1);
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlerRunnerUp && match.Marker.IsPitchMarkerShown, 30));
        // The highest penalty in 24 directions, 15 degrees apart, from 0 to 345.
        float Most() => Enumerable.Range(0, 24).Max(step => match.ShotForce.PenaltyTowards(step * 15));
        Assert.Equal(0, Most());
        // One good stroke is counted by hand, and the same ball must now cost power somewhere.
        // This also shows that the 0 before was forbearance and not an easy ball.
        match.Innings.BattingHelp.Count(isLofted: false, force: 90, wasStickUsed: false);
        Assert.True(Most() > 0, "This ball can be hit anywhere.");
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Who_hits_with_the_edge_time_and_again_is_shown_why_and_the_match_goes_on(bool reads)
    {
        new SceneObject("Windows").Add<UIController>();
        var match = Begin();
        match.Fixture.GetCurrentMatchCount = 1;
        // Two weak strokes with the stick in use are enough for the explanation to come up at the
        // start of the next ball.
        for (var i = 0; i < 2; i++) match.Innings.BattingHelp.Count(isLofted: false, force: 30, wasStickUsed: true);
        match.mGamePlayUIController.UpdateAfterGamePlayStateChange(GamePlayState.eBallLoopInitiate, false);
        game.Advance(0.5);
        // The match stands still while he reads. It goes on when he presses the key, and also by
        // itself within 12 seconds, so nobody is stuck there.
        Assert.Equal(0, Time.Scale);
        if (reads) game.Press("GOT IT");
        else game.Advance(12);
        game.Advance(0.5);
        Assert.Equal((1, false), (Time.Scale, game.Sees("GOT IT")));
    }

    [Fact]
    public void What_is_set_in_the_middle_of_a_match_holds_from_this_ball_on()
    {
        new SceneObject("Windows").Add<UIController>();
        var match = Begin();
        foreach (var key in new[] { "leave", "SETTINGS" })
        {
            game.Press(key);
            game.Advance(0.5);
        }
        // The settings of a running match leave out what could end it.
        Assert.False(game.Sees("ACCOUNT") || game.Sees("LOW"), "He could throw his match away.");
        // Changes both choices, closes the settings and then says no to leaving, which brings him
        // back into the match with time running.
        foreach (var key in new[] { "SWIPE", "SWAPPED", "close", "NO" })
        {
            game.Press(key);
            game.Advance(0.5);
        }
        Assert.Equal((BattingControlType.SwipeToHit, 1), (match.Fixture.mCurrentBattingControlType, Time.Scale));
        // The stick usually stands at the right edge; swapped, it must be on the left half at
        // once, not only in the next match.
        Assert.True(Hand.Find("scope stick").Middle.X < 600, "The scope has not changed hands.");
    }

    /// <summary>The backend may also name it by its number.</summary>
    [Theory]
    [InlineData("tutl10001", BattingControlType.ReleaseToHit)]
    [InlineData("1", BattingControlType.SwipeToHit)]
    [InlineData("2", BattingControlType.ReleaseToHit)]
    public void To_look_at_the_settings_changes_nothing(string given, BattingControlType way)
    {
        RemoteConfigService.Instance.RemoteConfigData.BattingControllerType = given;
        // Asked before the match starts, since the mere look must not write anything back. Swiping
        // is 0 in the settings and 1 in the configuration, so the two numbers must not be mixed
        // up; a name that is not known gives ReleaseToHit.
        Assert.Equal(way == BattingControlType.SwipeToHit ? 0 : 1, SettingData.Instance.controlSceme);
        Assert.Equal(way, Begin().Fixture.mCurrentBattingControlType);
    }

    [Fact]
    public void What_the_player_has_chosen_in_the_settings_holds_when_the_configuration_comes_again()
    {
        // His own choice, swiping, comes first; the configuration that arrives afterwards names
        // the other way and must not win.
        SettingData.Instance.SetValue(0, SettingTabs.Controls, 0);
        RemoteConfigService.Instance.RemoteConfigData.BattingControllerType = nameof(BattingControlType.ReleaseToHit);
        Assert.Equal(BattingControlType.SwipeToHit, Begin().Fixture.mCurrentBattingControlType);
    }

    /// <summary>
    /// The number of matches played decides which hints he sees, 0 being a complete newcomer. It is
    /// set before the wait, so that it holds by the time the ball is chosen.
    /// </summary>
    private PhysicsSceneManager Begin(StadiumName stadium = StadiumName.Outdoor_Jamaica, int played = 0)
    {
        var match = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBattingTeam, Stadium: stadium)).Match;
        match.Fixture.GetCurrentMatchCount = played;
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 30));
        return match;
    }

    /// <summary>Follows the ball with the scope and lets go in the middle of a window.</summary>
    private void AimAndHit(PhysicsSceneManager match, BatsmanHitTiming when)
    {
        // Goes on at once if the bowler is running already, so it can also be called in the middle
        // of a run-up.
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlerRunnerUp, 30));
        var stick = Hand.Find("scope stick");
        hand.Point(stick.Middle, TouchPhase.Began);
        var (scope, dot, finger) = (Hand.Find("scope"), Hand.Find("dot"), stick.Middle);
        var released = false;
        while (match.mCurrentGamePlayState <= GamePlayState.eBowlerThrowBall && !released)
        {
            if (dot.IsActive)
            {
                // Half of the remaining gap at each step keeps the scope close to a dot that may
                // still move, without leaping past it.
                finger += (dot.Middle - scope.Middle) * 0.5f;
                hand.Point(finger, TouchPhase.Moved);
                var window = match.StrokeTiming.GetTimingRange(when);
                // An early stroke lets go as soon as there is a dot. Otherwise he waits for the
                // middle of the window: if it ran from -9 to -10, he would let go at -9.5 or just
                // after.
                released = when == BatsmanHitTiming.eEarlyTiming || match.BallPosition.Z <= (window.X + window.Y) / 2;
            }
            else game.Advance();
        }
        // Also reached when the ball was over before the moment came, so the finger is never left
        // down.
        hand.Point(finger, TouchPhase.Ended);
    }
}
