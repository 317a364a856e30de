using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Sparks that rise behind the captains while an opponent is sought, and rush when one is found.</summary>
public sealed class MatchmakingFeelManager : Component
{
    private const float Behind = 2.6f, Rush = 1.1f;

    private Particles sparks = null!;

    protected override void OnCreated() =>
        sparks = new SceneObject("Sparks", Object) { LocalPosition = new Vector3(0, -1, Behind) }.Add<Particles>(static each => each.Style = "Search");

    /// <param name="cloudSimulationSpeed">How many times as fast the sparks fly for a moment.</param>
    public void FoundMatch(float cloudSimulationSpeed)
    {
        (sparks.SimulationSpeed, sparks.Amount) = (cloudSimulationSpeed, 2);
        this.After(Rush, () => (sparks.SimulationSpeed, sparks.Amount) = (1, 1));
    }
}
