/*
 * Gives the minimap its look-around joystick and places the map with the keys below it.
 * MakeFreeLookButton must run before PutMap and FreelookButtonActive, which both use the joystick.
 * A press hides the striker and the controls and hands the camera to the stick; letting go, or
 * FreelookButtonActive(false), undoes this once, guarded by isLooking.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

// Who waits for the bowler may look around: who stands where, and how far away the rope is.
public sealed partial class MinimapController
{
    private Joystick FreeLookButton = null!;
    private bool isLooking;

    private IUniCamGroundEvents Director => sceneManager.uniCamGroundEvents;

    /// <summary>What lies over the view while one looks.</summary>
    private Widget? Controls => sceneManager.mGamePlayUIController.playerControllerType?.GetMySceneObject() as Widget;

    public void FreelookButtonActive(bool on)
    {
        // Ends a look still going on, so that the striker and the controls come back before the
        // button goes.
        if (!on) EndFreeLook();
        if (on && sceneManager.IsBatting && !sceneManager.IsTutorial) sceneManager.mGamePlayUIController.NewKeys.Offer("look around", FreeLookButton);
        else FreeLookButton.SetActive(false);
    }

    private const float EyeRadius = 56;

    /// <summary>Below the map it covers no fielder.</summary>
    private void PutMap(float top)
    {
        const float aside = 54, gap = 20;
        map.Place = Place.TopRight(aside, top);
        // Puts the joystick's middle under the map's: with a map 400 wide that middle is 254 from
        // the right, and the button begins at 254 - 56 = 198. The map's size must be known by now.
        FreeLookButton.Place = Place.TopRight(aside + map.Width / 2 - EyeRadius, top + map.Height + gap);
        // Stands 50 to the left of the joystick, 2.5 gaps, and is lowered so that a key of KeySize
        // has its middle level with the joystick's.
        viewScoreZone.Place = Place.TopRight(aside + map.Width / 2 + EyeRadius + 2.5f * gap, top + map.Height + gap + EyeRadius - KeySize / 2);
    }

    private void MakeFreeLookButton()
    {
        FreeLookButton = new Joystick(Object, "sight", EyeRadius) { Name = "look around" };
        _ = new Label(FreeLookButton, "LOOK AROUND", Style.Note, Colour.White) { Place = Place.Bottom(-30), Outline = 5, TakesInput = false };
        FreeLookButton.Pressed += _ => OnFreeLookCameraButtonPressed();
        // The stick can still be held after the look was ended from outside; its movements are
        // then dropped.
        FreeLookButton.Moved += value => { if (isLooking) Director.BatsmanFreeLook(value); };
        FreeLookButton.LetGo += _ => EndFreeLook();
        FreeLookButton.SetActive(false);
    }

    private void OnFreeLookCameraButtonPressed()
    {
        isLooking = true;
        Director.FreeLookActive(true);
        // He sees with his own eyes.
        sceneManager.Striker.SetActiveCharGeo(false);
        // The controls are only made transparent here, and EndFreeLook sets them back to 1.
        if (Controls is { } controls) controls.Opacity = 0;
    }

    private void EndFreeLook()
    {
        // Also reached when no look was begun, as on each FreelookButtonActive(false); the camera
        // is then left alone.
        if (!isLooking) return;
        isLooking = false;
        Director.OnCompleteBatsmanFreeLook();
        sceneManager.Striker.SetActiveCharGeo(true);
        if (Controls is { } controls) controls.Opacity = 1;
    }
}
