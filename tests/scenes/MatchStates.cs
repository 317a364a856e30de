using Quorvale.Engine;
using Quorvale.Tests;

namespace Quorvale.Scenes;

/// <summary>
/// The interface of the match in every state of a ball: PICTURES=FOLDER ./play --scene MatchStates 1024x768 keeps a picture of each, played by a
/// finger on the real controls. BALLS=3 plays that many, PLAYED=1 says how many matches the player has behind him.
/// WAY=1 and up choose an earlier way to bat or to bowl, which is played with the space bar.
/// </summary>
public class MatchStates : HandBatting
{
    private const float Settled = 0.45f;

    public override void Build()
    {
        var way = int.TryParse(Environment.GetEnvironmentVariable("WAY"), out var chosen) ? chosen : 0;
        if (Side == PlayerState.eBattingTeam) OlderWays.BattingChoice = way;
        else OlderWays.BowlingChoice = way;
        base.Build();
        var match = PhysicsSceneManager.Instance!;
        if (way > 0) (Game.Service<Finger>().Match, Game.Service<KeyPlayer>().Match) = (null, match);
        match.Fixture.GetCurrentMatchCount = int.TryParse(Environment.GetEnvironmentVariable("PLAYED"), out var played) ? played : 12;
        var (folder, balls, number) =
            (Environment.GetEnvironmentVariable("PICTURES") ?? "", int.TryParse(Environment.GetEnvironmentVariable("BALLS"), out var many) ? many : 2, 0);
        match.GamePlayStateChanged += (_, state) =>
        {
            if (state == GamePlayState.eBallLoopInitiate && balls-- == 0) Game.Current.Host.QuitRequested = true;
            if (folder.Length == 0 || state is GamePlayState.eNone or GamePlayState.eCalculateShotData) return;
            Directory.CreateDirectory(folder);
            // The controls come when the picture has settled, the run is read while it is made.
            foreach (var after in state is GamePlayState.eBowlingControlSelection or GamePlayState.eBallInField or GamePlayState.eDroneUmpireState
                ? new[] { Settled, 1.4f } : [Settled])
                match.After(after, () => Game.Service<Film>().Keep(Path.Combine(folder, $"{++number:00}-{state}.png"))).InRealTime();
        };
    }
}

/// <summary>The same with the ball in hand.</summary>
public sealed class BowlingStates : MatchStates
{
    protected override PlayerState Side => PlayerState.eBowlingTeam;
}
