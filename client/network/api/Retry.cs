using Quorvale.Engine;

namespace Quorvale;

/// <summary>How often, and after which waits, a request is sent again.</summary>
/// <param name="BaseDelay">The n-th wait is this to the power of n, in milliseconds, times a chance between 0 and 1.</param>
/// <param name="MaxAttempts">Repetitions after the first call.</param>
public sealed record RetryConfiguration(int BaseDelay, int MaxAttempts);

/// <summary>Repeats requests that failed for a reason that may pass: no connection, or trouble in the backend.</summary>
public sealed class RetryInvoker(RetryConfiguration configuration)
{
    public async Task<T> InvokeWithRetry<T>(Func<Task<T>> request)
    {
        for (var retries = 0; ; retries++)
        {
            try { return await request(); }
            catch (Exception error) when (IsTransientException(error))
            {
                if (retries >= configuration.MaxAttempts) throw new OperationCanceledException("Exceeded max retry attempts.", error);
            }
            var longest = Math.Pow(configuration.BaseDelay, retries + 1);
            await Delay.RealSeconds(longest * Game.Current.Chance.Float() / 1000);
        }
    }

    private static bool IsTransientException(Exception error) => error is HttpRequestException or ApiResponseException { StatusCode: > 499 };
}
