/*
 * Measures what the backend costs when it shares a process with its caller: time and memory to
 * start, then profiles served per second. Measure starts it on a scratch folder, logs in one
 * device, and lets the local function Ask send requests over all connections at once. Because
 * client and server share the process, every processor figure includes both.
 */
using System.Diagnostics;
using System.Net.Http.Headers;
using System.Text;
using Api;
using Quorvale.Backend;
using Quorvale.Engine;

namespace Quorvale.Bench;

/// <summary>Starts the backend inside this process, as the game does, and asks it for profiles over real connections.</summary>
internal static class BackendSpeed
{
    /// <summary>
    /// Both the number of request loops and the client's limit of connections, so no loop waits for
    /// another's connection.
    /// </summary>
    private const int Connections = 16;
    private static readonly TimeSpan Length = TimeSpan.FromSeconds(5);

    public static async Task Measure()
    {
        // A game has the schema's messages loaded before it starts its backend.
        _ = Json.Write(new User());
        // Memory, processor time and clock are read before the start, as the printed figures are
        // differences from them.
        var process = Process.GetCurrentProcess();
        var memory = Memory(process);
        var cpu = process.TotalProcessorTime;
        var watch = Stopwatch.StartNew();
        var folder = ScratchFolder.New("bench");
        await using var backend = await LocalBackend.Start(new BackendSettings { ServerKey = "benchkey", DataFolder = folder });
        process.Refresh();
        Console.WriteLine($"start: {watch.ElapsedMilliseconds} ms ({(process.TotalProcessorTime - cpu).TotalMilliseconds:0} ms of processor time)");

        using var http = new HttpClient(new SocketsHttpHandler { MaxConnectionsPerServer = Connections })
        {
            BaseAddress = new Uri($"http://127.0.0.1:{backend.HttpPort}"),
        };
        // Basic login takes the server key as the name and leaves the password empty; it must
        // match the ServerKey given above.
        http.DefaultRequestHeaders.Authorization = new AuthenticationHeaderValue("Basic", Convert.ToBase64String(Encoding.UTF8.GetBytes("benchkey:")));
        var login = await http.PostAsync(Routes.AuthenticateDevice.Path, new StringContent("""{"id":"bench","create":true}"""));
        var session = Json.Read<Session>(await login.Content.ReadAsStringAsync());
        // From here on the player's token replaces the server key in all requests.
        http.DefaultRequestHeaders.Authorization = new AuthenticationHeaderValue("Bearer", session.Token);
        var address = Routes.GetPlayerDetails.Address(null, false);
        Console.WriteLine($"memory: {Memory(process) - memory:0} MB more; a profile has {(await http.GetStringAsync(address)).Length} characters");

        // A first round whose result is dropped, so that compiling and filling caches don't count
        // in the measured one.
        await Ask(TimeSpan.FromSeconds(10));
        process.Refresh();
        cpu = process.TotalProcessorTime;
        var (count, seconds) = await Ask(Length);
        process.Refresh();
        // With 10,000 answers in 5 s and 4,000 ms of processor time it prints 2000 a second and
        // 0.400 ms each.
        Console.WriteLine($"profiles: {count / seconds:0} a second over {Connections} connections, {(process.TotalProcessorTime - cpu).TotalMilliseconds / count:0.000} ms of processor time each, load tool included");
        Directory.Delete(folder, true);

        async Task<(int, double)> Ask(TimeSpan length)
        {
            var clock = Stopwatch.StartNew();
            var counts = await Task.WhenAll(Enumerable.Range(0, Connections).Select(async _ =>
            {
                var done = 0;
                // Each loop sends its next request only after the last answer. A failed status
                // throws and ends the measurement.
                for (; clock.Elapsed < length; done++) (await http.GetAsync(address)).EnsureSuccessStatusCode();
                return done;
            }));
            // Requests under way when the time is up still finish and count, so the real elapsed
            // time is returned rather than the length asked for.
            return (counts.Sum(), clock.Elapsed.TotalSeconds);
        }
    }

    private static double Memory(Process process)
    {
        // Collects first, so that garbage not yet freed weighs less in the figure.
        GC.Collect();
        process.Refresh();
        return process.WorkingSet64 / 1048576.0;
    }
}
