using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

public sealed partial class UIProfile
{
    private Image badge = null!;
    private TextInput nameInput = null!;
    private Label id = null!;
    private Grid facts = null!;
    private Row badges = null!;

    protected override void Build()
    {
        new Room(Root);
        badge = new Image(Root) { Place = Place.TopLeft(110, 170, 360, 400), Whole = true };
        var pad = new Panel(Root) { Place = Place.TopRight(48, 140, 1290, 480) };
        new Label(pad, "THE NAME OF YOUR SQUAD", Style.Tag, Colour.Quiet) { Place = Place.TopLeft(48, 34) };
        nameInput = new TextInput(pad, "Squad name", mostLetters: 20) { Place = Place.TopLeft(44, 70, 640) };
        new Button(pad, "SAVE", () => _ = Rename(), Role.Secondary) { Place = Place.TopLeft(710, 66, 200, 92), Style = Style.Label, Name = "save name" };
        id = new Label(pad, "", Style.Tag, Colour.Quiet) { Place = Place.TopRight(48, 34) };
        facts = new Grid(pad, 4) { Place = Place.Bottom(36), Cell = new(284, 124), Gap = new(20, 18) };
        new Label(Root, "YOUR BADGE", Style.Heading, Colour.White) { Place = Place.TopLeft(56, 654), Outline = 5 };
        var scroll = new ScrollView(Root, isVertical: false) { Place = Place.Fill(0, 700, 0, 60) };
        badges = new Row(scroll) { Gap = 22, Padding = new(48, 40, 48, 30) };
    }

    /// <summary>A figure of the player's career.</summary>
    private sealed class FactTile(SceneObject parent, string pin, string what, string value) : PaintedWidget(parent, "fact")
    {
        public override string Caption => what;
        protected override object? Appearance => (pin, what, value);

        protected override void Paint(Pen pen, SKRect box)
        {
            pen.Panel(box, PanelKind.Well);
            pen.Pin(pin, box.Left + 58, box.MidY, 84);
            pen.Text(what, box.Left + 112, box.Top + 36, Style.Tag, pen.Theme.Quiet.OnLight, max: box.Width - 122);
            pen.Text(value, box.Left + 112, box.Bottom - 42, Style.Heading, pen.Ink, max: box.Width - 122);
        }
    }
}
