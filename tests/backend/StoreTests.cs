/*
 * Runs a LocalBackend on a scratch folder, stops it, spoils players.db, its copy or its log, and
 * starts another on the same folder to see what survives. Each backend in those tests is disposed
 * before the files are touched. The last test needs no disk: it sends purchases to a TestBackend
 * in memory, one of them twice under the same number.
 */
using Api;
using Quorvale.Backend;
using Quorvale.Engine;

namespace Quorvale.Tests.Backend;

/// <summary>What a disk, a crash or a person can do to the players' file.</summary>
public sealed class StoreTests : IDisposable
{
    /// <summary>
    /// xunit makes a new instance for each case, so every case asks for a folder of its own.
    /// </summary>
    private readonly string folder = ScratchFolder.New();

    private string Players => Path.Combine(folder, "players.db");

    public void Dispose() => Directory.Delete(folder, true);

    [Theory]
    [InlineData("empty")]
    [InlineData("half")]
    [InlineData("a bad page")]
    [InlineData("noise")]
    [InlineData("gone")]
    [InlineData("a lost log")]
    [InlineData("a broken copy")]
    public async Task A_damaged_file_gives_way_to_its_copy_and_the_player_is_the_same(string damage)
    {
        string id;
        await using (var backend = await Start()) id = Login(backend).Id;
        // The copy is made in the background of the next start.
        await using (await Start()) await Until(() => File.Exists(Players + ".copy"));

        switch (damage)
        {
            case "empty": File.WriteAllBytes(Players, []); break;
            case "half": File.WriteAllBytes(Players, File.ReadAllBytes(Players)[..(int)(new FileInfo(Players).Length / 2)]); break;
            case "a bad page":
                using (var file = File.OpenWrite(Players))
                    for (var page = 1; page < file.Length / 4096; page++)
                    {
                        // Page 0 stays whole, and the loop bound keeps the writes inside the file:
                        // of 12288 bytes, pages 1 and 2 lose their first 200.
                        file.Position = page * 4096;
                        file.Write(Enumerable.Repeat((byte)255, 200).ToArray());
                    }
                break;
            case "noise": File.WriteAllBytes(Players, [.. Enumerable.Range(0, 9000).Select(i => (byte)(i * 37))]); break;
            case "gone": File.Delete(Players); break;
            case "a lost log": File.WriteAllText(Players + "-wal", "This is no log."); break;
            case "a broken copy": File.WriteAllText(Players + ".copy", "This is no copy."); break;
        }

        await using var again = await Start();
        var player = Login(again);
        // Login asks for an account to be created if need be, so getting in proves little; the
        // equal id does.
        Assert.Equal(id, player.Id);
        // In these two cases players.db itself is untouched, so the backend must start without
        // turning to the copy.
        Assert.Equal(damage is not ("a lost log" or "a broken copy"), again.IsRestored);
        player.Ask(Routes.UpdatePlayerType, new UpdatePlayerTypeRequest { PlayerType = 2 });
    }

    [Fact]
    public async Task Whoever_has_lost_file_and_copy_is_told_so()
    {
        await using (var backend = await Start()) Assert.False(backend.IsLost);
        foreach (var file in new[] { Players, Players + ".copy" }) File.WriteAllText(file, "This is neither.");
        await using var again = await Start();
        Assert.True(again.IsLost);
    }

    [Fact]
    public void A_request_that_comes_again_gets_its_answer_and_counts_once()
    {
        using var backend = new TestBackend();
        var player = backend.NewPlayer();
        var gems = player.Profile.Currencies.Gems;
        Answer Buy(string number) =>
            backend.Server.Answer("POST", "/v1/market/purchase", "", "Bearer " + player.Session.Token, """{"packs":[{"id":"coins_1"}]}""", number);
        var first = Buy("game-7");
        Assert.Equal(200, first.Status);
        Assert.Equal(first, Buy("game-7"));
        // Had the repeat been charged, this would hold two prices: at 10 gems each, 20 here and 30
        // spent after game-8, while the last line would expect 40.
        var price = gems - player.Profile.Currencies.Gems;
        Assert.True(price > 0);
        Buy("game-8");
        Assert.Equal(gems - 2 * price, player.Profile.Currencies.Gems);
    }

    private Task<LocalBackend> Start() => LocalBackend.Start(new BackendSettings { ServerKey = TestBackend.Key, DataFolder = folder, ContentFolder = null });

    private static TestPlayer Login(LocalBackend backend) =>
        new((method, path, query, login, body) => backend.Server.Answer(method, path, query, login, body), "phone");

    private static async Task Until(Func<bool> done)
    {
        // Allows at least five seconds, 500 times 10 ms, then fails below instead of hanging.
        for (var tries = 0; tries < 500 && !done(); tries++) await Task.Delay(10);
        Assert.True(done());
    }
}
