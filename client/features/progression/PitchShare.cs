using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>How often one plays on such a pitch: green ones are fast, and the more dust there is, the more the ball turns.</summary>
internal sealed class PitchShare(SceneObject parent, string name, Role ground) : PaintedWidget(parent, name)
{
    private int share;

    /// <summary>In hundred matches.</summary>
    public int Share
    {
        set
        {
            Show(ref share, value);
            Opacity = value > 0 ? 1 : 0.5f;
        }
    }

    public override string Caption => Name;
    protected override object? Appearance => (Name, ground, share);

    protected override void Paint(Pen pen, SKRect box)
    {
        pen.Mown(box, pen.Theme.Radius.S + 4, pen.Theme[ground], 0.5f, 14);
        pen.Text(share > 0 ? $"{share}%" : "--", box.MidX, box.Top + 26, Style.Label, SKColors.White, Align.Centre, stroke: 5);
        pen.Text(Name, box.MidX, box.Bottom - 20, Style.Tag, SKColors.White, Align.Centre, box.Width - 12, size: pen.Theme.Smallest, stroke: 4);
    }
}
