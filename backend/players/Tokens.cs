using System.Buffers.Text;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Quorvale.Backend;

/// <summary>What a token says, under the short names that the game reads.</summary>
internal sealed record Claims(
    [property: JsonPropertyName("uid")] string PlayerId,
    [property: JsonPropertyName("usn")] string Username,
    [property: JsonPropertyName("vrs")] Dictionary<string, string> Vars,
    [property: JsonPropertyName("exp")] long Expires,
    [property: JsonPropertyName("use")] string Use,
    [property: JsonPropertyName("sid")] string Session);

/// <summary>Signs tokens and believes only its own.</summary>
internal sealed class Tokens(byte[] secret)
{
    public const string Auth = "auth", Refresh = "refresh", Match = "match";

    private static readonly string Header = Encode("""{"alg":"HS256","typ":"JWT"}"""u8);

    public static long LifeOf(string use) => use switch { Auth => 3600, Refresh => 30 * 86400, _ => 3600 };

    public string Issue(string playerId, string username, Dictionary<string, string> vars, string use, string session, long now)
    {
        var claims = new Claims(playerId, username, vars, now + LifeOf(use), use, session);
        var text = Header + "." + Encode(JsonSerializer.SerializeToUtf8Bytes(claims));
        return text + "." + Sign(text);
    }

    /// <summary>The claims of a token of this use that we signed and that has not expired, or nothing.</summary>
    public Claims? Check(string token, string use, long now) => Read(token) is { } claims && claims.Use == use && claims.Expires > now ? claims : null;

    /// <summary>Whether a token is ours, but too old.</summary>
    public bool IsExpired(string token, long now) => Read(token) is { } claims && claims.Expires <= now;

    /// <summary>The login behind a word that was told over an open line; as it came where it is none of ours.</summary>
    public string Open(string proof)
    {
        if (proof.Length > 4096 || proof.Split('.') is not [var header, var payload, var once, var mac]) return proof;
        var text = header + "." + payload;
        var signature = Sign(text);
        return CryptographicOperations.FixedTimeEquals(Encoding.ASCII.GetBytes(mac), Encoding.ASCII.GetBytes(Api.Seal.Mac(signature, once)))
            ? text + "." + signature : proof;
    }

    private Claims? Read(string token)
    {
        var end = token.LastIndexOf('.');
        if (end < 0 || token.Length > 4096) return null;
        var signature = Encoding.ASCII.GetBytes(token[(end + 1)..]);
        if (!CryptographicOperations.FixedTimeEquals(signature, Encoding.ASCII.GetBytes(Sign(token[..end])))) return null;
        var payload = Base64Url.DecodeFromChars(token.AsSpan(token.IndexOf('.') + 1, end - token.IndexOf('.') - 1));
        return JsonSerializer.Deserialize<Claims>(payload);
    }

    private string Sign(string text) => Encode(HMACSHA256.HashData(secret, Encoding.ASCII.GetBytes(text)));

    private static string Encode(ReadOnlySpan<byte> bytes) => Base64Url.EncodeToString(bytes);
}
