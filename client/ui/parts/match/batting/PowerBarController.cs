/*
 * Turns the aim into a caption, a colour and a bar length, and plays a flare once the bar is full.
 * UpdatePower drops repeated readings and picks the caption, and Fill stores the result in mark,
 * which Draw reads. Below FullMark, mark is the length of the filling; from there Draw itself
 * moves it on to 1, as the clock of the flare.
 */
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>A small bar over the scope that fills with the power of the aim. Full, it flares up.</summary>
public sealed class PowerBarController : PowerReading
{
    /// <summary>How far the filling goes; what comes after it is the flare.</summary>
    private const float FullMark = 0.75f, SecondsOfFlare = 0.6f;

    private const float Wide = 190, High = 24;

    private readonly Label mPowerText;
    private (bool IsOverlap, int EdgeZone, float Power) shown;
    private SKColor mBarColor;
    private float mark;
    private bool mReachedMaxPower;

    public PowerBarController(Scope scope) : base(scope, "power bar")
    {
        (Place, TakesInput) = (Place.Top(-58, Wide, High), false);
        _ = new HitPowerUi(this);
        mPowerText = new Label(this, "", Style.Heading, Engine.Colour.White) { Place = Place.Top(-52), Outline = 6, Drop = 4 };
        // The default of shown already equals no overlap with zero power, so UpdatePower would
        // return early on such a first reading and leave the caption empty.
        ShowNoOverlap();
        SetActive(false);
    }

    public override SKColor? Colour => mBarColor;

    public override string Caption => mPowerText.Text;

    public override void UpdatePower(bool isOverlap, int edgeZone, float power)
    {
        power = MathF.Truncate(power);
        if (shown == (isOverlap, edgeZone, power)) return;
        shown = (isOverlap, edgeZone, power);
        if (!isOverlap) ShowNoOverlap();
        else if (edgeZone > 0) Fill(power / 100 * FullMark, "MIN");
        else if (power >= 100) Fill(FullMark, "MAX");
        else Fill(power / 100 * FullMark, $"{power}%");
    }

    private void ShowNoOverlap()
    {
        Fill(0, "NO");
        // Has to come after Fill, which sets the opacity to 1.
        mPowerText.Opacity = 0.7f;
    }

    private void Fill(float to, string caption)
    {
        mPowerText.Text = caption;
        mPowerText.Opacity = 1;
        // A bar that stays full keeps its running mark, so going from 100 to 101 percent doesn't
        // start the flare again; falling below full resets it.
        if (to < FullMark) (mReachedMaxPower, mark) = (false, to);
        else if (!mReachedMaxPower) (mReachedMaxPower, mark) = (true, FullMark);
        mBarColor = mPowerText.Tint = GetColorBasedOnPercentage(to / FullMark * 100);
    }

    protected override void Draw(Brush brush)
    {
        // From the full mark on it runs by itself.
        if (mReachedMaxPower) mark = MathF.Min(1, mark + (1 - FullMark) / SecondsOfFlare * Time.RealDelta);
        // Halfway, at a mark of 0.875, flare is 0.5: the outer plate reaches 19 beyond the bar
        // with an alpha of 95, and light is 75.
        var flare = mReachedMaxPower ? (mark - FullMark) / (1 - FullMark) : 0;
        var wide = Wide * MathF.Min(mark / FullMark, 1);
        var ink = Theme.Current[Role.Ink].Base;
        if (mReachedMaxPower && flare < 1) Plate(brush, 6 + 26 * flare, mBarColor.WithAlpha((byte)(190 * (1 - flare))));
        Plate(brush, 6, ink);
        if (wide > 0) brush.Shape([new(0, 0), new(wide, 0), new(wide, High), new(0, High)], mBarColor);
        // A light runs along it once.
        var light = -40 + (Wide + 40) * flare;
        if (flare is > 0 and < 1)
            brush.Shape([new(Math.Clamp(light + 12, 0, Wide), 0), new(Math.Clamp(light + 40, 0, Wide), 0), new(Math.Clamp(light + 28, 0, Wide), High),
                new(Math.Clamp(light, 0, Wide), High)], SKColors.White.WithAlpha(220));
    }

    private static void Plate(Brush brush, float around, SKColor colour) =>
        brush.Shape([new Vector2(-around, -around), new(Wide + around, -around), new(Wide + around, High + around), new(-around, High + around)], colour);
}
