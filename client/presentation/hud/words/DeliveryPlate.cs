using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>What the ball of the moment is: its kind and its speed.</summary>
public sealed class DeliveryPlate : PaintedWidget
{
    private string title = "", value = "", pin = "";
    private Vector4 tone;
    private bool isCut;

    public DeliveryPlate(SceneObject? parent) : base(parent, "delivery") => SetActive(false);

    /// <param name="colour">Of the first word; none is the quiet one.</param>
    /// <param name="isCut">It would have been more.</param>
    public void Show(string what, string reading, Vector4 colour = default, bool isCut = false)
    {
        Show(ref this.isCut, isCut);
        Show(ref tone, colour);
        Show(ref pin, "");
        Show(ref title, what);
        Show(ref value, reading);
    }

    /// <summary>The ball is one of its bowler's own.</summary>
    /// <param name="up">It is more of something, not less.</param>
    public void ShowVariation(string ownPin, string what, bool up)
    {
        Show(ref pin, ownPin);
        Show(ref title, what);
        Show(ref value, up ? "++" : "--");
    }

    protected override object? Appearance => (title, value, pin, tone, isCut);
    protected override Vector2 Measure(float width) => new(430, 56);

    protected override void Paint(Pen pen, SKRect box)
    {
        pen.Panel(box, PanelKind.Float);
        if (pin.Length > 0)
        {
            pen.Plate(box, 16, pen.Theme[Role.Violet].Base);
            pen.Pin(pin, box.Left + 36, box.MidY, 50);
            pen.Text(title, box.Left + 72, box.MidY, Style.Tag, SKColors.White, Align.Left, 210);
            pen.Text(value, box.Right - 28, box.MidY, Style.Heading, pen.Theme[Role.Sun].Light, Align.Right, 70);
            return;
        }
        var room = box.Width - 72 - TextBlock.Lay(value, Style.Tag).Width;
        pen.Text(title, box.Left + 28, box.MidY, Style.Strong,
            tone == default ? pen.Theme.Quiet.OnDark : new SKColor((byte)(tone.X * 255), (byte)(tone.Y * 255), (byte)(tone.Z * 255)), Align.Left, room);
        pen.Text(value, box.Right - 28, box.MidY, Style.Tag, isCut ? pen.Theme[Role.Cherry].Light : SKColors.White, Align.Right, 170);
    }
}
