using System.Numerics;
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>
/// Finds what lies over something else on the screen, or beyond its edge, and words for which there is no room. What moves may do so for a moment.
/// </summary>
public sealed class ScreenWatch
{
    private const float BeyondEdge = 6, LargestCard = 960;

    private readonly Dictionary<Widget, (Vector2 Min, Vector2 Max)> before = [];
    private readonly List<(Widget Widget, Vector2 Min, Vector2 Max)> still = [];
    private readonly Dictionary<(Type, string, Vector2), string> cutWords = [];

    /// <summary>Also finds plates without words, and what only just touches.</summary>
    public bool IsStrict { get; init; }

    private float Noticed => IsStrict ? 0.06f : 0.12f;

    /// <summary>What was found, and how often.</summary>
    public SortedDictionary<string, int> Found { get; } = [];

    public void Look(params ReadOnlySpan<Widget> parts)
    {
        still.Clear();
        foreach (var part in parts) Gather(part, part.Opacity);
        var units = Game.Service<Canvases>().Units;
        for (var i = 0; i < still.Count; i++)
        {
            var (one, min, max) = still[i];
            if (one is PaintedWidget painted && CutWordsOf(painted, max - min) is { Length: > 0 } cut) Note($"{NameOf(one)} says only \"{cut}\"");
            // What has left altogether waits out there for its next entrance.
            if (max.X < 0 || max.Y < 0 || min.X > units.X || min.Y > units.Y) continue;
            if (min.X < -BeyondEdge || min.Y < -BeyondEdge || max.X > units.X + BeyondEdge || max.Y > units.Y + BeyondEdge) Note($"{NameOf(one)} is cut off");
            for (var j = i + 1; j < still.Count; j++)
            {
                var (other, low, high) = still[j];
                var shared = Vector2.Min(max, high) - Vector2.Max(min, low);
                if (shared.X <= 0 || shared.Y <= 0 || AreOne(one, other)) continue;
                var (first, second) = (max - min, high - low);
                // What lies wholly on something larger belongs there: a key on a row, a mark on a map.
                if (Vector2.Distance(shared, Vector2.Min(first, second)) < 1 && MathF.Max(first.X * first.Y, second.X * second.Y) > 2 * shared.X * shared.Y)
                    continue;
                if (shared.X * shared.Y > Noticed * MathF.Min(first.X * first.Y, second.X * second.Y)) Note($"{NameOf(one)} and {NameOf(other)}");
            }
        }
    }

    private string CutWordsOf(PaintedWidget widget, Vector2 size)
    {
        var look = (widget.GetType(), widget.Caption, size);
        if (!cutWords.TryGetValue(look, out var cut)) cutWords.Add(look, cut = widget.FindCutWords());
        return cut;
    }

    private void Note(string what) => Found[what] = Found.GetValueOrDefault(what) + 1;

    private static string NameOf(Widget widget) =>
        widget.Name.Length > 0 && widget.Name != widget.GetType().Name || widget.Caption.Length == 0 ? widget.Name : widget.Caption;

    /// <summary>What a list shows only in part is seen whole when one scrolls.</summary>
    private static bool IsWithin((Vector2 Min, Vector2 Max) box, Widget? list) => list == null
        || (list.ToCanvas(list.Box.Min), list.ToCanvas(list.Box.Max)) is var (low, high)
        && box.Min.X >= low.X && box.Min.Y >= low.Y && box.Max.X <= high.X && box.Max.Y <= high.Y;

    private void Gather(SceneObject at, float opacity, Widget? list = null)
    {
        if (at is Widget { Clips: true } clips) list = clips;
        foreach (var child in at.Children)
        {
            if (child is not Widget { IsActive: true } widget || widget.Opacity * opacity < 0.5f || widget.Scale < 0.5f) continue;
            if (widget is Pressable or Joystick || IsStrict && widget is Panel || widget.Caption.Length > 0)
            {
                var (one, two) = (widget.ToCanvas(widget.Box.Min), widget.ToCanvas(widget.Box.Max));
                var box = (Vector2.Min(one, two), Vector2.Max(one, two));
                if (before.TryGetValue(widget, out var then) && then == box && IsWithin(box, list)) still.Add((widget, box.Item1, box.Item2));
                before[widget] = box;
            }
            Gather(widget, widget.Opacity * opacity, list);
        }
    }

    /// <summary>Parts of one thing may lie on each other.</summary>
    private static bool AreOne(SceneObject one, SceneObject other)
    {
        for (SceneObject? each = one; each != null; each = each.Parent) if (ReferenceEquals(each, other)) return true;
        for (SceneObject? each = other; each != null; each = each.Parent) if (ReferenceEquals(each, one)) return true;
        for (var card = one.Parent; card != null; card = card.Parent)
            if (card is ScoreBoard or PaintedWidget { Width: < LargestCard, Height: < LargestCard })
                for (var each = other.Parent; each != null; each = each.Parent)
                    if (ReferenceEquals(each, card)) return true;
        return false;
    }
}
