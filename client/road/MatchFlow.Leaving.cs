using Quorvale.Engine;

namespace Quorvale;

// Whoever closes the window in the middle of a match hears first what it costs him. If he closes it once more, he knows.
public sealed partial class MatchFlow
{
    private bool isAskedToStay;

    private bool MayClose()
    {
        if (interruptions.OrNull() == null || isAskedToStay) return true;
        HoldFor(true);
        new Question(Object).Open("CLOSE THE GAME?", "This match is lost then.", static () => Game.Current.Host.QuitRequested = true, () => HoldFor(false), loses: true);
        return false;
    }

    private void HoldFor(bool question)
    {
        isAskedToStay = question;
        play.OrNull()?.Match.Hold(question);
    }
}
