using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// The grounds of all tours side by side, under the sky or in halls. The one in the middle is chosen; a press on
/// another one, or a drag, brings that there.
/// </summary>
public sealed class StadiumScrollView : Carousel<TourData.Stadium, TourContext>
{
    private const float Gap = 18;

    /// <param name="card">Of one ground; its neighbours look in from both sides.</param>
    public StadiumScrollView(SceneObject parent, Vector2 card) : base(parent, card.X + Gap, carousel => new OpponentStadiumCell(carousel, card))
    {
        (Clips, IsEndless) = (true, true);
        Context.OnCellClicked = SelectCell;
        Snapped += Choose;
    }

    /// <summary>The player has chosen another ground: the number of its tour.</summary>
    public event Action<int>? SelectionChanged;

    public int Selected => Math.Max(0, Context.SelectedIndex);
    public TourData.Stadium Ground => Items[Selected];

    /// <param name="tour">The one that is chosen.</param>
    public void Show(StadiumType type, int tour)
    {
        var isNew = Items.Count == 0;
        Context.SelectedIndex = tour;
        UpdateContents([.. DataContainer.Instance.toursData.ToursDataList.Select(each => each.stadia[(int)type])]);
        if (isNew) JumpTo(tour);
        // Also where it stands there already: it may be on its way to another one.
        else ScrollTo(tour);
    }

    public void SelectNextCell() => SelectCell(ItemOf(Selected + 1));
    public void SelectPrevCell() => SelectCell(ItemOf(Selected - 1));

    private void SelectCell(int tour)
    {
        ScrollTo(tour);
        Choose(tour);
    }

    private void Choose(int tour)
    {
        if (tour == Context.SelectedIndex) return;
        Context.SelectedIndex = tour;
        SelectionChanged?.Invoke(tour);
    }
}

/// <summary>A ground with its city, and how much of it has still to be fetched.</summary>
public sealed class OpponentStadiumCell : CarouselCell<TourData.Stadium, TourContext>
{
    private readonly Image picture;
    private readonly Label city, missing;
    private readonly Icon sign;

    private int Tour => ((StadiumScrollView)Parent!).ItemOf(Index);

    public OpponentStadiumCell(SceneObject parent, Vector2 size) : base(parent)
    {
        Place = Place.Centre(0, 0, size.X, size.Y);
        CatchesPointer = true;
        Clicked += () => Context.OnCellClicked(Tour);
        picture = new Image(this) { Place = Place.Fill(), Radius = Theme.Current.Radius.L };
        sign = new Icon(this, "tour1", 92) { Place = Place.TopLeft(16, 12) };
        city = new Label(this, "", Style.Hero, Colour.White) { Place = Place.Bottom(12, size.X - 40), Outline = 7, Drop = 5 };
        missing = new Label(this, "", Style.Label, Colour.White) { Place = Place.TopRight(24, 24), Outline = 5 };
    }

    public override void UpdateContent(TourData.Stadium ground)
    {
        (Name, picture.Picture, city.Text, sign.Pin) = (ground.city, "ground_" + ground.image, ground.city.ToUpperInvariant(), TourSign.Of(Tour));
        var item = DownloadManager.Instance.OfTour(Tour);
        DownloadManager.Measure(item);
        missing.Text = item.downloadState == DownloadState.Downloaded ? "" : $"{{download}} {ExtraUtils.FormatBytes(item.totalDownloadSize, true)}";
    }

    public override void UpdatePosition(float position)
    {
        base.UpdatePosition(position);
        var carousel = (StadiumScrollView)Parent!;
        var away = MathF.Min(1, MathF.Abs(position - 0.5f) * carousel.Width / carousel.Spacing);
        (Scale, Opacity) = (1 - 0.1f * away, 1 - 0.4f * away);
        city.Opacity = 1 - away;
    }
}
