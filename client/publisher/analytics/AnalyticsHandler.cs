using Quorvale.Engine;

namespace Quorvale.Analytics;

/// <summary>Keeps what is known of the running match and of its last ball. Those who make the game read it on their desk.</summary>
public sealed class AnalyticsHandler
{
    private const int BallsOfOver = 6;

    public static AnalyticsHandler Instance => Game.Service<AnalyticsHandler>();

    /// <summary>Nobody outside listens.</summary>
    public bool IsInitialised => false;

    private static AnalyticsService Service => AnalyticsService.Instance;
    private static BattingAnalyticsData Batting => Service.MatchData.BattingAnalyticsData;
    private static BowlingAnalyticsData Bowling => Service.MatchData.BowlingAnalyticsData;

    /// <summary>Somebody is out, or the ball does not count: that belongs to the bowler.</summary>
    private static bool IsOfBowler(BallResult result) => result.IsOut() || result is BallResult.eNoBall or BallResult.eWideBall;

    public void SetBallId(PlayerState currentPlayerState, int ballCount)
    {
        var over = (ballCount + BallsOfOver - 1) / BallsOfOver;
        if (currentPlayerState != PlayerState.eBowlingTeam) (Batting.BallId, Batting.Over) = (ballCount, over);
        if (currentPlayerState != PlayerState.eBattingTeam) (Bowling.BallId, Bowling.Over) = (ballCount, over);
    }

    public void SetBallConnected(bool isConnected) => Batting.IsConnected = isConnected;
    public void SetBatsmanLoft(bool loft) => Batting.IsLofted = loft;
    public void SetBatsmanRunOfCurrentball(int runs) => Batting.Run = runs;

    public void SetBatsmanZoneId(PlayerState currentPlayerState, string zone)
    {
        if (currentPlayerState == PlayerState.eBattingTeam) Batting.Zone = zone;
    }

    public void SetBatsmanDirection(PlayerState currentPlayerState, float direction)
    {
        if (currentPlayerState == PlayerState.eBattingTeam) Batting.Direction = direction;
    }

    public void SetBatsmanPower(PlayerState currentPlayerState, float power)
    {
        if (currentPlayerState == PlayerState.eBattingTeam) Batting.Power = power;
    }

    public void UpdateBowlingSpeed(float speed) => Bowling.Speed = speed;
    public void UpdateBowlingLength(string aLength) => Bowling.Length = aLength;
    public void LogWickets(int wickets) => Bowling.Wickets = wickets;
    public void SetBowlerType(string bowlerType) => Bowling.BowlerType = bowlerType;
    public void SetBowlerSpeedMeterZone(string zone) => Bowling.SpeedMeterZone = zone;

    public void SetBallOutCome(PlayerState currentPlayerState, string value)
    {
        if (currentPlayerState == PlayerState.eBattingTeam) Batting.Outcome = value;
        else if (currentPlayerState == PlayerState.eBowlingTeam) Bowling.Outcome = value;
    }

    public void LogBattingOutcome(BallResult result)
    {
        if (!IsOfBowler(result)) Batting.Outcome = result.ToString();
    }

    public void LogBowlingOutcome(BallResult result)
    {
        if (IsOfBowler(result)) Bowling.Outcome = result.ToString();
    }

    public void LogOutData(BallResult result)
    {
        if (!result.IsOut()) return;
        Bowling.Outcome = result.ToString();
        Service.LogOutData();
    }

    public void LogAnalyticsData(PlayerState currentPlayerState)
    {
        if (currentPlayerState != PlayerState.eBowlingTeam) Service.LogBattingData();
        if (currentPlayerState != PlayerState.eBattingTeam) Service.LogBowlingData();
    }

    public void SetStadium(string stadiumType, string matchDayMode) => (Service.MatchData.StadiumId, Service.MatchData.Day) = (stadiumType, matchDayMode);
    public void SetDifficulty(int difficulty) => Service.MatchData.Difficulty = $"Zone{difficulty}";

    public void SetAbilityStatus(bool isBatsmenAbility)
    {
        if (isBatsmenAbility) Batting.IsAbilityActivated = true;
        else Bowling.IsAbilityActivated = true;
    }

    public void SetSequence(TeamDataHolder teamDataHolder) =>
        Service.MatchData.IndoorDeckSequence = Service.MatchData.OutdoorDeckSequence = [.. teamDataHolder.characterSharedDataList.Select(static each => each.mCharacterId.ToString())];

    public void SetBatsmenTimingAndOutput(string timing, string shotOutput) => (Batting.BatsmenTiming, Batting.BatsmenOutput) = (timing, shotOutput);
    public void SetBatsmenShotPercentage(float percent) => Batting.ShotPercent = percent;
    public void SetSingleControlType(string controlType) => Batting.ControlType = Bowling.ControlType = controlType;
    public void SetBattingControlType(string controlType) => Batting.ControlType = controlType;
    public void SetBowlingControlType(string controlType) => Bowling.ControlType = controlType;
}
