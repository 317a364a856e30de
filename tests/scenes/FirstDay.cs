using Quorvale.Engine;
using Quorvale.Tests;

namespace Quorvale.Scenes;

/// <summary>
/// The first minutes of a new player, who does what he is told: from the title over his lessons, his kit and his upgrade to his first match.
/// FROM=lobby leaves the lessons out, FROM=skip skips them as a player does; SAVE=FILE.png keeps that.
/// </summary>
public sealed class FirstDay : OwnGame
{
    private static readonly bool Skips = Environment.GetEnvironmentVariable("FROM") == "skip";
    private static readonly string[] Doorsteps = ["CONTINUE", "START PLAYING", "NEW HERE", "CONFIRM",
        .. Skips ? ["SKIP TUTORIAL", "YES", "SAVE"] : Array.Empty<string>()];

    private int door;
    private bool isOut;

    protected override void Help()
    {
        if (door < Doorsteps.Length)
        {
            if (!Game.Current.Reaches(Doorsteps[door])) return;
            if (Doorsteps[door] == "SKIP TUTORIAL" && Environment.GetEnvironmentVariable("SAVE") is { Length: > 0 } file) Game.Service<Film>().Begin(file);
            Doorstep.Agree();
            ((Pressable)Game.Current.See(Doorsteps[door++])).Click();
            return;
        }
        if (Skips) return;
        (Game.Service<Pupil>().IsListening, Game.Service<Pupil>().Slowness) = (true, 2);
        if (isOut || Environment.GetEnvironmentVariable("FROM") != "lobby" || PhysicsSceneManager.Instance == null) return;
        isOut = true;
        if (Environment.GetEnvironmentVariable("SAVE") is { Length: > 0 } sheet) Game.Service<Film>().Begin(sheet);
        _ = TutorialV2Controller.Instance.UpdateFtue(TutorialV2Controller.KitEarned, static () =>
        {
            UserSession.Instance.Lessons.SetFtueProgress(TutorialV2Controller.KitEarned);
            Signals.Get<GamePlayRunningSignals>().Dispatch(GamePlayRunningSignals.ToLobby);
        });
    }
}
