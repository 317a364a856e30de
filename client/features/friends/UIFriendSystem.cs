/*
 * Runs the friends window: the profile on the left, the lists on the right, and the events that
 * keep both up to date. On showing, it fills them with what friendsData already holds, then
 * Refresh asks for the news. Changes come back through the listeners into Fill, while OnUpdate
 * only moves the clocks on. A failed fetch, lost lists or a lost connection end in Leave, which
 * says why and closes the window.
 */
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Friends, who would like to be one, the gifts between them, and how they played each other.</summary>
public sealed class UIFriendSystem : AWindowController
{
    private FriendSystemProfile friendSystemProfile = null!;
    private FriendSystemManager friendSystemManager = null!;
    private double nextLook;
    private bool isOpening;

    private static FriendsData friendsData => DataContainer.Instance.friendsData;

    protected override void Build()
    {
        new Room(Root);
        var side = Theme.Current.Canvas.Side;
        var houseWay = new HouseWay(Root);
        // Made before the profile, which takes its PassTime. Both share one HouseWay.
        friendSystemManager = new FriendSystemManager(Root, houseWay) { Place = Place.Fill(side + 640, 150, side, 60) };
        friendSystemProfile = new FriendSystemProfile(Root, houseWay, friendSystemManager.PassTime) { Place = Place.AlongLeft(600, side, 150, 60) };
    }

    protected override void AddListeners()
    {
        friendsData.ListsChanged += Fill;
        friendsData.ListsLost += OnListsLost;
        friendsData.friendsOnlineStateChange += FriendOnlineStateChange;
        friendsData.challengeResponded += FriendOnlineStateChange;
    }

    protected override void RemoveListeners()
    {
        friendsData.ListsChanged -= Fill;
        friendsData.ListsLost -= OnListsLost;
        friendsData.friendsOnlineStateChange -= FriendOnlineStateChange;
        friendsData.challengeResponded -= FriendOnlineStateChange;
        // This one is registered at each showing and not in AddListeners, so it is taken off both
        // here and on hiding.
        InternetChecker.UnRegisterEvent(OnInternetStatusChange);
    }

    protected override void WhileHiding()
    {
        friendSystemManager.ResetLayout();
        InternetChecker.UnRegisterEvent(OnInternetStatusChange);
    }

    protected override void OnPropertiesSet()
    {
        InternetChecker.RegisterEvent(OnInternetStatusChange);
        HouseFinder.Instance.Listen();
        ShowStrip();
        friendSystemProfile.Init();
        // Coming back from another window skips ComeIn; the filling and the fetching below happen
        // either way.
        if (!ComesBack) friendSystemManager.ComeIn();
        // What the game knows already stands there until the news has come.
        Fill();
        // Not awaited, so the window is usable meanwhile; Refresh deals with failed answers
        // itself.
        _ = Refresh();
    }

    /// <summary>Who the player is stands on his card; the strip only counts his money.</summary>
    /// <param name="from">Where new money flies from.</param>
    public static void ShowStrip(Widget? from = null) => UIFrame.Instance!.ShowPanel(UIController.UIPanelName.HudPanel,
        new HudPanelProperties { mShowBackBtn = true, mShowProfileBtn = false, mShowTrophyBtn = false, mShowAcademyBtn = false, flyPos = from });

    private async Task Refresh()
    {
        // While this is set, OnListsLost keeps quiet. Otherwise a failed fetch could be told
        // twice, once there and once below.
        isOpening = true;
        // True means failure here. The calls run one after another, and the first that fails
        // spares the rest: if GetMatchLogs fails, neither friends nor requests are asked for.
        var failed = await friendsData.GetGiftConfig() || await friendsData.GetGiftData() || await friendsData.GetMatchLogs()
            || await friendsData.GetFriendsList() || await friendsData.GetRequestReceived() || await friendsData.GetRequestSent();
        isOpening = false;
        if (failed)
        {
            // If the player has turned away meanwhile, he is not bothered with a message, and the
            // window isn't closed from here.
            if (!HasTurnedAway) Leave(Trouble.Words());
            return;
        }
        // Set only after all six calls have succeeded, so a failed round doesn't count as fetched.
        // The suggestions come afterwards, and their result doesn't decide whether the window
        // stays.
        friendsData.lastFetchedTime = TimeUtils.GetTime();
        await friendsData.GetSuggestedFriends();
    }

    private void OnListsLost()
    {
        if (IsVisible && !isOpening) Leave(Trouble.Words(otherwise: "Something went wrong"));
    }

    private void OnInternetStatusChange(bool isConnected)
    {
        if (!isConnected) Leave("CHECK INTERNET CONNECTION");
    }

    private static void Leave(string why)
    {
        Trouble.Tell(why);
        UIFrame.Instance!.CloseWindow(UIController.UIWindowName.UIFriendSystem);
    }

    /// <summary>Clocks run while one looks.</summary>
    protected override void OnUpdate()
    {
        if (!IsVisible || Time.RealNow < nextLook) return;
        // Twice a second is enough for clocks. It counts from now and not from the last due time,
        // so a long pause is followed by one update and not by a burst.
        nextLook = Time.RealNow + 0.5;
        friendSystemManager.SwitchViews();
        friendSystemProfile.ShowWays();
    }

    /// <summary>
    /// Serves two events. Whose state has changed doesn't matter, as everything is filled anew.
    /// </summary>
    private void FriendOnlineStateChange(string userId)
    {
        if (IsVisible) Fill();
    }

    private void Fill()
    {
        // Lists that are already filled are left alone while the player is turned away; empty ones
        // are filled even then.
        if (HasTurnedAway && friendSystemManager.IsFilled) return;
        friendSystemProfile.RequestUpdate();
        friendSystemManager.Init();
    }
}
