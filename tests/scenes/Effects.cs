/*
 * Builds the cricket field of the base scene and sets samples of the engine's world effects in
 * front of a nearer camera. Particles are fired again by a small component beside them, a trail is
 * drawn out by an object that Circling moves, and a line and a ring show flat shapes. Two more
 * figures show a lowered opacity and a replaced material. The base Build must come first, because
 * it makes the camera that is moved here.
 */
using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale.Scenes;

/// <summary>Particles, trails, lines, boards and shapes in the world, and a figure that is seen through.</summary>
public sealed class Effects : Cricketers
{
    private static readonly string[] Styles = ["Dust", "Grass", "Hit", "Sparks", "Fire", "Ice", "Confetti", "Firework"];

    public override void Build()
    {
        base.Build();
        (Camera.Position, Camera.Object.LocalEuler, Camera.FieldOfView) = (new Vector3(0, 2.4f, 9), new Vector3(6, 180, 0), 50);
        for (var i = 0; i < Styles.Length; i++)
        {
            // Places run from x = 5.2 down to -5.3 in steps of 1.5. Style is declared inside the
            // loop, so each board's Paint keeps its own name however late it is called.
            var (x, style) = (5.2f - i * 1.5f, Styles[i]);
            new SceneObject(style) { Position = new Vector3(x, 0.35f, 1) }.Add<Particles>(p => p.Style = style).Object.Add<Again>();
            new SceneObject("name") { Position = new Vector3(x, 2.6f, 1) }.Add<Board>(board =>
            {
                (board.Size, board.FacesCamera) = (new Vector2(1.5f, 0.4f), true);
                board.Paint = (pen, box) => pen.Text(style, box.MidX, box.MidY + 12, Style.Title, SKColors.White, Align.Centre,
                    size: 44, outline: pen.Ink, stroke: 10);
            });
        }
        new SceneObject("ball").Add<Circling>().Object.Add<Trail>(trail =>
            (trail.Head, trail.Tail, trail.Width) = (new SKColor(255, 220, 90), new SKColor(255, 80, 40), 0.14f));
        new SceneObject("line").Add<Line>(line =>
        {
            // Twenty-one points from x = 4 to x = -4 make an arch: height 0.1 at both ends and 2.1
            // at i = 10.
            for (var i = 0; i <= 20; i++) line.Points.Add(new Vector3(4 - i * 0.4f, 0.1f + MathF.Sin(i / 20f * MathF.PI) * 2, 3));
            (line.Dash, line.End) = (0.25f, new SKColor(255, 200, 40, 60));
        });
        // Raised by 0.02 so that it doesn't lie level with the y = 0 on which the figures stand.
        new SceneObject("ring") { Position = new Vector3(0, 0.02f, 4) }.Add<Ring>();
        var ghost = Cricketer(2, Himself, -1.6f, 5, 0, "Idle");
        ghost.Object.Get<ModelView>()!.Opacity = 0.45f;
        var hologram = Cricketer(1, Himself, 1.6f, 5, 0, "Celebrate");
        hologram.Object.Get<ModelView>()!.Material = new Material("hologram", isTransparent: true) { Colour = new SKColor(70, 200, 255) };
    }

    private sealed class Again : Component
    {
        protected override void OnStarted() => Run(Play());

        private IEnumerable<Wait> Play()
        {
            while (true)
            {
                // Looks on its own object, so it must be added to one that already has Particles,
                // as Build does.
                Object.Get<Particles>()!.Play();
                yield return Wait.Seconds(1.6f);
            }
        }
    }

    private sealed class Circling : Component
    {
        protected override void OnUpdate()
        {
            // The place is worked out from the time alone, so no error adds up. One round takes
            // about 1.57 s; the height swings between 1 and 2 at 0.7 of that pace, so successive
            // rounds differ.
            var turn = (float)Time.Now * 4;
            Position = new Vector3(MathF.Sin(turn) * 3, 1.5f + MathF.Sin(turn * 0.7f) * 0.5f, 2 + MathF.Cos(turn));
        }
    }

    private sealed class Ring : FlatView
    {
        protected override void Draw(FlatBatch batch)
        {
            // The white rim begins at 0.9, just where the yellow sector ends, so the two meet
            // without overlapping.
            batch.Ring(Position, 0.9f, 1, SKColors.White, 0.8f);
            batch.Ring(Position, 0, 0.9f, new SKColor(255, 200, 40), 0.4f, 150, 210);
        }
    }
}
