/*
 * Runs requests for assets, JSON tables and stored preferences against a game without a window.
 * The constructor routes log lines into a list, so a test can check both what a call returned and
 * what was logged about it. Tables are written to a scratch folder and read back, while the
 * preferences test ends its game and starts new ones on the same data folder. Log.Listener is
 * shared by the whole process, so Dispose has to unhook it.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale.Tests;

public sealed class AssetTests : IDisposable
{
    private readonly Game game = HeadlessHost.Start();
    private readonly List<string> said = [];
    private readonly string folder = ScratchFolder.New();

    public AssetTests() => Log.Listener = (level, text) => said.Add($"{level}: {text}");

    public void Dispose()
    {
        Log.Listener = null;
        game.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>
    /// Four requests give four answers, though one is released early and one names a sound that
    /// does not exist. The list stays empty until the game advances, so callers can rely on Then
    /// not calling back inside Load.
    /// </summary>
    [Fact]
    public void Every_request_is_answered_once_in_a_later_frame_with_the_same_asset()
    {
        var answers = new List<SoundClip?>();
        var first = Assets.Load<SoundClip>("Sound_AcceptButtonClick").Then(answers.Add);
        var second = Assets.Load<SoundClip>("Sound_AcceptButtonClick").Then(answers.Add);
        var third = Assets.Load<SoundClip>("Sound_AcceptButtonClick").Then(answers.Add);
        Assets.Load<SoundClip>("Sound_OfSilence").Then(answers.Add);
        // Released before the frame, the third request is still answered, but with null, which
        // accounts for the first of the two nulls expected below.
        third.Release();
        Assert.Empty(answers);
        game.Advance();
        Assert.Equal([first.Result, first.Result, null, null], answers);
        Assert.NotNull(first.Result);
        first.Release();
        // The second release of the same request must count for nothing. If it gave up another
        // hold on the shared clip, the result of the second request would be lost.
        first.Release();
        Assert.NotNull(second.Result);
        Assert.Contains(said, line => line.Contains("Sound_OfSilence"));
    }

    private enum Surface { Grass, Clay }
    /// <summary>
    /// Name has a default, so the tables below may leave it out, while a missing bounce is an
    /// error. Fault is the table's own check on values that parse well, such as a bounce of 5.
    /// </summary>
    private sealed record Ground(Surface Surface, float Bounce, Vector3 Size, IReadOnlyDictionary<string, int> Seats, string Name = "Oval") : ICheckedTable
    {
        public string? Fault => Bounce > 1 ? "bounce is above 1" : null;
    }

    /// <summary>
    /// The first row is the good table. The others each break one thing: a wrong type, an unknown
    /// enum name, a short vector, a missing field, a null inside a dictionary, an unknown field,
    /// and a value that Fault rejects.
    /// </summary>
    [Theory]
    [InlineData("""{ "surface": "Clay", "bounce": 0.5, "size": [1, 2, 3], "seats": { "north": 7 } }""", null)]
    [InlineData("""{ "surface": "Clay", "bounce": "high", "size": [1, 2, 3], "seats": {} }""", "bounce")]
    [InlineData("""{ "surface": "Water", "bounce": 0.5, "size": [1, 2, 3], "seats": {} }""", "surface")]
    [InlineData("""{ "surface": "Clay", "bounce": 0.5, "size": [1, 2], "seats": {} }""", "size")]
    [InlineData("""{ "surface": "Clay", "size": [1, 2, 3], "seats": {} }""", "bounce")]
    [InlineData("""{ "surface": "Clay", "bounce": 0.5, "size": [1, 2, 3], "seats": { "north": null } }""", "seats.north")]
    [InlineData("""{ "surface": "Clay", "bounce": 0.5, "size": [1, 2, 3], "seats": {}, "bounciness": 2 }""", "bounciness")]
    [InlineData("""{ "surface": "Clay", "bounce": 5, "size": [1, 2, 3], "seats": {} }""", "bounce is above 1")]
    public void A_table_is_read_whole_or_names_its_file_and_field(string text, string? fault)
    {
        var path = Path.Combine(folder, "ground.json");
        File.WriteAllText(path, text);
        if (fault == null)
        {
            var ground = Tables.Read<Ground>(path);
            Assert.Equal((Surface.Clay, new Vector3(1, 2, 3), 7, "Oval"), (ground.Surface, ground.Size, ground.Seats["north"], ground.Name));
            return;
        }
        var error = Assert.Throws<InvalidDataException>(() => Tables.Read<Ground>(path));
        Assert.Contains("ground.json", error.Message);
        Assert.Contains(fault, error.Message, StringComparison.OrdinalIgnoreCase);
    }

    [Fact]
    public void Preferences_and_device_outlive_the_game_and_its_data_folder()
    {
        Preferences.Set("coins", 12);
        Preferences.Set("volume", 0.25f);
        Preferences.Set("gone", "x");
        Preferences.Delete("gone");
        // The id is taken before the data is cleared, to be compared with the one the next game
        // gives.
        var id = Device.Instance.Id;
        File.WriteAllText(Files.InData("kept", "user.bin"), "old");
        Files.ClearData();
        game.Dispose();

        using (var next = new Game(new HeadlessHost { DataFolder = game.Host.DataFolder }))
        {
            Assert.Equal((12, 0.25f, false), (Preferences.GetInt("coins"), Preferences.GetFloat("volume"), Preferences.Has("gone")));
            Assert.Equal(id, Device.Instance.Id);
            Assert.False(Directory.Exists(Path.Combine(next.Host.DataFolder, "kept")));
        }

        // The copy of the last good start takes the place of a broken file, and where that is broken, too, all begins anew.
        foreach (var (broken, coins) in new[] { ("preferences.json", 12), ("preferences.json.copy", 3) })
        {
            // The text breaks off inside a string, as after an interrupted write. In the first
            // round both writes hit the main file, and 12 comes from the copy. In the second the
            // copy is broken as well, so GetInt falls back to the 3 it is given.
            File.WriteAllText(Path.Combine(game.Host.DataFolder, "..", "preferences.json"), "{\"coins\": \"1");
            File.WriteAllText(Path.Combine(game.Host.DataFolder, "..", broken), "{\"coins\": \"1");
            using var after = new Game(new HeadlessHost { DataFolder = game.Host.DataFolder });
            Assert.Equal(coins, Preferences.GetInt("coins", 3));
            Assert.Contains(said, line => line.StartsWith("Warn") && line.Contains(broken));
        }
    }
}
