using Quorvale.Engine;

namespace Quorvale;

// Before an innings, after a wicket and before an over each side says who plays.
public partial class GamePlayUIController
{
    /// <summary>The line-up is changed to what the player wants. The last who is left comes unasked.</summary>
    /// <param name="place">How many have come in before.</param>
    public void ChooseBatters(int place, Action then)
    {
        if (sceneManager.Fixture.mMyTeamData.BattersFrom(place).Count() <= 1) then();
        else
            Ask(answered => statUIManager.ShowBatsmanSelectionScreen(sceneManager.Fixture.mMyTeamData,
                sceneManager.pitchConditionsManager, place, answered), then);
    }

    public void ChooseBowler(IEnumerable<CharacterSharedData> bowlers, Action<CharacterId> then)
    {
        var bowler = CharacterId.None;
        Ask(answered => statUIManager.ShowBowlerSelectionScreen(bowlers, sceneManager.pitchConditionsManager, sceneManager.scoreboard,
            sceneManager.Innings.ballCounter, sceneManager.Fixture.mOverLimit, id =>
        {
            bowler = id;
            answered();
        }), () => then(bowler));
    }

    /// <summary>The player sees among whom his opponent chooses.</summary>
    /// <param name="isAside">Leaves the left half to what is to be seen on the field.</param>
    public void ShowOpponentCardInfo(string title, IEnumerable<CharacterSharedData> candidates, bool isAside)
    {
        MakeRoomForCards();
        statUIManager.ShowOpponentCardInfo(title, candidates, sceneManager.pitchConditionsManager, isAside);
        hudDisplayScore.WayOut.StayInReach();
    }

    /// <summary>Nothing before the first ball of a match.</summary>
    private string Standing
    {
        get
        {
            var ((runs, wickets, balls, needed), left) = (sceneManager.mScoreManager.OnBoards, sceneManager.scoreboard.GetBallsLeft());
            var score = balls == 0 ? "" : $"{runs}/{wickets}";
            if (sceneManager.scoreboard.GetTarget() <= 0) return score;
            return $"{score}{(score == "" ? "" : ": ")}{(sceneManager.IsBatting ? "YOU" : "THEY")} NEED {Numbers.Counted(needed, "RUN")} IN {Numbers.Counted(left, "BALL")}";
        }
    }

    private void Ask(Action<Action> show, Action then)
    {
        MakeRoomForCards();
        show(() =>
        {
            StopTimerForScreen();
            then();
        });
        statUIManager.TellStanding(Standing);
        // In practice nobody waits for him.
        if (sceneManager.Fixture.mCurrentMatchType != MatchType.ePracticeModeMatch)
            ActivateTimerForScreen(sceneManager.Fixture.HasTimeToLearn ? TimeToReadCards : TimeForSelection);
        hudDisplayScore.WayOut.StayInReach();
    }

    /// <summary>The strip and what was read of the last ball go: something else is to be read.</summary>
    public void MakeRoom()
    {
        ShowTopHud(false, null);
        hudDisplayScore.ForgetDelivery();
    }

    private void MakeRoomForCards()
    {
        MakeRoom();
        VanishTextPopUp.Instance.HideAllPopUp();
        InGameEmoji.Current?.ActivateInGameEmoji(false);
    }
}
