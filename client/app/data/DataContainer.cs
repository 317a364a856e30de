using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Where the game's data lives while it runs: what the backend says of legends, tours, kits, items and rewards.</summary>
public sealed class DataContainer
{
    public static DataContainer Instance => Game.Service<DataContainer>();

    public CharacterFixedDataHolder allCharactersDataHolderObj { get; } = new();
    public RarityHolder rarityHolder { get; } = new();
    public AcademyHolder academyHolder { get; } = new();
    public TrophyHolder trophyHolder { get; } = new();
    public DailyRewardHolder dailyRewardHolder { get; } = new();
    public GlobalInventoryHolder globalInventoryHolder { get; } = new();
    public InventoryBundlesHolder inventoryBundlesHolder { get; } = new();
    public LeaderboardConfigHolder leaderboardConfigHolder { get; } = new();
    public BalancingValueHolder balancingValueHolder { get; } = new();
    public ChestHolder chestHolder { get; } = new();
    public ToursDataContainer toursData { get; } = new();
    public InboxData inboxData { get; } = new();
    public MissionData missionData { get; } = new();
    public FriendsData friendsData { get; } = new();

    // Written by hand and read anew with the other tables.

    public LoadingScreenData LoadingScreenData => LoadingScreenData.Current;
    public NotificationDetail[] pushNotificationData => Tables.Get<NotificationDetail[]>("notifications");

    // Kept as they came, for the features that read them. Absent until the backend has spoken.

    public GetCharAttributesReply? attributeLevelValueHolder { get; set; }
    public GetGearAttributesReply? gearAttributeFuntionalityLibary { get; set; }
    public BowlingClassVariationReply? bowlingMeterDataHolder { get; set; }
    public BotConfigTourWiseReply? battingBotDataHolder { get; set; }
    public GetGameConfigDataReply? getGameConfigDataReply { get; set; }
    public TourWiseData? skillBasedMatchMakingConfig { get; set; }

    /// <summary>A number that the backend sets, by its group and name.</summary>
    public int GetConfigValue(string group, string name, int otherwise) =>
        getGameConfigDataReply?.Config?.Custom is { } custom && custom.TryGetValue(group, out var values) && values.Values.TryGetValue(name, out var value)
            ? value : otherwise;
}
