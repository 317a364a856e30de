using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// Keeps a menu's stands out of focus, so that one looks at the legends before them. Beside the camera of a place with soft parts: these
/// are drawn into a small picture, that one into smaller ones, and the last the camera spreads behind everything.
/// </summary>
public sealed class LobbyDepthManager : Component
{
    /// <summary>Where soft parts lie. Only this component's own camera looks there.</summary>
    public const int Layer = 30;

    /// <summary>Heights of the pictures in pixels. Steps much greater than these would show as squares.</summary>
    private static readonly int[] Lines = [270, 150, 90];

    private readonly Camera[] steps = new Camera[Lines.Length];
    private Camera near = null!;

    protected override void OnCreated()
    {
        near = Object.Get<Camera>()!;
        near.Layers &= ~(1u << Layer);
        for (var i = 0; i < steps.Length; i++)
        {
            steps[i] = new SceneObject("Distance camera", Object).Add<Camera>();
            (steps[i].Layers, steps[i].Order) = (i == 0 ? 1u << Layer : 0, near.Order - steps.Length + i);
        }
    }

    protected override void OnLateUpdate()
    {
        steps[0].FieldOfView = float.RadiansToDegrees(2 * MathF.Atan(near.Rise));
        for (var i = 0; i < steps.Length; i++)
        {
            var width = (int)MathF.Round(Lines[i] * near.Aspect);
            if (steps[i].Target?.Width == width) continue;
            steps[i].Target?.Dispose();
            (i + 1 < steps.Length ? steps[i + 1] : near).Backdrop = steps[i].Target = new RenderPicture(width, Lines[i]);
        }
    }

    protected override void OnDestroyed()
    {
        foreach (var step in steps) step.Target?.Dispose();
    }
}
