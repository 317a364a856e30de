using Quorvale.Backend;
using Quorvale.Engine;

namespace Quorvale.Scenes;

/// <summary>
/// The whole game for somebody who knows it already. R makes him richer: more trophies, coins, gems, cards and a level of the academy each time. K wins him a match..
/// </summary>
public sealed class RichLobby : TestScene
{
    public override void Build()
    {
        var server = Task.Run(static () => LocalBackend.Start(new BackendSettings { ServerKey = "scene", DeveloperTools = true, TeachesNewPlayers = false }));
        AppConfig.Servers.Ready = Tell(server, AppConfig.Servers);
        var helper = new SceneObject("Helper");
        helper.Add<Helper>(each => each.Server = server);
        helper.Persist();
        MainScene.LoadLoadingScene();
    }

    private static async Task Tell(Task<LocalBackend> server, ServerAddresses servers)
    {
        var started = await server;
        (servers.ServerKey, servers.Api) = (started.Settings.ServerKey, $"http://{started.Settings.Address}:{started.HttpPort}");
        servers.SocketHost = servers.TcpIp = started.Settings.Address;
        (servers.UdpPort, servers.TcpPort) = (started.RealtimePort, started.PresencePort);
    }

    private sealed class Helper : Component
    {
        public Task<LocalBackend> Server { get; set; } = null!;

        protected override void OnUpdate()
        {
            if (Game.Current.Host.KeysPressed.Contains(Key.R)) _ = Enrich();
            if (Game.Current.Host.KeysPressed.Contains(Key.K)) _ = Win();
            if (Game.Current.Host.KeysPressed.Contains(Key.W)) PhysicsSceneManager.Instance?.OnMatchForfeit(aIsMyTeamWin: true);
        }

        private static async Task Win()
        {
            DataContainer.Instance.toursData.currentTourIndex = 0;
            await MatchManager.Instance.InitSetResultForDummyUser(new Api.BotMatchEndRequest { IsUserWin = true, UserRuns = 9, TourId = DataContainer.Instance.toursData.GetCurrentTourId() });
            UIFrame.Instance!.HidePanel(UIController.UIPanelName.KitPanel);
            UIFrame.Instance.ShowPanel(UIController.UIPanelName.KitPanel);
        }

        private static async Task Enrich()
        {
            var me = UserSession.Instance;
            var cards = me.UserCharacterInventory.Values.Select(static owned => new Api.InventoryCharacter { Id = owned.Id, Level = owned.Level, Units = owned.Units + 12 });
            await NetworkService.ApiService.UpdateCheatAsync(cards, me.Gems + 300, me.Coins + 5000, me.AcademyLevel + 1, me.Trophy + 20, 0);
            var reply = await NetworkService.ApiService.GetProfileDetailsAsync(forceUpdate: true, onError: static _ => { });
            me.UpdateCurrentUser(reply?.User);
            foreach (var legend in DataContainer.Instance.allCharactersDataHolderObj.CharacterFixedDataList) Message.Publish(new CharacterUpgraded(legend.id));
        }

        protected override void OnDestroyed() => _ = Server.Result.DisposeAsync().AsTask();
    }
}
