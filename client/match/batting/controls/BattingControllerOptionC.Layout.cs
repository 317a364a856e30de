/*
 * Builds the batting controls and lays them out for either hand. Build makes what lies on the
 * field (scope, red ball, labels, timing bar), then has BuildRight and BuildLeft hang sticks and
 * keys in two containers and BuildHints add the help. Input runs from the sticks and the swipe
 * surface into handlers elsewhere in the class. ShowSticks switches between visible sticks and
 * bare keys; it alone gives the key rows and the warning label their places, so it must run after
 * Build and before they are seen.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

public sealed partial class BattingControllerOptionC
{
    private Widget left = null!, right = null!, swipe = null!, ballPointer = null!;
    private Joystick stick = null!, scopeStick = null!;
    private SwipeTrail trail = null!;
    private Row leftKeys = null!, rightKeys = null!;
    private FeetKeys feet = null!;
    private PlayKey loft = null!, autoAim = null!;
    private KeyHint turnHint = null!, hitHint = null!;
    private AbilityOffer ability = null!;
    private Scope scope = null!;
    private ScopeDot[] decoys = [];
    private WayArrow way = null!;
    private ShotDirection aim = null!;
    private TimingGuide guide = null!;
    private ShotFeedback feedback = null!;
    private BattingFeedbackController mBattingFeedbackController = null!;
    private StrokeWord centreText = null!;
    private RingBurst burst = null!;
    private ClosingRing moment = null!;
    private PerfectTimingZone zone = null!;
    private Label tooHard = null!, autoWord = null!, flying = null!, prompt = null!, zoneName = null!, weakened = null!;

    private void Build()
    {
        aim = new SceneObject("Shot direction", match.Object).Add<ShotDirection>(made => made.Match = match);
        zone = new SceneObject("Perfect timing zone", match.Object).Add<PerfectTimingZone>(made => made.Match = match);
        // Made before the other widgets, so it lies behind them: a surface this large further in
        // front would take the touches meant for the keys.
        swipe = new Widget(Object, "swipe") { Place = Place.Fill() };
        swipe.Pressed += BeginSwipe;
        swipe.Dragged += Swipe;
        swipe.Released += _ => trail.Finger = null;
        trail = new SwipeTrail(Object);
        scope = new Scope(Object) { Place = Place.BottomLeft().About(0.5f, 0.5f) };
        scope.UpdateHitPowerPercentageSize(match.IsTutorial);
        ballPointer = scope.Dot;
        // The dot is taken out of the scope so that it stays on the ball while the scope moves.
        // With the same parent and anchor, the positions of both can be compared directly, as the
        // hints and the course do.
        ballPointer.SetParent(Object);
        ballPointer.Place = Place.BottomLeft(width: 72, height: 72).About(0.5f, 0.5f);
        decoys = [new ScopeDot(Object) { Place = ballPointer.Place, Name = "decoy" }, new ScopeDot(Object) { Place = ballPointer.Place, Name = "decoy" }];
        way = new WayArrow(Object);
        moment = new ClosingRing(Object);
        zoneName = new Label(Object, "", Style.Tag, Colour.White) { Place = Place.BottomLeft().About(0, 0.5f), Outline = 5, Drop = 3 };
        prompt = new Label(Object, "", Style.Title, Colour.White) { Place = Place.BottomLeft().About(0.5f, 0.5f), Outline = 6, Drop = 5 };
        flying = new Label(Object, "", Style.Tag, Colour.White)
        {
            Place = Place.BottomLeft().About(0.5f, 0.5f), Outline = 4, Drop = 2, Name = "power that flies off",
        };
        centreText = new StrokeWord(Object);

        weakened = new Label(Object, "", Style.Tag, Colour.Sun)
        {
            Place = Place.BottomLeft().About(0.5f, 0.5f), Outline = 5, Drop = 3, Name = "what weakens the scope",
        };
        autoWord = new Label(Object, "AUTO", Style.Tag, Colour.White) { Place = Place.BottomLeft().About(0.5f, 0.5f), Outline = 5, Drop = 3 };
        foreach (var part in (ReadOnlySpan<Widget>)[scope, weakened]) part.Add<StaysInPicture>();

        BuildRight();
        BuildLeft();
        ability = new AbilityOffer(Object, OnClickAbiltiyBtn) { Place = AbilityOffer.UsualPlace };

        // Below the coach's words it leaves the ground's own board free.
        guide = new TimingGuide(Object, match, match.IsTutorial ? Place.Top(250, 520, 30, x: 100) : TimingGuide.PlaceIn(match));
        feedback = new ShotFeedback(Object) { Place = ShotFeedback.Corner };
        burst = new RingBurst(Object) { Place = Place.BottomLeft().About(0.5f, 0.5f) };
        BuildHints();
        mBattingFeedbackController = Object.Add<BattingFeedbackController>(made => made.InitBattingFeedbackController(match));
    }

    private void BuildRight()
    {
        // Right and left name the task, not the side: when swapped, this container stands along
        // the left edge.
        right = new Widget(Object, "right controls") { Place = IsSwapped ? Place.AlongLeft(900) : Place.AlongRight(900) };
        // Behind all other keys it can be taken everywhere on the field.
        scopeStick = new Joystick(right, "target", tone: Role.Sun)
        {
            Place = OtherHand(72, 36), Name = "scope stick", IsEndless = true, HearsEveryFinger = IsSwipe,
        };
        // One stick serves two gestures. HoldsScope decides at the press; drag and release then go
        // by whether the pointer is scopeFinger. A second finger can so swipe while the first
        // keeps the scope, and lifting it only ends the trail.
        scopeStick.Pressed += pointer => { if (HoldsScope(pointer)) TakeScope(pointer); else BeginSwipe(pointer); };
        scopeStick.Dragged += pointer => { if (pointer.Id == scopeFinger) OnCorssHairJoystickMoved(pointer.Delta); else Swipe(pointer); };
        scopeStick.Released += pointer => { if (pointer.Id == scopeFinger) OnCorssHairJoystickReleased(); else trail.Finger = null; };
        scopeStick.Dragged += SeeSticks;
        rightKeys = new Row(right, "keys of the bat") { Gap = 12 };
        autoAim = new PlayKey(rightKeys, "magnet", "AUTO", new("T", ""), OnClickAutolockBtn);
        loft = new PlayKey(rightKeys, "loft", "LOFT", new("SHIFT", "RT"), OnClickLoftBtn) { Glows = true };
        hitHint = new KeyHint(rightKeys, "HIT", new KeyCap(KeyCap.Mouse, "A", "SPACE"));
        // Auto-aim starts as the player last left it, which is also where the course stores a 1
        // once it has taught it. In the tutorial it starts off whatever is stored.
        SetAutolockBtnState(!match.IsTutorial && Preferences.GetInt(Chosen) == 1, isForced: true);
        autoAim.SetActive(!match.IsTutorial);
    }

    private void BuildLeft()
    {
        left = new Widget(Object, "left controls") { Place = IsSwapped ? Place.AlongRight(900) : Place.AlongLeft(900) };
        // It does not spring back, so the chosen direction stays when the finger goes.
        stick = new Joystick(left) { Place = Hand(72, 36), SpringsBack = false, Name = "direction" };
        stick.Moved += OnJoystrickShotDirectionDrag;
        stick.LetGo += OnJoystickShotDirectionPointerUp;
        // Only a press counts as use. JoyStickAutomate moves the knob through its value, so the
        // demonstration does not mark the stick as used, and a real press ends it.
        stick.Pressed += _ => hasUsedStick = true;
        stick.Dragged += SeeSticks;
        stick.SetActive(!IsSwipe);
        tooHard = new Label(left, "", Style.Label, Colour.Sun) { Outline = 5, Drop = 3, TakesInput = false, Name = "hard to hit there" };
        leftKeys = new Row(left, "keys of the feet") { Gap = 12 };
        turnHint = new KeyHint(leftKeys, "TURN", new("A", "STICK"), new("D", "")) { CanBeHeld = true };
        feet = new FeetKeys(leftKeys, match);
    }

    private const float WholeField = 4000, DragsStick = 40, BesideStick = 396;

    /// <summary>Whoever drags where a stick stands wants one.</summary>
    private void SeeSticks(Pointer pointer)
    {
        // Measured straight from where the pointer went down, not along its path: from (100, 100)
        // to (130, 130) is about 42 and brings the sticks, to (128, 128) is just under 40 and does
        // not.
        if (!Sticks.AreInHand && !isLedByMouse && Vector2.Distance(pointer.Start, pointer.Position) > DragsStick) ShowSticks(true);
    }

    /// <summary>With the sticks in their corners the keys stand beside them, without them at the very edge.</summary>
    private void ShowSticks(bool on)
    {
        Sticks.AreInHand = on;
        // Unseen, not switched off: SeeSticks waits for their drags to bring them back.
        stick.IsUnseen = scopeStick.IsUnseen = !on;
        // In swipe play the direction stick is off, so the keys of the feet keep their corner even
        // when the scope stick shows.
        var isBesideStick = on && !IsSwipe;
        leftKeys.Place = isBesideStick ? Hand(BesideStick, 68) : Hand(48, 32);
        rightKeys.Place = on ? OtherHand(BesideStick, 68) : OtherHand(48, 32);
        // Beside a stick there is room for two keys; then come the batter's feet.
        feet.DownPitch.SetParent(isBesideStick ? left : leftKeys);
        // Beside the stick it stands 76 above the row (144 against 68); back in the row it needs
        // no place of its own.
        feet.DownPitch.Place = isBesideStick ? Hand(BesideStick, 144) : default;
        tooHard.Place = isBesideStick ? Hand(204, 352) : Hand(48, 116);
        turnHint.SetActive(!on && !IsSwipe);
        hitHint.SetActive(!on);
    }

    /// <summary>A place under the hand that gives the direction, and one under the hand that aims.</summary>
    private Place Hand(float x, float y) => IsSwapped ? Place.BottomRight(x, y) : Place.BottomLeft(x, y);

    /// <summary>
    /// The opposite corner to Hand: 72 counts from the right edge, or from the left when swapped.
    /// The containers choose their side by the same flag, and the two must agree.
    /// </summary>
    private Place OtherHand(float x, float y) => IsSwapped ? Place.BottomLeft(x, y) : Place.BottomRight(x, y);
}
