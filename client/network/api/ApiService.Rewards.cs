/*
 * Builds the requests by which a player opens chests, claims rewards, reads messages and reports
 * missions, and hands each to Send, which carries a message, or Ask, which passes plain values for
 * the address. Both lead to Run, which gives the reply, or null after a failed request.
 * How.Covered keeps the loading panel up meanwhile and shows a toast where no callback was given;
 * How.Plain leaves such a failure to the log. A reply that brings a reward raises a counter in
 * Run, so that most reads still under way are asked again.
 */
using Api;
using OnError = System.Action<Quorvale.ApiResponseException>;

namespace Quorvale;

// Kits, rewards, messages and missions.
public sealed partial class ApiService
{
    public Task<StartChestSlotReply?> StartChestSlotAsync(int kitIndex, OnError onError) =>
        Send(Routes.StartChestSlot, new() { Index = kitIndex }, How.Covered, onError);
    public Task<GlobalRewardsResp?> OpenChestSlotAsync(int index, int gems, OnError? onError) =>
        Send(Routes.OpenChestSlot, new() { Index = index, Gems = gems }, How.Covered, onError);
    /// <summary>
    /// Shares its route with the opening by gems; here Gems stays 0. Deliver remembers an
    /// unanswered request by its whole message, so 2 keys tried after an unanswered 20 gems do not
    /// reuse that number.
    /// </summary>
    public Task<GlobalRewardsResp?> OpenChestSlotKeyAsync(int index, int keys, OnError? onError) =>
        Send(Routes.OpenChestSlot, new() { Index = index, Keys = keys }, How.Covered, onError);
    public Task<ClaimFreeChestReply?> ClaimFreeChestAsync() => Send(Routes.ClaimFreeChest, new(), How.Covered);

    /// <param name="type">1 for the academy, 2 for the trophy road.</param>
    public Task<ClaimRewardReply?> ClaimRewardsAsync(int type, int value, OnError? onError = null) =>
        Send(Routes.ClaimRewards, new() { ProgressionType = type, ProgressionValue = value }, How.Covered, onError);

    /// <summary>Gives back the fee of a lost first match.</summary>
    public Task<UpdateTourCoinClaimReply?> ClaimShieldReward(string tourId, OnError? onError) =>
        Send(Routes.UpdateTourCoinClaimStatus, new() { TourId = tourId, RematchCount = Engine.Preferences.GetInt(Constants.PlayerPrefNames.RematchCounter) },
            How.Plain, onError);

    /// <summary>
    /// The tour is fixed at "0", and rewardType fills both RType and RId, so a caller cannot name a
    /// tour here.
    /// </summary>
    public Task<ClaimRewardReply?> ClaimTourRewardRequest(string rewardType, int rewardAmount, OnError? onFailure) =>
        Send(Routes.ClaimTourRewards, new() { TourId = "0", RType = rewardType, RId = rewardType, Units = rewardAmount }, How.Covered, onFailure);

    public Task<GlobalRewardsResp?> ClaimTourCompletionRewardsAsync(string tourId, OnError? onFailure) =>
        Send(Routes.ClaimTourCompletionRewards, new() { TourId = tourId }, How.Covered, onFailure);

    public Task<ClaimDailyRewardReply?> ClaimDailyRewardsAsync(OnError? onError) => Send(Routes.ClaimDailyRewards, new(), How.Covered, onError);
    /// <summary>
    /// Unlike the first claim, whose message is empty, this one must say which day it means.
    /// </summary>
    public Task<ClaimDailyRewardReply?> ClaimDailyRewardsReclaimAsync(int day, OnError? onError) =>
        Send(Routes.ClaimDailyRewards, new() { Day = day, ReClaim = true }, How.Covered, onError);
    /// <summary>
    /// True means that a reply came; what it says is not looked at.
    /// </summary>
    public async Task<bool> AnswerSurveyAsync(IEnumerable<int> chosen, OnError onError) =>
        await Send(Routes.AnswerSurvey, new() { Chosen = { chosen } }, How.Covered, onError) != null;

    public Task<SurveyDetailsReply?> GetSurveyDetailsAsync(string platform) => Ask(Routes.GetSurveyDetails, How.Covered, null, platform);
    public Task<SpinWheelDataReply?> GetSpinWheelData() => Ask(Routes.GetSpinWheelData, How.Plain, null);
    public Task<ClaimSpinWheelRewardReply?> ClaimSpinWheelReward(OnError? onError = null) => Ask(Routes.GetSpinWheelRewards, How.Plain, onError);

    public Task<AchievementDataReply?> GetAchievementProgressionAsync(OnError? onError) =>
        Send(Routes.GetAchievementProgression, new() { UserId = UserSession.Instance.UserId }, How.Plain, onError);
    public Task<AchievementUpdateReply?> UpdateUserAchievementAsync() =>
        Send(Routes.UpdateUserAchievement, new() { UserId = UserSession.Instance.UserId }, How.Plain);

    /// <param name="messageType">0 to 3: news, rewards, gifts, surveys.</param>
    public Task<ListInboxMessages?> GetInboxMessages(int messageType) => Ask(Routes.ListInboxMessages, How.Plain, null, 100, "0", messageType, 0);
    /// <summary>
    /// The string array itself becomes the list of values, so the route gets the id as one plain
    /// value, and a second id would count as a second value.
    /// </summary>
    public async Task<bool> DeleteInboxMessage(string id, OnError onFailure) =>
        await Ask(Routes.DeleteInboxMessages, How.Plain, onFailure, new[] { id }) != null;
    /// <summary>
    /// The task ends in the same way after a failure, and its type hides the reply: only onFailure
    /// tells that the code was refused.
    /// </summary>
    public Task RedeemCode(string code, OnError onFailure) => Send(Routes.RedeemCode, new() { Ids = { code } }, How.Covered, onFailure);
    /// <summary>
    /// All ids travel in one message, so they share one reply and one call of onFailure.
    /// </summary>
    public Task<GlobalRewardsResp?> ClaimInboxMessage(IEnumerable<string> ids, OnError? onFailure) =>
        Send(Routes.ClaimInboxRewards, new() { Ids = { ids } }, How.Covered, onFailure);

    public Task<GetActiveBattlePassReply?> GetActiveBattlePassAsync() => Ask(Routes.GetActiveBattlePass, How.Plain, null);
    public Task<ActiveMission?> ListLActivenessMissionRecordsAsync(int limit) => Ask(Routes.ListLActivenessMissionRecords, How.Plain, null, limit, "1");
    public Task<AMMileStoneRecordList?> ListLActivenessMissionMilestoneRecordsAsync(int limit) =>
        Ask(Routes.ListLActivenessMissionMilestoneRecords, How.Plain, null, limit, "1");
    /// <summary>
    /// With a number given, Deliver does not remember an unanswered report: the sender must keep it
    /// and repeat it under that number. Left empty, Deliver picks the number itself. The message is
    /// not cloned, so don't change it while a retry may still send it.
    /// </summary>
    public Task<Reply?> MissionAccomplishmentSync(MissionAccomplishments accomplishment, OnError? onError = null, string number = "") =>
        Send(Routes.MissionUpdate, accomplishment, How.Plain, onError, number);

    /// <summary>
    /// Only the mission varies: "7" is sent with MilestoneId "1" and Day 1.
    /// </summary>
    public Task<ClaimActivenessRewardReply?> ClaimActivenessMissionRewardsAsync(string missionId, int claimRewardType, OnError? onError) =>
        Send(Routes.ClaimActivenessRewards,
            new() { Day = 1, MissionId = missionId, MilestoneId = "1", ClaimRewardType = claimRewardType }, How.Covered, onError);

    /// <summary>
    /// The mirror of the mission claim, on the same route. For the id "1" both build the same
    /// message but for claimRewardType, so pass the right one.
    /// </summary>
    public Task<ClaimActivenessRewardReply?> ClaimActivenessMilestoneRewardsAsync(string milestoneId, int claimRewardType, OnError? onError) =>
        Send(Routes.ClaimActivenessRewards,
            new() { Day = 1, MissionId = "1", MilestoneId = milestoneId, ClaimRewardType = claimRewardType }, How.Covered, onError);
}
