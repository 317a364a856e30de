using Quorvale.Engine;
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
    private const float LeastRead = 1;

    private readonly List<GameRewardWindowProperties> following = [];
    private Camera? covered;
    private Unveiling? unveiling;

    /// <summary>What is shown now.</summary>
    public GameRewardWindowProperties? Shown { get; private set; }

    public Patience Patience { get; } = new();
    public bool IsShowing => Shown != null;

    public static string KeyLimit => $"/{AppConfig.MaxChestKey}";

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
        if (Shown == Properties) return;
        Shown = Properties;
        covered = Camera.Main;
        if (covered != null) covered.IsEnabled = false;
        BgSoundManager.Instance.SetBgMusicVolume(isLowVolume: true);
        Clear();
        Bag.HideAll();
        Bag.Place = Shown.IsInfo ? ByItself : BelowCards;
        Stage.Set();
        Summary.Hide();
        foreach (var widget in (ReadOnlySpan<Widget>)[collect, use, nextKit, skip, tapToContinue, left]) widget.SetActive(false);
        close.SetActive(Shown.IsInfo);
        var legend = Shown.IsInfo && Shown.Gains[0].Type == RewardType.character ? GainWords.LegendOf(Shown.Gains[0]) : null;
        more.SetActive(legend != null);
        more.Text = $"ALL ABOUT {legend?.mCharacterName.ToUpperInvariant()}";
        Words.TellHow(Shown.How);
        occasion.Title = Shown.Occasion;
        occasion.SetActive(Shown.Occasion.Length > 0);
        if (Shown.IsInfo)
        {
            Present(Shown.Gains[0], fromBag: false);
            return;
        }
        var begun = unveiling = new Unveiling(this);
        // It can only run once the window stands, unless that was put away at once.
        this.After(0, () => { if (unveiling == begun) begun.Begin(); });
    }

    /// <summary>What a touch does, the great keys do, too.</summary>
    protected override void OnUpdate()
    {
        if (Game.Current.Host.KeysPressed is var keys && (keys.Contains(Key.Space) || keys.Contains(Key.Enter))) GoOn();
    }

    /// <summary>Whoever wants to leave doesn't go from card to card.</summary>
    public void OnEscape()
    {
        if (unveiling is { IsMany: true } && !Summary.IsOpen) unveiling.ShowAll();
        else GoOn();
    }

    private void GoOn()
    {
        if (Shown is { IsInfo: true } || collect.ActiveSelf && Patience.Seconds > Patience.LeastLook) Leave();
        else OnTapToContinue();
    }

    public void OnTapToContinue()
    {
        // A second click that was meant for the last card doesn't end it all.
        if (Summary.IsOpen && Patience.Seconds > LeastRead) Leave();
        else if (Shown is { IsInfo: false }) Patience.LeadOn();
    }

    protected override void WhileHiding()
    {
        unveiling?.End();
        unveiling = null;
        // Nobody is described any more who was still on his way.
        Party.CancelTweens();
        Words.StopPieces();
        Stage.Unload();
        Bag.HideAll();
        if (covered.OrNull() is { } camera) camera.IsEnabled = true;
        BgSoundManager.Instance.SetBgMusicVolume(isLowVolume: false);
        Shown = null;
        following.Clear();
    }

    public void Present(Gain gain, bool fromBag)
    {
        Clear();
        var rarity = GainWords.RarityOf(gain);
        Light.Fall(gain.Type switch { RewardType.coins => Role.Mango, RewardType.gems => Role.Mint, RewardType.chest_key => Role.Sky, _ => ToneOf(rarity) });
        Light.Burst(rarity);
        var onStage = GainWords.StandsOnStage(gain);
        // Who he is one hears when one sees his face.
        var isSecret = !Shown!.IsInfo && gain.Type == RewardType.character && onStage;
        if (isSecret) Words.Write(GainWords.HeadlineOf(gain), "", "");
        else Describe(gain);
        Patience.HasCome = !isSecret;
        if (fromBag) Bag.SetActive(!onStage);
        if (onStage) Stage.Call(gain, rarity);
        else if (gain.Type == RewardType.chest)
        {
            Bag.SetActive(true);
            Bag.Land(KitHolder.ColourOf(DataContainer.Instance.chestHolder.GetChest(gain.Id)), Theme.Current[Role.Sun].Light);
            // Whoever reads what is in it sees it open.
            Party.After(KitOpening.Landing, Bag.StandAjar);
        }
        else if (gain is { Type: RewardType.bundle, Inside.Count: > 0 }) Cards.OpenPack(gain, fromBag);
        else
        {
            if (!fromBag) Stage.CallHolder(gain, rarity);
            if (gain.Type == RewardType.emoji && GainWords.ItemOf(gain) is { } emoji) Cards.Say(emoji.AssetUrl, fromBag);
            else Cards.Throw(gain, fromBag);
        }
        if (Shown.IsInfo)
        {
            // Of keys one cannot carry many.
            if (gain.Type == RewardType.chest_key) Words.TellHeld("key", UserSession.Instance.ChestKeys, KeyLimit);
            return;
        }
        unveiling!.Count(gain);
        var isMoney = gain.Type is RewardType.coins or RewardType.gems;
        if (isMoney) Bag.Spill(gain.Type == RewardType.coins ? "coin" : "gem", gain.Count);
        // A plain card out of a kit has had its note; brass is for what is better.
        if (!isSecret && (!fromBag || KitOpening.WorthOf(gain) > 0 || isMoney)) Cheer(gain);
    }

    public void Describe(Gain gain) => Words.Write(Shown!.IsInfo ? GainWords.IntroductionOf(gain) : GainWords.HeadlineOf(gain),
        gain.Type is RewardType.coins or RewardType.gems ? $"{Numbers.Grouped(gain.Count)} {GainWords.NameOf(gain)}"
        : GainWords.NameOf(gain), GainWords.HelpOf(gain));

    public static void Cheer(Gain gain) => SoundManager.Instance.PlaySFXSound(gain.Type is RewardType.coins or RewardType.gems
        ? UIInteractionSounds.CurrencyAddOnTophud : GainWords.RarityOf(gain) switch
    {
        CharacterRarity.epic => UIInteractionSounds.EpicCharacterUnlock, CharacterRarity.rare => UIInteractionSounds.RareCharacterUnlock,
        _ => UIInteractionSounds.CommonCharacterUnlock,
    });

    /// <summary>The next thing finds an empty stage.</summary>
    public void Clear()
    {
        Cards.Clear();
        foreach (var paper in Party.Children.ToArray()) paper.Destroy();
        Party.CancelTweens();
        Words.Clear();
        Stage.Clear();
    }

    /// <summary>The cards that still wait, seen from behind.</summary>
    public void ShowLeft(Role[] backs) => left.Cards = backs;

    public void OfferToSkip(bool on) => skip.SetActive(on);
    public void AskToGoOn(bool on) => tapToContinue.SetActive(on);

    /// <summary>It is the only thing that came: from here one goes to where it is used.</summary>
    public void OfferUse(Gain thing)
    {
        collect.Place = Place.BottomLeft(110, 54, 360, 124);
        collect.SetActive(true);
        use.Text = thing.Type is not (RewardType.character or RewardType.character_xp) ? "USE IT" : thing.IsNew ? "TO MY SQUAD" : "SEE LEGEND";
        use.SetActive(GainWords.DoorOf(thing) != null);
    }

    public void RevealAllRewards()
    {
        // On its way out its buttons can still be pressed.
        if (Shown is not { } all) return;
        unveiling?.Stop();
        Clear();
        Bag.HideAll();
        // One heading is enough.
        foreach (var widget in (ReadOnlySpan<Widget>)[skip, tapToContinue, left, occasion]) widget.SetActive(false);
        Light.Fall(Role.Violet);
        if (Summary.Lay([.. RewardOrder.Flat(all.Gains)]) is not { } aside)
        {
            Leave();
            return;
        }
        if (aside > 0)
        {
            Stage.Set(aside);
            // Whoever has just joined stands there; else the captain is glad of it.
            Stage.CallHolder(RewardOrder.Flat(all.Gains).LastOrDefault(static gain => gain is { IsNew: true, Type: RewardType.character or RewardType.character_xp })
                is { } newcomer ? GainWords.LegendOf(newcomer) : UserSession.Instance.Captain);
        }
        collect.Place = Place.Bottom(48, 360, 124, -aside / 2);
        nextKit.Place = Place.Bottom(48, 320, 124, 380 - aside / 2);
        collect.SetActive(true);
        nextKit.SetActive(all.NextKit != null);
        Patience.Stay();
        SoundManager.Instance.PlaySFXSound(UIInteractionSounds.RewardClaim);
    }

    public void Leave() => LeaveFor(null);

    /// <summary>He may not be one's own yet: to his page, not into the squad.</summary>
    private void ReadOn()
    {
        if (Shown != null && GainWords.LegendOf(Shown.Gains[0]) is { } legend)
            LeaveFor(() => Doors.Open(UIController.UIWindowName.PlayerInfoWindow, new CardSignal(legend)));
    }

    public void LeaveFor(Action? door)
    {
        if (Shown == null) return;
        var (then, isKit, next) = (Shown.Then, !Shown.IsInfo && Shown.Gains.Any(static gain => gain.Type == RewardType.chest), following.ToArray());
        UI_Close();
        // The backend may count an opened kit.
        if (isKit) _ = MissionStateManager.Instance.CheckForMissionUpdate();
        then?.Invoke();
        door?.Invoke();
        foreach (var each in next) Showcase.Open(each);
    }

    private static Role ToneOf(CharacterRarity rarity) => rarity == CharacterRarity.common ? Role.Own : PlayerCardInfo.RoleOf(rarity);
}
