using Api;
using Quorvale.Engine;
using OnError = System.Action<Quorvale.ApiResponseException>;

namespace Quorvale;

// What the player asks of the backend, and what the answer does to his record. A request that failed changes nothing.
public sealed partial class UserSession
{
    private static ApiService Api => NetworkService.ApiService;

    // --- Whatever gives something goes through the purse. Each of these answers with what came, or with nothing when it failed.

    public async Task<IReadOnlyList<Gain>?> ClaimDailyRewardsFromApi(OnError? onError = null) =>
        AllRewardGiverAndHandler.Book(await Api.ClaimDailyRewardsAsync(onError), RewardPlace.DailyGift);

    /// <summary>Claims a day again whose reward never arrived.</summary>
    public async Task<IReadOnlyList<Gain>?> ClaimDailyRewardsReclaimFromApi(int day, OnError? errorAction) =>
        AllRewardGiverAndHandler.Book(await Api.ClaimDailyRewardsReclaimAsync(day, errorAction), RewardPlace.DailyGift);

    public async Task<IReadOnlyList<Gain>?> ClaimFreeChestAsync() => AllRewardGiverAndHandler.Book(await Api.ClaimFreeChestAsync(), RewardPlace.FreeKit);

    /// <param name="track">1 for the academy, 2 for the trophy road.</param>
    public async Task<IReadOnlyList<Gain>?> ClaimProgressRewards(int track, int level, OnError? onError = null)
    {
        var gains = AllRewardGiverAndHandler.Book(await Api.ClaimRewardsAsync(track, level, onError),
            track == 1 ? RewardPlace.Academy : RewardPlace.TrophyRoad);
        if (gains != null && track != 1) AnalyticsDetail.TrophyClaim(level);
        return gains;
    }

    /// <summary>A station of the trophy road. What it announces will be seen, whatever happens next.</summary>
    public async Task<IReadOnlyList<Gain>?> ClaimStation(TrophiesMilestonesData station, OnError? onError = null)
    {
        Announcements.Expect(station);
        var kit = station.BaseRewards?.ChestBox.FirstOrDefault();
        return await ClaimProgressRewards(2, (int)station.Trophy, onError) is { } gains ? Gain.InKit(kit?.Type, kit?.Id, gains) : null;
    }

    public bool HasClaimedTour(string tourId) => myUser.CloudData.TourCapRewardsClaimed.TryGetValue(tourId, out var claimed) && claimed == 1;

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
        await Api.PurchaseItem(itemId, UserId, isOfferRunning: false, onFailure) is { Success: not false } reply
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

    /// <summary>Opens a kit: for gems or keys at once, for nothing when its time is over.</summary>
    public async Task<IReadOnlyList<Gain>?> OpenChestSlot(int index, int gems, int keys, OnError? onError) =>
        AllRewardGiverAndHandler.Book(gems == 0 && keys != 0 ? await Api.OpenChestSlotKeyAsync(index, keys, onError)
            : await Api.OpenChestSlotAsync(index, gems, onError), RewardPlace.KitSlot);

    /// <summary>Begins to unlock the kit in a slot.</summary>
    public async Task UpdateStartTimerForKit(int kitIndex)
    {
        if (await Api.StartChestSlotAsync(kitIndex, Trouble.Or("SOMETHING WENT WRONG. PLEASE TRY AGAIN")) is not { Success: true }
            || GetChest(kitIndex) is not { } kit)
            return;
        kit.StartTime = AppService.ServerTimeStamp;
        Save();
        Message.Publish(new KitStartTimerResponse(kitIndex));
    }

    /// <summary>Raises a legend's level. The answer tells new balances, not what it cost.</summary>
    public async Task UpgradeCharacter(string id, Action? onSuccess, OnError? onError)
    {
        if (await Api.UpgradeCharacterAsync(id, onError) is not { Success: true } reply || GetCharacterFromInventory(id) is not { } owned) return;
        (owned.Level, owned.Units) = (reply.Level, reply.UpdatedCard);
        foreach (var shown in myUser.Inventory.TopCharacters.Where(shown => shown.Id == id)) shown.Level = reply.Level;
        AnalyticsDetail.ItemFlowCoin(Coins - reply.UpdatedCoins, 0, 3, reply.UpdatedCoins);
        (Coins, AcademyXp, AcademyLevel) = (reply.UpdatedCoins, reply.AcademyXp, reply.AcademyLevel);
        Save();
        Message.Publish(new CharacterUpgraded(id));
        onSuccess?.Invoke();
    }

    /// <param name="onSuccess">Hears how many cards and how many wild cards there are now.</param>
    public async Task UseWildCardAsync(string characterId, int count, string type, Action<int, int>? onSuccess, OnError? onError)
    {
        if (await Api.UseWildCardAsync(characterId, count, type, onError) is { } reply) onSuccess?.Invoke(reply.UpdatedCard, reply.UpdatedWildCard);
    }

    /// <summary>At its third step the tutorial gives a kit.</summary>
    public async Task<UpdateFtueReply?> UpdateFtueAsync(int progress)
    {
        var reply = await Api.UpdateFtueAsync(progress);
        if (progress == 3 && reply is { Chest: { } kit } && reply.Index < myUser.PrivateData.Chests.Count) myUser.PrivateData.Chests[reply.Index] = kit;
        return reply;
    }

    public async Task<UpdateSquadFtueReply?> UpdateSquadFtueAsync(int squadFtueType, int squadFtueValue, OnError? onError = null)
    {
        SetSquadFtueProgress(squadFtueType, squadFtueValue);
        if (!InternetChecker.connected) return null;
        return await Api.UpdateSquadFtueAsync(new UpdateSquadFtueRequest { Swipe = myUser.Ftue.Swipe, Upgrade = myUser.Ftue.Upgrade,
            Academy = myUser.Ftue.Academy }, onError);
    }

    /// <summary>What the backend asks this player, and the address of the page that does. A page of the backend's own stands there without its host.</summary>
    /// <returns>Nothing without an answer; no survey where nobody asks anything.</returns>
    public async Task<(SurveyData? Survey, string Address)?> FindSurvey() => await GetSurveyDetailsFromApi() switch
    {
        null => null,
        { Details: [.., { Body.SUrl: { Length: > 0 } pattern } survey] } =>
            (survey, (pattern.StartsWith('/') ? AppConfig.Servers.Api : "") + pattern.Replace("{0}", Uri.EscapeDataString(UserId))
                .Replace("{1}", "").Replace("{2}", "")),
        _ => (null, ""),
    };

    /// <returns>Whether the backend has taken the answers. What they bring comes by letter.</returns>
    public async Task<bool> AnswerSurvey(IEnumerable<int> chosen)
    {
        if (!await Api.AnswerSurveyAsync(chosen, Trouble.Tell)) return false;
        AnalyticsDetail.SurveyCompleted();
        await Refresh();
        return true;
    }

    public Task<SurveyDetailsReply?> GetSurveyDetailsFromApi() => Api.GetSurveyDetailsAsync(GetCurrentPlatform());

    /// <summary>What the backend calls this kind of machine; most have no name of their own there.</summary>
    public static string GetCurrentPlatform() => OperatingSystem.IsMacOS() ? "macplayer" : "";

    /// <summary>How well the player plays in a tour: the search for an opponent goes by it. Without an answer the last word holds.</summary>
    public async Task UpdateSkill(string tourId)
    {
        if (await Api.GetSkillScoreAsync(tourId, static _ => { }) is not { } reply) return;
        (skillScore, skillTag, averageTrophyGain) = (reply.SkillScore, reply.SkillTag, reply.UserAvgTrophyGain);
    }

    /// <summary>Uses up what the player has chosen for his match.</summary>
    public async Task DeductUserConsumablesAsync(IReadOnlyList<string> chosen)
    {
        if (chosen.Count == 0 || await Api.DeductUserConsumablesAsync(chosen) is not { } reply) return;
        foreach (var id in chosen)
            if (reply.ConsumableValue.TryGetValue(id, out var units) && myUser.VirtualGoods.Consumables.FirstOrDefault(item => item.Id == id) is { } owned)
                owned.Units = units;
    }

    /// <summary>Takes the newest record. Without an answer the old one stays, and it says so.</summary>
    public async Task<bool> Refresh()
    {
        if (await Api.GetProfileDetailsAsync(forceUpdate: true, onError: static _ => { }) is not { User: { } record } reply) return false;
        UpdateCurrentUser(record);
        LoginTill = reply.LoginTill;
        return true;
    }

    /// <summary>After a match: takes the newest record, and the gear away whose time ran out meanwhile.</summary>
    public async Task RemoveGearFromInventoryAutoMatchEnd(Action? action)
    {
        await Refresh();
        RemoveGearFromInventoryAuto();
        action?.Invoke();
    }
}

/// <summary>The clock of a kit began to run.</summary>
public sealed record KitStartTimerResponse(int KitIndex);
