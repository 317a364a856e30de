using Api;
using Google.Protobuf;
using Kind = Api.Envelope.MessageOneofCase;

namespace Quorvale.Backend;

/// <summary>
/// The match channel: proves sessions, acknowledges, finds opponents, and carries messages between two players. It knows no
/// sockets; connections hand their bytes in and time comes from the backend's clock.
/// </summary>
public sealed class Realtime
{
    private const int MatchIsGone = 1001, Refused = 1002;

    /// <summary>Whole teams with their clothes take a tenth of it.</summary>
    private const int LongestMessage = 64 * 1024;

    /// <summary>Seconds in which both games may tell their side of a match that is decided.</summary>
    private const double ReportPatience = 5;

    private sealed record Waiting(string Player, string Login, string Ticket, string Tour, int Cohort, double Since, int Trophies, SearchRules Rules)
    {
        public double Until => Since + Rules.Seconds;
        public bool Fits(Waiting other, double now) => other != this && now < Until && (other.Tour, other.Cohort) == (Tour, Cohort) && Rules.LetMeet(Trophies, other.Trophies, now - Math.Min(Since, other.Since));
    }

    private readonly Server server;
    private readonly Lock gate = new();
    private readonly Devices<RealtimeLine> devices = new();
    private readonly Dictionary<string, MessageMemory> memories = [];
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
            if (!matchOf.TryGetValue(line.Player, out var match) || match.SeatOf(line.Player) is not { } seat || seat.Login != line.Login) memories.Remove(line.Login);
            else if (match.IsOver) TellParting(match, line.Player);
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
        if (token != told && !IsNew(told))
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

    private const int ProofsKept = 20_000;
    private readonly HashSet<string> proofs = [];
    private readonly Queue<string> oldProofs = [];

    /// <summary>Whoever has listened cannot come in with what he has heard.</summary>
    private bool IsNew(string proof)
    {
        var mark = proof[(proof.LastIndexOf('.') + 1)..];
        if (!proofs.Add(mark)) return false;
        oldProofs.Enqueue(mark);
        if (oldProofs.Count > ProofsKept) proofs.Remove(oldProofs.Dequeue());
        return true;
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
            case Kind.MatchJoin: Join(line, server.Tokens.Check(envelope.MatchJoin.Token, Tokens.Match, server.Now)?.Session ?? "", envelope.MatchJoin.Rejoin); break;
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
                or Kind.ScoreBroadcastData or Kind.OverLimit or Kind.UpdatePitchMarkerPosition or Kind.UpdateStrikerPosition or Kind.TauntData or Kind.BatsmenInfo
                or Kind.FieldPreset or Kind.CheckPoint or Kind.EmotesData or Kind.GenericData:
                match?.Relay(line.Player, envelope, Now);
                if (match is { IsFriendly: true, Before: "", Counts: true, IsPaid: false }) TakePrice(match);
                break;
        }
    }

    // ---- Finding each other ----

    private void Enqueue(RealtimeLine line, MatchmakerAdd wish)
    {
        var (tour, trophies, rules) = (wish.StringProperties.GetValueOrDefault("tour_id", ""), 0, default(SearchRules));
        try { (tour, trophies, rules) = server.Do(line.Player, call => (Matches.Admit(call, tour).TourId, call.Player.CloudData.Trophy, GameSettings.SearchOf(call))); }
        catch (Refusal refusal)
        {
            SendOwn(line.Player, new Envelope { MatchmakerCancel = new MatchmakerCancel { Reason = refusal.Message } });
            return;
        }
        queue.RemoveAll(waiting => waiting.Player == line.Player);
        LeaveMatch(line.Player);
        var own = new Waiting(line.Player, line.Login, Guid.NewGuid().ToString("N"), tour, wish.NumericProperties.GetValueOrDefault("CohortTypeForIndoorMatch"), Now, trophies, rules);
        SendOwn(line.Player, new Envelope { MatchmakerTicket = new MatchmakerTicket { Ticket = own.Ticket } });
        queue.Add(own);
        FindRival(own);
    }

    /// <summary>Whoever has waited longest and fits is the one.</summary>
    private void FindRival(Waiting own)
    {
        if (queue.Find(waiting => own.Fits(waiting, Now)) is not { } other) return;
        queue.Remove(own);
        queue.Remove(other);
        var ground = server.Data.Tours.Find(own.Tour)!.Mode[server.Random.Next(2)];
        var match = Add(new OnlineMatch
        {
            Id = Guid.NewGuid().ToString("N"), Tour = own.Tour, Stadium = ground.StadiumImg, Pitch = Matches.Pitch(server.Random, ground),
            Toss = server.Random.Next(2), FoundAt = Now, Random = server.Random,
            Seats = { new Seat(other.Player, other.Login), new Seat(own.Player, own.Login) },
        });
        foreach (var waiting in new[] { other, own })
        {
            matchOf[waiting.Player] = match;
            var token = server.Tokens.Issue(waiting.Player, "", [], Tokens.Match, match.Id, server.Now);
            SendOwn(waiting.Player, new Envelope { MatchmakerMatched = new MatchmakerMatched { Ticket = waiting.Ticket, Token = token } });
        }
    }

    private void Join(RealtimeLine line, string id, bool returns)
    {
        if (!matches.TryGetValue(id, out var match) || match.SeatOf(line.Player) == null) Fail(line, MatchIsGone, "this match is over");
        else if (match.IsOver) TellResult(match, line.Player);
        else
        {
            matchOf[line.Player] = match;
            match.Join(line, Now, returns);
        }
    }

    private OnlineMatch? RoomOf(string code) => matches.Values.FirstOrDefault(open => open.InviteCode == code && code != "" && !open.IsOver);

    private void CreateRoom(RealtimeLine line, CreateRoom request)
    {
        if (request.MatchType == Rematch)
        {
            PlayAgain(line);
            return;
        }
        if (server.Rooms.Find(request.Code, server.Now) is not { } room || room.Creator != line.Player)
        {
            SendOwn(line.Player, new Envelope { InviteExpire = new InviteExpire() });
            return;
        }
        var match = RoomOf(room.Code) ?? Add(new OnlineMatch
        {
            Id = Guid.NewGuid().ToString("N"), Tour = "", Stadium = room.Settings.StadiumName, Pitch = "Default", InviteCode = room.Code,
            Toss = room.Settings.TossValue, FoundAt = Now, Random = server.Random,
            Seats = { new Seat(line.Player, line.Login) },
        });
        if (matchOf.GetValueOrDefault(line.Player) != match) LeaveMatch(line.Player);
        matchOf[line.Player] = match;
        match.Join(line, Now, false);
    }

    private void JoinRoom(RealtimeLine line, JoinRoom request)
    {
        var code = PrivateRooms.Bare(request.Match?.InviteId ?? "");
        var match = RoomOf(code);
        // His line broke before the room had begun: it begins now.
        if (match == null && request.Rejoin && server.Rooms.Find(code, server.Now) is { } own && own.Creator == line.Player)
        {
            CreateRoom(line, new CreateRoom { Code = code });
            return;
        }
        if (match != null && (match.Invited == "" || match.Invited == line.Player) && match.SeatOf(line.Player) == null && match.Seats.Count < 2 && !request.Rejoin && server.Rooms.Find(code, server.Now) is { } room && server.Rooms.Join(room, line.Player) <= 2)
            match.Seats.Add(new Seat(line.Player, line.Login));
        if (match?.SeatOf(line.Player) == null) Fail(line, MatchIsGone, "this room is closed");
        else Join(line, match.Id, request.Rejoin);
    }

    /// <summary>Where a room comes from: the players of the last match want another one.</summary>
    private const int Rematch = 3;

    /// <summary>The same two, ground and tour once more. Only the other one can come in.</summary>
    private void PlayAgain(RealtimeLine line)
    {
        try
        {
            if (matchOf.GetValueOrDefault(line.Player) is not { IsOver: true, Seats.Count: 2 } played) throw new Refusal(409, "THERE IS NO MATCH TO PLAY AGAIN");
            if (!played.IsFriendly)
                foreach (var seat in played.Seats) server.Do(seat.Player, call => Matches.Admit(call, played.Tour));
            var code = server.Rooms.Open(line.Player, new CustomRoomRequest { StadiumName = played.Stadium }, server.Random, server.Now).Code;
            var match = matchOf[line.Player] = Add(new OnlineMatch
            {
                Id = Guid.NewGuid().ToString("N"), Tour = played.Tour, Stadium = played.Stadium, Pitch = played.Pitch, InviteCode = code, Toss = server.Random.Next(2),
                FoundAt = Now, Random = server.Random, Before = played.Id, Invited = played.Other(line.Player)!.Player, Seats = { new Seat(line.Player, line.Login) },
            });
            match.Join(line, Now, false);
        }
        catch (Refusal refusal) { Fail(line, Refused, refusal.Message); }
    }

    /// <summary>What those who have played each other say afterwards. Whoever has gone hears nothing any more, and the other one is told so.</summary>
    private void TellRival(RealtimeLine line, OnlineMatch match, Envelope word)
    {
        var (rival, played) = (match.Other(line.Player)?.Player ?? match.Invited, match.IsOver ? match.Id : match.Before);
        if (!IsStillThere(rival, played)) SendOwn(line.Player, PartingOf(rival, played));
        else SendOwn(rival, word.GenericData is { } generic
            ? new Envelope { GenericData = new GenericData { UserId = line.Player, OpponentId = rival, Data = { generic.Data } } } : new Envelope { EmotesData = word.EmotesData });
    }

    private bool IsStillThere(string player, string played) =>
        devices.IsHere(player) && matchOf.GetValueOrDefault(player) is { } now && (now.Id == played ? now.SeatOf(player) is { HasGone: false } : now.Before == played);

    private void TellParting(OnlineMatch played, string player)
    {
        if (played.Other(player)?.Player is { } rival && IsStillThere(rival, played.Id)) SendOwn(rival, PartingOf(player, played.Id));
    }

    private static Envelope PartingOf(string player, string played) => new() { LeftRoom = new LeftRoom { Match = new Match { MatchId = played }, UserId = player } };

    private void TakePrice(OnlineMatch match)
    {
        match.IsPaid = true;
        server.Do("", call =>
        {
            RoomPrice.Take(call, match.Seats[0].Player);
            return true;
        });
    }

    private void Withdraw(RealtimeLine line, string code)
    {
        server.Rooms.Close(code, line.Player);
        if (matchOf.GetValueOrDefault(line.Player) is { MayBeCalledOff: true } match && match.InviteCode == PrivateRooms.Bare(code)) Dissolve(match);
        else SendOwn(line.Player, new Envelope { MatchTerminate = new MatchTerminate { InviteId = code } });
    }

    /// <summary>Each says once with whom he plays. Whoever names legends that are not his is not heard, and nobody plays him.</summary>
    private void Introduce(RealtimeLine line, OnlineMatch? match, Envelope envelope)
    {
        if (match?.SeatOf(line.Player) is not { HasTeam: false } seat) return;
        if (!server.Do("", call => TeamSheet.Correct(call, line.Player, envelope.TeamData, match.IsFriendly))) return;
        seat.HasTeam = true;
        match.Relay(line.Player, envelope, Now);
    }

    // ---- The end of a match ----

    private void Report(RealtimeLine line, OnlineMatch? match, MatchEnd report)
    {
        if (match == null)
        {
            if (!unheard.Remove(line.Player, out var result)) Fail(line, MatchIsGone, "this match is over");
            else SendOwn(line.Player, new Envelope { Notification = new Notification { MatchEnd = server.Do("", call => MatchSettlement.WithBalance(result, call.Find(line.Player)!)) } });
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
        foreach (var seat in match.Seats) SendOwn(seat.Player, new Envelope { MatchTerminate = new MatchTerminate { InviteId = match.InviteCode, MatchId = match.Id } });
        Remove(match);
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

    // ---- Small helpers ----

    private OnlineMatch Add(OnlineMatch match) => matches[match.Id] = match;

    /// <summary>A finished match can still be asked about for a while.</summary>
    private void Forget(OnlineMatch match, double now)
    {
        if (now - match.DecidedAt > 120) Remove(match);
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
