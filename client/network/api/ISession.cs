namespace Quorvale;

/// <summary>A login: two tokens, and what the game reads out of them. Times are Unix seconds.</summary>
public interface ISession
{
    string AuthToken { get; }

    /// <summary>This login made a new account.</summary>
    bool Created { get; }

    long CreateTime { get; }
    long ExpireTime { get; }
    bool IsExpired { get; }
    bool IsRefreshExpired { get; }
    long RefreshExpireTime { get; }
    string RefreshToken { get; }
    IDictionary<string, string> Vars { get; set; }
    string Username { get; }
    string UserId { get; }

    bool HasExpired(DateTime utc);

    /// <summary>Within five minutes.</summary>
    bool AboutToExpire(DateTime utc);

    bool HasRefreshExpired(DateTime utc);
}
