/*
 * Starts the whole game against a backend in the same process, or, as a guest, against one that
 * already listens on this machine. Build prepares the settings, starts the backend in the
 * background and hands the game a GetReady that waits for it and fills in the addresses. A
 * persistent Helper then watches the keyboard in each frame and turns keys into cheats. Some of
 * these go straight to the server object, others through the game's own network service, after
 * which the profile is fetched again. The backend's clock reads Helper.Later, so days can pass
 * while it runs.
 */
using Google.Protobuf;
using Google.Protobuf.WellKnownTypes;
using Quorvale.Backend;
using Quorvale.Engine;

namespace Quorvale.Scenes;

/// <summary>
/// The whole game for somebody who knows it already. R makes him richer: more trophies, coins, gems, cards, spins and a level of the academy each
/// time. K wins him a match, F finds him friends, L brings him all legends, O lets whoever runs the server hold a battle pass and a club table (seen
/// from the next start on), E opens the event, D lets a day go by. KEEP=FOLDER keeps him and his backend for the next time.
/// For two who meet: PORT=8090 opens this game's backend there, and GUEST=8090 lets another one come in. DEVELOPER=1 brings the developer's desk: F9.
/// </summary>
public class RichLobby : TestScene
{
    /// <summary>
    /// Password is the server key on both sides: the backend gets it in its settings, the game
    /// through Tell. Owner is the bearer token with which HoldClubNight gives its orders.
    /// </summary>
    private const string Password = "scene", Owner = "whoever runs this scene", Here = "127.0.0.1";

    public override void Build()
    {
        AppConfig.IsDeveloper = Environment.GetEnvironmentVariable("DEVELOPER") != null;
        AppConfig.Servers.HasOpenHouse = PortOf("PORT") > 0;
        // A guest starts no backend and gets no Helper, so the keys do nothing in his game. The
        // three ports must follow one another as the host lays them out below: GUEST=8090 means
        // 8090, 8091 and 8092.
        if (PortOf("GUEST") is var port and > 0)
        {
            Tell(AppConfig.Servers, port, port + 1, port + 2);
            MainScene.LoadLoadingScene();
            return;
        }
        port = PortOf("PORT");
        // The clock is a function and not a fixed time: it adds Later anew at each call, which is
        // how a day that is skipped reaches a running backend.
        var settings = new BackendSettings
        {
            ServerKey = Password, OwnerKey = Owner, DeveloperTools = true, TeachesNewPlayers = false, GivesAway = true, PlayersMeetFrom = 4,
            Clock = static () => DateTimeOffset.UtcNow + Helper.Later,
        };
        if (Environment.GetEnvironmentVariable("KEEP") is { } home) settings = settings with { DataFolder = Path.Combine(home, "backend") };
        if (port > 0) settings = settings with { HttpPort = port, RealtimePort = port + 1, PresencePort = port + 2 };
        var game = Game.Current;
        // The game is taken into a local beforehand, and the work is posted to its main thread,
        // since the backend may ask from another one.
        settings = settings with { CodeAsked = (team, code) => game.MainThread.Post(() => _ = LostPassword.PassOn(team, code)) };
        // Started off the main thread, so Build goes on at once. Whoever needs the backend waits
        // for this task: GetReady by awaiting it, Helper through Result.
        var server = Task.Run(() => LocalBackend.Start(settings));
        AppConfig.Servers.GetReady = () => Tell(server, AppConfig.Servers);
        var helper = new SceneObject("Helper");
        helper.Add<Helper>(each => each.Server = server);
        helper.Persist();
        MainScene.LoadLoadingScene();
    }

    /// <summary>
    /// Takes the ports from the started backend and not from the settings, because without PORT
    /// none were set here.
    /// </summary>
    private static async Task Tell(Task<LocalBackend> server, ServerAddresses servers)
    {
        var started = await server;
        Tell(servers, started.HttpPort, started.RealtimePort, started.PresencePort);
    }

    private static void Tell(ServerAddresses servers, int http, int realtime, int presence)
    {
        (servers.ServerKey, servers.Api) = (Password, $"http://{Here}:{http}");
        // One machine serves all three connections; only the ports tell them apart.
        servers.SocketHost = servers.TcpIp = Here;
        (servers.UdpPort, servers.TcpPort) = (realtime, presence);
    }

    /// <summary>
    /// A missing or unreadable number becomes 0, which the callers take as not asked for, as they
    /// test for more than 0.
    /// </summary>
    private static int PortOf(string name) => int.TryParse(Environment.GetEnvironmentVariable(name), out var port) ? port : 0;

    public sealed class Helper : Component
    {
        /// <summary>
        /// Result blocks the frame until the backend has started, and throws if the start failed.
        /// </summary>
        public Task<LocalBackend> Server { get; set; } = null!;

        /// <summary>How far the backend is ahead of the day.</summary>
        public static TimeSpan Later { get; private set; }

        protected override void OnUpdate()
        {
            if (Game.Current.Host.KeysPressed.Contains(Key.R))
            {
                // Spins are changed directly in the backend, ahead of Enrich, which fetches the
                // profile at its end and so can bring them along.
                Server.Result.Server.Do(UserSession.Instance.UserId, static call => call.Player.CloudData.TotalSpinCount += 3);
                _ = Enrich();
            }
            if (Game.Current.Host.KeysPressed.Contains(Key.K)) _ = Win();
            if (Game.Current.Host.KeysPressed.Contains(Key.L)) _ = CallEverybody();
            if (Game.Current.Host.KeysPressed.Contains(Key.O)) HoldClubNight(Server.Result.Server);
            if (Game.Current.Host.KeysPressed.Contains(Key.D)) _ = LetDaysPass(1);
            if (Game.Current.Host.KeysPressed.Contains(Key.F)) Befriend(Server.Result.Server, UserSession.Instance.PlayerVID);
            if (Game.Current.Host.KeysPressed.Contains(Key.E)) Doors.Open(UIController.UIWindowName.EventModeSelectionWindow);
            // W gives the player the running match by forfeit. With no match there is no manager,
            // and nothing happens.
            if (Game.Current.Host.KeysPressed.Contains(Key.W)) PhysicsSceneManager.Instance?.Fixture.OnMatchForfeit(aIsMyTeamWin: true);
        }

        /// <summary>Events and weeks end, gifts and missions are new.</summary>
        public static Task LetDaysPass(int days)
        {
            // Days add up: three presses put the backend three days ahead. The game has to ask for
            // the time afterwards, or it would go on with the old day.
            Later += TimeSpan.FromDays(days);
            return AppService.Instance.UpdateUnixTimeStamp();
        }

        private static void HoldClubNight(Server server)
        {
            var now = DateTimeOffset.UtcNow;
            // The start lies an hour back so that the pass is already running when it is made.
            Order(Api.Routes.CreateBattlePass, new() { Config = new() { Id = "winter", Name = "Winter Pass", Enabled = true,
                StartTime = Timestamp.FromDateTimeOffset(now.AddHours(-1)), EndTime = Timestamp.FromDateTimeOffset(now.AddDays(20)) } });
            var gems = new Api.GlobalRewardsType { Id = "gems", Type = "gems", Unit = 50 };
            Order(Api.Routes.CreateLeaderBoard, new() { LeaderboardId = "club", Title = "Club table", Description = "Ten points for each Saturday",
                Duration = 5 * 86400, RankRewards = { ["1"] = new() { Rewards = { gems } } } });
            // The record names the table by its id, so the table has to be ordered first.
            Order(Api.Routes.AddLeaderboardRecord,
                new() { LeaderboardId = "club", UserName = UserSession.Instance.Username, Score = 70, UpdateType = Api.UpdateType.Set });

            // Answers the request within the process, as the owner and without a connection. A
            // refusal throws nothing here; it shows as a status in the log.
            void Order<TRequest, TReply>(Api.Route<TRequest, TReply> route, TRequest request) where TRequest : IMessage<TRequest>, new()
                where TReply : IMessage<TReply>, new() =>
                Log.Info($"{route}: {server.Answer(route.Method, route.Path, "", "Bearer " + Owner, Api.Json.Write(request)).Status}");
        }

        /// <summary>Five strangers come; all but the first ask for friendship.</summary>
        private static void Befriend(Server server, string vid)
        {
            for (var i = 0; i < 5; i++)
            {
                // Basic credentials are a name, a colon and a password; here the server key is the
                // name and nothing follows the colon. The text must change together with Password,
                // or the logins below are refused.
                var key = "Basic " + Convert.ToBase64String(System.Text.Encoding.UTF8.GetBytes("scene:"));
                // A new device id each time makes a new account, so another press of F brings five
                // more strangers.
                var session = Api.Json.Read<Api.Session>(server.Answer("POST", Api.Routes.AuthenticateDevice.Address(), "", key,
                    Api.Json.Write(new Api.AuthenticateDeviceRequest { Id = Guid.NewGuid().ToString(), Create = true,
                        Vars = { ["DeviceOS"] = "test" } })).Body);
                // Each request carries the stranger's own token and the player's name, so four
                // requests reach the player and the first stranger remains without one.
                if (i > 0)
                    server.Answer("POST", Api.Routes.AddFriends.Address(), "", "Bearer " + session.Token,
                        Api.Json.Write(new Api.AddFriendsRequest { Usernames = { vid } }));
            }
        }

        /// <summary>A match that brings each mission far on.</summary>
        private static Api.MissionAccomplishment Story => new()
        {
            UserId = UserSession.Instance.UserId, UserRunsScored = 30, Scored4 = 3, Scored6 = 2, OpponentWicket = 3, BowlXDotBall = 4, PlayXMatchDay = 1,
            BatsmenAbilityActivated = 2, RunBetweenWkt = 5, EmojiSend = 2, BowlSpecialDelivery = 2, BowlerAbilityActivated = 2,
            Bowl2OversWithoutExtraRun = 2, HitXRunWithBetterAbility = 8, HitXSixes = 4,
        };

        /// <summary>
        /// The order matters: the match is won and the session refreshed before the missions are
        /// reported, and only then are they checked. The panel is hidden and shown again in the
        /// lobby alone; in another window the win still counts.
        /// </summary>
        private static async Task Win()
        {
            await Tests.UnseenMatch.WinWithFigures();
            await UserSession.Instance.Refresh();
            await NetworkService.ApiService.MissionAccomplishmentSync(new Api.MissionAccomplishments { Accomplishments = { Story } });
            await MissionStateManager.Instance.CheckForMissionUpdate();
            if (UIFrame.Instance!.GetCurrentWindow() is not LobbyWindow) return;
            UIFrame.Instance.HidePanel(UIController.UIPanelName.KitPanel);
            UIFrame.Instance.ShowPanel(UIController.UIPanelName.KitPanel);
        }

        /// <summary>
        /// Units are sent as new totals, not as additions: a legend with 5 cards is sent with 17.
        /// </summary>
        public static Task Enrich() => Enrich(UserSession.Instance.Legends.UserCharacterInventory.Values.Select(static owned =>
            new Api.InventoryCharacter { Id = owned.Id, Level = owned.Level, Units = owned.Units + 12 }), trophies: 100);

        /// <summary>All legends come to him; one of them is news.</summary>
        public static async Task CallEverybody()
        {
            // Levels run from 1 to 12 and begin again, and units stay below 20: the legend at
            // index 7 gets level 8 and 21 % 20 = 1 unit.
            await Enrich(DataContainer.Instance.allCharactersDataHolderObj.CharacterFixedDataList.Select(static (each, i) =>
                new Api.InventoryCharacter { Id = each.id, Level = 1 + i % 12, Units = i * 3 % 20 }), trophies: 0);
            DataContainer.Instance.allCharactersDataHolderObj.SetNew(Legends.Get(CharacterId.Hercules).id, true);
        }

        private static async Task Enrich(IEnumerable<Api.InventoryCharacter> cards, int trophies)
        {
            var me = UserSession.Instance;
            // Gems, coins, level and trophies are new totals as well. The last value is a whole
            // division, 1 for 100 trophies and 0 for none. Calling everybody therefore adds no
            // trophies, but still 300 gems, 5000 coins and a level of the academy.
            await NetworkService.ApiService.UpdateCheatAsync(cards, me.Gems + 300, me.Coins + 5000, me.AcademyLevel + 1, me.Trophy + trophies, trophies / 100);
            var reply = await NetworkService.ApiService.GetProfileDetailsAsync(forceUpdate: true, onError: static _ => { });
            me.UpdateCurrentUser(reply?.User);
            // Told only after the session has the new profile, so that whoever listens reads the
            // new figures.
            foreach (var legend in DataContainer.Instance.allCharactersDataHolderObj.CharacterFixedDataList) Message.Publish(new CharacterUpgraded(legend.id));
        }

        protected override void OnDestroyed() => _ = Server.Result.DisposeAsync().AsTask();
    }
}
