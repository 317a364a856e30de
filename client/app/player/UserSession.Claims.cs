using Api;
using Quorvale.Engine;
using OnError = System.Action<Quorvale.ApiResponseException>;

namespace Quorvale;

// What the player asks of the backend, and what the answer does to his record. A request that failed changes nothing.
public sealed partial class UserSession
{
    private static ApiService Api => NetworkService.ApiService;

    public async Task<ClaimDailyRewardReply?> ClaimDailyRewardsFromApi()
    {
        if (Take(await Api.ClaimDailyRewardsAsync()) is not { } reply) return null;
        // The next day begins now.
        (myUser.PrivateData.LastDailyRewardClaimed, myUser.PrivateData.LastDailyRewardTime) = (reply.Day, AppService.ServerTimeStamp);
        return reply;
    }

    /// <summary>Claims a day again whose reward never arrived.</summary>
    public async Task<ClaimDailyRewardReply?> ClaimDailyRewardsReclaimFromApi(int day, OnError? errorAction)
    {
        var reply = Take(await Api.ClaimDailyRewardsReclaimAsync(day, errorAction));
        foreach (var character in reply?.Characters ?? [])
            if (DataContainer.Instance.allCharactersDataHolderObj.GetCharacterById(character.Id) is { } known) known.isFirst = false;
        return reply;
    }

    /// <summary>The kit's own screen adds its coins and gems while it shows them.</summary>
    public async Task<ClaimFreeChestReply?> ClaimFreeChestAsync()
    {
        var reply = await Api.ClaimFreeChestAsync();
        foreach (var character in reply?.Characters ?? []) AddCharacterToInventory(character.Id, character.Units, "8");
        return reply;
    }

    /// <param name="track">1 for the academy, 2 for the trophy road.</param>
    public async Task<ClaimRewardReply?> ClaimProgressRewards(int track, int level)
    {
        if (await Api.ClaimRewardsAsync(track, level) is not { } reply) return null;
        AddCoins(reply.Coin);
        AddGems(reply.Gems);
        Grant(track == 1 ? "7" : "6", reply.Characters, reply.Costumes, reply.BundleIds, reply.Gears, reply.Taunts);
        Store(reply.Consumable, reply.Keys);
        return reply;
    }

    public bool HasClaimedTour(string tourId) => myUser.CloudData.TourCapRewardsClaimed.TryGetValue(tourId, out var claimed) && claimed == 1;

    /// <summary>What a tour gives whose last trophy is won. Its kit comes apart, to be opened on its own.</summary>
    public async Task<GlobalRewardsResp?> ClaimTourCompletion(string tourId, OnError? onFailure)
    {
        if (await Api.ClaimTourCompletionRewardsAsync(tourId, onFailure) is not { } reply) return null;
        myUser.CloudData.TourCapRewardsClaimed[tourId] = 1;
        TakeWithKits(reply, "11");
        return reply;
    }

    /// <summary>Buys in the shop. The gems that it costs are the backend's price, which the shop has shown.</summary>
    public async Task<GlobalRewardsResp?> Purchase(MarketPurchaseItemRequest what, int gems)
    {
        if (await Api.PurchaseMarketItems(null, what) is not { } reply) return null;
        Gems -= gems;
        TakeWithKits(reply, "12");
        return reply;
    }

    /// <summary>Takes the gift out of a letter.</summary>
    public async Task<GlobalRewardsResp?> ClaimLetter(string id, OnError? onFailure)
    {
        if (await Api.ClaimInboxMessage([id], onFailure) is not { } reply) return null;
        TakeWithKits(reply, "13");
        return reply;
    }

    /// <summary>Credits a reward with all that its kits hold.</summary>
    private void TakeWithKits(GlobalRewardsResp reply, string reason)
    {
        Earn(reply.Coin + reply.ChestKits.Sum(static kit => kit.Coin), reply.Gems + reply.ChestKits.Sum(static kit => kit.Gems), reason);
        Grant(reason, reply.Characters.Concat(reply.ChestKits.SelectMany(static kit => kit.Characters)), reply.Costumes, reply.BundleIds, reply.Gears, reply.Taunts, reply.Emotes);
        foreach (var badge in reply.TeamBadges) AddProfileBadge(badge);
    }

    public async Task<ClaimRewardReply?> OnLbRewardClaim(string leaderboardId)
    {
        if (await Api.LeaderboardClaimRewardsAsync(leaderboardId, "") is not { } reply) return null;
        Earn(reply.Coin, reply.Gems, "9");
        Grant("9", reply.Characters, reply.Costumes, reply.BundleIds, reply.Gears, reply.Taunts);
        return reply;
    }

    /// <summary>What last week's place in the league has won, with all that lies in its kit.</summary>
    public async Task<GlobalRewardsResp?> ClaimLeagueReward()
    {
        if (await LeagueApiFetch.Instance!.ClaimLeagueReward() is not { } reply) return null;
        foreach (var kit in reply.ChestKits)
        {
            (reply.Coin, reply.Gems) = (reply.Coin + kit.Coin, reply.Gems + kit.Gems);
            reply.Characters.Add(kit.Characters);
        }
        Earn(reply.Coin, reply.Gems, "9");
        Grant("9", reply.Characters, reply.Costumes, reply.BundleIds, reply.Gears, reply.Taunts, reply.Emotes);
        return reply;
    }

    /// <summary>The prize of an event that has ended.</summary>
    public async Task<GlobalRewardsResp?> ClaimEventReward(string eventId, string leaderboardId, string tourId)
    {
        if (await Api.ClaimRewardEvents(eventId, leaderboardId, tourId, static _ => { }) is not { } reply) return null;
        TakeWithKits(reply, "9");
        return reply;
    }

    /// <summary>Takes a mission's reward that has come already.</summary>
    public ClaimActivenessRewardReply OnMissionRewardClaim(ClaimActivenessRewardReply reply)
    {
        Earn(reply.Coin, reply.Gems, "10");
        Grant("10", reply.Characters, reply.Costumes, reply.BundleIds, reply.Gears, reply.Taunts);
        Store(reply.Consumables, reply.ChestKeys);
        return reply;
    }

    /// <summary>Opens a kit: for gems or keys at once, for nothing when its time is over. The kit's own screen adds coins and gems.</summary>
    public async Task<GlobalRewardsResp?> OpenChestSlot(int index, int gems, int keys, OnError? onError)
    {
        var reply = gems == 0 && keys != 0 ? await Api.OpenChestSlotKeyAsync(index, keys, onError) : await Api.OpenChestSlotAsync(index, gems, onError);
        if (reply == null) return null;
        ChestKeys -= gems == 0 ? keys : 0;
        Grant("4", reply.Characters, reply.Costumes, reply.BundleIds, reply.Gears, reply.Taunts, reply.Emotes);
        ResetChest(index);
        Save();
        return reply;
    }

    /// <summary>Begins to unlock the kit in a slot.</summary>
    public async Task UpdateStartTimerForKit(int kitIndex)
    {
        if (await Api.StartChestSlotAsync(kitIndex) is not { Success: true } || GetChest(kitIndex) is not { } kit)
        {
            GenericToastMsg.Instance.ShowToast(ToastIcon.Error, InternetChecker.connected ? "SOMETHING WENT WRONG. PLEASE TRY AGAIN" : "CHECK INTERNET CONNECTION");
            return;
        }
        kit.StartTime = AppService.ServerTimeStamp;
        Save();
        Message.Publish(new KitStartTimerResponse(kitIndex));
        PushNotificationManager.Instance.ScheduleNotification(NotificationType.Chest, Constants.NotificationMessage.Chest_Open,
            TimeUtils.GetUnixToLocalTime(kit.StartTime + kit.Duration), $"Chest_Slot_{kitIndex}");
    }

    /// <summary>Raises a legend's level. The answer tells new balances, not what it cost.</summary>
    public async Task UpgradeCharacter(string id, Action? onSuccess, OnError? onError)
    {
        if (await Api.UpgradeCharacterAsync(id, onError) is not { Success: true } reply || GetCharacterFromInventory(id) is not { } owned) return;
        (owned.Level, owned.Units) = (reply.Level, reply.UpdatedCard);
        AnalyticsDetail.ItemFlow("coin", Coins - reply.UpdatedCoins, 0, "3", reply.UpdatedCoins);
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
        if (progress == 3 && reply?.Chest != null && myUser.PrivateData.Chests.Count > 0) myUser.PrivateData.Chests[0] = reply.Chest;
        return reply;
    }

    public async Task<UpdateSquadFtueReply?> UpdateSquadFtueAsync(int squadFtueType, int squadFtueValue, OnError? onError = null)
    {
        SetSquadFtueProgress(squadFtueType, squadFtueValue);
        if (!InternetChecker.connected) return null;
        return await Api.UpdateSquadFtueAsync(new UpdateSquadFtueRequest { Swipe = myUser.Ftue.Swipe, Upgrade = myUser.Ftue.Upgrade, Academy = myUser.Ftue.Academy }, onError);
    }

    public Task<SurveyDetailsReply?> GetSurveyDetailsFromApi() => Api.GetSurveyDetailsAsync("desktop");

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
        foreach (var (id, units) in reply.ConsumableValue)
            if (myUser.VirtualGoods.Consumables.FirstOrDefault(item => item.Id == id) is { } owned) owned.Units = units;
    }

    /// <summary>After a match: takes the newest record, and the gear away whose time ran out meanwhile.</summary>
    public async Task RemoveGearFromInventoryAutoMatchEnd(Action? action)
    {
        var reply = await Api.GetProfileDetailsAsync(forceUpdate: true, onError: static _ => { });
        UpdateCurrentUser(reply?.User);
        RemoveGearFromInventoryAuto();
        action?.Invoke();
    }

    private ClaimDailyRewardReply? Take(ClaimDailyRewardReply? reply)
    {
        if (reply == null) return null;
        Earn(reply.Coins, reply.Gems, "5");
        Grant("5", reply.Characters, reply.Costumes, reply.BundleIds, reply.Gears, reply.Taunts, reply.Emotes);
        Store(reply.Consumable, reply.Keys);
        return reply;
    }

    /// <param name="keys">The new balance; 0 when there came none.</param>
    private void Store(IEnumerable<KeyValuePair<string, int>> boosters, int keys)
    {
        foreach (var (booster, count) in boosters) AddConsumableToInventory(booster, count);
        if (keys > 0) ChestKeys = keys;
    }

    private void Earn(int coins, int gems, string reason)
    {
        AnalyticsDetail.ItemFlow("coin", coins, 1, reason, Coins + coins);
        AnalyticsDetail.ItemFlow("gems", gems, 1, reason, Gems + gems);
        Coins += coins;
        Gems += gems;
    }

    private void Grant(string reason, IEnumerable<InventoryCharacter> characters, IEnumerable<string> costumes, IEnumerable<string> bundles,
        IEnumerable<string> gears, IEnumerable<string> taunts, IEnumerable<string>? emotes = null)
    {
        foreach (var character in characters) AddCharacterToInventory(character.Id, character.Units, reason);
        foreach (var costume in costumes) AddCostumeToInventory(costume, 1, true);
        AddCostumeBundleToInventory(bundles);
        foreach (var gear in gears) AddGearToInventory(gear, 1, true);
        foreach (var taunt in taunts) AddTauntToInventory(taunt, 1, true);
        foreach (var emote in emotes ?? []) AddEmojisToInventory(emote, 1, true);
        Save();
    }
}

/// <summary>The clock of a kit began to run.</summary>
public sealed record KitStartTimerResponse(int KitIndex);
