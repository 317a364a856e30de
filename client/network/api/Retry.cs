using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>How often, and after which waits, a request is sent again.</summary>
/// <param name="BaseDelay">Milliseconds of the first wait, more or less. Each further one is twice as long.</param>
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
            catch (ApiResponseException error) when (MayPass(error) && retries < configuration.MaxAttempts) { }
            // All games of a broken backend must not come back in the same moment.
            await Delay.RealSeconds((configuration.BaseDelay << retries) * Game.Current.Chance.Float(0.5f, 1.5f) / 1000);
        }
    }

    /// <summary>Who has waited in vain for an answer does not wait once more, and no disk empties itself.</summary>
    private static bool MayPass(ApiResponseException error) => error is { StatusCode: > 499 or 429, GrpcStatusCode: not Routes.DiskIsFull } or { InnerException: HttpRequestException };
}
