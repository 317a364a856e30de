using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>A slow flight over a ground before the match begins.</summary>
public sealed class StadiumIntroCutscene : Component
{
    private const float Height = 9, Away = 34, DegreesASecond = 5;

    private float angle = 205;

    public static SceneObject Over(StadiumName ground)
    {
        var flight = new SceneObject("Ground look") { Tag = "MainCamera" };
        flight.Add<Camera>(static camera => camera.FieldOfView = 42);
        flight.Add<StadiumIntroCutscene>(look => look.Reach = ground.IsIndoor() ? 0.5f : 1);
        return flight;
    }

    private float Reach { get; set; }

    protected override void OnUpdate()
    {
        angle += Time.RealDelta * DegreesASecond;
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(angle));
        Object.Position = new Vector3(sin * Away, Height, cos * Away) * Reach;
        Object.LookAt(new Vector3(0, 2.5f, 0));
    }
}
