using Api;
using OnError = System.Action<Quorvale.ApiResponseException>;

namespace Quorvale;

// Friends, the gifts that they send each other, and the rooms in which they meet.
public sealed partial class ApiService
{
    public Task<FriendList?> GetFriendList(Friend.Types.State state, OnError? onError) => Ask(Routes.ListFriends, How.Plain, onError, 100, (int)state, "1");

    public Task<FriendList?> GetSuggestedFriend(OnError? onError) => Ask(Routes.InGameSuggestFriends, How.Plain, onError, 10, 0, "0");

    /// <param name="vid">The id that a player shows to others.</param>
    /// <param name="type">1 when it was typed without its mark.</param>
    public Task AddFriend(string vid, int type, OnError? onError) => Send(Routes.AddFriends, new() { Usernames = { vid }, Type = type }, How.Covered, onError);

    public Task AcceptFriend(string userId, OnError? onError) => Send(Routes.AddFriends, new() { Ids = { userId } }, How.Covered, onError);

    public Task BlockFriends(string userId, OnError? onError) => Send(Routes.BlockFriends, new() { Ids = { userId } }, How.Covered, onError);
    public Task DeclineFriendRequest(IReadOnlyList<string> userIds, OnError? onError) => Ask(Routes.DeleteFriends, How.Covered, onError, userIds);

    public Task<GiftDataReply?> GetGiftConfig(OnError? onError) => Ask(Routes.GetGiftConfig, How.Plain, onError);
    public Task<GetGiftsReply?> GetGiftData(OnError? onError) => Ask(Routes.GetGifts, How.Plain, onError);
    public Task<GiftRequestReply?> SendGift(string giftId, string userId, OnError? onError) =>
        Send(Routes.SendGift, new() { GId = giftId, Id = userId }, How.Covered, onError);

    public Task<AcceptGiftReply?> AcceptGift(string giftId, string userId, OnError? onError) =>
        Send(Routes.AcceptGift, new() { GId = giftId, Id = userId, IsAccepted = 1 }, How.Covered, onError);

    public Task<AcceptReturnGiftReply?> AcceptAndReturnGift(IEnumerable<AcceptRequest> gifts, OnError? onError) =>
        Send(Routes.AcceptAndReturnGift, new() { AcceptAndReturn = { gifts } }, How.Covered, onError);

    public Task<CustomRoomReply?> GenerateInviteCodeAsync(string action, string stadiumType, string stadiumName, string stadiumMode,
        int tossValue, int levelCap, OnError? onError) =>
        Send(Routes.GenerateInviteCode, new()
        {
            Action = action, StadiumType = stadiumType, StadiumName = stadiumName, StadiumMode = stadiumMode, TossValue = tossValue, LevelCap = levelCap,
        }, How.Covered, onError);

    /// <param name="isAcceptRequest">Enters the room. Otherwise its details are only read.</param>
    public Task<AcceptRoomReply?> AcceptInviteCodeAsync(string code, bool isAcceptRequest, OnError? onError) =>
        Send(Routes.AcceptInviteCode, new() { Code = code, IsAcceptRequest = isAcceptRequest }, How.Covered, onError);

    public Task<RemoveRoomReply?> RemoveInviteCodeAsync(string code, bool forceRemove, OnError? onError) =>
        Send(Routes.RemoveInviteCode, new() { Code = code, ForceRemove = forceRemove }, How.Covered, onError);

    /// <summary>The code with which the player invites others to the game.</summary>
    public Task<FriendReferralInviteReply?> GenerateReferalCode(OnError? onError) =>
        Send(Routes.GenerateFriendInviteCode, new() { Action = ProcessDeepLinkService.Referral }, How.Plain, onError);

    public Task<FriendAcceptReply?> VerifyReferalCode(string referralCode) =>
        Send(Routes.AcceptFriendInviteCode, new() { Action = ProcessDeepLinkService.Referral, Code = referralCode }, How.Plain);

    /// <summary>Whoever came through a friend's link gets a spin of the wheel, unless the backend refuses the code.</summary>
    public async Task CheckForReferral()
    {
        try
        {
            if (ProcessDeepLinkService.Instance.ReadReferralCode() is not { } code) return;
            // His record may have been on its way already, with that spin or without it.
            if (await VerifyReferalCode(code) is { Code: not "400" }) await UserSession.Instance.Refresh();
        }
        // Nobody waits for this.
        catch (Exception error) { Engine.Log.Error("The referral code was not checked", error); }
    }
}
