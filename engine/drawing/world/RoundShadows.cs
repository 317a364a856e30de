using System.Numerics;

namespace Quorvale.Engine;

/// <summary>Soft spots on the ground below whoever throws no shadow in the sun's map.</summary>
internal sealed class RoundShadows(Easel easel, Viewpoint view, ShownModels models)
{
    private static readonly (string From, string To, float Width, float Strength)[] Limbs =
    [
        ("Toes.L", "UpperLeg.L", 0.24f, 0.50f), ("Toes.R", "UpperLeg.R", 0.24f, 0.50f), ("Hips", "Neck", 0.42f, 0.46f),
        ("UpperArm.L", "Hand.L", 0.18f, 0.28f), ("UpperArm.R", "Hand.R", 0.18f, 0.28f),
    ];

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

    /// <summary>A spot below the hips, and soft limbs on the ground that fall away from the sun: they run when the body runs.</summary>
    private static void Draw(FlatBatch flat, Animator animator, Vector3 away, float opacity)
    {
        var hips = animator.HipsInWorld;
        // Its own place is where it stands, be it on a podium; its hips may be in the air.
        var ground = MathF.Max(animator.Object.Position.Y, 0);
        var strength = Math.Clamp(1.6f - (hips.Y - ground) * 0.5f, 0.2f, 1) * opacity;
        // A long shadow would hang in the air beyond a podium's edge.
        var isRaised = ground > 0.05f;
        var radius = isRaised ? 0.6f : 0.42f;
        flat.Spot(hips with { Y = ground + 0.015f }, Vector3.UnitX * radius, Vector3.UnitZ * radius, 0.36f * strength);
        if (isRaised) return;
        foreach (var limb in Limbs)
        {
            var (from, to) = (Fall(animator.BoneInWorld(limb.From), away), Fall(animator.BoneInWorld(limb.To), away));
            var way = to - from;
            var length = way.Length();
            if (length < 0.01f) continue;
            way /= length;
            flat.Spot((from + to) / 2, way * (length / 2 + limb.Width * 0.8f), new Vector3(-way.Z, 0, way.X) * limb.Width, limb.Strength * opacity);
        }
        var head = Fall(animator.BoneInWorld("Head") + new Vector3(0, 0.2f, 0), away);
        flat.Spot(head, Vector3.UnitX * 0.46f, Vector3.UnitZ * 0.46f, 0.44f * opacity);
    }

    private static Vector3 Fall(Vector3 point, Vector3 away) => (point + away * MathF.Max(point.Y, 0)) with { Y = 0.02f };
}
