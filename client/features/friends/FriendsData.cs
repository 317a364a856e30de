using System.Globalization;
using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>What friends see of each other.</summary>
public enum PlayerGameStates { NONE, LOBBY, MATCHMAKING, IN_A_MATCH }

/// <summary>Whether somebody is there, and what he does.</summary>
/// <param name="playerStateTimeStamp">Since when, in Unix seconds.</param>
public readonly record struct FriendOnlineState(bool isOnline, PlayerGameStates playerGameStates, long playerStateTimeStamp)
{
    public bool IsPlaying => isOnline && playerGameStates is PlayerGameStates.MATCHMAKING or PlayerGameStates.IN_A_MATCH;
}

/// <summary>The player's friends and all that passes between them, as the backend last told it. A request that fails keeps what was there.</summary>
public sealed class FriendsData
{
    /// <summary>Matches against friends, in the backend's history.</summary>
    public const int FriendMatches = 2;
    private const int MostMatches = 10;
    private const string Muted = "ShouldDisplayChallenge";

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

    /// <summary>Everybody of whom the game has heard.</summary>
    public Dictionary<string, FriendOnlineState> friendsOnlineStat { get; } = [];

    /// <summary>What the player's friends were told last.</summary>
    public PlayerGameStates currentPlayerGameState { get; private set; }

    /// <summary>Somebody came, went, or does something else.</summary>
    public event Action<string>? friendsOnlineStateChange;

    /// <summary>The player's challenge to somebody has ended without a match.</summary>
    public event Action<string>? challengeResponded;

    /// <summary>A list has changed: somebody asked, answered, or sent a gift.</summary>
    public event Action? ListsChanged;

    /// <summary>Nobody knows any more who stands in the lists.</summary>
    public event Action? ListsLost;

    public FriendOnlineState StateOf(string userId) => friendsOnlineStat.GetValueOrDefault(userId);
    public int OnlineFriends => friends.Count(friend => StateOf(friend.User.Id).isOnline);
    public User? GetFriendData(string userId) => friends.Find(friend => friend.User.Id == userId)?.User;

    public void Learn(string userId, FriendOnlineState state)
    {
        friendsOnlineStat[userId] = state;
        friendsOnlineStateChange?.Invoke(userId);
    }

    /// <summary>Without a line of his own the player knows nothing of the others.</summary>
    public void ForgetWhoIsThere()
    {
        foreach (var (id, state) in friendsOnlineStat.ToArray())
            if (state.isOnline) Learn(id, new(false, PlayerGameStates.NONE, AppService.ServerTimeStamp));
    }

    /// <summary>A gift that nobody took in time is gone, and whoever has sent one may send the next.</summary>
    public void ForgetOldGifts()
    {
        var now = AppService.ServerTimeStamp;
        if (sendGifts.RemoveAll(IsOver) + receivedGifts.RemoveAll(IsOver) > 0) ListsChanged?.Invoke();

        bool IsOver(GetGifts gift) => gift.ExpiryAt > 0 && gift.ExpiryAt <= now;
    }

    public void EndChallenge(string userId) => challengeResponded?.Invoke(userId);

    /// <summary>Tells all friends what the player does now, if it is something else than before.</summary>
    public void BroadcastGameState(PlayerGameStates state)
    {
        if (currentPlayerGameState == state) return;
        currentPlayerGameState = state;
        BroadcastGameState();
    }

    public void BroadcastGameState() => RequestData.UpdatePlayerState(friends.Select(static friend => friend.User.Id), currentPlayerGameState.ToString());

    /// <summary>For some minutes nobody hears of this friend's challenges.</summary>
    public static void Mute(string userId) => Preferences.Set(Muted + userId, TimeUtils.GetTime().ToString("O", CultureInfo.InvariantCulture));

    public static bool IsMuted(string userId) => DateTimeOffset.TryParse(Preferences.GetText(Muted + userId), CultureInfo.InvariantCulture, out var since)
        && (TimeUtils.GetTime() - since).Duration() < TimeSpan.FromMinutes(AppConfig.challengeMuteMinutes);

    private static ApiService Api => NetworkService.ApiService;

    // Each of these answers true when its request failed.

    public Task<bool> GetFriendsList() => FetchList(onError => Api.GetFriendList(Friend.Types.State.Friend, onError), reply =>
    {
        var before = friends;
        friends = Known(reply);
        foreach (var friend in friends) friendsOnlineStat.TryAdd(friend.User.Id, new(false, PlayerGameStates.LOBBY, 0));
        // Who is no friend any more hears nothing that is said to him: nobody shall wait for his answer.
        foreach (var id in before.Select(static friend => friend.User.Id).Where(id => StateOf(id).isOnline && GetFriendData(id) == null))
            Learn(id, new(false, PlayerGameStates.NONE, AppService.ServerTimeStamp));
    });

    public Task<bool> GetRequestSent() =>
        FetchList(onError => Api.GetFriendList(Friend.Types.State.InviteSent, onError), reply => friendRequestsSent = Known(reply));
    public Task<bool> GetRequestReceived() =>
        FetchList(onError => Api.GetFriendList(Friend.Types.State.InviteReceived, onError), reply => friendRequestsReceived = Known(reply));
    public Task<bool> GetSuggestedFriends() => FetchList(Api.GetSuggestedFriend, reply => suggestedFriends = Known(reply));
    public Task<bool> GetGiftConfig() => Fetch(Api.GetGiftConfig, reply => giftConfigData = [.. reply.GiftData]);

    public Task<bool> GetGiftData() => Fetch(Api.GetGiftData, reply => (sendGifts, receivedGifts) = (Known(reply.GetGiftSent), Known(reply.GetGiftsReceived)));

    public Task<bool> GetMatchLogs() =>
        FetchList(onError => Api.GetMatchHistory(FriendMatches, MostMatches, UserSession.Instance.UserId, onError), reply => matches = [.. reply.MatchHistory]);

    /// <summary>Who is a friend now, and who would like to be.</summary>
    public async Task LookAround()
    {
        await GetFriendsList();
        await GetRequestReceived();
        await GetRequestSent();
    }

    /// <summary>Somebody may have written while the player was away.</summary>
    public async Task AskForNews()
    {
        if (!await GetRequestReceived()) await GetGiftData();
    }

    /// <summary>Whoever has left the game may still stand in the backend's lists, without his profile. Of somebody who stands there twice the first entry holds.</summary>
    private static List<Friend> Known(FriendList reply) =>
        [.. reply.Friends.Where(static friend => friend.User != null).DistinctBy(static friend => friend.User.Id)];

    private static List<GetGifts> Known(IEnumerable<GetGifts> gifts) =>
        [.. gifts.Where(static gift => gift.User != null).DistinctBy(static gift => gift.User.Id)];

    private async Task<bool> FetchList<T>(Func<Action<ApiResponseException>, Task<T?>> request, Action<T> take) where T : class
    {
        var failed = await Fetch(request, take);
        if (failed) ListsLost?.Invoke();
        return failed;
    }

    private async Task<bool> Fetch<T>(Func<Action<ApiResponseException>, Task<T?>> request, Action<T> take) where T : class
    {
        var failed = false;
        var reply = await request(_ => failed = true);
        if (reply != null)
        {
            take(reply);
            ListsChanged?.Invoke();
        }
        return failed || reply == null;
    }
}
