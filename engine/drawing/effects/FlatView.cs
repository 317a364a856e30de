using System.Numerics;

namespace Quorvale.Engine;

/// <summary>Something without a model: a trail, sparks, a line, a text. It draws itself anew in each picture, from far to near.</summary>
public abstract class FlatView : Component
{
    internal float Distance { get; set; }

    protected internal abstract void Draw(FlatBatch batch);

    protected internal override void OnEnabled() => Game.Service<FlatViews>().All.Add(this);
    protected internal override void OnDisabled() => Game.Service<FlatViews>().All.Remove(this);
}

internal sealed class FlatViews
{
    public List<FlatView> All { get; } = [];

    public void Sort(Vector3 eye)
    {
        foreach (var view in All) view.Distance = Vector3.DistanceSquared(view.Position, eye);
        // They are few and their order hardly changes from one picture to the next.
        for (var i = 1; i < All.Count; i++)
            for (var j = i; j > 0 && All[j - 1].Distance < All[j].Distance; j--) (All[j], All[j - 1]) = (All[j - 1], All[j]);
    }
}
