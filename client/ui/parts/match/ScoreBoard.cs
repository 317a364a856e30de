using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>The board that hangs from the upper edge: our cloth on the left, the score, their cloth on the right.</summary>
public sealed class ScoreBoard : Widget
{
    private readonly TargetMark target;
    private readonly ExtrasPlate extras;

    public ScoreBoard(SceneObject? parent) : base(parent, "score board")
    {
        Place = Place.Top(0, 1120, 136);
        extras = new ExtrasPlate(this) { Place = Place.Top(60, 156, 92, -264) };
        extras.SetActive(false);
        Own = new SideWing(this, true) { Place = Place.TopLeft(0, 0, 440, 96) };
        Opponent = new SideWing(this, false) { Place = Place.TopRight(0, 0, 440, 96) };
        Score = new ScorePlate(this) { Place = Place.Top(0, 352, 136) };
        target = new TargetMark(this) { Place = Place.Top(142) };
        target.SetActive(false);
    }

    public SideWing Own { get; }
    public SideWing Opponent { get; }
    public ScorePlate Score { get; }

    /// <summary>What is to be reached, below the score; empty: none.</summary>
    public string Target
    {
        get => target.Text;
        set
        {
            target.Text = value;
            target.SetActive(value.Length > 0);
        }
    }

    /// <summary>How many of three wrong balls were bowled; below zero the plate is hidden. It hangs on the side that bowls.</summary>
    public void ShowExtras(int count, bool weBowl)
    {
        extras.SetActive(count >= 0);
        extras.Count = Math.Max(0, count);
        extras.At = new Vector2(weBowl ? -264 : 264, -60);
    }

    /// <summary>One side: badge, name, trophies, and what it holds.</summary>
    public sealed class SideWing(SceneObject parent, bool isOwn) : PaintedWidget(parent, isOwn ? "own side" : "other side")
    {
        private string team = "", trophies = "", gear = "";

        public string Team { get => team; set => Show(ref team, value); }
        public string Trophies { get => trophies; set => Show(ref trophies, value); }

        /// <summary>The pin of a bat or ball.</summary>
        public string Gear { get => gear; set => Show(ref gear, value); }

        public override string Caption => team;
        protected override object? Appearance => (team, trophies, gear, isOwn);

        protected override void Paint(Pen pen, SKRect box)
        {
            pen.Cloth(new SKRect(box.Left, box.Top - 60, box.Right, box.Bottom), isOwn, pen.Theme.Radius.L);
            float edge = isOwn ? box.Left : box.Right, way = isOwn ? 1 : -1;
            var align = isOwn ? Align.Left : Align.Right;
            pen.Pin(isOwn ? "crest" : "crest2", edge + way * 58, 46, 80);
            pen.Text(team, edge + way * 114, trophies.Length > 0 ? 28 : 46, Style.Label, SKColors.White, align, 196);
            if (trophies.Length > 0) pen.Text(trophies + " {cup}", edge + way * 114, 61, Style.Strong, SKColors.White, align, size: 24);
            if (gear.Length > 0) pen.Pin(gear, edge + way * 348, 42, 56);
        }
    }

    /// <summary>Runs and wickets, with the overs below.</summary>
    public sealed class ScorePlate(SceneObject parent) : PaintedWidget(parent, "score")
    {
        private string score = "0/0", overs = "";

        public string Score { get => score; set => Show(ref score, value); }
        public string Overs { get => overs; set => Show(ref overs, value); }
        public override string Caption => score;
        protected override object? Appearance => (score, overs);

        protected override void Paint(Pen pen, SKRect box)
        {
            var x = box.MidX;
            using var plate = MatchPen.Rounded(34, new(x - 176, -60), new(x + 176, -60), new(x + 138, 136), new(x - 138, 136));
            using (var paint = Pen.Fill(pen.Theme[Role.Ink].Deep.WithAlpha(90)))
            {
                paint.MaskFilter = SKMaskFilter.CreateBlur(SKBlurStyle.Normal, 7);
                pen.Canvas.Translate(0, 8);
                pen.Canvas.DrawPath(plate, paint);
                pen.Canvas.Translate(0, -8);
            }
            using (var paint = Pen.Down(new SKRect(0, 0, 0, 136), pen.Theme[Role.Ink].Light, pen.Theme[Role.Ink].Base)) pen.Canvas.DrawPath(plate, paint);
            pen.Text(score, x, 46, Style.Hero, SKColors.White, Align.Centre, 250, 76);
            pen.Text(overs, x, 104, Style.Strong, pen.Theme.Quiet.OnDark, Align.Centre, 250);
        }
    }

    private sealed class TargetMark(SceneObject parent) : PaintedWidget(parent, "target")
    {
        private string text = "";
        public string Text { get => text; set => Show(ref text, value); }
        public override string Caption => text;
        protected override float Margin => 2;
        protected override object? Appearance => text;
        protected override Vector2 Measure(float width) => new(TextBlock.Lay(text, Style.Tag).Width + 44, 44);

        protected override void Paint(Pen pen, SKRect box)
        {
            pen.Plate(box, 16, pen.Theme[Role.Sun].Base);
            pen.Text(text, box.MidX, box.MidY, Style.Tag, pen.Ink, Align.Centre);
        }
    }

    private sealed class ExtrasPlate(SceneObject parent) : PaintedWidget(parent, "extras")
    {
        private int count;
        public int Count { get => count; set => Show(ref count, value); }
        protected override float Margin => 2;
        protected override object? Appearance => count;

        protected override void Paint(Pen pen, SKRect box)
        {
            pen.Plate(box, pen.Theme.Radius.M, pen.Ink);
            for (var i = 0; i < 3; i++)
                if (i < count) Drawings.Ball(pen, box.Left + 34 + i * 44, box.Top + 64, 34, false);
                else pen.Ring(Pen.Box(box.Left + 20 + i * 44, box.Top + 50, 28, 28), 14, SKColors.White.WithAlpha(150), 3);
        }
    }
}

/// <summary>The batters, on a panel that grows out of a side of the screen.</summary>
public sealed class BattersPanel(SceneObject? parent, bool fromLeft, bool isOwn) : SidePanel(parent, "batters", 380, fromLeft, isOwn)
{
    private (string Name, string Runs, string Balls) first, second;
    private int striker;

    public void ShowBatter(int line, string name, string runs, string balls)
    {
        if (line == 0) Show(ref first, (name, runs, balls));
        else Show(ref second, (name, runs, balls));
    }

    /// <summary>Whose line carries the bat.</summary>
    public int Striker { get => striker; set => Show(ref striker, value); }

    /// <summary>How far his ability is charged, from 0 to 1. Nothing where he has none to call.</summary>
    public float? Charge { get => charge / 20f; set => Show(ref charge, value is { } full ? (int)MathF.Round(Math.Clamp(full, 0, 1) * 20) : null); }

    /// <summary>His ability is at work in this ball.</summary>
    public bool IsInForce { get => isInForce; set => Show(ref isInForce, value); }

    private int? charge;
    private bool isInForce;

    protected override object? Appearance => (first, second, striker, charge, isInForce, FromLeft, IsOwn);

    protected override void PaintPanel(Pen pen, SKRect box)
    {
        var x = box.Left + (FromLeft ? pen.Theme.Canvas.Side : 24);
        for (var i = 0; i < 2; i++)
        {
            var (name, runs, balls) = i == 0 ? first : second;
            if (string.IsNullOrEmpty(name)) continue;
            var y = box.Top + 34 + i * 50;
            if (i == striker) pen.Pin(isInForce ? "fire" : "bat", x + 14, y, 40);
            pen.Text(name, x + 42, y, Style.Label, SKColors.White, size: 28, max: 150);
            pen.Text(runs, x + 248, y, Style.Label, SKColors.White, Align.Right);
            pen.Text($"({balls})", x + 256, y, Style.Strong, Quiet(pen), max: 66);
        }
        if (charge is not { } points) return;
        var bar = new SKRect(x, box.Top + 112, x + 314, box.Top + 122);
        pen.Plate(bar, 5, pen.Ink);
        if (points > 0) pen.Plate(bar with { Right = bar.Left + bar.Width * points / 20 }, 5, pen.Theme[points == 20 ? Role.Sun : Role.Violet].Light);
    }
}

/// <summary>The bowler with the balls of the over.</summary>
public sealed class BowlerPanel(SceneObject? parent, bool fromLeft, bool isOwn) : SidePanel(parent, "bowler", 400, fromLeft, isOwn)
{
    private (string Name, string Figure, string Overs) line = ("", "", "");
    private string balls = "";

    public void ShowBowler(string name, string figure, string overs) => Show(ref line, (name, figure, overs));

    /// <summary>The balls of this over: runs, 4, 6, W, WD, NB. The latest six are shown.</summary>
    public void ShowBalls(params ReadOnlySpan<string> over)
    {
        var last = over.Length > 6 ? over[^6..] : over;
        Show(ref balls, string.Join(' ', last.ToArray()));
    }

    /// <summary>His ability is at work in this ball.</summary>
    public bool IsInForce { get => isInForce; set => Show(ref isInForce, value); }

    private bool isInForce;

    protected override object? Appearance => (line, balls, isInForce, FromLeft, IsOwn);

    protected override void PaintPanel(Pen pen, SKRect box)
    {
        var x = box.Left + (FromLeft ? pen.Theme.Canvas.Side : 28);
        var y = box.Top + 34;
        pen.Pin(isInForce ? "fire" : "ball", x + 14, y, 40);
        pen.Text(line.Name, x + 42, y, Style.Label, SKColors.White, size: 28, max: 130);
        pen.Text(line.Figure, x + 246, y, Style.Label, SKColors.White, Align.Right);
        pen.Text($"({line.Overs})", x + 254, y, Style.Strong, Quiet(pen), max: 80);
        var chips = balls.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        for (var i = 0; i < 6; i++) pen.BallChip(x + 20 + i * 54, box.Top + 84, i < chips.Length ? chips[i] : null);
    }
}

/// <summary>A cloth panel flush with the left or right edge of the screen.</summary>
public abstract class SidePanel : PaintedWidget
{
    private bool isOwn;

    protected SidePanel(SceneObject? parent, string name, float width, bool fromLeft, bool isOwn) : base(parent, name)
    {
        (FromLeft, this.isOwn) = (fromLeft, isOwn);
        Place = fromLeft ? Place.TopLeft(0, 150, width, 132) : Place.TopRight(0, 150, width, 132);
    }

    protected bool FromLeft { get; }

    /// <summary>Whose cloth it is.</summary>
    public bool IsOwn { get => isOwn; set => Show(ref isOwn, value); }

    /// <summary>Comes in from its edge, or leaves through it.</summary>
    public Tween Slide(bool isIn)
    {
        var motion = Theme.Current.Motion[isIn ? "slide" : "leave"];
        var away = new Vector2(FromLeft ? -Width - 60 : Width + 60, -150);
        if (isIn) At = away;
        return SlideTo(isIn ? new Vector2(0, -150) : away, motion.Seconds).With(Eases.SineOut);
    }

    protected SKColor Quiet(Pen pen) => isOwn ? pen.Theme.Quiet.OnOwn : pen.Theme.Quiet.OnOpponent;
    protected abstract void PaintPanel(Pen pen, SKRect box);

    protected override void Paint(Pen pen, SKRect box)
    {
        // The cloth goes on beyond the edge, but for what its picture holds.
        pen.Cloth(new SKRect(box.Left - (FromLeft ? 60 : 0), box.Top, box.Right + (FromLeft ? 0 : 60), box.Bottom), isOwn);
        PaintPanel(pen, box);
    }
}

public static class MatchPen
{
    public static SKPath Rounded(float corner, params SKPoint[] points)
    {
        using var sharp = Pen.Shape(b => b.AddPoly(points));
        using var paint = new SKPaint { PathEffect = SKPathEffect.CreateCorner(corner), Style = SKPaintStyle.Fill };
        return paint.GetFillPath(sharp)!;
    }

    /// <summary>One ball of the over: runs, 4 and 6, WD and NB, W, or still to come.</summary>
    public static void BallChip(this Pen pen, float x, float y, string? ball, float size = 46)
    {
        var tone = pen.Theme[ball switch { null => Role.Ink, "4" or "6" => Role.Sun, "W" => Role.Cherry, "WD" or "NB" => Role.Violet, _ => Role.Paper }];
        var box = Pen.Box(x - size / 2, y - size / 2, size, size);
        pen.Plate(box, size / 2, ball is null ? pen.Ink.WithAlpha(110) : pen.Ink);
        box.Inflate(-3, -3);
        if (ball is null) { pen.Ring(box, size / 2, SKColors.White.WithAlpha(70), 2); return; }
        using (var paint = Pen.Face(box, tone)) pen.Canvas.DrawOval(box, paint);
        pen.Text(ball, x, y, Style.Tag, tone.On, Align.Centre, size - 10, ball.Length > 1 ? 22 : 27);
    }
}
