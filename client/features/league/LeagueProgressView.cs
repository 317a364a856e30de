/*
 * Lays out a card for every league but None, with a lit path and the player's mark below them.
 * SetProgress destroys the old cards and builds new ones, then puts the mark at its start and, if
 * the league has changed, lets a tween carry it to the end. Both go through Stand, which turns a
 * league's number into a distance and sets the light and the mark together. Cards, knobs and mark
 * agree because they share the measures Wide and Gap.
 */
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>The way from the first league to the last, with the player on it: what each adds to the kits of the tours, and what its best player wins.</summary>
public sealed class LeagueProgressView : Widget
{
    /// <summary>
    /// From one card's middle to the next it is Wide + Gap = 238; Stand and the knobs of the path
    /// count on this.
    /// </summary>
    private const float Wide = 224, Gap = 14, SecondsOfClimb = 1.1f;

    private readonly Row steps;
    private readonly Way way;
    private readonly Mark mark;

    public LeagueProgressView(SceneObject? parent) : base(parent, "ladder")
    {
        // Room for seven cards: 7 * 224 + 6 * 14 = 1652. A further league would get a card but no
        // more width.
        OwnSize = new(7 * Wide + 6 * Gap, 476);
        steps = new Row(this) { Place = Place.AlongTop(370), Gap = Gap };
        way = new Way(this) { Place = Place.AlongBottom(84) };
        mark = new Mark(this);
    }

    /// <param name="from">Where he was before; he climbs from there. None: he stands still.</param>
    public void SetProgress(Leagues league, Division division, Leagues from = Leagues.None)
    {
        var fetch = LeagueApiFetch.Instance!;
        while (steps.Children.Count > 0) steps.Children[^1].Destroy();
        // The values come in rising order, which puts the cards in the order of the leagues. Those
        // already passed show their top division, the current one the player's, and those ahead no
        // stars.
        foreach (var each in Enum.GetValues<Leagues>())
            if (each != Leagues.None)
                new LeagueProgressCard(steps, each,
                    each == league ? division : each < league ? fetch.TopDivisionOf(each) : Division.None, each == league, fetch);
        mark.Badge = DataContainer.Instance.globalInventoryHolder.BadgeOf(UserSession.Instance.userBadgeId);
        // A climb still running from an earlier call would go on moving the mark after it has been
        // placed anew.
        mark.CancelTweens();
        // Without a former league start equals end, and the tween below is left out.
        var (start, end) = (from == Leagues.None ? (int)league : (int)from, (int)league);
        Stand(start);
        if (start != end) mark.Tween(start, end, SecondsOfClimb, Stand).With(Eases.SineInOut).After(0.7f);
    }

    private void Stand(float league)
    {
        // The middle of the league's card, counted from 1: league 1 gives 112, league 3 gives 2 *
        // 238 + 112 = 588. During the climb the number has fractions: 2.5 gives 469, halfway
        // between two cards.
        way.Reached = (league - 1) * (Wide + Gap) + Wide / 2;
        // Takes the rounded value back from the path, so that mark and light end at the same
        // point; 54 is half the mark's width.
        mark.Place = Place.BottomLeft(way.Reached - 54, 8, 108, 108);
    }

    private sealed class LeagueProgressCard : PaintedWidget
    {
        private readonly bool isCurrent;

        public LeagueProgressCard(SceneObject parent, Leagues league, Division division, bool isCurrent, LeagueApiFetch fetch) : base(parent, league.ToString())
        {
            this.isCurrent = isCurrent;
            OwnSize = new(Wide, 370);
            new LeagueLogoController(this, 158) { Place = Place.Top(18) }.SetLeagueLogo(league, division);
            new Label(this, league.ToString().ToUpperInvariant(), Style.Label) { Place = Place.Top(180, 204, 42) };
            // The cast drops the fraction, so less than one percent counts as nothing and shows
            // the dashes.
            var extra = (int)fetch.ExtraPercentageOfCards(league);
            new Label(this, extra > 0 ? $"+{extra}% CARDS" : "--", Style.Tag, extra > 0 ? Colour.Gain : Colour.Quiet) { Place = Place.Top(226, 200, 30) };
            var (gems, kit) = fetch.BestPrizeOf(league);
            new Label(this, $"{{gem}} {HonourBadge.FormatBadgeText(gems)}", Style.Label) { Place = Place.BottomLeft(16, 26, 100, 50) };
            if (kit.Length > 0) new Image(this, kit) { Place = Place.BottomRight(16, 14, 88, 78), Whole = true };
        }

        protected override object? Appearance => isCurrent;
        protected override float Margin => 40;

        protected override void Paint(Pen pen, SKRect box)
        {
            if (isCurrent) pen.Chosen(box, pen.Theme.Radius.M);
            pen.Plate(box, pen.Theme.Radius.M, SKColors.White);
        }
    }

    /// <summary>Light as far as he has come.</summary>
    private sealed class Way(SceneObject parent) : PaintedWidget(parent, "way")
    {
        private float reached;

        /// <summary>
        /// Rounded to whole units, so steps of the climb that fall on the same unit don't change
        /// the value.
        /// </summary>
        public float Reached { get => reached; set => Show(ref reached, MathF.Round(value)); }
        protected override object? Appearance => reached;

        protected override void Paint(Pen pen, SKRect box)
        {
            var groove = new SKRect(box.Left + 20, box.MidY - 13, box.Right - 20, box.MidY + 13);
            pen.Plate(groove, 13, pen.Ink);
            // The light begins at 24, so ending at 40 or later keeps it at least 16 wide, whatever
            // has been reached.
            pen.Plate(new SKRect(groove.Left + 4, groove.Top + 4, box.Left + MathF.Max(40, reached), groove.Bottom - 4), 9, pen.Theme[Role.Sun].Base);
            // Knobs stand at 112, 350, 588 and so on, the same points that Stand works out for
            // whole leagues.
            for (var x = Wide / 2; x < box.Width; x += Wide + Gap)
            {
                var knob = SKRect.Create(box.Left + x - 21, box.MidY - 21, 42, 42);
                pen.Plate(knob, 21, pen.Ink);
                // One unit of slack lights a knob when the mark is just short of it.
                pen.Plate(Pen.Grow(knob, -5), 16, x <= reached + 1 ? pen.Theme[Role.Sun].Light : pen.Theme[Role.Slate].Base);
            }
        }
    }

    private sealed class Mark(SceneObject parent) : PaintedWidget(parent, "you")
    {
        private string badge = "";

        public string Badge { set => Show(ref badge, value); }
        protected override object? Appearance => badge;

        protected override void Paint(Pen pen, SKRect box)
        {
            // A figure is placed by its lower edge, a pin by its middle, hence the two heights.
            if (badge.Length > 0) pen.Figure(badge, box.MidX, box.Bottom - 4, 100);
            else pen.Pin("crest", box.MidX, box.MidY, 100);
        }
    }
}
