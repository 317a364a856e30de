/*
 * Paints one line of a list from both ends inwards: place and pin push the start of the name to
 * the right, the value takes its room from the right, and the name gets what is left between them.
 */
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>A row of a list: place, badge, name, value. The player's own row is yellow.</summary>
public sealed class ListRow : PaintedWidget
{
    private string place, name, value, pin;
    private bool isOwn;

    public ListRow(SceneObject? parent, string place, string name, string value, bool isOwn = false, string? pin = null) : base(parent, name)
    {
        (this.place, this.name, this.value, this.isOwn, this.pin) = (place, name, value, isOwn, pin ?? (isOwn ? "crest" : "crest2"));
        OwnSize = new Vector2(800, 82);
    }

    public string Rank { get => place; set => Show(ref place, value); }
    public string Text { get => name; set => Show(ref name, value); }
    public string Value { get => value; set => Show(ref this.value, value); }
    public string Pin { get => pin; set => Show(ref pin, value); }
    /// <summary>
    /// Changes only the colours: the default pin is picked once, in the constructor, and stays as
    /// it is.
    /// </summary>
    public bool IsOwn { get => isOwn; set => Show(ref isOwn, value); }

    public override string Caption => name;
    protected override float Margin => 4;
    protected override object? Appearance => (place, name, value, pin, isOwn);

    protected override void Paint(Pen pen, SKRect box)
    {
        pen.Plate(box, pen.Theme.Radius.M, isOwn ? pen.Theme[Role.Sun].Base : SKColors.White);
        if (!isOwn) pen.Ring(Pen.Grow(box, -1), pen.Theme.Radius.M, pen.Theme[Role.Paper].Deep.WithAlpha(130), 2);
        var x = box.Left + 24;
        // After a place the next thing starts at 84 from the left, after a pin as well at 170;
        // with neither the name starts at 24.
        if (place.Length > 0) { pen.Text(place, box.Left + 46, box.MidY, Style.Heading, pen.Ink, Align.Centre, 60); x = box.Left + 84; }
        if (pin.Length > 0) { pen.Pin(pin, x + 36, box.MidY, 62); x += 86; }
        // Drawn before the name, because its width, with 20 to spare, sets the limit for the name.
        var wide = value.Length == 0 ? 0 : pen.Text(value, box.Right - 24, box.MidY, Style.Label, pen.Ink, Align.Right, box.Width * 0.4f) + 20;
        pen.Text(name, x, box.MidY, Style.Label, pen.Ink, max: box.Right - 24 - wide - x);
    }
}
