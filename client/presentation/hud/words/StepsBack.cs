using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>What nobody needs while the ball comes is faint then, or not there. It returns to whoever points at it.</summary>
public sealed class StepsBack : Component
{
    /// <summary>Canvas units around it, and seconds until it has come or gone.</summary>
    private const float Near = 48, Seconds = 0.3f;

    /// <summary>How clearly it stands there for those who look elsewhere.</summary>
    public Func<float> Seen { get; set; } = static () => 1;

    protected override void OnUpdate()
    {
        var (part, goal) = ((Widget)Object, Seen());
        if (goal < 1 && IsPointedAt(part, Near)) goal = 1;
        if (part.Opacity == goal) return;
        var step = Time.RealDelta / Seconds;
        part.Opacity = Math.Clamp(goal, part.Opacity - step, part.Opacity + step);
    }

    public static bool IsPointedAt(Widget part, float near)
    {
        var host = Game.Current.Host;
        if (host.HidesArrow) return false;
        var (at, box) = (part.FromCanvas(Game.Service<Canvases>().FromWindow(host.Hover)), part.Box);
        return Vector2.DistanceSquared(at, Vector2.Clamp(at, box.Min, box.Max)) <= near * near;
    }
}
