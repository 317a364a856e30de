using System.Text;
using Api;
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
        if (Find(call, number, $"{route}") is { } kept) return route.Replies.ParseFrom(kept);
        var reply = answer();
        call.Save();
        if (call.Store.HasChanged && reply.CalculateSize() <= LongestAnswer && (call.PlayerId == Server.Owner || call.Find(call.PlayerId) != null))
            call.Store.Put(call.PlayerId, Kind, Place(number), [.. Encoding.UTF8.GetBytes($"{number} {route}\n"), .. reply.ToByteArray()]);
        return reply;
    }

    /// <summary>A game whose line was cut wants to know what has come of its request, and nothing more to happen.</summary>
    public static GivenAnswerReply Tell(Call call, Asked asked) =>
        Find(call, asked["number"]) is { } kept ? new GivenAnswerReply { Answer = ByteString.CopyFrom(kept) } : throw Refusal.Unknown("answer");

    /// <param name="route">What must have been asked; empty where that does not matter.</param>
    private static byte[]? Find(Call call, string number, string route = "") =>
        call.Store.Bytes(call.PlayerId, Kind, Place(number)) is { } kept && kept.AsSpan().StartsWith(Encoding.UTF8.GetBytes($"{number} {route}"))
        ? kept[(Array.IndexOf(kept, (byte)'\n') + 1)..] : null;

    /// <summary>
    /// Games count their requests: each takes the place of one that is long past. What they report of their matches they tell one after the other.
    /// </summary>
    private static string Place(string number) => int.TryParse(number[(number.LastIndexOf('-') + 1)..], out var count) ? $"{(uint)count % Kept}" : "report";
}
