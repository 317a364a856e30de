using Quorvale.Engine;

namespace Quorvale;

/// <summary>While the player is in somebody else's game: when that one has ended, he goes home.</summary>
public sealed class Visit : Component
{
    /// <summary>Seconds after which a line that is gone does not come back.</summary>
    private const float Patience = 15;

    private float alone;
    private bool isKnocking;

    /// <returns>False where he is at home already.</returns>
    public static bool GoHome()
    {
        if (AppConfig.Servers.Visited is not { } host) return false;
        AppConfig.Servers.Visited = null;
        AppService.Instance.Restart($"{host.Game} HAS ENDED. YOU'RE BACK HOME.");
        return true;
    }

    protected override void OnStarted() => HouseFinder.Instance.Listen();

    protected override void OnUpdate()
    {
        // Whoever reads that his match is called off is in the lobby in a moment.
        if (NetworkService.Instance.IsConnected || InterruptHandling.Instance is { IsCalledOff: true })
        {
            alone = 0;
            return;
        }
        alone += Time.RealDelta;
        if (AppConfig.Servers.Visited is { } host && HouseFinder.Instance.MovedFrom(host) is { } there) AppConfig.Servers.Visit(there);
        if (!isKnocking && alone > 1) _ = Knock();
        // Who plays has longer to come back.
        if (alone >= (PhysicsSceneManager.Instance == null ? Patience : InterruptHandling.Patience - 1)) GoHome();
    }

    /// <summary>Where the other one has closed his game, nobody has to wait for him.</summary>
    private async Task Knock()
    {
        isKnocking = true;
        var hasEnded = await InternetChecker.HasEnded();
        // In the middle of a match its machine may have failed, and the match waits there for both.
        if (hasEnded && alone > 0 && InterruptHandling.Instance == null) GoHome();
        await Delay.RealSeconds(1);
        isKnocking = false;
    }
}
