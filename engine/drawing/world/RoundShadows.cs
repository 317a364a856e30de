using System.Numerics;

namespace Quorvale.Engine;

/// <summary>Soft spots on the ground below whoever throws no shadow in the sun's map.</summary>
internal sealed class RoundShadows(Easel easel, Viewpoint view, ShownModels models)
{
    public void Draw(FlatBatch flat)
    {
        var sun = view.Air.SunFrom;
        var away = new Vector3(-sun.X, 0, -sun.Z) / MathF.Max(sun.Y, 0.3f);
        foreach (ref var model in models.All)
        {
            if (!model.IsSkinned || !model.View.CastsShadow || model.View.Opacity <= 0 || !view.Sees(model)) continue;
            if (easel.Level.Shadows > 0 && model.IsInSunMap) continue;
            var animator = model.View.Animator!;
            // A figure may be dressed in several models.
            if (animator.ShadowDrawn == easel.Pass) continue;
            animator.ShadowDrawn = easel.Pass;
            Draw(flat, animator, away, model.View.Opacity);
        }
    }

    /// <summary>A spot between the feet, and one that falls away from the sun, as long as the body is high.</summary>
    private static void Draw(FlatBatch flat, Animator animator, Vector3 away, float opacity)
    {
        var hips = animator.HipsInWorld;
        // Its own place is where it stands, be it on a podium; its hips may be in the air.
        var ground = MathF.Max(animator.Object.Position.Y, 0);
        var high = hips.Y - ground;
        var strength = Math.Clamp(1.6f - high * 0.5f, 0.2f, 1) * opacity;
        // A long shadow would hang in the air beyond a podium's edge.
        var isRaised = ground > 0.05f;
        var radius = isRaised ? 0.6f : 0.42f;
        flat.Spot(hips with { Y = ground + 0.015f }, Vector3.UnitX * radius, Vector3.UnitZ * radius, 0.36f * strength);
        if (isRaised) return;
        var tip = away * MathF.Min(high * 2, 2.4f);
        if (tip.Length() is > 0.3f and var length)
            flat.Spot(hips with { Y = 0.02f } + tip / 2, tip / length * (length / 2 + 0.35f), new Vector3(-tip.Z, 0, tip.X) / length * 0.42f, 0.5f * strength);
    }
}
