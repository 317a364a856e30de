using Quorvale.Engine;

namespace Quorvale;

/// <summary>Makes an object of its kind below a parent.</summary>
public delegate SceneObject Template(SceneObject? parent);

/// <summary>Keeps objects that are out of use, each kind by its template, and hands them out again, oldest first.</summary>
public sealed class ObjectPool
{
    private readonly Dictionary<Template, Queue<SceneObject>> poolDictionary = [];

    public static ObjectPool Instance => Game.Service<ObjectPool>();

    public SceneObject GetObject(Template template)
    {
        while (poolDictionary.TryGetValue(template, out var queue) && queue.TryDequeue(out var known))
        {
            if (known == null) continue;
            known.SetActive(true);
            return known;
        }
        return template(null);
    }

    public void ReturnObject(SceneObject thing, Template template)
    {
        if (!poolDictionary.TryGetValue(template, out var queue)) poolDictionary.Add(template, queue = new Queue<SceneObject>());
        queue.Enqueue(thing);
        thing.SetActive(false);
    }

    /// <summary>Destroys what rests here. Objects in use go on.</summary>
    public void CleanAll()
    {
        foreach (var queue in poolDictionary.Values)
            foreach (var thing in queue) thing.Destroy();
        poolDictionary.Clear();
    }
}
