using Quorvale.Engine;

namespace Quorvale;

/// <summary>A repetition that was made. Both in milliseconds: the wait as it grows, and what chance has left of it.</summary>
public readonly record struct Retry(int ExponentialBackoff, int JitterBackoff);

/// <summary>Makes the wait that is really waited out of the one that is due.</summary>
public delegate int Jitter(IReadOnlyList<Retry> retries, int retryDelay, Random random);

/// <summary>Hears of each repetition before its wait begins; the first has number 1.</summary>
public delegate void RetryListener(int retryNumber, Retry retry);

public static class RetryJitter
{
    /// <summary>All games of a broken backend must not come back in the same moment.</summary>
    public static int FullJitter(IReadOnlyList<Retry> retries, int retryDelay, Random random) => (int)Math.Round(random.NextDouble() * retryDelay);
}

/// <summary>How often, and after which waits, a request is sent again.</summary>
public sealed class RetryConfiguration(int baseDelay, int maxRetries, RetryListener? listener = null, Jitter? jitter = null)
{
    /// <summary>The first wait lasts so many milliseconds, and each further one so many times as long as the one before.</summary>
    public int BaseDelay => baseDelay;

    /// <summary>Repetitions after the first call.</summary>
    public int MaxAttempts => maxRetries;

    public RetryListener? RetryListener => listener;
    public Jitter Jitter { get; } = jitter ?? RetryJitter.FullJitter;
}

/// <summary>What has become of one call so far.</summary>
public sealed class RetryHistory(RetryConfiguration configuration)
{
    public RetryConfiguration Configuration => configuration;
    public List<Retry> Retries { get; } = [];
}

/// <summary>Repeats requests that failed for a reason that may pass: no connection, or trouble in the backend.</summary>
public sealed class RetryInvoker(int jitterSeed = 0)
{
    /// <summary>The same seed brings the same waits.</summary>
    public int JitterSeed { get; set; } = jitterSeed;

    /// <exception cref="OperationCanceledException">It failed again and again. The last reason lies within.</exception>
    public async Task<T> InvokeWithRetry<T>(Func<Task<T>> request, RetryHistory history)
    {
        while (true)
        {
            Exception failure;
            try { return await request(); }
            catch (Exception error) when (IsTransientException(error)) { failure = error; }
            await Backoff(history, failure);
        }
    }

    /// <summary>Who has waited in vain for an answer does not wait once more.</summary>
    private static bool IsTransientException(Exception error) =>
        error is ApiResponseException { StatusCode: > 499 } or HttpRequestException or ApiResponseException { InnerException: HttpRequestException };

    private Task Backoff(RetryHistory history, Exception error)
    {
        if (history.Retries.Count >= history.Configuration.MaxAttempts) throw new OperationCanceledException("Exceeded max retry attempts.", error);
        var retry = CreateNewRetry(history);
        history.Retries.Add(retry);
        history.Configuration.RetryListener?.Invoke(history.Retries.Count, retry);
        return Delay.RealSeconds(retry.JitterBackoff / 1000f);
    }

    private Retry CreateNewRetry(RetryHistory history)
    {
        var delay = checked((int)Math.Round(Math.Pow(history.Configuration.BaseDelay, history.Retries.Count + 1)));
        return new Retry(delay, history.Configuration.Jitter(history.Retries, delay, new Random(JitterSeed)));
    }
}
