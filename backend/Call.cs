using Api;
using Google.Protobuf;
using Quorvale.Backend.Tables;

namespace Quorvale.Backend;

/// <summary>
/// One request while it is answered: who asks, what time it is and what a route may use. Players are changed in place;
/// those that changed are saved when the route has ended well, all or none.
/// </summary>
internal sealed class Call(Server server, string playerId, long now)
{
    private readonly Dictionary<string, (User User, byte[] Before)> loaded = [];
    private readonly List<Action> afterwards = [];

    public Server Server => server;
    public StaticData Data => server.Data;
    public Store Store => server.Store;
    public Random Random => server.Random;

    /// <summary>Unix seconds.</summary>
    public long Now => now;
    public string PlayerId => playerId;

    /// <summary>The address from which the request came; empty where it came from none.</summary>
    public string From { get; init; } = "";

    /// <summary>The player who asks.</summary>
    public User Player => Find(playerId) ?? throw new Refusal(401, "PLEASE LOG IN AGAIN");

    /// <summary>The revision to which this request has brought the player who asks; 0 where it has changed nothing of his.</summary>
    public int Changed { get; private set; }

    /// <summary>Anybody, or nothing where there is no such player.</summary>
    public User? Find(string id)
    {
        if (loaded.TryGetValue(id, out var known)) return known.User;
        if (id == "" || Store.Player(id) is not { } data) return null;
        var user = User.Parser.ParseFrom(data);
        loaded[id] = (user, data);
        return user;
    }

    /// <summary>What others may see of somebody. It is read, and never changed.</summary>
    public User? Face(string id) => loaded.TryGetValue(id, out var known) ? Profiles.Public(known.User)
        : Store.Player(id) is { } data ? server.Faces.Of(id, data)
        : null;

    /// <summary>A new id of 24 hexadecimal digits, like all others.</summary>
    public string NewId()
    {
        Span<byte> bytes = stackalloc byte[12];
        Random.NextBytes(bytes);
        return Convert.ToHexStringLower(bytes);
    }

    /// <summary>What others shall notice happens when all of this is on the disk, and not at all if it fails.</summary>
    public void Afterwards(Action act) => afterwards.Add(act);

    public void End()
    {
        foreach (var act in afterwards) act();
    }

    public void Add(User user) => loaded[user.Id] = (user, []);

    public void Forget(string id) => loaded.Remove(id);

    public void Save()
    {
        foreach (var (user, before) in loaded.Values.ToArray())
        {
            if (before.AsSpan().SequenceEqual(user.ToByteArray())) continue;
            user.Revision++;
            if (user.Id == playerId) Changed = user.Revision;
            var after = user.ToByteArray();
            Store.SavePlayer(user.Id, user.CloudData.Trophy, after);
            loaded[user.Id] = (user, after);
        }
    }

    /// <summary>Whoever is given something hears what he has now: the record goes along with the reward.</summary>
    public void Complete<T>(T reply)
    {
        if (reply is IBringsReward { Reward: { } reward }) reward.Player = Player;
    }

    /// <summary>The reply that was given to this report before, or the one that is given now: nothing counts twice.</summary>
    public T Once<T>(string kind, string id, Func<T> answer) where T : class, IMessage<T>, new()
    {
        if (id == "") return answer();
        if (Store.Get<T>(playerId, kind, id) is { } given) return given;
        var reply = answer();
        Store.Put(playerId, kind, id, reply);
        return reply;
    }
}
