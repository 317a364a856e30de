using Api;
using OnError = System.Action<Quorvale.ApiResponseException>;

namespace Quorvale;

// What is the same for all players: the loader asks for it once, and again when a version has risen.
public sealed partial class ApiService
{
    /// <summary>The version of each set of static data.</summary>
    public Task<GetStaticVersionReply2?> GetStaticVersionAsync() => Ask(Routes.GetStaticVersion2, How.Fresh | How.Stubborn, null);

    public Task<GetCharacterReply?> GetCharactersAsync() => Send(Routes.GetCharacters, new() { Enabled = true }, How.Fresh | How.Stubborn);
    public Task<GetRaritiesReply?> GetRarityAsync() => Send(Routes.GetCharRarities, new(), How.Fresh | How.Stubborn);
    public Task<GetCharAttributesReply?> GetCharAttributesAsync() => Ask(Routes.GetCharAttributes, How.Fresh | How.Stubborn, null);
    public Task<GetGearAttributesReply?> GetGearAttributesAsync() => Ask(Routes.GetGearAttributes, How.Fresh | How.Stubborn, null);
    public Task<GetGameConfigDataReply?> GetConfigAsync() => Ask(Routes.GetConfig, How.Fresh | How.Stubborn, null);
    public Task<GetGlobalMetaReply?> GetGlobalMetaAsync(string metaType) => Ask(Routes.GetGlobalMeta, How.Fresh, null, metaType);
    public Task<BowlingClassVariationReply?> GetBowlingMeterDataAsync() => Ask(Routes.GetBowlerClassVariationData, How.Fresh | How.Stubborn, null);
    public Task<TourWiseData?> GetSkillSystemConfigAsync() => Ask(Routes.GetSkillSystemConfig, How.Fresh | How.Stubborn, null);
    public Task<BotConfigTourWiseReply?> GetBotConfigTourWiseAsync() => Ask(Routes.FetchBotConfigTourWise, How.Fresh | How.Stubborn, null);
    public Task<TourDetailsReply?> GetTourDetailsAsync() => Ask(Routes.GetTourDetails, How.Fresh | How.Stubborn, null);
    public Task<GetAcademyReply?> GetAcademyAsync() => Ask(Routes.GetAcademyMilestone, How.Fresh | How.Stubborn, null);
    public Task<TrophyObjects?> GetTrophyAsync() => Send(Routes.GetTrophyProgression, new() { Limit = 100 }, How.Fresh | How.Stubborn);
    public Task<GetChestReply?> GetChestAsync() => Send(Routes.GetChests, new(), How.Fresh | How.Stubborn);
    public Task<GetDailyRewardReply?> GetDailyRewardAsync() => Send(Routes.GetDailyRewards, new(), How.Fresh);
    public Task<GetLeaderboardListReply?> GetLeaderboardConfigAsync() => Send(Routes.ListLeaderBoard, new() { Limit = 100 }, How.Fresh | How.Stubborn);
    public Task<InventoryBundleItemReply?> GetInventoryBundlesAsync() => Ask(Routes.GetInventoryBundleItems, How.Fresh | How.Stubborn, null, "", null, 100, 0);

    public Task<GlobalInventoryCostumeTauntGearReply?> GetGlobalInventoryAsync() => Send(Routes.GetCostumeTauntGearGlobalData, new()
    {
        Parameters = { "Costume", "TeamTaunt", "TeamGear", "Consumable", "Game_Play_Items", "TeamBadge", "Emotes" },
        Limit = 1000,
    }, How.Fresh | How.Stubborn);

    public Task<GetCharacterStatsThresholdReply?> GetCharacterStatsThresholdAsync(OnError? onFailure) => Ask(Routes.GetCharacterStatsThreshold, How.Stubborn, onFailure);
}
