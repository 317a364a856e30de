/*
 * Checks that fields, clothes, levels and boosts chosen outside a match take effect in it. The
 * tests on fields and clothes start a short match, advance it to the choice of the bowling and
 * then read the placement or the figures. Those on levels and boosts fill the shared DataContainer
 * and ask the data types directly, so their tables must be in place before anything is looked up.
 */
using Api;
using Quorvale.Backend.Tables;
using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale.Tests;

/// <summary>What a side brings into the match, and how it sets its field.</summary>
public sealed class FieldAndGearTests : IDisposable
{
    private readonly Game game = HeadlessHost.Start();

    public void Dispose() => game.Dispose();

    [Theory]
    [InlineData(ConsumableType.eNone, StadiumName.Outdoor_Jamaica)]
    [InlineData(ConsumableType.eBattingPowerPlay, StadiumName.Outdoor_Jamaica)]
    [InlineData(ConsumableType.eNone, StadiumName.Indoor_Kolkata)]
    public void The_keys_on_the_map_lead_through_all_fields_and_back(ConsumableType theirs, StadiumName where)
    {
        var (mine, other) = (PlayedMatch.Squad(0), PlayedMatch.Squad(1));
        other.battingConsumableType = theirs;
        var match = ShortMatch.Start(new ShortMatchSetup(mine, other, PlayerState.eBowlingTeam, Stadium: where)).Match;
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 30));
        var (next, fields) = ((RoundKey)Hand.Find("next field"), match.mFielderManager.Placement.Presets);
        var places = new HashSet<string>();
        // One click for each preset must come back to the start. With four presets the clicks lead
        // to 1, 2, 3 and 0, so the last index is 0 again and four different fields have been seen.
        for (var i = 0; i < fields.Length; i++)
        {
            next.Click();
            Assert.Contains(match.mFielderManager.Placement.CurrentPreset, fields);
            // The places themselves are joined into the key, not the index, so two presets that
            // put the fielders in the same spots would leave the set too small.
            places.Add(string.Concat(match.mFielderManager.FieldPlaces));
        }
        Assert.Equal((fields.Length, 0), (places.Count, match.mFielderManager.Placement.currentSelectedPreset));
    }

    /// <summary>What is chosen once stands for both; only who chooses for both hands sees the field change with the strike.</summary>
    [Fact]
    public void Left_handers_can_have_a_field_of_their_own()
    {
        // The order matters: the two who open must bat with different hands, or the swap below
        // would not change StrikerIsLefty.
        var batters = PlayedMatch.Squad(1, [CharacterId.Dorez, CharacterId.DezAD, CharacterId.Zezo, CharacterId.Gunner, CharacterId.Slingshot]);
        var match = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), batters, PlayerState.eBowlingTeam)).Match;
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 30));
        var field = match.mFielderManager.Placement;
        var (first, next) = (match.StrikerIsLefty, (RoundKey)Hand.Find("next field"));
        next.Click();
        Assert.Equal([1, 1], [field.currentSelectedPreset, OfOther()]);
        match.mBatsmanManager.SwapStrikerAndNonStriker();
        Assert.NotEqual(first, match.StrikerIsLefty);
        next.Click();
        // The first click came before any choice for the other hand and moved both to 1. This one,
        // made after the swap, moves only the hand now on strike, from 1 to 2.
        Assert.Equal([2, 1], [field.currentSelectedPreset, OfOther()]);

        // The preset that is read depends on who is on strike, so the batters are swapped to read
        // the other one and swapped back, which leaves the strike as it was.
        int OfOther()
        {
            match.mBatsmanManager.SwapStrikerAndNonStriker();
            var other = field.currentSelectedPreset;
            match.mBatsmanManager.SwapStrikerAndNonStriker();
            return other;
        }
    }

    [Fact]
    public void Clothes_and_bat_of_the_other_player_are_seen_on_his_legends()
    {
        BackendTables.TellOfGear();
        // The squad goes through the message and back, so what is checked is what the other device
        // would learn, not the local object.
        var sent = BackendTables.Dress(PlayedMatch.Squad(1), "gear_bat_ice", "gear_ball_golden").ToMessage();
        var theirs = TeamDataHolder.OfOpponent(sent);
        var match = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), theirs, PlayerState.eBowlingTeam)).Match;
        Assert.True(game.AdvanceUntil(() => match.mCurrentGamePlayState == GamePlayState.eBowlingControlSelection, 30));

        var figure = match.Striker.Object.Get<ModelView>()!;
        // The outfit is recognised by its key between underscores in the name of what he wears on
        // his feet, and that one entry gives the colours expected of both shirt and shoes.
        var design = Array.Find(Tables.Get<OutfitEntry[]>("outfits"),
            look => theirs.Find(match.Striker.GetMyCharacterId)!.WornAt(ModelMeshType.eFeet).Contains($"_{look.Key}_"))!;
        Assert.Equal((SKColor.Parse(design.Shirt), SKColor.Parse(design.Shoes)), (figure.Colours["Shirt"], figure.Colours["Shoes"]));
        // A right-hander holds the bat in his right hand, a left-hander in his left. Single also
        // fails if that hand holds no bat or two.
        var bat = match.Striker.Hand(right: !match.StrikerIsLefty).Children.Single(static held => held.Name == "bat").Get<ModelView>()!;
        Assert.Equal(SKColor.Parse(GearLooks.Of("gear_bat_ice").Body), bat.Colours["Wood"]);

        // What it does can be looked up on the board.
        game.Press("look at other gear");
        game.Advance(0.3);
        Assert.True(game.Sees(DataContainer.Instance.globalInventoryHolder.GetGlobalInventoryObjectFromDictonary(theirs.Bat)!.DisplayName.ToUpperInvariant()));
    }

    /// <summary>
    /// The legend is epic and of level 12. On tour 0 the epic cap of 9 holds; a level of 5 agreed
    /// with friends brings him down to 5; with tour -1 and nothing agreed he keeps his 12.
    /// </summary>
    [Theory]
    [InlineData(0, 0, 9)]
    [InlineData(0, 5, 5)]
    [InlineData(-1, 0, 12)]
    public void A_legend_plays_no_higher_than_the_tour_or_his_friends_allow_and_practises_as_he_is(int tour, int agreed, int plays)
    {
        BackendTables.TellOfLegends();
        var tours = DataContainer.Instance.toursData;
        tours.UpdateScriptableToursFromApi([new Tours { CommonMaxLevelCap = 6, RareMaxLevelCap = 7, EpicMaxLevelCap = 9 }]);
        (tours.currentTourIndex, MatchManager.Instance.Room.maxCapLevel) = (tour, agreed);
        var epic = DataContainer.Instance.allCharactersDataHolderObj.CharacterFixedDataList.First(static each =>
            each.characterRarity == CharacterRarity.epic).mCharacterId;
        var legend = new CharacterSharedData(epic, 12);
        // The cap changes only the level he plays at; his own level stays 12 in each row.
        Assert.Equal((12, plays), (legend.mCurrentCharUpgradeLevel, legend.mCurrentcharUpgradeLevelAfterCap));
        // An event has levels of its own, on both sides.
        Assert.All(new TeamDataHolder { characterSharedDataList = [legend] }.WithEventGear().characterSharedDataList,
            static each => Assert.Equal(12, each.mCurrentcharUpgradeLevelAfterCap));
    }

    [Fact]
    public void Bat_and_ball_bring_the_boosts_that_the_catalogue_promises()
    {
        var told = new StaticData();
        var data = DataContainer.Instance;
        data.globalInventoryHolder.UpdateScriptableGlobalInventoryDataFromApi(told.Catalogue.Groups);
        data.gearAttributeFuntionalityLibary = told.Catalogue.Boosts;
        var gear = told.Catalogue.OfTag("TeamGear").ToArray();
        Assert.All(gear, item => Assert.Equal(item.LinkedPropertiesId.Count, GearAttributeFuntionalityLibary.Of(item.Id).Count));
        // Without this the check above could pass on nothing, since items without links compare 0
        // with 0.
        Assert.Contains(gear, item => item.LinkedPropertiesId.Count > 0);

        // One that this version does not know costs nobody the others.
        var item = gear.First(static item => item.LinkedPropertiesId.Count > 0);
        data.gearAttributeFuntionalityLibary = new GetGearAttributesReply(told.Catalogue.Boosts);
        data.gearAttributeFuntionalityLibary.GearAttributes.Add(new GearAttribute { Id = "new", PropertiesType = 1, BoostType = "7" });
        // The new boost is put first, so the known ones come after it and must still be read. An
        // item with two links now has three, and two boosts are expected.
        item.LinkedPropertiesId.Insert(0, "new");
        Assert.Equal(item.LinkedPropertiesId.Count - 1, GearAttributeFuntionalityLibary.Of(item.Id).Count);
    }
}
