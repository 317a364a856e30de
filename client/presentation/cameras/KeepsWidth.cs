using Quorvale.Engine;

namespace Quorvale;

/// <summary>Lets a camera see as much from left to right in a narrow window as in a usual one: nobody at the sides is cut off.</summary>
public sealed class KeepsWidth : Component
{
    private const float Usual = 16f / 9;

    /// <summary>The height of the view in a usual window, in degrees.</summary>
    public float View { get; set; }

    protected override void OnCreated() => View = Object.Get<Camera>()!.FieldOfView;

    protected override void OnUpdate()
    {
        var camera = Object.Get<Camera>()!;
        var height = MathF.Tan(float.DegreesToRadians(View / 2)) * MathF.Max(1, Usual / camera.Aspect);
        camera.FieldOfView = float.RadiansToDegrees(2 * MathF.Atan(height));
    }
}
