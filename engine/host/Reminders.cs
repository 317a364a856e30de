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
internal sealed class Reminders(string owner)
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

    /// <summary>A timer that says it over the bus on which programs talk, as <see cref="Desktop"/> does.</summary>
    internal static IEnumerable<string> Order(Reminder reminder, string unit) =>
    [
        "--user", "--quiet", "--collect", "--unit=" + unit, "--on-calendar=" + reminder.Time.UtcDateTime.ToString("yyyy-MM-dd HH:mm:ss 'UTC'", CultureInfo.InvariantCulture),
        "busctl", "--user", "call", "org.freedesktop.Notifications", "/org/freedesktop/Notifications", "org.freedesktop.Notifications", "Notify", "susssasa{sv}i",
        "Quorvale", "0", "applications-games", Plain(reminder.Title), Plain(reminder.Text), "0", "0", "--", "-1",
    ];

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
public readonly record struct Reminder(string Title, string Text, DateTimeOffset Time);
