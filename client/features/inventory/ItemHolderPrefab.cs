using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>An item: what is in use is marked, what one looks at is framed, and below it stands what it costs or how long it lasts.</summary>
public sealed class ItemHolderPrefab : Pressable
{
    private readonly bool isNew;
    private bool isCurrentItemEquipped, isChosen;
    private string foot = "";

    public ItemHolderPrefab(SceneObject parent, InventoryItem item, Action<InventoryItem> clicked) : base(parent, item.Name, Role.Plain)
    {
        (Item, isNew) = (item, InventoryItem.HasNews(item));
        Clicked += () => clicked(item);
        UpdateRemainingtimeForItem();
    }

    public InventoryItem Item { get; }

    public void Mark(bool inUse, bool chosen)
    {
        Show(ref isCurrentItemEquipped, inUse);
        Show(ref isChosen, chosen);
    }

    /// <summary>Time runs while one looks.</summary>
    public void UpdateRemainingtimeForItem() =>
        Show(ref foot, !Item.IsOwned ? Item.IsForSale ? $"{{{(Item.CostsGems ? "gem" : "coin")}}} {Numbers.Grouped(Item.Price)}" : $"{{lock}} {Item.ShortSource}"
        : Item.Left > TimeSpan.Zero ? ExtraUtils.GetTimerFormat(Item.Left)
        : "");

    protected override ButtonStyle Slab => Theme.Current.Buttons.Tile;
    protected override float Margin => 46;
    protected override object? Appearance => (Item.Picture, Item.Part, Item.Name, isNew, isCurrentItemEquipped, isChosen, (foot, State));
    protected override System.Numerics.Vector2 Measure(float width) => new(150, 176);

    protected override void Paint(Pen pen, SKRect box)
    {
        if (isChosen) pen.Chosen(box, Slab.Radius);
        base.Paint(pen, box);
    }

    protected override void PaintFace(Pen pen, SKRect face, Tone tone)
    {
        // What is only lent says so below its price.
        var term = Item.ShortTerm;
        var lines = term.Length > 0 ? 64 : 38;
        var window = new SKRect(face.Left + 9, face.Top + 9, face.Right - 9, face.Bottom - lines);
        Paint(pen, Item, window);
        if (term.Length > 0) pen.Text(term, face.MidX, face.Bottom - 18, Style.Note, pen.Theme.Quiet.OnLight, Align.Centre, face.Width - 12);
        pen.Text(foot.Length > 0 ? foot : isCurrentItemEquipped ? "IN USE" : "YOURS", face.MidX, face.Bottom - lines + 18, Style.Tag,
            pen.Ink, Align.Centre, face.Width - 12);
    }

    /// <summary>An item in its window, wherever it lies.</summary>
    public static void Paint(Pen pen, InventoryItem item, SKRect window)
    {
        pen.Mown(window, pen.Theme.Radius.S, pen.Theme[item.Rarity], 0.5f, 14);
        var tall = Math.Min(window.Height - 4, window.Width * 1.15f);
        if (item.IsOutfit && window.Height > window.Width) PaintWithin(pen, item, window, window.Height * 1.1f, window.Bottom + window.Height * 0.033f);
        else if (item.Part is ModelMeshType.eBattingTaunt or ModelMeshType.eBowlingTaunt) PaintTaunt(pen, item, window);
        else if (item.IsPartOfPicture) PaintPiece(pen, item, window);
        else if (item.Part is ModelMeshType.eBat or ModelMeshType.eBall) PaintGear(pen, item, window);
        else
            pen.Figure(item.Picture, window.MidX, window.MidY + tall / 2, tall, widest: item.Part == ModelMeshType.eEmojis ? window.Width - 8 : float.MaxValue);
    }

    /// <summary>So near that one sees nothing else of him.</summary>
    private static void PaintPiece(Pen pen, InventoryItem item, SKRect window)
    {
        var (times, below) = item.Part switch { ModelMeshType.eFeet => (4.4f, 0.01f), ModelMeshType.eLowerbody => (2.3f, 0.02f), _ => (2.9f, 0.48f) };
        PaintWithin(pen, item, window, window.Height * times, window.Bottom + window.Height * times * below);
    }

    /// <summary>Face and arms tell what he does: where the window is low, the rest of him is cut.</summary>
    private static void PaintTaunt(Pen pen, InventoryItem item, SKRect window)
    {
        var tall = Math.Min(window.Width * 1.2f, window.Height * 1.3f);
        PaintWithin(pen, item, window, tall, Math.Max(window.Bottom, window.Top + 2 + tall));
    }

    /// <summary>Below it lies what it is good for.</summary>
    private static void PaintGear(Pen pen, InventoryItem item, SKRect window)
    {
        const float size = 44, apart = 48;
        var pins = item.BoostPins;
        var tall = Math.Min(window.Height - 8, window.Width - 4);
        pen.Figure(item.Picture, window.MidX, window.MidY + tall / 2 - (pins.Length > 0 ? (window.Height - tall) / 2 : 0), tall, widest: window.Width - 4);
        for (var i = 0; i < pins.Length; i++) pen.Pin(pins[i], window.MidX + (i - (pins.Length - 1) / 2f) * apart, window.Bottom - size / 2 - 4, size);
    }

    /// <summary>As large as one sees him best: there is air round him in his picture.</summary>
    private static void PaintWithin(Pen pen, InventoryItem item, SKRect window, float tall, float bottom)
    {
        pen.Canvas.Save();
        pen.Canvas.ClipRect(window);
        pen.Figure(item.Picture, window.MidX, bottom, tall);
        pen.Canvas.Restore();
    }

    protected override void PaintMarks(Pen pen, SKRect box)
    {
        if (isCurrentItemEquipped) pen.Pin("check", box.Right - 18, box.Top + 20, 46);
        if (isNew) pen.Flag(box.MidX, box.Top + 4, "NEW");
    }
}
