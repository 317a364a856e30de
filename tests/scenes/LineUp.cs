/*
 * Arranges five legends before the stadium of the base scene and draws them with three cameras
 * told apart by layers. Layer 1 holds the surroundings, seen only by the place camera; its small
 * picture becomes the main camera's backdrop. The portrait camera sees only layer 0 and fills a
 * panel in the corner.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale.Scenes;

/// <summary>Legends stand close before a soft stadium, and one of them also in a picture of his own.</summary>
public sealed class LineUp : Cricketers
{
    public override void Build()
    {
        base.Build();
        Surroundings.Current = new Surroundings { SunFrom = new Vector3(0.75f, 1.15f, -0.8f) };
        // Layers are given out before the new legends exist, so this loop cannot touch them.
        // Figures with an Animator that already stand here then go to layer 2, which the main
        // camera draws but the portrait does not.
        foreach (var thing in Game.Current.ActiveScene.Roots) thing.Layer = 1;
        foreach (var view in Game.All<ModelView>()) view.Object.Layer = view.Animator != null ? 2 : 1;
        var line = new[] { (0, "Arjun"), (1, "Marcus"), (2, "Maya"), (3, "Finn"), (0, "Bat") };
        for (var i = 0; i < line.Length; i++)
        {
            var x = new[] { 0.95f, 0, -0.95f, -1.55f, 1.65f }[i];
            var legend = Cricketer(line[i].Item1, i == 4 ? Batter : i == 3 ? Fielder : Himself, x,
                i is 3 or 4 ? -4.1f : i == 1 ? -3 : -3.4f, 180, i == 4 ? "ReadyForShot" : "Idle");
            if (i is 0 or 4) Give(legend, "bat", Vector3.Zero);
        }
        (Camera.Position, Camera.Object.LocalEuler, Camera.FieldOfView) = (new Vector3(0, 1.25f, -7.6f), new Vector3(2, 0, 0), 34);

        // The place goes into a small picture, the legends before it.
        Camera.Layers = ~(1u << 1);
        // It copies the main camera's position, angle and field of view, so those must be set
        // first, or the backdrop would not line up with the legends.
        var place = new SceneObject("place camera") { Position = Camera.Position, LocalEuler = Camera.Object.LocalEuler }.Add<Camera>(camera =>
        {
            (camera.Target, camera.Layers, camera.FieldOfView) = (new RenderPicture(320, 180), 1 << 1, Camera.FieldOfView);
        });
        Camera.Backdrop = place.Target;
        // Standing at z -5.2 it looks straight at the legend at x 0, z -3, and its narrow view
        // leaves the neighbours' middles outside. The transparent background lets the panel show
        // through.
        var portrait = new SceneObject("portrait camera") { Position = new Vector3(0, 1.35f, -5.2f) }.Add<Camera>(camera =>
        {
            (camera.Clear, camera.Background) = (Clear.Colour, SkiaSharp.SKColors.Transparent);
            (camera.Layers, camera.FieldOfView) = (1, 26);
        });
        var canvas = new Canvas("canvas");
        var pad = new Panel(canvas) { Place = Place.BottomRight(48, 40, 340, 340) };
        new CameraView(pad, portrait) { Place = Place.Fill(20), Radius = 24 };
    }
}
