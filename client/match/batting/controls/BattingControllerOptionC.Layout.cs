using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

public sealed partial class BattingControllerOptionC
{
    private Widget left = null!, right = null!, swipe = null!, dot = null!;
    private Joystick stick = null!, scopeStick = null!;
    private SwipeTrail trail = null!;
    private RoundKey loft = null!, stepLeft = null!, stepRight = null!, stepOut = null!, stepIn = null!, autoAim = null!;
    private AbilityKey ability = null!;
    private Column abilityWords = null!;
    private Label abilityName = null!, abilityText = null!;
    private Scope scope = null!;
    private ScopeDot[] decoys = [];
    private WayArrow way = null!;
    private ShotDirection aim = null!;
    private TimingGuide guide = null!;
    private ShotFeedback feedback = null!;
    private BattingFeedbackController lines = null!;
    private RingBurst burst = null!;
    private PerfectTimingZone zone = null!;
    private Label tooHard = null!, autoWord = null!, flying = null!, prompt = null!, zoneName = null!, weakened = null!;

    private void Build()
    {
        aim = new SceneObject("Shot direction", match.Object).Add<ShotDirection>(made => made.Match = match);
        zone = new SceneObject("Perfect timing zone", match.Object).Add<PerfectTimingZone>(made => made.Match = match);
        swipe = new Widget(Object, "swipe") { Place = Place.Fill() };
        swipe.Pressed += BeginSwipe;
        swipe.Dragged += Swipe;
        trail = new SwipeTrail(Object);
        scope = new Scope(Object) 
        {
            Place = Place.BottomLeft().About(0.5f, 0.5f), IsMeter = RemoteConfigService.Instance.RemoteConfigData.EnhancedTutorial == 0,
        };
        dot = scope.Dot;
        dot.SetParent(Object);
        dot.Place = Place.BottomLeft(width: 72, height: 72).About(0.5f, 0.5f);
        decoys = [new ScopeDot(Object) { Place = dot.Place, Name = "decoy" }, new ScopeDot(Object) { Place = dot.Place, Name = "decoy" }];
        way = new WayArrow(Object);
        zoneName = new Label(Object, "GREEN ZONE", Style.Tag, Colour.White) { Place = Place.BottomLeft().About(0, 0.5f), Outline = 5, Drop = 3 };
        prompt = new Label(Object, "", Style.Title, Colour.White) { Place = Place.BottomLeft().About(0.5f, 0.5f), Outline = 6, Drop = 5 };
        flying = new Label(Object, "", Style.Title, Colour.White) { Place = Place.BottomLeft().About(0.5f, 0.5f), Outline = 6, Drop = 5 };

        weakened = new Label(Object, "", Style.Tag, Colour.Sun) { Place = Place.BottomLeft().About(0.5f, 0.5f), Outline = 5, Drop = 3, Name = "what weakens the scope" };
        autoWord = new Label(Object, "AUTO", Style.Tag, Colour.White) { Place = Place.BottomLeft().About(0.5f, 0.5f), Outline = 5, Drop = 3 };
        foreach (var part in (ReadOnlySpan<Widget>)[scope, weakened]) part.Add<StaysInPicture>();

        left = new Widget(Object, "left controls") { Place = IsSwapped ? Place.AlongRight(900) : Place.AlongLeft(900) };
        stick = new Joystick(left) { Place = Hand(72, 36), SpringsBack = false, Name = "direction" };
        stick.Moved += OnJoystrickShotDirectionDrag;
        stick.LetGo += OnJoystickShotDirectionPointerUp;
        stick.Pressed += _ => hasUsedStick = true;
        stick.SetActive(!IsSwipe);
        tooHard = new Label(left, "", Style.Label, Colour.Sun) { Place = Hand(204, 352), Outline = 5, Drop = 3, TakesInput = false, Name = "hard to hit there" };
        stepLeft = new RoundKey(left, "left", "STEP", radius: 56) { Place = Hand(396, 68) };
        stepRight = new RoundKey(left, "right", "STEP", radius: 56) { Place = Hand(532, 68) };
        stepOut = new RoundKey(left, "forward", "FORWARD", () => StepDownPitch(stepOut, 2), 52) { Place = Hand(468, 192) };
        stepIn = new RoundKey(left, "down", "BACK", () => StepDownPitch(stepIn, -2), 52) { Place = Hand(468, 192) };
        stepLeft.Pressed += _ => Step(-1);
        stepLeft.Released += _ => StopStep();
        stepRight.Pressed += _ => Step(1);
        stepRight.Released += _ => StopStep();
        ability = new AbilityKey(Object, "fire", OnClickAbility) { Name = "ability key", Place = AbilityOffer.UsualPlace };
        abilityWords = new Column(ability) { Place = Place.TopLeft(156, 4), Gap = 2, Across = Lean.Start };
        abilityName = new Label(abilityWords, "", Style.Heading, Colour.White) { Outline = 5, Drop = 3 };
        abilityText = new Label(abilityWords, "", Style.Strong, Colour.White) { Outline = 5, Drop = 3 };

        right = new Widget(Object, "right controls") { Place = IsSwapped ? Place.AlongLeft(900) : Place.AlongRight(900) };
        scopeStick = new Joystick(right, "target", tone: Role.Sun) { Place = OtherHand(72, 36), Name = "scope stick", Reach = IsSwipe ? 0 : 430, IsEndless = true };
        scopeStick.Pressed += pointer => { if (HoldsScope(pointer)) OnCorssHairJoystickClicked(); else BeginSwipe(pointer); };
        scopeStick.Dragged += pointer => { if (pointer.Id == scopeFinger) OnCorssHairJoystickMoved(pointer.Delta); else Swipe(pointer); };
        scopeStick.LetGo += _ => OnCorssHairJoystickReleased();
        scopeStick.Pressed += _ => FadeUnderStick();
        scopeStick.LetGo += _ => FadeUnderStick();
        loft = new RoundKey(right, "loft", "LOFT", OnClickLoftBtn, 66) { Place = OtherHand(394, 68) };
        autoAim = new RoundKey(right, "magnet", "AUTO", OnClickAutolockBtn, 46) { Place = OtherHand(176, 400) };
        SetAutolockBtnState(!match.IsTutorial && Preferences.GetInt(Chosen) == 1, isForced: true);
        autoAim.SetActive(!match.IsTutorial);

        // Below the coach's words it leaves the ground's own board free.
        guide = new TimingGuide(Object, match, match.IsTutorial ? Place.Top(250, 520, 30, x: 60) : TimingGuide.PlaceIn(match));
        feedback = new ShotFeedback(Object) { Place = Place.Bottom(72) };
        burst = new RingBurst(Object) { Place = Place.BottomLeft().About(0.5f, 0.5f) };
        BuildHints();
        lines = Object.Add<BattingFeedbackController>(made => made.InitBattingFeedbackController(match));
    }

    /// <summary>The stick comes to the finger: what it then lies upon steps back until it is let go.</summary>
    private void FadeUnderStick()
    {
        foreach (var key in (ReadOnlySpan<Widget>)[loft, autoAim])
            key.Opacity = scopeStick.IsHeld && Vector2.Distance(key.Middle, scopeStick.Middle) < (key.Width + scopeStick.Width) / 2 ? 0.15f : 1;
    }

    /// <summary>A place under the hand that gives the direction, and one under the hand that aims.</summary>
    private Place Hand(float x, float y) => IsSwapped ? Place.BottomRight(x, y) : Place.BottomLeft(x, y);

    private Place OtherHand(float x, float y) => IsSwapped ? Place.BottomLeft(x, y) : Place.BottomRight(x, y);
}
