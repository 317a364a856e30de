using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The hand on the mark where the ball shall land: a finger drags it, and so do the keys, also while the mouse holds the ball.</summary>
public sealed class MarkerHand : BowlingPart
{
    private const int PullingButton = 1;

    /// <summary>Canvas units a second that a key moves the mark at first, and after a moment.</summary>
    private const float SlowKey = 120, FastKey = 480, KeyGetsFastIn = 0.5f;

    /// <summary>The names of the lengths keep clear of a mark at the edge.</summary>
    private const float BesidePitch = 44;

    private const float SmallName = 0.5f;

    /// <summary>One key after the other brings it to its place: only a hand that rests has put it there.</summary>
    private const float HandRests = 0.4f;

    private readonly Label[] lengths = new Label[PitchLength.All.Length];
    private readonly PitchMap? map;

    /// <summary>The mark follows the finger.</summary>
    private bool isDragged;

    private float keyHeldFor;

    /// <summary>The coach has taken this press and puts the mark where it belongs.</summary>
    private bool isCoachs;

    public MarkerHand(BowlingControllerOptionF controls) : base(controls)
    {
        // The whole picture moves the mark; what lies above it is pressed first.
        Field = new Widget(controls.Object, "pitch") { Place = Place.Fill(), HearsEveryFinger = true };
        Field.Dragged += pointer =>
        {
            if (!isDragged || Sling.IsIn(pointer)) return;
            Marker.FollowHand(pointer.Delta);
            Halo!.At = pointer.Position;
        };
        Field.Pressed += pointer =>
        {
            // The right button pulls the ball from wherever it is pressed. Who still learns where his ball shall land has no ball yet.
            if (pointer.Id != PullingButton || !Controls.IsOpen || !Controls.Panel.IsActive)
            {
                Press(pointer);
                return;
            }
            // One mouse can't do both.
            Release();
            Sling.Press(pointer);
        };
        Field.Released += pointer => { if (Sling.IsIn(pointer)) Sling.Release(pointer); else Release(); };
        if (!IsTutorial) map = Field.Add<PitchMap>(made => made.Match = Match);
        Halo = new FingerHalo(Field);
        for (var i = 0; i < lengths.Length; i++)
            lengths[i] = new Label(Field, PitchLength.All[i].Name(), Style.Heading, Colour.White)
            {
                Place = Place.BottomLeft().About(0, 0.5f), Outline = 6, Drop = 4, TakesInput = false,
            };
        foreach (var each in lengths) each.SetActive(false);
    }

    /// <summary>Here he can drag it.</summary>
    public Widget Field { get; }

    /// <summary>Around the finger on the pitch.</summary>
    public FingerHalo Halo { get; }

    /// <summary>In this ball he has moved the mark.</summary>
    public bool IsUsed { get; private set; }

    public void Begin() => IsUsed = false;

    /// <summary>He reads where his last balls have landed, but not while he watches the needle.</summary>
    public void ShowMap(bool on)
    {
        if (map != null) map.IsRead = on;
    }

    public void Explain() => map?.Explain();

    private void Press(Pointer pointer)
    {
        if (Lesson.TutorialController.tutorialV2_PhyscenemanegerEvents.TriggerOnPoniterDown()) return;
        if (Controls.Assist.IsOn) Controls.Assist.Finish();
        if (pointer.Id != PullingButton) Marker.PointTo(pointer.Position);
        Drag(pointer.Position);
    }

    private void Release()
    {
        if (!isDragged) return;
        LetGo();
        Use();
        Lesson.TutorialController.tutorialV2_PhyscenemanegerEvents.TriggerOnPoniterUp();
    }

    private void Drag(Vector2 finger)
    {
        isDragged = true;
        Halo.At = finger;
        Halo.SetActive(true);
        ShowLengths(true);
    }

    public void LetGo()
    {
        isDragged = false;
        Halo.At = default;
        Halo.SetActive(false);
        ShowLengths(false);
    }

    public void MoveByKeys()
    {
        var way = Controls.IsLocked || !Field.IsActive ? Vector2.Zero : KeysWay;
        if (way == Vector2.Zero)
        {
            if (keyHeldFor > 0)
            {
                if (!isDragged) LetGo();
                if (IsTutorial) Controls.After(HandRests, TellWhereItLies);
            }
            (keyHeldFor, isCoachs) = (0, false);
            return;
        }
        if (isCoachs) return;
        if (keyHeldFor == 0)
        {
            if (isCoachs = Lesson.TutorialController.tutorialV2_PhyscenemanegerEvents.TriggerOnPoniterDown()) return;
            ShowLengths(true);
            Use();
        }
        keyHeldFor += Time.Delta;
        Marker.UpdateMarkerPosition(way * (float.Lerp(SlowKey, FastKey, MathF.Min(keyHeldFor / KeyGetsFastIn, 1)) * Time.Delta));
    }

    private void TellWhereItLies()
    {
        if (keyHeldFor == 0 && !isDragged) Lesson.TutorialController.tutorialV2_PhyscenemanegerEvents.TriggerOnPoniterUp();
    }

    /// <summary>Where keys or a gamepad push the mark now.</summary>
    public Vector2 KeysWay
    {
        get
        {
            // A stick that leans a little moves it slowly.
            if (!Match.IsHeld && Game.Current.Host.Gamepad.Stick is var lean && lean != default) return lean;
            var held = Held;
            int Is(Key one, Key other) => held.Contains(one) || held.Contains(other) ? 1 : 0;
            return new Vector2(Is(Key.Right, Key.D) - Is(Key.Left, Key.A), Is(Key.Up, Key.W) - Is(Key.Down, Key.S));
        }
    }

    private void ShowLengths(bool on)
    {
        Marker.OnChangePitchMarkerMovingStatus(on);
        foreach (var each in lengths)
        {
            // Only the chosen one grows: there is no room for all of them.
            if (!each.IsActive) each.Scale = SmallName;
            each.SetActive(Marker.IsPitchLengthShown);
        }
    }

    /// <summary>While the mark moves, the lengths stand beside the pitch; the chosen one is large.</summary>
    public void NameLength()
    {
        if (!Marker.IsPitchLengthShown || Camera.Main is not { } camera) return;
        var chosen = PitchLength.GetBallLength(Trajectory.P3.Z);
        // Where they stand, a hint may speak.
        var seen = map is { IsExplained: true } ? 0 : 1;
        for (var i = 0; i < lengths.Length; i++)
        {
            lengths[i].Opacity = seen;
            var (from, to) = PitchLength.All[i].Stretch();
            lengths[i].At = camera.ToCanvas(new Vector3(-1.75f, 0, (from + to) / 2)) + new Vector2(BesidePitch, 0);
            lengths[i].Scale += ((PitchLength.All[i] == chosen ? 0.9f : SmallName) - lengths[i].Scale) * 0.25f;
            lengths[i].Colour = PitchLength.All[i] == chosen ? Colour.Sun : Colour.White;
        }
    }

    private void Use()
    {
        Lesson.TutorialController.PitchMarkerNotInUseBallCounter = 0;
        IsUsed = true;
    }

    /// <summary>The ball is chosen.</summary>
    public void CountUnused()
    {
        if (!IsUsed) Lesson.TutorialController.InreasePitchMarkerNotInUseBallCounter(1);
        IsUsed = false;
    }
}
