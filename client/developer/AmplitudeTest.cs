/*
 * Feeds made-up balls and matches into the shared AnalyticsService and shows what became of them.
 * The buttons write into its MatchData and then call the service, while a Refresh component
 * rereads that data and the last row four times a second. Nothing passes directly from a button to
 * a label, so a press shows up with the next refresh.
 */
using Quorvale.Analytics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>What the figures have got last, and the last ball as a watching service sees it. Balls can be made up.</summary>
public sealed class AmplitudeTest : Widget
{
    private const int Longest = 2000;

    private static AnalyticsService Service => AnalyticsService.Instance;

    public AmplitudeTest(SceneObject parent) : base(parent, "figures")
    {
        var buttons = new Row(this) { Place = Place.TopLeft(), Gap = 10 };
        // Flush is bound to the service that exists while the page is built; the other buttons
        // look it up at each press.
        foreach (var (name, does) in new (string, Action)[]
        {
            ("1 RUN", static () => Score(1)), ("2 RUNS", static () => Score(2)), ("FOUR", static () => Score(4)), ("SIX", static () => Score(6)),
            ("FLUSH", Service.Flush), ("MATCH START", MatchStart), ("MATCH END", MatchEnd),
        }) new Button(buttons, name, does, Role.Secondary) { Size = new(190, 74), Style = Style.Tag };
        var ball = new Label(this, "", Style.Note) { Place = Place.TopLeft(0, 90, 1420, 130), Wrap = true, FromTop = true, Align = Align.Left };
        var row = new Label(this, "", Style.Note) { Place = Place.TopLeft(0, 230, 1420, 500), Wrap = true, FromTop = true, Align = Align.Left };
        Add<Refresh>(refresh => refresh.Show = () =>
        {
            var (match, last) = (Service.MatchData, CustomAnalyticsService.Instance.Last);
            var (bats, bowls) = (match.Batting, match.Bowling);
            ball.Text =
                TextBlock.Escape($"{match.StadiumId} {match.Day} {match.MatchId} {match.MatchStatus}\nBAT {bats.CharacterId}: ball {bats.BallId}, over {bats.Over}, {bats.Run} runs, {bats.Outcome}, {bats.BatsmenOutput}, {bats.BatsmenTiming}, {bats.Zone}\n"
                + $"BOWL {bowls.CharacterId}: ball {bowls.BallId}, over {bowls.Over}, {bowls.Outcome}, {bowls.Length}, {bowls.Speed}");
            // Cut before escaping, so that the cut can't split an escape sequence.
            row.Text = TextBlock.Escape(last.Length > Longest ? last[..Longest] : last);
        });
    }

    private static void Score(int runs)
    {
        // The ball must be in MatchData first, because LogBattingData is given nothing. A FOUR
        // passes 4 both as the first and as the fourth argument.
        Service.MatchData.Batting.UpdateBattingData(runs, isConnected: true, isLofted: true, runs, "", 0, 0, "");
        Service.LogBattingData();
    }

    /// <summary>
    /// The id comes from a small range, so two test matches can share one.
    /// </summary>
    private static void MatchStart()
    {
        (Service.MatchData.MatchId, Service.MatchData.StadiumId) = ($"{Game.Current.Chance.Int(1, 1000)}", "1");
        Service.MatchStart();
    }

    private static void MatchEnd()
    {
        // A made-up match is always won; the status is set before the service is told of the end.
        Service.MatchData.MatchStatus = Constants.WinState.Win;
        Service.MatchEnd();
    }
}
