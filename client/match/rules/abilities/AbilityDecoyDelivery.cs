/*
 * Shows a second pitch marker and lays out a path for a ball that nobody bowls. The marker is made
 * at bowling control selection and then follows the real one on each update, through SecondPlace.
 * Subclasses supply that mapping and call DrawPath to fill Path.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>A delivery that is never bowled, to a second marker on the pitch.</summary>
public abstract class AbilityDecoyDelivery : Ability
{
    protected Vector3 Release { get; set; }
    protected PitchMarkerLook? clonePitchMarker { get; private set; }
    protected List<Vector3> Path { get; } = [];

    /// <summary>Where such a ball would come to the bat.</summary>
    protected Vector3? predictedHitBallPos => Path.Count == 0 ? null : Path.Find(static point => point.Z < -9.9f);

    public override void On(GamePlayState state)
    {
        base.On(state);
        // The null check keeps it at one marker when the selection state comes again.
        if (state == GamePlayState.eBowlingControlSelection && clonePitchMarker == null) Prepare();
    }

    protected virtual void Prepare()
    {
        clonePitchMarker = new SceneObject("Second marker", Match.Object).Add<PitchMarkerLook>(marker => (marker.Match, marker.IsSecond) = (Match, true));
        Owned.Add(clonePitchMarker.Object);
    }

    protected abstract Vector3 SecondPlace(Vector3 real);

    protected override void OnUpdate()
    {
        if (clonePitchMarker != null) clonePitchMarker.Place = SecondPlace(Match.Marker.PitchMarkerPosition);
    }

    /// <summary>
    /// Release must be set before this. The far end goes through the same SecondPlace as the
    /// marker, so path and marker agree.
    /// </summary>
    protected void DrawPath() => DecoyPath.Fill(Path, Match, Release, SecondPlace(Match.Trajectory.P3));
}
