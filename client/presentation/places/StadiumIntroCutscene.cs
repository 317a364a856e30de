using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>A slow flight over a ground before the match begins.</summary>
public sealed class StadiumIntroCutscene : Component
{
    private const float Height = 9, Away = 34, DegreesASecond = 5;

    private readonly List<SceneObject> stumps = [];
    private float angle = 205;

    public static SceneObject Over(StadiumName ground)
    {
        var flight = new SceneObject("Ground look") { Tag = "MainCamera" };
        flight.Add<Camera>(static camera => camera.FieldOfView = 42);
        flight.Add<StadiumIntroCutscene>(look => look.Reach = ground.IsIndoor() ? 0.5f : 1);
        return flight;
    }

    private float Reach { get; set; }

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
        Object.Position = new Vector3(sin * Away, Height, cos * Away) * Reach;
        Object.LookAt(new Vector3(0, 2.5f, 0));
    }
}
