using System.Numerics;
using Raylib_cs;

namespace Quorvale.Engine;

// Where the processor draws by itself, ground and sky are painted once, as finely as a graphics card paints them each time, and only
// laid out afterwards.
public sealed partial class Renderer
{
    private const int LawnWidth = 1024, MiddleWidth = 512, MiddleLength = 1024, DomeWidth = 1024;
    private const double SecondsBetweenPaintings = 0.7;

    private static readonly QualityLevel Fine = QualityLevel.Of(Quality.High) with { Shadows = 0 };

    private static readonly Matter[] MattersOfFigures = [.. Enum.GetValues<Matter>().Except([Matter.Lamps, Matter.Windows])];

    private Shaders? fine, fineInSun;
    private RenderPicture? lawn, middle, dome;
    private Material? lawnMaterial;
    private int lawnVersion;
    private double painted;
    private float fineReach;
    private Surroundings? lawnAir, domeAir;

    /// <summary>Paints anew what is seen and has changed.</summary>
    private void PaintSurroundings()
    {
        var (light, ground) = (Surroundings.Current, FindGround());
        // While the sun sinks, now and then is enough.
        var isNewPlace = dome is null || ground is not null && (lawn is null || ground.Own != lawnMaterial);
        if (!isNewPlace && Time.RealNow - painted < SecondsBetweenPaintings) return;
        if (!ReferenceEquals(light, domeAir))
        {
            Paint(dome ??= new RenderPicture(DomeWidth, DomeWidth, shrinks: true), "sky", Finish.Painted, null, light);
            (domeAir, painted) = (light, Time.RealNow);
        }
        if (ground is null) return;
        if (ReferenceEquals(light, lawnAir) && ground.Own == lawnMaterial && (ground.Own?.Version ?? 0) == lawnVersion) return;
        Paint(lawn ??= new RenderPicture(LawnWidth, LawnWidth, shrinks: true), ground.Shader, Finish.Painted | Finish.Bare, ground.Own, light);
        Paint(middle ??= new RenderPicture(MiddleWidth, MiddleLength, shrinks: true), ground.Shader, Finish.Painted, ground.Own, light);
        (lawnMaterial, lawnVersion, lawnAir, painted) = (ground.Own, ground.Own?.Version ?? 0, light, Time.RealNow);
    }

    /// <summary>Those of a graphics card, for the length of one picture.</summary>
    private void UseFineShaders() => (level, shaders) = (Fine, fine ??= new Shaders(Fine));

    /// <summary>Whoever fills a third of the picture is painted finely in all qualities: one looks at him.</summary>
    private Shaders ShadersFor(in Item item) =>
        level.IsEasy && item.IsSkinned && Vector3.Distance(item.Centre, eye) < fineReach ? fineInSun ?? fine ?? shaders! : shaders!;

    /// <summary>
    /// A processor works out all that a shader might do with a pixel, and then keeps one of it: fine paint for cloth, skin, hair and wood at once
    /// costs it several times what each of them costs.
    /// </summary>
    private bool IsPaintedByMatter(in Item item, string shader, GpuModel.Layer layer) =>
        item.IsSkinned && shader == "lit" && (level.IsEasy || IsFine(shaders!)) && layer.Mesh.Blocks == 1;

    private bool IsFine(Shaders which) => which == fine || which == fineInSun;

    /// <summary>Getting shaders ready takes a moment that nobody notices now, but would when the first legend steps forward.</summary>
    private void PrepareFineShaders()
    {
        fineInSun?.Dispose();
        fineInSun = null;
        if (!level.IsEasy) return;
        fine ??= new Shaders(Fine);
        foreach (var matter in MattersOfFigures) fine.Get("lit", Stance.Skinned, only: matter);
        fine.Get("lit", Stance.Still);
        if (level.Shadows == 0) return;
        fineInSun = new Shaders(Fine with { Shadows = level.Shadows });
        foreach (var matter in MattersOfFigures) fineInSun.Get("lit", Stance.Skinned, only: matter);
    }

    private GpuModel.Layer? FindGround()
    {
        for (var i = 0; i < count; i++)
            if (items[i].View.Near is { HasGround: true } gpu)
                foreach (var layer in gpu.Layers)
                    if (layer.Detail is not null) return layer;
        return null;
    }

    private void Paint(RenderPicture into, string shader, Finish finish, Material? material, Surroundings light)
    {
        var usual = (level, shaders);
        UseFineShaders();
        air = light;
        pass++;
        Rlgl.EnableFramebuffer(into.Framebuffer);
        Rlgl.Viewport(0, 0, into.Width, into.Height);
        Rlgl.DisableDepthTest();
        var program = shaders!.Get(shader, Stance.Sky, finish);
        Use(program);
        program.Set(program.Place("skyTop"), light.SkyTop.ToVector().AsVector3());
        program.Set(program.Place("skyBottom"), light.SkyBottom.ToVector().AsVector3());
        if (material is not null) Apply(program, material);
        skyMesh!.Draw();
        Count(skyMesh);
        Rlgl.EnableDepthTest();
        Rlgl.DisableFramebuffer();
        (level, shaders) = usual;
        into.ShrinkFarther();
    }

    private void LayOut(ShaderProgram program)
    {
        program.SetTexture(program.Place("lawn"), lawn!.Texture!.Value.Id, 2);
        program.SetTexture(program.Place("middle"), middle!.Texture!.Value.Id, 3);
    }

    private void DropPainted()
    {
        fine?.Dispose();
        fineInSun?.Dispose();
        lawn?.Dispose();
        middle?.Dispose();
        dome?.Dispose();
    }
}
