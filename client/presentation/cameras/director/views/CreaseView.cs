using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>From beside the stumps one sees bat, ball and gloves at once, the bails, and how far out the striker's foot is.</summary>
internal sealed class CreaseView(UniCamController director) : View(director)
{
    private Vector3 drift;

    public override void Begin()
    {
        // At the right of the picture lies the map of the field.
        const float view = 42, around = 1.4f, aspect = Standpoints.Aspect, nearer = 0.55f, shareOfMap = 0.2f;
        var (keeper, striker) = (Match.mFielderManager.GetCurrentWK, Striker.RootPosition.Z);
        var (from, to) = (keeper.myCharacter.RootPosition.Z - around, MathF.Max(striker, -12.4f) + around);
        // The side to which the striker shows his face.
        var side = Match.StrikerIsLefty ? -1 : 1;
        if (side > 0) to += (to - from) * shareOfMap;
        else from -= (to - from) * shareOfMap;
        var away = (to - from) / 2 / (aspect * MathF.Tan(float.DegreesToRadians(view / 2)));
        Director.FreeSight.End();
        var at = new Vector3(0, 0.9f, (from + to) / 2);
        StandAt(at + new Vector3(side * away, -0.3f, 0.6f), at, view);
        drift = new Vector3(-side * nearer, 0, nearer / 2);
    }

    /// <summary>The game is slow there: whoever films it isn't.</summary>
    public override void GoOn() => UniCam.Object.Position += drift * Time.RealDelta;

    /// <summary>They stand close together: nobody is in anybody's way.</summary>
    public override void KeepFree(FreeSight sight) { }
}
