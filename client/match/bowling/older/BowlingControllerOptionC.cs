using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>One swipe up the pitch is the ball: its length is the length, where it ends the line, its bend the swing, and how quick it was the speed.</summary>
public sealed class BowlingControllerOptionC : OlderBowling
{
    private const string Manual = "OlderBowlingManualSpeed";
    private const float LongestSwipe = 1, Aside = 400, Bend = 80, FullBend = 320;

    /// <summary>Shares of the screen's height at which a length ends, and where the mark is there.</summary>
    private static readonly (float Share, float Z)[] Lengths = [(0.15f, -4), (0.35f, -8), (0.55f, -12), (0.7f, -15), (0.8f, -20)];

    private const float Longest = 0.9f;

    private BarMeter bars = null!;
    private SpinDial dial = null!;
    private TurnSweep sweep = null!;
    private SwipeTrail trail = null!;
    private Widget foot = null!;
    private RoundKey auto = null!;
    private Vector2 start, now;
    private float seconds, farLeft, farRight;
    private int heading;
    private bool isSwiping;

    protected override WayStep Next => !IsSpinDecided
        ? new WayStep(dial, HandAnimTutorial.HandAnimType.Hand_Tap, "The needle sets the turn: press to stop it", Above: 44)
        : !IsPitchDecided ? new WayStep(foot, HandAnimTutorial.HandAnimType.Hand_Drag,
            "Swipe up the pitch:\nlonger lands further,\nquicker is faster", new(0, 420))
        : new WayStep(bars.Column, HandAnimTutorial.HandAnimType.Hand_Hold, "Hold the bars, and let go just before the red one");

    /// <summary>The keys can't swipe: they move the mark instead.</summary>
    protected override bool MovesMark => !IsPitchDecided && !isSwiping;

    private static bool IsAuto => Preferences.GetInt(Manual) == 0;

    /// <summary>No swipe, no speed.</summary>
    protected override (float Speed, bool IsFair) Standing => bars.IsEnabled ? (bars.Speed, bars.Fault == 0) : (0, true);

    protected override void Build()
    {
        sweep = new TurnSweep(Match);
        trail = new SwipeTrail(Object);
        foot = new Widget(Controls, "foot of the pitch") { Place = Place.Bottom(150, 90, 90), TakesInput = false };
        dial = new SpinDial(Controls, sweep, OnClickBowlingSpinMeterBtn) { Place = SpinDial.OnPitch };
        bars = new BarMeter(Controls, MeterPlace, (speed, fault) => DecideSpeed(speed, fault));
        auto = new RoundKey(Controls, "clock", "AUTO", () =>
        {
            Preferences.Set(Manual, IsAuto ? 1 : 0);
            ShowMode();
            Match.mGamePlayUIController.inGameFeedBackPanel.FeedBackText(true,
                IsAuto ? "YOUR SWIPE SETS THE SPEED, TOO" : "AFTER THE SWIPE THE BARS SET THE SPEED", 2.5f);
        }, 56) { Place = Place.BottomRight(110, 72), Name = "auto speed" };
        Field.Pressed +=
            finger => (isSwiping, start, now, seconds, farLeft, farRight, heading) = (!IsPitchDecided, finger.Position, finger.Position, 0, 0, 0, 0);
        Field.Dragged += Swipe;
    }

    protected override void Begin()
    {
        isSwiping = false;
        dial.SetActive(true);
        dial.Begin();
        bars.Begin();
        ShowMode();
    }

    private void ShowMode()
    {
        (auto.Text, auto.IsLit, bars.IsEnabled) = (IsAuto ? "SPEED: AUTO" : "SPEED: MANUAL", IsAuto, !IsAuto);
        // Where the swipe gives it, there is nothing to hold.
        bars.Column.SetActive(!IsAuto);
    }

    protected override void Follow()
    {
        if (isSwiping) seconds += Time.Delta;
        sweep.Advance(Time.Delta);
        bars.Advance(Time.Delta);
        Spin = sweep.Value;
    }

    private void Swipe(Pointer finger)
    {
        if (finger.Delta.X != 0) heading = MathF.Sign(finger.Delta.X);
        now = finger.Position;
        (farLeft, farRight) = (MathF.Max(farLeft, start.X - now.X), MathF.Max(farRight, now.X - start.X));
    }

    /// <summary>What was too short or too slow was no ball yet: he may try again.</summary>
    protected override void OnMarkPlaced()
    {
        if (!isSwiping) return;
        isSwiping = false;
        var (length, tall) = (now.Y - start.Y, Game.Service<Canvases>().Units.Y);
        if (IsPitchDecided) return;
        if (seconds >= LongestSwipe || length < Lengths[0].Share * tall)
        {
            Match.mGamePlayUIController.inGameFeedBackPanel.FeedBackText(false,
                length < Lengths[0].Share * tall ? "TOO SHORT: SWIPE FARTHER UP" : "TOO SLOW: ONE QUICK SWIPE", 2);
            return;
        }
        var share = MathF.Min(length / tall, Longest);
        var marker = Match.Marker;
        var line = (Math.Clamp(now.X - start.X, -Aside, Aside) + Aside) / (2 * Aside);
        // To the right of the screen is the bowler's right, where x falls.
        marker.PlaceMarker(float.Lerp(marker.mRangPitchBourderX1, marker.mRangPitchBourderX2, line),
            Math.Clamp(LengthOf(share), marker.mRangPitchBourderZ2, marker.mRangPitchBourderZ1));
        Swing = UpdateFinalSwingValue(heading > 0 ? farLeft : -farRight);
        trail.Show(start, Vector2.Normalize(now - start), Role.Sky);
        if (IsAuto) UpdateFinalSpeedValue(share);
        DecidePitch();
    }

    private static float LengthOf(float share)
    {
        var (from, z) = (0f, 0f);
        foreach (var (to, next) in Lengths)
        {
            if (share <= to) return float.Lerp(z, next, (share - from) / (to - from));
            (from, z) = (to, next);
        }
        return z;
    }

    /// <summary>A bend that the finger came back from. Small ones are only a hand that trembles.</summary>
    private static float UpdateFinalSwingValue(float bend) => MathF.Abs(bend) < Bend ? 0
        : MathF.Sign(bend) * ((MathF.Min(MathF.Abs(bend), FullBend) - Bend) / (FullBend - Bend) * 0.5f + 0.2f);

    /// <summary>The quicker, the faster; a long swipe may take a little longer.</summary>
    private void UpdateFinalSpeedValue(float share)
    {
        const float slowest = 10;
        var far = Math.Clamp((share - Lengths[0].Share) / (Longest - Lengths[0].Share), 0, 1);
        var (quick, slow) = (float.Lerp(0.1f, 0.15f, far), float.Lerp(0.5f, 0.7f, far));
        var speed = float.Lerp(100, slowest, (Math.Clamp(seconds, quick, slow) - quick) / (slow - quick));
        bars.ShowSpeed(speed);
        DecideSpeed(speed);
    }

    private void OnClickBowlingSpinMeterBtn()
    {
        if (IsSpinDecided || Match.IsHeld) return;
        sweep.Stop();
        // It lies where the swipe begins.
        dial.SetActive(false);
        DecideSpin();
    }

    protected override void OnKey(bool isDown)
    {
        if (isDown && !IsSpinDecided) OnClickBowlingSpinMeterBtn();
        else if (isDown && !IsPitchDecided)
        {
            // No swipe, no speed: without one it comes from the bars.
            bars.Column.SetActive(true);
            DecidePitch();
        }
        else if (!IsSpeedDecided)
        {
            bars.IsEnabled = true;
            if (isDown) bars.Hold();
            else bars.LetGo();
        }
    }
}
