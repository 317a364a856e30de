using System.Numerics;
using Quorvale.Engine;

namespace Quorvale.Scenes;

/// <summary>A place by itself. PLACE names it, NIGHT=1 turns on the lights, SEEN says from where (x,y,z,pitch,yaw,view), QUALITY how finely it is drawn.</summary>
public sealed class Grounds : TestScene
{
    public override void Build()
    {
        var seen = (Setting("SEEN") ?? "0,3.4,-20,4,0,45").Split(',').Select(float.Parse).ToArray();
        if (Enum.TryParse<Quality>(Setting("QUALITY"), out var quality)) Renderer.Instance.Quality = quality;
        PlaceView.Build(Setting("PLACE") ?? "Outdoor_Jamaica").Get<PlaceView>()!.IsNight = Setting("NIGHT") == "1";
        new SceneObject("camera") { Position = new Vector3(seen[0], seen[1], seen[2]), LocalEuler = new Vector3(seen[3], seen[4], 0), Tag = "MainCamera" }
            .Add<Camera>(camera => camera.FieldOfView = seen[5]);
        new SceneObject("speed").Add<Speedometer>();
    }

    private static string? Setting(string name) => Environment.GetEnvironmentVariable(name);
}
