/*
 * Fills an outdoor ground with 1,500 separate objects in a grid, one model to a row, and adds a
 * camera and a speedometer. Build makes them all at once; from then on each Hop moves only the
 * object it sits on.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale.Scenes;

/// <summary>A net session's worth of balls, stumps and trophies on the grass. Each is an object of its own; the renderer draws them many at once.</summary>
public sealed class ManyThings : TestScene
{
    private const int Rows = 30, Columns = 50;

    public override void Build()
    {
        EnvironmentManager.Build("Outdoor_Jamaica");
        string[] models = ["ball", "stumps", "trophy", "coin"];
        for (var i = 0; i < Rows * Columns; i++)
        {
            var (row, column) = (i / Columns, i % Columns);
            var thing = new SceneObject("thing")
            {
                Position = new Vector3((column - Columns / 2f) * 0.7f, 0.05f, row * 0.9f - 8), LocalEuler = new Vector3(0, i * 37 % 360, 0),
            };
            thing.Add<ModelView>(view => view.Model = Assets.Get<Model>(models[row % models.Length]));
            // Index 1 is the stumps, so those rows stand still.
            if (row % models.Length != 1) thing.Add<Hop>(hop => hop.Start = column * 0.25f + row * 0.4f);
        }
        new SceneObject("camera")
        {
            Position = new Vector3(0, 5, -16), LocalEuler = new Vector3(16, 0, 0), Tag = "MainCamera",
        }.Add<Camera>(camera => camera.FieldOfView = 50);
        new SceneObject("speed").Add<Speedometer>();
    }

    private sealed class Hop : Component
    {
        public float Start { get; set; }

        /// <summary>
        /// Cutting the sine at zero keeps a thing at height 0.05 for half of each cycle and lets it
        /// rise to 0.55 at most. Start shifts the phase, so the hops run over the grid as a wave.
        /// </summary>
        protected override void OnUpdate() =>
            Object.LocalPosition = Object.LocalPosition with { Y = 0.05f + 0.5f * MathF.Max(0, MathF.Sin((float)Time.Now * 3 - Start)) };
    }
}
