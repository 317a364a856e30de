/*
 * Carries a match against the computer from its stadium and opponent to the report of its result,
 * and reads or updates skill scores, character stats and match history. The search for a bot takes
 * a stadium id, so the stadium has to be settled first. Requests with a body go through Send,
 * plain questions through Ask.
 */
using Api;
using OnError = System.Action<Quorvale.ApiResponseException>;

namespace Quorvale;

// Matches against the computer, and what is remembered of all matches.
public sealed partial class ApiService
{
    public Task<GetBotStadiumReply?> GetStadiumForBotAsync(int tourIndex, string tourId, int matchType, OnError? onError = null) =>
        Send(Routes.GetStadiumForBot, new() { TourIndex = tourIndex, TourId = tourId, MatchType = matchType }, How.Plain, onError);

    /// <summary>
    /// The team is put into the request as the caller built it, and must not be null, since this
    /// names it as a required part.
    /// </summary>
    public Task<GetRandomBotReply?> GetRandomBotAsync(int tourIndex, string tourId, TeamDataBot team, int matchType,
        string stadiumId, OnError? onError = null) =>
        Send(Routes.GetRandomBot, new() { TourIndex = tourIndex, TourId = tourId, TeamData = team, MatchType = matchType,
            StadiumId = stadiumId }, How.Plain, onError);

    /// <summary>Tells whom the player is about to meet.</summary>
    public Task<BotMatchSquadHistoryReply?> UpdateBotLogDataAsync(BotMatchSquadHistoryRequest opponent, OnError? onError = null) =>
        Send(Routes.UpdateBotLogData, opponent, How.Plain, onError);

    /// <param name="result">Its process id makes it count once, however often it is reported.</param>
    public Task<BotMatchEndReply?> GetBotRewardsAsync(BotMatchEndRequest result, OnError? onError) => Send(Routes.GetBotRewards, result, How.Plain, onError);

    /// <summary>
    /// Names the tour but no player, as does UpdateSkillScoreAsync.
    /// </summary>
    public Task<GetSkillScoreReply?> GetSkillScoreAsync(string tourId, OnError? onError) =>
        Send(Routes.GetSkillScore, new() { TourId = tourId }, How.Plain, onError);
    /// <summary>
    /// The score is sent just as the caller worked it out; nothing is added up or limited here.
    /// </summary>
    public Task<UpdateSkillScoreReply?> UpdateSkillScoreAsync(string tourId, float skillScore, OnError? onError) =>
        Send(Routes.UpdateSkillScore, new() { TourId = tourId, SkillScore = skillScore }, How.Plain, onError);

    /// <summary>
    /// A null id is passed on as null. GetProfileDetailsAsync would put the player's own id in its
    /// place, unless told to force the update.
    /// </summary>
    public Task<GetCharacterStatsReply?> GetCharacterStatsAsync(string? userId, OnError? onFailure) =>
        Ask(Routes.GetCharacterStats, How.Plain, onFailure, userId);
    /// <summary>
    /// The number marks the request itself. A caller that repeats an update should give the same
    /// number again, so that the backend acts on it once.
    /// </summary>
    public Task<UpdateCharacterStatsReply?> UpdateCharacterStatsAsync(UpdateCharacterStatsRequest request, OnError? onFailure, string number = "") =>
        Send(Routes.UpdateCharacterStats, request, How.Plain, onFailure, number);

    /// <param name="logType">1 for the player's own log, 2 for that of a friend.</param>
    public Task<MatchHistoryReply?> GetMatchHistory(int logType, int limit, string userId, OnError? onFailure) =>
        Ask(Routes.GetMatchHistory, How.Covered, onFailure, userId, limit, "0", logType);
}
