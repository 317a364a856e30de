using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The man who has the ball, not the ball: that one swings with his hand.</summary>
internal sealed class FielderView(UniCamController director) : View(director)
{
    private float passed;

    protected override Character? Comes => Hero;

    public override void Begin()
    {
        Pivot.SetParent(Director.Object, keepWorld: true);
        Pivot.Position = UniCam.target == Pivot ? Pivot.Position + UniCam.targetOffset : BallAt;
        UniCam.Look(UniCamPropertyType.ZoomCamNLookAt, Pivot, view: UniCam.cam.FieldOfView);
    }

    /// <summary>From the ball to him the eye sets off gently.</summary>
    public override void GoOn()
    {
        const float share = 0.17f, gently = 0.25f, lowest = 0.5f, standing = 1.3f, ofHead = 0.62f;
        if (Hero is not { } fielder) return;
        passed += Time.Delta;
        // Whoever throws himself down lies flat.
        var (feet, head) = (fielder.RootPosition, fielder.PlaceOf("Head"));
        var middle = ((feet + head) / 2) with { Y = Math.Clamp(head.Y * ofHead, lowest, standing) };
        Pivot.Position = Vector3.Lerp(Pivot.Position, middle, share * Eases.Smooth(MathF.Min(passed / gently, 1)));
        ComeDown();
        var away = Vector3.Distance(Pivot.Position, UniCam.Position);
        // From close by there is still room for all of him.
        UniCam.fov += 0.08f * (MathF.Max(0.55f * Standpoints.ViewOfMan(away), FaceView.ViewOfAll(away)) - UniCam.fov);
    }

    /// <summary>Whoever has looked down at him while he ran saw him before nothing but grass: from as low as he is one sees the stands behind him.</summary>
    private void ComeDown()
    {
        const float low = 1.1f, share = 0.06f, near = 12;
        var at = UniCam.Position;
        if (Match.IsOutdoor && at.Y > low && Vector3.Distance(Pivot.Position, at) < near) UniCam.Object.Position = at with { Y = at.Y + share * (low - at.Y) };
    }
}
