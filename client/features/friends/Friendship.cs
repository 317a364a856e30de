using Api;
using ONDEX;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>What players do for each other. Each deed asks the backend, lets the other one know at once, and brings the lists up to date.</summary>
public static class Friendship
{
    /// <summary>Until the money has reached its counter.</summary>
    private const double SecondsToCount = 1.5;

    private const double SecondsUntilSure = 6;

    private static FriendsData Data => DataContainer.Instance.friendsData;
    private static ApiService Api => NetworkService.ApiService;

    /// <summary>The first gift is what friends send each other.</summary>
    public static GiftData? Gift => Data.giftConfigData.FirstOrDefault();

    public static string GiftText => Gift?.GiftItems.FirstOrDefault() is { } item ? $"{item.Unit} {{{(item.Type == "gems" ? "gem" : "coin")}}}" : "";

    public static bool IsKnown(string userId) =>
        Data.friends.Concat(Data.friendRequestsSent).Concat(Data.friendRequestsReceived).Any(friend => friend.User.Id == userId);

    /// <param name="name">The id that a player shows to others, or his name.</param>
    /// <param name="told">What the player reads when it is done.</param>
    /// <returns>Whether there is such a player, and he has been asked.</returns>
    public static async Task<bool> Ask(string name, string told = "REQUEST SENT")
    {
        var id = name.Replace("#", "");
        if (!await Try(onError => Api.AddFriend(id, name == id ? 1 : 0, onError))) return false;
        if (!await Data.GetRequestSent() && !await Data.GetFriendsList())
        {
            // He had asked first, or they have been friends for long.
            if (Find(Data.friends) is { } friend) BecomeFriends(friend);
            else
            {
                if (Find(Data.friendRequestsSent) is { } asked) RequestData.RequestSent(asked.Id);
                // Whoever was blocked is not told so.
                Tell(ToastIcon.RequestSent, told);
            }
            await Data.GetRequestReceived();
            await Data.GetSuggestedFriends();
        }
        return true;

        User? Find(List<Friend> list) => list.Find(each => each.User.Vid.TrimStart('#').Equals(id, StringComparison.OrdinalIgnoreCase)
            || each.User.Username.Equals(id, StringComparison.OrdinalIgnoreCase))?.User;
    }

    public static async Task Accept(User user)
    {
        if (!await Try(onError => Api.AcceptFriend(user.Id, onError))) return;
        AnalyticsDetail.FriendRequestAccepted();
        await Data.GetRequestReceived();
        await Data.GetFriendsList();
        BecomeFriends(user);
    }

    /// <summary>Ends a friendship, or a request for one, whoever has made it.</summary>
    public static async Task Part(User user)
    {
        if (!await Try(onError => Api.DeclineFriendRequest([user.Id], onError))) return;
        RequestData.FriendRejected(user.Id);
        await Data.LookAround();
    }

    /// <summary>He is not heard any more, and cannot ask again. Whoever asks him himself hears him again.</summary>
    public static async Task Block(User user)
    {
        if (!await Try(onError => Api.BlockFriends(user.Id, onError))) return;
        RequestData.FriendRejected(user.Id);
        await Data.LookAround();
        Tell(ToastIcon.None, $"{user.Username.ToUpperInvariant()} IS BLOCKED");
    }

    public static async Task Give(User user)
    {
        if (!await Try(async onError => await Api.SendGift(Gift!.Id, user.Id, onError))) return;
        RequestData.GiftSent(user.Id);
        Tell(ToastIcon.Gift, $"Gift sent to {user.Username}");
        await Data.GetGiftData();
    }

    /// <param name="from">Where it was pressed: money flies from there to its counter.</param>
    public static Task Take(GetGifts gift, Widget from) => Take(async onError => await Api.AcceptGift(Gift!.Id, gift.User.Id, onError), [gift], from);

    /// <inheritdoc cref="Take(GetGifts, Widget)"/>
    public static Task TakeAllAndReturn(Widget from)
    {
        GetGifts[] gifts = [.. Data.receivedGifts];
        return Take(async onError => await Api.AcceptAndReturnGift(gifts.Select(static gift => new AcceptRequest { Id = gift.User.Id, GId = Gift!.Id,
            IsAccepted = 1 }), onError), gifts, from);
    }

    private static async Task Take(Func<Action<ApiResponseException>, Task<IBringsReward?>> request, GetGifts[] gifts, Widget from)
    {
        IBringsReward? reply = null;
        if (!await Try(async onError => reply = await request(onError))) return;
        var sent = Data.sendGifts.Select(static gift => gift.User.Id).ToHashSet();
        var gains = AllRewardGiverAndHandler.Book(reply, RewardPlace.Friend) ?? [];
        var isMoney = gains.Count > 0 && gains.All(static gain => gain.Type is RewardType.coins or RewardType.gems);
        if (!isMoney) Showcase.Open(gains);
        else if (from.OrNull() is { IsActive: true }) UIFriendSystem.ShowStrip(from);
        await Data.GetGiftData();
        // Those who got something back hear of it.
        foreach (var gift in gifts.Where(gift => !sent.Contains(gift.User.Id) && Data.sendGifts.Exists(now => now.User.Id == gift.User.Id)))
        {
            AnalyticsDetail.GiftSent();
            RequestData.GiftSent(gift.User.Id);
        }
        if (!isMoney) return;
        await Delay.RealSeconds(SecondsToCount);
        Tell(ToastIcon.Gift, $"RECEIVED {string.Join(", ", Gain.Sum(gains).Select(static gain => $"{Numbers.Grouped(gain.Count)} {GainWords.NameOf(gain)}"))}");
    }

    /// <summary>Both lists are right at once, and each sees that the other one is here.</summary>
    private static void BecomeFriends(User user)
    {
        RequestData.FriendAdded(user.Id);
        RequestData.SetOnline();
        Tell(ToastIcon.Online, News(user));
    }

    /// <summary>Both read it.</summary>
    public static string News(User friend) => $"YOU AND {friend.Username.ToUpperInvariant()} ARE FRIENDS";

    /// <summary>A link for somebody who does not play yet. Whoever begins by it brings both a spin of the wheel.</summary>
    public static async Task InviteFriend()
    {
        GenericLoadingPanel.Instance.ShowLoading();
        ApiResponseException? why = null;
        var reply = await Api.GenerateReferalCode(error => why = error);
        GenericLoadingPanel.Instance.HideLoading();
        if (reply is not { Code.Length: > 0 })
        {
            Trouble.Tell(Trouble.Words(why));
            return;
        }
        AnalyticsDetail.SpinWheelEarn(reply.Code);
        AnalyticsDetail.FriendInviteSent();
        ShareGameLink("Join me for a Quorvale friendly MATCH :", ProcessDeepLinkService.Referral, reply.Code);
    }

    /// <summary>Puts a link into the player's hands.</summary>
    public static void ShareGameLink(string words, string action, string code) => ONDEXHandler.ShareClient.ShareLink(AccountPlatform.System,
        new ShareLinkContent { URL = ProcessDeepLinkService.LinkOf(action, code), Caption = words },
        static result => Tell(result.IsSuccess ? ToastIcon.CopyIcon : ToastIcon.Error,
            result.IsSuccess ? "LINK COPIED: SEND IT TO YOUR FRIEND" : "PLEASE TRY AGAIN"));

    private static async Task<bool> Try(Func<Action<ApiResponseException>, Task> request)
    {
        ApiResponseException? refusal = null;
        await request(error => refusal = error);
        if (refusal == null) return true;
        Tell(ToastIcon.Error, !InternetChecker.connected ? "CHECK INTERNET CONNECTION"
            : refusal.Message != "" ? refusal.Message.ToUpperInvariant()
            : "Something went wrong!");
        // What he has pressed is gone: it was taken back, or taken on another device.
        if (refusal.IsRefusal) _ = Data.AskForNews();
        else _ = LookAgain();
        return false;
    }

    /// <summary>The backend may have done it all the same, and only its answer got lost. Then the other one hears of it now.</summary>
    private static async Task LookAgain()
    {
        await Delay.RealSeconds(SecondsUntilSure);
        if (!InternetChecker.connected) return;
        var (friends, asked, given) = (Known(Data.friends), Known(Data.friendRequestsSent), Data.sendGifts.Select(static gift => gift.User.Id).ToHashSet());
        await Data.LookAround();
        await Data.GetGiftData();
        foreach (var friend in Data.friends.Where(friend => !friends.Contains(friend.User.Id))) BecomeFriends(friend.User);
        foreach (var id in Known(Data.friendRequestsSent).Except(asked)) RequestData.RequestSent(id);
        foreach (var id in Data.sendGifts.Select(static gift => gift.User.Id).Except(given)) RequestData.GiftSent(id);

        static HashSet<string> Known(List<Friend> list) => [.. list.Select(static friend => friend.User.Id)];
    }

    private static void Tell(ToastIcon icon, string text) => GenericToastMsg.Instance.ShowToast(icon, text, GenericToastMsg.Short);
}
