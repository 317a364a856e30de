/*
 * Plays short matches without a window and breaks into a ball: with Escape, with a lost hold of
 * the keys, or with another way to bat. Each test brings the match to a chosen state by letting
 * game time run, does its mischief there, and then checks two things: that nothing was decided by
 * it, and that the same gesture still works afterwards. The game, the hand and the list of
 * complaints belong to one test alone, because xUnit makes a new instance of the class for each
 * case.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>The question at the door comes at any moment of a ball, with a hand on the controls.</summary>
public sealed class PauseTests : IDisposable
{
    private readonly Game game = HeadlessHost.Start();
    private readonly Hand hand;
    private readonly Complaints complaints = new();

    /// <summary>
    /// The field initialisers have run before this body, so the game is there when the hand is made
    /// for it.
    /// </summary>
    public PauseTests() => hand = new Hand(game);

    public void Dispose()
    {
        // In the reverse order of their making: the complaints go while the game still exists.
        complaints.Dispose();
        game.Dispose();
    }

    private static PhysicsSceneManager Begin(PlayerState side)
    {
        BackendTables.Tell();
        BackendTables.TellOfLegends();
        var match = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), side)).Match;
        match.Fixture.GetCurrentMatchCount = 9;
        return match;
    }

    [Fact]
    public void What_was_said_of_the_ball_can_still_be_read_after_the_question()
    {
        var match = Begin(PlayerState.eBattingTeam);
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 30));
        var line = match.mGamePlayUIController.inGameFeedBackPanel;
        // The line is to stand for 2 seconds of play. Half a second passes before the question, 5
        // behind it and 1 after it, which is 1.5 of the 2, so it must still be fully there. One
        // second more makes 2.5, and it is gone. Were the 5 seconds counted, it would have
        // vanished behind the question.
        line.FeedBackText(false, "TOO LATE", 2);
        game.Advance(0.5);
        game.Press(Key.Escape);
        game.Advance(5);
        game.Press(Key.Escape);
        game.Advance(1);
        Assert.Equal(1, line.Opacity);
        game.Advance(1);
        Assert.False(line.IsActive);
    }

    [Theory]
    [InlineData(GamePlayState.eBowlerRunnerUp)]
    [InlineData(GamePlayState.eBowlerThrowBall)]
    public void A_stick_that_is_let_go_behind_the_question_hits_nothing(GamePlayState when)
    {
        var match = Begin(PlayerState.eBattingTeam);
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 30));
        game.Advance(0.8);
        // The place is kept, because the later touches, also the one behind the question, go to
        // the same point.
        var stick = Hand.Find("scope stick").Middle;
        hand.Point(stick, TouchPhase.Began);
        hand.Point(stick + new Vector2(10, 0), TouchPhase.Moved);
        // No end of the touch has been sent, so the stick stays held through the bowler's run
        // until the state under test.
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == when, 20));
        game.Advance(0.1);
        game.Press(Key.Escape);
        game.Advance(0.4);
        Assert.True(game.Sees("QUIT MATCH?"));
        // Where the ball hangs when the question is up. A second later it may differ by no more
        // than 0.01, which shows that the ball stands still as well as the state.
        var z = match.BallPosition.Z;
        hand.Point(stick, TouchPhase.Ended);
        game.Advance(1);
        Assert.Equal(when, match.mCurrentGamePlayState);
        Assert.Equal(z, match.BallPosition.Z, 0.01f);
        Assert.False(match.ShotRecord.myBattingDataUpdated, "He has hit while nobody played.");
        game.Press(Key.Escape);
        game.Advance(0.3);
        // He can take it again.
        hand.Point(stick, TouchPhase.Began);
        game.Advance(0.1);
        Assert.True(Hand.Find("scope").IsActive);
        var scored = false;
        // Listens only from here on, so that it is the second release that must lead to a score.
        match.BallScored += () => scored = true;
        hand.Point(stick, TouchPhase.Ended);
        Assert.True(game.AdvanceUntil(() => scored, 40));
        Assert.Empty(complaints);
    }

    [Fact]
    public void A_ball_that_is_let_go_behind_the_question_is_not_bowled()
    {
        var match = Begin(PlayerState.eBowlingTeam);
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 30));
        game.Advance(0.8);
        var ball = Hand.Find("bowling ball").Middle;
        // The drag goes its full way but the finger stays down. The release behind the question
        // comes at the same point, so it would be a complete throw if it were heard.
        hand.Drag(ball, ball - new Vector2(0, 120), letGo: false);
        game.Press(Key.Escape);
        game.Advance(0.4);
        Assert.True(game.Sees("QUIT MATCH?"));
        hand.Point(ball - new Vector2(0, 120), TouchPhase.Ended);
        game.Advance(0.5);
        Assert.Equal(GamePlayState.eBowlingControlSelection, match.mCurrentGamePlayState);
        game.Press(Key.Escape);
        game.Advance(0.4);
        hand.Drag(ball, ball - new Vector2(0, 120), letGo: true);
        // The states are compared by their order, so whatever comes after the selection will do.
        // Half a second is all it gets: the release must have its effect at once.
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState > GamePlayState.eBowlingControlSelection, 0.5), "He can't bowl any more.");
        Assert.Empty(complaints);
    }

    /// <summary>Another window comes before the game, or a gamepad loses its cable: that lets go of all keys.</summary>
    [Theory]
    [InlineData("SCOPE")]
    [InlineData("DRAG")]
    public void Who_loses_hold_of_his_keys_has_not_hit(string way)
    {
        // Chosen before the match begins. The name is turned into its place in the list, and a
        // name that isn't in it would give -1.
        OlderWays.BattingChoice = OlderWays.Batting.ToList().FindIndex(each => each.Name == way);
        // The key is built from the name of the class, so renaming the class changes the key as
        // well.
        Preferences.Set("WayShown_" + nameof(BattingControllerOptionA), 3);
        var match = Begin(PlayerState.eBattingTeam);
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 30));
        game.Advance(0.8);
        Hold(Key.Space);
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlerThrowBall, 20));
        game.Advance(0.1);
        LoseHold();
        Assert.False(match.ShotRecord.myBattingDataUpdated, "He has hit.");
        // The counterpart to the lost hold: pressed again, held for 0.3 seconds and let go in the
        // ordinary way, without the host's flag, the same key does hit.
        Hold(Key.Space);
        game.Advance(0.3);
        game.Host.KeysHeld.Clear();
        game.Advance();
        Assert.True(match.ShotRecord.myBattingDataUpdated, "He can't hit any more.");
        Assert.Empty(complaints);
    }

    /// <summary>
    /// The cases come from the list itself, so a way that is added there is tested without a change
    /// here.
    /// </summary>
    public static TheoryData<string> Arms => [.. OlderWays.Bowling.Select(static way => way.Name)];

    /// <summary>In every way to bowl something would be decided by it.</summary>
    [Theory]
    [MemberData(nameof(Arms))]
    public void Who_loses_hold_of_his_keys_still_has_his_ball(string way)
    {
        OlderWays.BowlingChoice = OlderWays.Bowling.ToList().FindIndex(each => each.Name == way);
        var match = Begin(PlayerState.eBowlingTeam);
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 30));
        game.Advance(0.8);
        // Some ways may ask for several presses until all is decided, so up to six are given. Each
        // round first loses hold of the key, which must decide nothing, and then presses and
        // releases it properly.
        for (var press = 0; press < 6 && match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection; press++)
        {
            Hold(Key.Space);
            game.Advance(0.2);
            // This way has decided on the press itself, so there is no hold left that could be
            // lost.
            if (match.mCurrentGamePlayState != GamePlayState.eBowlingControlSelection) break;
            LoseHold();
            Assert.Equal(GamePlayState.eBowlingControlSelection, match.mCurrentGamePlayState);
            Hold(Key.Space);
            game.Advance(0.35);
            game.Host.KeysHeld.Clear();
            game.Advance(0.3);
        }
        // Whatever he has stopped at, his ball or his ability is on its way.
        Assert.NotEqual(GamePlayState.eBowlingControlSelection, match.mCurrentGamePlayState);
        Assert.Empty(complaints);
    }

    /// <summary>
    /// The key counts both as held, until somebody clears it, and as newly pressed. One frame is
    /// played so that the game takes notice.
    /// </summary>
    private void Hold(Key key)
    {
        game.Host.KeysHeld.Add(key);
        game.Host.KeysPressed.Add(key);
        game.Advance();
    }

    /// <summary>
    /// The keys go up in the same frame in which the host says that it has lost the hand. Cleared
    /// without that flag, they would count as let go on purpose.
    /// </summary>
    private void LoseHold()
    {
        game.Host.KeysHeld.Clear();
        game.Host.HasLostHand = true;
        game.Advance();
    }

    /// <summary>Another way to bat, chosen in the middle of a ball, is there with the next one.</summary>
    [Theory]
    [InlineData(GamePlayState.eBowlingControlSelection)]
    [InlineData(GamePlayState.eBowlerThrowBall)]
    [InlineData(GamePlayState.eBallInField)]
    public void Another_way_to_bat_can_be_chosen_at_any_moment(GamePlayState when)
    {
        var match = Begin(PlayerState.eBattingTeam);
        Game.Service<KeyPlayer>().Match = match;
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == when, 60));
        OlderWays.BattingChoice = 2;
        match.mGamePlayUIController.FollowSettings();
        var balls = 0;
        match.BallScored += () => balls++;
        // The second score since the choice isn't enough: the state must also have come round to
        // the next selection, where the new control is shown. The message is made after the
        // waiting, so it names the state in which the match got stuck.
        Assert.True(game.AdvanceUntil(() => balls == 2 && match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 90),
            match.mCurrentGamePlayState.ToString());
        game.Advance(0.6);
        Assert.True(Hand.Find("POWER").IsActive);
        Assert.Empty(complaints);
    }
}
