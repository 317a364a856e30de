using Quorvale.Engine;

namespace Quorvale;

// The ground as the ball meets it: turf, lengths on the pitch, and what counts at its edge.
public sealed partial class PhysicsSceneManager
{
    private StadiumManager? mStadiumManager;

    /// <summary>Metres from the middle of the ground to the rope.</summary>
    public float BoundaryRadius => mCurrentStadiumName switch
    {
        StadiumName.Outdoor_Singapore => 72,
        StadiumName.Outdoor_SouthAfrica or StadiumName.Outdoor_Sydney or StadiumName.Outdoor_Islamabad => 66,
        _ => 60,
    };

    private bool HasWalls => !IsOutdoor;

    /// <summary>Builds the colliders of the ground that was chosen, in place of the last one's.</summary>
    public void LoadStadiumColliders()
    {
        mStadiumManager.OrNull()?.Object.Destroy();
        mStadiumManager = new SceneObject("Stadium colliders", Object).Add<StadiumManager>(stadium => stadium.Build(this));
    }

    private void MoveScoreZones(PhysicsWorld world) => mStadiumManager!.MoveScoreZones(world);
}
