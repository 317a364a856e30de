using Quorvale.Engine;

namespace Quorvale;

/// <summary>The game's templates by name: what elsewhere would be a file full of objects is a function that builds them.</summary>
public sealed class Templates
{
    private readonly Dictionary<string, Template> known = [];

    private static Dictionary<string, Template> Known => Game.Service<Templates>().known;

    public static void Add(string key, Template template) => Known[key] = template;

    public static bool Exists(string key) => Known.ContainsKey(key);

    /// <summary>Nothing, with a warning, when nobody has added such a template or when it fails.</summary>
    public static SceneObject? Make(string key, SceneObject? parent = null)
    {
        if (!Known.TryGetValue(key, out var template))
        {
            Log.Warn($"There is no template \"{key}\".");
            return null;
        }
        try { return template(parent); }
        catch (Exception error)
        {
            Log.Error($"The template {key}", error);
            return null;
        }
    }
}
