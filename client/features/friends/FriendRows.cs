/*
 * Lays out cards in as many equal columns as fit and gives other children a full line; Measure and
 * Arrange both walk Places, so height and positions follow one rule.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Friends stand beside each other as far as there is room for their faces; a match takes a line of its own.</summary>
public sealed class FriendRows(SceneObject parent) : Column(parent)
{
    private const float Least = 530;

    /// <summary>
    /// Also true of an empty list.
    /// </summary>
    public bool IsOneLine => Places(Width - Padding.Sum.X).All(static each => each.At.Y == 0);

    protected override Vector2 Measure(float width)
    {
        var room = MathF.Max(width - Padding.Sum.X, Least);
        var end = 0f;
        foreach (var (child, at) in Places(room)) end = MathF.Max(end, at.Y + child.DesiredSize.Y);
        return new Vector2(room, end) + Padding.Sum;
    }

    protected override void Arrange()
    {
        var room = Width - Padding.Sum.X;
        foreach (var (child, at) in Places(room))
        {
            var wide = WideOf(child, room);
            Put(child, Padding.Left + at.X, Padding.Top + at.Y, wide, child.DesiredSize.Y);
        }
        AnchorTheRest();
    }

    private float WideOf(Widget child, float room) => child is FriendDetail ? (room + Gap) / AcrossOf(room) - Gap : room;
    /// <summary>
    /// With a gap of 16, a room of 1100 gives 1116 / 546, so 2 columns, each 1116 / 2 - 16 = 542
    /// wide. Below 1076 there is one.
    /// </summary>
    private int AcrossOf(float room) => Math.Max(1, (int)((room + Gap) / (Least + Gap)));

    private IEnumerable<(Widget Child, Vector2 At)> Places(float room)
    {
        var (x, y, high) = (0f, 0f, 0f);
        foreach (var child in LaidOut())
        {
            var wide = WideOf(child, room);
            // The first in a line never wraps, however wide; the extra 1 absorbs rounding.
            if (x > 0 && x + wide > room + 1) (x, y, high) = (0, y + high + Gap, 0);
            yield return (child, new(x, y));
            (x, high) = (x + wide + Gap, MathF.Max(high, child.DesiredSize.Y));
        }
    }
}
