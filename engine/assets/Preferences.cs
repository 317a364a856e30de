using System.Globalization;
using System.Text.Json;

namespace Quorvale.Engine;

/// <summary>
/// Small things that the game remembers on this machine: whole numbers, numbers and texts by name.
/// They are written at the end of a frame in which something changed, and lie outside the data folder.
/// </summary>
public sealed class Preferences : GameSystem, IDisposable
{
    private readonly Dictionary<string, string> values;
    private readonly string path;
    private bool changed;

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

    public static void Delete(string key) => Now.changed |= Now.values.Remove(key);

    /// <param name="but">Whose names stay.</param>
    public static void DeleteAll(Func<string, bool>? but = null)
    {
        foreach (var key in Now.values.Keys.Where(key => but?.Invoke(key) != true).ToArray()) Now.values.Remove(key);
        Now.changed = true;
    }

    /// <summary>Writes now what the end of the frame would write anyway.</summary>
    public static void Save() => Now.AfterUpdate();

    public override void AfterUpdate()
    {
        if (!changed) return;
        changed = false;
        try
        {
            Files.Write(path, JsonSerializer.SerializeToUtf8Bytes(values));
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException) { Log.Error($"The preferences cannot be written: {error.Message}"); }
    }

    public void Dispose() => AfterUpdate();

    private Dictionary<string, string> Read()
    {
        try
        {
            if (Files.ReadBytes(path) is { } bytes) return JsonSerializer.Deserialize<Dictionary<string, string>>(bytes) ?? [];
        }
        catch (Exception error) when (error is JsonException or IOException or UnauthorizedAccessException)
        {
            Log.Warn($"The preferences are broken and begin anew: {error.Message}");
        }
        return [];
    }
}
