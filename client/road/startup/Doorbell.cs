using System.IO.Pipes;
using System.Security.Cryptography;
using System.Text;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// A player's files belong to one running game. Whoever starts it once more rings here: the window that he has comes forward, and the link
/// that he brought is opened there.
/// </summary>
public sealed class Doorbell : IDisposable
{
    private const int LongestLink = 2000;

    /// <summary>A game that is just leaving needs a moment to put its things away.</summary>
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(8), Visit = TimeSpan.FromSeconds(2);

    private readonly FileStream? claim;
    private readonly string name;
    private readonly CancellationTokenSource ended = new();

    private Doorbell(FileStream? claim, string name)
    {
        (this.claim, this.name) = (claim, name);
        _ = Task.Run(Listen);
    }

    /// <summary>Somebody started the game again. Comes from another thread, with his link or without one.</summary>
    public event Action<string>? Rang;

    /// <param name="home">Where the player's files lie.</param>
    /// <param name="link">What a game that runs already shall open.</param>
    /// <returns>Nothing where one runs already: it knows now.</returns>
    public static Doorbell? HangOrRing(string home, string link = "")
    {
        var name = "quorvale-" + Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(Path.GetFullPath(home))))[..16];
        for (var end = DateTime.UtcNow + Patience; ; Thread.Sleep(100))
            try { return new Doorbell(File.Open(Path.Combine(home, "running"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None), name); }
            catch (IOException error) when (IsTaken(error) && Ring(name, link)) { return null; }
            catch (IOException error) when (IsTaken(error) && DateTime.UtcNow < end) { }
            // A disk that takes no file: the game itself tells the player what is wrong with it.
            catch (Exception error) when (error is IOException or UnauthorizedAccessException) { return new Doorbell(null, name); }
    }

    public void Dispose()
    {
        ended.Cancel();
        claim?.Dispose();
    }

    /// <summary>Another game holds the file: each system has a number of its own for that.</summary>
    private static bool IsTaken(IOException error) => (error.HResult & 0xFFFF) is 11 or 32 or 35;

    private static bool Ring(string name, string link)
    {
        try
        {
            using var door = new NamedPipeClientStream(".", name, PipeDirection.InOut, PipeOptions.CurrentUserOnly);
            door.Connect(Visit);
            door.Write(Encoding.UTF8.GetBytes(link.ReplaceLineEndings("") + "\n"));
            return door.ReadByte() >= 0;
        }
        catch (Exception error) when (error is IOException or TimeoutException or UnauthorizedAccessException) { return false; }
    }

    private async Task Listen()
    {
        while (!ended.IsCancellationRequested)
        {
            NamedPipeServerStream door;
            try
            {
                door = new NamedPipeServerStream(name, PipeDirection.InOut, 1, PipeTransmissionMode.Byte,
                    PipeOptions.Asynchronous | PipeOptions.CurrentUserOnly);
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                Log.Warn($"Whoever starts the game again is not heard: {error.Message}");
                return;
            }
            await using var open = door;
            try
            {
                await door.WaitForConnectionAsync(ended.Token);
                var link = await Hear(door);
                // A game that only begins, or is about to end, lets him wait.
                if (Rang is not { } rang) continue;
                await door.WriteAsync(new byte[] { 1 }, ended.Token);
                rang(link);
            }
            // He went away again, or the game ends.
            catch (Exception error) when (error is IOException or OperationCanceledException) { }
        }
    }

    private async Task<string> Hear(Stream visitor)
    {
        using var limit = CancellationTokenSource.CreateLinkedTokenSource(ended.Token);
        limit.CancelAfter(Visit);
        var (heard, count) = (new byte[LongestLink], 0);
        while (count < heard.Length && !heard.AsSpan(0, count).Contains((byte)'\n')
            && await visitor.ReadAsync(heard.AsMemory(count), limit.Token) is > 0 and var more)
            count += more;
        return Encoding.UTF8.GetString(heard, 0, count).Trim();
    }
}
