using System.Globalization;
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>A floating plate of the top strip, 68 high; a pin hangs over its left end.</summary>
public abstract class StripPlate : TouchedPicture
{
    /// <summary>A count of news stands so far from the right end that the pin of the next plate doesn't cover it.</summary>
    protected const float BeforeNext = 20;

    protected StripPlate(SceneObject? parent, string name) : base(parent, name) => CatchesPointer = true;

    protected abstract float Length { get; }
    protected abstract void PaintPlate(Pen pen, SKRect plate);
    protected override Vector2 Measure(float width) => new(Length, 68);

    protected override void Paint(Pen pen, SKRect box)
    {
        var plate = new SKRect(box.Left + 18, box.Top, box.Right, box.Bottom);
        pen.Panel(plate, PanelKind.Float);
        PaintPlate(pen, plate);
    }

    protected static float Wide(string text, Style style, float size = 0) => TextBlock.Lay(text, style, size).Width;
}

/// <summary>Badge and name of a squad.</summary>
public sealed class ProfilePlate(SceneObject? parent, string team = "") : StripPlate(parent, "profile")
{
    /// <summary>Wider names are written smaller: coins and gems need their room.</summary>
    private const float Widest = 330;

    private string badge = "";
    private bool hasNews;

    /// <summary>He has won a badge, and not looked at it yet.</summary>
    public bool HasNews { get => hasNews; set => Show(ref hasNews, value); }

    public string Team { get => team; set => Show(ref team, value); }

    /// <summary>The picture of the squad's badge.</summary>
    public string Badge { get => badge; set => Show(ref badge, value); }

    public override string Caption => team;
    protected override object? Appearance => (team, badge, hasNews);
    // The count of news stands beside the name, not on it.
    protected override float Length => MathF.Min(Widest, Wide(team, Style.Label)) + (hasNews ? 156 : 130);

    protected override void PaintPlate(Pen pen, SKRect plate)
    {
        if (badge.Length > 0) pen.Figure(badge, plate.Left + 28, plate.MidY + 47, 94);
        else pen.Pin("crest", plate.Left + 28, plate.MidY, 92);
        pen.Text(team, plate.Left + 88, plate.MidY, Style.Label, SKColors.White, max: Widest + 8);
        if (hasNews) pen.Badge(plate.Right - BeforeNext, plate.Top + 6, "1");
    }
}

/// <summary>Trophies, and the rank that they give.</summary>
public sealed class TrophyPlate(SceneObject? parent, int trophies = 0, string rank = "") : StripPlate(parent, "trophies")
{
    private string badge = "";
    private int waiting;
    private SKColor rankColour = SKColors.White;

    public int Trophies { get => trophies; set => Show(ref trophies, value); }
    public string Rank { get => rank; set => Show(ref rank, value); }

    /// <summary>The colour of the rank.</summary>
    public SKColor RankColour { get => rankColour; set => Show(ref rankColour, value); }

    /// <summary>The picture of the rank.</summary>
    public string Badge { get => badge; set => Show(ref badge, value); }

    /// <summary>Rewards of the trophy road that wait to be collected.</summary>
    public int Waiting { get => waiting; set => Show(ref waiting, value); }

    public override string Caption => Numbers.Grouped(trophies);
    protected override object? Appearance => (trophies, rank, rankColour, badge, waiting);
    protected override float Length => Math.Max(Wide(Caption, Style.Label), Wide(rank, Style.Note, Theme.Current.Smallest)) + (waiting > 0 ? 150 : 124);

    protected override void PaintPlate(Pen pen, SKRect plate)
    {
        pen.Pin("cup", plate.Left + 26, plate.MidY - 2, 88);
        if (badge.Length > 0) pen.Figure(badge, plate.Left + 52, plate.Bottom + 8, 46);
        pen.Text(Caption, plate.Left + 78, plate.MidY - (rank.Length > 0 ? 13 : 0), Style.Label, SKColors.White, size: 30);
        pen.Text(rank, plate.Left + 78, plate.MidY + 17, Style.Note, rankColour, size: pen.Theme.Smallest);
        if (waiting > 0) pen.Badge(plate.Right - BeforeNext, plate.Top + 6, waiting.ToString());
    }
}

/// <summary>Academy level with the way to the next one; below zero there is none.</summary>
public sealed class AcademyPlate(SceneObject? parent, int level = 1, int points = 0, int next = 1) : StripPlate(parent, "academy")
{
    public int Level { get => level; set => Show(ref level, value); }
    public int Points { get => points; set => Show(ref points, value); }
    public int Next { get => next; set => Show(ref next, value); }

    protected override object? Appearance => (level, points, next);
    protected override float Length => 270;

    protected override void PaintPlate(Pen pen, SKRect plate)
    {
        pen.Pin("academy", plate.Left + 28, plate.MidY - 4, 92);
        pen.Count(plate.Left + 50, plate.Bottom - 8, level.ToString());
        pen.Bar(Pen.Box(plate.Left + 84, plate.MidY - 19, plate.Width - 102, 38), next < 0 ? 1 : points / (float)Math.Max(1, next),
            Role.Own, next < 0 ? "MAX" : $"{points}/{next}");
    }
}

/// <summary>What the player owns of one currency; numbers run to their new value.</summary>
public sealed class CurrencyPlate : StripPlate
{
    private readonly string pin;
    private long amount, shown;
    private Tween? counting;

    public CurrencyPlate(SceneObject? parent, string pin, long amount = 0, Action? plus = null) : base(parent, pin)
    {
        this.pin = pin;
        this.amount = shown = amount;
        Counter = new Widget(this, $"{pin} counter") { Place = Place.Left(0, 72, 68) };
        if (plus is null) return;
        Plus = new KeyButton(this, "plus", plus, Role.Gain) { Name = $"more {pin}", Place = Place.Right(6, 58, 60, 0) };
    }

    public KeyButton? Plus { get; }

    /// <summary>Where what was won flies to.</summary>
    public Widget Counter { get; }

    /// <summary>Sets the amount at once.</summary>
    public long Amount
    {
        get => amount;
        set
        {
            counting?.Cancel();
            amount = value;
            Show(ref shown, value);
        }
    }

    public void RunTo(long value)
    {
        var from = shown;
        amount = value;
        counting?.Cancel();
        counting = this.Tween(Theme.Current.Motion["count"].Seconds, t => Show(ref shown, from + (long)Math.Round((value - from) * (double)t)))
            .With(Eases.SineOut).Then(() => Punch());
    }

    public override string Caption => Written(amount);
    protected override object? Appearance => (pin, shown, Plus is null);
    protected override float Length => Math.Max(70, Wide(Written(Math.Max(shown, amount)), Style.Label)) + (Plus is null ? 104 : 172);

    /// <summary>However rich somebody is, his team and his academy keep their room.</summary>
    private static string Written(long value) => value < 10_000_000 ? Numbers.Grouped(value) : $"{Numbers.Grouped(value / 1_000_000)}.{value / 100_000 % 10}M";

    /// <summary>Nobody is called to the shop: its key lights up when somebody reaches for it.</summary>
    protected override void Draw(Brush brush)
    {
        if (Plus != null) Plus.Glass = ReferenceEquals(Game.Service<Canvases>().Pointers.Hovered, Plus) ? 1 : 0;
        base.Draw(brush);
    }

    protected override void PaintPlate(Pen pen, SKRect plate)
    {
        pen.Pin(pin, plate.Left + 18, plate.MidY, 76);
        if (Plus != null) pen.Glyph("plus", plate.Right - 35, plate.MidY, 26, SKColors.White.WithAlpha(130));
        pen.Text(Written(shown), Plus is null ? plate.Right - 24 : plate.Right - 78, plate.MidY, Style.Label, SKColors.White, Align.Right);
    }
}

/// <summary>Numbers as players read them.</summary>
public static class Numbers
{
    public static string Grouped(long value) => value.ToString("N0", CultureInfo.InvariantCulture);

    /// <summary>1 RUN, 2 RUNS, 1,250 runs</summary>
    public static string Counted(long count, string one, string ending = "S") =>
        count == 1 ? $"1 {one}" : $"{Grouped(count)} {one}{(char.IsLower(one[^1]) ? ending.ToLowerInvariant() : ending)}";

    /// <summary>950, 12.5K</summary>
    public static string Short(long value) => value < 1000 ? $"{value}" : (value / 1000.0).ToString("0.#", CultureInfo.InvariantCulture) + "K";
}

/// <summary>
/// The strip along the top of every menu, on one line. Left: back, then who I am. Right: what I own, then keys. A screen may leave things out, never move them.
/// </summary>
public sealed class TopStrip : Widget
{
    public TopStrip(SceneObject? parent) : base(parent)
    {
        var canvas = Theme.Current.Canvas;
        Place = Place.AlongTop(84, canvas.Top - 6, canvas.Side, canvas.Side);
        West = new Row(this, "left") { Place = Place.Left() };
        East = new Row(this, "right") { Place = Place.Right() };
    }

    public Row West { get; }
    public Row East { get; }

    public KeyButton AddBack(Action clicked) => new(West, "back", clicked);
    public ProfilePlate AddProfile(string team = "") => new(West, team);
    public TrophyPlate AddTrophies(int trophies = 0, string rank = "") => new(West, trophies, rank);
    public AcademyPlate AddAcademy(int level = 1, int points = 0, int next = 1) => new(West, level, points, next);
    public CurrencyPlate AddCurrency(string pin, long amount = 0, Action? plus = null) => new(East, pin, amount, plus);
    public KeyButton AddKey(string sign, Action clicked) => new(East, sign, clicked);
}
