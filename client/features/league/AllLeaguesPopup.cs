using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>The way from the first league to the last, and what each adds to every kit.</summary>
public sealed class AllLeaguesPopup : Widget
{
    private readonly Row steps;

    public AllLeaguesPopup(SceneObject? parent) : base(parent, "all leagues")
    {
        Place = Place.Fill();
        new Veil(this);
        var frame = new PopupFrame(this, "ALL LEAGUES", 1740, 600, () => SetActive(false));
        new Label(frame, "Each week the best of a division go up. Higher leagues put more cards into every kit.", Style.Body, Colour.Quiet) { Place = Place.Top(86, 1500) };
        steps = new Row(frame) { Place = Place.Top(170), Gap = 14 };
        SetActive(false);
    }

    public void Open()
    {
        var league = LeagueApiFetch.Instance!;
        var current = (Leagues)(league.getCurrentLeagueInfo?.UserRecords.FirstOrDefault()?.LeagueTier ?? 0);
        while (steps.Children.Count > 0) steps.Children[^1].Destroy();
        foreach (var each in Enum.GetValues<Leagues>())
            if (each != Leagues.None) new Step(steps, each, each == current, (int)league.ExtraPercentageOfCards(each));
        SetActive(true);
    }

    private sealed class Step : PaintedWidget
    {
        private readonly bool isCurrent;

        public Step(SceneObject parent, Leagues league, bool isCurrent, int extraCards) : base(parent, league.ToString())
        {
            this.isCurrent = isCurrent;
            OwnSize = new(224, 350);
            new LeagueLogo(this, 170) { Place = Place.Top(24) }.SetLeagueLogo(league);
            new Label(this, league.ToString().ToUpperInvariant(), Style.Label) { Place = Place.Top(206, 200, 46) };
            new Label(this, extraCards > 0 ? $"+{extraCards}% CARDS" : "START", Style.Tag, extraCards > 0 ? Colour.Gain : Colour.Quiet) { Place = Place.Top(260, 200, 34) };
            if (isCurrent) new FlagMark(this, "YOU ARE HERE") { Place = Place.Bottom(16) };
        }

        protected override object? Appearance => isCurrent;
        protected override float Margin => 40;

        protected override void Paint(Pen pen, SKRect box)
        {
            if (isCurrent) pen.Chosen(box, pen.Theme.Radius.M);
            pen.Plate(box, pen.Theme.Radius.M, SKColors.White);
        }
    }
}
