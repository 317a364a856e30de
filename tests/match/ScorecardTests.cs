/*
 * Feeds made-up balls into the scoring classes and checks the winner's line, mission totals, clean
 * overs and scorecard notes that come out. The first test fills a Scoreboard through its judge,
 * one string for each innings, and reads the text from the verdict. The others play no match: each
 * sets up a fresh Team with a squad and two score holders, hands it ScoredBall records and
 * compares its totals. Init comes before the first ball, and a headless game stays open until the
 * test ends.
 */
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>One line says who has won, and by how much.</summary>
public sealed class ScorecardTests
{
    /// <summary>
    /// A chase is won by 3 minus the wickets lost: "4 w 4" passes 6 with 8 for one wicket, which
    /// leaves 2. Equal runs are settled by boundaries: 6 6 and 4 4 4 both make 12, and three beat
    /// two. In the last row x n x n x are the five extras; the 6 between them neither counts as one
    /// nor starts the count again.
    /// </summary>
    [Theory]
    [InlineData(PlayerState.eBattingTeam, "6 6 6 6 6 6 4 0 0 0 0 0", "6 6 6 6 6 1 0 0 0 0 0 0", "MIGHTY DRIVERS WON BY 9 RUNS")]
    [InlineData(PlayerState.eBattingTeam, "6 w w w", "4 w 4", "C.O.A.C.H WON BY 2 WICKETS")]
    [InlineData(PlayerState.eBowlingTeam, "6 w w w", "4 w w 4", "MIGHTY DRIVERS WON BY 1 WICKET")]
    [InlineData(PlayerState.eBowlingTeam, "6 1 w w w", "6 w w w", "C.O.A.C.H WON BY 1 RUN")]
    [InlineData(PlayerState.eBowlingTeam, "6 6 w w w", "4 4 4 w w w", "MIGHTY DRIVERS WON: MORE FOURS AND SIXES, 3 TO 2")]
    [InlineData(PlayerState.eBattingTeam, "x n x n 6 x", "", "MIGHTY DRIVERS WON: FIVE EXTRAS")]
    public void The_winner_and_by_how_much(PlayerState weBegin, string first, string second, string line)
    {
        using var game = HeadlessHost.Start();
        UserSession.Instance.Username = "Mighty Drivers";
        var book = new Scoreboard();
        book.Init(PlayedMatch.Squad(0), PlayedMatch.Squad(1), weBegin, 2);
        LateChase.Count(book.Judge, first);
        // An empty second string stands for a match that is decided in the first innings: nothing
        // closes that innings, and the verdict must be there already. Without one, reading its
        // Value below throws.
        if (second != "")
        {
            book.InnningsOver();
            LateChase.Count(book.Judge, second);
        }
        Assert.Equal(line, MatchSummaryPanel.WinningText(book, book.Verdict!.Value.WeWon));
    }

    /// <summary>After a wide his ability is still at work. He has called it once.</summary>
    [Theory]
    [InlineData(true, false, 6, 1)]
    [InlineData(false, true, 6, 0)]
    [InlineData(false, false, 0, 0)]
    public void What_a_batter_makes_with_his_ability_counts_for_his_mission(bool isCalled, bool isKept, int runs, int calls)
    {
        using var game = HeadlessHost.Start();
        var (side, squad) = (new Team(), PlayedMatch.Squad(0));
        side.Init(squad, new ScoreHolder(), new ScoreHolder());
        // The ball is the same six each time and only the two flags differ. Either flag brings the
        // 6 runs into the ability total, but only a called ability raises the number of calls, so
        // a kept one gives 6 and 0.
        side.UpdateBatsmanStats(new ScoredBall(1, squad.characterSharedDataList[0].mCharacterId, CharacterId.Trishot, BallResult.eSix, 6, 0, IsOutdoor: true,
            BatsmanOutput.ePerfectShot, new MyBowlingData(), 60, HasBattingAbility: isCalled, HasKeptAbility: isKept));
        Assert.Equal((runs, calls), (side.totalAbilityRun, side.totalBatsmenAbility));
    }

    /// <summary>He reads "run 10 runs yourself", "hit 4 sixes", "score 15 runs with abilities": what he has done there counts, and nothing else.</summary>
    [Theory]
    [InlineData("a board between walls, and a run", BallResult.eRun3, BallResult.eNone, 4, 1, false, 1, 4, 0)]
    [InlineData("two runs that count twice", BallResult.eNone, BallResult.eNone, 4, 2, true, 2, 4, 0)]
    [InlineData("a six off a no-ball", BallResult.eNoBall, BallResult.eSix, 7, 0, true, 0, 6, 1)]
    [InlineData("a wide", BallResult.eWideBall, BallResult.eNone, 1, 0, true, 0, 0, 0)]
    public void What_a_batter_has_done_counts_for_his_missions(string what, BallResult result, BallResult behind, int runs, int ran, bool isOutdoor,
        int run, int withAbility, int sixes)
    {
        using var game = HeadlessHost.Start();
        var (side, squad) = (new Team(), PlayedMatch.Squad(0));
        side.Init(squad, new ScoreHolder(), new ScoreHolder());
        side.UpdateBatsmanStats(new ScoredBall(1, squad.characterSharedDataList[0].mCharacterId, CharacterId.Trishot, result, runs, ran, isOutdoor,
            BatsmanOutput.ePerfectShot, new MyBowlingData(), 60, HasBattingAbility: true, ResultInCaseOfNoball: behind));
        // The run for the no-ball itself is not the batter's, so 7 becomes 6. Runs that count
        // twice give 4 with ability but only the 2 that were run. Sixes off no-balls have a
        // counter of their own, hence the sum. The name stands on both sides so that a failure
        // shows its row.
        Assert.Equal((what, run, withAbility, sixes), (what, side.totalRunBtwWicket, side.totalAbilityRun, side.totalSix + side.sixesOffNoBalls));
    }

    /// <summary>Who lets his time run out is told so, and may still have bowled a fair ball. A run-out does not make one of a no-ball.</summary>
    [Theory]
    [InlineData(BallResult.eNone, 3, false, 1)]
    [InlineData(BallResult.eRunOut, 0, false, 1)]
    [InlineData(BallResult.eRunOut, 1, true, 0)]
    [InlineData(BallResult.eWideBall, 0, false, 0)]
    public void An_over_is_clean_when_no_ball_of_it_had_to_be_bowled_again(BallResult first, int status, bool isOffNoBall, int clean)
    {
        using var game = HeadlessHost.Start();
        var (side, squad) = (new Team(), PlayedMatch.Squad(0));
        side.Init(squad, new ScoreHolder(), new ScoreHolder());
        // Only the first ball carries the case. If it has to be bowled again the over grows by
        // one: clean 0 gives 6 + 1 - 0 = 7 balls, clean 1 gives 6.
        for (var i = 0; i < 6 + 1 - clean; i++)
            side.UpdateBowlerStats(new ScoredBall(i + 1, CharacterId.Frio, CharacterId.Trishot, i == 0 ? first : BallResult.eNone, 0, 0, IsOutdoor: true,
                BatsmanOutput.eNoShotPlayed, new MyBowlingData { NoBallStatus = i == 0 ? status : 0, isNoBall = isOffNoBall && i == 0 }, 0, IsOffNoBall: isOffNoBall && i == 0));
        Assert.Equal((clean, 1 - clean), (side.GetOversWithoutExtras(), side.WrongBalls.Count()));
    }

    /// <summary>
    /// A boundary off a no-ball brings its batter the runs, but is none in the book: cards, ties and
    /// careers count the same ones. The card says so.
    /// </summary>
    [Theory]
    [InlineData(BallResult.eSix, BallResult.eNone, 6, 6, 1, 0)]
    [InlineData(BallResult.eNoBall, BallResult.eSix, 7, 6, 0, 1)]
    [InlineData(BallResult.eNoBall, BallResult.eFour, 5, 4, 0, 1)]
    [InlineData(BallResult.eNoBall, BallResult.eNone, 3, 2, 0, 0)]
    public void Boundaries_off_no_balls_are_told_apart(BallResult result, BallResult behind, int runs, int own, int boundaries, int notes)
    {
        using var game = HeadlessHost.Start();
        BackendTables.Tell();
        var (side, squad) = (new Team(), PlayedMatch.Squad(0));
        side.Init(squad, new ScoreHolder(), new ScoreHolder());
        var striker = squad.characterSharedDataList[0].mCharacterId;
        side.UpdateBatsmanStats(new ScoredBall(1, striker, CharacterId.Trishot, result, runs, 0, IsOutdoor: true, BatsmanOutput.eGoodShot,
            new MyBowlingData(), 60, ResultInCaseOfNoball: behind));
        var batter = side.batsmanStats.Single(each => each.characterId == striker);
        // Off a no-ball the batter gets one run less than the ball brought, 7 - 1 = 6 or 5 - 1 =
        // 4. Such a boundary stays out of his fours and sixes and earns one note instead; a
        // no-ball with no boundary behind it earns none.
        Assert.Equal((own, boundaries, notes), (batter.totalRuns, batter.fours.Count + batter.sixes.Count, InningsCard.NotesOn(side).Count()));
    }
}
