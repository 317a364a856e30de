using Quorvale.Engine;

namespace Quorvale;

/// <summary>How long this week's league still runs.</summary>
public sealed class LeagueClock : Panel
{
    private readonly ClockMark ClockObj;
    private readonly Label timerDetailText, leagueEndTime;

    public LeagueClock(SceneObject? parent) : base(parent, PanelKind.Float)
    {
        Size = new(400, 104);
        ClockObj = new ClockMark(this, 76) { Place = Place.Left(20) };
        timerDetailText = new Label(this, "", Style.Tag, Colour.QuietOnDark) { Place = Place.TopLeft(116, 14), Align = Align.Left };
        leagueEndTime = new Label(this, "", Style.Heading, Colour.White) { Place = Place.BottomLeft(116, 12), Align = Align.Left };
        Add<Ticker>();
    }

    private void Tick()
    {
        var left = (long)(LeagueApiFetch.Instance?.GetTimeRemainingToNextLeague() ?? TimeSpan.Zero).TotalSeconds;
        ClockObj.SetActive(left > 0);
        timerDetailText.Text = left > 0 ? "LEAGUE ENDS IN" : "LEAGUE HAS ENDED";
        leagueEndTime.Text = left > 0 ? LeagueNames.TimeText(left) : "";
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
