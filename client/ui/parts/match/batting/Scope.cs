using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>The scope of the batter. Its ring fills with the power of the shot; the red dot is the ball to come.</summary>
public sealed class Scope : PaintedWidget
{
    /// <summary>What the edge of the bat still gives.</summary>
    public const int LeastPower = 25;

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

    /// <summary>Border lines run around it while somebody holds it, and stand still when the ball comes.</summary>
    public bool IsAlive { private get; set; }

    private float border;

    private bool isReading = true;

    /// <summary>Whether the power is told above the ring.</summary>
    public bool IsReading { set => reading.SetActive((isReading = value) && Turn == 0); }

    /// <summary>Once round itself. Nobody reads what stands on its head.</summary>
    public void Spin(float degrees) => this.Tween(0, degrees, 0.2f, turn => (Turn, IsReading) = (turn, isReading)).Then(() => (Turn, IsReading) = (0, isReading));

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
        DrawBorder(brush);
        if (Lit is { } role) brush.Arc(Width / 2, Height / 2, radius, 14, 90, 360 * Math.Min(power, 100) / 100f, Theme.Current[role].Light);
    }

    private void DrawBorder(Brush brush)
    {
        const int lines = 3;
        const float secondsAround = 4, length = 44, beside = 24;
        if (!IsAlive) return;
        border -= 360 / secondsAround * Time.RealDelta;
        for (var i = 0; i < lines; i++)
        {
            var from = border % 360 + i * 360f / lines;
            brush.Arc(Width / 2, Height / 2, radius + beside, 11, from - 1, length + 2, Theme.Current[Role.Ink].Base);
            brush.Arc(Width / 2, Height / 2, radius + beside, 5, from, length, SKColors.White);
        }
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

            Vector2 At(float aside, float outward) =>
                new Vector2(Width / 2, Height / 2) + new Vector2(aside * cos + outward * sin, aside * sin - outward * cos) * radius;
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
