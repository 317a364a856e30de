/*
 * Checks that one button, or the stick, is enough to play a match. Most of these tests start a
 * short match on a headless game, set its state from outside, and then advance time until a
 * condition holds or the allowed seconds have run out. What a button does goes through
 * Gamepad.KeysOf, which names the keys it stands for at that moment, so the same button can be
 * Space during a ball and Enter when a question is open. The test class holds one game for each
 * test and disposes of it afterwards.
 */
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>Whoever leans back with a gamepad can do all that keys can.</summary>
public sealed class GamepadTests : IDisposable
{
    private readonly Game game = HeadlessHost.Start();

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(PlayerState.eBattingTeam)]
    [InlineData(PlayerState.eBowlingTeam)]
    public void One_button_bats_and_bowls(PlayerState side)
    {
        BackendTables.Tell();
        BackendTables.TellOfLegends();
        var match = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), side, Kind: MatchType.ePracticeModeMatch)).Match;
        match.Fixture.GetCurrentMatchCount = 9;
        var player = Game.Service<KeyPlayer>();
        (player.Match, player.HasGamepad) = (match, true);
        // Batting, a ball counts once it is in the field, so the stroke must have met it; bowling,
        // it counts as soon as the run-up begins. More than 2 means that the button has to work
        // three times in a row.
        var (done, late) = (0, 0);
        match.GamePlayStateChanged += (_, state) =>
        {
            if (state == (match.IsBatting ? GamePlayState.eBallInField : GamePlayState.eBowlerRunnerUp)) done++;
            // A run-up that begins with more than 10 seconds left to the ball is counted apart,
            // and one of them fails the test.
            if (state == GamePlayState.eBowlerRunnerUp && !match.IsBatting && match.RunUp.SecondsToBall > 10) late++;
        };
        Assert.True(game.AdvanceUntil(() => done > 2, 150), $"{done} balls, now {match.mCurrentGamePlayState}");
        Assert.Equal(0, late);
    }

    [Fact]
    public void The_stick_says_where_the_ball_shall_go()
    {
        BackendTables.Tell();
        BackendTables.TellOfLegends();
        var match = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBattingTeam,
            Kind: MatchType.ePracticeModeMatch)).Match;
        match.Fixture.GetCurrentMatchCount = 9;
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 60));
        game.Host.Gamepad.Stick = new(-0.5f, 0.5f);
        // Equal shares of both axes make a diagonal: x of -0.5 with y of 0.5 has to come out at
        // 315 degrees, within half a degree.
        Assert.True(game.AdvanceUntil(() => MathF.Abs(match.BattingController!.GetFinalDirectionAngle(false) - 315) < 0.5f, 5),
            $"{match.BattingController!.GetFinalDirectionAngle(false)}");
        // It stays there for the stroke.
        game.Host.Gamepad.Stick = default;
        game.Advance(0.2);
        Assert.Equal(315, match.BattingController!.GetFinalDirectionAngle(false), 0.5f);
    }

    /// <summary>Nobody else waits for him: the match goes on meanwhile.</summary>
    [Theory]
    [InlineData("leave")]
    [InlineData("own field")]
    public void Whoever_is_asked_something_against_another_player_answers_with_the_same_button(string key)
    {
        BackendTables.Tell();
        var play = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBowlingTeam, Kind: MatchType.eRealPlayerOnlineMatch));
        play.Match.Fixture.GetCurrentMatchCount = 12;
        play.Object.Add<MatchExchange>(made => (made.Match, made.Send) = (play.Match, static _ => { }))
            .OnHandleReceivedMessage(new Api.Envelope { BatsmenInfo = new Api.BatsmenInfo() });
        Assert.True(game.AdvanceUntil(() => play.Match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection && game.Reaches(key), 20));
        // The question can be reached by now, but the button still belongs to the ball. Only after
        // the answer is pressed does it have to stand for Enter, while time runs on at scale 1.
        Assert.Equal([Key.Space], game.Host.Gamepad.KeysOf(PadButton.South));
        game.Press(key);
        game.Advance(0.5);
        Assert.Equal(1, Time.Scale);
        Assert.Equal([Key.Enter], game.Host.Gamepad.KeysOf(PadButton.South));
    }

    [Fact]
    public void A_button_stays_the_key_that_it_was_when_it_went_down()
    {
        var pad = game.Host.Gamepad;
        var key = Key.Space;
        // The lambda reads the local variable each time it is asked, so setting key to Enter below
        // changes the meaning of the buttons while South is still down.
        pad.KeysOf = _ => [key];
        pad.Tell(PadButton.South, true);
        // The ball is over, and a menu has come.
        key = Key.Enter;
        pad.Tell(PadButton.South, true);
        Assert.Equal([Key.Space], game.Host.KeysHeld);
        pad.Tell(PadButton.West, true);
        // South has to let go of Space, the key it went down with. If it asked KeysOf again it
        // would release Enter, which West holds, and Space would stay down.
        pad.Tell(PadButton.South, false);
        Assert.Equal([Key.Enter], game.Host.KeysHeld);
    }

    /// <summary>The long numbers are those of a gamepad that shakes, one that does not, and a keyboard.</summary>
    [Theory]
    [InlineData("107030000 0\n", true)]
    [InlineData("106020000 0\n", false)]
    [InlineData("0\n", false)]
    public void Linux_tells_which_gamepad_shakes(string abilities, bool does) => Assert.Equal(does, PadMotor.Shakes(abilities));
}
