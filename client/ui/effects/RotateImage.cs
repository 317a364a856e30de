using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Turns a widget without end, also while the game stands still.</summary>
public sealed class RotateImage : Component
{
    public bool isClockWise;
    public float speed = 100;
    private Vector3 angle;

    protected override void OnStarted() => angle = Object.LocalEuler;

    protected override void OnUpdate()
    {
        angle.Z += speed * Time.RealDelta * (isClockWise ? 1 : -1);
        Object.LocalEuler = angle;
    }
}
