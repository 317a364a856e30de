namespace Quorvale.Engine;

/// <summary>Where the game's own content lies: the folder "assets" beside the program or above it.</summary>
public static class AssetFolder
{
    public static string Root { get; } = Find();

    public static bool IsThere => Directory.Exists(Path("data"));

    /// <summary>The folder below the game's data where newer and later content lies, with the same folders in it. It goes before the game's own.</summary>
    public const string Fetched = "content";

    public static string Path(params ReadOnlySpan<string> parts) => System.IO.Path.Combine([Root, .. parts]);

    private static string Find()
    {
        for (var at = new DirectoryInfo(AppContext.BaseDirectory); at != null; at = at.Parent)
            if (Directory.Exists(System.IO.Path.Combine(at.FullName, "assets", "data"))) return System.IO.Path.Combine(at.FullName, "assets");
        return System.IO.Path.Combine(AppContext.BaseDirectory, "assets");
    }
}
