/*
 * The control keeps a list of options and the index of the chosen one, whose text it paints on its
 * face. Click toggles the list: Open builds a sheet over the canvas with a panel of rows on it,
 * and Close destroys that sheet with all it holds. A pressed row closes the list and then sets
 * Value, which repaints the face and tells the listeners. Options is handed out as it is, so the
 * index is checked against its count wherever it is read.
 */
using System.Numerics;
using SkiaSharp;

namespace Quorvale.Engine;

/// <summary>Shows one of several options, and all of them in a list when it is pressed.</summary>
public class DropDown : Pressable
{
    /// <param name="Pin">Stands before the text; empty: none.</param>
    public readonly record struct Option(string Text, string Pin = "");

    private const int AboveAll = 90;
    private const float RowHeight = 76;

    private readonly List<Option> options = [];
    private Widget? list;
    private int value;

    public DropDown(SceneObject? parent, string name = "drop-down") : base(parent, name, Role.Plain) => OwnSize = new Vector2(360, 84);

    public List<Option> Options => options;
    /// <summary>
    /// Also false when the sheet was destroyed by something other than Close.
    /// </summary>
    public bool IsOpen => list is { IsDestroyed: false };
    public event Action<int>? ValueChanged;

    public int Value
    {
        get => value;
        set
        {
            // With three options, -1 and 3 are ignored without an event, and so is the present
            // value. While there are no options nothing can be chosen, so fill them first.
            if (value < 0 || value >= options.Count || value == this.value) return;
            Show(ref this.value, value);
            ValueChanged?.Invoke(value);
        }
    }

    public override string Caption => value < options.Count ? TextBlock.Plain(options[value].Text) : "";
    protected override ButtonStyle Slab => Theme.Current.Buttons.Key;
    protected override object? Appearance => (value < options.Count ? options[value] : default, State, IsOpen);

    /// <summary>To be called after the options changed.</summary>
    public void RefreshShownValue() => Repaint();

    public override void Click()
    {
        if (!IsEnabled) return;
        if (IsOpen) Close();
        else Open();
        base.Click();
    }

    public void Close()
    {
        // Closing twice does no harm, and DestroyDropdownList runs only for a list that was open.
        if (!IsOpen) return;
        list!.Destroy();
        list = null;
        Repaint();
        DestroyDropdownList();
    }

    /// <summary>Called when the list has opened.</summary>
    protected virtual void CreateDropdownList() { }

    /// <summary>Called when the list has closed.</summary>
    protected virtual void DestroyDropdownList() { }

    protected override void ActiveChanged()
    {
        base.ActiveChanged();
        if (!IsActive) Close();
    }

    protected override void PaintFace(Pen pen, SKRect face, Tone tone)
    {
        if (value < options.Count) pen.Text(options[value].Text, face.Left + 24, face.MidY, Style.Label, tone.On, Align.Left, face.Width - 90);
        pen.Canvas.Save();
        // Mirrored about the middle of the face, the arrow points up while the list is open;
        // Restore ends the mirroring.
        if (IsOpen) pen.Canvas.Scale(1, -1, 0, face.MidY);
        pen.Glyph("down", face.Right - 40, face.MidY, 28, tone.On);
        pen.Canvas.Restore();
    }

    private void Open()
    {
        // All over the canvas lies a sheet that closes the list when anything else is touched.
        var sheet = new Widget(this, "sheet") { CatchesPointer = true, DrawOrder = AboveAll };
        var units = Game.Service<Canvases>().Units;
        // The sheet hangs on the control, not on the screen's middle, so it needs twice the canvas
        // to reach the far edges.
        sheet.Size = units * 2;
        sheet.Clicked += Close;
        var pad = new Panel(sheet) { Seam = false, Size = new Vector2(Width, options.Count * RowHeight + 32) };
        var column = new Column(pad) { Place = Place.Fill(12, 12, 12, 20), Gap = 0, Across = Lean.Stretch };
        for (var i = 0; i < options.Count; i++)
        {
            // A copy for each row: the lambda would otherwise share i, which ends at
            // options.Count, a value the setter ignores.
            var index = i;
            var row = new OptionRow(column, options[i], i == value) { Size = new Vector2(0, RowHeight) };
            row.Clicked += () => { Close(); Value = index; };
        }
        // Down from the control, or up where the screen ends.
        var down = Middle.Y - Height / 2 - pad.Size.Y > 20;
        // Three rows make the pad 260 high. Under a control 84 high with its middle at 300, 300 -
        // 42 - 260 = -2 is too low, so the pad goes up by 42 + 130 + 8 = 180.
        pad.At = new Vector2(0, (Height / 2 + pad.Size.Y / 2 + 8) * (down ? -1 : 1));
        list = sheet;
        Repaint();
        CreateDropdownList();
    }

    private sealed class OptionRow : PaintedWidget
    {
        private readonly Option option;
        private readonly bool isChosen;

        public OptionRow(SceneObject parent, Option option, bool isChosen) : base(parent, TextBlock.Plain(option.Text))
        {
            (this.option, this.isChosen) = (option, isChosen);
            CatchesPointer = true;
        }

        protected internal override bool WantsPress => true;
        public override string Caption => TextBlock.Plain(option.Text);
        protected override float Margin => 2;
        protected override object? Appearance => (option, isChosen);

        protected override void Paint(Pen pen, SKRect box)
        {
            if (isChosen) pen.Plate(Pen.Grow(box, -3), pen.Theme.Radius.S, pen.Theme[Role.Sun].Base);
            var x = box.Left + 20;
            // The pin is 44 wide and centred 22 in; moving on by 58 leaves a gap of 14 before the
            // text.
            if (option.Pin.Length > 0) { pen.Pin(option.Pin, x + 22, box.MidY, 44); x += 58; }
            pen.Text(option.Text, x, box.MidY, Style.Label, pen.Ink, Align.Left, box.Right - 16 - x);
        }
    }
}
