using Quorvale.Engine;
using Quorvale.Tests;

namespace Quorvale.Scenes;

/// <summary>
/// A newcomer's first balls, played by a finger on the real controls: it holds the stick, covers the ball, and lets go in time. PLACE=Indoor_Kolkata
/// plays elsewhere, PLAYED=4 later in his career, RIVAL=gear_ball_neon against somebody with that ball, BOOSTER=eBowlingFogOnMinimap with that
/// booster, OWN=eBattingScoreAddingZone with one for himself; CHARGED=1 gives him his ability, CHOOSE=1 asks who bats next, CHASE="6 1 w w w/4 0 1"
/// comes at once to the end of a chase, QUALITY=High says how finely it is drawn, BAR=1 tells the power by a bar, KIND=ePracticeModeMatch is another
/// kind of match (with FROM=eSpecialShotExecution and PLACE: a shot at the targets).
/// </summary>
public class HandBatting : TestScene
{
    protected virtual PlayerState Side => PlayerState.eBattingTeam;
    protected virtual CharacterId[]? Mine => null;
    protected virtual BattingControlType Way => BattingControlType.ReleaseToHit;
    protected virtual MatchType Kind => Enum.TryParse<MatchType>(Environment.GetEnvironmentVariable("KIND"), out var kind) ? kind : MatchType.eOnlineBotMatch;
    protected virtual double FilmGap => double.TryParse(Environment.GetEnvironmentVariable("GAP"), out var gap) ? gap : 0.25;
    protected virtual GamePlayState FilmFrom =>
        Enum.TryParse<GamePlayState>(Environment.GetEnvironmentVariable("FROM"), out var from) ? from : GamePlayState.eBowlerAboutToThrowBall;

    public override void Build()
    {
        BackendTables.Tell();
        BackendTables.TellOfTaunts();
        BackendTables.TellOfLegends();
        RemoteConfigService.Instance.InitialiseServices();
        RemoteConfigService.Instance.RemoteConfigData.BattingControllerType = Way.ToString();
        if (Environment.GetEnvironmentVariable("BAR") == "1") RemoteConfigService.Instance.RemoteConfigData.EnhancedTutorial = 1;
        var ground = Enum.Parse<StadiumName>(Environment.GetEnvironmentVariable("PLACE") ?? nameof(StadiumName.Outdoor_Jamaica));
        EnvironmentManager.Build(ground.ToString());
        var rival = PlayedMatch.Squad(1);
        if (Environment.GetEnvironmentVariable("RIVAL") is { Length: > 0 } gear) BackendTables.Equip(rival, gear);
        if (Enum.TryParse<ConsumableType>(Environment.GetEnvironmentVariable("BOOSTER"), out var booster) && Side == PlayerState.eBattingTeam)
            rival.bowlingConsumableType = booster;
        else rival.battingConsumableType = booster;
        var mine = PlayedMatch.Squad(0, Mine);
        if (Enum.TryParse<ConsumableType>(Environment.GetEnvironmentVariable("OWN"), out var own))
            (mine.battingConsumableType, mine.bowlingConsumableType) = (own, own);
        var play = ShortMatch.Start(new ShortMatchSetup(mine, rival, Side, Kind: Kind, Stadium: ground));
        (play.Match.Sounds, play.Match.Fixture.GetCurrentMatchCount) = (SoundManager.Instance,
            int.TryParse(Environment.GetEnvironmentVariable("PLAYED"), out var played) ? played : Kind == MatchType.eFirstTraineeMatchOutdoor ? 0 : 1);
        if (Enum.TryParse<Quality>(Environment.GetEnvironmentVariable("QUALITY"), out var quality)) Renderer.Instance.Quality = quality;
        if (Environment.GetEnvironmentVariable("CHASE")?.Split('/') is [var first, var second]) LateChase.Begin(play.Match, first, second);
        Game.Service<Finger>().Match = play.Match;
        if (Environment.GetEnvironmentVariable("CHARGED") == "1")
            play.Match.GamePlayStateChanged += (_, state) =>
            {
                if (state == GamePlayState.eBallLoopInitiate) play.Match.Innings.mRunCountToTriggerBattingAbility = 99;
            };
        if (Environment.GetEnvironmentVariable("CHOOSE") == "1") play.Match.After(1, () =>
        {
            play.Match.pitchConditionsManager.SetPitchCondition("Batting");
            play.Match.mGamePlayUIController.statUIManager.ShowBatsmanSelectionScreen(play.Match.Innings.BattingTeam,
                play.Match.pitchConditionsManager, 0, static () => { });
        });
        if (Environment.GetEnvironmentVariable("SAVE") is { Length: > 0 } file)
            play.Match.GamePlayStateChanged += (_, state) =>
            {
                if (state != FilmFrom) return;
                Game.Service<Film>().Gap = FilmGap;
                Game.Service<Film>().Begin(file);
            };
    }
}

/// <summary>The other way of hitting: one finger holds the scope, another one swipes.</summary>
public sealed class HandSwiping : HandBatting
{
    protected override BattingControlType Way => BattingControlType.SwipeToHit;
}

/// <summary>A left-handed master of placement.</summary>
public sealed class HandLefty : HandStroke
{
    protected override CharacterId[] Mine { get; } = [CharacterId.Dorez, CharacterId.Revav, CharacterId.Frio, CharacterId.Zezo, CharacterId.Slingshot,
        CharacterId.Trishot, CharacterId.Barricade];
}

/// <summary>The very first match, from the moment in which the bowler waits.</summary>
public sealed class HandFriendly : HandBatting
{
    protected override MatchType Kind => MatchType.eFirstTraineeMatchOutdoor;
    protected override double FilmGap => 0.4;
    protected override GamePlayState FilmFrom => GamePlayState.eBowlingControlSelection;
}

/// <summary>The moment in which bat and ball meet, picture by picture.</summary>
public class HandStroke : HandBatting
{
    protected override double FilmGap => Environment.GetEnvironmentVariable("GAP") == null ? 0.016 : base.FilmGap;
    protected override GamePlayState FilmFrom => GamePlayState.eExecuteShot;
}

/// <summary>The same with the ball in hand.</summary>
public sealed class HandBowling : HandBatting
{
    protected override PlayerState Side => PlayerState.eBowlingTeam;
    protected override GamePlayState FilmFrom => GamePlayState.eBowlingControlSelection;
}
