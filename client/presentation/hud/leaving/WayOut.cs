using Quorvale.Engine;

namespace Quorvale;

/// <summary>One may leave a match at any time: a key in the corner asks once more, and the match waits for the answer.</summary>
public sealed class WayOut(PhysicsSceneManager match)
{
    private KeyButton? key;
    private Canvas? popup;
    private bool isAsking;

    /// <summary>Puts its key on a sheet; the first one is that of the match itself.</summary>
    public void AddTo(SceneObject sheet)
    {
        var made = new KeyButton(sheet, "exit", Ask) { Place = Place.TopLeft(48, 26), Name = "leave" };
        made.SetActive(!match.IsTutorial);
        made.Add<StepsBack>(way => way.Seen = () => match.mGamePlayUIController.SeenBesideBall);
        key ??= made;
    }

    /// <summary>A pupil goes by his coach's own key.</summary>
    public void ShowKey() => key!.SetActive(!match.IsTutorial);

    /// <summary>Over whatever else is on the sheet.</summary>
    public void StayInReach() => key!.MoveToFront();

    private void Ask()
    {
        if (isAsking) return;
        isAsking = true;
        match.Hold(this, true);
        var (title, question, leave) = match.Fixture.mCurrentMatchType switch
        {
            MatchType.ePracticeModeMatch or MatchType.eTutorialMatch => ("SESSION PAUSED", "ARE YOU SURE YOU WANT TO EXIT THE PRACTICE SESSION?", "EXIT"),
            MatchType.eEventModeMatch_TopScorer => ("ALERT!",
                $"ARE YOU SURE YOU WANT TO EXIT THE MATCH?\nIT COUNTS AS PLAYED, WITH YOUR {Numbers.Counted(match.mScoreManager.totalScore, "RUN")}.", "EXIT"),
            _ => ("QUIT MATCH?", $"QUTTING WILL RESULT IN A LOSS. \n ARE YOU SURE YOU WANT TO QUIT?{Comfort}", "QUIT"),
        };
        // Above the coach and every hint, who would else shine on over it.
        popup = new Canvas("Forfeit", Overlays.Popup, match.mGamePlayUIController.Object);
        _ = new ForfeitPopup(popup, title, question, leave, Leave, Stay, Game.First<UIController>() != null ? OpenSettings : null, [.. Costs]);
    }

    private string Comfort => match.Fixture.mCurrentMatchType == MatchType.eFirstTraineeMatchOutdoor ? "\nIn this friendly a loss costs you nothing." : "";

    /// <summary>What a loss takes from him, where something is at stake.</summary>
    private static IEnumerable<string> Costs
    {
        get
        {
            if (DataContainer.Instance.toursData.CurrentTour is not { } tour
                || Game.Current.Find<MatchFlow>() is not { IsForNothing: false, IsCustomMatch: false })
                yield break;
            // Until his first victory there the fee comes back.
            if (!tour.HasShield && tour.LossFrom(UserSession.Instance.Coins) is > 0 and var coins) yield return $"-{Numbers.Grouped(coins)} {{coin}}";
            if (!tour.IsComplete && Math.Min(tour.loseTrophy, UserSession.Instance.Trophy) is > 0 and var cups) yield return $"-{cups} {{cup}}";
        }
    }

    /// <summary>What is changed there holds at once, and the question waits.</summary>
    private void OpenSettings()
    {
        popup!.SetActive(false);
        Game.First<UIController>()!.ShowSettings(() =>
        {
            if (match.Object.IsDestroyed) return;
            popup.OrNull()?.SetActive(true);
            match.mGamePlayUIController.FollowSettings();
        });
    }

    /// <summary>Somebody else plays on meanwhile: whoever has left the question open finds his controls again with the next ball.</summary>
    public void GoOnWithOthers()
    {
        if (popup is { IsActive: true } && match.Exchange != null) Stay();
    }

    public void Stay()
    {
        isAsking = false;
        popup?.Destroy();
        popup = null;
        match.Hold(this, false);
    }

    public void Leave()
    {
        Stay();
        key?.SetActive(false);
        match.Fixture.OnMatchForfeit(aIsMyTeamWin: false);
    }
}
