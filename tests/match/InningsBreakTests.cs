/*
 * Plays seeded matches headlessly up to the change of innings and checks what the player is told
 * there and how the match goes on from it. ShortMatch builds the match, ScriptedPlayer is attached
 * to play it, and the game is advanced until a condition holds, so each check first waits for its
 * moment. Handlers are hooked to the match before the stretch of play they report on. StandsOn
 * ties a widget to the card it lies on, so that the same words elsewhere in the scene don't count.
 */
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>When the sides change, the player must read whose runs they were and what he does next.</summary>
public sealed class InningsBreakTests
{
    [Theory]
    [InlineData(PlayerState.eBattingTeam, "YOU BATTED", "THEY NEED", "NOW YOU BOWL", "ball")]
    [InlineData(PlayerState.eBowlingTeam, "THEY BATTED", "YOU NEED", "NOW YOU BAT", "bat")]
    public void The_card_between_the_innings_speaks_of_the_right_side(PlayerState first, string made, string need, string next, string gear)
    {
        using var game = HeadlessHost.Start(4);
        BackendTables.Tell();
        var play = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), first, Overs: 1));
        play.Object.Add<ScriptedPlayer>(player => (player.Match, player.Skill, player.Seed) = (play.Match, Skill.Of("good"), 4));
        var runs = 0;
        // Keeps the total as of the latest ball in a local, because the checks below still need
        // the first side's runs when the board has gone back to 0/0.
        play.Match.BallScored += () => runs = play.Match.mScoreManager.totalScore;
        FirstInningEndPanel? card = null;
        // The condition also fills card, which is why card can be used without a null check once
        // this has passed.
        Assert.True(game.AdvanceUntil(() => (card = Game.First<FirstInningEndPanel>()) != null, 400));

        var lines = Game.All<Widget>().Where(each => StandsOn(each, card!)).Select(static line => line.Caption).ToArray();
        Assert.Contains(made, lines);
        Assert.StartsWith($"{runs}/", Game.All<SideScore>().Single(each => StandsOn(each, card!)).Score, StringComparison.Ordinal);
        // One run more than the others made wins: after 17 runs the card must say 18, and so must
        // the target on the board below.
        Assert.Contains($"{need} {runs + 1} TO WIN", lines);
        Assert.Contains(lines, line => line.EndsWith(next, StringComparison.Ordinal));
        // The board above still tells what they made, until the others begin.
        Assert.StartsWith($"{runs}/", Game.All<ScoreBoard>().Single().Score.Score, StringComparison.Ordinal);
        // The states are compared by their order, so a match that has already gone beyond the
        // bowling choice within one step passes too.
        Assert.True(game.AdvanceUntil(() => play.Match.mCurrentGamePlayState >= GamePlayState.eBowlingControlSelection, 30));
        var board = Game.All<ScoreBoard>().Single();
        Assert.StartsWith(gear, board.Own.Gear, StringComparison.OrdinalIgnoreCase);
        Assert.Equal(("0/0", $"Target : {runs + 1}"), (board.Score.Score, board.Target));
    }

    /// <summary>Behind the cards one still sees the ground, for as long as he chooses.</summary>
    [Fact]
    public void While_the_next_bowler_is_chosen_no_ball_hangs_in_the_air_time_runs_as_ever_and_the_boards_count_the_last_one()
    {
        using var game = HeadlessHost.Start(8);
        BackendTables.Tell();
        var play = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBowlingTeam, Seed: 8));
        play.Object.Add<ScriptedPlayer>(player => (player.Match, player.Skill, player.Seed) = (play.Match, Skill.Of("good"), 8));
        var (match, told, seen) = (play.Match, "", new List<(string, bool, float)>());
        // Each billboard overwrites the one before, so told holds the latest together with the
        // ball count at the moment it was asked for.
        match.BillboardWanted += what => told = $"{what} {match.Innings.ballCounter}";
        match.GameStateChanged += (left, entered) =>
        {
            // The ball and the clock are read inside the event, at the very change of state; a
            // look after the next frame could find them altered.
            if (left == GameState.eGamePlayRunning && entered == GameState.eBowlerChoosePanel) seen.Add((told, match.actualBall.IsActive, Time.Scale));
        };
        Assert.True(game.AdvanceUntil(() => seen.Count == 1 && match.mCurrentGamePlayState == GamePlayState.eBowlerThrowBall, 900));
        // One entry is expected: the scorecard was asked for when six balls were counted, the ball
        // was out of sight, and time ran at its normal rate of 1.
        Assert.Equal([("eDynamicScorecard 6", false, 1)], seen);
        Assert.True(match.actualBall.IsActive);
    }

    [Fact]
    public void After_a_match_was_given_up_in_the_break_nobody_takes_the_field_again()
    {
        using var game = HeadlessHost.Start(4);
        BackendTables.Tell();
        var play = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1),
            PlayerState.eBattingTeam, Overs: 1, LetsPlayerChoose: true));
        play.Object.Add<ScriptedPlayer>(player => player.Match = play.Match);
        Assert.True(game.AdvanceUntil(static () => Game.First<FirstInningEndPanel>() != null, 400));
        var stretches = new List<GameFlowState>();
        // Hooked up only now that the card is there, so whatever the first innings entered is not
        // in the list and it must stay empty.
        play.Entered += stretches.Add;
        play.Match.Fixture.OnMatchForfeit(aIsMyTeamWin: false);
        game.Advance(40);
        Assert.Empty(stretches);
        Assert.Equal((GameState.eMatchFinish, GamePlayState.eNone), (play.Match.mCurrentGameState, play.Match.mCurrentGamePlayState));
    }

    /// <summary>
    /// Climbs from parent to parent until it meets the card, which counts as standing on itself;
    /// running out of parents ends in false.
    /// </summary>
    private static bool StandsOn(SceneObject? thing, SceneObject card) => thing != null && (ReferenceEquals(thing, card) || StandsOn(thing.Parent, card));
}
