using Quorvale.Engine;
using Quorvale.Tests;

namespace Quorvale.Scenes;

/// <summary>A short match for a hand on the mouse: bat first.</summary>
public class PlayBatting : TestScene
{
    protected virtual PlayerState Side => PlayerState.eBattingTeam;

    public override void Build()
    {
        BackendTables.Tell();
        RemoteConfigService.Instance.InitialiseServices();
        PlaceView.Build(nameof(StadiumName.Outdoor_Jamaica));
        ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), Side, LetsPlayerChoose: true)).Match.Sounds = SoundManager.Instance;
    }
}

/// <summary>The same, and bowl first.</summary>
public sealed class PlayBowling : PlayBatting
{
    protected override PlayerState Side => PlayerState.eBowlingTeam;
}
