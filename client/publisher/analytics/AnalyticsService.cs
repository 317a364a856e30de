using Quorvale.Engine;

namespace Quorvale.Analytics;

/// <summary>A service that knows who plays, and could be told of each ball.</summary>
public abstract class AnalyticsService
{
    public static AnalyticsService Instance => Game.Service<AppAnalyticsService>();

    public MatchData MatchData { get; } = new();

    public abstract void SetUserId(string userId);
    public abstract void SetUsername(string username);
    public abstract void SetUserProperty(string property, string value);
    public virtual void Flush() { }
    public virtual void LogBattingData() { }
    public virtual void LogBowlingData() { }
    public virtual void LogOutData() { }
    public virtual void MatchStart() { }
    public virtual void MatchEnd() { }
    public virtual void Reset() { }
    public virtual void LogFps(int fps) { }
    public virtual void LogLatency(long latency) { }
}

/// <summary>Remembers who plays. Matches and balls stand in the tables of the player's own backend.</summary>
public sealed class AppAnalyticsService : AnalyticsService
{
    private readonly Dictionary<string, string> properties = [];

    public IReadOnlyDictionary<string, string> Properties => properties;

    public override void SetUserId(string userId)
    {
        MatchData.UserId = userId;
        ONDEXHandler.FirebaseAnalyticsClient.SetUserId(userId);
    }

    public override void SetUsername(string username)
    {
        MatchData.Username = username;
        SetUserProperty("username", username);
    }

    public override void SetUserProperty(string property, string value)
    {
        properties[property] = value;
        ONDEXHandler.FirebaseAnalyticsClient.SetUserProperty(property, value);
    }
}
