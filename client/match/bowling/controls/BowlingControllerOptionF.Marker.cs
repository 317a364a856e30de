using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

// The mark on the pitch: a finger drags it, and so do the keys, also while the mouse holds the ball.
public sealed partial class BowlingControllerOptionF
{
    /// <summary>Canvas units a second that a key moves the mark at first, and after a moment.</summary>
    private const float SlowKey = 120, FastKey = 480, KeyGetsFastIn = 0.5f;

    /// <summary>The names of the lengths keep clear of a mark at the edge.</summary>
    private const float BesidePitch = 44;

    /// <summary>The mark follows the finger.</summary>
    private bool isUpdateMove;

    private bool isMarkerUsed;
    private float keyHeldFor;

    /// <summary>The coach has taken this press and puts the mark where it belongs.</summary>
    private bool isCoachs;

    /// <summary>One key after the other brings it to its place: only a hand that rests has put it there.</summary>
    private const float HandRests = 0.4f;

    private void OnBowlingPointerDown(Pointer pointer)
    {
        if (match.Lesson.TutorialController.tutorialV2_PhyscenemanegerEvents.TriggerOnPoniterDown()) return;
        if (isAssisting) OpenAfterAssist();
        if (pointer.Id != PullingButton) match.Marker.PointTo(pointer.Position);
        MoveMark(true, pointer.Position);
    }

    private void OnBowlingPointerUp()
    {
        if (!isUpdateMove) return;
        MoveMark(false);
        UseMark();
        match.Lesson.TutorialController.tutorialV2_PhyscenemanegerEvents.TriggerOnPoniterUp();
    }

    private void MoveMarkByKeys()
    {
        var way = isLocked || !field.IsActive ? Vector2.Zero : KeysWay;
        if (way == Vector2.Zero)
        {
            if (keyHeldFor > 0)
            {
                if (!isUpdateMove) MoveMark(false);
                if (match.IsTutorial) this.After(HandRests, TellWhereItLies);
            }
            (keyHeldFor, isCoachs) = (0, false);
            return;
        }
        if (isCoachs) return;
        if (keyHeldFor == 0)
        {
            if (isCoachs = match.Lesson.TutorialController.tutorialV2_PhyscenemanegerEvents.TriggerOnPoniterDown()) return;
            ShowLengths(true);
            UseMark();
        }
        keyHeldFor += Time.Delta;
        match.Marker.UpdateMarkerPosition(way * (float.Lerp(SlowKey, FastKey, MathF.Min(keyHeldFor / KeyGetsFastIn, 1)) * Time.Delta));
    }

    private void TellWhereItLies()
    {
        if (keyHeldFor == 0 && !isUpdateMove) match.Lesson.TutorialController.tutorialV2_PhyscenemanegerEvents.TriggerOnPoniterUp();
    }

    private Vector2 KeysWay
    {
        get
        {
            // A stick that leans a little moves it slowly.
            if (!match.IsHeld && Game.Current.Host.Gamepad.Stick is var lean && lean != default) return lean;
            var held = Held;
            int Is(Key one, Key other) => held.Contains(one) || held.Contains(other) ? 1 : 0;
            return new Vector2(Is(Key.Right, Key.D) - Is(Key.Left, Key.A), Is(Key.Up, Key.W) - Is(Key.Down, Key.S));
        }
    }

    private void MoveMark(bool isMoving, Vector2 finger = default)
    {
        isUpdateMove = isMoving;
        halo.At = finger;
        halo.SetActive(isMoving);
        ShowLengths(isMoving);
    }

    private void ShowLengths(bool on)
    {
        match.Marker.OnChangePitchMarkerMovingStatus(on);
        foreach (var each in lengths) each.SetActive(match.Marker.IsPitchLengthShown);
    }

    /// <summary>While the mark moves, the lengths stand beside the pitch; the chosen one is large.</summary>
    private void ShowLength()
    {
        if (!match.Marker.IsPitchLengthShown || Camera.Main is not { } camera) return;
        var chosen = PitchLength.GetBallLength(match.Trajectory.P3.Z);
        for (var i = 0; i < lengths.Length; i++)
        {
            var (from, to) = PitchLength.All[i].Stretch();
            lengths[i].At = camera.ToCanvas(new Vector3(-1.75f, 0, (from + to) / 2)) + new Vector2(BesidePitch, 0);
            lengths[i].Scale += ((PitchLength.All[i] == chosen ? 0.9f : 0.5f) - lengths[i].Scale) * 0.25f;
            lengths[i].Colour = PitchLength.All[i] == chosen ? Colour.Sun : Colour.White;
        }
    }

    private void UseMark()
    {
        match.Lesson.TutorialController.PitchMarkerNotInUseBallCounter = 0;
        isMarkerUsed = true;
    }

    private void CountUnusedMarker()
    {
        if (!isMarkerUsed) match.Lesson.TutorialController.InreasePitchMarkerNotInUseBallCounter(1);
        isMarkerUsed = false;
    }
}
