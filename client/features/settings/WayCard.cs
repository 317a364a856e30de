using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>How one bats or bowls: what the hand does as a picture, and keys that turn to the next way.</summary>
internal sealed class WayCard : WhitePlate
{
    public const float High = 280;

    private const float Edge = 12, Foot = 112, Large = 1.8f;

    private readonly string way;
    private readonly bool isUsual;

    /// <param name="isUsual">Nobody has to try them all to find the one that most play with.</param>
    public WayCard(SceneObject parent, string title, string way, string does, bool isUsual, Action<int> turn) : base(parent, title)
    {
        (this.way, this.isUsual, Grow) = (way, isUsual, 1);
        const float middle = (High - Foot + Edge) / 2 - 42;
        _ = new KeyButton(this, "left", () => turn(-1)) { Name = $"{title} left", Place = Place.TopLeft(32, middle, 84, 84) };
        _ = new KeyButton(this, "right", () => turn(1)) { Name = $"{title} right", Place = Place.TopRight(32, middle, 84, 84) };
        var name = new Row(this) { Place = Place.Bottom(62), Gap = 12 };
        _ = new Label(name, title, Style.Heading, Colour.Quiet);
        _ = new Label(name, way, Style.Heading);
        _ = new Label(this, does, Style.Note, Colour.Quiet) { Place = Place.AlongBottom(56, 8, 24, 24), Align = Align.Centre, Wrap = true };
    }

    protected override object? Appearance => (way, isUsual);

    protected override void Paint(Pen pen, SKRect box)
    {
        base.Paint(pen, box);
        var art = new SKRect(box.Left + Edge, box.Top + Edge, box.Right - Edge, box.Bottom - Foot);
        pen.Mown(art, pen.Theme.Radius.M - 8, pen.Theme[Role.Ink], 0.5f, 30);
        WayPicture.Paint(pen, way, art.MidX, art.MidY, Large);
        if (isUsual) pen.Flag(art.Right - 104, art.Top + 9, "RECOMMENDED");
    }
}
