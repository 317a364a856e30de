using Quorvale.Engine;

namespace Quorvale;

/// <summary>Whoever closes the window in the middle of a match hears first what it costs him. If he closes it once more, he knows.</summary>
/// <param name="price">What closing the window would cost; nothing where it costs nothing.</param>
/// <param name="hold">The match waits for his answer, or goes on.</param>
public sealed class ClosingWindow(SceneObject scene, Func<string?> price, Action<bool> hold)
{
    private bool isAsked;

    public bool MayClose()
    {
        if (isAsked) OpenMatch.GiveUp();
        if (price() is not { } told || isAsked) return true;
        HoldFor(true);
        new Question(scene).Open("CLOSE THE GAME?", told, Go, () => HoldFor(false), loses: true);
        return false;

        static void Go()
        {
            OpenMatch.GiveUp();
            Game.Current.Host.QuitRequested = true;
        }
    }

    private void HoldFor(bool question)
    {
        isAsked = question;
        hold(question);
    }
}
