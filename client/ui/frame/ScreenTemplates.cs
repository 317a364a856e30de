using System.Collections.Frozen;
using System.Reflection;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// Builds a screen for an id. A screen class is found by its name, or by what it <see cref="OpensAsAttribute"/>; nothing needs to be entered anywhere.
/// </summary>
public sealed class ScreenTemplates
{
    private static readonly FrozenDictionary<string, Type> Screens = typeof(ScreenTemplates).Assembly.GetTypes()
        .Where(static type => !type.IsAbstract && !type.IsGenericType && type.IsSubclassOf(typeof(Component))
            && type.IsAssignableTo(typeof(IUIScreenController)))
        .ToFrozenDictionary(static type => type.GetCustomAttribute<OpensAsAttribute>()?.Id ?? type.Name);

    private readonly Dictionary<string, Action<Widget>> factories = [];

    /// <summary>Whether somebody builds this id.</summary>
    public bool Knows(string screenId) => factories.ContainsKey(screenId) || Screens.ContainsKey(screenId);

    /// <summary>For ids whose class has another name, and for tests.</summary>
    public void Register<T>(string screenId) where T : Component, IUIScreenController, new() => factories[screenId] = static root => root.Add<T>();

    /// <summary>The root of a new screen, built and active; null, with an error, when nobody builds this id.</summary>
    public Widget? Create(string screenId)
    {
        if (!factories.TryGetValue(screenId, out var build) && Screens.TryGetValue(screenId, out var type))
        {
            var add = typeof(SceneObject).GetMethod(nameof(SceneObject.Add))!.MakeGenericMethod(type);
            factories[screenId] = build = root => add.Invoke(root, [null]);
        }
        if (build is null)
        {
            Log.Error($"No screen class is named {screenId}.");
            return null;
        }
        var root = new Widget(null, screenId) { Place = Place.Fill() };
        root.Size = Game.Service<Canvases>().Units;
        build(root);
        root.Place = Place.Fill();
        return root;
    }
}
