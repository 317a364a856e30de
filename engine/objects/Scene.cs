namespace Quorvale.Engine;

/// <summary>A set of objects that come and go together. New objects belong to the game's active scene.</summary>
public sealed class Scene
{
    public Scene(string name)
    {
        Name = name;
        Game.Current.Scenes.Add(this);
    }

    public string Name { get; }
    public List<SceneObject> Roots { get; } = [];

    public static Scene? Find(string name) => Game.Current.Scenes.Find(scene => scene.Name == name);

    public void Unload()
    {
        while (Roots.Count > 0) Roots[^1].Destroy();
        Game.Current.Scenes.Remove(this);
    }
}
