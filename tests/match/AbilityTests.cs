/*
 * Runs matches without a screen and checks what abilities do to the ball, the field, the score and
 * the messages. Each test starts a HeadlessHost before anything else, and nearly all then get a
 * match from ShortMatch or from a Trial that names the ability. AdvanceUntil drives the game until
 * a condition holds or its limit runs out, and its answer is mostly asserted, so a match that
 * hangs fails there. Handlers on BallScored gather what happened ball by ball, while the polled
 * conditions watch what shows only during a ball. Where shots are needed, a ScriptedPlayer with a
 * fixed seed bats.
 */
using System.Numerics;
using Api;
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>An ability is a class and a row, and lasts for one ball that counts.</summary>
public sealed class AbilityTests
{
    [Fact]
    public void Every_ability_has_a_class_a_row_words_and_a_picture_and_some_legend_who_can_use_it()
    {
        using var game = HeadlessHost.Start();
        BackendTables.TellOfLegends();
        Assert.All(Enum.GetValues<AbilityType>().Where(static type => type != AbilityType.eNone), static type =>
        {
            // The side in the ability's row is the measure for the rest: the manager must know the
            // ability on that side, and each legend who has it must play on it. A batting row with
            // a bowler among its legends fails, and the message names him.
            var isForBatters = AbilityEntry.All[type].Side == AbilitySide.Batting;
            Assert.True(AbilityManager.HasAbility(type, isForBatters));
            Assert.NotNull(Look.Picture(type.ToString()));
            var legends = DataContainer.Instance.allCharactersDataHolderObj.CharacterFixedDataList.Where(legend => legend.mAbilityType == type).ToArray();
            Assert.NotEmpty(legends);
            Assert.All(legends,
                legend => Assert.True(legend.isbatsman == isForBatters && legend.abilityName != "" && legend.abilityDescription != "", legend.mCharacterName));
        });
    }

    [Fact]
    public void Whoever_practises_sees_the_red_ball_early_with_an_ability_too()
    {
        using var game = HeadlessHost.Start();
        BackendTables.Tell();
        var match = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBattingTeam,
            Kind: MatchType.ePracticeModeMatch)).Match;
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 60));
        // Read before the ability is called. Comparing both values with 40 shows that practice
        // gives the early sight by itself, and that the ability neither shortens nor lengthens it.
        var before = match.Delivery.DotSeenFrom;
        match.AbilityUse.OnClickBattingAbilityBtn();
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlerRunnerUp, 60));
        Assert.Equal((40, 40), (before, match.Delivery.DotSeenFrom));
    }

    /// <summary>There is nobody to be beaten, and in an event all play for the same runs.</summary>
    [Theory]
    [InlineData(MatchType.ePracticeModeMatch, false)]
    [InlineData(MatchType.eEventModeMatch_TopScorer, false)]
    [InlineData(MatchType.eOnlineBotMatch, true)]
    public void Who_plays_by_himself_meets_no_ability_of_the_computer(MatchType kind, bool isUsed)
    {
        using var game = HeadlessHost.Start();
        BackendTables.Tell();
        var play = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBattingTeam, Kind: kind, Seed: 3,
            Difficulty: 4));
        var match = play.Match;
        play.Object.Add<ScriptedPlayer>(player => (player.Match, player.Skill, player.Seed) = (match, Skill.Of("good"), 3));
        var (isOver, used) = (false, 0);
        play.Finished += _ => isOver = true;
        // Counts a ball only while the player's side bats, so a bowling ability triggered then
        // belongs to the computer. Balls of an innings in which the player bowls himself add
        // nothing.
        match.BallScored += () => used += match.IsBatting && match.Ball.isBowlingAbilityTriggered ? 1 : 0;
        Assert.True(game.AdvanceUntil(() => isOver || match.Fixture.mFirstInningOver, 900));
        // For the two kinds without abilities a single use in the whole innings fails; for the bot
        // match one use is enough.
        Assert.Equal(isUsed, used > 0);
    }

    [Fact]
    public void After_the_film_of_an_ability_one_reads_again_that_this_is_a_free_hit()
    {
        using var game = HeadlessHost.Start();
        var match = new Trial("shown off", AbilityType.ePowerShot).Start(3, StadiumName.Outdoor_Jamaica, PlayerState.eBattingTeam).Match;
        // Makes the ball before the first one a no ball as soon as play begins, so the free hit is
        // there without waiting for a bowler to overstep. The handler has to be attached before
        // the game is advanced.
        match.GameStateChanged += (_, page) =>
        {
            if (page == GameState.eGamePlayRunning) match.Innings.prevBallResult = match.mScoreManager.currentBallResult = BallResult.eNoBall;
        };
        // Both parts are needed: the state alone also holds before the film, and the words are to
        // be read after it.
        Assert.True(game.AdvanceUntil(() => match.Ball.IsBattingAbilityShown && match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 60));
        game.Advance(0.2);
        Assert.True(game.Sees("FREE HIT"));
    }

    [Theory]
    [InlineData(AbilityType.eWalls, StadiumName.Outdoor_Jamaica)]
    [InlineData(AbilityType.eNets, StadiumName.Indoor_Kolkata)]
    public void Nothing_gets_past_a_fence(AbilityType fence, StadiumName ground)
    {
        using var game = HeadlessHost.Start();
        var play = new Trial("fenced in", fence).Start(3, ground, PlayerState.eBattingTeam);
        play.Object.Add<ScriptedPlayer>(player => (player.Match, player.Skill, player.Seed) = (play.Match, Skill.Of("good"), 1));
        var balls = 0;
        play.Match.BallScored += () =>
        {
            balls++;
            // Asks for the result behind a no ball, because currentBallResult can be eNoBall and
            // would then hide a boundary that got past the fence.
            Assert.False(play.Match.mScoreManager.ResultBehindNoBall.IsBoundary());
        };
        // Twelve balls are enough, but a match that finishes sooner also ends the wait, since
        // wickets may cut it short.
        Assert.True(game.AdvanceUntil(() => balls >= 12 || play.Match.mCurrentGameState == GameState.eMatchFinish, 900));
    }

    /// <summary>The shot is foreseen, and boards that stand in its way or grow only now must not part the real ball from that.</summary>
    [Theory]
    [InlineData(AbilityType.eBillboards, AbilityType.ePowerShot)]
    [InlineData(AbilityType.eNets, AbilityType.eSonicBoom)]
    public void Whatever_stands_in_the_field_a_ball_over_the_rope_scores(AbilityType inTheWay, AbilityType answer)
    {
        using var game = HeadlessHost.Start();
        var play = new Trial("over the rope", inTheWay, Answer: answer).Start(3, StadiumName.Outdoor_Jamaica, PlayerState.eBattingTeam);
        play.Object.Add<ScriptedPlayer>(player => (player.Match, player.Skill, player.Seed) = (play.Match, Skill.Of("good"), 1));
        var (match, over, isOver, isDone) = (play.Match, 0, false, false);
        play.Finished += _ => isDone = true;
        // Runs once a ball is scored and judges only those that the condition below has seen over
        // the rope. Clearing isOver here keeps one such ball from being counted again with the
        // next.
        match.BallScored += () =>
        {
            if (!isOver) return;
            (over, isOver) = (over + 1, false);
            Assert.True(match.mScoreManager.ResultBehindNoBall.IsBoundary(),
                $"Ball {match.Innings.ballCounter} is over the rope, and counts {match.mScoreManager.currentBallTotalRun}.");
        };
        // The answer is not asserted, because the match may finish before 8 balls have gone over.
        // The count afterwards decides, and it asks for at least 4, so that a run without big
        // shots does not pass unnoticed.
        game.AdvanceUntil(() =>
        {
            // Distance is measured along the ground, with height set to 0: a ball at (0, 30, 50)
            // is 50 away, not 58.3. The margin of 0.3 leaves out balls that only touch the edge.
            // Once true, isOver stays so until the ball is scored, even if the ball comes back.
            isOver |= match.mCurrentGamePlayState is >= GamePlayState.eBallInField and < GamePlayState.eDroneUmpireState
                && (match.BallPosition with { Y = 0 }).Length() > match.Fixture.GetCurrentStadiumSizeUnit + 0.3f;
            return isDone || over >= 8;
        }, 900);
        Assert.True(over >= 4, $"Only {over} balls went over it.");
    }

    [Fact]
    public void A_shock_wave_also_breaks_walls_that_stand_already_when_it_is_called()
    {
        using var game = HeadlessHost.Start();
        var match = new Trial("answered", AbilityType.eWalls).Start(3, StadiumName.Outdoor_Jamaica, PlayerState.eBowlingTeam).Match;
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 60));
        game.Advance();
        // The colliders are kept in an array, so the check at the end looks at these same two
        // walls and not at others that might have been put up since. They must be solid now, or
        // finding them as triggers later would prove nothing.
        var walls = Game.All<Collider>().Where(static each => each.Object.Name == "Block").ToArray();
        Assert.True(walls.Length == 2 && walls.All(static each => !each.IsTrigger));
        // The player bowls, so the striker is the computer's. His legend gets the shock wave
        // before the trigger is called for him, which makes his answer certain instead of leaving
        // it to the computer's choice.
        Legends.Get(match.Striker.GetMyCharacterId).mAbilityType = AbilityType.eSonicBoom;
        match.mAbilityManager.TriggerAbility(match.Striker, aIsBattingAbility: true);
        Assert.All(walls, static each => Assert.True(each.IsTrigger));
    }

    [Fact]
    public void A_shock_wave_leaves_the_arena_and_counts_what_the_board_was_worth()
    {
        using var game = HeadlessHost.Start();
        var play = new Trial("no wall holds it", AbilityType.eSonicBoom).Start(3, StadiumName.Indoor_Kolkata, PlayerState.eBattingTeam);
        play.Object.Add<ScriptedPlayer>(player => (player.Match, player.Skill, player.Seed) = (play.Match, Skill.Of("good"), 1));
        var (arena, isOut, worth, match) = (Tables.Get<ArenaTable>("arena"), false, new List<int>(), play.Match);
        match.BallScored += () =>
        {
            // Reads isOut as the last step left it, so a ball is listed only if it was outside the
            // arena while still in play.
            if (isOut) worth.Add(match.mScoreManager.currentBallTotalRun);
        };
        Assert.True(game.AdvanceUntil(() =>
        {
            var at = match.BallPosition;
            // Stays true for the rest of the ball once it has been outside, and falls back to
            // false when play leaves this range of states. The sides are symmetric, front and back
            // are not, and each has a margin of 1: with a half width of 20, an X of 20.5 is still
            // inside and -21.5 is out.
            isOut = match.mCurrentGamePlayState is >= GamePlayState.eBallInField and < GamePlayState.eTransiction
                && (isOut || MathF.Abs(at.X) > arena.HalfWidth + 1 || at.Z > arena.Front + 1 || at.Z < arena.Back - 1);
            return worth.Count == 3;
        }, 900), $"Only {worth.Count} balls have left the arena.");
        Assert.All(worth, static runs => Assert.True(runs > 0));
    }

    /// <summary>The same high ball to the side. There everybody can be caught off a wall, and barricades are nothing else.</summary>
    [Theory]
    [InlineData(AbilityType.eWalls, CatchResult.eSuccessReboundCatch)]
    [InlineData(AbilityType.eNets, CatchResult.eFailBecauseOfReplayAbility)]
    public void In_a_hall_one_can_be_caught_off_a_barricade_but_not_off_a_net(AbilityType fence, CatchResult expected)
    {
        using var game = HeadlessHost.Start(5);
        var match = new Trial("fenced in", fence).Start(5, StadiumName.Indoor_Kolkata, PlayerState.eBattingTeam).Match;
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlerThrowBall, 60));
        // Puts the dummy ball at a fixed place, so both fences meet exactly the same shot whatever
        // the bowler has just thrown.
        match.DummyBall.Position = new Vector3(0, 0.8f, -12.4f);
        // The trajectory is worked out step by step as it is enumerated. The loop needs no body,
        // but it must run to the end, because the verdict is then read from Chase and not from the
        // steps.
        foreach (var _ in match.Foresight.GenerateShotTrajectory(new Vector3(18, 10, 2.6f))) { }
        Assert.Equal((expected, expected == CatchResult.eSuccessReboundCatch), (match.Chase.mCurrentCatchResult, match.Chase.mIsCatchPossible));
    }

    [Fact]
    public void Billboards_stand_in_many_ways_but_not_in_all()
    {
        using var game = HeadlessHost.Start();
        var match = new Trial("posters", AbilityType.eBillboards).Start(3, StadiumName.Outdoor_Jamaica, PlayerState.eBowlingTeam).Match;
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 60));
        game.Advance();
        var (striker, open) = (match.mBatsmanManager.GetStrikerBatsmanPos with { Y = 1 }, 0);
        // Looks from the striker, at height 1, in 180 directions two degrees apart, and counts
        // those where nothing is hit within 58. Between 45 and 110 open ones means that a quarter
        // to about three fifths of the field stays free.
        for (var way = 0; way < 360; way += 2)
            if (match.predictScene.LineCast(striker, striker + Zones.GetPosition(way, 58), "") == null) open++;
        Assert.InRange(open, 45, 110);
    }

    /// <summary>Whoever is bowled by the next one sees it leap off his stumps as always.</summary>
    [Fact]
    public void A_ball_that_an_ability_slows_down_slows_no_other()
    {
        using var game = HeadlessHost.Start();
        var play = new Trial("slow grass", AbilityType.eStatic).Start(3, StadiumName.Outdoor_Jamaica, PlayerState.eBattingTeam);
        play.Object.Add<ScriptedPlayer>(player => (player.Match, player.Skill, player.Seed) = (play.Match, Skill.Of("good") with { Loft = 0 }, 3));
        var match = play.Match;
        // First a ball must really have been slowed down; without this wait, a drag of 0 for the
        // next ball would also be found if the ability did nothing.
        Assert.True(game.AdvanceUntil(() => match.ActualBody.Drag > 1, 200), "No ball is slowed down.");
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 60));
        Assert.Equal(0, match.ActualBody.Drag);
    }

    /// <summary>A ball can be over the rope before the ice has melted by itself.</summary>
    [Fact]
    public void Nobody_walks_about_inside_his_block_of_ice()
    {
        using var game = HeadlessHost.Start(5);
        var play = new Trial("ice", AbilityType.eFreezingFielders).Start(3, StadiumName.Outdoor_Jamaica, PlayerState.eBattingTeam);
        play.Object.Add<ScriptedPlayer>(player => (player.Match, player.Skill, player.Seed) = (play.Match, Skill.Of("good") with { Loft = 0.3f }, 3));
        var (match, boundaries) = (play.Match, 0);
        // Empty means that nobody is frozen at the moment.
        Vector3[] before = [];
        match.BallScored += () => boundaries += match.mScoreManager.ResultBehindNoBall.IsBoundary() ? 1 : 0;
        Assert.True(game.AdvanceUntil(() =>
        {
            var isFrozen = match.mCurrentGamePlayState >= GamePlayState.eBallInField && match.Object.FindBelow("IceBlocks") != null;
            Vector3[] now = isFrozen ? [.. match.mFielderManager.FieldPlaces] : [];
            // The first frozen step becomes the measure for all that follow, so slow drifting adds
            // up: steps of 0.1 pass at 0.1 and 0.2 and fail by 0.4. When the ice is gone the
            // places are forgotten, and the next freeze starts afresh.
            if (before.Length == 0) before = now;
            if (isFrozen) Assert.All(now.Zip(before), static man => Assert.True(Vector3.Distance(man.First, man.Second) < 0.3f, "He walks in his ice."));
            else before = [];
            // Two boundaries are awaited because a ball over the rope is the case in which play
            // can end while the ice still stands.
            return boundaries == 2;
        }, 600), $"Only {boundaries} boundaries.");
    }

    [Fact]
    public void A_good_computer_keeps_a_second_life_until_it_is_needed()
    {
        using var game = HeadlessHost.Start();
        var match = new Trial("ours to judge").Start(3, StadiumName.Outdoor_Jamaica, PlayerState.eBowlingTeam).Match;
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 60));
        var (sense, judge) = (new AbilitySense(match), match.scoreboard.Judge);
        // With no wicket lost a second life is worth nothing; after the two catches counted next
        // it is worth the full 1.
        Assert.Equal(0, sense.WorthNow(AbilityType.eRePlay));
        for (var i = 0; i < 2; i++) judge.Count(new JudgedBall(BallResult.eCatchOut, 0, i));
        Assert.Equal(1, sense.WorthNow(AbilityType.eRePlay));
        // Taken after the two wickets, so only the eight singles lie between this value and the
        // last one. Two and eight make ten balls judged, and the worth of the bonus must have
        // risen from below 1 to exactly 1.
        var before = sense.WorthNow(AbilityType.eBonus);
        // With two balls left it takes nothing home.
        for (var i = 0; i < 8; i++) judge.Count(new JudgedBall(BallResult.eRun1, 1, 3));
        Assert.True(before < 1 && sense.WorthNow(AbilityType.eBonus) == 1);
    }

    [Fact]
    public void Nobody_is_bowled_through_ghost_stumps_and_one_is_told_why()
    {
        using var game = HeadlessHost.Start();
        // Nobody plays, and every ball is straight: it goes through.
        var match = new Trial("ghosts", AbilityType.eSpectralStumps, Line: 0, Depth: -10.5f)
            .Start(3, StadiumName.Outdoor_Jamaica, PlayerState.eBattingTeam).Match;
        var (balls, straight, isTold) = (0, 0, false);
        match.BallScored += () =>
        {
            balls++;
            // Counts the balls that would have hit the stumps. Without two of these, a score of no
            // wickets could just as well come from balls that missed.
            if (match.Trajectory.mIsBallWillHitOnWicket) straight++;
        };
        Assert.True(game.AdvanceUntil(() =>
        {
            // Remembers that the words were seen at any step, since they need not be on the panel
            // any more when the second straight ball has been scored.
            isTold |= match.mGamePlayUIController.inGameFeedBackPanel.GetAllBelow<Label>()
                .Any(static line => line.Text.StartsWith("NOT OUT!", StringComparison.Ordinal));
            return straight >= 2;
        }, 600), $"{straight} of {balls} balls were straight.");
        Assert.Equal(0, match.mScoreManager.totalWickets);
        Assert.True(isTold);
    }

    /// <summary>The key of his ability is a letter like any other while he is asked whether to leave.</summary>
    [Theory]
    [InlineData("SCOPE")]
    [InlineData("DRAG")]
    public void Whoever_answers_a_question_calls_no_ability_by_accident(string way)
    {
        using var game = HeadlessHost.Start();
        // Chosen by name and before the match starts, so the order of the list does not matter. A
        // name that is not in it gives -1.
        OlderWays.BattingChoice = OlderWays.Batting.ToList().FindIndex(each => each.Name == way);
        var match = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBattingTeam)).Match;
        // Charges the ability anew at the start of each ball, so the question on the screen is the
        // only thing that can keep the key from working.
        match.GamePlayStateChanged += (_, state) => { if (state == GamePlayState.eBallLoopInitiate) match.Innings.mRunCountToTriggerBattingAbility = 99; };
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 60));
        game.Advance(0.8);
        Hand.Find("leave").Click();
        game.Press(Key.F);
        Assert.False(match.Ball.isBattingAbilityTriggered);
        match.mGamePlayUIController.hudDisplayScore.OnNoBtnPressed();
        // The same key again, now that the question is answered with no. It shows that the first
        // press failed because of the question and not for want of a charge.
        game.Press(Key.F);
        Assert.True(match.Ball.isBattingAbilityTriggered);
    }

    [Fact]
    public void A_press_that_calls_no_ability_says_why()
    {
        using var game = HeadlessHost.Start();
        var match = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBattingTeam)).Match;
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 60));
        game.Advance(0.8);
        game.Press(Key.F);
        Assert.StartsWith("ABILITY READY IN", match.mGamePlayUIController.inGameFeedBackPanel.Words);
        // Now the ability is charged, so the next refusal can only be about the time. Before this,
        // the same key was refused for missing runs.
        match.Innings.mRunCountToTriggerBattingAbility = 99;
        // The stick has been taken: the bowler runs in.
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState >= GamePlayState.eBowlerRunnerUp, 60));
        game.Press(Key.F);
        Assert.Equal("TOO LATE FOR THIS BALL", match.mGamePlayUIController.inGameFeedBackPanel.Words);
        Assert.False(match.Ball.isBattingAbilityTriggered);
    }

    /// <summary>The line broke in the middle of it, or the two devices have not seen it alike.</summary>
    [Theory]
    [InlineData(PlayerState.eBattingTeam)]
    [InlineData(PlayerState.eBowlingTeam)]
    public void A_ball_that_has_never_been_takes_nobodys_ability(PlayerState side)
    {
        using var game = HeadlessHost.Start();
        var match = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), side)).Match;
        var isBatting = side == PlayerState.eBattingTeam;
        match.Innings.mRunCountToTriggerBattingAbility = 99;
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 60));
        if (isBatting) match.AbilityUse.OnClickBattingAbilityBtn();
        else match.AbilityUse.OnClickBowlingAbilityBtn();
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 60));
        Assert.False(match.AbilityUse.ShowAbilityForPlayer(isBatting));
        // Nor does it charge a special ball.
        match.Innings.variationBallCounter++;
        match.EndOfBall.SetConsiderAsDeadBallStatus();
        // The match is already in the state awaited next. Without this second the wait could be
        // over at once, before the dead ball has been dealt with.
        game.Advance(1);
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 60));
        Assert.True(match.AbilityUse.MayBeUsed(isBatting));
        Assert.False(match.mAbilityManager.IsAbilityWasTriggered());
        Assert.Equal(0, match.Innings.variationBallCounter);
    }

    [Fact]
    public void After_a_wide_the_striker_has_his_ability_again()
    {
        using var game = HeadlessHost.Start();
        // The batting squad is named legend by legend, because the test relies on the striker's
        // ability being eNoYorker.
        var match =
            ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0, [CharacterId.Conemaster, CharacterId.Echo, CharacterId.Gunner]), PlayedMatch.Squad(1),
            PlayerState.eBattingTeam)).Match;
        var results = new List<BallResult>();
        match.BallScored += () => results.Add(match.mScoreManager.currentBallResult);
        Wait(GamePlayState.eWaitingForAbility);
        match.AbilityUse.OnClickBattingAbilityBtn();
        Wait(GamePlayState.eBowlerRunnerUp);
        var zone = match.Object.FindBelow("No yorker");
        Assert.NotNull(zone);
        (match.Delivery.myBowlingData.pitchPointerPosx, match.Delivery.myBowlingData.finalSwingValue,
            match.Delivery.myBowlingData.finalSpinValue) = (1.5f, 0, 0);
        // Has to follow the new bowling data, as it is the call that brings the changed line into
        // the trajectory. Pitched at 1.5 with neither swing nor spin, the ball goes wide.
        match.Trajectory.ShowBowlingTrejectory(false);
        Wait(GamePlayState.eBowlerRunnerUp, 1);
        Assert.Equal([BallResult.eWideBall], results);
        Assert.Equal(AbilityType.eNoYorker, match.mAbilityManager.GetCurrentBattingAbilityType());
        // The zone of the wide ball is gone, yet one of the same name is found again: the ability
        // is set up anew for the repeated ball and not merely left standing. Only after the second
        // ball does the type fall back to eNone.
        Assert.True(zone.IsDestroyed);
        Assert.NotNull(match.Object.FindBelow("No yorker"));
        Wait(GamePlayState.eBowlerRunnerUp, 2);
        Assert.Equal(AbilityType.eNone, match.mAbilityManager.GetCurrentBattingAbilityType());

        // Asks for the number of balls scored as well as the state, since each ball passes through
        // the same states. With 1, eBowlerRunnerUp means the run-up after the wide, not the one
        // before it.
        void Wait(GamePlayState state, int balls = 0) =>
            Assert.True(game.AdvanceUntil(() => results.Count == balls && match.mCurrentGamePlayState == state, 60),
                $"The match hangs in {match.mCurrentGamePlayState}.");
    }

    /// <summary>Whoever has met him before, with the same legends, still has to look.</summary>
    [Fact]
    public void Nobody_learns_by_heart_which_of_five_bowlers_has_the_ball()
    {
        // Each seed gets a host of its own, disposed before the next one starts. Nothing runs
        // until the waits are counted below, and they are counted only once, so six matches are
        // played and not twelve.
        var waits = Enumerable.Range(1, 6).Select(static seed =>
        {
            using var game = HeadlessHost.Start();
            var match = new Trial("five bowlers", AbilityType.eDelusion).Start(seed, StadiumName.Outdoor_Jamaica, PlayerState.eBattingTeam).Match;
            Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlerRunnerUp, 60));
            return match.AtWork.Bowler.Waits;
        });
        // At least two different waits show that the place of the real bowler changes with the
        // seed.
        Assert.InRange(waits.Distinct().Count(), 2, 4);
    }
    /// <summary>His copies run first, and the clock beside him counts their time, too.</summary>
    [Fact]
    public void Who_bowls_among_his_copies_reads_when_he_lets_go()
    {
        using var game = HeadlessHost.Start();
        var match = new Trial("five bowlers", AbilityType.eDelusion).Start(1, StadiumName.Outdoor_Jamaica, PlayerState.eBowlingTeam).Match;
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlerRunnerUp, 60));
        // The promised time and the clock are taken in the same step, at the start of the run-up.
        // If 4 seconds are told, the ball must leave his hand between 3.9 and 4.1 seconds later.
        var (told, began) = (match.Delivery.BowlerReleaseTime, Time.Now);
        // He must really wait for copies before him; with a wait of 0 the promised time would be
        // right even if it left them out.
        Assert.True(match.AtWork.Bowler.Waits > 0);
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlerThrowBall, 20));
        Assert.InRange(Time.Now - began - told, -0.1, 0.1);
    }
}
