using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Tells over the scope how hard the shot will be while it is aimed. There are two looks for it, and the game's settings choose one.</summary>
public abstract class PowerReading(Scope scope, string name) : Widget(scope, name)
{
    private static readonly SKColor Half = new(255, 235, 4), Full = new(0, 255, 0);

    public static PowerReading On(Scope scope, bool isBar) => isBar ? new PowerBarController(scope) : new HitPowerCalculator(scope);

    public static bool HasBar => RemoteConfigService.Instance.RemoteConfigData.EnhancedTutorial != 0;

    /// <summary>The colour that belongs to it, for all that speaks of the same power; nothing where it has none of its own.</summary>
    public virtual SKColor? Colour => null;

    /// <param name="isOverlap">The scope covers the red ball.</param>
    /// <param name="edgeZone">The quarter of the rim that the ball touches, from 1 on; 0 where it lies well within.</param>
    /// <param name="power">In percent.</param>
    public abstract void UpdatePower(bool isOverlap, int edgeZone, float power);

    /// <summary>White for nothing, yellow for half of it, green for all.</summary>
    public static SKColor GetColorBasedOnPercentage(float percent)
    {
        var share = Math.Clamp(percent, 0, 100) / 50;
        return share <= 1 ? Pen.Mix(SKColors.White, Half, share) : Pen.Mix(Half, Full, share - 1);
    }
}
