using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Friends, who would like to be one, and the gifts between them.</summary>
public sealed partial class UIFriendSystem : AWindowController
{
    private enum Tab { Friends, Requests, Find }

    private bool isBusy;

    private static FriendsData Data => DataContainer.Instance.friendsData;
    private static ApiService Api => NetworkService.ApiService;
    private static GiftData? Gift => Data.giftConfigData.FirstOrDefault();
    private static GiftItem? GiftItem => Gift?.GiftItems.FirstOrDefault();

    protected override void RemoveListeners() => InternetChecker.UnRegisterEvent(OnInternetStatusChange);
    protected override void WhileHiding() => InternetChecker.UnRegisterEvent(OnInternetStatusChange);

    protected override void OnPropertiesSet()
    {
        InternetChecker.RegisterEvent(OnInternetStatusChange);
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.HudPanel, HudPanelProperties.ForWindow);
        var me = UserSession.Instance;
        ownCard.Show(me.Username, DataContainer.Instance.globalInventoryHolder.BadgeOf(me.userBadgeId), me.Trophy, me.AcademyLevel);
        ownId.Text = me.PlayerVID;
        // What the game knew at its start stands there until the news has come.
        Fill();
        _ = Refresh();
    }

    private async Task Refresh()
    {
        if (await Data.GetGiftConfig() || await Data.GetGiftData() || await Data.GetFriendsList() || await Data.GetRequestReceived() || await Data.GetRequestSent())
        {
            if (IsDestroyed || !IsVisible) return;
            Complain();
            Leave();
            return;
        }
        Data.lastFetchedTime = TimeUtils.GetTime();
        await Data.GetSuggestedFriends();
        if (!IsDestroyed) Fill();
    }

    private void OnInternetStatusChange(bool isConnected)
    {
        if (isConnected) return;
        GenericToastMsg.Instance.ShowToast(ToastIcon.Error, "CHECK INTERNET CONNECTION");
        Leave();
    }

    private static void Leave() => UIFrame.Instance!.CloseWindow(UIController.UIWindowName.UIFriendSystem);

    private static void Complain(string? reason = null) =>
        GenericToastMsg.Instance.ShowToast(ToastIcon.Error, !InternetChecker.connected ? "CHECK INTERNET CONNECTION" : reason ?? "PLEASE TRY AGAIN");

    private void Fill()
    {
        foreach (var child in rows.Children.ToArray()) child.Destroy();
        tabs.SetNews((int)Tab.Friends, Count(Data.receivedGifts.Count));
        tabs.SetNews((int)Tab.Requests, Count(Data.friendRequestsReceived.Count));
        switch ((Tab)tabs.Chosen)
        {
            case Tab.Friends:
                foreach (var friend in Data.friends.OrderByDescending(static friend => GiftFrom(friend.User) != null).ThenByDescending(static friend => friend.User.CloudData.Trophy)) ShowFriend(friend.User);
                break;
            case Tab.Requests:
                foreach (var friend in Data.friendRequestsReceived) ShowRequest(friend.User);
                foreach (var friend in Data.friendRequestsSent) new FriendRow(rows, friend.User, "WAITING FOR AN ANSWER").Key("x", "take back", () => Drop(friend.User));
                break;
            default:
                foreach (var friend in Data.suggestedFriends.Where(static friend => !IsKnown(friend.User)))
                    new FriendRow(rows, friend.User).Act("ADD", "add friend", Role.Primary, () => Ask(friend.User.Vid, 0));
                break;
        }
        empty.Text = (Tab)tabs.Chosen switch
        {
            Tab.Friends => "NO FRIENDS YET. FIND SOME!", Tab.Requests => "NOBODY WAITS FOR AN ANSWER", _ => "NOBODY NEW TODAY",
        };
        empty.SetActive(rows.Children.Count == 0);
        takeAll.SetActive((Tab)tabs.Chosen == Tab.Friends && Data.receivedGifts.Count > 1);
    }

    private static string Count(int count) => count > 0 ? $"{count}" : "";
    private static GetGifts? GiftFrom(User user) => Data.receivedGifts.Find(gift => gift.User.Id == user.Id);
    private static bool IsKnown(User user) => Data.friends.Concat(Data.friendRequestsSent).Concat(Data.friendRequestsReceived).Any(friend => friend.User.Id == user.Id);

    private void ShowFriend(User user)
    {
        var sum = GiftItem is { } item ? $"{item.Unit} {{{(item.Type == "gems" ? "gem" : "coin")}}}" : "";
        var wasSent = Data.sendGifts.Exists(gift => gift.User.Id == user.Id);
        var row = new FriendRow(rows, user, wasSent ? "YOUR GIFT OF TODAY IS SENT" : "");
        row.Key("x", "remove friend", () => question.Open("REMOVE FRIEND", $"{user.Username} leaves your list, and you leave his.", () => Drop(user)));
        if (GiftFrom(user) is { } gift) row.Act($"TAKE {sum}", "take gift", Role.Gain, () => Take([gift]));
        else if (!wasSent && Gift != null) row.Act($"GIVE {sum}", "give gift", Role.Secondary, () => Give(user));
    }

    private void ShowRequest(User user) => new FriendRow(rows, user, "WANTS TO BE YOUR FRIEND")
        .Key("x", "decline friend", () => Drop(user))
        .Act("ACCEPT", "accept friend", Role.Gain, () => Do(onError => Api.AcceptFriend(user.Id, onError), $"YOU AND {user.Username.ToUpperInvariant()} ARE FRIENDS", ToastIcon.Online));

    /// <summary>One thing at a time; what the backend has then is what the lists show.</summary>
    private async void Do(Func<Action<ApiResponseException>, Task> request, string success, ToastIcon icon)
    {
        if (isBusy) return;
        isBusy = true;
        string? refusal = null;
        try { await request(error => refusal = error.Message); }
        finally { isBusy = false; }
        if (refusal != null) Complain(refusal);
        else if (success != "") GenericToastMsg.Instance.ShowToast(icon, success);
        if (!IsDestroyed) await Refresh();
    }

    private void Drop(User user) => Do(onError => Api.DeclineFriendRequest([user.Id], onError), "", ToastIcon.None);

    private void Ask(string name, int type) => Do(onError => Api.AddFriend(name, type, onError), "REQUEST SENT", ToastIcon.RequestSent);

    private void AskTyped()
    {
        var name = idInput.Text.Trim();
        var id = name.TrimStart('#');
        if (id == "") GenericToastMsg.Instance.ShowToast(ToastIcon.Error, "WRITE AN ID OR A NAME FIRST");
        else if (Data.friendRequestsSent.Exists(friend => friend.User.Vid.TrimStart('#').Equals(id, StringComparison.OrdinalIgnoreCase)))
            GenericToastMsg.Instance.ShowToast(ToastIcon.Error, "REQUEST ALREADY SENT");
        else
        {
            Ask(id, name == id ? 1 : 0);
            idInput.Text = "";
        }
    }

    private void Give(User user) => Do(onError => Api.SendGift(Gift!.Id, user.Id, onError), $"YOUR GIFT IS ON ITS WAY TO {user.Username.ToUpperInvariant()}", ToastIcon.Gift);

    private void Take(IReadOnlyList<GetGifts> gifts, bool isReturned = false) => Do(async onError =>
    {
        IBringsReward? reply = isReturned
            ? await Api.AcceptAndReturnGift(gifts.Select(static gift => new AcceptRequest { Id = gift.User.Id, GId = gift.GId, IsAccepted = 1 }), onError)
            : await Api.AcceptGift(gifts[0].GId, gifts[0].User.Id, onError);
        if (Purse.Book(reply, RewardPlace.Friend) is { } gains && !IsDestroyed) Showcase.Open(gains);
    }, isReturned ? "ALL GIFTS TAKEN AND RETURNED" : "THE GIFT IS YOURS", ToastIcon.Gift);
}
