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

    public string Title => title;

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
        pen.Text(title, box.Left + 28, box.MidY, Style.Strong, tone == default ? pen.Theme.Quiet.OnDark : new SKColor((byte)(tone.X * 255), (byte)(tone.Y * 255), (byte)(tone.Z * 255)), Align.Left, room);
        pen.Text(value, box.Right - 28, box.MidY, Style.Tag, isCut ? pen.Theme[Role.Cherry].Light : SKColors.White, Align.Right, 170);
    }
}

/// <summary>Asks whether the player really wants to leave the match.</summary>
public sealed class ForfeitPopup : Widget
{
    /// <param name="leave">What the key says that ends it all.</param>
    /// <param name="settings">Nothing where there are none.</param>
    public ForfeitPopup(SceneObject parent, string title, string question, string leave, Action yes, Action no, Action? settings) : base(parent, "forfeit")
    {
        Place = Place.Fill();
        _ = new Veil(this) { Place = Place.Fill() };
        var popup = new PopupFrame(this, title, 920, 460, no);
        _ = new Label(popup, question, Style.Body) { Place = Place.Centre(0, 58, 760), Wrap = true };
        var buttons = new Row(popup) { Place = Place.Bottom(44), Gap = 24 };
        // Most only wanted a pause: they see at once how it goes on.
        _ = new Button(buttons, "PLAY ON", no, Role.Primary) { Name = "NO" };
        _ = new Button(buttons, leave, yes, Role.Danger) { Name = "YES" };
        if (settings != null) _ = new Button(this, "SETTINGS", settings, Role.Plain) { Place = Place.Centre(0, -320, 300, 92), Style = Style.Label };
    }
}
