using Api;
using Quorvale.Backend.Tables;
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>Tells a game that has no backend what the backend would tell it of levels and tours.</summary>
public static class BackendTables
{
    private static readonly StaticData Told = new();

    /// <summary>Names and stories too, as a player reads them.</summary>
    public static void TellOfLegends()
    {
        Preferences.Set("CharacterAutoClaim", 1);
        DataContainer.Instance.allCharactersDataHolderObj.UpdateScriptableCharacterFromApi(Told.Legends.Characters.Characters);
    }

    /// <summary>The same, and each of them speaks of this ability as if it were his.</summary>
    public static void TellOfLegends(AbilityType ability)
    {
        TellOfLegends();
        var (holder, words) = (DataContainer.Instance.allCharactersDataHolderObj, Told.Legends.Characters.Clone().Characters);
        var owner = holder.CharacterFixedDataList.First(legend => legend.mAbilityType == ability);
        foreach (var each in words)
            (each.AbilityName, each.AbilityDescription, each.AbilityShortDesc) = (owner.abilityName, owner.abilityDescription, owner.abilityShortDescription);
        holder.UpdateScriptableCharacterFromApi(words);
    }

    /// <summary>How the computer bats, for a test to change.</summary>
    public static BotConfigTourWiseReply TellOfBatting() => DataContainer.Instance.battingBotDataHolder = Told.Opponents.Batting.Clone();

    /// <summary>Bats and balls, and what each kind of bowler has of his own.</summary>
    public static void TellOfGear()
    {
        DataContainer.Instance.globalInventoryHolder.UpdateScriptableGlobalInventoryDataFromApi(Told.Catalogue.Groups);
        DataContainer.Instance.bowlingMeterDataHolder = Told.Opponents.Variations;
    }

    /// <summary>Everybody can dust himself off, and salute.</summary>
    public static void TellOfTaunts()
    {
        DataContainer.Instance.globalInventoryHolder.UpdateScriptableGlobalInventoryDataFromApi(Told.Catalogue.Groups);
        string[] batting = ["taunt_dustoff", "taunt_fakeshot", "taunt_disco"], bowling = ["taunt_salute", "taunt_salty"];
        for (var slot = 0; slot < batting.Length; slot++)
            Preferences.Set(Constants.PlayerPrefNames.GetSlotRelatedKey(ModelMeshType.eBattingTaunt, slot), batting[slot]);
        for (var slot = 0; slot < bowling.Length; slot++)
            Preferences.Set(Constants.PlayerPrefNames.GetSlotRelatedKey(ModelMeshType.eBowlingTaunt, slot), bowling[slot]);
    }

    /// <summary>Everybody owns the emojis that cost nothing.</summary>
    public static void TellOfEmojis()
    {
        DataContainer.Instance.globalInventoryHolder.UpdateScriptableGlobalInventoryDataFromApi(Told.Catalogue.Groups);
        string[] free = ["emote_smiley_smile", "emote_smiley_hi", "emote_smiley_love", "emote_text_wellplayed"];
        for (var slot = 0; slot < free.Length; slot++) Preferences.Set(Constants.PlayerPrefNames.GetSlotRelatedKey(ModelMeshType.eEmojis, slot), free[slot]);
    }

    /// <summary>A side plays with this bat or ball, and has what it brings.</summary>
    public static TeamDataHolder Equip(TeamDataHolder team, string gear)
    {
        TellOfGear();
        DataContainer.Instance.gearAttributeFuntionalityLibary = Told.Catalogue.Boosts;
        var item = Told.Catalogue.OfTag("TeamGear").First(item => item.AssetUrl == gear).Id;
        if (gear.StartsWith("gear_bat", StringComparison.Ordinal)) (team.Bat, team.BattingGearBoostInfos) = (item, GearAttributeFuntionalityLibary.Of(item));
        else (team.Ball, team.BowlingGearBoostInfos) = (item, GearAttributeFuntionalityLibary.Of(item));
        return team;
    }

    /// <summary>Puts clothes on every legend for whom there are some, and gives the side a bat and a ball.</summary>
    public static TeamDataHolder Dress(TeamDataHolder team, string bat, string ball)
    {
        (team.Bat, team.Ball) = (Gear(bat), Gear(ball));
        foreach (var legend in team.characterSharedDataList)
            if (Told.Catalogue.BundleById.Values.FirstOrDefault(bundle =>
                bundle.BundleId.StartsWith($"outfit_{legend.mCharacterId}_", StringComparison.Ordinal)) is { } outfit)
                legend.currentCostumes =
                [
                    .. new[] { ModelMeshType.eUpperbody, ModelMeshType.eLowerbody, ModelMeshType.eFeet }
                        .Zip(outfit.BundleItemsDetails, static (part, item) => new CharacterCoustumeIdHolderBasedOnType(part) { CoustumeIdList = [item.Id] }),
                ];
        return team;

        static string Gear(string look) => Told.Catalogue.OfTag("TeamGear").First(item => item.AssetUrl == look).Id;
    }

    public static void Tell()
    {
        var data = DataContainer.Instance;
        data.attributeLevelValueHolder = Told.Legends.Attributes;
        data.rarityHolder.UpdateScriptableCharacterFromApi(Told.Legends.Rarities.Rarity);
        data.academyHolder.UpdateScriptableAcademyDataFromApi(Told.Academy);
        data.balancingValueHolder.UpdateBalancingValueHolderConfigFromApi(Told.Balancing);
        data.toursData.UpdateScriptableToursFromApi(Told.Tours.All);
    }
}
