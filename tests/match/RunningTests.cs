/*
 * Tests the running between the wickets, and what the player is told about it. RunningTests holds
 * one match at the moment before the ball is bowled, calls, cancels and dives by hand, and reads
 * the states of both batters and the count of runs. RunSignTests instead lets whole matches play
 * themselves and compares each sign with what came of it: the time of the throw, the green for a
 * run, and the verdict that a runner is lost.
 */
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>Two batters between the wickets, while the bowler still thinks.</summary>
public sealed class RunningTests : IDisposable
{
    private readonly Game game = HeadlessHost.Start();
    private readonly PhysicsSceneManager match;

    /// <summary>
    /// The player has the ball and the tests never bowl it, so the match waits here and no throw
    /// comes between the runs.
    /// </summary>
    public RunningTests()
    {
        match = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBowlingTeam)).Match;
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 30));
    }

    public void Dispose() => game.Dispose();

    private BatsmanManager Batters => match.mBatsmanManager;
    /// <summary>
    /// The man who has the strike, not whoever stands at that end: after a single he is still the
    /// same one, with the state of the other crease. Both batters exist once the constructor has
    /// waited for the selection.
    /// </summary>
    private Batsman Striker => Batters.mStrikerBatsman!;
    private Batsman Other => Batters.mNonStrikerBatsman!;

    [Fact]
    public void Whoever_is_behind_still_makes_every_run_that_was_called()
    {
        match.Runs.OnClickRunBnt();
        // Waits for the first of the two, then for the striker. The second run is called as soon
        // as he is in, even if his partner is still on the way.
        Assert.True(game.AdvanceUntil(() => !Striker.IsRunning || !Other.IsRunning, 6));
        Assert.True(game.AdvanceUntil(() => !Striker.IsRunning, 2));
        match.Runs.OnClickRunBnt();
        Assert.True(game.AdvanceUntil(() => match.Runs.totalCountThroughRunning == 2, 8));
        // Two runs bring each of them back to where he began.
        Assert.Equal((RunningState.eStayInStrikerCrease, RunningState.eStayInNonStrikerCrease), (Striker.mCurrentRunningState, Other.mCurrentRunningState));
    }

    /// <summary>Most throws end before they reach the stumps, because nothing can come of them any more.</summary>
    [Fact]
    public void A_single_is_told_also_when_nobody_waits_for_the_throw()
    {
        var said = new List<string>();
        match.Sounds = SoundManager.Instance;
        SoundManager.Instance.Said += (words, _) => said.Add(words);
        match.Runs.OnClickRunBnt();
        Assert.True(game.AdvanceUntil(() => match.Runs.totalCountThroughRunning == 1, 8));
        // Only what is said after the end of the ball counts, not what was called out during the
        // run.
        said.Clear();
        match.EndOfBall.EndQuietly();
        game.Advance(0.2);
        Assert.Contains(said, static words => words is "One run!" or "A quick single!" or "They take one!");
    }

    /// <summary>The board shows what the umpire has said, and who has the strike goes by it.</summary>
    [Fact]
    public void A_run_that_is_made_after_the_call_counts_for_nothing()
    {
        match.Runs.OnClickRunBnt();
        game.Advance(1);
        // The ball is closed while both are still between the wickets. They run on to safety, but
        // the run they complete is no longer added.
        match.EndOfBall.FinishOneBallLoop(0, 2);
        game.Advance(0.1);
        Assert.True(game.AdvanceUntil(() => !Batters.BetweenWickets.IsAnyBatsmanOutsideCrease(), 5));
        Assert.Equal(0, match.Runs.totalCountThroughRunning);
    }

    [Fact]
    public void Who_is_called_back_makes_no_run()
    {
        match.Runs.OnClickRunBnt();
        game.Advance(1.5);
        match.Runs.OnClickCancleRunBtn();
        Assert.True(game.AdvanceUntil(() => !Batters.BetweenWickets.IsAnyBatsmanOutsideCrease(), 5));
        Assert.Equal(0, match.Runs.totalCountThroughRunning);
        Assert.Equal((RunningState.eStayInStrikerCrease, RunningState.eStayInNonStrikerCrease), (Striker.mCurrentRunningState, Other.mCurrentRunningState));
    }

    [Fact]
    public void Who_is_called_back_can_be_sent_on_again()
    {
        match.Runs.OnClickRunBnt();
        game.Advance(1.5);
        match.Runs.OnClickCancleRunBtn();
        game.Advance(0.8);
        // They have turned back and now turn once more. All of it together is one run, so the
        // count is 1 and the two have changed ends.
        match.Runs.OnClickRunBnt();
        Assert.True(game.AdvanceUntil(() => !Batters.BetweenWickets.IsAnyBatsmanOutsideCrease(), 6));
        Assert.Equal(1, match.Runs.totalCountThroughRunning);
        Assert.Equal((RunningState.eStayInNonStrikerCrease, RunningState.eStayInStrikerCrease), (Striker.mCurrentRunningState, Other.mCurrentRunningState));
    }

    [Fact]
    public void Nobody_turns_back_to_an_end_where_the_other_one_stands_already()
    {
        match.Runs.OnClickRunBnt();
        // The state is looked at in the very frame in which the partner gets home: he stands, and
        // the striker still runs. If the striker turned now, both would be at the same end.
        Assert.True(game.AdvanceUntil(() => !Other.IsRunning, 6) && Striker.IsRunning);
        match.Runs.OnClickCancleRunBtn();
        AssertAtBothEnds();
    }

    /// <summary>Whoever stretches for his line doesn't turn round once more.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Two_who_are_called_back_and_sent_on_again_in_the_last_moment_stay_together(bool isStrikerFirst)
    {
        match.Runs.OnClickRunBnt();
        game.Advance(1);
        match.Runs.OnClickCancleRunBtn();
        // From this moment the one who is first home no longer turns, so the new call must not
        // send the other one off alone.
        Assert.True(game.AdvanceUntil(() => (isStrikerFirst ? Striker : Other).IsReachingHome, 6));
        match.Runs.OnClickRunBnt();
        AssertAtBothEnds();
    }

    /// <summary>
    /// It doesn't matter whether they made the run or went back. Two at the same end would share a
    /// state, so different states are enough.
    /// </summary>
    private void AssertAtBothEnds()
    {
        Assert.True(game.AdvanceUntil(() => !Batters.BetweenWickets.IsAnyBatsmanOutsideCrease(), 8));
        Assert.NotEqual(Striker.mCurrentRunningState, Other.mCurrentRunningState);
    }

    [Fact]
    public void A_dive_saves_time()
    {
        var upright = SecondsToStrikersEnd(dives: false);
        // One run without a clock brings both back to their first ends. So the same man runs
        // towards the keeper in both measurements, and only the dive makes the difference.
        match.Runs.OnClickRunBnt();
        Assert.True(game.AdvanceUntil(() => !Batters.BetweenWickets.IsAnyBatsmanOutsideCrease(), 8));
        Assert.True(SecondsToStrikersEnd(dives: true) < upright - 0.1);
    }

    /// <summary>He has hardly turned when he throws himself home: his bat must lie before him, or he is run out behind his line.</summary>
    [Theory]
    [InlineData(0.05)]
    [InlineData(0.45)]
    public void Who_is_called_back_and_dives_at_once_makes_his_ground(double later)
    {
        match.Runs.OnClickRunBnt();
        game.Advance(0.9);
        match.Runs.OnClickCancleRunBtn();
        // Less than half a second after the call he has only just begun to turn, so the dive
        // starts from an awkward position.
        game.Advance(later);
        Batters.BetweenWickets.WantToDive(aIsDiveOnBowlerEnd: false, version: 0);
        // The striker's end lies towards negative Z. When his body has come this far, he must
        // already count as home.
        Assert.True(game.AdvanceUntil(() => Striker.myCharacter.RootPosition.Z < -11.9f, 3));
        Assert.False(Striker.IsRunning, $"His bat is at {Striker.myCharacter.GetBatEndPoint()}.");
    }

    /// <summary>He has heard the call, and has not left his crease yet.</summary>
    [Fact]
    public void Nobody_is_run_out_while_he_still_stands_behind_his_line()
    {
        match.Runs.OnClickRunBnt();
        // He counts as running from the call on, but stands behind his line still, so that state
        // alone must not get him out. After 1.2 seconds more he is on his way, and the same check
        // finds him out.
        game.Advance(0.05);
        Assert.True(Striker.IsRunning);
        Assert.False(Batters.BetweenWickets.CheckForRunOutAtWKEnd());
        game.Advance(1.2);
        Assert.True(Batters.BetweenWickets.CheckForRunOutAtWKEnd());
    }

    /// <summary>Of the one who runs towards the keeper, from where a dive is offered.</summary>
    private double SecondsToStrikersEnd(bool dives)
    {
        match.Runs.OnClickRunBnt();
        // Only after the call do the states tell who is heading for this end.
        var runner = Striker.mCurrentRunningState == RunningState.eRunningTowardsStriker ? Striker : Other;
        // The clock starts at this point of the way and not at the call, so the part that is run
        // upright in both cases isn't measured.
        Assert.True(game.AdvanceUntil(() => runner.Position.Z < -7, 6));
        var since = Time.Now;
        if (dives) Batters.BetweenWickets.WantToDive(aIsDiveOnBowlerEnd: false, version: 0);
        Assert.True(game.AdvanceUntil(() => !runner.IsRunning, 4));
        return Time.Now - since;
    }

    /// <summary>Whoever has never run reads of it while the ball rolls on slowly. Whoever runs by himself needn't.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_first_run_is_taught_in_slow_motion(bool hasRunBefore)
    {
        match.Fixture.GetCurrentMatchCount = 1;
        var (keys, run) = (match.mGamePlayUIController.NewKeys, new Button(match.mGamePlayUIController.Sheet, "RUN"));
        if (hasRunBefore) keys.Learn("run");
        keys.IntroduceInPlay("run", run);
        game.Advance(0.1);
        // Slowed but not stopped: the ball must go on rolling while he reads. Whoever has learnt
        // the run before sees time at its full speed.
        Assert.Equal(!hasRunBefore, Time.Scale is > 0 and < 1);
        run.Click();
        game.Advance(0.1);
        Assert.Equal(1, Time.Scale);
    }

    [Fact]
    public void Nobody_is_taught_to_dive_any_longer_than_he_can()
    {
        match.Fixture.GetCurrentMatchCount = 1;
        var dive = new Button(match.mGamePlayUIController.Sheet, "DIVE");
        match.mGamePlayUIController.NewKeys.IntroduceInPlay("dive", dive);
        game.Advance(0.1);
        Assert.True(VanishTextPopUp.Instance.IsTelling(dive));
        // The chance to dive has passed. The hint must go by itself, and must give back the usual
        // speed of time too.
        dive.IsEnabled = false;
        game.Advance(0.1);
        Assert.False(VanishTextPopUp.Instance.IsTelling(dive));
        Assert.Equal(1, Time.Scale);
    }
}

/// <summary>What the player is told of a run while he decides.</summary>
public sealed class RunSignTests
{
    [Fact]
    public void The_ball_is_at_the_stumps_when_it_was_said_to_be()
    {
        var errors = new List<float>();
        // Not every match has a throw that somebody runs against, and three of them may all be late ones.
        for (var seed = 4; errors.Count < 7; seed++)
        {
            Assert.True(seed < 16);
            using var game = HeadlessHost.Start(seed);
            var play = PlayedMatch.Begin(seed);
            var match = play.Match;
            var (isOver, foretold) = (false, 0f);
            play.Finished += _ => isOver = true;
            match.GamePlayStateChanged += (_, state) =>
            {
                // Each ball starts without a forecast; 0 stands for none.
                if (state == GamePlayState.eBowlerThrowBall) foretold = 0;
                // Overthrows and fumbles are left out, as the forecast couldn't know of them. What
                // counts is the arrival less the forecast less the known delay: foretold for 4.0,
                // there at 4.5 and 0.3 late gives an error of 0.2.
                if (state == GamePlayState.eFielderThrowBallReached && foretold > 0 && match.Chase is { mIsTrajectoryForOverThrow: false, HasFumbled: false })
                    errors.Add(match.Ball.mCurrentBallInFieldTime - foretold - match.Throw.Late);
            };
            while (!isOver && Time.Now < 1500)
            {
                game.Advance();
                // Taken once for each ball, in the first frame in which a run is called and the
                // fielder has decided. The seconds still to go are added to the ball's own clock,
                // so that the arrival can be compared with it.
                if (foretold == 0 && match.Runs.mRunBtnClicked && match.Chase.mCurrentFieldingState == FieldingState.eFielderDecided)
                    foretold = match.Ball.mCurrentBallInFieldTime + match.mFielderManager.InHand.GetSecondsToStumps();
            }
        }
        // But for the luck of the throw itself. It may be late, when a man has to turn first; sooner it would be a trap.
        Assert.All(errors, static error => Assert.InRange(error, -0.1f, 1));
        // The median, so that a few late throws don't hide a forecast that is wrong as a rule.
        Assert.InRange(errors.Order().ElementAt(errors.Count / 2), -0.15f, 0.15f);
    }

    [Fact]
    public void What_is_safe_to_run_is_still_safe_when_the_hand_has_followed_the_eye()
    {
        const float toReact = 0.35f;
        var (greens, traps) = (0, new List<string>());
        foreach (var seed in new[] { 2, 3, 6, 7, 8, 9 })
        {
            using var game = HeadlessHost.Start(seed);
            var play = PlayedMatch.Begin(seed);
            var match = play.Match;
            var (isOver, safeAt) = (false, new Queue<double>());
            play.Finished += _ => isOver = true;
            while (!isOver && Time.Now < 1500)
            {
                game.Advance();
                // Once running is no longer allowed or the sign is gone, the greens still waiting
                // are dropped, or they would be judged by a later ball.
                if (match.BattingController is not { MayRun: true } || match.mGamePlayUIController.Runs.Verdict is not { } sign)
                {
                    safeAt.Clear();
                    continue;
                }
                // First comes whoever still runs.
                if (sign == Role.Leaf && match.mGamePlayUIController.Runs.IsClose) traps.Add($"match {seed}: a run is green while somebody may be out");
                // Each green frame is noted and judged 0.35 real seconds later, even if the sign
                // has changed by then: a green at 10.00 is looked at from 10.35 on.
                if (sign == Role.Leaf) safeAt.Enqueue(Time.RealNow);
                if (safeAt.Count == 0 || Time.RealNow < safeAt.Peek() + toReact) continue;
                greens++;
                // What the throw still needs less what the next run needs. With 3.0 seconds
                // against 2.8 there are 0.2 to spare; below zero the green was a trap.
                var spare = match.mFielderManager.InHand.GetSecondsToStumps() - match.Runs.SecondsForNextRun(match.Chase.mCurrentThrowBallEnd);
                if (spare < 0) traps.Add(FormattableString.Invariant($"match {seed}, second {safeAt.Peek():0.00}: {spare:0.00}"));
                safeAt.Dequeue();
            }
        }
        // Without enough greens an empty list of traps would prove nothing.
        Assert.True(greens > 30, $"Only {greens} moments were green.");
        Assert.Empty(traps);
    }

    /// <summary>A sign that gives a runner up before the throw has beaten him sends nobody on, and cheers a bowler for nothing.</summary>
    [Fact]
    public void Nobody_who_gets_home_was_given_up_on_his_way()
    {
        var (runs, liars) = (0, new List<string>());
        foreach (var seed in new[] { 3, 12, 15 })
        {
            using var game = HeadlessHost.Start(seed);
            var play = PlayedMatch.Begin(seed);
            var (match, isOver, isGivenUp) = (play.Match, false, false);
            play.Finished += _ => isOver = true;
            match.BallScored += () =>
            {
                runs += match.Runs.totalCountThroughRunning;
                // He was given up at some time during this ball, yet it didn't end in a run out:
                // so the sign was wrong. The mark is then wiped for the next ball.
                if (isGivenUp && match.mScoreManager.currentBallResult != BallResult.eRunOut) liars.Add($"match {seed}, ball {match.Innings.ballCounter}");
                isGivenUp = false;
            };
            while (!isOver && Time.Now < 1500)
            {
                game.Advance();
                // Once set, the mark stays until the ball is scored, even if the sign changes its
                // mind.
                isGivenUp |= Game.First<RunRace>() is { IsActive: true, Caption: "TOO LATE" or "RUN OUT!" };
            }
        }
        // If hardly anybody ran, there was nobody whom the sign could have given up.
        Assert.True(runs > 10, $"Only {runs} runs.");
        Assert.Empty(liars);
    }
}
