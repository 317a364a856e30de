using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// Shows the 3D sets of menus and matches (lobby, matchmaking, stadiums ...) by the names of their templates: one of each, hidden or
/// shown. The music is told when a set comes or goes.
/// </summary>
public sealed class SceneManagement : Singleton<SceneManagement>
{
    private readonly List<(string Name, SceneObject Set)> sets = [];

    protected override void OnCreated()
    {
        base.OnCreated();
        EnvironmentManager.AddTemplates();
    }

    /// <summary>Hears the names of sets that come and go.</summary>
    public event Action<string>? SetLoaded, SetUnloaded;

    /// <summary>Shows the set, built anew or as it was hidden. Exactly one callback runs before this returns.</summary>
    public void LoadScene(string sceneName, Action? onSuccess = null, Action? onFailure = null)
    {
        if (Find(sceneName) is { } known)
        {
            known.SetActive(true);
            onSuccess?.Invoke();
            return;
        }
        LoadSceneHandle(sceneName, onSuccess, onFailure);
    }

    /// <summary>One more of it, also where one is there already.</summary>
    public SceneObject? LoadSceneHandle(string sceneName, Action? onSuccess = null, Action? onFailure = null)
    {
        if (Templates.Make(sceneName, Object) is not { } made)
        {
            onFailure?.Invoke();
            return null;
        }
        sets.Add((sceneName, made));
        SetLoaded?.Invoke(sceneName);
        onSuccess?.Invoke();
        return made;
    }

    /// <summary>Hides the set, or takes it away. An unknown name is no fault.</summary>
    public void UnloadScene(string sceneName, bool shouldPreserve = false)
    {
        if (Find(sceneName) is not { } set) return;
        if (shouldPreserve) { set.SetActive(false); return; }
        // Where there are two of it, the other one stays.
        sets.RemoveAll(each => each.Set == null || each.Set == set);
        set.Destroy();
        SetUnloaded?.Invoke(sceneName);
    }

    /// <summary>The set of that name, shown or hidden.</summary>
    public SceneObject? Find(string sceneName) => sets.Find(each => each.Name == sceneName && each.Set != null).Set.OrNull();
}
