using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The umpires' drone on a free day: it hovers over the training ground and looks on.</summary>
public sealed class LobbyDrone : Component
{
    private const int Rotors = 4;
    private const float TurnsASecond = 2.6f;

    private readonly SceneObject[] rotors = new SceneObject[Rotors];

    protected override void OnCreated()
    {
        var model = Assets.Get<Model>("drone") ?? Model.Nothing;
        // Its sign stays at home.
        Object.Add<ModelView>(view => view.Model = model).Show("Body");
        for (var i = 0; i < Rotors; i++)
        {
            var name = $"Rotor{i + 1}";
            var hub = MiddleOf(model, name);
            rotors[i] = new SceneObject(name, Object) { LocalPosition = hub };
            new SceneObject("blades", rotors[i]) { LocalPosition = -hub }.Add<ModelView>(view => view.Model = model).Show(name);
        }
    }

    protected override void OnUpdate()
    {
        var time = (float)Time.RealNow;
        Object.LocalPosition = new Vector3(0.35f * MathF.Sin(time * 0.5f), 0.12f * MathF.Sin(time * 1.3f), 0.2f * MathF.Cos(time * 0.4f));
        Object.LocalEuler = new Vector3(4 * MathF.Sin(time * 0.9f), 18 * MathF.Sin(time * 0.35f), -6 * MathF.Cos(time * 0.5f));
        for (var i = 0; i < Rotors; i++) rotors[i].LocalEuler = new Vector3(0, time % 60 * TurnsASecond * 360 * (i % 2 == 0 ? 1 : -1) + i * 40, 0);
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
