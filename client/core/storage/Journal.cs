using System.Security.Cryptography;
using System.Text;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Lines that are added one by one, enciphered, and thrown away together. Whoever kills the game loses at most the last one.</summary>
public sealed class Journal(string name)
{
    private const int IvBytes = 16;

    private readonly string path = Files.InData(name);

    /// <summary>Lines that nobody can read any more are left out.</summary>
    public List<string> Read()
    {
        var lines = new List<string>();
        if (!File.Exists(path)) return lines;
        using var aes = JSONDataService.Cipher(out _);
        foreach (var line in File.ReadLines(path))
            try
            {
                var bytes = Convert.FromBase64String(line);
                lines.Add(Encoding.UTF8.GetString(aes.DecryptCbc(bytes.AsSpan(IvBytes), bytes.AsSpan(0, IvBytes))));
            }
            catch (Exception error) when (error is FormatException or CryptographicException or ArgumentException) { Log.Warn($"A line of {name} was broken and is left out."); }
        return lines;
    }

    public void Add(string line)
    {
        using var aes = JSONDataService.Cipher(out _);
        var iv = RandomNumberGenerator.GetBytes(IvBytes);
        try { File.AppendAllText(path, Convert.ToBase64String([.. iv, .. aes.EncryptCbc(Encoding.UTF8.GetBytes(line), iv)]) + "\n"); }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException) { Log.Warn($"{name} cannot be written: {error.Message}"); }
    }

    public void Clear() => File.Delete(path);
}
