using System.Numerics;
using Api;
using Quorvale.Engine;
using SkiaSharp;
using static Quorvale.SoundLibary;

namespace Quorvale;

/// <param name="gains">What is shown, one after the other. Out of a kit comes what is inside.</param>
/// <param name="then">Follows once, after the last one.</param>
/// <param name="how">How one gets it, if it is only explained; nothing for what the player has got.</param>
public sealed class GameRewardWindowProperties(IReadOnlyList<Gain> gains, Action? then = null, string? how = null) : WindowProperties
{
    public IReadOnlyList<Gain> Gains { get; } = gains;
    public Action? Then { get; } = then;
    public string How { get; } = how ?? "";

    /// <summary>What stands above it all.</summary>
    public string Occasion { get; init; } = "";

    public bool WithKey { get; init; }

    /// <summary>Nobody has to turn over card after card.</summary>
    public bool IsBrief { get; init; }

    /// <summary>Another kit is ready: it opens as soon as this one is put away.</summary>
    public Action? NextKit { get; init; }
    public bool IsInfo { get; } = how != null;
}

/// <summary>
/// The showcase. Each thing has its moment: the light of its rarity, its sound, its name and what it does; legends, clothes, taunts, bats and
/// balls stand on the stage, the rest flies out as a card. A touch leads on. In the end all of it lies there, and leads to where it is used.
/// </summary>
public partial class GameRewardWindow : AWindowController<GameRewardWindowProperties>, IAnswersEscape
{
    private const float LeastLook = 0.35f, LeastRead = 1, LongestWait = 5, Hello = 0.9f, Greeting = 3.4f, PieceLook = 1.3f, GearLook = 2, SecondsToCount = 0.7f, PackScale = 0.78f, PackRoom = 800;

    private static ChestHolder Data => DataContainer.Instance.chestHolder;

    private readonly List<GameRewardWindowProperties> following = [];
    private GameRewardWindowProperties? shown;
    private Camera? covered;
    private Routine? show;
    private readonly List<AssetHandle<Model>> models = [];
    private List<Gain> unmet = [];
    private readonly Dictionary<RewardType, int> toCome = [];
    private bool isTouched, isThere, isInHurry;
    private double since;

    public bool IsShowing => shown != null;

    public void Follow(GameRewardWindowProperties what) => following.Add(what);

    protected override void OnPropertiesSet()
    {
        // Asked for by its name alone there is nothing to show.
        if (Properties == null)
        {
            this.After(0, UI_Close);
            return;
        }
        // A window above has closed.
        if (shown == Properties) return;
        shown = Properties;
        (unmet, isInHurry) = ([.. Flat(shown.Gains).Where(static gain => gain.Type == RewardType.character && GainWords.StandsOnStage(gain))], false);
        covered = Camera.Main;
        if (covered != null) covered.IsEnabled = false;
        BgSoundManager.Instance.SetBgMusicVolume(isLowVolume: true);
        Clear();
        bag.HideAll();
        stage.FillHeight(Stand);
        // A kit that gives out nothing stands in the middle of its light.
        bag.Place = Place.Bottom(shown.IsInfo ? 120 : -60, 1500, 1140, Aside);
        foreach (var widget in (ReadOnlySpan<Widget>)[summary, collect, use, nextKit, skip, tapToContinue, left]) widget.SetActive(false);
        close.SetActive(shown.IsInfo);
        var legend = shown.IsInfo && shown.Gains[0].Type == RewardType.character ? GainWords.LegendOf(shown.Gains[0]) : null;
        more.SetActive(legend != null);
        more.Text = $"ALL ABOUT {legend?.mCharacterName.ToUpperInvariant()}";
        how.Text = shown.How;
        how.SetActive(shown.How.Length > 0);
        occasion.Title = shown.Occasion;
        occasion.SetActive(shown.Occasion.Length > 0);
        var asked = shown;
        if (shown.IsInfo) Present(shown.Gains[0], fromBag: false);
        // It can only run once the window stands, unless that was put away at once.
        else this.After(0, () => { if (shown == asked) show = Run(Celebrate(Packed(asked.Gains))); });
    }

    /// <summary>What a touch does, the great keys do, too.</summary>
    protected override void OnUpdate()
    {
        if (Game.Current.Host.KeysPressed is var keys && (keys.Contains(Key.Space) || keys.Contains(Key.Enter))) OnEscape();
    }

    public void OnEscape()
    {
        if (shown is { IsInfo: true } || collect.ActiveSelf && Time.RealNow - since > LeastLook) Leave();
        else OnTapToContinue();
    }

    protected override void WhileHiding()
    {
        show?.Stop();
        // Nobody is described any more who was still on his way.
        party.CancelTweens();
        pieces.CancelTweens();
        stage.UnloadCharacter();
        bag.HideAll();
        foreach (var model in models) model.Release();
        models.Clear();
        if (covered.OrNull() is { } camera) camera.IsEnabled = true;
        BgSoundManager.Instance.SetBgMusicVolume(isLowVolume: false);
        shown = null;
        following.Clear();
    }

    private static IEnumerable<Gain> Flat(IReadOnlyList<Gain> gains) => gains.All(static gain => gain.Type == RewardType.chest) ? InOrder(gains.SelectMany(static kit => kit.Inside))
        : gains.SelectMany(static gain => gain.Type == RewardType.chest ? InOrder(gain.Inside) : [gain]);

    /// <summary>Out of a kit comes money first, then what one knows, and the best at the end.</summary>
    private static IEnumerable<Gain> InOrder(IEnumerable<Gain> gains) => gains.OrderBy(static gain => gain.Type switch
    {
        RewardType.coins => 0, RewardType.gems => 1, RewardType.chest_key => 2, RewardType.consumable or RewardType.WildCard => 3,
        RewardType.character or RewardType.character_xp => gain.IsNew ? 20 : 5, _ => 10,
    } + (int)GainWords.RarityOf(gain));

    /// <summary>Boosters that come together lie in one pack.</summary>
    private static List<Gain> Packed(IEnumerable<Gain> gains)
    {
        var all = gains.ToList();
        var boosters = all.FindAll(static gain => gain.Type == RewardType.consumable);
        if (boosters.Sum(static gain => gain.Count) < 2) return all;
        all[all.IndexOf(boosters[0])] = new Gain(RewardType.bundle, "", boosters.Sum(static gain => gain.Count)) { Inside = boosters };
        all.RemoveAll(boosters.Contains);
        return all;
    }

    /// <summary>What comes of it, one after the other.</summary>
    private static List<Gain> StepsOf(Gain gain) => gain.Type == RewardType.chest ? Packed(InOrder(gain.Inside)) : [gain];

    private IEnumerable<Wait> Celebrate(List<Gain> gains)
    {
        // They load while one looks at the first things.
        foreach (var thing in (ReadOnlySpan<string>)["coin", "gem"]) models.Add(Assets.Load<Model>(thing));
        var content = Game.Service<ContentStore>();
        foreach (var legend in Flat(gains).Where(GainWords.StandsOnStage).Select(GainWords.LegendOf).OfType<CharacterFixedData>().Distinct())
            if (content.SizeLeft([CharacterLook.ContentOf(legend)]) == 0) models.Add(Assets.Load<Model>(CharacterLook.GetCharacterPath(legend)));
        // Coins and a gem or two are no reason to keep anybody: one look, and on he goes.
        if (gains.Count > 1 && gains.TrueForAll(static gain => gain.Type is RewardType.coins or RewardType.gems))
        {
            RevealAllRewards();
            yield break;
        }
        var waiting = gains.Sum(static gain => StepsOf(gain).Count);
        var (isAlone, isBrief) = (waiting == 1 && !isInHurry, shown!.IsBrief && !isInHurry);
        if (isAlone) collect.Place = Place.BottomLeft(110, 54, 360, 124);
        toCome.Clear();
        foreach (var gain in Flat(gains)) toCome[gain.Type] = toCome.GetValueOrDefault(gain.Type) + gain.Count;
        yield return Wait.NextFrame;
        var backs = gains.SelectMany(StepsOf).Select(BackOf).ToArray();
        foreach (var gain in gains)
        {
            var (isKit, steps) = (gain.Type == RewardType.chest, StepsOf(gain));
            skip.SetActive(isBrief);
            if (isKit)
                foreach (var wait in Unpack(gain)) yield return wait;
            if (isBrief)
            {
                bag.HideAll();
                continue;
            }
            for (var i = 0; i < steps.Count; i++)
            {
                var thing = steps[i];
                unmet.Remove(thing);
                waiting--;
                left.Cards = backs[^waiting..];
                if (isKit)
                    foreach (var wait in Draw(thing, i + 1, i == steps.Count - 1)) yield return wait;
                Present(thing, isKit);
                skip.SetActive(waiting > 0 || isInHurry);
                collect.SetActive(isAlone);
                use.Text = thing.Type is not (RewardType.character or RewardType.character_xp) ? "USE IT" : thing.IsNew ? "TO MY SQUAD" : "SEE LEGEND";
                use.SetActive(isAlone && GainWords.DoorOf(thing) != null);
                (isTouched, since) = (false, Time.RealNow);
                yield return Wait.RealSeconds(LeastLook);
                // Nobody taps a new legend away before he has come.
                yield return Wait.Until(() => isThere || Time.RealNow > since + LongestWait);
                isTouched = false;
                tapToContinue.SetActive(!isAlone);
                yield return Wait.Until(() => isTouched);
                tapToContinue.SetActive(false);
                PutAway();
            }
            if (isKit) bag.HideAll();
        }
        if (isAlone) Leave();
        else if (isBrief) ShowAll();
        else RevealAllRewards();
    }

    /// <summary>So long, or until the player has no patience.</summary>
    private IEnumerable<Wait> Within(float seconds)
    {
        var end = Time.RealNow + seconds;
        yield return Wait.Until(() => isTouched || Time.RealNow >= end);
    }

    private void Present(Gain gain, bool fromBag)
    {
        Clear();
        var rarity = GainWords.RarityOf(gain);
        var tone = gain.Type switch { RewardType.coins => Role.Mango, RewardType.gems => Role.Mint, RewardType.chest_key => Role.Sky, _ => ToneOf(rarity) };
        Light(tone);
        rays.Opacity = 0.6f + 0.2f * (int)rarity;
        rays.Scale = 0.7f;
        rays.ScaleTo(1, 0.4f).With(Eases.BackOut);
        var onStage = GainWords.StandsOnStage(gain);
        // Who he is one hears when one sees his face.
        var isSecret = !shown!.IsInfo && gain.Type == RewardType.character && onStage;
        if (isSecret) Write(GainWords.HeadlineOf(gain), "", "");
        else Describe(gain);
        isThere = !isSecret;
        if (fromBag) bag.SetActive(!onStage);
        if (onStage) CallOnStage(gain, rarity);
        else if (gain.Type == RewardType.chest)
        {
            bag.SetActive(true);
            bag.Land(KitHolder.ColourOf(Data.GetChest(gain.Id)), Theme.Current[Role.Sun].Light);
        }
        else if (gain is { Type: RewardType.bundle, Inside.Count: > 0 }) OpenPack(gain, fromBag);
        else
        {
            if (!fromBag) CallHolder(HolderOf(gain), GainWords.RarityOf(gain));
            if (gain.Type == RewardType.emoji && GainWords.ItemOf(gain) is { } emoji) Play(emoji.AssetUrl, fromBag);
            else Throw(gain, fromBag);
        }
        if (shown.IsInfo) return;
        Count(gain);
        if (gain.Type is RewardType.coins or RewardType.gems) bag.Spill(gain.Type == RewardType.coins ? "coin" : "gem", gain.Count);
        // A plain card out of a kit has had its note; brass is for what is better.
        if (!isSecret && (!fromBag || WorthOf(gain) > 0 || gain.Type is RewardType.coins or RewardType.gems)) Cheer(gain);
    }

    private void Describe(Gain gain) => Write(shown!.IsInfo ? GainWords.IntroductionOf(gain) : GainWords.HeadlineOf(gain),
        gain.Type is RewardType.coins or RewardType.gems ? $"{Numbers.Grouped(gain.Count)} {GainWords.NameOf(gain)}" : GainWords.NameOf(gain), GainWords.HelpOf(gain));

    private static void Cheer(Gain gain) => SoundManager.Instance.PlaySFXSound(gain.Type is RewardType.coins or RewardType.gems ? UIInteractionSounds.CurrencyAddOnTophud : GainWords.RarityOf(gain) switch
    {
        CharacterRarity.epic => UIInteractionSounds.EpicCharacterUnlock, CharacterRarity.rare => UIInteractionSounds.RareCharacterUnlock, _ => UIInteractionSounds.CommonCharacterUnlock,
    });

    /// <summary>What he had, and how it grows. What else he has got is his already, but it comes later.</summary>
    private void Count(Gain gain)
    {
        var (pin, now, most) = gain.Type switch
        {
            RewardType.coins => ("coin", UserSession.Instance.Coins, ""), RewardType.gems => ("gem", UserSession.Instance.Gems, ""),
            RewardType.chest_key => ("key", UserSession.Instance.ChestKeys, $"/{AppConfig.MaxChestKey}"), _ => ("", 0, ""),
        };
        purse.SetActive(pin.Length > 0);
        if (pin.Length == 0) return;
        var after = now - (toCome[gain.Type] = Math.Max(0, toCome.GetValueOrDefault(gain.Type) - gain.Count));
        Tell(after - gain.Count);
        purse.Tween(SecondsToCount, share => Tell(after - (int)(gain.Count * (1 - share)))).After(SecondsToCount / 2).Then(() => purse.Punch(1.15f));

        void Tell(int held) => purse.Text = $"{{{pin}}} {Numbers.Grouped(Math.Max(0, held))}{most}";
    }

    private void Play(string emoji, bool fromBag)
    {
        foreach (var last in cardHolder.Children.ToArray()) last.Destroy();
        // Somebody says it.
        cardHolder.Place = leaving.Place = fromBag ? Place.Centre(Aside, 60) : BesideHolder;
        _ = new EmojiLoop(cardHolder, emoji) { Scale = fromBag ? 3 : 2 };
    }

    /// <summary>Room and rays are painted once, in white; their colour is light, and costs nothing.</summary>
    private void Light(Role role, float seconds = 0.25f, SKColor? from = null)
    {
        var (tone, wall, ray) = (Theme.Current[role], from ?? room.Tint, from ?? rays.Tint);
        room.CancelTweens();
        room.Tween(seconds, t => (room.Tint, rays.Tint) = (Pen.Mix(wall, tone.Base, t), Pen.Mix(ray, tone.Light, t)));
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
    private static CharacterFixedData? HolderOf(Gain gain) => gain.Type is RewardType.character or RewardType.character_xp ? GainWords.LegendOf(gain) : UserSession.Instance.Captain;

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
        else LookAtEach([.. GainWords.ClothesOf(gain).Select(DataContainer.Instance.globalInventoryHolder.GetGlobalInventoryObjectFromDictonary).OfType<GlobalInventoryObject>()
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
        public static Piece Of(GlobalInventoryObject item, string name, Action look) => new(name, RewardPicture.PictureOf(item), RewardPicture.RarityOf(item), look);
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
            var (number, tile) = (i, tiles[i] = new GearTile(pieces, "shirt", things[i].Rarity, things[i].Name) { Size = PieceSize, Name = $"piece {i + 1}", Picture = things[i].Picture });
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

        void Choose(int chosen)
        {
            for (var i = 0; i < tiles.Length; i++) tiles[i].IsChosen = i == chosen;
            if (chosen < 0) whole!();
            else things[chosen].Look();
        }
    }

    /// <summary>A card out of a bag has shown its back already; another one turns round on its way.</summary>
    private void Throw(Gain gain, bool fromBag)
    {
        var card = CardOf(cardHolder, gain, delay: 0.45f);
        card.Place = Place.Centre();
        cardHolder.Place = leaving.Place = fromBag ? Place.Centre(Aside, CardHeight) : BesideHolder;
        card.TakesInput = false;
        card.LocalScale = Vector3.Zero;
        if (fromBag)
        {
            card.Tween(0.24f, t => card.LocalScale = new Vector3(CardScale * t, CardScale * (1.12f - 0.12f * t), 1)).With(Eases.BackOut);
            return;
        }
        card.Tween(0.3f, t =>
        {
            card.At = new Vector2(0, -60 * (1 - t));
            var size = CardScale * (0.15f + 0.85f * t);
            card.LocalScale = new Vector3(size * MathF.Max(0.04f, MathF.Abs(MathF.Cos((1 - t) * MathF.Tau))), size, 1);
        }).With(Eases.CubicOut);
    }

    /// <summary>A pack lands and bursts, and its boosters lie side by side.</summary>
    private void OpenPack(Gain pack, bool fromBag)
    {
        isThere = false;
        var wait = fromBag ? 0 : Landing + Rage;
        if (!fromBag)
        {
            bag.SetActive(true);
            bag.Land(Theme.Current[Role.Mango].Base, Theme.Current[Role.Sun].Light);
            party.After(Landing, () => bag.Shake(Rage, 0.8f));
            party.After(wait, () => bag.Open());
            party.After(wait + 1, () =>
            {
                bag.HideAll();
                CallHolder(HolderOf(pack), CharacterRarity.common);
                SpreadPack();
            });
        }
        cardHolder.Place = leaving.Place = Place.Centre(Aside + 60, fromBag ? 130 : 50);
        for (var i = 0; i < pack.Inside.Count; i++)
        {
            var (side, card) = (i - (pack.Inside.Count - 1) / 2f, CardOf(cardHolder, pack.Inside[i]));
            (card.Place, card.TakesInput, card.Scale, card.At) = (Place.Centre(), false, 0, new Vector2(0, -420));
            card.ScaleTo(PackScale, 0.34f).With(Eases.BackOut).After(wait + i * 0.1f);
            card.Tween(0.34f, t => card.At = Vector2.Lerp(new Vector2(0, -420), new Vector2(side * 256 * PackScale, 0), t)).With(Eases.CubicOut).After(wait + i * 0.1f);
        }
        party.After(wait + 0.5f, () => isThere = true);
    }

    /// <summary>With the bag gone, the boosters take its room.</summary>
    private void SpreadPack()
    {
        cardHolder.Place = leaving.Place = BeforeHolder;
        var cards = cardHolder.Children;
        var scale = Math.Clamp(PackRoom / (cards.Count * 256), PackScale, CardScale);
        for (var i = 0; i < cards.Count; i++)
        {
            var card = (Widget)cards[i];
            card.ScaleTo(scale, 0.3f).With(Eases.BackOut);
            card.SlideTo(new Vector2((i - (cards.Count - 1) / 2f) * 256 * scale, 0), 0.3f).With(Eases.CubicOut);
        }
    }

    private static Pressable CardOf(SceneObject parent, Gain gain, float delay = 0, Action? clicked = null)
    {
        if (gain.Type is not (RewardType.character or RewardType.character_xp) || GainWords.LegendOf(gain) is not { } legend) return new RewardCard(parent, gain, clicked);
        var card = new LegendCard(parent, legend.mCharacterName, clicked);
        if (delay > 0) card.AnimateProgress(legend, gain.Count, delay);
        else card.SetData(legend);
        card.Flag = gain.IsNew ? "NEW" : $"+{gain.Count}";
        return card;
    }

    private void Write(string above, string what, string text)
    {
        (headline.Text, name.Text, help.Text, help.Size) = (above, what, text, new(WidthOf(text), 0));
        headline.SetActive(above.Length > 0);
        help.SetActive(text.Length > 0);
        words.SetActive(true);
        // Many words begin below the title, too.
        var height = MathF.Min(WordsHeight, Root.Height / 2 - BelowTitle - words.DesiredSize.Y / 2);
        words.At = new Vector2(50, height);
        words.Opacity = 0;
        words.FadeTo(1, 0.25f);
        words.SlideTo(new Vector2(130, height), 0.3f).With(Eases.CubicOut);
    }

    /// <summary>As narrow as it can be without another line: so none of them ends with a single word.</summary>
    private static float WidthOf(string text)
    {
        var (least, most, height) = (NarrowestWords, WidestWords, HeightAt(WidestWords));
        while (most - least > 20)
        {
            var middle = (least + most) / 2;
            if (HeightAt(middle) <= height) most = middle;
            else least = middle;
        }
        return most;

        float HeightAt(float wide) => TextBlock.Lay(text, Style.Heading, 0, wide, 0, wrap: true).Height;
    }

    private void PutAway()
    {
        foreach (var card in cardHolder.Children.ToArray().Cast<Widget>())
        {
            card.CancelTweens();
            card.SetParent(leaving);
            card.SlideTo(card.At + new Vector2(1100, 120), 0.28f).With(Eases.SineIn);
            card.FadeTo(0, 0.28f).Then(card.Destroy);
        }
    }

    private void Clear()
    {
        foreach (var card in cardHolder.Children.ToArray()) card.Destroy();
        foreach (var paper in party.Children.ToArray()) paper.Destroy();
        party.CancelTweens();
        pieces.CancelTweens();
        foreach (var piece in pieces.Children.ToArray()) piece.Destroy();
        purse.CancelTweens();
        purse.SetActive(false);
        stage.UnloadCharacter();
        stage.SetActive(false);
        words.SetActive(false);
    }

    /// <summary>To the new legends first, for nobody shall miss them by mistake; whoever presses again means the end of it.</summary>
    private void ShowAll()
    {
        // The key stays in its place: a second press belongs to the first.
        if (isInHurry && Time.RealNow - since < LeastLook) return;
        if (isInHurry || unmet.Count == 0)
        {
            RevealAllRewards();
            return;
        }
        isInHurry = true;
        show?.Stop();
        PutAway();
        bag.HideAll();
        show = Run(Celebrate([.. unmet]));
    }

    /// <summary>All that came, as large as it fits; what came in several parts is one card.</summary>
    private void RevealAllRewards()
    {
        // On its way out its buttons can still be pressed.
        if (shown is not { } all) return;
        show?.Stop();
        Clear();
        bag.HideAll();
        // One heading is enough.
        foreach (var widget in (ReadOnlySpan<Widget>)[skip, tapToContinue, left, occasion]) widget.SetActive(false);
        Light(Role.Violet);
        summary.SetActive(true);
        foreach (var card in cards.Children.ToArray()) card.Destroy();
        useHint.SetActive(Flat(all.Gains).Any(static gain => GainWords.DoorOf(gain) != null));
        foreach (var gain in Gain.Sum(Flat(all.Gains)))
            // What leads nowhere is as good as the ground.
            if (GainWords.DoorOf(gain) is { } door) CardOf(cards, gain, clicked: () => LeaveFor(door));
            else CardOf(cards, gain).TakesInput = false;
        var count = cards.Children.Count;
        if (count == 0)
        {
            Leave();
            return;
        }
        // Beside a few there is room for somebody who is glad of them.
        var aside = count <= Few ? BesideFew : 0;
        summary.Place = Place.Fill(right: aside);
        if (aside > 0)
        {
            stage.FillHeight(Stand with { At = new(960 - aside / 2, 0) });
            CallHolder(UserSession.Instance.Captain, CharacterRarity.common);
        }
        // As square as the screen is.
        var columns = Enumerable.Range(1, count).MaxBy(columns => ScaleFor(columns, count, aside));
        (cards.Columns, cards.Scale) = (columns, ScaleFor(columns, count, aside));
        for (var i = 0; i < count; i++)
        {
            var card = (Widget)cards.Children[i];
            card.Scale = 0;
            // One after the other also because each is drawn when it is seen first.
            card.ScaleTo(1, 0.25f).With(Eases.BackOut).After(i * 0.035f);
        }
        collect.Place = Place.Bottom(48, 360, 124, -aside / 2);
        nextKit.Place = Place.Bottom(48, 320, 124, 380 - aside / 2);
        collect.SetActive(true);
        nextKit.SetActive(all.NextKit != null);
        since = Time.RealNow;
        SoundManager.Instance.PlaySFXSound(UIInteractionSounds.RewardClaim);
    }

    private static float ScaleFor(int columns, int count, float aside) =>
        MathF.Min(LargestCard, MathF.Min((RoomForCards.X - aside) / (columns * 258 - 26), RoomForCards.Y / ((count + columns - 1) / columns * 416 - 60)));

    private void OnTapToContinue()
    {
        // A second click that was meant for the last card doesn't end it all.
        if (summary.ActiveSelf && Time.RealNow - since > LeastRead) Leave();
        else if (shown is { IsInfo: false } && Time.RealNow - since > LeastLook) isTouched = true;
    }

    private void Leave() => LeaveFor(null);

    /// <summary>He may not be one's own yet: to his page, not into the squad.</summary>
    private void ReadOn()
    {
        if (shown != null && GainWords.LegendOf(shown.Gains[0]) is { } legend) LeaveFor(() => Doors.Open(UIController.UIWindowName.PlayerInfoWindow, new CardSignal(legend)));
    }

    private void LeaveFor(Action? door)
    {
        if (shown == null) return;
        var (then, isKit, next) = (shown.Then, !shown.IsInfo && shown.Gains.Any(static gain => gain.Type == RewardType.chest), following.ToArray());
        UI_Close();
        // The backend may count an opened kit.
        if (isKit) _ = MissionStateManager.Instance.CheckForMissionUpdate();
        then?.Invoke();
        door?.Invoke();
        foreach (var each in next) Showcase.Open(each);
    }

    private static Role ToneOf(CharacterRarity rarity) => rarity == CharacterRarity.common ? Role.Own : PlayerCardInfo.RoleOf(rarity);
}
