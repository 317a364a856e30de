/*
 * Checks the settings window by pressing its buttons and dragging its sliders, then reading
 * SettingData, Preferences and the services that obey them. The constructor starts a game on a
 * simulated network, counts requested restarts in restarts and opens the window; nothing here
 * carries a restart out, so the tests go on in the same game. Press and Open let some time pass
 * afterwards, so that the window has settled before the next step.
 */
using Quorvale.Engine;
using Quorvale.Tests.Network;

namespace Quorvale.Tests;

public sealed class SettingsTests : IDisposable
{
    private readonly SimulatedNetwork network = new();
    private readonly Game game;
    private int restarts;

    public SettingsTests()
    {
        game = network.NewGame();
        game.Enter();
        // Has to listen before anything is pressed, or an early request would go uncounted.
        AppService.Instance.RestartRequested += () => restarts++;
        // It hears what the settings ask for.
        _ = GameFlowManager.Instance;
        ScreenController.Instance.InitUIFrame(UIController.UIFor.eOutSideGamePlay);
        Open();
    }

    public void Dispose() => network.Dispose();

    private static SettingData Settings => SettingData.Instance;

    private void Open()
    {
        UIFrame.Instance!.ShowPanel(nameof(SettingWindowV2), new SettingWindowV2Properties());
        network.Advance(0.5);
    }

    private void Press(string words)
    {
        game.Press(words);
        network.Advance(0.4);
    }

    [Fact]
    public void What_is_set_counts_at_once_and_is_there_again()
    {
        Press("CONTROLS");
        // The choice of hands belongs to scheme 0 only, so it must be on show exactly when that
        // scheme is set.
        Assert.Equal(game.Sees("HANDS"), Settings.controlSceme == 0);
        Press("RELEASE");
        Assert.False(game.Sees("HANDS"));
        Press("SWIPE");
        Assert.True(game.Sees("HANDS"));
        Assert.Equal("SwipeToHit", RemoteConfigService.Instance.RemoteConfigData.BattingControllerType);

        Press("SOUND");
        // Drags far past the end of the slider. The setting stops at 100, which the mixer takes as
        // full volume, 1.
        game.Drag("Sound 1", 400, 0);
        Assert.Equal(100, Settings.gameSFXVol);
        Assert.Equal(1, Game.Service<SoundMixer>().Group(SoundMixer.Effects).Volume);
        Press("close");
        Open();
        Press("SOUND");
        Assert.True(game.Sees("100"));
        // What no slider can set is none of his settings.
        foreach (var rubbish in new[] { "NaN", "-1", "1e9", "loud" })
        {
            Preferences.Set(nameof(Settings.scopeSensitivity), rubbish);
            // Text that is no number, and numbers out of range, are answered with the usual value
            // when read.
            Assert.Equal(SettingData.UsualSensitivity, Settings.scopeSensitivity);
        }
    }

    [Fact]
    public void Each_kind_of_sound_can_be_silenced_and_is_as_loud_as_before_afterwards()
    {
        GameFlowManager.Instance.SetCurrentGameFlowState(GameFlowState.eLobbyState);
        Press("SOUND");
        game.Drag("Sound 2", 60, 0);
        // Taken from the slider just moved and not from the default, so unmuting has to bring back
        // this very loudness.
        var loud = Settings.gameCommentaryVol;
        Press("mute COMMENTARY");
        Assert.Equal(0, Settings.gameCommentaryVol);
        Press("mute COMMENTARY");
        Assert.Equal(loud, Settings.gameCommentaryVol);

        var music = BgSoundManager.Instance;
        Press("mute MUSIC");
        Assert.False(music.GetBgMusicOnOffStatus());
        // Choosing a piece of music while it is muted turns the sound on again, and so does moving
        // the slider below.
        Press("FIRE DANCER");
        Assert.True(music.GetBgMusicOnOffStatus());
        Press("mute MUSIC");
        game.Drag("Sound 0", 40, 0);
        Assert.True(music.GetBgMusicOnOffStatus(), "He turns it up and hears nothing.");
    }

    [Fact]
    public void Another_picture_is_asked_for_and_begins_the_game_anew()
    {
        var before = Settings.qualityType;
        Press("LOW");
        Press("NO");
        // Waits as long as the accepted change further down does, so a restart that was wrongly
        // asked for would have shown itself.
        network.Advance(3);
        Assert.Equal((before, 0), (Settings.qualityType, restarts));
        Press("LOW");
        Press("YES");
        network.Advance(3);
        Assert.Equal((QualityType.Low, 1), (Settings.qualityType, restarts));
        Assert.Equal((int)QualityType.Low, Preferences.GetInt(Constants.PlayerPrefNames.CurrentConfig));
    }

    [Fact]
    public void A_picture_that_is_too_much_is_refused_and_the_one_that_suits_is_always_there()
    {
        Press("ULTRA");
        Assert.True(game.Sees("THIS SETTING IS NOT SUPPORTED FOR THIS DEVICE"));
        // Moves away from the recommended quality first, or choosing it would change nothing. Low
        // gives way to Medium when Low is itself the recommended one.
        DeviceIdentification.Instance.ChangeQualityConfiguration(DeviceIdentification.Recommended == QualityType.Low ? QualityType.Medium : QualityType.Low);
        Press("close");
        Open();
        Press($"picture {DeviceIdentification.Recommended}");
        Press("YES");
        network.Advance(3);
        Assert.Equal((DeviceIdentification.Recommended, 1), (Settings.qualityType, restarts));
    }

    /// <summary>Each way to bat and to bowl, and each quality, has words and keys of its own.</summary>
    [Fact]
    public void No_line_is_too_long_for_what_sets_it()
    {
        var cut = new SortedSet<string>();
        // The longer list sets the number of rounds and the shorter one starts over through the
        // remainder, so every way of both is shown at least once.
        var ways = Math.Max(OlderWays.Batting.Count, OlderWays.Bowling.Count);
        foreach (var tab in new[] { "GAME", "CONTROLS", "ACCOUNT" })
            for (var way = 0; way < ways; way++)
            {
                (OlderWays.BattingChoice, OlderWays.BowlingChoice) = (way % OlderWays.Batting.Count, way % OlderWays.Bowling.Count);
                // The remainder runs through the qualities 0 to 3 in turn.
                DeviceIdentification.Instance.ChangeQualityConfiguration((QualityType)(way % 4));
                // A server elsewhere has more to set, and so have parents.
                AppConfig.Servers.SocketHost = way % 2 == 0 ? "127.0.0.1" : "elsewhere.example";
                if (way > 2) Preferences.Set("ParentsNumber", "salt|hidden");
                // Lines are set when the window opens, so it is closed and opened again after each
                // change.
                Press("close");
                Open();
                Press(tab);
                // A line that fits gives "". What is left are the words cut off, gathered over all
                // rounds so that a failure names them together.
                cut.UnionWith(Game.All<SettingItems>().Select(static line => line.FindCutWords()).Where(static words => words != ""));
            }
        Assert.Empty(cut);
    }

    [Fact]
    public void Fewer_points_are_for_matches_and_legends_who_stand_close_keep_theirs()
    {
        var device = DeviceIdentification.Instance;
        device.SetBestRenderScale();
        Press("SOFT");
        // SOFT is chosen while the best scale is in force, so it waits. Only the return to the
        // current configuration brings the 0.6.
        Assert.Equal(1, Renderer.Instance.Scale);
        device.ResetToCurrentConfig();
        Assert.Equal(0.6f, Renderer.Instance.Scale);
    }

    [Fact]
    public void Whoever_logs_out_takes_his_settings_along_and_runs_that_nobody_has_heard_of()
    {
        // The belongings are put away under this id and brought back by it at the end.
        UserSession.Instance.UserId = "me";
        DeviceIdentification.Instance.ChangeQualityConfiguration(QualityType.Low);
        new TopScorerScore(2, 31, "event").Keep();
        Preferences.Set(Constants.TermsKey, 1);
        Settings.gameMusicVol = 5;
        Press("ACCOUNT");
        Press(game.See("LOG OUT").Name);
        Press("NO");
        Assert.Equal((0, 5), (restarts, Settings.gameMusicVol));
        Press("LOG OUT");
        Press("YES");
        // The music is back at its usual 50, while the accepted terms remain.
        Assert.Equal((1, 50, 1), (restarts, Settings.gameMusicVol, Preferences.GetInt(Constants.TermsKey)));
        // Whoever plays next has the same machine.
        Assert.Equal((int)QualityType.Low, Preferences.GetInt(Constants.PlayerPrefNames.CurrentConfig, -1));
        Belongings.BringBack(UserSession.Instance.UserId);
        // Both the run and the volume return, so logging out had set them aside and not thrown
        // them away.
        Assert.Equal((31, 5), (TopScorerScore.Kept?.Runs, Settings.gameMusicVol));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_deleted_account_leaves_nothing_behind_and_a_failed_deletion_all(bool works)
    {
        // Logs in first, so that there is an account on the backend to delete, and takes over its
        // id.
        var login = NetworkService.ApiService.AuthenticateDeviceAsync(UserSession.Instance.DeviceId, "");
        Assert.True(network.AdvanceUntil(() => login.IsCompleted));
        UserSession.Instance.UserId = UserSession.Instance.Session!.UserId;
        network.Advance(0.1);
        Preferences.Set("kept", 1);
        // A grown-up's number is not taken away by whoever plays.
        Preferences.Set("ParentsNumber", "salt|hidden");
        // Set only after the login, since from here on each call fails as it would without a
        // connection.
        if (!works) network.Instead = static _ => throw new HttpRequestException("Connection refused");
        Press("ACCOUNT");
        Press("DELETE");
        Press("DELETE ALL");
        // It is tried again, after pauses that nobody knows beforehand.
        Assert.True(network.AdvanceUntil(() => works ? restarts > 0 : game.Reaches("KEEP MY TEAM"), 20), "Nothing comes of it.");
        Assert.Equal(works ? 1 : 0, restarts);
        // The player's own entry goes only with the account; the grown-up's number stays either
        // way.
        Assert.Equal((!works, true), (Preferences.Has("kept"), Preferences.Has("ParentsNumber")));
        // The file of the player follows the account as well: gone after a deletion, untouched
        // after a failure.
        Assert.Equal(!works, File.Exists(Path.Combine(game.Host.DataFolder, Constants.Bin.UserBin)));
        if (!works) Press("KEEP MY TEAM");
    }
}
