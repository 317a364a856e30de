/*
 * Paints a finished match as a wide poster, with buttons to watch it again and to ask for a
 * rematch. Init comes first: it takes the match, settles age and badge, and adds the play button
 * where a film is found. OfferRematch may follow for a friend, and SwitchView then fits that
 * button to the question still pending. Paint turns both teams into a Side, so that PaintCaptain
 * and PaintSide serve left and right alike, while PaintMiddle tells result, ground and rewards.
 */
using System.Globalization;
using System.Numerics;
using Api;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>
/// A match that is over, as its poster: who led the sides, how it ended, where, and with which legends. It can be seen again while its balls are
/// kept, and played again while the friend is there.
/// </summary>
public sealed class MatchDetail : TouchedPicture
{
    private const int MostLegends = 7;
    /// <summary>
    /// NextMatch reckons with this height for each match above it when it works out what room is
    /// left, so both change together.
    /// </summary>
    public const float High = 268;

    /// <summary>
    /// In a box 1000 wide the middle strip takes 220 and each captain 160. After gaps of 4 and 16
    /// this leaves each side 210 for its words, gear and legends, from 164 to 374 on the left.
    /// </summary>
    private const float Centre = 220, Person = 160, GearHigh = 56, GearWide = 46, RankWide = 32;

    private MatchHistory log = new();
    /// <summary>
    /// The friends' log passes isPlayer as false although the matches are the player's own, so
    /// showsReward stays off there.
    /// </summary>
    private bool showsReward, isRegarded;
    /// <summary>
    /// Both are settled in Init; the age is plain text and does not run on while the row stands.
    /// </summary>
    private string ago = "", badge = "";
    /// <summary>
    /// Set together with the button below, which is why SwitchView may rely on it once it has found
    /// the button.
    /// </summary>
    private User? rival;
    private Button? again;

    public MatchDetail(SceneObject? parent) : base(parent, "match")
    {
        (OwnSize, CatchesPointer) = (new Vector2(1000, High), true);
        // Without a mouse a press shows what lies under it otherwise.
        Clicked += () => Regarded(true);
    }

    /// <summary>
    /// HasNoWinner is asked first, so IsWinner decides only where somebody has won. A match that
    /// was cut short can still read WIN or LOSE.
    /// </summary>
    private string Result => log.HasNoWinner ? log.IsDiscontinued ? "NO RESULT" : "DRAW" : log.IsWinner ? "WIN" : "LOSE";

    public override string Caption => $"{Result} {log.Opponent?.Name.ToUpperInvariant()} {ago}";
    protected override float Near => 1.004f;
    protected override float Margin => 4;
    protected override object? Appearance => (log, showsReward, ago, badge, isRegarded);

    public override void Regarded(bool on) => Show(ref isRegarded, on);

    /// <param name="isPlayer">What it brought is his own business.</param>
    /// <param name="films">The player's matches that can be seen again; this one may be among them. Nothing where they are somebody else's.</param>
    public void Init(MatchHistory match, bool isPlayer, HighlightDataHolder[]? films)
    {
        (log, showsReward, ago) = (match, isPlayer, Ago(TimeUtils.GetTimeRemaing(match.Timestamp)));
        // He is known by the badge that he wears now.
        badge = films != null ? UserSession.Instance.userBadgeId : match.TeamBadge;
        // Each call that finds a film adds a button, so a row takes its match once;
        // MatchLogHandler makes new rows instead of filling old ones again.
        if (films != null && Array.Find(films, each => each.IsOf(match)) is { } film)
            new KeyButton(this, "play", () => Watch(film), Role.Plain) { Place = Place.Top(62, 66, 70), Name = "watch match" };
        Repaint();
    }

    /// <summary>
    /// The film that the manager holds as its current Match is opened as not kept, any other as
    /// kept.
    /// </summary>
    private static void Watch(HighlightDataHolder film) => UIFrame.Instance!.OpenWindow(UIController.UIWindowName.InningHighlightWindow,
        new HighlightProperties(film, isKept: film != HighlightManager.Instance.Match));

    /// <summary>He is there, and may want his revenge.</summary>
    public void OfferRematch(User friend)
    {
        rival = friend;
        // The button is 184 wide, within the strip of 220, and covers the heights from 12 to 80
        // above the lower edge.
        again = new Button(this, "REMATCH", () =>
        {
            // Where CanPay refuses, no challenge goes out, and SwitchView merely reads the
            // unchanged state again.
            if (RoomDoor.CanPay()) EventStateHandler.Instance.SendChallenge(friend);
            SwitchView();
        }, Role.Primary) { Place = Place.Bottom(12, Centre - 36, 68), Style = Style.Tag, Name = "rematch friend" };
        SwitchView();
    }

    /// <summary>Shows whether he still thinks about it.</summary>
    public void SwitchView()
    {
        // Rows without a rematch have no button, so this may be called on them too.
        if (again == null) return;
        // The button is shut as long as seconds to answer remain, and opens at the first call
        // after they have run out.
        var isAsked = EventStateHandler.Instance.SecondsToAnswer(rival!.Id) > 0;
        (again.Text, again.IsEnabled) = (isAsked ? "ASKED" : "REMATCH", !isAsked);
    }

    /// <summary>
    /// The arms go from large to small, and each counts on those before it having failed. 26 hours
    /// and 5 minutes have Days 1 and Hours 2, which gives "1D 2H AGO"; the minutes are dropped.
    /// Zero and negative spans, as from a clock that runs behind, give "0S AGO".
    /// </summary>
    public static string Ago(TimeSpan span) => span switch
    {
        { Ticks: <= 0 } => "0S AGO", { Days: > 0 } => $"{span.Days}D {span.Hours}H AGO", { Hours: > 0 } => $"{span.Hours}H {span.Minutes}M AGO",
        { Minutes: > 0 } => $"{span.Minutes}M {span.Seconds}S AGO", _ => $"{span.Seconds}S AGO",
    };

    /// <summary>
    /// A ground without an arm of its own is called Mumbai, so a new one needs its line here and,
    /// unless it belongs to index 0, in GetTourIndex.
    /// </summary>
    public static string GetStadiumName(StadiumName ground) => ground switch
    {
        StadiumName.Outdoor_Jamaica => "Jamaica", StadiumName.Outdoor_SouthAfrica => "South Africa", StadiumName.Indoor_Kolkata => "Kolkata",
        StadiumName.Indoor_Dubai => "Dubai",
        StadiumName.Outdoor_Sharjah => "Sharjah", StadiumName.Indoor_USA => "USA", StadiumName.Indoor_Egypt => "Egypt", StadiumName.Outdoor_Sydney => "Sydney",
        StadiumName.Indoor_Wellington => "Wellington", StadiumName.Outdoor_Singapore => "Singapore", StadiumName.Indoor_HongKong => "Hong Kong",
        StadiumName.Outdoor_Islamabad => "Islamabad", StadiumName.Indoor_SriLanka => "Sri Lanka", _ => "Mumbai",
    };

    /// <summary>The tour under whose sign a match on this ground is kept.</summary>
    public static int GetTourIndex(StadiumName ground) => ground switch
    {
        StadiumName.Indoor_Dubai or StadiumName.Outdoor_Sharjah => 1, StadiumName.Outdoor_Jamaica or StadiumName.Indoor_USA => 2,
        StadiumName.Outdoor_SouthAfrica or StadiumName.Indoor_Egypt => 3, StadiumName.Outdoor_Sydney or StadiumName.Indoor_Wellington => 4, _ => 0,
    };

    protected override void Paint(Pen pen, SKRect box)
    {
        const float slant = 34;
        var x = box.MidX;
        pen.Canvas.Save();
        // The path can go at once, but the clip holds until Restore and rounds the corners of all
        // that is painted up to there.
        using (var edge = Pen.Shape(path => path.AddRoundRect(box, pen.Theme.Radius.M, pen.Theme.Radius.M)))
            pen.Canvas.ClipPath(edge, SKClipOperation.Intersect, true);
        // The grounds overlap by twice the slant, 68, around the middle; the strip of 220 is
        // painted over that later.
        var (ours, theirs) = (new SKRect(box.Left, box.Top, x + slant, box.Bottom), new SKRect(x - slant, box.Top, box.Right, box.Bottom));
        pen.Mown(theirs, 0, pen.Theme[Role.Opponent], 0.5f, 30);
        pen.Mown(ours, 0, pen.Theme[Role.Own], 0.5f, 30);
        // This is the other team of the match, not the field of the same name. An empty record
        // takes the place of a missing opponent, so that the right half needs no path of its own.
        var rival = log.Opponent ?? new HistoryData();
        var us = new Side(log.Name, badge, log.Runs, log.Wickets, log.Overs, log.TotalTrophies, log.PlayedChars, log.BatGearId, log.BallGearId, false);
        var them = new Side(rival.Name, rival.TeamBadge, rival.Runs, rival.Wickets, rival.Overs, rival.TotalTrophies, rival.PlayedChars,
            rival.BatGearId, rival.BallGearId, true);
        // Nobody's shirt goes under in the colour of his side.
        pen.Plate(new SKRect(box.Left, box.Top, box.Left + Person, box.Bottom), 0, pen.Theme[Role.Own].Deep);
        pen.Plate(new SKRect(box.Right - Person, box.Top, box.Right, box.Bottom), 0, pen.Theme[Role.Opponent].Deep);
        PaintCaptain(pen, box.Left + Person / 2, box, us);
        PaintCaptain(pen, box.Right - Person / 2, box, them);
        // Comes after the captains, so that whatever of them reaches into the middle is covered.
        PaintMiddle(pen, SKRect.Create(x - Centre / 2, box.Top, Centre, box.Height));
        pen.Canvas.Restore();
        // The words come last and outside the clip, above both grounds.
        PaintSide(pen, box.Left + Person + 4, x - Centre / 2 - 16, box, us);
        PaintSide(pen, x + Centre / 2 + 16, box.Right - Person - 4, box, them);
    }

    private readonly record struct Side(string Name, string Badge, int Runs, int Wickets, float Overs, int Trophies,
        IReadOnlyList<PlayedCharData> Legends, string Bat, string Ball, bool IsOpponent);

    /// <summary>How it ended, where, and what it brought.</summary>
    private void PaintMiddle(Pen pen, SKRect box)
    {
        pen.Plate(box, 0, pen.Ink);
        var tone = pen.Theme[log.HasNoWinner ? Role.Secondary : log.IsWinner ? Role.Gain : Role.Danger];
        // Where nothing is told below it the ground reaches to the edge.
        var frame = new SKRect(box.Left, box.Top + 60, box.Right, showsReward ? box.Top + 184 : box.Bottom);
        // The name must be a known ground and its picture must be there; if either fails, a bat
        // takes the place of picture, sign and name.
        if (Enum.TryParse<StadiumName>(log.Stadium, out var ground) && Look.Picture("ground_" + log.Stadium) is { } picture)
        {
            pen.Cover(picture, frame);
            // Grounds that GetTourIndex does not list, such as Singapore, get the sign of index 0.
            pen.Pin(TourSign.Of(GetTourIndex(ground)), frame.Left + 32, frame.Top + 30, 52);
            pen.Text(GetStadiumName(ground).ToUpperInvariant(), frame.MidX, box.Top + 138, Style.Tag, SKColors.White, Align.Centre, box.Width - 16, stroke: 5);
        }
        else pen.Pin("bat", frame.MidX, frame.MidY, 96);
        pen.Plate(SKRect.Create(box.Left, box.Top, box.Width, 60), 0, tone.Base);
        pen.Text(Result, box.MidX, box.Top + 31, Style.Heading, tone.On, Align.Centre, box.Width - 16);
        if (log.IsDiscontinued) pen.Flag(box.MidX, frame.Top + 20, "CUT SHORT", Role.Danger);
        pen.Text(ago, box.MidX, box.Top + 166, Style.Tag, SKColors.White, Align.Centre, box.Width - 20, stroke: 5);
        // The rewards are written 44 above the lower edge, just where OfferRematch puts its
        // button. A row is therefore given one or the other.
        if (!showsReward) return;
        // The log holds plain amounts and the sign is added here. A win with 30 cups and 50 coins
        // reads "+30 {cup}  +50 {coin}"; a loss of 12 cups and no coins reads "-12 {cup}", as
        // amounts of zero are left out.
        var sign = log.IsWinner ? "+" : "-";
        string[] changes = [.. new[] { (log.Trophies, "{cup}"), (log.Coins, "{coin}") }.Where(static change => change.Item1 > 0)
            .Select(change => $"{sign}{Numbers.Grouped(change.Item1)} {change.Item2}")];
        pen.Text(changes.Length > 0 ? string.Join("  ", changes) : log.IsWinner ? "" : "NOTHING LOST", box.MidX, box.Bottom - 44, Style.Tag,
            tone.Light, Align.Centre, box.Width - 20);
    }

    /// <summary>Whoever was the strongest, from the belt up; the side's badge where nobody is known.</summary>
    private static void PaintCaptain(Pen pen, float x, SKRect box, Side side)
    {
        var badge = DataContainer.Instance.globalInventoryHolder.BadgeOf(side.Badge, side.IsOpponent);
        // Without legends MaxBy gives null and an empty id is looked up. Among equal levels the
        // first legend counts.
        if (DataContainer.Instance.allCharactersDataHolderObj.GetCharacterById(side.Legends.MaxBy(static each => each.Level)?.Id ?? "") is not { } legend)
        {
            if (badge != "") pen.Figure(badge, x, box.MidY + 84, 168);
            else pen.Pin("crest2", x, box.MidY, 150);
            return;
        }
        // The opponent stands whole on the lower edge. The player's own captain is 500 tall with
        // his feet 524 below the top, so the clip cuts him off at 268.
        if (side.IsOpponent) pen.Figure($"rival_{legend.mCharacterId}", x, box.Bottom, 226);
        else pen.Figure($"legend_{legend.mCharacterId}", x, box.Top + 24 + 500, 500);
        if (badge != "") pen.Figure(badge, side.IsOpponent ? box.Right - 38 : box.Left + 38, box.Bottom - 8, 76);
    }

    private void PaintSide(Pen pen, float left, float right, SKRect box, Side side)
    {
        var (tone, trophyHolder) = (SKColors.White, DataContainer.Instance.trophyHolder);
        pen.Text(side.Name.ToUpperInvariant(), left, box.Top + 36, Style.Heading, tone, max: right - left, stroke: 6);
        var (begin, standing) = (left + RankWide + 8, $"{Numbers.Grouped(side.Trophies)} {{cup}}  {trophyHolder.GetCurrentTrophyBadgeName(side.Trophies)}");
        // The rank's name gives way first: with 210 for the side, 170 remain beside the rank sign,
        // and if the full line does not fit there, only the cups stay before the clan.
        if (isRegarded)
            standing = pen.Measure($"{standing}   NO CLAN", Style.Tag) < right - begin ? $"{standing}   NO CLAN"
                : $"{Numbers.Grouped(side.Trophies)} {{cup}}   NO CLAN";
        pen.Figure(trophyHolder.GetCurrentTrophyBadge(side.Trophies), left + RankWide / 2, box.Top + 94, RankWide * 1.2f, widest: RankWide);
        pen.Text(standing, begin, box.Top + 76, Style.Tag, tone, max: right - begin, stroke: 5);
        // A match cut short tells no score, but still shows gear and legends.
        if (!log.IsDiscontinued)
        {
            pen.Text($"{side.Runs}/{side.Wickets}", left, box.Top + 122, Style.Title, tone, max: 170, stroke: 7);
            // The invariant culture keeps the point in "4.3 OVERS" in every language; only exactly
            // 1 is singular.
            pen.Text($"{side.Overs.ToString(CultureInfo.InvariantCulture)} {(side.Overs == 1 ? "OVER" : "OVERS")}", left, box.Top + 162, Style.Tag, tone, max: 170, stroke: 5);
        }
        PaintGear(pen, right - 68, box.Top + 126, "bat", side.Bat);
        PaintGear(pen, right - 20, box.Top + 126, "ball", side.Ball);
        // The room is shared out by seven however many have played, so faces keep their size from
        // match to match. 210 / 7 gives steps of 30 and faces 24 wide; the limit of 62 counts only
        // from a width of 434.
        var step = Math.Min(62, (right - left) / MostLegends);
        for (var i = 0; i < Math.Min(MostLegends, side.Legends.Count); i++)
            PaintLegend(pen, left + (i + 0.5f) * step, box.Bottom - 14, step - 6, side.Legends[i]);
    }

    private static void PaintLegend(Pen pen, float x, float bottom, float size, PlayedCharData played)
    {
        // An unknown legend leaves its place empty, and the others do not move up.
        if (DataContainer.Instance.allCharactersDataHolderObj.GetCharacterById(played.Id) is not { } legend) return;
        var window = SKRect.Create(x - size / 2, bottom - size * 1.35f, size, size * 1.35f);
        pen.Plate(window, pen.Theme.Radius.S / 2, pen.Theme[PlayerCardInfo.RoleOf(legend.characterRarity)].Base);
        pen.Figure($"face_{legend.mCharacterId}", x, bottom, size * 1.25f);
        pen.Text($"{played.Level}", x, bottom - 6, Style.Tag, SKColors.White, Align.Centre, size, size: Math.Min(25, size * 0.5f), stroke: 4);
    }

    /// <summary>The bat and the ball with which a side has played; what nobody knows any more is pale.</summary>
    private static void PaintGear(Pen pen, float x, float y, string pin, string id)
    {
        // The item must be known and its picture present; otherwise the general pin is painted.
        if (DataContainer.Instance.globalInventoryHolder.GetGlobalInventoryObjectFromDictonary(id) is { } item
            && RewardPicture.PictureOf(item) is var picture && Look.Picture(picture) != null)
        {
            pen.Figure(picture, x, y + GearHigh / 2, GearHigh, widest: GearWide);
            return;
        }
        using var paint = new SKPaint { Color = SKColors.White.WithAlpha(178) };
        // The layer fades the pin as a whole, to 178 of 255, when Restore lays it down.
        pen.Canvas.SaveLayer(paint);
        pen.Pin(pin, x, y, 40);
        pen.Canvas.Restore();
    }
}
