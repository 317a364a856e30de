/*
 * Lays out one canvas with the engine's widgets, so that each can be tried by hand or by whoever
 * holds the scene object. Build puts coloured buttons and key buttons on the left, and text, bars,
 * a slider, a switch, a text field and a long list on a pad to the right. The callbacks share one
 * target: they write what happened into Said, so the title shows the last thing that answered. The
 * properties are null until Build has run.
 */
using Quorvale.Engine;

namespace Quorvale.Scenes;

/// <summary>Buttons, values, text and lists: everything that the engine itself brings.</summary>
public sealed class Controls : TestScene
{
    public Canvas Canvas { get; private set; } = null!;
    public Label Said { get; private set; } = null!;
    public ScrollView List { get; private set; } = null!;
    public Slider Volume { get; private set; } = null!;
    public Toggle Music { get; private set; } = null!;
    public TextInput Team { get; private set; } = null!;

    public override void Build()
    {
        Canvas = new Canvas("controls");
        new Panel(Canvas, PanelKind.Dim) { Role = Role.Sky, Place = Place.Fill(), Seam = false, Radius = 0 };
        Said = new Label(Canvas, "Nothing pressed yet", Style.Title, Colour.White) { Place = Place.Top(24), Outline = 6, Drop = 5 };

        var left = new Column(Canvas) { Place = Place.TopLeft(48, 130), Across = Lean.Start, Gap = 24 };
        foreach (var role in new[] { Role.Primary, Role.Secondary, Role.Gain, Role.Danger, Role.Plain })
        {
            var row = new Row(left);
            new Button(row, role.ToString().ToUpperInvariant(), () => Said.Text = $"{role} pressed", role) { Size = new(300, 110) };
            // The label is the same in all five rows, so the name carries the role: "buy Gain"
            // finds just one button.
            new Button(row, "{gem} 120", () => Said.Text = "bought", role) { Size = new(220, 110), Name = $"buy {role}" };
            // Disabled, so "never" in the title would mean that a disabled button still answered.
            new Button(row, "OFF", () => Said.Text = "never", role) { Size = new(180, 110), IsEnabled = false, Name = $"off {role}" };
        }
        var keys = new Row(left);
        foreach (var sign in new[] { "back", "menu", "mail", "x", "i", "music", "left", "right", "plus" })
            new KeyButton(keys, sign, () => Said.Text = sign, sign == "x" ? Role.Danger : sign == "i" ? Role.Secondary : Role.Plain);

        var pad = new Panel(Canvas) { Place = Place.TopRight(48, 130, 900, 880) };
        var column = new Column(pad) { Place = Place.Fill(48), Across = Lean.Stretch, Gap = 22 };
        new Label(column,
            "A <b>line</b> with <color=#D3293A>colour</color>, a {coin} pin, <sprite=12> and a <link=\"terms\">link to the terms</link> that breaks where it must.",
            Style.Body) { Wrap = true, Align = Align.Left, Name = "rich" }.LinkClicked += link => Said.Text = $"link {link}";
        new Bar(column, 0.4f, Role.Own, "8/20");
        new Bar(column, 1, Role.Gain, "20/20");
        var values = new Row(column) { Gap = 40 };
        Volume = new Slider(values) { Most = 100, Value = 30, Size = new(500, 30), Name = "volume" };
        // Subscribed after Value was set to 30, so the starting value leaves the title alone; the
        // format rounds 41.6 to "volume 42".
        Volume.ValueChanged += value => Said.Text = $"volume {value:0}";
        Music = new Toggle(values, true, on => Said.Text = on ? "music on" : "music off", "music switch");
        Team = new TextInput(column, "Name your team", 16);
        Team.Submitted += name => Said.Text = $"We are {name}";
        List = new ScrollView(column, name: "list") { Grow = 1, Size = new(0, 1) };
        // Twenty rows of 96 with 19 gaps of 12 come to 2148, far more than the pad holds, so the
        // list has to scroll.
        var rows = new Column(List) { Across = Lean.Stretch, Gap = 12 };
        for (var i = 1; i <= 20; i++)
        {
            // A for loop has a single i for all its rounds, and after the loop it is 21; without
            // this copy all rows would report "row 21".
            var number = i;
            new Button(rows, $"ROW {i}", () => Said.Text = $"row {number}", i % 2 == 0 ? Role.Plain : Role.Secondary) { Size = new(0, 96) };
        }
    }
}
