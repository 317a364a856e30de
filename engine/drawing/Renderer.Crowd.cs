/*
 * Keeps one small picture of spectators and lends it to the shaders that paint crowds. Prepare
 * calls UseCrowdTile when a crowd layer is drawn at an easy level: that binds the picture, takes
 * the seats' colour and raises crowdIsSeen. PaintCrowdTile lowers the flag and paints anew, so a
 * crowd out of sight costs no painting after the first. A changed seat colour therefore reaches
 * the tile only at its next painting.
 */
using System.Numerics;
using Raylib_cs;

namespace Quorvale.Engine;

// Where the processor draws by itself, thousands of spectators are too many: a few hundred are painted now and then, and repeated.
public sealed partial class Renderer
{
    private const double SecondsBetweenCrowds = 0.2;
    private const int TileWidth = 1104, TileHeight = 320;

    private RenderPicture? crowdTile;
    private Vector3 seatColour = new(0.03f, 0.13f, 0.5f);
    private double crowdPainted = double.MinValue;

    /// <summary>At first nobody knows: an unpainted crowd would be white.</summary>
    private bool crowdIsSeen = true;

    private void UseCrowdTile(ShaderProgram program, ModelView view, GpuModel gpu)
    {
        crowdIsSeen = true;
        // The last material named Crowd wins. Materials beyond the palette read its last entry: if
        // MostColours were 8, material 9 would read colour 7.
        for (var i = 0; i < gpu.Model.Materials.Count; i++)
            if (gpu.Model.Materials[i].Name == "Crowd") seatColour = view.Palette(gpu.Model, MaterialTable)[Math.Min(i, GpuModel.MostColours - 1)].AsVector3();
        program.SetTexture(program.Place("tile"), crowdTile?.Texture is { } texture ? texture.Id : Rlgl.GetTextureIdDefault(), 4);
    }

    /// <summary>That of the place which is there now.</summary>
    private Material? CrowdMaterial
    {
        get
        {
            foreach (var view in views.All)
                foreach (var material in view.Materials.Values)
                    if (material.Shader == "crowd") return material;
            return null;
        }
    }

    private void PaintCrowdTile()
    {
        // Without a crowd material the flag stays up, so the tile is painted as soon as one turns
        // up.
        if (!crowdIsSeen || Time.RealNow - crowdPainted < SecondsBetweenCrowds || CrowdMaterial is not { } crowd) return;
        (crowdIsSeen, crowdPainted) = (false, Time.RealNow);
        crowdTile ??= new RenderPicture(TileWidth, TileHeight, shrinks: true);
        Rlgl.EnableFramebuffer(crowdTile.Framebuffer);
        // The viewport keeps this size afterwards, so whoever draws next has to set its own.
        Rlgl.Viewport(0, 0, TileWidth, TileHeight);
        Rlgl.DisableDepthTest();
        var program = shaders!.Get("crowdtile", Stance.Sky);
        Rlgl.EnableShader(program.Id);
        program.Set(program.Place("seconds"), Seconds);
        program.Set(program.Place("seats"), seatColour);
        Apply(program, crowd);
        skyMesh!.Draw();
        Count(skyMesh);
        Rlgl.EnableDepthTest();
        Rlgl.DisableFramebuffer();
        crowdTile.ShrinkFarther();
        Raylib.SetTextureWrap(crowdTile.Texture!.Value, TextureWrap.Repeat);
    }
}
