using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>A mown ground in one colour, for somebody or something to stand out from.</summary>
public class MownGround(SceneObject? parent, Role tone) : PaintedWidget(parent, "ground")
{
    private Role tone = tone;

    public Role Tone { get => tone; set => Show(ref tone, value); }
    protected override object? Appearance => tone;
    protected override void Paint(Pen pen, SKRect box) => pen.Mown(box, pen.Theme.Radius.L, pen.Theme[tone], 0.55f);
}
