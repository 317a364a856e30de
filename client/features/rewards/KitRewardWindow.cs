using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <param name="rewards">What came out, already credited.</param>
public sealed class KitRewardWindowProperties(GlobalRewardsResp rewards, Chest? kit) : WindowProperties
{
    public GlobalRewardsResp Rewards { get; } = rewards;
    public Chest? Kit { get; } = kit;
}

/// <summary>Opens a kit before the player's eyes: the bag jumps, and its contents come out one after the other.</summary>
public sealed class KitRewardWindow : AWindowController<KitRewardWindowProperties>
{
    private Image bag = null!;
    private Label title = null!;
    private Row contents = null!;
    private Button next = null!;

    protected override void Build()
    {
        BePopup();
        new Room(Root, Role.Violet);
        title = new Label(Root, "", Style.Hero, Colour.White) { Place = Place.Top(110), Outline = 7, Drop = 5 };
        bag = new Image(Root) { Place = Place.Top(220, 460, 400), Whole = true };
        contents = new Row(Root) { Place = Place.Centre(0, -210), Gap = 24 };
        next = new Button(Root, "COLLECT", UI_Close, Role.Primary) { Place = Place.Bottom(64), Style = Style.Title };
    }

    protected override void OnPropertiesSet()
    {
        var (rewards, kit) = (Properties!.Rewards, Properties.Kit);
        title.Text = kit?.DisplayName.ToUpperInvariant() ?? "NEW KIT";
        bag.Picture = kit?.AssetUrl ?? "kit_classic";
        bag.Punch(1.25f, 0.5f);
        SoundManager.Instance.PlaySFXSound(ChestHolder.GetKitSound(kit?.Name ?? ""));
        foreach (var child in contents.Children.ToArray()) child.Destroy();
        if (rewards.Coin > 0) new RewardTile(contents, "coin", Numbers.Grouped(rewards.Coin));
        if (rewards.Gems > 0) new RewardTile(contents, "gem", Numbers.Grouped(rewards.Gems));
        if (rewards.Keys > 0) new RewardTile(contents, "key", Numbers.Grouped(rewards.Keys));
        foreach (var card in rewards.Characters)
        {
            if (DataContainer.Instance.allCharactersDataHolderObj.GetCharacterById(card.Id) is not { } legend) continue;
            var tile = new Column(contents) { Gap = 8 };
            new Image(tile, $"face_{legend.mCharacterId}") { Size = new(150, 150), Radius = 24 };
            new Label(tile, $"{legend.mCharacterName}  x{card.Units}", Style.Tag, Colour.White) { Size = new(180, 0), Outline = 5 };
        }
        var things = rewards.Gears.Count + rewards.Costumes.Count + rewards.BundleIds.Count + rewards.Taunts.Count + rewards.Emotes.Count;
        if (things > 0) new RewardTile(contents, "gift", $"x{things}");
        for (var i = 0; i < contents.Children.Count; i++)
        {
            var tile = (Widget)contents.Children[i];
            tile.Scale = 0;
            tile.ScaleTo(1, Theme.Current.Motion["pop"].Seconds).With(Eases.BackOut).After(0.5f + i * 0.12f);
        }
    }
}
