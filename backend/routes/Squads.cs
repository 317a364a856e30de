/*
 * Changes a player's squads and legends and lists what he owns. Each method works directly on the
 * profile in call.Player and takes costs, levels and items from the tables in call.Data. Upgrade
 * spends the cards that UseWildCards can top up, and both read the same training rows. Arrange
 * replaces the squads as a whole, while Unlock opens one preset in them.
 */
using Api;
using Quorvale.Backend.Tables;

namespace Quorvale.Backend;

/// <summary>Squads of seven, and how their legends get better.</summary>
internal static class Squads
{
    public static UpdateDeckReply Arrange(Call call, Deck deck)
    {
        var user = call.Player;
        // Both grounds are checked before the deck is stored, so a refusal leaves the old one in
        // place.
        Check(deck.Indoor, deck.IndoorPrimary);
        Check(deck.Outdoor, deck.OutdoorPrimary);
        user.PrivateData.Deck = deck;
        return new UpdateDeckReply { Success = true };

        void Check(IList<DeckData> presets, int primary)
        {
            // One to five presets, with the primary counted from 0: three presets allow 0, 1 and
            // 2. The presets that are not primary are checked as well.
            if (presets.Count is 0 or > 5 || primary < 0 || primary >= presets.Count) throw new Refusal(400, "THE SQUAD IS INCOMPLETE");
            foreach (var squad in presets.Select(preset => preset.Squad))
            {
                // Ownership comes first, so an id the player does not have never reaches the
                // lookup in ByKey below.
                if (squad.Any(id => user.Legend(id) == null)) throw new Refusal(400, "THE SQUAD IS INCOMPLETE");
                if (!IsComplete([.. squad.Select(id => call.Data.Legends.ByKey[id])])) throw new Refusal(400, "A SQUAD HAS FOUR BATTERS AND THREE BOWLERS");
            }
        }
    }

    /// <summary>Seven different legends: four batters, then three bowlers.</summary>
    public static bool IsComplete(IReadOnlyList<Legend?> squad) =>
        squad.Count == 7 && squad.Distinct().Count() == 7 && squad.Index().All(each => each.Item?.IsBatter == each.Index < 4);

    public static UpgradeCharacterReply Upgrade(Call call, UpgradeCharacterRequest request)
    {
        var user = call.Player;
        var legend = user.Legend(request.CharacterId) ?? throw Refusal.Unknown("legend");
        var levels = call.Data.Legends.Training(legend.Id).Level;
        // The current level is the index of the row for the next one. With ten rows, level 9 reads
        // levels[9] and becomes 10, and level 10 has no row left and is refused here.
        if (legend.Level >= levels.Count) throw new Refusal(409, "THE HIGHEST LEVEL IS REACHED");
        var next = levels[legend.Level];
        if (legend.Units < next.Cards) throw new Refusal(402, "NOT ENOUGH CARDS");
        // Paid after the cards are checked and before they are taken: if paying throws, cards and
        // level are unchanged.
        user.PayCoins(next.Coins);
        legend.Units -= next.Cards;
        user.SetLevel(legend, legend.Level + 1);
        user.AddExperience(next.Xp, call.Data.Academy.Academy);
        // Built last, so that it reports coins, cards and academy as they stand after the upgrade.
        return new UpgradeCharacterReply
        {
            Success = true, CharacterId = legend.Id, Level = legend.Level, UpdatedCoins = user.Currencies.Coins, UpdatedCard = legend.Units,
            AcademyXp = user.CloudData.AcademyXp, AcademyLevel = user.CloudData.AcademyLevel,
        };
    }

    /// <summary>Turns wild cards into cards of a legend, as many as its next level still lacks.</summary>
    public static WildCardReply UseWildCards(Call call, WildCardRequest request)
    {
        var user = call.Player;
        var legend = user.Legend(request.CharacterId) ?? throw Refusal.Unknown("legend");
        var levels = call.Data.Legends.Training(legend.Id).Level;
        // If the next level needs 20 cards and 14 are there, 6 are lacking; with 25 there it is 0,
        // not -5. At the highest level there is no row to read, and nothing is lacking.
        var lacking = legend.Level < levels.Count ? Math.Max(0, levels[legend.Level].Cards - legend.Units) : 0;
        // The rarity names the field, "rare" leading to "rare_card". A rarity without such a field
        // in WildCardData would fail here with a null reference, so a new one needs both.
        var field = WildCardData.Descriptor.FindFieldByName(call.Data.Legends.ByKey[legend.Id].Rarity + "_card").Accessor;
        var held = (int)field.GetValue(user.CloudData.WildCard);
        if (request.WildCard < 1 || request.WildCard > held) throw new Refusal(402, "NOT ENOUGH WILD CARDS");
        // Asking for more than is lacking is no error, the surplus is kept: of 10 asked with 6
        // lacking and 15 held, 6 are used and 9 remain. With nothing lacking, nothing is spent.
        var used = Math.Min(request.WildCard, lacking);
        field.SetValue(user.CloudData.WildCard, held - used);
        legend.Units += used;
        return new WildCardReply { UpdatedCard = legend.Units, UpdatedWildCard = held - used };
    }

    /// <summary>The legends that every player owns from the start. They are in the profile already, so nothing is added here.</summary>
    public static GlobalRewardsResp FirstLegends(Call call, AddInventoryItemsRequest request)
    {
        if (request.Type != 1) throw new Refusal(400, "THERE IS NO SUCH GIFT");
        // Levels come from the profile, and a legend missing there is reported at level 1.
        return new GlobalRewardsResp
        {
            Characters = { call.Data.NewPlayer.Squad.Select(id => new InventoryCharacter { Id = id, Level = call.Player.Legend(id)?.Level ?? 1 }) },
        };
    }

    /// <summary>Opens the first preset of one ground that is still closed.</summary>
    public static UpdateDeckReply Unlock(Call call, Asked asked)
    {
        var deck = call.Player.PrivateData.Deck;
        var presets = asked["type_of_deck"].ToLowerInvariant() switch
        {
            "indoor" => deck.Indoor,
            "outdoor" => deck.Outdoor,
            _ => throw Refusal.Unknown("squad"),
        };
        // The first in list order is opened. When none is closed the answer is Success = false,
        // not a refusal.
        if (presets.FirstOrDefault(static preset => preset.IsLocked) is not { } next) return new UpdateDeckReply { Success = false };
        next.IsLocked = false;
        return new UpdateDeckReply { Success = true };
    }

    /// <summary>What the player has of each kind, in the lists of the catalogue.</summary>
    public static UserInventoryCostumeTauntGearReply Wardrobe(Call call, GetCostumeTauntGearDataRequest request)
    {
        // An empty UserId means the caller himself.
        if (request.UserId != "" && request.UserId != call.PlayerId) throw new Refusal(403, "THIS IS SOMEBODY ELSE'S WARDROBE");
        var goods = call.Player.VirtualGoods;
        // Joins all kinds into one lookup by id. DistinctBy is needed because ToDictionary throws
        // on a repeated key, and the earlier list wins, costumes first. Only gear carries an end,
        // the others have 0.
        var owned = goods.Costumes.Select(static item => (item.Id, item.BundleId, Ends: 0L))
            .Concat(goods.TeamGears.Select(static item => (item.Id, item.BundleId, Ends: item.ExpireTime)))
            .Concat(goods.TeamTaunts.Select(static item => (item.Id, item.BundleId, Ends: 0L)))
            .Concat(goods.TeamEmotes.Select(static item => (item.Id, item.BundleId, Ends: 0L)))
            .Concat(goods.TeamBadges.Select(static item => (item.Id, item.BundleId, Ends: 0L)))
            .Concat(goods.Consumables.Select(static item => (item.Id, item.BundleId, Ends: 0L)))
            .DistinctBy(static item => item.Id).ToDictionary(static item => item.Id);
        var reply = new UserInventoryCostumeTauntGearReply();
        // Without parameters all groups are listed.
        foreach (var group in call.Data.Catalogue.Groups.Details.Where(group => request.Parameters.Count == 0 || request.Parameters.Contains(group.Tag)))
        {
            var all = group.Items;
            reply.Details.Add(new UserCostumeTauntGearObject
            {
                Tag = group.Tag,
                Items = new UserCostumeTauntGearItemsObject { Type1 = { Own(all.Type1) }, Type2 = { Own(all.Type2) }, Type3 = { Own(all.Type3) },
                    Type4 = { Own(all.Type4) }, Type5 = { Own(all.Type5) }, Type6 = { Own(all.Type6) }, Type7 = { Own(all.Type7) } },
            });
        }
        return reply;

        // Pages are cut after filtering and for each of the seven types separately, so a limit of
        // 10 can bring up to 70 items in one group. The filter also makes sure that owned[item.Id]
        // finds its entry.
        IEnumerable<UserInventoryCostumeTauntGearItems> Own(IEnumerable<GlobalInventoryObject> items) =>
            RouteBook.Page(items.Where(item => owned.ContainsKey(item.Id) && (request.CharId == "" || item.LinkedItem.Contains(request.CharId))),
                request.Limit ?? 0, request.Page ?? 0)
                .Select(item => new UserInventoryCostumeTauntGearItems { Id = item.Id, Bundle = owned[item.Id].BundleId != "",
                    BundleId = owned[item.Id].BundleId, Validity = owned[item.Id].Ends });
    }

    public static ConsumableDataReply UseBoosters(Call call, ConsumableDataRequest request)
    {
        var reply = new ConsumableDataReply();
        // An id named twice uses up one unit, not two.
        foreach (var id in request.Id.Distinct())
        {
            var held = call.Player.VirtualGoods.Consumables.FirstOrDefault(owned => owned.Id == id) ?? throw Refusal.Unknown("booster");
            // Missing units count as 0 and the number never falls below it: 3 becomes 2, 0 stays
            // 0. The entry remains in the list when it is used up.
            held.Units = Math.Max(0, (held.Units ?? 0) - 1);
            reply.ConsumableValue[id] = held.Units.Value;
        }
        return reply;
    }
}
