using Quorvale.Engine;
using Quorvale.Tests;

namespace Quorvale.Scenes;

/// <summary>
/// An ability in every ball: ABILITY=eWalls SIDE=bat STADIUM=Indoor_Kolkata. With SAVE=film.png a film is kept, which begins with the state
/// FROM=eBallInField of ball BALL=2 and takes a picture every GAP=0.2 seconds. HANDS=yes leaves the controls on the screen, and nobody plays.
/// </summary>
public sealed class AbilityShow : TestScene
{
    public override void Build()
    {
        var stadium = Enum.Parse<StadiumName>(Setting("STADIUM", nameof(StadiumName.Outdoor_Jamaica)));
        BackendTables.Tell();
        BackendTables.TellOfLegends();
        PlaceView.Build(stadium.ToString());
        var trial = new Trial("shown", Enum.Parse<AbilityType>(Setting("ABILITY", nameof(AbilityType.eWalls))));
        var play = trial.Start(int.Parse(Setting("SEED", "1")), stadium, Setting("SIDE", "bat") == "bat" ? PlayerState.eBattingTeam : PlayerState.eBowlingTeam);
        play.Match.Sounds = SoundManager.Instance;
        if (Setting("HANDS", "") == "") play.Object.Add<ScriptedPlayer>(player => (player.Match, player.Skill, player.Seed) = (play.Match, Skill.Of("good"), 1));
        if (Environment.GetEnvironmentVariable("SAVE") is not { Length: > 0 } file) return;
        var (film, from, ball, seen) = (Game.Service<Film>(), Enum.Parse<GamePlayState>(Setting("FROM", nameof(GamePlayState.eBowlerAboutToThrowBall))), int.Parse(Setting("BALL", "1")), 0);
        film.Gap = float.Parse(Setting("GAP", "0.25"), System.Globalization.CultureInfo.InvariantCulture);
        play.Match.GamePlayStateChanged += (_, state) => { if (state == from && ++seen == ball) film.Begin(file); };
    }

    private static string Setting(string name, string otherwise) => Environment.GetEnvironmentVariable(name) is { Length: > 0 } set ? set : otherwise;
}
