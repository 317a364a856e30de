using Api;
using Google.Protobuf.Collections;

namespace Quorvale;

/// <summary>
/// Whatever the backend gives goes through here, once: into the player's record, to the screens, and to the caller as a list to show.
/// Nothing is reckoned here. A reply that gives something brings the player's whole record along, and the game takes that.
/// </summary>
public static class AllRewardGiverAndHandler
{
    private static UserSession Me => UserSession.Instance;
    private static GlobalInventoryHolder Catalogue => DataContainer.Instance.globalInventoryHolder;

    /// <summary>Books a reply. Nothing comes of a request that failed.</summary>
    /// <returns>What came, in the order in which it is to be shown; empty when there was nothing in it.</returns>
    public static IReadOnlyList<Gain>? Book(IBringsReward? reply, RewardPlace from)
    {
        if (reply == null) return null;
        if (reply.Reward is not { } reward)
        {
            // It doesn't say what came: the record does.
            _ = Me.Refresh();
            return [];
        }
        var gains = GainsOf(reward, []);
        var (coins, gems) = (Me.Coins, Me.Gems);
        if (reward.Player != null) Me.UpdateCurrentUser(reward.Player);
        // A backend that doesn't send the record is asked for it.
        else _ = Me.Refresh();
        if (reward.Player != null && from is RewardPlace.Shop or RewardPlace.Wardrobe or RewardPlace.KitSlot) TellPrice(coins, gems, reward, from);
        foreach (var gain in gains.Concat(gains.SelectMany(static kit => kit.Inside))) Tell(gain, from);
        AnalyticsDetail.Claimed(from, gains);
        Me.Save();
        return gains;
    }

    /// <summary>First he has paid, and then comes what he has paid for.</summary>
    private static void TellPrice(int coins, int gems, IReward reward, RewardPlace at)
    {
        IReward[] all = [reward, .. reward.ChestKits ?? []];
        var (coinsLeft, gemsLeft) = (Me.Coins - all.Sum(static each => each.Coin), Me.Gems - all.Sum(static each => each.Gems));
        if (coinsLeft < coins) AnalyticsDetail.ItemFlowCoin(coins - coinsLeft, 0, (int)at, coinsLeft);
        if (gemsLeft < gems)
            AnalyticsDetail.ItemFlowGems(gems - gemsLeft, 0, at == RewardPlace.KitSlot ? AnalyticsDetail.KitPaid : (int)at, gemsLeft);
    }

    /// <summary>Books what a match has brought, or cost. The backend tells it as the player's new balance, and the slot in which a kit now lies.</summary>
    public static IReadOnlyList<Gain> BookMatch(int coins, UserChests? kit, int slot)
    {
        var gains = new List<Gain>();
        if (coins != Me.Coins) gains.Add(new(RewardType.coins, "", coins - Me.Coins));
        AnalyticsDetail.MatchMoney(coins);
        Me.Coins = coins;
        if (kit is { ChestId.Length: > 0 })
        {
            var slots = Me.myUser.PrivateData.Chests;
            if (slot >= 0 && slot < slots.Count) slots[slot] = kit;
            else Engine.Log.Warn($"A kit was won for slot {slot}, which does not exist.");
            // One whose clock runs was there before.
            if (kit.StartTime == 0)
            {
                gains.Add(new(RewardType.chest, kit.ChestId));
                AnalyticsDetail.ItemFlowChest(1, 1, -1);
            }
        }
        Me.Save();
        return gains;
    }

    /// <summary>
    /// Something was bought, and the backend's answer says no more than that. The price is gone from the strip at once; after that its balance counts.
    /// </summary>
    public static void Pay(int gems, RewardPlace at)
    {
        Me.Gems -= gems;
        AnalyticsDetail.ItemFlowGems(gems, 0, (int)at, Me.Gems);
        _ = Me.Refresh();
    }

    /// <summary>Money first, then things, then people, and what is still closed at the end.</summary>
    /// <param name="met">Legends who have introduced themselves: in the next kit they are old friends.</param>
    private static List<Gain> GainsOf(IReward reward, HashSet<string> met)
    {
        var gains = new List<Gain>();
        var goods = Me.myUser.VirtualGoods;
        if (reward.Coin > 0) gains.Add(new(RewardType.coins, "", reward.Coin));
        if (reward.Gems > 0) gains.Add(new(RewardType.gems, "", reward.Gems));
        if (reward.Keys > 0) gains.Add(new(RewardType.chest_key, "", Math.Max(1, reward.Keys - Me.ChestKeys)));
        if (reward.Spins > 0) gains.Add(new(RewardType.spin, "", reward.Spins));
        Add(reward.Gears, static id => Catalogue.GetGlobalInventoryObjectFromDictonary(id)?.ItemClass == "batting" ? RewardType.bat : RewardType.ball,
            id => goods.TeamGears.All(owned => owned.Id != id));
        foreach (var legend in reward.Characters)
            gains.Add(new(RewardType.character, legend.Id, legend.Units, Me.Legends.GetCharacterFromInventory(legend.Id) == null && met.Add(legend.Id)));
        Add(reward.Costumes, static _ => RewardType.costume, id => !Me.Goods.IsCostumeItemInInventory(id));
        Add(reward.Taunts, static _ => RewardType.taunt, id => !Me.Goods.IsTauntItemInInventory(id));
        Add(reward.Emotes, static _ => RewardType.emoji, id => !Me.Goods.IsEmojiItemInInventory(id));
        foreach (var (legend, cards) in reward.CharacterXp) gains.Add(new(RewardType.character_xp, legend, cards));
        AddWildCards(gains, reward.WildCards);
        Add(reward.BundleIds,
            static id => GainWords.OfBundle(DataContainer.Instance.inventoryBundlesHolder.GetBundleById(id)?.Tag ?? "Costume"), static _ => true);
        foreach (var (booster, count) in reward.Consumable) gains.Add(new(RewardType.consumable, booster, count));
        foreach (var kit in reward.ChestKits ?? []) gains.Add(new(RewardType.chest, kit.Id) { Inside = GainsOf(kit, met) });
        Add(reward.TeamBadges, static _ => RewardType.squdBadge, id => goods.TeamBadges.All(owned => owned.Id != id));
        // What this version doesn't know is his all the same, but there is nothing to show.
        foreach (var stranger in gains.FindAll(static gain => !GainWords.IsKnown(gain)))
        {
            Engine.Log.Warn($"Nobody knows the {stranger.Type} {stranger.Id}.");
            gains.Remove(stranger);
        }
        return gains;

        void Add(RepeatedField<string> ids, Func<string, RewardType> typeOf, Func<string, bool> isNew)
        {
            foreach (var id in ids) gains.Add(new(typeOf(id), id, 1, isNew(id)));
        }
    }

    private static void AddWildCards(List<Gain> gains, WildCardData? cards)
    {
        if (cards is { CommonCard: > 0 }) gains.Add(new(RewardType.WildCard, "common", cards.CommonCard));
        if (cards is { RareCard: > 0 }) gains.Add(new(RewardType.WildCard, "rare", cards.RareCard));
        if (cards is { EpicCard: > 0 }) gains.Add(new(RewardType.WildCard, "epic", cards.EpicCard));
    }

    /// <summary>Lets squad and wardrobe know, and writes it down for the game's figures.</summary>
    private static void Tell(Gain gain, RewardPlace from)
    {
        switch (gain.Type)
        {
            case RewardType.character or RewardType.character_xp:
                if (gain.IsNew) DataContainer.Instance.allCharactersDataHolderObj.SetNew(gain.Id, true);
                if (Me.Legends.GetCharacterFromInventory(gain.Id) is { } owned) Message.Publish(new CharacterCardAdded(gain.Id, owned.Units));
                break;
            case RewardType.costume_bundle or RewardType.gear_bundle:
                foreach (var part in DataContainer.Instance.inventoryBundlesHolder.GetBundleById(gain.Id)?.BundleItemsDetails ?? [])
                    Goods.AddInventoryItemForNewTag(part.Id);
                break;
            case RewardType.bat or RewardType.ball or RewardType.costume or RewardType.taunt or RewardType.emoji when gain.IsNew:
                Goods.AddInventoryItemForNewTag(gain.Id);
                // The next match shows it. Whoever buys one in the wardrobe stands before the slots, and chooses himself.
                if (gain.Type is RewardType.taunt or RewardType.emoji && from != RewardPlace.Wardrobe
                    && Catalogue.GetGlobalInventoryObjectFromDictonary(gain.Id) is { } item)
                    ItemSlots.PutWhereFree(ItemSlots.KindOf(item), gain.Id);
                break;
        }
        // Until he has looked at it the strip says that there is one.
        if (gain is { Type: RewardType.squdBadge, IsNew: true }) Engine.Preferences.Set(Constants.PlayerPrefNames.NewTeamBadge, gain.Id);
        AnalyticsDetail.ItemFlow(gain, from);
    }
}
