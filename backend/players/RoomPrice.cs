using Api;

namespace Quorvale.Backend;

/// <summary>What a friendly room costs whoever opened it. It is taken when both are in, and comes back where their match never ends.</summary>
internal static class RoomPrice
{
    private const string Kind = "room price", Open = "open";

    public static int Of(Call call) => call.Setting("friend_match", "create_room_deduct_gems");

    public static void Take(Call call, string host)
    {
        if (call.Find(host) is not { } user) return;
        var price = Math.Min(Of(call), user.Currencies.Gems);
        user.PayGems(price);
        call.Store.Put(host, Kind, Open, [.. BitConverter.GetBytes(price), .. call.Server.Run]);
    }

    /// <summary>The match goes on in this run of the backend.</summary>
    public static void Renew(Call call, string host)
    {
        if (call.Store.Bytes(host, Kind, Open) is { } paid) call.Store.Put(host, Kind, Open, [.. paid[..4], .. call.Server.Run]);
    }

    public static bool IsOwed(Call call, string host) => call.Store.Bytes(host, Kind, Open) != null;

    public static void Settle(Call call, string host) => call.Store.Drop(host, Kind, Open);

    /// <summary>The match was called off, or ended together with an earlier run of the backend.</summary>
    /// <param name="isLost">Also one of this run.</param>
    public static void GiveBack(Call call, User user, bool isLost = false)
    {
        if (call.Store.Bytes(user.Id, Kind, Open) is not { } paid || !isLost && paid.AsSpan(4).SequenceEqual(call.Server.Run)) return;
        user.Currencies.Gems = Wallet.Sum(user.Currencies.Gems, BitConverter.ToInt32(paid));
        Settle(call, user.Id);
    }
}
