using System.Security.Cryptography;
using System.Text;

namespace Api;

/// <summary>
/// What a game calls out in its house everybody hears. The word that opens its door is therefore locked, and the code for it stands on its
/// own screen: whoever sees that may come in, and nobody else can pass his game off as this one.
/// </summary>
public static class HouseLock
{
    public const int CodeLength = 8, SaltLength = 16, NonceLength = 12, TagLength = 16;

    /// <summary>Makes each guess cost a good part of a second.</summary>
    private const int Rounds = 600_000;

    public static string NewCode() => RandomNumberGenerator.GetString(CodeLetters.All, CodeLength);

    /// <summary>As it is read out: "K7M4 QPXA".</summary>
    public static string Shown(string code) => $"{code[..(CodeLength / 2)]} {code[(CodeLength / 2)..]}";

    /// <summary>As it may be typed, with gaps or without; nothing while it is not whole.</summary>
    public static string? Read(string typed) => new string([.. typed.ToUpperInvariant().Where(char.IsLetterOrDigit)]) is { Length: CodeLength } code
        && code.All(CodeLetters.All.Contains) ? code : null;

    public static byte[] Close(string code, string word)
    {
        var (salt, nonce, plain) = (RandomNumberGenerator.GetBytes(SaltLength), RandomNumberGenerator.GetBytes(NonceLength), Encoding.UTF8.GetBytes(word));
        var (hidden, tag) = (new byte[plain.Length], new byte[TagLength]);
        using var cipher = new AesGcm(KeyOf(code, salt), TagLength);
        cipher.Encrypt(nonce, plain, hidden, tag);
        return [.. salt, .. nonce, .. tag, .. hidden];
    }

    /// <summary>Takes its time.</summary>
    /// <returns>Nothing with a wrong code.</returns>
    public static string? Open(string code, byte[] locked)
    {
        const int start = SaltLength + NonceLength + TagLength;
        if (locked.Length <= start) return null;
        var plain = new byte[locked.Length - start];
        using var cipher = new AesGcm(KeyOf(code, locked[..SaltLength]), TagLength);
        try { cipher.Decrypt(locked.AsSpan(SaltLength, NonceLength), locked.AsSpan(start), locked.AsSpan(SaltLength + NonceLength, TagLength), plain); }
        catch (AuthenticationTagMismatchException) { return null; }
        return Encoding.UTF8.GetString(plain);
    }

    private static byte[] KeyOf(string code, byte[] salt) => Rfc2898DeriveBytes.Pbkdf2(code, salt, Rounds, HashAlgorithmName.SHA256, 32);
}
