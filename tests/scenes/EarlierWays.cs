using Quorvale.Engine;
using Quorvale.Tests;

namespace Quorvale.Scenes;

/// <summary>
/// The earlier ways to bat and to bowl, played with the space bar: SIDE=bowl, WAY=1 and up choose one, SAVE=sheet.png films it, FROM=eBowlerRunnerUp
/// from then on, HAND=1 leaves it to you, also as SCENE of an evening; STROKE=swipe and LEFT=1 swipe and bat left-handed, STICKS=1 shows the sticks,
/// PLACE=Indoor_Kolkata plays elsewhere, KIND=eEventModeMatch_TopScorer another match, with BOOSTER=eBowlingFogOnMinimap against that, BOWLER=34
/// another bowler, LEVEL=7 stronger legends. WAY=0 PLAYED=1 shows what a newcomer is told of his keys.
/// </summary>
public sealed class EarlierWays : TestScene
{
    public override void Build()
    {
        BackendTables.Tell();
        BackendTables.TellOfLegends();
        RemoteConfigService.Instance.InitialiseServices();
        var ground = Enum.Parse<StadiumName>(Environment.GetEnvironmentVariable("PLACE") ?? nameof(StadiumName.Outdoor_Jamaica));
        EnvironmentManager.Build(ground.ToString());
        Sticks.AreInHand = Environment.GetEnvironmentVariable("STICKS") == "1";
        var bowls = Environment.GetEnvironmentVariable("SIDE") == "bowl";
        var way = int.TryParse(Environment.GetEnvironmentVariable("WAY"), out var chosen) ? chosen : 1;
        if (bowls) OlderWays.BowlingChoice = way;
        else OlderWays.BattingChoice = way;
        if (Environment.GetEnvironmentVariable("STROKE") == "swipe") SettingData.Instance.controlSceme = 0;
        CharacterId[]? legends = Environment.GetEnvironmentVariable("LEFT") == "1" ? [CharacterId.Dorez, CharacterId.Revav, CharacterId.Frio,
            CharacterId.Zezo, CharacterId.Slingshot, CharacterId.Trishot, CharacterId.Barricade] : null;
        if (Enum.TryParse<CharacterId>(Environment.GetEnvironmentVariable("BOWLER"), out var bowler))
            legends = [CharacterId.Dorez, CharacterId.Revav, CharacterId.Frio, CharacterId.Zezo, bowler, CharacterId.Trishot, CharacterId.Barricade];
        var (own, rival) = (PlayedMatch.Squad(0, legends), PlayedMatch.Squad(1));
        if (int.TryParse(Environment.GetEnvironmentVariable("LEVEL"), out var level))
            foreach (var each in own.characterSharedDataList) each.mCurrentCharUpgradeLevel = each.mCurrentcharUpgradeLevelAfterCap = level;
        if (Enum.TryParse<ConsumableType>(Environment.GetEnvironmentVariable("BOOSTER"), out var booster)) rival.bowlingConsumableType = booster;
        var match = ShortMatch.Start(new ShortMatchSetup(own, rival, bowls ? PlayerState.eBowlingTeam : PlayerState.eBattingTeam,
            Kind: Enum.TryParse<MatchType>(Environment.GetEnvironmentVariable("KIND"), out var kind) ? kind
            : Environment.GetEnvironmentVariable("PLAYED") == "1" ? MatchType.eLocalBotMatchOutdoor_PlayerBatFirst
            : MatchType.ePracticeModeMatch, Stadium: ground)).Match;
        (match.Sounds, match.Fixture.GetCurrentMatchCount) =
            (SoundManager.Instance, int.TryParse(Environment.GetEnvironmentVariable("PLAYED"), out var played) ? played : 9);
        if (Environment.GetEnvironmentVariable("HAND") == "1") Evening.Listen();
        else Game.Service<KeyPlayer>().Match = match;
        if (Environment.GetEnvironmentVariable("SAVE") is not { Length: > 0 } file) return;
        var from = Enum.TryParse<GamePlayState>(Environment.GetEnvironmentVariable("FROM"), out var told) ? told : GamePlayState.eBowlingControlSelection;
        match.GamePlayStateChanged += (_, state) =>
        {
            if (state != from) return;
            Game.Service<Film>().Gap = 0.4;
            Game.Service<Film>().Begin(file);
        };
    }
}
