namespace Quorvale.Analytics;

/// <summary>The running match and its last ball, as <see cref="AnalyticsHandler"/> has heard of them.</summary>
public sealed class MatchData
{
    public string UserId = "", Username = "", MatchId = "", InviteId = "", StadiumId = "", Day = "", Difficulty = "", MatchStatus = "";
    public int MatchCount;
    public bool IsSinglePlayer;
    public List<string> IndoorDeckSequence = [], OutdoorDeckSequence = [];

    public readonly BattingAnalyticsData BattingAnalyticsData = new();
    public readonly BowlingAnalyticsData BowlingAnalyticsData = new();

    public void Reset()
    {
        MatchId = InviteId = StadiumId = Day = Difficulty = MatchStatus = "";
        (MatchCount, IsSinglePlayer) = (0, false);
    }
}

public sealed class BattingAnalyticsData
{
    public int BallId = -1, Run, Over;
    public bool IsConnected, IsLofted, IsAbilityActivated;
    public string CharacterId = "", Outcome = "", Zone = "", BatsmenOutput = "", BatsmenTiming = "", ControlType = "";
    public float Power, Direction, ShotPercent;

    public void UpdateBattingData(int ballId, bool isConnected, bool isLofted, int run, string outcome, float power, float direction, string zone) =>
        (BallId, IsConnected, IsLofted, Run, Outcome, Power, Direction, Zone) = (ballId, isConnected, isLofted, run, outcome, power, direction, zone);

    public void Reset()
    {
        (BallId, Run, Over, IsConnected, IsLofted, IsAbilityActivated) = (-1, 0, 0, false, false, false);
        Outcome = Zone = BatsmenOutput = BatsmenTiming = ControlType = "";
        Power = Direction = ShotPercent = 0;
    }
}

public sealed class BowlingAnalyticsData
{
    public int BallId = -1, Wickets, Over = -1;
    public bool IsAbilityActivated;
    public string CharacterId = "", Outcome = "", Length = "", BowlerType = "", SpeedMeterZone = "", ControlType = "";
    public float Speed;

    public void Reset()
    {
        (BallId, Over, Wickets, Speed, IsAbilityActivated) = (-1, -1, 0, 0, false);
        Outcome = Length = ControlType = "";
    }
}
