namespace Quorvale;

/// <summary>How much time is left, in the two greatest units that say something.</summary>
public static class ClockText
{
    /// <summary>01D 02H, 02D, 03H 10M, 01M 05S, 05S; nothing at the end.</summary>
    public static string Padded(TimeSpan left)
    {
        var parts = new[] { (left.Days, 'D'), (left.Hours, 'H'), (left.Minutes, 'M'), (left.Seconds, 'S') };
        var first = Array.FindIndex(parts, static part => part.Item1 > 0);
        return first < 0 ? "" : string.Join(' ', parts.Skip(first).Take(2).Where(static part => part.Item1 > 0).Select(static part => $"{part.Item1:D2}{part.Item2}"));
    }

    /// <summary>2D 5H, 3H 0M, 7M 5S, 0M 45S; nothing at the end.</summary>
    public static string Short(TimeSpan left) => left.Days >= 1 ? $"{left.Days}D {left.Hours}H" : left.Hours >= 1 ? $"{left.Hours}H {left.Minutes}M" : left.TotalSeconds >= 1 ? $"{left.Minutes}M {left.Seconds}S" : "";
}
