/*
 * Runs the game with a store that brings no content along, so that tours, legends and sounds have
 * to come over the simulated network. Begin sets up a player, notes each content request in asked
 * and lets requests that match cut fail with 503. Most tests then press buttons and move the
 * network's time until a label or button appears. One test works without a player: it builds its
 * own catalog from the files in shelf and drives the store directly.
 */
using Api;
using Quorvale.Backend;
using Quorvale.Backend.Tables;
using Quorvale.Engine;
using Quorvale.Tests.Network;

namespace Quorvale.Tests;

/// <summary>Games that came without the heavy content, and fetch it from the backend.</summary>
public sealed class ContentTests : IDisposable
{
    private const string Content = ContentCatalog.Root;

    private readonly List<string> asked = [];
    private readonly DirectoryInfo shelf = new DirectoryInfo(ScratchFolder.New("content"));
    /// <summary>
    /// The part of an address whose requests fail. The first value occurs in no address, so nothing
    /// is cut until a test sets it.
    /// </summary>
    private string cut = "(nothing)";
    private Newcomer? player;

    /// <summary>As if nothing had been brought along.</summary>
    private sealed class BareStore : ContentStore
    {
        /// <summary>
        /// Points to a folder that isn't there, so the store finds nothing of its own and has to
        /// fetch.
        /// </summary>
        protected override string OwnFolder => "nowhere";
    }

    public void Dispose()
    {
        player?.Dispose();
        shelf.Delete(recursive: true);
    }

    private Newcomer Begin(string folder)
    {
        player = new Newcomer(new SimulatedNetwork(contentFolder: folder));
        // Returning null lets the request go on to the simulated backend. Content requests are
        // noted before the cut is checked, so failed ones are in the list too.
        player.Network.Instead = call =>
        {
            if (!call.Address.Contains(Content)) return null;
            asked.Add(call.Address[(call.Address.IndexOf(Content, StringComparison.Ordinal) + Content.Length)..]);
            return call.Address.Contains(cut) ? new HttpAnswer(503, "") : null;
        };
        BeBare();
        return player;
    }

    /// <summary>
    /// Enter makes the player's game the current one, which Provide and the static lookups depend
    /// on. A restart brings a new game with the usual store, so this has to be called again after
    /// it.
    /// </summary>
    private void BeBare()
    {
        player!.Game.Enter();
        player.Game.Provide<ContentStore>(new BareStore());
    }

    private bool Reads(string beginning)
    {
        player!.Game.Enter();
        return Game.All<Label>().Any(label => label.Caption.StartsWith(beginning, StringComparison.Ordinal));
    }

    /// <summary>
    /// Leaves out requests without a folder in their path, such as the one for the version file, so
    /// that the counts speak of content alone.
    /// </summary>
    private string[] Files() => [.. asked.Where(static file => file.Contains('/'))];

    [Fact]
    public void Without_its_tours_nobody_gets_in_and_nothing_is_fetched_twice()
    {
        var newcomer = Begin(AssetFolder.Root);
        cut = "arena";
        newcomer.Press("CONTINUE");
        newcomer.Press("START PLAYING");
        newcomer.Press("CRICKET FAN");
        newcomer.Press("CONFIRM");
        Assert.True(newcomer.Network.AdvanceUntil(() => Reads("DOWNLOADING RESOURCES 2."), 60), "Nobody tells how much is there.");
        newcomer.See("RETRY");
        cut = "(nothing)";
        newcomer.Press("RETRY");
        Assert.True(newcomer.Network.AdvanceUntil(() => Reads("DOWNLOADING\n"), 60), "Nobody tells that the squad is on its way.");
        newcomer.See("PLAY");
        Assert.True(newcomer.Network.AdvanceUntil(() => Files().Count(static file => file.EndsWith("_far.glb")) == 7, 30), "The squad does not come.");
        Assert.Equal(["Tour_0_High"], DownloadManager.Instance.InitialKeys());
        Assert.Single(Files(), static file => file.Contains("stadium.glb"));
        // Exactly one request is repeated: the file that failed with 503 and was asked for again
        // after RETRY. What had come before the failure is kept.
        Assert.Equal(Files().Distinct().Count() + 1, Files().Length);

        // Lets the remaining downloads end, so that no late request falls into the list after it
        // is cleared.
        newcomer.Network.Advance(5);
        asked.Clear();
        newcomer.Restart();
        BeBare();
        newcomer.See("PLAY");
        // After a restart the version is looked up and no file is fetched, so the content has
        // outlived the first game.
        Assert.Equal([ContentCatalog.VersionFile], asked);
    }

    private void Put(string file, string content)
    {
        var path = Path.Combine(shelf.FullName, file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        File.WriteAllText(path, content);
    }

    [Fact]
    public void What_has_changed_comes_at_the_next_start()
    {
        Put("sounds/crowd.ogg", "old");
        Put("sounds/bat.ogg", "same");
        var server = new ContentShelf(shelf.FullName, new TourBook());
        using var game = HeadlessHost.Start();
        // The store reaches the server through a function, so giving the variable a new shelf is
        // enough to publish a new catalog.
        game.Provide<NetworkDevice>(new Shelf(() => server));
        ScreenController.Instance.InitUIFrame(UIController.UIFor.eLoadingState);
        var store = new BareStore();
        var changed = new List<string>();
        Take();
        Assert.Contains("Audio_High", changed);
        // Sizes are the lengths of the texts: "old" and "same" make 3 + 4 = 7 bytes.
        Assert.Equal(7, store.SizeLeft("Audio_High"));
        Assert.True(Run(store.Download("Audio_High")));
        Assert.Equal(0, store.SizeLeft("Audio_High"));

        Put("sounds/crowd.ogg", "newer");
        Put("pictures/gear/bat.webp", "picture");
        server = new ContentShelf(shelf.FullName, new TourBook());
        Take();
        Assert.Equal(8, changed.Count);
        // Just the changed sound is missing, "newer" with 5 bytes; "same" is still held. The 7 are
        // the bytes of "picture".
        Assert.Equal((5L, 7L), (store.SizeLeft("Audio_High"), store.SizeLeft("Inventory_Low")));

        // What arrives otherwise than the catalog says is thrown away.
        Put("sounds/crowd.ogg", "wrong");
        // "wrong" is as long as "newer", 5 bytes, and the catalog hasn't been renewed. The
        // download can thus be refused only for its content, not for its size.
        Assert.False(Run(store.Download("Audio_High")));
        Assert.Equal(5, store.SizeLeft("Audio_High"));
        store.CleanCache();
        // With the cache gone both sounds are missing again: 5 + 4 = 9.
        Assert.Equal(9, store.SizeLeft("Audio_High"));

        // Expects one catalog to be out of date before the update and none after it, and leaves
        // the keys touched by this update in changed.
        void Take()
        {
            changed.Clear();
            Assert.Single(store.FindUpdates().Result!);
            Assert.True(Run(store.UpdateCatalogs(changed)));
            Assert.Empty(store.FindUpdates().Result!);
        }

        // Succeeds only if the operation ends within five seconds of game time and reports
        // success.
        bool Run(ContentOperation operation) => game.AdvanceUntil(() => operation.IsDone, 5) && operation.Succeeded;
    }

    /// <summary>The backend's content without a backend.</summary>
    private sealed class Shelf(Func<ContentShelf> now) : NetworkDevice, IHttpAdapter
    {
        public override IHttpAdapter Http => this;
        public Task<HttpAnswer> SendAsync(HttpCall call) => throw new NotSupportedException();
        /// <summary>
        /// Asks for the present shelf at each call. The task is already complete, so the store
        /// needn't wait for a network.
        /// </summary>
        public Task<Stream> OpenAsync(string address) => Task.FromResult<Stream>(new MemoryStream(now().Open(address)!));
    }

    [Theory]
    [InlineData(false, "Tour 3 is Downloaded.")]
    [InlineData(true, "Tour 3 download Failed.")]
    public void A_closed_screen_leaves_the_news_to_a_toast(bool fails, string toast)
    {
        var newcomer = Begin(AssetFolder.Root);
        newcomer.ComeIntoLobby();
        newcomer.Network.Advance(10);
        newcomer.Game.Enter();
        var (heard, manager) = (0, DownloadManager.Instance);
        // Addresses of this tour contain "USA", so its download fails. Keys count from 0 and
        // toasts from 1: "Tour_2_High" is told as "Tour 3".
        cut = fails ? "USA" : "(nothing)";
        foreach (var isLeft in new[] { false, true })
        {
            // Cleared in each round, or the second one would have nothing left to fetch.
            Game.Service<ContentStore>().Clear("Tour_2_High");
            manager.DowloadBundle(DownloadableCategory.Tours, "Tour_2_High", _ => heard++, null, 9);
            newcomer.Network.Advance(0.1);
            // In the first round subscriber 9 stays, hears the end and no toast comes. In the
            // second he leaves while the download runs, so the toast comes in his place and heard
            // stays at 1.
            if (isLeft) manager.ReleaseSubscribe(DownloadableCategory.Tours, 9);
            Assert.Equal(isLeft, newcomer.Network.AdvanceUntil(() => newcomer.Sees(toast), 8));
        }
        Assert.Equal(1, heard);
    }

    [Fact]
    public void What_is_cleared_while_it_comes_is_not_said_to_be_there()
    {
        var newcomer = Begin(AssetFolder.Root);
        newcomer.ComeIntoLobby();
        newcomer.Network.Advance(10);
        newcomer.Game.Enter();
        var (store, manager, isOver) = (Game.Service<ContentStore>(), DownloadManager.Instance, false);
        store.Clear("Tour_2_High");
        manager.DowloadBundle(DownloadableCategory.Tours, "Tour_2_High", _ => isOver = true, null, 9);
        Assert.True(newcomer.Network.AdvanceUntil(() => store.HasFetched("Tour_2_High"), 5), "Nothing comes.");
        // Waits until part of the tour has arrived and then clears it under the running download.
        // The callback must still come, but the state has to go back to Download, since what was
        // cleared is missing.
        store.Clear("Tour_2_High");
        Assert.True(newcomer.Network.AdvanceUntil(() => isOver, 8), "It never ends.");
        Assert.Equal(DownloadState.Download, manager.OfTour(2).downloadState);
    }

    [Fact]
    public void A_tour_is_fetched_from_its_card()
    {
        var newcomer = Begin(AssetFolder.Root);
        newcomer.ComeIntoLobby();
        newcomer.Network.Advance(10);
        newcomer.Game.Enter();
        Game.Service<ContentStore>().Clear("Tour_0_High");
        newcomer.Press("PLAY");
        newcomer.See("download tour");
        asked.Clear();
        // Slows the answers down, so that there is time to see the progress and to turn to another
        // tour.
        newcomer.Network.Delay = 0.5;
        newcomer.Press("download tour");
        Assert.True(newcomer.Network.AdvanceUntil(() => Reads("1."), 5), "Nobody tells how much is there.");
        // Nobody plays there before all of it has come, and who looks at another tour meanwhile doesn't begin anew.
        Assert.False(newcomer.Sees("play tour") || newcomer.Sees("download tour"));
        // Right and then left comes back to the same card while the download goes on. The list
        // without repeats shows that nothing was asked for twice.
        foreach (var key in new[] { Key.Right, Key.Left })
        {
            newcomer.Game.Press(key);
            newcomer.Network.Advance(0.5);
        }
        newcomer.See("play tour");
        Assert.Equal(asked.Distinct(), asked);
    }

    [Fact]
    public void A_room_fetches_its_ground_first_if_the_player_likes()
    {
        var newcomer = Begin(AssetFolder.Root);
        newcomer.ComeIntoLobby();
        // First come the legends and all that they can wear.
        newcomer.Network.Advance(10);
        newcomer.Press("ROOM");
        newcomer.Press("next ground");
        // Refusing must lead back to where the room can be created, as the second round presses
        // the same button again. Only after "YES" does the code for the friend appear.
        foreach (var answer in new[] { "no", "YES" })
        {
            newcomer.Press("CREATE ROOM");
            Assert.True(newcomer.Network.AdvanceUntil(() => Reads("THE DOWNLOAD SIZE IS "), 5), "Nobody asks.");
            newcomer.Press(answer);
        }
        newcomer.See("TELL YOUR FRIEND THIS CODE");
    }

    [Fact]
    public void Each_kind_of_content_can_be_fetched_and_cleared_by_itself()
    {
        var newcomer = Begin(AssetFolder.Root);
        newcomer.ComeIntoLobby();
        newcomer.Network.Advance(10);
        newcomer.Press("menu");
        newcomer.Press("SHOW");
        newcomer.Press("AUDIO");
        // Two rounds show that clearing really makes the content fetchable again, not just once.
        foreach (var _ in new[] { 1, 2 })
        {
            newcomer.Press("get Music and sounds");
            newcomer.Press("clear Music and sounds");
        }
        newcomer.See("get Music and sounds");
    }
}
