using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

public enum ShotType { eGround, eLob, eDefence, ePower, eSkill }

/// <summary>A stick for the direction, and a key for each kind of shot.</summary>
public sealed class BattingControllerOptionB : OlderBatting
{
    private const float DefaultShotAngle = 25, StraightBat = 2, LeastLean = 0.36f, Dimmed = 0.4f;

    private static readonly (ShotType Kind, string Sign, string Word, float Force, bool IsLofted)[] Shots =
    [
        (ShotType.eGround, "run", "GROUND", 95, false), (ShotType.eLob, "loft", "LOB", 60, true), (ShotType.eDefence, "shield", "BLOCK", 20, false), (ShotType.ePower, "fire", "POWER", 95, true),
    ];

    private readonly RoundKey[] keys = new RoundKey[Shots.Length];
    private Joystick stick = null!;
    private float force;
    private bool isLofted, hasTurned;

    protected override WayStep Next => !hasTurned ? new WayStep(stick, HandAnimTutorial.HandAnimType.Hand_Rotate, "Turn the stick: there goes your shot", new(90, 40))
        : new WayStep(keys[0], HandAnimTutorial.HandAnimType.Hand_Tap, "Four shots. Press one when the ball is there", IsLast: true);

    protected override WayStep Hit => new(keys[0], HandAnimTutorial.HandAnimType.Hand_Tap, "PRESS NOW!");
    protected override string CallsBall => "PRESS ANY KEY: THEN THE BALL COMES";
    protected override float Force => force;
    protected override Vector2 StepsPlace => new(420, 72);
    public override float GetFinalVerticalForce() => isLofted && Match.AtWork.Striker.CanLift ? 1 : 0;

    private float Default => Match.StrikerIsLefty ? 360 - DefaultShotAngle : DefaultShotAngle;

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
        for (var i = 0; i < Shots.Length; i++)
        {
            var (index, shot) = (i, Shots[i]);
            keys[i] = new RoundKey(Controls, shot.Sign, shot.Word, () => OnClickShotBtn(index), 76) { Place = Place.BottomRight(72 + 176 * (1 - i % 2), 72 + 186 * (1 - i / 2)) };
        }
    }

    protected override void Begin()
    {
        (force, isLofted, hasTurned) = (0, false, false);
        stick.Value = Vector2.Zero;
        Loft.SetActive(false);
        Aim(Default);
        foreach (var key in keys) (key.Opacity, key.IsLit) = (Dimmed, false);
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
        var turn = Arrows.X * 120 * Time.Delta;
        if (turn != 0)
        {
            hasTurned = true;
            Aim(Angle + turn);
            var (sin, cos) = MathF.SinCos(float.DegreesToRadians(Angle));
            stick.Value = new Vector2(sin, cos);
        }
        // Four keys in a row under one hand; Space is the plain one.
        Key[] numbers = [Key.Z, Key.X, Key.C, Key.V];
        for (var i = 0; i < numbers.Length; i++)
            if (keys[i].IsEnabled && (KeysPressed.Contains(numbers[i]) || (i == 0 && KeysPressed.Contains(Key.Space)))) keys[i].Click();
        Way.Roll(Angle, MathF.Min(Shots[0].Force, OlderWays.MostPower) * Match.AtWork.Striker.Power, isLofted: false);
    }

    private void OnClickShotBtn(int index)
    {
        if (IsWaiting)
        {
            BeReady(isSure: true);
            return;
        }
        var shot = Shots[index];
        if (shot.Kind == ShotType.eDefence) Aim(StraightBat);
        (force, isLofted) = (shot.Force, shot.IsLofted);
        keys[index].Punch(1.5f, 0.18f);
        Play();
    }
}
