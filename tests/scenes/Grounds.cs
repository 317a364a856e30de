/*
 * Builds one stadium as the environment variables ask, with a camera and some cricketers in it.
 * All of it happens once, in Build: the place comes first, because its light, pitch, event art,
 * spectators and named spots are reached through it. The camera starts from six numbers, and the
 * place's own camera spot or a block of fans can then redirect it. Last, the scene either begins a
 * film or shows a speedometer.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale.Scenes;

/// <summary>
/// A place by itself. PLACE names it, NIGHT=1 turns on the lights, HOUR=1 lets the sun sink, PITCH=Spin changes the pitch, SEEN says
/// from where (x,y,z,pitch,yaw,view; fans: those in the stands, AROUND=200 at so many degrees), QUALITY how finely it is drawn, EVENT=TopScorer what is on.
/// SAVE=FILE.png keeps a strip of pictures.
/// </summary>
public sealed class Grounds : TestScene
{
    public override void Build()
    {
        // Indices 0 to 5 are read below, so fewer than six numbers throw and further ones are
        // ignored. "fans" starts from the default too, and keeps it if no block is found.
        var seen = (Setting("SEEN") is { } from && from != "fans" ? from : "0,3.4,-20,4,0,45").Split(',').Select(float.Parse).ToArray();
        if (Enum.TryParse<Quality>(Setting("QUALITY"), out var quality)) Renderer.Instance.Quality = quality;
        var place = EnvironmentManager.Build(Setting("PLACE") ?? "Outdoor_Jamaica").Get<EnvironmentManager>()!;
        place.IsNight = Setting("NIGHT") == "1";
        if (Setting("HOUR") is { } hour) place.Hour = float.Parse(hour);
        if (Enum.TryParse<PitchType>(Setting("PITCH"), out var pitch)) place.Pitch = pitch;
        if (Setting("EVENT") is { } on) place.LoadEventStadiumArtData(on);
        if (Setting("CHEER") is { } side) place.Spectators.Cheer(int.Parse(side), Vector3.UnitZ, 1000);
        var camera = new SceneObject("camera")
        {
            Position = new Vector3(seen[0], seen[1], seen[2]), LocalEuler = new Vector3(seen[3], seen[4], 0), Tag = "MainCamera",
        }
            .Add<Camera>(camera => camera.FieldOfView = seen[5]);
        if (place.Object.FindBelow("camera") is not null) place.Aim(camera, "camera");
        if (Setting("SEEN") == "fans" && Game.First<CloseFans>()!.BlockOf(1, Angles.Ahead(float.Parse(Setting("AROUND") ?? "0")) * 60) is { } block)
        {
            // The offset turns with the block: at yaw 0 it is (1.5, 0.6, 6.5), at yaw 90 it
            // becomes (6.5, 0.6, -1.5).
            camera.Object.Position = block.Place
                + Vector3.Transform(new Vector3(1.5f, 0.6f, 6.5f), Quaternion.CreateFromAxisAngle(Vector3.UnitY, float.DegreesToRadians(block.Yaw)));
            camera.Object.LookAt(block.Place + Vector3.UnitY * 0.9f);
            camera.FieldOfView = 36;
        }
        var who = 0;
        // Spots this place lacks are skipped without using up a number, so those who do appear
        // count from 0 without gaps.
        foreach (var (spot, state) in Occupied)
            if (place.Object.FindBelow(spot) is { } where)
                Cricketers.Cricketer(who++, state == "HomeLobby_Batting" ? Cricketers.Batter : Cricketers.Fielder, 0, 0, 0, state,
                    spot == "theirs").Object.Parent!.SetParent(where);
        if (Setting("SAVE") is { Length: > 0 } file) Game.Service<Film>().Begin(file);
        else new SceneObject("speed").Add<Speedometer>();
    }

    /// <summary>
    /// Pairs a spot's name in the place with the state its cricketer is given; only
    /// HomeLobby_Batting makes him a batter.
    /// </summary>
    private static readonly (string, string)[] Occupied =
    [
        ("eBatting", "HomeLobby_Batting"), ("eBowling", "HomeLobby_Bowling"), ("eFoldHand", "HomeLobby_FoldHands"), ("eHandsOnHip", "HomeLobby_HandsOnHip"),
        ("eOnTreadMill", "HomeLobby_OnTreadMill"), ("ePlayingGame", "HomeLobby_PlayingGame"), ("ePushUps", "HomeLobby_PushUps"),
        ("mine", "HomeLobby_FoldHands"), ("theirs", "HomeLobby_HandsOnHip"), ("character", "HomeLobby_HandsOnHip"),
    ];

    private static string? Setting(string name) => Environment.GetEnvironmentVariable(name);
}
