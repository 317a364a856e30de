/*
 * Checks what depends on the machine and on time: frame rate, drawing quality, clean-up after an
 * update, the single running game, visits to a friend's game, notices and remote settings. The
 * rules are called with plain numbers and texts, while whatever needs time runs in a headless game
 * that a test moves on by hand. Preferences and files belong to that game's data folder, which one
 * test hands to a second game to play a new start.
 */
using System.Net.Sockets;
using Api;
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>What the game makes of the machine it runs on: its speed, its files of older versions, its notices.</summary>
public sealed class DeviceTests : IDisposable
{
    private readonly Game game = HeadlessHost.Start();

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(4501, 90, 60)]
    [InlineData(4500, 90, 90)]
    [InlineData(3000, 120.0, 120)]
    [InlineData(3000, 0, 30)]
    [InlineData(3000, double.NaN, 30)]
    public void Pictures_a_second_follow_screen_and_memory(int megabytes, double screen, int expected) =>
        Assert.Equal(expected, GameConfig.TargetFrameRate(screen, megabytes));

    [Theory]
    [InlineData("", "0.52", true, true)]
    [InlineData("0.52", "0.52", true, false)]
    [InlineData("0.50", "0.52", false, true)]
    [InlineData("0.52", "0.53", true, true)]
    [InlineData("0.60", "1.0.1", true, true)]
    public void Another_version_begins_with_a_clean_sheet_and_keeps_what_nobody_can_give_back(string before, string now, bool keepsFiles, bool isFresh)
    {
        // An empty version stands for a first start, where nothing has been stored under this key.
        if (before != "") Preferences.Set("GameVersion", before);
        Preferences.Set(Constants.TermsKey, 1);
        SettingData.Instance.gameMusicVol = 12;
        Preferences.Set("RecordSix_Revav", 91.5f);
        SettingData.Instance.isAnalytics = false;
        var file = FileReader.GetPersistentPath("some.bin");
        FileWriter.WriteToFile(file, [1]);
        GameConfig.CleanCacheCheck(now);
        // Fresh means that the terms must be accepted again and the music is back at 50. With the
        // same version the accepted terms and the 12 remain.
        Assert.Equal((keepsFiles, isFresh ? 0 : 1, isFresh ? 50f : 12f),
            (File.Exists(file), Preferences.GetInt(Constants.TermsKey), SettingData.Instance.gameMusicVol));
        // The record and the refusal of analytics survive in all five cases.
        Assert.Equal(91.5f, Preferences.GetFloat("RecordSix_Revav"));
        Assert.False(SettingData.Instance.isAnalytics, "He has said no, and is counted again.");
    }

    [Fact]
    public void Whoever_starts_the_game_again_finds_the_one_that_runs()
    {
        var home = ScratchFolder.New();
        string? heard = null;
        using (var first = Doorbell.HangOrRing(home)!)
        {
            first.Rang += link => heard = link;
            // The first call for a folder gets the bell; the second finds it taken, passes its
            // link on and gets null, so that the second start can end.
            Assert.Null(Doorbell.HangOrRing(home, "a friend's link"));
            // The link may arrive on another thread, hence the wait of up to ten seconds of real
            // time.
            SpinWait.SpinUntil(() => heard != null, TimeSpan.FromSeconds(10));
            Assert.Equal("a friend's link", heard);
        }
        // Disposing the first bell has freed the folder, so the next start becomes the running
        // game again.
        using var next = Doorbell.HangOrRing(home);
        Assert.NotNull(next);
    }

    /// <param name="says">His machine is still there, and says that no game runs on it.</param>
    [Theory]
    [InlineData(false, 10)]
    [InlineData(true, 0.5)]
    public void Whoever_visits_a_friend_whose_game_ends_is_led_home(bool says, double atFirst)
    {
        game.Provide<NetworkDevice>(new EmptyHouse(says));
        var begins = 0;
        AppService.Instance.RestartRequested += () => begins++;
        // The visited house has to be set before the Visit component is added, which watches over
        // it.
        AppConfig.Servers.Visited = new Neighbour(new House("a house", "PIP", 1, 2, 3, []), "127.0.0.1");
        new SceneObject("visit").Add<Visit>();
        game.Advance(atFirst);
        Assert.Equal(0, begins);
        // Silence gets more patience than a refusal. Without an answer nothing has happened after
        // 10 seconds, and the restart has come by 21; a refused connection leads home between 0.5
        // and 2 seconds.
        game.Advance(atFirst + 1);
        Assert.Equal((1, null), (begins, AppConfig.Servers.Visited));
    }

    private sealed class EmptyHouse(bool says) : NetworkDevice, IHttpAdapter
    {
        public override IHttpAdapter Http => this;
        /// <summary>
        /// A refusal fails at once with ConnectionRefused. The other task is never completed, like
        /// a machine that has vanished from the network.
        /// </summary>
        public Task<HttpAnswer> SendAsync(HttpCall call) => says
            ? Task.FromException<HttpAnswer>(new HttpRequestException("", new SocketException((int)SocketError.ConnectionRefused)))
            : new TaskCompletionSource<HttpAnswer>().Task;
    }

    [Theory]
    [InlineData("Qualcomm SDM720", 12288, QualityType.Medium)]
    [InlineData("n/a", 8000, QualityType.Low)]
    [InlineData("X64 desktop", 12288, QualityType.High)]
    [InlineData("X64 desktop", 8000, QualityType.Medium)]
    [InlineData("X64 desktop", 2700, QualityType.Low)]
    public void A_fresh_device_gets_the_quality_that_it_can_draw(string model, int megabytes, QualityType expected) =>
        Assert.Equal(expected, DeviceIdentification.IdentifyDeviceQuality(model, megabytes, new RemoteConfigData()));

    [Theory]
    [InlineData(90061, "01D 01H", "01:01")]
    [InlineData(86400, "01D", "01")]
    [InlineData(3725, "01H 02M", "01:02")]
    [InlineData(59, "59S", "59")]
    [InlineData(0.5, "", "")]
    public void The_end_of_maintenance_is_told_in_two_units(double seconds, string words, string clock) =>
        Assert.Equal((words, clock), (ClockText.Padded(TimeSpan.FromSeconds(seconds)), ClockText.Padded(TimeSpan.FromSeconds(seconds), hasUnits: false)));

    [Fact]
    public void A_notice_takes_the_place_of_the_one_before_and_is_read_when_it_is_due()
    {
        var notices = PushNotificationManager.Instance;
        var now = TimeUtils.GetTime();
        notices.ScheduleNotification(NotificationType.Daily_Login, "too early", now.AddSeconds(5), "Daily_Login");
        // Has the same id as the notice before and so replaces it; only this one is in the list
        // below.
        notices.ScheduleNotification(NotificationType.Daily_Login, "in time", now.AddSeconds(20), "Daily_Login");
        notices.ScheduleAutoNotification();
        // Planned twice on purpose: six daily reminders must remain, not twelve.
        notices.ScheduleAutoNotification();
        Assert.Equal(["in time"], notices.Scheduled.Where(notice => notice.Id != 0).Select(notice => notice.Text));
        Assert.Equal(6, notices.Scheduled.Count(notice => notice.Data.StartsWith("Day_")));
        ScreenController.Instance.InitUIFrame(UIController.UIFor.eOutSideGamePlay);
        // The notice is due after 20 seconds: at 18 it must not show, at 22 it must.
        game.Advance(18);
        Assert.False(game.Sees("in time"));
        game.Advance(4);
        Assert.True(game.Sees("in time"));

        // Read before the game is disposed, as the next game has to start from the same folder.
        var folder = game.Host.DataFolder;
        game.Dispose();
        // The desktop reminds whoever has left, and doesn't disturb whoever has come back.
        var left = ((HeadlessHost)game.Host).LeftReminders;
        Assert.Equal(6, left.Count);
        // He clicks one of them, and the game that it starts counts that once.
        using var next = new Game(new HeadlessHost { DataFolder = folder, OpenedBy = left[0] });
        Assert.Equal(6, PushNotificationManager.Instance.Scheduled.Count);
        // Init runs again, yet the click that opened this game may be counted just once, with the
        // data of the reminder that was clicked.
        for (var i = 0; i < 2; i++) PushNotificationManager.Instance.Init();
        var row = Assert.Single(Analytics.CustomAnalyticsService.Instance.Pending, static row => row.Contains("notification_click"));
        Assert.Contains($"\"notification_type\":\"{left[0].Data}\"", row);
    }

    [Fact]
    public void Where_the_configuration_is_silent_its_first_values_hold()
    {
        var service = RemoteConfigService.Instance;
        // The object is taken before the services start and read again afterwards, so the first
        // values must be written into this same object and not into a new one.
        var told = service.RemoteConfigData;
        Assert.Equal((true, 1, false), (told.MatchMakingEnabled, told.TutorialType, service.isRemoteConfigLoaded));
        service.InitialiseServices();
        Assert.Equal(("android cdn url here", AppConfig.Version, "1234567", 2700L), (told.ServerCdnConfig, told.CurrentVersion, told.EndTime, told.Low));
        Assert.True(service.isRemoteConfigLoaded);
    }
}
