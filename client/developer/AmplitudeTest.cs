using Google.Protobuf;
using Quorvale.Analytics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>What the figures know of the last ball, and a few balls by hand.</summary>
public sealed class AmplitudeTest : Widget
{
    private const string StadiumId = "1";
    private const int Shown = 26;

    private readonly Label batting, bowling;

    private static AnalyticsService Service => AnalyticsService.Instance;

    public AmplitudeTest(SceneObject parent) : base(parent, "figures")
    {
        Service.SetUserId(UserSession.Instance.UserId);
        var buttons = new Grid(this) { Place = Place.TopLeft(0, 0, 1420), Columns = 4, Cell = new(338, 80), Gap = new(14, 14) };
        foreach (var (name, does) in new (string, Action)[]
        {
            ("SCORE 1", static () => Score(1)), ("SCORE 2", static () => Score(2)), ("SCORE 4", static () => Score(4)), ("SCORE 6", static () => Score(6)),
            ("FLUSH", Service.Flush), ("MATCH START", MatchStart), ("MATCH END", static () => MatchEnd(true)), ("TWO KINDS OF JSON", TestJsonParser.ConvertJSON),
        }) new Button(buttons, name, does) { Style = Style.Label };
        batting = new Label(this, "", Style.Label) { Place = Place.TopLeft(0, 200, 690, 520), Wrap = true, FromTop = true, Align = Align.Left };
        bowling = new Label(this, "", Style.Label) { Place = Place.TopLeft(720, 200, 690, 520), Wrap = true, FromTop = true, Align = Align.Left };
        Add<Refresh>(refresh => refresh.Show = Show);
    }

    private void Show() => (batting.Text, bowling.Text) = (Tell(Service.MatchData.BattingAnalyticsData), Tell(Service.MatchData.BowlingAnalyticsData));

    private static string Tell(object record) => TextBlock.Escape(string.Join('\n', BridgeText.Write(record).Trim('{', '}').Split(',').Take(Shown)));

    private static void Score(int runs)
    {
        Service.MatchData.BattingAnalyticsData.UpdateBattingData(runs, isConnected: true, isLofted: true, runs, "", 0, 0, "");
        Service.LogBattingData();
    }

    private static void MatchStart()
    {
        (Service.MatchData.MatchId, Service.MatchData.StadiumId) = (Game.Current.Chance.Int(1, 1000).ToString(), StadiumId);
        Service.MatchStart();
    }

    private static void MatchEnd(bool win)
    {
        Service.MatchData.MatchStatus = "win";
        Service.MatchEnd();
    }
}

/// <summary>The same message as a plain record and as the backend reads it, into the log. The device's own name opens its account, and stays out of it.</summary>
internal static class TestJsonParser
{
    public static void ConvertJSON()
    {
        var request = new Api.AuthenticateDeviceRequest { Id = ONDEXHandler.UtilityClient.GetDeviceID(), Vars = { ["DeviceOS"] = Device.Instance.System, ["DeviceModel"] = Device.Instance.Model, ["GameVersion"] = AppConfig.Version } };
        Log.Info(System.Text.Json.JsonSerializer.Serialize(request));
        Log.Info(JsonFormatter.Default.Format(request));
    }
}
