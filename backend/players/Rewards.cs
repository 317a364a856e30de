using Api;

namespace Quorvale.Backend;

/// <summary>
/// The only place that gives a player things. It writes down what it gave, in the words of the replies. The player's own record goes along with
/// every reply that gives something (<see cref="Call.Complete"/>), so that his game never has to reckon.
/// </summary>
internal sealed class Rewards(Call call, User user)
{
    /// <summary>More keys than these cannot be carried.</summary>
    public const int MostKeys = 10;

    /// <summary>Coins for what an older version has promised, and this one no longer has.</summary>
    private const int InsteadOfLost = 200;

    /// <summary>Coins for whoever has already what somebody wants to give him.</summary>
    private const int InsteadOfGift = 400;

    private readonly GlobalRewardsResp given = new();

    /// <summary>The grant as shops, leagues, tours and kits answer it.</summary>
    public GlobalRewardsResp Given => given;

    /// <summary>One reward line of a table. Kits inside are opened at once.</summary>
    public Rewards Add(string type, string id, int unit = 1) => type.ToLowerInvariant() switch
    {
        "coins" => Coins(unit),
        "gems" => Gems(unit),
        "chest_key" => Keys(unit),
        "spin" => Spins(unit),
        "character" => Legend(id, Math.Max(unit, user.Legend(id) == null ? 1 : call.Data.Legends.CardsAgain(id))),
        "character_xp" => Cards(id, unit),
        "chest" => Kit(id),
        "bundle" or "costume_bundle" or "gear_bundle" => Bundle(id),
        "consumable" when call.Data.Catalogue.BundleById.ContainsKey(id) => Bundle(id),
        "tour_unlock" or "custom_room" or "no_rewards" => this,
        _ => Item(id, Math.Max(unit, 1)),
    };

    /// <summary>The same, for what one may have bought before.</summary>
    public Rewards Gift(string type, string id, int unit = 1) => Holds(id) ? Coins(InsteadOfGift) : Add(type, id, unit);

    /// <summary>Something that one has once only, and that he has: a taunt, an emoji, a bat that never runs out, all pieces of an outfit.</summary>
    public bool Holds(string id)
    {
        var goods = user.VirtualGoods;
        return goods.TeamTaunts.Any(owned => owned.Id == id) || goods.TeamEmotes.Any(owned => owned.Id == id)
            || call.Data.Catalogue.Items.GetValueOrDefault(id)?.ExpireTimeType == "N" && goods.TeamGears.Any(owned => owned.Id == id)
            || call.Data.Catalogue.BundleById.TryGetValue(id,
                out var outfit) && outfit.Tag == "Costume" && outfit.BundleItemsDetails.All(part => goods.Costumes.Any(owned => owned.Id == part.Id));
    }

    /// <summary>What a letter, a table or a tour holds. Kits lie beside the other things, to be opened.</summary>
    public Rewards All(IEnumerable<GlobalRewardsType> rewards)
    {
        foreach (var reward in rewards)
            if (reward.Type == "chest") KitApart(reward.Id);
            else Add(reward.Type, reward.Id, reward.Unit);
        return this;
    }

    public Rewards Coins(int unit)
    {
        user.Currencies.Coins = Wallet.Sum(user.Currencies.Coins, unit);
        given.Coin += unit;
        return this;
    }

    public Rewards Gems(int unit)
    {
        user.Currencies.Gems = Wallet.Sum(user.Currencies.Gems, unit);
        given.Gems += unit;
        return this;
    }

    public Rewards Keys(int unit)
    {
        if (!HasRoomForKeys(user, unit)) throw new Refusal(409, "KEY LIMIT REACHED");
        given.Keys = user.Currencies.ChestKeys = Math.Min(MostKeys, user.Currencies.ChestKeys + unit);
        return this;
    }

    /// <summary>Two keys wait until there is room for both: nobody gets one of them, and loses the other.</summary>
    public static bool HasRoomForKeys(User user, int unit) => user.Currencies.ChestKeys + Math.Clamp(unit, 1, MostKeys) <= MostKeys;

    /// <summary>Turns of the wheel.</summary>
    public Rewards Spins(int unit)
    {
        user.CloudData.TotalSpinCount = Wallet.Sum(user.CloudData.TotalSpinCount, unit);
        given.Spins += unit;
        return this;
    }

    /// <summary>A legend with this many cards; who is new brings the own clothes along.</summary>
    public Rewards Legend(string id, int cards)
    {
        HandOver(id, cards);
        var line = given.Characters.FirstOrDefault(line => line.Id == id);
        if (line == null) given.Characters.Add(line = new InventoryCharacter { Id = id, Level = user.Legend(id)!.Level });
        line.Units += cards;
        return this;
    }

    public Rewards Cards(string id, int cards)
    {
        HandOver(id, cards);
        given.CharacterXp[id] = given.CharacterXp.GetValueOrDefault(id) + cards;
        return this;
    }

    public Rewards Item(string id, int unit = 1)
    {
        if (!call.Data.Catalogue.Items.TryGetValue(id, out var item)) return Coins(InsteadOfLost);
        var goods = user.VirtualGoods;
        switch (item.Tag)
        {
            case "Costume":
                if (goods.Costumes.All(owned => owned.Id != id))
                    goods.Costumes.Add(new Costume { Id = id, Units = 1, Bundle = item.BundleId != "NA", BundleId = item.BundleId });
                given.Costumes.Add(id);
                break;
            case "TeamGear":
                LendGear(item);
                given.Gears.Add(id);
                break;
            case "TeamTaunt":
                if (goods.TeamTaunts.All(owned => owned.Id != id)) goods.TeamTaunts.Add(new TeamTaunt { Id = id, Units = 1 });
                given.Taunts.Add(id);
                break;
            case "Emotes":
                if (goods.TeamEmotes.All(owned => owned.Id != id)) goods.TeamEmotes.Add(new TeamEmote { Id = id, Units = 1 });
                given.Emotes.Add(id);
                break;
            case "TeamBadge":
                if (goods.TeamBadges.All(owned => owned.Id != id)) goods.TeamBadges.Add(new TeamBadge { Id = id, Units = 1 });
                given.TeamBadges.Add(id);
                break;
            case "Consumable":
                var held = goods.Consumables.FirstOrDefault(owned => owned.Id == id);
                if (held == null) goods.Consumables.Add(held = new Consumable { Id = id, Type = int.Parse(item.ItemType), Units = 0 });
                held.Units += unit;
                given.Consumable[id] = given.Consumable.GetValueOrDefault(id) + unit;
                break;
        }
        return this;
    }

    /// <summary>An outfit part by part, or bat and ball; or a pack of so many boosters as chance wants them, which the replies count one by one.</summary>
    public Rewards Bundle(string id)
    {
        if (call.Data.Catalogue.BoostersIn.TryGetValue(id, out var boosters))
        {
            for (var i = 0; i < boosters; i++) Item(call.Data.Catalogue.Consumables[call.Random.Next(call.Data.Catalogue.Consumables.Count)].Id);
            return this;
        }
        if (!call.Data.Catalogue.BundleById.TryGetValue(id, out var outfit)) return Coins(InsteadOfLost);
        foreach (var part in outfit.BundleItemsDetails)
            if (outfit.Tag == "TeamGear") LendGear(call.Data.Catalogue.Items[part.Id]);
            else if (user.VirtualGoods.Costumes.All(owned => owned.Id != part.Id))
                user.VirtualGoods.Costumes.Add(new Costume { Id = part.Id, Units = 1, Bundle = true, BundleId = id });
        given.BundleIds.Add(id);
        return this;
    }

    /// <summary>Cards that count for any legend of a rarity.</summary>
    public Rewards WildCards(string rarity, int count)
    {
        var field = WildCardData.Descriptor.FindFieldByName(rarity + "_card").Accessor;
        foreach (var cards in new[] { user.CloudData.WildCard ??= new WildCardData(), given.WildCards ??= new WildCardData() })
            field.SetValue(cards, (int)field.GetValue(cards) + count);
        return this;
    }

    /// <summary>
    /// One of the things that are found in kits alone, and that the player does not have yet. Who has them all gets a bat, a ball or boosters.
    /// </summary>
    private void Surprise()
    {
        var (catalogue, goods) = (call.Data.Catalogue, user.VirtualGoods);
        var outfits = catalogue.BundleById.Values.Where(bundle => bundle.BundleItemsDetails.FirstOrDefault() is { } part
            && catalogue.Items.TryGetValue(part.Id, out var piece)
            && piece is { Tag: "Costume", ItemSource: "Chest" } && user.Legend(piece.LinkedItem[0]) != null
            && goods.Costumes.All(owned => owned.Id != piece.Id)).Select(static bundle => bundle.BundleId);
        var things = catalogue.Items.Values.Where(item => item.ItemSource == "Chest" && item.Tag switch
        {
            "TeamTaunt" => goods.TeamTaunts.All(owned => owned.Id != item.Id), "Emotes" => goods.TeamEmotes.All(owned => owned.Id != item.Id),
            "TeamGear" or "Consumable" => true, _ => false,
        }).Select(static item => item.Id);
        string[] all = [.. outfits, .. things];
        var found = all[call.Random.Next(all.Length)];
        if (catalogue.BundleById.ContainsKey(found)) Bundle(found);
        else Item(found, catalogue.Items[found].Tag == "Consumable" ? 3 : 1);
    }

    /// <summary>Opens a kit right into this grant.</summary>
    public Rewards Kit(string id)
    {
        if (!call.Data.Tours.KitById.TryGetValue(id, out var kit)) return Coins(InsteadOfLost);
        foreach (var line in kit.Reward)
        {
            var amount = call.Random.Next(line.RewardMin, Math.Max(line.RewardMin, line.RewardMax) + 1);
            if (line.RewardType == "Surprise")
            {
                if (call.Random.Next(100) < line.Weightage) Surprise();
                continue;
            }
            if (amount == 0) continue;
            if (line.RewardType == "WildCard") WildCards(call.Random.Next(100) switch { < 65 => "common", < 92 => "rare", _ => "epic" }, amount);
            else if (line.RewardType == "Coin") Coins(amount);
            else if (id == Kits.TrainingKit && line.RewardType.EndsWith("Card", StringComparison.Ordinal)) Pupil(amount);
            else if (line.RewardType == "Gems") Gems(amount);
            else Draw(line.RewardType[..^"Card".Length].ToLowerInvariant(), amount + (kit.TourTag == "" ? 0 : ExtraCards(amount)));
        }
        return this;
    }

    /// <summary>What the league adds to the kits of the tours. Parts of a card are a chance for a whole one, so that small kits gain by it, too.</summary>
    private int ExtraCards(int amount)
    {
        var percent = amount * Leagues.ExtraCards(call, user);
        return percent == 0 ? 0 : (percent + call.Random.Next(100)) / 100;
    }

    /// <summary>A kit that is shown and opened on its own, beside the other rewards.</summary>
    public Rewards KitApart(string id)
    {
        var kit = new Rewards(call, user).Kit(id).As<ChestKits>();
        (kit.Id, kit.KitName) = (id, call.Data.Tours.KitById.GetValueOrDefault(id)?.Name ?? "");
        given.ChestKits.Add(kit);
        return this;
    }

    /// <summary>The grant in the words of another reply.</summary>
    public T As<T>() where T : class, IReward, new()
    {
        var reply = new T { Coin = given.Coin, Gems = given.Gems, Keys = given.Keys, Spins = given.Spins, WildCards = given.WildCards };
        reply.Characters.Add(given.Characters);
        reply.Costumes.Add(given.Costumes);
        reply.BundleIds.Add(given.BundleIds);
        reply.Taunts.Add(given.Taunts);
        reply.Gears.Add(given.Gears);
        reply.Emotes.Add(given.Emotes);
        reply.TeamBadges.Add(given.TeamBadges);
        reply.Consumable.Add(given.Consumable);
        reply.CharacterXp.Add(given.CharacterXp);
        return reply;
    }

    private void HandOver(string id, int cards)
    {
        if (user.Legend(id) is { } owned)
        {
            owned.Units += cards;
            return;
        }
        user.Inventory.Characters.Add(new InventoryCharacter { Id = id, Units = cards, Level = 1 });
        foreach (var item in call.Data.Catalogue.OfTag("Costume"))
            if (item.ItemSource == "Default" && item.LinkedItem[0] == id && user.VirtualGoods.Costumes.All(worn => worn.Id != item.Id))
                user.VirtualGoods.Costumes.Add(new Costume { Id = item.Id, Units = 1 });
    }

    /// <summary>The first kit of all lets a legend of the own squad rise, so that one learns what cards are for.</summary>
    private void Pupil(int cards)
    {
        var common = call.Data.Legends.OfRarity("common").Select(static legend => legend.Key).ToHashSet();
        var squad = user.PrivateData.Deck.Outdoor.SelectMany(static lineUp => lineUp.Squad).ToArray();
        Legend(squad.FirstOrDefault(common.Contains) ?? squad[0], cards);
    }

    /// <summary>
    /// Cards of one rarity go to up to three legends that the player can meet by now. Before he can meet any, they are wild cards, and wait for them.
    /// </summary>
    private void Draw(string rarity, int cards)
    {
        var tour = call.Data.Tours.IndexOf(call.Data.Tours.Highest(user.CloudData.MaxTrophy)) + 1;
        var able = call.Data.Legends.Characters.Characters
            .Where(legend => legend.RarityType.Equals(rarity, StringComparison.OrdinalIgnoreCase))
            .Where(legend => user.Legend(legend.Id) != null || legend.Source is "Chest" && legend.TourUnlockLevel <= tour)
            .Select(legend => legend.Id).ToArray();
        if (able.Length == 0)
        {
            WildCards(rarity, cards);
            return;
        }
        if (able.Where(id => user.Legend(id) is not { } owned || call.Data.Legends.CanRise(owned)).ToArray() is { Length: > 0 } pupils) able = pupils;
        call.Random.Shuffle(able);
        var piles = Math.Min(able.Length, Math.Min(3, cards));
        for (var pile = 0; pile < piles; pile++) Legend(able[pile], cards / piles + (pile < cards % piles ? 1 : 0));
    }

    /// <summary>Bats and balls are lent for a while; who has one already keeps it longer.</summary>
    private void LendGear(GlobalInventoryObject item)
    {
        var seconds = item.ExpireTimeValue * (item.ExpireTimeType switch { "H" => 3600L, "M" => 60L, _ => 0L });
        var gear = user.VirtualGoods.TeamGears.FirstOrDefault(owned => owned.Id == item.Id);
        if (gear == null) user.VirtualGoods.TeamGears.Add(gear = new TeamGear { Id = item.Id, Units = 1 });
        gear.ExpireTime = Math.Max(gear.ExpireTime, call.Now) + seconds;
        gear.StartTime = call.Now;
    }
}
