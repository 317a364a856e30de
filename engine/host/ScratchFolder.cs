namespace Quorvale.Engine;

/// <summary>
/// Folders for what nobody needs tomorrow: tests, scenes, measurements. They lie in one folder of this program, which goes
/// when it ends; what a killed program left behind goes when the next one begins.
/// </summary>
public static class ScratchFolder
{
    private const string Prefix = "quorvale-run-";

    private static readonly Lazy<string> Own = new(Make);
    private static int count;

    public static string New(string name = "game") =>
        Directory.CreateDirectory(Path.Combine(Own.Value, $"{name}-{Interlocked.Increment(ref count)}")).FullName;

    private static string Make()
    {
        foreach (var left in Directory.EnumerateDirectories(Path.GetTempPath(), Prefix + "*"))
            if (!int.TryParse(Path.GetFileName(left)[Prefix.Length..], out var owner) || !Runs(owner)) Remove(left);
        var folder = Directory.CreateDirectory(Path.Combine(Path.GetTempPath(), Prefix + Environment.ProcessId)).FullName;
        // A busy disk keeps nobody waiting: what is left goes when the next program begins.
        AppDomain.CurrentDomain.ProcessExit += (_, _) => Task.Run(() => Remove(folder)).Wait(TimeSpan.FromSeconds(5));
        return folder;
    }

    private static bool Runs(int id)
    {
        try
        {
            using var program = System.Diagnostics.Process.GetProcessById(id);
            return !program.HasExited;
        }
        catch (ArgumentException)
        {
            return false;
        }
    }

    private static void Remove(string folder)
    {
        try
        {
            Directory.Delete(folder, recursive: true);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // Somebody still writes there. The next program tries again.
        }
    }
}
