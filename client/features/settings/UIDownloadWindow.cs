/*
 * Shows the downloadable content by category and lets the player fetch or clear all of it. Opening
 * the window chooses the first category, which builds its rows, and then starts Survey, which
 * measures them over several frames. The rows get ShowWhatIsLeftToDo as a callback, and it sets
 * the buttons and the total at the foot from all categories, not only the one in view. Hiding
 * destroys the rows and gives up the subscription held under Id.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// The heavy content by its kind: what lies on this computer, what is on its way, and how much is still to come.
/// Each can be fetched and cleared by itself.
/// </summary>
public sealed class UIDownloadWindow : APanelController
{
    /// <summary>
    /// The rows, DownloadAll and ReleaseSubscribe must use the same number, or hiding would release
    /// something other than what was subscribed.
    /// </summary>
    private const int Id = (int)UIController.UIPanelName.UIDownloadWindow;
    /// <summary>
    /// Room for the rows: a single item gets all of it, several get four columns and two lines of
    /// cells, each (1300 - 66) / 4 = 308.5 by (738 - 22) / 2 = 358.
    /// </summary>
    private const float Wide = 1300, High = 738, Between = 22;

    private readonly List<DownloableItem> generatedItems = [];
    private Label connection = null!;
    private TabStrip tabs = null!;
    private ScrollView scroll = null!;
    private Grid items = null!;
    private Label whole = null!;
    private Button clear = null!, get = null!;
    private DownloadableCategory currentCategory;

    private static DownloadManager Manager => DownloadManager.Instance;

    protected override void Build()
    {
        BePopup();
        new Veil(Root);
        var window = new PopupFrame(Root, "", 1400, 956, CloseDownloadPanel) { Place = Place.Centre(0, -42, 1400, 956) };
        tabs = new TabStrip(window, index => CategorySelect(Manager.categoryDatas[index].downloadableCategory),
            [.. Manager.categoryDatas.Select(static each => each.downloadableCategory.ToString().ToUpperInvariant())])
        { Place = Place.TopLeft(48, -80), TabWidth = 322 };
        scroll = new ScrollView(window, name: "rows") { Place = Place.Fill(48, 48, 48, 140) };
        tabs.Pages = [scroll];
        items = new Grid(scroll, name: "items") { Gap = new(Between), LastRow = Lean.Middle };
        connection = new Label(window, "", Style.Note, Colour.Quiet) { Place = Place.BottomLeft(52, 56) };
        var all = new Row(window) { Place = Place.BottomRight(48, 32), Gap = 18 };
        whole = new Label(all, "", Style.Label) { Size = new(0, 84) };
        clear = new Button(all, "CLEAR ALL", DeleteAll, Role.Plain) { Size = new(260, 84), Style = Style.Label };
        get = new Button(all, "GET ALL", DownloadAll, Role.Primary) { Size = new(260, 84), Style = Style.Label };
    }

    protected override void AddListeners() => InternetChecker.RegisterEvent(OnNetworkStateChange);
    protected override void RemoveListeners() => InternetChecker.UnRegisterEvent(OnNetworkStateChange);

    protected override void OnPropertiesSet()
    {
        // Called by hand once, so that the line has its text before any change is reported.
        OnNetworkStateChange(InternetChecker.connected);
        tabs.Chosen = 0;
        clear.SetActive(Game.Service<ContentStore>().HasFetchedAny);
        // Has to come before Survey, which takes its rows from the list that this fills.
        CategorySelect(Manager.categoryDatas[0].downloadableCategory);
        _ = Survey();
    }

    /// <summary>What goes on is told by a toast from now on.</summary>
    protected override void WhileHiding()
    {
        // Destroying the rows also ends a Survey that is still measuring them.
        ResetContent();
        Manager.ReleaseSubscribe(DownloadableCategory.Total, Id);
    }

    /// <summary>
    /// The sign tells of the line to the backend, the words of the machine's own way to the net: whoever pays for what he fetches wants to know it.
    /// </summary>
    private void OnNetworkStateChange(bool isConnected) => connection.Text = (isConnected ? "{globe} " : "{warning} ") + Device.Instance.NetworkWay switch
    {
        NetworkWay.Carrier => "connected to data plan", NetworkWay.Local when Device.Instance.IsWireless => "connected to wifi",
        NetworkWay.Local => "connected by cable", _ => "not connected",
    };

    private void CategorySelect(DownloadableCategory category)
    {
        if (category == currentCategory) return;
        currentCategory = category;
        RefreshContent();
    }

    private void RefreshContent()
    {
        Clear();
        scroll.Offset = 0;
        // The old rows are gone by now, so an unknown category leaves an empty page.
        if (Manager.categoryDatas.Find(each => each.downloadableCategory == currentCategory) is not { } shown) return;
        // One alone has the whole page.
        (items.Columns, items.Cell) = shown.downloadableItemsDatas.Count == 1 ? (1, new Vector2(Wide, High))
            : (4, new Vector2((Wide - 3 * Between) / 4, (High - Between) / 2));
        foreach (var item in shown.downloadableItemsDatas) generatedItems.Add(new DownloableItem(items, currentCategory, item, Id, ShowWhatIsLeftToDo));
    }

    private void ShowWhatIsLeftToDo()
    {
        // Only an item not yet fetched calls for GET ALL; one on its way does not, but it does
        // hold back the total.
        var (isLacking, isComing) = (IsAny(DownloadState.Download), IsAny(DownloadState.Downloading));
        get.SetActive(isLacking);
        // To look for files takes longer: that was done when the window came.
        clear.SetActive(clear.ActiveSelf || isComing);
        var size = Game.Service<ContentStore>()
            .SizeOf(Manager.categoryDatas.SelectMany(static each => each.downloadableItemsDatas).Select(static item => item.bundleURL));
        // The total appears only when nothing is missing or under way and the store reports some
        // bytes.
        whole.SetActive(!isLacking && !isComing && size > 0);
        whole.Text = $"{{check}} ALL {ExtraUtils.FormatBytes(size, true)} ON THIS COMPUTER";

        static bool IsAny(DownloadState state) => Manager.categoryDatas.Exists(each => each.downloadableItemsDatas.Exists(item => item.downloadState == state));
    }

    private void ResetContent()
    {
        // CategorySelect ignores the category it already has, so without this the same tab would
        // stay empty at the next opening.
        currentCategory = DownloadableCategory.None;
        Clear();
    }

    private void Clear()
    {
        generatedItems.Clear();
        while (items.Children.Count > 0) items.Children[^1].Destroy();
    }

    /// <summary>Measuring reads the files, so the rows learn it one after the other.</summary>
    private async Task Survey()
    {
        // A copy, because choosing another tab during a wait changes the list, and a foreach over
        // the list itself would then throw.
        foreach (var row in generatedItems.ToArray())
        {
            await Delay.Frames(1);
            // Rows are destroyed together, so one that is gone means the page was changed or
            // closed and the others of this copy are gone too.
            if (row.IsDestroyed) return;
            row.Measure();
        }
        await Manager.Init();
        // Goes by the list as it is after the wait, not by the copy above.
        generatedItems.ForEach(static row => row.Show());
    }

    private void DownloadAll()
    {
        foreach (var category in Manager.categoryDatas)
            foreach (var item in category.downloadableItemsDatas)
                if (item.downloadState != DownloadState.Downloaded) Manager.DowloadBundle(category.downloadableCategory, item.bundleURL, null, null, Id);
        // Builds the rows anew, so that those in view start from the state their items have now.
        RefreshContent();
    }

    private void DeleteAll()
    {
        Game.Service<ContentStore>().CleanCache();
        // Hidden by hand, since ShowWhatIsLeftToDo leaves a visible button visible. Survey then
        // measures the rows against the emptied store.
        clear.SetActive(false);
        _ = Survey();
    }

    /// <summary>Back to where one came from.</summary>
    private void CloseDownloadPanel()
    {
        UIFrame.Instance!.HidePanel(ScreenId);
        // If the settings were left through LeaveForAWhile, they open at the same tab and offset.
        UIFrame.Instance.ShowPanel(nameof(SettingWindowV2));
    }
}
