using Quorvale.Engine;

namespace Quorvale.Analytics;

/// <summary>Writes each ball into the <see cref="MatchData"/>, as the side that this device plays has seen it.</summary>
public sealed class AnalyticsHandler
{
    private const int BallsOfOver = 6;

    public static AnalyticsHandler Instance => Game.Service<AnalyticsHandler>();

    private static AnalyticsService Service => AnalyticsService.Instance;
    private static BattingAnalyticsData Batting => Service.MatchData.Batting;
    private static BowlingAnalyticsData Bowling => Service.MatchData.Bowling;

    /// <summary>A ball is over.</summary>
    public void Take(BallData ball, PhysicsSceneManager match, MyBattingData? shot)
    {
        var (side, zone) = (match.IsBatting ? PlayerState.eBattingTeam : PlayerState.eBowlingTeam, Zones.GetZoneIdBasedOnAngle(match.Shot.GetCurrentShotAngle).ToString());
        SetStadium(match.Fixture.mCurrentStadiumType, EnvironmentManager.Ground is { IsNight: true } ? MatchDayMode.eNightMode : MatchDayMode.eDayMode);
        SetSequence(match.Fixture.mMyTeamData);
        SetBallId(side, ball.ballCounter + 1);
        (Batting.CharacterId, Bowling.CharacterId) = (ball.batter.ToString(), ball.bowler.ToString());
        (Batting.IsConnected, Batting.IsLofted, Batting.Run) = (match.Shot.ShotConnected, ball.isLoftActivated, ball.totalRunsInBall);
        if (side == PlayerState.eBattingTeam) (Batting.Zone, Batting.Direction, Batting.Power) = (zone, match.Shot.GetCurrentShotAngle, ball.power);
        SetBatsmenTimingAndOutput(match.StrokeTiming.currentHitTiming, ball.scope);
        (Bowling.Speed, Bowling.Length, Bowling.Wickets) = (ball.ballSpeed, ball.ballLengthType.ToString(), match.mScoreManager.totalWickets);
        if (shot?.battingAbilityClick == 1) SetAbilityStatus(isBatsmenAbility: true);
        if (ball.hasBowlingAbility) SetAbilityStatus(isBatsmenAbility: false);
        LogBattingOutcome(ball.ballResult);
        LogBowlingOutcome(ball.ballResult);
        LogOutData(ball.ballResult);
        LogAnalyticsData(side);
    }

    /// <summary>Who plays neither side sees both.</summary>
    public void SetBallId(PlayerState currentPlayerState, int ballCount)
    {
        var over = (ballCount + BallsOfOver - 1) / BallsOfOver;
        if (currentPlayerState != PlayerState.eBowlingTeam) (Batting.BallId, Batting.Over) = (ballCount, over);
        if (currentPlayerState != PlayerState.eBattingTeam) (Bowling.BallId, Bowling.Over) = (ballCount, over);
    }

    public void SetStadium(StadiumType stadiumType, MatchDayMode matchDayMode) => (Service.MatchData.StadiumId, Service.MatchData.Day) = (stadiumType.ToString(), matchDayMode.ToString());

    public void SetSequence(TeamDataHolder teamDataHolder) =>
        Service.MatchData.IndoorDeckSequence = Service.MatchData.OutdoorDeckSequence = [.. teamDataHolder.characterSharedDataList.Select(static legend => legend.mCharacterId.ToString())];

    public void SetBatsmenTimingAndOutput(BatsmanHitTiming timing, BatsmanOutput shotOutput) => (Batting.BatsmenTiming, Batting.BatsmenOutput) = (timing.ToString(), shotOutput.ToString());

    public void SetAbilityStatus(bool isBatsmenAbility)
    {
        if (isBatsmenAbility) Batting.IsAbilityActivated = true;
        else Bowling.IsAbilityActivated = true;
    }

    /// <summary>What the bowler has achieved is no outcome of the batter.</summary>
    public void LogBattingOutcome(BallResult result)
    {
        if (!IsBowlers(result)) Batting.Outcome = result.ToString();
    }

    public void LogBowlingOutcome(BallResult result)
    {
        if (IsBowlers(result)) Bowling.Outcome = result.ToString();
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

    private static bool IsBowlers(BallResult result) => result.IsOut() || result is BallResult.eNoBall or BallResult.eWideBall;
}
