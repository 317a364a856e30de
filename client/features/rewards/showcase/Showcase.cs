using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Celebrates whatever the player has been given, one thing after the other. What he is given is his already: the purse has booked it.</summary>
public static class Showcase
{
    private const float SecondsToCount = 1.6f;

    public static bool IsOpen => UIFrame.Instance?.GetCurrentWindow() is GameRewardWindow { IsShowing: true };

    /// <summary>Several things are being fetched one after the other, to be celebrated together. Until then nobody counts them.</summary>
    public static bool IsGathering => Game.Service<Gathering>().IsOn;

    /// <returns>Ends it.</returns>
    public static IDisposable Gather()
    {
        Game.Service<Gathering>().IsOn = true;
        return Game.Service<Gathering>();
    }

    private sealed class Gathering : IDisposable
    {
        public bool IsOn { get; set; }

        public void Dispose()
        {
            IsOn = false;
            // What is not celebrated after all is counted at once.
            if (UIFrame.Instance.OrNull()?.GetPanel<HudPanel>(nameof(HudPanel)) is { } strip) strip.After(0, strip.Count);
        }
    }

    /// <param name="gains">What the purse has returned. With nothing in it there is nothing to show, and <paramref name="then"/> follows at once.</param>
    /// <param name="kit">The kit that it all comes out of.</param>
    /// <param name="occasion">What it is for: the title of a letter. It stands above.</param>
    /// <param name="withKey">The kit was opened with a key, which is seen to turn.</param>
    /// <param name="nextKit">Opens another one that is ready.</param>
    /// <param name="from">Where it was claimed, below a strip that counts money: nothing but money flies from there to its
    /// counter, and nobody has to put it away.</param>
    public static void Open(IReadOnlyList<Gain> gains, Chest? kit = null, Action? then = null, string occasion = "", bool withKey = false,
        Action? nextKit = null, Widget? from = null)
    {
        if (from != null && IsMoney(gains))
        {
            UIFrame.Instance!.ShowPanel(UIController.UIPanelName.HudPanel, new HudPanelProperties { mShowBackBtn = true, flyPos = from });
            then?.Invoke();
        }
        else if (gains.Count > 0)
            Open(new GameRewardWindowProperties(kit == null ? gains : [new(RewardType.chest, kit.Id) { Inside = gains }],
                then) { Occasion = occasion.Length > 0 || kit != null ? occasion : "CONGRATULATIONS!", WithKey = withKey, NextKit = nextKit });
        else then?.Invoke();
    }

    private static bool IsMoney(IReadOnlyList<Gain> gains) => gains.Count > 0 && gains.All(static gain => gain.Type is RewardType.coins or RewardType.gems);

    /// <summary>On a page without counters: nothing but money lets them come, and flies there. What follows has time until it is counted.</summary>
    /// <returns>False: there is more to celebrate.</returns>
    public static bool FlyHome(IReadOnlyList<Gain> gains, Widget from, Action then)
    {
        if (!IsMoney(gains)) return false;
        // Nobody leaves through its counters while the page is about to close.
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.HudPanel, new HudPanelProperties { flyPos = from, IsOnlySeen = true });
        from.After(SecondsToCount, then);
        return true;
    }

    /// <summary>Several kits at once: each bursts, its new legends introduce themselves, and all that came lies there in the end.</summary>
    public static void OpenBags(IReadOnlyList<Gain> kits)
    {
        if (kits.Count > 0) Open(new GameRewardWindowProperties(kits) { IsBrief = true });
    }

    /// <summary>Shows something that the player might win: what it is, what it does, and how he gets it.</summary>
    /// <param name="type">The backend's word for it: Character, bundle, chest ...</param>
    /// <param name="message">What it is for: DAY 3 REWARD, 60 {star} REWARD ...</param>
    /// <param name="how">What one does for it; empty once that is done.</param>
    /// <param name="window">Where it is told.</param>
    public static void Explain(string type, string id, int count, string message, string how = "",
        UIController.UIWindowName window = UIController.UIWindowName.RewardInfoWindow)
    {
        var gain = GainWords.Of(type, id, count);
        // A new tour, rooms for friends, or what this version doesn't know: there is nothing to hold up. And everybody knows money.
        if (gain.Type is RewardType.no_rewards or RewardType.coins or RewardType.gems || !GainWords.IsKnown(gain))
        {
            var name = gain.Type == RewardType.no_rewards ? RewardLook.Of(type, id, count).Text
                : gain.Type is RewardType.coins or RewardType.gems ? $"{Numbers.Grouped(gain.Count)} {GainWords.NameOf(gain)}" : GainWords.NameOf(gain);
            GenericToastMsg.Instance.ShowToast(ToastIcon.Gift, $"{name}: {(how.Length > 0 ? how : message)}");
        }
        else Open(new GameRewardWindowProperties([gain], null, how) { Occasion = message }, window);
    }

    /// <summary>Shows a legend who lies among other rewards, and says where else one meets him.</summary>
    public static void Introduce(CharacterFixedData legend)
    {
        SoundManager.Instance.PlaySFXSound(SoundLibary.UIInteractionSounds.PopupOpen);
        var isInKits = legend is { tourUnlockLevel: > 0, unlockSource: nameof(InventoryItemUnlockFrom.Chest) or nameof(InventoryItemUnlockFrom.Default) };
        Explain("character", legend.id, 1, "",
            isInKits ? $"FOUND IN TOUR {legend.tourUnlockLevel} KIT" : string.Join(' ', legend.GetUnlockText().Where(static line => line.Length > 0)));
    }

    /// <summary>From the search for an opponent to the last ball nobody is called away, however late an answer comes.</summary>
    public static bool IsUntimely => GameFlowManager.Instance.GetCurrentGameFlowState is > GameFlowState.eLobbyState and < GameFlowState.eMatchResultState
        || UIFrame.Instance?.GetCurrentWindow() is MatchMakingWindow;

    private sealed class Postponed : List<GameRewardWindowProperties>;

    /// <summary>The player is back in the lobby.</summary>
    public static void OpenPostponed()
    {
        var waiting = Game.Service<Postponed>();
        GameRewardWindowProperties[] all = [.. waiting];
        waiting.Clear();
        foreach (var what in all) Open(what);
    }

    /// <summary>Whoever is still looking at something sees this after it: an answer may come late.</summary>
    internal static void Open(GameRewardWindowProperties what, UIController.UIWindowName window = UIController.UIWindowName.GameRewardWindow)
    {
        if (IsUntimely) Game.Service<Postponed>().Add(what);
        else if (UIFrame.Instance!.GetCurrentWindow() is GameRewardWindow { IsShowing: true } now) now.Follow(what);
        else UIFrame.Instance.OpenWindow(window, what);
    }
}
