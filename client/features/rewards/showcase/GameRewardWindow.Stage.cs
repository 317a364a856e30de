using Api;
using Quorvale.Engine;

namespace Quorvale;

// Who and what stands on the stage: legends, their clothes, bats and balls.
public partial class GameRewardWindow
{
    private void Play(string emoji, bool fromBag)
    {
        foreach (var last in cardHolder.Children.ToArray()) last.Destroy();
        // Somebody says it.
        cardHolder.Place = leaving.Place = fromBag ? Place.Centre(Aside, 60) : BesideHolder;
        _ = new EmojiLoop(cardHolder, emoji) { Scale = fromBag ? 3 : 2 };
    }

    private void SetStage(Place usual)
    {
        stage.FillHeight(usual);
        stage.Headroom = 0;
    }

    /// <summary>Whoever is looked at from near reaches from edge to edge.</summary>
    private void SpreadStage()
    {
        SetStage(Stand);
        stage.Headroom = Root.Height / stage.Height - 1;
        stage.Place = Place.Bottom(0, Root.Width + 2 * Aside, Root.Height, Aside);
    }

    private void CallOnStage(Gain gain, CharacterRarity rarity)
    {
        stage.SetActive(true);
        var item = GainWords.ItemOf(gain);
        switch (gain.Type)
        {
            case RewardType.bat: stage.LoadGearBat(item!.AssetUrl); break;
            case RewardType.ball: stage.LoadGearBall(item!.AssetUrl); break;
            case RewardType.taunt: stage.LoadCharacterForTauntRewards(item!.AssetUrl); break;
            case RewardType.gear_bundle: ShowGear(gain); break;
            case RewardType.character:
                stage.LoadCharacterForRewards(GainWords.LegendOf(gain)!, isNew: !shown!.IsInfo, then: () =>
                {
                    // Whoever stays hears of his shot, or of his ball, and sees it.
                    party.After(Greeting, stage.ShowSignature);
                    if (shown!.IsInfo) return;
                    party.After(BaseCharacterLoader.RevealSeconds, () =>
                    {
                        Describe(gain);
                        Cheer(gain);
                        _ = new Confetti(party, 40 * Math.Max(1, (int)rarity));
                        party.After(Hello, () => isThere = true);
                    });
                });
                break;
            default:
                SpreadStage();
                stage.LoadCharacterForRewards(GainWords.LegendOf(gain)!, GainWords.ClothesOf(gain), then: () =>
                {
                    stage.SetSceneColours(rarity);
                    ShowPieces(gain);
                });
                break;
        }
        if (shown!.IsInfo || rarity == CharacterRarity.common || gain.Type == RewardType.character) return;
        _ = new Confetti(party, 40 * (int)rarity);
    }

    /// <summary>What is only a card is shown by whom it is for, or else by the captain.</summary>
    private static CharacterFixedData? HolderOf(Gain gain) =>
        gain.Type is RewardType.character or RewardType.character_xp ? GainWords.LegendOf(gain) : UserSession.Instance.Captain;

    private void CallHolder(CharacterFixedData? holder, CharacterRarity light)
    {
        if (holder == null) return;
        stage.SetActive(true);
        stage.LoadCharacter(holder, null, () =>
        {
            stage.SetSceneColours(light);
            stage.GetCharacter!.Object.Get<Habits>()!.Do("Celebrate");
        });
    }

    private void ShowPieces(Gain gain)
    {
        if (gain.Type != RewardType.costume_bundle) return;
        // The best outfits are one thing from head to foot.
        if (GainWords.RarityOf(gain) == CharacterRarity.epic) LookAtEach([new("FULLBODY", RewardLook.Of(gain).Picture, Role.Epic, ShowWhole)], 0);
        else
            LookAtEach([.. GainWords.ClothesOf(gain)
                .Select(DataContainer.Instance.globalInventoryHolder.GetGlobalInventoryObjectFromDictonary).OfType<GlobalInventoryObject>()
                .Select(piece => Piece.Of(piece, GainWords.PartOf(piece), () => stage.Look(ViewOf(piece))))], PieceLook, ShowWhole);

        void ShowWhole() => stage.Look(CameraFocousType.eFullBody);
    }

    private static CameraFocousType ViewOf(GlobalInventoryObject piece) => piece.AssetUrl.Split('_')[^1] switch
    {
        "upperbody" => CameraFocousType.eUpperBody, "lowerbody" => CameraFocousType.eLowerBody, "feet" => CameraFocousType.eFeet, _ => CameraFocousType.eHead,
    };

    private void ShowGear(Gain set) => LookAtEach([.. GainWords.GearOf(set).Select(item => Piece.Of(item, item.DisplayName.ToUpperInvariant(), () =>
    {
        if (item.ItemClass == "batting") stage.LoadGearBat(item.AssetUrl);
        else stage.LoadGearBall(item.AssetUrl);
        help.Text = GainWords.HelpOf(item);
    }))], shown!.IsInfo ? 0 : GearLook);

    /// <param name="Look">Turns the stage to it.</param>
    private sealed record Piece(string Name, string Picture, Role Rarity, Action Look)
    {
        public static Piece Of(GlobalInventoryObject item, string name, Action look) =>
            new(name, RewardPicture.PictureOf(item), RewardPicture.RarityOf(item), look);
    }

    /// <summary>What belongs together is looked at one after the other, once by itself and then, or as soon as he touches one, as the player likes.</summary>
    /// <param name="seconds">So long each; nothing: he begins.</param>
    /// <param name="whole">Shows them all, before and after; where there is no such view, the first one stands there.</param>
    private void LookAtEach(Piece[] things, float seconds, Action? whole = null)
    {
        var tiles = new GearTile[things.Length];
        var rest = whole == null ? 0 : -1;
        for (var i = 0; i < things.Length; i++)
        {
            var (number, tile) = (i, tiles[i] = new GearTile(pieces, "shirt", things[i].Rarity, things[i].Name) { Size = PieceSize,
                Name = $"piece {i + 1}", Picture = things[i].Picture });
            tile.Clicked += () =>
            {
                pieces.CancelTweens();
                Choose(whole != null && tile.IsChosen ? rest : number);
            };
            tile.Scale = 0;
            tile.ScaleTo(1, 0.25f).With(Eases.BackOut).After(0.3f + i * 0.12f);
            if (seconds > 0 && i > rest) pieces.After(seconds * (i - rest), () => Choose(number));
        }
        if (seconds > 0) pieces.After(seconds * (things.Length - rest), () => Choose(rest));
        if (rest == 0) Choose(0);
        // With them there is more to find room for.
        BringWords();

        void Choose(int chosen)
        {
            for (var i = 0; i < tiles.Length; i++) tiles[i].IsChosen = i == chosen;
            if (chosen < 0) whole!();
            else things[chosen].Look();
        }
    }
}
