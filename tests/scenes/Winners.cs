using Quorvale.Engine;
using Quorvale.Tests;

namespace Quorvale.Scenes;

/// <summary>
/// How a side celebrates that it has won: WHAT=Champagne, Run, Selfie or Vehicle, PLACE=Indoor_Kolkata on another ground; All and Tie begin with the
/// words that tell who it is. With SAVE=FILE.png it is kept as a strip of pictures.
/// </summary>
public sealed class Winners : TestScene
{
    public override void Build()
    {
        BackendTables.Tell();
        UserSession.Instance.Username = "Mighty Drivers";
        var ground = Enum.Parse<StadiumName>(Environment.GetEnvironmentVariable("PLACE") ?? nameof(StadiumName.Outdoor_Jamaica));
        Ground(ground);
        var play = PlayedMatch.Begin(3, ground);
        var what = Environment.GetEnvironmentVariable("WHAT") ?? "Run";
        var isOver = false;
        play.Finished += _ => isOver = true;
        while (what == "Tie" ? Time.Now < 60 : !isOver) Game.Current.Advance();
        if (Environment.GetEnvironmentVariable("SAVE") is { Length: > 0 } file) Game.Service<Film>().Begin(file);
        if (what is "All" or "Tie")
        {
            if (what == "Tie") play.Match.scoreboard.Judge.Declare(BattingSide.First, WonBy.Sixes);
            play.ShowTeamWinMatchEndCutscene(() => Game.Service<Film>().End());
            return;
        }
        VictoryCutscene.ShowCutscene(play.Match, Enum.Parse<VictoryCutscene.Kind>(what), () => Game.Service<Film>().End());
    }
}
