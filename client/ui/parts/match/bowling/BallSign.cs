using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>One ball as the bowler's card shows it, wherever else it is told of.</summary>
public sealed class BallSign(SceneObject parent, string name = "ball") : PaintedWidget(parent, name)
{
    private string kind = "";

    /// <summary>Runs, 4, 6, W, WD or NB.</summary>
    public string Kind { get => kind; set => Show(ref kind, value); }

    public override string Caption => kind;
    protected override object? Appearance => kind;

    protected override void Paint(Pen pen, SKRect box) => pen.BallChip(box.MidX, box.MidY, kind, box.Height);
}
