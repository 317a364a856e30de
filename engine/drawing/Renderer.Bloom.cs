/*
 * Draws a finished picture once more together with two blurred small ones made from it. Bloom
 * paints "glowing" into a picture of a quarter of the width and height, softens it, softens that
 * again into one a quarter as wide and high, and joins all three by the "bloom" shader. The small
 * pictures are kept in spills from call to call.
 */
using System.Numerics;
using Raylib_cs;

namespace Quorvale.Engine;

// Light that spills from lamps, sparks and the sun into what is around them.
public sealed partial class Renderer
{
    /// <summary>Small pictures are enough: the light is soft.</summary>
    private const int Share = 4;

    private readonly RenderPicture?[] spills = new RenderPicture?[4];

    private void Bloom(RenderPicture of, RenderPicture? into = null)
    {
        var (width, height) = (Math.Max(1, of.Width / Share), Math.Max(1, of.Height / Share));
        // All four are made together, so the size of the first speaks for the others.
        if (spills[0] is not { } first || first.Width != width || first.Height != height) MakeSpills(width, height);
        var (near, aside, far, farAside) = (spills[0]!, spills[1]!, spills[2]!, spills[3]!);
        Rlgl.DisableDepthTest();
        Paint(near, "glowing", of, new Vector2(1f / of.Width, 1f / of.Height));
        // It may be both source and goal, because aside lies between: no picture is read while it
        // is drawn into.
        Soften(near, aside, near);
        Soften(near, farAside, far);
        // Paint leaves its small picture and viewport set, so the goal has to be aimed at after
        // the last of them.
        Aim(into);
        var program = shaders!.Get("bloom", Stance.Sky);
        Rlgl.EnableShader(program.Id);
        program.SetTexture(program.Place("picture"), of.Texture!.Value.Id, 0);
        program.SetTexture(program.Place("spilled"), near.Texture!.Value.Id, 1);
        program.SetTexture(program.Place("wide"), far.Texture!.Value.Id, 2);
        SetGrading(program);
        Count(skyMesh!);
        skyMesh!.Draw();
        Rlgl.EnableDepthTest();

        void Soften(RenderPicture from, RenderPicture between, RenderPicture to)
        {
            // First across, then down, each step one pixel of the picture that is read.
            Paint(between, "blur", from, new Vector2(1f / from.Width, 0));
            Paint(to, "blur", between, new Vector2(0, 1f / between.Height));
        }
    }

    private void MakeSpills(int width, int height)
    {
        for (var i = 0; i < spills.Length; i++)
        {
            spills[i]?.Dispose();
            // The shift is 0, 0, 2, 2: from 1920 by 1080 come two of 480 by 270 and two of 120 by
            // 67.
            spills[i] = new RenderPicture(Math.Max(1, width >> i / 2 * 2), Math.Max(1, height >> i / 2 * 2));
        }
    }

    private void Paint(RenderPicture into, string shader, RenderPicture from, Vector2 pixel)
    {
        Rlgl.EnableFramebuffer(into.Framebuffer);
        Rlgl.Viewport(0, 0, into.Width, into.Height);
        var program = shaders!.Get(shader, Stance.Sky);
        Rlgl.EnableShader(program.Id);
        program.SetTexture(program.Place("picture"), from.Texture!.Value.Id, 0);
        program.Set(program.Place("pixel"), pixel);
        Count(skyMesh!);
        skyMesh!.Draw();
    }
}
