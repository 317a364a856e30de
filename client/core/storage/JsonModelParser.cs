using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;

namespace Quorvale;

/// <summary>Records as JSON for others: what is absent is left out.</summary>
public static class JsonModelParser
{
    private static readonly JsonSerializerOptions Compact = new() { IncludeFields = true, DefaultIgnoreCondition = JsonIgnoreCondition.WhenWritingNull };
    private static readonly JsonSerializerOptions Indented = new(Compact) { WriteIndented = true };

    /// <param name="formatting">1 writes it on many lines.</param>
    public static string ConvertModelToJson<T>(T model, int formatting = 0) => JsonSerializer.Serialize(model, formatting == 1 ? Indented : Compact);

    public static T? ParseJsonToModel<T>(string json) => JsonSerializer.Deserialize<T>(json, Compact);
    public static T? ParseObjectToModel<T>(JsonNode json) => json.Deserialize<T>(Compact);
}
