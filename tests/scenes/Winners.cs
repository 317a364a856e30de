using Quorvale.Engine;
using Quorvale.Tests;

namespace Quorvale.Scenes;

/// <summary>How a side celebrates that it has won: WHAT=Champagne, Run, Selfie or Vehicle. With SAVE=FILE.png it is kept as a strip of pictures.</summary>
public sealed class Winners : TestScene
{
    public override void Build()
    {
        BackendTables.Tell();
        UserSession.Instance.Username = "Mighty Drivers";
        PlaceView.Build(nameof(StadiumName.Outdoor_Jamaica));
        var play = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBattingTeam, Seed: 3, Stadium: StadiumName.Outdoor_Jamaica));
        play.Object.Add<ScriptedPlayer>(player => (player.Match, player.Skill, player.Seed) = (play.Match, Skill.Of("good"), 3));
        var isOver = false;
        play.Finished += _ => isOver = true;
        while (!isOver) Game.Current.Advance();
        if (Environment.GetEnvironmentVariable("SAVE") is { Length: > 0 } file) Game.Service<Film>().Begin(file);
        VictoryParty.Begin(play.Match, Enum.Parse<VictoryParty.Kind>(Environment.GetEnvironmentVariable("WHAT") ?? "Run"), () => Game.Service<Film>().End());
    }
}
