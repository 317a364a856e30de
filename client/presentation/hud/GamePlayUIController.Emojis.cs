using Quorvale.Engine;

namespace Quorvale;

// While a ball is bowled and played the players may send each other emojis.
public partial class GamePlayUIController
{
    /// <summary>Nothing until the first ball, and in lessons.</summary>
    public InGameEmoji? Emojis { get; private set; }

    private void UpdateEmojisAfterGamePlayStateChange(GamePlayState entered)
    {
        // Nobody is there to be spoken to.
        if (IsOnlyWatched) return;
        switch (entered)
        {
            case GamePlayState.eBowlingControlSelection:
                if (Emojis.OrNull() == null)
                {
                    // A match without an introduction begins its own conversation.
                    Emojis = InGameEmoji.Current ?? InGameEmoji.InitInGameEmoji(sceneManager.Fixture.mCurrentMatchType, !sceneManager.Fixture.IsAgainstThisDevice);
                    Emojis?.CountForMatch();
                    PlaceEmojis(hasBoard: true);
                }
                Emojis?.ActivateInGameEmoji(true);
                break;
            // Now he needs his hands.
            case GamePlayState.eBowlerAboutToThrowBall: Emojis?.OnCloseEmojiButton(); break;
            case GamePlayState.eWaitingForAbility or GamePlayState.eTransiction or GamePlayState.eNone: Emojis?.ActivateInGameEmoji(false); break;
        }
    }

    /// <summary>Both sides speak below their names; while these are away, in the corners.</summary>
    private void PlaceEmojis(bool hasBoard)
    {
        if (Emojis.OrNull() is { } emojis && sceneManager.mCurrentGameState == GameState.eGamePlayRunning)
            emojis.Placement = hasBoard ? UIController.EmojiPlacementType.BelowHUD : UIController.EmojiPlacementType.Corner;
    }
}
