using Quorvale.Engine;
using Quorvale.Tests;

namespace Quorvale.Scenes;

/// <summary>
/// A newcomer's lessons with his coach, for a hand on the mouse: first the bat, then the ball. COURSE=0, 2 or swipe chooses another course,
/// PUPIL=0 lets a pupil play who fails so often, HAND=1 makes it the SCENE of an evening, SAVE=sheet.png films it.
/// </summary>
public class FirstLesson : TestScene
{
    public string Course { get; init; } = Environment.GetEnvironmentVariable("COURSE") ?? "1";
    protected virtual PlayerState Side => PlayerState.eBattingTeam;

    public override void Build()
    {
        BackendTables.Tell();
        RemoteConfigService.Instance.InitialiseServices();
        var config = RemoteConfigService.Instance.RemoteConfigData;
        if (int.TryParse(Course, out var type)) config.TutorialType = type;
        else config.BattingControllerType = nameof(BattingControlType.SwipeToHit);
        EnvironmentManager.Build(nameof(StadiumName.Outdoor_Mumbai));
        UserSession.Instance.Username = "Mighty Drivers";
        UserSession.Instance.Lessons.SetFtueProgress(5);
        var (lessons, told) = (TutorialV2Controller.Instance, TutorialV2Controller.tutorialData);
        lessons.LoadTutorialPanel(null);
        lessons.tutorialActive = true;
        lessons.UpdateTutorial_Version("");
        var match = ShortMatch.Start(new ShortMatchSetup(TeamDataHolder.Of(told.TutorialBattingTeam, false), TeamDataHolder.Of(told.TutorialBowlingTeam, true),
            Side, Stadium: StadiumName.Outdoor_Mumbai, Kind: MatchType.eTutorialMatch)).Match;
        match.Sounds = SoundManager.Instance;
        if (Environment.GetEnvironmentVariable("HAND") == "1") Evening.Listen();
        if (int.TryParse(Environment.GetEnvironmentVariable("PUPIL"), out var clumsiness))
            (Game.Service<Pupil>().IsListening, Game.Service<Pupil>().Clumsiness, Game.Service<Pupil>().Slowness) = (true, clumsiness, 2);
        if (Environment.GetEnvironmentVariable("SAVE") is not { Length: > 0 } file) return;
        var film = Game.Service<Film>();
        film.Gap = double.TryParse(Environment.GetEnvironmentVariable("GAP"), out var gap) ? gap : 1;
        film.Begin(file);
    }
}

/// <summary>The same, beginning with the ball.</summary>
public sealed class FirstBowlingLesson : FirstLesson
{
    protected override PlayerState Side => PlayerState.eBowlingTeam;
}
