using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>The name of a pad, on a cloth over its upper edge.</summary>
public sealed class TitlePlate : PaintedWidget
{
    private string title;
    private bool isOwn = true;

    public TitlePlate(SceneObject? parent, string title) : base(parent, "title") => this.title = title;

    public string Title { get => title; set => Show(ref title, value); }

    /// <summary>False: the cloth of the other side.</summary>
    public bool IsOwn { get => isOwn; set => Show(ref isOwn, value); }

    public override string Caption => title;
    protected override object? Appearance => (title, isOwn);
    protected override Vector2 Measure(float width) => new(Math.Max(360, TextBlock.Lay(title, Style.Title).Width + 120), 100);

    protected override void Paint(Pen pen, SKRect box)
    {
        var face = pen.Cloth(box, isOwn);
        pen.Text(title, face.MidX, face.MidY - 3, Style.Title, SKColors.White, Align.Centre, face.Width - 60, drop: 4, outline: pen.Theme[isOwn ? Role.Own : Role.Opponent].Deep);
    }
}

/// <summary>A popup: a pad in the middle, its title on the edge, a red key on the corner. Its content hangs in it like in any widget.</summary>
public sealed class PopupFrame : Widget
{
    public PopupFrame(SceneObject? parent, string title, float width, float height, Action? close = null) : base(parent, "popup")
    {
        Place = Place.Centre(0, 0, width, height);
        Pad = new Panel(this) { Place = Place.Fill() };
        TitlePlate = new TitlePlate(this, title) { Place = Place.Top(-50) };
        if (close is not null) CloseKey = new KeyButton(this, "x", close, Role.Danger) { Name = "close", Place = Place.TopRight(-30, -30) };
    }

    public Panel Pad { get; }
    public TitlePlate TitlePlate { get; }
    public KeyButton? CloseKey { get; }
    public string Title { get => TitlePlate.Title; set => TitlePlate.Title = value; }
}

/// <summary>Tabs stand on the upper edge of the pad that they change: place the strip 80 above it.</summary>
public sealed class TabStrip : Widget
{
    private readonly List<TabButton> tabs = [];
    private int chosen = -1;

    public TabStrip(SceneObject? parent, Action<int>? chosenChanged, params ReadOnlySpan<string> names) : base(parent, "tabs")
    {
        Row = new Row(this) { Place = Place.BottomLeft(), Gap = 8, Across = Lean.End };
        foreach (var name in names)
        {
            var index = tabs.Count;
            tabs.Add(new TabButton(Row, name, () =>
            {
                if (MayOpen?.Invoke(index) != false) Chosen = index;
            }));
        }
        Chosen = 0;
        if (chosenChanged is not null) ChosenChanged += chosenChanged;
        Size = new Vector2(0, 80);
    }

    public Row Row { get; }
    public event Action<int>? ChosenChanged;

    /// <summary>Asked when a tab is touched; whoever says no opens it later himself.</summary>
    public Predicate<int>? MayOpen { get; init; }

    /// <summary>The number of the open tab.</summary>
    public int Chosen
    {
        get => chosen;
        set
        {
            if (value == chosen || value < 0 || value >= tabs.Count) return;
            chosen = value;
            for (var i = 0; i < tabs.Count; i++) tabs[i].IsChosen = i == value;
            ChosenChanged?.Invoke(value);
        }
    }

    public float TabWidth { set { foreach (var tab in tabs) tab.Size = new Vector2(value, 0); } }

    /// <summary>Only the first ones can be opened now.</summary>
    public int Offered { set { for (var i = 0; i < tabs.Count; i++) tabs[i].SetActive(i < value); } }

    /// <summary>Counts news on a tab.</summary>
    public void SetNews(int tab, string count) => tabs[tab].News = count;

    protected override Vector2 Measure(float width) => new(Row.DesiredSize.X, 80);

    private sealed class TabButton : TouchedPicture
    {
        private readonly string name;
        private string news = "";
        private bool isChosen;

        public TabButton(SceneObject parent, string name, Action clicked) : base(parent, name)
        {
            this.name = name;
            CatchesPointer = true;
            Clicked += clicked;
        }

        public bool IsChosen { get => isChosen; set => Show(ref isChosen, value); }
        public string News { get => news; set => Show(ref news, value); }
        public override string Caption => name;
        protected override object? Appearance => (name, news, isChosen);
        protected override Vector2 Measure(float width) => new(256, isChosen ? 80 : 68);

        protected override void Paint(Pen pen, SKRect box)
        {
            pen.Canvas.Save();
            pen.Canvas.ClipRect(new SKRect(box.Left - 20, box.Top - 20, box.Right + 20, box.Bottom));
            pen.Slab(Pen.Box(box.Left, box.Top, box.Width, box.Height + 50), pen.Theme.Radius.M, pen.Theme[isChosen ? Role.Paper : Role.Own], 0, null);
            pen.Canvas.Restore();
            pen.Text(name, box.MidX, box.Top + (isChosen ? 42 : 35), Style.Label, isChosen ? pen.Ink : SKColors.White, Align.Centre, box.Width - 28);
            if (news.Length > 0) pen.Badge(box.Right - 12, box.Top + 6, news);
        }
    }
}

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
    public bool IsOwn { get => isOwn; set => Show(ref isOwn, value); }

    public override string Caption => name;
    protected override float Margin => 4;
    protected override object? Appearance => (place, name, value, pin, isOwn);

    protected override void Paint(Pen pen, SKRect box)
    {
        pen.Plate(box, pen.Theme.Radius.M, isOwn ? pen.Theme[Role.Sun].Base : SKColors.White);
        if (!isOwn) pen.Ring(Pen.Grow(box, -1), pen.Theme.Radius.M, pen.Theme[Role.Paper].Deep.WithAlpha(130), 2);
        var x = box.Left + 24;
        if (place.Length > 0) { pen.Text(place, box.Left + 46, box.MidY, Style.Heading, pen.Ink, Align.Centre, 60); x = box.Left + 84; }
        if (pin.Length > 0) { pen.Pin(pin, x + 36, box.MidY, 62); x += 86; }
        var wide = value.Length == 0 ? 0 : pen.Text(value, box.Right - 24, box.MidY, Style.Label, pen.Ink, Align.Right, box.Width * 0.4f) + 20;
        pen.Text(name, x, box.MidY, Style.Label, pen.Ink, max: box.Right - 24 - wide - x);
    }
}

/// <summary>A clock with the time that is left.</summary>
public sealed class TimerPlate : PaintedWidget
{
    private string text;

    public TimerPlate(SceneObject? parent, string text = "") : base(parent, "timer")
    {
        this.text = text;
        new ClockMark(this, 46) { Place = Place.Left(3, y: 1) };
    }

    public string Text { get => text; set => Show(ref text, value); }
    public override string Caption => text;
    protected override float Margin => 12;
    protected override object? Appearance => text;
    protected override Vector2 Measure(float width) => new(TextBlock.Lay(ClockText.WithSmallUnits(text), Style.Tag).Width + 82, 50);

    protected override void Paint(Pen pen, SKRect box)
    {
        pen.Panel(box, PanelKind.Float, 25);
        pen.Text(ClockText.WithSmallUnits(text), box.MidX + 26, box.MidY, Style.Tag, SKColors.White, Align.Centre, box.Width - 70);
    }
}

/// <summary>A word that sticks to an edge: NEW, EPIC.</summary>
public sealed class FlagMark(SceneObject? parent, string text, Role role = Role.Gain) : PaintedWidget(parent, "flag")
{
    public string Text { get => text; set => Show(ref text, value); }
    public Role Role { get => role; set => Show(ref role, value); }
    public override string Caption => text;
    protected override float Margin => 2;
    protected override object? Appearance => (text, role);
    protected override Vector2 Measure(float width) => new(TextBlock.Lay(text, Style.Tag, Theme.Current.Smallest).Width + 30, 36);
    protected override void Paint(Pen pen, SKRect box) => pen.Flag(box.MidX, box.MidY, text, role);
}

/// <summary>What is won or lost: +15 {cup}.</summary>
public sealed class DeltaMark(SceneObject? parent, string text, bool isGain) : PaintedWidget(parent, "change")
{
    public string Text { get => text; set => Show(ref text, value); }
    public override string Caption => text;
    protected override float Margin => 4;
    protected override object? Appearance => (text, isGain);
    protected override Vector2 Measure(float width) => new(158, 48);

    protected override void Paint(Pen pen, SKRect box)
    {
        pen.Plate(box, pen.Theme.Radius.S, Pen.Mix(pen.Theme[isGain ? Role.Gain : Role.Danger].Light, SKColors.White, 0.72f));
        pen.Text(text, box.MidX, box.MidY, Style.Label, pen.Theme[isGain ? Colour.Gain : Colour.Loss], Align.Centre, box.Width - 16, 30);
    }
}
