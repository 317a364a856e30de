using Quorvale.Engine;

namespace Quorvale;

/// <summary>How long this week's league still runs, or the table of all players.</summary>
public sealed class LeagueClock : Panel
{
    private readonly ClockMark ClockObj;
    private readonly Label timerDetailText, leagueEndTime;
    private bool isOfAll;

    public LeagueClock(SceneObject? parent) : base(parent, PanelKind.Float)
    {
        Size = new(400, 104);
        ClockObj = new ClockMark(this, 76) { Place = Place.Left(20) };
        timerDetailText = new Label(this, "", Style.Tag, Colour.QuietOnDark) { Place = Place.TopLeft(116, 14), Align = Align.Left };
        leagueEndTime = new Label(this, "", Style.Heading, Colour.White) { Place = Place.BottomLeft(116, 12), Align = Align.Left };
        Add<Ticker>();
    }

    /// <summary>It counts for the table of all players.</summary>
    public bool IsOfAll
    {
        set
        {
            isOfAll = value;
            Tick();
        }
    }

    private void Tick()
    {
        var left = (long)(isOfAll ? DataContainer.Instance.leaderboardConfigHolder.TimeLeft : LeagueApiFetch.Instance?.GetTimeRemainingToNextLeague() ?? TimeSpan.Zero).TotalSeconds;
        ClockObj.SetActive(left > 0);
        timerDetailText.Text = isOfAll ? "TABLE CLOSES IN" : left > 0 ? "LEAGUE ENDS IN" : "LEAGUE HAS ENDED";
        leagueEndTime.Text = left <= 0 ? "" : isOfAll ? LeagueNames.TimeOfAll(left) : LeagueNames.TimeText(left);
    }

    private sealed class Ticker : Component
    {
        protected override void OnEnabled() => Run(Count());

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
