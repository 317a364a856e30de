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
}
