/*
 * Lists the matches in the slots of HighlightManager, and the one just played if it is not kept
 * yet, and shows one of them large. Fill builds the cards anew and ends in Show, which sets the
 * chosen match and fits screen, scores and buttons to it. Pressing a card calls Show alone;
 * keeping and deleting change the slots and therefore go through Fill again. The buttons act on
 * the chosen match, so Show must have run before they are used.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The matches that the player has kept: one on the large screen, where its hero does it again, and all of them beside it.</summary>
public sealed partial class HighlightHistoryWindlow : AWindowController
{
    /// <summary>
    /// Null when there is no match at all. A match without a Slot is the one just played and not
    /// kept.
    /// </summary>
    private SavedMatch? chosen;

    private static UIController? Ui => Game.First<UIController>();

    protected override void OnPropertiesSet()
    {
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.HudPanel, HudPanelProperties.ForWindow);
        if (Ui is { } ui) ui.BackButtonClicked = GoBack;
        Fill(chosen?.Slot);
    }

    protected override void WhileHiding()
    {
        stage.CancelTweens();
        // Taken back only if it is still ours: another window may have put its own way back there
        // in the meantime. Two delegates are equal when method and object are the same.
        if (Ui is { } ui && ui.BackButtonClicked == GoBack) ui.BackButtonClicked = null;
    }

    /// <summary>To the settings, where one came from.</summary>
    private void GoBack()
    {
        UI_Close();
        UIFrame.Instance!.ShowPanel(nameof(SettingWindowV2));
    }

    /// <param name="slot">On the large screen; if nothing is there, the newest match.</param>
    private void Fill(int? slot)
    {
        // Over a copy, since destroying a card may change the list of children that is being
        // walked through.
        foreach (var old in cards.Children.ToArray()) old.Destroy();
        var matches = new List<SavedMatch>();
        for (var i = 0; i < HighlightManager.Slots; i++)
            if (HighlightManager.GetHighlightDataHolder(i) is { } match) matches.Add(new SavedMatch(i, match));
        // What has just been played need not be looked for behind its result.
        var last = HighlightManager.Instance;
        // It is listed only while a slot is free, so the cards never outnumber the slots and KEEP
        // has somewhere to put it.
        if (!last.WasKept && last.Match.IsPlayed && matches.Count < HighlightManager.Slots) matches.Add(new SavedMatch(null, last.Match));
        // Cards and gaps together fill the height. With four slots that would be (836 - 3 * 22) /
        // 4 = 192.5 for each card.
        var size = new Vector2(0, (High - (HighlightManager.Slots - 1) * Between) / HighlightManager.Slots);
        foreach (var match in matches) _ = new SavedMatchCard(cards, match, () => Show(match)) { Size = size };
        var free = HighlightManager.Slots - matches.Count;
        // As high as the missing cards with the gaps between them; the last gap is taken off
        // again. Two cards of 192.5 give 2 * 214.5 - 22 = 407.
        if (free > 0) _ = new FreeSlots(cards, free) { Size = new(0, free * (size.Y + Between) - Between) };
        // A null slot finds the match that is not kept yet, if it is listed. Failing that the
        // latest date wins, and an empty list gives null, for which Show has its own picture.
        Show(matches.Find(match => match.Slot == slot) ?? matches.MaxBy(static match => match.Match.mDateTime));
    }

    private void Show(SavedMatch? match)
    {
        chosen = match;
        foreach (var card in cards.Children.OfType<SavedMatchCard>()) card.IsChosen = card.Match == match;
        told.SetActive(match != null);
        nothing.SetActive(match == null);
        balls.SetActive(match != null);
        keep.SetActive(match is { Slot: null });
        // KEEP must have been switched before this, as its state decides the width.
        balls.Size = new(keep.ActiveSelf ? HalfSide : Side, balls.Size.Y);
        delete.SetActive(match is { Slot: not null });
        if (match == null)
        {
            play.Note = "";
            photo.Ground = $"ground_{StadiumName.Outdoor_Mumbai}";
            stage.IsForOpponent = false;
            if (UserSession.Instance.Captain is { } legend) stage.LoadCharacter(legend, then: stage.ShowSignature);
            return;
        }
        photo.Ground = match.Photo;
        delete.Name = $"delete {match.Slot}";
        ours.ShowMe();
        theirs.Show(match.Match.mOpponentName, match.Match.mOpponentBadge);
        (ours.Score, ours.Overs) = (match.ScoreOf(HighlightsInningFor.eMeAsBatter), match.OversOf(HighlightsInningFor.eMeAsBatter));
        (theirs.Score, theirs.Overs) = (match.ScoreOf(HighlightsInningFor.eMeAsBowler), match.OversOf(HighlightsInningFor.eMeAsBowler));
        verdict.Text = match.Verdict switch { "WON" => "YOU WON", "LOST" => "YOU LOST", var other => other };
        verdict.SetActive(match.Verdict != "");
        // A replay starts from the first ball of its first reel, so a match without a film must
        // not get that far.
        play.IsEnabled = match.Film.Length > 0;
        play.Note = match.FilmInShort;
        if (match.Best is not var (side, best)) return;
        moment.Text = $"{best.Words}!";
        who.Text = Legends.Get(best.Hero).mCharacterName.ToUpperInvariant();
        stage.Perform(best, side == HighlightsInningFor.eMeAsBatter);
    }

    /// <summary>Where nothing is kept yet, there is one way to a film.</summary>
    private void Play()
    {
        if (chosen is not { } match) Doors.Open(UIController.UIWindowName.TourWindow);
        else UIFrame.Instance!.OpenWindow(UIController.UIWindowName.HighlightGamePlayWindow, new ReplayProperties(match.Match, match.Film));
    }

    /// <summary>
    /// The button is hidden while nothing is chosen, so there is a match here.
    /// </summary>
    private void ChooseBalls() =>
        UIFrame.Instance!.OpenWindow(UIController.UIWindowName.InningHighlightWindow, new HighlightProperties(chosen!.Match, isKept: chosen.Slot != null));

    private void Keep()
    {
        // Without a free slot nothing happens. What is saved is the manager's own match, which is
        // also the one on the screen, because Fill gives no other a null slot.
        if (HighlightManager.CheckForAvailableSlotsIndex() is not { } slot) return;
        HighlightManager.Instance.OnClickSaveBtn(slot);
        GenericToastMsg.Instance.ShowToast(ToastIcon.None, "HIGHLIGHT DATA HAS BEEN SAVED SUCCESSFULLY");
        Fill(slot);
    }

    private void AskToDelete() => new Question(Root).Open("DELETE THIS MATCH?", $"You won't be able to watch it again.", () =>
    {
        // The bin is shown for kept matches alone, so both match and slot are there. Filling with
        // null then goes on to the match not yet kept, or else to the newest.
        HighlightManager.Instance.DeleteHighlightKey(chosen!.Slot!.Value);
        Fill(null);
    }, loses: true);
}
