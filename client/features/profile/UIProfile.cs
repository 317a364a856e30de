using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <param name="isMyProfile">The player's own; it can be changed.</param>
/// <param name="userId">Whose it is.</param>
public sealed class ProfileProperties(bool isMyProfile, string userId) : WindowProperties
{
    public bool isMyProfile { get; } = isMyProfile;
    public string userId { get; } = userId;

    /// <summary>Said each time: without it the window shows again whom it has shown last.</summary>
    public static ProfileProperties Own => new(isMyProfile: true, UserSession.Instance.UserId);
}

/// <summary>Who a player is to others: name, badge, legends, and what he has done so far. Without a record it is the player's own.</summary>
public sealed partial class UIProfile : AWindowController<ProfileProperties>, IFoldsAway
{
    private const string EditPlayerProfileFtue = "EditPlayerProfileFtue";

    /// <summary>Matches of all kinds but those against friends.</summary>
    private const int NormalMatches = 1, MostMatches = 5;

    private User shown = new();

    private static UserSession Me => UserSession.Instance;
    private static ApiService Api => NetworkService.ApiService;
    private static FriendsData Friends => DataContainer.Instance.friendsData;
    private bool IsMine => Properties is not { isMyProfile: false };
    private string UserId => IsMine ? Me.UserId : Properties!.userId;

    protected override void AddListeners()
    {
        Friends.ListsChanged += OnFriendsChanged;
        Friends.friendsOnlineStateChange += OnFriendChanged;
        Friends.challengeResponded += OnFriendChanged;
    }

    protected override void RemoveListeners()
    {
        Friends.ListsChanged -= OnFriendsChanged;
        Friends.friendsOnlineStateChange -= OnFriendChanged;
        Friends.challengeResponded -= OnFriendChanged;
    }

    protected override void OnPropertiesSet()
    {
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.HudPanel, HudPanelProperties.ForWindow);
        if (shown.Id != UserId || !ComesBack) tabs.Chosen = 0;
        shown = IsMine ? Me.myUser : Friends.GetFriendData(UserId) ?? new User { Id = UserId };
        details.SetActive(IsMine && tabs.Chosen == 0);
        ShowDetails();
        if (!ComesBack) details.ShowStats();
        OnTab(tabs.Chosen);
        _ = Fetch(UserId);
        // Who has found it needs no hint any more.
        if (IsMine) Preferences.Set(Constants.PlayerPrefNames.EditPlayerProfile, 1);
        if (!IsMine || Me.MatchPlayed != 2 || Preferences.GetInt(EditPlayerProfileFtue) != 0) return;
        Preferences.Set(EditPlayerProfileFtue, 1);
        this.After(1, details.StartTheEditHighlight);
    }

    protected override void WhileHiding()
    {
        details.Clear();
        ClearStages();
    }

    /// <summary>Whoever looks for another one of his best five leaves that first.</summary>
    bool IFoldsAway.Fold() => bestFive.StopChoosing();

    private async Task Fetch(string id)
    {
        var reply = await Api.GetProfileDetailsAsync(IsMine ? null : id, forceUpdate: IsMine, isOpponent: !IsMine, Trouble.Tell);
        if (HasTurnedAway || id != UserId) return;
        if (reply?.User is not { } user)
        {
            // What he has done himself is known here.
            if (!IsMine) UI_Close();
            return;
        }
        var five = shown.Inventory?.TopCharacters;
        if (IsMine) Me.UpdateCurrentUser(user);
        shown = IsMine ? Me.myUser : user;
        ShowDetails();
        // Whoever changes his best five meanwhile isn't disturbed.
        if (tabs.Chosen == 0 || pages[tabs.Chosen] == bestFive && !Equals(five, shown.Inventory?.TopCharacters)) OnTab(tabs.Chosen);
    }

    private void OnFriendsChanged()
    {
        if (IsVisible) ShowDetails();
    }

    /// <summary>He can be challenged now, or not any more.</summary>
    private void OnFriendChanged(string friend)
    {
        if (IsVisible && friend == shown.Id && shown.CloudData != null) details.Offer(shown, IsMine);
    }

    private void ShowDetails()
    {
        if (shown.CloudData == null) return;
        details.Show(shown, IsMine);
        // Of a team without a player behind it nobody keeps a log, and what somebody still goes for is his own affair.
        tabs.Offered = IsMine ? pages.Length : shown.Vid != "" ? pages.Length - 1 : 2;
    }

    // Pages.

    private void OnTab(int tab)
    {
        ClearStages();
        // Whoever stood on the stage has left his colour behind.
        room.Tone = IsMine ? Role.Own : Role.Opponent;
        noAnswer.Text = "";
        for (var i = 0; i < pages.Length; i++) pages[i].SetActive(i == tab && (i > 0 || shown.CloudData != null));
        ledge.SetActive(pages[tab] != details && pages[tab] != matchLog);
        if (pages[tab] != details) details.Clear();
        else if (shown.CloudData != null) details.ShowCaptain(shown);
        if (pages[tab] == bestFive) bestFive.Show(shown.Inventory?.TopCharacters ?? [], IsMine);
        else if (pages[tab] == matchLog) _ = ShowMatches();
        else if (pages[tab] == achievements) _ = ShowAchievements();
        else if (tab > 0) _ = ShowStars(tab);
    }

    private async Task ShowStars(int tab)
    {
        var (id, all) = (UserId, await StarSystem.Instance.LoadCharacterStats(UserId));
        if (HasTurnedAway || tabs.Chosen != tab || id != UserId) return;
        if (all == null)
        {
            Trouble.Tell();
            UI_Close();
            return;
        }
        if (pages[tab] == starPlayers) starPlayers.Show(all, IsMine);
        else
        {
            topLegends.Show(all, IsMine);
            AnalyticsDetail.MVPVisit(all.Take(10).Select(static each => each.Legend.mCharacterName));
        }
    }

    private async Task ShowAchievements()
    {
        ApiResponseException? why = null;
        var reply = await Api.GetAchievementProgressionAsync(error => why = error);
        if (HasTurnedAway || !achievements.ActiveSelf) return;
        noAnswer.Text = reply != null ? "" : Trouble.Words(why);
        if (reply == null) return;
        // What he has reached since he looked last is written down with this look.
        if (achievements.Show(reply.Details, Me.myUser.Achievements) && await Api.UpdateUserAchievementAsync() != null) await Me.Refresh();
    }

    private async Task ShowMatches()
    {
        var (id, mine) = (UserId, IsMine);
        ApiResponseException? why = null;
        var reply = await Api.GetMatchHistory(NormalMatches, MostMatches, id, error => why = error);
        if (IsDestroyed || id != UserId) return;
        foreach (var child in matches.Children.ToArray()) child.Destroy();
        var films = mine ? HighlightManager.Instance.Films : null;
        foreach (var match in reply?.MatchHistory ?? []) new MatchDetail(matches).Init(match, mine, films);
        const string none = "NO MATCHES YET";
        if (mine && reply?.MatchHistory.Count == 0) _ = new NextMatch(matches, "PLAY", GoPlaying, none);
        else if (mine && reply?.MatchHistory.Count is 1 or 2) _ = new NextMatch(matches, "PLAY", GoPlaying);
        noMatches.Text = reply == null ? Trouble.Words(why) : !mine && reply.MatchHistory.Count == 0 ? none : "";
    }

    private static void GoPlaying() => Doors.Open(UIController.UIWindowName.TourWindow);

    /// <summary>Nobody stands where nobody looks.</summary>
    private void ClearStages()
    {
        bestFive.ResetData();
        starPlayers.Clear();
        topLegends.Clear();
    }

    // What can be done here.

    private static void NameEditAction() => UIFrame.Instance!.ShowPanel(UIController.UIPanelName.EditTeamName, new EditNameProperties(isCreateSquad: false));
    private static void ProfilePicEditAction() => UIFrame.Instance!.ShowPanel(UIController.UIPanelName.ProfilePicEdit);

    /// <summary>Name or badge are new.</summary>
    public void OnChanged()
    {
        // Whoever has bought something meanwhile has a new record.
        shown = Me.myUser;
        ShowDetails();
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.HudPanel, HudPanelProperties.ForWindow);
    }

    private void CopyAction()
    {
        Game.Current.Host.Clipboard = "#" + shown.Vid.TrimStart('#');
        GenericToastMsg.Instance.ShowToast(ToastIcon.CopyIcon, "PLAYER ID COPIED");
    }

    private void AskToPart(User user) =>
        question.Open("REMOVE FRIEND", $"You and {user.Username} will leave each other's lists.", () => _ = Friendship.Part(user), loses: true);

    private void AskToBlock(User user) => question.Open("BLOCK THIS PLAYER?",
        $"{user.Username} can't add or challenge you any more, until you send a request yourself.", () => _ = Friendship.Block(user), loses: true);

    private void ShareBtnAction() => UIFrame.Instance!.ShowPanel(UIController.UIPanelName.UIScreenShot, new ShareWindowProperties(shown));
}
