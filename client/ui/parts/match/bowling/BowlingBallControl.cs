using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>The ball on its band: pull down for speed, aside for swing. The control that owns it says how far it may go.</summary>
public sealed class BowlingBallControl : Widget
{
    /// <summary>Units from the foot of the band to the ball at rest, and how far it can be pulled from there.</summary>
    private const float Rest = 60, Farthest = 130;

    private static readonly string[] Units = [.. PullScale.Paces.Select(static pace => "km/h, " + pace)];

    private readonly BowlingControlElasticBandShaderCn band;
    private readonly Reading speed, turn;
    private readonly PullScale scale;

    public BowlingBallControl(SceneObject? parent) : base(parent, "sling")
    {
        band = new BowlingControlElasticBandShaderCn(this);
        speed = new Reading(this, "km/h");
        turn = new Reading(this, "turn");
        scale = new PullScale(this) { Place = Place.Centre(490, -70).About(0, 0.5f) };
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
            StandBesideBall();
            var pace = PullScale.PaceOf(value);
            // Red is what goes wrong: a fast ball is only hot.
            speed.Tone = value <= 0 ? null : pace switch { 0 => Role.Sky, 1 => Role.Sun, _ => Role.Mango };
            speed.Unit = value <= 0 ? "km/h" : Units[pace];
            scale.Pull = value;
        }
    }

    /// <summary>Degrees to the side, against the clock: the ball hangs from the foot of its band, so that takes it to the right.</summary>
    public float Lean
    {
        get => band.Turn;
        set
        {
            band.Turn = value;
            StandBesideBall();
        }
    }

    /// <summary>The reading to whose side the ball swings gives way to it.</summary>
    private void StandBesideBall()
    {
        const float beside = 214;
        var aside = MathF.Sin(float.DegreesToRadians(Angles.Between(0, band.Turn))) * band.Reach;
        speed.At = new Vector2(beside + MathF.Max(aside, 0), -band.Reach);
        turn.At = new Vector2(MathF.Min(aside, 0) - beside, -band.Reach);
    }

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
    public bool ShowsSpeeds { set => scale.SetActive(value); }

    /// <summary>The key of the ball that the player has chosen.</summary>
    public string Picture { set => band.Face.Picture = value; }

    /// <summary>The band is gone with its ball.</summary>
    public bool HasBall { set => band.Face.SetActive(value); }

    /// <summary>In which the ball flares up at its fullest pull.</summary>
    public (SKColor Inner, SKColor Outer) Flare { set => band.Flare = value; }

    /// <summary>Rings that run out from the ball until somebody takes it: seconds for each; 0 for none.</summary>
    public float Ripple { set => band.Ripple = value; }

    /// <summary>While he pulls, arrows on both sides of the ball say that it can also be pulled aside; that of the side to which it swings is lit.</summary>
    public bool ShowsSwing { set => band.ShowsSwing = value; }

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

        private float pull;

        public BowlingControlElasticBandShaderCn(SceneObject parent) : base(parent, "band")
        {
            Ball = new Widget(this, "ball") { Size = new Vector2(190) };
            Face = new BallFace(Ball);
        }

        public BallFace Face { get; }

        public float Ripple { get; set; }
        public float Strain { get; set; }
        public (SKColor Inner, SKColor Outer) Flare { get; set; } = (SKColors.White, SKColors.Orange);
        public SKColor? Tone { get; set; }
        public bool ShowsSwing { get; set; }

        /// <summary>Larger than it looks: a thumb that misses it by a little means it all the same.</summary>
        public Widget Ball { get; }
        public float Reach => Rest + pull * Farthest;
        public float Pull { get => pull; set { pull = value; Ball.At = new Vector2(0, -Reach); } }

        protected override void Draw(Brush brush)
        {
            if (!Face.IsActive) return;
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
            if (ShowsSwing && pull > 0) DrawSwing(brush);
            if (Ripple <= 0) return;
            for (var ring = 0; ring < 2; ring++)
            {
                var share = (float)((Time.RealNow / Ripple + ring * 0.5) % 1);
                brush.Arc(0, Reach, 62 * (1 + 0.5f * share), 9, 0, 360, SKColors.White.WithAlpha((byte)(230 * (1 - share))));
            }
        }

        /// <summary>The farther he pulls, the farther out they stand.</summary>
        private void DrawSwing(Brush brush)
        {
            const float farthest = 100, overBall = 96, bend = 26, head = 15, straight = 2;
            var theme = Theme.Current;
            for (var side = -1; side <= 1; side += 2)
            {
                var isChosen = Angles.Between(0, Turn) * side > straight;
                Vector2 At(float aside, float down) => new(side * (farthest * pull + aside), Reach - overBall + down);
                ReadOnlySpan<Vector2> shaft = [At(-bend / 2, 34), At(-4, 14), At(0, -6), At(-6, -26)];
                ReadOnlySpan<Vector2> tip = [At(-6 - head, -22), At(-10, -26 - head * 1.4f), At(-2 + head * 0.6f, -18)];
                foreach (var (width, colour) in ((float, SKColor)[])[(14, theme[Role.Ink].Base), (6, isChosen ? theme[Role.Sun].Light : SKColors.White)])
                {
                    brush.Line(shaft, width, colour, round: true);
                    brush.Line(tip, width, colour, round: true);
                }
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

    private sealed class Reading(SceneObject parent, string unit) : PaintedWidget(parent, "reading")
    {
        private string value = "", unit = unit;
        private Role? tone;

        // They change while the needle swings, and never the size: nothing has to be laid out again.
        public string Value { get => value; set { if (this.value != value) { this.value = value; Repaint(); } } }

        public override string Caption => value;

        public string Unit { set { if (unit != value) { unit = value; Repaint(); } } }

        /// <summary>The value has the colour of its kind.</summary>
        public Role? Tone { set { if (tone != value) { tone = value; Repaint(); } } }

        protected override float Margin => 2;
        protected override object? Appearance => (value, unit, tone);
        protected override Vector2 Measure(float width) => new(190, 96);

        protected override void Paint(Pen pen, SKRect box)
        {
            pen.Panel(box, PanelKind.Float);
            pen.Text(value, box.MidX, box.MidY - 14, Style.Heading, tone is { } own ? pen.Theme[own].Light : SKColors.White, Align.Centre, 150);
            pen.Text(unit, box.MidX, box.MidY + 24, Style.Note, pen.Theme.Quiet.OnDark, Align.Centre, 174);
        }
    }
}
