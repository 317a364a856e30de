/*
 * Draws the tiles of menus and results: Tile, KitTile, GearTile and BoosterTile can be pressed,
 * while RewardTile and GainTile just show something. Their content lies in private fields; setters
 * hand a new value to Show, and Appearance gathers what the picture depends on, so a new painted
 * field belongs in both. The pressable tiles split their painting: Paint lays the ground,
 * PaintFace fills in pin and word, PaintMarks adds what sits on the edge. BoosterTile and
 * RewardTile share RowsOf and WriteName, which need the same box, so that the rows fit the width
 * they were measured for.
 */
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>An entry of a menu: pin above, one word below; a flag on its edge and a count of news on its corner.</summary>
public class Tile : Pressable
{
    private string pin, label, flag = "", news = "";
    private Role flagRole = Role.Gain;
    private bool isChosen, isQuiet;

    public Tile(SceneObject? parent, string pin, string label, Action? clicked = null) : base(parent, label, Role.Plain)
    {
        (this.pin, this.label) = (pin, label);
        if (clicked is not null) Clicked += clicked;
    }

    public string Pin { get => pin; set => Show(ref pin, value); }
    public string Text { get => label; set => Show(ref label, value); }
    public string Flag { get => flag; set => Show(ref flag, value); }
    public Role FlagRole { get => flagRole; set => Show(ref flagRole, value); }

    /// <summary>How many news; none where it is empty or "0".</summary>
    public string News { get => news; set => Show(ref news, value == "0" ? "" : value); }

    /// <summary>A chosen tile stands on yellow.</summary>
    public bool IsChosen { get => isChosen; set => Show(ref isChosen, value); }

    /// <summary>Over the world: a dark plate, which only lights up when somebody reaches for it.</summary>
    public bool IsQuiet { get => isQuiet; set => Show(ref isQuiet, value); }

    public override string Caption => label;
    protected override ButtonStyle Slab => Theme.Current.Buttons.Tile;
    /// <summary>
    /// Role and State belong here beside the fields, because they decide the tone of the face and
    /// whether the quiet plate is painted.
    /// </summary>
    protected override object? Appearance => (pin, label, flag, news, flagRole, isChosen, isQuiet, (Role, State));
    protected override Vector2 Measure(float width) => new(Slab.Width, Slab.Height);

    protected override void Paint(Pen pen, SKRect box)
    {
        // A quiet tile leaves the slab out until its state changes. This branch doesn't reach
        // base.Paint, so it paints face and marks itself; it also passes over the yellow ground,
        // and a tile that is both quiet and chosen shows that ground in its other states.
        if (isQuiet && State == ButtonState.Normal)
        {
            pen.Panel(box, PanelKind.Float);
            PaintFace(pen, box, pen.Theme[Role.Own]);
            PaintMarks(pen, box);
            return;
        }
        // Before the slab, which then lies over the yellow and leaves it to show around the edge.
        if (isChosen) pen.Chosen(box, Slab.Radius);
        base.Paint(pen, box);
    }

    protected override void PaintFace(Pen pen, SKRect face, Tone tone)
    {
        // The word keeps 38 at the foot and the picture is centred in the rest, a little lower
        // where a flag hangs from the top. In a face 150 high, the centre is 60 below the top with
        // a word, 64 with word and flag, and 75 with neither.
        var foot = label.Length > 0 ? 38 : 0;
        // A flag also makes the picture smaller: in a face of 150 by 150 it has 85.5 instead of
        // 96. A tone is passed for a disabled tile; otherwise it is null and the pin keeps its own
        // colours.
        PaintPicture(pen, face.MidX, face.Top + (face.Height - foot) / 2 + (flag.Length > 0 ? 8 : label.Length > 0 ? 4 : 0),
            Math.Min(face.Width, face.Height) * (flag.Length > 0 ? 0.57f : 0.64f), State == ButtonState.Disabled ? tone : null);
        if (label.Length > 0) pen.Text(label, face.MidX, face.Bottom - 24, Style.Tag, tone.On, Align.Centre, face.Width - 12);
    }

    /// <summary>What stands above the word.</summary>
    protected virtual void PaintPicture(Pen pen, float x, float y, float size, Tone? tone) => pen.Pin(pin, x, y, size, tone: tone);

    protected override void PaintMarks(Pen pen, SKRect box)
    {
        if (flag.Length > 0) pen.Flag(box.MidX, box.Top, flag, flagRole);
        // The count moves from 8 to 52 below the top when there is a flag, so that the two don't
        // meet on a narrow tile.
        if (news.Length > 0) pen.Badge(box.Right - 8, box.Top + (flag.Length > 0 ? 52 : 8), news);
    }
}

/// <summary>A kit slot: a bag that waits, runs or is ready; without a bag it is an empty slot.</summary>
public sealed class KitTile : Pressable
{
    private string bag = "", text = "", flag = "";
    private bool isReady, isRunning;
    /// <summary>
    /// Made when the slot is ready for the first time, and kept from then on.
    /// </summary>
    private Shine? shine;

    public KitTile(SceneObject? parent, Action? clicked = null) : base(parent, "kit", Role.Plain)
    {
        if (clicked is not null) Clicked += clicked;
    }

    /// <summary>The pin of the bag; empty for an empty slot.</summary>
    public string Bag { get => bag; set => Show(ref bag, value); }

    public string Text { get => text; set => Show(ref text, value); }

    public bool IsReady
    {
        get => isReady;
        set
        {
            // Three things follow from one value and have to stay together: the field, the role
            // that colours the slab, and the shine.
            Show(ref isReady, value);
            Role = value ? Role.Gain : Role.Plain;
            if (value) shine ??= new Shine(this);
            // Switched off but not thrown away, so the next ready bag uses it again. A slot that
            // was never ready has none, and false does nothing here.
            shine?.SetActive(value);
        }
    }

    public bool IsRunning { get => isRunning; set => Show(ref isRunning, value); }

    /// <summary>What is to be done with it, on its edge.</summary>
    public string Flag { get => flag; set => Show(ref flag, value); }

    public override string Caption => text;
    protected override ButtonStyle Slab => Theme.Current.Buttons.Tile;
    /// <summary>
    /// Role isn't listed, because IsReady sets it together with isReady, which is.
    /// </summary>
    protected override object? Appearance => (bag, text, flag, isReady, isRunning, State);
    protected override Vector2 Measure(float width) => new(Slab.Width, Slab.Height);

    protected override void Paint(Pen pen, SKRect box)
    {
        // Without a bag the slot is a dark stitched field with its text in the middle. It passes
        // by PaintFace and PaintMarks, so a flag or a running clock doesn't appear on it, whatever
        // the fields say.
        if (bag.Length > 0) { base.Paint(pen, box); return; }
        pen.Panel(box, PanelKind.Float);
        pen.Stitch(box, pen.Theme.Radius.M, SKColors.White);
        pen.Lines(text, box.MidX, box.MidY, Style.Tag, SKColors.White, Align.Centre, box.Width - 24);
    }

    protected override void PaintFace(Pen pen, SKRect face, Tone tone)
    {
        // The foot of 38 is kept free even when the text is empty, so the bag doesn't jump when a
        // time appears. In a face 150 high its centre is 61 below the top and its size 93.
        pen.Pin(bag, face.MidX, face.Top + (face.Height - 38) / 2 + 5, face.Height * 0.62f);
        // The units are made small here and not in the setter: Text and Caption give back what was
        // set, and an empty slot writes it unchanged.
        pen.Text(ClockText.WithSmallUnits(text), face.MidX, face.Bottom - 24, Style.Tag, pen.Ink, Align.Centre, face.Width - 12);
    }

    protected override void PaintMarks(Pen pen, SKRect box)
    {
        if (isRunning) pen.Pin("clock", box.Right - 12, box.Top + 12, 52);
        if (flag.Length > 0) pen.Flag(box.MidX, box.Top, flag);
    }
}

/// <summary>Gear, or anything of a rarity that is owned: the pin on its colour, and a word below, such as the time that it still lasts.</summary>
public sealed class GearTile : Pressable
{
    private string pin, text, picture = "";
    private Role rarity;
    private bool isChosen;

    public GearTile(SceneObject? parent, string pin, Role rarity, string text, Action? clicked = null) : base(parent, pin, Role.Plain)
    {
        (this.pin, this.rarity, this.text) = (pin, rarity, text);
        if (clicked is not null) Clicked += clicked;
    }

    public string Pin { get => pin; set => Show(ref pin, value); }

    /// <summary>The name of a picture that takes the pin's place.</summary>
    public string Picture { get => picture; set => Show(ref picture, value); }

    public string Text { get => text; set => Show(ref text, value); }
    public Role Rarity { get => rarity; set => Show(ref rarity, value); }
    public bool IsChosen { get => isChosen; set => Show(ref isChosen, value); }

    public override string Caption => text;
    protected override ButtonStyle Slab => Theme.Current.Buttons.Tile;
    protected override object? Appearance => (pin, picture, text, rarity, isChosen, State);
    protected override Vector2 Measure(float width) => new(Slab.Width, Slab.Height);

    protected override void Paint(Pen pen, SKRect box)
    {
        if (isChosen) pen.Chosen(box, Slab.Radius);
        base.Paint(pen, box);
    }

    protected override void PaintFace(Pen pen, SKRect face, Tone tone)
    {
        // The coloured window gives up its lower part to the word: in a face 150 high it is 96
        // high with a text and 130 without.
        var window = new SKRect(face.Left + 10, face.Top + 10, face.Right - 10, face.Bottom - (text.Length > 0 ? 44 : 10));
        pen.Mown(window, pen.Theme.Radius.S, pen.Theme[rarity], 0.5f, 14);
        // A picture wins over the pin. It is placed by the lower edge of the window, on which it
        // stands, whereas a pin is placed by the middle.
        if (picture.Length > 0) pen.Figure(picture, window.MidX, window.Bottom - 2, window.Height - 4);
        else pen.Pin(pin, window.MidX, window.MidY, Math.Min(window.Width, window.Height) * 0.95f);
        if (text.Length > 0) pen.Text(text, face.MidX, face.Bottom - 23, Style.Tag, pen.Ink, Align.Centre, face.Width - 12);
    }
}

/// <summary>A booster for the next match, with how many are owned.</summary>
public sealed class BoosterTile : Pressable
{
    private string pin, label = "";
    private int count;
    private bool isChosen;

    public BoosterTile(SceneObject? parent, string pin, int count, Action? clicked = null) : base(parent, pin, Role.Plain)
    {
        (this.pin, this.count) = (pin, count);
        // A booster of which none is left can't be pressed. The setter of Count repeats this rule,
        // since the constructor writes the field directly; change both together.
        IsEnabled = count > 0;
        if (clicked is not null) Clicked += clicked;
    }

    public string Pin { get => pin; set => Show(ref pin, value); }
    public int Count { get => count; set { Show(ref count, value); IsEnabled = value > 0; } }

    /// <summary>Its name, below the pin.</summary>
    public string Text { get => label; set => Show(ref label, value); }

    public bool IsChosen { get => isChosen; set => Show(ref isChosen, value); }

    protected override ButtonStyle Slab => Theme.Current.Buttons.Tile;
    protected override object? Appearance => (pin, label, count, isChosen, State);
    /// <summary>
    /// A square of 128, and not the size of the slab that the other pressable tiles take.
    /// </summary>
    protected override Vector2 Measure(float width) => new(128);

    protected override void Paint(Pen pen, SKRect box)
    {
        if (isChosen) pen.Chosen(box, Slab.Radius);
        base.Paint(pen, box);
    }

    protected override void PaintFace(Pen pen, SKRect face, Tone tone)
    {
        // An empty name must not go through RowsOf: it would come back as one empty row and take
        // 24 from the pin.
        var rows = label.Length == 0 ? [] : RewardTile.RowsOf(label, face);
        // What the rows leave to the pin. In a face 120 high, two rows leave 72 and the pin is
        // about 55 large; one row leaves 96 and gives about 73; without a name it is about 82.
        var room = face.Height - 24 * rows.Length;
        pen.Pin(pin, face.MidX, face.Top + room / 2, room * (rows.Length == 0 ? 0.68f : 0.76f), tone: State == ButtonState.Disabled ? tone : null);
        RewardTile.WriteName(pen, face, rows, tone.On, 0);
    }

    /// <summary>Never over its name.</summary>
    protected override void PaintMarks(Pen pen, SKRect box) => pen.Count(box.Right - 10, label.Length > 0 ? box.Top + 14 : box.Bottom - 14, count.ToString());
}

/// <summary>A reward or a content: pin above, amount below. Flat, because it is only shown.</summary>
public sealed class RewardTile : PaintedWidget
{
    private string pin, amount;
    private Role? rarity;

    public RewardTile(SceneObject? parent, string pin, string amount = "", Role? rarity = null) : base(parent, pin)
    {
        (this.pin, this.amount, this.rarity) = (pin, amount, rarity);
        // One module of the canvas in both directions, read from the theme that holds when the
        // tile is made.
        OwnSize = new Vector2(Theme.Current.Canvas.Module);
    }

    public string Pin { get => pin; set => Show(ref pin, value); }
    public string Amount { get => amount; set => Show(ref amount, value); }
    public Role? Rarity { get => rarity; set => Show(ref rarity, value); }

    public override string Caption => amount;
    protected override float Margin => 6;
    protected override object? Appearance => (pin, amount, rarity);

    protected override void Paint(Pen pen, SKRect box)
    {
        // Without a rarity it lies in a plain well; with one, on a ground of that colour.
        if (rarity is not { } role) pen.Panel(box, PanelKind.Well);
        else pen.Mown(box, pen.Theme.Radius.M, pen.Theme[role], 0.45f, 14);
        // A name wider than the box less 12 is parted at its first space: "A B C" becomes "A" and
        // "B C". Without a space it stays one row, and WriteName limits its width.
        var rows = RowsOf(amount, box);
        // In a box 128 high, one row leaves 94, and a pin of about 81 in a square box; two rows
        // leave 70. An empty amount still counts as one row in RowsOf, so it is told apart here
        // and keeps the full height.
        var height = amount.Length == 0 ? box.Height : box.Height - 10 - 24 * rows.Length;
        pen.Pin(pin, box.MidX, box.Top + height / 2 + 3, Math.Min(box.Width, height) * (amount.Length == 0 ? 0.74f : 0.86f));
        if (amount.Length == 0) return;
        // White letters need a stroke of 4 on the coloured ground; ink on the well needs none.
        WriteName(pen, box, rows, rarity is null ? pen.Ink : SKColors.White, rarity is null ? 0 : 4);
    }

    /// <summary>A name that is too long for a line has two.</summary>
    public static string[] RowsOf(string name, SKRect box) => TextBlock.Lay(name, Style.Tag).Width > box.Width - 12 ? name.Split(' ', 2) : [name];

    /// <summary>Along the lower edge of a tile.</summary>
    public static void WriteName(Pen pen, SKRect box, string[] rows, SKColor colour, float stroke)
    {
        // Counted from below, so the last row keeps its place: one row stands 22 above the edge,
        // two stand 46 and 22 above it.
        for (var i = 0; i < rows.Length; i++) pen.Text(rows[i], box.MidX, box.Bottom - 22 - 24 * (rows.Length - 1 - i), Style.Tag, colour, Align.Centre, box.Width - 12, stroke: stroke);
    }
}

/// <summary>What something brought: pin, new amount, and by how much it rose.</summary>
public sealed class GainTile : PaintedWidget
{
    private string pin, amount, change;

    public GainTile(SceneObject? parent, string pin, string amount, string change = "") : base(parent, pin)
    {
        (this.pin, this.amount, this.change) = (pin, amount, change);
        OwnSize = new Vector2(250, 118);
    }

    public string Amount { get => amount; set => Show(ref amount, value); }
    public string Change { get => change; set => Show(ref change, value); }

    public override string Caption => amount;
    protected override float Margin => 6;
    protected override object? Appearance => (pin, amount, change);

    protected override void Paint(Pen pen, SKRect box)
    {
        pen.Panel(box, PanelKind.Well);
        // The pin grows with the box up to 100, which it reaches at a height of about 118; a box
        // 100 high gives 85.
        var mark = Math.Min(100, box.Height * 0.85f);
        pen.Pin(pin, box.Left + 14 + mark / 2, box.MidY, mark);
        // The text begins 12 after the pin and ends 10 before the edge. With a pin of 85 in a box
        // 240 wide, it starts at 111 and has 119.
        float x = box.Left + 26 + mark, width = box.Right - x - 10;
        // Without a change the amount has the whole height and may run over several lines; a line
        // break in it chooses the smaller style. With a change, the two share the height as single
        // lines.
        if (change.Length == 0) { pen.Lines(amount, x, box.MidY, amount.Contains('\n') ? Style.Label : Style.Heading, pen.Ink, max: width, leading: 1.1f); return; }
        pen.Text(amount, x, box.MidY - 20, Style.Heading, pen.Ink, max: width);
        // The sign is read from the text: "-5" is a loss, and "+5" or "5" a gain.
        pen.Text(change, x, box.MidY + 24, Style.Label, pen.Theme[change.StartsWith('-') ? Colour.Loss : Colour.Gain], max: width);
    }
}
