/*
 * Explains one tour in four pages, of which one is seen at a time. OnPropertiesSet throws away the
 * pages of the tour shown before and builds new ones through Page, which enters each in the shared
 * list; the methods called around it fill them. ShowPage alone decides which page is seen, and
 * both arrows go through it. Closing hides the panel first and then calls what the caller has
 * handed over.
 */
using Quorvale.Engine;

namespace Quorvale;

/// <param name="tourIndex">The tour's number as players count: from 1.</param>
public sealed class TourInfoWindowPropeties(int tourIndex, Action? closeAction = null) : PanelProperties
{
    public int tourIndex { get; } = tourIndex;
    public Action? closeAction { get; } = closeAction;
}

/// <summary>
/// Explains a tour page by page: how strong legends may be there, what its matches are about, what the boards of its
/// hall are worth, and which kits it gives.
/// </summary>
public sealed class TourInfoWindow : APanelController<TourInfoWindowPropeties>
{
    private readonly List<Widget> pages = [];
    private PopupFrame frame = null!;
    private KeyButton back = null!, forward = null!;
    private PageDots dots = null!;
    private int shown;

    /// <summary>
    /// Players count from 1, the list from 0: tour 1 reads entry 0, and a tourIndex of 0 would
    /// reach for entry -1 and throw.
    /// </summary>
    private TourData Tour => DataContainer.Instance.toursData.ToursDataList[Properties!.tourIndex - 1];

    protected override void Build()
    {
        BePopup();
        new Veil(Root);
        frame = new PopupFrame(Root, "", 1180, 800, OnClickCloseBtn);
        back = new KeyButton(frame, "left", () => ShowPage(shown - 1)) { Place = Place.Left(-44), Name = "page before" };
        forward = new KeyButton(frame, "right", () => ShowPage(shown + 1)) { Place = Place.Right(-44), Name = "next page" };
        dots = new PageDots(frame) { Place = Place.Bottom(26) };
    }

    protected override void OnPropertiesSet()
    {
        // The frame outlives its pages. Were old ones left in the list, ShowPage would still count
        // them and turn to them.
        foreach (var page in pages) page.Destroy();
        pages.Clear();
        frame.Title = $"TOUR {Properties!.tourIndex} INFO";
        // The order of these calls is the order in which one leafs. ShowPage comes last, as dots
        // and arrows need the final count.
        UpdateFirstPageData(Page(""));
        AddRules(Page("HOW TO WIN"));
        UpdateThirPageData(Page($"TOUR {Properties.tourIndex} INDOOR SCORE ZONES"));
        AddKits(Page("KITS YOU CAN WIN"));
        ShowPage(0);
    }

    private Widget Page(string title)
    {
        var page = new Widget(frame, "page") { Place = Place.Fill(80, 76, 80, 70) };
        new Label(page, title, Style.Title) { Place = Place.Top() };
        pages.Add(page);
        return page;
    }

    private void UpdateFirstPageData(Widget page)
    {
        var told = Tour.Told;
        new Label(page,
            $"LEGEND ATTRIBUTES ARE CAPPED FOR<color=#4897ab> COMMONS AT LEVEL {told.CommonMaxLevelCap}</color>, <color=#0e82e9>RARES AT LEVEL {told.RareMaxLevelCap}</color> & <color=#7c36ea>EPICS AT LEVEL {told.EpicMaxLevelCap}</color>",
            Style.Heading) { Place = Place.AlongTop(110, 10), Wrap = true };
        new Label(page, "Higher levels are lowered to this one, so every match stays fair.", Style.Body, Colour.Quiet)
        {
            Place = Place.AlongTop(76, 126), Wrap = true,
        };
        var cards = new Row(page) { Place = Place.Top(232), Gap = 36 };
        foreach (var (name, most, role) in new[] { ("COMMONS", told.CommonMaxLevelCap, Role.Common), ("RARES", told.RareMaxLevelCap, Role.Rare),
            ("EPICS", told.EpicMaxLevelCap, Role.Epic) })
            new LevelCard(cards, name, most, role);
    }

    private void AddRules(Widget page)
    {
        var lines = new Column(page) { Place = Place.Top(110), Gap = 28, Across = Lean.Start };
        Add("bat", $"{AppConfig.OverLimit} overs each, {AppConfig.MaxWickets} wickets. Most runs wins.");
        // Doubled braces leave the coin's name in single braces in the finished text. With a fee
        // of 500 the prize reads 1000, as it is twice the fee.
        Add("coin", $"Both pay {{coin}} {Numbers.Grouped(Tour.fee)}. The winner takes {{coin}} {Numbers.Grouped(Tour.prize)}.");
        Add("cup",
            $"A win earns {Tour.winTrophy} {{cup}}, a loss costs {Tour.loseTrophy}. Collect {Numbers.Grouped(Tour.maxTrophy)} {{cup}} to complete the tour.");
        Add("ball", "Each match's pitch helps one kind of player. Check it before you pick your squad.");
        // Tour 1 gets the four lines above, every later tour this fifth one.
        if (Properties!.tourIndex > 1) Add("star", "Indoor grounds have walls: hit a board to score its runs at once.");

        void Add(string pin, string text)
        {
            var line = new Row(lines) { Gap = 26 };
            new Icon(line, pin, 78);
            new Label(line, text, Style.Strong) { Size = new(860, 78), Wrap = true, Align = Align.Left };
        }
    }

    private void UpdateThirPageData(Widget page)
    {
        // A tour has exactly two stadia, in the order of the usual grounds, so this value must be
        // the hall's place among them.
        var place = Tour.stadia[(int)StadiumType.eIndoor];
        // Parse finds a name here: Stadium keeps the picture it was told only if that is a
        // StadiumName, and takes the usual ground's otherwise.
        var hall = Enum.Parse<StadiumName>(place.image);
        new Label(page, $"{place.name}, {place.city}: hit a board to score its runs at once.", Style.Body, Colour.Quiet) { Place = Place.Top(70, 1000) };
        new IndoorScoreZones(page, hall) { Place = Place.AlongTop(IndoorScoreZones.High, 122) };
    }

    private void AddKits(Widget page)
    {
        new Label(page, "Every win earns a kit, as long as a slot is free.", Style.Body, Colour.Quiet) { Place = Place.Top(70) };
        var row = new Row(page) { Place = Place.Top(118), Gap = 20 };
        // This array sets the order of the cards, whatever the order in Chests. A kit that the
        // tour lacks is left out; tour 3 looks for the tag tour_3.
        foreach (var name in (ReadOnlySpan<string>)["CLASSIC", "SUPER", "ACE", "LEGEND"])
            if (DataContainer.Instance.chestHolder.Chests.Find(kit => kit.TourTag == $"tour_{Properties!.tourIndex}" && kit.Name == name) is { } kit)
                KitContents.Card(row, kit);
    }

    private void ShowPage(int index)
    {
        // With four pages, -1 stays at 0 and 4 at 3. At least one page must exist, since Clamp
        // throws when its upper bound is -1.
        shown = Math.Clamp(index, 0, pages.Count - 1);
        for (var i = 0; i < pages.Count; i++) pages[i].SetActive(i == shown);
        dots.Show(shown, pages.Count);
        back.SetActive(shown > 0);
        forward.SetActive(shown < pages.Count - 1);
    }

    private void OnClickCloseBtn()
    {
        UIFrame.Instance!.HidePanel(ScreenId);
        Properties!.closeAction?.Invoke();
    }

    /// <summary>The highest level that counts for a rarity.</summary>
    private sealed class LevelCard(SceneObject parent, string rarity, int most, Role role) : PaintedWidget(parent, $"{rarity} level")
    {
        public override string Caption => rarity;
        protected override object? Appearance => (rarity, most, role);
        /// <summary>
        /// The offered width plays no part: three cards and two gaps of 36 make 972, in a frame of
        /// 1180.
        /// </summary>
        protected override System.Numerics.Vector2 Measure(float width) => new(300, 370);

        protected override void Paint(Pen pen, SkiaSharp.SKRect box)
        {
            pen.Mown(box, pen.Theme.Radius.L, pen.Theme[role], 0.5f);
            pen.Level(box.MidX, box.Top + 150, 240, most, role);
            pen.Text(rarity, box.MidX, box.Bottom - 78, Style.Heading, pen.Theme[role].On, Align.Centre, box.Width - 30);
            pen.Text($"UP TO LEVEL {most}", box.MidX, box.Bottom - 36, Style.Tag, pen.Theme[role].On, Align.Centre, box.Width - 30);
        }
    }
}
