/*
 * Paints a tile of spectators into a picture now and then, for the crowd's shader to repeat over
 * the stands. GiveTo runs while stands are being drawn: it binds the latest tile, notes the colour
 * of the seats and asks for another painting through isSeen. Paint answers that request when it is
 * next called, with the colour noted last.
 */
using System.Numerics;
using Raylib_cs;

namespace Quorvale.Engine;

/// <summary>Where the processor draws by itself, thousands of spectators are too many: a few hundred are painted now and then, and repeated.</summary>
internal sealed class PaintedCrowd(Easel easel) : IDisposable
{
    public const int Width = 1104, Height = 320;

    private const double SecondsBetween = 0.2;

    private readonly Views views = Game.Service<Views>();
    private RenderPicture? tile;
    private Vector3 seats = new(0.03f, 0.13f, 0.5f);
    private double painted = double.MinValue;

    /// <summary>At first nobody knows: an unpainted crowd would be white.</summary>
    private bool isSeen = true;

    public void GiveTo(ShaderProgram program, ModelView view, GpuModel mesh)
    {
        isSeen = true;
        // Palette entries follow the order of the model's materials, and a material past the last
        // entry takes the last one.
        for (var i = 0; i < mesh.Model.Materials.Count; i++)
            if (mesh.Model.Materials[i].Name == "Crowd") seats = view.Palette(mesh.Model)[Math.Min(i, GpuModel.MostColours - 1)].AsVector3();
        program.SetTexture(program.Place("tile"), tile?.Texture is { } texture ? texture.Id : Rlgl.GetTextureIdDefault(), 4);
    }

    public void Paint()
    {
        // Too early or without a crowd, the request stays open, for isSeen is cleared only below.
        // The first painting need not wait, as painted starts at the lowest double.
        if (!isSeen || Time.RealNow - painted < SecondsBetween || CrowdHere is not { } crowd) return;
        (isSeen, painted) = (false, Time.RealNow);
        Easel.Aim(tile ??= new RenderPicture(Width, Height, shrinks: true));
        Rlgl.DisableDepthTest();
        var program = easel.Shaders.Get("crowdtile", Stance.Sky);
        Rlgl.EnableShader(program.Id);
        program.Set(program.Place("seconds"), easel.Seconds);
        program.Set(program.Place("seats"), seats);
        crowd.GiveTo(program);
        easel.PaintAll();
        Rlgl.EnableDepthTest();
        Rlgl.DisableFramebuffer();
        tile.ShrinkFarther();
        Raylib.SetTextureWrap(tile.Texture!.Value, TextureWrap.Repeat);
    }

    public void Dispose() => tile?.Dispose();

    /// <summary>That of the place which is there now.</summary>
    private Material? CrowdHere
    {
        get
        {
            foreach (var view in views.All)
                foreach (var material in view.Materials.Values)
                    if (material.Shader == "crowd") return material;
            return null;
        }
    }
}
