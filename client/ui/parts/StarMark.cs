/*
 * Paints a glow, a star on it and a flag with the text near the lower edge; the text is fixed at
 * construction, so Appearance needs nothing else.
 */
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>The star over the head of the last match's best player, and what he was best at.</summary>
public sealed class StarMark : PaintedWidget
{
    private readonly string text;

    public StarMark(SceneObject? parent, string text) : base(parent, "star") => (this.text, OwnSize) = (text, new Vector2(200, 152));

    public override string Caption => text;
    protected override float Margin => 2;
    protected override object? Appearance => text;

    protected override void Paint(Pen pen, SKRect box)
    {
        // The glow fades to zero alpha at radius 76, half of the height 152, so the circle shows
        // no hard rim and just fits that height.
        using (var paint = new SKPaint
        {
            Shader = SKShader.CreateRadialGradient(new(box.MidX, box.MidY), 76,
                [SKColors.White.WithAlpha(200), pen.Theme[Role.Sun].Light.WithAlpha(0)], SKShaderTileMode.Clamp),
        }) pen.Canvas.DrawCircle(box.MidX, box.MidY, 76, paint);
        pen.Pin("star", box.MidX, box.MidY - 8, 92, true);
        pen.Flag(box.MidX, box.Bottom - 22, text, Role.Primary);
    }
}
