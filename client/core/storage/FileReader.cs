using Quorvale.Engine;

namespace Quorvale;

public static class FileReader
{
    /// <summary>A path in the game's data folder, whose folder exists afterwards.</summary>
    public static string GetPersistentPath(params ReadOnlySpan<string> parts) => Files.InData(parts);

    /// <summary>The whole file, or nothing when there is none.</summary>
    public static byte[]? ReadAllBytes(string path) => Files.ReadBytes(path);

    public static string? Read(string path) => Files.ReadText(path);

    /// <summary>A text that comes with the game: "CREDITS.md".</summary>
    public static string? GetTextAsset(string name) => Files.ReadText(AssetFolder.Path(name));

    /// <summary>What was written there as one thing; nothing where there is none, or another kind.</summary>
    public static T? GetObject<T>(string path) => ReadAllBytes(path) is { } bytes ? ExtraUtils.ByteArrayToObject<T>(bytes) : default;
}

/// <summary>Writes whole files: a crash at any moment leaves the old content or the new one.</summary>
public static class FileWriter
{
    public static void WriteToFile(string path, string text) => Files.Write(path, text);
    public static void WriteToFile(string path, ReadOnlySpan<byte> bytes) => Files.Write(path, bytes);

    public static void WriteObject<T>(string path, T thing)
    {
        if (ExtraUtils.ObjectToByteArray(thing) is { } bytes) WriteToFile(path, bytes);
    }
}
