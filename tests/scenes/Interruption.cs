/*
 * Lets the short match of the base scene run for three seconds and then halts it in one of two
 * ways. With STATUS=waiting an exchange ends the ball but its messages go nowhere, and the loading
 * display follows that exchange. Any other value goes through InterruptHandling, which is given
 * the status directly.
 */
using Quorvale.Engine;
using static Quorvale.InterruptHandling;

namespace Quorvale.Scenes;

/// <summary>
/// A match that stands still after three seconds. STATUS=eOpponentDisconnected and its like say why; with STATUS=waiting only the other device
/// is slow. SAVE=FILE.png keeps a picture.
/// </summary>
public sealed class Interruption : ShortMatchScene
{
    public override void Build()
    {
        base.Build();
        var asked = Environment.GetEnvironmentVariable("STATUS") ?? "";
        var match = Game.First<PhysicsSceneManager>()!;
        if (asked == "waiting")
        {
            // Send drops whatever it is given, so no other device ever hears that the ball has
            // ended.
            var exchange = match.Object.Add<MatchExchange>(made => (made.Match, made.Send) = (match, static _ => { }));
            match.After(3, () => exchange.EndBall(true, static _ => { }));
            match.After(0.1f, () => new SyncLoadingController(match.mGamePlayUIController.Sheet).Follow(exchange));
            KeepPicture(match);
            return;
        }
        new SceneObject(nameof(UIController)).Add<UIController>();
        var interruptions = new SceneObject("interruptions").Add<InterruptHandling>();
        // A missing or unknown STATUS falls back to eMeDisconnected.
        var status = Enum.TryParse<InterruptHandlingStatus>(asked, out var named) ? named : InterruptHandlingStatus.eMeDisconnected;
        interruptions.After(3, () => interruptions.SetInterruptHandlingStatus(status, 24));
        KeepPicture(interruptions);
    }

    private static void KeepPicture(Component watch)
    {
        if (Environment.GetEnvironmentVariable("SAVE") is not { Length: > 0 } file) return;
        // The picture is taken two seconds after the halt, and the game quits half a second later,
        // once it has been kept.
        watch.After(5, () => Game.Service<Film>().Keep(file)).InRealTime();
        watch.After(5.5f, static () => Game.Current.Host.QuitRequested = true).InRealTime();
    }
}
