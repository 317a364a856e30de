using System.Numerics;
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
    private UIMagic leap = null!;
    private Label title = null!;
    private Row contents = null!, cards = null!;

    protected override void Build()
    {
        BePopup();
        new Room(Root, Role.Violet);
        title = new Label(Root, "", Style.Hero, Colour.White) { Place = Place.Top(110), Outline = 7, Drop = 5 };
        bag = new Image(Root) { Place = Place.Centre(-620, 60, 520, 460), Whole = true };
        leap = bag.Add<UIMagic>(static magic =>
        {
            // It shakes three times while it swells, and then bursts open.
            magic.rotationSettings = new() { curveZ = static t => MathF.Sin(t * MathF.Tau * 3), remapRangeZ = new(0, 9), duration = 0.7f };
            magic.scalingSettings = new() { curveX = Swell, curveY = Swell, remapRangeX = new(1, 1.25f), remapRangeY = new(1, 1.25f), remapRangeZ = Vector2.One, duration = 0.7f };
            magic.resetDuration = 0.3f;
            static float Swell(float t) => t * t;
        });
        cards = new Row(Root) { Place = Place.Centre(270, 90), Gap = 24 };
        contents = new Row(Root) { Place = Place.Centre(270, -220), Gap = 24 };
        new Shine(new Button(Root, "COLLECT", UI_Close, Role.Primary) { Place = Place.Bottom(64), Style = Style.Title });
    }

    protected override void OnPropertiesSet()
    {
        var (rewards, kit) = (Properties!.Rewards, Properties.Kit);
        title.Text = kit?.DisplayName.ToUpperInvariant() ?? (rewards.Characters.Count > 0 ? "NEW LEGEND" : "NEW KIT");
        bag.Picture = kit?.AssetUrl ?? "kit_classic";
        leap.ScaleAndRotate();
        BgSoundManager.Instance.SetBgMusicVolume(isLowVolume: true);
        SoundManager.Instance.PlaySFXSound(ChestHolder.GetKitSound(kit?.Name ?? ""));
        foreach (var child in contents.Children.ToArray()) child.Destroy();
        if (rewards.Coin > 0) new RewardTile(contents, "coin", Numbers.Grouped(rewards.Coin), Role.Mango);
        if (rewards.Gems > 0) new RewardTile(contents, "gem", Numbers.Grouped(rewards.Gems), Role.Mint);
        if (rewards.Keys > 0) new RewardTile(contents, "key", Numbers.Grouped(rewards.Keys), Role.Sky);
        var things = rewards.Gears.Count + rewards.Costumes.Count + rewards.BundleIds.Count + rewards.Taunts.Count + rewards.Emotes.Count;
        if (things > 0) new RewardTile(contents, "gift", $"x{things}", Role.Leaf);
        Come(contents, 0.5f);
        ShowCards(rewards);
        // Without legends the things stand in the middle.
        contents.At = cards.Children.Count > 0 ? new(270, -220) : new(270, 20);
        contents.Scale = cards.Children.Count > 0 ? 1 : 1.3f;
    }

    protected override void WhileHiding() => BgSoundManager.Instance.SetBgMusicVolume(isLowVolume: false);

    /// <summary>First the things, then the legends.</summary>
    private void ShowCards(GlobalRewardsResp rewards)
    {
        foreach (var child in cards.Children.ToArray()) child.Destroy();
        foreach (var won in rewards.Characters)
            if (DataContainer.Instance.allCharactersDataHolderObj.GetCharacterById(won.Id) is { } legend)
                new LegendCard(cards).AnimateProgress(legend, won.Units, 1.2f + cards.Children.Count * 0.2f);
        Come(cards, 0.9f);
    }

    private static void Come(Row row, float delay)
    {
        for (var i = 0; i < row.Children.Count; i++)
        {
            var thing = (Widget)row.Children[i];
            thing.Scale = 0;
            thing.ScaleTo(1, Theme.Current.Motion["pop"].Seconds).With(Eases.BackOut).After(delay + i * 0.12f);
        }
    }
}
