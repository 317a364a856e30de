using Quorvale.Engine;

namespace Quorvale;

// Whoever closes the window in the middle of a match hears first what it costs him. If he closes it once more, he knows.
public sealed partial class MatchFlow
{
    private bool isAskedToStay;

    /// <summary>What closing the window would cost; nothing where it costs nothing.</summary>
    private string? Price => interruptions.OrNull() != null ? OpenMatch.Kept is { Stage: OpenMatch.Stages.Arranged } ? null : "You'll lose this match."
        : Kind == MatchType.eEventModeMatch_TopScorer && play.OrNull() is not { Match.IsFinished: true }
            && GameFlowManager.Instance.GetCurrentGameFlowState is >= GameFlowState.eStadiumLoadingState and <= GameFlowState.eStartFirstInningState
            ? "Your runs count, but you lose the balls you have left." : null;

    private bool MayClose()
    {
        if (isAskedToStay) OpenMatch.GiveUp();
        if (Price is not { } price || isAskedToStay) return true;
        HoldFor(true);
        new Question(Object).Open("CLOSE THE GAME?", price, Go, () => HoldFor(false), loses: true);
        return false;

        static void Go()
        {
            OpenMatch.GiveUp();
            Game.Current.Host.QuitRequested = true;
        }
    }

    private void HoldFor(bool question)
    {
        isAskedToStay = question;
        play.OrNull()?.Match.Hold(question);
    }
}
