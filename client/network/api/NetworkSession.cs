using System.Buffers.Text;
using System.Text;
using System.Text.Json;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// A login made of the two tokens that the backend gave. Their contents are only read: whether they are genuine is the
/// backend's business. Its clock is the one that counts.
/// </summary>
public sealed class NetworkSession : ISession
{
    private const int SoonSeconds = 300;

    public NetworkSession(string authToken, string refreshToken, bool created)
    {
        Created = created;
        CreateTime = Time.UtcNow.ToUnixTimeSeconds();
        Update(authToken, refreshToken);
    }

    public string AuthToken { get; private set; } = "";
    public string RefreshToken { get; private set; } = "";
    public bool Created { get; }
    public long CreateTime { get; }
    public long ExpireTime { get; private set; }
    public long RefreshExpireTime { get; private set; }
    public IDictionary<string, string> Vars { get; set; } = new Dictionary<string, string>();
    public string Username { get; private set; } = "";
    public string UserId { get; private set; } = "";

    public bool IsExpired => HasExpired(AppService.ServerTime.UtcDateTime);
    public bool IsRefreshExpired => HasRefreshExpired(AppService.ServerTime.UtcDateTime);

    public bool HasExpired(DateTime utc) => utc > At(ExpireTime);
    public bool AboutToExpire(DateTime utc) => utc > At(ExpireTime - SoonSeconds);
    public bool HasRefreshExpired(DateTime utc) => utc > At(RefreshExpireTime);

    /// <summary>Takes over renewed tokens, both or neither.</summary>
    public void Update(string authToken, string refreshToken)
    {
        var login = Read(authToken);
        var refreshExpires = string.IsNullOrEmpty(refreshToken) ? RefreshExpireTime : Read(refreshToken).exp;
        (AuthToken, RefreshToken, RefreshExpireTime) = (authToken, refreshToken, refreshExpires);
        (ExpireTime, UserId, Username, Vars) = (login.exp, login.uid, login.usn, login.vrs ?? []);
    }

    public static NetworkSession? Restore(string? authToken, string refreshToken = "") =>
        string.IsNullOrEmpty(authToken) ? null : new NetworkSession(authToken, refreshToken, created: false);

    /// <summary>Whether a token, of a login or of a match, is still good at this moment.</summary>
    public static bool IsTokenValid(string? token)
    {
        if (string.IsNullOrEmpty(token)) return false;
        try { return At(Read(token).exp) > AppService.ServerTime.UtcDateTime; }
        catch (Exception error) when (error is FormatException or JsonException) { return false; }
    }

    /// <summary>What a token says, as JSON.</summary>
    public static string JwtUnpack(string jwt)
    {
        var parts = jwt.Split('.');
        return parts.Length == 3 ? Encoding.UTF8.GetString(Base64Url.DecodeFromChars(parts[1].AsSpan().TrimEnd('=')))
            : throw new FormatException("This is no token.");
    }

    /// <summary>Tells all but the tokens themselves.</summary>
    public override string ToString() =>
        $"Session(Created={Created}, CreateTime={CreateTime}, ExpireTime={ExpireTime}, RefreshExpireTime={RefreshExpireTime}, " +
        $"Variables=[{string.Join(", ", Vars.Select(static pair => $"'{pair.Key}'='{pair.Value}'"))}], Username={Username}, UserId={UserId})";

    private static DateTime At(long unixSeconds) => DateTime.UnixEpoch.AddSeconds(Math.Clamp(unixSeconds, 0, uint.MaxValue));

    private static Payload Read(string jwt) => JsonSerializer.Deserialize<Payload>(JwtUnpack(jwt)) ?? throw new FormatException("The token is empty.");

    private sealed record Payload(string uid = "", string usn = "", Dictionary<string, string>? vrs = null, long exp = 0);
}
