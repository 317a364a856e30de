using Quorvale.Engine;
using Quorvale.Tests;

namespace Quorvale.Scenes;

/// <summary>
/// What one sees while the other side makes up its mind: after our first over with the bat who bowls next, and with SIDE=ball who comes in after a wicket;
/// INNINGS=1 waits for the break between the innings.
/// With SAVE=FILE.png it is kept as a strip of pictures.
/// </summary>
public sealed class Between : TestScene
{
    public override void Build()
    {
        BackendTables.Tell();
        BackendTables.TellOfLegends();
        Ground(StadiumName.Outdoor_Jamaica);
        var bowls = Environment.GetEnvironmentVariable("SIDE") == "ball";
        var play = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), bowls ? PlayerState.eBowlingTeam : PlayerState.eBattingTeam,
            Seed: 5, Stadium: StadiumName.Outdoor_Jamaica, LetsPlayerChoose: true));
        play.Object.Add<ScriptedPlayer>(player => (player.Match, player.Skill, player.Seed) = (play.Match, Skill.Of("good"), 5));
        var match = play.Match;
        bool IsChosen() => Environment.GetEnvironmentVariable("INNINGS") != null ? Game.First<FirstInningEndPanel>() != null
            : match.Innings.ballCounter > 0 && match.mGamePlayUIController.statUIManager.IsOpen;
        while (!IsChosen()) Game.Current.Advance();
        if (Environment.GetEnvironmentVariable("SAVE") is not { Length: > 0 } file) return;
        Game.Service<Film>().Begin(file);
        match.After(9, static () => Game.Service<Film>().End());
    }
}
