using Quorvale.Engine;

namespace Quorvale;

/// <summary>What has happened and was told to nobody yet, oldest first.</summary>
public sealed class DataQueue
{
    public List<string> analyticsDatas { get; init; } = [];
}

/// <summary>Counts what happens in the game. So far the latest events are only kept on this device, for whoever wants to look at them.</summary>
public sealed class AnalyticsDetail : IDisposable
{
    private const string QueueFile = "/analyticsData.json";

    private readonly IDataService dataService = new JSONDataService();
    private readonly RestrictedSizeQueue<string> events = new(200);

    /// <summary>Takes up the events of the last time.</summary>
    public AnalyticsDetail()
    {
        if (!File.Exists(FileReader.GetPersistentPath(QueueFile[1..]))) return;
        foreach (var each in dataService.LoadData<DataQueue>(QueueFile, encrypted: true)?.analyticsDatas ?? []) events.Enqueue(each);
    }

    public static IEnumerable<string> Latest
    {
        get { foreach (var each in Mine.events) yield return each; }
    }

    private static AnalyticsDetail Mine => Game.Service<AnalyticsDetail>();

    public static void Send(string name, string details = "") => Mine.events.Enqueue($"{name} {details}".TrimEnd());

    public void Dispose()
    {
        var queue = new DataQueue();
        foreach (var each in events) queue.analyticsDatas.Add(each);
        dataService.SaveData(QueueFile, queue, encrypted: true);
    }

    /// <summary>Something went into the player's purse or out of it.</summary>
    /// <param name="change">1 for a gain, 0 for a loss.</param>
    /// <param name="reason">The number of the place where it happened.</param>
    public static void ItemFlow(string item, int amount, int change, string reason, int total) =>
        Send("economy_flow", $"{item} amount={amount} change={change} reason={reason} total={total}");

    /// <param name="fps">Pictures a second, on average.</param>
    public static void LogFps(int fps) => Send(Constants.Analytics.Fps, fps.ToString());

    /// <summary>The game shows its first screen to somebody who has accepted the terms.</summary>
    public static void GameLauch() => Send("game_launch", $"game_home_screen_init account_id={UserSession.Instance.UserId} term_condition_accept_status=1");

    /// <summary>Once a minute, from the first connection on.</summary>
    public static void OnlineProfile(bool isConnected) => Send("online_profile", isConnected ? "online" : "offline");

    /// <summary>How long a message took to the backend and back.</summary>
    public static void Latency(NetworkService.LatencyType where, int milliseconds) => Send("latency", $"{where} {milliseconds} ms");

    public static void SendPlayerRegister() => Send("player_register", UserSession.Instance.UserId);
    public static void SendPlayerLogin() => Send("player_login", $"{UserSession.Instance.UserId} session={Preferences.GetInt("SessionCounter")}");
    public static void SendAppTrace() => Send("app_trace");

    /// <summary>Ends the session that the pause has kept in mind.</summary>
    public static void SendPlayerLogout(DateTimeOffset time, string sessionId)
    {
        Send("player_logout", $"{time:O} {sessionId}");
        Preferences.Delete(AppService.PauseTime);
        Preferences.Delete(AppService.SessionID);
    }

    /// <summary>A ball as its bowler remembers it.</summary>
    public static void PerBallData(BallData ball, bool isOwn) => Send("ball", FormattableString.Invariant(
        $"{ball.ballCounter} {(isOwn ? "own" : "theirs")} {ball.bowler} to {ball.batter} {ball.ballResult} runs={ball.totalRunsInBall} speed={ball.ballSpeed} turn={ball.ballSpin} {ball.ballLengthType} {ball.side} after={ball.secondsToBall} no_ball={ball.noBallReason} {ball.scope} power={ball.power} lofted={ball.isLofted} ability={ball.hasBowlingAbility} wicket={ball.wicket_lost} dropped={ball.catchDrop}"));

    /// <param name="where">The step on the way to a match: a tour was chosen, nobody was found.</param>
    public static void MatchStartInformation(string where, string details) => Send("match_start_information", $"{where} {details}");
}
