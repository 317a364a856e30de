using System.Globalization;

namespace Quorvale;

public static class FileSizeFormatter
{
    private static readonly string[] Suffixes = ["B", "KB", "MB", "GB", "TB", "PB"];

    /// <summary>One decimal and the unit, without a blank. The next unit begins above half of 1024: 513 bytes are 0.5KB.</summary>
    public static string FormatSize(long bytes)
    {
        decimal size = bytes;
        var unit = 0;
        while (unit < Suffixes.Length - 1 && Math.Round(size / 1024) >= 1)
        {
            size /= 1024;
            unit++;
        }
        return string.Create(CultureInfo.InvariantCulture, $"{size:n1}{Suffixes[unit]}");
    }
}
