namespace Quorvale.Backend;

/// <summary>
/// The last answers to a player's requests that changed something. A game that heard no answer asks again under the same number,
/// and must not pay or be paid twice.
/// </summary>
internal static class GivenAnswers
{
    private const string Kind = "answered";
    private const int Kept = 16, LongestNumber = 40, LongestAnswer = 64 * 1024;

    public static string? Find(Call call, string request, string number) =>
        number != "" && call.Store.Bytes(call.PlayerId, Kind, Place(number)) is { } kept && System.Text.Encoding.UTF8.GetString(kept) is var text
            && text.StartsWith(Mark(request, number), StringComparison.Ordinal) ? text[Mark(request, number).Length..] : null;

    public static void Keep(Call call, string request, string number, string answer)
    {
        if (number is not { Length: > 0 and <= LongestNumber } || answer.Length > LongestAnswer || call.PlayerId == "" || call.Find(call.PlayerId) == null) return;
        call.Store.Put(call.PlayerId, Kind, Place(number), System.Text.Encoding.UTF8.GetBytes(Mark(request, number) + answer));
    }

    private static string Mark(string request, string number) => $"{request} {number}\n";

    /// <summary>Games count their requests: each takes the place of one that is long past.</summary>
    private static string Place(string number) => int.TryParse(number[(number.LastIndexOf('-') + 1)..], out var count) ? $"{(uint)count % Kept}" : "0";
}
