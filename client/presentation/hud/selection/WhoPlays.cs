using Quorvale.Engine;

namespace Quorvale;

/// <summary>Before an innings, after a wicket and before an over each side says who plays.</summary>
public sealed class WhoPlays(GamePlayUIController hud) : MatchPart(hud.sceneManager)
{
    /// <summary>Seconds to choose a batter or a bowler.</summary>
    private const float TimeForSelection = 10, TimeToReadCards = 25;

    /// <summary>The line-up is changed to what the player wants. The last who is left comes unasked.</summary>
    /// <param name="place">How many have come in before.</param>
    public void ChooseBatters(int place, Action then)
    {
        if (Fixture.mMyTeamData.BattersFrom(place).Count() <= 1) then();
        else
            Ask(answered => hud.statUIManager.ShowBatsmanSelectionScreen(Fixture.mMyTeamData,
                Match.pitchConditionsManager, place, answered), then);
    }

    public void ChooseBowler(IEnumerable<CharacterSharedData> bowlers, Action<CharacterId> then)
    {
        var bowler = CharacterId.None;
        Ask(answered => hud.statUIManager.ShowBowlerSelectionScreen(bowlers, Match.pitchConditionsManager, Match.scoreboard,
            Innings.ballCounter, Fixture.mOverLimit, id =>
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
        hud.statUIManager.ShowOpponentCardInfo(title, candidates, Match.pitchConditionsManager, isAside);
        hud.hudDisplayScore.WayOut.StayInReach();
        if (Exchange == null) return;
        // Somebody else takes his time: one sees how much he has left, and may hurry him.
        hud.Clock.ActivateTimerForScreen(TimeForSelection);
        if (isAside) hud.Clock.Face.Place = CountDownGameTimer.UnderCards;
        InGameEmoji.Current?.ActivateInGameEmoji(true);
    }

    /// <summary>The opponent has chosen.</summary>
    public void ShowOpponentsChoice(CharacterId[] chosen)
    {
        if (Exchange != null) hud.Clock.StopTimerForScreen();
        hud.statUIManager.AnimateOnSelectedOpponentCard(chosen);
    }

    /// <summary>Nothing before the first ball of a match.</summary>
    private string Standing
    {
        get
        {
            var ((runs, wickets, balls, needed), left) = (mScoreManager.OnBoards, Match.scoreboard.GetBallsLeft());
            var score = balls == 0 ? "" : $"{runs}/{wickets}";
            if (Match.scoreboard.GetTarget() <= 0) return score;
            return $"{score}{(score == "" ? "" : ": ")}{(IsBatting ? "YOU" : "THEY")} NEED {Numbers.Counted(needed, "RUN")} IN {Numbers.Counted(left, "BALL")}";
        }
    }

    private void Ask(Action<Action> show, Action then)
    {
        MakeRoomForCards();
        show(() =>
        {
            hud.Clock.StopTimerForScreen();
            then();
        });
        hud.statUIManager.TellStanding(Standing);
        // In practice nobody waits for him.
        if (Fixture.mCurrentMatchType != MatchType.ePracticeModeMatch)
            hud.Clock.ActivateTimerForScreen(Fixture.HasTimeToLearn ? TimeToReadCards : TimeForSelection);
        hud.hudDisplayScore.WayOut.StayInReach();
    }

    private void MakeRoomForCards()
    {
        hud.MakeRoom();
        VanishTextPopUp.Instance.HideAllPopUp();
        InGameEmoji.Current?.ActivateInGameEmoji(false);
    }
}
