using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>What lies under the batter's hands: on one side the scope's stick and the keys of the bat, on the other his direction and his feet.</summary>
public sealed class BattingKeys : BattingPart
{
    private const float DragsStick = 40, BesideStick = 396, OutOfSight = 500, SecondsToSlide = 0.3f;

    private readonly Row ofBat, ofFeet;
    private readonly KeyHint hit;

    public BattingKeys(BattingControllerOptionC controls) : base(controls)
    {
        Right = new Widget(controls.Object, "right controls") { Place = Swipe.IsSwapped ? Place.AlongLeft(900) : Place.AlongRight(900) };
        // Behind all other keys it can be taken everywhere on the field.
        ScopeStick = new Joystick(Right, "target", tone: Role.Sun)
        {
            Place = Far(72, 36), Name = "scope stick", IsEndless = true, HearsEveryFinger = IsSwipe,
        };
        ScopeStick.Pressed += pointer => { if (Hand.Accepts(pointer)) Mouse.TakeScope(pointer); else Swipe.Begin(pointer); };
        ScopeStick.Dragged += pointer => { if (Hand.Is(pointer)) Hand.Drag(pointer.Delta); else Swipe.Follow(pointer); };
        ScopeStick.Released += pointer => { if (Hand.Is(pointer)) Hand.Release(); else Swipe.LetGo(); };
        // A press on the field leads the scope, and asks for no stick.
        ScopeStick.Dragged += pointer => { if (!Mouse.IsLeading) SeeSticks(pointer); };
        ofBat = new Row(Right, "keys of the bat") { Gap = 12 };
        AutoAimKey = new PlayKey(ofBat, "magnet", "AUTO", new("T", ""), () => AutoAim.OnClickAutolockBtn());
        LoftKey = new PlayKey(ofBat, "loft", "LOFT", new("SHIFT", "RT"), () => Loft.OnClickLoftBtn()) { Glows = true };
        hit = new KeyHint(ofBat, "HIT", new KeyCap(KeyCap.Mouse, "A", "SPACE"));

        Left = new Widget(controls.Object, "left controls") { Place = Swipe.IsSwapped ? Place.AlongRight(900) : Place.AlongLeft(900) };
        Stick = new Joystick(Left) { Place = Near(72, 36), SpringsBack = false, Name = "direction" };
        Stick.Moved += value => Steering.FollowStick(value);
        Stick.LetGo += value => Steering.LeaveStick(value);
        Stick.Pressed += _ => Steering.TakeStick();
        Stick.Dragged += SeeSticks;
        Stick.SetActive(!IsSwipe);
        TooHard = new Label(Left, "", Style.Label, Colour.Sun) { Outline = 5, Drop = 3, TakesInput = false, Name = "hard to hit there" };
        ofFeet = new Row(Left, "keys of the feet") { Gap = 12 };
        Turn = new KeyHint(ofFeet, "TURN", new("A", "STICK"), new("D", "")) { CanBeHeld = true };
        Feet = new FeetKeys(ofFeet, Match);
        foreach (var keys in new[] { ofBat, ofFeet }) keys.Add<StepsBack>(row => row.Seen = () => Seen);
    }

    public Widget Left { get; }
    public Widget Right { get; }
    public Joystick Stick { get; }
    public Joystick ScopeStick { get; }
    public PlayKey LoftKey { get; }
    public PlayKey AutoAimKey { get; }
    public KeyHint Turn { get; }
    public FeetKeys Feet { get; }

    /// <summary>Above the keys for the direction: there this ball is hard to hit.</summary>
    public Label TooHard { get; }

    public Widget TurnsShot => Sticks.AreInHand ? Stick : Turn;

    /// <summary>A place under the hand that gives the direction, and one under the hand that aims.</summary>
    public Place Near(float x, float y) => Swipe.IsSwapped ? Place.BottomRight(x, y) : Place.BottomLeft(x, y);

    private Place Far(float x, float y) => Swipe.IsSwapped ? Place.BottomLeft(x, y) : Place.BottomRight(x, y);

    /// <summary>Whoever drags where a stick stands wants one.</summary>
    private void SeeSticks(Pointer pointer)
    {
        if (!Sticks.AreInHand && Vector2.Distance(pointer.Start, pointer.Position) > DragsStick) ShowSticks(true);
    }

    /// <summary>With the sticks in their corners the keys stand beside them, without them at the very edge.</summary>
    public void ShowSticks(bool on)
    {
        Sticks.AreInHand = on;
        Stick.IsUnseen = ScopeStick.IsUnseen = !on;
        var isBesideStick = on && !IsSwipe;
        ofFeet.Place = isBesideStick ? Near(BesideStick, 68) : Near(48, 32);
        ofBat.Place = on ? Far(BesideStick, 68) : Far(48, 32);
        // Beside a stick there is room for two keys; then come the batter's feet.
        Feet.DownPitch.SetParent(isBesideStick ? Left : ofFeet);
        Feet.DownPitch.Place = isBesideStick ? Near(BesideStick, 144) : default;
        TooHard.Place = isBesideStick ? Near(204, 352) : Near(48, 116);
        Turn.SetActive(!on && !IsSwipe && !Hud.NewKeys.HasUsed("aim"));
        hit.SetActive(!on && !Hud.NewKeys.IsKnown("hit"));
    }

    /// <summary>Of whatever he plays with by now only the sign is there.</summary>
    private void LeaveOutWords()
    {
        var keys = Hud.NewKeys;
        (LoftKey.IsKnown, AutoAimKey.IsKnown) = (keys.IsKnown("loft"), keys.IsKnown("auto aim"));
        (Feet.Left.IsKnown, Feet.Right.IsKnown) = (keys.IsKnown("step"), keys.IsKnown("step"));
        (Feet.Forward.IsKnown, Feet.Back.IsKnown) = (keys.IsKnown("down the pitch"), keys.IsKnown("down the pitch"));
    }

    /// <summary>From the bowler's first step on one looks at him, and then at the ball alone. In his first matches a player has his keys in sight until then.</summary>
    private float Seen
    {
        get
        {
            const float faint = 0.4f;
            if (IsTutorial || Help.NeedsWords || mCurrentGamePlayState < GamePlayState.eBowlerRunnerUp) return 1;
            return Sticks.AreInHand || Fixture.FirstMatches != null && mCurrentGamePlayState < GamePlayState.eBowlerThrowBall ? faint : 0;
        }
    }

    public void Appear()
    {
        LeaveOutWords();
        ShowSticks(Sticks.AreInHand);
        foreach (var side in new[] { Left, Right })
        {
            side.SetActive(true);
            side.At = Aside(side);
            side.SlideTo(Vector2.Zero, SecondsToSlide).With(Eases.SineOut);
        }
    }

    public void Leave()
    {
        foreach (var side in new[] { Left, Right })
            if (side.IsActive) side.SlideTo(Aside(side), SecondsToSlide).With(Eases.SineOut).Then(() => side.SetActive(false));
    }

    public void Hide()
    {
        foreach (var side in new[] { Left, Right })
        {
            side.CancelTweens();
            side.SetActive(false);
        }
    }

    private Vector2 Aside(Widget side) => new((side == Left) != Swipe.IsSwapped ? -OutOfSight : OutOfSight, 0);

    /// <summary>Only those that a pupil needs for a step.</summary>
    public void ShowFor(CourseStep step, CourseControls shown)
    {
        bool Has(CourseControls control) => (shown & control) != 0;
        foreach (var side in new[] { Left, Right })
        {
            side.CancelTweens();
            side.SetActive(true);
            side.At = Vector2.Zero;
        }
        Stick.SetActive(Has(CourseControls.Aim) && !IsSwipe);
        ScopeStick.SetActive(Has(CourseControls.Stick));
        Turn.SetActive(Stick.IsActive && !Sticks.AreInHand);
        // As long as the ball stands still, the coach's hand shows it.
        hit.SetActive(ScopeStick.IsActive && !Sticks.AreInHand && !step.Stands);
        LoftKey.SetActive(Has(CourseControls.Loft | CourseControls.AlwaysLofted));
        LoftKey.TakesInput = Has(CourseControls.Loft);
        Feet.Hide();
        AutoAimKey.SetActive(false);
    }

    /// <summary>Shift lofts the shot, T lets the scope find the ball, F is his ability; Q, E, W and S move his feet.</summary>
    public void Listen()
    {
        // Whoever answers a question plays nothing.
        if (Match.IsHeld) return;
        var host = Game.Current.Host;
        if (LoftKey is { IsActive: true, TakesInput: true } && host.KeysPressed.Contains(Key.Shift)) LoftKey.Click();
        if (AutoAimKey.IsActive && host.KeysPressed.Contains(Key.T)) AutoAimKey.Click();
        if (IsTutorial) return;
        if (host.KeysPressed.Contains(Key.F)) AbilityUse.Call(Controls.Ability, aIsBatsman: true);
        Feet.Listen(host.KeysHeld, host.KeysPressed);
    }
}
