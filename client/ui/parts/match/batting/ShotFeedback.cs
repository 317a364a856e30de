using System.Numerics;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>
/// After a shot: power, timing and placement, side by side on one plate in the lower left corner, where they cover nobody. What it lacked has a red title.
/// </summary>
public sealed class ShotFeedback : Row
{
    public const string Named = "shot feedback";

    public const float Left = 48, Lower = 32, High = 68;

    public static readonly Place Corner = Place.BottomLeft(Left, Lower);

    private const float Wait = 0.5f, Way = 0.3f, FarBelow = 250, Pause = 0.7f, Counts = 0.5f;

    private readonly ShotReading power, timing, placement;
    private Vector2? rest;
    private bool isLeaving;
    private float? counted;

    public ShotFeedback(SceneObject? parent) : base(parent, Named)
    {
        power = new ShotReading(this, "POWER");
        timing = new ShotReading(this, "TIMING");
        placement = new ShotReading(this, "PLACEMENT");
        SetActive(false);
    }

    protected override void Draw(Brush brush)
    {
        var end = new Vector2(High / 2, High / 2);
        brush.Line([end, new Vector2(Width - High / 2, High / 2)], High, Theme.Current[Role.Ink].Base.WithAlpha(200), round: true);
    }

    /// <summary>What the striker does best: that reading carries his sign, and its title is gold.</summary>
    public BattingClass Favourite
    {
        set => (power.Pin, timing.Pin, placement.Pin) = (value == BattingClass.ePowerHitter ? "muscle" : "",
            value == BattingClass.eTimingMaster ? "clock" : "", value == BattingClass.ePlacementMaster ? "target" : "");
    }

    /// <summary>Where the ball lay in the scope when it was hit, in shares of the scope's radius.</summary>
    public Vector2? Contact { set => power.Contact = value; }

    /// <summary>Where the ball was when he hit: the shares of the seven windows of timing, and its own way through them.</summary>
    public float[]? Moment { set => timing.Moment = value; }

    /// <summary>Of the bar that has shown the power; white where there is none.</summary>
    public SKColor PowerColour { set => power.Colour = value; }

    /// <summary>As it is read: all of it, none, or a number.</summary>
    public static string PowerWord(float force) => force >= 100 ? "MAX" : force <= 0 ? "NO" : FormattableString.Invariant($"{MathF.Round(force)}%");

    /// <summary>Shows those readings that there are.</summary>
    /// <param name="counted">The power in percent: when the reading stands there, it runs up to it.</param>
    /// <param name="fault">Which of the three has spoilt the stroke.</param>
    /// <param name="wait">Seconds until the bat is at the ball: nobody reads of a hit that he has not seen.</param>
    public void Show(string? powerNow, string? timingNow, string? placementNow, float? counted = null, BattingClass fault = BattingClass.eNone, float wait = 0)
    {
        this.CancelTweens();
        (isLeaving, this.counted) = (false, counted);
        SetActive(true);
        power.Set(powerNow, fault == BattingClass.ePowerHitter);
        timing.Set(timingNow, fault == BattingClass.eTimingMaster);
        placement.Set(placementNow, fault == BattingClass.ePlacementMaster);
        Opacity = 0;
        rest ??= At;
        At = rest.Value - new Vector2(0, FarBelow);
        var begin = MathF.Max(wait, Wait);
        SlideTo(rest.Value, Way).With(Eases.SineOut).After(begin);
        FadeTo(1, 0.1f).After(begin);
        // One after the other: each lies over its neighbours for that moment.
        timing.Pop(begin + Wait);
        placement.Pop(begin + Wait + ShotReading.Popping);
        if (counted is not { } force) return;
        power.Value = "";
        // It begins with a number: "NO" is said only of a shot that had none.
        this.Tween(MathF.Min(force, 1), force, Counts, now => power.Value = PowerWord(now)).After(begin + Way + Pause);
    }

    /// <summary>Time stands still: whatever was on its way is there, or a word would hang in the air in the middle of its leap.</summary>
    public void Settle()
    {
        if (!IsActive || isLeaving || rest is not { } place) return;
        this.CancelTweens();
        (At, Opacity) = (place, 1);
        if (counted is { } force) power.Value = PowerWord(force);
        timing.Rest();
        placement.Rest();
    }

    /// <summary>Where the power is read.</summary>
    public Vector2 PowerAt => rest is { } place ? power.Middle - At + place : power.Middle;

    /// <summary>Where it goes is known a moment later than how it was hit.</summary>
    public string Placement { set => placement.Set(value, isFault: value is not ("IN THE GAP" or "ROOM TO RUN" or "ON THE BOARD")); }

    public void Hide(float seconds = 0.1f)
    {
        if (!IsActive || Opacity < 1 || isLeaving) return;
        isLeaving = true;
        this.CancelTweens();
        SlideTo(rest!.Value - new Vector2(0, FarBelow), seconds).With(Eases.SineOut).Then(() =>
        {
            At = rest.Value;
            SetActive(false);
        });
    }
}
