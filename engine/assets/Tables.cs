using System.Numerics;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Quorvale.Engine;

/// <summary>
/// The game's data tables: assets/data/NAME.json as a record. Names are written as in C# or beginning small; every member of the
/// record without a default must be there, and no other. F5 reads all tables anew, so ask for the table where you use it:
/// <c>private static BallRules Rules => Tables.Get&lt;BallRules&gt;("ball");</c>
/// </summary>
public sealed class Tables : GameSystem
{
    private static readonly JsonSerializerOptions Rules = new()
    {
        PropertyNameCaseInsensitive = true,
        ReadCommentHandling = JsonCommentHandling.Skip,
        AllowTrailingCommas = true,
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
        RespectNullableAnnotations = true,
        RespectRequiredConstructorParameters = true,
        Converters = { new JsonStringEnumConverter(), new Vector2Converter(), new Vector3Converter() },
    };

    private readonly Dictionary<string, object> tables = [];
    private readonly Dictionary<string, Task<object>> coming = [];

    /// <summary>Comes after the tables were read anew, for what was built from them.</summary>
    public event Action? Reloaded;

    public static Tables Instance => Game.Service<Tables>();

    /// <exception cref="InvalidDataException">The table is missing or wrong; the message names file and field.</exception>
    public static T Get<T>(string name) where T : class
    {
        var (tables, coming) = (Instance.tables, Instance.coming);
        if (tables.TryGetValue(name, out var known)) return (T)known;
        var table = coming.Remove(name, out var read) ? (T)read.GetAwaiter().GetResult() : Read<T>(PathOf(name));
        tables.Add(name, table);
        return table;
    }

    /// <summary>Somebody will soon ask for it: it is read beside the game.</summary>
    public void Prepare(string name, Type type)
    {
        if (!tables.ContainsKey(name) && !coming.ContainsKey(name)) coming.Add(name, Task.Run(() => Read(PathOf(name), type)));
    }

    /// <summary>Lets the machine learn on any thread how such a table is read. The first time takes a hundred times as long as all others.</summary>
    public static void Learn(string name, Type type) => _ = Read(PathOf(name), type);

    /// <summary>
    /// The first table that is cut off or torn, and why; nothing where all are whole. It is asked before there is
    /// a game, so that nobody gets half of one.
    /// </summary>
    public static string? FindDamage()
    {
        var whole = new JsonReaderOptions { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };
        foreach (var path in Directory.GetFiles(AssetFolder.Path("data"), "*.json").Append(AssetFolder.Path("theme.json")))
            try
            {
                ReadOnlySpan<byte> text = File.ReadAllBytes(path), mark = [0xEF, 0xBB, 0xBF];
                var reader = new Utf8JsonReader(text.StartsWith(mark) ? text[mark.Length..] : text, whole);
                while (reader.Read()) { }
            }
            catch (Exception error) when (error is JsonException or IOException or UnauthorizedAccessException)
            {
                return $"{Path.GetFileName(path)}: {error.Message}";
            }
        return null;
    }

    /// <summary>Reads a file by the rules of all tables.</summary>
    public static T Read<T>(string path) where T : class => (T)Read(path, typeof(T));

    public override void Input()
    {
        if (Game.Current.Host.KeysPressed.Contains(Key.F5)) Reload();
    }

    /// <summary>Reads all tables anew. One that is broken now is reported, and its old values stay.</summary>
    public void Reload()
    {
        foreach (var (name, old) in tables.ToArray())
        {
            try { tables[name] = Read(PathOf(name), old.GetType()); }
            catch (InvalidDataException error) { Log.Error(error.Message); }
        }
        Log.Info("Tables were read anew.");
        Reloaded?.Invoke();
    }

    private static string PathOf(string name) => AssetFolder.Path("data", name + ".json");

    private static object Read(string path, Type type)
    {
        var file = Path.GetFileName(path);
        try
        {
            using var stream = File.OpenRead(path);
            var table = JsonSerializer.Deserialize(stream, type, Rules) ?? throw new InvalidDataException($"{file} is empty.");
            if (table is ICheckedTable { Fault: { } fault }) throw new InvalidDataException($"{file}: {fault}");
            return table;
        }
        catch (JsonException error)
        {
            throw new InvalidDataException($"{file}, line {error.LineNumber + 1}, {error.Path}: {error.Message}", error);
        }
        catch (IOException error) { throw new InvalidDataException($"{file} cannot be read: {error.Message}", error); }
    }

    private sealed class Vector2Converter : JsonConverter<Vector2>
    {
        public override Vector2 Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
        {
            Span<float> parts = stackalloc float[2];
            ReadNumbers(ref reader, parts);
            return new Vector2(parts);
        }

        public override void Write(Utf8JsonWriter writer, Vector2 value, JsonSerializerOptions options) => WriteNumbers(writer, [value.X, value.Y]);
    }

    private sealed class Vector3Converter : JsonConverter<Vector3>
    {
        public override Vector3 Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
        {
            Span<float> parts = stackalloc float[3];
            ReadNumbers(ref reader, parts);
            return new Vector3(parts);
        }

        public override void Write(Utf8JsonWriter writer, Vector3 value, JsonSerializerOptions options) => WriteNumbers(writer, [value.X, value.Y, value.Z]);
    }

    private static void ReadNumbers(ref Utf8JsonReader reader, scoped Span<float> parts)
    {
        if (reader.TokenType != JsonTokenType.StartArray) throw new JsonException($"a list of {parts.Length} numbers is expected.");
        foreach (ref var part in parts)
            part = reader.Read() && reader.TokenType == JsonTokenType.Number ? reader.GetSingle()
                : throw new JsonException($"{parts.Length} numbers are expected.");
        if (!reader.Read() || reader.TokenType != JsonTokenType.EndArray) throw new JsonException($"no more than {parts.Length} numbers are expected.");
    }

    private static void WriteNumbers(Utf8JsonWriter writer, ReadOnlySpan<float> parts)
    {
        writer.WriteStartArray();
        foreach (var part in parts) writer.WriteNumberValue(part);
        writer.WriteEndArray();
    }
}

/// <summary>A table that knows more about right and wrong than the types of its fields.</summary>
public interface ICheckedTable
{
    /// <summary>What is wrong, naming the field; nothing when all is well.</summary>
    string? Fault { get; }
}
