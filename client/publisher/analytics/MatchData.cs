/*
 * Holds the state of one match in plain fields that others overwrite as it goes on. MatchData has
 * what concerns the whole match and owns one object for each side's last ball; AnalyticsHandler
 * fills all three, and OwnAnalyticsService sets the user. Reset empties the sides in place rather
 * than replacing them.
 */
namespace Quorvale.Analytics;

/// <summary>The running match and its last ball, as a service that watches the game would want them.</summary>
public sealed class MatchData
{
    public string UserId = "", Username = "", MatchId = "", InviteId = "", StadiumId = "", Day = "", Difficulty = "", MatchStatus = "";
    public int MatchCount;
    public bool IsSinglePlayer;
    /// <summary>
    /// Reset leaves both lists alone; SetSequence replaces them with the next ball.
    /// </summary>
    public List<string> IndoorDeckSequence = [], OutdoorDeckSequence = [];

    public BattingAnalyticsData Batting { get; } = new();
    public BowlingAnalyticsData Bowling { get; } = new();

    public void Reset()
    {
        // UserId and Username are missing here because they belong to the player and outlast the
        // match.
        MatchId = InviteId = StadiumId = Day = Difficulty = MatchStatus = "";
        (MatchCount, IsSinglePlayer) = (0, false);
        Batting.Reset();
        Bowling.Reset();
    }
}

public sealed class BattingAnalyticsData
{
    public int BallId, Run, Over;
    public bool IsConnected, IsLofted, IsAbilityActivated;
    public string CharacterId = "", Outcome = "", Zone = "", BatsmenOutput = "", BatsmenTiming = "", ControlType = "";
    public float Power, Direction, ShotPercent;

    public void UpdateBattingData(int ballId, bool isConnected, bool isLofted, int run, string outcome, float power, float direction, string zone) =>
        (BallId, IsConnected, IsLofted, Run, Outcome, Power, Direction, Zone) = (ballId, isConnected, isLofted, run, outcome, power, direction, zone);

    /// <summary>Whoever bats goes on batting.</summary>
    public void Reset()
    {
        // Ball numbers start at 1, so -1 can't be mistaken for a ball. CharacterId is not touched.
        UpdateBattingData(-1, false, false, 0, "", 0, 0, "");
        (Over, IsAbilityActivated, BatsmenOutput, BatsmenTiming, ControlType, ShotPercent) = (0, false, "", "", "", 0);
    }
}

public sealed class BowlingAnalyticsData
{
    public int BallId, Wickets, Over;
    public string Outcome = "", Length = "", CharacterId = "", BowlerType = "", SpeedMeterZone = "", ControlType = "";
    public float Speed;
    public bool IsAbilityActivated;

    /// <summary>
    /// Here Over goes back to -1, where the batting side uses 0. CharacterId, BowlerType and
    /// SpeedMeterZone keep their values.
    /// </summary>
    public void Reset() => (BallId, Over, Wickets, Outcome, Length, ControlType, Speed, IsAbilityActivated) = (-1, -1, 0, "", "", "", 0, false);
}
