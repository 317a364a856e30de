using System.Numerics;
using Quorvale.Engine;

namespace Quorvale.Scenes;

/// <summary>
/// Those in the stands and the substitutes side by side, as no match shows them: from right before them. JOY=0.5 says how glad they are, FIRST=7 begins
/// with the seventh, SAVE=FILE.png keeps a strip of pictures.
/// </summary>
public sealed class Onlookers : TestScene
{
    private const int Kinds = 22, InRow = 6;

    public override void Build()
    {
        if (Enum.TryParse<Quality>(Environment.GetEnvironmentVariable("QUALITY"), out var quality)) Renderer.Instance.Quality = quality;
        Ground(StadiumName.Outdoor_Jamaica);
        var people = new SceneObject("Onlookers").Add<People>();
        var first = int.Parse(Environment.GetEnvironmentVariable("FIRST") ?? "1");
        for (var kind = first; kind <= Math.Min(Kinds, first + 2 * InRow - 1); kind++)
        {
            var (column, row) = ((kind - first) % InRow, (kind - first) / InRow);
            people.All.Add(new Fan(kind, people.Object)
            {
                At = new Vector3(column * 1.1f - 2.75f, row * 1.9f, 0), Yaw = column * -4 + 190, Temper = kind * 0.29f % 1, Joy = people.Joy,
            });
        }
        new SceneObject("camera") { Position = new Vector3(0, 2, -6.6f), Tag = "MainCamera" }.Add<Camera>(static camera => camera.FieldOfView = 33);
        if (Environment.GetEnvironmentVariable("SAVE") is { Length: > 0 } file) Game.Service<Film>().Begin(file);
    }

    private sealed class People : Component
    {
        public List<Fan> All { get; } = [];
        public float Joy { get; } = float.Parse(Environment.GetEnvironmentVariable("JOY") ?? "1");

        protected override void OnUpdate()
        {
            foreach (var each in All) each.Move((float)Time.Now, Joy);
        }
    }
}
