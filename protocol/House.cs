using System.Text.Json;

namespace Api;

/// <summary>A game that lets others in the same house come in. It calls out each second; whoever hears it may join.</summary>
/// <param name="Id">Stays the same, whatever its address is today.</param>
/// <param name="Lock">Its key and seal, for those who know the code: see <see cref="HouseLock"/>.</param>
public sealed record House(string Id, string Name, int Http, int Realtime, int Presence, byte[] Lock)
{
    /// <summary>Where games listen.</summary>
    public const int Port = 8012;

    private const int LongestCall = 1000, LongestWord = 80;

    public byte[] ToCall() => JsonSerializer.SerializeToUtf8Bytes(this);

    /// <returns>Nothing where it is something else that calls.</returns>
    public static House? Hear(ReadOnlySpan<byte> call)
    {
        if (call.Length > LongestCall) return null;
        try
        {
            return JsonSerializer.Deserialize<House>(call) is { Id.Length: > 0 and <= LongestWord, Name.Length: > 0 and <= LongestWord, Lock: not null } house
                && IsPort(house.Http) && IsPort(house.Realtime) && IsPort(house.Presence) ? house : null;
        }
        catch (JsonException) { return null; }

        static bool IsPort(int port) => port is > 0 and <= 65535;
    }
}
