using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>The ball on its band: pull down for speed, aside for swing. The control that owns it says how far it may go.</summary>
public sealed class BowlingBallControl : Widget
{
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
        return (way.Y < 0 ? BowlingControlElasticBandShaderCn.PullTo(way.Length()) : 0, lean);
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
