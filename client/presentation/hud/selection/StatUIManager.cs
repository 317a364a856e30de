using Quorvale.Engine;

namespace Quorvale;

/// <summary>Lets the player choose who bats and who bowls. One screen at a time; it stays until its answer has gone out.</summary>
public sealed class StatUIManager(SceneObject sheet)
{
    private CardSelectionController? open;

    public bool IsOpen => open != null;

    /// <param name="onNext">Goes on when the line-up begins with the two.</param>
    public void ShowBatsmanSelectionScreenForOpeners(TeamDataHolder team, PitchConditionsManager pitch, Action onNext) =>
        Open(new BatsmanSelectionController(sheet, team, pitch, wickets: 0, _ => onNext()));

    /// <param name="onNext">Gets the one who comes in. The last who is left comes unasked.</param>
    public void ShowBatsmanSelectionScreenForNextBatsman(TeamDataHolder team, PitchConditionsManager pitch, int wickets, Action<CharacterId> onNext)
    {
        if (wickets + 1 >= BatsmanSelectionController.Batters - 1) onNext(team.characterSharedDataList[wickets + 1].mCharacterId);
        else Open(new BatsmanSelectionController(sheet, team, pitch, wickets, onNext));
    }

    /// <param name="rested">Who has bowled and must not bowl again before the others.</param>
    public void ShowBowlerSelectionScreen(TeamDataHolder team, PitchConditionsManager pitch, IReadOnlyCollection<CharacterId> rested, int balls, int overs, Action<CharacterId> onNext) =>
        Open(new BowlerSelectionController(sheet, team, pitch, rested, balls, overs, onNext));

    /// <summary>The time to choose is over.</summary>
    public void OnNextTimer() => open?.OnNextTimer();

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
