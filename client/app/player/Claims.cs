using Api;
using OnError = System.Action<Quorvale.ApiResponseException>;

namespace Quorvale;

/// <summary>
/// What the player takes that waits for him, and what he buys. Each of these answers with what came, or with nothing when it failed; then
/// nothing has changed.
/// </summary>
public sealed class Claims(UserSession player)
{
    private static ApiService Api => NetworkService.ApiService;

    /// <summary>Levels of the trophy road whose rewards were claimed.</summary>
    public List<int> TrophyClaimedLevel { get; private set; } = [];

    /// <summary>1 once the gems for the first match are taken.</summary>
    public int tourRewardClaim { get; private set; }

    public (int Day, long Time) DailyRewardInfo => (player.myUser.PrivateData.LastDailyRewardClaimed, player.myUser.PrivateData.LastDailyRewardTime);

    /// <summary>The player's record is a new one.</summary>
    public void TakeUp() => (TrophyClaimedLevel, tourRewardClaim) = ([.. player.myUser.TrophyLevelClaimed], player.myUser.TourRewardClaimed);

    public async Task<IReadOnlyList<Gain>?> ClaimDailyRewardsFromApi(OnError? onError = null) =>
        AllRewardGiverAndHandler.Book(await Api.ClaimDailyRewardsAsync(onError), RewardPlace.DailyGift);

    /// <summary>Claims a day again whose reward never arrived.</summary>
    public async Task<IReadOnlyList<Gain>?> ClaimDailyRewardsReclaimFromApi(int day, OnError? errorAction) =>
        AllRewardGiverAndHandler.Book(await Api.ClaimDailyRewardsReclaimAsync(day, errorAction), RewardPlace.DailyGift);

    /// <param name="track">A <see cref="ProgressTrack"/>.</param>
    public async Task<IReadOnlyList<Gain>?> ClaimProgressRewards(int track, int level, OnError? onError = null)
    {
        var gains = AllRewardGiverAndHandler.Book(await Api.ClaimRewardsAsync(track, level, onError),
            track == ProgressTrack.Academy ? RewardPlace.Academy : RewardPlace.TrophyRoad);
        if (gains != null && track == ProgressTrack.TrophyRoad) AnalyticsDetail.TrophyClaim(level);
        return gains;
    }

    /// <summary>A station of the trophy road. What it announces will be seen, whatever happens next.</summary>
    public async Task<IReadOnlyList<Gain>?> ClaimStation(TrophiesMilestonesData station, OnError? onError = null)
    {
        Announcements.Expect(station);
        var kit = station.BaseRewards?.ChestBox.FirstOrDefault();
        return await ClaimProgressRewards(ProgressTrack.TrophyRoad, (int)station.Trophy, onError) is { } gains ? Gain.InKit(kit?.Type, kit?.Id, gains) : null;
    }

    public bool HasClaimedTour(string tourId) => player.myUser.CloudData.TourCapRewardsClaimed.TryGetValue(tourId, out var claimed) && claimed == 1;

    /// <summary>What a tour gives whose last trophy is won.</summary>
    public async Task<IReadOnlyList<Gain>?> ClaimTourCompletion(string tourId, OnError? onFailure) =>
        AllRewardGiverAndHandler.Book(await Api.ClaimTourCompletionRewardsAsync(tourId, onFailure), RewardPlace.Tour);

    /// <summary>The gems for the first match.</summary>
    public async Task<IReadOnlyList<Gain>?> ClaimTraining(OnError? onFailure)
    {
        var gains = AllRewardGiverAndHandler.Book(await Api.ClaimTourRewardRequest("gems", AppConfig.TrainingRewardGems, onFailure), RewardPlace.Tour);
        if (gains == null) return null;
        tourRewardClaim = 1;
        AnalyticsDetail.ClaimTrainingGems();
        return gains;
    }

    /// <summary>Buys in the shop.</summary>
    public async Task<IReadOnlyList<Gain>?> Purchase(MarketPurchaseItemRequest what) =>
        AllRewardGiverAndHandler.Book(await Api.PurchaseMarketItems(null, what), RewardPlace.Shop);

    /// <summary>Buys an item of the catalogue: clothes, gear, a badge, a taunt.</summary>
    public async Task<IReadOnlyList<Gain>?> PurchaseItem(string itemId, OnError? onFailure) =>
        await Api.PurchaseItem(itemId, player.UserId, isOfferRunning: false, onFailure) is { Success: not false } reply
        ? AllRewardGiverAndHandler.Book(reply, RewardPlace.Wardrobe) : null;

    /// <summary>Takes the gift out of a letter.</summary>
    /// <param name="from">The thanks for a survey lie in one, too.</param>
    public async Task<IReadOnlyList<Gain>?> ClaimLetter(string id, OnError? onFailure, RewardPlace from = RewardPlace.Letter) =>
        AllRewardGiverAndHandler.Book(await Api.ClaimInboxMessage([id], onFailure), from);

    /// <summary>The prize of the table of trophies.</summary>
    public async Task<IReadOnlyList<Gain>?> OnLbRewardClaim(string leaderboardId) =>
        AllRewardGiverAndHandler.Book(await Api.LeaderboardClaimRewardsAsync(leaderboardId, ""), RewardPlace.Table);

    /// <summary>What last week's place in the league has won.</summary>
    public async Task<IReadOnlyList<Gain>?> ClaimLeagueReward() =>
        AllRewardGiverAndHandler.Book(await LeagueApiFetch.Instance!.ClaimLeagueReward(), RewardPlace.Table);

    /// <summary>The prize of an event that has ended.</summary>
    public async Task<IReadOnlyList<Gain>?> ClaimEventReward(string eventId, string leaderboardId, string tourId) =>
        AllRewardGiverAndHandler.Book(await Api.ClaimRewardEvents(eventId, leaderboardId, tourId, Trouble.Tell), RewardPlace.Table);
}
