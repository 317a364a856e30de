using Quorvale.Engine;
using Quorvale.Tests;

namespace Quorvale.Scenes;

/// <summary>
/// A short match for a hand on the mouse: bat first. SCENE=PlayBatting tests/scenes/evening start FOLDER plays it by looking at
/// pictures; with MATCHES=1 he has just begun. PLACE=Outdoor_Sydney takes another ground, NIGHT=1 turns on the lights.
/// </summary>
public class PlayBatting : TestScene
{
    private const string IceBat = "636f9418057c733f5f9ea24c", GoldenBall = "637331e8bec8f55d46193704";

    /// <summary>High enough for all that grows with it.</summary>
    private const int Level = 6;

    protected virtual PlayerState Side => PlayerState.eBattingTeam;
    protected virtual StadiumName Stadium => StadiumName.Outdoor_Jamaica;
    private StadiumName Place => Enum.TryParse<StadiumName>(Environment.GetEnvironmentVariable("PLACE"), out var place) ? place : Stadium;

    public override void Build()
    {
        BackendTables.Tell();
        BackendTables.TellOfGear();
        BackendTables.TellOfEmojis();
        BackendTables.TellOfTaunts();
        BackendTables.TellOfLegends();
        RemoteConfigService.Instance.InitialiseServices();
        Ground(Place);
        var own = PlayedMatch.Squad(0);
        (own.Bat, own.Ball) = (IceBat, GoldenBall);
        own.characterSharedDataList = [.. own.characterSharedDataList.Select(static each => new CharacterSharedData(each.mCharacterId, Level))];
        var match = ShortMatch.Start(new ShortMatchSetup(own, PlayedMatch.Squad(1), Side, Stadium: Place, LetsPlayerChoose: true)).Match;
        (match.Sounds, match.Fixture.GetCurrentMatchCount) =
            (SoundManager.Instance, int.TryParse(Environment.GetEnvironmentVariable("MATCHES"), out var played) ? played : 9);
        if (Environment.GetEnvironmentVariable("KEEP") != null) Evening.Listen(hand: null);
        // SAVE=FILE.png keeps the first seconds as a strip of pictures.
        if (Environment.GetEnvironmentVariable("SAVE") is not { Length: > 0 } file) return;
        Game.Service<Film>().Begin(file);
        match.After(5, static () => Game.Service<Film>().End());
    }
}

/// <summary>The same, and bowl first.</summary>
public class PlayBowling : PlayBatting
{
    protected override PlayerState Side => PlayerState.eBowlingTeam;
}

/// <summary>Between walls.</summary>
public sealed class PlayIndoor : PlayBatting
{
    protected override StadiumName Stadium => StadiumName.Indoor_Kolkata;
}

/// <summary>The same, and bowl first.</summary>
public sealed class PlayIndoorBowling : PlayBowling
{
    protected override StadiumName Stadium => StadiumName.Indoor_Kolkata;
}
