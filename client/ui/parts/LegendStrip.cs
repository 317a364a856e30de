using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Some of the team stand on their grass at the head of a popup, and leave its right side free for a sign.</summary>
public sealed class LegendStrip(SceneObject parent, Role ground, params CharacterId[] who) : PaintedWidget(parent, "legends")
{
    private const float Aside = 140, Between = 200, Knee = 250, Tall = 530;

    private readonly (Role, string) look = (ground, string.Join(' ', who));

    protected override float Margin => 2;
    protected override object? Appearance => look;

    protected override void Paint(Pen pen, SKRect box)
    {
        pen.Mown(box, pen.Theme.Radius.M, pen.Theme[ground], 0.5f);
        pen.Canvas.Save();
        using (var clip = Pen.Shape(shape => shape.AddRoundRect(box, pen.Theme.Radius.M, pen.Theme.Radius.M)))
            pen.Canvas.ClipPath(clip, SKClipOperation.Intersect, true);
        for (var i = 0; i < who.Length; i++) pen.Figure($"legend_{who[i]}", box.Left + Aside + i * Between, box.Bottom + Knee, Tall);
        pen.Canvas.Restore();
    }
}
