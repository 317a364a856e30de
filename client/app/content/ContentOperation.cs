using Quorvale.Engine;

namespace Quorvale;

/// <summary>A piece of work of the content store: how far it is, and how it ended.</summary>
public sealed class ContentOperation
{
    private readonly TaskCompletionSource<bool> end = new();

    /// <summary>Hears of every piece that comes in.</summary>
    public event Action<ContentOperation>? Progressed;

    public long Downloaded { get; private set; }
    public long Total { get; private set; }
    public bool IsDone => end.Task.IsCompleted;
    public bool Succeeded => end.Task is { IsCompletedSuccessfully: true, Result: true };
    public float Fraction => Total > 0 ? (float)Downloaded / Total : IsDone ? 1 : 0;

    /// <summary>Ends with the work: true where it succeeded. It never fails.</summary>
    public Task<bool> Ended => end.Task;

    /// <summary>12.5/45.6 MB</summary>
    public string Description => $"{ExtraUtils.FormatBytes(Downloaded, false)}/{ExtraUtils.FormatBytes(Total, true)}";

    /// <param name="work">Tells this operation how far it is. What it throws goes to the log.</param>
    public static ContentOperation Run(string name, Func<ContentOperation, Task> work)
    {
        var operation = new ContentOperation();
        operation.Follow(name, work);
        return operation;
    }

    public void Report(long downloaded, long total)
    {
        (Downloaded, Total) = (downloaded, total);
        Progressed?.Invoke(this);
    }

    private async void Follow(string name, Func<ContentOperation, Task> work)
    {
        var succeeded = true;
        try { await work(this); }
        catch (Exception error)
        {
            Log.Warn($"{name}: {error.Message}");
            succeeded = false;
        }
        end.SetResult(succeeded);
    }
}
