using System.Text.Json;
using Api;
using Google.Protobuf;

namespace Quorvale.Backend;

/// <summary>
/// Matches that are played now lie on the disk, too: where the backend's machine fails, its players find back into them as soon as it is there again.
/// In a house that machine is one of their own.
/// </summary>
internal sealed class KeptMatches(Server server)
{
    private const string Kind = "open match";

    /// <summary>Seconds after its last ball in which somebody may still believe in a match.</summary>
    private const long Fresh = 120;

    private readonly Dictionary<string, object> kept = [];

    /// <param name="SoFar">A <see cref="PlayOn"/>.</param>
    private sealed record Kept(string Id, string Tour, string Stadium, string Pitch, string InviteCode, int Toss, string Before, string Invited, bool IsPaid,
        string TossWinner, string[] Players, string[] Logins, byte[] SoFar, long At);

    /// <summary>Something has happened that must not be lost.</summary>
    public void Keep(OnlineMatch match)
    {
        if (match is { IsOver: true } or { Counts: false } || match.Book is not { } book) return;
        var stage = (book.Balls, book.BatsFirst, match.IsPaid);
        if (kept.TryGetValue(match.Id, out var last) && stage.Equals(last)) return;
        kept[match.Id] = stage;
        var record = new Kept(match.Id, match.Tour, match.Stadium, match.Pitch, match.InviteCode, match.Toss, match.Before, match.Invited, match.IsPaid,
            book.TossWinner, [.. match.Seats.Select(static seat => seat.Player)], [.. match.Seats.Select(static seat => seat.Login)],
            book.SoFar.ToByteArray(), server.Now);
        server.Do("", call =>
        {
            call.Store.Put("", Kind, match.Id, JsonSerializer.SerializeToUtf8Bytes(record));
            return true;
        });
    }

    public void Forget(OnlineMatch match)
    {
        if (kept.Remove(match.Id)) server.Do("", call => { Drop(call, match.Id); return true; });
    }

    /// <summary>Those of an earlier run. Their players are away, like anybody whose line is broken.</summary>
    public IEnumerable<OnlineMatch> TakeUp() => server.Do("", call => call.Store.Ids("", Kind).Select(id => Read(call, id)).OfType<OnlineMatch>().ToArray());

    private OnlineMatch? Read(Call call, string id)
    {
        try
        {
            if (call.Store.Bytes("", Kind, id) is { } bytes && JsonSerializer.Deserialize<Kept>(bytes) is { } told && call.Now - told.At is >= 0 and < Fresh)
            {
                var match = new OnlineMatch
                {
                    Id = told.Id, Tour = told.Tour, Stadium = told.Stadium, Pitch = told.Pitch, InviteCode = told.InviteCode, Toss = told.Toss,
                    Before = told.Before, Invited = told.Invited, IsPaid = told.IsPaid, FoundAt = server.PreciseNow, Random = server.Random,
                    Seats = { new Seat(told.Players[0], told.Logins[0]), new Seat(told.Players[1], told.Logins[1]) },
                };
                match.TakeUp(told.TossWinner, PlayOn.Parser.ParseFrom(told.SoFar), server.PreciseNow);
                if (match.IsPaid) RoomPrice.Renew(call, told.Players[0]);
                kept[id] = "";
                return match;
            }
        }
        // Another version of the backend may have written it.
        catch (Exception error) when (error is JsonException or InvalidProtocolBufferException or IndexOutOfRangeException)
        {
            Console.Error.WriteLine($"backend: match {id} cannot be taken up: {error.Message}");
        }
        Drop(call, id);
        return null;
    }

    /// <summary>Its result is written down in the same moment: it must never be played to another one.</summary>
    public static void Drop(Call call, string id) => call.Store.Drop("", Kind, id);
}
