/*
 * Turns a decided match into the outcome for one player. MatchEnds.End calls Settle for each seat
 * whose user it finds, within one transaction and after the winner is set. ResultOf gathers the
 * figures, Matches.Settle applies them unless the match is friendly, History records them, and
 * WithBalance writes the player's current amounts into the message.
 */
using Api;

namespace Quorvale.Backend;

/// <summary>What a match between players brings each of them, and what their history keeps of it.</summary>
internal static class MatchSettlement
{
    public static NotifyMatchEnd Settle(Call call, OnlineMatch match, Seat seat, User user, WonBy by)
    {
        var other = match.Other(seat.Player)!;
        // A player who has not reported gets the other's report turned round: 50 runs to 42 there
        // becomes 42 to 50 here. If neither has reported, all figures are zero.
        var report = seat.Report ?? Mirror(other.Report);
        var tour = match.IsFriendly || match.Winner == "" ? null : call.Data.Tours.Find(match.Tour);
        var result = ResultOf(match, seat.Player, report, tour, isPartial: by is WonBy.Surrender or WonBy.LostLine or WonBy.WrongBalls)
            with { HasNoWinner = match.Winner == "" };
        // Read before Matches.Settle, so that the history gets the amounts from before this match
        // is settled; WithBalance reads them afterwards.
        var (coins, trophies) = (user.Currencies.Coins, user.CloudData.Trophy);
        var (kit, slot) = match.IsFriendly ? (null, 0) : Matches.Settle(call, user, result);
        if (match is { IsFriendly: true, Winner: not "" }) MatchReports.CountAmongFriends(call, user.Id);
        var rival = call.Find(other.Player);
        var book = match.Book is { Balls: > 0 } played ? played : null;
        History.Add(call, user, result, book == null ? report.OpponentOvers : OverCount.Number(book.Judge[book.SideOf(seat.Player)].Balls), report.UserBatGear,
            report.UserBallGear, match.Stadium, coins, trophies, new HistoryData
        {
            Name = rival?.Username ?? "", UserId = rival?.Id ?? "", Runs = result.OpponentRuns, Wickets = result.WicketsTaken,
            Overs = book == null ? report.UserOvers : OverCount.Number(book.Judge[book.SideOf(other.Player)].Balls),
            TotalTrophies = rival?.CloudData.Trophy ?? 0, AcademyLevel = rival?.CloudData.AcademyLevel ?? 0, TeamBadge = rival?.ProfileImage ?? "",
            BatGearId = report.OpponentBatGear, BallGearId = report.OpponentBallGear,
        }, match.IsFriendly ? "friendly" : "history");
        // Without a winner the match is invalid, unless the best score decided: a tie there still
        // stands.
        return WithBalance(new NotifyMatchEnd { Chest = kit, Index = slot, IsMatchInvalid = match.Winner == "" && by != WonBy.BestScore,
            WinnerId = match.Winner, WonBy = (int)by }, user);
    }

    /// <summary>
    /// Changes the message it is given. MatchEnds.TellUnheard calls it again, so a result heard
    /// late carries the balance of that moment.
    /// </summary>
    public static NotifyMatchEnd WithBalance(NotifyMatchEnd result, User user)
    {
        (result.Coins, result.Trophy, result.MaxTrophy) = (user.Currencies.Coins, user.CloudData.Trophy, user.CloudData.MaxTrophy);
        return result;
    }

    /// <summary>
    /// The figures come from the backend's own book. A match without a ball has only what the games tell, and none where somebody gave it up.
    /// </summary>
    private static Matches.Result ResultOf(OnlineMatch match, string player, MatchEnd report, Tours? tour, bool isPartial)
    {
        var won = match.Winner == player;
        if (isPartial && match.Book is not { Balls: > 0 }) return new Matches.Result(tour, won, isPartial, 0, 0, 0, 0, 0, 0);
        // Reported figures are clamped before they count: 600 runs become 500, and -3 become 0.
        if (match.Book is not { Balls: > 0 } book)
            return new Matches.Result(tour, won, isPartial, Few(report.UserRuns, 500), Few(report.OpponentRuns, 500),
                Few(report.UserTotalWickets, 10), Few(report.OpponentTotalWickets, 10), 0, Few(report.TotalBallsBowled, 120));
        var (ours, theirs) = (book.Judge[book.SideOf(player)], book.Judge[book.SideOf(match.Other(player)!.Player)]);
        // Runs stay with their side, but wickets cross over: what the rival's side has lost, this
        // player has taken.
        return new Matches.Result(tour, won, isPartial, Math.Max(0, ours.mTotalScore), Math.Max(0, theirs.mTotalScore),
            theirs.mTotalWickets, ours.mTotalWickets, 0, theirs.Balls);

        static int Few(int count, int most) => Math.Clamp(count, 0, most);
    }

    /// <summary>The same match seen from the other side.</summary>
    private static MatchEnd Mirror(MatchEnd? report) => report == null ? new MatchEnd() : new MatchEnd
    {
        UserRuns = report.OpponentRuns, OpponentRuns = report.UserRuns, UserTotalWickets = report.OpponentTotalWickets,
        OpponentTotalWickets = report.UserTotalWickets,
        UserOvers = report.OpponentOvers, OpponentOvers = report.UserOvers, UserBatGear = report.OpponentBatGear, UserBallGear = report.OpponentBallGear,
    };
}
