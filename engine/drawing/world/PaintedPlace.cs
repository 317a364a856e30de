/*
 * Keeps pictures of the sky (dome) and of the ground (lawn and middle), and binds them to the
 * shaders that lay them out. Paint compares the current light and the ground's material with those
 * painted last, and renders only what differs. It must have painted a picture before GiveGroundTo
 * or GiveSkyTo hands it out, for these take the texture without a check for null.
 */
using System.Numerics;
using Raylib_cs;

namespace Quorvale.Engine;

/// <summary>
/// Where the processor draws by itself, ground and sky are painted once, as finely as a graphics card paints them each time, and only
/// laid out afterwards.
/// </summary>
internal sealed class PaintedPlace(Easel easel, Viewpoint view, ShownModels models, Lighting lighting) : IDisposable
{
    private const int LawnWidth = 1024, MiddleWidth = 512, MiddleLength = 1024, DomeWidth = 1024;
    private const double SecondsBetween = 0.7;

    private RenderPicture? lawn, middle, dome;
    private Surroundings? lawnLight, domeLight;
    private Material? lawnMaterial;
    private int lawnVersion;
    private double painted;

    /// <summary>Paints anew what is seen and has changed.</summary>
    public void Paint()
    {
        var (light, ground) = (Surroundings.Current, FindGround());
        // While the sun sinks, now and then is enough.
        var isNewPlace = dome is null || ground is not null && (lawn is null || ground.Own != lawnMaterial);
        // A new place is painted at once, other changes wait: if the last painting was at 10.0
        // seconds, light that changes at 10.3 shows from 10.7 on.
        if (!isNewPlace && Time.RealNow - painted < SecondsBetween) return;
        if (!ReferenceEquals(light, domeLight))
        {
            Paint(dome ??= new RenderPicture(DomeWidth, DomeWidth, shrinks: true), "sky", Finish.Painted, null, light);
            (domeLight, painted) = (light, Time.RealNow);
        }
        if (ground is null) return;
        var version = ground.Own?.Version ?? 0;
        // Light counts as changed when it is another object, even one with equal values. The
        // version tells of changes within the same material.
        if (ReferenceEquals(light, lawnLight) && ground.Own == lawnMaterial && version == lawnVersion) return;
        Paint(lawn ??= new RenderPicture(LawnWidth, LawnWidth, shrinks: true), ground.Shader, Finish.Painted | Finish.Bare, ground.Own, light);
        Paint(middle ??= new RenderPicture(MiddleWidth, MiddleLength, shrinks: true), ground.Shader, Finish.Painted, ground.Own, light);
        (lawnMaterial, lawnVersion, lawnLight, painted) = (ground.Own, version, light, Time.RealNow);
    }

    public void GiveGroundTo(ShaderProgram program)
    {
        program.SetTexture(program.Place("lawn"), lawn!.Texture!.Value.Id, 2);
        program.SetTexture(program.Place("middle"), middle!.Texture!.Value.Id, 3);
    }

    public void GiveSkyTo(ShaderProgram program) => program.SetTexture(program.Place("dome"), dome!.Texture!.Value.Id, 2);

    public void Dispose()
    {
        lawn?.Dispose();
        middle?.Dispose();
        dome?.Dispose();
    }

    private GpuModel.Layer? FindGround()
    {
        foreach (ref var model in models.All)
            if (model.View.Near is { HasGround: true } mesh)
                foreach (var layer in mesh.Layers)
                    if (layer.Detail is not null) return layer;
        return null;
    }

    /// <summary>
    /// The order matters: lighting.Use reads view.Air, so the light must be set before it, and it
    /// skips a program that has already been given the current pass, so a pass begins first. The
    /// light stays in view.Air afterwards.
    /// </summary>
    private void Paint(RenderPicture into, string shader, Finish finish, Material? material, Surroundings light)
    {
        easel.PaintFinely();
        view.Air = light;
        easel.BeginPass();
        Easel.Aim(into);
        Rlgl.DisableDepthTest();
        var program = easel.Shaders.Get(shader, Stance.Sky, finish);
        lighting.Use(program);
        program.Set(program.Place("skyTop"), light.SkyTop.ToVector().AsVector3());
        program.Set(program.Place("skyBottom"), light.SkyBottom.ToVector().AsVector3());
        material?.GiveTo(program);
        easel.PaintAll();
        Rlgl.EnableDepthTest();
        Rlgl.DisableFramebuffer();
        easel.PaintAsUsual();
        into.ShrinkFarther();
    }
}
