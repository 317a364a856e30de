using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// Ball boys, photographers, stewards and whoever else has work beside the rope. Only those whom a lens
/// brings near are drawn with all that they have.
/// </summary>
public sealed class Bystanders : Component
{
    /// <summary>Metres of half a picture's height, at somebody's place, up to which one sees his face.</summary>
    private const float Near = 11;

    private readonly List<Person> people = [];

    public BystanderEntry[] Who { get; set; } = [];

    /// <summary>How much larger than its model the ground is.</summary>
    public float Stretch { get; set; } = 1;

    private sealed record Person(BystanderEntry Kind, ModelView View)
    {
        public bool IsNear { get; set; }
    }

    protected override void OnStarted()
    {
        foreach (var kind in Who)
            foreach (var degrees in kind.Degrees)
            {
                var (sin, cos) = MathF.SinCos(float.DegreesToRadians(degrees));
                var at = new SceneObject(kind.Who, Object)
                {
                    LocalPosition = new Vector3(sin, 0, cos) * (kind.Away * Stretch), LocalEuler = new Vector3(0, degrees + 180 + kind.Turn, 0),
                };
                people.Add(new Person(kind, at.Add<ModelView>(view =>
                {
                    (view.Model, view.CastsShadow) = (Assets.Get<Model>("bystanders"), false);
                    view.Show(kind.Far);
                })));
            }
    }

    protected override void OnUpdate()
    {
        if (Camera.Main is not { } camera) return;
        var (eye, rise) = (camera.Position, camera.Rise);
        foreach (var person in people)
        {
            // Whoever stands at the border doesn't change to and fro.
            var half = Vector3.Distance(eye, person.View.Object.Position) * rise;
            if (person.IsNear ? half < Near * 1.1f : half > Near) continue;
            person.IsNear = !person.IsNear;
            person.View.Show(person.IsNear ? person.Kind.Who : person.Kind.Far);
            person.View.CastsShadow = person.IsNear;
        }
    }
}
