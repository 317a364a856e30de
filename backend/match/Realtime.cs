/*
 * Takes the bytes of each connection, makes sure who is speaking, and passes the message to the
 * part that deals with it. Receive parses a message and then, under one lock, lets Prove handle it
 * on a line without a player, or Acknowledge and Handle on a proved one. Handle hands searches to
 * the queue, joining and rooms to the door, endings to ends, and relays the play itself through
 * the match. Closed and Tick enter by the same lock, so the parts share their matches and devices
 * without interfering. Try keeps a fault within the match it belongs to.
 */
using Api;
using Google.Protobuf;
using Kind = Api.Envelope.MessageOneofCase;

namespace Quorvale.Backend;

/// <summary>
/// The match channel: it proves sessions, acknowledges, and hands each message to whom it concerns. It knows no sockets; connections hand their
/// bytes in and time comes from the backend's clock.
/// </summary>
public sealed class Realtime
{
    /// <summary>Whole teams with their clothes take a tenth of it.</summary>
    private const int LongestMessage = 64 * 1024;
    private const string AsksForMatch = "RematchRequest";

    private readonly Server server;
    /// <summary>
    /// Guards all the state below. The dictionary of memories and the set inside Proofs are not
    /// made for several threads, so they may be touched only while it is held.
    /// </summary>
    private readonly Lock gate = new();
    private readonly Devices<RealtimeLine> devices = new();
    /// <summary>
    /// By login and not by line, so that a game which connects again is still recognised when it
    /// repeats a message from before the break.
    /// </summary>
    private readonly Dictionary<string, MessageMemory> memories = [];
    private readonly Proofs proofs = new();
    private readonly OnlineMatches matches;
    private readonly MatchEnds ends;
    private readonly SearchQueue queue;
    private readonly MatchDoor door;
    private readonly KeptMatches kept;

    /// <summary>
    /// The order counts: ends needs the matches, and queue and door need both. Matches kept from an
    /// earlier run are put back with their players, so that these find them when they connect
    /// again.
    /// </summary>
    internal Realtime(Server server)
    {
        this.server = server;
        matches = new OnlineMatches(devices);
        ends = new MatchEnds(server, matches, devices);
        (queue, door) = (new SearchQueue(server, matches, ends, devices), new MatchDoor(server, matches, ends, devices));
        kept = new KeptMatches(server);
        matches.Removed += kept.Forget;
        foreach (var match in kept.TakeUp())
        {
            matches.Add(match);
            foreach (var seat in match.Seats) matches.Put(seat.Player, match);
        }
        // The counterpart of Closed, which keeps the memory while the login still has a seat.
        // Whichever comes last, the end of the line or the leaving of the match, removes it.
        matches.Left += seat => { if (!devices.IsHere(seat.Player, seat.Login)) memories.Remove(seat.Login); };
    }

    /// <summary>Matches that are not over yet.</summary>
    internal int Running { get { lock (gate) return matches.All.Count(static match => !match.IsOver); } }

    public void Receive(RealtimeLine line, byte[] message)
    {
        // Messages that are too long or cannot be read are dropped without an answer, and the line
        // stays open. Both checks run before the lock is taken. Exactly 65,536 bytes still pass.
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
            // The match is looked up before Handle runs, so a fault is charged to the match the
            // player was in when the message came, even if the message moves him to another.
            if (line.Player == "") Prove(line, envelope);
            else if (Acknowledge(line, envelope)) Try(() => Handle(line, envelope), matches.Of(line.Player));
        }
    }

    public void Closed(RealtimeLine line)
    {
        lock (gate)
        {
            // A line that never proved itself, or that devices no longer holds because another has
            // taken its place, changes nothing here.
            if (line.Player == "" || !devices.Remove(line)) return;
            queue.Close(line.Login);
            // Without a seat under this login nothing is left to come back to, and the memory
            // goes. Otherwise a match that is over is parted from, and a running one notes the
            // absence, but only if the seat still hangs on this line or was never joined.
            if (matches.Of(line.Player) is not { } match || match.SeatOf(line.Player) is not { } seat || seat.Login != line.Login)
                memories.Remove(line.Login);
            else if (match.IsOver) ends.Part(match, line.Player);
            else if (seat.Line == line || !seat.HasJoined) match.Leave(line.Player, server.PreciseNow);
        }
    }

    /// <summary>What time alone brings about. Called some ten times a second.</summary>
    public void Tick()
    {
        lock (gate)
        {
            var now = server.PreciseNow;
            queue.Tick();
            foreach (var match in matches.All)
            {
                foreach (var seat in match.Seats) seat.Tick(now);
                Try(() => ends.LookAfter(match, now), match);
            }
        }
    }

    /// <summary>The backend ends.</summary>
    /// <returns>Whether somebody has to hear of it.</returns>
    internal bool CallItADay()
    {
        lock (gate)
        {
            // Taken as an array first, because the loop ends these matches and the answer has to
            // tell whether any were open before.
            var open = matches.All.Where(static match => !match.IsOver).ToArray();
            foreach (var match in open) Try(() => ends.CallItADay(match), match);
            return open.Length > 0;
        }
    }

    /// <summary>A fault of one match stays in that match: it ends without a result.</summary>
    private void Try(Action work, OnlineMatch? match)
    {
        // This catches a Refusal too, and would dissolve the match for it. Whatever may be refused
        // in the ordinary course has to catch that itself, as UnlockField does.
        try { work(); }
        catch (Exception error)
        {
            Console.Error.WriteLine($"backend: match {match?.Id}: {error}");
            if (match != null) ends.Dissolve(match);
        }
    }

    private void Prove(RealtimeLine line, Envelope envelope)
    {
        var told = envelope.AuthenticateSession?.Token ?? "";
        var token = server.Tokens.Open(told);
        // Where Open yields something other than what was told, the text told is a proof that
        // works once. The second time the line is closed without a word.
        if (token != told && !proofs.IsNew(told))
        {
            line.Close();
            return;
        }
        // A game whose token has run out is told so before the line closes, so that it can tell
        // this from other failures.
        if (server.LoginOf(token) is not { } claims)
        {
            line.Close(server.Tokens.IsExpired(token, server.Now) ? new Envelope { SessionExpire = new SessionExpire() }.ToByteArray() : null);
            return;
        }
        (line.Player, line.Login) = (claims.PlayerId, claims.Session);
        // Player and login are set before this, since devices are looked up by them. A line that
        // the new one displaces is handed back and closed.
        devices.Add(line)?.Close();
        // A known login gets its old memory back; for a new one the line's own memory is filed.
        // Either way line and dictionary share one object.
        line.Memory = memories.TryGetValue(line.Login, out var memory) ? memory : memories[line.Login] = line.Memory;
        if (matches.Of(line.Player) is { IsOver: true } played) matches.TellReturn(played, line);
    }

    /// <summary>Answers with the id of the message, also when it is repeated. Only new ones are acted on.</summary>
    private static bool Acknowledge(RealtimeLine line, Envelope envelope)
    {
        // Latency, LastMatchMessage and messages without an id are neither acknowledged nor
        // checked for repetition, so they are acted on each time.
        if (envelope.MessageCase is Kind.Latency or Kind.LastMatchMessage || envelope.AckId == 0) return true;
        // The answer goes out before the check, because a game that repeats itself may have missed
        // the first one. DisableAck suppresses only the answer; repeats are still dropped.
        if (!envelope.DisableAck) line.Send(new Envelope { AckId = envelope.AckId, Ack = new Ack { AckId = envelope.AckId } });
        return !line.Memory.IsRepeated(envelope);
    }

    /// <summary>The same team looks for a match at another device, or plays one there.</summary>
    private bool PlaysElsewhere(RealtimeLine line)
    {
        // A search counts before a running match. The other login must also have a line open: if
        // that device is gone, this one may take over.
        var login = queue.LoginOf(line.Player)
            ?? (matches.Of(line.Player) is { IsOver: false } match ? match.SeatOf(line.Player)?.Login : null);
        return login != null && login != line.Login && devices.IsHere(line.Player, login);
    }

    private void Handle(RealtimeLine line, Envelope envelope)
    {
        var match = matches.Of(line.Player);
        // A game that was killed in its match and is back already is the same device: its old line is dead, and nobody has noticed yet.
        var isHeard = envelope.MessageCase is Kind.Latency or Kind.Echo or Kind.SessionRefresh or Kind.ComeBack || envelope.MatchEnd is { IsPartialMatch: true };
        if (!isHeard && PlaysElsewhere(line))
        {
            const string why = "YOUR TEAM PLAYS AT ANOTHER DEVICE";
            // Only a search or a room gets a reason back. Other messages from the second device
            // are dropped silently.
            if (envelope.MessageCase == Kind.MatchmakerAdd) line.Answer(new Envelope { MatchmakerCancel = new MatchmakerCancel { Reason = why } });
            else if (envelope.MessageCase is Kind.CreateRoom or Kind.JoinRoom) line.Fail(MatchCodes.Refused, why);
            return;
        }
        // The order of the cases matters for EmotesData and GenericData: they stand twice, and the
        // guarded case comes first. A message whose guard fails and that has no later case is
        // ignored.
        switch (envelope.MessageCase)
        {
            case Kind.Latency or Kind.Echo:
                line.Send(envelope);
                break;
            case Kind.SessionRefresh:
                // The refreshed token must belong to the same player. One without a valid login
                // gives null here, which closes the line as well.
                if (server.LoginOf(server.Tokens.Open(envelope.SessionRefresh.Token))?.PlayerId != line.Player) line.Close();
                break;
            case Kind.MatchmakerAdd: queue.Enter(line, envelope.MatchmakerAdd); break;
            // Cancelling may cross with a match just found. As long as that match does not count
            // it is dissolved, so the rival is not left waiting for somebody who has gone.
            case Kind.MatchmakerCancel:
                queue.Leave(line.Player);
                if (match is { Counts: false, IsOver: false }) ends.Dissolve(match);
                devices.Tell(line.Player, new Envelope { MatchmakerCancel = new MatchmakerCancel { Ticket = envelope.MatchmakerCancel.Ticket } });
                break;
            case Kind.MatchJoin:
                // A match token carries the id of its match in the place of the session.
                door.Join(line, server.Tokens.Check(envelope.MatchJoin.Token, Tokens.Match, server.Now)?.Session ?? "", envelope.MatchJoin.Rejoin);
                break;
            case Kind.ComeBack: door.ComeBack(line, envelope.ComeBack.MatchId); break;
            case Kind.PlayOn when match?.SeatOf(line.Player) is { } seat: seat.IsBehind = false; break;
            case Kind.CreateRoom: door.CreateRoom(line, envelope.CreateRoom); break;
            case Kind.JoinRoom: door.JoinRoom(line, envelope.JoinRoom); break;
            case Kind.MatchTerminate: door.Withdraw(line, envelope.MatchTerminate.InviteId); break;
            case Kind.LastMatchMessage: match?.SeatOf(line.Player)?.Replay(envelope.LastMatchMessage.LastMatchMessageId); break;
            case Kind.GetState:
                // The match is looked up by the id asked for and not by the player's current one,
                // but only those with a seat in it get its state.
                if (matches.Find(envelope.GetState.MatchId) is { } asked && asked.SeatOf(line.Player) != null)
                    devices.Tell(line.Player, new Envelope { CheckPoint = asked.State(envelope.GetState.RequestType, server.PreciseNow) });
                else line.Fail(MatchCodes.MatchIsGone, "this match is over");
                break;
            case Kind.CustomFieldUnlock: UnlockField(line); break;
            case Kind.MatchEnd: ends.Report(line, match, envelope.MatchEnd); break;
            case Kind.LeftRoom when match is { IsOver: true }:
                match.SeatOf(line.Player)!.HasGone = true;
                matches.TellParting(match, line.Player);
                break;
            // In a rematch this holds even while it is being played, so these two kinds go to the
            // rival through TellRival there and are not relayed as play.
            case Kind.GenericData or Kind.EmotesData when match is { IsOver: true } or { Before: not "" }:
                // He has looked for another match, found none, and sits before his result again.
                if (envelope.GenericData?.Data.Values.Contains(AsksForMatch) == true && match.SeatOf(line.Player) is { } back) back.HasGone = false;
                matches.TellRival(line, match, envelope);
                break;
            case Kind.TeamData: door.Introduce(line, match, envelope); break;
            case Kind.Decision or Kind.BowlingData or Kind.BattingData or Kind.BowlerInfo or Kind.RunningBwWicketData or Kind.FieldingData
                or Kind.ScoreBroadcastData or Kind.OverLimit or Kind.UpdatePitchMarkerPosition
                or Kind.UpdateStrikerPosition or Kind.TauntData or Kind.BatsmenInfo
                or Kind.FieldPreset or Kind.CheckPoint or Kind.EmotesData or Kind.GenericData:
                match?.Relay(line.Player, envelope, server.PreciseNow);
                // The price of a friends' room is due with the first relayed message after the
                // match has begun to count. A rematch is free of it, and IsPaid keeps it from
                // being taken twice.
                if (match is { IsFriendly: true, Before: "", Counts: true, IsPaid: false }) door.TakePrice(match);
                // Kept after the relay, so that what is stored includes this message.
                if (match != null) kept.Keep(match);
                break;
        }
    }

    private void UnlockField(RealtimeLine line)
    {
        try
        {
            // PayGems refuses when the player cannot pay, and the success is told only after the
            // transaction has gone through. The refusal is caught here because in Try it would
            // dissolve the player's match.
            server.Do(line.Player, call =>
            {
                call.Player.PayGems(call.Data.Game.Config.CustomFieldUnlockGems);
                return true;
            });
            devices.Tell(line.Player, new Envelope { CstFieldSuccess = new CustomFieldUnlockSuccess { Success = true } });
        }
        catch (Refusal refusal)
        {
            line.Fail(MatchCodes.Refused, refusal.Message);
        }
    }
}
