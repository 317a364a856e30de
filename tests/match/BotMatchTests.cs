/*
 * Plays short matches against the computer without a window and checks what it wins, bowls, chases
 * and how its captain places fielders. The match tests start a game, hand the player's side to a
 * ScriptedPlayer and let time run until the Finished event sets a local variable. The field tests
 * go through FaceBowler, which stops at the moment before the first ball, then tell the captain of
 * a stroke and have him set his field anew. BackendTables are told before a match starts, and each
 * game is disposed with its test.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>The first matches against the computer: what it bowls is thought out, and what it chases was decided beforehand.</summary>
public sealed class BotMatchTests
{
    [Theory]
    [InlineData(1, false, 50)]
    [InlineData(2, true, 50)]
    [InlineData(3, false, 80)]
    [InlineData(4, true, 0)]
    [InlineData(5, false, 0)]
    [InlineData(0, true, 100)]
    public void The_better_the_computer_the_luckier_it_is_at_the_toss(int difficulty, bool isBotToWin, int expected)
    {
        // One Chance serves all thousand tosses, so they are successive draws and not the same one
        // repeated.
        var chance = new Chance(5);
        // A thousand tosses divided by ten give a percentage: 478 wins are 47.8, which lies within
        // 45 to 55. Where 0 is expected up to 50 wins still pass, and where 100 is expected at
        // least 950 are needed.
        Assert.InRange(Enumerable.Range(0, 1000).Count(_ => Toss.WinsAgainstBot(difficulty, isBotToWin, chance)) / 10f, expected - 5, expected + 5);
    }

    [Theory]
    [InlineData(MatchType.eLocalBotMatchOutdoor_PlayerBatFirst, StadiumName.Outdoor_Mumbai)]
    [InlineData(MatchType.eLocalBotMatchIndoor, StadiumName.Indoor_Kolkata)]
    public void A_newcomer_plays_a_whole_match(MatchType kind, StadiumName where)
    {
        using var game = HeadlessHost.Start(3);
        BackendTables.Tell();
        var isOver = false;
        var play = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBattingTeam,
            Stadium: where, Kind: kind, BotWinChance: 0));
        play.Object.Add<ScriptedPlayer>(player => (player.Match, player.Skill, player.Seed) = (play.Match, Skill.Of("fair"), 3));
        play.Finished += _ => isOver = true;
        var match = play.Match;
        // The handler below fills both, and they are checked only after the match: they also prove
        // that each side really bowled.
        var (balls, chased) = (0, 0);
        match.GamePlayStateChanged += (_, state) =>
        {
            if (state != GamePlayState.eBowlerThrowBall) return;
            // Overwritten with every ball the player bowls, so what remains is the target as it
            // stood at the last one.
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
        // At least 1 shows that a target was read at all. The upper end follows the player's total
        // but never falls below 8: a total of 5 allows 8, a total of 30 allows 30.
        Assert.InRange(chased, 1, Math.Max(8, match.scoreboard.myTeamStats.totalScore));
    }

    /// <summary>He throws them gifts, and they come near; but his first victory is his.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void Nobody_takes_the_first_victory_from_a_newcomer(int seed)
    {
        using var game = HeadlessHost.Start(seed);
        BackendTables.Tell();
        // Null means that the match still runs, so that a defeat ends the waiting just as a
        // victory does.
        bool? hasWon = null;
        var play = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBattingTeam, Seed: seed,
            Kind: MatchType.eLocalBotMatchOutdoor_PlayerBatFirst, BotWinChance: 0));
        play.Match.Fixture.GetCurrentMatchCount = 1;
        // The plan is a constant, so the computer gets the same ball every time, whatever the seed
        // is.
        play.Object.Add<ScriptedPlayer>(player =>
            (player.Match, player.Skill, player.Seed, player.Planned) = (play.Match, Skill.Of("poor"), seed, static () => (0.9f, -3.5f, 45, 0)));
        play.Finished += won => hasWon = won;
        Assert.True(game.AdvanceUntil(() => hasWon != null, 1500));
        var (mine, theirs) = (play.Match.scoreboard.myTeamStats.totalScore, play.Match.scoreboard.mOpponentScoreHolder.mTotalScore);
        Assert.True(hasWon, $"{mine} to {theirs}");
        // The computer has to come near: if the player made 40, it must have made 20 to 40.
        Assert.InRange(theirs, mine / 2, mine);
    }

    [Theory]
    [InlineData(35)]
    [InlineData(-40)]
    [InlineData(150)]
    public void A_captain_who_was_hit_through_a_gap_sends_somebody_there(float degrees)
    {
        using var game = HeadlessHost.Start(3);
        var match = FaceBowler(game);
        var way = Zones.GetPosition(degrees, 30);
        // The first field is set with the same arguments as the second, so that only the stroke
        // seen in between can explain a difference.
        match.Innings.Captain.SetField(0, learns: 100);
        var before = Room();
        match.Innings.Captain.Saw(4, way);
        match.Innings.Captain.SetField(0, learns: 100);
        Assert.True(Room() < before, $"{before} degrees free, then {Room()}");

        // How many degrees the stroke passes beside the nearest fielder: with men at 20 and 60
        // degrees and a stroke at 35 it is 15. Only the stroke is moved by 12.1 along Z before its
        // angle is taken; the fielders' places go in as they are.
        float Room() => match.mFielderManager.FieldPlaces.Min(place =>
            MathF.Abs(Angles.Between(FielderCoverAreaGenerater.GetAngleFromStrikerPos(way with { Z = way.Z - 12.1f }),
            FielderCoverAreaGenerater.GetAngleFromStrikerPos(place))));
    }

    /// <summary>Whoever lifts every ball over the field is waited for: behind the keeper, beside the wicket and straight.</summary>
    [Theory]
    [InlineData(4, -52)]
    [InlineData(48, -14)]
    [InlineData(-44, -24)]
    [InlineData(-6, 50)]
    public void A_captain_puts_men_where_lifted_balls_came_down(float x, float z)
    {
        using var game = HeadlessHost.Start(3);
        var match = FaceBowler(game);
        // The rows are written for a size unit of 60 and grow with the stadium: at 75, (4, -52)
        // becomes (5, -65).
        var down = new Vector3(x, 0, z) * match.Fixture.GetCurrentStadiumSizeUnit / 60;
        // The same spot is handed over twice, first moved by 12 along Z and then as it is. The
        // fielders are compared with the second one.
        match.Innings.Captain.Saw(4, down with { Z = down.Z + 12 }, down);
        match.Innings.Captain.SetField(0, learns: 100);
        Assert.InRange(match.mFielderManager.FieldPlaces.Min(place => Vector3.Distance(place with { Y = 0 }, down)), 0, 12);
    }

    /// <summary>The player bats, and the computer's captain has set his field for the first ball.</summary>
    private static PhysicsSceneManager FaceBowler(Game game)
    {
        BackendTables.Tell();
        BackendTables.TellOfLegends();
        var match = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBattingTeam,
            Kind: MatchType.eLocalBotMatchOutdoor_PlayerBatFirst)).Match;
        // The computer bowls here, yet its ball passes through the same selection state as the
        // player's, so this state marks the moment before the first ball.
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 30));
        return match;
    }
}
