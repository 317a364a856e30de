/*
 * Controls the window of the running event. Each time its properties are set, it shows what is
 * already known, and Begin then posts a waiting result, reads the events and fills the table.
 * OnUpdate counts down and leaves when the event ends or another replaces it. SetButtonState is
 * the one place that turns the state of EventAPIFetch into name, ground, matches and play button,
 * and it runs after each change.
 */
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The player's matches in the running event, and the table of all.</summary>
public sealed partial class TopScorerMainUiWindow : AWindowController<TopScorerMainUiWindowProperties>
{
    private const int LongName = 20;

    /// <summary>
    /// isBusy lasts from pressing play until the match flow returns; isOver stops OnUpdate from
    /// leaving twice.
    /// </summary>
    private bool isBusy, isOver;
    private TimeSpan shown;

    private static EventAPIFetch Event => EventAPIFetch.Instance;
    private static UIController? Ui => Game.First<UIController>();

    /// <summary>
    /// Skipped while busy, because SetButtonState could enable the play button in the middle of a
    /// start.
    /// </summary>
    protected override void AddListeners() => Message.Subscribe<EventChanged>(_ => { if (IsVisible && !isBusy) SetButtonState(); }, this);
    protected override void RemoveListeners() => Message.Unsubscribe(this);

    protected override void OnPropertiesSet()
    {
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.HudPanel, HudPanelProperties.ForWindow);
        if (Ui is { } ui) ui.BackButtonClicked = OnClickBackBtn;
        isBusy = isOver = false;
        SetButtonState();
        _ = Begin(comesFromMatch: Properties is { startWithExpendedLeaderboard: true });
        // Begin has already received the flag, so clearing it keeps a later showing from
        // celebrating the same match again.
        if (Properties is { startWithExpendedLeaderboard: true }) Properties = new TopScorerMainUiWindowProperties(false);
    }

    protected override void WhileHiding()
    {
        // Cleared only if the handler is still this window's, so that one set by another window
        // stays.
        if (Ui is { } ui && ui.BackButtonClicked == OnClickBackBtn) ui.BackButtonClicked = null;
    }

    protected override void OnUpdate()
    {
        if (Event.CurrentEvent is not { } now || isOver) return;
        var left = TimeUtils.GetTimeRemaining(now.EndTime / 1000);
        // The label is written only when the remaining time differs from the last one shown, which
        // is stored in the same expression.
        if (left != shown) timer.Text = $"ENDS IN {ClockText.Short(shown = left)}";
        // Another one may take its place before it ends.
        if (Event.Entry == null) Leave("ANOTHER EVENT HAS BEGUN");
        else if (left == TimeSpan.Zero) Leave("EVENT HAS ENDED");
    }

    private void Leave(string why)
    {
        isOver = true;
        OnClickBackBtn();
        GenericToastMsg.Instance.ShowToast(ToastIcon.RequestSent, why);
    }

    /// <summary>To all events; after a match nothing lies below this window.</summary>
    private static void OnClickBackBtn()
    {
        var frame = UIFrame.Instance!;
        frame.CloseCurrentWindow();
        if (frame.GetCurrentWindow() != null) return;
        frame.OpenWindow(UIController.UIWindowName.LobbyWindow);
        frame.OpenWindow(UIController.UIWindowName.EventModeSelectionWindow);
    }

    private async Task Begin(bool comesFromMatch)
    {
        // Taken before the result is posted, so the match can be celebrated whatever posting does
        // to Kept.
        var last = TopScorerScore.Kept;
        var isTold = await Event.PostEventMatchResult();
        var isRead = await Event.FetchCurrentAndLastTopScorerEvents();
        if (HasTurnedAway) return;
        // A missing event means that it has ended only if the reading worked; after a failed one
        // the popup offers a retry instead.
        if (Event.CurrentEvent == null && isRead)
        {
            Leave("EVENT HAS ENDED");
            return;
        }
        SetButtonState();
        // The table is asked for only when both earlier steps worked. Retry goes through all of
        // them again.
        if (!isTold || !isRead || !await leaderboardTopScorerMainUi.PopulateLeaderboardRankingData())
        {
            if (!HasTurnedAway)
                PopupManager.Instance.ShowSingleButtonPopup(InternetChecker.Fault, "Retry", () => { if (IsVisible) _ =
                    Begin(comesFromMatch); }, later: OnClickBackBtn);
            return;
        }
        if (!comesFromMatch || last == null || IsDestroyed) return;
        // The best runs of each match are reported: 30 and 45 in match 2 count as 45.
        // DefaultIfEmpty supplies a value for a match without a result.
        if (Event.Entry is { } entry)
            AnalyticsDetail.Event_MatchComplete(leaderboardTopScorerMainUi.UserRank, entry.AttemptCount, [.. Enumerable.Range(1, EventAPIFetch.MatchesInEntry)
                .Select(match => entry.MatchResult.Where(result => result.MatchNumber == match).Select(static result => result.Runs).DefaultIfEmpty().Max())]);
        matches.Celebrate(last.Match);
    }

    private void SetButtonState()
    {
        name.Text = EventAPIFetch.NameOf(Event.CurrentEvent);
        // Two lines of a long name are larger than one.
        name.Wrap = name.Text.Length > LongName;
        matches.SetMatchScoresAndStars(Event.Entry);
        // The remainder plus one is the next match, counted from 1: if an entry had three matches,
        // four attempts would give match 2.
        ground.Picture =
            $"ground_{TopScorerMatchInfo.GroundOf(EventKind.Of(Event.CurrentEvent), Event.Entry?.TourId, (Event.Entry?.AttemptCount ?? 0) % EventAPIFetch.MatchesInEntry + 1).image}";
        var (fee, isFull) = (Event.ReentryFee, Event.HasPlayedAll);
        // The first case that fits wins: a price, a free new entry, all played, then a plain
        // start. The outer braces stay in the text around the icon's name, as in "AGAIN {gem} 20".
        playButton.Text = fee is { ReentryFee: > 0 } price ? $"AGAIN {{{(EventAPIFetch.IsCoins(price.ReentryFeeType) ? "coin" : "gem")}}} {price.ReentryFee}"
            : fee != null ? "AGAIN"
            : isFull ? "ALL PLAYED"
            : "PLAY";
        playButton.IsEnabled = Event.Entry != null && TopScorerScore.Kept == null;
        // Grey doesn't disable it: the button can still be pressed, and OnPlayButtonClicked then
        // tells why no match starts.
        playButton.Role = isFull || fee is { } cost && !EventAPIFetch.CanPay(cost.ReentryFeeType, cost.ReentryFee) ? Role.Slate : Role.Primary;
    }

    private async Task OnPlayButtonClicked()
    {
        if (isBusy || Event.Entry is not { } entry) return;
        var fee = Event.ReentryFee;
        if (Event.HasPlayedAll || fee != null && !EventAPIFetch.CanPay(fee.ReentryFeeType, fee.ReentryFee))
        {
            // Without a fee, only HasPlayedAll can have led here.
            Trouble.Tell(fee == null ? "REENTER LIMIT EXCEEDED" : EventAPIFetch.IsCoins(fee.ReentryFeeType) ? "INSUFFICIENT COIN BALANCE" : "NOT ENOUGH GEMS");
            return;
        }
        isBusy = true;
        playButton.IsEnabled = false;
        // Where a fee object exists, even one of zero, the event has to be entered anew first. If
        // that fails, no match starts and the button is just set again.
        if (fee == null || await Event.EnterThisEvent())
        {
            if (fee != null) AnalyticsDetail.Event_RetryMatch(entry.AttemptCount / EventAPIFetch.MatchesInEntry, fee.ReentryFee, entry.AttemptCount);
            AnalyticsDetail.Event_PlayMatch();
            // Entry is read afresh, as entering again may have replaced the one taken above.
            await Game.Current.Find<MatchFlow>()!.Start.BeginEventMatch(Event.Entry!, () => !HasTurnedAway);
        }
        isBusy = false;
        if (!IsDestroyed) SetButtonState();
    }
}
