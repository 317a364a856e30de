using System.Security.Cryptography;
using System.Text;
using Api;

namespace Quorvale.Backend;

/// <summary>
/// Accounts with a name and a password, for players who change their computer. The password itself ends at the door: from there on only what was made
/// of it goes on, so it is neither kept nor logged anywhere.
/// </summary>
internal static class Passwords
{
    private const int Least = 8, Most = 100, Rounds = 600_000, FirstRounds = 210_000;
    private const string Accounts = "password";

    /// <summary>A name is the same however it is typed.</summary>
    public static string Plain(string name) => Sound(name).Trim().ToLowerInvariant();

    /// <summary>One form for letters that can be put together in two ways. Halves of letters are none.</summary>
    private static string Sound(string text) => Encoding.UTF8.GetString(Encoding.UTF8.GetBytes(text)).Normalize();

    /// <summary>How often the password of this name was stirred. Early ones were less often.</summary>
    public static int RoundsOf(Call call, string name) =>
        call.Store.PlayerOf(Accounts, name) is { } player && call.Store.Bytes(player, Accounts, "secret") is { } kept && !kept.Contains((byte)':')
        ? FirstRounds : Rounds;

    /// <summary>Refuses what can't be a name and its password.</summary>
    public static void Check(string name, string password)
    {
        if (name.Length is < 3 or > Most) throw new Refusal(400, "THE NAME NEEDS 3 LETTERS OR MORE");
        if (password.Length is < Least or > Most) throw new Refusal(400, $"A PASSWORD NEEDS {Least} LETTERS OR MORE");
    }

    /// <summary>What is kept instead of a password. Slow on purpose, so it happens before the backend's book is opened for this request.</summary>
    public static string Hide(string name, string password, byte[] secret, int rounds = Rounds)
    {
        var salt = HMACSHA256.HashData(secret, Encoding.UTF8.GetBytes(name));
        var hidden = Convert.ToHexString(Rfc2898DeriveBytes.Pbkdf2(Sound(password), salt, rounds, HashAlgorithmName.SHA256, 32));
        return rounds == FirstRounds ? hidden : FormattableString.Invariant($"{rounds}:{hidden}");
    }

    /// <summary>Gives a player a second way in, or another password for it. That he is who he says is proven by his device.</summary>
    public static void Give(Call call, string player, AuthenticateEmailRequest request)
    {
        if (call.Store.PlayerOf(Accounts, request.EmailId) is { } owner && owner != player) throw new Refusal(409, "SOMEBODY ELSE HAS THIS NAME");
        call.Server.LoginCodes.Drop(request.EmailId);
        if (call.Store.Bytes(player, Accounts, "name") is { } old) call.Store.DropKey(Accounts, Encoding.UTF8.GetString(old));
        call.Store.SetKey(Accounts, request.EmailId, player);
        call.Store.Put(player, Accounts, "name", Encoding.UTF8.GetBytes(request.EmailId));
        call.Store.Put(player, Accounts, "secret", Encoding.UTF8.GetBytes(request.Password));
    }

    /// <summary>The name of his second way in; only he himself may know it.</summary>
    public static string NameOf(Call call, string player) => call.Store.Bytes(player, Accounts, "name") is { } name ? Encoding.UTF8.GetString(name) : "";

    /// <summary>Whose team somebody has lost: he knows the name of its second way in, or that of the squad.</summary>
    public static string? LostTeam(Call call, string name) => call.Store.PlayerOf(Accounts, name) ?? Names.OwnerOf(call, name);

    /// <summary>
    /// The player behind a name and its password, or behind a number that was sent; else nothing. A wrong guess
    /// and an unknown name can't be told apart.
    /// </summary>
    public static string? Find(Call call, AuthenticateEmailRequest request)
    {
        var player = call.Store.PlayerOf(Accounts, request.EmailId);
        var kept = player == null ? null : call.Store.Bytes(player, Accounts, "secret");
        return kept != null && CryptographicOperations.FixedTimeEquals(kept, Encoding.UTF8.GetBytes(request.Password)) ? player
            : call.Server.LoginCodes.PlayerOf(request.EmailId, request.Password, call.Now);
    }
}

/// <summary>
/// After some wrong guesses one has to wait, whether the next one is right or not. Who guesses from elsewhere keeps nobody out of his own team. They
/// count for a minute, so nothing of it is written down.
/// </summary>
internal sealed class WrongGuesses
{
    private const int Tries = 5, Pause = 60, Many = 1000;

    private readonly Dictionary<(string From, string Name), (int Count, long Last)> guesses = [];

    public void Check(string from, string name, long now)
    {
        lock (guesses)
            if (guesses.TryGetValue((from, name), out var wrong) && wrong.Count >= Tries && now < wrong.Last + Pause)
                throw new Refusal(429, "TOO MANY TRIES. PLEASE WAIT A MINUTE.");
    }

    public void Remember(string from, string name, bool isRight, long now)
    {
        lock (guesses)
        {
            if (guesses.Count > Many)
                foreach (var (old, _) in guesses.Where(each => now >= each.Value.Last + Pause).ToArray()) guesses.Remove(old);
            if (isRight) guesses.Remove((from, name));
            else guesses[(from, name)] = (guesses.TryGetValue((from, name), out var wrong) && now < wrong.Last + Pause ? wrong.Count + 1 : 1, now);
        }
    }
}
