using System.Numerics;
using Quorvale.Engine;
using static Quorvale.SoundLibary;

namespace Quorvale;

/// <summary>
/// The ball on its band: how far it is pulled is its pace, how far aside its swing. Without a mouse Space pulls it for as long as it is held, Q and E
/// lean it, and whoever lets go of Space bowls.
/// </summary>
public sealed class Sling : BowlingPart
{
    /// <summary>In the hand the ball is larger, so that it is seen around the finger.</summary>
    private const float HeldSize = 1.2f;

    private const float SecondsToFullPull = 0.9f, LeanBySecond = 1.5f, SlowestRipple = 1.1f, Trembling = 5, FastPull = 0.8f;

    /// <summary>A needle that swings names them over and over.</summary>
    private static readonly string[] Turns = [.. Enumerable.Range(0, 91).Select(static each => $"{each}°")];

    private readonly Chance trembling = new(3);

    // The finger that holds the ball, and how far off its middle it took it.
    private Pointer? finger;
    private Vector2 grip;

    private bool isPulledByKey;
    private float farthest = 1, strain;
    private double nextBounce;
    private (int Speed, int Degrees) read;

    public Sling(BowlingControllerOptionF controls) : base(controls)
    {
        Band = new BowlingBallControl(controls.Panel) { Place = Place.Bottom(282) };
        Band.Ball.Name = "bowling ball";
        Band.Ball.Pressed += Press;
        Band.Ball.Released += Release;
    }

    public BowlingBallControl Band { get; }

    public float Pull { get; private set; }

    /// <summary>To the side, from -1 to 1.</summary>
    public float Lean { get; private set; }

    /// <summary>The faster the arm, the more the ball skids on.</summary>
    public float Skid { get; private set; }

    /// <summary>What a trick adds to its pace, in percent.</summary>
    public float ExtraSpeed { get; private set; }

    public bool IsHeld { get; private set; }

    /// <summary>So far that it can be let go.</summary>
    public bool IsPulled { get; private set; }

    public bool IsIn(Pointer pointer) => ReferenceEquals(pointer, finger);

    public void BeginBall()
    {
        Band.ShowsSpeeds = IsTutorial;
        Band.ShowsSwing = Fixture.IsLocalBotMatch || Fixture.mCurrentMatchType == MatchType.eThirdLocalBotMatchIndoor;
        ExtraSpeed = 0;
    }

    /// <summary>The ball lies on its band and waits.</summary>
    public void Lay()
    {
        (Pull, Lean, Skid, farthest) = (0, 0, 0, 1);
        (IsHeld, IsPulled, isPulledByKey, finger) = (false, false, false, null);
        Band.Ball.Scale = 1;
        Band.ShowsReadings = false;
        Band.Picture = new BatBallInfo(Match).GetCurrentBall;
        Band.HasBall = true;
        Band.Flare = GearLooks.Of(new BatBallInfo(Match).GetCurrentBall).Flames;
        Band.Verdict = null;
    }

    public void Clamp(float most) => farthest = most;

    public void Press(Pointer pointer)
    {
        if (!Take()) return;
        (finger, grip) = (pointer, Band.Ball.Middle - pointer.Position);
    }

    private bool Take()
    {
        if (Controls.IsLocked || Match.IsHeld) return false;
        Controls.BeginTime();
        Needle.Start();
        IsHeld = true;
        Band.Ball.CancelTweens();
        Band.Ball.ScaleTo(HeldSize, 0.1f);
        Controls.ClearTheView(true);
        return true;
    }

    /// <summary>The ball stays under the finger as far as its band allows.</summary>
    public void Follow()
    {
        if (finger is { } pointer) Follow(pointer.Position);
        PullByKeys();
    }

    private void Follow(Vector2 point)
    {
        var (far, aside) = Band.Reach(point + grip);
        PullTo(far, aside / Table.WidestLean);
    }

    private void PullByKeys()
    {
        var held = Held;
        if (!held.Contains(Key.Space))
        {
            if (isPulledByKey) LetGo();
            isPulledByKey = false;
            return;
        }
        if (finger != null || (!isPulledByKey && !(isPulledByKey = Pressed.Contains(Key.Space) && Controls.Panel.IsActive && Take())) || Controls.IsLocked)
            return;
        var aside = (held.Contains(Key.E) ? 1 : 0) - (held.Contains(Key.Q) ? 1 : 0);
        PullTo(Pull + Time.Delta / SecondsToFullPull, Lean + aside * LeanBySecond * Time.Delta);
    }

    private void PullTo(float far, float aside)
    {
        var before = Pull;
        (Pull, Lean) = (Math.Clamp(far, 0, farthest), Math.Clamp(aside, -1, 1));
        Skid = -0.3f + 0.6f * Pull;
        if (Pull >= Table.LeastPull && !IsPulled) BeginPull();
        if (Pull != 1 || before == 1) return;
        Band.Ball.Punch(1.15f, 0.2f);
        HapticsController.CallOneShotHaptics(HapticsEvent.BowlingMaxPull);
    }

    /// <summary>From here on the ball can be let go.</summary>
    private void BeginPull()
    {
        IsPulled = true;
        Sounds?.PlayBeside(nameof(UIInteractionSounds.SlingPull));
        Band.ShowsReadings = true;
        Controls.Hand.StopAnim();
        Needle.BreakRedFields();
        Needle.BreakVariationField();
        Coach.TriggerOnSuccessHoldNDragBall();
    }

    public void Release(Pointer pointer)
    {
        if (finger != null) Follow(pointer.Position);
        finger = null;
        LetGo();
    }

    /// <summary>A ball that was hardly pulled stays on its band.</summary>
    private void LetGo()
    {
        if (!IsHeld || Controls.IsLocked) return;
        if (Match.IsHeld) PullTo(0, Lean);
        if (Pull < Table.LeastPull)
        {
            // He may still change his mind, his field and the side of the wicket.
            IsHeld = false;
            Controls.ClearTheView(false);
            return;
        }
        Controls.Lock();
        Coach.TriggerOnSuccessReleaseTheBall(Pull < 0.33f ? 1 : Pull < 0.9f ? 2 : 3);
        RunUp.OnBowlingControlLocked();
    }

    /// <summary>Who does not bowl at all bowls as he did the last time.</summary>
    public void PullAsBefore() => (Pull, Lean) = Innings.LastPull;

    /// <summary>What is set now is bowled.</summary>
    public void Lock()
    {
        (IsHeld, finger) = (false, null);
        Innings.LastPull = (Pull, Lean);
        if (!IsPulled) Band.ShowsReadings = true;
    }

    /// <summary>The needle has found the ball's trick.</summary>
    public void AddTrick(VariationBall gain)
    {
        Skid = Math.Clamp(gain.SkidPercentage, -0.3f, 0.3f);
        Lean *= 1 + gain.AirSwingPercentage / 100;
        ExtraSpeed = gain.ExtraSpeedPercentage;
    }

    /// <summary>The ball leaps with what has become of it.</summary>
    public void Leap()
    {
        Band.Ball.CancelTweens();
        Band.Ball.Scale = 1.8f;
        Band.Ball.ScaleTo(HeldSize, 0.2f);
        Band.BounceSpeed(1.25f, 0.3f);
    }

    public void Show()
    {
        Band.Pull = Pull;
        Band.Lean = Math.Clamp(Lean, -1, 1) * Table.WidestLean;
        // In a lesson the coach has the last word on a ball.
        Read(Delivery.SpeedShownOf(Controls.IsLocked ? Controls.GetFinalSpeedValue() : Pull * 100 + ExtraSpeed),
            Controls.IsLocked ? DeliveryFigures.Degrees(Delivery.GetFinalSpinValue()) : (int)MathF.Round(Needle.Degrees));
    }

    private void Read(int speed, int degrees)
    {
        if (read == (speed, degrees)) return;
        read = (speed, degrees);
        Band.Read(speed.ToString(), Turns[Math.Clamp(degrees, 0, 90)]);
    }

    /// <summary>Rings run around the waiting ball, faster the less time is left; and the band trembles under the pull.</summary>
    public void Liven()
    {
        var waits = !Needle.IsMoving && !Controls.IsLocked;
        Band.Ripple = waits ? MathF.Max(SlowestRipple - (7 - Math.Clamp(Hud.Clock.GetTimeLeft, 0, 7)) / 7 * 0.8f, 0.3f) : 0;
        Band.Shake = finger != null ? new Vector2(trembling.Float(-1, 1), trembling.Float(-1, 1)) * (Pull * Trembling) : Vector2.Zero;
        if (IsHeld) Band.Strain = strain += Time.Delta * (1 + Pull);
        if (!IsHeld || Pull <= FastPull || Time.RealNow < nextBounce) return;
        nextBounce = Time.RealNow + 0.3;
        Band.BounceSpeed(1.2f, 0.2f);
    }
}
