using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>The name of a pad, on a cloth over its upper edge.</summary>
public sealed class TitlePlate : PaintedWidget
{
    /// <summary>Longer titles have smaller letters: beside them somebody stands.</summary>
    private const float Widest = 960;

    private string title;
    private bool isOwn = true;

    public TitlePlate(SceneObject? parent, string title) : base(parent, "title") => this.title = title;

    public string Title { get => title; set => Show(ref title, value); }

    /// <summary>False: the cloth of the other side.</summary>
    public bool IsOwn { get => isOwn; set => Show(ref isOwn, value); }

    public override string Caption => title;
    protected override object? Appearance => (title, isOwn);
    protected override Vector2 Measure(float width) => new(Math.Clamp(TextBlock.Lay(title, Style.Title).Width + 120, 360, Widest), 100);

    protected override void Paint(Pen pen, SKRect box)
    {
        var face = pen.Cloth(box, isOwn);
        pen.Text(title, face.MidX, face.MidY - 3, Style.Title, SKColors.White, Align.Centre, face.Width - 60, drop: 4,
            outline: pen.Theme[isOwn ? Role.Own : Role.Opponent].Deep);
    }
}
