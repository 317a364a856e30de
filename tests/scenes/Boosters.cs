using Quorvale.Tests;

namespace Quorvale.Scenes;

/// <summary>A short match for a hand on the mouse in which both sides use boosters: zones that add runs, against fog.</summary>
public class BoostersBatting : TestScene
{
    protected virtual (PlayerState Side, ConsumableType Batting, ConsumableType Bowling) Plan =>
        (PlayerState.eBattingTeam, ConsumableType.eBattingScoreAddingZone, ConsumableType.eBowlingFogOnMinimap);

    public override void Build()
    {
        BackendTables.Tell();
        RemoteConfigService.Instance.InitialiseServices();
        EnvironmentManager.Build(nameof(StadiumName.Outdoor_Jamaica));
        var (mine, theirs) = (PlayedMatch.Squad(0), PlayedMatch.Squad(1));
        foreach (var side in new[] { mine, theirs }) (side.battingConsumableType, side.bowlingConsumableType) = (Plan.Batting, Plan.Bowling);
        ShortMatch.Start(new ShortMatchSetup(mine, theirs, Plan.Side)).Match.Sounds = SoundManager.Instance;
    }
}

/// <summary>The same with a green meter for the bowler, against the power play.</summary>
public sealed class BoostersBowling : BoostersBatting
{
    protected override (PlayerState, ConsumableType, ConsumableType) Plan =>
        (PlayerState.eBowlingTeam, ConsumableType.eBattingPowerPlay, ConsumableType.eBowlingHideNoBallZone);
}
