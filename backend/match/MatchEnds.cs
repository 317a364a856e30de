using Api;

namespace Quorvale.Backend;

/// <summary>How a match between players ends, and who is told.</summary>
internal sealed class MatchEnds(Server server, OnlineMatches matches, Devices<RealtimeLine> devices)
{
    /// <summary>Seconds in which both games may tell their side of a match that is decided.</summary>
    private const double ReportPatience = 5;

    /// <summary>A line is dead for some seconds before anybody notices.</summary>
    private const double LongestSilence = 15;

    /// <summary>A finished match can still be asked about for so long.</summary>
    private const double Remembered = 120;

    /// <summary>How a match ended whose player was gone. He asks when he is back, and that may be tomorrow.</summary>
    private readonly Dictionary<string, NotifyMatchEnd> unheard = [];

    private double Now => server.PreciseNow;

    /// <summary>What time alone brings about.</summary>
    public void LookAfter(OnlineMatch match, double now)
    {
        if (match.IsOver)
        {
            // As long as somebody sits before its result he may want another one.
            if (now - match.DecidedAt > Remembered && !match.Seats.Exists(seat => matches.IsStillThere(seat.Player, match.Id))) matches.Remove(match);
        }
        else if (match.Book is { IsQuarrel: true } book) EndQuarrel(match, book);
        else if (now - match.DecidedAt >= ReportPatience) Settle(match);
        else if (match.Counts && match.Seats.MinBy(seat => seat.LeftAt(now))! is var gone && gone.LeftAt(now) <= 0)
        {
            var stayed = match.Other(gone.Player)!;
            if (match.IsTakenUp) Dissolve(match);
            // Where both have left, whoever bore it longer wins; as a rule nobody did.
            else End(match, stayed.LeftAt(now) > gone.LeftAt(now) + 1 ? stayed.Player : "", WonBy.LostLine);
        }
        else if (!match.Counts && match.IsGivenUp(now)) Dissolve(match);
        else if (match.Counts && match.StandsStill(now))
        {
            if (match.Idler is { } idler) End(match, match.Other(idler.Player)!.Player, WonBy.Surrender);
            else Dissolve(match);
        }
    }

    public void Report(RealtimeLine line, OnlineMatch? match, MatchEnd report)
    {
        if (match == null)
        {
            TellUnheard(line);
            return;
        }
        if (match.IsOver)
        {
            TellResult(match, line.Player);
            return;
        }
        match.SeatOf(line.Player)!.Report = report;
        var givesUp = report is { IsPartialMatch: true, IsUserWin: false };
        if (givesUp && match.Book?.Winner == null) Leave(line.Player);
        else if (match.Seats.Count == 2 && match.Seats.All(seat => seat.Report != null)) Settle(match);
    }

    /// <summary>His match has been over for long.</summary>
    public void TellUnheard(RealtimeLine line)
    {
        if (!unheard.Remove(line.Player, out var result)) line.Fail(MatchCodes.MatchIsGone, "this match is over");
        else
            devices.Tell(line.Player, new Envelope { Notification =
                new Notification { MatchEnd = server.Do("", call => MatchSettlement.WithBalance(result, call.Find(line.Player)!)) } });
    }

    /// <summary>Whoever goes elsewhere has given up. Before the teams were known there was nothing to give up.</summary>
    public void Leave(string player)
    {
        if (matches.Of(player) is not { } match) return;
        if (match.IsOver) matches.TellParting(match, player);
        else if (match is { Counts: true, IsTakenUp: false }) End(match, match.Other(player)!.Player, WonBy.Surrender);
        else Dissolve(match);
    }

    /// <summary>
    /// The score that the backend has kept decides. Without one both must tell of the same match, or nobody gains or loses anything.
    /// </summary>
    public void Settle(OnlineMatch match)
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
            KeptMatches.Drop(call, match.Id);
            return true;
        });
        // Whoever plays somebody else by now would take it for the end of that match.
        foreach (var seat in match.Seats)
            if (matches.Of(seat.Player) == match) TellResult(match, seat.Player);
    }

    /// <summary>The match has never been: everybody may go on looking.</summary>
    public void Dissolve(OnlineMatch match)
    {
        server.Do("", call =>
        {
            if (match.IsPaid && call.Find(match.Seats[0].Player) is { } host) RoomPrice.GiveBack(call, host, isLost: true);
            KeptMatches.Drop(call, match.Id);
            return true;
        });
        if (match.IsPaid) server.Presence.TellOfChange(match.Seats[0].Player);
        foreach (var seat in match.Seats)
            devices.Tell(seat.Player, new Envelope { MatchTerminate = new MatchTerminate { InviteId = match.InviteCode, MatchId = match.Id } });
        matches.Remove(match);
    }

    /// <summary>The backend ends. What is decided is paid; all other matches have never been, and nobody waits for them.</summary>
    public void CallItADay(OnlineMatch match)
    {
        if (match.Book?.Winner != null) Settle(match);
        // Whoever opens his house again begins the backend twice.
        else if (!match.IsTakenUp) Dissolve(match);
    }

    /// <summary>He begins anew: what he has not heard is of no interest any more.</summary>
    public void Forget(string player) => unheard.Remove(player);

    /// <summary>His line is gone. What was told just before it he has not heard.</summary>
    public void Part(OnlineMatch match, string player)
    {
        if (Now - match.DecidedAt < LongestSilence && match.Results.TryGetValue(player, out var result)) unheard[player] = result;
        match.SeatOf(player)!.HasLostLineAfterwards = true;
        matches.TellParting(match, player);
    }

    public void TellResult(OnlineMatch match, string player)
    {
        if (match.Results.TryGetValue(player, out var result))
        {
            if (devices.IsHere(player)) unheard.Remove(player);
            else unheard[player] = result;
            devices.Tell(player, new Envelope { Notification = new Notification { MatchEnd = result } });
        }
        else foreach (var line in devices.Of(player)) line.Fail(MatchCodes.MatchIsGone, "this match is over");
    }
}
