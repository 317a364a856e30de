using Api;

namespace Quorvale.Backend;

// How a match ends, and who is told.
public sealed partial class Realtime
{
    private void Report(RealtimeLine line, OnlineMatch? match, MatchEnd report)
    {
        if (match == null)
        {
            if (!unheard.Remove(line.Player, out var result)) Fail(line, MatchIsGone, "this match is over");
            else
                SendOwn(line.Player, new Envelope { Notification =
                    new Notification { MatchEnd = server.Do("", call => MatchSettlement.WithBalance(result, call.Find(line.Player)!)) } });
            return;
        }
        if (match.IsOver)
        {
            TellResult(match, line.Player);
            return;
        }
        match.SeatOf(line.Player)!.Report = report;
        var givesUp = report is { IsPartialMatch: true, IsUserWin: false };
        if (givesUp && match.Book?.Winner == null) LeaveMatch(line.Player);
        else if (match.Seats.Count == 2 && match.Seats.All(seat => seat.Report != null)) Settle(match);
    }

    /// <summary>Whoever goes elsewhere has given up. Before the teams were known there was nothing to give up.</summary>
    private void LeaveMatch(string player)
    {
        if (matchOf.GetValueOrDefault(player) is not { } match) return;
        if (match.IsOver) TellParting(match, player);
        else if (match.Counts) End(match, match.Other(player)!.Player, WonBy.Surrender);
        else Dissolve(match);
    }

    /// <summary>
    /// The score that the backend has kept decides. Without one both must tell of the same match, or nobody gains or loses anything.
    /// </summary>
    private void Settle(OnlineMatch match)
    {
        if (match.Book is { Winner: { } winner, Judge.Ruling: { } ruling }) End(match, winner, ruling.By);
        else if (match.Seats is [{ Report: { } one } first, { Report: { } two } second])
        {
            var agree = one.UserRuns == two.OpponentRuns && two.UserRuns == one.OpponentRuns && one.IsUserWin != two.IsUserWin;
            End(match, !agree ? "" : one.IsUserWin ? first.Player : second.Player, WonBy.Runs);
        }
    }

    /// <summary>
    /// The two games cannot agree on what they see: one of them was changed. It is the one that told what cannot be, or whose matches often end
    /// like this. Where nobody knows, there was no match.
    /// </summary>
    private void EndQuarrel(OnlineMatch match, MatchBook book)
    {
        const int certainly = 100, enough = 2;
        var doubts = match.Seats.ConvertAll(seat => server.Do(seat.Player, call =>
        {
            var earlier = Doubts.Of(call, seat.Player);
            Doubts.Add(call, seat.Player);
            return earlier + certainly * book.UntruthsOf(seat.Player);
        }));
        if (Math.Abs(doubts[0] - doubts[1]) < enough) Dissolve(match);
        else End(match, match.Seats[doubts[0] < doubts[1] ? 0 : 1].Player, WonBy.Surrender);
    }

    /// <summary>Changes both players in one transaction, then tells them. Without a winner only the match is counted.</summary>
    private void End(OnlineMatch match, string winner, WonBy by)
    {
        (match.IsOver, match.Winner, match.DecidedAt) = (true, winner, Now);
        server.Do("", call =>
        {
            foreach (var seat in match.Seats)
            {
                if (call.Find(seat.Player) is not { } user) continue;
                match.Results[seat.Player] = MatchSettlement.Settle(call, match, seat, user, by);
                if (by is not (WonBy.Surrender or WonBy.LostLine)) Doubts.Ease(call, seat.Player);
            }
            if (match.IsPaid) RoomPrice.Settle(call, match.Seats[0].Player);
            return true;
        });
        // Whoever plays somebody else by now would take it for the end of that match.
        foreach (var seat in match.Seats)
            if (matchOf.GetValueOrDefault(seat.Player) == match) TellResult(match, seat.Player);
    }

    /// <summary>The match has never been: everybody may go on looking.</summary>
    private void Dissolve(OnlineMatch match)
    {
        if (match.IsPaid)
            server.Do("", call =>
            {
                if (call.Find(match.Seats[0].Player) is { } host) RoomPrice.GiveBack(call, host, isLost: true);
                return true;
            });
        foreach (var seat in match.Seats)
            SendOwn(seat.Player, new Envelope { MatchTerminate = new MatchTerminate { InviteId = match.InviteCode, MatchId = match.Id } });
        Remove(match);
    }

    /// <summary>The backend ends. What is decided is paid; all other matches have never been, and nobody waits for them.</summary>
    /// <returns>Whether somebody has to hear of it.</returns>
    internal bool CallItADay()
    {
        lock (gate)
        {
            var open = matches.Values.Where(static match => !match.IsOver).ToArray();
            foreach (var match in open)
                Try(() =>
                {
                    if (match.Book?.Winner != null) Settle(match);
                    else Dissolve(match);
                }, match);
            return open.Length > 0;
        }
    }

    private void TellResult(OnlineMatch match, string player)
    {
        if (match.Results.TryGetValue(player, out var result))
        {
            if (devices.IsHere(player)) unheard.Remove(player);
            else unheard[player] = result;
            SendOwn(player, new Envelope { Notification = new Notification { MatchEnd = result } });
        }
        else foreach (var line in devices.Of(player)) Fail(line, MatchIsGone, "this match is over");
    }
}
