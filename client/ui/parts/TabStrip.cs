using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Tabs stand on the upper edge of the pad that they change: place the strip 80 above it.</summary>
public sealed class TabStrip : Widget
{
    private static readonly float TurnSeconds = Theme.Current.Motion["turn"].Seconds;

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

    /// <summary>What lies on the pad: of these, whatever the new tab shows comes nearer.</summary>
    public Widget[] Pages { private get; set; } = [];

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
            if (Pages.Length > 0 && IsActive) this.Tween(TurnSeconds, Approach).InRealTime();
        }
    }

    private void Approach(float share)
    {
        foreach (var page in Pages) (page.Scale, page.Opacity) = share >= 1 ? (1, 1) : (0.95f + 0.05f * Eases.BackOut(share), MathF.Min(1, 0.2f + 2 * share));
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

/// <summary>What tabs stand on where a living stage lies below them, and no pad.</summary>
public sealed class TabLedge(SceneObject? parent) : PaintedWidget(parent, "ledge")
{
    protected override object? Appearance => "ledge";
    protected override void Paint(Pen pen, SKRect box) => pen.Slab(box, box.Height / 2, pen.Theme[Role.Paper], 6);
}
