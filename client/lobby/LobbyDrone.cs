using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The umpires' drone on a free day: it hovers over the training ground and looks on. Its sign stays at home.</summary>
public sealed class LobbyDrone : Component
{
    protected override void OnCreated() => Object.Add<DroneState>();

    protected override void OnUpdate()
    {
        var time = (float)Time.RealNow;
        Object.LocalPosition = new Vector3(0.2f * MathF.Sin(time * 0.5f), 0.12f * MathF.Sin(time * 1.3f), 0.2f * MathF.Cos(time * 0.4f));
        Object.LocalEuler = new Vector3(4 * MathF.Sin(time * 0.9f), 18 * MathF.Sin(time * 0.35f), -6 * MathF.Cos(time * 0.5f));
    }
}
