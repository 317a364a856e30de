/*
 * Lays out up to ten legends as a row of tiles and shows one of them in full: his figure on a
 * stage, nine facts and three honour badges. Show fills the tiles, sizes them to the row and then
 * calls ItemSelected for the first, the same method that a touched tile calls. On a player's own
 * profile the places left over become one wide tile that leads to the tours. Clear hides the
 * content until Show is called with somebody's legends.
 */
using System.Globalization;
using System.Numerics;
using Api;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>A player's ten most honoured legends, and all that is known of the one who is chosen.</summary>
public sealed class LegendUIStarProfileTopLegend : Widget
{
    private const int Places = 10;
    private const float Wide = 1780, Gap = 22, Narrowest = 156, Widest = 230;

    private readonly TopLegendScrollRectItem[] items = new TopLegendScrollRectItem[Places];
    private readonly BaseCharacterLoader stage;
    private readonly Panel card;
    private readonly Label name;
    private readonly EmptyNote nobody;
    private readonly Row list;
    private readonly FreePlaces free;
    private readonly Grid facts;
    private readonly HonourBadge[] honours = new HonourBadge[3];

    public LegendUIStarProfileTopLegend(SceneObject parent, Room room) : base(parent, "top legends")
    {
        Place = Place.Fill();
        // One pop serves all three badges. It is made before the other parts and so starts behind
        // them, which is why it moves itself to the front at each showing.
        var info = new InfoPop(this);
        list = new Row(this) { Place = Place.Top(22), Gap = Gap };
        for (var i = 0; i < Places; i++) items[i] = new TopLegendScrollRectItem(list, i + 1, ItemSelected);
        // Added after the ten tiles, so that it takes the end of the row.
        free = new FreePlaces(list, static () => Doors.Open(UIController.UIWindowName.TourWindow));
        stage = new BaseCharacterLoader(this, room);
        card = new Panel(this) { Place = Place.Bottom(22, 1150, 610, 337) };
        name = new Label(card, "", Style.Title) { Place = Place.TopLeft(44, 22) };
        // Three cells of 346 with two gaps of 16 make 1070, just as wide as the three badges
        // below. Nine facts fill three rows, 3 * 108 + 2 * 14 = 352 high; a tenth would start a
        // fourth row and run into the badges.
        facts = new Grid(card, 3) { Place = Place.Top(94), Cell = new(346, 108), Gap = new(16, 14) };
        var row = new Row(card) { Place = Place.Bottom(24), Gap = 16 };
        for (var i = 0; i < honours.Length; i++) honours[i] = new HonourBadge(row, info) { Size = new(346, 124) };
        nobody = new EmptyNote(this, "star", "LEGENDS EARN THEIR STARS IN MATCHES", "PLAY",
            static () => Doors.Open(UIController.UIWindowName.TourWindow), isOnRoom: true);
        Clear();
    }

    /// <param name="all">The most honoured ones first.</param>
    public void Show((CharacterFixedData Legend, MatchPlayedCharStats Record)[] all, bool isMyProfile)
    {
        // The first batter and the first bowler with a star lead their kind.
        var leaders = all.Where(static each => each.Record.StarsEarned > 0).DistinctBy(static each => each.Legend.isbatsman)
            .Select(static each => each.Legend).ToArray();
        // Few stand wide, and what is still free is one place.
        var (taken, isFull) = (Math.Min(all.Length, Places), all.Length >= Places || !isMyProfile);
        // Each column costs its width and one gap, and the last gap is added back through Wide +
        // Gap. Ten columns give 1802 / 10 - 22 = 158.2. Three legends on one's own profile make
        // four columns, 428.5, which is cut to 230. With no columns the float division gives
        // infinity, which is cut to 230 as well.
        var width = Math.Clamp((Wide + Gap) / (taken + (isFull ? 0 : 1)) - Gap, Narrowest, Widest);
        for (var i = 0; i < Places; i++)
        {
            items[i].SetActive(i < taken);
            // The tiles past the taken ones are hidden and keep their old data, so a tile's Legend
            // alone does not tell that it is in use.
            if (i < taken) items[i].SetData(all[i].Legend, all[i].Record, leaders.Contains(all[i].Legend), width);
        }
        free.SetActive(!isFull);
        // Takes what the tiles and their gaps leave of the row. After three tiles of 230 that is
        // 1780 - 3 * 252 = 1024, and it stands for seven places.
        if (!isFull) free.Show(Places - taken, Wide - taken * (width + Gap), all);
        nobody.SetActive(all.Length == 0);
        (nobody.HasWay, nobody.HasCompany) = (isMyProfile, isMyProfile && all.Length == 0);
        list.SetActive(all.Length > 0);
        stage.SetActive(all.Length > 0);
        card.SetActive(all.Length > 0);
        stage.GrowDown(Place.Bottom(-30, 840, 720, -600));
        // Must come after the loop above, because ItemSelected reads the legend and the record
        // that SetData has put into the tile. With no legends the figure of an earlier call is
        // taken away.
        if (all.Length > 0) ItemSelected(items[0]);
        else stage.UnloadCharacter();
    }

    /// <summary>Nobody's legends stand there until it is known whose they are.</summary>
    public void Clear()
    {
        // The stage is emptied but not switched off here; Show sets whether it is active.
        stage.UnloadCharacter();
        foreach (var part in (ReadOnlySpan<Widget>)[list, card, nobody]) part.SetActive(false);
    }

    private void ItemSelected(TopLegendScrollRectItem item)
    {
        // A tile that has not been given a legend yet is ignored. Past this point Record is set
        // too, since SetData writes both together.
        if (item.Legend is not { } legend) return;
        // Runs through all ten, so that the tile chosen before lets go of its mark.
        foreach (var each in items) each.IsChosen = each == item;
        var record = item.Record!;
        name.Text = $"{legend.mCharacterName.ToUpperInvariant()}  <size=28>LEVEL {record.Level}</size>";
        stage.LoadCharacter(legend);
        // Walks over a copy, because destroying a tile changes the list of children.
        foreach (var each in facts.Children.ToArray()) each.Destroy();
        // Batters and bowlers have facts of their own, but nine each, so the card keeps its
        // layout.
        foreach (var (pin, what, value) in legend.isbatsman ? FactsOfBatter(record) : FactsOfBowler(record)) new FactTile(facts, pin, what, value);
        var all = StarSystem.Instance.HonoursOf(legend.isbatsman);
        // The honours depend on the legend's kind, and each reads its own number out of the
        // record. The list must hold at least as many honours as there are badges.
        for (var i = 0; i < honours.Length; i++) honours[i].Show(all[i], all[i].ValueOf(record));
    }

    private static (string Pin, string What, string Value)[] FactsOfBatter(MatchPlayedCharStats record) =>
    [
        ("ticket", "MATCHES", $"{record.MatchesPlayed}"), ("trophy", "WON", $"{record.MatchWins}"), ("bat", "RUNS", $"{record.TotalRuns}"),
        ("star", "BEST SCORE", $"{record.HighestScore}*"), ("rocket", "SIXES", $"{record.Sixes}"), ("speed", "FOURS", $"{record.Fours}"),
        ("rank", "RUNS A MATCH", $"{record.BattingAverage:0}"), ("bolt", "STRIKE RATE", Exact(record.StrikeRate)),
        ("fire", "ABILITY USED", $"{record.AbilitiesUsed}"),
    ];

    /// <summary>
    /// Without a wicket there is nothing to divide the runs by, so the average shows a dash.
    /// </summary>
    private static (string Pin, string What, string Value)[] FactsOfBowler(MatchPlayedCharStats record) =>
    [
        ("ticket", "MATCHES", $"{record.MatchesPlayed}"), ("trophy", "WON", $"{record.MatchWins}"), ("ball", "OVERS", $"{record.TotalOvers}"),
        ("star", "BEST FIGURES", LegendRecords.FigureInWords(record.BestFigure)), ("stumps", "WICKETS", $"{record.TotalWickets}"),
        ("shield", "DOT BALLS", $"{record.DotBalls}"),
        ("rank", "AVERAGE", record.TotalWickets > 0 ? Exact(record.BowlingAverage) : "-"),
        ("cash", "ECONOMY", Exact(record.Economy)), ("fire", "ABILITY USED", $"{record.AbilitiesUsed}"),
    ];

    /// <summary>
    /// Two decimals and a point in every language: 7.5 becomes 7.50.
    /// </summary>
    private static string Exact(float value) => value.ToString("0.00", CultureInfo.InvariantCulture);

    /// <summary>The places that nobody has taken yet, as one: somebody who would like to waits there, and it leads to where they are won.</summary>
    private sealed class FreePlaces : Pressable
    {
        private string[] waiting = [];
        private int count;

        public FreePlaces(SceneObject parent, Action play) : base(parent, "free places", Role.Primary) => Clicked += play;

        public override string Caption => "PLAY";
        protected override float Margin => 46;
        protected override ButtonStyle Slab => Theme.Current.Buttons.Tile;
        /// <summary>
        /// The names are joined into one string because arrays compare by reference: a new array
        /// with the same faces would count as a change.
        /// </summary>
        protected override object? Appearance => (count, string.Concat(waiting), Width, State);

        public void Show(int places, float width, (CharacterFixedData Legend, MatchPlayedCharStats Record)[] taken)
        {
            (count, Size) = (places, new(width, 168));
            // Leaves out the legends already in the row, puts those who are not locked first and
            // keeps three at most. The sort is stable, so within each group the order of the data
            // stays.
            waiting = [.. DataContainer.Instance.allCharactersDataHolderObj.CharacterFixedDataList.Where(each => !taken.Any(other => other.Legend == each))
                .OrderBy(static each => each.locked).Take(3).Select(static each => $"face_{each.mCharacterId}")];
            Repaint();
        }

        protected override void PaintFace(Pen pen, SKRect face, Tone tone)
        {
            var window = new SKRect(face.Left + 8, face.Top + 8, face.Right - 8, face.Bottom - 42);
            pen.Mown(window, pen.Theme.Radius.S, pen.Theme[Role.Own], 0.5f, 14);
            var isWide = window.Width > 270;
            // Keeps 150 for the word and gives each face 100: a window of 350 holds two and one of
            // 450 three. Narrow windows still get one face, and with nobody waiting there is none.
            var faces = waiting.AsSpan(0, Math.Min(waiting.Length, Math.Max(1, (int)((window.Width - 150) / 100))));
            // Drawn from right to left, so that where neighbours overlap the left one lies in
            // front.
            for (var i = faces.Length - 1; i >= 0; i--)
                pen.Figure(faces[i], isWide ? window.Left + 62 + i * 88 : window.MidX, window.Bottom, window.Height + 4);
            if (isWide) pen.Text("PLAY", window.Right - 22, window.MidY, Style.Title, SKColors.White, Align.Right, stroke: 7);
            else pen.Text("PLAY", window.MidX, window.Bottom - 16, Style.Label, SKColors.White, Align.Centre, stroke: 6);
            pen.Text(count == 1 ? "1 PLACE FREE" : $"{count} PLACES FREE", face.MidX, face.Bottom - 22, Style.Tag, tone.On, Align.Centre, face.Width - 16);
        }
    }

    /// <summary>One of the ten: a legend with his stars.</summary>
    private sealed class TopLegendScrollRectItem : Pressable
    {
        private bool isChosen, isLeader;

        public TopLegendScrollRectItem(SceneObject parent, int rank, Action<TopLegendScrollRectItem> selected)
            : base(parent, $"top {rank}", Role.Plain) => Clicked += () => selected(this);

        public CharacterFixedData? Legend { get; private set; }
        public MatchPlayedCharStats? Record { get; private set; }
        public bool IsChosen { get => isChosen; set => Show(ref isChosen, value); }
        public override string Caption => Legend?.mCharacterName ?? "";

        protected override float Margin => 46;
        protected override ButtonStyle Slab => Theme.Current.Buttons.Tile;
        /// <summary>
        /// Width belongs here because the same legend gets a narrower tile when the row holds more
        /// of them.
        /// </summary>
        protected override object? Appearance => (Legend?.mCharacterId, Record?.StarsEarned, Width, isChosen, isLeader, State);
        protected override Vector2 Measure(float width) => new(156, 168);

        public void SetData(CharacterFixedData legend, MatchPlayedCharStats record, bool showsStar, float width)
        {
            (Legend, Record, isLeader, Size) = (legend, record, showsStar, new(width, 168));
            Repaint();
        }

        protected override void Paint(Pen pen, SKRect box)
        {
            // The mark goes under the tile and the crown over it, so the order around base.Paint
            // matters.
            if (isChosen) pen.Chosen(box, Slab.Radius);
            base.Paint(pen, box);
            if (isLeader) pen.Pin("crown", box.Left + 10, box.Top + 6, 58);
        }

        protected override void PaintFace(Pen pen, SKRect face, Tone tone)
        {
            var window = new SKRect(face.Left + 8, face.Top + 8, face.Right - 8, face.Bottom - 42);
            // A tile without data stays an empty slab. This also guards Record below, which is set
            // along with Legend.
            if (Legend == null) return;
            pen.Mown(window, pen.Theme.Radius.S, pen.Theme[PlayerCardInfo.RoleOf(Legend.characterRarity)], 0.5f, 14);
            pen.Figure($"face_{Legend.mCharacterId}", window.MidX, window.Bottom, window.Height + 8);
            pen.Text(Legend.mCharacterName, window.MidX, window.Bottom - 12, Style.Tag, SKColors.White, Align.Centre, window.Width, stroke: 4);
            pen.Pin(Legend.isbatsman ? "bat" : "ball", face.Left + 30, face.Bottom - 22, 32);
            pen.Pin("star", face.MidX + 14, face.Bottom - 22, 32);
            pen.Text($"{Record!.StarsEarned}", face.MidX + 36, face.Bottom - 22, Style.Tag, pen.Ink);
        }
    }
}
