/*
 * Builds the requests for league standings, leaderboards and events, and hands them to Send, which
 * takes a message, or to Ask, which takes loose values. The player's id comes from UserSession
 * through Me, or through Or where a caller may name somebody else. Tours come from the caller or
 * from DataContainer, and not in one form: league scores carry the tour index, event entries a
 * number one higher.
 */
using Api;
using OnError = System.Action<Quorvale.ApiResponseException>;

namespace Quorvale;

// Leagues, leaderboards and events.
public sealed partial class ApiService
{
    /// <summary>
    /// Read at each use and not kept, so a request carries the id that the session holds at that
    /// moment.
    /// </summary>
    private static string Me => UserSession.Instance.UserId;

    public Task<UserLeagueRecordsReply?> GetCurrentLeagueInfo(OnError? onFailure) =>
        Send(Routes.ListUserLeagueRecords, new() { UserId = Me }, How.Plain, onFailure);
    /// <summary>
    /// Takes the same request as GetCurrentLeagueInfo; only the route makes it the league before.
    /// </summary>
    public Task<UserLeagueRecordsReply?> GetLastLeagueInfo(OnError? onFailure) =>
        Send(Routes.ListLastUserLeagueRecords, new() { UserId = Me }, How.Plain, onFailure);
    public Task<GetLeagueListReply?> GetAllLeagueData(OnError? onFailure) => Send(Routes.ListLeague, new() { UserId = Me }, How.Plain, onFailure);
    public Task<JoinLeagueReply?> JoinLeague(OnError? onFailure) => Send(Routes.JoinLeague, new() { UserId = Me }, How.Plain, onFailure);
    public Task<GetPlayerLeagueRankReply?> GetPlayerLeagueRank(OnError? onFailure) => Ask(Routes.GetPlayerLeagueRank, How.Plain, onFailure, Me);

    /// <summary>Asks whether the last match counts in the table. The backend has settled it itself: nothing grows by this.</summary>
    /// <param name="userId">The player himself where it is empty; then it is about the tour that he has chosen.</param>
    public async Task<UserLeagueScoreReply?> SetUserScore(string? userId, int highestTour, int score, OnError? onFailure)
    {
        // Both values are replaced together, so the tour passed in is dropped when the id is null
        // or empty. With a current tour index of 2, SetUserScore("", 5, 120) sends tour 2 and
        // score 120; with an id given, tour 5 is sent.
        if (string.IsNullOrEmpty(userId)) (userId, highestTour) = (Me, DataContainer.Instance.toursData.currentTourIndex);
        return await Send(Routes.UpdateUserLeagueScore, new() { Score = score, HighestTourUnlocked = highestTour, UserId = userId }, How.Plain, onFailure);
    }

    /// <summary>
    /// Unlike the other league calls, this one names no player in its request.
    /// </summary>
    public Task<GlobalRewardsResp?> ClaimLeagueReward(OnError? onFailure) => Ask(Routes.ClaimLeagueRewards, How.Plain, onFailure);

    /// <summary>
    /// The values are told apart by their place alone. The null holds the second place: without it
    /// limit, cursor and expiry would each move up by one.
    /// </summary>
    public Task<LeaderboardRecordList?> GetLeaderboardRecordAsync(string leaderboardId, int? limit, string? cursor, string? expiry) =>
        Ask(Routes.ListLeaderboardRecords, How.Plain, null, leaderboardId, null, limit, cursor, expiry, "GLOBAL_LB");

    /// <summary>Where the player stands himself.</summary>
    public Task<LeaderboardRecord?> GetLeaderboardUserRankAsync(string leaderboardId) => Ask(Routes.GetLeaderboardUserRank, How.Plain, null, leaderboardId);

    /// <summary>
    /// The id is sent as given: an empty one does not become the player's own here, as it does in
    /// EnterThisEvent.
    /// </summary>
    public Task<ClaimRewardReply?> LeaderboardClaimRewardsAsync(string leaderboardId, string userId) =>
        Send(Routes.LeaderboardClaimRewards, new() { LeaderboardId = leaderboardId, UserId = userId }, How.Covered);

    public Task<GetCurrentAndLastEndedEventsResponse?> CurrentAndLastTopScorer(OnError? onFailure) => Ask(Routes.ListEvent, How.Plain, onFailure, "");
    public Task<LeaderboardRecordList?> AnyEventLeaderboard(string eventId, OnError? onFailure) =>
        Ask(Routes.EventLeaderBoard, How.Plain, onFailure, Me, eventId);
    public Task<PlayerEventEntryResponse?> GetPlayerEventEntry(string eventId, OnError? onFailure) =>
        Ask(Routes.PlayerEventEntry, How.Wondering, onFailure, Me, eventId);
    /// <summary>
    /// The caller fills in the whole request, ids included; nothing is added here.
    /// </summary>
    public Task<SetCharacterStateResponse?> SetCharacterStateAsync(SetDCharacterStateRequest request, OnError? onFailure) =>
        Send(Routes.SetCharacterState, request, How.Plain, onFailure);
    public Task<PurchaseCharacterResponse?> PurchaseCharacterEvents(PurchaseCharacterRequest request, OnError? onFailure) =>
        Send(Routes.PurchaseCharacter, request, How.Plain, onFailure);

    /// <summary>
    /// The tour goes out as text and one higher than GetHighestUnlockedTour returns: 0 becomes "1",
    /// 3 becomes "4".
    /// </summary>
    public Task<EnterEventResponse?> EnterThisEvent(string eventId, int eventType, OnError? onFailure, string? playerId = null) => Send(Routes.EnterEvent, new()
    {
        PlayerId = Or(playerId), EventId = eventId, TourId = (DataContainer.Instance.toursData.GetHighestUnlockedTour() + 1).ToString(), EntryType = eventType,
    }, How.Plain, onFailure);

    /// <summary>
    /// The match index is sent as it is, without the one that EnterThisEvent adds to the tour:
    /// index 0 stays match number 0.
    /// </summary>
    public Task<PlayMatchResponse?> PostTopScorerEventMatchResult(string eventId, int eventMatchIndex, string stadiumName, int runScored,
        OnError? onFailure, string? playerId = null) =>
        Send(Routes.PlayMatch, new()
        {
            PlayerId = Or(playerId), EventId = eventId, Match = new MatchResult { MatchNumber = eventMatchIndex, Runs = runScored, Stadium = stadiumName },
        }, How.Plain, onFailure);

    public Task<GlobalRewardsResp?> ClaimRewardEvents(string eventId, string leaderboardId, string tourId, OnError? onFailure) =>
        Send(Routes.ClaimRewardAPI, new() { PlayerId = Me, EventId = eventId, LeaderboardId = leaderboardId, TourId = tourId }, How.Plain, onFailure);

    /// <summary>
    /// Carries the same four ids as ClaimRewardEvents, and the claim state besides. The tour id is
    /// passed on unchanged in both, so the caller must bring it in the form that the backend
    /// expects.
    /// </summary>
    public Task<GenericResponse?> UpdateEventRewardState(string eventId, string leaderboardId, string tourId, int claimState, OnError? onFailure) =>
        Send(Routes.UpdateEventRewardState,
            new() { PlayerId = Me, EventId = eventId, LeaderboardId = leaderboardId, TourId = tourId, Claim = claimState }, How.Plain, onFailure);

    /// <summary>
    /// The tour goes first in the address values, the reverse of this method's own parameters. Both
    /// are integers, so the compiler would not notice a swap.
    /// </summary>
    public Task<GetTeamBotDataResponse?> GetEventTeamBotAsync(int matchIndex, int tour, OnError? onFailure) =>
        Ask(Routes.GetEventTeamBot, How.Plain, onFailure, tour, matchIndex);

    /// <summary>
    /// Catches the empty string as well as null; with ?? alone an empty id would be sent as the
    /// player's.
    /// </summary>
    private static string Or(string? playerId) => string.IsNullOrEmpty(playerId) ? Me : playerId;
}
