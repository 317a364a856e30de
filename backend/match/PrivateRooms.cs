using Api;

namespace Quorvale.Backend;

/// <summary>A room that two friends meet in by its code.</summary>
internal sealed class PrivateRoom
{
    public required string Code { get; init; }
    public required string Creator { get; init; }
    public required CustomRoomRequest Settings { get; init; }
    public required long Expires { get; set; }
    public List<string> Players { get; } = [];
}

/// <summary>Codes that are open now. They live for five minutes, or as long as their match.</summary>
internal sealed class PrivateRooms
{
    public const string Prefix = "invite_code:";
    private const int CodeLength = 5;
    private const long Life = 300;

    private readonly Lock gate = new();
    private readonly Dictionary<string, PrivateRoom> rooms = [];

    private const int Remembered = 10_000;
    private readonly HashSet<string> given = [];

    public PrivateRoom Open(string creator, CustomRoomRequest settings, Random random, long now)
    {
        lock (gate)
        {
            foreach (var old in rooms.Values.Where(room => room.Expires <= now || room.Creator == creator).ToArray()) rooms.Remove(old.Code);
            string code;
            do code = CodeLetters.Draw(random, CodeLength);
            while (rooms.ContainsKey(code));
            if (given.Count >= Remembered) given.Clear();
            given.Add(code);
            return rooms[code] = new PrivateRoom { Code = code, Creator = creator, Settings = settings, Expires = now + Life, Players = { creator } };
        }
    }

    public PrivateRoom? Find(string code, long now)
    {
        lock (gate) return rooms.TryGetValue(Bare(code), out var room) && room.Expires > now ? room : null;
    }

    /// <summary>There was a room with this code. Any other one is a slip of the hand.</summary>
    public bool HasBeen(string code)
    {
        lock (gate) return given.Contains(Bare(code));
    }

    /// <summary>Two fit in. The count tells a third that it is one too many.</summary>
    public int Join(PrivateRoom room, string player)
    {
        lock (gate)
        {
            if (room.Players.Contains(player)) return room.Players.Count;
            if (room.Players.Count >= 2) return room.Players.Count + 1;
            room.Players.Add(player);
            return room.Players.Count;
        }
    }

    public bool Close(string code, string player)
    {
        lock (gate) return rooms.TryGetValue(Bare(code), out var room) && room.Players.Contains(player) && rooms.Remove(room.Code);
    }

    /// <summary>Codes come with and without their prefix, in any case.</summary>
    public static string Bare(string code) => code.Replace(Prefix, "").ToUpperInvariant();
}
