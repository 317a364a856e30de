/*
 * Fetches the game's shared tables, such as characters, rarities, chests and tours, with one
 * request for each call. Nothing is kept here: the reply goes straight to the caller, who must be
 * ready for null. These requests run as How.Plain, so no panel covers the screen, and a failure
 * without a callback shows only in the log.
 */
using Api;
using OnError = System.Action<Quorvale.ApiResponseException>;

namespace Quorvale;

// What is the same for all players: the loader asks for it once, and again when a version has risen.
public sealed partial class ApiService
{
    /// <summary>The version of each set of static data.</summary>
    public Task<GetStaticVersionReply2?> GetStaticVersionAsync() => Ask(Routes.GetStaticVersion2, How.Plain, null);

    public Task<GetCharacterReply?> GetCharactersAsync() => Send(Routes.GetCharacters, new() { Enabled = true }, How.Plain);
    public Task<GetRaritiesReply?> GetRarityAsync() => Send(Routes.GetCharRarities, new(), How.Plain);
    public Task<GetCharAttributesReply?> GetCharAttributesAsync() => Ask(Routes.GetCharAttributes, How.Plain, null);
    public Task<GetGearAttributesReply?> GetGearAttributesAsync() => Ask(Routes.GetGearAttributes, How.Plain, null);
    public Task<GetGameConfigDataReply?> GetConfigAsync() => Ask(Routes.GetConfig, How.Plain, null);
    /// <summary>
    /// The kind of data stands in the address, so each kind needs its own call.
    /// </summary>
    public Task<GetGlobalMetaReply?> GetGlobalMetaAsync(string metaType) => Ask(Routes.GetGlobalMeta, How.Plain, null, metaType);
    public Task<BowlingClassVariationReply?> GetBowlingMeterDataAsync() => Ask(Routes.GetBowlerClassVariationData, How.Plain, null);
    public Task<TourWiseData?> GetSkillSystemConfigAsync() => Ask(Routes.GetSkillSystemConfig, How.Plain, null);
    public Task<BotConfigTourWiseReply?> GetBotConfigTourWiseAsync() => Ask(Routes.FetchBotConfigTourWise, How.Plain, null);
    public Task<TourDetailsReply?> GetTourDetailsAsync() => Ask(Routes.GetTourDetails, How.Plain, null);
    public Task<GetAcademyReply?> GetAcademyAsync() => Ask(Routes.GetAcademyMilestone, How.Plain, null);
    /// <summary>
    /// Asks once, with a limit of 100 and no place to go on from; nothing here fetches a further
    /// page.
    /// </summary>
    public Task<TrophyObjects?> GetTrophyAsync() => Send(Routes.GetTrophyProgression, new() { Limit = 100 }, How.Plain);
    public Task<GetChestReply?> GetChestAsync() => Send(Routes.GetChests, new(), How.Plain);
    public Task<GetDailyRewardReply?> GetDailyRewardAsync() => Send(Routes.GetDailyRewards, new(), How.Plain);
    public Task<GetLeaderboardListReply?> GetLeaderboardConfigAsync() => Send(Routes.ListLeaderBoard, new() { Limit = 100 }, How.Plain);
    /// <summary>
    /// The four values are matched by position, so the empty string and the null must stay to keep
    /// 100 and 0 in their places.
    /// </summary>
    public Task<InventoryBundleItemReply?> GetInventoryBundlesAsync() => Ask(Routes.GetInventoryBundleItems, How.Plain, null, "", null, 100, 0);

    /// <summary>
    /// Seven kinds share one request and one limit of 1000. A new kind has to be named in this list
    /// to be asked for.
    /// </summary>
    public Task<GlobalInventoryCostumeTauntGearReply?> GetGlobalInventoryAsync() => Send(Routes.GetCostumeTauntGearGlobalData, new()
    {
        Parameters = { "Costume", "TeamTaunt", "TeamGear", "Consumable", "Game_Play_Items", "TeamBadge", "Emotes" },
        Limit = 1000,
    }, How.Plain);

    /// <summary>
    /// Takes a callback, which hears the reason before the caller gets null.
    /// </summary>
    public Task<GetCharacterStatsThresholdReply?> GetCharacterStatsThresholdAsync(OnError? onFailure) =>
        Ask(Routes.GetCharacterStatsThreshold, How.Plain, onFailure);
}
