/*
 * Puts legends, their clothes, bats and balls on the stage, through one loader that they share.
 * Call chooses by the type of the gain, while CallHolder places somebody behind a thing that is
 * only a card. What needs a loaded figure waits in the loader's callback, and what comes later is
 * timed on Party. Sets go to Words.LookAtEach, whose tiles call back here to turn the view or load
 * the next piece. Clear hides the stage, and Call and CallHolder show it again.
 */
using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Who and what stands on the stage: legends, their clothes, bats and balls.</summary>
public sealed class ShowcaseStage : ShowcasePart
{
    private const float Hello = 0.9f, Greeting = 3.4f, PieceLook = 1.3f, GearLook = 2;

    private static readonly Place Stand = Place.Bottom(0, 1340, 1080, GameRewardWindow.Aside);

    private readonly BaseCharacterLoader stage;

    public ShowcaseStage(GameRewardWindow window) : base(window)
    {
        stage = new BaseCharacterLoader(window.Root);
        stage.Clicked += window.OnTapToContinue;
    }

    /// <param name="aside">So much of the picture is left to him.</param>
    public void Set(float? aside = null)
    {
        // His middle goes to the middle of a strip at the right edge, which is 960 from the
        // centre: a strip of 620 puts him at 650.
        stage.FillHeight(aside is { } room ? Stand with { At = new(960 - room / 2, 0) } : Stand);
        stage.Headroom = 0;
    }

    /// <summary>Whoever is looked at from near reaches from edge to edge.</summary>
    private void Spread()
    {
        Set();
        // Measured against the height that Set has just given, so it comes before the new Place. A
        // root of 1200 over a stage of 1080 gives 0.11.
        stage.Headroom = Window.Root.Height / stage.Height - 1;
        // The centre is moved by Aside, so twice that is added to the width; otherwise a gap would
        // open on the side he moves away from.
        stage.Place = Place.Bottom(0, Window.Root.Width + 2 * GameRewardWindow.Aside, Window.Root.Height, GameRewardWindow.Aside);
    }

    public void Clear()
    {
        stage.UnloadCharacter();
        stage.SetActive(false);
    }

    /// <summary>
    /// Unlike Clear it leaves the stage active.
    /// </summary>
    public void Unload() => stage.UnloadCharacter();

    public void Call(Gain gain, CharacterRarity rarity)
    {
        stage.SetActive(true);
        var item = GainWords.ItemOf(gain);
        switch (gain.Type)
        {
            // Bats, balls and taunts must have an item: without one this throws.
            case RewardType.bat: stage.LoadGearBat(item!.AssetUrl); break;
            case RewardType.ball: stage.LoadGearBall(item!.AssetUrl); break;
            case RewardType.taunt: stage.LoadCharacterForTauntRewards(item!.AssetUrl); break;
            case RewardType.gear_bundle: ShowGear(gain); break;
            case RewardType.character: Introduce(gain, rarity); break;
            default:
                Spread();
                stage.LoadCharacterForRewards(GainWords.LegendOf(gain)!, GainWords.ClothesOf(gain), then: () =>
                {
                    stage.SetSceneColours(rarity);
                    if (gain.Type == RewardType.costume_bundle) ShowClothes(gain);
                });
                break;
        }
        // A new legend gets his confetti in Introduce, once he is revealed.
        if (Shown.IsInfo || rarity == CharacterRarity.common || gain.Type == RewardType.character) return;
        _ = new Confetti(Party, 40 * (int)rarity);
    }

    /// <summary>
    /// Both delays count from the moment he is loaded. As mere information he only shows his
    /// signature; otherwise name, cheer and confetti wait for the reveal, and Patience learns that
    /// he has come 0.9 after that.
    /// </summary>
    private void Introduce(Gain gain, CharacterRarity rarity) =>
        stage.LoadCharacterForRewards(GainWords.LegendOf(gain)!, isNew: !Shown.IsInfo, then: () =>
        {
            // Whoever stays hears of his shot, or of his ball, and sees it.
            Party.After(Greeting, stage.ShowSignature);
            if (Shown.IsInfo) return;
            Party.After(BaseCharacterLoader.RevealSeconds, () =>
            {
                Window.Describe(gain);
                GameRewardWindow.Cheer(gain);
                _ = new Confetti(Party, 40 * Math.Max(1, (int)rarity));
                Party.After(Hello, () => Patience.HasCome = true);
            });
        });

    /// <summary>What is only a card is shown by whom it is for, or else by the captain.</summary>
    public void CallHolder(Gain gain, CharacterRarity light) =>
        CallHolder(gain.Type is RewardType.character or RewardType.character_xp ? GainWords.LegendOf(gain) : UserSession.Instance.Captain, light);

    public void CallHolder(CharacterFixedData? holder, CharacterRarity light = CharacterRarity.common)
    {
        // Without anybody to call, the stage stays as it is.
        if (holder == null) return;
        stage.SetActive(true);
        stage.LoadCharacter(holder, null, () =>
        {
            stage.SetSceneColours(light);
            stage.GetCharacter!.Object.Get<Habits>()!.Do("Celebrate");
        });
    }

    /// <summary>
    /// Called once he is loaded, since the tiles turn the view on him. Three pieces are looked at
    /// after 1.3, 2.6 and 3.9, and at 5.2 the view goes back to the whole.
    /// </summary>
    private void ShowClothes(Gain gain)
    {
        // The best outfits are one thing from head to foot.
        if (GainWords.RarityOf(gain) == CharacterRarity.epic)
            Words.LookAtEach([new("FULLBODY", RewardLook.Of(gain).Picture, Role.Epic, ShowWhole)], 0);
        else
            Words.LookAtEach([.. GainWords.ClothesOf(gain)
                .Select(DataContainer.Instance.globalInventoryHolder.GetGlobalInventoryObjectFromDictonary).OfType<GlobalInventoryObject>()
                .Select(piece => ShownPiece.Of(piece, GainWords.PartOf(piece), () => stage.Look(ViewOf(piece))))], PieceLook, ShowWhole);

        void ShowWhole() => stage.Look(CameraFocousType.eFullBody);
    }

    /// <summary>
    /// The last word of the asset's name decides: a name ending in "_feet" shows the feet, and
    /// whatever is not listed shows the head.
    /// </summary>
    private static CameraFocousType ViewOf(GlobalInventoryObject piece) => piece.AssetUrl.Split('_')[^1] switch
    {
        "upperbody" => CameraFocousType.eUpperBody, "lowerbody" => CameraFocousType.eLowerBody, "feet" => CameraFocousType.eFeet, _ => CameraFocousType.eHead,
    };

    /// <summary>
    /// There is no view of the whole, so the first piece is loaded at once. Of two, the second
    /// follows after 2 and the first returns after 4; as mere information nothing turns by itself.
    /// </summary>
    private void ShowGear(Gain set) => Words.LookAtEach([.. GainWords.GearOf(set).Select(item => ShownPiece.Of(item, item.DisplayName.ToUpperInvariant(), () =>
    {
        if (item.ItemClass == "batting") stage.LoadGearBat(item.AssetUrl);
        else stage.LoadGearBall(item.AssetUrl);
        Words.Help = GainWords.HelpOf(item);
    }))], Shown.IsInfo ? 0 : GearLook);
}
