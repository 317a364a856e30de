/*
 * Takes a new player through his coached first match and the guided way through the lobby, and
 * checks that he can finish, skip, leave or resume it. MeetCoach presses through the first
 * screens, and Listen then switches on the Pupil, a service inside the game that does what the
 * coach says and keeps the lines in Heard. The tests move the clock until a step is reached, and
 * switch the pupil off where they want to act themselves. How far he has come is read from
 * FtueProgress in the session, which must outlast a restart.
 */
using Quorvale.Engine;
using Quorvale.Tests.Network;

namespace Quorvale.Tests;

/// <summary>The first match of a new player: he only does what his coach says, and has learnt everything in the end.</summary>
public sealed class LessonTests : IDisposable
{
    /// <summary>
    /// The network is told to teach, so that this newcomer is met by the coach.
    /// </summary>
    private readonly Newcomer player = new(new SimulatedNetwork(teaches: true));

    public void Dispose() => player.Dispose();

    /// <summary>
    /// Leads from the first screen to the coach's first line, and returns when that line waits for
    /// a tap. Each test begins with it, since the pupil can only follow a coach who is there.
    /// </summary>
    private void MeetCoach()
    {
        player.Press("CONTINUE");
        player.Press("START PLAYING");
        player.Press("NEW HERE");
        player.Press("CONFIRM");
        player.See("tap to continue");
    }

    private Pupil Listen(int clumsiness = 0)
    {
        // Game.Service is static and answers for the game that was entered, so the player's game
        // is entered first.
        player.Game.Enter();
        var pupil = Game.Service<Pupil>();
        (pupil.IsListening, pupil.Clumsiness) = (true, clumsiness);
        return pupil;
    }

    /// <summary>
    /// The lobby is recognised by its PLAY button, so a window that hides the button counts as not
    /// being there.
    /// </summary>
    private bool IsInLobby => player.Sees("PLAY");

    /// <summary>
    /// Runs the whole lesson twice, with a pupil who does everything at once and with a clumsy one,
    /// and both must come to the same end.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(6)]
    public void Whoever_follows_the_coach_has_batted_and_bowled_in_the_end(int clumsiness)
    {
        MeetCoach();
        // Kept for the comparison below: the lesson neither pays nor costs coins.
        var coins = UserSession.Instance.Coins;
        var pupil = Listen(clumsiness);
        var feelsLoft = false;
        // The haptics leave no trace on the screen, so they are caught by their line in the log.
        // The |= keeps the answer true once the line has come by.
        Log.Listener += (_, line) => feelsLoft |= line == $"CallOneShotHaptics={HapticsEvent.TutorialHaptics}";
        // The message is built after the wait is over, so on failure it shows the last six lines
        // that the pupil heard before he got stuck.
        Assert.True(player.Network.AdvanceUntil(() => IsInLobby, 400), $"The lesson never ends: {string.Join(" | ", pupil.Heard.TakeLast(6))}");
        // After the lesson the progress is 3, and MatchPlayed is still 0, because the lesson is
        // not counted as a match.
        Assert.Equal((3, coins, 0), (UserSession.Instance.Lessons.FtueProgress, UserSession.Instance.Coins, UserSession.Instance.MatchPlayed));
        Assert.NotNull(UserSession.Instance.Kits.GetChest(0));
        Assert.True(feelsLoft);
        // Each of these words must have been in some line of the coach. Their order is not
        // checked.
        foreach (var lesson in new[] { "WELCOME", "YELLOW STICK", "RELEASE", "LOFT", "RUNS", "how to bowl", "PITCH MARKER",
            "PULL & RELEASE", "WELL BOWLED", "OUT!" })
            Assert.Contains(pupil.Heard, line => line.Contains(lesson));

        // Then he opens his first kit, raises a legend, and stands before his first match.
        Assert.True(player.Network.AdvanceUntil(() => player.Sees("play tour"), 120),
            $"The way through the lobby never ends: {string.Join(" | ", pupil.Heard.TakeLast(6))}, {UserSession.Instance.Lessons.FtueProgress}");
        player.Network.Advance(1);
        // Progress has gone from 3 to 6, and the first slot, which held a kit above, is empty
        // because the kit was opened.
        Assert.Equal((6, null), (UserSession.Instance.Lessons.FtueProgress, UserSession.Instance.Kits.GetChest(0)));
        // Exactly one unlocked legend stands at level 2: the guide has him raise one and no more.
        Assert.Single(DataContainer.Instance.allCharactersDataHolderObj.CharacterFixedDataList, static legend => legend is { locked: false, level: 2 });
        Assert.True(player.Complaints.Count == 0, string.Join("\n", player.Complaints));
    }

    [Fact]
    public void Nobody_bowls_behind_the_question_whether_to_skip_the_lesson()
    {
        MeetCoach();
        var pupil = Listen();
        // Waits for a step of the batting lesson that has a ball to be bowled; in other steps
        // nobody would run up anyway, and the test would prove nothing.
        Assert.True(player.Network.AdvanceUntil(static () => Game.First<BattingTutorialController>() is { Now.Bowls: not null }, 60));
        // The pupil must be silent from here on, or he might act while the question is open.
        pupil.IsListening = false;
        player.Press("SKIP TUTORIAL");
        // Twenty seconds are longer than the 15 in which the run-up has to begin once the question
        // is answered, so a bowler who did not wait would have started by now.
        player.Network.Advance(20);
        player.Press("no");
        Assert.Equal(GamePlayState.eBowlingControlSelection, PhysicsSceneManager.Instance!.mCurrentGamePlayState);
        Assert.True(player.Network.AdvanceUntil(static () => PhysicsSceneManager.Instance!.mCurrentGamePlayState == GamePlayState.eBowlerRunnerUp, 15));
    }

    /// <summary>
    /// Stops at the end of the batting or of the bowling lesson and checks that the one who did the
    /// work is in the picture: solid, away from the edges and at a fit distance.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Whoever_has_done_it_stands_in_the_last_picture_of_his_lesson(bool isBowler)
    {
        MeetCoach();
        Listen().Slowness = 2;
        var lessons = TutorialV2Controller.Instance;
        // Batting and bowling keep their steps in separate fields, so each case waits for the end
        // of its own.
        Assert.True(player.Network.AdvanceUntil(() => isBowler ? lessons.currentBowlingTutorialSteps == BowlingTutorialV2Steps.TutorialEnd
            : lessons.currentBattingTutorialSteps == BattingTutotialV2Steps.TutorialEnd, 500), "The lesson never ends.");
        player.Game.Enter();
        Game.Service<Pupil>().IsListening = false;
        // He looks at it for a while.
        player.Network.Advance(10);
        player.Game.Enter();
        var (match, camera) = (PhysicsSceneManager.Instance!, Camera.Main!);
        var hero = isBowler ? match.CurrentBowler : match.Striker;
        // Y is set to 1 and not raised by 1: the point lies at body height above the ground,
        // wherever his root is.
        var at = camera.ToScreen(hero.RootPosition with { Y = 1 });
        Assert.Equal(1, hero.Object.Get<CharacterLook>()!.Opacity);
        // At least 100 must be left on both sides; on a screen 1280 wide, X may go from 100 to
        // 1180.
        Assert.InRange(at.X, 100, Game.Current.Host.Width - 100);
        Assert.InRange(at.Z, 2, 8);
    }

    [Fact]
    public void The_name_that_he_gives_his_squad_stands_on_the_board_at_once()
    {
        MeetCoach();
        var pupil = Listen();
        Assert.True(player.Network.AdvanceUntil(() => player.Sees("save squad name"), 30));
        // The pupil is stopped at the name, so that the test can type its own.
        pupil.IsListening = false;
        Game.All<TextInput>().First(static input => input.IsActive).Text = "wild_comets";
        player.Press("save squad name");
        player.See("tap to continue");
        // The board shows the name in capitals and with a space for the underscore, while the
        // session keeps "wild comets" in small letters.
        player.See("WILD COMETS", 5);
        Assert.Equal("wild comets", UserSession.Instance.Username);
    }

    /// <summary>
    /// Each case names the strip at which he leaves and the first words that he must hear when he
    /// is back. The strip has to come again, and the lesson must still lead to the lobby from
    /// there.
    /// </summary>
    [Theory]
    [InlineData("STEP 2/3 HIT IT HIGH", "Welcome back")]
    [InlineData("STEP 1/2 LINE AND LENGTH", "how to bowl")]
    public void Whoever_closes_the_game_goes_on_with_the_lesson_that_he_had_reached(string lesson, string first)
    {
        MeetCoach();
        Listen();
        Assert.True(player.Network.AdvanceUntil(() => Game.All<LessonStrip>().Any(strip => strip.Caption == lesson), 200));
        player.Network.Advance(2);
        player.Restart();
        // The restart brings a new game, so the pupil has to be fetched and switched on again. His
        // Heard then holds only what was said since.
        var pupil = Listen();
        Assert.True(player.Network.AdvanceUntil(() => pupil.Heard.Count > 0, 90));
        Assert.Contains(first, pupil.Heard[0]);
        Assert.True(player.Network.AdvanceUntil(() => Game.All<LessonStrip>().Any(strip => strip.Caption == lesson), 60), string.Join(" | ", pupil.Heard));
        Assert.True(player.Network.AdvanceUntil(() => IsInLobby, 400), $"The lesson never ends: {string.Join(" | ", pupil.Heard.TakeLast(6))}");
    }

    /// <summary>He wants his lessons once more before he has played, and leaves them: his first match follows at once.</summary>
    [Fact]
    public void Nobodys_coach_follows_him_into_his_first_match()
    {
        MeetCoach();
        // Skips the first lesson and the guide in the lobby, which leaves a player who has not
        // played a match yet.
        player.Press("SKIP TUTORIAL");
        player.Press("YES");
        player.Press("SAVE");
        player.Press("skip guide");
        player.Network.Advance(2);
        player.Game.Enter();
        TutorialV2Controller.Instance.MeetCoachAgain();
        player.Press("tap to continue");
        player.Network.Advance(2);
        // He has one way out, and that is his coach's.
        Assert.False(player.Sees("leave"));
        // With no "leave" button to press, the handler behind YES is called directly.
        PhysicsSceneManager.Instance!.HudDisplayUpdate.OnYesBtnPressed();
        Assert.True(player.Network.AdvanceUntil(static () => PhysicsSceneManager.Instance is { IsTutorial: false }, 60), "No match follows.");
        // Both must be false: the tutorial is no longer active, and its button is gone from the
        // screen.
        Assert.False(TutorialV2Controller.Instance.tutorialActive || player.Sees("SKIP TUTORIAL"));
    }

    [Fact]
    public void Enter_alone_leads_from_the_first_kit_to_the_first_match()
    {
        MeetCoach();
        player.Game.Enter();
        // Goes straight to the point where the first kit is earned, without playing the lesson.
        // The task is not awaited, because it can only get on while the test moves the clock
        // below.
        _ = TutorialV2Controller.Instance.UpdateFtue(TutorialV2Controller.KitEarned, static () =>
        {
            UserSession.Instance.Lessons.SetFtueProgress(TutorialV2Controller.KitEarned);
            Signals.Get<GamePlayRunningSignals>().Dispatch(GamePlayRunningSignals.ToLobby);
        });
        player.See("skip guide");
        // At most 40 rounds of 1.5 seconds, which is a minute, with nothing but the Enter key.
        for (var i = 0; i < 40 && !player.Sees("play tour"); i++)
        {
            player.Network.Advance(1.5);
            player.Game.Enter();
            player.Game.Press(Key.Enter);
        }
        // Tells the two ends of the loop apart: the goal was reached, or the rounds ran out.
        Assert.True(player.Sees("play tour"));
        Assert.Contains(DataContainer.Instance.allCharactersDataHolderObj.CharacterFixedDataList, static legend => legend is { locked: false, level: 2 });
    }

    /// <summary>His line is cut, not his name refused.</summary>
    [Fact]
    public void Without_a_line_he_keeps_the_name_that_he_has_typed()
    {
        MeetCoach();
        var pupil = Listen();
        Assert.True(player.Network.AdvanceUntil(() => player.Sees("save squad name"), 30));
        pupil.IsListening = false;
        // The line is gone for 15 seconds, and the 18 seconds below outlast that, so the first
        // press meets no line and the second one does.
        player.Network.Cut(player.Game, 15);
        Game.All<TextInput>().First(static input => input.IsActive).Text = "Dave's XI";
        player.Press("save squad name");
        player.Network.Advance(18);
        // Nothing is typed again before this press, so the field itself must have kept the name.
        player.Press("save squad name");
        player.See("tap to continue");
        // The apostrophe is dropped, and capitals and the space stay: "Dave's XI" becomes "Daves
        // XI".
        Assert.Equal("Daves XI", UserSession.Instance.Username);
    }

    /// <summary>The backend has not heard that he can bat; he knows it all the same.</summary>
    [Fact]
    public void Nobody_learns_twice_because_his_line_was_bad()
    {
        MeetCoach();
        Listen();
        // The backend fails with status 500 whenever progress is reported, so it cannot know that
        // the batting lesson is done.
        player.Network.Instead = static call => call.Address.Contains("update_ftue") ? new HttpAnswer(500, "{\"error\":\"e\",\"code\":500}") : null;
        // Bowling comes after batting, so at this point he has learnt to bat.
        Assert.True(player.Network.AdvanceUntil(() => PhysicsSceneManager.Instance is { IsBowling: true }, 200));
        player.Network.Advance(2);
        // Reports get through again before the restart, so the game can catch up on what the
        // backend missed.
        player.Network.Instead = null;
        player.Restart();
        var pupil = Listen();
        Assert.True(player.Network.AdvanceUntil(() => PhysicsSceneManager.Instance is { IsBowling: true }, 90), string.Join(" | ", pupil.Heard));
        Assert.DoesNotContain(pupil.Heard, static line => line.Contains("learn how to bat"));
    }

    [Fact]
    public void Whoever_knows_it_all_is_let_go_and_not_asked_again()
    {
        MeetCoach();
        player.Press("SKIP TUTORIAL");
        player.Press("YES");
        player.See("SAVE");
        // The last active field is taken, where the other tests take the first.
        Game.All<TextInput>().Last(static field => field.IsActive).Text = "Late_Cutters";
        player.Press("SAVE");
        player.See("PLAY");
        Assert.Equal("Late Cutters", UserSession.Instance.Username);
        player.Network.Advance(1);
        // A second start shows that the skipped lesson is remembered and does not begin again.
        player.Restart();
        player.See("PLAY");
        Assert.Equal(5, UserSession.Instance.Lessons.FtueProgress);

        // One way only leads on from here.
        player.See("coach");
        // The coach allows PLAY and nothing else, so Press finds SQUAD out of reach and throws.
        Assert.Throws<InvalidOperationException>(() => player.Press("SQUAD"));
        player.Press("PLAY");
        // Going to PLAY and back is enough: the progress moves from 5 to 6, and the coach is gone
        // without a match being played.
        player.Press("back");
        player.See("SQUAD");
        Assert.False(player.Sees("coach"));
        Assert.Equal(6, UserSession.Instance.Lessons.FtueProgress);
        Assert.False(player.Sees("MISSIONS"), "They come with his first match.");
    }
}
