using System.ComponentModel;
using System.Diagnostics;
using System.Globalization;
using System.Security.Cryptography;
using System.Text;

namespace Quorvale.Engine;

/// <summary>
/// Notices for the time when no game runs. On Linux the desktop's own timers keep them, until it shuts down; where there are none, nothing happens.
/// </summary>
/// <param name="owner">Whose notices these are: games of other players leave them alone.</param>
/// <param name="comeback">With which words the program is started for him.</param>
internal sealed class Reminders(string owner, IEnumerable<string> comeback)
{
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(2);

    private readonly string unit = "quorvale-" + Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(owner)))[..8];
    private Task last = Task.CompletedTask;

    /// <summary>These take the place of all that were left before.</summary>
    public void Leave(IReadOnlyList<Reminder> reminders)
    {
        if (!OperatingSystem.IsLinux()) return;
        // One after the other: a game that begins anew leaves some, and takes them back at once.
        last = last.ContinueWith(_ =>
        {
            if (!Run("systemctl", "--user", "--quiet", "stop", unit + "-*.timer")) return;
            for (var i = 0; i < reminders.Count; i++) Run("systemd-run", [.. Order(reminders[i], $"{unit}-{i}")]);
        }, TaskScheduler.Default);
    }

    /// <summary>Before the program ends.</summary>
    public void Finish() => last.Wait(Patience);

    /// <summary>A timer that starts the game's own program: it shows the notice, and lets whoever clicks it play.</summary>
    private IEnumerable<string> Order(Reminder reminder, string unit) =>
    [
        "--user", "--quiet", "--collect", "--unit=" + unit,
        "--on-calendar=" + reminder.Time.UtcDateTime.ToString("yyyy-MM-dd HH:mm:ss 'UTC'", CultureInfo.InvariantCulture),
        .. Surroundings.Where(static name => Environment.GetEnvironmentVariable(name) != null)
            .Select(static name => $"--setenv={name}={Environment.GetEnvironmentVariable(name)}"),
        .. Program,
        .. comeback.Append("--remind").Append(reminder.Title).Append("--saying").Append(reminder.Text).Append("--about").Append(reminder.Data).Select(Plain),
    ];

    /// <summary>By which a program finds the player's screen, and what it runs on.</summary>
    private static readonly string[] Surroundings = ["DISPLAY", "WAYLAND_DISPLAY", "XAUTHORITY", "DOTNET_ROOT"];

    private static string[] Program => Path.GetFileNameWithoutExtension(Environment.ProcessPath) == "dotnet"
        ? [Environment.ProcessPath!, Path.GetFullPath(Environment.GetCommandLineArgs()[0])] : [Environment.ProcessPath!];

    /// <summary>Whoever runs it later looks for variables in it.</summary>
    private static string Plain(string text) => text.Replace("$", "$$");

    private static bool Run(string program, params string[] words)
    {
        try
        {
            using var running = Process.Start(new ProcessStartInfo(program, words) { RedirectStandardError = true, RedirectStandardOutput = true })!;
            return running.WaitForExit(Patience) && running.ExitCode == 0;
        }
        catch (Exception error) when (error is Win32Exception or InvalidOperationException) { return false; }
    }
}

/// <summary>What a desktop says at a time when no game runs.</summary>
/// <param name="Data">Comes back to the game that it opens.</param>
public readonly record struct Reminder(string Title, string Text, DateTimeOffset Time, string Data);
