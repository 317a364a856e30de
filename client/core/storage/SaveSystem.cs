using System.Text.Json;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>One thing in a file of its own, by a name. What is no such thing, or can't be read, is not there.</summary>
public static class SaveSystem
{
    private static readonly JsonSerializerOptions Fields = new() { IncludeFields = true };

    /// <summary>The kind stands beside the thing, so that nobody takes it for another.</summary>
    private sealed record Saved(string Kind, JsonElement Thing);

    public static string GetSavePath(string name) => FileReader.GetPersistentPath(name + ".sav");
    public static bool DoesSaveExist(string name) => File.Exists(GetSavePath(name));

    public static bool Save<T>(T thing, string name)
    {
        try { FileWriter.WriteToFile(GetSavePath(name), JsonSerializer.SerializeToUtf8Bytes(new Saved(typeof(T).FullName!, JsonSerializer.SerializeToElement(thing, Fields)))); }
        catch (Exception error) when (error is NotSupportedException or IOException or UnauthorizedAccessException)
        {
            Log.Error($"{name} cannot be saved: {error.Message}");
            return false;
        }
        return true;
    }

    public static T? Load<T>(string name)
    {
        if (FileReader.ReadAllBytes(GetSavePath(name)) is not { } bytes) return default;
        try { return JsonSerializer.Deserialize<Saved>(bytes) is { } saved && saved.Kind == typeof(T).FullName ? saved.Thing.Deserialize<T>(Fields) : default; }
        catch (JsonException) { return default; }
    }

    public static void Delete(string name)
    {
        try { File.Delete(GetSavePath(name)); }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException) { Log.Info($"{name} stays: {error.Message}"); }
    }
}
