using Quorvale.Engine;

namespace Quorvale;

/// <summary>A polished floor: a second camera looks up from below it, and what it sees lies softly on the floor.</summary>
public sealed class CameraMirror : Component
{
    private const int Height = 360;

    private readonly Material surface = new("mirror");
    private Camera? rtCamera;

    /// <summary>How much of what stands on the floor one sees in it.</summary>
    public float ReflectionStrength { set => surface.Set("strength", value); }

    /// <summary>All surfaces of these materials become one mirror.</summary>
    public void Polish(ModelView floor, params ReadOnlySpan<string> materials)
    {
        foreach (var material in materials) floor.Use(material, surface);
    }

    /// <summary>After the camera that it follows has moved.</summary>
    protected override void OnLateUpdate()
    {
        if (Camera.Main is not { Target: null } main) return;
        rtCamera ??= new SceneObject("mirror camera", Object).Add<Camera>(static camera => camera.Clear = Clear.Colour);
        var width = (int)(Height * main.Aspect);
        if (rtCamera.Target?.Width != width)
        {
            rtCamera.Target?.Dispose();
            rtCamera.Target = new RenderPicture(width, Height);
            surface.Set("mirror", rtCamera.Target);
        }
        var (at, turn) = (main.Object.Position, main.Object.Euler);
        (rtCamera.Object.Position, rtCamera.Object.Euler) = (at with { Y = -at.Y }, turn with { X = -turn.X });
        (rtCamera.FieldOfView, rtCamera.Near, rtCamera.Far) = (main.FieldOfView, main.Near, main.Far);
    }

    protected override void OnDestroyed() => rtCamera?.Target?.Dispose();
}
