using System.Globalization;
using System.Text.Json;

namespace Quorvale.Engine;

/// <summary>
/// Small things that the game remembers on this machine: whole numbers, numbers and texts by name.
/// They are written after a frame in which something changed, beside the game, which never waits for the disk. They lie outside the data folder.
/// </summary>
public sealed class Preferences : GameSystem, IDisposable
{
    private readonly Dictionary<string, string> values;
    private readonly string path;
    private bool changed;
    private Task<string?> writing = Task.FromResult<string?>(null);
    private Task copying = Task.CompletedTask;

    public Preferences()
    {
        path = Files.BesideData("preferences.json");
        values = Read();
    }

    private static Preferences Now => Game.Service<Preferences>();

    public static bool Has(string key) => Now.values.ContainsKey(key);

    public static string GetText(string key, string otherwise = "") => Now.values.GetValueOrDefault(key, otherwise);

    public static int GetInt(string key, int otherwise = 0) =>
        Now.values.TryGetValue(key, out var text) && int.TryParse(text, CultureInfo.InvariantCulture, out var value) ? value : otherwise;

    public static float GetFloat(string key, float otherwise = 0) =>
        Now.values.TryGetValue(key, out var text) && float.TryParse(text, CultureInfo.InvariantCulture, out var value) ? value : otherwise;

    public static void Set(string key, string value)
    {
        var now = Now;
        if (now.values.TryGetValue(key, out var old) && old == value) return;
        now.values[key] = value;
        now.changed = true;
    }

    public static void Set(string key, int value) => Set(key, value.ToString(CultureInfo.InvariantCulture));
    public static void Set(string key, float value) => Set(key, value.ToString(CultureInfo.InvariantCulture));

    /// <summary>Whether one of the preferences that begin so says this.</summary>
    public static bool AnySays(string beginning, string value) =>
        Now.values.Any(each => each.Value == value && each.Key.StartsWith(beginning, StringComparison.Ordinal));

    public static IReadOnlyDictionary<string, string> All => Now.values;

    public static void Delete(string key) => Now.changed |= Now.values.Remove(key);

    /// <param name="but">Whose names stay.</param>
    public static void DeleteAll(Func<string, bool>? but = null)
    {
        foreach (var key in Now.values.Keys.Where(key => but?.Invoke(key) != true).ToArray()) Now.values.Remove(key);
        Now.changed = true;
    }

    /// <summary>Returns when all is on the disk: for what must outlive a crash in the next moment.</summary>
    public static void Save() => Now.Dispose();

    public override void AfterUpdate()
    {
        if (!writing.IsCompleted || (!changed && writing.Result == null)) return;
        Tell();
        if (!changed) return;
        changed = false;
        writing = Begin(JsonSerializer.SerializeToUtf8Bytes(values));
    }

    public void Dispose()
    {
        copying.Wait();
        writing.Wait();
        AfterUpdate();
        writing.Wait();
        Tell();
    }

    /// <summary>What has gone wrong at the last writing is said once, by the game's own thread.</summary>
    private void Tell()
    {
        if (writing.Result is { } fault) Log.Error($"The preferences cannot be written: {fault}");
        writing = Task.FromResult<string?>(null);
    }

    private Task<string?> Begin(byte[] content) => Task.Run(() => Write(content));

    private string? Write(byte[] content)
    {
        try
        {
            Files.Write(path, content);
            return null;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException) { return error.Message; }
    }

    /// <summary>A file that a bad disk has spoilt gives way to the copy that the last good start has made.</summary>
    private Dictionary<string, string> Read()
    {
        if (!File.Exists(path)) return [];
        var copy = path + ".copy";
        foreach (var file in new[] { path, copy })
            try
            {
                if (Files.ReadBytes(file) is not { } bytes) continue;
                // A hand may have been in there: nothing is no text.
                var known = JsonSerializer.Deserialize<Dictionary<string, string?>>(bytes)?.Where(static each => each.Value != null)
                    .ToDictionary(static each => each.Key, static each => each.Value!) ?? [];
                if (file == path) copying = Task.Run(() => Keep(copy, bytes));
                return known;
            }
            catch (Exception error) when (error is JsonException or IOException or UnauthorizedAccessException)
            {
                Log.Warn($"{Path.GetFileName(file)} is broken: {error.Message}");
            }
        return [];
    }

    private static void Keep(string copy, byte[] content)
    {
        try { Files.Write(copy, content); }
        // The next start will make one.
        catch (Exception error) when (error is IOException or UnauthorizedAccessException) { }
    }
}
