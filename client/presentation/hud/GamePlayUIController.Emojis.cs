namespace Quorvale;

// While a ball is bowled and played the players may send each other emojis.
public partial class GamePlayUIController
{
    /// <summary>Nothing until the first ball, and in lessons.</summary>
    public InGameEmoji? Emojis { get; private set; }

    private void UpdateEmojisAfterGamePlayStateChange(GamePlayState entered)
    {
        switch (entered)
        {
            case GamePlayState.eBowlingControlSelection when HasSomebodyToTalkTo:
                Emojis ??= new InGameEmoji(Sheet, sceneManager);
                Emojis.ActivateInGameEmoji(true);
                break;
            // Now he needs his hands.
            case GamePlayState.eBowlerAboutToThrowBall: Emojis?.Close(); break;
            case GamePlayState.eWaitingForAbility or GamePlayState.eTransiction or GamePlayState.eNone: Emojis?.ActivateInGameEmoji(false); break;
        }
    }

    private bool HasSomebodyToTalkTo => sceneManager.Fixture.mCurrentMatchType
        is not (MatchType.eTutorialMatch or MatchType.ePracticeModeMatch or MatchType.eFirstTraineeMatchOutdoor or MatchType.eEventModeMatch_TopScorer);
}
