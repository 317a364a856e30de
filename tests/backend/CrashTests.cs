/*
 * Runs the backend as a separate process, kills it while four players are reporting matches,
 * starts it again on the same data folder and compares. TestPlayer gets Program.Ask as its way to
 * the backend, so the requests travel over real HTTP. The array of confirmed replies links both
 * halves: it holds the last match that each player got an answer for, and the second process must
 * still know that match.
 */
using System.Diagnostics;
using System.Net.Http.Headers;
using System.Text;
using Api;
using Quorvale.Backend;
using Quorvale.Engine;

namespace Quorvale.Tests.Backend;

public sealed class CrashTests : IDisposable
{
    /// <summary>
    /// Both processes work on this folder, which is how the second one can find what the first has
    /// written. It is deleted after the test, when the processes have been disposed of.
    /// </summary>
    private readonly string folder = ScratchFolder.New();

    public void Dispose() => Directory.Delete(folder, true);

    [Fact]
    public async Task ABackendKilledInTheMiddleOfItsWorkLosesNothingThatItConfirmed()
    {
        const int players = 4;
        // One slot for each player, written after Play has returned. A match without an answer is
        // therefore not in it.
        var confirmed = new (int Match, BotMatchEndReply Reply)[players];
        using (var program = await Program.Start(folder))
        {
            var work = Enumerable.Range(0, players).Select(number => Task.Run(() =>
            {
                var player = new TestPlayer(program.Ask, $"device {number}");
                // The loop has no end of its own; it stops when a request fails because the
                // process is gone.
                for (var match = 1; ; match++) confirmed[number] = (match, player.Play(Report(match)));
            })).ToArray();
            while (!confirmed.All(last => last.Match > 5)) await Task.WhenAny(work.Append(Task.Delay(10)));
            // The kill comes when each player has more than five confirmed matches and all are
            // still sending. Each task must then end with an HttpRequestException; any other
            // failure inside a player fails the test.
            program.Kill();
            foreach (var player in work) await Assert.ThrowsAnyAsync<HttpRequestException>(() => player);
        }

        using var again = await Program.Start(folder);
        for (var number = 0; number < players; number++)
        {
            // Matches are numbered from 1, so the number of the last confirmed one is also the
            // count to expect. With 7 confirmed and 8 under way, the profile may say 7 or 8.
            var (match, reply) = confirmed[number];
            var player = new TestPlayer(again.Ask, $"device {number}");
            var played = player.Profile.CloudData.TotalMatchesPlayed;
            // The one that was under way may have been counted, though nobody heard of it.
            Assert.InRange(played, match, match + 1);
            // The report is built anew with the same ProcessId. The restarted backend must give
            // the reply it gave before the kill, and the next line shows that the repetition is
            // not counted.
            Assert.Equal(reply, player.Ask(Routes.GetBotRewards, Report(match)));
            Assert.Equal(played, player.Profile.CloudData.TotalMatchesPlayed);
        }
    }

    private static BotMatchEndRequest Report(int match) => new()
    {
        ProcessId = $"{match}", TourId = "tour_1", Stadium = "Outdoor_Mumbai", OpponentUsername = "Somebody", IsUserWin = true, UserRuns = 9, OpponentRuns = 4,
    };

    /// <summary>The backend as a program of its own.</summary>
    private sealed class Program : IDisposable
    {
        private readonly Process process;
        private readonly HttpClient http = new();

        private Program(Process process) => this.process = process;

        public static async Task<Program> Start(string folder)
        {
            var file = Path.Combine(AppContext.BaseDirectory, "Quorvale.Backend.dll");
            // Killed, it could not clear away what debuggers would need.
            var program = new Program(Process.Start(new ProcessStartInfo("dotnet",
                [file, "--http", "0", "--realtime", "0", "--presence", "0", "--data", folder, "--key", TestBackend.Key, "--developer"])
                { RedirectStandardOutput = true, Environment = { ["DOTNET_EnableDiagnostics"] = "0" } })!);
            // Ports are given as 0, so the system picks free ones and the first line of output has
            // to tell which. Waiting for that line also means waiting until the program is up.
            var news = await program.process.StandardOutput.ReadLineAsync() ?? "";
            // Takes what stands between "http " and the next comma: "http 5123, ..." gives 5123.
            // If the program ends without a word, the line is empty and the index fails here.
            program.http.BaseAddress = new Uri($"http://127.0.0.1:{news.Split("http ")[1].Split(',')[0]}");
            return program;
        }

        public Answer Ask(string method, string path, string query, string login, string body)
        {
            using var request = new HttpRequestMessage(new HttpMethod(method), path + query);
            request.Headers.Authorization = AuthenticationHeaderValue.Parse(login);
            // An empty body sends no content at all, so such a request has no content type either.
            if (body != "") request.Content = new StringContent(body, Encoding.UTF8, "application/json");
            using var answer = http.Send(request);
            using var reader = new StreamReader(answer.Content.ReadAsStream());
            return new Answer((int)answer.StatusCode, reader.ReadToEnd());
        }

        public void Kill()
        {
            process.Kill();
            // Kill returns before the process has ended. Without the wait, the next start could
            // meet a predecessor that still holds files in the folder.
            process.WaitForExit();
        }

        public void Dispose()
        {
            // After a test has killed the process itself, this second kill finds it ended and does
            // nothing.
            Kill();
            process.Dispose();
            http.Dispose();
        }
    }
}
