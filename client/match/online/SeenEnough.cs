using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Two players look at the same film, each at his own device. It is over as soon as both have seen enough of it.</summary>
public sealed class SeenEnough
{
    private bool we, they;

    public SeenEnough() => NetworkService.Instance.ReceivedMessage += Hear;

    public static SeenEnough Instance => Game.Service<SeenEnough>();

    /// <summary>Also what still follows before the next ball is only to be looked at.</summary>
    public bool BothHave => we && they;

    /// <summary>There is something new to be seen.</summary>
    public void Begin() => we = they = false;

    public void Say()
    {
        if (we) return;
        we = true;
        PlayerLine.Tell(DecisionMsgType.eHasSeenEnough);
    }

    private void Hear(Envelope envelope) => they |= envelope.Decision?.DecisionType == (int)DecisionMsgType.eHasSeenEnough;
}
