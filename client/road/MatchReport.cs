/*
 * Spreads the result of a finished match to analytics, the missions and whoever has to know of it.
 * Send goes by the kind of match and by the opponent: between players a MatchEnd goes over the
 * line, against the computer a BotMatchEndRequest goes to BotResults, unless nothing was at stake.
 * Squads and gear come from MatchManager, so its opponent must still be set when Send runs.
 */
using Api;

namespace Quorvale;

/// <summary>What the backend hears of a match that is over.</summary>
public static class MatchReport
{
    private static MatchManager Manager => MatchManager.Instance;

    /// <summary>
    /// Only ToBoth uses batsFirst, to choose which squad stays out. Won after batting second,
    /// UserTeamData is null; not won after batting first, OpponentTeamData is null; forfeited, both
    /// are.
    /// </summary>
    public static void Send(MatchType kind, FinalScore result, Verdict verdict, Team ours, Team theirs, bool batsFirst)
    {
        var opponent = Manager.Opponent!;
        AnalyticsDetail.SendAnalyticsEventsMatchInfoMatchFinish(result, verdict, ours, theirs, Manager.MyTeam, opponent.Stadium.Kind(), opponent.Difficulty);
        if (kind == MatchType.eRealPlayerCustomRoomMatch) AnalyticsDetail.SendAnalyticsEventCustomRoomMatchComplete();
        if (!kind.IsForNothing()) MissionStateManager.Instance.BroadcastTeamState(ours, theirs);
        // The opponent is asked about before the kind, so a room match between players is still
        // reported although it is for nothing. What BotResults returns is dropped: the caller does
        // not learn how it went.
        if (opponent.IsPlayer) Manager.Line.Report(ToBoth(result, ours, theirs, batsFirst));
        else if (!kind.IsForNothing()) _ = BotResults.InitSetResultForDummyUser(ToBackend(result, ours, theirs));
    }

    /// <summary>
    /// A match between players. Squads that were worth a match are told, too; who has won while chasing has shown less of his than the others.
    /// </summary>
    public static MatchEnd ToBoth(FinalScore result, Team ours, Team theirs, bool batsFirst) => new()
    {
        IsUserWin = result.Won, IsPartialMatch = result.Forfeited, UserRuns = ours.totalScore, OpponentRuns = theirs.totalScore,
        UserTotalWickets = theirs.totalWickets, OpponentTotalWickets = ours.totalWickets,
        // Here overs are those that a side has bowled.
        UserOvers = ours.GetTotalOvers(), OpponentOvers = theirs.GetTotalOvers(), TotalBallsBowled = ours.totalBalls, TotalDotBalls = ours.dotBallCount,
        UserBatGear = Manager.MyTeam.Bat, UserBallGear = Manager.MyTeam.Ball, OpponentBatGear = Manager.Opponent!.Team.Bat,
        OpponentBallGear = Manager.Opponent.Team.Ball,
        UserTeamData = result.Forfeited || result.Won && !batsFirst ? null : Manager.MyTeam.ToMessage(),
        OpponentTeamData = result.Forfeited || !result.Won && batsFirst ? null : Manager.Opponent.Team.ToMessage(),
    };

    /// <summary>A match against the computer.</summary>
    public static BotMatchEndRequest ToBackend(FinalScore result, Team ours, Team theirs)
    {
        // The tour is read as it stands now, so the report has to go out before the player is
        // moved to another one.
        var (opponent, rival, tours) = (Manager.Opponent!, UserSession.Instance.OpponentUser!, DataContainer.Instance.toursData);
        // Wickets are crossed, as in ToBoth: with 4 in theirs.totalWickets, UserTotalWickets is 4.
        // Overs are crossed only here; ToBoth takes UserOvers from ours.
        return new BotMatchEndRequest
        {
            IsUserWin = result.Won, IsDraw = result.IsDraw, IsPartialMatch = result.Forfeited,
            UserRuns = ours.totalScore, OpponentRuns = theirs.totalScore,
            UserOvers = theirs.GetTotalOvers(), OpponentOvers = ours.GetTotalOvers(), UserTotalWickets = theirs.totalWickets,
            OpponentTotalWickets = ours.totalWickets,
            TotalBallsBowled = ours.totalBalls, TotalDotBalls = ours.dotBallCount, TourId = tours.GetCurrentTourId(), TourIndex = tours.currentTourIndex,
            Stadium = opponent.Stadium.ToString(), IsIndoor = opponent.Stadium.IsIndoor(), BotDifficulty = opponent.Difficulty,
            OpponentUserId = rival.Id, OpponentUsername = rival.Username, OpponentTrophy = rival.CloudData.Trophy,
            OpponentAcademy = opponent.Team.UserCurrentAcademyLevel, OpponentPlayedChars = { opponent.Team.characterSharedDataList.Select(static legend =>
                new PlayedCharData { Id = Legends.Get(legend.mCharacterId).id, Level = legend.mCurrentCharUpgradeLevel }) },
            UserBatGear = Manager.MyTeam.Bat, UserBallGear = Manager.MyTeam.Ball, OpponentBatGear = opponent.Team.Bat, OpponentBallGear = opponent.Team.Ball,
        };
    }
}
