/*
 * Starts a match for a player with one match behind him and checks that the indoor rules are
 * shown, give way to the players' names and are followed by a scene that is really indoors.
 */
using Quorvale.Engine;

namespace Quorvale.Tests;

public sealed class IndoorRulesTests : IDisposable
{
    private readonly Newcomer player = new();

    public void Dispose() => player.Dispose();

    [Fact]
    public void The_first_match_under_a_roof_begins_with_its_rules()
    {
        player.ComeIntoLobby();
        player.Game.Enter();
        // Both values must be set before PLAY is pressed, as they shape what comes next.
        UserSession.Instance.MatchPlayed = 1;
        Preferences.Set("CheckForRepeatFirstMatch", 0);
        player.Press("PLAY");
        player.Press("GOT IT");
        player.Press("play tour");
        player.See("INDOOR RULES");
        player.See("NO ROPE IN HERE: YOU SCORE OFF THE WALLS");
        player.See("RUNS BETWEEN THE WICKETS COUNT, TOO");
        player.See(UserSession.Instance.Username.ToUpperInvariant());
        Assert.False(player.Sees("INDOOR RULES"));
        Assert.True(player.Network.AdvanceUntil(() => PhysicsSceneManager.Instance != null, 60));
        Assert.False(PhysicsSceneManager.Instance!.IsOutdoor);
        Assert.Empty(player.Complaints);
    }
}
