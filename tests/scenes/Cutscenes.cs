using Quorvale.Engine;
using Quorvale.Tests;

namespace Quorvale.Scenes;

/// <summary>The films of a match, one after another, with those who stand on the field.</summary>
public sealed class Cutscenes : TestScene
{
    private static readonly string[] Names = ["eBoldOut", "eCatchOut", "TM_SA_Arjun", "TM_Taunt_Disco", "TM_Match_Victory_Run"];

    public override void Build()
    {
        PlaceView.Build(nameof(StadiumName.Outdoor_Jamaica));
        var play = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBattingTeam, Stadium: StadiumName.Outdoor_Jamaica));
        play.Object.Add<Speedometer>().Run(PlayAll(play.Match));
    }

    private static IEnumerable<Wait> PlayAll(PhysicsSceneManager match)
    {
        yield return Wait.Seconds(1);
        for (var i = 0; ; i++)
        {
            var over = false;
            match.mTimelineManager.PlayCutScene(Names[i % Names.Length], default, () => over = true);
            yield return Wait.Until(() => over);
        }
    }
}
