using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

public sealed partial class CustomizationWindow
{
    private TabStrip tabs = null!;
    private InventoryBtnManager buttons = null!;
    private Grid items = null!;
    private ScrollView legendScroll = null!;
    private Row legends = null!;
    private Label itemName = null!, itemHelp = null!, state = null!;
    private Button buy = null!;

    protected override void Build()
    {
        var turning = new TurningPad(Root, degrees => ground.OrNull()?.TurnModel(degrees)) { Place = Place.Fill(0, 120, 960, 220) };
        turning.Name = "turn";
        var side = Theme.Current.Canvas.Side;
        var pad = new Panel(Root) { Place = Place.TopRight(side, 212, 900, 820) };
        tabs = new TabStrip(Root, ShowPage, "JERSEY", "GEAR") { Place = Place.TopRight(side + 320, 134), TabWidth = 250 };
        buttons = new InventoryBtnManager(pad, OnSelectInventoryBtn) { Place = Place.Top(30) };
        var scroll = new ScrollView(pad) { Place = Place.Fill(36, 166, 36, 196) };
        items = new Grid(scroll, 5) { Place = Place.Top(), Cell = new(150, 150), Gap = new(16, 16), Padding = new(8, 10, 8, 10) };
        var foot = new Panel(pad, PanelKind.Well) { Place = Place.AlongBottom(160, 26, 30, 30) };
        itemName = new Label(foot, "", Style.Heading) { Place = Place.TopLeft(28, 18, 420), Align = Align.Left };
        itemHelp = new Label(foot, "", Style.Note, Colour.Quiet) { Place = Place.TopLeft(28, 70, 430, 80), Wrap = true, Align = Align.Left, TextSize = 24 };
        buy = new Button(foot, "", () => _ = Buy(), Role.Gain) { Place = Place.Right(20, 340, 116), Name = "buy" };
        state = new Label(foot, "", Style.Label) { Place = Place.Right(30, 330) };
        legendScroll = new ScrollView(Root, isVertical: false) { Place = Place.BottomLeft(24, 10, 916, 214) };
        legends = new Row(legendScroll) { Gap = 16, Padding = new(26, 26, 26, 30) };
    }

    /// <summary>Whoever is dragged here turns round.</summary>
    private sealed class TurningPad(SceneObject parent, Action<float> turned) : Widget(parent)
    {
        protected override bool WantsDrag => true;
        protected override void DragMoved(Pointer pointer) => turned(-pointer.Delta.X * 0.4f);
    }

    /// <summary>A legend's card: a touch lets him try things on.</summary>
    private sealed class ChangeCharacterPrefab : Pressable
    {
        private bool isChosen;

        public ChangeCharacterPrefab(SceneObject parent, CharacterFixedData legend, Action<CharacterFixedData> selected) : base(parent, $"dress {legend.mCharacterName}", Role.Plain)
        {
            Legend = legend;
            Clicked += () => selected(legend);
            Scale = 0.91f;
        }

        public CharacterFixedData Legend { get; }

        public bool IsChosen
        {
            get => isChosen;
            set
            {
                Show(ref isChosen, value);
                this.CancelTweens();
                this.ScaleTo(value ? 1.1f : 0.91f, 0.1f);
            }
        }

        protected override float Margin => 20;
        protected override ButtonStyle Slab => Theme.Current.Buttons.Tile;
        protected override object? Appearance => (Legend, isChosen, State);
        protected override System.Numerics.Vector2 Measure(float width) => new(140, 150);

        protected override void Paint(Pen pen, SKRect box)
        {
            if (isChosen) pen.Chosen(box, Slab.Radius);
            base.Paint(pen, box);
        }

        protected override void PaintFace(Pen pen, SKRect face, Tone tone)
        {
            var window = new SKRect(face.Left + 8, face.Top + 8, face.Right - 8, face.Bottom - 36);
            pen.Mown(window, pen.Theme.Radius.S, pen.Theme[PlayerCardInfo.RoleOf(Legend.characterRarity)], 0.5f, 14);
            pen.Figure($"face_{Legend.mCharacterId}", window.MidX, window.Bottom, window.Height + 8);
            pen.Text(Legend.mCharacterName, face.MidX, face.Bottom - 19, Style.Tag, pen.Ink, Align.Centre, face.Width - 10);
        }
    }

    /// <summary>An item: what is in use is marked, what one looks at is framed.</summary>
    private sealed class ItemTile : Pressable
    {
        private bool isInUse, isChosen;

        public ItemTile(SceneObject parent, InventoryItem item, bool isInUse, Action<InventoryItem> clicked) : base(parent, item.Name, Role.Plain)
        {
            (Item, this.isInUse, isChosen) = (item, isInUse, isInUse);
            IsNew = InventoryItem.HasNews(item);
            Clicked += () => clicked(item);
        }

        public InventoryItem Item { get; }
        private bool IsNew { get; }

        public void Mark(bool inUse, bool chosen)
        {
            Show(ref isInUse, inUse);
            Show(ref isChosen, chosen);
        }

        protected override ButtonStyle Slab => Theme.Current.Buttons.Tile;
        protected override object? Appearance => (Item.Picture + Item.Pin, Item.Name, Item.IsOwned, isInUse, isChosen, State);
        protected override System.Numerics.Vector2 Measure(float width) => new(150);

        protected override void Paint(Pen pen, SKRect box)
        {
            if (isChosen) pen.Chosen(box, Slab.Radius);
            base.Paint(pen, box);
        }

        protected override void PaintFace(Pen pen, SKRect face, Tone tone)
        {
            var window = Pen.Grow(face, -9);
            pen.Mown(window, pen.Theme.Radius.S, pen.Theme[Item.Rarity], 0.5f, 14);
            if (Item.Picture.Length > 0) pen.Figure(Item.Picture, window.MidX, window.Bottom - 2, window.Height - 4);
            else pen.Pin(Item.Pin, window.MidX, window.MidY, window.Height * 0.8f);
        }

        protected override void PaintMarks(Pen pen, SKRect box)
        {
            if (isInUse) pen.Pin("check", box.Right - 18, box.Bottom - 24, 46);
            else if (!Item.IsOwned) pen.Pin("lock", box.Right - 18, box.Bottom - 24, 42);
            if (IsNew) pen.Flag(box.MidX, box.Top + 4, "NEW");
        }
    }
}
