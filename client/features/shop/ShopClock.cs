using Quorvale.Engine;

namespace Quorvale;

/// <summary>Tells once a second how long something in the shop still lasts, and once that it is over. It lives with what it counts for.</summary>
public sealed class ShopClock : Component
{
    /// <summary>Something that is over already has been asked about: so many seconds later it may be asked about again.</summary>
    private const double Patience = 3;

    private long end;
    private int shown;
    private double notBefore;
    private Func<TimeSpan, string> words = null!;
    private Action<string> tell = null!;
    private Action? over;

    public static void On(SceneObject thing, long end, Func<TimeSpan, string> words, Action<string> tell, Action over)
    {
        // The first picture of a shelf has its times already.
        var left = TimeUtils.GetTimeRemaining(end);
        if (left.TotalSeconds >= 1) tell(words(left));
        thing.Add<ShopClock>(clock => (clock.end, clock.words, clock.tell, clock.over, clock.shown, clock.notBefore) =
            (end, words, tell, over, -1, left.TotalSeconds >= 1 ? 0 : Time.RealNow + Patience));
    }

    /// <summary>The two greatest units: 1d 2h, 3h 4m, 5m 6s, 7s.</summary>
    public static string Short(TimeSpan left) => left switch
    {
        { Days: > 0 } => $"{left.Days}d {left.Hours}h", { Hours: > 0 } => $"{left.Hours}h {left.Minutes}m",
        { Minutes: > 0 } => $"{left.Minutes}m {left.Seconds}s", _ => $"{left.Seconds}s",
    };

    protected override void OnUpdate()
    {
        if (over == null || Time.RealNow < notBefore) return;
        var left = TimeUtils.GetTimeRemaining(end);
        if ((int)left.TotalSeconds == shown) return;
        shown = (int)left.TotalSeconds;
        if (shown > 0) tell(words(left));
        else
        {
            var last = over;
            over = null;
            last();
        }
    }
}
