/*
 * Checks the umpire's decisions on wides, bowled batters, free hits, hat-tricks and lost matches,
 * and what the player is told of them. Some tests feed positions or results straight to the match,
 * while others let it play on and judge each ball or frame. Most start through Begin, which brings
 * a batting match to the bowler's first selection; those that bowl start their own. The test
 * framework makes a new instance for each case, so every case has its own host, which Dispose
 * ends.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>What the umpire calls that nobody else decides.</summary>
public sealed class UmpireTests : IDisposable
{
    private readonly Game game = HeadlessHost.Start();

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Without openers the squad is left to its default. With them they come first and three fixed
    /// characters follow, so two openers make a squad of five. It returns one second after the
    /// bowler's selection has begun.
    /// </summary>
    private PhysicsSceneManager Begin(params CharacterId[] openers)
    {
        var match = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0, openers is [] ? null
            : [.. openers, CharacterId.Zezo, CharacterId.Gunner, CharacterId.Slingshot]), PlayedMatch.Squad(1), PlayerState.eBattingTeam)).Match;
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 60));
        game.Advance(1);
        return match;
    }

    /// <summary>Metres to the off side of the middle stump; he stands 0.4 beside it.</summary>
    [Theory]
    [InlineData(CharacterId.Revav, CharacterId.DezAD)]
    [InlineData(CharacterId.Dorez, CharacterId.DezAD)]
    public void A_wide_is_out_of_reach_or_behind_the_legs_with_either_hand(CharacterId striker, CharacterId partner)
    {
        var match = Begin(striker, partner);
        Assert.Equal(striker == CharacterId.Dorez, match.StrikerIsLefty);
        // The limits are not the same on both sides: behind the legs a wide starts between 0.3 and
        // 0.7, on the off side between 1.2 and 1.3.
        Assert.Equal([true, true, false, false, false, true], new[] { -1.5f, -0.7f, -0.3f, 0, 1.2f, 1.3f }.Select(IsWide));

        bool IsWide(float toOffSide)
        {
            // The offsets are given towards the off side, so x is mirrored for a left-hander: 1.3
            // becomes -1.3, and the same expected row holds for both.
            var (umpire, x) = (new WideBallDetection(), match.StrikerIsLefty ? -toOffSide : toOffSide);
            umpire.InitWideBallChecker(match.Striker);
            // The checker follows the ball down the pitch in steps of 0.2 before it is asked. At z
            // -13.5 it may not yet call a wide, however far out the ball is; at -13.7 it decides.
            for (var z = -8f; z > -13.6f; z -= 0.2f) umpire.UpdateWideBallRequiredData(new Vector3(x, 0.8f, z), false, match.StrikerIsLefty);
            Assert.False(umpire.CheckWideV3(match.mBatsmanManager.GetStrikerBatsmanPosRoot.X, new Vector3(x, 0.8f, -13.5f), false,
                match.StrikerIsLefty, out _), "It may still be hit.");
            return umpire.CheckWideV3(match.mBatsmanManager.GetStrikerBatsmanPosRoot.X, new Vector3(x, 0.8f, -13.7f), false, match.StrikerIsLefty, out _);
        }
    }

    /// <summary>Bowler, batter and picture go by the same foresight as the umpire.</summary>
    [Fact]
    public void Who_lets_every_ball_through_is_bowled_by_those_that_were_to_hit()
    {
        var match = Begin();
        var (balls, hits) = (0, 0);
        match.BallScored += () =>
        {
            balls++;
            if (match.Ball.HasMetStumps) hits++;
            // What was foreseen for the ball must match what it met, on every ball of the innings.
            // No scripted player is added here, so nobody plays a stroke.
            Assert.Equal(match.Trajectory.mIsBallWillHitOnWicket, match.Ball.HasMetStumps);
        };
        Assert.True(game.AdvanceUntil(() => match.IsBowling, 600));
        // At least two balls must hit and at least one must miss, otherwise the comparison would
        // have been tried on one outcome only.
        Assert.True(hits > 1 && balls > hits, $"{hits} of {balls}");
    }

    [Fact]
    public void No_run_is_called_safe_while_the_ball_may_be_caught()
    {
        var match = Begin();
        match.Fixture.GetCurrentMatchCount = 9;
        (Game.Service<Person>().Match, Game.Service<Person>().Skill) = (match, Skill.Of("poor"));
        var called = 0;
        game.AdvanceUntil(() =>
        {
            // Only frames with a catch still possible and a verdict on show are judged. The result
            // of the wait is not checked, so the count at the end is what proves that such a frame
            // occurred.
            if (match.Chase.IsCatchOn && match.mGamePlayUIController.Runs.Verdict is { } verdict)
            {
                called++;
                Assert.NotEqual(Role.Leaf, verdict);
            }
            return match.IsBowling;
        }, 600);
        Assert.True(called > 0);
    }

    [Theory]
    [InlineData(BatsmanOutput.eLateMiss, true)]
    [InlineData(BatsmanOutput.eGoodShot, false)]
    public void A_bowler_who_hears_late_of_the_stroke_still_knows_what_his_ball_has_met(BatsmanOutput stroke, bool isBowled)
    {
        var play = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBowlingTeam,
            Kind: MatchType.eRealPlayerOnlineMatch));
        var match = play.Match;
        play.Object.Add<MatchExchange>(made => (made.Match, made.Send) = (match, static _ => { }))
            .OnHandleReceivedMessage(new Api.Envelope { BatsmenInfo = new Api.BatsmenInfo() });
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 10));
        match.actualBall.Position = new Vector3(0.1f, 0.5f, -13.6f);
        Assert.False(match.Umpire.CheckForBold());
        // The ball has moved on and the stroke is still unknown, so he may not be called bowled
        // yet. The third call leaves the ball where it is and adds only the stroke: a late miss
        // makes him bowled, a good shot does not.
        match.actualBall.Position = new Vector3(0.3f, 0.5f, -14);
        Assert.False(match.Umpire.CheckForBold());
        (match.ShotRecord.myBattingData.finalBatsmanOutput, match.ShotRecord.myBattingDataUpdated) = ((int)stroke, true);
        Assert.Equal(isBowled, match.Umpire.CheckForBold());
    }

    [Fact]
    public void A_free_hit_lasts_until_a_ball_counts()
    {
        var match = Begin();
        // The arguments are evaluated from left to right, and each call starts from the state the
        // last one left. The wide keeps the free hit alive, the four uses it up, and a run-out off
        // a no-ball grants a new one.
        Assert.Equal("no free free free no free no",
            string.Join(' ', Next(BallResult.eNone), Next(BallResult.eNoBall), Next(BallResult.eWideBall), Next(BallResult.eNoBall),
            Next(BallResult.eFour), Next(BallResult.eRunOut, isOffNoBall: true), Next(BallResult.eRunOut)));

        string Next(BallResult result, bool isOffNoBall = false)
        {
            // A no-ball is noted as the previous result before the reset, which then decides
            // whether that note survives the ball.
            if (result == BallResult.eNoBall || isOffNoBall) match.Innings.prevBallResult = BallResult.eNoBall;
            (match.mScoreManager.currentBallResult, match.mScoreManager.mIsRunoutAtNoBall) = (result, isOffNoBall);
            match.mScoreManager.ResetCurrentBallResult();
            return match.Innings.prevBallResult == BallResult.eNoBall ? "free" : "no";
        }
    }

    [Theory]
    [InlineData(BallResult.eCatchOut, BallResult.eBoldOut, BallResult.eStumpedOut, true)]
    [InlineData(BallResult.eCatchOut, BallResult.eRunOut, BallResult.eBoldOut, false)]
    [InlineData(BallResult.eCatchOut, BallResult.eWideBall, BallResult.eBoldOut, false)]
    [InlineData(BallResult.eCatchOut, BallResult.eBoldOut, BallResult.eRunOut, false)]
    public void Three_wickets_of_one_bowler_in_a_row_are_a_hat_trick(BallResult first, BallResult second, BallResult now, bool isOne)
    {
        var match = Begin();
        var (batter, bowler) = (match.Striker.GetMyCharacterId, match.CurrentBowler.GetMyCharacterId);
        // The first two balls go into the scoreboard, while the third exists only as the current
        // result, since the question is asked before that ball is entered. A run-out or a wide
        // among the three breaks the row.
        foreach (var before in new[] { first, second })
            match.scoreboard.UpdateScoreboard(new ScoredBall(1, batter, bowler, before, 0, 0, true, BatsmanOutput.eNoShotPlayed, new MyBowlingData(), 0));
        match.mScoreManager.currentBallResult = now;
        Assert.Equal(isOne, match.mScoreManager.IsHattrick(bowler));
    }

    /// <summary>Nobody loses a match by a rule that he has not read of in time.</summary>
    [Fact]
    public void Whoever_bowls_wides_reads_after_each_what_the_fifth_will_cost()
    {
        BackendTables.Tell();
        var play = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBowlingTeam));
        ArrangedBall.Arrange("wide", play.Match,
            play.Object.Add<ScriptedPlayer>(player => (player.Match, player.Skill, player.Seed) = (play.Match, Skill.Of("good"), 1)));
        var read = new List<string>();
        play.Match.GamePlayStateChanged += (_, state) =>
        {
            // The words are noted each time the bowler may choose again, which is when a warning
            // still helps him.
            if (state == GamePlayState.eBowlingControlSelection) read.Add(play.Match.mGamePlayUIController.inGameFeedBackPanel.Words);
        };
        Assert.True(game.AdvanceUntil(() => play.Match.scoreboard.Judge.Ruling != null, 200));
        Assert.Equal(WonBy.WrongBalls, play.Match.scoreboard.Judge.Ruling!.Value.By);
        // The last five readings are those before the first wide and after each of the next four.
        // The fifth wide decides the match, so no reading follows it.
        Assert.Collection(read[^5..], static first => Assert.DoesNotContain("OF 5", first, StringComparison.Ordinal),
            static words => Assert.Contains("1 OF 5", words, StringComparison.Ordinal),
            static words => Assert.Contains("2 OF 5", words, StringComparison.Ordinal),
            static words => Assert.Contains("TWO MORE LOSE THE MATCH", words, StringComparison.Ordinal),
            static words => Assert.Contains("ONE MORE WIDE OR NO-BALL LOSES THE MATCH", words, StringComparison.Ordinal));
    }
}
