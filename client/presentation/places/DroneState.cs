using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The umpires' drone as a thing: a body with four rotors that turn, and a sign below it for those who want to read one.</summary>
public sealed class DroneState : Component
{
    private const int Rotors = 4;
    private const float TurnsASecond = 2.6f;

    private readonly SceneObject[] rotors = new SceneObject[Rotors];

    /// <summary>Hangs below it and looks the way it does; without one the drone carries nothing.</summary>
    public Board? Sign { get; private set; }

    public bool HasSign { get; set; }

    /// <summary>Whoever hangs above the picture would leave a dark spot in it that nobody can name.</summary>
    public bool CastsShadow { get; set; } = true;

    protected override void OnCreated()
    {
        var model = Assets.Get<Model>("drone") ?? Model.Nothing;
        Object.Add<ModelView>(view => (view.Model, view.CastsShadow) = (model, CastsShadow)).Show(HasSign ? ["Body", "Sign"] : ["Body"]);
        for (var i = 0; i < Rotors; i++)
        {
            var name = $"Rotor{i + 1}";
            var hub = MiddleOf(model, name);
            rotors[i] = new SceneObject(name, Object) { LocalPosition = hub };
            new SceneObject("blades", rotors[i]) { LocalPosition = -hub }
                .Add<ModelView>(view => (view.Model, view.CastsShadow) = (model, CastsShadow)).Show(name);
        }
        if (!HasSign) return;
        Sign = new SceneObject("sign", Object) { LocalPosition = new Vector3(0, -0.36f, 0.04f), LocalEuler = new Vector3(0, 180, 0) }
            .Add<Board>(static board => (board.Size, board.UnitsPerMetre) = (new Vector2(0.5f, 0.2f), 700));
    }

    protected override void OnUpdate()
    {
        var time = (float)(Time.RealNow % 60);
        for (var i = 0; i < Rotors; i++) rotors[i].LocalEuler = new Vector3(0, time * TurnsASecond * 360 * (i % 2 == 0 ? 1 : -1) + i * 40, 0);
    }

    private static Vector3 MiddleOf(Model model, string name)
    {
        var (low, high) = (new Vector3(float.MaxValue), new Vector3(float.MinValue));
        foreach (var part in model.Parts.Where(part => part.Name == name))
            foreach (var point in part.Surfaces.SelectMany(static surface => surface.Points))
            {
                var at = Vector3.Transform(point, part.Place);
                (low, high) = (Vector3.Min(low, at), Vector3.Max(high, at));
            }
        return low.X > high.X ? Vector3.Zero : (low + high) / 2;
    }
}
