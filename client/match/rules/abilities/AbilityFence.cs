/*
 * Closes the field with colliders that stop the ball and a view that draws the fence along the
 * same line. Build picks a ring outdoors or four walls in an arena, and hands the corners to
 * FenceView. The view splits each side into sections and passes them to the subclass's Draw,
 * leaving out sides that would stand before the camera. Subclasses decide only the surface and the
 * look.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>A fence around the whole field, a little before the rope; in an arena along its walls. Nothing comes over it.</summary>
public abstract class AbilityFence : AbilityObstacles
{
    private const float BeforeRope = 0.94f, BeforeWall = 0.9f, Height = 40;

    protected abstract PhysicsSurface Surface { get; }

    protected override void Build()
    {
        var fence = new SceneObject(GetType().Name, Match.Object);
        Owned.Add(fence);
        Vector2[] corners;
        if (Match.IsOutdoor)
        {
            var radius = Match.Fixture.GetCurrentStadiumSizeUnit * BeforeRope;
            // The 48 corners serve the drawing alone; the ball meets a true ring of the same
            // radius.
            corners = [.. Enumerable.Range(0, 48).Select(i => new Vector2(MathF.Sin(i * MathF.Tau / 48), MathF.Cos(i * MathF.Tau / 48)) * radius)];
            Block<CylinderCollider>(fence, Surface, ring => (ring.Radius, ring.Height, ring.IsHollow) = (radius, Height * 2, true));
        }
        else
        {
            var arena = Tables.Get<ArenaTable>("arena");
            var (aside, back, front) = (arena.HalfWidth - BeforeWall, arena.Back + BeforeWall, arena.Front - BeforeWall);
            // Neighbours in this list are joined when drawn, so the order must run around the
            // arena.
            corners = [new(-aside, back), new(-aside, front), new(aside, front), new(aside, back)];
            // Each box is centred on the ground, so its doubled height reaches 40 above it.
            foreach (var (at, size) in new[]
            {
                (new Vector3(-aside, 0, (front + back) / 2), new Vector3(0.2f, Height * 2, front - back)),
                (new Vector3(aside, 0, (front + back) / 2), new Vector3(0.2f, Height * 2, front - back)),
                (new Vector3(0, 0, back), new Vector3(aside * 2, Height * 2, 0.2f)), (new Vector3(0, 0, front), new Vector3(aside * 2, Height * 2, 0.2f)),
            })
                Block<BoxCollider>(new SceneObject("Side", fence) { Position = at }, Surface, box => box.Size = size);
        }
        fence.Add<FenceView>(view => (view.Corners, view.Section) = (corners, Draw));
    }

    /// <summary>Draws one section between two posts.</summary>
    /// <param name="risen">From 0 to 1 while the fence comes up.</param>
    protected abstract void Draw(FlatBatch batch, Vector3 from, Vector3 to, float risen);

    private sealed class FenceView : FlatView
    {
        private const float SecondsToRise = 0.7f, LongestSection = 8;

        /// <summary>
        /// Taken when the view is created, so the rise starts with the fence.
        /// </summary>
        private readonly double since = Time.Now;

        public Vector2[] Corners { get; set; } = [];
        /// <summary>
        /// Called without a null check, so it must be set before the first draw with corners.
        /// </summary>
        public Action<FlatBatch, Vector3, Vector3, float> Section { get; set; } = null!;

        protected override void Draw(FlatBatch batch)
        {
            var risen = Eases.BackOut(Math.Clamp((float)(Time.Now - since) / SecondsToRise, 0, 1));
            for (var i = 0; i < Corners.Length; i++)
            {
                // The remainder joins the last corner to the first and closes the ring.
                var (a, b) = (Corners[i], Corners[(i + 1) % Corners.Length]);
                if (HidesField(a, b)) continue;
                // Rounding up keeps sections within 8. On a ground of 72 the radius is 67.68 and
                // corners lie about 8.85 apart, which gives two sections of about 4.43.
                var parts = Math.Max(1, (int)MathF.Ceiling(Vector2.Distance(a, b) / LongestSection));
                for (var part = 0; part < parts; part++) Section(batch, At(part), At(part + 1), risen);

                Vector3 At(int part)
                {
                    var at = Vector2.Lerp(a, b, part / (float)parts);
                    return new Vector3(at.X, 0, at.Y);
                }
            }
        }

        /// <summary>Cameras stand behind the rope, too: nothing of the fence may be between them and the field.</summary>
        private static bool HidesField(Vector2 a, Vector2 b)
        {
            // Without a main camera everything is drawn.
            if (Camera.Main is not { } camera) return false;
            var (middle, along) = ((a + b) / 2, b - a);
            var outwards = new Vector2(along.Y, -along.X);
            // The perpendicular may point either way, depending on the order of the corners; it is
            // turned to point away from the middle of the field.
            if (Vector2.Dot(outwards, middle) < 0) outwards = -outwards;
            // Positive means that the camera is beyond this side. With the side's middle at (0,
            // 50) and the camera at z 60 it is left out, while its collider still stops the ball.
            return Vector2.Dot(new Vector2(camera.Position.X, camera.Position.Z) - middle, outwards) > 0;
        }
    }
}
