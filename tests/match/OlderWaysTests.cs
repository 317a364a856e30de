/*
 * Plays short matches in a headless game with a way to bat or to bowl taken from OlderWays, and
 * checks what the player is shown and what becomes of the ball. Every test sets BattingChoice or
 * BowlingChoice first and only then starts its match, through Begin, ShortMatch or Trial. From
 * there simulated time is stepped with Advance and AdvanceUntil until the match reaches a named
 * state, input comes from a Hand, from the key sets of the host or from the KeyPlayer, and the
 * match or its widgets are read. A limit given to AdvanceUntil is part of what is tested: if the
 * state does not come in time, the test fails.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>Who is used to an earlier way to bat or to bowl plays with it, also without a mouse.</summary>
public sealed class OlderWaysTests : IDisposable
{
    /// <summary>
    /// xUnit builds a new instance of the class for each case, so each row of a theory gets a game
    /// of its own.
    /// </summary>
    private readonly Game game = HeadlessHost.Start();
    /// <summary>
    /// Gathers during the whole case, but only the two tests that play through all ways assert that
    /// it stayed empty.
    /// </summary>
    private readonly Complaints complaints = new();

    /// <summary>
    /// Released in reverse order of creation, so the game still exists while complaints is let go.
    /// </summary>
    public void Dispose()
    {
        complaints.Dispose();
        game.Dispose();
    }

    /// <summary>
    /// Returns before any time has passed, so a caller can still subscribe to the match and see its
    /// first state change. The choice of way has to be set before the call. The match is handed to
    /// the KeyPlayer, and the tests that begin here press and drag nothing themselves.
    /// </summary>
    private PhysicsSceneManager Begin(PlayerState side)
    {
        BackendTables.Tell();
        BackendTables.TellOfLegends();
        var match = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), side, Kind: MatchType.ePracticeModeMatch)).Match;
        match.Fixture.GetCurrentMatchCount = 9;
        Game.Service<KeyPlayer>().Match = match;
        return match;
    }

    /// <summary>A hand shows it, once; but no bowler stands there for ever for who only looks on.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_way_to_bat_is_shown_to_who_has_never_batted_so(bool isKnown)
    {
        // Seconds the bowler may still stand after the first two: without any input the ball has
        // to be on its way 9 seconds after the selection began.
        const float longestThought = 7;
        OlderWays.BattingChoice = 1;
        // The count is kept under the type name of the controller. With 3 stored there the hand
        // must stay away; without it the hand must be active two seconds into the selection.
        if (isKnown) Preferences.Set("WayShown_" + nameof(BattingControllerOptionA), 3);
        BackendTables.Tell();
        var match = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBattingTeam)).Match;
        match.Fixture.GetCurrentMatchCount = 9;
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 30));
        game.Advance(2);
        Assert.Equal(!isKnown, Game.All<HandAnimTutorial>().Any(static hand => hand.IsActive));
        game.Advance(longestThought);
        // States are compared by their order in the enum, so this also holds if the match has
        // already gone further than the run-up.
        Assert.True(match.mCurrentGamePlayState > GamePlayState.eBowlingControlSelection);
    }

    /// <summary>
    /// A ball that costs the shot its power says so while it flies, and not only when he has hit it; and one
    /// key is enough to turn away from that side.
    /// </summary>
    [Fact]
    public void Whoever_aims_against_the_ball_reads_it_before_he_hits_and_can_still_turn_away()
    {
        OlderWays.BattingChoice = 2;
        BackendTables.Tell();
        // There it costs enough to be told.
        DataContainer.Instance.toursData.currentTourIndex = 3;
        var match = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBattingTeam)).Match;
        match.Fixture.GetCurrentMatchCount = 9;
        Game.Service<KeyPlayer>().Match = match;
        // Both must be true in the same step: the ball is in the air and the warning is on screen.
        // Not every ball need bring the warning, so the limit leaves room for several.
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlerThrowBall && Game.All<Label>()
            .Any(static each => each.IsActive && each.Text.Contains("HARD TO HIT THERE: PRESS S", StringComparison.Ordinal)), 300));
        // The key is put in as a press, not as held, and a single step follows. That one step has
        // to be enough to turn the shot.
        game.Host.KeysPressed.Add(Key.S);
        game.Advance();
        Assert.False(match.ShotForce.IsAgainstBall(match.BattingController!.GetFinalDirectionAngle(false), 10));
    }

    /// <summary>To the other side as far as to this one is also a turn.</summary>
    [Theory]
    [InlineData(-167)]
    [InlineData(60)]
    public void Whoever_turns_a_dragged_shot_is_shown_the_next_thing(float aside)
    {
        OlderWays.BattingChoice = 1;
        BackendTables.Tell();
        var match = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBattingTeam)).Match;
        match.Fixture.GetCurrentMatchCount = 9;
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 30));
        // The first hint has to be on screen before the finger moves, or the second one would
        // prove nothing about the drag.
        Assert.True(game.AdvanceUntil(() => game.Sees("Drag sideways anywhere to aim: the dots show your shot"), 5));
        // A quick hand is there in one frame.
        var hand = new Hand(game);
        hand.Point(new Vector2(900, 500), TouchPhase.Began);
        // From 900 the finger goes to 733 with -167 and to 960 with 60. The height stays at 500,
        // so nothing but the sideways part can count as the turn.
        hand.Point(new Vector2(900 + aside, 500), TouchPhase.Moved);
        hand.Point(new Vector2(900 + aside, 500), TouchPhase.Ended);
        Assert.True(game.AdvanceUntil(() => game.Sees("Drag up for more power and distance"), 2), "He has turned his shot, and nobody has seen it.");
    }

    [Fact]
    public void A_swipe_up_the_column_may_begin_below_its_foot()
    {
        // Looked up by name, so the test survives a new order of the list. FindIndex gives -1 if
        // no way has that name.
        OlderWays.BowlingChoice = OlderWays.Bowling.ToList().FindIndex(static way => way.Name == "COLUMN");
        var match = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBowlingTeam)).Match;
        match.Fixture.GetCurrentMatchCount = 9;
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 30));
        game.Advance(1);
        var hand = new Hand(game);
        hand.Drag(new Vector2(500, 700), new Vector2(520, 690), letGo: true);
        var (dial, column) = (Hand.Find("spin dial").Middle, Hand.Find("speed meter"));
        // A drag that ends where it began is a tap. The tests for ZONES, POINTER and POWER tap in
        // the same manner.
        hand.Drag(dial, dial, letGo: true);
        // Heights grow upwards, so this is 30 units left of the middle and 20 below the lower
        // edge. A column 300 tall with its middle at 400 ends at 250, and the swipe would begin at
        // 230 and end at 630.
        var foot = column.Middle - new Vector2(30, column.Height / 2 + 20);
        hand.Drag(foot, foot + new Vector2(0, 400), letGo: true);
        Assert.Equal(GamePlayState.eBowlerRunnerUp, match.mCurrentGamePlayState);
        // A swipe that was not taken up could leave the speed at its minimum, so the lower bound
        // lies 10 above that.
        Assert.InRange(match.Delivery.currentBowlingSpeed, match.Delivery.BallMovement.MinUISpeed + 10, 160);
    }

    [Fact]
    public void The_violet_top_of_a_speed_sets_off_the_ability_and_then_there_is_none()
    {
        OlderWays.BowlingChoice = OlderWays.Bowling.ToList().FindIndex(static way => way.Name == "ZONES");
        BackendTables.Tell();
        BackendTables.TellOfLegends();
        var match = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBowlingTeam)).Match;
        match.Fixture.GetCurrentMatchCount = 9;
        // Waits for the moment to tap: there is at least one band, and the level is above the
        // first one by less than half of BandTall. With a band at 40 and a BandTall of 20 that
        // means a level between 40 and 50.
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection
            && Hand.Find("speed meter") is SpeedColumn { Bands: [var slow, ..] } meter && meter.Level > slow
            && meter.Level < slow + SpeedColumn.BandTall / 2, 30));
        var column = (SpeedColumn)Hand.Find("speed meter");
        // No time passes between the end of the wait and this tap, so the level is still inside
        // the stretch that was waited for.
        new Hand(game).Drag(column.Middle, column.Middle, letGo: true);
        Assert.True(match.Ball.isBowlingAbilityTriggered);
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 30));
        // The meter is the same object as before the tap. With no bands left on it, the pattern in
        // the wait above could not match again.
        Assert.Empty(column.Bands);
    }

    [Fact]
    public void What_was_decided_before_an_ability_still_holds_after_it()
    {
        OlderWays.BowlingChoice = OlderWays.Bowling.ToList().FindIndex(static way => way.Name == "POINTER");
        BackendTables.Tell();
        BackendTables.TellOfLegends();
        var match = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBowlingTeam)).Match;
        match.Fixture.GetCurrentMatchCount = 9;
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 30));
        game.Advance(1);
        var column = (SpeedColumn)Hand.Find("speed meter");
        new Hand(game).Drag(column.Middle, column.Middle, letGo: true);
        game.Advance(0.3);
        var speed = match.mGamePlayUIController.BowlingController!.GetFinalSpeedValue();
        // Without this, a speed that was never taken would pass the comparison at the end as zero
        // against zero.
        Assert.True(speed > 0);
        game.Press(Key.F);
        // The state has to be left before it is waited for again. Otherwise the next wait would be
        // met at once by the selection that is still running, and nothing would have been tested.
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState != GamePlayState.eBowlingControlSelection, 3));
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 30));
        game.Advance(1);
        // The controller is fetched again through the UI controller instead of being kept from
        // before the ability, so the speed must hold even if another controller stands there now.
        Assert.Equal(speed, match.mGamePlayUIController.BowlingController!.GetFinalSpeedValue());
    }

    [Fact]
    public void Once_the_hand_has_shown_the_last_thing_the_ball_comes_by_itself()
    {
        // Searches from the second entry on and adds the skipped one back: KEYS at index 4 of the
        // whole list is found at 3, and 1 + 3 is 4 again. If the name were missing, -1 + 1 would
        // choose entry 0.
        OlderWays.BattingChoice = 1 + OlderWays.Batting.Skip(1).ToList().FindIndex(static way => way.Name == "KEYS");
        BackendTables.Tell();
        var match = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBattingTeam)).Match;
        match.Fixture.GetCurrentMatchCount = 9;
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 30));
        game.Advance(1.5);
        var held = ((HeadlessHost)game.Host).KeysHeld;
        // A held key stays in the set until it is taken out, so D is down for 0.4 seconds. After
        // that the test gives no more input, and the ball has to come within 5 seconds.
        held.Add(Key.D);
        game.Advance(0.4);
        held.Remove(Key.D);
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState > GamePlayState.eBowlingControlSelection, 5), "He waits, and nobody says for what.");
    }

    [Fact]
    public void Who_presses_a_key_while_the_bowler_stands_calls_for_the_ball_and_hits_nothing()
    {
        OlderWays.BattingChoice = 1 + OlderWays.Batting.Skip(1).ToList().FindIndex(static way => way.Name == "KEYS");
        BackendTables.Tell();
        var match = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBattingTeam)).Match;
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 30));
        game.Advance(0.6);
        var key = Hand.Find("POWER").Middle;
        new Hand(game).Drag(key, key, letGo: true);
        // The short limit ties the run-up to the tap: a bowler who started only because his
        // waiting time was over would hardly do so within these 0.2 seconds.
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlerRunnerUp, 0.2), "He waits.");
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlerThrowBall, 4), "One waits too long for the ball.");
        // The same flag must become true when a held stroke is let go in the test of held input.
        // Here the tap may only call the bowler and must not be recorded as a stroke.
        Assert.False(match.ShotRecord.myBattingDataUpdated);
    }

    [Fact]
    public void Whoever_still_holds_the_key_from_the_last_ball_steps_with_the_next()
    {
        OlderWays.BattingChoice = OlderWays.Batting.ToList().FindIndex(static way => way.Name == "DRAG");
        BackendTables.Tell();
        var match = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBattingTeam)).Match;
        match.Fixture.GetCurrentMatchCount = 9;
        // Pressed once before the loop and not let go between the balls. For the second ball there
        // is therefore no new press, only a key that is already down.
        game.Host.KeysHeld.Add(Key.E);
        for (var ball = 0; ball < 2; ball++)
        {
            Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 60));
            // Taken anew for each ball, so a step made for the first one cannot count for the
            // second.
            var before = match.mBatsmanManager.GetStrikerBatsmanPos.X;
            game.Advance(1.5);
            Assert.True(match.mBatsmanManager.GetStrikerBatsmanPos.X > before + 0.3f, $"He stands still in ball {ball + 1}.");
            // Goes past the throw before the loop turns. Otherwise the wait for the selection
            // could be met by the ball that was just looked at.
            Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState > GamePlayState.eBowlerThrowBall, 60));
        }
    }

    /// <summary>
    /// He calls his ability with one hand and has the ball in mind with the other: what he holds while the
    /// legend shows off he still holds afterwards.
    /// </summary>
    [Theory]
    [InlineData("SCOPE", false, true)]
    [InlineData("SCOPE", false, false)]
    [InlineData("SCOPE", true, false)]
    [InlineData("DRAG", true, false)]
    [InlineData("TWO STICKS", false, false)]
    [InlineData("TWO STICKS", true, false)]
    public void What_is_held_while_an_ability_is_shown_counts_for_the_ball(string way, bool byKey, bool hasHeldBefore)
    {
        OlderWays.BattingChoice = OlderWays.Batting.ToList().FindIndex(each => each.Name == way);
        Sticks.AreInHand = true;
        // Marks these two ways as already shown, so that no hand comes to explain them during the
        // test.
        foreach (var each in new[] { nameof(BattingControllerOptionA), nameof(BattingControllerOptionD) }) Preferences.Set("WayShown_" + each, 3);
        var match = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBattingTeam)).Match;
        match.Fixture.GetCurrentMatchCount = 9;
        // Filled again whenever a ball is set up, so that the ability is ready when F is pressed.
        // The handler has to be in place before time is advanced.
        match.GamePlayStateChanged += (_, state) => { if (state == GamePlayState.eBallLoopInitiate) match.Innings.mRunCountToTriggerBattingAbility = 99; };
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 30));
        game.Advance(1.2);
        // The finger rests 222 units in from the right edge and 222 up from the bottom; on a
        // canvas 1920 wide that is 1698 across.
        var (hand, finger) = (new Hand(game), new Vector2(Game.Service<Canvases>().Units.X - 222, 222));
        // The rows give three orders: the finger goes down before the ability is called, or after
        // it, or Space is held after it instead of a finger.
        if (hasHeldBefore) hand.Point(finger, TouchPhase.Began);
        game.Press(Key.F);
        // Makes sure the ability really runs; otherwise the rest would test only an ordinary ball.
        Assert.True(match.Ball.isBattingAbilityTriggered);
        if (byKey) game.Host.KeysHeld.Add(Key.Space);
        else if (!hasHeldBefore) hand.Point(finger, TouchPhase.Began);
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlerRunnerUp, 4), "The bowler waits for him.");
        // The pattern with var matches whatever comes and serves only to name the range. The ball
        // flies towards smaller Z, so this turns true once it has reached the middle of the
        // perfect range: with 2 and 4 as its ends, from Z = 3 on.
        bool IsInTime() => match.StrokeTiming.GetTimingRange(BatsmanHitTiming.ePerfectTiming) is var window
            && match.BallPosition.Z <= (window.X + window.Y) / 2;
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlerThrowBall && IsInTime(), 10));
        // Taking a key out of the set does nothing if it is not there, so this line needs no
        // condition, while lifting the finger does.
        game.Host.KeysHeld.Remove(Key.Space);
        if (!byKey) hand.Point(finger, TouchPhase.Ended);
        game.Advance(0.1);
        Assert.True(match.ShotRecord.myBattingDataUpdated, "He has let go, and nothing happens.");
    }

    /// <summary>The earlier ways have a ball to find, too: what a bowler hides or doubles is hidden and doubled there.</summary>
    [Theory]
    [InlineData(AbilityType.eTripleThreat, 1, 2)]
    [InlineData(AbilityType.eHaze, 0, 0)]
    public void Two_sticks_show_what_the_bowler_lets_one_see(AbilityType ability, float seen, int decoys)
    {
        OlderWays.BattingChoice = OlderWays.Batting.ToList().FindIndex(static each => each.Name == "TWO STICKS");
        var match = new Trial("deceived", ability).Start(3, StadiumName.Outdoor_Jamaica, PlayerState.eBattingTeam).Match;
        // Looks late in the flight, once the ball has passed Z = 0, and not at the moment it
        // leaves the hand.
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlerThrowBall && match.BallPosition.Z < 0, 60));
        // The triple threat leaves the pointer fully visible among two decoys, while the haze
        // makes it vanish and adds none. Only active dots count as decoys.
        Assert.Equal((seen, decoys), (Hand.Find("ball pointer").Opacity, Game.All<ScopeDot>().Count(static dot => dot is { Name: "decoy", IsActive: true })));
    }

    /// <summary>His speed stands in the corner in which others read why a ball was wrong.</summary>
    [Fact]
    public void Whatever_he_reads_of_his_last_ball_leaves_him_his_meter()
    {
        OlderWays.BowlingChoice = OlderWays.Bowling.ToList().FindIndex(static each => each.Name == "ZONES");
        var match = Begin(PlayerState.eBowlingTeam);
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 30));
        game.Advance(1);
        var line = match.mGamePlayUIController.inGameFeedBackPanel;
        // The line is a long one, so that it needs much room, and it is asked to stay for 4
        // seconds. The measuring comes after half a second, while it still stands.
        line.FeedBackText(false, "NO-BALL! STOP ON GREEN. 1 OF 5: THE FIFTH LOSES THE MATCH", 4, isOfStroke: true);
        game.Advance(0.5);
        var meter = Game.All<SpeedColumn>().Single();
        Assert.True(line.Middle.Y - line.Height / 2 > meter.Middle.Y + meter.Height / 2, "It lies over his meter.");
    }

    /// <summary>What his hand holds is called otherwise there, and at more length.</summary>
    [Fact]
    public void Whoever_puts_his_mouse_away_still_sees_all_of_his_keys()
    {
        OlderWays.BattingChoice = OlderWays.Batting.ToList().FindIndex(static each => each.Name == "TWO STICKS");
        var match = Begin(PlayerState.eBattingTeam);
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlerRunnerUp && Hand.Find("hint HIT").IsActive, 60));
        // Both widgets are kept and measured again after the switch, so the widths at the end
        // belong to the same objects as the first one.
        var (hit, loft) = (Hand.Find("hint HIT"), Hand.Find("LOFT"));
        var before = hit.Width;
        Overlays.Get<MenuKeys>(Overlays.Keys).ArePlayedWith = true;
        // Nobody draws here: it is measured anew when it comes again.
        Assert.True(game.AdvanceUntil(() => !hit.IsActive, 10) && game.AdvanceUntil(() => hit.IsActive, 60));
        game.Advance(0.1);
        Assert.True(hit.Width > before + 20, "It is called the same.");
        // The right edge of LOFT must stay left of the left edge of HIT, so the longer name may
        // not simply grow over its neighbour.
        Assert.True(loft.Middle.X + loft.Width / 2 < hit.Middle.X - hit.Width / 2, "One key lies over the other.");
    }

    /// <summary>A full stroke along the ground is still worth something, a lob is not.</summary>
    [Fact]
    public void Whose_ball_is_kept_on_the_ground_sees_it_on_the_key_that_would_lift_it()
    {
        OlderWays.BattingChoice = OlderWays.Batting.ToList().FindIndex(static each => each.Name == "KEYS");
        var match = new Trial("low", AbilityType.eLoftLock).Start(3, StadiumName.Outdoor_Jamaica, PlayerState.eBattingTeam).Match;
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlerThrowBall, 60));
        game.Advance();
        var (lob, power) = ((RoundKey)Hand.Find("LOB"), (RoundKey)Hand.Find("POWER"));
        // The lock may fall only on the lob: its key shows the sign and is disabled, while POWER
        // stays usable under the same ability.
        Assert.Equal(("lock", false, true), (lob.Sign, lob.IsEnabled, power.IsEnabled));
    }

    /// <summary>What he has not decided is as it stands: at the foot of the bars, and of the column.</summary>
    [Theory]
    [InlineData("BARS", true)]
    [InlineData("COLUMN", false)]
    [InlineData("SWIPE", false)]
    [InlineData("ZONES", true)]
    [InlineData("SLIDER", false)]
    public void Who_lets_time_run_out_bowls_what_his_meter_says(string way, bool isNoBall)
    {
        OlderWays.BowlingChoice = OlderWays.Bowling.ToList().FindIndex(each => each.Name == way);
        // Six preferences, one for each letter, so that no hand takes part in the timing. The
        // names are spelt out here and not built with nameof, so the compiler will not follow a
        // renamed controller.
        foreach (var each in "ABCDER") Preferences.Set("WayShown_BowlingControllerOption" + each, 3);
        var match = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBowlingTeam)).Match;
        match.Fixture.GetCurrentMatchCount = 9;
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlerRunnerUp, 60));
        // Nobody touches anything, so the run-up came by itself. For BARS and ZONES the untouched
        // meter means a no-ball, for the other three a fair one.
        Assert.Equal(isNoBall, match.Delivery.myBowlingData.isNoBall);
        // The minimum may be missed by up to 1. ZONES is left out, as its speed is not expected to
        // be the lowest.
        if (way != "ZONES") Assert.Equal(match.Delivery.BallMovement.MinUISpeed, match.Delivery.currentBowlingSpeed, 1f);
    }

    /// <summary>His ability makes the ball faster than any meter can say: he reads how fast.</summary>
    [Theory]
    [InlineData(0, "reading")]
    [InlineData(1, "speed")]
    public void Whoever_bowls_beyond_his_strength_reads_the_speed_that_comes(int way, string readBy)
    {
        OlderWays.BowlingChoice = way;
        var match = new Trial("faster", AbilityType.eSuperSonic).Start(3, StadiumName.Outdoor_Jamaica, PlayerState.eBowlingTeam).Match;
        match.Fixture.GetCurrentMatchCount = 9;
        Game.Service<KeyPlayer>().Match = match;
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlerRunnerUp, 60));
        // The speed is looked for as part of the caption, so a unit or other words may stand
        // beside it. Which widget has to carry it depends on the way: "reading" for the first,
        // "speed" for the second.
        Assert.Contains(Game.All<Widget>(),
            each => each.Name == readBy && each.Caption.Contains($"{match.Delivery.currentBowlingSpeed}", StringComparison.Ordinal));
    }

    /// <summary>
    /// Every index but 0: with five ways these are 1, 2, 3 and 4. A way added to the list is tested
    /// without any change here.
    /// </summary>
    public static TheoryData<int> BattingWays => [.. Enumerable.Range(1, OlderWays.Batting.Count - 1)];
    public static TheoryData<int> BowlingWays => [.. Enumerable.Range(1, OlderWays.Bowling.Count - 1)];

    [Theory]
    [MemberData(nameof(BattingWays))]
    public void Every_way_to_bat_hits_what_is_met_in_time(int way)
    {
        OlderWays.BattingChoice = way;
        var match = Begin(PlayerState.eBattingTeam);
        var (hits, balls) = (0, 0);
        var told = new HashSet<string>();
        // Counts from the state changes alone, since nothing in this test looks at single steps.
        // It is subscribed before time runs, so the first ball is seen as well.
        match.GamePlayStateChanged += (_, state) =>
        {
            if (state == GamePlayState.eBallInField) hits++;
            // Before the next ball he reads what came of the last one, not only that he was in time.
            if (state == GamePlayState.eBowlerThrowBall && match.mGamePlayUIController.inGameFeedBackPanel.Words is { Length: > 0 } words) told.Add(words);
            if (state == GamePlayState.eBallLoopInitiate) balls++;
        };
        // Ends at the seventh eBallLoopInitiate. If that does not come in time, the message names
        // the state in which the match stands.
        Assert.True(game.AdvanceUntil(() => balls > 6, 250), $"It hangs in {match.mCurrentGamePlayState}.");
        Assert.True(hits >= 4, $"{hits} hits in {balls} balls");
        Assert.NotEmpty(told);
        // Compares whole lines: a longer one that contains PERFECT passes, the bare word does not.
        Assert.DoesNotContain(told, static line => line is "PERFECT" or "GOOD");
        Assert.Empty(complaints);
    }

    [Theory]
    [MemberData(nameof(BowlingWays))]
    public void Every_way_to_bowl_sends_off_balls_of_its_own(int way)
    {
        OlderWays.BowlingChoice = way;
        var match = Begin(PlayerState.eBowlingTeam);
        // A set, so equal speeds count once: 120, 120 and 131 make two.
        var speeds = new HashSet<float>();
        var (byTime, isAnswered) = (0, false);
        match.GamePlayStateChanged += (_, state) =>
        {
            // Once true it stays true. The readings are looked at on every state change, before
            // the return that leaves the rest to the run-up.
            isAnswered |= Game.All<ShotFeedback>().Any(static readings => readings.IsActive);
            if (state != GamePlayState.eBowlerRunnerUp) return;
            speeds.Add(match.Delivery.currentBowlingSpeed);
            if (match.RunUp.SecondsToBall > 10) byTime++;
        };
        // Two ways out: a third speed, or a match that has ended. The state eNone counts as the
        // end only after 20 seconds, so that a match which has not yet begun is not taken for a
        // finished one.
        Assert.True(game.AdvanceUntil(() => speeds.Count > 2 || match.mCurrentGamePlayState == GamePlayState.eNone && Time.Now > 20, 250),
            $"It hangs in {match.mCurrentGamePlayState}.");
        // Not a repetition of the wait, which is also satisfied when the match ends with too few
        // speeds.
        Assert.True(speeds.Count > 2, "Every ball is the same.");
        Assert.Equal(0, byTime);
        Assert.True(isAnswered, "Nobody tells how the batter has taken them.");
        Assert.Empty(complaints);
    }
}
