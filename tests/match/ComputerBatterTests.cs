/*
 * Checks the computer's batting, from bare sums up to whole matches. The first tests call
 * InningsPlan and RequiredRate with plain numbers and need no game. The later ones start a
 * headless game, tell it the backend's tables and then start a match, in that order; those that
 * judge a stroke also wait until a ball is on its way. The last test plays whole matches and
 * counts what the batter wanted from the balls of the chase.
 */
using Api;
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>The computer at the bat goes for what it needs, and sees where the field leaves room.</summary>
public sealed class ComputerBatterTests
{
    // The more haste, the more boundaries and the more wickets.
    private static readonly BattingAIProbability[] Ways =
    [
        new() { Out = 4, ZeroRun = 40, Single = 90, Four = 98 }, new() { Out = 8, ZeroRun = 36, Single = 78, Four = 94 },
        new() { Out = 12, ZeroRun = 34, Single = 66, Four = 89 }, new() { Out = 20, ZeroRun = 40, Single = 55, Four = 78 },
    ];

    /// <summary>
    /// Each row gives a range for the index into Ways, from 0 for the calmest to 3 for the boldest.
    /// So 1 run from 6 balls must give 0, while 6 from the last ball must give 3.
    /// </summary>
    [Theory]
    [InlineData(1, 6, 1, 0, 0)]
    [InlineData(3, 10, 3, 0, 2)]
    [InlineData(24, 10, 3, 2, 3)]
    [InlineData(6, 1, 3, 3, 3)]
    [InlineData(200, 60, 3, 0, 3)]
    // What it can't reach it still goes for.
    [InlineData(52, 12, 3, 2, 3)]
    public void A_side_dares_as_much_as_runs_balls_and_wickets_ask_of_it(int runs, int balls, int wickets, int least, int most) =>
        Assert.InRange(new InningsPlan().Choose(Ways, runs, balls, wickets), least, most);

    /// <summary>Where the tables of whoever runs the backend decide alone, each bound belongs to what comes after it.</summary>
    [Theory]
    [InlineData(20, 0, 0, 2, 10f / 6, 2)]
    [InlineData(20, 12, 3, 2, 0f, 0)]
    [InlineData(21, 10, 6, 2, 11f / 6, 2)]
    [InlineData(13, 0, 0, 1, 13f / 6, 3)]
    [InlineData(12, 0, 0, 1, 2f, 3)]
    [InlineData(5, 9, 4, 1, -2f, 0)]
    [InlineData(3, 0, 0, 1, 0.5f, 1)]
    public void The_rate_that_a_side_needs_chooses_its_table(int target, int score, int balls, int overs, float rate, int band)
    {
        // Three bounds cut the runs needed per ball into bands 0 to 3: 10/6 lies between 1 and 2
        // and gives 2, exactly 0.5 gives 1 and exactly 2 gives 3.
        var tables = new BattingAIData { VeryLowRequiredRunRateRange = 0.5f, DefenciveRequiredRunRateRange = 1, BalanceRequiredRunRateRange = 2 };
        // In the third row 11 runs are missing with 6 of 12 balls left, hence 11/6. A side past
        // its target gets a negative rate, -4 from 2 balls being -2, which falls into band 0.
        Assert.Equal(rate, RequiredRate.Of(target, score, balls, overs));
        Assert.Equal(band, RequiredRate.BandOf(tables, rate));
    }

    [Fact]
    public void Small_targets_have_tables_of_their_own_and_end_without_a_draw()
    {
        // The marks tell which table was picked: 1, 2 or 3 for the size of the target, 100 more
        // for the second chunk, 200 more for the last, and 1000 more for the one with more wickets
        // down.
        var quick = new BotConfigQuickMatch { LowTargetConfig = Of(9, 1), MidTargetConfig = Of(10, 2), HighTargetConfig = Of(11, 3) };
        // Targets up to 15 are low, up to 30 middling, above that high.
        Assert.Equal([1, 2, 2, 3], new[] { 15, 16, 30, 31 }.Select(target => RequiredRate.ChunkOf(quick, target, 0, 0)?.Out));
        // By how far it has come, and from the second wicket on with more care.
        Assert.Equal([1, 1, 101, 201, 1001],
            new[] { (0, 0), (6, 1), (7, 1), (12, 0), (0, 2) }.Select(at => RequiredRate.ChunkOf(quick, 15, at.Item1, at.Item2)?.Out));
        // Until the 9 balls of a low target are used up, Finish returns null. After that it names
        // what is missing: 5 runs ask for a six, 4 for a four, 1 for a single. With the target
        // reached he is to get out, even after 2 balls.
        Assert.Equal([null, AIBattingOutComes.eSix, AIBattingOutComes.eFour, AIBattingOutComes.eSingle, AIBattingOutComes.eOut],
            new[] { (0, 8), (10, 9), (11, 9), (14, 11), (15, 2) }.Select(at => RequiredRate.Finish(quick, 15, at.Item1, at.Item2)));
        Assert.Equal([true, false, false, false],
            new[] { (3, 45), (3, 46), (4, 20), (0, 20) }.Select(at => RequiredRate.IsQuickFinish(quick, at.Item1, at.Item2)));
        // A table with nothing but zeros falls through to a six, not to a dot.
        Assert.Equal(AIBattingOutComes.eSix, RequiredRate.GetExpectedRunWithProbebilityLogic(new(), 0));
        // An owner may leave them half written.
        Assert.Null(RequiredRate.ChunkOf(new BotConfigQuickMatch { LowTargetConfig = new() { MaxBallToReachTarget = 5 } }, 15, 0, 0));

        // The limits are percentages of the target: 6 of 15 is 40 and still the first chunk, 7 is
        // about 47 and the second, 12 is 80 and the last.
        static TargetConfig Of(int balls, int mark) => new()
        {
            MaxBallToReachTarget = balls, ChunkLimits = new() { First = 40, Second = 75 }, FirstChunk = Chunk(mark), SecondChunk = Chunk(mark + 100),
            FinalChunk = Chunk(mark + 200),
        };
        static ChunkSection Chunk(int mark) => new()
        {
            LowWicket = new() { Outcomes = new() { Out = mark } }, HighWicket = new() { Outcomes = new() { Out = mark + 1000 } },
        };
    }

    /// <summary>Nobody is nervous, and nobody has a plan, where every ball shall be a dot.</summary>
    [Theory]
    [InlineData(0, -1)]
    [InlineData(-1, 0)]
    public void The_owners_tables_decide_alone_once_he_puts_them_in_force(float lastBound, int mostBalls)
    {
        using var game = HeadlessHost.Start();
        BackendTables.Tell();
        // The tables are changed in place below, after they were told but before the match starts,
        // so this must be the very object that the game reads.
        var told = BackendTables.TellOfBatting();
        var dots = new BattingAIProbability { ZeroRun = 100 };
        // Every tour is changed, so it does not matter which one the match uses. The bound of 99
        // is more than 30 runs can ask of a ball, so the rate stays below it.
        foreach (var tour in told.BotConfigTourWise)
        {
            (tour.Outdoor.AggressiveRequiredRunRateRange, tour.Outdoor.BalanceRequiredRunRateRange) = (lastBound, 99);
            tour.Outdoor.OnlineVeryLowRequiredRunRate = tour.Outdoor.OnlineDefenciveRequiredRunRate = tour.Outdoor.OnlineBalanceRequiredRunRate =
                tour.Outdoor.EasyVeryLowRequiredRunRate =
                tour.Outdoor.EasyDefenciveRequiredRunRate = tour.Outdoor.EasyBalanceRequiredRunRate = dots;
        }
        foreach (var size in new[] { told.BotConfigQuickMatch.LowTargetConfig, told.BotConfigQuickMatch.MidTargetConfig,
            told.BotConfigQuickMatch.HighTargetConfig })
            size.MaxBallToReachTarget = mostBalls;
        var match = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBowlingTeam)).Match;
        var batter = match.mBattingAIController;
        batter.SetTargetRunForAI(30);
        var wanted = Enumerable.Range(0, 40).Select(_ =>
        {
            batter.UpdateAIBallResult(3, 5, 2);
            return batter.mAIBallResult;
        }).Distinct();
        Assert.Equal([lastBound < 0 ? AIBattingOutComes.eSix : AIBattingOutComes.eZero], wanted);
    }

    [Theory]
    [InlineData(4, 51, false)]
    [InlineData(4, 50, true)]
    [InlineData(3, 51, true)]
    public void Only_a_good_side_with_a_high_goal_scorns_ones_and_twos(int level, int goal, bool takesThem)
    {
        using var game = HeadlessHost.Start();
        BackendTables.Tell();
        var match = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBowlingTeam,
            Stadium: StadiumName.Indoor_Kolkata)).Match;
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 30));
        UsualBall.IsOnItsWay(match);
        var batter = match.mBattingAIController;
        batter.SetTargetRunForAI(goal);
        batter.UpdateAIBallResult(3, 5, level);
        // The wish for a single is put back before each of the 60 tries, because the update may
        // replace it. One single left standing is enough for true; false needs all 60 replaced.
        var meant = Enumerable.Range(0, 60).Select(_ =>
        {
            batter.mAIBallResult = AIBattingOutComes.eSingle;
            batter.UpdateDataForAIBatsman(match.Delivery.myBowlingData, out var _);
            return batter.mAIBallResult;
        }).ToArray();
        Assert.Equal(takesThem, meant.Contains(AIBattingOutComes.eSingle));
    }

    [Fact]
    public void A_batter_hits_his_fours_where_nobody_gets_to_them_and_his_singles_where_there_is_time_to_run()
    {
        using var game = HeadlessHost.Start();
        BackendTables.Tell();
        var match = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBowlingTeam)).Match;
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 30));
        UsualBall.IsOnItsWay(match);

        var sense = new StrokeSense(match);
        var four = sense.Find(4, (85, 100), isLifted: false, toPositiveX: true, blur: 0);
        Assert.True(four.Spare > 0, $"{four}");
        foreach (var fielder in match.mFielderManager.mTotalFielders)
            Assert.True(MathF.Abs(Angles.Between(four.Angle, FielderCoverAreaGenerater.GetAngleFromStrikerPos(fielder.Position))) > 5,
                $"{four} goes to {fielder.Position}");
        Assert.True(sense.Find(1, (40, 60), isLifted: false, toPositiveX: true, blur: 0).Spare > 0);
        // With men all over the ground there is no four, and he knows it.
        var men = match.mFielderManager.mTotalFielders;
        // The men stand evenly on a ring of radius 50. Gather must follow, as the same StrokeSense
        // is asked again and has to reckon with the new field.
        for (var i = 0; i < men.Count; i++) men[i].Position = Zones.GetPosition(i * 360f / men.Count, 50);
        match.AtWork.Gather();
        Assert.True(sense.Find(4, (60, 70), isLifted: false, toPositiveX: true, blur: 0).Spare < 0);
    }

    /// <summary>Outside off he steps across for it; behind his legs there is no bat.</summary>
    [Theory]
    [InlineData(-1.45f, true)]
    [InlineData(1.45f, false)]
    public void Nobody_digs_out_a_ball_that_he_cannot_reach(float across, bool isWide)
    {
        using var game = HeadlessHost.Start();
        BackendTables.Tell();
        var match = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0),
            PlayedMatch.Squad(1, [CharacterId.Revav, CharacterId.Dorez, CharacterId.DezAD]), PlayerState.eBowlingTeam)).Match;
        // The line is mirrored for a left-hander, so that one sign means the same side of the body
        // for both.
        match.Object.Add<ScriptedPlayer>(player => (player.Match, player.Planned) = (match, () => (match.StrikerIsLefty ? -across : across, -11.4f, 80, 0)));
        BallResult? result = null;
        match.BallScored += () => result ??= match.mScoreManager.currentBallResult;
        Assert.True(game.AdvanceUntil(() => result != null, 60));
        Assert.True(isWide == (result == BallResult.eWideBall),
            $"{result}, {match.Shot.CurrentBatsmanOutput}, missed by {match.ShotSearch.mMoveValueForAI_X}, ball {match.Trajectory.P3}, feet {match.mBatsmanManager.GetStrikerBatsmanPos}");
    }

    /// <summary>Only a ball that deceives him, or his nerves, keep him from it now and then.</summary>
    [Fact]
    public void Who_needs_too_much_swings_at_nearly_everything()
    {
        var (chased, dots) = (0, 0);
        for (var seed = 1; seed <= 8 && chased < 12; seed++)
        {
            var match = PlayedMatch.Play(seed, Skill.Of("good"));
            var goal = 1 + match.Balls.Last(static ball => ball.Innings == 1).Total;
            foreach (var ball in match.Balls.Where(static ball => ball.Innings == 2))
            {
                // Balls left, this one included: before ball 3 of over 2 it is 12 - 6 - 2 = 4.
                // Total already holds the runs of this ball, so they are taken off again; with 4
                // left, only a need of 9 or more counts.
                var left = 12 - 6 * (ball.Over - 1) - (ball.Ball - 1);
                if (goal - (ball.Total - ball.Runs) <= 2 * left) continue;
                chased++;
                if (ball.Wanted == AIBattingOutComes.eZero) dots++;
            }
        }
        // At most one in six may be a dot, so 12 such balls allow 2. Too few of them fail the
        // test, so it can't pass on nothing.
        Assert.True(chased >= 12 && dots * 6 <= chased, $"{dots} of {chased}");
    }
}
