using System.Security.Cryptography;
using System.Text;

namespace Quorvale.Backend;

/// <summary>
/// A number opens the team of somebody who has lost his password, once. Whoever runs the backend reads it and passes it on: he knows whether it is his friend
/// who asks. Numbers live for minutes, so nothing of them is kept but what was made of them.
/// </summary>
/// <param name="most">So many may wait at a time.</param>
internal sealed class LoginCodes(int most)
{
    public const int Minutes = 10;
    private const int Digits = 8, Tries = 5;

    private sealed record Code(string Player, string Hidden, long Ends)
    {
        public int Wrong;
    }

    private readonly Dictionary<string, Code> codes = [];

    public static string Draw() => RandomNumberGenerator.GetString("0123456789", Digits);

    /// <returns>Whether this is a new one. While one waits for its owner, nobody is asked again, nor where many ask at once.</returns>
    public bool Add(string name, string player, string hidden, long now)
    {
        lock (codes)
        {
            foreach (var (old, _) in codes.Where(each => now >= each.Value.Ends).ToArray()) codes.Remove(old);
            return codes.Count < most && codes.TryAdd(name, new Code(player, hidden, now + Minutes * 60));
        }
    }

    /// <summary>Whose team this opens; nobody's after too many wrong guesses, wherever they came from.</summary>
    public string? PlayerOf(string name, string hidden, long now)
    {
        lock (codes)
            return codes.TryGetValue(name, out var code) && now < code.Ends && code.Wrong < Tries
                && CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(code.Hidden), Encoding.UTF8.GetBytes(hidden)) ? code.Player : null;
    }

    public void Miss(string name)
    {
        lock (codes)
            if (codes.TryGetValue(name, out var code)) code.Wrong++;
    }

    /// <summary>A player has asked for another one.</summary>
    public void DropOf(string player)
    {
        lock (codes)
            foreach (var (old, _) in codes.Where(each => each.Value.Player == player).ToArray()) codes.Remove(old);
    }

    /// <summary>It has opened its team, or its team has another password.</summary>
    public void Drop(string name)
    {
        lock (codes) codes.Remove(name);
    }
}
