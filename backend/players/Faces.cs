using Api;

namespace Quorvale.Backend;

/// <summary>
/// What others have seen of players: a hundred friends are looked at again and again, and few of them have changed. Used inside transactions only.
/// </summary>
internal sealed class Faces
{
    private const int Most = 2000;

    private readonly Dictionary<string, (byte[] Data, User Shown)> known = [];

    public User Of(string id, byte[] data)
    {
        if (known.TryGetValue(id, out var face) && face.Data.AsSpan().SequenceEqual(data)) return face.Shown;
        if (known.Count >= Most) known.Clear();
        var shown = Profiles.Public(User.Parser.ParseFrom(data));
        known[id] = (data, shown);
        return shown;
    }
}
