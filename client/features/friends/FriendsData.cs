using Api;

namespace Quorvale;

/// <summary>What friends see of each other.</summary>
public enum PlayerGameStates { NONE, LOBBY, MATCHMAKING, IN_A_MATCH }

/// <summary>The player's friends and all that passes between them, as the backend last told it. A request that fails keeps what was there.</summary>
public sealed class FriendsData
{
    /// <summary>Matches against friends, in the backend's history.</summary>
    private const int FriendMatches = 2, MostMatches = 10;

    public List<Friend> friends { get; private set; } = [];
    public List<Friend> friendRequestsReceived { get; private set; } = [];
    public List<Friend> friendRequestsSent { get; private set; } = [];
    public List<Friend> suggestedFriends { get; private set; } = [];
    public List<MatchHistory> matches { get; private set; } = [];

    /// <summary>The first one is what friends send each other.</summary>
    public List<GiftData> giftConfigData { get; private set; } = [];

    public List<GetGifts> sendGifts { get; private set; } = [];
    public List<GetGifts> receivedGifts { get; private set; } = [];

    /// <summary>When everything had come for the last time.</summary>
    public DateTimeOffset lastFetchedTime { get; set; }

    /// <summary>What the player's friends were told last.</summary>
    public PlayerGameStates currentPlayerGameState { get; private set; }

    /// <summary>Tells all friends what the player does now, if it is something else than before.</summary>
    public static void BroadcastGameState(PlayerGameStates state)
    {
        var mine = DataContainer.Instance.friendsData;
        if (mine.currentPlayerGameState == state) return;
        mine.currentPlayerGameState = state;
        if (mine.friends.Count > 0) RequestData.UpdatePlayerState(mine.friends.Select(static friend => friend.User.Id), state.ToString());
    }

    private static ApiService Api => NetworkService.ApiService;

    // Each of these answers true when its request failed.

    public Task<bool> GetFriendsList() => Fetch(onError => Api.GetFriendList(Friend.Types.State.Friend, onError), reply => friends = [.. reply.Friends]);
    public Task<bool> GetRequestSent() => Fetch(onError => Api.GetFriendList(Friend.Types.State.InviteSent, onError), reply => friendRequestsSent = [.. reply.Friends]);
    public Task<bool> GetRequestReceived() => Fetch(onError => Api.GetFriendList(Friend.Types.State.InviteReceived, onError), reply => friendRequestsReceived = [.. reply.Friends]);
    public Task<bool> GetSuggestedFriends() => Fetch(Api.GetSuggestedFriend, reply => suggestedFriends = [.. reply.Friends]);
    public Task<bool> GetGiftConfig() => Fetch(Api.GetGiftConfig, reply => giftConfigData = [.. reply.GiftData]);

    public Task<bool> GetGiftData() => Fetch(Api.GetGiftData, reply => (sendGifts, receivedGifts) = ([.. reply.GetGiftSent], [.. reply.GetGiftsReceived]));

    public Task<bool> GetMatchLogs() =>
        Fetch(onError => Api.GetMatchHistory(FriendMatches, MostMatches, UserSession.Instance.UserId, onError), reply => matches = [.. reply.MatchHistory]);

    private static async Task<bool> Fetch<T>(Func<Action<ApiResponseException>, Task<T?>> request, Action<T> take) where T : class
    {
        var failed = false;
        var reply = await request(_ => failed = true);
        if (reply != null) take(reply);
        return failed || reply == null;
    }
}
