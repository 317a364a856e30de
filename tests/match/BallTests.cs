/*
 * Checks the ball from the bowler's hand to the book: whole matches under many seeds, and single
 * steps such as trajectory, timing, zones, walls and changes of state. Long tests let PlayedMatch
 * play and then go through its complaints, its balls and the Scorer's findings. Short ones stop a
 * match at a known state, usually through AtTheBowlersMark, and set the ball or the state by hand.
 * The shared host lives as long as one test; tests that go through several seeds start a host of
 * their own in the loop, which hides the field.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale.Tests;

public sealed class BallTests : IDisposable
{
    private readonly Game game = HeadlessHost.Start();

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData("poor", StadiumName.Outdoor_Jamaica, PlayerState.eBattingTeam)]
    [InlineData("fair", StadiumName.Outdoor_Singapore, PlayerState.eBowlingTeam)]
    [InlineData("good", StadiumName.Indoor_Kolkata, PlayerState.eBattingTeam)]
    public void A_match_is_played_to_its_end_and_its_book_is_right(string skill, StadiumName stadium, PlayerState side)
    {
        for (var seed = 1; seed <= 8; seed++)
        {
            var match = PlayedMatch.Play(seed, Skill.Of(skill), stadium, side);
            Assert.Empty(match.Complaints);
            // The second argument tells the scorer whether there are walls; it is taken from the
            // stadium's name, so "Outdoor_Jamaica" gives true and "Indoor_Kolkata" false.
            Assert.Empty(Scorer.Check(match, stadium.ToString().StartsWith("Outdoor", StringComparison.Ordinal)));
            // Catches balls that end at once as well as those that hang.
            Assert.All(match.Balls, static ball => Assert.InRange(ball.Seconds, 0.3, 20.9));
        }
    }

    [Fact]
    public void Every_legend_plays_and_uses_what_he_can()
    {
        var (batters, bowlers, used) = (new Queue<CharacterId>(), new Queue<CharacterId>(), new HashSet<AbilityType>());
        foreach (var legend in Tables.Get<LegendEntry[]>("legends")) (legend.Role == "bowler" ? bowlers : batters).Enqueue(legend.Id);
        // Places 0 to 3 go to batters and 4 to 6 to bowlers, so a match with two sides uses up
        // eight batters and six bowlers.
        CharacterId[] Next() => [.. Enumerable.Range(0, 7).Select(place => Take(place < 4 ? batters : bowlers))];
        static CharacterId Take(Queue<CharacterId> from)
        {
            // The first in the queue is put at its end before being taken, so the queue never runs
            // empty and the turns begin again after the last.
            from.Enqueue(from.Peek());
            return from.Dequeue();
        }

        // Everybody plays; then a few more until most have had the moment that their ability needs.
        for (var seed = 1; seed <= 14 || used.Count <= 25 && seed <= 22; seed++)
        {
            var stadium = seed % 3 == 0 ? StadiumName.Indoor_Dubai : StadiumName.Outdoor_Sydney;
            var match = PlayedMatch.Play(seed, Skill.Of("good"), stadium, mine: Next(), theirs: Next());
            Assert.Empty(match.Complaints);
            var faults = string.Join(' ', Scorer.Check(match, outdoor: seed % 3 != 0).Take(2));
            Assert.True(faults == "", $"Match {seed}: {faults}");
            used.UnionWith(match.Balls.SelectMany(static ball => new[] { ball.BattingAbility, ball.BowlingAbility }));
        }
        Assert.True(used.Count > 25, $"Only {used.Count - 1} abilities were used.");
    }

    [Fact]
    public void Between_walls_a_boundary_is_celebrated_once_it_counts_and_never_for_somebody_who_is_out()
    {
        List<string> faults = [];
        var boundaries = 0;
        // Three matches at least; more, up to seed 19, while fewer than two boundaries have been
        // seen.
        for (var seed = 10; seed <= 12 || boundaries < 2 && seed < 20; seed++)
        {
            using var game = HeadlessHost.Start(seed);
            var play = PlayedMatch.Begin(seed, StadiumName.Indoor_Kolkata);
            var (celebrated, isOver) = (0, false);
            play.Finished += _ => isOver = true;
            play.Match.BoundaryScored += _ => celebrated++;
            // Near an edge a ball touches two boards.
            play.Match.WallHit += (worth, at, isFirst) =>
            {
                // Looks up the board at the point of contact independently of the match. The event
                // and the stored first result must both agree with it.
                var lit = Tables.Get<ArenaTable>("arena").WorthAt(StadiumManager.ArenaLayoutOf(StadiumName.Indoor_Kolkata), at);
                if (isFirst && (worth != lit || worth != play.Match.mScoreManager.mFirstWallHitResult))
                    faults.Add($"match {seed}: the board of {lit} is lit, and {worth} counts");
            };
            play.Match.BallScored += () =>
            {
                var result = play.Match.mScoreManager.ResultBehindNoBall;
                // One comparison finds a boundary missed, one celebrated twice, and a celebration
                // for a ball that brought something else, such as a wicket.
                if (celebrated != (result.IsBoundary() ? 1 : 0)) faults.Add($"match {seed}: {result} was celebrated {celebrated} times");
                boundaries += celebrated;
                // A celebration that came only after the ball was scored would be counted for the
                // next ball, and so show up there as a fault.
                celebrated = 0;
            };
            Assert.True(game.AdvanceUntil(() => isOver, 1500));
        }
        Assert.Empty(faults);
        Assert.True(boundaries > 1);
    }

    [Fact]
    public void What_flies_over_the_boards_of_a_hall_stays_there_and_counts()
    {
        List<string> faults = [];
        var hall = Tables.Get<ArenaTable>("arena");
        var over = 0;
        for (var seed = 1; over < 12 && seed < 20; seed++)
        {
            using var game = HeadlessHost.Start(seed);
            var (play, isOver) = (PlayedMatch.Begin(seed, StadiumName.Indoor_Kolkata), false);
            // The scripted players are looked up after the match has begun, and are made to loft
            // their shots so that enough balls rise above the boards.
            foreach (var player in Game.All<ScriptedPlayer>()) player.Skill = Skill.Of("good") with { Loft = 1 };
            play.Finished += _ => isOver = true;
            play.Match.BallScored += () =>
            {
                var (score, match) = (play.Match.mScoreManager, play.Match);
                // Passes over balls that met no wall, or met it less than half a metre above the
                // lower edge of the gallery.
                if (score.mFirstWallHitResult == BallResult.eNone || score.mHitPoint.Y <= hall.Gallery + 0.5f) return;
                over++;
                if (score.currentBallResult.IsOut()) faults.Add($"match {seed}: {score.currentBallResult} at {score.mHitPoint}");
                // The wall's own worth is the least that must be declared. More is no fault, since
                // other runs may come on top.
                if (score.declearedRun < new BallWorth().Declared(score.mFirstWallHitResult, default, false))
                    faults.Add($"match {seed}: {score.mFirstWallHitResult} brought {score.declearedRun}");
                // Whoever goes after such a ball must stay between the side walls and between back
                // and front.
                foreach (var man in match.mFielderManager.mTotalFielders)
                    if (MathF.Abs(man.Position.X) > hall.HalfWidth || man.Position.Z < hall.Back || man.Position.Z > hall.Front)
                        faults.Add($"match {seed}: a fielder stands in the wall at {man.Position}");
            };
            Assert.True(game.AdvanceUntil(() => isOver, 1500));
        }
        Assert.Empty(faults);
        Assert.True(over >= 12, $"Only {over} balls flew there.");
    }

    [Fact]
    public void The_same_seed_plays_the_same_match_to_the_last_bit()
    {
        var once = PlayedMatch.Play(5, Skill.Of("fair"));
        var again = PlayedMatch.Play(5, Skill.Of("fair"));
        Assert.Equal(once.Balls, again.Balls);
        // Another seed must give another match, or the equality above would prove nothing.
        Assert.NotEqual(once.Balls, PlayedMatch.Play(6, Skill.Of("fair")).Balls);
    }

    [Fact]
    public void A_ball_that_is_in_the_air_leaves_with_its_match()
    {
        var match = new SceneObject("Match").Add<PhysicsSceneManager>();
        var ball = match.actualBall;
        // Without a parent the ball is no longer destroyed along with the match's object, so the
        // match has to see to it.
        ball.SetParent(null);
        match.Object.Destroy();
        game.Advance();
        Assert.True(ball.IsDestroyed, "The next match has no room for its own.");
    }

    [Fact]
    public void A_delivery_goes_where_it_is_aimed_and_turns_the_right_way()
    {
        var match = AtTheBowlersMark(CharacterId.Mysterio);
        // Computes the path of a delivery that differs from the others in its spin alone. The
        // points are copied, as the next call works on the same holder.
        Vector3[] Bowl(float spin)
        {
            match.Delivery.UpdateBowlingData(new MyBowlingData
            {
                pitchPointerPosx = 0.3f, pitchPointerPosz = -7, finalSpeedValue = 0.05f, finalSpinValue = spin, finalExtraBounceValue = 1,
            });
            match.Trajectory.ShowBowlingTrejectory(false);
            return [.. match.Trajectory.dataHolder];
        }

        var straight = Bowl(0);
        var turning = Bowl(0.1f);
        // The first segment ends where the ball pitches, so its last point has the index count -
        // 1.
        var pitch = match.Trajectory.firstSegmentCount - 1;
        Assert.Equal(match.Innings.currentBowlerSide == BowlerSide.eOverTheWicket, match.Trajectory.P0.X > 0);
        Assert.Equal(new Vector2(0.3f, -7), new Vector2(straight[pitch].X, straight[pitch].Z), (a, b) => Vector2.Distance(a, b) < 0.02f);
        // Spin may act only after the bounce; up to there both balls share one path.
        Assert.Equal(straight[pitch], turning[pitch]);
        Assert.True(turning[^1].X > straight[^1].X + 0.5f, "Positive spin takes the ball towards +x.");
        // Pairs each time with its successor. Equal times are allowed, steps backwards are not.
        Assert.All(match.Trajectory.dataTimeHolder.Zip(match.Trajectory.dataTimeHolder.Skip(1)), static pair => Assert.True(pair.First <= pair.Second));
        Assert.Equal(match.Trajectory.E3, turning[^1]);
    }

    [Fact]
    public void Only_a_forced_request_brings_a_ball_back_that_is_over()
    {
        var match = AtTheBowlersMark(CharacterId.Slingshot);
        match.SetCurrentGamePlayState(GamePlayState.eRelaxState, true);
        // Going back to fielding without force is ignored, and the state stays as it was. The same
        // holds below for the blocking state, which a forced request can leave.
        match.SetCurrentGamePlayState(GamePlayState.eFielderFieldBall);
        Assert.Equal(GamePlayState.eRelaxState, match.mCurrentGamePlayState);
        match.SetCurrentGamePlayState(GamePlayState.eBlockUserForOneBallLoop, true);
        match.SetCurrentGamePlayState(GamePlayState.eNone);
        Assert.Equal(GamePlayState.eBlockUserForOneBallLoop, match.mCurrentGamePlayState);
        match.SetCurrentGamePlayState(GamePlayState.eTransiction, true);
        Assert.Equal(GamePlayState.eTransiction, match.mCurrentGamePlayState);
    }

    [Fact]
    public void A_ball_that_nobody_ends_is_ended()
    {
        var match = AtTheBowlersMark(CharacterId.Slingshot);
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlerThrowBall));
        match.SetCurrentGamePlayState(GamePlayState.eFielderThrowBall);
        // With their tweens cancelled the fielders never finish the throw, so the match itself has
        // to end the ball within the limit.
        foreach (var fielder in match.mFielderManager.mTotalFielders) fielder.Object.CancelTweens();
        var scored = false;
        match.BallScored += () => scored = true;
        Assert.True(game.AdvanceUntil(() => scored, 30));
    }

    [Theory]
    [InlineData(0.5f, true)]
    [InlineData(3, false)]
    public void The_boards_behind_the_rope_give_back_what_does_not_fly_over_them(float height, bool returns)
    {
        var match = AtTheBowlersMark(CharacterId.Slingshot);
        match.actualBall.SetActive(true);
        match.actualBall.SetParent(match.Object);
        // Four units beyond the rope, already flying outwards at 30. In 0.3 seconds it would cover
        // 9 units, so a board in its way is met before the check.
        match.actualBall.Position = new Vector3(match.Fixture.GetCurrentStadiumSizeUnit + 4, height, 0);
        (Game.Service<Physics>().Main.IsRunning, match.ActualBody.IsKinematic, match.ActualBody.Velocity) = (true, false, new Vector3(30, 0, 0));
        game.Advance(0.3f);
        // A negative speed along x means that the ball was sent back; the one at height 3 must
        // keep its direction.
        Assert.Equal(returns, match.ActualBody.Velocity.X < 0);
    }

    /// <summary>
    /// The first zone reaches across zero, from just above 345 up to and including 15. An angle
    /// that is no number falls into it too.
    /// </summary>
    [Theory]
    [InlineData(0, ZoneId.eZone1)]
    [InlineData(15, ZoneId.eZone1)]
    [InlineData(15.01f, ZoneId.eZone2)]
    [InlineData(90, ZoneId.eZone3)]
    [InlineData(180, ZoneId.eZone5)]
    [InlineData(345, ZoneId.eZone8)]
    [InlineData(345.5f, ZoneId.eZone1)]
    [InlineData(float.NaN, ZoneId.eZone1)]
    public void Angles_fall_into_zones(float angle, ZoneId zone) => Assert.Equal(zone, Zones.GetZoneIdBasedOnAngle(angle));

    /// <summary>
    /// The z of the ball falls as it comes nearer to the batter, so early shots have the larger
    /// values.
    /// </summary>
    [Theory]
    [InlineData(-1.9f, BatsmanHitTiming.eEarlyTiming)]
    [InlineData(-3, BatsmanHitTiming.eAverageBeginningTiming)]
    [InlineData(-4, BatsmanHitTiming.eGoodBeginningTiming)]      // a mark belongs to the window nearer the bowler
    [InlineData(-7, BatsmanHitTiming.ePerfectTiming)]
    [InlineData(-7.1f, BatsmanHitTiming.eGoodEndTiming)]
    [InlineData(-9, BatsmanHitTiming.eAverageEndTiming)]
    [InlineData(-9.1f, BatsmanHitTiming.eLateTiming)]
    public void A_shot_is_timed_by_where_the_ball_is(float ballZ, BatsmanHitTiming timing)
    {
        var match = AtTheBowlersMark(CharacterId.Slingshot);
        // Counted up from -11, the widths 2, 1, 1 and 3 put marks at -9, -8, -7 and -4; the two
        // windows of 1 follow again at -3 and -2. The perfect window thus runs from -7 to just
        // below -4.
        match.mBatsmanManager.mTimingRange.UpdatePerfectNLate(-11, 2, 1, 1, 3);
        match.StrokeTiming.UpdateShotTimingV2(ballZ);
        Assert.Equal(timing, match.StrokeTiming.currentHitTiming);
    }

    /// <summary>The player bats; the computer's bowler has just taken the ball.</summary>
    private PhysicsSceneManager AtTheBowlersMark(CharacterId bowler)
    {
        var theirs = PlayedMatch.Squad(1);
        // The fifth place is the one that bowls first here. It has to be filled before the match
        // starts from this squad.
        theirs.characterSharedDataList[4].mCharacterId = bowler;
        var match = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), theirs, PlayerState.eBattingTeam)).Match;
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection));
        return match;
    }

    /// <summary>One of two players is gone just then. The throw of the old ball must not reach the new one.</summary>
    [Fact]
    public void A_ball_that_is_called_off_while_a_fielder_picks_it_up_is_bowled_again()
    {
        var match = PlayedMatch.Begin(4).Match;
        var (calledOff, scored) = (0, 0);
        match.BallScored += () => scored++;
        Assert.True(game.AdvanceUntil(() =>
        {
            // The count of balls called off may lead by one at most, so after a ball is called off
            // another must be scored before the next is disturbed.
            if (match.mCurrentGamePlayState == GamePlayState.eFielderFieldBall && calledOff <= scored)
            {
                // Lets the fielder get into the middle of picking up, so that a throw is still
                // pending when the ball is called off.
                game.Advance(0.2);
                match.EndOfBall.SetConsiderAsDeadBallStatus();
                calledOff++;
            }
            return calledOff >= 2 && scored >= 3;
        }, 400), $"{calledOff} called off, {scored} scored, {match.mCurrentGamePlayState}");
    }

    /// <summary>A board, a song or a camera that fails must not hold up those who play, nor the others who watch.</summary>
    [Fact]
    public void The_ball_flies_on_when_somebody_who_only_watches_it_fails()
    {
        var match = PlayedMatch.Begin(4).Match;
        var (scored, heard) = (0, new HashSet<GamePlayState>());
        match.GamePlayStateChanged += static (_, state) => throw new InvalidOperationException($"{state} cannot be shown");
        // Added after the watcher that throws. In a plain event call the exception would keep this
        // one from hearing anything.
        match.GamePlayStateChanged += (_, state) => heard.Add(state);
        match.BallScored += () => scored++;
        Assert.True(game.AdvanceUntil(() => scored == 3, 90), $"{scored} balls, {match.mCurrentGamePlayState}");
        // The three states must be among those heard; further ones do no harm.
        Assert.Superset(new HashSet<GamePlayState> { GamePlayState.eBowlerRunnerUp, GamePlayState.eBowlerThrowBall, GamePlayState.eRelaxState }, heard);
    }

    /// <summary>It rises off one wall, and comes to the next one above its boards.</summary>
    [Fact]
    public void A_ball_that_has_met_a_board_stays_in_the_hall()
    {
        var match = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBattingTeam, Stadium: StadiumName.Indoor_Egypt)).Match;
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 30));
        var (hall, rose) = (Tables.Get<ArenaTable>("arena"), false);
        // Tries fourteen upward speeds, 8 to 14.5 in steps of one half, as the height at the
        // second wall depends on them.
        for (var up = 8f; up < 15; up += 0.5f)
        {
            // Opened anew for each shot, before the ball is set on its way.
            match.Fixture.OpenGallery();
            match.DummyBall.Position = new Vector3(-2, 1.2f, -12);
            (match.DummyBody.IsKinematic, match.DummyBody.Collides, match.DummyBody.Velocity) = (false, true, new Vector3(-16.5f, up, -14));
            var hasMet = false;
            for (var step = 0; step < 400; step++)
            {
                // Steps the prediction scene directly, so the match itself stands still meanwhile.
                match.predictScene.Step(Time.FixedDelta);
                var at = match.DummyBall.Position;
                // The ball starts towards negative z, so a positive speed shows that it has come
                // off the end wall. From then on it counts as having met one.
                hasMet |= match.DummyBody.Velocity.Z > 0;
                if (!hasMet) continue;
                rose |= at.Y > hall.Gallery;
                Assert.True(MathF.Abs(at.X) < hall.HalfWidth + 0.1f, $"Hit up at {up} m/s it flies out: {at}.");
            }
        }
        // If no ball had risen above the boards after its first wall, the check of the side walls
        // would not have touched the case in question.
        Assert.True(rose, "None of them rises so high.");
    }
}
