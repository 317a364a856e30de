namespace Quorvale.Engine;

/// <summary>The children that take part in a layout, in their order. Texts change all the time in a match, so it takes no memory.</summary>
public struct LaidOutWidgets(IReadOnlyList<SceneObject> children)
{
    private int next;

    public Widget Current { get; private set; } = null!;

    public readonly LaidOutWidgets GetEnumerator() => new(children);

    public bool MoveNext()
    {
        while (next < children.Count)
            if (children[next++] is Widget { ActiveSelf: true } widget)
            {
                Current = widget;
                return true;
            }
        return false;
    }

    public readonly int Count()
    {
        var count = 0;
        foreach (var _ in this) count++;
        return count;
    }
}
