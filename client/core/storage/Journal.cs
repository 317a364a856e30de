using System.Security.Cryptography;
using System.Text;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Lines that are added one by one, enciphered, and thrown away together. Whoever kills the game loses at most the last one.</summary>
public sealed class Journal(string name)
{
    private const int IvBytes = 16;

    private readonly string path = Files.InData(name);

    /// <summary>The disk was full: half a line may stand at the end, and must not take the next one with it.</summary>
    private bool isTorn;

    /// <summary>Lines in the file, whether somebody still needs them or not.</summary>
    public int Count { get; private set; }

    /// <summary>Lines that nobody can read any more, such as one in whose middle the power went, are left out for good.</summary>
    public List<string> Read()
    {
        var lines = new List<string>();
        if (!File.Exists(path)) return lines;
        using var aes = JSONDataService.Cipher(out _);
        var broken = 0;
        foreach (var line in File.ReadLines(path))
            try
            {
                var bytes = Convert.FromBase64String(line);
                lines.Add(Encoding.UTF8.GetString(aes.DecryptCbc(bytes.AsSpan(IvBytes), bytes.AsSpan(0, IvBytes))));
            }
            catch (Exception error) when (error is FormatException or CryptographicException or ArgumentException) { broken++; }
        Count = lines.Count;
        if (broken > 0)
        {
            Log.Warn($"{broken} lines of {name} were broken and are left out.");
            Write(lines);
        }
        return lines;
    }

    public void Add(string line)
    {
        try
        {
            File.AppendAllText(path, (isTorn ? "\n" : "") + Sealed(line));
            isTorn = false;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            isTorn = true;
            Log.Warn($"{name} cannot be written: {error.Message}");
        }
        Count++;
    }

    /// <summary>These lines take the place of all others.</summary>
    public void Write(IReadOnlyCollection<string> lines)
    {
        try
        {
            Files.Write(path, string.Concat(lines.Select(Sealed)));
            isTorn = false;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException) { Log.Warn($"{name} cannot be written: {error.Message}"); }
        Count = lines.Count;
    }

    public void Clear()
    {
        File.Delete(path);
        Count = 0;
    }

    private static string Sealed(string line)
    {
        using var aes = JSONDataService.Cipher(out _);
        var iv = RandomNumberGenerator.GetBytes(IvBytes);
        return Convert.ToBase64String([.. iv, .. aes.EncryptCbc(Encoding.UTF8.GetBytes(line), iv)]) + "\n";
    }
}
