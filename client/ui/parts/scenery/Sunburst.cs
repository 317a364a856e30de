/*
 * Paints a wheel of fading rays once and leaves the turning to the RotateImage component added in
 * the constructor, so Paint knows nothing of time or angle.
 */
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Rays that turn slowly behind something that was just won.</summary>
public sealed class Sunburst : PaintedWidget
{
    private const int Rays = 12;

    private Role tone;

    public Sunburst(SceneObject? parent, float size, Role tone = Role.Sun) : base(parent, "sunburst")
    {
        (this.tone, OwnSize) = (tone, new System.Numerics.Vector2(size));
        Add<RotateImage>(static turn => turn.speed = 14);
    }

    public Role Tone { get => tone; set => Show(ref tone, value); }
    protected override float Margin => 0;
    protected override float Detail => 0.5f;
    protected override object? Appearance => (tone, OwnSize);

    protected override void Paint(Pen pen, SKRect box)
    {
        var (middle, radius, colour) = (new SKPoint(box.MidX, box.MidY), box.Width / 2, Pen.Mix(pen.Theme[tone].Light, SKColors.White, 0.35f));
        using var shape = Pen.Shape(path =>
        {
            for (var i = 0; i < Rays; i++)
            {
                // Each ray fills the first half of its step: with 12 rays a step is 30 degrees, 15
                // of ray and 15 of gap.
                var (from, to) = (i * MathF.Tau / Rays, (i + 0.5f) * MathF.Tau / Rays);
                path.AddPoly([middle, Edge(from), Edge(to)]);
            }
        });
        // The rays are triangles with straight outer edges. The light runs out to nothing at the
        // radius, so these edges hardly show and the wheel looks round.
        using var light = new SKPaint
        {
            IsAntialias = true,
            Shader = SKShader.CreateRadialGradient(middle, radius, [colour.WithAlpha(210), colour.WithAlpha(90), colour.WithAlpha(0)],
                [0.1f, 0.55f, 1], SKShaderTileMode.Clamp),
        };
        pen.Canvas.DrawPath(shape, light);

        SKPoint Edge(float angle) => new(middle.X + radius * MathF.Cos(angle), middle.Y + radius * MathF.Sin(angle));
    }
}
