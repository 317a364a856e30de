using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>A slow flight over a ground before the match begins.</summary>
public sealed class StadiumIntroCutscene : Component
{
    private const float DegreesASecond = 5;

    /// <summary>How far it keeps from the middle: sideways, upwards and along the pitch. In a hall it flies before the boards.</summary>
    private static readonly Vector3 Outdoors = new(34, 9, 34), Indoors = new(18, 7.4f, 23);

    private readonly List<SceneObject> stumps = [];
    private float angle = 205;
    private Vector3 reach = Outdoors;

    public static SceneObject Over(StadiumName ground)
    {
        var flight = new SceneObject("Ground look") { Tag = "MainCamera" };
        flight.Add<Camera>(camera => camera.FieldOfView = ground.IsIndoor() ? 50 : 42);
        flight.Add<StadiumIntroCutscene>(look => look.reach = ground.IsIndoor() ? Indoors : Outdoors);
        return flight;
    }

    /// <summary>Those that can fall come with the match.</summary>
    protected override void OnCreated()
    {
        foreach (var z in new[] { -Stumps.Away, Stumps.Away })
        {
            stumps.Add(new SceneObject("Stumps of the day") { Position = new Vector3(0, 0, z), LocalScale = new Vector3(Character.Size) });
            stumps[^1].Add<ModelView>(static view => view.Model = Assets.Get<Model>("stumps"));
        }
        // It may be drawn before its first step: not out of the grass.
        Fly();
    }

    protected override void OnDestroyed()
    {
        foreach (var one in stumps) one.Destroy();
    }

    protected override void OnUpdate()
    {
        angle += Time.RealDelta * DegreesASecond;
        Fly();
    }

    private void Fly()
    {
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(angle));
        Object.Position = reach * new Vector3(sin, 1, cos);
        Object.LookAt(new Vector3(0, 2.5f, 0));
    }
}
