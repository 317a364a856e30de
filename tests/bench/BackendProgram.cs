/*
 * Runs the backend in a separate process and reports its ports, memory, processor time and error
 * output. The constructor starts the process, but Open must be awaited before the ports or the
 * address are used, as they are read from the first line that the program prints. Kill ends it at
 * once, and Dispose does the same before it lets go of the handle.
 */
using System.Diagnostics;
using System.Text.RegularExpressions;

namespace Quorvale.Bench;

/// <summary>The backend as a program of its own, which can be killed at any moment.</summary>
internal sealed class BackendProgram : IDisposable
{
    public const string Key = "benchkey", OwnerKey = "the owner of this bench";

    private readonly Process process;

    /// <param name="folder">Where it keeps its players.</param>
    public BackendProgram(string folder) => process = Process.Start(new ProcessStartInfo("dotnet",
        [Path.Combine(AppContext.BaseDirectory, "Quorvale.Backend.dll"), "--http", "0", "--realtime", "0", "--presence", "0",
            "--data", folder, "--key", Key, "--developer"])
        { RedirectStandardOutput = true, RedirectStandardError = true, Environment = { ["QUORVALE_OWNER_KEY"] = OwnerKey } })!;

    /// <summary>
    /// All three ports are 0 until Open has read them.
    /// </summary>
    public int HttpPort { get; private set; }
    public int RealtimePort { get; private set; }
    public int PresencePort { get; private set; }
    public string Address => $"http://127.0.0.1:{HttpPort}";

    /// <summary>What it has complained of.</summary>
    public List<string> Errors { get; } = [];

    public double Megabytes
    {
        get
        {
            // A Process keeps the figures it has read once; without Refresh an old value would
            // come back.
            process.Refresh();
            return process.WorkingSet64 / 1048576.0;
        }
    }

    public TimeSpan Work
    {
        get
        {
            process.Refresh();
            return process.TotalProcessorTime;
        }
    }

    /// <summary>Until it answers on all three ports.</summary>
    public async Task<BackendProgram> Open()
    {
        // The handler runs on another thread, hence the lock on the list. A null line only marks
        // the end of the stream.
        process.ErrorDataReceived += (_, line) => { if (line.Data != null) lock (Errors) Errors.Add(line.Data); };
        process.BeginErrorReadLine();
        // Null means that the output was closed before a line came, so the program has ended or
        // given up.
        var news = await process.StandardOutput.ReadLineAsync() ?? throw new IOException($"The backend does not start: {string.Join('\n', Errors)}");
        // Ports are taken by their place in the line, not by name: "http 5001, matches 5002,
        // presence 5003" gives them in that order, and another order would mix them up.
        int[] ports = [.. Regex.Matches(news, @"(?:http|matches|presence) (\d+)").Select(static match => int.Parse(match.Groups[1].Value))];
        (HttpPort, RealtimePort, PresencePort) = (ports[0], ports[1], ports[2]);
        return this;
    }

    public void Kill()
    {
        // Killing twice does no harm, which Dispose relies on. The wait makes sure that the
        // process is gone on return.
        if (!process.HasExited) process.Kill();
        process.WaitForExit();
    }

    public void Dispose()
    {
        Kill();
        process.Dispose();
    }
}
