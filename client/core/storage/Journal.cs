using System.Security.Cryptography;
using System.Text;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// Lines that are added one by one, enciphered, and thrown away together. They are written in their order beside the game, which never waits for the
/// disk; whoever kills it loses at most those of that moment.
/// </summary>
public sealed class Journal(string name) : IDisposable
{
    private const int IvBytes = 16;

    private readonly string path = Files.InData(name);
    private Aes? cipher;
    private Task writing = Task.CompletedTask;
    private string? fault;

    /// <summary>The disk was full: half a line may stand at the end, and must not take the next one with it.</summary>
    private bool isTorn;

    /// <summary>Lines in the file, whether somebody still needs them or not.</summary>
    public int Count { get; private set; }

    /// <summary>Lines that nobody can read any more, such as one in whose middle the power went, are left out for good.</summary>
    public List<string> Read()
    {
        var lines = new List<string>();
        Dispose();
        if (!File.Exists(path)) return lines;
        var (aes, broken) = (Cipher, 0);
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
        Count++;
        var aes = Cipher;
        Later(() => File.AppendAllText(path, (isTorn ? "\n" : "") + Sealed(line, aes)));
    }

    /// <summary>These lines take the place of all others.</summary>
    public void Write(IReadOnlyCollection<string> lines)
    {
        Count = lines.Count;
        var (kept, aes) = (lines.ToArray(), Cipher);
        Later(() => Files.Write(path, string.Concat(kept.Select(line => Sealed(line, aes)))));
    }

    public void Clear()
    {
        if (Count == 0) return;
        Count = 0;
        Later(() => File.Delete(path));
    }

    /// <summary>Returns when all is on the disk.</summary>
    public void Dispose()
    {
        writing.Wait();
        Tell();
        cipher?.Dispose();
        cipher = null;
    }

    /// <summary>One at a time uses it.</summary>
    private Aes Cipher => cipher ??= Key();

    private static Aes Key()
    {
        try { return JSONDataService.Cipher(out _); }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warn($"The key of this device cannot be kept: {error.Message}");
            return Aes.Create();
        }
    }

    /// <summary>What has gone wrong is said by the game's own thread.</summary>
    private void Tell()
    {
        if (Interlocked.Exchange(ref fault, null) is { } why) Log.Warn($"{name} cannot be written: {why}");
    }

    private void Later(Action step)
    {
        Tell();
        writing = writing.ContinueWith(_ => Do(step), TaskScheduler.Default);
    }

    private void Do(Action step)
    {
        try
        {
            step();
            isTorn = false;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            (isTorn, fault) = (true, error.Message);
        }
    }

    private static string Sealed(string line, Aes aes)
    {
        var iv = RandomNumberGenerator.GetBytes(IvBytes);
        return Convert.ToBase64String([.. iv, .. aes.EncryptCbc(Encoding.UTF8.GetBytes(line), iv)]) + "\n";
    }
}
