/*
 * Plays matches in windows of several shapes and checks that the interface stays readable: nothing
 * covers anything else, the ball or a face, and words and keys come and go when they should.
 * ScreenWatch and BallWatch are handed the picture look by look and collect in Found what was
 * wrong and how often, so the tests decide how much is still bearable. Scripted players, the
 * Person service or the KeyPlayer service play the balls, or a test sets the state it needs by
 * hand. Most layout tests therefore also count balls or frames, so that an idle match can't pass.
 */
using Quorvale.Engine;
using Quorvale.Scenes;

namespace Quorvale.Tests;

/// <summary>The interface of a match keeps its order in every window.</summary>
public sealed class MatchScreenTests
{
    [Theory]
    [InlineData(1024, 768, 0, PlayerState.eBowlingTeam, MatchType.eFirstTraineeMatchOutdoor, StadiumName.Outdoor_Jamaica)]
    [InlineData(1280, 720, 0, PlayerState.eBattingTeam, MatchType.eFirstTraineeMatchOutdoor, StadiumName.Outdoor_Jamaica)]
    [InlineData(1024, 768, 1, PlayerState.eBowlingTeam, MatchType.eOnlineBotMatch, StadiumName.Indoor_Kolkata)]
    [InlineData(1024, 768, 6, PlayerState.eBattingTeam, MatchType.eOnlineBotMatch, StadiumName.Indoor_Kolkata)]
    [InlineData(1280, 720, 4, PlayerState.eBattingTeam, MatchType.eOnlineBotMatch, StadiumName.Outdoor_Jamaica)]
    [InlineData(2560, 1080, 12, PlayerState.eBattingTeam, MatchType.eEventModeMatch_TopScorer, StadiumName.Outdoor_Jamaica)]
    public void Nothing_lies_over_something_else_or_beyond_the_edge(int width, int height, int matchesPlayed,
        PlayerState side, MatchType kind, StadiumName ground)
    {
        using var game = HeadlessHost.Start(3, width, height);
        BackendTables.Tell();
        BackendTables.TellOfEmojis();
        var play = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), side, Seed: 5, Kind: kind, Stadium: ground));
        play.Match.Fixture.GetCurrentMatchCount = matchesPlayed;
        // He uses the real controls, and reads what they say.
        (Game.Service<Person>().Match, Game.Service<Person>().Skill) = (play.Match, Skill.Of("good"));
        // One watch serves the whole match, so its counts run on over all balls and states.
        var (isOver, watch) = (false, new ScreenWatch());
        play.Finished += _ => isOver = true;
        while (!isOver && Time.Now < 600)
        {
            game.Advance(0.1);
            // Sheets that are at most half visible are skipped; one that fades in or out may share
            // its place with the next.
            watch.Look([.. Game.All<Canvas>().Where(static sheet => sheet.IsActive && sheet.Opacity > 0.5f)]);
        }
        // Half a second is the time in which things change places.
        Assert.DoesNotContain(watch.Found, static each => each.Value > 5);
    }

    [Fact]
    public void What_one_hears_of_a_ground_can_be_read_on_each()
    {
        using var game = HeadlessHost.Start();
        BackendTables.Tell();
        var watch = new ScreenWatch { IsStrict = true };
        // Goes through every combination: for each pitch, tours from -1 to 4, two grounds, and a
        // distance of null or 72, which makes 24 reports per pitch.
        foreach (var pitch in Enum.GetValues<PitchType>())
            for (var tour = -1; tour < 5; tour++)
                for (var ground = 0; ground < 2; ground++)
                    foreach (var metres in new float?[] { null, 72 })
                    {
                        var sheet = new Canvas("report");
                        // The report builds itself onto the sheet, so only the sheet is kept and
                        // looked at.
                        _ = new GroundReport(sheet, pitch, tour, ground, metres);
                        for (var i = 0; i < 3; i++)
                        {
                            game.Advance();
                            watch.Look(sheet);
                        }
                        // Removed before the next report is made, or the sheets would pile up in
                        // the scene.
                        sheet.Destroy();
                    }
        Assert.Empty(watch.Found);
    }

    /// <summary>The map has room for the lowest row only, and a lofted ball meets the upper one.</summary>
    [Fact]
    public void Between_walls_a_batter_looks_up_what_all_boards_are_worth()
    {
        using var game = HeadlessHost.Start(3);
        BackendTables.Tell();
        var match = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBattingTeam,
            Stadium: StadiumName.Indoor_Kolkata)).Match;
        match.Fixture.GetCurrentMatchCount = 12;
        Assert.True(game.AdvanceUntil(() => game.Sees("view boards"), 60));
        game.Press("view boards");
        Assert.True(game.AdvanceUntil(() => game.Sees("BEHIND THE BOWLER"), 1));
        game.Press(Key.Escape);
        game.Advance(0.1);
        Assert.False(game.Sees("BEHIND THE BOWLER"));
        // Opened once more so that the wait below shows the match itself closing the view when the
        // bowler runs up, without Escape.
        game.Press("view boards");
        // Nothing lies before a ball that comes.
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlerRunnerUp, 60));
        Assert.False(game.Sees("BEHIND THE BOWLER") || game.Sees("view boards"));
    }

    /// <summary>The map hangs lower there, and the stick of whoever touches the screen lies below it.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void Between_walls_no_key_lies_on_a_stick(int swapped)
    {
        using var game = HeadlessHost.Start(3);
        BackendTables.Tell();
        (Sticks.AreInHand, SettingData.Instance.invertControl) = (true, swapped);
        var match = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBattingTeam,
            Stadium: StadiumName.Indoor_Kolkata)).Match;
        match.Fixture.GetCurrentMatchCount = 12;
        foreach (var key in new[] { "view boards", "look around" })
        {
            // The keys are waited for one after the other in the same match, since they need not
            // be there at the same time.
            Assert.True(game.AdvanceUntil(() => Hand.Find(key).IsActive, 200), $"There is no {key}.");
            game.Advance(0.4);
            var watch = new ScreenWatch();
            // No frame passes between these looks, so all three see the same still picture.
            for (var look = 0; look < 3; look++) watch.Look(match.mGamePlayUIController.Sheet);
            // Only clashes that name this key matter here; others on the sheet are not this test's
            // concern.
            Assert.DoesNotContain(watch.Found, each => each.Key.Contains(key, StringComparison.Ordinal));
        }
    }

    /// <summary>After the first ball of an over only who looks for them sees the names of both sides, and never while a ball is played.</summary>
    [Fact]
    public void Names_come_back_to_a_mouse_that_looks_for_them()
    {
        using var game = HeadlessHost.Start(3);
        BackendTables.Tell();
        var match = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBattingTeam)).Match;
        // Both the state and the ball count must fit: 0 is the choice before the first ball of the
        // over, and 1 further down the choice before the second.
        Assert.True(game.AdvanceUntil(() => match is { mCurrentGamePlayState: GamePlayState.eBowlingControlSelection, Innings.ballCounter: 0 }, 60));
        game.Advance(0.4);
        Assert.True(AreNamesThere());
        Assert.True(game.AdvanceUntil(() => match is { mCurrentGamePlayState: GamePlayState.eBowlingControlSelection, Innings.ballCounter: 1 }, 60));
        game.Advance(0.4);
        Assert.False(AreNamesThere());
        // The board's middle is in canvas units and the mouse in window pixels, so it has to be
        // converted.
        game.Host.Hover = Game.Service<Canvases>().ToWindow(Game.All<ScoreBoard>().Single().Score.Middle);
        Assert.True(game.AdvanceUntil(AreNamesThere, 0.5));
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlerThrowBall, 30));
        // The mouse still rests on the board here, so this shows that a ball in play outweighs it.
        Assert.False(AreNamesThere());

        // Zero is the board's place when it is fully out. The comparison is exact, so a board that
        // is still sliding counts as absent, which is why the checks above first let 0.4 seconds
        // pass.
        static bool AreNamesThere() => Game.All<ScoreBoard>().Single().Own.At.Y == 0;
    }

    /// <summary>
    /// Built from the lists of ways themselves, with the index as the way, so a way added there
    /// becomes a case here without further work.
    /// </summary>
    public static TheoryData<PlayerState, int> EveryWay =>
    [
        .. OlderWays.Batting.Select(static (_, way) => (PlayerState.eBattingTeam, way)),
        .. OlderWays.Bowling.Select(static (_, way) => (PlayerState.eBowlingTeam, way)),
    ];

    /// <summary>Each way to play, with an ability to use and a rival who uses his; and somebody drags at the window meanwhile.</summary>
    [Theory]
    [MemberData(nameof(EveryWay))]
    public void Every_way_to_play_finds_its_place_in_every_window(PlayerState side, int way)
    {
        // Counted in turns of 0.1 seconds: each window stays for 1.7 seconds, and the first 0.4 of
        // them are not watched, while things find their new places.
        const int turnsInWindow = 17, turnsToSettle = 4;
        (int Wide, int High)[] windows = [(1024, 768), (2560, 1080), (1280, 720)];
        using var game = HeadlessHost.Start(5, 1024, 768);
        (OlderWays.BattingChoice, OlderWays.BowlingChoice) = side == PlayerState.eBattingTeam ? (way, 0) : (0, way);
        BackendTables.Tell();
        BackendTables.TellOfLegends();
        var match = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), side)).Match;
        match.Fixture.GetCurrentMatchCount = 12;
        // Set again at the start of each ball, so that the ability is on offer for more than the
        // first.
        match.GamePlayStateChanged += (_, state) => { if (state == GamePlayState.eBallLoopInitiate) match.Innings.mRunCountToTriggerBattingAbility = 99; };
        Game.Service<KeyPlayer>().Match = match;
        var (watch, balls) = (new ScreenWatch { IsStrict = true }, 0);
        match.BallScored += () => balls++;
        // The end of the innings also stops the loop, and it may come before the eighth ball. That
        // is why more than three balls are enough below.
        for (var turn = 0; balls < 8 && Time.Now < 200 && !match.Fixture.mFirstInningOver; turn++)
        {
            // Evaluated from left to right: turns 0 to 16 give the first window, 17 to 33 the
            // second, 34 to 50 the third, and 51 begins with the first again.
            var (wide, high) = windows[turn / turnsInWindow % windows.Length];
            ((HeadlessHost)game.Host).Resize(wide, high);
            game.Advance(0.1);
            if (turn % turnsInWindow >= turnsToSettle) watch.Look(match.mGamePlayUIController.Sheet);
        }
        Assert.True(balls > 3, $"Only {balls} balls were bowled.");
        Assert.DoesNotContain(watch.Found, static each => each.Value > 5);
    }

    [Fact]
    public void The_runs_of_a_ball_fly_past_what_is_said_of_it()
    {
        var (seen, covered) = (0, 0);
        // One match may show too few frames with both on screen, so up to eight seeds are played
        // until 60 have been seen.
        for (var seed = 1; seed <= 8 && seen < 60; seed++)
        {
            // Disposed at the end of each round, before the next seed starts a game of its own.
            using var game = HeadlessHost.Start(seed, 1280, 720);
            var match = PlayedMatch.Begin(seed).Match;
            var (sheet, said) = (match.mGamePlayUIController.Sheet, match.mGamePlayUIController.inGameFeedBackPanel);
            // Forces words to appear after each ball, just when the runs fly, and so doesn't wait
            // for the game to have something to say.
            match.GamePlayStateChanged += (_, state) => { if (state == GamePlayState.eRelaxState) said.FeedBackText(true, "YOU KEEP THEM GUESSING!", 3); };
            while (!match.Fixture.mFirstInningOver && Time.Now < 300)
            {
                game.Advance();
                // Counts a frame only if both can be read: the words at least half opaque, and the
                // runs there and larger than half their size.
                if (!said.IsActive || said.Opacity < 0.5f || sheet.FindBelow("runs of the ball") is not Widget { Scale: > 0.5f } runs) continue;
                seen++;
                // Only the heights are compared. Runs that pass beside the words at the same
                // height count as covered too, which is stricter than a real overlap.
                if (MathF.Abs(runs.Middle.Y - said.Middle.Y) < (runs.Height * runs.Scale + said.Height) / 2) covered++;
            }
        }
        Assert.True(seen >= 60, $"Both were there in {seen} frames.");
        Assert.Equal(0, covered);
    }

    /// <summary>Later on a bowler reads it with his next ball, and once is enough.</summary>
    [Theory]
    [InlineData(MatchType.eLocalBotMatchIndoor, 2, true)]
    [InlineData(MatchType.eLocalBotMatchIndoor, 3, false)]
    [InlineData(MatchType.eOnlineBotMatch, 12, false)]
    public void Only_a_newcomer_is_shown_where_his_wrong_balls_are_counted(MatchType kind, int matchesPlayed, bool isShown)
    {
        using var game = HeadlessHost.Start();
        var match = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBowlingTeam, Kind: kind)).Match;
        match.Fixture.GetCurrentMatchCount = matchesPlayed;
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 20));
        // The count is handed over directly instead of bowling wrong balls; given 3, the warning
        // speaks of 2 that are left.
        match.HudDisplayUpdate.ShowRemaingWrongBall(3);
        game.Advance(0.2);
        Assert.Equal(isShown, game.Sees("WARNING: ONLY 2 EXTRAS LEFT!"));
    }

    /// <summary>A newcomer has all the time he needs, and so no clock; who knows his way about has one.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(12)]
    public void Whoever_has_bowled_a_no_ball_reads_that_the_next_one_is_a_free_hit(int matchesPlayed)
    {
        using var game = HeadlessHost.Start();
        BackendTables.Tell();
        var match = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBowlingTeam, LetsPlayerChoose: true)).Match;
        match.Fixture.GetCurrentMatchCount = matchesPlayed;
        match.GameStateChanged += (_, page) =>
        {
            // Makes the ball before this one a no-ball without bowling it. Both places are written
            // as soon as play begins, before the bowler gets his controls.
            if (page == GameState.eGamePlayRunning) match.Innings.prevBallResult = match.mScoreManager.currentBallResult = BallResult.eNoBall;
        };
        game.Advance(1);
        game.Press("choose Trishot");
        game.Advance(0.3);
        game.Press("confirm selection");
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 20));
        game.Advance(0.3);
        Assert.True(game.Sees("FREE HIT"));
    }

    [Fact]
    public void A_slow_banner_of_the_last_ball_takes_no_board_from_the_next_one_and_lies_over_no_cards()
    {
        using var game = HeadlessHost.Start();
        var match = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBattingTeam)).Match;
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 20));
        // The reset of the board hangs on the end of this banner, and the next line starts a new
        // ball without waiting for that end.
        match.HudDisplayUpdate.UpdateScoreAnimation(ScoreAnimationType.MultipleRuns, 4, 1, match.Announcer.ResetHudAfterHudAnim);
        match.SetCurrentGamePlayState(GamePlayState.eBallLoopInitiate);
        game.Advance(2);
        // The board must be back at its place, height 0, and the banner gone, though the new ball
        // began in the middle of it.
        Assert.Equal((0f, ScoreAnimationType.None), (Game.All<ScoreBoard>().Single().At.Y, match.HudDisplayUpdate.GetCurrentScoreAnimationType()));
        match.HudDisplayUpdate.UpdateScoreAnimation(ScoreAnimationType.MultipleRuns, 1, 1);
        // Nobody is left out of the choice and the answer is ignored; only the opening of the
        // cards matters. The banner must be gone at once, as no frame is advanced before the
        // check.
        match.mGamePlayUIController.WhoPlays.ChooseBowler(match.Fixture.mMyTeamData.BowlersBut([]), static _ => { });
        Assert.Equal(ScoreAnimationType.None, match.HudDisplayUpdate.GetCurrentScoreAnimationType());
    }

    /// <summary>The last run of it may have been run: then the next boundary says so.</summary>
    [Fact]
    public void A_fifty_is_cheered_once()
    {
        using var game = HeadlessHost.Start();
        var match = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBattingTeam)).Match;
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 20));
        // This is the match's own record of the striker, so the runs written into it below are
        // those the announcer reads.
        var batter = match.scoreboard.GetBatterStats(match.Striker.GetMyCharacterId)!;
        // 45 is short of fifty, 51 is the first total beyond it and is cheered, and 55 is beyond
        // it as well but no longer news.
        foreach (var (runs, said) in new[] { (45, ScoreAnimationType.None), (51, ScoreAnimationType.HalfCentury), (55, ScoreAnimationType.None) })
        {
            batter.totalRuns = runs;
            // The call only returns the action that shows the banner; the second pair of brackets
            // runs it at once.
            match.Announcer.HudDisplayUpdateCallBackFor4_6(BallResult.eFour)();
            Assert.Equal(said, match.HudDisplayUpdate.GetCurrentScoreAnimationType());
            // Clears the banner, so the next round can't mistake the old one for its own.
            match.HudDisplayUpdate.ResetHud();
        }
    }

    /// <summary>Boards turn to glass in six frames; longer nobody may wait for the ball.</summary>
    [Theory]
    [InlineData(1024, 768, 3)]
    [InlineData(1280, 720, 0)]
    public void Nothing_hides_the_ball_while_it_is_in_play(int width, int height, int matchesPlayed)
    {
        using var game = HeadlessHost.Start(1, width, height);
        new HandBatting().Build();
        var match = PhysicsSceneManager.Instance!;
        match.Fixture.GetCurrentMatchCount = matchesPlayed;
        var (watch, balls) = (new BallWatch(match), 0);
        match.BallScored += () => balls++;
        while (balls < 7 && Time.Now < 200)
        {
            game.Advance();
            // One look per frame, so the counts in Found are frames: the limit of 8 below leaves
            // two beyond the six that the glass takes.
            watch.Look();
        }
        Assert.True(balls >= 7, $"Only {balls} balls were bowled.");
        Assert.DoesNotContain(watch.Found, static each => each.Value > 8);
    }

    /// <summary>Between walls somebody fills the picture while the runs are still called out: there is little room for more words.</summary>
    [Fact]
    public void No_word_on_a_stroke_stays_over_a_face()
    {
        using var game = HeadlessHost.Start(5, 1280, 720);
        BackendTables.Tell();
        BackendTables.TellOfLegends();
        var match = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBattingTeam, Seed: 5,
            Stadium: StadiumName.Indoor_Kolkata)).Match;
        match.Fixture.GetCurrentMatchCount = 9;
        (Game.Service<Person>().Match, Game.Service<Person>().Skill, Game.Service<Person>().Seed) = (match, Skill.Of("good"), 5);
        // covered counts frames in a row, not in total, while seen counts all frames in which the
        // words could be read.
        var (view, said, seen, covered) = (new FreeView(match), match.mGamePlayUIController.inGameFeedBackPanel, 0, 0);
        while (!match.Fixture.mFirstInningOver && Time.Now < 300)
        {
            game.Advance();
            // A frame without readable words changes neither count, so a run of covered frames is
            // not broken by it.
            if (!said.IsActive || said.Opacity < 0.5f || said.Scale < 0.5f) continue;
            seen++;
            // The place is measured from the middle of the canvas, and HasFace below takes the
            // height before the sideways offset.
            var off = said.Middle - Game.Service<Canvases>().Units / 2;
            // One frame with a free face sets the run back to 0, so only words that stay over a
            // face for 20 readable frames on end fail.
            covered = view.HasFace(new(said.Width, said.Height), off.Y, off.X) ? covered + 1 : 0;
            Assert.True(covered < 20, $"\"{said.Words}\" stays over a face in {match.mCurrentGamePlayState}.");
        }
        // Makes sure that there were enough words to judge by.
        Assert.True(seen > 300, $"It was read in {seen} frames.");
    }

    [Fact]
    public void What_is_called_out_while_somebody_aims_lies_above_his_hands()
    {
        using var game = HeadlessHost.Start(1, 1280, 720);
        new HandBatting().Build();
        var match = PhysicsSceneManager.Instance!;
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 30));
        // Also what began low, while a film still ran.
        Assert.All((float[])[-350, -200, 190],
            before => Assert.InRange(new FreeView(match).HeightFor(new System.Numerics.Vector2(560, 130), before), 190, 400));
    }

    [Theory]
    [InlineData(1024, 768)]
    [InlineData(1280, 720)]
    [InlineData(2560, 1080)]
    public void What_asks_for_a_choice_keeps_clear_of_its_clock(int width, int height)
    {
        using var game = HeadlessHost.Start(3, width, height);
        BackendTables.Tell();
        var match = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBowlingTeam, LetsPlayerChoose: true)).Match;
        match.Fixture.GetCurrentMatchCount = 12;
        game.Advance(1);
        Check("selection");
        game.Press("choose Trishot");
        game.Advance(0.3);
        // Checked a second time because choosing a card may change what the screen shows.
        Check("selection");
        game.Press("confirm selection");
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 10));
        game.Advance(1);
        game.Press("own field");
        game.Advance(0.5);
        Check("custom field");

        void Check(string screen)
        {
            // A new watch for each screen, so that a clash is found under the check it belongs to.
            var (watch, sheet) = (new ScreenWatch(), match.mGamePlayUIController.Sheet);
            for (var i = 0; i < 3; i++)
            {
                game.Advance();
                // Only the named screen and the face of the clock are handed over, so other
                // clashes on the sheet don't matter. The screen must exist below the sheet at this
                // moment, which is why the calls above let some time pass first.
                watch.Look((Widget)sheet.FindBelow(screen)!, match.mGamePlayUIController.Clock.Face);
            }
            Assert.Empty(watch.Found);
        }
    }
}
