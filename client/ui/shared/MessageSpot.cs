using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Where a message may stand for a moment and cover no tab, no button, no headline, no words that stand free, and no other message: as far up as there is room.</summary>
public sealed class MessageSpot(SceneObject parent, string name) : Widget(parent, name)
{
    private const float Highest = 132, Step = 24, Across = 64, Margin = 12;

    /// <summary>Two messages in one place are none: rather a button is covered.</summary>
    private const int OfMessage = 100;

    /// <summary>What is taller is a card or a whole scene: enough of it is left to see and to touch.</summary>
    private const float TallestButton = 240;

    private float top, high;

    /// <param name="size">Of the message, which hangs here in the middle.</param>
    /// <returns>How far below the upper edge of the screen it begins.</returns>
    public float Find(Vector2 size)
    {
        (top, high) = (FreeHeight(size), size.Y);
        Place = Place.Top(top);
        return top;
    }

    private float FreeHeight(Vector2 size)
    {
        MessageSpot[] others = [.. Game.All<MessageSpot>().Where(each => each != this && each.high > 0)];
        var units = Game.Service<Canvases>().Units;
        var covered = new int[Math.Max(1, (int)((units.Y - Highest) / Step))];
        Widget[] words = [.. Game.All<Label>().Where(static each => each is { Text.Length: > 0 } and ({ Style: Style.Title or Style.Hero or Style.Cheer } or { Outline: > 0 })), .. Game.All<Cheer>(), .. Game.All<TitlePlate>()];
        var (tall, best, least) = ((int)MathF.Ceiling((size.Y + 2 * Margin) / Step) + 1, 0, int.MaxValue);
        for (var line = 0; line < covered.Length && least > 0; line++)
        {
            var height = units.Y - Highest + Margin - line * Step;
            covered[line] = ButtonsAlong(height, (units.X - size.X) / 2, size.X) + words.Count(each => IsAt(each, height, units.X / 2, size.X))
                + others.Count(each => Highest + line * Step is var down && down > each.top - Step && down < each.top + each.high + Step) * OfMessage;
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
