/*
 * Puts balls before the computer's batter and checks what he makes of them: whether he foresees
 * them or is fooled, how dangerous he finds them, where he aims and how often he misses.
 * BowlingPlayer starts a match in which the computer bats and stops it where the ball is chosen,
 * and Ball builds the delivery. Most of the answers vary from one try to the next, so the tests
 * repeat a ball many times and compare counts with generous limits.
 */
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>The computer's batter learns from what is bowled to it, and plays the ball to the side where it belongs.</summary>
public sealed class BatterEyeTests
{
    /// <summary>
    /// Lengths in the order in which they are bowled; the opinion is asked after the last. Changed
    /// breaks a habit of three with its fourth ball, Varied never forms one, and InTurn shows that
    /// a regular alternation can be foreseen too.
    /// </summary>
    private static readonly float[] Same = [-7, -7, -7, -7], Varied = [-7, -11.6f, -4, -7],
        Changed = [-7, -7, -7, -11.6f], InTurn = [-7, -11.6f, -7, -11.6f, -7];

    [Fact]
    public void Who_bowls_the_same_again_is_read_and_a_change_then_surprises()
    {
        var (same, varied, changed) = (Opinions(Same), Opinions(Varied), Opinions(Changed));
        Assert.True(same.Foreseen > 80 && varied.Foreseen == 0, $"{same} {varied}");
        Assert.True(changed.Fooled > 60 && varied.Fooled == 0, $"{changed} {varied}");
        Assert.True(Opinions(InTurn).Foreseen > 60);
    }

    [Fact]
    public void Who_was_fooled_looks_like_it()
    {
        using var game = HeadlessHost.Start();
        var match = BowlingPlayer(game);
        var eye = match.Innings.BatterEye;
        // Being fooled is a matter of chance, so the four balls are repeated up to 100 times. A
        // round ends with the ball that differs, and only there does the loop look at the opinion.
        for (var i = 0; i < 100 && eye.Opinion != BallOpinion.Fooled; i++)
            foreach (var length in Changed) eye.Judge(Ball(match, 0.1f, length), AIBattingOutComes.eSingle, 3);
        // He is put into his plain stance first, so that the gesture found below comes from
        // GoOnWaiting and not from something he was doing before.
        match.Striker.PlayDirectAnimation(AnimIdForBatsman.IdealStriker);
        match.mBatsmanManager.Moods.GoOnWaiting();
        Assert.Contains(match.Striker.CurrentState, GestureEntry.All["Fooled"].Ways);
    }

    /// <summary>What it thinks of the last of some balls, in 200 innings.</summary>
    private static (int Foreseen, int Fooled) Opinions(float[] lengths)
    {
        using var game = HeadlessHost.Start();
        var match = BowlingPlayer(game);
        var (foreseen, fooled) = (0, 0);
        for (var i = 0; i < 200; i++)
        {
            // A fresh innings for each try: what was bowled in the last one must not count as a
            // habit in this one.
            match.BeginInnings();
            foreach (var length in lengths) match.Innings.BatterEye.Judge(Ball(match, 0.1f, length), AIBattingOutComes.eSingle, 3);
            if (match.Innings.BatterEye.Opinion == BallOpinion.Foreseen) foreseen++;
            if (match.Innings.BatterEye.Opinion == BallOpinion.Fooled) fooled++;
        }
        return (foreseen, fooled);
    }

    /// <summary>What a ball does for its bowler, it does against the computer too.</summary>
    [Theory]
    [InlineData(AttributeBoostType.ExtraSpeed, 10)]
    [InlineData(AttributeBoostType.LateRedDot, 1)]
    [InlineData(AttributeBoostType.ExtraSkid, 20)]
    public void A_good_ball_of_the_bowlers_own_is_harder_to_hit(AttributeBoostType boost, float by)
    {
        using var game = HeadlessHost.Start();
        var match = BowlingPlayer(game);
        // The same ball is judged before and after the boost, and only the difference is checked.
        // Danger works out the bowling attributes anew before it judges, or the boost would not be
        // in them.
        var before = Danger();
        match.Fixture.mMyTeamData.BowlingGearBoostInfos = [new GearBoostInfo(boost, null, by, 0)];
        match.Innings.CheckAndTriggerConsumableForGameplay();
        Assert.InRange(Danger() - before, 0.1f, 0.4f);

        float Danger()
        {
            match.Delivery.UpdateBowlingAttribute();
            match.Innings.BatterEye.Judge(Ball(match, 0.1f, -7), AIBattingOutComes.eSingle, 3);
            return match.Innings.BatterEye.Danger;
        }
    }

    [Theory]
    [InlineData(-0.3f, false)]
    [InlineData(0.5f, true)]
    public void A_batter_turns_balls_on_his_legs_behind_them_and_hits_wide_ones_on_the_other_side(float line, bool toOffSide)
    {
        using var game = HeadlessHost.Start();
        var match = BowlingPlayer(game);
        // As a right-hander sees it.
        var (side, toOff) = (match.StrikerIsLefty ? -1 : 1, 0);
        for (var i = 0; i < 40; i++)
        {
            match.Delivery.UpdateBowlingData(Ball(match, line * side, -7));
            match.Trajectory.ShowBowlingTrejectory(false);
            match.BeginInnings();
            match.mBattingAIController.mAIBallResult = AIBattingOutComes.eFour;
            match.mBattingAIController.UpdateDataForAIBatsman(match.Delivery.myBowlingData, out _);
            // The range is tested first, and its answer is then compared with the hand: between 0
            // and 180 degrees is the off side of a right-hander, and the rest is that of a
            // left-hander.
            if (match.mBattingAIController.mFinalAngleForAIBatsman is > 0 and < 180 == side > 0) toOff++;
        }
        Assert.True(toOffSide ? toOff >= 30 : toOff <= 10, $"{toOff} of 40");
    }

    /// <summary>Who meets too much turn or pace plays past the ball, or nicks it to the keeper; a loose one he hits.</summary>
    [Theory]
    [InlineData(-7, 0.1f, true)]
    [InlineData(-3.5f, 0, false)]
    public void A_ball_that_is_too_good_goes_past_the_bat_or_takes_its_edge(float length, float turn, bool isTooGood)
    {
        using var game = HeadlessHost.Start();
        var match = BowlingPlayer(game);
        var away = match.StrikerIsLefty ? -1 : 1;
        // The good ball turns away from him at the highest speed, on a line of 0.2; the loose one
        // comes straight at the lowest, on 0.4.
        var (ball, missed, nicked) = (Ball(match, (isTooGood ? 0.2f : 0.4f) * away, length), 0, 0);
        (ball.finalSpinValue, ball.finalSpeedValue) =
            (turn * away, isTooGood ? match.Delivery.BallMovement.MaxSpeedFinalValue : match.Delivery.BallMovement.MinSpeedFinalValue);
        match.Delivery.UpdateBowlingData(ball);
        match.Trajectory.ShowBowlingTrejectory(false);
        // A ball that would hit the wicket is another matter for a batter, so the test makes sure
        // that this one passes it.
        Assert.False(match.Trajectory.mIsBallWillHitOnWicket);
        for (var i = 0; i < 200; i++)
        {
            match.BeginInnings();
            match.ShotRecord.UpdateBattingDataForAI();
            var output = (BatsmanOutput)match.ShotRecord.myBattingData.finalBatsmanOutput;
            if (!output.IsHit()) missed++;
            if (output == BatsmanOutput.eOutsideEdge) nicked++;
        }
        Assert.True(isTooGood ? missed > 12 && nicked > 5 : missed < 10 && nicked < 5,
            $"{missed} missed, {nicked} nicked of 200, {match.Trajectory.GetPredictedBallHitPos()}");
    }

    /// <summary>Between walls it swings at nearly everything that it sees.</summary>
    [Theory]
    [InlineData(AbilityType.eNone, false)]
    [InlineData(AbilityType.eHaze, true)]
    public void However_many_runs_it_needs_the_computer_does_not_hit_what_it_has_lost(AbilityType ability, bool isLost)
    {
        using var game = HeadlessHost.Start();
        var match = new Trial("far behind", ability).Start(3, StadiumName.Indoor_Kolkata, PlayerState.eBowlingTeam).Match;
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 60));
        // With 60 to get he has every reason to hit out, so that misses must come from the ability
        // and not from caution.
        match.mBattingAIController.SetTargetRunForAI(60);
        match.Delivery.UpdateBowlingData(Ball(match, 0.2f * (match.StrikerIsLefty ? -1 : 1), -3.5f));
        match.Trajectory.ShowBowlingTrejectory(false);
        Assert.False(match.Trajectory.mIsBallWillHitOnWicket);
        var missed = 0;
        for (var i = 0; i < 200; i++)
        {
            match.ShotRecord.UpdateBattingDataForAI();
            if (!((BatsmanOutput)match.ShotRecord.myBattingData.finalBatsmanOutput).IsHit()) missed++;
        }
        Assert.True(isLost ? missed > 20 : missed < 10, $"{missed} of 200 missed");
    }

    /// <summary>
    /// FillCommon comes first, so that the line, length and speed given here stand, whatever it has
    /// filled in.
    /// </summary>
    private static MyBowlingData Ball(PhysicsSceneManager match, float line, float length)
    {
        var ball = new MyBowlingData();
        match.Delivery.FillCommon(ball);
        (ball.pitchPointerPosx, ball.pitchPointerPosz, ball.finalSpeedValue) = (line, length, 0.035f);
        return ball;
    }

    /// <summary>
    /// The player is the bowling side, which leaves the bat to the computer. The match comes back
    /// while it waits for a choice of ball, so the tests can put in their own delivery.
    /// </summary>
    private static PhysicsSceneManager BowlingPlayer(Game game)
    {
        BackendTables.Tell();
        var match = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBowlingTeam)).Match;
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 30));
        return match;
    }
}
