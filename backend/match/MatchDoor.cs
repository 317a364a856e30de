using Api;

namespace Quorvale.Backend;

/// <summary>How players come into a match: from their search, into the room of a friend, or once more after a match.</summary>
internal sealed class MatchDoor(Server server, OnlineMatches matches, MatchEnds ends, Devices<RealtimeLine> devices)
{
    private double Now => server.PreciseNow;

    public void Join(RealtimeLine line, string id, bool returns)
    {
        if (matches.Find(id) is not { } match || match.SeatOf(line.Player) == null) line.Fail(MatchCodes.MatchIsGone, "this match is over");
        else if (match.IsOver) ends.TellResult(match, line.Player);
        else
        {
            matches.Put(line.Player, match);
            match.Join(line, Now, returns);
        }
    }

    /// <summary>He has begun his game anew in the middle of a match. Where it still waits for him he is led back into it; otherwise he hears how it ended.</summary>
    public void ComeBack(RealtimeLine line, string id)
    {
        if (matches.Find(id) is not { } match || match.SeatOf(line.Player) is not { } seat || matches.Of(line.Player) != match) ends.TellUnheard(line);
        else if (match.IsOver) ends.TellResult(match, line.Player);
        // The last ball was bowled: both only look on.
        else if (match.Book?.Winner != null) ends.Settle(match);
        else if (!match.Counts || !match.Book!.Spares(line.Player)) ends.Leave(line.Player);
        else
        {
            if (seat.Line != line) seat.Line?.Close();
            match.ComeAnew(line, Now);
            var token = server.Tokens.Issue(line.Player, "", [], Tokens.Match, match.Id, server.Now);
            line.Answer(new Envelope { ComeBack = new ComeBack { MatchId = match.Id, Token = token, UserId = line.Player } });
        }
    }

    public void CreateRoom(RealtimeLine line, CreateRoom request)
    {
        if (request.MatchType == MatchCodes.Rematch)
        {
            PlayAgain(line);
            return;
        }
        if (server.Rooms.Find(request.Code, server.Now) is not { } room || room.Creator != line.Player)
        {
            devices.Tell(line.Player, new Envelope { InviteExpire = new InviteExpire() });
            return;
        }
        var match = matches.RoomOf(room.Code) ?? matches.Add(new OnlineMatch
        {
            Id = Guid.NewGuid().ToString("N"), Tour = "", Stadium = room.Settings.StadiumName, Pitch = "Default", InviteCode = room.Code,
            Toss = room.Settings.TossValue, FoundAt = Now, Random = server.Random,
            Seats = { new Seat(line.Player, line.Login) },
        });
        if (matches.Of(line.Player) != match) ends.Leave(line.Player);
        matches.Put(line.Player, match);
        match.Join(line, Now, false);
    }

    public void JoinRoom(RealtimeLine line, JoinRoom request)
    {
        var code = PrivateRooms.Bare(request.Match?.InviteId ?? "");
        // It ended while his line was broken: he comes back for the result, not for another match.
        if (request.Rejoin && matches.Of(line.Player) is { IsOver: true } played && played.InviteCode == code)
        {
            ends.TellResult(played, line.Player);
            return;
        }
        var match = matches.RoomOf(code);
        // His line broke before the room had begun: it begins now.
        if (match == null && request.Rejoin && server.Rooms.Find(code, server.Now) is { } own && own.Creator == line.Player)
        {
            CreateRoom(line, new CreateRoom { Code = code });
            return;
        }
        if (match != null && (match.Invited == "" || match.Invited == line.Player) && match.SeatOf(line.Player) == null && match.Seats.Count < 2
            && !request.Rejoin && server.Rooms.Find(code, server.Now) is { } room && server.Rooms.Join(room, line.Player) <= 2)
            match.Seats.Add(new Seat(line.Player, line.Login));
        if (match?.SeatOf(line.Player) == null) line.Fail(MatchCodes.MatchIsGone, "this room is closed");
        else Join(line, match.Id, request.Rejoin);
    }

    /// <summary>The same two, ground and tour once more. Only the other one can come in.</summary>
    private void PlayAgain(RealtimeLine line)
    {
        try
        {
            if (matches.Of(line.Player) is not { IsOver: true, Seats.Count: 2 } played)
                throw new Refusal(409, "THERE IS NO MATCH TO PLAY AGAIN");
            if (!played.IsFriendly)
                foreach (var seat in played.Seats) server.Do(seat.Player, call => Matches.Admit(call, played.Tour));
            var code = server.Rooms.Open(line.Player, new CustomRoomRequest { StadiumName = played.Stadium }, server.Random, server.Now).Code;
            var match = matches.Add(new OnlineMatch
            {
                Id = Guid.NewGuid().ToString("N"), Tour = played.Tour, Stadium = played.Stadium, Pitch = played.Pitch, InviteCode = code,
                Toss = server.Random.Next(2),
                FoundAt = Now, Random = server.Random, Before = played.Id, Invited = played.Other(line.Player)!.Player,
                Seats = { new Seat(line.Player, line.Login) },
            });
            matches.Put(line.Player, match);
            match.Join(line, Now, false);
        }
        catch (Refusal refusal) { line.Fail(MatchCodes.Refused, refusal.Message); }
    }

    /// <summary>Whoever has opened a room pays for it once both are in.</summary>
    public void TakePrice(OnlineMatch match)
    {
        match.IsPaid = true;
        server.Do("", call =>
        {
            RoomPrice.Take(call, match.Seats[0].Player);
            return true;
        });
    }

    public void Withdraw(RealtimeLine line, string code)
    {
        server.Rooms.Close(code, line.Player);
        if (matches.Of(line.Player) is { MayBeCalledOff: true } match && match.InviteCode == PrivateRooms.Bare(code)) ends.Dissolve(match);
        else devices.Tell(line.Player, new Envelope { MatchTerminate = new MatchTerminate { InviteId = code } });
    }

    /// <summary>Each says once with whom he plays. Whoever names legends that are not his is not heard, and nobody plays him.</summary>
    public void Introduce(RealtimeLine line, OnlineMatch? match, Envelope envelope)
    {
        if (match?.SeatOf(line.Player) is not { HasTeam: false } seat) return;
        if (!server.Do("", call => TeamSheet.Correct(call, line.Player, envelope.TeamData, match.IsFriendly))) return;
        seat.HasTeam = true;
        match.Relay(line.Player, envelope, Now);
    }
}
