using Quorvale.Engine;
using Quorvale.Tests;

namespace Quorvale.Scenes;

/// <summary>A newcomer's lessons with his coach, for a hand on the mouse: first the bat, then the ball.</summary>
public class FirstLesson : TestScene
{
    protected virtual PlayerState Side => PlayerState.eBattingTeam;

    public override void Build()
    {
        BackendTables.Tell();
        RemoteConfigService.Instance.InitialiseServices();
        PlaceView.Build(nameof(StadiumName.Outdoor_Mumbai));
        UserSession.Instance.Username = "Mighty Drivers";
        UserSession.Instance.SetFtueProgress(5);
        var (lessons, told) = (TutorialV2Controller.Instance, TutorialV2Controller.tutorialData);
        lessons.LoadTutorialPanel(null);
        lessons.TutorialActive = true;
        lessons.UpdateTutorial_Version("");
        var match = ShortMatch.Start(new ShortMatchSetup(TeamDataHolder.Of(told.TutorialBattingTeam, false), TeamDataHolder.Of(told.TutorialBowlingTeam, true),
            Side, Stadium: StadiumName.Outdoor_Mumbai, Kind: MatchType.eTutorialMatch)).Match;
        match.Sounds = SoundManager.Instance;
    }
}

/// <summary>The same, beginning with the ball.</summary>
public sealed class FirstBowlingLesson : FirstLesson
{
    protected override PlayerState Side => PlayerState.eBowlingTeam;
}
