using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>How a reward is shown before anybody has it, whatever list it comes from.</summary>
/// <param name="Picture">Its picture; empty where a pin says it better.</param>
public sealed record RewardLook(string Picture, string Pin, string Text, Role Rarity)
{
    /// <summary>Who it is, or whose cards they are.</summary>
    public CharacterFixedData? Legend { get; init; }

    /// <summary>A legend, or whoever shows a taunt.</summary>
    private bool IsSomebody => Legend != null || Picture.StartsWith("TM_Taunt_", StringComparison.Ordinal);

    private static DataContainer Data => DataContainer.Instance;

    /// <param name="type">The backend's word for it: coins, chest, character ...</param>
    public static RewardLook Of(string type, string id, int unit, string displayName = "") => type.ToLowerInvariant() switch
    {
        "coins" or "coin" => new("", ExtraUtils.GetCoinRewardIcon(unit), Numbers.Grouped(unit), Role.Mango),
        "gems" => new("", ExtraUtils.GetGemRewardIcon(unit), Numbers.Grouped(unit), Role.Mint),
        "chest_key" => new("", "key", unit > 1 ? $"{unit} KEYCARDS" : "KEYCARD", Role.Sky),
        "spin" => new("", "wheel", unit > 1 ? $"{unit} SPINS" : "A SPIN", Role.Violet),
        "mission_points" => new("", "star", $"{unit}", Role.Sun),
        "tour_unlock" => new("", TourSign.Of(int.TryParse(id.Split('_')[^1], out var tour) ? tour - 1 : 0), "NEW TOUR", Role.Leaf),
        "custom_room" => new("", "ticket", "PRIVATE ROOMS", Role.Violet),
        "chest" => Data.chestHolder.GetChest(id) is { } kit ? new(kit.AssetUrl, "bag", kit.DisplayName.ToUpperInvariant(),
            RewardPicture.ToneOfKit(kit.AssetUrl)) : new("", "bag-super", displayName.ToUpperInvariant(), Role.Rare),
        "character" or "character_xp" when Data.allCharactersDataHolderObj.GetCharacterById(id) is { } legend =>
            new($"face_{legend.mCharacterId}", "squad", type == "character_xp" ? $"{unit} CARDS" : legend.mCharacterName,
                PlayerCardInfo.RoleOf(legend.characterRarity)) { Legend = legend },
        _ => OfItem(type, id, displayName),
    };

    /// <summary>Something that the player has got.</summary>
    public static RewardLook Of(Gain gain) => gain.Type switch
    {
        RewardType.WildCard => new("", gain.Id == "common" ? "card" : $"card-{gain.Id}", $"{gain.Count} WILD", RoleOf(gain.Id)),
        RewardType.consumable => OfItem("booster", gain.Id, "") with { Text = $"x{gain.Count}" },
        _ => Of(gain.Type.ToString(), gain.Id, gain.Count),
    };

    private static Role RoleOf(string rarity) => RarityHolder.GetRarityIndex(rarity) switch { 2 => Role.Epic, 1 => Role.Rare, _ => Role.Common };

    private static RewardLook OfItem(string type, string id, string displayName)
    {
        if (Data.inventoryBundlesHolder.GetBundleById(id) is { } bundle)
            return new(bundle.Tag == "Costume" ? "Costume_2D_" + bundle.AssetUrl : bundle.AssetUrl, "gift", bundle.DisplayName.ToUpperInvariant(), Role.Rare);
        return Data.globalInventoryHolder.GetGlobalInventoryObjectFromDictonary(id) is { } item
            ? new(RewardPicture.PictureOf(item), "gift", item.DisplayName.ToUpperInvariant(), RewardPicture.RarityOf(item))
            : new("", "gift", (displayName.Length > 0 ? displayName : type).ToUpperInvariant(), Role.Common);
    }

    public void Paint(Pen pen, SKRect window)
    {
        pen.Mown(window, pen.Theme.Radius.M, pen.Theme[Rarity], 0.5f);
        if (Picture.Length > 0)
        {
            // Nobody's elbows stick out of his card.
            pen.Canvas.Save();
            using (var clip = Pen.Shape(path => path.AddRoundRect(window, pen.Theme.Radius.M, pen.Theme.Radius.M)))
                pen.Canvas.ClipPath(clip, SKClipOperation.Intersect, true);
            // Shoulders may reach from edge to edge, things may not.
            pen.Figure(Picture, window.MidX, window.Bottom - 6, IsSomebody ? MathF.Min(window.Height - 16, window.Width * 1.12f) : window.Height - 16,
                widest: IsSomebody ? float.MaxValue : window.Width - 12);
            pen.Canvas.Restore();
        }
        else pen.RewardPin(Pin, window.MidX, window.MidY, MathF.Min(window.Width, window.Height) * 0.72f);
    }

    /// <summary>As a tile of a row of rewards. A legend who is touched comes onto the stage, and says where he is found.</summary>
    public Widget TileIn(SceneObject row)
    {
        Widget tile = Picture.Length > 0 ? new RewardPicture(row, Picture, Text, Rarity) : new RewardTile(row, Pin, Text, Rarity);
        if (Legend is { } legend) tile.Clicked += () => Showcase.Introduce(legend);
        return tile;
    }
}
