using Quorvale.Engine;

namespace Quorvale;

// Before an innings, after a wicket and before an over the player says who plays.
public partial class GamePlayUIController
{
    public void ChooseOpeners(Action then) =>
        Ask(answered => statUIManager.ShowBatsmanSelectionScreenForOpeners(sceneManager.mMyTeamData, sceneManager.pitchConditionsManager, answered), then);

    public void ChooseNextBatsman(int wickets, Action then) =>
        Ask(answered => statUIManager.ShowBatsmanSelectionScreenForNextBatsman(sceneManager.mMyTeamData, sceneManager.pitchConditionsManager, wickets, _ => answered()), then);

    /// <param name="rested">Who has bowled in this innings.</param>
    public void ChooseBowler(IReadOnlyCollection<CharacterId> rested, Action<CharacterId> then)
    {
        var bowler = CharacterId.None;
        Ask(answered => statUIManager.ShowBowlerSelectionScreen(sceneManager.mMyTeamData, sceneManager.pitchConditionsManager, rested, sceneManager.ballCounter, sceneManager.mOverLimit, id =>
        {
            bowler = id;
            answered();
        }), () => then(bowler));
    }

    private void Ask(Action<Action> show, Action then)
    {
        ShowTopHud(false, null);
        show(() =>
        {
            StopTimerForScreen();
            then();
        });
        if (!statUIManager.IsOpen) return;
        ActivateTimerForScreen(TimeForSelection);
        hudDisplayScore.KeepHomeBtnInReach();
    }
}
