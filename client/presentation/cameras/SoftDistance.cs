using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// Keeps a menu's stands out of focus, so that one looks at the legends before them. Beside the camera of a place with soft parts: these
/// are drawn into a small picture, which the camera spreads behind everything.
/// </summary>
public sealed class SoftDistance : Component
{
    /// <summary>Where soft parts lie. Only this component's own camera looks there.</summary>
    public const int Layer = 30;

    private Camera near = null!, far = null!;

    /// <summary>Height of the small picture in pixels: the fewer, the softer.</summary>
    public int Lines { get; set; } = 200;

    protected override void OnCreated()
    {
        near = Object.Get<Camera>()!;
        near.Layers &= ~(1u << Layer);
        far = new SceneObject("Distance camera", Object).Add<Camera>(static camera => camera.Layers = 1u << Layer);
    }

    protected override void OnLateUpdate()
    {
        var width = (int)MathF.Round(Lines * near.Aspect);
        far.FieldOfView = near.FieldOfView;
        if (far.Target is { } picture && picture.Width == width && picture.Height == Lines) return;
        far.Target?.Dispose();
        near.Backdrop = far.Target = new RenderPicture(width, Lines);
    }

    protected override void OnDestroyed() => far.Target?.Dispose();
}
