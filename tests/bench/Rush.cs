/*
 * Measures the backend in two ways. Receive opens a BackendProgram and lets parallel workers bring
 * in players over HTTP, and passes at 2000 or more a minute. Compare calls a Server directly,
 * times a set of requests, multiplies the rows in its database file and times the same requests
 * again; it passes if none has become more than twice as dear. Login and Ask serve this second
 * way, with the token of the one handed to the other.
 */
using System.Diagnostics;
using System.Text;
using Api;
using Microsoft.Data.Sqlite;
using Quorvale.Backend;
using Quorvale.Engine;

namespace Quorvale.Bench;

/// <summary>How many players a backend receives: login, profile, match and reward. And what a request costs among many stored players.</summary>
internal static class Rush
{
    /// <summary>
    /// Lines is both the number of workers in Receive and the limit on parallel logins in Settle.
    /// Samples is how often Measure times each request.
    /// </summary>
    private const int Lines = 32, Samples = 500;

    public static async Task<bool> Receive(Options options)
    {
        var players = options.Get("players", 4000);
        var folder = ScratchFolder.New("rush");
        using var backend = await new BackendProgram(folder).Open();
        using var http = Guest.Line(Lines);
        // One visitor goes ahead outside the measurement, so that the costs of a first request do
        // not count. The workers' numbers begin at 1 and do not meet his.
        await Visit(0);
        var (watch, work, next) = (Stopwatch.StartNew(), backend.Work, 0);
        // The workers share one counter, so each number is visited once and a quick worker takes
        // more of them. Each stops at the first number above the limit.
        await Task.WhenAll(Enumerable.Range(0, Lines).Select(async _ =>
        {
            while (Interlocked.Increment(ref next) is var number && number <= players) await Visit(number);
        }));
        // The default 4000 players must be through within two minutes to reach the required 2000 a
        // minute.
        var perMinute = players / watch.Elapsed.TotalMinutes;
        Console.WriteLine($"{players} players came, played and were paid in {watch.Elapsed.TotalSeconds:0.0} s: {perMinute:0} a minute, {(backend.Work - work).TotalMilliseconds / players:0.00} ms of processor time each");
        backend.Kill();
        Directory.Delete(folder, true);
        return perMinute >= 2000;

        async Task Visit(int number)
        {
            var guest = new Guest(http, $"visitor{number}");
            await guest.Login(backend.Address);
            await guest.Ask(backend.Address, Routes.GetPlayerDetails, null, false);
            await guest.Win(backend.Address);
            await guest.Ask(backend.Address, Routes.ClaimDailyRewards, new ClaimDailyRewardRequest(), guest.NextNumber());
        }
    }

    /// <summary>The same requests, first among few and then among many players.</summary>
    public static bool Compare(Options options)
    {
        var (few, many) = (options.Get("few", 1000), options.Get("many", 100_000));
        var folder = ScratchFolder.New("crowd");
        using var server = new Server(new BackendSettings { ServerKey = BackendProgram.Key, DataFolder = folder,
            DeveloperTools = true, ContentFolder = null, Seed = 1 });
        Settle(server, 0, few);
        // The figures of this round are thrown away; it only warms the server up, as does "warm
        // too" after the multiplying.
        Measure(server, "warm");
        var before = Measure(server, "few");
        var watch = Stopwatch.StartNew();
        // A whole-number division: 100000 by 1000 makes 100, so each settler ends up there 100
        // times, himself included. The server stays open while the rows are written.
        Multiply(Path.Combine(folder, "players.db"), many / few);
        Console.WriteLine($"{many} players after {watch.Elapsed.TotalSeconds:0} s; their file has {new FileInfo(Path.Combine(folder, "players.db")).Length / 1048576} MB");
        Measure(server, "warm too");
        var after = Measure(server, "many");
        var all = true;
        foreach (var (name, cost) in before)
        {
            var ratio = after[name] / cost;
            // One request above twice its earlier cost fails the comparison, but the rest are
            // still printed.
            all &= ratio <= 2;
            Console.WriteLine($"{name,-10} {cost:0.000} ms among {few}, {after[name]:0.000} ms among {many} players: {ratio:0.0} times");
        }
        // Closed before the using would do it, because the next server opens the same folder.
        server.Dispose();
        watch.Restart();
        // The time is printed inside the using, so it covers the start and not the closing.
        using (new Server(new BackendSettings { ServerKey = BackendProgram.Key, DataFolder = folder, ContentFolder = null }))
            Console.WriteLine($"it starts again in {watch.Elapsed.TotalSeconds:0.0} s");
        Directory.Delete(folder, true);
        return all;
    }

    private static void Settle(Server server, int from, int to) => Parallel.For(from, to, new ParallelOptions { MaxDegreeOfParallelism = Lines }, number =>
    {
        var token = Login(server, $"settler{number}");
        // Spreads the trophies from 1 to 2000: number 1 gets 1 + 7919 % 2000 = 1920, number 2 gets
        // 1839.
        Ask(server, token, Routes.UpdateCheat, Json.Write(new UpdateCheatRequest { Trophy = 1 + number * 7919 % 2000 }));
    });

    /// <summary>Each player gets so many doubles, with all that is kept for them, under names and with trophies of their own.</summary>
    private static void Multiply(string file, int times)
    {
        // Without pooling the file is let go when the connection is disposed, and the folder can
        // be deleted later.
        using var connection = new SqliteConnection($"Data Source={file};Pooling=False");
        connection.Open();
        using var command = connection.CreateCommand();
        // The rows are set aside first, so that every round copies the settlers and not the copies
        // of earlier rounds. Temporary tables vanish with the connection.
        command.CommandText = """
            CREATE TEMP TABLE settlers AS SELECT * FROM players;
            CREATE TEMP TABLE things AS SELECT * FROM records;
            CREATE TEMP TABLE doors AS SELECT * FROM keys;
            """;
        command.ExecuteNonQuery();
        // The same number is added to a player's id, to the owner of his records and to the player
        // his key leads to, so the copies still belong together. A player with 1920 trophies has
        // (1920 * 31 + 17) % 2000 = 1537 in copy 1.
        command.CommandText = """
            INSERT INTO players SELECT id || $1, (trophies * 31 + $1 * 17) % 2000, data FROM settlers;
            INSERT INTO records SELECT owner || $1, kind, id, data FROM things WHERE owner <> '';
            INSERT INTO keys SELECT kind, key || '.' || $1, player || $1 FROM doors;
            """;
        var time = command.Parameters.AddWithValue("$1", 0);
        // Starts at 1 because the existing rows are the first of the set; a factor of 1 or less
        // adds nothing.
        for (var i = 1; i < times; i++)
        {
            time.Value = i;
            command.ExecuteNonQuery();
        }
    }

    /// <summary>What each request costs at best, in milliseconds: the fastest tenth, since others may keep the machine busy.</summary>
    private static Dictionary<string, double> Measure(Server server, string who)
    {
        var costs = new Dictionary<string, List<double>>();
        // The id of the first board is fetched once and untimed, for the rank and table requests
        // below.
        var board = Json.Read<GetLeaderboardListReply>(Ask(server, Login(server, who), Routes.ListLeaderBoard, "{}")).Details[0].LeaderboardId;
        for (var sample = 0; sample < Samples; sample++)
        {
            var token = "";
            // Each sample is a new device, so each round of requests runs for a player of its own.
            // For that, who must differ from one call of Measure to the next.
            Time("login", () => token = Login(server, $"{who} {sample}"));
            Time("profile", () => Ask(server, token, Routes.GetPlayerDetails, ""));
            var rival = "";
            Time("opponent", () => rival = Json.Read<GetRandomBotReply>(Ask(server, token, Routes.GetRandomBot,
                Json.Write(new GetRandomBotRequest { TourId = "tour_1" }))).BotData.UserId);
            // Names the opponent to the server before the result against him is sent; its cost is
            // not recorded.
            Ask(server, token, Routes.UpdateBotLogData, Json.Write(new BotMatchSquadHistoryRequest { OpponentId = rival }));
            Time("result", () => Ask(server, token, Routes.GetBotRewards, Json.Write(Guest.Victory(rival))));
            Time("reward", () => Ask(server, token, Routes.ClaimDailyRewards, "{}"));
            Time("rank", () => Ask(server, token, Routes.GetLeaderboardUserRank, "", $"?leaderboard_id={board}"));
            Time("table", () => Ask(server, token, Routes.ListLeaderboardRecords, "", $"?leaderboard_id={board}"));
            Time("friends", () => Ask(server, token, Routes.InGameSuggestFriends, "", "?limit=10"));
        }
        // Of 500 samples, the 50 quickest are averaged.
        return costs.ToDictionary(static each => each.Key, static each => each.Value.Order().Take(Samples / 10).Average());

        void Time(string name, Action ask)
        {
            var began = Stopwatch.GetTimestamp();
            ask();
            if (!costs.TryGetValue(name, out var list)) costs[name] = list = [];
            list.Add(Stopwatch.GetElapsedTime(began).TotalMilliseconds);
        }
    }

    /// <summary>
    /// The server key goes in as the user name of basic authentication, with nothing after the
    /// colon. The token that comes back is what Ask sends as bearer.
    /// </summary>
    private static string Login(Server server, string device) => Json.Read<Session>(Checked(server.Answer("POST", Routes.AuthenticateDevice.Path, "",
        "Basic " + Convert.ToBase64String(Encoding.UTF8.GetBytes(BackendProgram.Key + ":")),
        Json.Write(new AuthenticateDeviceRequest { Id = device, Create = true })))).Token;

    private static string Ask(Server server, string token, Route route, string body, string query = "") =>
        Checked(server.Answer(route.Method, route.Path, query, "Bearer " + token, body));

    /// <summary>
    /// A refused request ends the run instead of passing for a quick one.
    /// </summary>
    private static string Checked(Answer answer) => answer.Status == 200 ? answer.Body : throw new InvalidOperationException($"{answer.Status} {answer.Body}");
}
