using Quorvale.Engine;

namespace Quorvale;

// The pages of a match: choosing, playing, the change of innings and the end.
public sealed partial class PhysicsSceneManager
{
    /// <summary>Tells of every change of page: the one that was left and the one that was entered.</summary>
    public event Action<GameState, GameState>? GameStateChanged;

    /// <summary>It has ended: what was still to be shown or chosen leads nowhere.</summary>
    public bool IsFinished => mCurrentGameState == GameState.eMatchFinish;

    public void SetCurrentGameState(GameState aState)
    {
        if (aState == mCurrentGameState || IsFinished) return;
        var left = mCurrentGameState;
        if (left == GameState.eGamePlayRunning && Fixture.mIsBotMatch && !IsTutorial) Fixture.isSinglePlayClicked = false;
        mGamePlayUIController.UpdateBeforeGameStateChange(left);
        mCurrentGameState = aState;
        switch (aState)
        {
            case GameState.eStadiumIntro: Fixture.BeginMatch(); break;
            case GameState.eGamePlayRunning: Innings.TakeTheField(); break;
            case GameState.eFirstInningOver: Fixture.EndFirstInnings(); break;
            case GameState.eSecondInningOver:
                Fixture.IsPlayedToItsEnd = true;
                Lesson.CloseSkipOffer();
                break;
        }
        mGamePlayUIController.UpdateAfterGameStateChange(aState);
        GameStateChanged?.Invoke(left, aState);
    }

    /// <summary>Goes on as soon as a bowler is known: the next ball begins.</summary>
    public IEnumerable<Wait> CheckAndRunGame()
    {
        SetCurrentGameState(GameState.eWaitingForOpponent);
        while (Innings.myBowlerInfo == null) yield return Wait.NextFrame;
        SetCurrentGameState(GameState.eGamePlayRunning);
        SetCurrentGamePlayState(GamePlayState.eBallLoopInitiate);
    }
}
