using System.Numerics;
using Raylib_cs;

namespace Quorvale.Engine;

/// <summary>Draws the models that a camera sees: first what is solid, from near to far, then what lets light through, from far to near.</summary>
internal sealed class ModelPainter(Easel easel, Viewpoint view, ShownModels models, Lighting lighting, CopyPainter copies, SunMap sun,
    PaintedPlace place, PaintedCrowd crowd)
{
    /// <summary>Beyond those that materials take.</summary>
    private const int PrintSlot = 12;

    private bool anyClear, anyFaded;

    public void DrawSolid()
    {
        foreach (ref var model in models.Seen)
        {
            if (model.View.Opacity < 1)
            {
                anyFaded |= model.View.Opacity > 0;
                continue;
            }
            if (IsGround(model)) copies.Draw();
            var mesh = MeshOf(model);
            if (CopyPainter.IsCopy(model, mesh)) copies.Add(mesh, model);
            else DrawLayers(model, mesh, isClear: false);
        }
        copies.Draw();
    }

    /// <summary>Surfaces that let light through.</summary>
    public void DrawClear()
    {
        if (!anyClear) return;
        anyClear = false;
        Rlgl.EnableColorBlend();
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
        Rlgl.DisableDepthMask();
        var seen = models.Seen;
        for (var i = seen.Length - 1; i >= 0; i--)
        {
            ref var model = ref seen[i];
            var mesh = MeshOf(model);
            if (model.View.Opacity < 1 || CopyPainter.IsCopy(model, mesh)) continue;
            if (model.View.Material is { IsTransparent: true })
            {
                // A figure of light is seen from outside only: no teeth and lids may shine through its head.
                BeginOutline();
                DrawLayers(model, mesh, isClear: true);
                EndOutline();
            }
            DrawLayers(model, mesh, isClear: true);
        }
        Rlgl.DisableColorBlend();
        Rlgl.EnableDepthMask();
    }

    /// <summary>
    /// Whoever fades away is like a picture on glass: one sees through him, but not into him. He comes last, for the
    /// trail of a ball shines through him, too.
    /// </summary>
    public void DrawFaded()
    {
        if (!anyFaded) return;
        anyFaded = false;
        Rlgl.EnableColorBlend();
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
        var seen = models.Seen;
        for (var i = seen.Length - 1; i >= 0; i--)
        {
            ref var model = ref seen[i];
            if (model.View.Opacity is <= 0 or >= 1) continue;
            BeginOutline();
            DrawAll(model);
            EndOutline();
            DrawAll(model);
        }
        Rlgl.DisableColorBlend();
        Rlgl.EnableDepthMask();
    }

    private void DrawAll(in ShownModel model)
    {
        var mesh = MeshOf(model);
        foreach (var layer in mesh.Layers) Draw(model, mesh, layer, model.View.Material ?? layer.Own);
    }

    /// <summary>Until its end only the depth is drawn: how far something reaches.</summary>
    private static void BeginOutline()
    {
        Rlgl.EnableDepthMask();
        Rlgl.ColorMask(false, false, false, false);
    }

    private static void EndOutline()
    {
        Rlgl.ColorMask(true, true, true, true);
        Rlgl.DisableDepthMask();
    }

    private GpuModel MeshOf(in ShownModel model) =>
        view.SeenDistance(model.Distance) > easel.Level.NearFigures ? model.View.Distant! : model.View.Near!;

    private static bool IsGround(in ShownModel model) => model.IsLarge && !model.IsSkinned;

    private void DrawLayers(in ShownModel model, GpuModel mesh, bool isClear)
    {
        foreach (var layer in mesh.Layers)
        {
            var material = model.View.Material ?? layer.Own;
            if (material is { IsTransparent: true } == isClear)
            {
                if (easel.Level.IsEasy && mesh.HasGround && IsGround(model)) DrawGround(model, mesh, layer, material);
                else Draw(model, mesh, layer, material);
            }
            else if (!isClear) anyClear = true;
        }
    }

    /// <summary>
    /// Where the processor draws by itself, a whole ground with its stands costs the most. It is lit at its corners, and only the part of
    /// the picture that needs it is painted finely or looks for shadows.
    /// </summary>
    private void DrawGround(in ShownModel model, GpuModel mesh, GpuModel.Layer layer, Material? material)
    {
        if (layer.Detail is not { } detail)
        {
            Draw(model, mesh, layer, material, Finish.Plain | Finish.Shadowless);
            return;
        }
        var window = view.Window;
        var (fine, rest) = easel.Level.Shadows > 0 ? (sun.ShadowedGround(), Finish.Shadowless) : (Detailed(detail), Finish.Bare);
        Rlgl.EnableScissorTest();
        DrawWithin(fine, model, mesh, layer, material, Finish.Plain);
        DrawWithin(window with { Top = fine.Bottom }, model, mesh, layer, material, Finish.Plain | rest);
        DrawWithin(window with { Bottom = fine.Top }, model, mesh, layer, material, Finish.Plain | rest);
        DrawWithin(fine with { Left = window.Left, Right = fine.Left }, model, mesh, layer, material, Finish.Plain | rest);
        DrawWithin(fine with { Left = fine.Right, Right = window.Right }, model, mesh, layer, material, Finish.Plain | rest);
        Rlgl.DisableScissorTest();
    }

    private PixelBox Detailed(Vector2 half)
    {
        var seen = new SeenGround(view.Sight);
        seen.Add(-half, half);
        return seen.Within(view.Window);
    }

    private void DrawWithin(PixelBox box, in ShownModel model, GpuModel mesh, GpuModel.Layer layer, Material? material, Finish finish)
    {
        if (box.IsEmpty) return;
        Rlgl.Scissor(box.Left, box.Bottom, box.Right - box.Left, box.Top - box.Bottom);
        Draw(model, mesh, layer, material, finish);
    }

    private void Draw(in ShownModel model, GpuModel mesh, GpuModel.Layer layer, Material? material, Finish finish = Finish.Whole)
    {
        var shaders = easel.ShadersFor(isClose: model.IsSkinned && view.DistanceTo(model) < view.ReachOf(easel.Level.Portrait));
        var (name, stance) = (material?.Shader ?? layer.Shader, model.IsSkinned ? Stance.Skinned : Stance.Still);
        if (model.View.Opacity < 1) finish |= Finish.Faded;
        if (IsPaintedByMatter(model, name, layer))
            foreach (var (matter, first, corners) in easel.IsFine(shaders) ? layer.Stretches : layer.ShirtAndRest)
            {
                Prepare(shaders.Get(name, stance, finish, matter), model, mesh, layer, material);
                layer.Mesh.Draw(first, corners);
            }
        else
        {
            Prepare(shaders.Get(name, stance, finish), model, mesh, layer, material);
            layer.Mesh.Draw();
        }
        easel.Count(layer.Mesh);
    }

    /// <summary>
    /// A processor works out all that a shader might do with a pixel, and then keeps one of it: fine paint for cloth, skin, hair and wood at once
    /// costs it several times what each of them costs.
    /// </summary>
    private bool IsPaintedByMatter(in ShownModel model, string shader, GpuModel.Layer layer) =>
        model.IsSkinned && shader == "lit" && (easel.Level.IsEasy || easel.IsFine(easel.Shaders)) && layer.Mesh.Blocks == 1;

    /// <summary>Gives a shader all that it must know of a thing.</summary>
    private void Prepare(ShaderProgram program, in ShownModel model, GpuModel mesh, GpuModel.Layer layer, Material? material)
    {
        var shown = model.View;
        lighting.Use(program);
        program.Set(program.World, model.World);
        program.Set(program.Opacity, shown.Opacity);
        program.Set(program.Soil, shown.Soil);
        program.Set(program.Weave, shown.Weave);
        if (program.Printed >= 0)
        {
            program.Set(program.Printed, shown.Print is null ? Vector3.Zero : shown.PrintedPart);
            if (shown.Print is { } print) program.SetTexture(program.Place("prints"), print.Texture, PrintSlot);
        }
        if (model.IsSkinned) program.Set(program.Bones, shown.Pose);
        program.Set(program.Palette, shown.Palette(mesh.Model));
        material?.GiveTo(program);
        if (!easel.Level.IsEasy) return;
        if (layer.Shader == "crowd") crowd.GiveTo(program, shown, mesh);
        else if (layer.Detail is not null) place.GiveGroundTo(program);
    }
}
