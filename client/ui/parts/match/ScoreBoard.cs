using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>The board that hangs from the upper edge: our cloth on the left, the score, their cloth on the right.</summary>
public sealed class ScoreBoard : Widget
{
    /// <summary>How low hangs what stands beside the score: below the names, or in their place.</summary>
    private const float BelowNames = 101, InPlaceOfNames = 44, SecondsToFold = 0.3f;

    private readonly TargetMark target, need, tie;
    private readonly ExtrasPlate extras;
    private readonly Row underOwn, underOpponent;
    private bool isFolded, mayLook;
    private float tieWaits;

    public ScoreBoard(SceneObject? parent) : base(parent, "score board")
    {
        Place = Place.Top(0, 1120, 136);
        Own = new SideWing(this, true) { Place = Place.TopLeft(0, 0, 440, 96) };
        Opponent = new SideWing(this, false) { Place = Place.TopRight(0, 0, 440, 96) };
        Score = new ScorePlate(this) { Place = Place.Top(0, 352, 136) };
        // Under the wings: what hangs below the score has its own room.
        underOwn = new Row(this) { Place = Place.Top(BelowNames, x: -166).About(1, 1), Gap = 16 };
        underOpponent = new Row(this) { Place = Place.Top(BelowNames, x: 166).About(0, 1), Gap = 16 };
        target = new TargetMark(underOwn, Role.Sun) { Name = "target" };
        need = new TargetMark(underOpponent, Role.Paper) { Name = "need" };
        extras = new ExtrasPlate(underOwn);
        Add<ShowsNames>();
        tie = new TargetMark(this, Role.Paper) { Name = "tie" };
        foreach (var mark in new Widget[] { target, need, extras, tie }) mark.SetActive(false);
    }

    public SideWing Own { get; }
    public SideWing Opponent { get; }
    public ScorePlate Score { get; }

    /// <summary>Nobody reads in each ball who plays: then the names are up out of the picture, and what is still to be done stands beside the score.</summary>
    /// <param name="mayLook">They come back to a mouse that looks for them.</param>
    public void Fold(bool on, bool mayLook) => (isFolded, this.mayLook) = (on, mayLook);

    private bool AreNamesAway
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            foreach (var wing in new[] { Own, Opponent }) Move(wing, value ? 130 : 0);
            foreach (var marks in new[] { underOwn, underOpponent }) Move(marks, value ? -InPlaceOfNames : -BelowNames);
            target.Opacity = value && need.IsActive ? 0 : 1;

            static void Move(Widget part, float to)
            {
                part.CancelTweens();
                part.SlideTo(part.At with { Y = to }, SecondsToFold).With(Eases.SineInOut).InRealTime();
            }
        }
    }

    private sealed class ShowsNames : Component
    {
        protected override void OnUpdate()
        {
            var board = (ScoreBoard)Object;
            board.AreNamesAway = board.isFolded && !(board.mayLook && StepsBack.IsPointedAt(board, near: 0));
        }
    }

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

    /// <summary>It hangs with those who go for it.</summary>
    public bool IsTheirTarget
    {
        set
        {
            target.SetParent(value ? underOpponent : underOwn);
            target.SiblingIndex = 0;
        }
    }

    /// <summary>What is still to be done in a chase, beside the target; empty: none.</summary>
    public string Need
    {
        get => need.Text;
        set
        {
            need.Text = value;
            need.SetActive(value.Length > 0);
        }
    }

    /// <summary>Who would win if it ended level now, below everything else; nothing while that is far away.</summary>
    /// <param name="isUnderTiming">The bar that shows when to hit keeps its place, and so does its note.</param>
    public void ShowTie((string Text, bool IsOurs)? now, bool isUnderTiming = false)
    {
        if (!tie.IsActive) (tieWaits, tie.Opacity) = (Pause, 0);
        tie.SetActive(now != null);
        tie.Place = Place.Top(isUnderTiming ? ShotTimingUI.UnderScore + 78 : 152);
        if (now is not { } told || told.Text == tie.Text) return;
        (tie.Text, tie.Role) = (told.Text, told.IsOurs ? Role.Leaf : Role.Mango);
        tie.Punch(1.12f, 0.3f);
    }

    /// <summary>Something else is read there: it waits until that has gone, and a moment longer, for more may follow.</summary>
    public bool IsTieHeld
    {
        set
        {
            tieWaits = value ? Pause : MathF.Max(0, tieWaits - Time.RealDelta);
            tie.Opacity = float.Lerp(tie.Opacity, tieWaits > 0 ? 0 : 1, 0.25f);
        }
    }

    /// <summary>Where it stands, from the middle of the screen.</summary>
    public (float Middle, float Tall) TieHeight => (tie.Middle.Y - Game.Service<Canvases>().Units.Y / 2, tie.Height);

    private const float Pause = 0.45f;

    /// <summary>Where a hint about the wrong balls points.</summary>
    public Vector2 GetNoBallTipPose => extras.Middle - new Vector2(0, extras.Height / 2);

    /// <summary>How many of three wrong balls were bowled; below zero the plate is hidden. It hangs on the side that bowls, beyond all else there.</summary>
    public void ShowExtras(int count, bool weBowl)
    {
        extras.SetActive(count >= 0);
        extras.Count = Math.Max(0, count);
        extras.SetParent(weBowl ? underOwn : underOpponent);
        extras.SiblingIndex = weBowl ? 0 : 1;
    }

    /// <summary>One side: badge, name, trophies, and what it holds.</summary>
    public sealed class SideWing : PaintedWidget
    {
        private readonly bool isOwn;
        private string team = "", trophies = "", note = "", gear = "", badge = "";

        public SideWing(SceneObject parent, bool isOwn) : base(parent, isOwn ? "own side" : "other side")
        {
            this.isOwn = isOwn;
            GearKey = new Widget(this, isOwn ? "look at own gear" : "look at other gear")
            {
                Place = isOwn ? Place.TopLeft(300, 0, 96, 96) : Place.TopRight(300, 0, 96, 96),
            };
        }

        /// <summary>Lies over what it holds.</summary>
        public Widget GearKey { get; }

        public string Team { get => team; set => Show(ref team, value); }
        public string Trophies { get => trophies; set => Show(ref trophies, value); }

        /// <summary>Stands where no trophies are at stake.</summary>
        public string Note { get => note; set => Show(ref note, value); }

        /// <summary>The picture of the squad's badge.</summary>
        public string Badge { get => badge; set => Show(ref badge, value); }

        /// <summary>The picture of the bat or ball that it plays with.</summary>
        public string Gear { get => gear; set => Show(ref gear, value); }

        public override string Caption => team;
        protected override object? Appearance => (team, trophies, note, gear, badge, isOwn);

        protected override void Paint(Pen pen, SKRect box)
        {
            pen.Cloth(new SKRect(box.Left, box.Top - 60, box.Right, box.Bottom), isOwn, pen.Theme.Radius.L);
            float edge = isOwn ? box.Left : box.Right, way = isOwn ? 1 : -1;
            var align = isOwn ? Align.Left : Align.Right;
            if (badge.Length > 0) pen.Figure(badge, edge + way * 58, 90, 84);
            else pen.Pin(isOwn ? "crest" : "crest2", edge + way * 58, 46, 80);
            // Beside a long name there is no room for anything: then the gear is smaller, and lies below it.
            const float usual = 219, widest = 272;
            var isLong = pen.Measure(team, Style.Label, pen.Theme.Smallest) > usual;
            var below = note.Length > 0 ? note : trophies.Length > 0 ? trophies + " {cup}" : "";
            pen.Text(team, edge + way * 105, below.Length > 0 ? 28 : 46, Style.Label, SKColors.White, align, isLong ? widest : usual);
            if (below.Length > 0) pen.Text(below, edge + way * 105, 61, Style.Strong, SKColors.White, align, size: 24);
            if (gear.Length > 0) pen.Figure(gear, edge + way * 358, isLong ? 88 : 78, isLong ? 44 : 66);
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

    private sealed class TargetMark(SceneObject parent, Role role) : PaintedWidget(parent, "target")
    {
        private string text = "";
        public Role Role { get => role; set => Show(ref role, value); }
        public string Text { get => text; set => Show(ref text, value); }
        public override string Caption => text;
        protected override float Margin => 6;
        protected override object? Appearance => (text, role);
        protected override Vector2 Measure(float width) => new(TextBlock.Lay(Line, Style.Tag).Width + 44, 44);
        private string Line => text.Replace('\n', ' ');

        protected override void Paint(Pen pen, SKRect box)
        {
            // In a hall it hangs before boards of its own colour.
            pen.Plate(SKRect.Inflate(box, 4, 4), 20, pen.Ink);
            pen.Plate(box, 16, pen.Theme[role].Base);
            pen.Text(Line, box.MidX, box.MidY, Style.Tag, pen.Ink, Align.Centre);
        }
    }

    private sealed class ExtrasPlate(SceneObject parent) : PaintedWidget(parent, "extras")
    {
        private const float Step = 36;

        private int count;
        public int Count { get => count; set => Show(ref count, value); }
        protected override float Margin => 6;
        protected override object? Appearance => count;
        protected override Vector2 Measure(float width) => new(3 * Step + 14, 44);

        protected override void Paint(Pen pen, SKRect box)
        {
            pen.Plate(SKRect.Inflate(box, 4, 4), 20, pen.Ink);
            for (var i = 0; i < 3; i++)
            {
                var x = box.Left + 7 + (i + 0.5f) * Step;
                if (i < count) Drawings.Ball(pen, x, box.MidY, 32, false);
                else pen.Ring(Pen.Box(x - 13, box.MidY - 13, 26, 26), 13, SKColors.White.WithAlpha(150), 3);
            }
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

    protected override object? Appearance => (first, second, striker, FromLeft, IsOwn);

    protected override void PaintPanel(Pen pen, SKRect box)
    {
        var x = box.Left + (FromLeft ? pen.Theme.Canvas.Side : 24);
        for (var i = 0; i < 2; i++)
        {
            var (name, runs, balls) = i == 0 ? first : second;
            if (string.IsNullOrEmpty(name)) continue;
            var y = box.Top + 34 + i * 50;
            if (i == striker) pen.Pin("bat", x + 14, y, 40);
            var wide = pen.Text(runs, x + 248, y, Style.Label, SKColors.White, Align.Right);
            pen.Text(name, x + 42, y, Style.Label, SKColors.White, size: 28, max: 196 - wide);
            pen.Text($"({balls})", x + 256, y, Style.Strong, Quiet(pen), max: 66);
        }
    }
}

/// <summary>The bowler with the balls of the over.</summary>
public sealed class BowlerPanel(SceneObject? parent, bool fromLeft, bool isOwn) : SidePanel(parent, "bowler", 400, fromLeft, isOwn)
{
    private (string Name, string Figure, string Overs) line = ("", "", "");
    private string balls = "";

    public void ShowBowler(string name, string figure, string overs) => Show(ref line, (name, figure, overs));

    /// <summary>The balls of this over: runs, 4, 6, W, WD, NB. The latest six are shown.</summary>
    public void CheckReqDeliveries(params ReadOnlySpan<string> over)
    {
        var last = over.Length > 6 ? over[^6..] : over;
        Show(ref balls, string.Join(' ', last.ToArray()));
    }

    protected override object? Appearance => (line, balls, FromLeft, IsOwn);

    protected override void PaintPanel(Pen pen, SKRect box)
    {
        var x = box.Left + (FromLeft ? pen.Theme.Canvas.Side : 28);
        var y = box.Top + 34;
        pen.Pin("ball", x + 14, y, 40);
        var wide = pen.Text(line.Figure, x + 246, y, Style.Label, SKColors.White, Align.Right);
        pen.Text(line.Name, x + 42, y, Style.Label, SKColors.White, size: 28, max: 194 - wide);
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
        Player = new PlayerInfoCard(this, isOwn, fromLeft) { Place = fromLeft ? Place.TopRight(-98, 12) : Place.TopLeft(-98, 12) };
    }

    /// <summary>Who faces or bowls the ball, at the inner end.</summary>
    public PlayerInfoCard Player { get; }

    protected bool FromLeft { get; }

    /// <summary>Whose cloth it is.</summary>
    public bool IsOwn { get => isOwn; set => Show(ref isOwn, value); }

    /// <summary>Comes in from its edge, or leaves through it.</summary>
    public Tween Slide(bool isIn)
    {
        var motion = Theme.Current.Motion[isIn ? "slide" : "leave"];
        var away = new Vector2(FromLeft ? -Width - 160 : Width + 160, -150);
        if (isIn) At = away;
        return SlideTo(isIn ? new Vector2(0, -150) : away, motion.Seconds).With(Eases.SineOut).InRealTime();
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
        var isExtra = ball?.Length >= 2 && ball[0] is 'W' or 'N';
        var tone = pen.Theme[ball switch { null => Role.Ink, "4" or "6" => Role.Sun, "W" => Role.Cherry, _ when isExtra => Role.Violet, _ => Role.Paper }];
        var (box, large) = (Pen.Box(x - size / 2, y - size / 2, size, size), size / 46);
        pen.Plate(box, size / 2, ball is null ? pen.Ink.WithAlpha(110) : pen.Ink);
        box.Inflate(-3, -3);
        if (ball is null) { pen.Ring(box, size / 2, SKColors.White.WithAlpha(70), 2); return; }
        using (var paint = Pen.Face(box, tone)) pen.Canvas.DrawOval(box, paint);
        if (isExtra && ball.Length > 2)
        {
            // What it was, and all the runs that it gave.
            pen.Text(ball[..2], x, y - 8, Style.Tag, tone.On, Align.Centre, size - 14, large * 17);
            pen.Text(ball[2..], x, y + 9, Style.Tag, tone.On, Align.Centre, size - 14, large * 20);
        }
        else pen.Text(ball, x, y, Style.Tag, tone.On, Align.Centre, size - 10, large * (ball.Length > 1 ? 22 : 27));
    }
}
