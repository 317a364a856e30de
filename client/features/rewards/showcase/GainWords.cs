/*
 * Turns a Gain into what the player reads about it, and into the place where he can use it. Nearly
 * every method switches on the gain's Type and looks its Id up in the catalogues of DataContainer,
 * through ItemOf, LegendOf, ClothesOf or GearOf; a miss ends in a general word, an empty text or
 * null. Arms with a condition stand before the general arm for the same type, so their order
 * matters. Of goes the other way and makes a Gain from a table's words. DoorOf only hands back an
 * action, or null, and leaves it to the caller to run it.
 */
using Api;
using static Quorvale.UIController;

namespace Quorvale;

/// <summary>What a reward is called, what it is good for, and where the player uses it.</summary>
public static class GainWords
{
    /// <summary>
    /// DoorOf hands these to CustomizationPanelProperties as the first argument, so they must agree
    /// with what the customization window takes there. The second argument parts batting from
    /// bowling: a ball passes Gear and 1, a bowling taunt Taunts and 1, another taunt Taunts and 0,
    /// while a bat leaves it at its default.
    /// </summary>
    private const int Jerseys = 0, Gear = 1, Taunts = 2, Emojis = 3;

    /// <summary>
    /// Read anew at each use instead of being kept in a field, so a changed Instance is seen at
    /// once. This also counts for the actions that DoorOf returns: what they look up in their own
    /// body, such as the first piece of a gear bundle, is looked up when they run and not when they
    /// are made.
    /// </summary>
    private static DataContainer Data => DataContainer.Instance;

    /// <summary>The line above the name: NEW LEGEND UNLOCKED, EPIC TEAM GEAR UNLOCKED ...</summary>
    public static string HeadlineOf(Gain gain) => gain.Type switch
    {
        // Everybody knows that face already, from his lessons.
        RewardType.character when gain.IsNew => LegendOf(gain)?.mCharacterId == TutorialV2Controller.tutorialData.Coach
            ? "NEW LEGEND UNLOCKED: YOUR COACH!" : "NEW LEGEND UNLOCKED",
        RewardType.character or RewardType.character_xp => gain.Count == 1 ? "+1 CARD" : $"+{gain.Count} CARDS",
        RewardType.coins or RewardType.gems or RewardType.spin => "YOU GOT",
        RewardType.chest_key => gain.Count == 1 ? "KIT KEYCARD UNLOCKED!" : "KIT KEYCARDS UNLOCKED!",
        RewardType.consumable => "BOOSTER",
        RewardType.WildCard => "WILD CARDS",
        RewardType.squdBadge => "NEW BADGE",
        RewardType.bundle => "BOOSTER PACK UNLOCKED!",
        _ => $"{IntroductionOf(gain)} UNLOCKED",
    };

    /// <summary>Above the name of something that the player only looks at: RARE TAUNT, ARJUN: EPIC TORSO ...</summary>
    public static string IntroductionOf(Gain gain)
    {
        // Worked out before the switch, though some kinds don't use it. The invariant form
        // matters, since in a Turkish culture a small i would become a dotted capital. For a
        // costume whose AssetUrl ends in "_upperbody", PartOf takes the piece after the last
        // underscore and gives TORSO; the wearer's name goes in front if LegendOf finds him and is
        // left out otherwise. HeadlineOf puts UNLOCKED behind the whole for the types that it has
        // no line of its own for.
        var rarity = RarityOf(gain).ToString().ToUpperInvariant();
        return gain.Type switch
        {
            RewardType.character when LegendOf(gain) is { } legend => legend.isbatsman ? "BATTING LEGEND" : "BOWLING LEGEND",
            RewardType.bat or RewardType.ball => $"{rarity} TEAM GEAR", RewardType.taunt => $"{rarity} TAUNT", RewardType.emoji => $"{rarity} EMOJI",
            RewardType.costume => $"{(LegendOf(gain) is { } wearer ? wearer.mCharacterName.ToUpperInvariant() + ": " : "")}{rarity} {PartOf(ItemOf(gain))}",
            RewardType.costume_bundle => $"{rarity} COSTUME BUNDLE", RewardType.gear_bundle => $"{rarity} GEAR BUNDLE",
            _ => KindOf(gain),
        };
    }

    /// <summary>Where a piece of clothing is worn.</summary>
    public static string PartOf(GlobalInventoryObject? piece) => piece?.AssetUrl.Split('_')[^1] switch
    {
        "head" or "hair" => "HEADGEARS", "upperbody" => "TORSO", "lowerbody" => "LOWERBODY", "feet" => "FEET", "accessories" => "ACCESSORIES", _ => "FULLBODY",
    };

    /// <summary>
    /// A bat or ball is described by its term, without the full stop and in capitals; if the item
    /// is unknown or its term empty, the first arm fails and the plain BAT or BALL below it
    /// answers. In a gear bundle the first piece speaks for the whole set, and a set without known
    /// pieces gives an empty text. The Id of a wild card is itself the word for a rarity, so "epic"
    /// becomes FOR EPICS. IntroductionOf falls back on this method for whatever it doesn't name
    /// itself, including a legend that isn't found.
    /// </summary>
    public static string KindOf(Gain gain) => gain.Type switch
    {
        RewardType.bat or RewardType.ball when ItemOf(gain) is { } item
            && InventoryItem.TermOf(item) is { Length: > 0 } term => term.TrimEnd('.').ToUpperInvariant(),
        RewardType.bat => "BAT", RewardType.ball => "BALL",
        RewardType.taunt => ItemOf(gain)?.ItemClass == "bowling" ? "BOWLING TAUNT" : "BATTING TAUNT", RewardType.emoji => "EMOJI",
        RewardType.consumable => BoosterOf(gain) is { } booster ? booster.IsForBatters ? "FOR BATTING" : "FOR BOWLING" : "BOOSTER",
        RewardType.squdBadge => "BADGE",
        RewardType.costume or RewardType.costume_bundle => LegendOf(gain) is { } legend ? $"FOR {legend.mCharacterName.ToUpperInvariant()}" : "OUTFIT",
        RewardType.gear_bundle => GearOf(gain).FirstOrDefault() is { } gear ? InventoryItem.TermOf(gear).TrimEnd('.').ToUpperInvariant() : "",
        RewardType.chest => "KIT", RewardType.bundle => "FOR MATCHES", RewardType.chest_key => "OPENS A KIT",
        RewardType.WildCard => $"FOR {gain.Id.ToUpperInvariant()}S",
        RewardType.character or RewardType.character_xp => gain.IsNew ? "LEGEND" : "CARDS",
        RewardType.coins => "FOR UPGRADES", RewardType.gems => "FOR THE SHOP", RewardType.spin => "LUCKY WHEEL", _ => "",
    };

    /// <summary>
    /// Two lookups, and either may fail: the item's ItemType must be the name of a ConsumableType,
    /// in the same case, and that type must have an entry in Booster.All. An unknown item gives
    /// null to TryParse, which then returns false. The callers answer a null with the word BOOSTER
    /// or with the item's own description.
    /// </summary>
    private static Booster? BoosterOf(Gain gain) =>
        Enum.TryParse<ConsumableType>(ItemOf(gain)?.ItemType, out var type) ? Booster.All.GetValueOrDefault(type) : null;

    /// <summary>
    /// The count mostly decides just between singular and plural and is not part of the name: 50
    /// coins are COINS. Spins carry theirs, so 1 gives A SPIN OF THE WHEEL and 3 gives 3 SPINS OF
    /// THE WHEEL, and so does a bundle that the catalogue doesn't have, as in 3 BOOSTERS. The last
    /// arm serves single items such as bats, taunts, costumes and badges. HelpOf also uses this for
    /// the heading of each booster inside a pack.
    /// </summary>
    public static string NameOf(Gain gain) => gain.Type switch
    {
        RewardType.coins => gain.Count == 1 ? "COIN" : "COINS",
        RewardType.gems => gain.Count == 1 ? "GEM" : "GEMS",
        RewardType.chest_key => gain.Count == 1 ? "KEYCARD" : "KEYCARDS",
        RewardType.spin => gain.Count == 1 ? "A SPIN OF THE WHEEL" : $"{gain.Count} SPINS OF THE WHEEL",
        RewardType.WildCard => $"{gain.Id.ToUpperInvariant()} WILD CARD{(gain.Count == 1 ? "" : "S")}",
        RewardType.character or RewardType.character_xp => LegendOf(gain)?.mCharacterName.ToUpperInvariant() ?? "LEGEND",
        RewardType.costume_bundle or RewardType.gear_bundle => Data.inventoryBundlesHolder.GetBundleById(gain.Id)?.DisplayName.ToUpperInvariant() ?? "OUTFIT",
        RewardType.chest => Data.chestHolder.GetChest(gain.Id)?.DisplayName.ToUpperInvariant() ?? "KIT",
        RewardType.bundle => Data.inventoryBundlesHolder.GetBundleById(gain.Id)?.DisplayName.ToUpperInvariant() ?? $"{gain.Count} BOOSTERS",
        _ => ItemOf(gain)?.DisplayName.ToUpperInvariant() ?? "REWARD",
    };

    /// <summary>What it does, in a sentence or two; empty where the thing speaks for itself.</summary>
    public static string HelpOf(Gain gain) => gain.Type switch
    {
        RewardType.character when gain.IsNew && LegendOf(gain) is { } legend =>
            $"{Sign(legend.mAbilityType.ToString())}{Skill(legend.abilityName, Gold, legend.abilityDescription)}\n\n{SignatureOf(legend)}",
        RewardType.character or RewardType.character_xp when LegendOf(gain) is { } legend => legend.IsUpgradable
            ? "Ready for the next level!" : "Collect more to level up.",
        RewardType.bat or RewardType.ball when ItemOf(gain) is { } item => HelpOf(item),
        RewardType.gear_bundle when GearOf(gain).FirstOrDefault() is { } first => HelpOf(first),
        RewardType.consumable => BoosterOf(gain)?.Text ?? ItemOf(gain)?.Description ?? "",
        RewardType.taunt => ItemOf(gain)?.ItemClass == "bowling" ? "For your bowlers, after a good ball." : "For your batters, after a good shot.",
        RewardType.emoji => "Send it during a match.",
        RewardType.chest_key => $"KEYCARDS INSTANTLY UNLOCK KITS; MAX OF {AppConfig.MaxChestKey}",
        RewardType.WildCard => $"Counts as a card of any {gain.Id} legend.",
        RewardType.squdBadge => "Show others who you are.",
        RewardType.spin => "Spin the lucky wheel: every slice wins something.",
        RewardType.bundle when gain.Inside.Count > 0 =>
            string.Join("\n", gain.Inside.Select(static booster => Skill(NameOf(booster), Gold, HelpOf(booster)))),
        RewardType.bundle => $"{Data.inventoryBundlesHolder.GetBundleById(gain.Id)?.ItemDescription}\nEach helps you for one match.".Trim(),
        RewardType.chest when Data.chestHolder.GetChest(gain.Id) is { } kit => string.Join("\n", KitContents.Lines(kit)),
        _ => "",
    };

    /// <summary>ICE - TEAM BAT, what it does, and for how long.</summary>
    public static string HelpOf(GlobalInventoryObject gear) =>
        $"{gear.DisplayName.ToUpperInvariant()} - TEAM {(gear.ItemClass == "batting" ? "BAT" : "BALL")}\n{InventoryItem.HelpOf(gear)}\n{InventoryItem.TermOf(gear)}".Trim();

    /// <summary>
    /// Skill writes this into a colour tag as it stands, so it must stay in a form that the tag
    /// understands. It marks the names of abilities and of boosters in a pack, and a batting
    /// legend's shot; bowlers get a colour by their class in SignatureOf.
    /// </summary>
    private const string Gold = "#FEF892";

    /// <summary>All that a legend can do is told in the same way: its name, then in smaller letters what it is.</summary>
    private static string Skill(string name, string colour, string does) => $"<color={colour}>{name}</color>\n<size=88%>{does}</size>";

    /// <summary>Before a name: one knows it again in a match.</summary>
    private static string Sign(string pin) => $"<size=170%>{{{pin}}}</size> ";

    /// <summary>His shot, or his ball in the colour of its kind, and where it goes.</summary>
    private static string SignatureOf(CharacterFixedData legend)
    {
        // All batting legends share one heading and one colour, while a bowler's ball has its own
        // name and the colour of his bowling class. A class that isn't listed takes the last
        // colour. The same colour is used again for the zone below.
        var (name, colour) = legend.isbatsman ? ("Signature Shot", Gold) : (legend.SignatureShotOrVariationBallName, legend.mBowlingClass switch
        {
            BowlingClass.eFastPacers => "#FFBC51", BowlingClass.eSwingSpecialists => "#FFE772", BowlingClass.eMysteryTurners => "#63CFFF", _ => "#D183FF",
        });
        // Empty means that there is no zone to tell, and then its whole line is left out. It must
        // not be null, because its length is read.
        var zone = legend.SignatureShotOrVariationBallZone;
        // The sign ends without a line break, so it stands on the same line as the name. The zone
        // is passed to Skill as part of the description and therefore comes out in the smaller
        // letters too. A batting legend reads: bat sign and "Signature Shot", then the
        // description, then "ZONE: " with the zone in gold; a bowler's zone stands there without
        // that word.
        return Sign(legend.isbatsman ? "bat" : "ball") + Skill(name, colour,
            legend.SignatureShotOrVariationBallDescription + (zone.Length == 0 ? "" : $"\n{(legend.isbatsman ? "ZONE: " : "")}<color={colour}>{zone}</color>"));
    }

    /// <summary>
    /// Legends know their rarity themselves; wild cards and bundles have it as a word, which
    /// RarityHolder turns into an index; items have it as a number. The casts need the values of
    /// CharacterRarity to stay in the order of those numbers. For items the number is first held
    /// between 0 and 2, so a 3 would count as 2 and a -1 as 0. Coins, gems and whatever else no
    /// item is found for are common.
    /// </summary>
    public static CharacterRarity RarityOf(Gain gain) => gain.Type switch
    {
        RewardType.character or RewardType.character_xp => LegendOf(gain)?.characterRarity ?? CharacterRarity.common,
        RewardType.WildCard => (CharacterRarity)RarityHolder.GetRarityIndex(gain.Id),
        RewardType.costume_bundle or RewardType.gear_bundle =>
            (CharacterRarity)RarityHolder.GetRarityIndex(Data.inventoryBundlesHolder.GetBundleById(gain.Id)?.ItemRarity ?? ""),
        _ when ItemOf(gain) is { } item => (CharacterRarity)Math.Clamp(GlobalInventoryHolder.GetRarity(item), 0, 2),
        _ => CharacterRarity.common,
    };

    /// <summary>Something that one has once only, and that the player has.</summary>
    public static bool IsHeld(Gain gain) => gain.Type switch
    {
        RewardType.emoji => UserSession.Instance.Goods.IsEmojiItemInInventory(gain.Id), RewardType.taunt => UserSession.Instance.Goods.IsTauntItemInInventory(gain.Id),
        RewardType.costume_bundle => ClothesOf(gain).All(UserSession.Instance.Goods.IsCostumeItemInInventory), _ => false,
    };

    /// <summary>Whether the catalogues tell what it is.</summary>
    public static bool IsKnown(Gain gain) => gain.Type switch
    {
        RewardType.character or RewardType.character_xp => LegendOf(gain) != null,
        RewardType.bundle or RewardType.costume_bundle or RewardType.gear_bundle => Data.inventoryBundlesHolder.GetBundleById(gain.Id) != null,
        RewardType.bat or RewardType.ball or RewardType.costume or RewardType.taunt or RewardType.emoji or RewardType.consumable
            or RewardType.squdBadge => ItemOf(gain) != null,
        RewardType.chest => Data.chestHolder.GetChest(gain.Id) != null || gain.Inside.Count > 0,
        _ => true,
    };

    /// <summary>What can be seen from all sides. The rest is a card.</summary>
    public static bool StandsOnStage(Gain gain) => gain.Type switch
    {
        RewardType.character => gain.IsNew && LegendOf(gain) != null,
        RewardType.bat or RewardType.ball or RewardType.taunt => ItemOf(gain) != null,
        RewardType.costume or RewardType.costume_bundle => LegendOf(gain) != null,
        RewardType.gear_bundle => GearOf(gain).Any(),
        _ => false,
    };

    /// <summary>Something that a table promises.</summary>
    /// <param name="type">The backend's word for it.</param>
    public static Gain Of(string type, string id, int count)
    {
        // The fixed words are tried first and in lower case, so "Coins" and "coins" are the same.
        // For any other word the type is ignored and the id decides: first among the bundles, then
        // among the items, so an id found in both counts as a bundle. Team gear of the class
        // "batting" is a bat and of any other class a ball. A known item with a tag not listed
        // here becomes a badge, and an id that neither catalogue has becomes no_rewards.
        var kind = type.ToLowerInvariant() switch
        {
            "coins" or "coin" => RewardType.coins, "gems" => RewardType.gems, "chest_key" => RewardType.chest_key, "chest" => RewardType.chest,
            "spin" => RewardType.spin,
            "character" => RewardType.character, "character_xp" => RewardType.character_xp,
            _ when Data.inventoryBundlesHolder.GetBundleById(id) is { } bundle => OfBundle(bundle.Tag),
            _ => Data.globalInventoryHolder.GetGlobalInventoryObjectFromDictonary(id) is not { } item ? RewardType.no_rewards : item.Tag switch
            {
                "Costume" => RewardType.costume, "TeamGear" => item.ItemClass == "batting" ? RewardType.bat : RewardType.ball, "TeamTaunt" => RewardType.taunt,
                "Emotes" => RewardType.emoji, "Consumable" => RewardType.consumable, _ => RewardType.squdBadge,
            },
        };
        // A count of 0 or less becomes 1, so that no text speaks of +0 CARDS. A "character" is
        // taken as new without asking whether the player has him; this gives it the headline of a
        // new legend and lets it stand on the stage, while "character_xp" stays a matter of cards.
        return new Gain(kind, id, Math.Max(1, count), IsNew: kind == RewardType.character);
    }

    /// <summary>
    /// Tags are compared exactly, capitals included. Whatever is neither clothing nor gear is
    /// treated as a pack of boosters, which HeadlineOf announces as such and for which DoorOf leads
    /// to the tour.
    /// </summary>
    public static RewardType OfBundle(string tag) => tag switch
    {
        "Costume" => RewardType.costume_bundle,
        "TeamGear" => RewardType.gear_bundle,
        _ => RewardType.bundle,
    };

    /// <summary>
    /// Looks at the Id alone, whatever the Type says; null means that the catalogue has no such
    /// item. The callers build on that null: NameOf then says REWARD, PartOf FULLBODY, and IsKnown
    /// is false for the single items. For a costume LegendOf takes two steps, from the item to the
    /// id of its wearer and from there to the legend, so a missing item leaves it with an empty id
    /// to look for.
    /// </summary>
    public static GlobalInventoryObject? ItemOf(Gain gain) => Data.globalInventoryHolder.GetGlobalInventoryObjectFromDictonary(gain.Id);

    /// <summary>The legend himself, or he whom it fits.</summary>
    public static CharacterFixedData? LegendOf(Gain gain) => Data.allCharactersDataHolderObj.GetCharacterById(gain.Type switch
    {
        RewardType.costume => ItemOf(gain) is { } item ? GlobalInventoryHolder.GetCharacter(item) : "",
        RewardType.costume_bundle => Data.inventoryBundlesHolder.GetBundleById(gain.Id) is { } bundle ? InventoryBundlesHolder.GetCharacter(bundle) : "",
        _ => gain.Id,
    });

    /// <summary>The pieces of clothing in it.</summary>
    public static IEnumerable<string> ClothesOf(Gain gain) => gain.Type == RewardType.costume ? [gain.Id]
        : Data.inventoryBundlesHolder.GetBundleById(gain.Id)?.BundleItemsDetails.Select(static part => part.Id) ?? [];

    /// <summary>The bats and balls in a set.</summary>
    public static IEnumerable<GlobalInventoryObject> GearOf(Gain gain) =>
        Data.inventoryBundlesHolder.GetBundleById(gain.Id)?.BundleItemsDetails.Select(static part =>
            Data.globalInventoryHolder.GetGlobalInventoryObjectFromDictonary(part.Id)).OfType<GlobalInventoryObject>() ?? [];

    /// <summary>Leads to where the player can use it at once; nothing for what is only counted.</summary>
    public static Action? DoorOf(Gain gain) => gain.Type switch
    {
        RewardType.character when gain.IsNew && LegendOf(gain) is { } fresh => () => SquadWindow.Welcome(fresh),
        RewardType.character or RewardType.character_xp when LegendOf(gain) is { } legend =>
            () => Doors.Open(UIWindowName.PlayerInfoWindow, new CardSignal(legend)),
        RewardType.costume or RewardType.costume_bundle => () => Doors.Open(UIWindowName.CustomizationWindow,
            new CustomizationPanelProperties(Jerseys, legend: LegendOf(gain)) { Item = ClothesOf(gain).FirstOrDefault("") }),
        RewardType.bat => () => Doors.Open(UIWindowName.CustomizationWindow, new CustomizationPanelProperties(Gear) { Item = gain.Id }),
        RewardType.gear_bundle =>
            () => Doors.Open(UIWindowName.CustomizationWindow, new CustomizationPanelProperties(Gear) { Item = GearOf(gain).FirstOrDefault()?.Id ?? "" }),
        RewardType.ball => () => Doors.Open(UIWindowName.CustomizationWindow, new CustomizationPanelProperties(Gear, 1) { Item = gain.Id }),
        RewardType.taunt => () => Doors.Open(UIWindowName.CustomizationWindow,
            new CustomizationPanelProperties(Taunts, ItemOf(gain)?.ItemClass == "bowling" ? 1 : 0) { Item = gain.Id }),
        RewardType.emoji => () => Doors.Open(UIWindowName.CustomizationWindow, new CustomizationPanelProperties(Emojis) { Item = gain.Id }),
        RewardType.squdBadge => static () => Doors.Open(UIWindowName.UIProfile, ProfileProperties.Own),
        RewardType.spin => static () => Doors.Open(UIWindowName.UISpinWheel),
        RewardType.WildCard => static () => Doors.Open(UIWindowName.SquadWindow),
        RewardType.consumable or RewardType.bundle => static () => Doors.Open(UIWindowName.TourWindow),
        _ => null,
    };
}
