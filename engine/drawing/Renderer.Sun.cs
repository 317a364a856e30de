using System.Numerics;
using Raylib_cs;

namespace Quorvale.Engine;

// Shadows: a picture of depths as the sun sees them, or soft round spots on the ground.
public sealed partial class Renderer
{
    private const float MostShadowWidth = 70, FineShadows = 12;

    private uint sunBuffer, sunMap;
    private int sunSize;
    private float shadowReach;
    private Matrix4x4 sunSight = Matrix4x4.Identity;

    private void PrepareSunMap()
    {
        if (sunSize == level.Shadows) return;
        if (sunBuffer != 0) Rlgl.UnloadFramebuffer(sunBuffer);
        CardMemory.GiveBack(CardUse.Shadows, 4L * sunSize * sunSize);
        (sunBuffer, sunMap, sunSize) = (0, 0, level.Shadows);
        if (sunSize == 0) return;
        CardMemory.Take(CardUse.Shadows, 4L * sunSize * sunSize);
        sunBuffer = Rlgl.LoadFramebuffer();
        Rlgl.EnableFramebuffer(sunBuffer);
        sunMap = Rlgl.LoadTextureDepth(sunSize, sunSize, false);
        Rlgl.FramebufferAttach(sunBuffer, sunMap, FramebufferAttachType.Depth, FramebufferAttachTextureType.Texture2D, 0);
        Rlgl.DisableFramebuffer();
    }

    private void DrawSunMap()
    {
        pass++;
        var (middle, width) = ShadowArea();
        var look = Angles.Look(-air.SunFrom);
        var view = Matrix4x4.CreateFromQuaternion(Quaternion.Conjugate(look));
        // The area moves by whole points of the map: shadows of what stands still stay still.
        var step = width / sunSize;
        var at = Vector3.TransformNormal(middle, view);
        view.Translation = new Vector3(-MathF.Round(at.X / step) * step, -MathF.Round(at.Y / step) * step, -at.Z);
        const float Reach = 60;
        sunSight = view * new Matrix4x4(2 / width, 0, 0, 0, 0, 2 / width, 0, 0, 0, 0, 1 / Reach, 0, 0, 0, 0, 1);
        seen = sunSight;
        Rlgl.EnableFramebuffer(sunBuffer);
        Rlgl.Viewport(0, 0, sunSize, sunSize);
        gl!.ClearDepth();
        for (var i = 0; i < count; i++)
        {
            ref var item = ref items[i];
            item.IsInSunMap = item.View.CastsShadow && item.Radius <= LargeRadius && item.View.Opacity >= 0.5f && Vector3.Distance(item.Centre, middle) <= width
                && Vector3.Distance(item.Centre, eye) <= shadowReach;
            if (!item.IsInSunMap) continue;
            // Where the processor draws, the map is coarse, and every triangle counts.
            var gpu = level.IsEasy || Vector3.Distance(item.Centre, eye) > FineShadows ? item.View.Distant! : item.View.Near!;
            if (IsCopy(item, gpu))
            {
                AddCopy(gpu, item, "depth");
                continue;
            }
            var program = shaders!.Get("depth", item.IsSkinned ? Stance.Skinned : Stance.Still);
            Rlgl.EnableShader(program.Id);
            program.SetWhole(program.Place("viewProjection"), sunSight);
            program.Set(program.World, item.World);
            if (item.IsSkinned) program.Set(program.Bones, item.View.Pose);
            foreach (var layer in gpu.Layers)
            {
                layer.Mesh.Draw();
                Count(layer.Mesh);
            }
        }
        DrawCopies("depth");
        Rlgl.DisableFramebuffer();
    }

    /// <summary>
    /// The smallest square, in steps, around what casts a shadow close to the main camera: there eyes rest, and there the map
    /// has to be fine. Whoever stands farther away keeps a round shadow.
    /// </summary>
    private (Vector3 Middle, float Width) ShadowArea()
    {
        var camera = Camera.Main!;
        Begin(camera);
        var nearest = float.MaxValue;
        for (var i = 0; i < count; i++)
            if (items[i].IsSkinned && items[i].View.CastsShadow && Sees(items[i])) nearest = MathF.Min(nearest, Vector3.Distance(items[i].Centre, eye));
        shadowReach = MathF.Min(nearest == float.MaxValue ? 20 : MathF.Max(nearest * 2.5f, 12), MostShadowWidth);
        Vector3 from = new(float.MaxValue), to = new(float.MinValue);
        for (var i = 0; i < count; i++)
        {
            if (!items[i].View.CastsShadow || items[i].Radius > LargeRadius || !Sees(items[i]) || Vector3.Distance(items[i].Centre, eye) > shadowReach)
                continue;
            from = Vector3.Min(from, items[i].Centre);
            to = Vector3.Max(to, items[i].Centre);
        }
        if (from.X > to.X) return (eye + camera.Object.Forward * 10, 20);
        var width = MathF.Ceiling((MathF.Max(to.X - from.X, to.Z - from.Z) * 1.2f + 5) / 3) * 3;
        return ((from + to) / 2, MathF.Min(width, MostShadowWidth));
    }

    private void DrawRoundShadows()
    {
        var sun = air.SunFrom;
        var away = new Vector3(-sun.X, 0, -sun.Z) / MathF.Max(sun.Y, 0.3f);
        for (var i = 0; i < count; i++)
        {
            ref var item = ref items[i];
            if (!item.IsSkinned || !item.View.CastsShadow || item.View.Opacity <= 0 || !Sees(item)) continue;
            if (level.Shadows > 0 && item.IsInSunMap) continue;
            var animator = item.View.Animator!;
            if (animator.ShadowDrawn == pass) continue;
            animator.ShadowDrawn = pass;
            // A soft spot between the feet, and one that falls away from the sun, as long as the body is high.
            var hips = animator.HipsInWorld;
            // Its own place is where it stands, be it on a podium; its hips may be in the air.
            var ground = MathF.Max(animator.Object.Position.Y, 0);
            var high = hips.Y - ground;
            var strength = Math.Clamp(1.6f - high * 0.5f, 0.2f, 1) * item.View.Opacity;
            // A long shadow would hang in the air beyond a podium's edge.
            var isRaised = ground > 0.05f;
            var radius = isRaised ? 0.6f : 0.42f;
            flat!.Spot(hips with { Y = ground + 0.015f }, Vector3.UnitX * radius, Vector3.UnitZ * radius, 0.36f * strength);
            if (isRaised) continue;
            var tip = away * MathF.Min(high * 2, 2.4f);
            if (tip.Length() is > 0.3f and var length)
                flat.Spot(hips with { Y = 0.02f } + tip / 2, tip / length * (length / 2 + 0.35f),
                    new Vector3(-tip.Z, 0, tip.X) / length * 0.42f, 0.5f * strength);
        }
    }
}
