using System.Numerics;
using Raylib_cs;

namespace Quorvale.Engine;

/// <summary>What happens to the picture of the world before the window shows it: the colours of its mood, and softer edges or light that spills.</summary>
internal sealed class Darkroom(Easel easel) : IDisposable
{
    /// <summary>Spilled light is soft: pictures of a quarter of the size are enough.</summary>
    private const int Share = 4;

    private readonly RenderPicture?[] spills = new RenderPicture?[4];

    /// <param name="into">Nothing for the window.</param>
    /// <param name="isSmaller">It has fewer points than the window.</param>
    public void Develop(RenderPicture picture, RenderPicture? into, bool isSmaller)
    {
        Rlgl.DisableDepthTest();
        if (easel.Level.Glows) LetSpill(picture, into);
        else
        {
            Easel.Aim(into);
            easel.Spread(picture.Texture!.Value, isSmaller ? "spread" : "edges");
        }
        Rlgl.EnableDepthTest();
    }

    public void Dispose()
    {
        foreach (var spill in spills) spill?.Dispose();
    }

    /// <summary>Light spills from lamps, sparks and the sun into what is around them.</summary>
    private void LetSpill(RenderPicture picture, RenderPicture? into)
    {
        var (width, height) = (Math.Max(1, picture.Width / Share), Math.Max(1, picture.Height / Share));
        if (spills[0] is not { } first || first.Width != width || first.Height != height) MakeSpills(width, height);
        var (near, aside, far, farAside) = (spills[0]!, spills[1]!, spills[2]!, spills[3]!);
        Paint(near, "glowing", picture, new Vector2(1f / picture.Width, 1f / picture.Height));
        Soften(near, aside, near);
        Soften(near, farAside, far);
        Easel.Aim(into);
        var program = easel.Shaders.Get("bloom", Stance.Sky);
        Rlgl.EnableShader(program.Id);
        program.SetTexture(program.Place("picture"), picture.Texture!.Value.Id, 0);
        program.SetTexture(program.Place("spilled"), near.Texture!.Value.Id, 1);
        program.SetTexture(program.Place("wide"), far.Texture!.Value.Id, 2);
        Surroundings.Current.Grading.GiveTo(program);
        easel.PaintAll();
    }

    private void Soften(RenderPicture from, RenderPicture between, RenderPicture to)
    {
        Paint(between, "blur", from, new Vector2(1f / from.Width, 0));
        Paint(to, "blur", between, new Vector2(0, 1f / between.Height));
    }

    private void MakeSpills(int width, int height)
    {
        for (var i = 0; i < spills.Length; i++)
        {
            spills[i]?.Dispose();
            spills[i] = new RenderPicture(Math.Max(1, width >> i / 2 * 2), Math.Max(1, height >> i / 2 * 2));
        }
    }

    private void Paint(RenderPicture into, string shader, RenderPicture from, Vector2 pixel)
    {
        Easel.Aim(into);
        var program = easel.Shaders.Get(shader, Stance.Sky);
        Rlgl.EnableShader(program.Id);
        program.SetTexture(program.Place("picture"), from.Texture!.Value.Id, 0);
        program.Set(program.Place("pixel"), pixel);
        easel.PaintAll();
    }
}
