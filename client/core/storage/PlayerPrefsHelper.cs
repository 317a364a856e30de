/*
 * Stores collections and records as JSON text in preferences and turns them back into objects. The
 * list and dictionary methods wrap their data in small private classes and go through Save, which
 * calls Keep and then Preferences.Save; Keep alone only sets the value. Loading goes through Read,
 * whose null for absent or broken text becomes an empty collection in the Load methods. Message
 * reads protobuf messages from text the caller already holds.
 */
using System.Collections;
using System.Text.Json;
using Google.Protobuf;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Lists, dictionaries and records kept in one preference each. What nobody can read any more reads as empty.</summary>
public static class PlayerPrefsHelper
{
    /// <summary>
    /// The wrappers below have fields and no properties, which the serializer skips by default:
    /// without this option they would be written as {}.
    /// </summary>
    private static readonly JsonSerializerOptions Fields = new() { IncludeFields = true };

    public static void SaveStringList(IEnumerable<string> list, string key) => Save(key, new StringListWrapper { list = [.. list] });

    public static List<string> LoadStringList(string key) => Read<StringListWrapper>(key)?.list ?? [];

    public static void SaveDictionary(Dictionary<string, int> dictionary, string key) =>
        Save(key, new DictionaryWrapper { items = [.. dictionary.Select(static pair => new KeyValue { key = pair.Key, value = pair.Value })] });

    public static Dictionary<string, int> LoadDictionary(string key)
    {
        var dictionary = new Dictionary<string, int>();
        // A key that occurs twice keeps its last value, where Add would throw.
        foreach (var item in Read<DictionaryWrapper>(key)?.items ?? []) dictionary[item.key] = item.value;
        return dictionary;
    }

    /// <summary>
    /// The pair is flattened into two named numbers: "a" with (3, 7) is kept as key "a", value1 3,
    /// value2 7, and LoadDictionary2Int puts it together in the same order.
    /// </summary>
    public static void SaveDictionary2Int(Dictionary<string, (int, int)> dictionary, string key) => Save(key, new Dictionary2IntWrapper
    {
        items = [.. dictionary.Select(static pair => new KeyValue2Int { key = pair.Key, value1 = pair.Value.Item1, value2 = pair.Value.Item2 })],
    });

    public static Dictionary<string, (int, int)> LoadDictionary2Int(string key)
    {
        var dictionary = new Dictionary<string, (int, int)>();
        foreach (var item in Read<Dictionary2IntWrapper>(key)?.items ?? []) dictionary[item.key] = (item.value1, item.value2);
        return dictionary;
    }

    /// <summary>It is on the disk a moment later.</summary>
    public static void Keep<T>(string key, T value) => Preferences.Set(key, JsonSerializer.Serialize(value, Fields));

    public static T? Read<T>(string key) where T : class
    {
        if (Preferences.GetText(key) == "") return null;
        try
        {
            var kept = JsonSerializer.Deserialize<T>(Preferences.GetText(key), Fields);
            // A JSON list such as ["a", null] parses without complaint, so the null is looked for
            // here and thrown into the catch below: the whole list then reads as null, and callers
            // meet no empty places in it.
            return kept is IEnumerable list && list.Cast<object?>().Contains(null) ? throw new JsonException("Something is missing in the list.") : kept;
        }
        catch (JsonException error)
        {
            Log.Warn($"The preference {key} is broken and reads as empty: {error.Message}");
            return null;
        }
    }

    /// <summary>A message that lies in a preference as text. An older version may have written it, or a bad disk: then it is nothing.</summary>
    public static T? Message<T>(string? text) where T : class, IMessage, new()
    {
        if (string.IsNullOrEmpty(text)) return null;
        try
        {
            return Api.Json.Read<T>(text);
        }
        // Whatever a message's text can suffer from.
        catch (IOException error)
        {
            // Protobuf's exceptions for malformed JSON and invalid messages derive from
            // IOException, so this catch covers them without naming each.
            Log.Warn($"A kept {typeof(T).Name} is broken and reads as nothing: {error.Message}");
            return null;
        }
    }

    private static void Save<T>(string key, T value)
    {
        Keep(key, value);
        Preferences.Save();
    }

    // The names of these fields are the stored names.
    private sealed class StringListWrapper { public List<string>? list; }
    private sealed class DictionaryWrapper { public List<KeyValue>? items; }
    private sealed class KeyValue { public string key = ""; public int value; }
    private sealed class Dictionary2IntWrapper { public List<KeyValue2Int>? items; }
    private sealed class KeyValue2Int { public string key = ""; public int value1, value2; }
}
