/*
 * Lets the batting player turn the camera with a joystick. Offer shows or hides the joystick; a
 * press begins the look, movements go on to the camera, and letting go or Offer(false) ends it.
 * The striker's body and the controls are hidden in between, and isLooking makes sure that they
 * are brought back once for each look.
 */
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Who waits for the bowler may look around: who stands where, and how far away the rope is.</summary>
public sealed class FreeLook : MatchPart
{
    public const float EyeRadius = 56;

    private readonly Label word;
    private bool isLooking;

    public Joystick Button { get; }

    private IUniCamGroundEvents Director => uniCamGroundEvents;

    /// <summary>What lies over the view while one looks.</summary>
    private Widget? Controls => mGamePlayUIController.playerControllerType?.GetMySceneObject() as Widget;

    public void Offer(bool on)
    {
        // A look may still be going on when the offer ends. It is closed first, or the striker and
        // the controls would stay hidden.
        if (!on) EndFreeLook();
        if (on && IsBatting && !IsTutorial) mGamePlayUIController.NewKeys.Offer("look around", Button);
        else Button.SetActive(false);
        word.SetActive(!mGamePlayUIController.NewKeys.IsKnown("look around"));
    }

    public FreeLook(MinimapController owner) : base(owner.sceneManager)
    {
        Button = new Joystick(owner.Object, "sight", EyeRadius) { Name = "look around" };
        word = new Label(Button, "LOOK AROUND", Style.Note, Colour.White) { Place = Place.Bottom(-30), Outline = 5, TakesInput = false };
        Button.Pressed += _ => OnFreeLookCameraButtonPressed();
        // Once a look was ended from outside, a finger still on the stick moves nothing.
        Button.Moved += value => { if (isLooking) Director.BatsmanFreeLook(value); };
        Button.LetGo += _ => EndFreeLook();
        Button.SetActive(false);
    }

    private void OnFreeLookCameraButtonPressed()
    {
        isLooking = true;
        mGamePlayUIController.NewKeys.Use("look around");
        Director.FreeLookActive(true);
        // He sees with his own eyes.
        Striker.SetActiveCharGeo(false);
        if (Controls is { } controls) controls.Opacity = 0;
    }

    private void EndFreeLook()
    {
        // Letting go after Offer(false) comes here a second time and must change nothing.
        if (!isLooking) return;
        isLooking = false;
        Director.OnCompleteBatsmanFreeLook();
        Striker.SetActiveCharGeo(true);
        if (Controls is { } controls) controls.Opacity = 1;
    }
}
