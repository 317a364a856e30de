using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Friends, who would like to be one, the gifts between them, and how they played each other.</summary>
public sealed partial class UIFriendSystem : AWindowController
{
    private enum Tab { Friends, Gifts, MatchLogs, Requests }

    /// <summary>Parts of a tab; each tab shows the first of its own when it opens.</summary>
    private enum Category { Online, Suggested, Leaderboard, Received, AllFriends }

    /// <summary>So many gifts can be sent a day.</summary>
    private static int MostReturned => Friendship.Gift?.Rules?.DailySendLimit ?? 0;

    private Category category;
    private double nextLook;

    private static FriendsData Data => DataContainer.Instance.friendsData;
    private static ApiService Api => NetworkService.ApiService;

    protected override void AddListeners()
    {
        Data.ListsChanged += Fill;
        Data.friendsOnlineStateChange += FriendOnlineStateChange;
        Data.challengeResponded += FriendOnlineStateChange;
    }

    protected override void RemoveListeners()
    {
        Data.ListsChanged -= Fill;
        Data.friendsOnlineStateChange -= FriendOnlineStateChange;
        Data.challengeResponded -= FriendOnlineStateChange;
        InternetChecker.UnRegisterEvent(OnInternetStatusChange);
    }

    protected override void WhileHiding()
    {
        EndPastime();
        InternetChecker.UnRegisterEvent(OnInternetStatusChange);
    }

    protected override void OnPropertiesSet()
    {
        InternetChecker.RegisterEvent(OnInternetStatusChange);
        HouseFinder.Instance.Listen();
        ShowDoor();
        // Who the player is stands on his card.
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.HudPanel, new HudPanelProperties { mShowBackBtn = true, mShowProfileBtn = false, mShowTrophyBtn = false, mShowAcademyBtn = false });
        ownCard.ShowMe();
        ownId.Text = "#" + UserSession.Instance.PlayerVID.TrimStart('#');
        OnTyping(idInput.Text);
        // What the game knows already stands there until the news has come.
        Fill();
        _ = Refresh();
    }

    private async Task Refresh()
    {
        if (await Data.GetGiftConfig() || await Data.GetGiftData() || await Data.GetMatchLogs() || await Data.GetFriendsList() || await Data.GetRequestReceived() || await Data.GetRequestSent())
        {
            if (HasTurnedAway) return;
            Say(ToastIcon.Error, Trouble.Words());
            Leave();
            return;
        }
        Data.lastFetchedTime = TimeUtils.GetTime();
        await Data.GetSuggestedFriends();
    }

    private void OnInternetStatusChange(bool isConnected)
    {
        if (isConnected) return;
        Say(ToastIcon.Error, "CHECK INTERNET CONNECTION");
        Leave();
    }

    private static void Leave() => UIFrame.Instance!.CloseWindow(UIController.UIWindowName.UIFriendSystem);
    private static void Say(ToastIcon icon, string text) => GenericToastMsg.Instance.ShowToast(icon, text);

    // ---- The lists ----

    /// <summary>Clocks run while one looks.</summary>
    protected override void OnUpdate()
    {
        if (!IsVisible || Time.RealNow < nextLook) return;
        nextLook = Time.RealNow + 0.5;
        foreach (var child in rows.Children) (child as FriendDetail)?.SwitchView();
        ShowDoor();
    }

    private void FriendOnlineStateChange(string userId)
    {
        if (IsVisible) Fill();
    }

    private void ChangeTab()
    {
        category = (Tab)tabs.Chosen == Tab.Gifts ? Data.receivedGifts.Count > 0 ? Category.Received : Category.AllFriends : Category.Online;
        SelectTab();
    }

    private void SelectTab()
    {
        if ((Tab)tabs.Chosen == Tab.MatchLogs) AnalyticsDetail.MatchLogVisit();
        if ((Tab)tabs.Chosen == Tab.Requests) AnalyticsDetail.FriendRequestReceived(Data.friendRequestsReceived.Count);
        scroll.Offset = 0;
        Fill();
    }

    private void SelectCategory(Category chosen)
    {
        category = chosen;
        SelectTab();
    }

    private void Fill()
    {
        if (HasTurnedAway && rows.Children.Count > 0) return;
        var tab = (Tab)tabs.Chosen;
        wheel.Role = UserSession.Instance.SpinCount > 0 ? Role.Gain : Role.Plain;
        friendsCount.Text = Data.friends.Count == 1 ? "{friends} 1 FRIEND" : $"{{friends}} {Data.friends.Count} FRIENDS";
        tabs.SetNews((int)Tab.Gifts, Count(Data.receivedGifts.Count));
        tabs.SetNews((int)Tab.Requests, Count(Data.friendRequestsReceived.Count));
        if (category == Category.Received && Data.receivedGifts.Count == 0) category = Category.AllFriends;
        ShowCategories(tab);
        if (tab == Tab.MatchLogs) ShowMatches();
        else ShowPeople([.. PeopleOf(tab)]);
        empty.Text = rows.Children.Count > 0 ? "" : tab switch
        {
            Tab.Friends when category == Category.Suggested => "NOBODY NEW TODAY",
            Tab.Friends or Tab.Gifts => "NO FRIENDS YET. FIND SOME!",
            Tab.MatchLogs => "YOU HAVE NOT PLAYED A FRIEND YET",
            _ => "NOBODY WAITS FOR AN ANSWER",
        };
        (empty.Pin, empty.Hint) = tab switch
        {
            Tab.Friends when category == Category.Suggested => ("eye", "After a match you can ask whoever you have played."),
            Tab.Friends => ("friends", WayToFriends == null ? "Send a link to somebody who may like it here. It brings both of you a spin of the wheel." : "Ask somebody who plays here too, or send a link to somebody who doesn't yet."),
            Tab.Gifts => ("gift", $"Friends give each other {Friendship.GiftText} every day."),
            Tab.MatchLogs => ("bat", "Challenge a friend who is online. Each match against him will stand here."),
            _ => ("mail", "Tell others your player ID: whoever types it in stands here, and you decide."),
        };
        findSome.Text = WayToFriends switch { Category.Suggested => "FIND SOME", Category.Online => "TO MY FRIENDS", _ => "SEND A LINK" };
        whenEmpty.SetActive(rows.Children.Count == 0);
        alone.SetActive(Data.friends.Count == 0);
        var returned = Math.Min(MostReturned, Data.receivedGifts.Count(static gift => !Data.sendGifts.Exists(sent => sent.User.Id == gift.User.Id)));
        takeAll.Text = $"ACCEPT & RETURN ALL {returned}/{MostReturned}";
        takeAll.SetActive(category == Category.Received && tab == Tab.Gifts && Data.receivedGifts.Count > 1);
    }

    /// <summary>Where somebody goes on from an empty sheet: to those he knows, to those he may like to know, or to those who don't play yet.</summary>
    private Category? WayToFriends => Data.friends.Count > 0 && (Tab)tabs.Chosen != Tab.Friends ? Category.Online : Suggested.Any() && category != Category.Suggested ? Category.Suggested : null;

    /// <summary>Whoever is alone here has something to do, too.</summary>
    private void PassTime() => pastime = new FaceGame(Root, EndPastime);

    private void EndPastime()
    {
        pastime.OrNull()?.Destroy();
        pastime = null;
    }

    private void FindSome()
    {
        if (WayToFriends is not { } way)
        {
            _ = Friendship.Invite();
            return;
        }
        tabs.Chosen = (int)Tab.Friends;
        SelectCategory(way);
    }

    private static string Count(int count) => count > 0 ? $"{count}" : "";
    private static IEnumerable<Friend> Suggested => Data.suggestedFriends.Where(static friend => !Data.friends.Concat(Data.friendRequestsReceived).Any(known => known.User.Id == friend.User.Id));

    private void ShowCategories(Tab tab)
    {
        var isShown = tab is Tab.Friends or Tab.Gifts;
        categories.SetActive(isShown);
        scroll.Place = Place.Fill(16, isShown ? 112 : 20, 16, 20);
        string[] names =
        [
            $"Online {Data.OnlineFriends}/{Data.friends.Count}", $"Suggested {Suggested.Count()}", $"Leaderboard {Data.friends.Count}",
            $"Received {Data.receivedGifts.Count}", $"All friends {Data.friends.Count}",
        ];
        for (var i = 0; i < names.Length; i++)
        {
            var button = (Button)categories.Children[i];
            button.SetActive((i < (int)Category.Received) == (tab == Tab.Friends));
            (button.Text, button.Role) = (names[i], (int)category == i ? Role.Secondary : Role.Plain);
            button.IsEnabled = i != (int)Category.Received || Data.receivedGifts.Count > 0;
        }
    }

    private IEnumerable<(FriendView View, User User, int Rank)> PeopleOf(Tab tab) => tab switch
    {
        Tab.Friends when category == Category.Suggested => Suggested.Select(static each => (FriendView.Suggested, each.User, 0)),
        Tab.Friends when category == Category.Leaderboard => Data.friends.OrderByDescending(static each => each.User.CloudData.Trophy).Select(static (each, i) => (FriendView.Leaderboard, each.User, i + 1)),
        Tab.Friends => Data.friends.OrderBy(static each => Data.StateOf(each.User.Id) switch { { IsPlaying: true } => 1, { isOnline: true } => 0, _ => 2 })
            .ThenByDescending(static each => each.User.LastOnline ?? 0).Select(static each => (FriendView.Friends, each.User, 0)),
        Tab.Gifts when category == Category.Received => Data.receivedGifts.Select(static gift => (FriendView.ReceiveGift, gift.User, 0)),
        Tab.Gifts => Data.friends.Select(static each => (FriendView.SendGift, each.User, 0)),
        _ => Data.friendRequestsReceived.Select(static each => (FriendView.Request, each.User, 0)).Concat(Data.friendRequestsSent.Select(static each => (FriendView.Asked, each.User, 0))),
    };

    /// <summary>Whoever is there already keeps his row: nobody's press meets another button.</summary>
    private void ShowPeople((FriendView View, User User, int Rank)[] people)
    {
        var old = rows.Children.OfType<FriendDetail>().ToDictionary(static row => (row.View, row.User.Id));
        foreach (var child in rows.Children.ToArray())
            if (child is not FriendDetail row || !people.Any(each => (each.View, each.User.Id) == (row.View, row.User.Id))) child.Destroy();
        for (var i = 0; i < people.Length; i++)
        {
            var (view, user, rank) = people[i];
            var row = old.GetValueOrDefault((view, user.Id)) ?? new FriendDetail(rows, view);
            row.Init(user, rank);
            row.SiblingIndex = i;
        }
    }

    private void ShowMatches()
    {
        foreach (var child in rows.Children.ToArray()) child.Destroy();
        foreach (var match in Data.matches) new MatchDetail(rows).Init(match, isPlayer: false);
    }

    // ---- The player's own card ----

    private void OnTyping(string text)
    {
        if (idInput.Text != text.ToUpperInvariant()) idInput.Text = text.ToUpperInvariant();
        addFriend.IsEnabled = idInput.Text.Trim() != "";
    }

    private void AskTyped()
    {
        var name = idInput.Text.Trim();
        if (!InternetChecker.connected) Say(ToastIcon.Error, "CHECK INTERNET CONNECTION");
        else if (name.Trim('#') == "") Say(ToastIcon.Error, "Player ID can't be empty");
        else if (Data.friendRequestsSent.Exists(friend => friend.User.Vid.TrimStart('#').Equals(name.TrimStart('#'), StringComparison.OrdinalIgnoreCase))) Say(ToastIcon.Error, "Request already sent!");
        else _ = Ask(name);
    }

    /// <summary>One wrong letter is mended, not all of it typed again.</summary>
    private async Task Ask(string name)
    {
        if (await Friendship.Ask(name) && !IsDestroyed && idInput.Text.Trim() == name) idInput.Text = "";
    }

    private void CopyAction()
    {
        Game.Current.Host.Clipboard = ownId.Text;
        Say(ToastIcon.CopyIcon, "PLAYER ID COPIED");
    }

    // ---- The door to others ----

    private static ServerAddresses Servers => AppConfig.Servers;

    /// <summary>Somebody in this house may let the player in. He can invite others in any case.</summary>
    private void ShowDoor()
    {
        var found = HouseFinder.Instance.Found;
        (doorText.Text, door.Text, door.Role) = Servers.Visited is { } host ? ($"YOU ARE IN {TextBlock.Escape(host.House.Name)}'S GAME", "GO HOME", Role.Plain)
            : found != null ? ($"{TextBlock.Escape(found.House.Name)} PLAYS IN THIS HOUSE", "JOIN", Role.Gain)
            : (Servers.HouseCode != "" ? "FRIENDS IN THIS HOUSE JOIN WITH" : "SOMEBODY WHO DOES NOT PLAY YET?", "", Role.Gain);
        door.SetActive(door.Text != "");
        (invite.Text, invite.Size) = door.IsActive ? ("INVITE", door.Size) : ("INVITE WITH A LINK", new(520, 104));
        code.Text = Servers.Visited == null && Servers.HouseCode != "" ? HouseLock.Shown(Servers.HouseCode) : "";
        doorText.Place = Place.BottomLeft(44, code.Text == "" ? 164 : 202, 510);
    }

    private void OnDoor()
    {
        if (Servers.Visited != null) question.Open("GO HOME?", "Your own squad waits for you there.", static () => Go(null));
        else if (HouseFinder.Instance.Found is { } found)
            question.Open($"JOIN {TextBlock.Escape(found.House.Name)}'S GAME?", "You play there with a new squad. Your own one waits for you here.", () => houseDoor.Knock(found, Go));
    }

    /// <summary>The game begins anew in the other place.</summary>
    private static void Go(Neighbour? host)
    {
        Servers.Visited = host;
        AppService.Instance.Restart();
    }
}
