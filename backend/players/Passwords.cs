using System.Globalization;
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
    private const int Least = 8, Most = 100, Rounds = 210_000, Tries = 5, Pause = 60;
    private const string Accounts = "password";

    private sealed record Wrong(int Count, long Since);

    /// <summary>Slow on purpose, so it happens before the backend's book is opened for this request.</summary>
    public static AuthenticateEmailRequest Hide(AuthenticateEmailRequest request, byte[] secret)
    {
        request.EmailId = request.EmailId.Trim().ToLowerInvariant();
        if (request.EmailId.Length is < 3 or > Most) throw new Refusal(400, "THE NAME NEEDS 3 LETTERS OR MORE");
        if (request.Password.Length is < Least or > Most) throw new Refusal(400, $"A PASSWORD NEEDS {Least} LETTERS OR MORE");
        var salt = HMACSHA256.HashData(secret, Encoding.UTF8.GetBytes(request.EmailId));
        request.Password = Convert.ToHexString(Rfc2898DeriveBytes.Pbkdf2(request.Password, salt, Rounds, HashAlgorithmName.SHA256, 32));
        return request;
    }

    /// <summary>Gives a player a second way in, or another password for it. That he is who he says is proven by his device.</summary>
    public static void Give(Call call, string player, AuthenticateEmailRequest request)
    {
        if (call.Store.PlayerOf(Accounts, request.EmailId) is { } owner && owner != player) throw new Refusal(409, "SOMEBODY ELSE HAS THIS NAME");
        if (call.Store.Bytes(player, Accounts, "name") is { } old) call.Store.DropKey(Accounts, Encoding.UTF8.GetString(old));
        call.Store.SetKey(Accounts, request.EmailId, player);
        call.Store.Put(player, Accounts, "name", Encoding.UTF8.GetBytes(request.EmailId));
        call.Store.Put(player, Accounts, "secret", Encoding.UTF8.GetBytes(request.Password));
    }

    /// <summary>The name of his second way in; only he himself may know it.</summary>
    public static string NameOf(Call call, string player) => call.Store.Bytes(player, Accounts, "name") is { } name ? Encoding.UTF8.GetString(name) : "";

    /// <summary>The player behind a name and its password, or nothing. A wrong guess and an unknown name can't be told apart.</summary>
    public static string? Find(Call call, AuthenticateEmailRequest request)
    {
        var player = call.Store.PlayerOf(Accounts, request.EmailId);
        var kept = player == null ? null : call.Store.Bytes(player, Accounts, "secret");
        return kept != null && CryptographicOperations.FixedTimeEquals(kept, Encoding.UTF8.GetBytes(request.Password)) ? player : null;
    }

    /// <summary>After some wrong guesses one has to wait, whoever one is.</summary>
    public static void CheckTries(Call call, string name)
    {
        if (WrongOnes(call, name) is { Count: >= Tries } wrong && call.Now < wrong.Since + Pause) throw new Refusal(429, "TOO MANY TRIES. PLEASE WAIT A MINUTE.");
    }

    public static void Remember(Call call, string name, bool isRight)
    {
        if (isRight) call.Store.Drop("", "wrong password", name);
        else
        {
            var before = WrongOnes(call, name) is { } wrong && call.Now < wrong.Since + Pause ? wrong.Count : 0;
            call.Store.Put("", "wrong password", name, Encoding.UTF8.GetBytes(FormattableString.Invariant($"{before + 1} {call.Now}")));
        }
    }

    private static Wrong? WrongOnes(Call call, string name) => call.Store.Bytes("", "wrong password", name) is { } bytes && Encoding.UTF8.GetString(bytes).Split(' ') is [var count, var since]
        ? new Wrong(int.Parse(count, CultureInfo.InvariantCulture), long.Parse(since, CultureInfo.InvariantCulture)) : null;
}
