using Quorvale.Engine;

namespace Quorvale;

/// <summary>Lets the player choose who bats and who bowls, and shows him whom the other side chooses. One screen at a time.</summary>
public sealed class StatUIManager(SceneObject sheet)
{
    private Widget? open;

    public bool IsOpen => open != null;

    /// <param name="onNext">Goes on when the line-up is what the player wants.</param>
    public void ShowBatsmanSelectionScreen(TeamDataHolder team, PitchConditionsManager pitch, int place, Action onNext) =>
        Open(new BatsmanSelectionController(sheet, team, pitch, place, onNext));

    public void ShowBowlerSelectionScreen(IEnumerable<CharacterSharedData> bowlers, PitchConditionsManager pitch, Scoreboard book, int balls,
        int overs, Action<CharacterId> onNext) =>
        Open(new BowlerSelectionController(sheet, bowlers, pitch, book, balls, overs, onNext));

    public void ShowOpponentCardInfo(string title, IEnumerable<CharacterSharedData> candidates, PitchConditionsManager pitch, bool isAside)
    {
        HideAllUI();
        open = new OpponentCardController(sheet, title, candidates, pitch, isAside);
    }

    /// <summary>How the match stands: one chooses by it, and the board is behind the cards.</summary>
    public void TellStanding(string words) => (open as CardSelectionController)?.TellStanding(words);

    /// <summary>The opponent's choice has arrived.</summary>
    public void AnimateOnSelectedOpponentCard(IReadOnlyList<CharacterId> chosen) => (open as OpponentCardController)?.AnimateOnSelected(chosen);

    /// <summary>The time to choose is over.</summary>
    public void OnNextTimer() => (open as CardSelectionController)?.OnNextTimer();

    public void HideAllUI()
    {
        open?.Destroy();
        open = null;
    }

    private void Open(CardSelectionController screen)
    {
        HideAllUI();
        open = screen;
        screen.Confirmed += HideAllUI;
    }
}
