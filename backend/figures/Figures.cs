/*
 * Turns rows that games send about themselves into sums by day, plot and label. Add checks a row,
 * leaves it out if its mark is already known, and lets Plots work out what it counts for; Count
 * then adds each amount to a number in the store. The sums belong to no player and lie under ids
 * of the form day|plot|label, which All splits again for the page. Marks are kept for each player,
 * and only for a while. Reading and writing back a sum are two steps, so Add and Count must run
 * within the transaction of their call.
 */
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;

namespace Quorvale.Backend;

/// <summary>What games tell of themselves, added up by day. Single rows are not kept: nobody needs to know who played what.</summary>
internal static class Figures
{
    /// <summary>
    /// LongestRow is in characters. RememberedRows holds for each player, KeptCounts for the sums
    /// of all together, and MostReasons for one day.
    /// </summary>
    private const int LongestRow = 16 * 1024, RememberedRows = 600, KeptCounts = 20000, MostReasons = 20;
    private const int MostTours = 20;
    /// <summary>
    /// The largest number of fourteen digits: with it the time in a mark always has the same width,
    /// and marks sort as text in the order of time.
    /// </summary>
    private const long LastTime = 99_999_999_999_999;
    /// <summary>
    /// Counts and Known are the kinds under which sums and marks lie in the store. Unset is what a
    /// column holds when nothing was filled in; only its length is used.
    /// </summary>
    private const string Counts = "count", Known = "row", Unset = "-1";

    /// <summary>The plots that the page knows by name.</summary>
    public const string Matches = "Matches", Won = "won", Minutes = "Minutes a match", RunsHit = "Runs hit off a ball",
        RunsGiven = "Runs given off a ball", Wickets = "Wickets", Speed = "Speed of a ball",
        ShotsMet = "How the ball was met", InTours = "Matches in each tour, and how many were won",
        WonInTours = "Won in each tour", Raised = "Legends raised by a level",
        CoinsWon = "Coins won", CoinsSpent = "Coins spent", GemsWon = "Gems won", GemsSpent = "Gems spent", Fun = "Was the match fun?",
        Reasons = "Why it was fun, or not", Stars = "Stars for the game";

    /// <summary>
    /// These are not in the page's list of first plots, so they land in its lower part. As with all
    /// plots, the name becomes a piece of the id and must hold no '|'.
    /// </summary>
    private const string Friends = "Among friends", Events = "In events", Search = "Looking for an opponent", Visits = "Screens that were opened";

    /// <summary>Before a question that players were asked.</summary>
    public const string Asked = "Asked: ";

    /// <summary>Tables whose rows are counted. Others are no rows of this game.</summary>
    private static readonly HashSet<string> Tables =
    [
        "player_tutorial", "player_register", "player_login", "player_logout", "game_launch", "player_profile", "friend_system", "online_profile",
        "network", "game_notification",
        "match_start_information", "match_information", "match_summary_data", "custom_room", "events", "ball_information_within_match",
        "bowling_batting_data", "match_shot_information",
        "economy_flow", "squad_information", "academy_information", "inventory", "leaderboard", "daily_reward", "mission", "trophy_road",
        "spin_wheel", "user_inbox", "tea_survey", "feedback_event", "named_event",
    ];

    /// <summary>Occasions that count by themselves, whatever else their row tells.</summary>
    private static readonly Dictionary<string, (string Plot, string Label)> Occasions = new()
    {
        ["invite_sent"] = (Friends, "friend asked"), ["invite_accept"] = (Friends, "friend accepted"), ["challenge_sent"] = (Friends, "challenged"),
        ["challenge_accept"] = (Friends, "challenge taken"),
        ["gift_sent"] = (Friends, "gift sent"), ["gift_rcv"] = (Friends, "gift taken"), ["create_room"] = (Friends, "room opened"),
        ["room_join"] = (Friends, "room joined"),
        ["room_match_complete"] = (Friends, "match played"), ["room_left"] = (Friends, "match given up"),
        ["event_enter"] = (Events, "entered"), ["play_match"] = (Events, "match played"), ["retry_match"] = (Events, "entered again"),
        ["reward_claim"] = (Events, "prize taken"), ["char_purchase"] = (Events, "legend hired"),
        ["match_found"] = (Search, "found"), ["match_not_found"] = (Search, "nobody found"), ["match_cancel"] = (Search, "given up"),
        ["squad_enter"] = (Visits, "squad"), ["academy_main"] = (Visits, "academy"), ["inventory_enter"] = (Visits, "wardrobe"),
        ["leaderboard_main"] = (Visits, "league"),
    };

    /// <summary>Screens that tell when somebody came, and the column in which they do.</summary>
    private static readonly Dictionary<string, (string Screen, string Column)> Entrances = new()
    {
        ["player_profile"] = ("profile", "profile_visit"), ["user_inbox"] = ("letters", "inbox_visit"), ["mission"] = ("missions", "mission_visit"),
        ["trophy_road"] = ("trophy road", "trophy_visit"),
    };

    /// <summary>What the bat made of a ball, in words.</summary>
    private static readonly Dictionary<string, string> Strokes = new()
    {
        ["ePerfectShot"] = "perfectly", ["ePerfectShotWithLowPower"] = "perfectly, but softly", ["eGoodShot"] = "well", ["eAverageShot"] = "fairly",
        ["eOutsideEdge"] = "with the edge", ["eInsideEdge"] = "with the edge",
        ["eOutOfScope"] = "beside the scope", ["eBatsmanTooFar"] = "out of reach", ["eIncorrectBatsmanPos"] = "out of reach",
        ["eEarlyMiss"] = "too early", ["eLateMiss"] = "too late", ["eNoShotPlayed"] = "not at all",
    };

    /// <summary>Counts a row. The same one again, after a lost answer, counts once.</summary>
    public static void Add(Call call, string body)
    {
        if (body.Length > LongestRow) throw new Refusal(413, "THE REQUEST IS TOO LARGE");
        // Text that is no JSON, JSON that is no object and a table that is not listed are all
        // refused alike, before anything is written.
        if (Read(body) is not { } row || !Tables.Contains(Text(row, "tb_name"))) throw new Refusal(400, "THE REQUEST CANNOT BE READ");
        var digest = SHA256.HashData(Encoding.UTF8.GetBytes(body));
        // Time and the first 8 bytes of the digest make the mark: a timestamp of "42" gives
        // 00000000000042, a space and 16 hex digits. A timestamp that is missing or no text counts
        // as 0. Different rows of the same moment still differ by their digest.
        var mark = $"{(long.TryParse(Text(row, "timestamp"), out var written) ? Math.Clamp(written, 0, LastTime) : 0):D14} {Convert.ToHexString(digest, 0, 8)}";
        if (call.Store.Bytes(call.PlayerId, Known, mark) != null) return;
        // Only the presence of a mark matters, so its value is empty. The trimming below happens
        // for about one row in 26 (10 of 256 values), by a digest byte that is not part of the
        // mark. Between two trims a player can have more marks than RememberedRows, and a row
        // whose mark was dropped would count again.
        call.Store.Put(call.PlayerId, Known, mark, []);
        // Now and then is often enough.
        if (digest[8] < 10) call.Store.KeepLast(call.PlayerId, Known, RememberedRows);
        // Plots yields one entry at a time, and each is counted before the next is worked out. So
        // the second reason in a row is already measured against the first one.
        foreach (var (plot, label, amount) in Plots(call, row)) Count(call, plot, plot == Reasons ? OneOfFew(call, label) : label, amount);
        // True during one second in a hundred, so that only few rows bear the cost of trimming the
        // sums.
        if (call.Now % 100 == 0) call.Store.KeepLast("", Counts, KeptCounts);
    }

    /// <summary>
    /// The label must hold no '|', for All splits the id there and takes the third piece as the
    /// label. Whoever passes on words from outside has to replace it first.
    /// </summary>
    public static void Count(Call call, string plot, string label, long amount = 1)
    {
        var id = Today(call, plot) + label;
        // A label that was not seen today starts at 0. The sum is kept as the 8 bytes of a long,
        // and All reads it back in the same way.
        var before = call.Store.Bytes("", Counts, id) is { } bytes ? BitConverter.ToInt64(bytes) : 0;
        call.Store.Put("", Counts, id, BitConverter.GetBytes(before + amount));
    }

    /// <summary>Day, plot, label and how often, from the oldest day on.</summary>
    public static IEnumerable<(string Day, string Plot, string Label, long Count)> All(Store store) =>
        store.Ids("", Counts).Select(id => (id.Split('|'), store.Bytes("", Counts, id))).Where(static each => each.Item2 != null)
        .Select(static each => (each.Item1[0], each.Item1[1], each.Item1[2], BitConverter.ToInt64(each.Item2!)));

    /// <summary>
    /// The day is that of UTC. The '|' at the end keeps a search by this beginning from also
    /// finding plots whose names merely start alike.
    /// </summary>
    private static string Today(Call call, string plot) => $"{DateTimeOffset.FromUnixTimeSeconds(call.Now):yyyy-MM-dd}|{plot}|";

    /// <summary>Anybody can send any words: after a few of them all others are one.</summary>
    private static string OneOfFew(Call call, string reason)
    {
        var today = Today(call, Reasons);
        // Only the labels of today's reasons are looked at, so the limit starts afresh each day.
        // Once 20 are there, those go on counting by name and new ones share one label, which
        // makes 21 at most.
        var known = call.Store.Ids("", Counts).Where(each => each.StartsWith(today, StringComparison.Ordinal)).ToArray();
        return known.Length < MostReasons || known.Contains(today + reason) ? reason : "something else";
    }

    /// <summary>
    /// One row can count in several plots: by its kind, by its occasion, by the screen that was
    /// opened, and by what its table tells. The amount is 1 except for coins and gems, where it is
    /// the sum that moved.
    /// </summary>
    private static IEnumerable<(string Plot, string Label, long Amount)> Plots(Call call, JsonElement row)
    {
        var table = Text(row, "tb_name");
        yield return ("Rows by kind", table, 1);
        if (Occasions.TryGetValue(Text(row, "sub_event_name"), out var occasion)) yield return (occasion.Plot, occasion.Label, 1);
        // The column has to be text of more than two characters, so neither an empty one nor "-1"
        // counts as a visit.
        if (Entrances.TryGetValue(table, out var visit) && Text(row, visit.Column).Length > Unset.Length) yield return (Visits, visit.Screen, 1);
        switch (table)
        {
            case "feedback_event":
                // All but "Like" is a no, a missing answer too.
                yield return (Fun, Text(row, "FeedbackState") == "Like" ? "yes" : "no", 1);
                // Up to four reasons, each of 3 to 39 characters, which also leaves out "-1".
                for (var i = 0; i < 4; i++)
                    if (Text(row, $"FeedbackKey_{i}") is { Length: > 2 and < 40 } why) yield return (Reasons, why.Replace('|', ' '), 1);
                break;
            // Where they stop coming, a step is too hard, or too dull.
            case "player_tutorial" when Text(row, "sub_event_name") == "tutorial_Step_update" && Number(row, "attempt") == 1:
                // Two digits keep the steps in order when labels are sorted as text. A missing
                // step is -1 and counts as step 01; later attempts are not counted at all.
                yield return ("How far the batting lesson is played", $"step {Math.Clamp(Number(row, "sub_step"), 1, 20):00}", 1);
                break;
            case "player_login": yield return ("Starts of the game", "starts", 1); break;
            case "match_information" when Text(row, "sub_event_name") == "match_finish":
                // A result other than 1 or 2 counts as tied, a missing one included.
                yield return (Matches, Number(row, "result") switch { 1 => Won, 2 => "lost", _ => "tied" }, 1);
                // Tours are counted from 0 in the row and from 1 in the label. A missing tour is
                // -1 and falls out, as does anything from 20 on.
                if (Number(row, "tour_no") is >= 0 and < MostTours and var tour)
                {
                    yield return (InTours, $"tour {tour + 1}", 1);
                    // Must have the very label of the line above: the page finds the won part of a
                    // tour's bar by it.
                    if (Number(row, "result") == 1) yield return (WonInTours, $"tour {tour + 1}", 1);
                }
                // Whole minutes, rounded down: 754 gives "12". The last label, "15", takes in all
                // longer matches.
                yield return (Minutes, $"{Math.Clamp(Number(row, "duration") / 60, 0, 15):00}", 1);
                break;
            case "ball_information_within_match":
                // Anything but 1, a missing number too, counts as the player's own batting. The
                // run comes as text, hence Whole.
                yield return (Number(row, "bowling_team_data") == 1 ? RunsGiven : RunsHit, $"{Math.Clamp(Whole(row, "run"), 0, 9)}", 1);
                if (Number(row, "bowling_team_data") != 1 && Strokes.GetValueOrDefault(Text(row, "shot_precision")) is { } met) yield return (ShotsMet, met, 1);
                // Rounded down to tens, with three digits for the order: "137" becomes "130 km/h",
                // and a speed that cannot be read "000 km/h".
                yield return (Speed, $"{Math.Clamp(Whole(row, "ball_speed") / 10 * 10, 0, 200):000} km/h", 1);
                // 0 and a missing number both mean that no wicket fell. Wickets of both sides go
                // into the same plot.
                if (Number(row, "wicket_lost") is var way and > 0)
                    yield return (Wickets, way switch { 1 => "bowled", 2 => "caught", 3 => "run out", _ => "otherwise" }, 1);
                break;
            // The label is the name from the game's own data, so an id that is not known there
            // counts for nothing. A missing cost is -1 and fails the test.
            case "squad_information" when Number(row, "is_char_upgrade") == 1 && Number(row, "upgrade_cost") >= 0
                && call.Data.Legends.ByKey.TryGetValue(Text(row, "upgrade_char_id"), out var legend):
                yield return (Raised, legend.Name, 1);
                break;
            // Coins are looked at first, so a row that tells of coins and gems counts for coins
            // only. 1 is a gain, 0 or any other positive number a spending, and -1 or nothing no
            // change.
            case "economy_flow" when Number(row, "coin_change") >= 0:
                // The clamp keeps one row from adding more than a million, and a missing number,
                // -1, from taking anything away.
                yield return (Number(row, "coin_change") == 1 ? CoinsWon : CoinsSpent, Reason("coin_reason"),
                    Math.Clamp(Number(row, "user_coin"), 0, 1_000_000));
                break;
            case "economy_flow" when Number(row, "gem_change") >= 0:
                yield return (Number(row, "gem_change") == 1 ? GemsWon : GemsSpent, Reason("gem_reason"), Math.Clamp(Number(row, "user_gems"), 0, 1_000_000));
                break;
            case "game_notification" when Text(row, "notification_type") == "fps":
                // Rounded down to fives: "58" counts as "55", and all from 60 on as "60".
                yield return ("Pictures a second", $"{Math.Clamp(Whole(row, "notification_message") / 5 * 5, 0, 60):00}", 1);
                break;
            case "game_notification" when Text(row, "notification_type") == "review":
                // Text that is no number is read as 0 and so counts as 1 star.
                yield return (Stars, Math.Clamp(Whole(row, "notification_message"), 1, 5) is 1 ? "1 star"
                    : $"{Math.Clamp(Whole(row, "notification_message"), 1, 5)} stars", 1);
                break;
            case "named_event" when Text(row, "name") is { Length: > 2 and < 30 } name: yield return ("Events by name", name.Replace('|', ' '), 1); break;
            // Rounded down to steps of 20: "47" gives "0040 ms". Four digits sort rightly up to
            // the last step, 1000.
            case "network": yield return ("Way to the backend and back", $"{Math.Clamp(Whole(row, "ping") / 20 * 20, 0, 1000):0000} ms", 1); break;
        }

        // Numbers without a name here keep their number, such as "no. 7"; a missing one is "no.
        // -1". The clamp limits how many labels can arise.
        string Reason(string field) => Math.Clamp(Number(row, field), -1, 99) switch
        {
            1 => "entry fee", 2 => "match", 3 => "level of a legend", 4 => "kit", 5 => "daily gift", 6 => "trophy road", 8 => "free kit",
            9 => "table", 10 => "milestone", 12 => "letter, wheel or friend",
            13 => "wardrobe", 14 => "mission", 16 => "wheel", 17 => "tour", 18 => "shop", 19 => "friend", 20 => "field", 21 => "event",
            var other => $"no. {other}",
        };
    }

    private static JsonElement? Read(string body)
    {
        try
        {
            // The document is disposed on the way out and its elements die with it, so a clone is
            // handed on.
            using var document = JsonDocument.Parse(body);
            return document.RootElement.ValueKind == JsonValueKind.Object ? document.RootElement.Clone() : null;
        }
        catch (JsonException) { return null; }
    }

    /// <summary>
    /// Missing fields and values of another kind give an empty text. The row must be an object,
    /// which Read has made sure of.
    /// </summary>
    private static string Text(JsonElement row, string field) =>
        row.TryGetProperty(field, out var value) && value.ValueKind == JsonValueKind.String ? value.GetString()! : "";
    /// <summary>
    /// Takes JSON numbers only: the text "5", 1.5 and what does not fit an int all give -1, as a
    /// missing field does. Callers rely on -1 lying outside the values they accept.
    /// </summary>
    private static int Number(JsonElement row, string field) =>
        row.TryGetProperty(field, out var value) && value.ValueKind == JsonValueKind.Number && value.TryGetInt32(out var number) ? number : -1;
    /// <summary>
    /// For numbers that are sent as text. Unlike Number it falls back to 0, also for a real JSON
    /// number.
    /// </summary>
    private static int Whole(JsonElement row, string field) => int.TryParse(Text(row, field), out var number) ? number : 0;
}
