/*
 * Starts the backend from a command line and keeps it open until a signal ends it. Main reads the
 * switches into a dictionary and checks them all before anything opens, so that Settings can turn
 * them into numbers and paths without checking again. Serve then starts the backend, tells where
 * it listens and waits. While it runs, Pass is called back through the settings whenever a code is
 * asked for. The process ends with 0 after a signal, 1 for a wrong command line and 2 where a
 * file, port or database cannot be opened.
 */
using System.Net;
using System.Net.Sockets;
using System.Runtime.InteropServices;
using Api;

namespace Quorvale.Backend;

/// <summary>Runs the backend alone, so that games on several machines can meet.</summary>
internal static class Program
{
    /// <summary>
    /// Explain prints this for each command line that Main refuses. A new switch must be named
    /// here, in Main's list of known switches and in Settings.
    /// </summary>
    private const string Help = """
        dotnet run --project backend -- [--address 0.0.0.0] [--http 8080] [--realtime 8010] [--presence 8011]
                                        [--data FOLDER] [--key KEY] [--give-away] [--developer]
        A game must know the key to log in. It can also stand in the variable QUORVALE_SERVER_KEY.
        With a key of your own in the variable QUORVALE_OWNER_KEY, of 16 letters or more, you can write letters, hold events and more while it runs: open
        http://127.0.0.1:8080/owner/ on this machine.
        With --give-away players get once a day for nothing what would cost money.
        """;

    private static async Task<int> Main(string[] args)
    {
        // Switches without their two dashes, each with its value; a switch given twice keeps the
        // later one.
        var given = new Dictionary<string, string>();
        for (var i = 0; i < args.Length; i++)
        {
            if (!args[i].StartsWith("--") || args[i] is "--help") return Explain();
            // The next word is the value unless it begins with two dashes itself, and is then
            // skipped by the loop. So "--http 9000 --developer" gives http = "9000" and developer
            // = "".
            given[args[i][2..]] = i + 1 < args.Length && !args[i + 1].StartsWith("--") ? args[++i] : "";
        }
        if (given.Keys.Except(["address", "http", "realtime", "presence", "data", "key", "give-away", "developer"]).Any()) return Explain();
        // Only the two plain switches may stand without a value. "--http --developer" leaves http
        // empty and ends here.
        if (given.Any(static each => each is { Value: "", Key: not ("give-away" or "developer") })) return Explain();
        // The same reading as in Port below, so that parsing there cannot fail: 0 to 65535 pass,
        // "-1" and "70000" do not.
        if (new[] { "http", "realtime", "presence" }.Any(port => given.TryGetValue(port, out var told) && !ushort.TryParse(told, out _))) return Explain();
        if (!IPAddress.TryParse(given.GetValueOrDefault("address", "127.0.0.1"), out var address)) return Explain();
        // No owner's key at all is allowed, for null does not match the pattern; one that is too
        // short stops the start.
        if (OwnerKey is { Length: < BackendSettings.ShortestOwnerKey }) return Explain();
        try
        {
            // Settings stands inside the try as well, because finding the folder and the server's
            // key can touch the disk.
            await Serve(Settings(given, address));
            return 0;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or SocketException or Microsoft.Data.Sqlite.SqliteException)
        {
            Console.Error.WriteLine($"It cannot open: {error.Message}");
            return 2;
        }
    }

    /// <summary>It stands in no command line, where others on the machine could read it.</summary>
    private static string? OwnerKey => Environment.GetEnvironmentVariable("QUORVALE_OWNER_KEY") is { Length: > 0 } key ? key : null;

    private static BackendSettings Settings(Dictionary<string, string> given, IPAddress address)
    {
        // Without Create the system answers with an empty text where the folder does not exist
        // yet, and the path would become a relative one.
        var home = Path.Combine(Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.Create),
            "Quorvale", "backend");
        var folder = given.GetValueOrDefault("data", home);
        // The server's key is taken from the switch first, then from the variable, and only then
        // from the data folder. The two plain switches count by being there, whatever their value.
        return new BackendSettings
        {
            Address = address.ToString(),
            HttpPort = Port("http", ServerPlace.UsualHttp),
            RealtimePort = Port("realtime", ServerPlace.UsualRealtime),
            PresencePort = Port("presence", ServerPlace.UsualPresence),
            DataFolder = folder,
            ServerKey = given.GetValueOrDefault("key") ?? Environment.GetEnvironmentVariable("QUORVALE_SERVER_KEY") ?? ServerKey.In(folder),
            OwnerKey = OwnerKey,
            IsOpenToOthers = !Seal.IsHere(address),
            GivesAway = given.ContainsKey("give-away"),
            DeveloperTools = given.ContainsKey("developer"),
            PlayersMeetFrom = 4,
            CodeAsked = (team, code) => Pass(folder, team, code),
        };

        int Port(string name, int usual) => given.TryGetValue(name, out var port) ? ushort.Parse(port) : usual;
    }

    private static async Task Serve(BackendSettings settings)
    {
        // Disposed when Serve ends, so after the signal and after both registrations below are
        // gone.
        await using var backend = await LocalBackend.Start(settings);
        // Needs the running backend, since the ports and the seal in the invitation are read from
        // it and not from the settings.
        if (settings.IsOpenToOthers) Invite(settings, backend);
        Console.WriteLine($"Open on {settings.Address}: http {backend.HttpPort}, matches {backend.RealtimePort}, presence {backend.PresencePort}. Stop with Ctrl+C.");
        if (settings.OwnerKey != null) Console.WriteLine($"Your own page: http://127.0.0.1:{backend.HttpPort}{Routes.OwnersPage}");
        var stop = new TaskCompletionSource();
        using var interrupt = PosixSignalRegistration.Create(PosixSignal.SIGINT, End);
        using var end = PosixSignalRegistration.Create(PosixSignal.SIGTERM, End);
        await stop.Task;

        void End(PosixSignalContext signal)
        {
            // Keeps the system from ending the process at once; otherwise Serve would never get
            // past its wait to dispose the backend.
            signal.Cancel = true;
            // A second Ctrl+C finds the task already finished. Here SetResult would throw,
            // TrySetResult does nothing.
            stop.TrySetResult();
        }
    }

    private static int Explain()
    {
        Console.Error.WriteLine(Help);
        return 1;
    }

    /// <summary>The whole line for friends stands in a file: a key is not for everybody who looks at the screen.</summary>
    private static void Invite(BackendSettings settings, LocalBackend backend)
    {
        var file = Path.Combine(settings.DataFolder!, "invitation.txt");
        // An address that stands for all of the machine's own cannot be dialled by friends, so the
        // first IPv4 address that is no loopback takes its place, or the word HOST where there is
        // none.
        var place = new ServerPlace(settings.Address is "0.0.0.0" or "::" ? HostName() : settings.Address, backend.HttpPort,
            backend.RealtimePort, backend.PresencePort);
        OwnersFile.Write(file, System.Text.Encoding.UTF8.GetBytes($"./play --server {place} --key {Seal.Join(settings.ServerKey, backend.Seal)}\n"));
        Console.WriteLine($"What friends must type stands in {file}");
    }

    /// <summary>A number opens a team, so it stands in a file as well. It is worth nothing once its time is over.</summary>
    private static void Pass(string folder, string team, string code)
    {
        var file = Path.Combine(folder, "codes.txt");
        // The newest line goes on top of at most 20 older ones, so the file holds no more than 21.
        // The old lines are read to the end while the text is joined, before the write begins.
        var before = File.Exists(file) ? File.ReadLines(file).Take(20) : [];
        OwnersFile.Write(file, System.Text.Encoding.UTF8.GetBytes(string.Join('\n',
        [
            $"{code} opens {team} once, until {DateTime.Now.AddMinutes(LoginCodes.Minutes):HH:mm}. Pass it on only if you know who asks: it is typed as the password.",
            .. before,
        ])));
        Console.WriteLine($"{team} has lost the password. What to do about it stands in {file}");
    }

    /// <summary>Under this others in the same net reach the machine.</summary>
    private static string HostName() => Dns.GetHostAddresses(Dns.GetHostName(), AddressFamily.InterNetwork)
        .FirstOrDefault(static own => !IPAddress.IsLoopback(own))?.ToString() ?? "HOST";
}
