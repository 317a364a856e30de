/*
 * Plays short matches with a scripted player to check how many taunts a side gets in the first
 * innings, and that a key press ends the wait for the opponent's. The first test answers offers
 * from inside the condition that drives the host, so the clicks happen while the match runs on.
 * Both tests fill the backend tables, taunts included, before the match starts.
 */
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>Whoever did well may say so.</summary>
public sealed class TauntTests
{
    [Theory]
    [InlineData(PlayerState.eBattingTeam, "Dust Off", 3)]
    [InlineData(PlayerState.eBowlingTeam, "Salute", 6)]
    public void A_side_taunts_twice_in_an_innings_and_the_match_goes_on(PlayerState side, string taunt, int seed)
    {
        using var game = HeadlessHost.Start(seed);
        BackendTables.Tell();
        BackendTables.TellOfTaunts();
        var (isOver, films, offers) = (false, 0, new HashSet<object>());
        var play = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), side, Seed: seed));
        var match = play.Match;
        play.Object.Add<ScriptedPlayer>(player => (player.Match, player.Skill, player.Seed) = (match, Skill.Of("good"), seed));
        play.Finished += _ => isOver = true;
        var others = new[] { "Fake Shot", "Disco", "Salty" };
        Assert.True(game.AdvanceUntil(() =>
        {
            // Add is true only for a sheet not met before, so an offer that stays up over many
            // frames is clicked once. It runs before the test of the side, so a sheet first seen
            // in another player state is used up unanswered.
            if (match.mGamePlayUIController.Sheet.FindBelow("taunts") is { } offered && offers.Add(offered) && match.Innings.mCurrentPlayerState == side)
            {
                // The case's own taunt comes first; the others stand in when it is missing or
                // disabled. First throws if none can be pressed.
                var wanted = others.Prepend(taunt).Select(name => offered.FindBelow("taunt " + name) as Pressable)
                    .First(static key => key is { IsEnabled: true })!;
                wanted.Click();
                films++;
            }
            return isOver || match.Fixture.mFirstInningOver;
        }, 900), $"The match hangs in {match.mCurrentGamePlayState}.");
        var told = side == PlayerState.eBattingTeam ? match.scoreboard.myTeamStats.totalTauntBatCount : match.scoreboard.myTeamStats.totalTauntBallCount;
        Assert.Equal(films, told.Distinct().Count());
        var batted = match.scoreboard.Judge[BattingSide.First];
        // A boundary hit or a wicket taken earns one taunt, up to the maximum: a side with a
        // single boundary must have clicked exactly once.
        Assert.Equal(Math.Min(TauntSytem.MaximumTauntPerMatch, side == PlayerState.eBattingTeam ? batted.Boundaries : batted.mTotalWickets), films);
    }

    [Fact]
    public void Who_clicks_the_decision_away_does_not_wait_for_the_computers_taunt()
    {
        using var game = HeadlessHost.Start(3);
        BackendTables.Tell();
        BackendTables.TellOfTaunts();
        var match = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBattingTeam, Seed: 3)).Match;
        match.Object.Add<ScriptedPlayer>(player => (player.Match, player.Skill, player.Seed) = (match, Skill.Of("poor"), 3));
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eDroneUmpireState
            && match.mScoreManager.currentBallResult is BallResult.eCatchOut or BallResult.eBoldOut, 600), "Nobody is out.");
        match.mTauntSytem.UpdateTauntRelatedDataForOpponent(new TauntRelatedData { mIsBattingTaunt = false });
        game.Advance(0.5f);
        // The opponent's taunt has been handed in by now, and after this key the state must be
        // left within half a second.
        game.Press(Key.Space);
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState != GamePlayState.eDroneUmpireState, 0.5f), "There is still something to wait for.");
    }
}
