using Google.Protobuf;

namespace Quorvale.Backend;

/// <summary>
/// What whoever runs this backend has changed by a request. It lies beside the players and stands above the tables. Games ask for a set of
/// data again when its version has risen.
/// </summary>
internal static class OwnersBook
{
    private const string Everybody = "", Changes = "owner's changes";

    public static T? Get<T>(Call call, string what, string id = "") where T : class, IMessage<T>, new() => call.Store.Get<T>(Everybody, what, id);

    public static List<T> All<T>(Call call, string what) where T : class, IMessage<T>, new() => call.Store.GetAll<T>(Everybody, what);

    public static void Put(Call call, string what, string id, IMessage record) => call.Store.Put(Everybody, what, id, record);

    public static void Drop(Call call, string what, string id) => call.Store.Drop(Everybody, what, id);

    /// <param name="set">The number under which games ask for this set of data.</param>
    public static void Renew(Call call, int set) => call.Store.Put(Everybody, Changes, $"{set}", BitConverter.GetBytes(ChangesOf(call, set) + 1));

    public static int ChangesOf(Call call, int set) => call.Store.Bytes(Everybody, Changes, $"{set}") is { } count ? BitConverter.ToInt32(count) : 0;

    /// <summary>Whom the owner means: by his id, by the one that he shows to others, or by his name.</summary>
    public static Api.User Player(Call call, string who) =>
        call.Find(who.Trim()) ?? Friends.Named(call, who) ?? throw new Refusal(404, $"NOBODY HERE IS CALLED '{who}'");
}
