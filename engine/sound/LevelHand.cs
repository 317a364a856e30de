namespace Quorvale.Engine;

/// <summary>A hand at the mixing desk: when many are loud at once it turns all of them down for a moment, where plain clipping would crackle.</summary>
public sealed class LevelHand
{
    private const int Stretch = 128;
    private const float Top = 0.92f, Rise = 0.0025f;

    private float level = 1;

    /// <summary>Looks one stretch ahead, so that it is down already when the loud moment comes.</summary>
    public void Hold(Span<float> block)
    {
        var next = Allowed(block[..Math.Min(Stretch, block.Length)]);
        for (var at = 0; at < block.Length; at += Stretch)
        {
            var now = block.Slice(at, Math.Min(Stretch, block.Length - at));
            var own = next;
            next = at + Stretch < block.Length ? Allowed(block.Slice(at + Stretch, Math.Min(Stretch, block.Length - at - Stretch))) : 1;
            var (from, to) = (MathF.Min(level, own), MathF.Min(MathF.Min(own, next), level + (1 - level) * Rise));
            for (var i = 0; i < now.Length; i++) now[i] = Math.Clamp(now[i] * (from + (to - from) * i / now.Length), -1, 1);
            level = to;
        }
    }

    private static float Allowed(ReadOnlySpan<float> stretch)
    {
        var peak = 0f;
        foreach (var sample in stretch) peak = MathF.Max(peak, MathF.Abs(sample));
        return peak > Top ? Top / peak : 1;
    }
}
