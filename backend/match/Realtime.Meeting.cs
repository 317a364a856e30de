/*
 * Brings two players into one OnlineMatch by one of three ways, and carries what they say to each
 * other afterwards. Enqueue adds a search to the queue and FindRival pairs it with the first one
 * that fits; CreateRoom and JoinRoom go by the code of a private room; PlayAgain builds on the
 * match that has just ended. A player gets his seat first, and only then does Join tie his line to
 * it. The shared matchOf names the match a player is in now, and rematch, withdrawal and talk
 * between rivals go by it.
 */
using Api;

namespace Quorvale.Backend;

// How two players find each other: in the queue of a tour, in a private room, or once more after a match.
public sealed partial class Realtime
{
    private sealed record Waiting(string Player, string Login, string Ticket, string Tour, int Cohort, double Since, int Trophies, SearchRules Rules)
    {
        public double Until => Since + Rules.Seconds;
        /// <summary>
        /// The time handed to LetMeet is the wait of whoever has waited longer: with searches begun
        /// at 100 and 130, at 140 it is 40 seconds. The end of the search and the rules are those
        /// of the record that is asked, not of the other one.
        /// </summary>
        public bool Fits(Waiting other, double now) => other != this && now < Until && (other.Tour, other.Cohort) == (Tour, Cohort)
            && Rules.LetMeet(Trophies, other.Trophies, now - Math.Min(Since, other.Since));
    }

    private void Enqueue(RealtimeLine line, MatchmakerAdd wish)
    {
        var (tour, trophies, rules) = (wish.StringProperties.GetValueOrDefault("tour_id", ""), 0, default(SearchRules));
        // Admission comes before anything is changed, so a refusal costs the player neither his
        // earlier search nor the match he is in. The tour is then the one that Admit names, not
        // the one that was wished for.
        try
        {
            (tour, trophies, rules) = server.Do(line.Player,
                call => (Matches.Admit(call, tour).TourId, call.Player.CloudData.Trophy, GameSettings.SearchOf(call)));
        }
        catch (Refusal refusal)
        {
            SendOwn(line.Player, new Envelope { MatchmakerCancel = new MatchmakerCancel { Reason = refusal.Message } });
            return;
        }
        // A player has one search at a time, so a new one replaces the old one. The match he was
        // in is left as well, which is a surrender if it counts already.
        queue.RemoveAll(waiting => waiting.Player == line.Player);
        LeaveMatch(line.Player);
        var own = new Waiting(line.Player, line.Login, Guid.NewGuid().ToString("N"), tour,
            wish.NumericProperties.GetValueOrDefault("CohortTypeForIndoorMatch"), Now, trophies, rules);
        // The game must know its ticket before FindRival runs, because a match found at once is
        // announced under that ticket.
        SendOwn(line.Player, new Envelope { MatchmakerTicket = new MatchmakerTicket { Ticket = own.Ticket } });
        queue.Add(own);
        FindRival(own);
    }

    /// <summary>Whoever has waited longest and fits is the one.</summary>
    private void FindRival(Waiting own)
    {
        // New searches are added at the end, so the first hit from the front has waited longest.
        // The own search is in the list already, and Fits leaves it out.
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
        // The token carries the id of the match, and the game shows it again to join. A result of
        // an earlier match that was still unheard is dropped here, since the player has gone on to
        // a new one.
        foreach (var waiting in new[] { other, own })
        {
            matchOf[waiting.Player] = match;
            unheard.Remove(waiting.Player);
            var token = server.Tokens.Issue(waiting.Player, "", [], Tokens.Match, match.Id, server.Now);
            SendOwn(waiting.Player, new Envelope { MatchmakerMatched = new MatchmakerMatched { Ticket = waiting.Ticket, Token = token } });
        }
    }

    /// <summary>
    /// An unknown match and one in which the player has no seat get the same answer. When the match
    /// is over, he gets its result instead of joining.
    /// </summary>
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

    /// <summary>
    /// An empty code finds nothing, and a match that is over no longer holds its code.
    /// </summary>
    private OnlineMatch? RoomOf(string code) => matches.Values.FirstOrDefault(open => open.InviteCode == code && code != "" && !open.IsOver);

    private void CreateRoom(RealtimeLine line, CreateRoom request)
    {
        if (request.MatchType == Rematch)
        {
            PlayAgain(line);
            return;
        }
        // The code has to be open still, and only its creator can begin the match. Anybody else
        // hears that the invitation has expired.
        if (server.Rooms.Find(request.Code, server.Now) is not { } room || room.Creator != line.Player)
        {
            SendOwn(line.Player, new Envelope { InviteExpire = new InviteExpire() });
            return;
        }
        // A second request with the same code finds the match that the first one made, so one room
        // never gets two.
        var match = RoomOf(room.Code) ?? Add(new OnlineMatch
        {
            Id = Guid.NewGuid().ToString("N"), Tour = "", Stadium = room.Settings.StadiumName, Pitch = "Default", InviteCode = room.Code,
            Toss = room.Settings.TossValue, FoundAt = Now, Random = server.Random,
            Seats = { new Seat(line.Player, line.Login) },
        });
        // The comparison matters when the creator comes again: without it he would leave, and so
        // dissolve, his own waiting room.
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
        // Rooms.Join stands last because it changes the room, so it runs only when all else allows
        // a seat. It counts the creator too: the guest gets 2 and a seat, a third would get 3 and
        // none. A rejoin never makes a new seat.
        if (match != null && (match.Invited == "" || match.Invited == line.Player) && match.SeatOf(line.Player) == null && match.Seats.Count < 2
            && !request.Rejoin && server.Rooms.Find(code, server.Now) is { } room && server.Rooms.Join(room, line.Player) <= 2)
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
            if (matchOf.GetValueOrDefault(line.Player) is not { IsOver: true, Seats.Count: 2 } played)
                throw new Refusal(409, "THERE IS NO MATCH TO PLAY AGAIN");
            // A match of a tour has to admit both players anew, and this is done before a room is
            // opened. A refusal of either one ends below as a failure told to the asker, and the
            // old match stays in matchOf.
            if (!played.IsFriendly)
                foreach (var seat in played.Seats) server.Do(seat.Player, call => Matches.Admit(call, played.Tour));
            var code = server.Rooms.Open(line.Player, new CustomRoomRequest { StadiumName = played.Stadium }, server.Random, server.Now).Code;
            // Invited keeps the room for the rival of the last match, and Before ties the two
            // matches together, so that both can still talk while one sits at the old result and
            // the other waits in the new room.
            var match = matchOf[line.Player] = Add(new OnlineMatch
            {
                Id = Guid.NewGuid().ToString("N"), Tour = played.Tour, Stadium = played.Stadium, Pitch = played.Pitch, InviteCode = code,
                Toss = server.Random.Next(2),
                FoundAt = Now, Random = server.Random, Before = played.Id, Invited = played.Other(line.Player)!.Player,
                Seats = { new Seat(line.Player, line.Login) },
            });
            match.Join(line, Now, false);
        }
        catch (Refusal refusal) { Fail(line, Refused, refusal.Message); }
    }

    /// <summary>What those who have played each other say afterwards. Whoever has gone hears nothing any more, and the other one is told so.</summary>
    private void TellRival(RealtimeLine line, OnlineMatch match, Envelope word)
    {
        // Until the rival has come into the new room he has no seat there, so his name comes from
        // Invited. If match B follows A, talk from B names A as the match played, and so does talk
        // from A once it is over.
        var (rival, played) = (match.Other(line.Player)?.Player ?? match.Invited, match.IsOver ? match.Id : match.Before);
        if (!IsStillThere(rival, played)) SendOwn(line.Player, PartingOf(rival, played));
        else SendOwn(rival, word.GenericData is { } generic
            ? new Envelope { GenericData = new GenericData { UserId = line.Player, OpponentId = rival, Data = { generic.Data } } }
            : new Envelope { EmotesData = word.EmotesData });
    }

    /// <summary>
    /// After match A a player still counts as there if A is his current match and he has not left
    /// it, or if his current match is the one that follows A. In any other match he is gone.
    /// </summary>
    private bool IsStillThere(string player, string played) =>
        devices.IsHere(player) && matchOf.GetValueOrDefault(player) is { } now
        && (now.Id == played ? now.SeatOf(player) is { HasGone: false } : now.Before == played);

    private void TellParting(OnlineMatch played, string player)
    {
        if (played.Other(player)?.Player is { } rival && IsStillThere(rival, played.Id)) SendOwn(rival, PartingOf(player, played.Id));
    }

    private static Envelope PartingOf(string player, string played) => new()
    {
        LeftRoom = new LeftRoom { Match = new Match { MatchId = played }, UserId = player },
    };

    /// <summary>
    /// With IsPaid set, End settles the price and Dissolve gives it back. The first seat is the
    /// creator's, and he is the one who pays.
    /// </summary>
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
        // Dissolve tells everybody in the match by itself. In the other case the asker still gets
        // an answer, so that his game does not wait. The code is stripped of its prefix first, as
        // the match keeps it bare.
        if (matchOf.GetValueOrDefault(line.Player) is { MayBeCalledOff: true } match && match.InviteCode == PrivateRooms.Bare(code)) Dissolve(match);
        else SendOwn(line.Player, new Envelope { MatchTerminate = new MatchTerminate { InviteId = code } });
    }

    /// <summary>Each says once with whom he plays. Whoever names legends that are not his is not heard, and nobody plays him.</summary>
    private void Introduce(RealtimeLine line, OnlineMatch? match, Envelope envelope)
    {
        // A second introduction is ignored. HasTeam is set only after the team has been found
        // correct, so a game whose team was turned down may try again.
        if (match?.SeatOf(line.Player) is not { HasTeam: false } seat) return;
        if (!server.Do("", call => TeamSheet.Correct(call, line.Player, envelope.TeamData, match.IsFriendly))) return;
        seat.HasTeam = true;
        match.Relay(line.Player, envelope, Now);
    }
}
