using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// A service that is a component: found in the scene or made on first use, and kept when scenes change.
/// Write <c>class GearLoader : Singleton&lt;GearLoader&gt;</c> and call <c>GearLoader.Instance</c>.
/// </summary>
public abstract class Singleton<T> : Component where T : Singleton<T>, new()
{
    /// <summary>Nothing away from the game's thread, and nothing new once the game is quitting.</summary>
    public static T Instance
    {
        get
        {
            if (!Game.OnMainThread) return null!;
            var place = Game.Service<Place>();
            return place.Taken != null ? place.Taken : Find(place);
        }
    }

    public static bool HasInstance => Game.OnMainThread && Game.Service<Place>().Taken != null;

    /// <summary>Whoever comes second destroys itself.</summary>
    protected override void OnCreated()
    {
        var place = Game.Service<Place>();
        if (place.Taken != null && place.Taken != this) { Object.Destroy(); return; }
        place.Taken = (T)this;
        Object.Persist();
    }

    private static T Find(Place place)
    {
        foreach (var found in Game.All<T>())
        {
            if (place.Taken == null) place.Taken = found;
            else if (place.Taken != found)
            {
                Log.Error($"There is more than one {typeof(T).Name} in the scene.");
                break;
            }
        }
        if (place.Taken == null && !Game.Current.IsQuitting) place.Taken = new SceneObject(typeof(T).Name).Add<T>();
        return place.Taken!;
    }

    private sealed class Place { public T? Taken; }
}

/// <summary>A service that comes with its scene: absent until the scene has made it, and never made on demand.</summary>
public abstract class GenericSingleton<T> : Component where T : GenericSingleton<T>
{
    public static T? Instance
    {
        get => Game.Service<Place>().Taken.OrNull();
        set => Game.Service<Place>().Taken = value;
    }

    protected override void OnCreated()
    {
        if (Instance is { } other && other != this) { Object.Destroy(); return; }
        Instance = (T)this;
        Object.Persist();
    }

    private sealed class Place { public T? Taken; }
}
