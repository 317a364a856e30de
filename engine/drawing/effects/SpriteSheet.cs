/*
 * Paints white shapes into one sheet of 4 by 2 cells, loads it onto the graphics card, and tells
 * which part of it belongs to a shape. Make and Of find a cell by the same sum, the enum's value
 * modulo and divided by Columns, so the order of SpriteShape is also the layout of the sheet. A
 * new shape with a picture of its own must stand before Paper and needs a free cell. Make calls
 * into OpenGL, so the window's context has to exist by then.
 */
using Raylib_cs;
using SkiaSharp;

namespace Quorvale.Engine;

internal static unsafe class SpriteSheet
{
    private const int Columns = 4, Rows = 2, Cell = 128, Border = 3;

    /// <summary>The part of the sheet that shows a shape. Paper is cut from the plain piece.</summary>
    public static View Of(SpriteShape shape)
    {
        // Shapes after Spark have no cell and borrow the plain one, number 0.
        var cell = shape > SpriteShape.Spark ? 0 : (int)shape;
        // A plain piece has no borders, and a band is the same all along.
        var (wide, high) = shape switch { SpriteShape.Band => (Border, Cell / 2), _ when cell == 0 => (Cell / 2, Cell / 2),
            _ => (Border, Border) };
        // Shares of the whole sheet, from 0 to 1. Band is 6, so column 2 and row 1: x is (256 + 3)
        // / 512, y is (128 + 64) / 256 = 0.75, and the height is 0, one row for all its length.
        // The plain cell shrinks to its middle point, so that no neighbour can bleed in.
        return new View((cell % Columns * Cell + wide) / (float)(Columns * Cell), (cell / Columns * Cell + high) / (float)(Rows * Cell),
            (Cell - 2 * wide) / (float)(Columns * Cell), (Cell - 2 * high) / (float)(Rows * Cell));
    }

    public static uint Make()
    {
        var info = new SKImageInfo(Columns * Cell, Rows * Cell, SKColorType.Rgba8888, SKAlphaType.Premul);
        using var surface = SKSurface.Create(info);
        foreach (var shape in Enum.GetValues<SpriteShape>())
        {
            // The values come in rising order, so the first one without a cell ends the loop;
            // Paper would already land in a third row that the sheet lacks.
            if (shape > SpriteShape.Spark) break;
            surface.Canvas.Save();
            // Puts the origin into the middle of the cell, since the shapes are drawn around 0.
            surface.Canvas.Translate((int)shape % Columns * Cell + Cell / 2f, (int)shape / Columns * Cell + Cell / 2f);
            // Must come before anything is drawn: the plain shape clears the canvas, and only this
            // clip keeps that within its own cell.
            surface.Canvas.ClipRect(new SKRect(-Cell / 2f, -Cell / 2f, Cell / 2f, Cell / 2f));
            // One unit becomes 61 pixels, which leaves 3 empty ones on each side, the same border
            // that Of cuts off.
            surface.Canvas.Scale((Cell / 2f) - Border);
            Draw(surface.Canvas, shape);
            surface.Canvas.Restore();
        }
        using var pixels = surface.PeekPixels();
        // The pointer leads into the surface's own memory, so the upload has to happen before the
        // surface is disposed at the end of the method.
        var id = Rlgl.LoadTexture((void*)pixels.GetPixels(), info.Width, info.Height, PixelFormat.UncompressedR8G8B8A8, 1);
        Rlgl.TextureParameters(id, 0x2800, 0x2601);
        Rlgl.TextureParameters(id, 0x2801, 0x2601);
        return id;
    }

    /// <summary>In a square from -1 to 1, white: colours come later.</summary>
    private static void Draw(SKCanvas canvas, SpriteShape shape)
    {
        switch (shape)
        {
            case SpriteShape.Solid:
                canvas.Clear(SKColors.White);
                break;
            case SpriteShape.Spot:
                Fill(canvas, SKShader.CreateRadialGradient(default, 1, [White(1), White(0.84f), White(0.5f), White(0.16f), White(0)],
                    [0, 0.25f, 0.5f, 0.75f, 1], SKShaderTileMode.Clamp));
                break;
            case SpriteShape.Star:
                // Each ray is a thin diamond through the middle with two tips, so four of them at
                // steps of 45 degrees make eight points: long ones upright and level, short ones
                // between.
                for (var ray = 0; ray < 4; ray++)
                {
                    var length = ray % 2 == 0 ? 0.98f : 0.62f;
                    using var path = Pen.Shape(to => to.AddPoly([new(0, -length), new(0.09f, 0), new(0, length), new(-0.09f, 0)]));
                    canvas.Save();
                    canvas.RotateDegrees(ray * 45);
                    using var paint = new SKPaint { Color = White(0.9f), IsAntialias = true };
                    canvas.DrawPath(path, paint);
                    canvas.Restore();
                }
                Fill(canvas, SKShader.CreateRadialGradient(default, 0.55f, [White(1), White(0.6f), White(0)], [0, 0.35f, 1],
                    SKShaderTileMode.Clamp));
                break;
            case SpriteShape.Ring:
                // Clear up to 0.55 of the radius, brightest at 0.86 and gone at 0.98, just inside
                // the cell.
                Fill(canvas, SKShader.CreateRadialGradient(default, 1, [White(0), White(0.1f), White(1), White(0.9f), White(0)],
                    [0.55f, 0.7f, 0.86f, 0.91f, 0.98f], SKShaderTileMode.Clamp));
                break;
            case SpriteShape.Smoke:
                // Puffs before each other: light comes from above, and each throws a little shade onto those behind it.
                foreach (var (x, y, r) in new[] { (0.05f, -0.48f, 0.40f), (-0.46f, -0.12f, 0.42f), (0.48f, -0.10f, 0.42f), (-0.16f, 0.02f, 0.56f),
                    (0.30f, 0.34f, 0.46f), (-0.34f, 0.40f, 0.42f) })
                    Puff(canvas, x, y, r);
                break;
            case SpriteShape.Flame:
                // Three flames over each other, from large and faint to small and strong. y grows
                // downwards, so the tips lie at -0.98, -0.45 and 0.07 while the feet stay nearly
                // together.
                foreach (var (size, strength) in new[] { (1f, 0.55f), (0.72f, 0.8f), (0.45f, 1f) })
                {
                    using var path = Pen.Shape(to =>
                    {
                        to.MoveTo(0, 0.92f - 1.9f * size);
                        to.CubicTo(0.25f * size, 0.9f - 1.1f * size, 0.72f * size, 0.9f - 0.9f * size, 0.6f * size, 0.9f - 0.4f * size);
                        to.CubicTo(0.5f * size, 0.95f, -0.5f * size, 0.95f, -0.6f * size, 0.9f - 0.4f * size);
                        to.CubicTo(-0.7f * size, 0.9f - 0.8f * size, -0.2f * size, 0.9f - 1.1f * size, 0, 0.92f - 1.9f * size);
                    });
                    using var paint = new SKPaint { Color = White(strength), IsAntialias = true };
                    canvas.DrawPath(path, paint);
                }
                break;
            case SpriteShape.Band:
                // Changes only from left to right, which lets Of take a single row of it.
                Fill(canvas, SKShader.CreateLinearGradient(new SKPoint(-1, 0), new SKPoint(1, 0),
                    [White(0), White(0.42f), White(1), White(1), White(0.42f), White(0)],
                    [0, 0.22f, 0.42f, 0.58f, 0.78f, 1], SKShaderTileMode.Clamp));
                break;
            case SpriteShape.Spark:
                // The matrix squeezes the round glow to a third of its breadth, so that it stands
                // upright, long in y.
                Fill(canvas, SKShader.CreateRadialGradient(default, 1, [White(1), White(0.55f), White(0)], [0.1f, 0.4f, 1],
                    SKShaderTileMode.Clamp, SKMatrix.CreateScale(0.34f, 1)));
                break;
        }
    }

    /// <summary>
    /// Takes 0 to 1; the cast cuts off the fraction, so 0.5 gives an alpha of 127.
    /// </summary>
    private static SKColor White(float strength) => SKColors.White.WithAlpha((byte)(255 * strength));

    /// <summary>
    /// Takes over the shader and disposes it, so each call needs one made for it alone.
    /// </summary>
    private static void Fill(SKCanvas canvas, SKShader with)
    {
        using var paint = new SKPaint { Shader = with };
        canvas.DrawRect(-1, -1, 2, 2, paint);
        with.Dispose();
    }

    private static void Puff(SKCanvas canvas, float x, float y, float radius)
    {
        // The second paint keeps what is already there only as far as its own alpha goes. In a
        // layer of its own that touches just this puff; without one it would wipe out the puffs
        // painted before.
        canvas.SaveLayer();
        using var lit = SKShader.CreateRadialGradient(new SKPoint(x - radius * 0.25f, y - radius * 0.45f), radius * 1.5f,
            [SKColors.White, new SKColor(0xFFE4E4E4), new SKColor(0xFF8C8C8C)], [0.1f, 0.5f, 1], SKShaderTileMode.Clamp);
        using var soft = SKShader.CreateRadialGradient(new SKPoint(x, y), radius, [White(1), White(0.95f), White(0)], [0, 0.62f, 1],
            SKShaderTileMode.Clamp);
        using var colour = new SKPaint { Shader = lit };
        using var edge = new SKPaint { Shader = soft, BlendMode = SKBlendMode.DstIn };
        canvas.DrawCircle(x, y, radius, colour);
        canvas.DrawRect(-1, -1, 2, 2, edge);
        canvas.Restore();
    }
}
