using Quorvale.Engine;
using Quorvale.Tests;

namespace Quorvale.Scenes;

/// <summary>A newcomer's first match, with all its help, for a hand on the mouse that hits by swiping.</summary>
public sealed class FirstMatch : TestScene
{
    public override void Build()
    {
        BackendTables.Tell();
        RemoteConfigService.Instance.InitialiseServices();
        RemoteConfigService.Instance.RemoteConfigData.BattingControllerType = nameof(BattingControlType.SwipeToHit);
        EnvironmentManager.Build(nameof(StadiumName.Outdoor_Mumbai));
        var play = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBattingTeam,
            Stadium: StadiumName.Outdoor_Mumbai, Kind: MatchType.eLocalBotMatchOutdoor_PlayerBatFirst, BotWinChance: 0));
        play.Match.Fixture.GetCurrentMatchCount = 1;
    }
}

/// <summary>The friendly before it, with somebody who hits well: after four hits he is asked whether he wants real matches.</summary>
public sealed class Friendly : TestScene
{
    public override void Build()
    {
        BackendTables.Tell();
        EnvironmentManager.Build(nameof(StadiumName.Outdoor_Mumbai));
        var play = ShortMatch.Start(new ShortMatchSetup(PlayedMatch.Squad(0), PlayedMatch.Squad(1), PlayerState.eBattingTeam,
            Stadium: StadiumName.Outdoor_Mumbai, Kind: MatchType.eFirstTraineeMatchOutdoor, BotWinChance: 0, PitchType: "Batting"));
        play.Object.Add<ScriptedPlayer>(player => (player.Match, player.Skill, player.Seed) = (play.Match, Skill.Of("good"), 1));
    }
}
