using System.Numerics;
using Quorvale.Engine;

namespace Quorvale.Tests;

// With the ball: he means one of a certain length, pace and turn, and his hand brings it about as well as the way allows.
public sealed partial class Person
{
    /// <summary>Good balls, all different: where one lands, its pace in percent, and its share of the turn, as far from its end as a wise man keeps.</summary>
    private static readonly (float Across, float Depth, float Speed, float Turn)[] Plan =
        [(0.05f, -11.2f, 85, 0.1f), (0.1f, -6.5f, 85, 0.7f), (0.1f, -11, 50, 0.5f), (0, -3, 88, 0.1f), (0.2f, -7, 45, 0.7f)];

    /// <summary>The one of them that is his special ball, where the way knows one.</summary>
    private const int Special = 2;

    private IEnumerator<bool>? ball;
    private double opened;
    private int bowled;
    private bool isSpecial;

    private static string Arm => OlderWays.Bowling[OlderWays.BowlingChoice].Name;
    private BowlingController Controls => (BowlingController)Match.mGamePlayUIController.playerControllerType!;

    private void BeginBowling() => ball = null;

    private void Bowl()
    {
        // Somebody calls an ability: he begins anew.
        if (Match.mCurrentGamePlayState is GamePlayState.eTriggerBattingAbility or GamePlayState.eTriggerBowlingAbility) ball = null;
        if (Match.mCurrentGamePlayState != GamePlayState.eBowlingControlSelection) return;
        if (ball == null)
        {
            // In a lesson the coach speaks first.
            if (Arm == "BAND" && Shown<Widget>("bowling ball") == null) return;
            opened = Time.Now;
            isSpecial = ++bowled % Plan.Length == Special;
        }
        (ball ??= Play(Plan[bowled % Plan.Length]).GetEnumerator()).MoveNext();
    }

    /// <summary>From the first look at the controls until the ball is on its way; each step is a frame.</summary>
    private IEnumerable<bool> Play((float Across, float Depth, float Speed, float Turn) meant)
    {
        foreach (var frame in Seconds(0.7f)) yield return frame;
        var turn = meant.Turn * (Match.Delivery.BallMovement.SpinDominantSide == 0 ? 1 : -1);
        if (Arm == "POINTER") foreach (var frame in PressAt(() => Wave(0.5f), meant.Speed / 100)) yield return frame;
        if (Arm != "SWIPE") foreach (var frame in MoveMark(meant.Across, meant.Depth)) yield return frame;
        if (Arm == "COLUMN") foreach (var frame in Press()) yield return frame;
        if (Arm is not ("BAND" or "SLIDER")) foreach (var frame in PressAt(Controls.GetFinalSpinValue, turn)) yield return frame;
        foreach (var frame in Arm switch
        {
            "BAND" => Pull(meant.Speed / 100, turn),
            "BARS" => HoldFor(((isSpecial ? Shown<SpeedColumn>("speed meter")?.Marked : null) ?? meant.Speed / 100 * 9) * 0.12f - 0.06f),
            "COLUMN" => HoldFor(meant.Speed / 100 * 0.9f * 0.61f),
            "SWIPE" => SwipeUp(meant.Across, meant.Depth, meant.Speed),
            "ZONES" => PressAt(() => Wave(1.2f), 0.1f + meant.Speed / 100 * 0.75f),
            "SLIDER" => HoldFor(meant.Speed / 100 * 0.9f),
            _ => Press(),
        }) yield return frame;
    }

    private static IEnumerable<bool> Seconds(float seconds)
    {
        for (var end = Time.Now + seconds; Time.Now < end;) yield return true;
    }

    /// <summary>What runs up and down by itself.</summary>
    private float Wave(float seconds)
    {
        var passed = (float)((Time.Now - opened) / seconds % 2);
        return passed <= 1 ? passed : 2 - passed;
    }

    /// <summary>With the keys, until it lies where he wants it.</summary>
    private IEnumerable<bool> MoveMark(float x, float z)
    {
        (x, z) = (x + Normal() * 0.05f, Math.Clamp(z + Normal() * Skill.LengthError * 0.2f, -11.4f, -2.6f));
        for (var end = Time.Now + 3; Time.Now < end;)
        {
            var (aside, ahead) = (Match.Trajectory.P3.X - x, Match.Trajectory.P3.Z - z);
            Lean(Key.Left, Key.Right, MathF.Abs(aside) > 0.08f ? aside : 0);
            Lean(Key.Down, Key.Up, MathF.Abs(ahead) > 0.25f ? ahead : 0);
            if (MathF.Abs(aside) <= 0.08f && MathF.Abs(ahead) <= 0.25f) break;
            yield return true;
        }
        Lean(Key.Left, Key.Right, 0);
        Lean(Key.Down, Key.Up, 0);
        yield return true;
    }

    private IEnumerable<bool> Press()
    {
        Tap(Key.Space);
        foreach (var frame in Seconds(Arm == "POINTER" ? 0.3f : 0.15f)) yield return frame;
    }

    private IEnumerable<bool> PressAt(Func<float> what, float wanted)
    {
        foreach (var frame in WaitFor(what, wanted)) yield return frame;
        foreach (var frame in Press()) yield return frame;
    }

    /// <summary>What moves is expected where it will be; he is a little early or late.</summary>
    private IEnumerable<bool> WaitFor(Func<float> what, float wanted)
    {
        const float frame = 1 / 60f;
        var (error, last, before) = (Normal() * Skill.TimingError, what(), float.NaN);
        for (var end = Time.Now + 6; Time.Now < end;)
        {
            yield return true;
            var now = what();
            var seen = now - (now - last) / frame * error;
            if (!float.IsNaN(before) && (before - wanted) * (seen - wanted) <= 0) break;
            (last, before) = (now, seen);
        }
    }

    private IEnumerable<bool> HoldFor(float seconds)
    {
        if (Keys.Add(Key.Space)) Game.Current.Host.KeysPressed.Add(Key.Space);
        foreach (var frame in Seconds(seconds + Normal() * Skill.TimingError)) yield return frame;
        Keys.Remove(Key.Space);
        yield return true;
    }

    private IEnumerable<bool> Pull(float far, float turn)
    {
        var rest = Shown<Widget>("bowling ball")!.Middle;
        Touch(rest, TouchPhase.Began);
        yield return true;
        for (var i = 1; i <= 12; i++)
        {
            Touch(rest - new Vector2(0, 130 * far * i / 12 + Normal()), TouchPhase.Moved);
            yield return true;
        }
        var (needle, meter) = (Shown<NeedleMeter>("needle")!,
            new BowlingMeter(Match.CurrentBowler.GetCharacterData, Match.mFielderManager.mCurrentBowler!.Attribute.GetCurrentTurnLevelIndex, []));
        var special = (meter.GetVaitionballIndex + 0.5f) * 2 / meter.allSegmentsType.Length - 1;
        foreach (var frame in isSpecial ? WaitFor(() => needle.Needle, special) : WaitFor(Controls.GetFinalSpinValue, turn)) yield return frame;
        Touch(at, TouchPhase.Ended);
        yield return true;
    }

    /// <summary>Its length is the length of the ball, its haste the pace, its end the line.</summary>
    private IEnumerable<bool> SwipeUp(float x, float z, float speed)
    {
        var tall = Game.Service<Canvases>().Units.Y;
        var share = (z > -8 ? 0.15f + (-4 - z) / 4 * 0.2f : 0.35f + (-8 - z) / 4 * 0.2f) + Normal() * Skill.LengthError * 0.02f;
        var line = Match.Marker;
        var aside = ((x - line.mRangPitchBourderX1) / (line.mRangPitchBourderX2 - line.mRangPitchBourderX1) * 2 - 1) * 400 + Normal() * Skill.AimError;
        var seconds = float.Lerp(0.55f, 0.12f, (speed - 10) / 90) + Normal() * Skill.TimingError;
        var (from, frames) = (new Vector2(900, 180), Math.Max(3, (int)(seconds * 60)));
        Touch(from, TouchPhase.Began);
        yield return true;
        for (var i = 1; i <= frames; i++)
        {
            Touch(from + new Vector2(aside, Math.Clamp(share, 0.17f, 0.8f) * tall) * i / frames, TouchPhase.Moved);
            yield return true;
        }
        Touch(at, TouchPhase.Ended);
        yield return true;
    }
}
