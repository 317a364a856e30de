/*
 * Plays matches without a screen and checks that what a spectator reads agrees with what the match
 * has counted. A test starts the headless host from a seed, begins a match on it and hangs
 * handlers on match events; then it advances the game until a condition holds or a time limit runs
 * out. The handlers keep what they see in captured locals, which later handlers or the final
 * assertions compare. Where no event tells of a change on the screen, the test looks after every
 * step instead. Seeds fix the course of play, so several tests go on until enough of the wanted
 * balls have come.
 */
using Quorvale.Engine;

namespace Quorvale.Tests;

public sealed class AnnouncedScoreTests
{
    /// <summary>A decision has its film: the score on the screen doesn't wait for the end of it.</summary>
    [Fact]
    public void The_score_changes_with_the_announcement_and_the_book_agrees()
    {
        using var game = HeadlessHost.Start(4);
        var match = PlayedMatch.Begin(4).Match;
        // Empty means that the ball in play has had no decision announced.
        var read = "";
        List<(string Book, string Read)> decisions = [];
        match.GamePlayStateChanged += (_, entered) =>
        {
            // The board is read on entering the umpire's state, before BallScored comes for the
            // same ball. Reading it later would also pass a score that had waited for the film.
            if (entered == GamePlayState.eDroneUmpireState) read = Game.All<ScoreBoard>().Single().Score is var board ? $"{board.Score} {board.Overs}" : "";
        };
        match.BallScored += () =>
        {
            if (read.Length == 0) return;
            var balls = match.scoreboard.currentBowlingTeam.totalBalls;
            // The book is written the way the board words it. Eight balls give 8 / 6 = 1 and 8 % 6
            // = 2, so the text ends in "OVERS - 1.2(2)".
            decisions.Add(($"{match.mScoreManager.totalScore}/{match.mScoreManager.totalWickets} OVERS - {balls / 6}.{balls % 6}(2)", read));
            // Without this, a following ball that has no decision would be compared with the old
            // reading.
            read = "";
        };
        Assert.True(game.AdvanceUntil(() => decisions.Count == 4, 400), $"{decisions.Count} decisions");
        Assert.All(decisions, static each => Assert.Equal(each.Book, each.Read));
    }

    /// <summary>In a chase they tell before each ball what is needed. A free hit is worth more.</summary>
    [Fact]
    public void The_boards_announce_a_free_hit_also_in_a_chase()
    {
        using var game = HeadlessHost.Start(4);
        var match = PlayedMatch.Begin(4).Match;
        var (last, atFreeHit) = ("", "");
        // A later wish replaces an earlier one, so when a ball begins this holds the last thing
        // announced before it.
        match.BillboardWanted += what => last = what;
        match.GamePlayStateChanged += (_, entered) =>
        {
            // Free hits of the first innings are passed over, because there is no target yet.
            if (entered == GamePlayState.eBallLoopInitiate && match.Innings.HasTarget && match.Ball.IsFreeHit) atFreeHit = last;
        };
        // The condition is asked again as the game advances, so it also serves to change the match
        // between balls. Both results are overwritten during the transition, which makes the next
        // ball a free hit without waiting for a real no-ball.
        Assert.True(game.AdvanceUntil(() =>
        {
            // As if each ball had been a no-ball.
            if (match.Innings.HasTarget && match.mCurrentGamePlayState == GamePlayState.eTransiction)
                match.Innings.prevBallResult = match.mScoreManager.currentBallResult = BallResult.eNoBall;
            return atFreeHit != "";
        }, 900));
        Assert.Equal("eFreeHit", atFreeHit);
    }

    [Fact]
    public void A_wide_that_has_never_been_is_one_of_nobodys_five()
    {
        using var game = HeadlessHost.Start(4);
        var match = PlayedMatch.Begin(4).Match;
        // A ball has to be under way, or there would be none to call off below.
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlerThrowBall, 60));
        // Two wides go straight into the book without being bowled; the marks follow once
        // UpdateMaxExtraRunInfo is called.
        for (var before = 0; before < 2; before++) match.scoreboard.Judge.Count(new JudgedBall(BallResult.eWideBall, 1, 0));
        match.Innings.UpdateMaxExtraRunInfo();
        var marks = (Widget)match.mGamePlayUIController.Sheet.FindBelow("extras")!;
        Assert.True(marks.IsActive);
        match.EndOfBall.SetConsiderAsDeadBallStatus();
        // Nothing is advanced since the ball was declared dead, so the marks have to vanish within
        // that call and not at some later step.
        Assert.False(marks.IsActive);
    }

    [Fact]
    public void Nobody_needs_runs_any_more_once_all_are_out()
    {
        using var game = HeadlessHost.Start(4);
        var match = PlayedMatch.Begin(4).Match;
        var board = Game.All<ScoreBoard>().Single();
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 60));
        // One six and the end of the innings leave a target of 6 + 1 = 7, with two overs of six
        // balls to get it.
        match.scoreboard.Judge.Count(new JudgedBall(BallResult.eSix, 6, 0));
        match.scoreboard.InnningsOver();
        match.HudDisplayUpdate.DisplayTarget();
        Assert.Equal("NEED 7 RUNS\nIN 12 BALLS", board.Need);
        // Only the announcement changes here, the book still has no wicket. The empty text
        // therefore proves that DisplayTarget goes by what has been announced.
        match.mScoreManager.Announced = (1, Judge.WicketsOfInnings, 1);
        match.HudDisplayUpdate.DisplayTarget();
        Assert.Equal("", board.Need);
    }

    /// <summary>Whoever skips the film has the ball in the book before its banner ends.</summary>
    [Fact]
    public void Nobody_is_all_out_with_the_second_wicket()
    {
        using var game = HeadlessHost.Start(4);
        var play = PlayedMatch.Begin(4);
        var (isOver, isToldTooSoon) = (false, false);
        play.Finished += _ => isOver = true;
        while (!isOver && Time.Now < 1500)
        {
            // The key is pressed again at every step while a film runs, so that none of them is
            // seen to its end.
            if (play.Match.mTimelineManager.IsPlaying) game.Host.KeysPressed.Add(Key.Space);
            game.Advance();
            // Another ball comes.
            isToldTooSoon |= play.Match.mCurrentGamePlayState == GamePlayState.eTransiction && game.Sees("ALL OUT");
        }
        // The first value tells a finished match from a loop that ran into its time limit, where
        // the second would prove little.
        Assert.Equal((true, false), (isOver, isToldTooSoon));
    }

    /// <summary>A ball that bounces before it comes to its board is worth nothing yet.</summary>
    [Fact]
    public void Nothing_is_called_before_the_board_is_hit()
    {
        var boundaries = 0;
        // Takes seeds 3, 7, 11 and so on. A match is played to its end even if the twelfth
        // boundary falls early in it.
        for (var seed = 3; boundaries < 12; seed += 4)
        {
            using var game = HeadlessHost.Start(seed);
            var play = PlayedMatch.Begin(seed, StadiumName.Indoor_Kolkata);
            var isOver = false;
            play.Finished += _ => isOver = true;
            play.Match.BoundaryScored += _ =>
            {
                boundaries++;
                // The flag must already be off when the boundary is called; while it is on, the
                // ball has yet to meet its board.
                Assert.False(play.Match.mScoreManager.mIsCollisionAllowForActualBall, $"match {seed}, ball {play.Match.Innings.ballCounter + 1}");
            };
            Assert.True(game.AdvanceUntil(() => isOver, 1500));
        }
    }

    /// <summary>Whoever has hit a board for four or six reads it on the score at once, and waits for nobody who fetches the ball.</summary>
    [Fact]
    public void A_great_hit_between_walls_counts_at_its_board_and_the_ball_is_soon_over()
    {
        var (hits, faults) = (0, new List<string>());
        for (var seed = 7; hits < 10; seed++)
        {
            using var game = HeadlessHost.Start(seed);
            var play = PlayedMatch.Begin(seed, StadiumName.Indoor_Kolkata);
            var match = play.Match;
            // The two times are real time, and 0 stands for "not yet".
            var (isOver, before, struck, counted) = (false, 0, 0.0, 0.0);
            play.Finished += _ => isOver = true;
            match.WallHit += (_, _, isFirst) =>
            {
                // Later walls don't restart the clock. Balls with a tried catch are left out, as
                // the catch has to be settled first.
                if (isFirst && match.mScoreManager.mFirstWallHitResult.IsBoundary() && !match.Chase.IsCatchTried) struck = Time.RealNow;
            };
            match.GamePlayStateChanged += (_, entered) =>
            {
                if (entered == GamePlayState.eBallLoopInitiate) (before, struck, counted) = (match.mScoreManager.OnBoards.Runs, 0, 0);
                // Where there is more to read than what the board says, there is time for it.
                if (entered != GamePlayState.eDroneUmpireState || struck == 0 || match.Runs.totalCountThroughRunning > 0 || match.mScoreManager.Worth.IsSpecial) return;
                hits++;
                // A hit that was never counted is caught as well: struck at 40.0 with counted
                // still 0 gives -40, which is below 0. The second limit allows two seconds from
                // the board to the decision.
                if (counted - struck is < 0 or > 0.1 || Time.RealNow - struck > 2)
                    faults.Add(FormattableString.Invariant($"match {seed}: counted after {counted - struck:0.0} s, over after {Time.RealNow - struck:0.0}"));
            };
            while (!isOver && Time.RealNow < 1500)
            {
                game.Advance();
                // The score is looked at after the step, so the time noted can be a step late; the
                // tenth of a second above leaves room for that.
                if (counted == 0 && match.mScoreManager.OnBoards.Runs != before) counted = Time.RealNow;
            }
        }
        Assert.Empty(faults);
    }

    /// <summary>What a wall has brought and what was run for it is read as one sum, and not in pieces afterwards.</summary>
    [Fact]
    public void Runs_between_the_wickets_are_told_together_with_those_of_the_wall()
    {
        using var game = HeadlessHost.Start(2);
        var play = PlayedMatch.Begin(2, StadiumName.Indoor_Kolkata);
        var (match, sums, isOver) = (play.Match, 0, false);
        play.Finished += _ => isOver = true;
        List<string> seen = [];
        match.GamePlayStateChanged += (_, entered) =>
        {
            // Keeps the texts of one ball apart from those of the ball before.
            if (entered == GamePlayState.eBallInField) seen.Clear();
        };
        match.BallScored += () =>
        {
            // Leaves balls with exactly one run between the wickets, one to three from the wall
            // and no wicket, which have a sum to show.
            if (match.Runs.totalCountThroughRunning != 1
                || match.mScoreManager.mFirstWallHitResult is not (BallResult.eRun1 or BallResult.eRun2 or BallResult.eRun3)
                || match.mScoreManager.currentBallResult.IsOut())
                return;
            sums++;
            // A wall worth 2 and one run must show "2 + 1" and nothing else from the list below. A
            // "+2" seen earlier would be a second entry and fail.
            Assert.Equal([$"{match.mScoreManager.declearedRun} + 1"], seen);
        };
        while (!isOver && Time.Now < 1500)
        {
            game.Advance();
            // The range relies on the order of the states in their enum. A text is noted once,
            // however many steps it stays.
            foreach (var words in new[] { "+1", "+2", "+3", "1 + 1", "2 + 1", "3 + 1" })
                if (match.mCurrentGamePlayState is >= GamePlayState.eBallInField and <= GamePlayState.eRelaxState && !seen.Contains(words) && game.Sees(words))
                    seen.Add(words);
        }
        // Makes sure that the comparison above was reached at least twice.
        Assert.True(sums > 1);
    }

    /// <summary>Between walls, too, one reads why a ball brings more than its board says.</summary>
    [Theory]
    [InlineData(BallResult.eSix, "SIX!", "6 + 6")]
    [InlineData(BallResult.eRun2, "+2", "2 + 2")]
    [InlineData(BallResult.eMinus2, "-2", "")]
    [InlineData(BallResult.eFour, "FOUR!", "5 + 5", true)]
    public void A_wall_says_what_it_brings_and_an_ability_what_it_adds(BallResult board, string first, string then, bool isNoBall = false)
    {
        using var game = HeadlessHost.Start(4);
        var match = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBattingTeam,
            Stadium: StadiumName.Indoor_HongKong)).Match;
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 30));
        // Set before the board is hit, so that the extra run is in the sum: 4 + 1 = 5, and the
        // doubling adds another 5, hence "5 + 5".
        if (isNoBall) match.mScoreManager.currentBallResult = BallResult.eNoBall;
        match.mScoreManager.HitScorePointer(board, GameBehaviour.eNormal, default, 0);
        match.mScoreManager.abilityRunMultiplier = 2;
        match.WallCalls.HudDisplayUpdateForMultipleRunsIndoor();
        // What the board brings has to appear first, within two seconds; the sum with the ability
        // may follow within four more. A row with an empty second text checks the first alone.
        Assert.True(game.AdvanceUntil(() => game.Sees(first), 2), first);
        if (then.Length > 0) Assert.True(game.AdvanceUntil(() => game.Sees(then), 4), then);
    }
}
