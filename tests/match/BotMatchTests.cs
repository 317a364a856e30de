using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>The first matches against the computer: what it bowls is thought out, and what it chases was decided beforehand.</summary>
public sealed class BotMatchTests
{
    [Theory]
    [InlineData(MatchType.eLocalBotMatchOutdoor_PlayerBatFirst, StadiumName.Outdoor_Mumbai)]
    [InlineData(MatchType.eLocalBotMatchIndoor, StadiumName.Indoor_Kolkata)]
    public void A_newcomer_plays_a_whole_match(MatchType kind, StadiumName where)
    {
        using var game = HeadlessHost.Start(3);
        BackendTables.Tell();
        var isOver = false;
        var play = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBattingTeam, Stadium: where, Kind: kind, BotWinChance: 0));
        play.Object.Add<ScriptedPlayer>(player => (player.Match, player.Skill, player.Seed) = (play.Match, Skill.Of("fair"), 3));
        play.Finished += _ => isOver = true;
        var match = play.Match;
        var (balls, chased) = (0, 0);
        match.GamePlayStateChanged += (_, state) =>
        {
            if (state != GamePlayState.eBowlerThrowBall) return;
            if (match.IsBowling) chased = match.mBattingAIController.TargetRunForAI;
            else
            {
                balls++;
                Assert.InRange(match.Delivery.myBowlingData.pitchPointerPosz, -12.2f, -2.4f);
                Assert.InRange(MathF.Abs(match.Delivery.myBowlingData.pitchPointerPosx), 0, 0.7f);
            }
        };
        Assert.True(game.AdvanceUntil(() => isOver, 1500));
        Assert.InRange(balls, 3, 14);
        Assert.InRange(chased, 1, Math.Max(8, match.scoreboard.myTeamStats.totalScore));
    }
}
