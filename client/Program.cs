using Api;
using Quorvale.Engine;

namespace Quorvale;

internal static class Program
{
    private const string Help = """
        ./play                                     play, with a backend of your own
        ./play --house                             play, and let others in this house play with you: they press JOIN and type your code
        ./play --server HOST --key KEY             play where others play: see dotnet run --project backend -- --help
        ./play --size 1920x1080                    in a window of that size
        ./play --home FOLDER                       as the player whose files lie there
        ./play --link LINK                         by a friend's invitation
        ./play --developer                         with the tools of those who make it: F9
        """;

    /// <summary>The desktop starts the game like this when a notice is due.</summary>
    private const string Remind = "--remind", Saying = "--saying", About = "--about";

    private static async Task<int> Main(string[] args)
    {
        var given = new Dictionary<string, string>();
        for (var i = 0; i < args.Length; i++) given[args[i]] = i + 1 < args.Length && !args[i + 1].StartsWith("--") ? args[++i] : "";
        if (given.Keys.Except(["--house", "--server", "--key", "--size", "--home", "--link", "--developer", Remind, Saying, About]).Any()
            || given.Any(static each => each is { Value: "", Key: not ("--house" or "--developer") })
            || (given.TryGetValue("--server", out var server) && ServerPlace.Read(server) == null)
            || (given.GetValueOrDefault("--house", "") is { Length: > 0 } net && !System.Net.IPAddress.TryParse(net, out _))
            || given.GetValueOrDefault("--size", "1280x720").Split('x')
            .Select(static each => int.TryParse(each, out var pixels) ? pixels : 0).ToArray() is not [> 0, > 0] size)
        {
            var isAsked = args is ["--help" or "-h"];
            if (!isAsked) Console.Error.WriteLine($"Not understood: {string.Join(' ', args)}");
            Console.WriteLine(Help);
            return isAsked ? 0 : 1;
        }
        // Who plays where others do must come with his key: he is only reminded.
        if (given.TryGetValue(Remind, out var title) && !(WindowHost.Remind(title, given.GetValueOrDefault(Saying, "")) && given.ContainsKey("--home")))
            return 0;
        if (!AssetFolder.IsThere)
        {
            Console.Error.WriteLine($"The game's content is missing: put the folder \"assets\" into {AppContext.BaseDirectory} or above it.");
            return 1;
        }
        if (Tables.FindDamage() is { } damage) return Damaged(damage);
        var home = given.GetValueOrDefault("--home",
            Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "Quorvale"));
        try { Directory.CreateDirectory(home); }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Console.Error.WriteLine($"The game can't save anything in {home}. Choose another folder with --home. ({error.Message})");
            return 1;
        }
        using var bell = Doorbell.HangOrRing(home, given.GetValueOrDefault("--link", ""));
        if (bell == null)
        {
            Console.WriteLine("Quorvale is already running: here it is. Close it first to start it with other options.");
            return 0;
        }
        Log.KeepIn(Path.Combine(home, "log.txt"));
        AppDomain.CurrentDomain.UnhandledException += static (_, ending) =>
        {
            var error = (Exception)ending.ExceptionObject;
            Log.Error("The game ends", error);
            if (WrongTable(error) is { } wrong) Environment.Exit(Damaged(wrong.Message));
        };
        // An address after --house keeps it to one net, or to this machine.
        var house = given.TryGetValue("--house", out var address) ? address == "" ? "0.0.0.0" : address : null;
        await using var local = given.ContainsKey("--server") ? null : new LocalServer(Path.Combine(home, "backend"), house, given.ContainsKey("--developer"));
        AppConfig.IsDeveloper = given.ContainsKey("--developer");
        try { Play(home, size[0], size[1], local, given, bell); }
        catch (InvalidOperationException error)
        {
            Console.Error.WriteLine(error.Message);
            return 1;
        }
        catch (Exception error) when (WrongTable(error) is { } wrong)
        {
            Log.Error("The game ends", error);
            return Damaged(wrong.Message);
        }
        return 0;
    }

    private static InvalidDataException? WrongTable(Exception? error) =>
        error is null or InvalidDataException ? (InvalidDataException?)error : WrongTable(error.InnerException);

    private static int Damaged(string what)
    {
        Console.Error.WriteLine($"The game's content is damaged: install it again. ({what})");
        return 1;
    }

    private static void Play(string home, int width, int height, LocalServer? local, Dictionary<string, string> given, Doorbell bell)
    {
        FirstLook.Begin();
        using var host = new WindowHost("Quorvale", width, height)
        {
            DataFolder = Path.Combine(home, "data"), Comeback = local == null ? [] : ["--home", home],
        };
        if (given.TryGetValue(Remind, out var title))
            host.OpenedBy = new Reminder(title, given.GetValueOrDefault(Saying, ""), host.UtcNow, given.GetValueOrDefault(About, ""));
        ReadyAhead.Begin();
        var again = true;
        Neighbour? visited = null;
        var isFirst = true;
        var hasOpenHouse = local is { IsOpen: true };
        Game? now = null;
        bell.Rang += Answer;
        if (local != null) local.CodeAsked = (team, code) => now?.MainThread.Post(() => _ = LostPassword.PassOn(team, code));
        while (again)
        {
            again = false;
            using var game = now = new Game(host, Environment.TickCount);
            FirstLook.Show(host);
            var servers = AppConfig.Servers;
            if (isFirst && local is { IsOpen: false }) (visited, hasOpenHouse) = OpenMatch.TakeWayBack();
            if (isFirst && hasOpenHouse) local?.OpenAgain();
            if (local != null) local.IsOpen = hasOpenHouse;
            if (visited != null && isFirst) servers.ComeBackTo(visited);
            else if (visited != null) servers.Visit(visited);
            else if (local != null) (servers.GetReady, servers.HasOpenHouse, servers.NameHouse) = (() => local.Tell(servers), local.IsOpen, local.Name);
            else
                servers.Name(ServerPlace.Read(given["--server"])!.Value,
                    given.GetValueOrDefault("--key") ?? Environment.GetEnvironmentVariable("QUORVALE_SERVER_KEY") ?? "");
            isFirst = false;
            AppService.Instance.RestartRequested += () =>
            {
                host.QuitRequested = again = true;
                // Whoever comes home from a visit finds his own door as he left it.
                if (visited == null) hasOpenHouse = servers.HasOpenHouse;
                visited = servers.Visited;
            };
            if (given.GetValueOrDefault("--link") is { } link) ProcessDeepLinkService.Instance.Init(link);
            FullScreen.Init();
            MainScene.LoadLoadingScene();
            host.Run(game);
            if (again) host.QuitRequested = false;
        }
        bell.Rang -= Answer;

        void Answer(string link)
        {
            host.ComeForward();
            if (link != "") now?.MainThread.Post(() => Follow(link));
        }
    }

    /// <summary>While the game loads, the lobby will do it.</summary>
    private static void Follow(string link)
    {
        ProcessDeepLinkService.Instance.OnDeepLinkActivated(link);
        RoomDoor.FollowLink();
    }
}
