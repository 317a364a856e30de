using ONDEX;
using Quorvale.Engine;

namespace Quorvale.Analytics;

/// <summary>
/// A service that watches who plays, and what happens to him. Here it keeps the running match for whoever makes the game to look at, and the figures
/// of the game's own go another way: see <see cref="BaseDetails"/>.
/// </summary>
public abstract class AnalyticsService
{
    public static AnalyticsService Instance => Game.Service<OwnAnalyticsService>();

    public MatchData MatchData { get; } = new();

    public virtual void SetUserId(string userId) { }
    public virtual void SetUsername(string username) { }
    public virtual void SetUserProperty(string property, string value) { }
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

/// <summary>Tells a watching service only whom it watches; on this machine there is none.</summary>
public sealed class OwnAnalyticsService : AnalyticsService
{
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

    public override void SetUserProperty(string property, string value) => ONDEXHandler.FirebaseAnalyticsClient.SetUserProperty(property, value);
}
