using Quorvale.Engine;

namespace Quorvale;

/// <summary>Counts what happens in the game. So far the latest events are only kept for whoever wants to look at them.</summary>
public sealed class AnalyticsDetail
{
    private readonly RestrictedSizeQueue<string> events = new(200);

    public static IEnumerable<string> Latest
    {
        get { foreach (var each in Game.Service<AnalyticsDetail>().events) yield return each; }
    }

    public static void Send(string name, string details = "") => Game.Service<AnalyticsDetail>().events.Enqueue($"{name} {details}".TrimEnd());

    /// <summary>Something went into the player's purse or out of it.</summary>
    /// <param name="change">1 for a gain, 0 for a loss.</param>
    /// <param name="reason">The number of the place where it happened.</param>
    public static void ItemFlow(string item, int amount, int change, string reason, int total) =>
        Send("economy_flow", $"{item} amount={amount} change={change} reason={reason} total={total}");

    /// <param name="fps">Pictures a second, on average.</param>
    public static void LogFps(int fps) => Send(Constants.Analytics.Fps, fps.ToString());

    public static void SendPlayerLogout(DateTimeOffset time, string sessionId) => Send("logout", $"{time:O} {sessionId}");
}
