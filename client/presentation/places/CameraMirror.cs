using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>A polished floor: a second camera looks up from below it, and what it sees lies softly on the floor.</summary>
public sealed class CameraMirror : Component
{
    private const int Height = 360;

    private readonly Material surface = new("mirror");
    private Camera? below;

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
        below ??= new SceneObject("mirror camera", Object).Add<Camera>(static camera => camera.Clear = Clear.Colour);
        var width = (int)(Height * main.Aspect);
        if (below.Target?.Width != width)
        {
            below.Target?.Dispose();
            below.Target = new RenderPicture(width, Height);
        }
        var (at, turn) = (main.Object.Position, main.Object.Euler);
        (below.Object.Position, below.Object.Euler) = (at with { Y = -at.Y }, turn with { X = -turn.X });
        (below.FieldOfView, below.Near, below.Far) = (main.FieldOfView, main.Near, main.Far);
        if (below.Target.Texture is { } seen) surface.Set("mirror", seen);
    }

    protected override void OnDestroyed() => below?.Target?.Dispose();
}
