using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>A ball that nobody bowls. Seen from the bat it is like the real one: as large, with the same rim and the same trail.</summary>
public sealed class FalseBall : Component
{
    private SceneObject figure = null!;
    private BallLook.Outline outline = null!;
    private Trail trail = null!;

    public PhysicsSceneManager Match { get; set; } = null!;

    /// <summary>Until somebody has let go of it, it is only a ball in his hand.</summary>
    public bool IsFlying { get; set { field = trail.IsDrawing = value; } }

    protected override void OnCreated()
    {
        figure = new SceneObject("False ball's figure", Object);
        figure.Add<ModelView>(static view => (view.Model, view.CastsShadow) = (Assets.Get<Model>("ball"), false));
        outline = figure.Add<BallLook.Outline>();
        trail = figure.Add<Trail>(static trail => (trail.Seconds, trail.Opacity, trail.IsDrawing) = (0.35f, 0.7f, false));
    }

    protected override void OnLateUpdate()
    {
        if (!IsFlying) return;
        var grown = BallLook.GrownAt(Position);
        figure.LocalScale = new Vector3(grown);
        outline.Radius = Match.IsBatting ? BallLook.Radius * grown * BallLook.Rim : 0;
        trail.Width = 2.4f * BallLook.Radius * grown;
        if (Match.actualBall.Get<BallLook>() is { } real) (trail.Head, trail.Tail) = real.TrailColours;
    }
}
