/*
 * Shows the events as a row of cards and fills the rest of the window for the chosen one. Opening
 * the window arranges what is already known, then fetches and arranges again; an EventChanged
 * message does the same while it is visible. Arrange decides which cards exist and which is
 * chosen, and SetAllDetailsForWindow derives everything else from chosen. OnUpdate renews the
 * countdowns and the enter button once a second. Answers may arrive after the player has moved on,
 * so the asynchronous methods check for that before they touch the window.
 */
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The event that runs, the one before and the next: what their first places win, the way in, and how the last one has ended.</summary>
public sealed partial class EventModeSelectionWindow : AWindowController, IUsesArrows
{
    /// <summary>
    /// LowestDetails is the height at which the batter has his plain size; Row is the height
    /// reckoned for one line of the table.
    /// </summary>
    private const float LowestDetails = 618, Row = 92;
    private const string Reckoned = "RESULTS ARE BEING COMPUTED";

    private EventTurn chosen = EventTurn.Now;
    /// <summary>
    /// isEntryOpRunning bars a second entry while one is under way. isKnown tells whether the
    /// latest fetch succeeded. hasChosen keeps Arrange from moving the player off the card he
    /// picked.
    /// </summary>
    private bool isEntryOpRunning, isKnown, hasChosen;
    private long second;

    private static EventAPIFetch Event => EventAPIFetch.Instance;
    private bool MayEnter => Event.MayGoIn && !isEntryOpRunning;

    /// <summary>
    /// A message that comes while the window is hidden can be passed over, because OnPropertiesSet
    /// arranges everything anew.
    /// </summary>
    protected override void AddListeners() => Message.Subscribe<EventChanged>(_ => { if (IsVisible) Arrange(); }, this);
    protected override void RemoveListeners() => Message.Unsubscribe(this);

    protected override void OnPropertiesSet()
    {
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.HudPanel, HudPanelProperties.ForWindow);
        isEntryOpRunning = false;
        FillHeight();
        // Who has found them needs not be told that they are open.
        Preferences.Set(Constants.PlayerPrefNames.EventModeDialogBoxShown, 1);
        // Who comes back from an event finds it as he has left it; who comes in again begins with the one that runs.
        hasChosen &= ComesBack;
        Arrange();
        _ = Fetch();
        if (UserSession.Instance.Captain is { } batter) hero.LoadCharacter(batter);
    }

    /// <summary>In a high window the batter is larger.</summary>
    private void FillHeight()
    {
        // A height of 680 gives about 1.1, so a batter of about 500 by 526; from 742 upwards it
        // stays at 1.2.
        var more = Math.Clamp(details.Height / LowestDetails, 1, 1.2f);
        var place = Place.BottomRight(0, 0, 455 * more, 478 * more);
        if (hero.Place != place) hero.Place = place;
    }

    protected override void WhileHiding()
    {
        hero.UnloadCharacter();
        coming.Show(null, "");
        soon.Close();
    }

    protected override void OnUpdate()
    {
        var keys = Game.Current.Host.KeysPressed;
        if (keys.Contains(Key.Right) && MenuKeys.MayTurn(this)) cards.MoveToNext();
        if (keys.Contains(Key.Left) && MenuKeys.MayTurn(this)) cards.MoveToPrevious();
        // The arrow keys above are read on each update, but what follows runs only when the whole
        // second has changed.
        if ((long)Time.RealNow == second) return;
        second = (long)Time.RealNow;
        cards.Refresh();
        note.Text = NoteOf(chosen);
        // It may have begun while he looks on.
        enter.IsEnabled = MayEnter;
        FillHeight();
    }

    /// <summary>
    /// A promised event is asked for first, and borrows the first kind for its card. For the last
    /// event the order of the cases matters: results still being computed hide the claim, and an
    /// unclaimed prize hides the score. The final text is the card's badge, where YOUR PRIZE goes
    /// before RESULT.
    /// </summary>
    private static EventNews NewsOf(EventTurn turn) => ComingEvent.Of(turn) is { } coming ? new(EventKind.All[0], coming.Name, "")
        : new(EventKind.Of(Event.Of(turn)), EventAPIFetch.NameOf(Event.Of(turn)), turn switch
    {
        // It may have been called off while its card still stands here.
        EventTurn.Next => Event.UpcomingEvent is { } next ? BeginsIn(next) : "",
        EventTurn.Last when Event.IsLastReckoned => Reckoned,
        EventTurn.Last when Event.IsParticipatedInEventAndRewardNotClaimed =>
            $"CLAIM WITHIN {ClockText.Short(TimeUtils.GetTimeRemaining(Event.LastEndedEvent!.RewardClaimExpireTime / 1000))}",
        EventTurn.Last => Event.LastEntry is { } entry ? $"YOU SCORED {Numbers.Counted(entry.TotalRuns, "RUN")}" : "YOU DIDN'T TAKE PART",
        _ when Event.GetEventStatus == EventStatus.EventWillStartIn => BeginsIn(Event.CurrentEvent!),
        _ when Event.GetEventStatus == EventStatus.EventOngoing =>
            $"ENDS IN {ClockText.Short(TimeUtils.GetTimeRemaining(Event.CurrentEvent!.EndTime / 1000))}",
        _ => Reckoned,
    }, turn != EventTurn.Last ? "" : Event.IsParticipatedInEventAndRewardNotClaimed ? "YOUR PRIZE" : Event.ResultWaits ? "RESULT" : "");

    /// <summary>The game hears a few seconds late that one has begun.</summary>
    private static string BeginsIn(Api.EventInfo what) => ClockText.Short(EventAPIFetch.UntilStart(what)) is { Length: > 0 } left
        ? $"BEGINS IN {left}" : "BEGINS IN A MOMENT";

    /// <summary>What stands where one could go in otherwise, or above it.</summary>
    private static string NoteOf(EventTurn turn) => turn switch
    {
        EventTurn.Next when Event.UpcomingEvent is { } next && EventAPIFetch.UntilStart(next) is { Ticks: > 0 } left =>
            $"The next event starts in {ClockText.Short(left)}.",
        EventTurn.Last when Event.LastEntry == null => Event.CurrentEvent != null ? "You missed this one, but another is on now!" : "You missed this one.",
        EventTurn.Now when Event.Entry is { AttemptCount: > 0 } entry =>
            $"You have scored {Numbers.Counted(entry.TotalRuns, "run")} in {Numbers.Counted(entry.AttemptCount, "match", "es")}.",
        _ => "",
    };

    private async Task Fetch()
    {
        isKnown = await Event.FetchCurrentAndLastTopScorerEvents();
        // The player may have left during the request; then neither the cards nor a popup may
        // appear.
        if (HasTurnedAway) return;
        if (isKnown)
        {
            Arrange();
            return;
        }
        // Retry starts a new fetch only if the window is still visible when it is pressed.
        PopupManager.Instance.ShowSingleButtonPopup(InternetChecker.Fault, "Retry", () => { if (IsVisible) _ = Fetch(); }, later: UI_Close);
    }

    private void OnScrollCardSelected(EventTurn turn)
    {
        (chosen, hasChosen) = (turn, true);
        if (ComingEvent.Of(turn) != null) soon.Open();
        SetAllDetailsForWindow();
    }

    /// <summary>Which events there are. A result that waits comes first, then the event that runs.</summary>
    private void Arrange()
    {
        // GetValues yields the turns in the order of their enum values, so held[^1] below is the
        // highest turn that has an event.
        EventTurn[] held = [.. Enum.GetValues<EventTurn>().Where(static turn => Event.Of(turn) != null)];
        cards.SetActive(held.Length > 0);
        EventTurn[] turns = [.. held, .. ComingEvent.All.Select(static each => each.Turn)];
        // The cards are rebuilt only if the player hasn't picked one or the set of turns has
        // changed. If Last and Now were there and Next joins them, his choice is made anew; a mere
        // change of scores leaves it alone. With no event held, chosen stays as it was.
        if (held.Length > 0 && (!hasChosen || !turns.SequenceEqual(cards.Items)))
        {
            chosen = Event.ResultWaits ? EventTurn.Last : held.Contains(EventTurn.Now) ? EventTurn.Now : held[^1];
            cards.InitializeCards(turns, chosen);
        }
        SetAllDetailsForWindow();
    }

    private void SetAllDetailsForWindow()
    {
        cards.Refresh();
        room.Tone = EventsCard.ToneOf(chosen);
        details.SetActive(Event.Of(chosen) != null);
        // Must come before the return below, since it is just the turns without an event that need
        // the empty note or the promised page.
        SetNoEventsAvailable(ComingEvent.Of(chosen));
        if (Event.Of(chosen) is not { } now) return;
        var kind = EventKind.Of(now);
        // Stays null for other turns and for an event the player hasn't entered; the lines below
        // must bear that.
        var entry = chosen switch { EventTurn.Now => Event.Entry, EventTurn.Last => Event.LastEntry, _ => null };
        (name.Text, note.Text) = (EventAPIFetch.NameOf(now), NoteOf(chosen));
        signs.Show(kind);
        // The remainder picks the match to be played next, counted from 1. If an entry held 3
        // matches, then 0, 1, 2 and 3 attempts would give 1, 2, 3 and 1. Without an entry it is
        // the first.
        ground.Picture = $"ground_{TopScorerMatchInfo.GroundOf(kind, entry?.TourId, (entry?.AttemptCount ?? 0) % EventAPIFetch.MatchesInEntry + 1).image}";
        matches.SetMatchScoresAndStars(entry, isOver: chosen != EventTurn.Now);
        var (isIn, fee) = (Event.Entry != null, Event.EntryFee);
        // Whoever has entered sees no price. A missing fee or one of zero reads ENTER, a fee of
        // 500 coins reads ENTER {coin} 500.
        enter.Text = isIn ? "GO IN"
            : fee is not { EntryFee_: > 0 } ? "ENTER"
            : $"ENTER {{{(EventAPIFetch.IsCoins(fee.EntryFeeType) ? "coin" : "gem")}}} {Numbers.Grouped(fee.EntryFee_)}";
        enter.SetActive(chosen == EventTurn.Now);
        enter.IsEnabled = MayEnter;
        // Nothing to press while the results are being computed, or if the player took no part.
        results.SetActive(chosen == EventTurn.Last && Event.LastEntry != null && !Event.IsLastReckoned);
        (results.Text, results.Role) = Event.IsParticipatedInEventAndRewardNotClaimed ? ("CLAIM YOUR PRIZE", Role.Gain)
            : Event.ResultWaits ? ("SEE THE RESULT", Role.Primary)
            : ("LAST TABLE", Role.Secondary);
        // What is below the list makes room for it where there is nothing to press.
        var foot = enter.ActiveSelf || results.ActiveSelf ? 140 : 0;
        note.Place = Place.BottomLeft(4, foot + 4, Board - 8, 32);
        // With a button and a note the list ends 140 + 46 = 186 above the bottom, with a note
        // alone 46, with neither 0.
        scroll.Place = Place.Fill(top: 58, bottom: foot + (note.Text.Length > 0 ? 46 : 0));
        ShowPrizes(now);
        // The prizes are already on the board while the table is fetched, and they stay if none
        // comes.
        if (chosen == EventTurn.Now && entry != null) _ = ShowLeaders(now);
    }

    private void ShowPrizes(Api.EventInfo what)
    {
        forBest.Text = chosen == EventTurn.Last ? "WHAT EACH PLACE WON" : "WHAT EACH PLACE WINS";
        ClearBoard();
        // A prize for one place is headed by its rank alone, one for several by a range such as
        // 2–5.
        foreach (var (prize, last) in EventAPIFetch.PlacesOf(what, Event.Tour))
            Add(prize, new ListRow(prizes, last == prize.Rank ? prize.Rank.ToString() : $"{prize.Rank}–{last}",
                prize.Chest?.Name ?? (prize.Coins > 0 ? "COINS" : "GEMS"), MoneyOf(prize), pin: PinOf(prize)));
    }

    /// <summary>Whoever makes an event may give only the one or the other.</summary>
    private static string MoneyOf(Api.TopRankerReward prize) => string.Join("   ", new[] { ("coin", prize.Coins), ("gem", prize.Gems) }
        .Where(static each => each.Item2 > 0).Select(static each => $"{{{each.Item1}}} {Numbers.Grouped(each.Item2)}"));

    /// <summary>Whoever is in sees whom he has to beat, what they win now, and himself.</summary>
    private async Task ShowLeaders(Api.EventInfo what)
    {
        // While the table was on its way the player may have left or turned to another card, or
        // another event may have begun. In each case its rows would overwrite the wrong board.
        if (await Event.FetchEventLeaderboard(what) is not { } table || HasTurnedAway || chosen != EventTurn.Now || Event.CurrentEvent?.Id != what.Id) return;
        // A list 400 high has room for 400 / 92, so 4 lines; a very low one still counts as 2.
        var places = Math.Max(2, (int)(scroll.Height / Row));
        var won = EventAPIFetch.PrizeOfPlace(what, Event.Tour);
        forBest.Text = "THE TABLE NOW";
        ClearBoard();
        // With 4 places, a player who is 7th sees 1, 2, 3 and himself; one who is 2nd sees 1 to 4.
        // The last line is thus kept for him if he isn't among those above.
        foreach (var row in table.Rows.Where(row => row.rank < places || row.isMine || row.rank == places && table.Rank < places))
            Add(won.GetValueOrDefault(row.rank), new ListRow(prizes, row.rank.ToString(), TextBlock.Escape(row.playerName),
                $"{row.totalPrize} {{bat}}", row.isMine, PinOf(won.GetValueOrDefault(row.rank))));
    }

    private void ClearBoard()
    {
        // Goes through a copy, so that destroying a row can't disturb the loop over the children.
        foreach (var row in prizes.Children.ToArray()) row.Destroy();
    }

    private static void Add(Api.TopRankerReward? prize, ListRow row)
    {
        // Only a row whose prize has a kit answers a click.
        if (EventAPIFetch.KitOf(prize) is { } kit) row.Clicked += () => Showcase.Explain(kit.Type, kit.Id, 1, "", $"FOR PLACE {prize!.Rank}");
    }

    /// <summary>What stands in place of an event that there is not.</summary>
    private void SetNoEventsAvailable(ComingEvent? promised)
    {
        coming.Show(promised, Event.CurrentEvent != null ? "TO THE EVENT" : Event.UpcomingEvent != null ? "TO THE NEXT EVENT" : "");
        // Until a fetch has succeeded an empty window means only that nothing is known yet, so the
        // note keeps silent.
        noEvent.Text = promised == null && isKnown && Event.Of(chosen) == null ? "NO EVENT RIGHT NOW" : "";
        if (noEvent.ActiveSelf) noEvent.Hint = "The next one is on its way. Check back soon.";
    }

    /// <summary>Of the best that a place wins; nothing where it wins nothing.</summary>
    private static string? PinOf(Api.TopRankerReward? prize) => prize switch
    {
        null => null, { Chest: null } => prize.Coins > 0 ? "coin" : "gem",
        _ => prize.Chest.Type switch { "LEGEND" => "bag-legend", "ACE" => "bag-ace", "SUPER" => "bag-super", _ => "bag" },
    };

    /// <summary>Whoever is in goes in; the fee is asked for once.</summary>
    private async Task EnterTopScorerEvent()
    {
        if (isEntryOpRunning) return;
        // The balance matters only to somebody who has yet to enter; whoever is in already passes
        // without a fee.
        if (Event.Entry == null && Event.EntryFee is { } fee && !EventAPIFetch.CanPay(fee.EntryFeeType, fee.EntryFee_))
        {
            Trouble.Tell(EventAPIFetch.IsCoins(fee.EntryFeeType) ? "INSUFFICIENT COIN BALANCE" : "NOT ENOUGH GEMS");
            return;
        }
        // Set before the request because MayEnter reads it too: otherwise the update of the next
        // second would enable the button again during the wait.
        isEntryOpRunning = true;
        enter.IsEnabled = false;
        var isNew = Event.Entry == null;
        // Somebody who is already in skips the request and goes straight to the event's window.
        var isIn = !isNew || await Event.EnterThisEvent();
        // Cleared before the check for leaving, so that an entry finished out of sight doesn't
        // stay marked as running.
        isEntryOpRunning = false;
        if (HasTurnedAway) return;
        enter.IsEnabled = true;
        if (!isIn) return;
        UIFrame.Instance!.OpenWindow(UIController.UIWindowName.TopScorerMainUiWindow, new TopScorerMainUiWindowProperties(false));
    }

    private static void ShowResults() => UIFrame.Instance!.OpenWindow(UIController.UIWindowName.TopScorerRewardsUiWindow);
}
