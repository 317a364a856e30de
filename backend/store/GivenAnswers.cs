using System.Text;
using Google.Protobuf;
using Route = Api.Route;

namespace Quorvale.Backend;

/// <summary>
/// The last answers to a player's requests that changed something. A game that heard no answer asks again under the same number,
/// and must not pay or be paid twice.
/// </summary>
internal static class GivenAnswers
{
    private const string Kind = "answered";
    private const int Kept = 16, LongestNumber = 40, LongestAnswer = 16 * 1024;

    public static IMessage Once(Call call, Route route, string number, Func<IMessage> answer)
    {
        if (number is not { Length: > 0 and <= LongestNumber } || call.PlayerId == "") return answer();
        var mark = Encoding.UTF8.GetBytes($"{route} {number}\n");
        if (call.Store.Bytes(call.PlayerId, Kind, Place(number)) is { } kept && kept.AsSpan().StartsWith(mark)) return route.Replies.ParseFrom(kept, mark.Length, kept.Length - mark.Length);
        var reply = answer();
        call.Save();
        if (call.Store.HasChanged && reply.CalculateSize() <= LongestAnswer && call.Find(call.PlayerId) != null)
            call.Store.Put(call.PlayerId, Kind, Place(number), [.. mark, .. reply.ToByteArray()]);
        return reply;
    }

    /// <summary>Games count their requests: each takes the place of one that is long past.</summary>
    private static string Place(string number) => int.TryParse(number[(number.LastIndexOf('-') + 1)..], out var count) ? $"{(uint)count % Kept}" : "0";
}
