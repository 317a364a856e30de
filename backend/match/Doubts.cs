namespace Quorvale.Backend;

/// <summary>
/// In how many of his matches a player's game saw other balls than his opponent's. Each match that is played to its end takes one back: whoever
/// plays fairly, and now and then meets somebody who doesn't, is soon above all doubt.
/// </summary>
internal static class Doubts
{
    private const string Kind = "quarrels";

    public static int Of(Call call, string player) => call.Store.Bytes(player, Kind, "") is { } count ? BitConverter.ToInt32(count) : 0;

    public static void Add(Call call, string player) => Put(call, player, Of(call, player) + 1);

    public static void Ease(Call call, string player)
    {
        if (Of(call, player) is > 0 and var count) Put(call, player, count - 1);
    }

    private static void Put(Call call, string player, int count) => call.Store.Put(player, Kind, "", BitConverter.GetBytes(count));
}
