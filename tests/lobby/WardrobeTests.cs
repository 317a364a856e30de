using Api;
using Quorvale.Engine;

namespace Quorvale.Tests;

public sealed class WardrobeTests : IDisposable
{
    private readonly Newcomer player = new();

    public void Dispose() => player.Dispose();

    private static string In(int slot) => ItemSlots.In(ModelMeshType.eEmojis, slot);

    [Fact]
    public void What_is_bought_can_be_used_and_stays()
    {
        player.ComeIntoLobby();
        player.Press("INVENTORY");
        player.Press("EMOJIS");
        var (coins, before) = (UserSession.Instance.Coins, Enumerable.Range(0, ItemSlots.Count).Select(In).ToArray());
        player.See("Hello");
        player.Network.Advance(1);
        player.Game.Drag("Hello", 0, 400);
        player.Press("Oops");
        player.Press("buy");
        player.Press("close");
        Assert.Equal(coins, UserSession.Instance.Coins);
        player.Press("buy");
        Assert.True(player.Network.AdvanceUntil(() => player.Sees("It will be yours for ever.")));
        player.Network.Advance(0.7);
        // The question lies above the key that asked it.
        player.Game.Press("   400");
        Assert.True(player.Network.AdvanceUntil(() => UserSession.Instance.IsEmojiItemInInventory("emote_text_oops"), 20));
        Assert.Equal(coins - 400, UserSession.Instance.Coins);
        // It has found a free slot, and moves where the player wants it; what was there takes its place.
        var free = Array.IndexOf(before, "");
        Assert.Equal("emote_text_oops", In(free));
        ItemSlots.Put(ModelMeshType.eEmojis, 0, "emote_text_oops");
        Assert.Equal(("emote_text_oops", before[0]), (In(0), In(free)));
        player.Restart();
        player.See("PLAY");
        Assert.Equal("emote_text_oops", EmojiData.OfPlayer()[0].EmojiId);
        Assert.Equal([], player.Complaints);
    }

    [Fact]
    public void Whoever_lacks_a_gem_is_told_so_and_pays_nothing()
    {
        player.ComeIntoLobby();
        player.Press("INVENTORY");
        player.Press("GEAR");
        player.Network.Advance(1);
        var dear = Game.All<ItemHolderPrefab>().First(static tile => tile.Item is { IsOwned: false, IsForSale: true, CostsGems: true } && tile.Item.Price > UserSession.Instance.Gems);
        player.Press(dear.Name);
        player.Press("buy");
        Assert.True(player.Network.AdvanceUntil(() => player.Sees($"{dear.Item.Help}\n{dear.Item.Term}")));
        player.Network.Advance(0.7);
        var gems = UserSession.Instance.Gems;
        for (var i = 0; i < 2; i++)
        {
            player.Game.Press($"   {dear.Item.Price}");
            player.See("INSUFFICIENT GEMS");
            player.Network.Advance(0.5);
        }
        player.Press("close");
        Assert.Equal((gems, false), (UserSession.Instance.Gems, dear.Item.IsOwned));
    }

    [Fact]
    public void A_bat_that_runs_out_on_the_way_to_a_match_stays_at_home()
    {
        player.ComeIntoLobby();
        var me = UserSession.Instance;
        var lent = DataContainer.Instance.globalInventoryHolder.GetGearDataList.First(static shelf => shelf.MeshType == ModelMeshType.eBat).CoustumeIdList
            .First(static id => DataContainer.Instance.globalInventoryHolder.GetGlobalInventoryObjectFromDictonary(id)!.ExpireTimeType == "H");
        player.Press("PLAY");
        player.Network.Advance(1);
        me.myUser.VirtualGoods.TeamGears.Add(new TeamGear { Id = lent, StartTime = 1, ExpireTime = 2 });
        Preferences.Set(UserSession.GearKey(ModelMeshType.eBat), lent);
        Game.All<MatchFlow>().Single().BeginTourMatch();
        Assert.Equal(me.GetDefaultGearId(ModelMeshType.eBat), Preferences.GetText(UserSession.GearKey(ModelMeshType.eBat)));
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
        Assert.True(player.Network.AdvanceUntil(() => player.Sees("It will be yours for ever.")));
        player.Network.Advance(0.7);
        var coins = UserSession.Instance.Coins;
        BuyElsewhere("emote_text_oops");
        BuyElsewhere(Bat);
        player.Game.Press("   400");
        Assert.True(player.Network.AdvanceUntil(() => UserSession.Instance.IsEmojiItemInInventory("emote_text_oops"), 20));
        player.Press("Oops");
        Assert.False(player.Sees("buy"));
        Assert.Equal(coins - 400, UserSession.Instance.Coins);

        // What is new stands in front by itself.
        UserSession.Instance.AddInventoryItemForNewTag(Bat);
        player.Press("GEAR");
        player.Network.Advance(1);
        player.Game.Enter();
        Assert.Contains(Game.All<DropDownHelper>(), static order => order is { IsActive: true, Caption: "NEW" });
    }

    private void BuyElsewhere(string item) => Assert.Equal(200, player.Network.Backend.Answer("POST", Routes.PurchaseItems.Address(), "", "Bearer " + UserSession.Instance.Session!.AuthToken,
        Json.Write(new PurchaseItemRequest { ItemId = item }), item).Status);
}
