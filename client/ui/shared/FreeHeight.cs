using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Where a message may stand for a moment and cover no tab, no button and no headline: as far up as there is room.</summary>
public static class FreeHeight
{
    private const float Highest = 132, Step = 24, Across = 64, Margin = 12;

    /// <summary>What is taller is a card or a whole scene: enough of it is left to see and to touch.</summary>
    private const float TallestButton = 240;

    /// <param name="size">Of the message, which stands in the middle.</param>
    /// <returns>How far below the upper edge of the screen it begins.</returns>
    public static float For(Vector2 size)
    {
        var units = Game.Service<Canvases>().Units;
        var covered = new int[Math.Max(1, (int)((units.Y - Highest) / Step))];
        Widget[] headlines = [.. Game.All<Label>().Where(static each => each is { Style: Style.Title or Style.Hero or Style.Cheer, Text.Length: > 0 }), .. Game.All<Cheer>()];
        var (tall, best, least) = ((int)MathF.Ceiling((size.Y + 2 * Margin) / Step) + 1, 0, int.MaxValue);
        for (var line = 0; line < covered.Length && least > 0; line++)
        {
            var height = units.Y - Highest + Margin - line * Step;
            covered[line] = ButtonsAlong(height, (units.X - size.X) / 2, size.X) + headlines.Count(each => IsAt(each, height, units.X / 2, size.X));
            var first = line + 1 - tall;
            if (first >= 0 && Sum(covered.AsSpan(first, tall)) is var sum && sum < least) (best, least) = (first, sum);
        }
        return Highest + best * Step;
    }

    private static int Sum(ReadOnlySpan<int> numbers)
    {
        var sum = 0;
        foreach (var number in numbers) sum += number;
        return sum;
    }

    private static bool IsAt(Widget words, float height, float middle, float width) =>
        MathF.Abs(words.Middle.Y - height) < (words.Height + Step) / 2 && MathF.Abs(words.Middle.X - middle) < (words.Width + width) / 2;

    private static int ButtonsAlong(float height, float left, float width)
    {
        var (found, steps) = (0, Math.Max(1, (int)MathF.Ceiling(width / Across)));
        for (var i = 0; i <= steps; i++)
            if (Game.Service<Canvases>().WidgetAt(new Vector2(left + width * i / steps, height)) is { IsClickable: true } widget && widget.Height <= TallestButton) found++;
        return found;
    }
}
