using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// From the window's first picture until it is closed. Whoever logs out, visits a friend or lets friends in begins his game anew in the same window.
/// </summary>
internal sealed class Sitting(StartOptions options, LocalServer? local)
{
    private Game? game;
    private bool isFirst = true, goesOn, hasOpenHouse = local is { IsOpen: true };

    /// <summary>The friend's game in which he plays, if it isn't his own.</summary>
    private Neighbour? visited;

    public void Play(Doorbell bell)
    {
        FirstLook.Begin();
        using var host = new WindowHost("Quorvale", options.Size[0], options.Size[1])
        {
            DataFolder = Path.Combine(options.Home, "data"), Comeback = local == null ? [] : ["--home", options.Home], OpenedBy = options.Reminder,
        };
        ReadyAhead.Begin();
        bell.Rang += Answer;
        if (local != null) local.CodeAsked = (team, code) => game?.MainThread.Post(() => _ = LostPassword.PassOn(team, code));
        do PlayUntilRestart(host);
        while (goesOn);
        bell.Rang -= Answer;

        void Answer(string link)
        {
            host.ComeForward();
            if (link != "") game?.MainThread.Post(() => Follow(link));
        }
    }

    private void PlayUntilRestart(WindowHost host)
    {
        goesOn = false;
        using var current = game = new Game(host, Environment.TickCount);
        FirstLook.Show(host);
        var servers = AppConfig.Servers;
        if (isFirst && local is { IsOpen: false }) (visited, hasOpenHouse) = OpenMatch.TakeWayBack();
        if (isFirst && hasOpenHouse) local?.OpenAgain();
        if (local != null) local.IsOpen = hasOpenHouse;
        ChooseServer(servers);
        isFirst = false;
        AppService.Instance.RestartRequested += () =>
        {
            host.QuitRequested = goesOn = true;
            // Whoever comes home from a visit finds his own door as he left it.
            if (visited == null) hasOpenHouse = servers.HasOpenHouse;
            visited = servers.Visited;
        };
        if (options.Link is { } link) ProcessDeepLinkService.Instance.Init(link);
        FullScreen.Init();
        MainScene.LoadLoadingScene();
        host.Run(current);
        if (goesOn) host.QuitRequested = false;
    }

    /// <summary>A friend's, his own, or the one that he has named.</summary>
    private void ChooseServer(ServerAddresses servers)
    {
        if (visited != null && isFirst) servers.ComeBackTo(visited);
        else if (visited != null) servers.Visit(visited);
        else if (local != null) (servers.GetReady, servers.HasOpenHouse, servers.NameHouse) = (() => local.Tell(servers), local.IsOpen, local.Name);
        else servers.Name(options.Server!.Value, options.ServerKey);
    }

    /// <summary>While the game loads, the lobby will do it.</summary>
    private static void Follow(string link)
    {
        ProcessDeepLinkService.Instance.OnDeepLinkActivated(link);
        RoomDoor.FollowLink();
    }
}
