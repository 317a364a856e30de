/*
 * Turns a finished ball into fields of the one MatchData that AnalyticsService holds, then lets
 * the service know through its Log methods. Take is the way in for a ball: it writes the ground,
 * the line-up, the ball number, the shot and the delivery, then the outcomes, and calls the
 * service's batting or bowling hook last. SetBowlerType and SetMatchStatus stand outside that path
 * and write to the same record. Nothing here keeps a history: a field holds its value until the
 * next write or a Reset.
 */
using Quorvale.Engine;

namespace Quorvale.Analytics;

/// <summary>Writes each ball into the <see cref="MatchData"/>, as the side that this device plays has seen it.</summary>
public sealed class AnalyticsHandler
{
    /// <summary>The figures tell of these how they bowl, each by a name that was given to him once. All others are known by their own names alone.</summary>
    private static readonly Dictionary<CharacterId, string> BowlerTypes = new()
    {
        [CharacterId.Barricade] = "Spiner_Barricade", [CharacterId.Slingshot] = "Fast_Slingshot", [CharacterId.Trishot] = "Medium_Trishot",
        [CharacterId.QuickSand] = "Fast_Quicksand",
        [CharacterId.LoftyNaught] = "Spiner_LoftyNaught", [CharacterId.Mysterio] = "Spiner_Mysterio", [CharacterId.Comet] = "Fast_Comet",
        [CharacterId.Hailstorm] = "Fast_Hailstorm", [CharacterId.Whirligig] = "Fast_Whirligig",
    };

    public static AnalyticsHandler Instance => Game.Service<AnalyticsHandler>();

    private static AnalyticsService Service => AnalyticsService.Instance;
    /// <summary>
    /// MatchData makes this object once and resets it in place, so it stays the same one for as
    /// long as the service lives.
    /// </summary>
    private static BattingAnalyticsData Batting => Service.MatchData.Batting;
    private static BowlingAnalyticsData Bowling => Service.MatchData.Bowling;

    /// <summary>A ball is over.</summary>
    public void Take(BallData ball, PhysicsSceneManager match, MyBattingData? shot)
    {
        // Only these two sides can come out of here, so a ball that arrives through Take is
        // numbered and logged for one side alone. The zone is worked out for both, but used only
        // when we bat.
        var (side, zone) = (match.IsBatting ? PlayerState.eBattingTeam : PlayerState.eBowlingTeam,
            Zones.GetZoneIdBasedOnAngle(match.Shot.GetCurrentShotAngle).ToString());
        // Where no ground is loaded the pattern fails, and the ball counts as played by day.
        SetStadium(match.Fixture.mCurrentStadiumType, EnvironmentManager.Ground is { IsNight: true } ? MatchDayMode.eNightMode : MatchDayMode.eDayMode);
        SetSequence(match.Fixture.mMyTeamData);
        // SetBallId counts from 1, so a counter of 0 becomes ball 1.
        SetBallId(side, ball.ballCounter + 1);
        (Batting.CharacterId, Bowling.CharacterId) = (ball.batter.ToString(), ball.bowler.ToString());
        (Batting.IsConnected, Batting.IsLofted, Batting.Run) = (match.Shot.ShotConnected, ball.isLoftActivated, ball.totalRunsInBall);
        // When we bowl, these three keep what they held before, while ShotPercent below takes the
        // ball's power for either side.
        if (side == PlayerState.eBattingTeam) (Batting.Zone, Batting.Direction, Batting.Power) = (zone, match.Shot.GetCurrentShotAngle, ball.power);
        SetBatsmenTimingAndOutput(match.StrokeTiming.currentHitTiming, ball.scope);
        (Batting.ShotPercent, Batting.ControlType, Bowling.ControlType) =
            (ball.power, match.Fixture.mCurrentBattingControlType.ToString(), match.Fixture.currentControllerOption.ToString());
        // Only halls have walls that make it harder.
        Service.MatchData.Difficulty = match.Fixture.IsOutdoor ? "" : StadiumManager.ArenaLayoutOf(match.Fixture.mCurrentStadiumName);
        (Bowling.Speed, Bowling.Length, Bowling.Wickets) = (ball.ballSpeed, ball.ballLengthType.ToString(), match.mScoreManager.totalWickets);
        // Without a shot the comparison with null is false, and the flag stays as it is.
        if (shot?.battingAbilityClick == 1) SetAbilityStatus(isBatsmenAbility: true);
        if (ball.hasBowlingAbility) SetAbilityStatus(isBatsmenAbility: false);
        LogBattingOutcome(ball.ballResult);
        LogBowlingOutcome(ball.ballResult);
        LogOutData(ball.ballResult);
        // This has to stay last: the hooks get no arguments, so a service that overrides them
        // finds the ball only in MatchData, which must be complete by then.
        LogAnalyticsData(side);
    }

    /// <summary>Who plays neither side sees both.</summary>
    public void SetBallId(PlayerState currentPlayerState, int ballCount)
    {
        // Whole-number division that rounds up. With six balls to an over, ball 1 gives 6 / 6 = 1,
        // ball 6 gives 11 / 6 = 1, and ball 7 gives 12 / 6 = 2.
        var over = (ballCount + Judge.BallsOfOver - 1) / Judge.BallsOfOver;
        if (currentPlayerState != PlayerState.eBowlingTeam) (Batting.BallId, Batting.Over) = (ballCount, over);
        if (currentPlayerState != PlayerState.eBattingTeam) (Bowling.BallId, Bowling.Over) = (ballCount, over);
    }

    /// <summary>Our side has chosen who bowls.</summary>
    public void SetBowlerType(CharacterId bowler) => Bowling.BowlerType = BowlerTypes.GetValueOrDefault(bowler, "");

    /// <summary>The match is over.</summary>
    /// <param name="score">1 for a victory, 0 for a defeat, and half of it where both have made as many runs.</param>
    public void SetMatchStatus(float score) => Service.MatchData.MatchStatus = score switch
    {
        1 => Constants.WinState.Win,
        0 => Constants.WinState.Loose,
        _ => Constants.WinState.Draw,
    };

    public void SetStadium(StadiumType stadiumType, MatchDayMode matchDayMode) =>
        (Service.MatchData.StadiumId, Service.MatchData.Day) = (stadiumType.ToString(), matchDayMode.ToString());

    /// <summary>
    /// Both names get the very same list, so a change made through one shows in the other. Each
    /// call builds a new list in the order of the team's own.
    /// </summary>
    public void SetSequence(TeamDataHolder teamDataHolder) =>
        Service.MatchData.IndoorDeckSequence = Service.MatchData.OutdoorDeckSequence =
        [.. teamDataHolder.characterSharedDataList.Select(static legend => legend.mCharacterId.ToString())];

    public void SetBatsmenTimingAndOutput(BatsmanHitTiming timing, BatsmanOutput shotOutput) =>
        (Batting.BatsmenTiming, Batting.BatsmenOutput) = (timing.ToString(), shotOutput.ToString());

    /// <summary>
    /// Raises a flag and never lowers it; that is left to the Reset of the batting or bowling data.
    /// </summary>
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

    /// <summary>
    /// For a wicket this writes the same outcome as LogBowlingOutcome, and also calls the service's
    /// own hook, which comes before the batting or bowling hook of that ball.
    /// </summary>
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

    /// <summary>
    /// Splits the results between the two outcome fields: a wicket, a no-ball or a wide goes to the
    /// bowler, anything else to the batter. The field of the other side is left untouched.
    /// </summary>
    private static bool IsBowlers(BallResult result) => result.IsOut() || result is BallResult.eNoBall or BallResult.eWideBall;
}
