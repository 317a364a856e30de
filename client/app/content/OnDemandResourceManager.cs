using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Where the notice of a download stands while this window is in front, from the middle of the canvas.</summary>
public sealed record DownloadingDetailData(UIController.UIWindowName windowName, Vector2 position);

/// <summary>
/// Holds a screen while something comes that it cannot be shown without, and tells how much of it is there. Each window has its own place
/// for the notice, where it covers nothing that matters.
/// </summary>
public sealed class OnDemandResourceManager : Component
{
    private Widget screenBlocker = null!, DownloadObj = null!;
    private Label downloadingText = null!;
    private Bar share = null!;
    private ContentOperation? shown;
    private int awaited;

    public static OnDemandResourceManager Instance => Overlays.Get<OnDemandResourceManager>(Overlays.Loading);

    public List<DownloadingDetailData> downloadingDetailDatas { get; } =
    [
        new(UIController.UIWindowName.LobbyWindow, new(0, -170)),
        new(UIController.UIWindowName.TourWindow, new(0, -420)),
        new(UIController.UIWindowName.MatchMakingWindow, new(0, -150)),
        new(UIController.UIWindowName.VsWindow, new(0, -150)),
        new(UIController.UIWindowName.SquadWindow, new(-480, -380)),
        new(UIController.UIWindowName.PlayerInfoWindow, new(-480, -380)),
        new(UIController.UIWindowName.CustomizationWindow, new(-480, -380)),
        new(UIController.UIWindowName.GameRewardWindow, new(0, -380)),
        new(UIController.UIWindowName.DailyRewardsWindow, new(0, -420)),
        new(UIController.UIWindowName.CustomRoom, new(0, -420)),
    ];

    /// <summary>
    /// Comes back when the content is there, at once where nothing is left to fetch. When it does not come, the player may let it be
    /// tried once more; after that he goes on without it, and the answer is false.
    /// </summary>
    public async Task<bool> Need(params string[] keys)
    {
        var store = Game.Service<ContentStore>();
        if (store.SizeLeft(keys) == 0) return true;
        if (await Fetch(store, keys)) return true;
        var again = new TaskCompletionSource();
        PopupManager.Instance.ShowSingleButtonPopup(Constants.Errors.NetworkOfflinePopup, "Retry", again.SetResult);
        await Task.WhenAny(again.Task, PopupManager.WhenFree());
        return await Fetch(store, keys);
    }

    /// <summary>Blocks touches, and shows how far the work is where the window in front has a place for that.</summary>
    public void ShowDownloadingState(ContentOperation handle)
    {
        if (UIFrame.Instance is not { } frame) return;
        screenBlocker.SetActive(true);
        if (downloadingDetailDatas.Find(place => place.windowName.ToString() == frame.GetCurrentWindow()?.ScreenId) is not { } place) return;
        DownloadObj.Place = Place.Centre(place.position.X, place.position.Y, 460, 150);
        DownloadObj.SetActive(true);
        shown = handle;
    }

    /// <summary>Touches go through again, whatever became of the frame meanwhile.</summary>
    public void HideDownloadingState()
    {
        shown = null;
        DownloadObj.SetActive(false);
        screenBlocker.SetActive(false);
    }

    protected override void OnCreated()
    {
        screenBlocker = new Widget(Object, "blocker") { Place = Place.Fill(), CatchesPointer = true };
        DownloadObj = new Panel(Object) { Name = "download" };
        downloadingText = new Label(DownloadObj, "", Style.Label) { Place = Place.Top(18, 420, 76), Wrap = true };
        share = new Bar(DownloadObj) { Place = Place.Bottom(20, 400, 30) };
        HideDownloadingState();
    }

    protected override void OnUpdate()
    {
        if (shown is not { IsDone: false }) return;
        downloadingText.Text = $"<b>DOWNLOADING</b>\n{shown.Description}";
        share.Value = shown.Fraction;
    }

    private async Task<bool> Fetch(ContentStore store, string[] keys)
    {
        awaited++;
        var download = store.Download(keys);
        ShowDownloadingState(download);
        var isThere = await download.Ended;
        if (--awaited == 0 && !IsDestroyed) HideDownloadingState();
        return isThere;
    }
}
