using System.Globalization;
using System.Numerics;
using Api;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>A match that is over: who met whom, where, with which legends, and how it ended.</summary>
public sealed class MatchDetail : PaintedWidget
{
    private const int MostLegends = 7;

    private MatchHistory log = new();
    private bool showsReward;
    private string ago = "";

    public MatchDetail(SceneObject? parent) : base(parent, "match") => OwnSize = new Vector2(1000, 236);

    public override string Caption => $"{(log.IsWinner ? "WIN" : "LOSE")} {log.Opponent?.Name.ToUpperInvariant()} {ago}";
    protected override float Margin => 4;
    protected override object? Appearance => (log, showsReward, ago);

    /// <param name="isPlayer">What it brought is his own business.</param>
    public void Init(MatchHistory match, bool isPlayer)
    {
        (log, showsReward, ago) = (match, isPlayer, Ago(TimeUtils.GetTimeRemaing(match.Timestamp)));
        Repaint();
    }

    public static string Ago(TimeSpan span) => span switch
    {
        { Ticks: <= 0 } => "0S AGO", { Days: > 0 } => $"{span.Days}D {span.Hours}H AGO", { Hours: > 0 } => $"{span.Hours}H {span.Minutes}M AGO",
        { Minutes: > 0 } => $"{span.Minutes}M {span.Seconds}S AGO", _ => $"{span.Seconds}S AGO",
    };

    public static string GetStadiumName(StadiumName ground) => ground switch
    {
        StadiumName.Outdoor_Jamaica => "Jamaica", StadiumName.Outdoor_SouthAfrica => "South Africa", StadiumName.Indoor_Kolkata => "Kolkata", StadiumName.Indoor_Dubai => "Dubai",
        StadiumName.Outdoor_Sharjah => "Sharjah", StadiumName.Indoor_USA => "USA", StadiumName.Indoor_Egypt => "Egypt", StadiumName.Outdoor_Sydney => "Sydney",
        StadiumName.Indoor_Wellington => "Wellington", StadiumName.Outdoor_Singapore => "Singapore", StadiumName.Indoor_HongKong => "Hong Kong",
        StadiumName.Outdoor_Islamabad => "Islamabad", StadiumName.Indoor_SriLanka => "Sri Lanka", _ => "Mumbai",
    };

    protected override void Paint(Pen pen, SKRect box)
    {
        pen.Panel(box, PanelKind.Well);
        var tone = pen.Theme[log.IsWinner ? Role.Gain : Role.Danger];
        var bar = new SKRect(box.Left, box.Top, box.Left + 128, box.Bottom);
        pen.Plate(bar, pen.Theme.Radius.M, tone.Base);
        pen.Text(log.IsWinner ? "WIN" : "LOSE", bar.MidX, bar.MidY - 32, Style.Heading, tone.On, Align.Centre, bar.Width - 16);
        pen.Lines(ago.Replace(" AGO", "\nAGO", StringComparison.Ordinal), bar.MidX, bar.MidY + 28, Style.Tag, tone.On, Align.Centre, bar.Width - 12);
        var middle = (bar.Right + box.Right) / 2;
        PaintGround(pen, middle, box.Top + 16);
        PaintSide(pen, bar.Right + 22, middle - 108, box, new Side(log.Name, log.TeamBadge, log.Runs, log.Wickets, log.Overs, log.TotalTrophies, log.PlayedChars, log.BatGearId, log.BallGearId, false));
        var rival = log.Opponent ?? new HistoryData();
        PaintSide(pen, middle + 108, box.Right - 22, box, new Side(rival.Name, rival.TeamBadge, rival.Runs, rival.Wickets, rival.Overs, rival.TotalTrophies, rival.PlayedChars, rival.BatGearId, rival.BallGearId, true));
        if (!showsReward) return;
        string[] changes = [.. new[] { (log.Trophies, "{cup}"), (log.Coins, "{coin}") }.Where(static change => change.Item1 > 0)
            .Select(change => $"{(log.IsWinner ? "+" : "-")}{Numbers.Grouped(change.Item1)} {change.Item2}")];
        if (changes.Length == 0 && !log.IsWinner) changes = ["NOTHING LOST"];
        for (var i = 0; i < changes.Length; i++) pen.Text(changes[^(i + 1)], middle, box.Bottom - 30 - 36 * i, Style.Tag, tone.Deep, Align.Centre, 180);
    }

    private readonly record struct Side(string Name, string Badge, int Runs, int Wickets, float Overs, int Trophies, IReadOnlyList<PlayedCharData> Legends, string Bat, string Ball, bool IsOpponent);

    private void PaintGround(Pen pen, float x, float top)
    {
        var frame = SKRect.Create(x - 92, top, 184, 104);
        if (Enum.TryParse<StadiumName>(log.Stadium, out var ground) && Look.Picture("ground_" + log.Stadium) is { } picture)
        {
            pen.Canvas.Save();
            using var clip = new SKRoundRect(frame, pen.Theme.Radius.S);
            pen.Canvas.ClipRoundRect(clip, antialias: true);
            pen.Cover(picture, frame);
            pen.Canvas.Restore();
            pen.Text(GetStadiumName(ground).ToUpperInvariant(), x, frame.Bottom - 20, Style.Tag, SKColors.White, Align.Centre, 170, stroke: 5);
        }
        if (log.IsDiscontinued) pen.Flag(x, frame.Top + 16, "CUT SHORT", Role.Danger);
    }

    private void PaintSide(Pen pen, float left, float right, SKRect box, Side side)
    {
        var data = DataContainer.Instance;
        var badge = data.globalInventoryHolder.BadgeOf(side.Badge == "" ? AppConfig.coachBadgeId : side.Badge, side.IsOpponent);
        if (badge != "") pen.Figure(badge, left + 42, box.Top + 108, 92);
        else pen.Pin("crest2", left + 42, box.Top + 62, 84);
        // The name has the whole line; below it stand what he has won so far, and what he made of this match.
        pen.Text(side.Name.ToUpperInvariant(), left + 94, box.Top + 36, Style.Label, pen.Ink, max: right - left - 94);
        var room = right - left - 94;
        if (!log.IsDiscontinued)
        {
            room -= 16 + pen.Text($"{side.Runs}/{side.Wickets}", right, box.Top + 82, Style.Title, pen.Ink, Align.Right, 150);
            pen.Text($"{side.Overs.ToString(CultureInfo.InvariantCulture)} OVERS", right, box.Top + 120, Style.Tag, pen.Theme.Quiet.OnLight, Align.Right, 150);
        }
        var trophies = $"{Numbers.Grouped(side.Trophies)} {{cup}}";
        var standing = $"{trophies}  {data.trophyHolder.GetCurrentTrophyBadgeName(side.Trophies)}";
        string[] tellings = [$"{standing}  NO CLAN", standing, trophies];
        pen.Text(Array.Find(tellings, each => pen.Measure(each, Style.Tag) <= room) ?? trophies, left + 94, box.Top + 80, Style.Tag, pen.Theme.Quiet.OnLight, max: room);
        var step = Math.Min(62, (right - left - 60) / MostLegends);
        for (var i = 0; i < Math.Min(MostLegends, side.Legends.Count); i++) PaintLegend(pen, left + (i + 0.5f) * step, box.Bottom - 18, step - 6, side.Legends[i]);
        PaintGear(pen, right - 22, box.Bottom - 78, "bat", side.Bat);
        PaintGear(pen, right - 22, box.Bottom - 34, "ball", side.Ball);
    }

    private static void PaintLegend(Pen pen, float x, float bottom, float size, PlayedCharData played)
    {
        if (DataContainer.Instance.allCharactersDataHolderObj.GetCharacterById(played.Id) is not { } legend) return;
        var window = SKRect.Create(x - size / 2, bottom - size * 1.35f, size, size * 1.35f);
        pen.Plate(window, pen.Theme.Radius.S / 2, pen.Theme[PlayerCardInfo.RoleOf(legend.characterRarity)].Base);
        pen.Figure($"face_{legend.mCharacterId}", x, bottom, size * 1.25f);
        pen.Text($"{played.Level}", x, bottom - 10, Style.Tag, SKColors.White, Align.Centre, size, stroke: 4);
    }

    /// <summary>What a side did without is pale.</summary>
    private static void PaintGear(Pen pen, float x, float y, string pin, string id)
    {
        using var paint = new SKPaint { Color = SKColors.White.WithAlpha(DataContainer.Instance.globalInventoryHolder.GetGlobalInventoryObjectFromDictonary(id) != null ? (byte)255 : (byte)90) };
        pen.Canvas.SaveLayer(paint);
        pen.Pin(pin, x, y, 40);
        pen.Canvas.Restore();
    }
}
