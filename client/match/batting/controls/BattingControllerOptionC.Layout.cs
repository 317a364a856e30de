using Quorvale.Engine;

namespace Quorvale;

public sealed partial class BattingControllerOptionC
{
    private Widget left = null!, right = null!, dot = null!;
    private Joystick stick = null!, scopeStick = null!;
    private RoundKey loft = null!, stepLeft = null!, stepRight = null!, autoAim = null!;
    private AbilityKey ability = null!;
    private Scope scope = null!;
    private AimOnGround aim = null!;
    private FlightLine mark = null!;
    private TimingBar timing = null!;
    private ShotFeedback feedback = null!;
    private Label flying = null!, prompt = null!;

    private void Build()
    {
        aim = new AimOnGround(Object) { Place = Place.Fill() };
        mark = new FlightLine(Object) { Tone = Role.Cherry, ShowsBall = false };
        scope = new Scope(Object) { Place = Place.BottomLeft().About(0.5f, 0.5f) };
        dot = scope.Dot;
        dot.SetParent(Object);
        dot.Place = Place.BottomLeft(width: 72, height: 72).About(0.5f, 0.5f);
        prompt = new Label(Object, "", Style.Title, Colour.White) { Place = Place.BottomLeft().About(0.5f, 0.5f), Outline = 6, Drop = 5 };
        flying = new Label(Object, "", Style.Title, Colour.White) { Place = Place.BottomLeft().About(0.5f, 0.5f), Outline = 6, Drop = 5 };

        left = new Widget(Object, "left controls") { Place = Place.AlongLeft(900) };
        stick = new Joystick(left) { Place = Place.BottomLeft(72, 72), SpringsBack = false, Name = "direction" };
        stick.Moved += OnJoystrickShotDirectionDrag;
        stick.LetGo += OnJoystickShotDirectionPointerUp;
        stepLeft = new RoundKey(left, "left", radius: 56) { Place = Place.BottomLeft(396, 68) };
        stepRight = new RoundKey(left, "right", radius: 56) { Place = Place.BottomLeft(532, 68) };
        stepLeft.Pressed += _ => Step(-1);
        stepLeft.Released += _ => StopStep();
        stepRight.Pressed += _ => Step(1);
        stepRight.Released += _ => StopStep();
        ability = new AbilityKey(Object, "fire", OnClickAbility) { Place = Place.TopLeft(48, 368) };

        right = new Widget(Object, "right controls") { Place = Place.AlongRight(900) };
        scopeStick = new Joystick(right, "target") { Place = Place.BottomRight(72, 72), Name = "scope stick" };
        scopeStick.Pressed += _ => OnCorssHairJoystickClicked();
        scopeStick.Dragged += pointer => OnCorssHairJoystickMoved(pointer.Delta);
        scopeStick.LetGo += _ => OnCorssHairJoystickReleased();
        loft = new RoundKey(right, "loft", "LOFT", OnClickLoftBtn, 66) { Place = Place.BottomRight(394, 68) };
        autoAim = new RoundKey(right, "eye", "AUTO", OnClickAutolockBtn, 46)
        {
            Place = Place.BottomRight(176, 400), IsLit = Preferences.GetInt("AutoCrosshairAimFeature") == 1,
        };

        timing = new TimingBar(Object) { Place = Place.Top(204) };
        feedback = new ShotFeedback(Object) { Place = Place.Bottom(72) };
    }
}
