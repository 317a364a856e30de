using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>The scope of the batter. Its ring fills with the power of the shot; the red dot is the ball to come.</summary>
public sealed class Scope : PaintedWidget
{
    /// <summary>What the edge of the bat still gives.</summary>
    private const int LeastPower = 25;

    private readonly PowerReading reading;
    private readonly float radius;
    private int power;
    private BattingClass kind = BattingClass.eNone;
    private SKColor marks = SKColors.White;

    public const float UsualWidth = 236;

    /// <param name="tellsByBar">Says NO, MIN and MAX over a bar; without it as the game is set.</param>
    public Scope(SceneObject? parent, float radius = UsualWidth / 2, bool? tellsByBar = null) : base(parent, "scope")
    {
        this.radius = radius;
        OwnSize = new Vector2(radius * 2);
        Dot = new ScopeDot(this) { Size = new Vector2(72) };
        reading = PowerReading.On(this, tellsByBar ?? PowerReading.HasBar);
    }

    /// <summary>The ball: it stands away from the middle by its <see cref="Widget.At"/>.</summary>
    public Widget Dot { get; }

    /// <summary>Whose scope it is: each kind of batter aims with his own.</summary>
    public BattingClass Kind { get => kind; set => Show(ref kind, value); }

    /// <summary>A hit has all of its power wherever the ball lies in the scope.</summary>
    public bool IsAllFull { get; set => Show(ref field, value); }

    /// <summary>Whether the power is told above the ring.</summary>
    public bool IsReading { set => reading.SetActive(value); }

    /// <summary>Where the ball is on the canvas: what stands above the ring fades as it comes by, for in that moment he has to see it.</summary>
    public Vector2 BallAt { set => reading.Opacity = Math.Clamp((Vector2.Distance(value, reading.Middle) - 80) / 90, 0.2f, 1); }

    /// <summary>A pupil reads it in larger letters.</summary>
    public void UpdateHitPowerPercentageSize(bool isBig) => reading.Scale = isBig ? 1.3f : 1;

    /// <summary>In percent, as the ring shows it.</summary>
    public int Power => power;

    /// <summary>Of the bar that tells the power; nothing where it is written as a number.</summary>
    public SKColor? PowerColour => reading.Colour;

    /// <summary>How the shot would be if he let go now: the ring fills with its power.</summary>
    /// <param name="isOverlap">The ball lies in the scope.</param>
    /// <param name="edgeZone">The quarter of the rim that it touches, from 1 on; 0 where it lies well within.</param>
    /// <param name="force">In percent.</param>
    public void Aim(bool isOverlap, int edgeZone = 0, float force = 0)
    {
        reading.UpdatePower(isOverlap, edgeZone, force);
        var now = !isOverlap ? 0 : edgeZone > 0 ? LeastPower : (int)force;
        if (power == now) return;
        power = now;
        Repaint();
    }

    /// <summary>The marks within the ring are faint and white far from the ball, yellow on the way, and green when it is there.</summary>
    public void UpdateCrosshairColorBasedOnRedDotDistance(float distance, float least, float most)
    {
        var far = (Math.Clamp(distance, least, most) - least) / (most - least);
        marks = (reading.Colour ?? PowerReading.GetColorBasedOnPercentage(100 * (1 - far))).WithAlpha((byte)(255 * (1 - 0.7f * far)));
    }

    private Role? Lit => power >= 70 ? Role.Leaf : power > LeastPower ? Role.Sun : power > 0 ? Role.Mango : null;
    protected override float Margin => 16;
    private float Full => radius * (IsAllFull ? 0.94f : 0.40f);
    protected override object? Appearance => (radius, Lit, kind, IsAllFull);

    protected override void Paint(Pen pen, SKRect box)
    {
        var (x, y, canvas) = (box.MidX, box.MidY, pen.Canvas);
        var colour = Lit is { } role ? pen.Theme[role].Light : SKColors.White;
        // Whoever lives by power sees where all of it is.
        if (kind == BattingClass.ePowerHitter || IsAllFull)
            using (var paint = Pen.Fill(pen.Theme[Role.Leaf].Light.WithAlpha(110))) canvas.DrawCircle(x, y, Full, paint);
        using (var paint = Pen.Fill(colour.WithAlpha(44))) canvas.DrawCircle(x, y, radius, paint);
        using (var paint = Pen.Line(pen.Ink, 26)) canvas.DrawCircle(x, y, radius, paint);
        using (var paint = Pen.Line(Lit is null ? SKColors.White : pen.Theme[Role.Ink].Light, 14)) canvas.DrawCircle(x, y, radius, paint);
        using (var paint = Pen.Line(colour, 5))
        {
            paint.PathEffect = SKPathEffect.CreateDash([11, 12], 0);
            canvas.DrawCircle(x, y, Full, paint);
        }
    }

    protected override void Draw(Brush brush)
    {
        base.Draw(brush);
        DrawMarks(brush);
        if (Lit is { } role) brush.Arc(Width / 2, Height / 2, radius, 14, 90, 360 * Math.Min(power, 100) / 100f, Theme.Current[role].Light);
    }

    /// <summary>A clock for the master of timing, arrows into the field for the master of placement.</summary>
    private void DrawMarks(Brush brush)
    {
        var count = kind == BattingClass.eTimingMaster ? 12 : 4;
        var colour = Tint == SKColors.White ? marks : Tint;
        var ink = Theme.Current[Role.Ink].Base.WithAlpha(colour.Alpha);
        Span<Vector2> sign = stackalloc Vector2[3];
        for (var i = 0; i < count; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / count);
            var isArrow = kind == BattingClass.ePlacementMaster;
            var points = isArrow ? 3 : 2;
            if (isArrow) (sign[0], sign[1], sign[2]) = (At(-0.13f, 0.60f), At(0, 0.75f), At(0.13f, 0.60f));
            else (sign[0], sign[1]) = (At(0, 0.74f), At(0, 0.60f));
            var wide = kind == BattingClass.eTimingMaster && i % 3 != 0 ? 4 : 8;
            brush.Line(sign[..points], wide + 8, ink);
            brush.Line(sign[..points], wide, colour);

            Vector2 At(float aside, float outward) => new Vector2(Width / 2, Height / 2) + new Vector2(aside * cos + outward * sin, aside * sin - outward * cos) * radius;
        }
    }
}

/// <summary>The red ball that the scope is to cover.</summary>
public sealed class ScopeDot : PaintedWidget
{
    public ScopeDot(SceneObject? parent) : base(parent, "dot") => OwnSize = new Vector2(72);

    protected override void Paint(Pen pen, SKRect box)
    {
        using (var paint = Pen.Fill(pen.Theme[Role.Cherry].Light.WithAlpha(90))) pen.Canvas.DrawCircle(box.MidX, box.MidY, 36, paint);
        Drawings.Ball(pen, box.MidX, box.MidY, 42, false);
    }
}

public enum NeedleField { Outside, NoBall, Safe, Variation }

/// <summary>The bowler's meter: a needle swings over fields that say what becomes of the ball.</summary>
public sealed class NeedleMeter : PaintedWidget
{
    private const float Step = 8.4f, Thick = 52;

    private readonly float radius;
    private string fields = "", pin = "";
    private NeedleField[] kinds = [];

    public NeedleMeter(SceneObject? parent, float radius = 372) : base(parent, "needle")
    {
        this.radius = radius;
        OwnSize = new Vector2(radius * 1.75f, radius * 0.66f);
    }

    private readonly List<(int Field, SKColor Colour, double Since)> broken = [];

    /// <summary>From -1 at the left end to 1 at the right.</summary>
    public float Needle { get; set; }

    /// <summary>The needle takes the colour of the field that it is on, from the first pull on.</summary>
    public bool IsColoured { get; set; }

    /// <summary>The pin on the field of the variation ball.</summary>
    public string Pin { get => pin; set => Show(ref pin, value); }

    public void ShowFields(params NeedleField[] now)
    {
        kinds = now;
        Show(ref fields, string.Concat(now.Select(static kind => (int)kind)));
    }

    /// <summary>Of the field under the needle, light enough to be read.</summary>
    public SKColor Verdict => Pen.Mix(ColourOf(Field, Theme.Current), SKColors.White, 0.35f);

    /// <summary>A field that gear or a booster takes away falls to pieces.</summary>
    public void Break(int field, NeedleField was) => broken.Add((field, ColourOf(was, Theme.Current), Time.RealNow));

    private static SKColor ColourOf(NeedleField kind, Theme theme) => kind switch
    {
        NeedleField.NoBall => theme[Role.Cherry].Base, NeedleField.Safe => theme[Role.Leaf].Base,
        NeedleField.Variation => theme[Role.Violet].Base, _ => theme[Role.Ink].Light,
    };

    /// <summary>The field under the needle.</summary>
    public NeedleField Field => kinds.Length == 0 ? NeedleField.Outside : kinds[Math.Clamp((int)((Needle + 1) / 2 * kinds.Length), 0, kinds.Length - 1)];

    protected override object? Appearance => (radius, fields, pin);

    private Vector2 Centre => new(Width / 2, radius + Thick / 2 + 12);

    protected override void Paint(Pen pen, SKRect box)
    {
        float x = box.MidX, y = radius + Thick / 2 + 12, start = -90 - Step * kinds.Length / 2;
        var canvas = pen.Canvas;
        using (var all = Band(x, y, start - 1, start + Step * kinds.Length + 1, 14)) using (var paint = Pen.Fill(pen.Ink)) canvas.DrawPath(all, paint);
        for (var i = 0; i < kinds.Length; i++)
        {
            var colour = ColourOf(kinds[i], pen.Theme);
            using var field = Band(x, y, start + i * Step + 0.5f, start + (i + 1) * Step - 0.5f, 0);
            using (var paint = Pen.Fill(colour)) canvas.DrawPath(field, paint);
            if (kinds[i] != NeedleField.Variation || pin.Length == 0) continue;
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians(start + (i + 0.5f) * Step));
            pen.Pin(pin, x + cos * radius, y + sin * radius, 44);
        }
    }

    private float WidthAt(float degrees) => Thick * SegmentedBowlingMeter.Current.WidthAt((degrees + 90) / (Step * kinds.Length) + 0.5f);

    private SKPath Band(float x, float y, float from, float to, float rim) => Pen.Shape(shape =>
    {
        const int points = 12;
        var (count, outline) = (Math.Max(2, (int)((to - from) / Step * points)), new List<SKPoint>());
        for (var side = 1; side >= -1; side -= 2)
            for (var i = 0; i <= count; i++)
            {
                var at = float.Lerp(from, to, (side > 0 ? i : count - i) / (float)count);
                var away = radius + side * (WidthAt(at) + rim) / 2;
                var (sin, cos) = MathF.SinCos(float.DegreesToRadians(at));
                outline.Add(new SKPoint(x + cos * away, y + sin * away));
            }
        shape.AddPoly([.. outline]);
    });

    protected override void Draw(Brush brush)
    {
        base.Draw(brush);
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(Needle * Step * kinds.Length / 2));
        Vector2 At(float x, float y) => Centre + new Vector2(x * cos - y * sin, x * sin + y * cos);
        var ink = Theme.Current[Role.Ink].Base;
        brush.Line([At(-17, -radius + 74), At(17, -radius + 74), At(0, -radius - 38), At(-17, -radius + 74)], 12, ink, round: true);
        brush.Shape([At(-17, -radius + 74), At(17, -radius + 74), At(0, -radius - 38)], IsColoured ? Verdict : SKColors.White);
        DrawPieces(brush);
    }

    private void DrawPieces(Brush brush)
    {
        const int pieces = 9;
        const float seconds = 0.7f;
        broken.RemoveAll(static each => Time.RealNow - each.Since > seconds);
        foreach (var (field, colour, since) in broken)
        {
            var share = (float)(Time.RealNow - since) / seconds;
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians((field + 0.5f - kinds.Length / 2f) * Step));
            var middle = Centre + new Vector2(sin, -cos) * radius;
            for (var i = 0; i < pieces; i++)
            {
                var (up, aside) = MathF.SinCos(i * 2.4f);
                var at = middle + new Vector2(aside * 110 * share, up * 70 * share + 260 * share * share);
                var (y, x) = MathF.SinCos(i + share * 9);
                var arm = new Vector2(x, y) * (15 * (1 - share * 0.6f));
                brush.Shape([at + arm, at + new Vector2(-arm.Y, arm.X) * 0.7f, at - arm], colour.WithAlpha((byte)(255 * (1 - share))));
            }
        }
    }
}

/// <summary>The ball on its band: pull down for speed, aside for swing. The control that owns it says how far it may go.</summary>
public sealed class BowlingBallControl : Widget
{
    /// <summary>Units from the foot of the band to the ball at rest, and how far it can be pulled from there.</summary>
    private const float Rest = 60, Farthest = 130;

    /// <summary>From these pulls on the ball is no longer slow, and then fast.</summary>
    private const float Medium = 0.33f, Fast = 0.9f;

    private static readonly string[] Paces = ["km/h, SLOW", "km/h", "km/h, FAST"];

    private readonly BowlingControlElasticBandShaderCn band;
    private readonly Reading speed, turn;
    private readonly Label[] speeds;
    private readonly Label pullForSpeed;

    public BowlingBallControl(SceneObject? parent) : base(parent, "sling")
    {
        band = new BowlingControlElasticBandShaderCn(this);
        speed = new Reading(this, "km/h");
        turn = new Reading(this, "turn");
        speeds = [.. new[] { "SLOWEST", "FASTER", "FASTEST" }.Select((name, i) => new Label(this, name, Style.Heading, Colour.White)
            { Place = Place.Centre(490, -Rest - Farthest * i / 2f).About(0, 0.5f), Outline = 6, Drop = 4, Scale = 0.67f })];
        pullForSpeed = new Label(this, "THE FURTHER YOU PULL,\nTHE FASTER THE BALL", Style.Label, Colour.White) { Place = Place.Centre(490, 26).About(0, 0.5f), Align = Align.Left, Outline = 5, Drop = 3 };
        ShowsSpeeds = false;
        Pull = 0;
    }

    /// <summary>0 to 1.</summary>
    public float Pull
    {
        get => band.Pull;
        set
        {
            band.Pull = value;
            speed.At = new Vector2(214, -band.Reach);
            turn.At = new Vector2(-214, -band.Reach);
            var pace = value < Medium ? 0 : value < Fast ? 1 : 2;
            // Red is what goes wrong: a fast ball is only hot.
            speed.Tone = value <= 0 ? null : pace switch { 0 => Role.Sky, 1 => Role.Sun, _ => Role.Mango };
            speed.Unit = value <= 0 ? "km/h" : Paces[pace];
            for (var i = 0; i < speeds.Length; i++) speeds[i].Scale = value > 0 && i == pace ? 1 : 0.67f;
        }
    }

    /// <summary>Degrees to the side, against the clock: the ball hangs from the foot of its band, so that takes it to the right.</summary>
    public float Lean { get => band.Turn; set => band.Turn = value; }

    /// <summary>Trembles under the pull, in units.</summary>
    public Vector2 Shake { set => band.At = value; }

    /// <summary>The pull and the lean that bring the ball to a point of the canvas.</summary>
    public (float Pull, float Lean) Reach(Vector2 point)
    {
        var way = FromCanvas(point);
        var lean = float.RadiansToDegrees(MathF.Atan2(way.X, MathF.Max(-way.Y, 1)));
        return ((way.Y < 0 ? way.Length() - Rest : 0) / Farthest, lean);
    }

    /// <summary>How far the arrows on the band have run: a held ball strains to be let go.</summary>
    public float Strain { set => band.Strain = value; }

    public Widget Ball => band.Ball;

    /// <summary>A learner reads beside the band how fast each pull is.</summary>
    public bool ShowsSpeeds
    {
        set
        {
            pullForSpeed.SetActive(value);
            foreach (var each in speeds) each.SetActive(value);
        }
    }

    /// <summary>The key of the ball that the player has chosen.</summary>
    public string Picture { set => band.Picture = value; }

    /// <summary>In which the ball flares up at its fullest pull.</summary>
    public (SKColor Inner, SKColor Outer) Flare { set => band.Flare = value; }

    /// <summary>Rings that run out from the ball until somebody takes it: seconds for each; 0 for none.</summary>
    public float Ripple { set => band.Ripple = value; }

    /// <summary>What has become of the ball colours its band.</summary>
    public SKColor? Verdict { set => band.Tone = value; }

    /// <summary>Speed and turn mean nothing before he pulls: then they grow beside the ball.</summary>
    public bool ShowsReadings
    {
        set
        {
            foreach (var each in new[] { speed, turn })
            {
                each.CancelTweens();
                each.SetActive(value);
                if (!value) each.Scale = 0;
                else each.ScaleTo(1, 0.2f).With(Eases.BackOut);
            }
        }
    }

    /// <summary>The reading of the speed jumps, also while it still grows.</summary>
    public void BounceSpeed(float to, float seconds)
    {
        speed.CancelTweens();
        speed.Scale = 1;
        speed.Punch(to, seconds);
    }

    public void Read(string speedNow, string turnNow) => (speed.Value, turn.Value) = (speedNow, turnNow);

    private sealed class BowlingControlElasticBandShaderCn : Widget
    {
        /// <summary>Nobody pulls exactly to the end.</summary>
        private const float Full = 0.99f;

        private readonly Icon plain;
        private readonly Image own;
        private readonly Rim rim;
        private float pull;

        public BowlingControlElasticBandShaderCn(SceneObject parent) : base(parent, "band")
        {
            Ball = new Widget(this, "ball") { Size = new Vector2(190) };
            plain = new Icon(Ball, "ball", 124) { Place = Place.Centre() };
            own = new Image(Ball, "") { Place = Place.Centre(0, 0, 128, 128), Whole = true };
            rim = new Rim(Ball) { Place = Place.Centre() };
            own.SetActive(false);
            rim.SetActive(false);
        }

        public string Picture
        {
            set
            {
                var isOwn = !value.EndsWith("_default", StringComparison.Ordinal);
                if (isOwn) own.Picture = "Ball_2D_" + value;
                own.SetActive(isOwn);
                rim.SetActive(isOwn);
                plain.SetActive(!isOwn);
            }
        }

        public float Ripple { get; set; }
        public float Strain { get; set; }
        public (SKColor Inner, SKColor Outer) Flare { get; set; } = (SKColors.White, SKColors.Orange);
        public SKColor? Tone { get; set; }

        /// <summary>Larger than it looks: a thumb that misses it by a little means it all the same.</summary>
        public Widget Ball { get; }
        public float Reach => Rest + pull * Farthest;
        public float Pull { get => pull; set { pull = value; Ball.At = new Vector2(0, -Reach); } }

        protected override void Draw(Brush brush)
        {
            var theme = Theme.Current;
            var foot = Reach;
            Span<Vector2> edge = [new(-34, -16), new(34, -16), new(62, foot), new(-62, foot), new(-34, -16)];
            brush.Line(edge, 18, theme[Role.Ink].Base, round: true);
            brush.Shape(edge[..4], Tone ?? Pen.Mix(theme[Role.Sun].Light, theme[Role.Mango].Base, pull));
            const float gap = 26, first = 18;
            var last = MathF.Min(foot - 60, 96);
            for (var y = first + gap * (1 - Strain % 1) % gap; y <= last; y += gap)
            {
                // They come out of the ball's end, and are gone before the foot.
                var clear = Math.Clamp(MathF.Min(y - first + 12, last - y + 12) / 12, 0, 1);
                brush.Line([new(-16, y + 6), new(0, y - 8), new(16, y + 6)], 7, theme[Role.Ink].Base.WithAlpha((byte)(150 * clear)));
            }
            if (pull >= Full) DrawFlare(brush);
            if (Ripple <= 0) return;
            for (var ring = 0; ring < 2; ring++)
            {
                var share = (float)((Time.RealNow / Ripple + ring * 0.5) % 1);
                brush.Arc(0, Reach, 62 * (1 + 0.5f * share), 9, 0, 360, SKColors.White.WithAlpha((byte)(230 * (1 - share))));
            }
        }

        /// <summary>Flames of two lengths that lick round the ball.</summary>
        private void DrawFlare(Brush brush)
        {
            const int Tongues = 14;
            var time = (float)(Time.RealNow % 60);
            var middle = new Vector2(0, Reach);
            Span<Vector2> tongue = stackalloc Vector2[3];
            for (var layer = 0; layer < 2; layer++)
                for (var i = 0; i < Tongues; i++)
                {
                    var turn = i * MathF.Tau / Tongues + time * (layer == 0 ? 1.6f : -2.1f);
                    var (sin, cos) = MathF.SinCos(turn);
                    var (way, side) = (new Vector2(cos, sin), new Vector2(-sin, cos));
                    var length = (layer == 0 ? 40 : 24) * (0.7f + 0.3f * MathF.Sin(time * 13 + i * 2.4f));
                    (tongue[0], tongue[1], tongue[2]) = (middle + way * 56 + side * 15, middle + way * (60 + length), middle + way * 56 - side * 15);
                    brush.Shape(tongue, (layer == 0 ? Flare.Outer : Flare.Inner).WithAlpha(225));
                }
        }
    }

    /// <summary>The stroke that all things on the screen have around them.</summary>
    private sealed class Rim(SceneObject parent) : Widget(parent, "rim")
    {
        protected override void Draw(Brush brush) => brush.Arc(0, 0, 59, 9, 0, 360, Theme.Current[Role.Ink].Base);
    }

    private sealed class Reading(SceneObject parent, string unit) : PaintedWidget(parent, "reading")
    {
        private string value = "", unit = unit;
        private Role? tone;

        // They change while the needle swings, and never the size: nothing has to be laid out again.
        public string Value { get => value; set { if (this.value != value) { this.value = value; Repaint(); } } }

        public string Unit { set { if (unit != value) { unit = value; Repaint(); } } }

        /// <summary>The value has the colour of its kind.</summary>
        public Role? Tone { set { if (tone != value) { tone = value; Repaint(); } } }

        protected override float Margin => 2;
        protected override object? Appearance => (value, unit, tone);
        protected override Vector2 Measure(float width) => new(164, 96);

        protected override void Paint(Pen pen, SKRect box)
        {
            pen.Panel(box, PanelKind.Float);
            pen.Text(value, box.MidX, box.MidY - 14, Style.Heading, tone is { } own ? pen.Theme[own].Light : SKColors.White, Align.Centre, 150);
            pen.Text(unit, box.MidX, box.MidY + 24, Style.Note, pen.Theme.Quiet.OnDark, Align.Centre);
        }
    }
}

/// <summary>A ring under the finger that moves the mark.</summary>
public sealed class FingerHalo : Widget
{
    public FingerHalo(SceneObject? parent) : base(parent, "finger halo")
    {
        Place = Place.BottomLeft().About(0.5f, 0.5f);
        TakesInput = false;
        SetActive(false);
    }

    protected override void Draw(Brush brush)
    {
        brush.Circle(0, 0, 44, SKColors.White.WithAlpha(50));
        brush.Arc(0, 0, 44, 6, 0, 360, SKColors.White.WithAlpha(200));
    }
}

/// <summary>Where the ball will fly and pitch, stitched over the pitch, and how it turns from there. The points are places of the canvas, given by the camera.</summary>
public sealed class FlightLine : Widget
{
    private readonly Icon ball;

    public FlightLine(SceneObject? parent) : base(parent, "flight")
    {
        Place = Place.Fill();
        ball = new Icon(this, "ball", 30) { AnchorMin = Vector2.Zero, AnchorMax = Vector2.Zero };
    }

    public List<Vector2> ToPitch { get; } = [];

    /// <summary>The arrow that stands on the pitch where the ball lands, and leans to where it turns: its outline, from the left of its foot over its tip, the fourth, to the right.</summary>
    public List<Vector2> Arrow { get; } = [];

    public Role Tone { get; set; } = Role.Sun;

    private void DrawArrow(Brush brush)
    {
        if (Arrow.Count != 7) return;
        Span<Vector2> outline = stackalloc Vector2[8];
        for (var i = 0; i < 8; i++) outline[i] = new Vector2(Arrow[i % 7].X, Height - Arrow[i % 7].Y);
        brush.Line(outline, 12, Theme.Current[Role.Ink].Base, round: true);
        Span<Vector2> shaft = [outline[0], outline[1], outline[5], outline[6]];
        brush.Shape(shaft, Theme.Current[Tone].Light);
        brush.Shape(outline[2..5], SKColors.White);
    }

    protected override void Draw(Brush brush)
    {
        if (ToPitch.Count == 0) return;
        var theme = Theme.Current;
        Span<Vector2> way = stackalloc Vector2[64];
        var spot = ToPitch[^1];
        ball.At = spot;
        var (x, y) = (spot.X, Height - spot.Y);
        Span<Vector2> oval = stackalloc Vector2[33];
        for (var i = 0; i <= 32; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 32);
            oval[i] = new Vector2(x + cos * 66, y + sin * 25);
        }
        brush.Shape(oval, theme[Tone].Base.WithAlpha(110));
        brush.Line(oval, 14, theme[Role.Ink].Base);
        brush.Line(oval, 8, theme[Tone].Light);
        DrawWay(brush, ToPitch, way);
        DrawArrow(brush);
    }

    private void DrawWay(Brush brush, List<Vector2> line, Span<Vector2> way)
    {
        var count = Math.Min(line.Count, way.Length);
        for (var i = 0; i < count; i++) way[i] = new Vector2(line[i].X, Height - line[i].Y);
        brush.Line(way[..count], 14, Theme.Current[Role.Ink].Base.WithAlpha(130));
        brush.Dashes(way[..count], 8, 12, 18, SKColors.White);
    }
}
