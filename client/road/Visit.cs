using Quorvale.Engine;

namespace Quorvale;

/// <summary>While the player is in somebody else's game: when that one has ended, he goes home.</summary>
public sealed class Visit : Component
{
    /// <summary>Seconds after which a line that is gone does not come back.</summary>
    private const float Patience = 15;

    private float alone;

    /// <returns>False where he is at home already.</returns>
    public static bool GoHome()
    {
        if (AppConfig.Servers.Visited is not { } host) return false;
        AppConfig.Servers.Visited = null;
        AppService.Instance.Restart($"{host.Game} HAS ENDED. YOU'RE BACK HOME.");
        return true;
    }

    protected override void OnUpdate()
    {
        // A match knows what to do without a line.
        var isAlone = !NetworkService.Instance.IsConnected && PhysicsSceneManager.Instance == null;
        if ((alone = isAlone ? alone + Time.RealDelta : 0) < Patience) return;
        alone = 0;
        GoHome();
    }
}
