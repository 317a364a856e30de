/*
 * Checks what is kept on disk and in preferences, above all when it goes wrong: files cut short,
 * writes broken off, readers in the middle of a write, and folders that cannot be made. Most tests
 * write through one helper, damage or inspect the file directly, and read it back. Broken content
 * is expected to read as nothing or as empty instead of throwing. Two tables pin down how sizes
 * are written and which icon a sum of coins gets.
 */
using Quorvale.Engine;

namespace Quorvale.Tests;

public sealed class StorageTests : IDisposable
{
    private readonly Game game = HeadlessHost.Start();

    public void Dispose() => game.Dispose();

    /// <summary>
    /// Sent is a field and not a property, which many JSON writers leave out unless told otherwise,
    /// so the test shows that fields are kept too.
    /// </summary>
    public sealed record Queue(string Player, List<int> Events) { public int Sent; }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void An_object_comes_back_whole_and_a_broken_file_reads_as_none(bool encrypted)
    {
        var store = new JSONDataService();
        // A file that is missing throws, while one that is broken, as below, reads as null.
        Assert.Throws<FileNotFoundException>(() => store.LoadData<Queue>("/queue.json", encrypted));
        Assert.True(store.SaveData("/queue.json", new Queue("Zoë 🏏", [1, 2]) { Sent = 3 }, encrypted));
        var path = Files.InData("queue.json");
        // Property names can be read in the plain file and must not show in the encrypted one.
        Assert.Equal(encrypted, !File.ReadAllText(path).Contains("Events"));
        // A new service has nothing in memory, so the object must come from the disk.
        var back = new JSONDataService().LoadData<Queue>("/queue.json", encrypted)!;
        Assert.Equal(("Zoë 🏏", 2, 3), (back.Player, back.Events[1], back.Sent));

        File.WriteAllBytes(path, File.ReadAllBytes(path)[..^3]);
        Assert.Null(store.LoadData<Queue>("/queue.json", encrypted));
    }

    [Fact]
    public void A_write_that_was_cut_short_leaves_the_old_content()
    {
        var path = FileReader.GetPersistentPath("user.bin");
        FileWriter.WriteToFile(path, "first");
        // What a crash in the middle of a write leaves behind.
        File.WriteAllText(path + ".new", "sec");
        Assert.Equal("first", FileReader.Read(path));
        FileWriter.WriteToFile(path, "second");
        Assert.Equal("second", FileReader.Read(path));
        // The second write has used up the leftover .new file, and only user.bin remains.
        Assert.Single(Directory.GetFiles(game.Host.DataFolder));
        Assert.Null(FileReader.ReadAllBytes(FileReader.GetPersistentPath("none.bin")));
    }

    [Fact]
    public void Whoever_reads_while_a_file_is_written_finds_the_old_or_the_new_one()
    {
        var path = FileReader.GetPersistentPath("user.bin");
        // Each version has its own byte and its own length, from 50,000 to 200,000, so half a file
        // or a mix of two equals none of them.
        byte[][] versions = [.. Enumerable.Range(1, 4).Select(version => Enumerable.Repeat((byte)version, 50_000 * version).ToArray())];
        FileWriter.WriteToFile(path, versions[0]);
        var isOver = false;
        var torn = 0;
        // A background thread does not keep the process alive if a write throws before the flag is
        // set. Only this thread changes torn, and it is read after Join, so it needs no lock.
        var reader = new Thread(() =>
        {
            while (!Volatile.Read(ref isOver))
            {
                // A crash would leave on the disk what can be read at that moment.
                try
                {
                    var found = File.ReadAllBytes(path);
                    if (!Array.Exists(versions, version => found.AsSpan().SequenceEqual(version))) torn++;
                }
                catch (IOException) { torn++; }
            }
        }) { IsBackground = true };
        reader.Start();
        for (var i = 0; i < 200; i++) FileWriter.WriteToFile(path, versions[i % versions.Length]);
        Volatile.Write(ref isOver, true);
        reader.Join();
        Assert.Equal(0, torn);
    }

    [Fact]
    public void Lists_in_preferences_survive_and_broken_ones_read_as_empty()
    {
        PlayerPrefsHelper.SaveDictionary2Int(new() { ["bat"] = (1, 2) }, "shop");
        Assert.Equal((1, 2), PlayerPrefsHelper.LoadDictionary2Int("shop")["bat"]);
        // A comma and a line break inside the entries would split them if the list were simply
        // joined with separators.
        PlayerPrefsHelper.SaveStringList(["a,b", "c\nd"], "list");
        Assert.Equal(["a,b", "c\nd"], PlayerPrefsHelper.LoadStringList("list"));
        Assert.Empty(PlayerPrefsHelper.LoadDictionary("nothing"));
        Preferences.Set("shop", "{\"items\":[");
        Assert.Empty(PlayerPrefsHelper.LoadDictionary2Int("shop"));
        // This is valid JSON, but an array that holds a null is refused as a whole.
        Preferences.Set("list", "[null]");
        Assert.Null(PlayerPrefsHelper.Read<string[]>("list"));
    }

    /// <summary>
    /// The compact form moves to the next unit above 512: 513 / 1024 is shown as 0.5KB, while the
    /// spaced form still says 513 B. The largest long is about 2^63 bytes, which is 8192 PB; the
    /// spaced form stops at TB and shows 8388608.
    /// </summary>
    [Theory]
    [InlineData(0, "0.0B", "0 B")]
    [InlineData(512, "512.0B", "512 B")]
    [InlineData(513, "0.5KB", "513 B")]
    [InlineData(1536, "1.5KB", "1.5 KB")]
    [InlineData(long.MaxValue, "8,192.0PB", "8388608 TB")]
    public void Sizes_are_told_briefly(long bytes, string compact, string spaced)
    {
        Assert.Equal(compact, FileSizeFormatter.FormatSize(bytes));
        Assert.Equal(spaced, ExtraUtils.FormatBytes(bytes, withSuffix: true));
    }

    /// <summary>
    /// The pairs 99 and 100, 299 and 300, 4999 and 5000, 49999 and 50000 stand on both sides of a
    /// step. A negative sum gets the lowest heap.
    /// </summary>
    [Theory]
    [InlineData(-5, 1)]
    [InlineData(99, 1)]
    [InlineData(100, 2)]
    [InlineData(299, 3)]
    [InlineData(300, 4)]
    [InlineData(4999, 6)]
    [InlineData(5000, 7)]
    [InlineData(49999, 8)]
    [InlineData(50000, 9)]
    public void More_coins_make_a_higher_heap(int coins, int heap) => Assert.Equal($"CoinIcon_{heap}", ExtraUtils.GetCoinRewardIcon(coins));

    [Fact]
    public void A_full_disk_costs_a_journal_only_the_line_that_did_not_fit()
    {
        var (journal, path) = (new Journal("rows"), Files.InData("rows"));
        journal.Add("first");
        journal.Dispose();
        var whole = File.ReadAllText(path);
        File.Delete(path);
        // A folder in the file's place makes the write fail, as a full disk would. Dispose comes
        // before each look at the disk, and the journal can be added to again afterwards.
        Directory.CreateDirectory(path);
        journal.Add("did not fit");
        journal.Dispose();
        Directory.Delete(path);
        // The half line has no line break at its end. It must be dropped without taking "third"
        // with it.
        File.WriteAllText(path, whole + "half a li");
        journal.Add("third");
        journal.Dispose();
        Assert.Equal(["first", "third"], new Journal("rows").Read());
    }

    [Fact]
    public void Where_nothing_can_be_kept_the_game_goes_on_and_says_so()
    {
        var home = Path.Combine(ScratchFolder.New(), "home");
        // No folder can be made below a file, by nobody.
        File.WriteAllText(home, "");
        // This game takes the place of the one in the field, so the calls below go to the folder
        // that cannot be made.
        using var closed = new Game(new HeadlessHost { DataFolder = Path.Combine(home, "data") });
        using var complaints = new Complaints();
        Preferences.Set("volume", 3);
        using (var journal = new Journal("rows")) journal.Add("a row");
        Assert.Equal("", UserSession.Instance.Username);
        closed.Advance(1);
        // The disk answers in its own time.
        Preferences.Save();
        // The value is still served although it could not be written, and the failures have been
        // logged.
        Assert.Equal((3, true), (Preferences.GetInt("volume"), complaints.Count >= 3));
    }
}
