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
    private const float LeastLook = 0.35f, LeastRead = 1, LongestWait = 5, OnTheWay = 5.5f, Hello = 0.9f, Greeting = 3.4f, PieceLook = 1.3f,
        GearLook = 2, SecondsToCount = 0.7f, PackScale = 0.78f, PackRoom = 620;

    private static ChestHolder Data => DataContainer.Instance.chestHolder;

    private readonly List<GameRewardWindowProperties> following = [];
    private GameRewardWindowProperties? shown;
    private Camera? covered;
    private Routine? show;
    private readonly List<AssetHandle<Model>> models = [];
    private List<Gain> unmet = [];
    private readonly Dictionary<RewardType, int> toCome = [];
    private bool isTouched, isThere, isInHurry;

    /// <summary>More than one thing is to be seen.</summary>
    private bool isMany;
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
        (unmet, isInHurry, isMany) =
            ([.. RewardOrder.Flat(shown.Gains).Where(static gain => gain.Type == RewardType.character && GainWords.StandsOnStage(gain))], false, false);
        covered = Camera.Main;
        if (covered != null) covered.IsEnabled = false;
        BgSoundManager.Instance.SetBgMusicVolume(isLowVolume: true);
        Clear();
        bag.HideAll();
        bag.Place = shown.IsInfo ? ByItself : BelowCards;
        SetStage(Stand);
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
        else this.After(0, () => { if (shown == asked) show = Run(Celebrate(RewardOrder.Packed(asked.Gains))); });
    }

    /// <summary>What a touch does, the great keys do, too.</summary>
    protected override void OnUpdate()
    {
        if (Game.Current.Host.KeysPressed is var keys && (keys.Contains(Key.Space) || keys.Contains(Key.Enter))) GoOn();
    }

    /// <summary>Whoever wants to leave doesn't go from card to card.</summary>
    public void OnEscape()
    {
        if (isMany && !summary.ActiveSelf) ShowAll();
        else GoOn();
    }

    private void GoOn()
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

    private IEnumerable<Wait> Celebrate(List<Gain> gains)
    {
        // They load while one looks at the first things.
        foreach (var thing in (ReadOnlySpan<string>)["coin", "gem"]) models.Add(Assets.Load<Model>(thing));
        var content = Game.Service<ContentStore>();
        foreach (var legend in RewardOrder.Flat(gains).Where(GainWords.StandsOnStage).Select(GainWords.LegendOf).OfType<CharacterFixedData>().Distinct())
            if (content.SizeLeft([CharacterLook.ContentOf(legend)]) == 0) models.Add(Assets.Load<Model>(CharacterLook.GetCharacterPath(legend)));
        // Coins and a gem or two are no reason to keep anybody: one look, and on he goes.
        if (gains.Count > 1 && gains.TrueForAll(static gain => gain.Type is RewardType.coins or RewardType.gems))
        {
            RevealAllRewards();
            yield break;
        }
        var waiting = gains.Sum(static gain => RewardOrder.StepsOf(gain).Count);
        var (isAlone, isBrief) = (waiting == 1 && !isInHurry, shown!.IsBrief && !isInHurry);
        isMany = waiting > 1 || isInHurry;
        if (isAlone) collect.Place = Place.BottomLeft(110, 54, 360, 124);
        toCome.Clear();
        foreach (var gain in RewardOrder.Flat(gains)) toCome[gain.Type] = toCome.GetValueOrDefault(gain.Type) + gain.Count;
        yield return Wait.NextFrame;
        var backs = gains.SelectMany(RewardOrder.StepsOf).Select(BackOf).ToArray();
        foreach (var gain in gains)
        {
            var (isKit, steps) = (gain.Type == RewardType.chest, RewardOrder.StepsOf(gain));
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
                skip.SetActive(waiting > 0);
                collect.SetActive(isAlone);
                use.Text = thing.Type is not (RewardType.character or RewardType.character_xp) ? "USE IT" : thing.IsNew ? "TO MY SQUAD" : "SEE LEGEND";
                use.SetActive(isAlone && GainWords.DoorOf(thing) != null);
                (isTouched, since) = (false, Time.RealNow);
                yield return Wait.RealSeconds(LeastLook);
                // Nobody taps a new legend away before he has come.
                yield return Wait.Until(() => isThere || Time.RealNow > since + LongestWait);
                isTouched = false;
                tapToContinue.SetActive(!isAlone);
                yield return Wait.Until(() => isTouched || isInHurry && Time.RealNow > since + OnTheWay);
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
            // Whoever reads what is in it sees it open.
            party.After(Landing, bag.StandAjar);
        }
        else if (gain is { Type: RewardType.bundle, Inside.Count: > 0 }) OpenPack(gain, fromBag);
        else
        {
            if (!fromBag) CallHolder(HolderOf(gain), GainWords.RarityOf(gain));
            if (gain.Type == RewardType.emoji && GainWords.ItemOf(gain) is { } emoji) Play(emoji.AssetUrl, fromBag);
            else Throw(gain, fromBag);
        }
        if (shown.IsInfo)
        {
            // Of keys one cannot carry many.
            if (gain.Type == RewardType.chest_key) TellHeld("key", UserSession.Instance.ChestKeys, KeyLimit);
            return;
        }
        Count(gain);
        if (gain.Type is RewardType.coins or RewardType.gems) bag.Spill(gain.Type == RewardType.coins ? "coin" : "gem", gain.Count);
        // A plain card out of a kit has had its note; brass is for what is better.
        if (!isSecret && (!fromBag || WorthOf(gain) > 0 || gain.Type is RewardType.coins or RewardType.gems)) Cheer(gain);
    }

    private void Describe(Gain gain) => Write(shown!.IsInfo ? GainWords.IntroductionOf(gain) : GainWords.HeadlineOf(gain),
        gain.Type is RewardType.coins or RewardType.gems ? $"{Numbers.Grouped(gain.Count)} {GainWords.NameOf(gain)}"
        : GainWords.NameOf(gain), GainWords.HelpOf(gain));

    private static void Cheer(Gain gain) => SoundManager.Instance.PlaySFXSound(gain.Type is RewardType.coins or RewardType.gems
        ? UIInteractionSounds.CurrencyAddOnTophud : GainWords.RarityOf(gain) switch
    {
        CharacterRarity.epic => UIInteractionSounds.EpicCharacterUnlock, CharacterRarity.rare => UIInteractionSounds.RareCharacterUnlock,
        _ => UIInteractionSounds.CommonCharacterUnlock,
    });

    /// <summary>What he had, and how it grows. What else he has got is his already, but it comes later.</summary>
    private void Count(Gain gain)
    {
        var (pin, now, most) = gain.Type switch
        {
            RewardType.coins => ("coin", UserSession.Instance.Coins, ""), RewardType.gems => ("gem", UserSession.Instance.Gems, ""),
            RewardType.chest_key => ("key", UserSession.Instance.ChestKeys, KeyLimit), _ => ("", 0, ""),
        };
        if (pin.Length == 0) return;
        var after = now - (toCome[gain.Type] = Math.Max(0, toCome.GetValueOrDefault(gain.Type) - gain.Count));
        TellHeld(pin, after - gain.Count, most);
        purse.Tween(SecondsToCount, share => TellHeld(pin, after - (int)(gain.Count * (1 - share)), most))
            .After(SecondsToCount / 2).Then(() => purse.Punch(1.15f));
    }

    private static string KeyLimit => $"/{AppConfig.MaxChestKey}";

    private void TellHeld(string pin, int held, string most)
    {
        purse.SetActive(true);
        purse.Text = $"{{{pin}}} {Numbers.Grouped(Math.Max(0, held))}{most}";
    }

    /// <summary>Room and rays are painted once, in white; their colour is light, and costs nothing.</summary>
    private void Light(Role role, float seconds = 0.25f, SKColor? from = null)
    {
        // A fast bowler's ball is told in orange letters, and he may stand before orange.
        var depth = role == Role.Rare ? 0.3f : 0;
        var (tone, wall, ray) = (Theme.Current[role], from ?? room.Tint, from ?? rays.Tint);
        room.CancelTweens();
        room.Tween(seconds,
            t => (room.Tint, rays.Tint) = (Pen.Mix(wall, Pen.Mix(tone.Base, tone.Deep, depth), t), Pen.Mix(ray, Pen.Mix(tone.Light, tone.Base, depth), t)));
    }

    private void Write(string above, string what, string text)
    {
        (headline.Text, name.Text, help.Text, help.Size) = (above, what, text, new(WidthOf(text), 0));
        headline.SetActive(above.Length > 0);
        help.SetActive(text.Length > 0);
        words.SetActive(true);
        (words.At, words.Opacity) = (PlaceOfWords - new Vector2(80, 0), 0);
        BringWords();
    }

    /// <summary>Many words begin below the title, too.</summary>
    private Vector2 PlaceOfWords => new(130, MathF.Min(WordsHeight, Root.Height / 2 - BelowTitle - words.DesiredSize.Y / 2));

    private void BringWords()
    {
        words.CancelTweens();
        words.FadeTo(1, 0.25f);
        words.SlideTo(PlaceOfWords, 0.3f).With(Eases.CubicOut);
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
        if (shown != null && GainWords.LegendOf(shown.Gains[0]) is { } legend)
            LeaveFor(() => Doors.Open(UIController.UIWindowName.PlayerInfoWindow, new CardSignal(legend)));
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
