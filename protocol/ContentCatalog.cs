using System.Text.Json;
using System.Text.Json.Serialization;

namespace Api;

/// <summary>The heavy content that a backend offers: its files by their paths below "assets", and the keys under which they are asked for.</summary>
/// <param name="Version">Changes whenever a file does.</param>
public sealed record ContentCatalog(string Version, Dictionary<string, ContentFile> Files, Dictionary<string, string[]> Keys)
{
    /// <summary>All content lies below this address; here its version.</summary>
    public const string Root = "/content/", VersionFile = "version", CatalogFile = "catalog.json";

    public string Write() => JsonSerializer.Serialize(this, CatalogShape.Default.ContentCatalog);

    /// <exception cref="JsonException">This is no catalog.</exception>
    public static ContentCatalog Read(string text) =>
        JsonSerializer.Deserialize(text, CatalogShape.Default.ContentCatalog) ?? throw new JsonException("The catalog is empty.");
}

/// <param name="Hash">SHA-256, in lower-case hexadecimal digits.</param>
public sealed record ContentFile(long Size, string Hash);

[JsonSourceGenerationOptions(RespectRequiredConstructorParameters = true, RespectNullableAnnotations = true)]
[JsonSerializable(typeof(ContentCatalog))]
internal sealed partial class CatalogShape : JsonSerializerContext;
