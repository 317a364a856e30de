/*
 * Runs the friends' screen: four tabs share one scrolling list, and each tab is a handler that
 * fills it and says what to show when it is empty. A press on a tab or category goes through
 * SelectTab and SelectCategory to Init, which fills the rows first and then decides what else is
 * seen: categories, the empty page, the first friends, the gift button or the offer below a single
 * line. SwitchViews is the lighter path for running clocks and keeps the rows. FindSome is the
 * common way onward from places where nobody is left to show.
 */
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The tabs of the friends' screen and the list below them.</summary>
public sealed class FriendSystemManager : Widget
{
    private const float Gap = 16, BelowAll = 130;

    private readonly FriendsHandler friendsHandler = new();
    private readonly FriendRequests requests = new();
    private readonly GiftsHandler giftsHandler;
    /// <summary>
    /// In the order of the tab titles; tabs.Chosen is an index into this and into categories, so
    /// the three must change together.
    /// </summary>
    private readonly FriendTab[] handlers;
    private readonly TabStrip tabs;
    private readonly Row[] categories;
    private readonly ScrollView scroll;
    private readonly FriendRows rows;
    private readonly EmptyTab empty;
    private readonly FirstFriends firstFriends;
    private readonly RoomForMore roomForMore;
    private readonly Button acceptReturnGift;
    private FaceGame? pastime;
    /// <summary>
    /// Null until the first Init, so that friends who were there from the start don't count as
    /// newly found.
    /// </summary>
    private int? friendsSeen;

    public FriendSystemManager(SceneObject parent, HouseWay houseWay) : base(parent, "friends and gifts")
    {
        giftsHandler = new GiftsHandler(SelectCategory);
        handlers = [friendsHandler, giftsHandler, new MatchLogHandler(FindSome), requests];
        var list = new Panel(this) { Place = Place.Fill(0, 80, 0, 0) };
        tabs = new TabStrip(this, SelectTab, "FRIENDS", "GIFTS", "MATCH LOGS", "REQUESTS") { Place = Place.TopLeft(40), TabWidth = 262 };
        scroll = new ScrollView(list);
        rows = new FriendRows(scroll) { Gap = Gap, Padding = new(Gap) };
        empty = new EmptyTab(list);
        firstFriends = new FirstFriends(list, houseWay, FindSome);
        roomForMore = new RoomForMore(list);
        tabs.Pages = [scroll, empty, firstFriends, roomForMore];
        categories = [.. handlers.Select(tab => KeysOf(tab, list))];
        // The button is read from the field at the click, since it isn't assigned yet while its
        // own constructor runs.
        acceptReturnGift = new Button(list, "", () => _ = Friendship.TakeAllAndReturn(acceptReturnGift!), Role.Gain)
        {
            Place = Place.Bottom(30, 720, 104), Name = "take all",
        };
    }

    public bool IsFilled => rows.Children.Count > 0;

    private static FriendsData friendsData => DataContainer.Instance.friendsData;
    private FriendTab Open => handlers[tabs.Chosen];
    private float ListTop => Open.Categories.Length > 0 ? 112 : 20;

    /// <summary>
    /// Makes one key for each category the tab has now. ShowCategories looks them up by index
    /// later, so a tab must not gain categories afterwards.
    /// </summary>
    private Row KeysOf(FriendTab tab, SceneObject list)
    {
        var row = new Row(list) { Place = Place.TopLeft(30, 26), Gap = 16 };
        for (var i = 0; i < tab.Categories.Length; i++)
        {
            var category = i;
            new Button(row, "", () => SelectCategory(category), Role.Plain) { Size = new(330, 76), Style = Style.Label };
        }
        return row;
    }

    /// <summary>Whoever comes in meets his friends first, whatever he looked at the last time.</summary>
    public void ComeIn()
    {
        tabs.Chosen = 0;
        SelectTab(0);
    }

    /// <summary>Shows what is true now.</summary>
    public void Init()
    {
        var isFound = friendsData.friends.Count > friendsSeen;
        // Noted before anything below can bring control back into Init; otherwise the same friend
        // would be found twice.
        friendsSeen = friendsData.friends.Count;
        // He looked for somebody to play with, and here he is.
        if (isFound && !FriendTab.Suggested.Any()) friendsHandler.currentCategory = FriendsHandler.OnlineOnes;
        // The last request has been answered and made a friend, so he is taken to the friends.
        // This relies on the tab strip calling SelectTab when Chosen changes, which runs Init
        // again for the new tab.
        if (isFound && Open == requests && requests.News == 0)
        {
            tabs.Chosen = Array.IndexOf(handlers, friendsHandler);
            return;
        }
        // Has to come first: IsFilled, IsAlone and the single line are all judged by the rows it
        // leaves.
        Open.Fill(rows);
        for (var i = 0; i < handlers.Length; i++)
        {
            tabs.SetNews(i, handlers[i].News > 0 ? $"{handlers[i].News}" : "");
            // Nobody chooses between lists in which nobody stands.
            categories[i].SetActive(handlers[i] == Open && !(Open == friendsHandler && friendsData.friends.Count == 0 && !FriendTab.Suggested.Any()));
        }
        ShowCategories(categories[tabs.Chosen]);
        empty.SetActive(!IsFilled && !IsAlone);
        // A tab's own way goes first. Otherwise the words must match what FindSome will do, so
        // both ask WayToFriends.
        if (empty.ActiveSelf)
            empty.Show(Open, tabs.Chosen, Open.Way ?? (WayToFriends switch { FriendsHandler.SuggestedOnes => "FIND SOME",
                FriendsHandler.OnlineOnes => "TO MY FRIENDS", _ => "SEND A LINK" }, FindSome));
        ShowWays();
        acceptReturnGift.Text = giftsHandler.AcceptReturnGiftContent;
        acceptReturnGift.SetActive(Open == giftsHandler && giftsHandler.IsAcceptAndReturnAction);
        // Room to scroll the last row clear of the gift button: 130 and the 20 below the scroll
        // view make 150, while the button ends at 30 + 104 = 134.
        rows.Padding = rows.Padding with { Bottom = acceptReturnGift.ActiveSelf ? BelowAll : Gap };
        ShowRoomForMore();
    }

    /// <summary>A single line leaves most of the sheet free.</summary>
    private void ShowRoomForMore()
    {
        var below = acceptReturnGift.ActiveSelf ? BelowAll + 20 : 34;
        // A lone match gets no offer, and the check for a card also rules out an empty list, which
        // would pass as one line.
        roomForMore.SetActive(rows.Children.Any(static each => each is FriendDetail) && rows.IsOneLine);
        if (!roomForMore.ActiveSelf) return;
        // Starts one gap below the first line of cards: with categories shown that is 112 + 32 +
        // 198 = 342 from the top.
        roomForMore.Place = Place.Fill(16 + Gap, ListTop + 2 * Gap + FriendDetail.High, 16 + Gap, below);
        roomForMore.Show(friendsData.friends.Select(static each => each.User), requests.News > 0 && Open != requests
            ? (requests.News == 1 ? "SOMEBODY WANTS TO JOIN YOU" : $"{requests.News} WANT TO JOIN YOU", "Say yes, and you can challenge each other.",
                "LOOK", ShowRequests)
            : WayToFriends == FriendsHandler.SuggestedOnes ? ("MORE PLAYERS ARE HERE", "Ask them to be your friend.", "MEET THEM", FindSome)
            : ("BRING A FRIEND, SPIN THE WHEEL", "When they join, you both get a spin.", "SEND A LINK", static () => _ = Friendship.InviteFriend()));
    }

    /// <summary>The player looks for his friends, and has none.</summary>
    private bool IsAlone => Open == friendsHandler && friendsData.friends.Count == 0 && !IsFilled;

    private void ShowWays()
    {
        firstFriends.SetActive(IsAlone);
        // With requests waiting, its players' button says LOOK, and FindSome then opens the
        // requests.
        if (IsAlone) firstFriends.Show(friendsHandler.WhenEmpty.Text, FriendTab.Suggested.Count(), requests.News, categories[0].ActiveSelf ? 96 : 0);
    }

    /// <summary>Clocks run while one looks.</summary>
    public void SwitchViews()
    {
        ShowWays();
        foreach (var child in rows.Children)
            if (child is FriendDetail friend) friend.SwitchView();
            else (child as MatchDetail)?.SwitchView();
    }

    public void ResetLayout()
    {
        pastime.OrNull()?.Destroy();
        pastime = null;
    }

    private void ShowCategories(Row keys)
    {
        var names = Open.Categories;
        scroll.Place = Place.Fill(16, ListTop, 16, 20);
        for (var i = 0; i < names.Length; i++)
        {
            var key = (Button)keys.Children[i];
            (key.Text, key.Role) = (names[i], Open.currentCategory == i ? Role.Secondary : Role.Plain);
        }
    }

    /// <summary>
    /// Works on the tab the strip holds as chosen, so Chosen has to be set before. Each tab
    /// remembers its category and comes back to it.
    /// </summary>
    private void SelectTab(int tab)
    {
        Open.Init();
        SelectCategory(Open.currentCategory);
    }

    /// <summary>
    /// Back to the top, because the old offset belongs to another list.
    /// </summary>
    private void SelectCategory(int category)
    {
        Open.currentCategory = category;
        scroll.Offset = 0;
        Init();
    }

    /// <summary>Where somebody goes on from an empty sheet: to those he knows, to those he may like to know, or to those who don't play yet.</summary>
    private int? WayToFriends => friendsData.friends.Count > 0 && Open != friendsHandler ? FriendsHandler.OnlineOnes
        : FriendTab.Suggested.Any() && (Open, Open.currentCategory) != (friendsHandler, FriendsHandler.SuggestedOnes) ? FriendsHandler.SuggestedOnes
        : null;

    private void FindSome()
    {
        if (IsAlone && requests.News > 0)
        {
            ShowRequests();
            return;
        }
        // Null means there are neither friends to go to nor suggestions he isn't looking at
        // already, so a link is all that is left.
        if (WayToFriends is not { } way)
        {
            _ = Friendship.InviteFriend();
            return;
        }
        // The tab goes first: opening it brings back its last category, which the next line then
        // replaces with the one wanted.
        tabs.Chosen = Array.IndexOf(handlers, friendsHandler);
        SelectCategory(way);
    }

    private void ShowRequests() => tabs.Chosen = Array.IndexOf(handlers, requests);

    /// <summary>Whoever is alone here has something to do, too.</summary>
    public void PassTime() => pastime = new FaceGame(Parent!, ResetLayout);
}
