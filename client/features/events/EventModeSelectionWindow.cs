using Quorvale.Engine;

namespace Quorvale;

/// <summary>All kinds of events: which one runs, what its first places win, the way in, and how the last one has ended.</summary>
public sealed partial class EventModeSelectionWindow : AWindowController, IUsesArrows
{

    private EventKind chosen = EventKind.All[0];
    private bool isBusy;
    private long second;

    private static EventAPIFetch Event => EventAPIFetch.Instance;

    protected override void AddListeners() => Message.Subscribe<EventChanged>(_ => { if (IsVisible) Fill(); }, this);
    protected override void RemoveListeners() => Message.Unsubscribe(this);

    protected override void OnPropertiesSet()
    {
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.HudPanel, HudPanelProperties.ForWindow);
        isBusy = false;
        // Who has found them needs not be told that they are open.
        Preferences.Set(Constants.PlayerPrefNames.EventModeDialogBoxShown, 1);
        // Nobody finds the closed one again that he has looked at last, while another one runs.
        if (chosen.IsComing) cards.Show(EventKind.Of(Event.CurrentEvent));
        Fill();
        _ = Fetch();
        if (UserSession.Instance.Squad.FirstOrDefault() is { } first && DataContainer.Instance.allCharactersDataHolderObj.GetCharacterById(first) is { } batter) hero.LoadCharacter(batter);
    }

    protected override void WhileHiding() => hero.Clear();

    protected override void OnUpdate()
    {
        var keys = Game.Current.Host.KeysPressed;
        if (keys.Contains(Key.Right) && MenuKeys.MayTurn(this)) cards.MoveToNext();
        if (keys.Contains(Key.Left) && MenuKeys.MayTurn(this)) cards.MoveToPrevious();
        if ((long)Time.RealNow != second)
        {
            second = (long)Time.RealNow;
            cards.Refresh();
        }
        nextOne.SetActive(Event is { CurrentEvent: null, UpcomingEvent: not null });
        if (nextOne.ActiveSelf) nextOne.Text = $"The next event begins in {ClockText.Short(TimeUtils.GetTimeRemaining(Event.UpcomingEvent!.StartTime / 1000))}.";
    }

    private static string PhaseOf(EventKind kind)
    {
        if (kind.IsComing) return "COMING SOON";
        return Event.Status switch
        {
            EventStatus.EventWillStartIn => $"STARTS IN {ClockText.Short(TimeUtils.GetTimeRemaining(Event.CurrentEvent!.StartTime / 1000 + 10))}",
            EventStatus.EventOngoing when TimeUtils.GetTimeRemaining(Event.CurrentEvent!.EndTime / 1000) is { Ticks: > 0 } left => $"ENDS IN {ClockText.Short(left)}",
            EventStatus.EventOngoing or EventStatus.EventResultsCalculationGoingOn => "RESULTS ARE BEING COMPUTED",
            EventStatus.EventEnded when Event.PrizeWaits => $"CLAIM WITHIN {ClockText.Short(TimeUtils.GetTimeRemaining(Event.LastEndedEvent!.RewardClaimExpireTime / 1000))}",
            EventStatus.EventEnded => "ENDED",
            _ => "NO EVENT JUST NOW",
        };
    }

    private async Task Fetch()
    {
        if (await Event.Fetch() || HasTurnedAway) return;
        PopupManager.Instance.ShowSingleButtonPopup(Constants.Errors.Popup, "Retry", () => { if (IsVisible) _ = Fetch(); });
    }

    private void Choose(EventKind kind)
    {
        chosen = kind;
        Fill();
    }

    private void Fill()
    {
        var (status, now) = (Event.Status, Event.CurrentEvent ?? Event.LastEndedEvent);
        cards.Refresh();
        room.Tone = chosen.Tone;
        (sign.Pin, name.Text, about.Text) = (chosen.Pin, chosen.Name, chosen.IsComing ? "" : now?.Description ?? "");
        details.SetActive(!chosen.IsComing && status != EventStatus.EventNotAvailable);
        hint.Text = chosen.IsComing ? "This one is still in the nets. Come back soon!" : status == EventStatus.EventNotAvailable ? "NO EVENT JUST NOW" : "";
        if (!details.ActiveSelf) return;

        foreach (var row in prizes.Children.Concat(best.Children).ToArray()) row.Destroy();
        foreach (var prize in EventAPIFetch.PrizesOf(now, Event.Tour))
        {
            var row = new ListRow(prizes, prize.Rank.ToString(), prize.Chest?.Name ?? "", $"{{coin}} {Numbers.Grouped(prize.Coins)}" + (prize.Gems > 0 ? $"   {{gem}} {prize.Gems}" : ""), pin: PinOf(prize.Chest?.Type));
            if (EventAPIFetch.KitOf(prize) is { } kit) row.Clicked += () => Showcase.Explain(kit.Type, kit.Id, 1, $"FOR PLACE {prize.Rank}");
        }
        if (EventAPIFetch.PrizesOf(now, Event.Tour).FirstOrDefault(static prize => prize.Rank == 1) is { } first)
        {
            if (first.Coins > 0) new RewardTile(best, ExtraUtils.GetCoinRewardIcon(first.Coins), Numbers.Grouped(first.Coins), Role.Mango);
            if (first.Gems > 0) new RewardTile(best, ExtraUtils.GetGemRewardIcon(first.Gems), Numbers.Grouped(first.Gems), Role.Mint);
            if (first.Chest is { } kit) new RewardPicture(best, kit.AssetUrl, kit.Name, Role.Violet);
            foreach (var tile in best.Children.Cast<Widget>()) tile.Size = new(160);
        }
        var (isIn, fee) = (Event.Entry != null, Event.EntryFee);
        enter.Text = isIn ? "GO IN" : fee == null ? "ENTER" : $"ENTER {{{(EventAPIFetch.IsCoins(fee.EntryFeeType) ? "coin" : "gem")}}} {Numbers.Grouped(fee.EntryFee_)}";
        enter.SetActive(Event.CurrentEvent != null);
        enter.IsEnabled = status == EventStatus.EventOngoing && !isBusy;
        results.SetActive(Event.LastEndedEvent != null && Event.LastEntry != null);
        (results.Text, results.Role) = Event.PrizeWaits ? ("CLAIM YOUR PRIZE", Role.Gain) : ("LAST TABLE", Role.Secondary);
    }

    private static string PinOf(string? kit) => kit switch { "LEGEND" => "bag-legend", "ACE" => "bag-ace", "SUPER" => "bag-super", _ => "bag" };

    /// <summary>Whoever is in goes in; the fee is asked for once.</summary>
    private async Task Enter()
    {
        if (isBusy) return;
        if (Event.Entry == null && Event.EntryFee is { } fee && !EventAPIFetch.CanPay(fee.EntryFeeType, fee.EntryFee_))
        {
            GenericToastMsg.Instance.ShowToast(ToastIcon.Error, EventAPIFetch.IsCoins(fee.EntryFeeType) ? "INSUFFICIENT COIN BALANCE" : "NOT ENOUGH GEMS");
            return;
        }
        isBusy = true;
        enter.IsEnabled = false;
        var isNew = Event.Entry == null;
        var isIn = !isNew || await Event.Enter();
        isBusy = false;
        if (HasTurnedAway) return;
        enter.IsEnabled = true;
        if (!isIn) return;
        UIFrame.Instance!.OpenWindow(UIController.UIWindowName.TopScorerMainUiWindow, new TopScorerMainUiWindowProperties(false));
    }

    private static void ShowResults() => UIFrame.Instance!.OpenWindow(UIController.UIWindowName.TopScorerRewardsUiWindow);
}
