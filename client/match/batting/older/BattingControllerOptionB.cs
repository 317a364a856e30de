using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

public enum ShotType { eGround, eLob, eDefence, ePower, eSkill }

/// <summary>A and D turn the shot, or a stick for whoever touches the screen, and each kind of shot has its key.</summary>
public sealed class BattingControllerOptionB : OlderBatting
{
    private const float StraightBat = 2, LeastLean = 0.36f, Dimmed = 0.75f, LeftEdge = 48, LowerEdge = 32, Gap = 12;

    /// <summary>Four keys in a row under one hand.</summary>
    private static readonly (ShotType Kind, Key Key, KeyCap Cap, string Sign, string Word, float Force, bool IsLofted)[] Shots =
    [
        (ShotType.eGround, Key.Z, new("Z", "A"), "run", "GROUND", 95, false), (ShotType.eLob, Key.X, new("X", "UP"), "loft", "LOB", 60, true),
        (ShotType.eDefence, Key.C, new("C", "B"), "shield", "BLOCK", 20, false), (ShotType.ePower, Key.V, new("V", "RT"), "fire", "POWER", 95, true),
    ];

    private readonly PlayKey[] keys = new PlayKey[Shots.Length];
    private bool hasStick = Sticks.AreInHand;
    private Joystick stick = null!;
    private KeyHint turn = null!;
    private Row row = null!;
    private float force;
    private bool isLofted, hasTurned;

    protected override WayStep Next =>
        hasTurned ? new(row, HandAnimTutorial.HandAnimType.Hand_Tap, "Four shots: press one when the ball arrives", IsLast: true, Above: RoomForHand)
        : hasStick ? new(stick, HandAnimTutorial.HandAnimType.Hand_Rotate, "Turn the stick to aim your shot", new(90, 40))
        : new(turn, HandAnimTutorial.HandAnimType.Hand_Tap, KeyCap.IsPad ? "The stick aims your shot" : "A and D aim your shot", Above: RoomForHand);

    protected override WayStep Hit => new(row, HandAnimTutorial.HandAnimType.Hand_Tap, "PRESS NOW!", Above: RoomForHand);
    protected override string CallsBall => "PRESS ANY KEY TO START THE DELIVERY";
    protected override string ForMore => "POWER HITS HARDEST";
    protected override float Force => force;
    protected override Vector2 StepsPlace => hasStick ? new(420, 72) : new(LeftEdge + turn.Width + Gap, LowerEdge);
    public override float GetFinalVerticalForce() => isLofted && Match.AtWork.Striker.CanLift ? 1 : 0;

    private float Default => Match.mBatsmanManager.Gaps.DefaultShotAngle;

    /// <summary>Turning takes longer than a ball that comes: one key swings the shot round to where this one is easier to hit.</summary>
    protected override string? KeyToEasierSide => hasStick || KeyCap.IsPad ? null : "S";

    protected override void Build()
    {
        stick = new Joystick(Controls) { Place = Place.BottomLeft(72, 72), SpringsBack = false, Name = "direction" };
        stick.Moved += value => { if (value.Length() > LeastLean) Aim(float.RadiansToDegrees(MathF.Atan2(value.X, value.Y))); };
        stick.LetGo += value =>
        {
            hasTurned = true;
            // A stick that was leant keeps to its rim; a tap takes the direction back.
            stick.Value = value.Length() > LeastLean ? Vector2.Normalize(value) : Vector2.Zero;
            if (value.Length() <= LeastLean) Aim(Default);
            BeReady();
        };
        turn = new KeyHint(Controls, "TURN", new("A", "STICK"), new("D", "")) { Place = Place.BottomLeft(LeftEdge, LowerEdge), CanBeHeld = true };
        ShowStick(hasStick);
        row = new Row(Controls, "shots") { Place = Place.BottomRight(LeftEdge, LowerEdge), Gap = Gap };
        for (var i = 0; i < Shots.Length; i++)
        {
            var (index, shot) = (i, Shots[i]);
            keys[i] = new PlayKey(row, shot.Sign, shot.Word, shot.Cap, () => OnClickShotBtn(index));
        }
    }

    /// <summary>Whoever turns his shot with keys needs none.</summary>
    private void ShowStick(bool on)
    {
        Sticks.AreInHand = hasStick = on;
        stick.SetActive(on);
        turn.SetActive(!on);
        PlaceKeys();
    }

    protected override void Begin()
    {
        (force, isLofted, hasTurned) = (0, false, false);
        stick.Value = Vector2.Zero;
        Loft.SetActive(false);
        Aim(Default);
        foreach (var key in keys) (key.Opacity, key.IsLit) = (Dimmed, false);
        keys[(int)ShotType.eLob].Sign = Match.AtWork.Striker.CanLift ? "loft" : "lock";
    }

    protected override void OnBallComes()
    {
        foreach (var key in keys) key.Opacity = 1;
    }

    protected override void Follow()
    {
        stick.Heading = Angle;
        // Who presses one before the bowler runs calls for the ball.
        foreach (var key in keys) key.IsEnabled = IsBallComing || IsWaiting;
        // A lob along the ground is none.
        keys[(int)ShotType.eLob].IsEnabled &= Match.AtWork.Striker.CanLift;
        if (KeyToEasierSide != null && (KeysPressed.Contains(Key.S) || KeysPressed.Contains(Key.Down)) && TurnToEasierSide is { } round) Aim(Angle + round);
        var way = Arrows.X + turn.HeldCap switch { 0 => -1, 1 => 1, _ => 0 };
        if (way != 0)
        {
            if (hasStick) ShowStick(false);
            hasTurned = true;
            Aim(Angle + way * 120 * Time.Delta);
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians(Angle));
            stick.Value = new Vector2(sin, cos);
        }
        for (var i = 0; i < Shots.Length; i++)
        {
            if (!keys[i].IsEnabled || !KeysPressed.Contains(Shots[i].Key) && !KeysPressed.Contains(OnPad(Shots[i].Kind))) continue;
            if (hasStick) ShowStick(false);
            keys[i].Click();
        }
        Way.Roll(Angle, MathF.Min(Shots[0].Force, OlderWays.MostPower) * Match.AtWork.Striker.Power, isLofted: false);
    }

    /// <summary>
    /// What a gamepad's button for it is as a key. On the keyboard itself Space plays the plain shot, and whoever touches
    /// an arrow or Shift there only wants to aim.
    /// </summary>
    private static Key OnPad(ShotType shot) => shot switch
    {
        ShotType.eGround => Key.Space,
        ShotType.eLob when KeyCap.IsPad => Key.Up,
        ShotType.ePower when KeyCap.IsPad => Key.Shift,
        _ => Key.None,
    };

    private void OnClickShotBtn(int index)
    {
        keys[index].CancelTweens();
        keys[index].Punch(1.5f, 0.18f);
        if (IsWaiting)
        {
            BeReady(isSure: true);
            return;
        }
        var shot = Shots[index];
        if (shot.Kind == ShotType.eDefence) Aim(StraightBat);
        (force, isLofted) = (shot.Force, shot.IsLofted);
        Play();
    }
}
