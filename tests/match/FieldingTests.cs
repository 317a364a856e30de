using System.Numerics;
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>Those who go for the ball get there.</summary>
public sealed class FieldingTests
{
    /// <summary>He has far to go, and little time for it.</summary>
    [Theory]
    [InlineData(3.4f)]
    [InlineData(-2.8f)]
    public void The_keeper_is_seen_on_his_way_to_a_ball_that_goes_far_astray(float line)
    {
        using var game = HeadlessHost.Start(2);
        var match = new Trial("astray", Line: line).Start(2, StadiumName.Outdoor_Jamaica, PlayerState.eBattingTeam).Match;
        var (jumps, farthest, balls) = (new List<string>(), 0f, 0);
        var watch = new FieldWatch(match, (who, role, what) => { if (role == "keeper" && what == "jumps") jumps.Add(who.CurrentState); });
        match.BallScored += () => balls++;
        while (balls < 3 && Time.Now < 200)
        {
            game.Advance();
            if (match.mBatsmanManager.mStrikerBatsman == null) continue;
            watch.Look();
            if (match.mCurrentGamePlayState == GamePlayState.eBowlerThrowBall)
                farthest = MathF.Max(farthest, MathF.Abs(match.mFielderManager.GetCurrentWK.myCharacter.RootPosition.X));
        }
        Assert.True(farthest > 1, $"He hardly moves: {farthest} m.");
        Assert.Empty(jumps);
    }

    /// <summary>The ball was hit while he still moved across behind the stumps, and comes to where he stands: nobody else would have picked it up.</summary>
    [Fact]
    public void A_keeper_in_the_middle_of_a_step_is_at_the_ball_that_comes_to_him()
    {
        using var game = HeadlessHost.Start(5);
        var match = PlayedMatch.Begin(5).Match;
        bool IsStepping() => match.mCurrentGamePlayState == GamePlayState.eBowlerThrowBall
            && match.mFielderManager.GetCurrentWK.myCharacter.CurrentState.StartsWith("WkMove", StringComparison.Ordinal);
        Assert.True(game.AdvanceUntil(IsStepping, 300));
        var (keeper, isThere) = (match.mFielderManager.GetCurrentWK, false);
        var length = keeper.myCharacter.LengthOf(AnimIdForBowlerAndFielder.WkMoveLeft);
        keeper.StartRunning(length * 1.5f, keeper.myCharacter.RootPosition, () => isThere = true);
        game.Advance(length * 2);
        Assert.True(isThere);
    }

    /// <summary>Up at the stumps he has no time: the ball must not wait for his dive where he stood, and leap into his hand.</summary>
    [Fact]
    public void A_keeper_at_the_stumps_has_his_hands_where_the_ball_comes()
    {
        using var game = HeadlessHost.Start();
        var match = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1,
            [CharacterId.Frio, CharacterId.Bolt, CharacterId.Hercules, CharacterId.Gunner, CharacterId.Mysterio]), PlayerState.eBattingTeam)).Match;
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlerRunnerUp, 60));
        UsualBall.IsOnItsWay(match);
        match.Delivery.myBowlingData.pitchPointerPosx = -1.5f;
        match.Trajectory.ShowBowlingTrejectory(false);
        Assert.Equal(AnimIdForBowlerAndFielder.WkRightSideDive, match.Keeping.wkAnimIdToCollectBall);
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlerThrowBall, 20));
        var (before, farthest) = (match.BallPosition, 0f);
        Assert.True(game.AdvanceUntil(() =>
        {
            (before, farthest) = (match.BallPosition, MathF.Max(farthest, Vector3.Distance(before, match.BallPosition)));
            return match.mCurrentGamePlayState == GamePlayState.eRelaxState || match.mCurrentGamePlayState == GamePlayState.eDroneUmpireState;
        }, 20));
        Assert.InRange(farthest, 0, 1.5f);
    }

    /// <summary>He swings his arm back over the rope before he throws, or he lies there with the ball in his hand.</summary>
    [Theory]
    [InlineData(-0.5f, 1.2f, false)]
    [InlineData(-0.5f, 0.1f, true)]
    [InlineData(0.1f, 1.2f, true)]
    public void A_ball_held_up_is_where_he_stands_who_holds_it(float hisMetresBeyondTheRope, float height, bool isOver)
    {
        using var game = HeadlessHost.Start(5);
        var match = PlayedMatch.Begin(5, StadiumName.Outdoor_Jamaica).Match;
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eFielderFieldBall, 300));
        var rope = match.Fixture.GetCurrentStadiumSizeUnit;
        match.mFielderManager.GetActiveFielder!.Position = new Vector3(rope + hisMetresBeyondTheRope, 0, 0);
        match.actualBall.Position = new Vector3(rope + 0.2f, height, 0);
        match.Umpire.CheckBoundaryInCaseOfSkipPhysicsCollistion();
        Assert.Equal(isOver, match.Ball.GetBallOutOfBoundaryStatus);
    }

    /// <summary>The ball is over the rope, and his way ends where the bowler waits for a throw.</summary>
    [Fact]
    public void Whoever_gives_up_the_chase_stops_where_nobody_stands()
    {
        using var game = HeadlessHost.Start(5);
        var match = PlayedMatch.Begin(5).Match;
        var field = match.mFielderManager;
        bool IsChasing() => match.mCurrentGamePlayState == GamePlayState.eBallInField && match.Chase.mFielderStartRunningAfterWaitTime
            && field.Others.Contains(field.GetActiveFielder);
        Assert.True(game.AdvanceUntil(IsChasing, 300));
        var (chaser, bowlersPlace) = (field.GetActiveFielder!, match.Throw.GetWKNearToStumpPos(false));
        chaser.StopFielderRunning();
        chaser.Position = bowlersPlace + Vector3.UnitZ * 3;
        chaser.LookAtGround(bowlersPlace);
        field.GivingUp.OnPlayGiveUpAnimationAfterBoundary();
        for (var frame = 0; frame < 60; frame++)
        {
            game.Advance();
            Assert.True(Vector3.Distance(chaser.Position, bowlersPlace) > 0.75f);
        }
    }

    /// <summary>
    /// Nobody could meet the ball on its way, and somebody fetches it where it lies: he has no part in the bad luck
    /// of those who were thought of before him.
    /// </summary>
    [Theory]
    [InlineData(20, false)]
    [InlineData(56, true)]
    public void Whoever_fetches_a_ball_only_stops_it_first_when_he_dives_before_the_rope(float metres, bool dives)
    {
        using var game = HeadlessHost.Start(5);
        var match = PlayedMatch.Begin(5).Match;
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlerThrowBall, 300));
        var place = new Vector3(metres * match.Fixture.GetCurrentStadiumSizeUnit / 60, 0, 0);
        match.Chase.mIsMissField = !dives;
        match.mFielderManager.Pursuit.CheckForBallFieldAtLastPoint(place, place - Vector3.UnitX, 5, 10);
        Assert.Equal((dives, dives), (match.Chase.mFieldingAnimType.IsSecondAttempt(), match.Chase.mIsMissField));
    }

    /// <summary>Both have let the ball go once, but only one of them wanted to hold it.</summary>
    [Theory]
    [InlineData(20, true)]
    [InlineData(56, false)]
    public void Whoever_has_saved_a_boundary_does_not_grieve_over_it(float metres, bool grieves)
    {
        using var game = HeadlessHost.Start(5);
        var match = PlayedMatch.Begin(5).Match;
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlerThrowBall, 300));
        var place = new Vector3(metres * match.Fixture.GetCurrentStadiumSizeUnit / 60, 0, 0);
        match.mFielderManager.Pursuit.CheckForBallFieldAtLastPoint(place, place - Vector3.UnitX, 5, 10);
        match.Chase.mIsMissField = match.Chase.HasFumbled = true;
        var fielder = match.mFielderManager.GetActiveFielder!.myCharacter;
        fielder.PlayDirectAnimation(AnimIdForBowlerAndFielder.IdleFielderStand);
        game.Advance(0.5);
        match.mFielderManager.Moods.ShowMood(fielder);
        game.Advance();
        Assert.Equal(grieves, fielder.CurrentState.StartsWith("Reaction_Negative_FielderCatchDrop", StringComparison.Ordinal));
    }

    /// <summary>It comes down where he is, or where he can just be in time: nobody stands there and lets it fall before his feet.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(6)]
    [InlineData(10)]
    [InlineData(11)]
    public void Whoever_is_below_a_high_ball_tries_to_catch_it(float metres)
    {
        using var game = HeadlessHost.Start(5);
        var match = PlayedMatch.Begin(5, StadiumName.Outdoor_Jamaica).Match;
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlerThrowBall, 300));
        var (bat, stroke, late) = (new Vector3(0, 0.8f, -12.4f), new Vector3(10, 12.5f, 4), 0.4f);
        var (flight, catcher) = (2 * stroke.Y / 9.81f, match.mFielderManager.Others.First()!);
        var landing = (bat + stroke * flight) with { Y = 0 };
        foreach (var other in match.mFielderManager.Others) other.Position = new Vector3(-50, 0, 0);
        catcher.Position = landing + new Vector3(metres, 0, 0);
        catcher.LookAtGround(bat);
        Assert.True(catcher.GetTimeToReachPos(landing) + Fielder.GetReactionTime + late < flight);
        match.DummyBall.Position = bat;
        foreach (var _ in match.Foresight.GenerateShotTrajectory(stroke)) { }
        Assert.Same(catcher, match.mFielderManager.GetActiveFielder);
        Assert.True(match.Chase.IsCatchTried, $"{match.Chase.mCurrentCatchResult}");
    }

    /// <summary>He is nearest to it, but somebody has to wait for the throw; what stays near the stumps is his.</summary>
    [Theory]
    [InlineData(-18, false)]
    [InlineData(-2.5f, true)]
    public void A_keeper_leaves_what_rolls_far_past_him_to_the_outfield(float metresASecond, bool isHis)
    {
        using var game = HeadlessHost.Start(5);
        var match = PlayedMatch.Begin(5, StadiumName.Outdoor_Jamaica).Match;
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlerThrowBall, 300));
        match.mFielderManager.Others.First()!.Position = new Vector3(-14, 0, -44);
        match.DummyBall.Position = new Vector3(0, 0.1f, -14);
        foreach (var _ in match.Foresight.GenerateShotTrajectory(new Vector3(metresASecond / 3, 0, metresASecond))) { }
        Assert.Equal(isHis, match.mFielderManager.GetActiveFielder == match.mFielderManager.GetCurrentWK);
    }

    /// <summary>It is settled before the real ball is there: whether that one still touches the second wall hangs on the device.</summary>
    [Theory]
    [InlineData(-8.5f, 14, 20, CatchResult.eSuccessReboundCatch)]
    [InlineData(-7.995f, 14.711f, 20.0975f, CatchResult.eFailBecauseOfRebound)]
    public void Nobody_is_caught_in_the_corner_of_a_hall_off_two_walls(float x, float y, float z, CatchResult expected)
    {
        using var game = HeadlessHost.Start(5);
        var match = PlayedMatch.Begin(5, StadiumName.Indoor_Kolkata).Match;
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlerThrowBall, 300));
        match.mFielderManager.Others.First()!.Position = new Vector3(-18, 0, 41);
        match.DummyBall.Position = new Vector3(0, 0.8f, -12.4f);
        foreach (var _ in match.Foresight.GenerateShotTrajectory(new Vector3(x, y, z))) { }
        Assert.Equal((expected, expected == CatchResult.eSuccessReboundCatch), (match.Chase.mCurrentCatchResult, match.Chase.mIsCatchPossible));
    }

    /// <summary>What luck has granted once comes less easily again, but not for a ball that has to be bowled again.</summary>
    [Fact]
    public void A_ball_that_never_was_has_cost_nobody_his_luck()
    {
        using var game = HeadlessHost.Start(5);
        var match = PlayedMatch.Begin(5).Match;
        Await(GamePlayState.eBowlerThrowBall);
        Assert.True(CountMisses() > 0);
        Assert.Equal(0, CountMisses());
        match.EndOfBall.SetConsiderAsDeadBallStatus();
        Await(GamePlayState.eBowlingControlSelection);
        Await(GamePlayState.eBowlerThrowBall);
        Assert.True(CountMisses() > 0);

        void Await(GamePlayState state) => Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == state, 300));

        // The same slow ball, again and again, to him who is asked first.
        int CountMisses() => Enumerable.Range(0, 200).Count(point =>
        {
            var place = match.mFielderManager.mTotalFielders[0].Position;
            match.mFielderManager.Pursuit.CheckForBallField(place, place * 0.9f, 9, true, point);
            return match.Chase.mIsMissField;
        });
    }

    /// <summary>Both batters are at home, and the ball only comes back: nobody has to watch it come.</summary>
    [Fact]
    public void A_throw_that_changes_nothing_keeps_nobody_waiting()
    {
        var (idle, late) = (0, new List<string>());
        for (var seed = 5; idle < 3; seed += 8) Watch(seed, ref idle, late);
        Assert.Empty(late);
    }

    private static void Watch(int seed, ref int count, List<string> late)
    {
        using var game = HeadlessHost.Start(seed);
        var play = PlayedMatch.Begin(seed);
        var (match, thrownAt, isIdle, idle, isOver) = (play.Match, 0.0, false, count, false);
        play.Finished += _ => isOver = true;
        match.GamePlayStateChanged += (left, state) =>
        {
            // A stray throw is told of after what has come of it.
            if (state != match.mCurrentGamePlayState) return;
            if (state == GamePlayState.eFielderThrowBall)
                (thrownAt, isIdle) = (Time.Now, !match.mBatsmanManager.BetweenWickets.IsAnyBatsmanOutsideCrease() && match.Chase.mWideThrowId < 0);
            if (left != GamePlayState.eFielderThrowBall || !isIdle) return;
            isIdle = false;
            idle++;
            // The umpire may have something to say of the ball.
            if (state is not (GamePlayState.eRelaxState or GamePlayState.eDroneUmpireState) || Time.Now - thrownAt > 0.7)
                late.Add($"{state} after {Time.Now - thrownAt:0.00} s");
        };
        Assert.True(game.AdvanceUntil(() => idle >= 3 || isOver, 900));
        count = idle;
    }

    /// <summary>He still runs out when the batter hits. At another device he is a step farther then, and must not reach another ball there.</summary>
    [Fact]
    public void What_a_bowler_can_reach_does_not_hang_on_when_the_batter_hits()
    {
        using var game = HeadlessHost.Start(3);
        BackendTables.Tell();
        var play = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBattingTeam));
        var (match, places, reaches) = (play.Match, new HashSet<float>(), new HashSet<float>());
        play.Object.Add<ScriptedPlayer>(player => (player.Match, player.Skill) = (match, Skill.Of("fair")));
        match.GamePlayStateChanged += (_, state) =>
        {
            if (state != GamePlayState.eExecuteShot) return;
            var bowler = match.mFielderManager.mCurrentBowler!.mMyFielder;
            places.Add(bowler.Position.Z);
            reaches.Add(bowler.GetTimeToReachPos(default));
        };
        Assert.True(game.AdvanceUntil(() => match.Innings.ballCounter == 6, 300));
        Assert.True(places.Count > 1);
        Assert.Single(reaches);
    }
}
