using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>The percentage over the scope. It beats the faster, the harder the ball will be hit.</summary>
public sealed class HitPowerCalculator : PowerReading
{
    private const float RedPulsateSpeed = 0.5f, GreenPulsateSpeed = 2, PulsateIntensity = 0.1f;

    private readonly Label showHitPower, means;
    private float hitPower;

    public HitPowerCalculator(Scope scope) : base(scope, "hit power")
    {
        Place = Place.Top(-98, 120, 64);
        _ = new HitPowerUi(this);
        showHitPower = new Label(this, "0%", Style.Title, Quorvale.Engine.Colour.White) { Place = Place.Centre(), Outline = 6, Drop = 5 };
        means = new Label(this, "POWER", Style.Tag, Quorvale.Engine.Colour.White) { Place = Place.Top(-18), Outline = 5, Drop = 3 };
    }

    public override void UpdatePower(bool isOverlap, int edgeZone, float power)
    {
        hitPower = isOverlap ? power : 0;
        // Near the rim only the edge of the bat meets the ball, however much the arm would give.
        var isEdge = isOverlap && (edgeZone > 0 || hitPower == Scope.LeastPower);
        showHitPower.Text = isEdge ? "EDGE" : $"{(int)hitPower}%";
        means.SetActive(!isEdge);
        showHitPower.Tint = isEdge ? SKColors.White : GetColorBasedOnPercentage(hitPower);
    }

    protected override void Draw(Brush brush)
    {
        var speed = float.Lerp(RedPulsateSpeed, GreenPulsateSpeed, Math.Clamp(hitPower / 100, 0, 1));
        showHitPower.Scale = hitPower < Scope.LeastPower ? 1 : 1 + PulsateIntensity * MathF.Sin((float)(Time.Now % 1000) * speed);
    }
}
