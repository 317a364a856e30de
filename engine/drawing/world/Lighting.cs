using System.Numerics;
using Raylib_cs;

namespace Quorvale.Engine;

/// <summary>Tells shaders from where the world is being drawn, and in which light it lies.</summary>
internal sealed class Lighting(Easel easel, Viewpoint view, SunMap sun, Grains grains)
{
    /// <summary>Makes a shader the one that paints.</summary>
    public void Use(ShaderProgram program)
    {
        Rlgl.EnableShader(program.Id);
        if (program.Pass == easel.Pass) return;
        program.Pass = easel.Pass;
        var air = view.Air;
        program.SetWhole(program.Place("viewProjection"), view.Sight);
        program.Set(program.Place("eye"), view.Eye);
        program.Set(program.Place("sunFrom"), Vector3.Normalize(air.SunFrom));
        program.Set(program.Place("sunLight"), air.SunColour.ToLight() * air.SunStrength);
        program.Set(program.Place("skyLight"), air.FromSky.ToLight() * air.AmbientStrength);
        // Where a shader has no time for the further lights, a little of them comes from all sides: whoever turns away from the sun wouldn't have a face.
        var spread = program.Place("others") < 0 ? air.SpreadLight : Vector3.Zero;
        program.Set(program.Place("groundLight"), air.FromGround.ToLight() * air.AmbientStrength + spread);
        program.Set(program.Place("haze"), new Vector4(air.Haze.ToLight(), air.HazeMost));
        program.Set(program.Place("hazeSeen"), air.Haze.ToVector().AsVector3());
        program.Set(program.Place("hazeReach"), new Vector2(air.HazeFrom, 1 / MathF.Max(air.HazeTo - air.HazeFrom, 0.01f)));
        program.Set(program.Place("seconds"), easel.Seconds);
        grains.GiveTo(program);
        if (program.Place("others") >= 0)
        {
            program.Set(program.Place("fires"), Game.Service<Lamps>().For(view.Eye));
            program.Set(program.Place("others"), air.OtherLights);
        }
        program.Set(program.Place("ring"), new Vector4(air.Ring?.Away ?? 0, air.Ring?.Height ?? 0, air.CloudShade, air.DimEdge));
        if (air.Ring is { } ring) program.Set(program.Place("stands"), ring.Pieces);
        if (easel.Level.Shadows > 0) sun.GiveTo(program);
    }
}
