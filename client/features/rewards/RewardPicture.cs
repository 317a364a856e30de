using Quorvale.Engine;
using SkiaSharp;

namespace Quorvale;

/// <summary>Something that was won, by its own picture on the colour of its rarity, with its name below.</summary>
public sealed class RewardPicture : PaintedWidget
{
    private readonly string picture, text;
    private readonly Role rarity;

    public RewardPicture(SceneObject? parent, string picture, string text, Role rarity) : base(parent, text)
    {
        (this.picture, this.text, this.rarity) = (picture, text, rarity);
        OwnSize = new System.Numerics.Vector2(Theme.Current.Canvas.Module);
    }

    /// <summary>An item of the catalogue; nothing for one that this version doesn't know.</summary>
    /// <param name="words">What stands below it; its name otherwise.</param>
    public static RewardPicture? Of(SceneObject? parent, string item, string? words = null)
    {
        if (DataContainer.Instance.globalInventoryHolder.GetGlobalInventoryObjectFromDictonary(item) is not { } entry) return null;
        return new RewardPicture(parent, PictureOf(entry), words ?? entry.DisplayName.ToUpperInvariant(), RarityOf(entry));
    }

    public static string PictureOf(Api.GlobalInventoryObject item) => item.Tag switch
    {
        "Costume" => "Costume_2D_" + item.AssetUrl,
        "TeamGear" => (item.AssetUrl.Contains("gear_bat", StringComparison.Ordinal) ? "Bat_2D_" : "Ball_2D_") + item.AssetUrl,
        "Emotes" => EmojiController.PictureOf(item.AssetUrl),
        _ => item.AssetUrl,
    };

    public static Role RarityOf(Api.GlobalInventoryObject item) =>
        GlobalInventoryHolder.GetRarity(item) switch { 2 => Role.Epic, 1 => Role.Rare, _ => Role.Common };

    /// <summary>Each family of kits has its colour.</summary>
    public static Role ToneOfKit(string picture) => picture.ToLowerInvariant() switch
    {
        var name when name.Contains("classic") => Role.Own,
        var name when name.Contains("super") => Role.Leaf,
        var name when name.Contains("ace") || name.Contains("elite") => Role.Violet,
        var name when name.Contains("master") => Role.Cherry,
        var name when name.Contains("legend") => Role.Mango,
        _ => Role.Rare,
    };

    /// <summary>Behind what the shop sells: coins, gems and kits have the colours that they have as a reward.</summary>
    public static Role ToneOfPack(string picture) => picture switch
    {
        _ when picture.StartsWith("Coins", StringComparison.Ordinal) => Role.Mango,
        _ when picture.StartsWith("Gems", StringComparison.Ordinal) => Role.Mint,
        _ when picture.Contains("kit", StringComparison.OrdinalIgnoreCase) => ToneOfKit(picture),
        _ => Role.Sky,
    };

    public override string Caption => text;
    protected override float Margin => 6;
    protected override object? Appearance => (picture, text, rarity);

    protected override void Paint(Pen pen, SKRect box)
    {
        pen.Mown(box, pen.Theme.Radius.M, pen.Theme[rarity], 0.45f, 14);
        var rows = RewardTile.RowsOf(text, box);
        pen.Figure(picture, box.MidX, box.Bottom - 12 - 24 * rows.Length, box.Height - 20 - 24 * rows.Length, widest: box.Width - 8);
        RewardTile.WriteName(pen, box, rows, SKColors.White, 4);
    }
}
