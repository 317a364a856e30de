using Api;
using Quorvale.Engine;

namespace Quorvale.Analytics;

/// <summary>
/// Keeps rows until the backend has taken them, also across a crash. They go one after the other; where one fails, all wait for the next try.
/// What is sent twice after a crash counts once: the backend knows it.
/// </summary>
public sealed class CustomAnalyticsService : IDisposable
{
    private const string QueueFile = "analyticsData.json";

    /// <summary>So many rows may be sent twice after a crash, a few more where many wait. The backend knows them again.</summary>
    private const int LeastTwice = 50;

    private const int Most = 2000, TimeLimit = 20;

    private readonly Journal journal = new(QueueFile);
    private readonly Queue<string> queue;
    private bool isSending;

    public CustomAnalyticsService() => queue = new Queue<string>(journal.Read().TakeLast(Most));

    public static CustomAnalyticsService Instance => Game.Service<CustomAnalyticsService>();

    /// <summary>The player's own decision, in the settings.</summary>
    public static bool IsWanted => SettingData.Instance.isAnalytics;

    /// <summary>Rows that nobody has taken yet.</summary>
    public IReadOnlyCollection<string> Pending => queue;

    /// <summary>The newest row, also when it was taken already.</summary>
    public string Last { get; private set; } = "";

    public void AddToQueue(string row)
    {
        Last = row;
        if (queue.Count >= Most) queue.Dequeue();
        queue.Enqueue(row);
        journal.Add(row);
        DropTaken();
        _ = Send();
    }

    /// <summary>The player doesn't want it any more: nothing stays.</summary>
    public void Forget()
    {
        queue.Clear();
        journal.Clear();
    }

    public void Dispose() => journal.Dispose();

    private async Task Send()
    {
        if (isSending) return;
        isSending = true;
        try
        {
            while (queue.TryPeek(out var row) && ApiService.Session is { } login && await SendData(row, login.AuthToken))
            {
                if (queue.TryPeek(out var first) && ReferenceEquals(first, row)) queue.Dequeue();
                DropTaken();
            }
            if (queue.Count == 0) journal.Clear();
        }
        finally { isSending = false; }
    }

    private void DropTaken()
    {
        if (journal.Count >= queue.Count + Math.Max(LeastTwice, queue.Count / 4)) journal.Write(queue);
    }

    private static async Task<bool> SendData(string row, string token)
    {
        try
        {
            var answer = await Game.Service<NetworkDevice>().Http.SendAsync(new HttpCall("POST",
                AppConfig.Servers.Api + Routes.AddFigures, "Bearer " + token, row, TimeLimit));
            // A row that the backend can't read never gets better.
            return answer.IsSuccess || answer.Status is 400 or 413;
        }
        catch (Exception error) when (error is HttpRequestException or OperationCanceledException or IOException) { return false; }
    }
}
