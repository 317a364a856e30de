/*
 * Checks that a wicket is told alike on the exit card, in the scorebook and in the batting order.
 * The first two tests play short matches on the headless host: handlers and wrapped callbacks
 * gather what happens while AdvanceUntil runs the game, and the verdict is read from those
 * variables afterwards. The other two play no match and hand a made-up ball or dismissal straight
 * to the scoring types.
 */
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>A batter who leaves sees his innings as it will stand in the book.</summary>
public sealed class DismissalTests
{
    [Fact]
    public void The_card_of_a_batter_who_is_out_says_what_the_book_says()
    {
        var (ways, faults) = (new HashSet<BallResult>(), new List<string>());
        // Seeds 1 to 4 are played in any case, later ones only while fewer than two ways of
        // getting out have matched the book. If the first four bring nothing but bowled, seed 5
        // follows, and so on up to 24.
        for (var seed = 1; seed <= 24 && (seed <= 4 || ways.Count < 2); seed++)
        {
            using var game = HeadlessHost.Start(seed);
            BackendTables.Tell();
            var isOver = false;
            var play = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBattingTeam, Seed: seed));
            var match = play.Match;
            play.Object.Add<ScriptedPlayer>(player => (player.Match, player.Skill, player.Seed) = (match, Skill.Of(seed % 2 == 0 ? "poor" : "fair"), seed));
            play.Finished += _ => isOver = true;
            Dismissal? told = null;
            match.BallScored += () =>
            {
                // Whoever still waits for his first ball has batted, too.
                if (match.mBatsmanManager.mNonStrikerBatsman?.myCharacter.GetMyCharacterId is { } partner
                    && match.scoreboard.GetBatterStats(partner) is { HasComeIn: false }) faults.Add($"{seed}: {partner} is not in the book");
                if (!match.mScoreManager.currentBallResult.IsOut()) return;
                if (!match.Ball.mCrowdBoundarySoundTrigger) faults.Add($"{seed}: the stands are silent after {told?.How}");
                // Without a card the lookup asks for CharacterId.None. The condition below tests
                // told for null first, so book is not touched then and the seed is noted as a
                // fault.
                var book = match.scoreboard.GetBatterStats(told?.Batter ?? CharacterId.None);
                if (told == null || !book!.gotOut
                    || (book!.totalRuns, book.perBallData.Count, book.fours.Count, book.sixes.Count) != (told.Runs, told.Balls, told.Fours, told.Sixes))
                    faults.Add($"{seed}: {told}");
                else ways.Add(told.How);
                // Cleared after a wicket, because the ??= below would otherwise hold the old card
                // against the next batter who is out.
                told = null;
            };
            Assert.True(game.AdvanceUntil(() =>
            {
                // The sheet is searched whenever the condition is checked, and ??= keeps the first
                // innings found until the wicket is scored.
                told ??= (match.mGamePlayUIController.Sheet.FindBelow("batsman exit") as BatsmanExitController)?.Innings;
                return isOver || match.Fixture.mFirstInningOver;
            }, 600));
        }
        Assert.Empty(faults);
        Assert.True(ways.Count >= 2, string.Join(' ', ways));
    }

    [Fact]
    public void Nobody_is_sent_in_for_a_batter_run_out_with_the_winning_run()
    {
        using var game = HeadlessHost.Start();
        BackendTables.Tell();
        var (isOver, isForced, sentIn) = (false, false, 0);
        var play = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBowlingTeam, Seed: 1));
        var match = play.Match;
        play.Object.Add<ScriptedPlayer>(player => (player.Match, player.Skill, player.Seed) = (match, Skill.Of("fair"), 1));
        play.Finished += _ => isOver = true;
        game.Advance(0.1);
        var choose = match.NextBatter.NextBatsmanChooser;
        // The usual chooser is still called, because the first innings goes on only with new
        // batters; just the calls made after that innings are counted.
        match.NextBatter.NextBatsmanChooser = then => { if (match.Fixture.mFirstInningOver) sentIn++; choose(then); };
        Assert.True(game.AdvanceUntil(() =>
        {
            // The flag lets a delivery be settled only once: it is set below when the ball comes
            // nearer than 8, and cleared as soon as the state is no longer eBowlerThrowBall.
            if (match.mCurrentGamePlayState != GamePlayState.eBowlerThrowBall) isForced = false;
            else if (!isForced && match.BallPosition.Z < 8)
            {
                isForced = match.Ball.wideBallCheckingDone = true;
                match.Flight.mIsCheckForBold = match.Flight.mIsBallAllowMovingOnPath = false;
                // Every ball of the first innings is a wicket without a run, so 1 run wins the
                // chase. Its first ball is a run-out with 1 run completed, which gives the 1 run,
                // 1 wicket and 0 batters sent in that are expected below.
                match.mScoreManager.currentBallResult = match.Fixture.mFirstInningOver ? BallResult.eRunOut : BallResult.eBoldOut;
                match.Runs.totalCountThroughRunning = match.Fixture.mFirstInningOver ? 1 : 0;
                match.EndOfBall.FinishOneBallLoop(0, 0);
            }
            return isOver;
        }, 600));
        Assert.Equal((1, 1, 0), (match.scoreboard.Judge.Batting.mTotalScore, match.scoreboard.Judge.Batting.mTotalWickets, sentIn));
    }

    [Fact]
    public void Who_is_run_out_at_the_other_end_is_out_and_not_the_striker()
    {
        using var game = HeadlessHost.Start();
        BackendTables.Tell();
        var (side, squad) = (new Team(), PlayedMatch.Squad(0));
        side.Init(squad, new ScoreHolder(), new ScoreHolder());
        var (striker, partner) = (squad.characterSharedDataList[0].mCharacterId, squad.characterSharedDataList[1].mCharacterId);
        // The striker faces the ball, but Out names his partner, so gotOut may stand only with the
        // second of the squad. Both must count as having come in after this single ball.
        side.UpdateBatsmanStats(new ScoredBall(1, striker, CharacterId.Trishot, BallResult.eRunOut, 1, 1, IsOutdoor: true, BatsmanOutput.eGoodShot,
            new MyBowlingData(), 60, Out: partner, NonStriker: partner));
        Assert.Equal([partner], side.batsmanStats.Where(static each => each.gotOut).Select(static each => each.characterId));
        Assert.Equal([striker, partner], side.batsmanStats.Where(static each => each.HasComeIn).Select(static each => each.characterId));
    }

    /// <summary>
    /// Marcus is the bowler in each row. A catch by the bowler himself becomes "C and B", a run-out
    /// names the fielder alone, and bowled leaves out the fielder although one is passed.
    /// </summary>
    [Theory]
    [InlineData(BallResult.eCatchOut, "Astrid", "C Astrid  B Marcus")]
    [InlineData(BallResult.eCatchOut, "Marcus", "C and B Marcus")]
    [InlineData(BallResult.eStumpedOut, "Astrid", "ST Astrid  B Marcus")]
    [InlineData(BallResult.eRunOut, "Astrid", "R/O Astrid")]
    [InlineData(BallResult.eBoldOut, "Astrid", "B Marcus")]
    public void The_book_says_who_did_it(BallResult how, string fielder, string text) =>
        Assert.Equal(text, new Dismissal(CharacterId.Dorez, how, "Marcus", fielder, 0, 1, 0, 0).InBook);
}
