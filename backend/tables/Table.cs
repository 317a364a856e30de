using System.Text.Json;
using System.Text.Json.Serialization;
using Google.Protobuf;

namespace Quorvale.Backend.Tables;

/// <summary>A table that cannot be used. The message names its file and the field.</summary>
public sealed class TableException(string file, string text) : Exception($"{file}: {text}");

/// <summary>Reads the JSON tables that are built into the program, as records of our own or as messages of the schema.</summary>
internal static class Table
{
    private static readonly JsonDocumentOptions WithComments = new() { CommentHandling = JsonCommentHandling.Skip };

    public static T Read<T>(string file)
    {
        try
        {
            using var stream = Open(file);
            return (T)JsonSerializer.Deserialize(stream, typeof(T), TableShapes.Default)!;
        }
        catch (JsonException error)
        {
            throw new TableException(file, $"{error.Path}: {error.Message}");
        }
    }

    /// <summary>A message, written as it travels; fields go by their names in the schema.</summary>
    public static T Message<T>(string file) where T : IMessage<T>, new() => Message<T>(Json(file), file, "");

    public static List<T> Messages<T>(string file) where T : IMessage<T>, new() =>
        [.. Json(file).EnumerateArray().Select((item, i) => Message<T>(item, file, $"[{i}]"))];

    public static T Message<T>(JsonElement json, string file, string where) where T : IMessage<T>, new()
    {
        try
        {
            return JsonParser.Default.Parse<T>(json.GetRawText());
        }
        catch (Exception error) when (error is InvalidProtocolBufferException or InvalidOperationException or FormatException)
        {
            throw new TableException(file, $"{where}: {error.Message}");
        }
    }

    /// <summary>Messages that share most of their fields: each starts as the template.</summary>
    public static List<T> Messages<T>(JsonElement template, IEnumerable<JsonElement> items, string file) where T : IMessage<T>, new()
    {
        var common = Message<T>(template, file, "template");
        return [.. items.Select((item, i) =>
        {
            var made = new T();
            made.MergeFrom(common);
            made.MergeFrom(Message<T>(item, file, $"items[{i}]"));
            return made;
        })];
    }

    public static JsonElement Json(string file)
    {
        using var stream = Open(file);
        using var document = JsonDocument.Parse(stream, WithComments);
        return document.RootElement.Clone();
    }

    /// <summary>The message that lies between two others, field by field: 0 is the first, 1 the last.</summary>
    public static T Between<T>(T first, T last, double part) where T : IMessage<T>, new()
    {
        var made = new T();
        foreach (var field in made.Descriptor.Fields.InDeclarationOrder())
        {
            object? value = (field.Accessor.GetValue(first), field.Accessor.GetValue(last)) switch
            {
                (float a, float b) => (float)(a + (b - a) * part),
                (int a, int b) => (int)Math.Round(a + (b - a) * part),
                _ => null,
            };
            if (value != null) field.Accessor.SetValue(made, value);
        }
        return made;
    }

    private static Stream Open(string file) =>
        typeof(Table).Assembly.GetManifestResourceStream(file) ?? throw new TableException(file, "is missing");
}
