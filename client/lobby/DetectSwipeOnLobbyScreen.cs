using Quorvale.Engine;

namespace Quorvale;

/// <summary>Turns the lobby's camera to the place of a new legend, and back to the squad.</summary>
public sealed class DetectSwipeOnLobbyScreen : Component
{
    public CameraControllerForCustomization camController { get; set; } = null!;

    public void RightSwipe()
    {
        camController.ActivateCameraBehaviour(CameraFocousType.eHomeLobbyNewCharacter);
        Log.Info("Right Swipe");
    }

    public void LeftSwipe()
    {
        camController.ActivateCameraBehaviour(CameraFocousType.eHomeLobbyBackFromNewCharacter);
        Log.Info("Left Swipe");
    }
}
