using Api;

namespace Quorvale.Backend;

/// <summary>
/// All matches between players, and who is in which. Whoever has read his result is in it as before, until he goes: he may want another one.
/// </summary>
internal sealed class OnlineMatches(Devices<RealtimeLine> devices)
{
    private readonly Dictionary<string, OnlineMatch> matches = [], matchOf = [];

    /// <summary>A match is forgotten in which he sat last.</summary>
    public event Action<Seat>? Left;

    /// <summary>There is nothing left to play.</summary>
    public event Action<OnlineMatch>? Removed;

    public OnlineMatch[] All => [.. matches.Values];

    public OnlineMatch? Of(string player) => matchOf.GetValueOrDefault(player);

    public OnlineMatch? Find(string id) => matches.GetValueOrDefault(id);

    /// <summary>The room with this code, as long as somebody may come into it.</summary>
    public OnlineMatch? RoomOf(string code) => matches.Values.FirstOrDefault(open => open.InviteCode == code && code != "" && !open.IsOver);

    public OnlineMatch Add(OnlineMatch match) => matches[match.Id] = match;

    public void Put(string player, OnlineMatch match) => matchOf[player] = match;

    public void Remove(OnlineMatch match)
    {
        matches.Remove(match.Id);
        Removed?.Invoke(match);
        foreach (var seat in match.Seats)
        {
            if (Of(seat.Player) != match) continue;
            matchOf.Remove(seat.Player);
            Left?.Invoke(seat);
        }
    }

    /// <summary>He sits before the result of this match, or waits for another one with the same player.</summary>
    public bool IsStillThere(string player, string played) =>
        devices.IsHere(player) && Of(player) is { } now
        && (now.Id == played ? now.SeatOf(player) is { HasGone: false } : now.Before == played);

    /// <summary>What those who have played each other say afterwards. Whoever has gone hears nothing any more, and the other one is told so.</summary>
    public void TellRival(RealtimeLine line, OnlineMatch match, Envelope word)
    {
        var (rival, played) = (match.Other(line.Player)?.Player ?? match.Invited, match.IsOver ? match.Id : match.Before);
        if (!IsStillThere(rival, played)) devices.Tell(line.Player, PartingOf(rival, played));
        else devices.Tell(rival, word.GenericData is { } generic
            ? new Envelope { GenericData = new GenericData { UserId = line.Player, OpponentId = rival, Data = { generic.Data } } }
            : new Envelope { EmotesData = word.EmotesData });
    }

    public void TellParting(OnlineMatch played, string player)
    {
        if (played.Other(player)?.Player is { } rival && IsStillThere(rival, played.Id)) devices.Tell(rival, PartingOf(player, played.Id));
    }

    /// <summary>His line was broken while both looked at the result, and he looks at it still.</summary>
    public void TellReturn(OnlineMatch played, RealtimeLine line)
    {
        if (played.SeatOf(line.Player) is not { HasLostLineAfterwards: true, HasGone: false } seat || seat.Login != line.Login) return;
        seat.HasLostLineAfterwards = false;
        if (played.Other(line.Player)?.Player is { } rival && IsStillThere(rival, played.Id))
            devices.Tell(rival, new Envelope { CheckPoint = new CheckPoint { PlayerReconnected = new CheckPoint.Types.PlayerReconnected { UserId = line.Player } } });
    }

    private static Envelope PartingOf(string player, string played) => new()
    {
        LeftRoom = new LeftRoom { Match = new Match { MatchId = played }, UserId = player },
    };
}
