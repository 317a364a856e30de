using SkiaSharp;

namespace Quorvale.Engine;

/// <summary>
/// Draws the few shapes that everything is built from: slab, plate, seam, pin, text. Units are canvas units, y down.
/// Widgets use it once, when their picture changes; nothing here runs in every frame.
/// </summary>
public sealed partial class Pen(SKCanvas canvas)
{
    /// <summary>The upper part of a face, on which light falls.</summary>
    private const float Lit = 0.32f;

    public SKCanvas Canvas { get; } = canvas;
    public Theme Theme { get; } = Theme.Current;
    public SKColor Ink => Theme[Role.Ink].Base;

    /// <summary>The last of its words that had to end in dots; empty as long as all can be read.</summary>
    public string CutWords { get; private set; } = "";

    public static SKPath Shape(Action<SKPathBuilder> build)
    {
        using var builder = new SKPathBuilder();
        build(builder);
        return builder.Detach();
    }

    public static SKRect Box(float x, float y, float width, float height) => SKRect.Create(x, y, width, height);
    public static SKRect Grow(SKRect box, float by) { box.Inflate(by, by); return box; }

    public static SKColor Mix(SKColor a, SKColor b, float k) => new(
        (byte)(a.Red + (b.Red - a.Red) * k), (byte)(a.Green + (b.Green - a.Green) * k), (byte)(a.Blue + (b.Blue - a.Blue) * k));

    public static SKPaint Fill(SKColor colour) => new() { IsAntialias = true, Color = colour };

    public static SKPaint Line(SKColor colour, float width) => new()
    {
        IsAntialias = true, Color = colour, Style = SKPaintStyle.Stroke, StrokeWidth = width, StrokeJoin = SKStrokeJoin.Round, StrokeCap = SKStrokeCap.Round,
    };

    /// <summary>Colours from the top of a box to its bottom.</summary>
    public static SKPaint Down(SKRect box, params SKColor[] colours) => new()
    {
        IsAntialias = true, Shader = SKShader.CreateLinearGradient(new(0, box.Top), new(0, box.Bottom), colours, SKShaderTileMode.Clamp),
    };

    /// <summary>What is disabled loses its colour.</summary>
    public static SKPaint Faded() => new()
    {
        ColorFilter = SKColorFilter.CreateColorMatrix([0.3f, 0.59f, 0.11f, 0, 0, 0.3f, 0.59f, 0.11f, 0, 0, 0.3f, 0.59f, 0.11f, 0, 0, 0, 0, 0, 1, 0]),
    };

    /// <summary>The paint of every face: light only at the top, so that text always stands on the tone's base.</summary>
    public static SKPaint Face(SKRect box, Tone tone) => new()
    {
        IsAntialias = true,
        Shader = SKShader.CreateLinearGradient(new(0, box.Top), new(0, box.Bottom), [tone.Light, tone.Base, tone.Base], [0, Lit, 1], SKShaderTileMode.Clamp),
    };

    /// <summary>The shadow of a body that is drawn over it next; its middle, which nobody would see, is left out.</summary>
    public void Shade(SKRect box, float radius, string shadow)
    {
        var style = Theme.Shadow[shadow];
        using var paint = Fill(Theme[Role.Ink].Deep.WithAlpha((byte)(255 * style.Alpha)));
        paint.MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, style.Blur / 2);
        Canvas.Save();
        Canvas.ClipRect(Grow(box, -radius), SKClipOperation.Difference);
        box.Offset(0, style.Y);
        Canvas.DrawRoundRect(box, radius, radius, paint);
        Canvas.Restore();
    }

    /// <summary>A thick body: shadow, edge, face and the light on its rim. Thickness means that it can be pressed or held. Returns its face.</summary>
    public SKRect Slab(SKRect box, float radius, Tone tone, float depth, string? shadow = "rest", float press = 0)
    {
        if (shadow != null) Shade(box, radius, shadow);
        var whole = new SKRect(box.Left, box.Top + press, box.Right, box.Bottom);
        using (var paint = Fill(tone.Deep)) Canvas.DrawRoundRect(whole, radius, radius, paint);
        var face = new SKRect(whole.Left, whole.Top, whole.Right, whole.Bottom - Math.Max(0, depth - press));
        // Most of a face has one colour, which is much faster to draw than light that fades.
        var lit = new SKRect(face.Left, face.Top, face.Right, face.Top + face.Height * Lit);
        Canvas.Save();
        Canvas.ClipRect(lit, SKClipOperation.Difference);
        Plate(face, radius, tone.Base);
        Canvas.Restore();
        Canvas.Save();
        Canvas.ClipRect(lit);
        using (var paint = Face(face, tone)) Canvas.DrawRoundRect(face, radius, radius, paint);
        Canvas.Restore();
        Rim(face, radius);
        return face;
    }

    /// <summary>The light that falls on the upper edge of every slab.</summary>
    public void Rim(SKRect face, float radius, byte alpha = 150)
    {
        var width = Theme.Stroke.Hair;
        var box = Grow(face, -width / 2);
        using var paint = Down(new SKRect(0, box.Top, 0, box.Top + Math.Min(box.Height, radius * 2.2f)),
            SKColors.White.WithAlpha(alpha), SKColors.White.WithAlpha(0));
        paint.Style = SKPaintStyle.Stroke;
        paint.StrokeWidth = width;
        Canvas.DrawRoundRect(box, radius - width / 2, radius - width / 2, paint);
    }

    /// <summary>A panel of a kind. Returns its face.</summary>
    public SKRect Panel(SKRect box, PanelKind kind, float radius = -1)
    {
        var style = Theme[kind];
        if (radius < 0) radius = style.Radius;
        var tone = Theme[style.Tone];
        if (style.Depth > 0) return Slab(box, radius, tone, style.Depth, style.Shadow);
        Plate(box, radius, (style.Shade == "deep" ? tone.Deep : tone.Base).WithAlpha((byte)(255 * style.Alpha)));
        return box;
    }

    /// <summary>The padded panel that holds what is to be read or chosen.</summary>
    public SKRect Pad(SKRect box, bool seam = true)
    {
        var face = Panel(box, PanelKind.Pad);
        if (seam) Stitch(face, Theme[PanelKind.Pad].Radius, Theme[Role.Paper].Deep, 14);
        return face;
    }

    /// <summary>A side's cloth: blue with yellow piping is us, red with white piping is them.</summary>
    public SKRect Cloth(SKRect box, bool own, float radius = 0, string? shadow = "rest")
    {
        var style = Theme[PanelKind.Cloth];
        if (radius == 0) radius = style.Radius;
        var face = Slab(box, radius, Theme[own ? Role.Own : Role.Opponent], style.Depth, shadow);
        Canvas.Save();
        using var clip = Shape(b => b.AddRoundRect(face, radius, radius));
        Canvas.ClipPath(clip, SKClipOperation.Intersect, true);
        Plate(Box(face.Left, face.Bottom - 8, face.Width, 8), 0, own ? Theme[Role.Sun].Base : SKColors.White);
        Canvas.Restore();
        return face;
    }

    /// <summary>A flat plate: it only informs.</summary>
    public void Plate(SKRect box, float radius, SKColor colour)
    {
        using var paint = Fill(colour);
        Canvas.DrawRoundRect(box, radius, radius, paint);
    }

    public void Ring(SKRect box, float radius, SKColor colour, float width)
    {
        using var paint = Line(colour, width);
        Canvas.DrawRoundRect(box, radius, radius, paint);
    }

    /// <summary>A row of stitches along a path.</summary>
    public void Seam(SKPath path, SKColor colour, float width = 5, float length = 9, float gap = 9)
    {
        using var paint = Line(colour, width);
        paint.PathEffect = SKPathEffect.CreateDash([length, gap + width], 0);
        Canvas.DrawPath(path, paint);
    }

    /// <summary>The seam along the edge of a face.</summary>
    public void Stitch(SKRect face, float radius, SKColor colour, float inset = 13)
    {
        var corner = Math.Max(6, radius - inset);
        using var path = Shape(b => b.AddRoundRect(Grow(face, -inset), corner, corner));
        Seam(path, colour.WithAlpha(170), 4, 11, 8);
    }

    /// <summary>What is chosen stands on yellow.</summary>
    public void Chosen(SKRect box, float radius)
    {
        var ring = Theme.Stroke.Ring;
        Shade(Grow(box, ring), radius + ring, "raised");
        Plate(Grow(box, ring), radius + ring, Theme[Role.Sun].Base);
    }

    /// <summary>The body of everything that can be pressed. Returns its face.</summary>
    public SKRect Press(SKRect box, Role role, ButtonState state = ButtonState.Normal, ButtonStyle? style = null)
    {
        style ??= Theme.Buttons.Action;
        var look = Theme.Buttons.Of(state);
        var tone = Theme[look.Tone ?? role];
        if (look.Light > 0) tone = tone with { Base = Mix(tone.Base, tone.Light, look.Light), Light = Mix(tone.Light, SKColors.White, look.Light) };
        box.Offset(0, -look.Lift);
        return Slab(box, Math.Min(style.Radius, box.Height * 0.36f), tone, style.Depth, look.Shadow, style.Depth * (1 - look.Edge));
    }

    /// <summary>Progress is mown like grass: stripes run along the fill.</summary>
    public void Bar(SKRect box, float value, Role role, string? text = null)
    {
        Plate(box, box.Height / 2, Ink);
        BarFill(Grow(box, -5), value, role);
        if (text != null)
            Text(text, box.MidX, box.MidY, Style.Tag, SKColors.White, Align.Centre, box.Width - 20, Math.Max(Theme.Smallest, box.Height * 0.62f), stroke: 3);
    }

    public void BarFill(SKRect box, float value, Role role)
    {
        if (value <= 0) return;
        box.Right = box.Left + Math.Max(box.Height, box.Width * Math.Clamp(value, 0, 1));
        using var clip = Shape(b => b.AddRoundRect(box, box.Height / 2, box.Height / 2));
        Canvas.Save();
        Canvas.ClipPath(clip, SKClipOperation.Intersect, true);
        using (var paint = Face(box, Theme[role])) Canvas.DrawRect(box, paint);
        using (var paint = Fill(SKColors.White.WithAlpha(46)))
            for (float x = box.Left, lean = box.Height * 0.5f; x < box.Right + box.Height; x += 36)
                using (var stripe = Shape(b => b.AddPoly([new(x, box.Top), new(x + 18, box.Top), new(x + 18 - lean, box.Bottom), new(x - lean, box.Bottom)])))
                    Canvas.DrawPath(stripe, paint);
        Canvas.Restore();
    }

    /// <summary>The light behind somebody or something that matters: rings, as a ground is mown.</summary>
    public void Mown(SKRect box, float radius, Tone tone, float middle = 0.5f, float ring = 0)
    {
        float x = box.MidX, y = box.Top + box.Height * middle, far = Math.Max(box.Width, box.Height);
        if (ring == 0) ring = Math.Min(box.Width, box.Height) * 0.13f;
        Canvas.Save();
        using var clip = Shape(b => b.AddRoundRect(box, radius, radius));
        Canvas.ClipPath(clip, SKClipOperation.Intersect, true);
        using (var paint = new SKPaint
        {
            IsAntialias = true,
            Shader = SKShader.CreateRadialGradient(new(x, y), far * 0.72f,
                [Mix(tone.Light, SKColors.White, 0.5f), tone.Light, tone.Base], [0, 0.42f, 1], SKShaderTileMode.Clamp),
        }) Canvas.DrawRect(box, paint);
        Rings(x, y, far, ring, SKColors.White.WithAlpha(36));
        Canvas.Restore();
    }

    public void Rings(float x, float y, float far, float ring, SKColor colour)
    {
        using var paint = Line(colour, ring);
        for (var distance = ring * 1.5f; distance < far; distance += ring * 2) Canvas.DrawCircle(x, y, distance, paint);
    }
}
