using System.Numerics;
using Raylib_cs;

namespace Quorvale.Engine;

/// <summary>A picture of depths as the sun sees them: whatever lies behind them is in the shadow.</summary>
internal sealed class SunMap(Easel easel, Viewpoint view, ShownModels models) : IDisposable
{
    private const float MostWidth = 70, FineMetres = 12, Depth = 60;

    private uint buffer, map;
    private int size;
    private float reach;
    private Matrix4x4 sight = Matrix4x4.Identity;

    /// <summary>Makes room for it, as large as today's quality wants it.</summary>
    public void Prepare()
    {
        if (size == easel.Level.Shadows) return;
        if (buffer != 0) Rlgl.UnloadFramebuffer(buffer);
        CardMemory.GiveBack(CardUse.Shadows, 4L * size * size);
        (buffer, map, size) = (0, 0, easel.Level.Shadows);
        if (size == 0) return;
        CardMemory.Take(CardUse.Shadows, 4L * size * size);
        buffer = Rlgl.LoadFramebuffer();
        Rlgl.EnableFramebuffer(buffer);
        map = Rlgl.LoadTextureDepth(size, size, false);
        Rlgl.FramebufferAttach(buffer, map, FramebufferAttachType.Depth, FramebufferAttachTextureType.Texture2D, 0);
        Rlgl.DisableFramebuffer();
    }

    public void GiveTo(ShaderProgram program)
    {
        program.SetWhole(program.Place("sunViewProjection"), sight);
        program.SetTexture(program.Place("sunDepth"), map, 5);
    }

    public void Draw(CopyPainter copies)
    {
        easel.BeginPass();
        var (middle, width) = Area();
        var look = Angles.Look(-view.Air.SunFrom);
        var turn = Matrix4x4.CreateFromQuaternion(Quaternion.Conjugate(look));
        // The area moves by whole points of the map: shadows of what stands still stay still.
        var step = width / size;
        var at = Vector3.TransformNormal(middle, turn);
        turn.Translation = new Vector3(-MathF.Round(at.X / step) * step, -MathF.Round(at.Y / step) * step, -at.Z);
        view.Sight = sight = turn * new Matrix4x4(2 / width, 0, 0, 0, 0, 2 / width, 0, 0, 0, 0, 1 / Depth, 0, 0, 0, 0, 1);
        Rlgl.EnableFramebuffer(buffer);
        Rlgl.Viewport(0, 0, size, size);
        easel.Card.ClearDepth();
        foreach (ref var model in models.All)
        {
            model.IsInSunMap = model.View.CastsShadow && !model.IsLarge && model.View.Opacity >= 0.5f && Vector3.Distance(model.Centre, middle) <= width
                && view.DistanceTo(model) <= reach;
            if (model.IsInSunMap) Draw(model, copies);
        }
        copies.Draw("depth");
        Rlgl.DisableFramebuffer();
    }

    /// <summary>The pixels around all shadows that it throws onto the ground.</summary>
    public PixelBox ShadowedGround()
    {
        var seen = new SeenGround(view.Sight);
        var slope = new Vector2(view.Air.SunFrom.X, view.Air.SunFrom.Z) / MathF.Max(view.Air.SunFrom.Y, 0.1f);
        foreach (ref var model in models.All)
        {
            if (!model.IsInSunMap) continue;
            var (breadth, height) = model.IsSkinned ? (1.3f, model.View.Animator!.HipsInWorld.Y + 1.3f) : (model.Radius, model.Centre.Y + model.Radius);
            var foot = new Vector2(model.Centre.X, model.Centre.Z);
            var tip = foot - slope * MathF.Max(height, 0);
            seen.Add(Vector2.Min(foot, tip) - new Vector2(breadth), Vector2.Max(foot, tip) + new Vector2(breadth));
        }
        return seen.Within(view.Window);
    }

    public void Dispose()
    {
        if (buffer != 0) Rlgl.UnloadFramebuffer(buffer);
    }

    private void Draw(in ShownModel model, CopyPainter copies)
    {
        // Where the processor draws, the map is coarse, and every triangle counts.
        var mesh = easel.Level.IsEasy || view.DistanceTo(model) > FineMetres ? model.View.Distant! : model.View.Near!;
        if (CopyPainter.IsCopy(model, mesh))
        {
            copies.Add(mesh, model, "depth");
            return;
        }
        var program = easel.Shaders.Get("depth", model.IsSkinned ? Stance.Skinned : Stance.Still);
        Rlgl.EnableShader(program.Id);
        program.SetWhole(program.Place("viewProjection"), sight);
        program.Set(program.World, model.World);
        if (model.IsSkinned) program.Set(program.Bones, model.View.Pose);
        foreach (var layer in mesh.Layers)
        {
            layer.Mesh.Draw();
            easel.Count(layer.Mesh);
        }
    }

    /// <summary>
    /// The smallest square, in steps, around what casts a shadow close to the main camera: there eyes rest, and there the map
    /// has to be fine. Whoever stands farther away keeps a round shadow.
    /// </summary>
    private (Vector3 Middle, float Width) Area()
    {
        var camera = Camera.Main!;
        view.Take(camera);
        var nearest = float.MaxValue;
        foreach (ref var model in models.All)
            if (model.IsSkinned && model.View.CastsShadow && view.Sees(model)) nearest = MathF.Min(nearest, view.DistanceTo(model));
        reach = MathF.Min(nearest == float.MaxValue ? 20 : MathF.Max(nearest * 2.5f, 12), MostWidth);
        Vector3 from = new(float.MaxValue), to = new(float.MinValue);
        foreach (ref var model in models.All)
        {
            if (!model.View.CastsShadow || model.IsLarge || !view.Sees(model) || view.DistanceTo(model) > reach) continue;
            from = Vector3.Min(from, model.Centre);
            to = Vector3.Max(to, model.Centre);
        }
        if (from.X > to.X) return (view.Eye + camera.Object.Forward * 10, 20);
        var width = MathF.Ceiling((MathF.Max(to.X - from.X, to.Z - from.Z) * 1.2f + 5) / 3) * 3;
        return ((from + to) / 2, MathF.Min(width, MostWidth));
    }
}
