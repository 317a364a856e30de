namespace Quorvale.Engine;

/// <summary>Files that are written whole or not at all: whoever reads them finds the old content or the new one, never a part.</summary>
public static class Files
{
    private const string Unfinished = ".new";

    /// <summary>The path of a file in the game's data folder, which exists afterwards.</summary>
    public static string InData(params ReadOnlySpan<string> parts) => WithFolder(Path.Combine([Game.Current.Host.DataFolder, .. parts]));

    /// <summary>The path of a file that outlives the data folder: preferences, the name of this device.</summary>
    public static string BesideData(string name) => WithFolder(Path.Combine(Path.GetDirectoryName(Path.GetFullPath(Game.Current.Host.DataFolder))!, name));

    private static string WithFolder(string path)
    {
        try { Directory.CreateDirectory(Path.GetDirectoryName(path)!); }
        // A disk that takes nothing: whoever writes there hears of it, and whoever only asks where goes on.
        catch (Exception error) when (error is IOException or UnauthorizedAccessException) { }
        return path;
    }

    /// <param name="waitsForDisk">It outlives a power cut. What can be had again need not, and nobody waits for it.</param>
    public static void Write(string path, ReadOnlySpan<byte> content, bool waitsForDisk = true)
    {
        var aside = path + Unfinished;
        try
        {
            using (var file = new FileStream(aside, FileMode.Create, FileAccess.Write, FileShare.None, 0))
            {
                file.Write(content);
                file.Flush(waitsForDisk);
            }
            File.Move(aside, path, overwrite: true);
        }
        catch
        {
            // A full disk needs the room.
            File.Delete(aside);
            throw;
        }
    }

    public static void Write(string path, string text) => Write(path, System.Text.Encoding.UTF8.GetBytes(text));

    /// <summary>The whole file, or nothing when there is none.</summary>
    public static byte[]? ReadBytes(string path) => File.Exists(path) ? File.ReadAllBytes(path) : null;

    public static string? ReadText(string path) => File.Exists(path) ? File.ReadAllText(path) : null;

    /// <summary>Empties the data folder. Preferences and the device's name lie outside and stay.</summary>
    public static void ClearData()
    {
        var folder = new DirectoryInfo(Game.Current.Host.DataFolder);
        if (!folder.Exists) return;
        foreach (var file in folder.GetFiles()) file.Delete();
        foreach (var below in folder.GetDirectories()) below.Delete(recursive: true);
    }
}
