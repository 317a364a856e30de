/*
 * Shows one bundle of content as a card and lets the player fetch or clear it. The state in item
 * decides what is seen: Show turns it into visible parts and is called after each step that may
 * have changed it, while Tell moves the bar as bytes come in. Show also calls changed, so whoever
 * holds the card hears of it, the first time while the card is still being built. ContentPicture
 * paints the background by category, a tour as its grounds and the rest as a grid of small
 * pictures.
 */
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>One piece of content: a picture of what lies in it, its size, and how much of it is on this computer.</summary>
public sealed class DownloableItem : Widget
{
    private const float Edge = 12, Foot = 104;

    private readonly DownloadableCategory category;
    private readonly DownloadableItemsData item;
    private readonly int screen;
    private readonly Action changed;
    private readonly Button get, delete;
    private readonly Bar progress;
    private readonly Label here;

    public DownloableItem(SceneObject parent, DownloadableCategory category, DownloadableItemsData item, int screen, Action changed)
        : base(parent, item.bundleName)
    {
        (this.category, this.item, this.screen, this.changed) = (category, item, screen, changed);
        new WhitePlate(this) { Place = Place.Fill() };
        var picture = new ContentPicture(this, category, item) { Place = Place.Fill(Edge, Edge, Edge, Foot) };
        new Label(this, item.bundleName.ToUpperInvariant(), Style.Label) { Place = Place.BottomLeft(24, 54) };
        new Label(this, ContentPicture.Tell(category, item), Style.Note, Colour.Quiet) { Place = Place.AlongBottom(32, 18, 24, 16), Align = Align.Left };
        here = new Label(this, $"{{check}} {Written(Game.Service<ContentStore>().SizeOf(item.bundleURL))}", Style.Tag) { Place = Place.BottomRight(22, 58) };
        progress = new Bar(picture) { Place = Place.AlongBottom(44, 14, 14, 14) };
        get = new Button(picture, "", DownloadBundle, Role.Gain) { Place = Place.Centre(0, 0, 250, 84), Style = Style.Label, Name = $"get {item.bundleName}" };
        delete = new Button(picture, "CLEAR", DeleteBundle, Role.Plain)
        {
            Place = Place.TopRight(12, 12, 130, 62), Style = Style.Tag, Name = $"clear {item.bundleName}",
        };
        // Whatever is on its way already goes on telling here.
        if (item.downloadState == DownloadState.Downloading) DownloadBundle();
        else Show();
    }

    /// <summary>
    /// Has the state of the item worked out again before showing it; Show alone goes by what was
    /// found last.
    /// </summary>
    public void Measure()
    {
        DownloadManager.Measure(item);
        Show();
    }

    public void Show()
    {
        progress.SetActive(item.downloadState == DownloadState.Downloading);
        here.SetActive(item.downloadState == DownloadState.Downloaded);
        get.SetActive(item.downloadState == DownloadState.Download);
        // Content that counts as downloaded but was not fetched into the store has nothing to
        // clear, so it shows its size without the button.
        delete.SetActive(item.downloadState == DownloadState.Downloaded && Game.Service<ContentStore>().HasFetched(item.bundleURL));
        get.Text = $"GET {Written(item.totalDownloadSize)}";
        changed();
    }

    private void DownloadBundle()
    {
        DownloadManager.Instance.DowloadBundle(category, item.bundleURL, _ => Show(), Tell, screen);
        Show();
    }

    private void Tell(long there, long total, float share) =>
        (progress.Value, progress.Text) = (share, $"{ExtraUtils.FormatBytes(there, false)}/{Written(total)}");

    private void DeleteBundle()
    {
        // First the content goes, then the state is measured; the other way round the card would
        // still show the bundle as here.
        Game.Service<ContentStore>().Clear(item.bundleURL);
        Measure();
    }

    private static string Written(long bytes) => ExtraUtils.FormatBytes(bytes, true);
}

/// <summary>What lies in a piece of content: both grounds of a tour, all the legends, their clothes and gear, or what makes the sounds.</summary>
internal sealed class ContentPicture(SceneObject parent, DownloadableCategory category, DownloadableItemsData item) : PaintedWidget(parent, "picture")
{
    private const int Most = 40;
    private const float Crest = 84;

    private static readonly string[] Noises = ["music", "bat", "ball", "gloves", "shout", "party", "whistle", "cash", "rocket", "bolt", "fire", "trophy"];

    protected override float Margin => 2;
    protected override object? Appearance => (category, item.bundleName);

    public static string Tell(DownloadableCategory category, DownloadableItemsData item) =>
        category == DownloadableCategory.Tours ? string.Join(", ", GroundsOf(item).Select(static ground => ground.city)) : item.bundleDescription;

    /// <summary>
    /// A number outside the list of tours gives an empty list, not an error: then there are no
    /// cities to tell and no grounds to paint, only the crest.
    /// </summary>
    private static List<TourData.Stadium> GroundsOf(DownloadableItemsData tour) =>
        DataContainer.Instance.toursData.ToursDataList.ElementAtOrDefault(DownloadManager.Instance.NumberOf(tour))?.stadia ?? [];

    protected override void Paint(Pen pen, SKRect box)
    {
        var radius = pen.Theme.Radius.M - 8;
        // The clip rounds the corners of all that follows until Restore; without that it would go
        // on cutting whatever is painted next on this canvas.
        pen.Canvas.Save();
        using (var clip = Pen.Shape(shape => shape.AddRoundRect(box, radius, radius))) pen.Canvas.ClipPath(clip, SKClipOperation.Intersect, true);
        if (category == DownloadableCategory.Tours) PaintGrounds(pen, box);
        else
        {
            pen.Mown(box, 0, pen.Theme[category switch { DownloadableCategory.Legends => Role.Own,
                DownloadableCategory.Inventory => Role.Epic, _ => Role.Primary }]);
            PaintAll(pen, Pen.Grow(box, -16));
        }
        pen.Canvas.Restore();
    }

    /// <summary>Side by side, parted by a slanted line.</summary>
    private void PaintGrounds(Pen pen, SKRect box)
    {
        var grounds = GroundsOf(item);
        const float lean = 14;
        for (var i = 0; i < grounds.Count; i++)
        {
            var (left, right) = (box.Left + box.Width * i / grounds.Count, box.Left + box.Width * (i + 1) / grounds.Count);
            pen.Canvas.Save();
            if (i > 0)
            {
                // Each ground after the first is painted over the one before, cut along the slant.
                // With two in a box 400 wide the border is at 200, and the cut runs from 214 at
                // the top to 186 at the bottom. The pictures reach 14 past their share, so that no
                // wedge stays empty.
                using var half = Pen.Shape(shape =>
                    shape.AddPoly([new(left + lean, box.Top), new(box.Right, box.Top), new(box.Right, box.Bottom), new(left - lean, box.Bottom)]));
                pen.Canvas.ClipPath(half, SKClipOperation.Intersect, true);
            }
            pen.Cover($"ground_{grounds[i].image}", new SKRect(left - lean, box.Top, right + lean, box.Bottom));
            pen.Canvas.Restore();
            if (i == 0) continue;
            // Drawn after Restore, as the cut of the half would take away one side of the line.
            // Its ends stick out by 4 and are trimmed by the clip of the whole box.
            using var line = Pen.Line(SKColors.White, 6);
            pen.Canvas.DrawLine(left + lean, box.Top - 4, left - lean, box.Bottom + 4, line);
        }
        // By its animal everybody knows a tour again.
        var (crest, tour) = (SKRect.Create(box.Left + 12, box.Top + 12, Crest, Crest), DownloadManager.Instance.NumberOf(item));
        pen.Plate(crest, Crest / 2, pen.Theme[TourSign.ToneOf(tour)].Base);
        pen.Ring(crest, Crest / 2, SKColors.White, 5);
        pen.Pin(item.Icon, crest.MidX, crest.MidY, Crest * 0.72f);
    }

    private void PaintAll(Pen pen, SKRect box)
    {
        string[] names = category switch
        {
            DownloadableCategory.Legends => [.. DataContainer.Instance.allCharactersDataHolderObj.CharacterFixedDataList.Select(static legend =>
                Portrait.Of(legend.mCharacterId, isOurs: true))],
            DownloadableCategory.Inventory =>
                [.. Game.Service<ContentStore>().FilesOf(item.bundleURL).Select(static file => Path.GetFileNameWithoutExtension(file))],
            _ => Noises,
        };
        // Without names across would be 0, and the whole division by it would throw.
        if (names.Length == 0) return;
        // Of many some, from everywhere.
        var count = Math.Min(names.Length, Most);
        // As many columns as make the cells about square: 40 names in a box of 400 by 200 give the
        // root of 80, rounded up to 9 across, and (40 + 8) / 9 = 5 down.
        var across = (int)MathF.Ceiling(MathF.Sqrt(count * box.Width / box.Height));
        var down = (count + across - 1) / across;
        var (wide, high) = (box.Width / across, box.Height / down);
        for (var i = 0; i < count; i++)
        {
            var cell = SKRect.Create(box.Left + i % across * wide + 5, box.Top + i / across * high + 5, wide - 10, high - 10);
            pen.Plate(cell, 16, SKColors.White.WithAlpha(60));
            // Steps evenly through the names: of 100 with 40 places it takes 0, 2, 5, 7 and so on
            // up to 97. With 40 names or fewer it is i itself.
            var name = names[i * names.Length / count];
            if (category == DownloadableCategory.Audio) pen.Pin(name, cell.MidX, cell.MidY, MathF.Min(cell.Width, cell.Height) * 0.62f, shadow: true);
            else pen.Figure(name, cell.MidX, cell.Bottom - 2, cell.Height * 0.94f, widest: cell.Width * 0.94f);
        }
    }
}
