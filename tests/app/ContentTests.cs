using Quorvale.Engine;

namespace Quorvale.Tests;

public sealed class ContentTests : IDisposable
{
    private readonly Game game = HeadlessHost.Start();

    public ContentTests() => game.Provide<ContentStore>(new SlowStore());
    public void Dispose() => game.Dispose();

    /// <summary>A second for everything; what is called "lost" does not come, "broken" fails.</summary>
    private sealed class SlowStore : ContentStore
    {
        public override bool IsThere(string key) => key == "here";

        public override async Task<bool> Download(IReadOnlyList<string> keys, Action<long, long> progress)
        {
            await Delay.Seconds(0.5);
            progress(512 * 1024, 1024 * 1024);
            await Delay.Seconds(0.5);
            return keys[0] == "broken" ? throw new IOException("cut") : keys[0] != "lost";
        }
    }

    [Theory]
    [InlineData("far", true)]
    [InlineData("lost", false)]
    [InlineData("broken", false)]
    public void A_screen_waits_for_its_content_and_is_free_again(string key, bool comes)
    {
        var clicks = 0;
        _ = new Button(new Canvas("test"), "PLAY", () => clicks++) { Place = Place.Fill() };
        var need = OnDemandResourceManager.Instance.Need(key);
        game.Advance(0.7);
        Assert.True(game.Sees("DOWNLOADING 512/1 MB"));
        Assert.ThrowsAny<Exception>(() => game.Press("PLAY"));
        game.Advance(0.5);
        game.Press("PLAY");
        Assert.Equal((comes, 1), (need.Result, clicks));
        Assert.True(OnDemandResourceManager.Instance.Need("here").IsCompletedSuccessfully);
    }

    [Theory]
    [InlineData("far", false, null)]
    [InlineData("far", true, "Sydney is Downloaded.")]
    [InlineData("lost", true, "Sydney download Failed.")]
    public void Whoever_still_listens_is_told(string key, bool closes, string? toast)
    {
        var heard = new List<bool>();
        _ = DownloadManager.Instance.DowloadBundle(key, "Sydney", "TourWindow", heard.Add);
        game.Advance(0.7);
        if (closes) DownloadManager.Instance.ReleaseSubscribe("TourWindow");
        game.Advance(0.7);
        Assert.Equal(closes ? 0 : 1, heard.Count);
        Assert.Equal(toast is not null, game.Sees(toast ?? "Sydney is Downloaded."));
    }

    /// <summary>Has a new catalog at every start. Remembers what was asked of it, and fails where the test says so.</summary>
    private sealed class ChangingStore : ContentStore
    {
        public List<string> Asked { get; } = [];
        public string Fails { get; set; } = "";

        public override bool IsThere(string key) => key == "old";
        public override Task<IReadOnlyList<string>> FindUpdates() => Answer<IReadOnlyList<string>>("find", ["catalog"]);
        public override Task<IReadOnlyList<string>> UpdateCatalogs(IReadOnlyList<string> catalogs, Action<long, long> progress) => Answer<IReadOnlyList<string>>("update", ["old", "new"]);
        public override Task<bool> Download(IReadOnlyList<string> keys, Action<long, long> progress) => Answer(string.Join(' ', keys), true);

        private async Task<T> Answer<T>(string asked, T answer)
        {
            Asked.Add(asked);
            await Delay.Seconds(0.1);
            return asked == Fails ? throw new IOException("cut") : answer;
        }
    }

    [Theory]
    [InlineData(false, "", "find, update, Tour_0_High")]
    [InlineData(true, "", "find, update, new, Tour_0_High")]
    [InlineData(true, "find", "find, Tour_0_High")]
    [InlineData(true, "update", "find, update, Tour_0_High")]
    [InlineData(true, "new", "find, update, new, Tour_0_High")]
    [InlineData(true, "Tour_0_High", "find, update, new, Tour_0_High, Tour_0_High")]
    public void The_start_takes_in_what_is_new_and_only_missing_tours_hold_it_up(bool playedBefore, string fails, string asked)
    {
        var store = new ChangingStore { Fails = fails };
        game.Provide<ContentStore>(store);
        if (playedBefore) Preferences.Set(Constants.PlayerPrefNames.AddressableCheck, 1);
        ScreenController.Instance.InitUIFrame(UIController.UIFor.eLoadingState);
        var start = DownloadManager.Instance.CheckForUpdate();
        game.Advance(0.05);
        Assert.True(game.Sees("CHECKING FOR RESOURCE UPDATE"));
        Assert.True(game.AdvanceUntil(() => start.IsCompleted, 5));
        if (fails == "Tour_0_High")
        {
            Assert.NotEqual(Constants.Scenes.SampleScene, game.ActiveScene.Name);
            store.Fails = "";
            game.Advance(0.5);
            game.Press("RETRY");
            game.Advance(0.5);
        }
        Assert.Equal(Constants.Scenes.SampleScene, game.ActiveScene.Name);
        Assert.Equal(asked, string.Join(", ", store.Asked));
        Assert.True(Preferences.Has(Constants.PlayerPrefNames.AddressableCheck));
    }
}
