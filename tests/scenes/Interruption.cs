using Quorvale.Engine;
using static Quorvale.InterruptHandling;

namespace Quorvale.Scenes;

/// <summary>A match that stands still after three seconds. STATUS=eOpponentDisconnected and its like say why.</summary>
public sealed class Interruption : ShortMatchScene
{
    public override void Build()
    {
        base.Build();
        new SceneObject(nameof(UIController)).Add<UIController>();
        var match = new SceneObject("interruptions").Add<InterruptHandling>();
        var status = Enum.TryParse<InterruptHandlingStatus>(Environment.GetEnvironmentVariable("STATUS"), out var asked) ? asked : InterruptHandlingStatus.eMeDisconnected;
        match.After(3, () => match.SetInterruptHandlingStatus(status, 24));
    }
}
