using Api;
using Google.Protobuf;
using Kind = Api.Envelope.MessageOneofCase;

namespace Quorvale.Backend;

/// <summary>
/// The match channel: proves sessions, acknowledges, finds opponents, and carries messages between two players. It knows no
/// sockets; connections hand their bytes in and time comes from the backend's clock.
/// </summary>
public sealed partial class Realtime
{
    private const int MatchIsGone = 1001, Refused = 1002;

    /// <summary>Whole teams with their clothes take a tenth of it.</summary>
    private const int LongestMessage = 64 * 1024;

    /// <summary>Seconds in which both games may tell their side of a match that is decided.</summary>
    private const double ReportPatience = 5;

    private const double LongestSilence = 15;

    private readonly Server server;
    private readonly Lock gate = new();
    private readonly Devices<RealtimeLine> devices = new();
    private readonly Dictionary<string, MessageMemory> memories = [];
    private readonly Proofs proofs = new();
    private readonly List<Waiting> queue = [];
    private readonly Dictionary<string, OnlineMatch> matches = [];
    private readonly Dictionary<string, OnlineMatch> matchOf = [];

    /// <summary>How a match ended whose player was gone. He asks when he is back, and that may be tomorrow.</summary>
    private readonly Dictionary<string, NotifyMatchEnd> unheard = [];

    internal Realtime(Server server) => this.server = server;

    /// <summary>Matches that are not over yet.</summary>
    internal int Running { get { lock (gate) return matches.Values.Count(static match => !match.IsOver); } }

    public void Receive(RealtimeLine line, byte[] message)
    {
        if (message.Length > LongestMessage) return;
        Envelope envelope;
        try
        {
            envelope = Envelope.Parser.ParseFrom(message);
        }
        catch (InvalidProtocolBufferException)
        {
            return;
        }
        lock (gate)
        {
            if (line.Player == "") Prove(line, envelope);
            else if (Acknowledge(line, envelope)) Try(() => Handle(line, envelope), matchOf.GetValueOrDefault(line.Player));
        }
    }

    public void Closed(RealtimeLine line)
    {
        lock (gate)
        {
            if (line.Player == "" || !devices.Remove(line)) return;
            queue.RemoveAll(waiting => waiting.Login == line.Login);
            if (!matchOf.TryGetValue(line.Player, out var match) || match.SeatOf(line.Player) is not { } seat || seat.Login != line.Login)
                memories.Remove(line.Login);
            else if (match.IsOver)
            {
                // A line is dead for some seconds before anybody notices: what was told meanwhile he has not heard.
                if (Now - match.DecidedAt < LongestSilence && match.Results.TryGetValue(line.Player, out var result)) unheard[line.Player] = result;
                TellParting(match, line.Player);
            }
            else if (seat.Line == line || !seat.HasJoined) match.Leave(line.Player, Now);
        }
    }

    /// <summary>What time alone brings about. Called some ten times a second.</summary>
    public void Tick()
    {
        lock (gate)
        {
            var now = Now;
            // Who was too strong at first may be welcome by now.
            if (queue.Count > 1 && queue.Find(waiting => queue.Exists(other => waiting.Fits(other, now))) is { } patient) FindRival(patient);
            foreach (var waiting in queue.Where(waiting => now >= waiting.Until).ToArray())
            {
                queue.Remove(waiting);
                SendOwn(waiting.Player, new Envelope { MatchmakerRemove = new MatchmakerRemove { Ticket = waiting.Ticket, Reason = "nobody is there" } });
            }
            foreach (var match in matches.Values.ToArray())
            {
                foreach (var seat in match.Seats) seat.Tick(now);
                Try(() => LookAfter(match, now), match);
            }
        }
    }

    private void LookAfter(OnlineMatch match, double now)
    {
        if (match.IsOver) Forget(match, now);
        else if (match.Book is { IsQuarrel: true } book) EndQuarrel(match, book);
        else if (now - match.DecidedAt >= ReportPatience) Settle(match);
        else if (match.Counts && match.Seats.MinBy(seat => seat.LeftAt(now))! is var gone && gone.LeftAt(now) <= 0)
        {
            var stayed = match.Other(gone.Player)!;
            // Where both have left, whoever bore it longer wins; as a rule nobody did.
            End(match, stayed.LeftAt(now) > gone.LeftAt(now) + 1 ? stayed.Player : "", WonBy.LostLine);
        }
        else if (!match.Counts && match.IsGivenUp(now)) Dissolve(match);
        else if (match.Counts && match.Idler(now) is { } idler) End(match, match.Other(idler.Player)!.Player, WonBy.Surrender);
    }

    /// <summary>A fault of one match stays in that match: it ends without a result.</summary>
    private void Try(Action work, OnlineMatch? match)
    {
        try { work(); }
        catch (Exception error)
        {
            Console.Error.WriteLine($"backend: match {match?.Id}: {error}");
            if (match != null) Dissolve(match);
        }
    }

    private double Now => server.PreciseNow;

    private void Prove(RealtimeLine line, Envelope envelope)
    {
        var told = envelope.AuthenticateSession?.Token ?? "";
        var token = server.Tokens.Open(told);
        if (token != told && !proofs.IsNew(told))
        {
            line.Close();
            return;
        }
        if (server.LoginOf(token) is not { } claims)
        {
            line.Close(server.Tokens.IsExpired(token, server.Now) ? new Envelope { SessionExpire = new SessionExpire() }.ToByteArray() : null);
            return;
        }
        (line.Player, line.Login) = (claims.PlayerId, claims.Session);
        devices.Add(line)?.Close();
        line.Memory = memories.TryGetValue(line.Login, out var memory) ? memory : memories[line.Login] = line.Memory;
    }

    /// <summary>Answers with the id of the message, also when it is repeated. Only new ones are acted on.</summary>
    private static bool Acknowledge(RealtimeLine line, Envelope envelope)
    {
        if (envelope.MessageCase is Kind.Latency or Kind.LastMatchMessage || envelope.AckId == 0) return true;
        if (!envelope.DisableAck) line.Send(new Envelope { AckId = envelope.AckId, Ack = new Ack { AckId = envelope.AckId } });
        return !line.Memory.IsRepeated(envelope);
    }

    /// <summary>The same team looks for a match at another device, or plays one there.</summary>
    private bool PlaysElsewhere(RealtimeLine line)
    {
        var login = queue.Find(waiting => waiting.Player == line.Player)?.Login
            ?? (matchOf.GetValueOrDefault(line.Player) is { IsOver: false } match ? match.SeatOf(line.Player)?.Login : null);
        return login != null && login != line.Login && devices.IsHere(line.Player, login);
    }

    private void Handle(RealtimeLine line, Envelope envelope)
    {
        var match = matchOf.GetValueOrDefault(line.Player);
        // A game that was killed in its match and is back already gives it up.
        var isHeard = envelope.MessageCase is Kind.Latency or Kind.Echo or Kind.SessionRefresh || envelope.MatchEnd is { IsPartialMatch: true };
        if (!isHeard && PlaysElsewhere(line))
        {
            const string why = "YOUR TEAM PLAYS AT ANOTHER DEVICE";
            if (envelope.MessageCase == Kind.MatchmakerAdd) Answer(line, new Envelope { MatchmakerCancel = new MatchmakerCancel { Reason = why } });
            else if (envelope.MessageCase is Kind.CreateRoom or Kind.JoinRoom) Fail(line, Refused, why);
            return;
        }
        switch (envelope.MessageCase)
        {
            case Kind.Latency or Kind.Echo:
                line.Send(envelope);
                break;
            case Kind.SessionRefresh:
                if (server.LoginOf(server.Tokens.Open(envelope.SessionRefresh.Token))?.PlayerId != line.Player) line.Close();
                break;
            case Kind.MatchmakerAdd: Enqueue(line, envelope.MatchmakerAdd); break;
            case Kind.MatchmakerCancel:
                queue.RemoveAll(waiting => waiting.Player == line.Player);
                if (match is { Counts: false, IsOver: false }) Dissolve(match);
                SendOwn(line.Player, new Envelope { MatchmakerCancel = new MatchmakerCancel { Ticket = envelope.MatchmakerCancel.Ticket } });
                break;
            case Kind.MatchJoin:
                Join(line, server.Tokens.Check(envelope.MatchJoin.Token, Tokens.Match, server.Now)?.Session ?? "", envelope.MatchJoin.Rejoin);
                break;
            case Kind.CreateRoom: CreateRoom(line, envelope.CreateRoom); break;
            case Kind.JoinRoom: JoinRoom(line, envelope.JoinRoom); break;
            case Kind.MatchTerminate: Withdraw(line, envelope.MatchTerminate.InviteId); break;
            case Kind.LastMatchMessage: match?.SeatOf(line.Player)?.Replay(envelope.LastMatchMessage.LastMatchMessageId); break;
            case Kind.GetState:
                if (matches.TryGetValue(envelope.GetState.MatchId, out var asked) && asked.SeatOf(line.Player) != null)
                    SendOwn(line.Player, new Envelope { CheckPoint = asked.State(envelope.GetState.RequestType, Now) });
                else Fail(line, MatchIsGone, "this match is over");
                break;
            case Kind.CustomFieldUnlock: UnlockField(line); break;
            case Kind.MatchEnd: Report(line, match, envelope.MatchEnd); break;
            case Kind.LeftRoom when match is { IsOver: true }:
                match.SeatOf(line.Player)!.HasGone = true;
                TellParting(match, line.Player);
                break;
            case Kind.GenericData or Kind.EmotesData when match is { IsOver: true } or { Before: not "" }: TellRival(line, match, envelope); break;
            case Kind.TeamData: Introduce(line, match, envelope); break;
            case Kind.Decision or Kind.BowlingData or Kind.BattingData or Kind.BowlerInfo or Kind.RunningBwWicketData or Kind.FieldingData
                or Kind.ScoreBroadcastData or Kind.OverLimit or Kind.UpdatePitchMarkerPosition
                or Kind.UpdateStrikerPosition or Kind.TauntData or Kind.BatsmenInfo
                or Kind.FieldPreset or Kind.CheckPoint or Kind.EmotesData or Kind.GenericData:
                match?.Relay(line.Player, envelope, Now);
                if (match is { IsFriendly: true, Before: "", Counts: true, IsPaid: false }) TakePrice(match);
                break;
        }
    }

    private void UnlockField(RealtimeLine line)
    {
        try
        {
            server.Do(line.Player, call =>
            {
                call.Player.PayGems(call.Data.Game.Config.CustomFieldUnlockGems);
                return true;
            });
            SendOwn(line.Player, new Envelope { CstFieldSuccess = new CustomFieldUnlockSuccess { Success = true } });
        }
        catch (Refusal refusal)
        {
            Fail(line, Refused, refusal.Message);
        }
    }

    private OnlineMatch Add(OnlineMatch match) => matches[match.Id] = match;

    /// <summary>A finished match can still be asked about for a while, and as long as somebody sits before its result: he may want another one.</summary>
    private void Forget(OnlineMatch match, double now)
    {
        if (now - match.DecidedAt > 120 && !match.Seats.Exists(seat => IsStillThere(seat.Player, match.Id))) Remove(match);
    }

    private void Remove(OnlineMatch match)
    {
        matches.Remove(match.Id);
        foreach (var seat in match.Seats)
        {
            if (matchOf.GetValueOrDefault(seat.Player) != match) continue;
            matchOf.Remove(seat.Player);
            if (!devices.IsHere(seat.Player, seat.Login)) memories.Remove(seat.Login);
        }
    }

    /// <summary>A device that does not play has no ear for it.</summary>
    private void SendOwn(string player, Envelope envelope)
    {
        foreach (var line in devices.Of(player)) Answer(line, envelope);
    }

    private static void Answer(RealtimeLine line, Envelope envelope)
    {
        envelope.AckId = line.Memory.NewAckId();
        line.Send(envelope);
    }

    private static void Fail(RealtimeLine line, int code, string reason) => Answer(line, new Envelope { Error = new Error { Code = code, Reason = reason } });
}
