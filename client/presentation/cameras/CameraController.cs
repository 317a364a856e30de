using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Moves the match camera through its presets.</summary>
public class CameraController : Component
{
    /// <summary>The preset in force; none while the director has the camera.</summary>
    public CameraType? Current { get; private set; }

    /// <param name="inTime">Seconds of the move; −1 takes the preset's own.</param>
    public void ActivateCameraBehaviour(CameraType type, float delay = 0, float inTime = -1, Action? then = null) => Current = type;

    public void DeactivateCameraBehaviour() => Current = null;
    public void SetCurrentFieldingCamZone(ZoneId zone) { }
    public void UpdateBatsmanCam(Vector3 ball) { }
    public void UpdateFieldCam(CameraType type, Vector3 ball) { }
    public void ShakeCamera(float forcePercentage) { }
    public void InitCurrentCamHolder(StadiumType stadium, PlayerState side, ControllerOption option) { }
    public void DestroyCurrentCamHolder() { }
}
