using System.Security.Cryptography;
using System.Text;
using System.Text.Json;

namespace Quorvale.Backend;

/// <summary>What games tell of themselves, added up by day. Single rows are not kept: nobody needs to know who played what.</summary>
internal static class Figures
{
    private const int LongestRow = 16 * 1024, RememberedRows = 100, KeptCounts = 20000;
    private const string Counts = "count";

    /// <summary>Tables whose rows are counted. Others are no rows of this game.</summary>
    private static readonly HashSet<string> tables =
    [
        "player_tutorial", "player_register", "player_login", "player_logout", "game_launch", "player_profile", "friend_system", "online_profile", "network", "game_notification",
        "match_start_information", "match_information", "match_summary_data", "custom_room", "events", "ball_information_within_match", "bowling_batting_data", "match_shot_information",
        "economy_flow", "squad_information", "academy_information", "inventory", "leaderboard", "daily_reward", "mission", "trophy_road", "spin_wheel", "user_inbox", "tea_survey", "feedback_event",
    ];

    /// <summary>Counts a row. The same one again, after a lost answer, counts once.</summary>
    public static void Add(Call call, string body)
    {
        if (body.Length > LongestRow) throw new Refusal(413, "THE REQUEST IS TOO LARGE");
        if (Read(body) is not { } row || !tables.Contains(Text(row, "tb_name"))) throw new Refusal(400, "THE REQUEST CANNOT BE READ");
        var mark = $"{call.Now:D12} {Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(body)), 0, 8)}";
        if (call.Store.Ids(call.PlayerId, "row").Any(known => known.EndsWith(mark[13..], StringComparison.Ordinal))) return;
        call.Store.Put(call.PlayerId, "row", mark, []);
        call.Store.KeepLast(call.PlayerId, "row", RememberedRows);
        foreach (var (plot, label, amount) in Plots(row))
        {
            var id = $"{DateTimeOffset.FromUnixTimeSeconds(call.Now):yyyy-MM-dd}|{plot}|{label}";
            var before = call.Store.Bytes("", Counts, id) is { } bytes ? BitConverter.ToInt64(bytes) : 0;
            call.Store.Put("", Counts, id, BitConverter.GetBytes(before + amount));
        }
        if (call.Now % 100 == 0) call.Store.KeepLast("", Counts, KeptCounts);
    }

    /// <summary>Day, plot, label and how often, from the oldest day on.</summary>
    public static IEnumerable<(string Day, string Plot, string Label, long Count)> All(Store store) =>
        store.Ids("", Counts).Select(id => (id.Split('|'), store.Bytes("", Counts, id))).Where(static each => each.Item2 != null).Select(static each => (each.Item1[0], each.Item1[1], each.Item1[2], BitConverter.ToInt64(each.Item2!)));

    private static IEnumerable<(string Plot, string Label, long Amount)> Plots(JsonElement row)
    {
        var table = Text(row, "tb_name");
        yield return ("Rows by kind", table, 1);
        switch (table)
        {
            case "feedback_event":
                yield return ("Was the match fun?", Text(row, "FeedbackState") == "Like" ? "yes" : "no", 1);
                for (var i = 0; i < 4; i++)
                    if (Text(row, $"FeedbackKey_{i}") is { Length: > 2 and < 40 } why) yield return ("Why it was fun, or not", why.Replace('|', ' '), 1);
                break;
            case "player_login": yield return ("Starts of the game", "starts", 1); break;
            case "match_information" when Text(row, "sub_event_name") == "match_finish":
                yield return ("Matches", Number(row, "result") switch { 1 => "won", 2 => "lost", _ => "tied" }, 1);
                yield return ("Minutes a match", $"{Math.Clamp(Number(row, "duration") / 60, 0, 15):00}", 1);
                break;
            case "ball_information_within_match":
                yield return ("Runs off a ball", $"{Math.Clamp(Whole(row, "run"), 0, 9)}", 1);
                yield return ("Speed of a ball", $"{Math.Clamp(Whole(row, "ball_speed") / 10 * 10, 0, 200):000} km/h", 1);
                if (Number(row, "wicket_lost") is var way and > 0) yield return ("Wickets", way switch { 1 => "bowled", 2 => "caught", 3 => "run out", _ => "otherwise" }, 1);
                break;
            case "economy_flow" when Number(row, "coin_change") >= 0: yield return (Number(row, "coin_change") == 1 ? "Coins won, by reason" : "Coins spent, by reason", Reason("coin_reason"), Math.Clamp(Number(row, "user_coin"), 0, 1_000_000)); break;
            case "economy_flow" when Number(row, "gem_change") >= 0: yield return (Number(row, "gem_change") == 1 ? "Gems won, by reason" : "Gems spent, by reason", Reason("gem_reason"), Math.Clamp(Number(row, "user_gems"), 0, 1_000_000)); break;
            case "game_notification" when Text(row, "notification_type") == "fps": yield return ("Pictures a second", $"{Math.Clamp(Whole(row, "notification_message") / 5 * 5, 0, 60):00}", 1); break;
            case "network": yield return ("Way to the backend and back", $"{Math.Clamp(Whole(row, "ping") / 20 * 20, 0, 1000):0000} ms", 1); break;
        }

        string Reason(string field) => Math.Clamp(Number(row, field), -1, 99) switch
        {
            1 => "entry fee", 2 => "match", 3 => "level of a legend", 4 => "kit", 5 => "daily gift", 6 => "trophy road", 8 => "free kit", 9 => "table", 10 => "mission", 11 => "tour", 12 => "shop or letter",
            13 => "item", 16 => "wheel", 17 => "wardrobe", var other => $"no. {other}",
        };
    }

    private static JsonElement? Read(string body)
    {
        try
        {
            using var document = JsonDocument.Parse(body);
            return document.RootElement.ValueKind == JsonValueKind.Object ? document.RootElement.Clone() : null;
        }
        catch (JsonException) { return null; }
    }

    private static string Text(JsonElement row, string field) => row.TryGetProperty(field, out var value) && value.ValueKind == JsonValueKind.String ? value.GetString()! : "";
    private static int Number(JsonElement row, string field) => row.TryGetProperty(field, out var value) && value.ValueKind == JsonValueKind.Number && value.TryGetInt32(out var number) ? number : -1;
    private static int Whole(JsonElement row, string field) => int.TryParse(Text(row, field), out var number) ? number : 0;
}
