using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>
/// Two sticks: one pulls the shot back like a sling, the other one brings a pointer over the place where the ball will be. To let go hits.
/// For a mouse and its keyboard the sticks are not drawn: the pointer goes where the mouse is, and A, D, W and S pull.
/// </summary>
public sealed class BattingControllerOptionD : OlderBatting
{
    private const string AsSling = "OlderBattingSling", ByPower = "OlderBattingHitsByPower", Mirror = "OlderBattingMirrored";

    /// <summary>How far a knob goes from its middle, in the units that force is counted in.</summary>
    private const float FullWay = 200;

    private const float BesideStick = 420, Edge = 48, Lower = 32, Gap = 12, DragsStick = 40, BesideHand = 110;

    private Joystick power = null!, cross = null!;
    private Widget grass = null!;
    private KeyHint pull = null!, hit = null!;
    private RoundKey[] options = [];
    private ScopeDot ball = null!;
    private ScopeDot[] decoys = [];
    private PointerRing pointer = null!;
    private Label reading = null!;
    private Vector2 lastHover = new(-1);
    private float distance;
    private bool isHeldByKey, isHeldByMouse, isAtRest;

    private bool IsPulled => distance >= FullWay / 4;

    protected override WayStep Next => Sticks.AreInHand
        ? !IsPulled ? new WayStep(power, HandAnimTutorial.HandAnimType.Hand_Drag, "Pull back like a slingshot to aim and add power", new(0, -110))
            : new WayStep(cross, HandAnimTutorial.HandAnimType.Hand_Drag,
                "This stick moves the ring: hold it, and cover the red ball", new(-90, 30), IsLast: true)
        : !IsPulled ? new WayStep(pull, HandAnimTutorial.HandAnimType.Hand_Tap,
            KeyCap.IsPad ? "The stick aims your shot and sets its power" : "A and D aim your shot, W adds power", Above: RoomForHand)
            : new WayStep(pointer, HandAnimTutorial.HandAnimType.Hand_Hold, KeyCap.IsPad ? "Hold A: the ring finds the red ball"
                : "The mouse moves the ring: hold its button, and cover the red ball", IsLast: true, Above: BesideHand, Arrow: BesideRing);

    protected override WayStep Hit => Sticks.AreInHand ? new(cross, HandAnimTutorial.HandAnimType.Hand_Release, "RING ON THE BALL? LET GO!")
        : new(pointer, HandAnimTutorial.HandAnimType.Hand_Release, "RING ON THE BALL? LET GO!", Above: BesideHand, Arrow: BesideRing);

    /// <summary>Away from the batter.</summary>
    private VanishingPopupItemTypes BesideRing => Match.StrikerIsLefty ? VanishingPopupItemTypes.ArrowRight : VanishingPopupItemTypes.ArrowLeft;

    protected override string ForMore => "PULL FARTHER FOR MORE";

    /// <summary>A quarter of all force is there from the beginning, the rest with the pull.</summary>
    protected override float Force => 25 + (Math.Clamp(distance, 10, FullWay) - 10) * 75 / (FullWay - 10);

    protected override Vector2 StepsPlace => Sticks.AreInHand ? new(BesideStick, 72) : new(Edge + pull.Width + Gap, Lower);
    protected override Vector2 LoftPlace => Sticks.AreInHand ? new(BesideStick, 72) : new(Edge + hit.Width + Gap, Lower);

    protected override bool IsMirrored => Sticks.AreInHand && Is(Mirror, 0);
    protected override bool HasToFindBall => true;
    protected override Widget[] Grips => Sticks.AreInHand ? [power, cross] : [power, cross, grass];
    protected override string CallsBall => Sticks.InWords("HOLD THE YELLOW STICK TO START THE DELIVERY");

    private static bool Is(string option, int usual) => Preferences.GetInt(option, usual) == 1;

    protected override void Build()
    {
        grass = new Widget(Controls, "field") { Place = Place.Fill() };
        grass.Pressed += TakeRing;
        grass.Dragged += finger => LeadRing(finger.Position);
        grass.Released += _ =>
        {
            if (isHeldByMouse) LetGo(true);
            isHeldByMouse = false;
        };
        ball = new ScopeDot(Controls) { Place = Place.BottomLeft(width: 72, height: 72).About(0.5f, 0.5f), Name = "ball pointer", TakesInput = false };
        // Bowlers who throw several balls show as many red ones.
        decoys = [.. Enumerable.Range(0, 2).Select(_ => new ScopeDot(Controls) { Place = ball.Place, Name = "decoy", TakesInput = false })];
        pointer = new PointerRing(Controls) { Place = Place.BottomLeft().About(0.5f, 0.5f) };
        pointer.Add<StaysInPicture>();
        power = new Joystick(Controls) { Place = Place.BottomLeft(72, 72), SpringsBack = false, Name = "force" };
        reading = new Label(power, "", Style.Heading, Colour.White) { Place = Place.Top(-56), Outline = 5, Drop = 3 };
        cross = new Joystick(Controls, "target", tone: Role.Sun) { Place = Place.BottomRight(72, 72), Name = "crosshair" };
        power.Moved += Pull;
        power.LetGo += _ => LetGo(Is(ByPower, 0));
        cross.Dragged += finger => LeadRing(pointer.At + finger.Delta * 2);
        cross.LetGo += _ => LetGo(!Is(ByPower, 0));
        foreach (var stick in new[] { power, cross }) stick.Dragged += SeeSticks;
        pull = new KeyHint(Controls, "AIM", new("W", "STICK"), new("A", ""), new("S", ""), new("D", ""))
        {
            Place = Place.BottomLeft(Edge, Lower), CanBeHeld = true,
        };
        hit = new KeyHint(Controls, "HIT", new KeyCap(KeyCap.Mouse, "A", "SPACE")) { Place = Place.BottomRight(Edge, Lower) };
        // Above the keys for a step, and below what he reads of his last stroke; over the stick stands the one for the ability.
        options = [Option("hand", "SLING", AsSling, 1, 396), Option("bat", "PULL HITS", ByPower, 0, 516), Option("swap", "MIRROR", Mirror, 0, 636)];
        ShowSticks(Sticks.AreInHand);
    }

    /// <summary>Whoever drags where a stick stands wants one; whoever presses on the field leads the ring with his mouse.</summary>
    private void SeeSticks(Pointer finger)
    {
        if (!Sticks.AreInHand && Vector2.Distance(finger.Start, finger.Position) > DragsStick) ShowSticks(true);
    }

    private void ShowSticks(bool on)
    {
        Sticks.AreInHand = on;
        power.IsUnseen = cross.IsUnseen = !on;
        pull.SetActive(!on);
        hit.SetActive(!on);
        PlaceSticks();
    }

    private void PlaceSticks()
    {
        (power.Place, cross.Place) = IsMirrored ? (Place.BottomRight(72, 72), Place.BottomLeft(72, 72)) : (Place.BottomLeft(72, 72), Place.BottomRight(72, 72));
        PlaceKeys();
    }

    private void TakeRing(Pointer finger)
    {
        if (Sticks.AreInHand) ShowSticks(false);
        isHeldByMouse = true;
        LeadRing(finger.Position);
    }

    private void LeadRing(Vector2 to) => (pointer.At, isAtRest) = (Within(to), false);

    /// <summary>The ring waits where most balls come, also while the camera still comes closer.</summary>
    private void Rest() =>
        pointer.At = Within(OnCanvas(new Vector3(Match.mBatsmanManager.GetStrikerBatsmanPos.X + (Match.StrikerIsLefty ? -0.55f : 0.55f), 0.75f, -11)));

    /// <summary>The ring is the mouse's own arrow, also before it is pressed.</summary>
    private void FollowMouse()
    {
        var hover = Game.Current.Host.Hover;
        if (hover == lastHover) return;
        var isFirst = lastHover.X < 0;
        lastHover = hover;
        if (!isFirst && !Sticks.AreInHand && !cross.IsHeld && !power.IsHeld && !isHeldByKey) LeadRing(Game.Service<Canvases>().FromWindow(hover));
    }

    private RoundKey Option(string sign, string word, string option, int usual, float aside)
    {
        RoundKey key = null!;
        key = new RoundKey(Controls, sign, word, () =>
        {
            Preferences.Set(option, Is(option, usual) ? 0 : 1);
            key.IsLit = Is(option, usual);
            PlaceSticks();
        }, 46) { Place = Place.BottomLeft(aside, 236), IsLit = Is(option, usual) };
        return key;
    }

    protected override void Begin()
    {
        distance = 0;
        power.Value = Vector2.Zero;
        reading.Text = "";
        isHeldByKey = isHeldByMouse = false;
        Aim(Match.StrikerIsLefty ? 335 : 25);
        foreach (var dot in (ReadOnlySpan<ScopeDot>)[ball, .. decoys]) dot.SetActive(false);
        isAtRest = true;
        Rest();
    }

    protected override void OnBallComes() => ball.SetActive(true);

    /// <summary>The sling turns twice as far as the hand: pulled down it shoots straight ahead, and half a circle below reaches every place.</summary>
    private void Pull(Vector2 value)
    {
        distance = value.Length() * FullWay;
        var pulled = Angles.Wrap(float.RadiansToDegrees(MathF.Atan2(value.X, value.Y)));
        Aim(Is(AsSling, 1) ? 2 * pulled : pulled);
        reading.Text = $"{(int)MathF.Min(distance * 91 / 180 + 10, 100)}%";
    }

    protected override void Follow()
    {
        foreach (var option in options) option.SetActive(!IsTaught && Sticks.AreInHand);
        var lean = Arrows + pull.HeldCap switch { 0 => Vector2.UnitY, 1 => -Vector2.UnitX, 2 => -Vector2.UnitY, 3 => Vector2.UnitX, _ => default };
        if (lean.X != 0) Aim(Angle + lean.X * 120 * Time.Delta);
        if (lean.Y != 0) distance = Math.Clamp(distance + lean.Y * FullWay * Time.Delta, 0, FullWay);
        Way.Flight(Angle, MathF.Min(distance * 91 / 180 + 10, 100), Loft.IsLit);
        FollowBall();
        FollowMouse();
        isAtRest &= IsWaiting;
        if (isAtRest) Rest();
        isHeldByKey |= KeysHeld.Contains(Key.Space);
        var isHeld = cross.IsHeld || isHeldByKey || isHeldByMouse;
        if (isHeld) BeReady();
        ShowWay(isHeld);
        if (!isHeldByKey) return;
        // Without a mouse the ring finds the ball by itself.
        if (ball.IsActive) pointer.At = Vector2.Lerp(pointer.At, ball.At, Math.Clamp(7 * Time.Delta, 0, 1));
        if (!KeysHeld.Contains(Key.Space)) LetGo(true);
    }

    /// <summary>Where the bat will meet the ball. The nearer the ball, the larger and the greener it is shown.</summary>
    private void FollowBall()
    {
        if (!ball.IsActive) return;
        var (view, z) = (Match.AtWork.View, Match.BallPosition.Z);
        (ball.At, ball.Opacity) = (OnCanvas(Match.Trajectory.GetPredictedBallHitPos()), view.Dot);
        ball.Scale = (12 - MathF.Max(z, -8.5f)) / 20.5f * 1.2f + 0.1f;
        Deceive(decoys[0], view.FalseDot);
        Deceive(decoys[1], view.OtherFalseDot);
        pointer.Tint = z switch
        {
            >= -8.5f and < -2 => Pen.Mix(SKColors.White, Green, (z + 2) / -6.5f),
            >= -14 and < -8.5f => Pen.Mix(Green, SKColors.White, (z + 8.5f) / -5.5f), _ => pointer.Tint,
        };
    }

    private void Deceive(ScopeDot decoy, Vector3? place)
    {
        decoy.SetActive(place.HasValue);
        if (place is { } at) (decoy.At, decoy.Scale) = (OnCanvas(at), ball.Scale);
    }

    private static SKColor Green => Theme.Current[Role.Leaf].Light;

    private void LetGo(bool hits)
    {
        isHeldByKey = false;
        if (hits && IsBallComing) Play(isOff: (pointer.At - ball.At).Length() > pointer.Width / 2);
    }

    private static Vector2 Within(Vector2 at)
    {
        var (low, high) = (OnCanvas(new Vector3(-1.8f, 0, -8.5f)), OnCanvas(new Vector3(1.8f, 2.4f, -8.5f)));
        return Vector2.Clamp(at, Vector2.Min(low, high) - new Vector2(0, 81), Vector2.Max(low, high));
    }

    private static Vector2 OnCanvas(Vector3 point) => Camera.Main?.ToCanvas(point) ?? default;

    /// <summary>The plain ring that the right stick moves.</summary>
    private sealed class PointerRing : Widget
    {
        public PointerRing(SceneObject parent) : base(parent, "control pointer") => (OwnSize, TakesInput) = (new Vector2(150), false);

        public SKColor Tint { get; set; } = SKColors.White;

        protected override void Draw(Brush brush)
        {
            brush.Arc(Width / 2, Height / 2, Width / 2, 18, 0, 360, Theme.Current[Role.Ink].Base);
            brush.Arc(Width / 2, Height / 2, Width / 2 - 4, 9, 0, 360, Tint);
        }
    }
}
