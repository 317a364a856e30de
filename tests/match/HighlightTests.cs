/*
 * Plays matches, records them through HighlightManager, and lets HighlightReplay run them again to
 * see that each ball ends as it did. A match has to be followed before it runs, and its object is
 * destroyed before a replay loads a stadium of its own. Watch is the core: it hooks the events of
 * the replayed match, gathers every difference as text, and asserts on them once the innings is
 * over. Other tests feed it matches kept in a slot, broken off by a lost line, or made up for the
 * legends, and the rest look at the windows, at damaged records and at the words on the cards.
 */
using System.Numerics;
using System.Text.Json;
using Quorvale.Engine;

namespace Quorvale.Tests;

public sealed class HighlightTests : IDisposable
{
    private readonly Game game = HeadlessHost.Start(1);
    /// <summary>
    /// Tests that replay balls end by asserting that this is empty, so a complaint fails them even
    /// if all results agree.
    /// </summary>
    private readonly Complaints complaints = new();

    public void Dispose()
    {
        complaints.Dispose();
        game.Dispose();
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void Every_ball_of_a_match_comes_out_again_as_it_was(int seed)
    {
        var isOver = false;
        var play = PlayedMatch.Begin(seed);
        HighlightManager.Instance.Follow(play.Match, "");
        var (ours, theirs) = (new List<bool>(), new List<bool>());
        // Sorted by who bats, in the order of the hits. Watch compares these lists item by item
        // with the strokes of the replay, so one missing or additional hit fails as well.
        play.Match.BallHit += _ => (play.Match.IsBatting ? ours : theirs).Add(play.Match.ShotForce.IsloftedShot);
        play.Finished += _ => isOver = true;
        Assert.True(game.AdvanceUntil(() => isOver, 1500));
        // The scoreboard service as the live match left it. The same object must still be there
        // after both innings have been replayed: watching must not put another in its place.
        var book = Game.Service<Scoreboard>();
        play.Object.Destroy();
        // What the live match complained of is dropped, so that only loading and replaying are
        // judged at the end.
        complaints.Clear();

        // What was kept on the disk is played, not what is still in memory.
        HighlightManager.Instance.OnClickSaveBtn(3);
        var kept = HighlightManager.GetHighlightDataHolder(3)!;
        // On its card one sees a boundary cross the rope.
        foreach (var moment in HighlightMoment.Of([.. kept.mHighlightDataListMeAsBatter, .. kept.mHighlightDataListMeAsBowler]))
            if (!kept.mStadiumName.IsIndoor() && moment.Ball.mCurrentBallResult.IsBoundary())
                Assert.InRange(FieldMap.OnMap(kept.mStadiumName, moment.CameTo!.Value).Length(), 0.9f, 1);
        WatchAll(kept, (ours, theirs));
        Assert.Empty(complaints);
        Assert.Same(book, Game.Service<Scoreboard>());
    }

    [Fact]
    public void The_field_stands_again_as_the_boosters_of_that_day_wanted_it()
    {
        var (isOver, stood) = (false, new List<Vector3[]>());
        // Only the batting side has a power play here, and the replay below is given nothing but
        // the record. Places that agree must therefore have come out of what was recorded.
        var match = new Trial("power play", Batting: ConsumableType.eBattingPowerPlay).Start(2, StadiumName.Outdoor_Jamaica, PlayerState.eBattingTeam).Match;
        HighlightManager.Instance.Follow(match, "");
        match.GameStateChanged += (_, page) => isOver |= page == GameState.eFirstInningOver;
        Note(match, stood);
        Assert.True(game.AdvanceUntil(() => isOver, 900));
        match.Object.Destroy();

        var balls = HighlightManager.Instance.Match.mHighlightDataListMeAsBatter.ToArray();
        var replay = HighlightReplay.LoadStadiumToShowHighlights(HighlightManager.Instance.Match, HighlightsInningFor.eMeAsBatter, balls);
        var (isShown, stands) = (false, new List<Vector3[]>());
        replay.OnFinishInningHighlights += () => isShown = true;
        Note(replay.Match, stands);
        Assert.True(game.AdvanceUntil(() => isShown, 900));
        // Ball by ball and fielder by fielder, in the same order. A ball missing from the replay
        // makes the lists differ in length.
        Assert.Equal(stood, stands);

        // Serves the live match and the replay alike. It takes the places at the throw and copies
        // them into a new array, one for each ball.
        static void Note(PhysicsSceneManager match, List<Vector3[]> places) => match.GamePlayStateChanged += (_, state) =>
        {
            if (state == GamePlayState.eBowlerThrowBall) places.Add([.. match.mFielderManager.FieldPlaces]);
        };
    }

    /// <summary>He has practised for four overs, and bowled many a wide: there that ends nothing.</summary>
    [Fact]
    public void The_boards_count_to_the_end_of_a_long_practice()
    {
        BackendTables.Tell();
        var isOver = false;
        var play = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBattingTeam, Overs: 4,
            Kind: MatchType.ePracticeModeMatch, BotTarget: 200));
        play.Object.Add<ScriptedPlayer>(player => player.Match = play.Match);
        HighlightManager.Instance.Follow(play.Match, "");
        play.Finished += _ => isOver = true;
        Assert.True(game.AdvanceUntil(() => isOver, 1500));
        play.Object.Destroy();
        var (kept, balls) = (HighlightManager.Instance.Match, HighlightManager.Instance.Match.mHighlightDataListMeAsBatter.ToArray());
        Assert.InRange(balls.Length, 16, 40);
        // The array is new, but the balls in it are the very objects that the holder keeps, so the
        // replay sees these changes too. Six wides of one run each put 6 on the boards before the
        // seventh ball, where the replay begins.
        foreach (var ball in balls[..6]) (ball.mCurrentBallResult, ball.mScore.Runs) = (BallResult.eWideBall, 1);
        var (isShown, told, stood) = (false, new List<int>(), new List<int>());
        var replay = HighlightReplay.LoadStadiumToShowHighlights(kept, HighlightsInningFor.eMeAsBatter, balls, from: 6);
        replay.OnFinishInningHighlights += () => isShown = true;
        // Compares at the beginning of each ball: the boards must show the runs of all balls
        // before it, including the six that were not replayed. Skipping at once keeps a long
        // practice short.
        replay.BallBegan += () =>
        {
            told.Add(replay.Match.mScoreManager.OnBoards.Runs);
            stood.Add(balls.TakeWhile(ball => ball != replay.GetCurrentHighlightData).Sum(static ball => ball.mScore.Runs));
            replay.Skip();
        };
        Assert.True(game.AdvanceUntil(() => isShown, 600));
        Assert.Equal(stood, told);
    }

    /// <summary>Who has lost his line in the middle of a ball sees later what counted, not what was broken off.</summary>
    [Theory]
    [InlineData("ball comes", "short cut")]
    [InlineData("hit away", "long cut")]
    [InlineData("film", "minimised")]
    public void After_a_lost_line_the_whole_match_can_be_seen_again(string moment, string mishap)
    {
        using var encounter = new Network.Encounter(moment, mishap);
        Assert.True(encounter.Play());
        var (one, other) = (encounter.Highlights[0], encounter.Highlights[1]);
        game.Enter();
        BackendTables.Tell();
        Assert.InRange(one.mHighlightDataListMeAsBatter.Count, 6, 30);
        // Both players recorded the same match, each from his own side: what one has as batter the
        // other has as bowler. Result and runs of each ball must agree, in order.
        Assert.Equal(Results(one.mHighlightDataListMeAsBatter), Results(other.mHighlightDataListMeAsBowler));
        Assert.Equal(Results(one.mHighlightDataListMeAsBowler), Results(other.mHighlightDataListMeAsBatter));
        WatchAll(one);
        WatchAll(other);

        static IEnumerable<(BallResult, int)> Results(List<HighlightData> balls) => balls.Select(static ball => (ball.mCurrentBallResult, ball.mScore.Runs));
    }

    /// <summary>Both innings once more: each ball ends as it did.</summary>
    /// <param name="lifted">Which of the strokes went into the air, of either side: whoever films them goes by it, and by their direction.</param>
    private void WatchAll(HighlightDataHolder kept, (List<bool> Ours, List<bool> Theirs)? lifted = null)
    {
        Watch(kept, HighlightsInningFor.eMeAsBatter, lifted?.Ours);
        Watch(kept, HighlightsInningFor.eMeAsBowler, lifted?.Theirs);
    }

    /// <summary>
    /// Replays one innings and compares it with its record in three ways: events while it runs, the
    /// lofted strokes if the caller noted them, and the serialised balls before and after. It needs
    /// a current game, and leaves no replay behind.
    /// </summary>
    private void Watch(HighlightDataHolder kept, HighlightsInningFor side, List<bool>? lifted = null)
    {
        var balls = HighlightManager.Choose(kept, side, HighlightsStateFor.eFullInning);
        Assert.InRange(balls.Length, 1, 40);
        // Taken before the replay is loaded, so that a change made by loading is noticed as well
        // as one made by playing.
        var records = Written();
        // The hour of the ground follows from which innings it is. Who bowled first batted second,
        // so his batting is at hour 1 and his bowling at hour 0; for who batted first it is the
        // other way round.
        var replay = HighlightReplay.LoadStadiumToShowHighlights(kept, side, balls);
        // The sun sinks with the innings.
        Assert.Equal((side == HighlightsInningFor.eMeAsBatter) == kept.mBowledFirst ? 1 : 0, EnvironmentManager.Ground!.Hour);
        // Differences are collected here rather than asserted in the handlers, so the innings runs
        // to its end and a failure names all of them.
        var (seen, isShown) = (new List<string>(), false);
        replay.OnFinishInningHighlights += () => isShown = true;
        var again = new List<bool>();
        replay.Match.BallHit += _ =>
        {
            again.Add(replay.Match.ShotForce.IsloftedShot);
            // The angle that the shot reports and the direction of the final velocity are reckoned
            // separately, and may differ by 10 degrees at most.
            var (seenAt, flies) = (replay.Match.Shot.GetCurrentShotAngle, Angles.YawOf(replay.Match.ShotForce.mFinalVelocity));
            if (MathF.Abs(Angles.Between(seenAt, flies)) > 10) seen.Add($"One looks for the ball at {seenAt}, and it flies to {flies}");
        };
        replay.BallBegan += () =>
        {
            // The balls before the current one give the expected score. After a dot ball, a four
            // and a wicket without runs, the boards must read 4 runs and 1 wicket when the next
            // ball begins.
            var before = balls.TakeWhile(ball => ball != replay.GetCurrentHighlightData).ToArray();
            var stand = (before.Sum(static ball => ball.mScore.Runs), before.Count(static ball => ball.mCurrentBallResult.IsOut()));
            if (replay.Match.mScoreManager.OnBoards is var boards && (boards.Runs, boards.Wickets) != stand)
                seen.Add($"The boards tell {boards} in place of {stand}");
        };
        replay.Match.GamePlayStateChanged += (_, state) =>
        {
            // These are the states in which the result of the ball is read; in all others the
            // handler has nothing to compare.
            if (state is not (GamePlayState.eDroneUmpireState or GamePlayState.eRelaxState)) return;
            var (ball, score) = (replay.GetCurrentHighlightData, replay.Match.mScoreManager);
            // Who has run while the ball flew over the rope has run for nothing.
            var there = (score.currentBallResult, replay.Match.IsOutdoor && score.currentBallResult.IsBoundary() ? 0
                : replay.Match.Runs.totalCountThroughRunning);
            // The score inside the record has its own type for the result, hence the cast by way
            // of the number. Outdoors a boundary is expected with no runs from running, so a four
            // during which they ran one still compares as 0; indoors the runs count.
            if (there != ((BallResult)(int)ball.mScore.mCurrentBallResult, ball.mScore.mCountThroughRunning))
                seen.Add($"{there} in place of {ball.mCurrentBallResult}");
            // Distance is measured from the origin of the field. A boundary outdoors that ends
            // less than 50 from it was stopped on the way.
            if (replay.Match.IsOutdoor && ball.mCurrentBallResult.IsBoundary() && replay.Match.BallPosition.Length() < 50)
                seen.Add($"A boundary ends at {replay.Match.BallPosition}");
        };
        // The message tells the index of the ball, counted from zero, and the state in which the
        // replay got stuck.
        Assert.True(game.AdvanceUntil(() => isShown, 1500),
            $"hangs in ball {Array.IndexOf(balls, replay.GetCurrentHighlightData)}: {replay.Match.mCurrentGamePlayState}");
        Assert.Empty(seen);
        // Without a list from the live match there is nothing to compare, as for lost lines and
        // the films of legends.
        if (lifted != null) Assert.Equal(lifted, again);
        // Nobody bowls another ball in place of the one that was: no controls, and no skid that was there already.
        Assert.Equal(records, Written());
        // The innings must be gone before another Watch loads its stadium, and the short advance
        // gives the game frames in which to remove it.
        replay.Object.Destroy();
        game.Advance(0.1);

        string Written() => JsonSerializer.Serialize(balls, HighlightManager.Fields);
    }

    /// <summary>On his page one can watch how it works.</summary>
    [Fact]
    public void What_only_a_legend_can_do_is_seen_in_a_ball_of_his()
    {
        BackendTables.Tell();
        foreach (var hero in Enum.GetValues<CharacterId>().Where(Legends.Knows))
            foreach (var what in LegendFilm.AllOf(hero))
            {
                var (match, side) = (LegendFilm.Of(hero, what).ToMatch(), LegendFilm.SideOf(hero));
                // A film has exactly one ball on the side of its hero, and Single fails on none as
                // well as on two.
                var ball = Assert.Single(HighlightManager.Of(side, match));
                Assert.Equal(hero, side == HighlightsInningFor.eMeAsBatter ? ball.mStrikerId : ball.mBowlerId);
                // Each kind of film must leave its mark in the record: the ability on the side of
                // the hero, the signature stroke in the batting data. Any other kind counts as a
                // special ball, with a variation above 0.
                Assert.True(what switch
                {
                    VideoPlayerInfoType.Ability => side == HighlightsInningFor.eMeAsBatter ? ball.mHadBattingAbility : ball.mHadBowlingAbility,
                    VideoPlayerInfoType.SignatureShot => (ShotAnimationType)ball.mMyBattingData.shotAnimType == ShotAnimationType.SignatureShot,
                    _ => ball.mMyBowlingData.VariationBallType > 0,
                }, $"{hero} doesn't show {what}");
                Watch(match, side);
            }
        Assert.Empty(complaints);
    }

    /// <summary>
    /// Text that is empty, null, or cut off, and text that parses but lacks teams, names an unknown
    /// stadium, or has null where a player or a list belongs. Each must give null without throwing,
    /// and leave slot 0 free.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("null")]
    [InlineData("{\"mStadiumName\":0,")]
    [InlineData("{\"mStadiumName\":0}")]
    [InlineData("{\"mStadiumName\":99}")]
    [InlineData("{\"mMyTeamData\":{\"characterSharedDataList\":[null]}}")]
    [InlineData("{\"mHighlightDataListMeAsBatter\":null}")]
    public void A_kept_match_that_is_damaged_takes_no_room(string text)
    {
        Preferences.Set("HighlightDataUserProfile_0", text);
        Assert.Null(HighlightManager.GetHighlightDataHolder(0));
        Assert.Equal(0, HighlightManager.CheckForAvailableSlotsIndex());
    }

    [Fact]
    public void One_can_choose_watch_and_keep_what_has_happened()
    {
        ScreenController.Instance.InitUIFrame(UIController.UIFor.eOutSideGamePlay);
        EnvironmentManager.AddTemplates();
        // A match in which he has hit a boundary, and taken a wicket.
        for (var seed = 4; !HasDeeds(HighlightManager.Instance.Match); seed += 4)
        {
            // A new flag for each match, so that one already finished cannot end the wait for the
            // next.
            var isOver = false;
            var play = PlayedMatch.Begin(seed);
            HighlightManager.Instance.Follow(play.Match, "");
            play.Finished += _ => isOver = true;
            Assert.True(game.AdvanceUntil(() => isOver, 1500));
            play.Object.Destroy();
        }

        UIFrame.Instance!.OpenWindow(UIController.UIWindowName.InningHighlightWindow, new HighlightProperties(HighlightManager.Instance.Match, isKept: false));
        game.Advance(1);
        game.Press("KEEP THIS MATCH");
        // The match went into slot 0, so the first free one is now 1. After the deletion below it
        // is 0 again.
        Assert.Equal(1, HighlightManager.CheckForAvailableSlotsIndex());
        game.Press("eFullInning");
        game.Press("WATCH");
        game.Advance(3);
        Assert.True(game.Sees("FASTER"));
        Assert.NotNull(PhysicsSceneManager.Instance);
        game.Press("NEXT BALL");
        game.Advance(2);
        var balls = HighlightManager.Choose(HighlightManager.Instance.Match, HighlightsInningFor.eMeAsBatter, HighlightsStateFor.eFullInning).Length;
        Assert.Contains(Game.All<Label>(), each => each.Text.StartsWith($"2 / {balls} ", StringComparison.Ordinal));
        game.Press("close");
        game.Advance(1);
        // Closing the film has to take its match away, and bring back the window from which it was
        // started.
        Assert.Null(PhysicsSceneManager.Instance);
        Assert.True(game.Sees("WATCH"));

        // The second ball was the last that ran: there one goes on, and a touch on another begins there.
        var seen = Game.All<BallCard>().Where(static each => each.IsActive).ToArray();
        Assert.Equal(balls, seen.Length);
        // Counted from zero: index 1 is the second ball, at which the film was closed.
        Assert.Equal(1, Array.FindIndex(seen, static each => each.IsChosen));
        // Two touches on the third card start the film there, without WATCH being pressed.
        game.Press(seen[2]);
        game.Press(seen[2]);
        game.Advance(3);
        Assert.Contains(Game.All<Label>(), each => each.Text.StartsWith($"3 / {balls} ", StringComparison.Ordinal));
        game.Press("close");
        game.Advance(1);

        // Whoever has seen the other innings is still there, and can watch more of it.
        game.Press("WHEN YOU BOWLED");
        game.Press("eFullInning");
        game.Press("WATCH");
        game.Advance(3);
        game.Press("close");
        game.Advance(1);
        // Tab 1 is that of the bowling innings. It must still be chosen after the film, and not
        // fall back to the first.
        Assert.Equal(1, Game.All<TabStrip>().Single(static each => each.IsActive).Chosen);

        UIFrame.Instance.OpenWindow(UIController.UIWindowName.HighlightHistoryWindlow);
        game.Advance(1);
        game.Press("PLAY");
        // What he has hit, and what he has taken.
        HighlightData[] own = [.. HighlightManager.Choose(HighlightManager.Instance.Match, HighlightsInningFor.eMeAsBatter, HighlightsStateFor.eAllBoundaries),
            .. HighlightManager.Choose(HighlightManager.Instance.Match, HighlightsInningFor.eMeAsBowler, HighlightsStateFor.eWickets)];
        // A set, because the loop may come by twice while the same ball is current.
        var watched = new HashSet<HighlightData>();
        // The film covers the window, so PLAY is seen again only when the last ball is over.
        while (!game.Sees("PLAY"))
        {
            game.Advance(2);
            // The replay may be gone before the window is back. Then the loop only looks again, as
            // there is no ball to note and no button to press.
            if (Game.First<HighlightReplay>() is not { } replay) continue;
            watched.Add(replay.GetCurrentHighlightData);
            game.Press("NEXT BALL");
        }
        // The film was made from the kept match, whose balls are other objects than those in
        // memory. So the results are compared, sorted, and not the balls themselves.
        Assert.Equal(own.Select(static ball => ball.mCurrentBallResult).Order(), watched.Select(static ball => ball.mCurrentBallResult).Order());
        Assert.Contains(watched, static ball => ball.mCurrentBallResult.IsOut());
        Assert.Contains(watched, static ball => ball.mCurrentBallResult.IsBoundary());
        game.Press("delete 0");
        game.Press("YES");
        game.Advance(0.2);
        Assert.Equal(0, HighlightManager.CheckForAvailableSlotsIndex());
        // Whoever regrets it finds the match in his log, as long as it is the last one.
        UIFrame.Instance.OpenWindow(UIController.UIWindowName.InningHighlightWindow, new HighlightProperties(HighlightManager.Instance.Match, isKept: false));
        game.Advance(1);
        game.Press("KEEP THIS MATCH");
        Assert.NotNull(HighlightManager.GetHighlightDataHolder(0));

        // Where the frame makes room for that of the next match, no ball of this one goes on behind it.
        game.Press("WATCH");
        game.Advance(3);
        Assert.NotNull(PhysicsSceneManager.Instance);
        UIFrame.Instance.Object.Destroy();
        game.Advance(0.1);
        Assert.Null(PhysicsSceneManager.Instance);

        // Asks for a boundary while batting and a wicket while bowling, since the kept film is
        // checked for both. As long as either is missing, another match is played with a seed 4
        // higher.
        static bool HasDeeds(HighlightDataHolder match) =>
            match.mHighlightDataListMeAsBatter.Exists(static ball => ball.mCurrentBallResult.IsBoundary())
            && match.mHighlightDataListMeAsBowler.Exists(static ball => ball.mCurrentBallResult.IsOut());
    }

    [Fact]
    public void Each_ball_says_when_it_was_and_how_it_stood_then()
    {
        (BallResult, int, bool IsOffNoBall)[] innings = [(BallResult.eRun0, 0, false), (BallResult.eWideBall, 1, false), (BallResult.eSix, 6, false),
            (BallResult.eBoldOut, 0, false), (BallResult.eRunOut, 1, true), (BallResult.eRunOut, 1, false), (BallResult.eRun1, 1, false),
            (BallResult.eFour, 4, false), (BallResult.eNoBall, 5, false), (BallResult.eRun2, 2, false)];
        // Only result, runs and the mark for a no-ball are given. Over, ball and score must all be
        // reckoned from the order of the balls.
        var told = HighlightMoment.Of([.. innings.Select(static ball => new HighlightData
            { mCurrentBallResult = ball.Item1, mScore = new() { Runs = ball.Item2, mIsRunoutAtNoBallStatus = ball.IsOffNoBall } })]);
        // Wides and no-balls carry the number of the ball still to come: the wide is 0.2, and so
        // is the six after it. The run-out off a no-ball adds a wicket but uses up no ball, so the
        // next one is 0.4 as well. The four is the sixth ball that counts, 0.6, and what follows
        // is 1.1. Each score includes its own ball: 1/0 and a six make 7/0.
        Assert.Equal(["0.1 DOT BALL 0/0", "0.2 WIDE 1/0", "0.2 SIX 7/0", "0.3 WICKET 7/1", "0.4 WICKET 8/2", "0.4 WICKET 9/3", "0.5 1 RUN 10/3",
            "0.6 FOUR 14/3", "1.1 NO-BALL 19/3", "1.1 2 RUNS 21/3"],
            told.Select(static each => $"{each.Over} {each.Words} {each.Score}"));
    }
}
