/*
 * Shows a countdown and rewrites it once a second. A nested component runs an endless count whose
 * passes each call Tick, which takes the time from the function in Table or, without one, from
 * LeagueApiFetch. Setting Table ticks at once, so the caption changes without waiting for the next
 * second.
 */
using Quorvale.Engine;

namespace Quorvale;

/// <summary>How long this week's league still runs, or a table.</summary>
public sealed class LeagueClock : Panel
{
    private readonly ClockMark ClockObj;
    private readonly Label timerDetailText, leagueEndTime;
    /// <summary>
    /// While this is null the clock counts for the league.
    /// </summary>
    private Func<TimeSpan>? table;

    public LeagueClock(SceneObject? parent) : base(parent, PanelKind.Float)
    {
        Size = new(400, 104);
        ClockObj = new ClockMark(this, 76) { Place = Place.Left(20) };
        timerDetailText = new Label(this, "", Style.Tag, Colour.QuietOnDark) { Place = Place.TopLeft(116, 14), Align = Align.Left };
        leagueEndTime = new Label(this, "", Style.Heading, Colour.White) { Place = Place.BottomLeft(116, 12), Align = Align.Left };
        Add<Ticker>();
    }

    /// <summary>How long the table that is seen stays open; nothing for the league.</summary>
    public Func<TimeSpan>? Table
    {
        set
        {
            table = value;
            Tick();
        }
    }

    /// <summary>Where a week is celebrated its time is written in capitals, too.</summary>
    public bool IsFestive { get; init; }

    private void Tick()
    {
        // The cast drops fractions: 0.9 seconds left becomes 0 and already counts as over. With
        // neither a table nor a LeagueApiFetch instance the time is zero.
        var left = (long)(table?.Invoke() ?? LeagueApiFetch.Instance?.GetTimeRemainingToNextLeague() ?? TimeSpan.Zero).TotalSeconds;
        ClockObj.SetActive(left > 0);
        // A table keeps its caption at zero; only the league's changes.
        timerDetailText.Text = table != null ? "TABLE CLOSES IN" : left > 0 ? "LEAGUE ENDS IN" : "LEAGUE HAS ENDED";
        var time = table != null ? LeagueNames.TimeOfAll(left) : LeagueNames.TimeText(left);
        // Under 60 seconds the time keeps its own letters even where IsFestive is set.
        leagueEndTime.Text = left <= 0 ? "" : ClockText.WithSmallUnits(IsFestive && left >= 60 ? time.ToUpperInvariant() : time);
    }

    private sealed class Ticker : Component
    {
        protected override void OnEnabled() => Run(Count());

        /// <summary>
        /// The first pass writes before it waits, since the labels start empty.
        /// </summary>
        private IEnumerable<Wait> Count()
        {
            while (true)
            {
                ((LeagueClock)Object).Tick();
                yield return Wait.RealSeconds(1);
            }
        }
    }
}
