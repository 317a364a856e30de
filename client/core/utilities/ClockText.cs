namespace Quorvale;

/// <summary>How much time is left, in the two greatest units that say something.</summary>
public static class ClockText
{
    /// <summary>For a text that is painted: units are smaller than their numbers, or 59S would be read as 595.</summary>
    public static string WithSmallUnits(string text) => Units.Replace(text, "$1<size=72%>$2</size>");

    private static readonly System.Text.RegularExpressions.Regex Units = new(@"(\d)([DHMSdhms])\b");

    /// <summary>01D 02H, 02D, 03H 10M, 01M 05S, 05S; nothing at the end. Without units 01:02, 02, 03:10.</summary>
    public static string Padded(TimeSpan left, bool hasUnits = true)
    {
        (int Number, string Unit)[] parts = [(left.Days, "D"), (left.Hours, "H"), (left.Minutes, "M"), (left.Seconds, "S")];
        var shown = parts.SkipWhile(static part => part.Number <= 0).Take(2).Where(static part => part.Number > 0);
        return string.Join(hasUnits ? " " : ":", shown.Select(part => $"{part.Number:00}{(hasUnits ? part.Unit : "")}"));
    }

    /// <summary>2d:5h:0m:9s, 26h:0m:9s, 0h:12m:5s; the last day has more than 24 hours. 00h:00m:00s at the end.</summary>
    public static string Whole(TimeSpan left) => left.TotalSeconds < 1 ? "00h:00m:00s"
        : $"{(left.Days > 1 ? $"{left.Days}d:{left.Hours}" : $"{(int)left.TotalHours}")}h:{left.Minutes}m:{left.Seconds}s";

    /// <summary>03H 05M 09S, up to the last second of a day.</summary>
    public static string OfDay(TimeSpan left) => $"{(int)left.TotalHours:00}H {left.Minutes:00}M {left.Seconds:00}S";

    /// <summary>03:05:09, where there is no room for more.</summary>
    public static string Digits(TimeSpan left) => $"{(int)left.TotalHours:00}:{left.Minutes:00}:{left.Seconds:00}";

    /// <summary>2D 5H, 3H 0M, 7M 5S, 0M 45S; nothing at the end.</summary>
    public static string Short(TimeSpan left) => left.Days >= 1 ? $"{left.Days}D {left.Hours}H"
        : left.Hours >= 1 ? $"{left.Hours}H {left.Minutes}M"
        : left.TotalSeconds >= 1 ? $"{left.Minutes}M {left.Seconds}S"
        : "";
}
