/*
 * Dresses legends and buys, equips and loses goods by way of the inventory, as a player would with
 * his own presses. Each test owns a Newcomer; possessions are either added straight to the
 * session, where only the wearing matters, or bought through the simulated backend, where coins,
 * gems and failures matter. What is worn or equipped is read from where it is kept: costume
 * presets, item slots and preferences. Many tests turn on the difference between trying a thing on
 * and keeping it, and on the question asked when the player leaves in between.
 */
using Api;
using Quorvale.Engine;

namespace Quorvale.Tests;

public sealed class WardrobeTests : IDisposable
{
    private readonly Newcomer player = new();

    public void Dispose() => player.Dispose();

    /// <summary>
    /// Reads what the emoji slot holds at this moment; slots count from 0, and an empty one gives
    /// "".
    /// </summary>
    private static string In(int slot) => ItemSlots.In(ModelMeshType.eEmojis, slot);

    [Fact]
    public void All_legends_stand_as_before_after_a_look_at_the_new_ones()
    {
        player.ComeIntoLobby();
        player.Press("INVENTORY");
        player.See("sort legends");
        var before = Cards();
        // The last card is marked as new, because only a card from the far end shows plainly that
        // the order by novelty has moved it.
        DataContainer.Instance.allCharactersDataHolderObj.SetNew(before[^1].id, true);
        var sort = Game.All<DropDownHelper>().Single(static each => each.Name == "sort legends");
        sort.Value = 2;
        Assert.Equal(before[^1], Cards()[0]);
        // Back at the first order each card must stand where it stood, so sorting may not disturb
        // the list it starts from.
        sort.Value = 0;
        Assert.Equal(before, Cards());

        // Sorted by place among the siblings, since the order on the screen is what counts here
        // and not the order in which Game.All finds the cards.
        static CharacterFixedData[] Cards() => [.. Game.All<ChangeCharacterPrefab>().OrderBy(static card => card.SiblingIndex).Select(static card => card.Legend)];
    }

    [Fact]
    public void What_is_bought_can_be_used_and_stays()
    {
        player.ComeIntoLobby();
        player.Press("INVENTORY");
        player.Press("EMOJIS");
        // Taken before anything is bought: the coins to reckon the price by, and the slots to find
        // the one that is still empty.
        var (coins, before) = (UserSession.Instance.Coins, Enumerable.Range(0, ItemSlots.Count).Select(In).ToArray());
        player.See("Oops");
        player.Network.Advance(1);
        player.Game.Drag("Oops", 0, 400);
        player.Press("Oops");
        player.Press("buy");
        player.Press("close");
        // Closing the question is a refusal, and costs nothing.
        Assert.Equal(coins, UserSession.Instance.Coins);
        player.Press("buy");
        Assert.True(player.Network.AdvanceUntil(() => player.Sees("It's yours forever.")));
        player.Network.Advance(0.7);
        // The question lies above the key that asked it.
        player.Game.Press("   400");
        Assert.True(player.Network.AdvanceUntil(() => UserSession.Instance.Goods.IsEmojiItemInInventory("emote_text_oops"), 20));
        Assert.Equal(coins - 400, UserSession.Instance.Coins);
        // One slot more than before is open for it, and the player may choose another one.
        var free = Array.IndexOf(before, "");
        // Buying alone doesn't fill a slot. The test relies on at least one having been empty, for
        // otherwise IndexOf gives -1 and there is no slot to ask for.
        Assert.Equal("", In(free));
        player.Press("equip");
        // Captions count the slots from 1 and the code from 0, hence the + 1.
        player.Press($"slot {free + 1}");
        player.See($"EMOJI EQUIPPED TO SLOT {free + 1}");
        Assert.Equal("emote_text_oops", In(free));
        // The emoji already sits in the free slot, so putting it into slot 0 exchanges the two:
        // what was in slot 0 goes to the free one, and no emoji stands twice.
        ItemSlots.Put(ModelMeshType.eEmojis, 0, "emote_text_oops");
        Assert.Equal(("emote_text_oops", before[0]), (In(0), In(free)));
        player.Restart();
        player.See("PLAY");
        Assert.Equal("emote_text_oops", EmojiData.InitEmojiData()[0].EmojiId);
        Assert.Equal([], player.Complaints);
    }

    [Fact]
    public void An_outfit_is_tried_on_until_it_is_saved_and_nobody_leaves_without_being_asked()
    {
        player.ComeIntoLobby();
        var legend = DataContainer.Instance.allCharactersDataHolderObj.GetCharacterById(UserSession.Instance.Squad[0])!;
        var outfit = InventoryItem.Of(InventoryBtnType.eFullBody, legend)[1];
        // An outfit consists of several pieces, each with an id of its own, and he must own them
        // all. They are put into the session directly, as buying isn't the matter here.
        UserSession.Instance.myUser.VirtualGoods.Costumes.Add(outfit.Ids.Select(static id => new Costume { Id = id, Units = 1 }));
        player.Press("INVENTORY");
        player.Press($"dress {legend.mCharacterName}");
        player.Press("eFullBody");
        player.Press(outfit.Name);
        // The outfit is on the figure, but the preset doesn't know it before it is saved.
        Assert.False(Wears());
        player.Press("GEAR");
        player.See("YOU HAVE MADE CHANGES TO JERSEY PRESETS. DO YOU WANT TO KEEP THESE CHANGES?");
        // He may stay, go without it, or take it along.
        player.Press("close");
        player.Press("reset jersey");
        player.See("JERSEY RESET!");
        // The reset has taken the outfit off, so it is put on again before the next way out, which
        // keeps it.
        player.Press("eFullBody");
        player.Press(outfit.Name);
        player.Press("back");
        player.Press("YES");
        player.See("PLAY");
        // Leaving by "back" with YES saves the look just as the save key would.
        Assert.True(Wears());

        player.Press("INVENTORY");
        player.Press($"dress {legend.mCharacterName}");
        player.Press("eFullBody");
        player.Press("Home Kit");
        player.Press("EMOJIS");
        player.Press("NO");
        player.See("Oops");
        // NO drops the Home Kit he has only tried on, and the outfit saved before remains.
        Assert.True(Wears());

        // One slot with the outfit's first id is enough. A slot without costumes gives null
        // through FirstOrDefault, which equals no id, so it doesn't break the search.
        bool Wears() => legend.characterCoustumeIdHolder.GetCurrentCostumesBasedOnPreset()
            .Exists(slot => slot.CoustumeIdList.FirstOrDefault() == outfit.Ids.First());
    }

    [Fact]
    public void A_single_piece_takes_the_place_of_a_whole_outfit()
    {
        player.ComeIntoLobby();
        var legend = DataContainer.Instance.allCharactersDataHolderObj.GetCharacterById(UserSession.Instance.Squad[0])!;
        var outfit = InventoryItem.Of(InventoryBtnType.eFullBody, legend)[1];
        var shirts = InventoryItem.Of(InventoryBtnType.eUpperBody, legend);
        // What belongs to an outfit is not sold singly.
        Assert.DoesNotContain(shirts, shirt => outfit.Ids.Contains(shirt.Ids.First()));
        var shirt = shirts[1];
        // He owns the outfit and the shirt, so neither press leads to a purchase.
        UserSession.Instance.myUser.VirtualGoods.Costumes.Add(outfit.Ids.Concat(shirt.Ids).Select(static id => new Costume { Id = id, Units = 1 }));
        player.Press("INVENTORY");
        player.Press($"dress {legend.mCharacterName}");
        player.Press("eFullBody");
        player.Press(outfit.Name);
        // Saved first, so that the shirt meets an outfit that is really worn and not one only
        // tried on.
        player.Press("save look");
        player.Press("eUpperBody");
        player.Press(shirt.Name);
        player.See("NEW ITEM EQUIPPED");
        Assert.Equal(shirt.Ids.First(), WornAt(ModelMeshType.eUpperbody));
        // The outfit covered the legs as well. Once the shirt breaks it up, the trousers must fall
        // back to the first of the legend's own costumes and not stay as a remnant.
        Assert.Equal(legend.characterCoustumeIdHolder.totalCostumes.Find(static slot => slot.MeshType == ModelMeshType.eLowerbody)!.CoustumeIdList[0],
            WornAt(ModelMeshType.eLowerbody));

        string WornAt(ModelMeshType part) =>
            legend.characterCoustumeIdHolder.GetCurrentCostumesBasedOnPreset().Find(slot => slot.MeshType == part)!.CoustumeIdList[0];
    }

    [Fact]
    public void To_an_outfit_he_keeps_his_own_cap_but_nothing_of_another_outfit()
    {
        player.ComeIntoLobby();
        // Searches for an unlocked legend who has an outfit with accessories and another without,
        // instead of naming one; First throws if no legend has both.
        var (legend, rich, plain) = DataContainer.Instance.allCharactersDataHolderObj.CharacterFixedDataList.Where(static each => each is { enabled: true, locked: false })
            .Select(static each => (each, Rich: Outfit(each, withExtras: true), Plain: Outfit(each, withExtras: false)))
            .First(static each => each is { Rich: not null, Plain: not null });
        var cap = InventoryItem.Of(InventoryBtnType.eHair, legend)[1];
        UserSession.Instance.myUser.VirtualGoods.Costumes.Add(cap.Ids.Concat(rich!.Ids).Concat(plain!.Ids).Select(static id => new Costume { Id = id, Units = 1 }));
        player.Press("INVENTORY");
        player.Press($"dress {legend.mCharacterName}");
        player.Press("eHair");
        player.Press(cap.Name);
        player.Press("eFullBody");
        // The order carries the test: only when the plain outfit follows the rich one can
        // accessories be left over from it.
        foreach (var outfit in new[] { rich, plain })
        {
            player.Press(outfit.Name);
            player.Press("save look");
            player.Network.Advance(1);
            Assert.Equal(cap.Ids.First(), Worn(ModelMeshType.eHair));
            // True is expected for the rich outfit and false for the plain one, so accessories
            // come with their outfit and go with it. The cap, chosen on its own, outlasts both.
            Assert.Equal(outfit == rich, rich.Ids.Contains(Worn(ModelMeshType.eAccessories)));
        }

        string Worn(ModelMeshType part) =>
            legend.characterCoustumeIdHolder.GetCurrentCostumesBasedOnPreset().Find(slot => slot.MeshType == part)!.CoustumeIdList[0];

        // Tells the two kinds apart by whether an id ends in "accessories"; the first entry of the
        // list is passed over. Null means that this legend has no such outfit.
        static InventoryItem? Outfit(CharacterFixedData legend, bool withExtras) => InventoryItem.Of(InventoryBtnType.eFullBody, legend).Skip(1)
            .FirstOrDefault(outfit => outfit.Ids.Any(static id => id.EndsWith("accessories", StringComparison.Ordinal)) == withExtras);
    }

    [Fact]
    public void A_taunt_leaves_the_shelf_for_a_slot_and_another_one_comes_back()
    {
        player.ComeIntoLobby();
        UserSession.Instance.myUser.VirtualGoods.TeamTaunts.Add(new TeamTaunt { Id = "taunt_samurai", Units = 1 });
        player.Press("INVENTORY");
        player.Press("TAUNTS");
        // Kept to be looked for twice: it must still be in the slot after a press without "equip",
        // and back on the shelf at the end.
        var first = ItemSlots.In(ModelMeshType.eBattingTaunt, 0);
        player.Press("Samurai");
        player.Press("slot 1");
        // A slot pressed before "equip" only shows what it holds; the taunt picked on the shelf
        // doesn't go in.
        Assert.Equal(first, ItemSlots.In(ModelMeshType.eBattingTaunt, 0));
        player.Press("Samurai");
        player.Press("equip");
        player.See("SELECT SLOT");
        player.Press("GEAR");
        player.See("YOU HAVE MADE CHANGES TO TAUNT PRESETS. DO YOU WANT TO KEEP THESE CHANGES?");
        // Escape leaves the question without an answer. The choice of a slot goes on, so the next
        // press still puts the taunt in.
        player.Game.Press(Key.Escape);
        player.Press("slot 1");
        player.See("TAUNT EQUIPPED TO SLOT 1");
        Assert.Equal("taunt_samurai", ItemSlots.In(ModelMeshType.eBattingTaunt, 0));
        player.Network.Advance(0.5);
        // A taunt is either on the shelf or in a slot: the new one has left its tile, and the one
        // it drove out has a tile again.
        Assert.DoesNotContain(Game.All<ItemHolderPrefab>(), static tile => tile.Name == "Samurai");
        Assert.Contains(Game.All<ItemHolderPrefab>(), tile => tile.Item.Ids.First() == first);
    }

    [Fact]
    public void Whoever_lacks_a_gem_is_told_so_and_pays_nothing()
    {
        player.ComeIntoLobby();
        player.Press("INVENTORY");
        player.Press("GEAR");
        player.Network.Advance(1);
        var dear = Game.All<ItemHolderPrefab>().First(static tile => tile.Item is { IsOwned: false, IsForSale: true, CostsGems: true });
        // One gem short of the price is the nearest case that must still be refused.
        UserSession.Instance.Gems = dear.Item.Price - 1;
        player.Press(dear.Name);
        player.Press("buy");
        Assert.True(player.Network.AdvanceUntil(() => player.Sees($"{dear.Item.Help}\n{dear.Item.Term} You can buy it again any time.")));
        player.Network.Advance(0.7);
        var gems = UserSession.Instance.Gems;
        // Pressed twice, because the refusal must leave the question standing and ready, and the
        // second try may cost no more than the first.
        for (var i = 0; i < 2; i++)
        {
            player.Game.Press($"   {dear.Item.Price}");
            player.See("INSUFFICIENT GEMS");
            player.Network.Advance(0.5);
        }
        player.Press("close");
        // Gems and possession are compared together: nothing paid, and nothing received.
        Assert.Equal((gems, false), (UserSession.Instance.Gems, dear.Item.IsOwned));
    }

    [Fact]
    public void Whoever_looks_at_something_else_when_his_bat_arrives_is_asked_whether_he_wants_to_use_it()
    {
        player.ComeIntoLobby();
        var me = UserSession.Instance;
        player.Press("INVENTORY");
        player.Press("GEAR");
        player.Network.Advance(1);
        // The price has to be within his gems, or the purchase would end at the refusal and the
        // bat would never arrive.
        var bat = Game.All<ItemHolderPrefab>()
            .First(tile => tile.Item is { IsOwned: false, IsForSale: true, CostsGems: true } && tile.Item.Price <= me.Gems).Item;
        player.Press(bat.Name);
        player.Press("buy");
        Assert.True(player.Network.AdvanceUntil(() => player.Sees($"{bat.Help}\n{bat.Term} You can buy it again any time.")));
        player.Network.Advance(0.7);
        player.Game.Press($"   {bat.Price}");
        // Turns to the balls while the purchase is still under way. It has to happen before the
        // network advances, or the bat would arrive with its own shelf still in view.
        Game.All<InventoryBtnManager>().Single().OnSelectInventoryBtn(InventoryBtnType.eGearBall);
        Assert.True(player.Network.AdvanceUntil(() => bat.IsOwned, 20));
        player.Network.Advance(3);
        // The bat is his by now, but it isn't put into his hand while he looks at something else.
        Assert.NotEqual(bat.Ids.First(), Preferences.GetText(OwnGear.GearKey(ModelMeshType.eBat)));
        player.Press("JERSEY");
        // The bat that arrived counts as an open change, so leaving the gear brings the question,
        // and only YES equips it.
        player.See("YOU HAVE MADE CHANGES TO GEAR ITEMS. DO YOU WANT TO KEEP THESE CHANGES?");
        player.Press("YES");
        player.See("NEW GEAR EQUIPPED");
        Assert.Equal(bat.Ids.First(), Preferences.GetText(OwnGear.GearKey(ModelMeshType.eBat)));
    }

    [Fact]
    public void A_bat_that_runs_out_on_the_way_to_a_match_stays_at_home()
    {
        player.ComeIntoLobby();
        var me = UserSession.Instance;
        // Takes a bat of the kind whose ExpireTimeType is "H", since only something with a term
        // can run out; First throws if there is none.
        var lent = DataContainer.Instance.globalInventoryHolder.GetGearDataList.First(static shelf => shelf.MeshType == ModelMeshType.eBat).CoustumeIdList
            .First(static id => DataContainer.Instance.globalInventoryHolder.GetGlobalInventoryObjectFromDictonary(id)!.ExpireTimeType == "H");
        player.Press("PLAY");
        player.Network.Advance(1);
        // From 1 to 2 is a term that is already over. The bat is added only after PLAY has been
        // pressed, so it is the start of the match that has to notice it.
        me.myUser.VirtualGoods.TeamGears.Add(new TeamGear { Id = lent, StartTime = 1, ExpireTime = 2 });
        // Written as the chosen bat without passing the inventory, as if he had equipped it while
        // the term still ran.
        Preferences.Set(OwnGear.GearKey(ModelMeshType.eBat), lent);
        Game.All<MatchFlow>().Single().Start.BeginTourMatch();
        // The choice itself is replaced by the default bat, not merely passed over for this match.
        Assert.Equal(me.Gear.GetDefaultGearId(ModelMeshType.eBat), Preferences.GetText(OwnGear.GearKey(ModelMeshType.eBat)));
        player.See("YOUR BAT HAS RUN OUT");
    }

    [Fact]
    public void What_was_bought_on_another_device_is_neither_paid_again_nor_hidden()
    {
        const string Bat = "636f9417057c733f5f9ea249";
        player.ComeIntoLobby();
        player.Press("INVENTORY");
        player.Press("EMOJIS");
        player.Press("Oops");
        player.Press("buy");
        Assert.True(player.Network.AdvanceUntil(() => player.Sees("It's yours forever.")));
        player.Network.Advance(0.7);
        // Read before the other device buys, so that the 400 below are reckoned from a purse that
        // has paid for nothing yet.
        var coins = UserSession.Instance.Coins;
        // Only the backend hears of these two purchases. The question on this screen is still open
        // and offers the emoji for sale.
        BuyElsewhere("emote_text_oops");
        BuyElsewhere(Bat);
        player.Game.Press("   400");
        Assert.True(player.Network.AdvanceUntil(() => UserSession.Instance.Goods.IsEmojiItemInInventory("emote_text_oops"), 20));
        player.Press("Oops");
        Assert.False(player.Sees("buy"));
        // Both devices asked for the emoji, yet the 400 are gone only once.
        Assert.Equal(coins - 400, UserSession.Instance.Coins);

        // What is new stands in front by itself.
        Goods.AddInventoryItemForNewTag(Bat);
        player.Press("GEAR");
        player.Network.Advance(1);
        // Game.All needs this player's game to be the entered one, and the look below goes past
        // the player's own helpers.
        player.Game.Enter();
        Assert.Contains(Game.All<DropDownHelper>(), static order => order is { IsActive: true, Caption: "NEW" });
    }

    /// <summary>Somebody of light shows taunts, and stands for whoever is still to be compared. When it is a legend's own turn he is flesh and blood.</summary>
    [Fact]
    public void Whoever_stood_there_of_light_is_himself_again_when_it_is_his_turn()
    {
        player.ComeIntoLobby();
        var legend = Legends.Get(CharacterId.Revav);
        player.Press("INVENTORY");
        player.Press($"dress {legend.mCharacterName}");
        player.Press("TAUNTS");
        player.Network.Advance(1);
        // A Material set on the view marks the figure of light; null means that the legend appears
        // as himself.
        Assert.NotNull(Look().Material);
        player.Press("JERSEY");
        player.Network.Advance(1);
        Assert.Null(Look().Material);

        // Any other batsman of the squad will do. The comparison opens with him, so that the
        // legend has to be chosen there by his face.
        var other = UserSession.Instance.Squad.Select(DataContainer.Instance.allCharactersDataHolderObj.GetCharacterById)
            .First(each => each!.isbatsman && each != legend)!;
        UIFrame.Instance!.OpenWindow(UIController.UIWindowName.PlayerCompareWindow, new PlayerCompareProperties(other));
        player.Press($"face {legend.mCharacterName}");
        player.Network.Advance(1);
        Assert.Null(Look().Material);

        // Finds the figure anew at each call, since another window has another stage. Single also
        // demands that just one active stage shows the legend, and throws otherwise.
        ModelView Look() => Game.All<BaseCharacterLoader>()
            .Single(stage => stage.IsActive && stage.GetCharacter?.GetCharacterData == legend).GetCharacter!.Object.Get<ModelView>()!;
    }

    [Fact]
    public void Whoever_could_pay_for_one_piece_of_an_outfit_only_pays_the_rest_next_time()
    {
        player.ComeIntoLobby();
        // Rich enough at the backend that money isn't what stops the purchase; the Refresh below
        // tells the session.
        player.Network.Backend.Do(UserSession.Instance.UserId, static call => (call.Player.Currencies.Coins, call.Player.Currencies.Gems) = (10000, 10000));
        var read = UserSession.Instance.Refresh();
        Assert.True(player.Network.AdvanceUntil(() => read.IsCompleted));
        var legend = DataContainer.Instance.allCharactersDataHolderObj.GetCharacterById(UserSession.Instance.Squad[0])!;
        var outfit = InventoryItem.Of(InventoryBtnType.eFullBody, legend).First(static each => each is { IsOwned: false, IsForSale: true });
        // The price is noted now because outfit.Price sinks as pieces become his, and bought
        // counts the purchase calls.
        var (price, bought) = (outfit.Price, 0);
        player.Press("INVENTORY");
        player.Press($"dress {legend.mCharacterName}");
        player.Press("eFullBody");
        player.Press(outfit.Name);
        // The pieces are paid for one by one. The first purchase finds bought at 0 and passes, the
        // next finds 1 and fails, and so do those after it. Other calls don't count, as && stops
        // before the ++.
        player.Network.Instead = call => call.Address.Contains("purchase") && bought++ > 0 ? throw new HttpRequestException("The line is cut.") : null;
        player.Press("buy");
        player.Network.Advance(2);
        player.Game.Press($"   {price}");
        player.Network.Advance(60);
        // Between 1 and price - 1: at least one piece has been paid for, and at least one is still
        // to pay.
        Assert.InRange(outfit.Price, 1, price - 1);
        // The question stands there still, and asks for the rest.
        player.Network.Instead = null;
        // The key now bears the price of the rest, so it is found by the new number and no longer
        // by the old one.
        player.Game.Press($"   {outfit.Price}");
        Assert.True(player.Network.AdvanceUntil(() => outfit.IsOwned, 20));
    }

    /// <summary>
    /// Speaks to the backend with this player's own token but past his game, so his session learns
    /// nothing of it. The status is checked here, or a purchase that failed would let the test go
    /// on from a wrong start.
    /// </summary>
    private void BuyElsewhere(string item) => Assert.Equal(200,
        player.Network.Backend.Answer("POST", Routes.PurchaseItems.Address(), "", "Bearer " + UserSession.Instance.Session!.AuthToken,
        Json.Write(new PurchaseItemRequest { ItemId = item }), item).Status);
}
