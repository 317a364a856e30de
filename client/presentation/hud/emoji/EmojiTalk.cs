using Quorvale.Engine;

namespace Quorvale;

/// <summary>While a ball is bowled and played the players may send each other emojis.</summary>
public sealed class EmojiTalk(GamePlayUIController hud) : MatchPart(hud.sceneManager)
{
    /// <summary>Nothing until the first ball, and in lessons.</summary>
    public InGameEmoji? Emojis { get; private set; }

    public void UpdateAfterGamePlayStateChange(GamePlayState entered)
    {
        // Nobody is there to be spoken to.
        if (hud.IsOnlyWatched) return;
        switch (entered)
        {
            case GamePlayState.eBowlingControlSelection:
                if (Emojis.OrNull() == null)
                {
                    // A match without an introduction begins its own conversation.
                    Emojis = InGameEmoji.Current ?? InGameEmoji.InitInGameEmoji(Fixture.mCurrentMatchType, !Fixture.IsAgainstThisDevice);
                    Emojis?.CountForMatch();
                    Place(hasBoard: true);
                }
                Emojis?.ActivateInGameEmoji(true);
                break;
            // Now he needs his hands.
            case GamePlayState.eBowlerAboutToThrowBall: Emojis?.OnCloseEmojiButton(); break;
            case GamePlayState.eWaitingForAbility or GamePlayState.eTransiction or GamePlayState.eNone: Emojis?.ActivateInGameEmoji(false); break;
        }
    }

    /// <summary>Both sides speak below their names; while these are away, in the corners.</summary>
    public void Place(bool hasBoard)
    {
        if (Emojis.OrNull() is { } emojis && Match.mCurrentGameState == GameState.eGamePlayRunning)
            emojis.Placement = hasBoard ? UIController.EmojiPlacementType.BelowHUD : UIController.EmojiPlacementType.Corner;
    }

    /// <summary>The innings is over: there is time to talk.</summary>
    public void Pause()
    {
        if (Emojis.OrNull() is not { } emojis) return;
        emojis.Placement = UIController.EmojiPlacementType.GameStartAndFirstInningEnd;
        emojis.ActivateInGameEmoji(true);
    }
}
