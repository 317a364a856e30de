/*
 * Lets hours pass so that the login runs out, cuts the line at the same moment, and checks that
 * the game recovers without asking for a restart. Both tests, one in a running match and one in
 * the lobby, count RestartRequested, call LoseLineAndLogin and end with AssertIsBack. The handler
 * has to be attached before the line is cut, or a request would go unnoticed.
 */
using Quorvale.Engine;
using Quorvale.Tests.Network;

namespace Quorvale.Tests;

/// <summary>A login holds for an hour. It is renewed without a word, also where that takes a while.</summary>
public sealed class LostLoginTests : IDisposable
{
    /// <summary>
    /// Used for the cut and again for the wait in AssertIsBack, so the two stay in step.
    /// </summary>
    private const double SecondsWithoutLine = 5;

    private readonly Newcomer player = new();
    private int restarts;

    public void Dispose() => player.Dispose();

    [Fact]
    public void Whoever_comes_back_to_a_match_before_the_line_does_plays_on()
    {
        player.ComeIntoLobby();
        player.Press("PLAY");
        player.Press("play tour");
        player.PlayMatch(Skill.Of("fair"));
        AppService.Instance.RestartRequested += () => restarts++;
        var balls = 0;
        // Balls are counted to prove that play goes on: one before the break, and two more after
        // it.
        PhysicsSceneManager.Instance!.BallScored += () => balls++;
        Assert.True(player.Network.AdvanceUntil(() => balls == 1, 90));
        // The game is paused while the time is skipped, as when he has put it aside, and goes on
        // while the line is still cut.
        player.Game.Pause(true);
        LoseLineAndLogin();
        player.Game.Pause(false);
        Assert.True(player.Network.AdvanceUntil(() => balls == 3, 90));
        AssertIsBack();
    }

    [Fact]
    public void Who_stands_in_the_lobby_for_hours_stays_there_when_the_line_breaks()
    {
        player.ComeIntoLobby();
        AppService.Instance.RestartRequested += () => restarts++;
        LoseLineAndLogin();
        AssertIsBack();
    }

    private void LoseLineAndLogin()
    {
        // Two hours are more than the one for which a login holds, so it has certainly run out.
        player.Network.SkipTime(TimeSpan.FromHours(2));
        player.Network.Cut(player.Game, SecondsWithoutLine);
        player.Game.Enter();
    }

    private void AssertIsBack()
    {
        // The 5 seconds without a line and 15 more to recover, 20 in all. After that no restart
        // may have been asked for, and line and login must both be back.
        player.Network.Advance(SecondsWithoutLine + 15);
        player.Game.Enter();
        Assert.Equal((0, true, true), (restarts, NetworkService.Instance.IsConnected, ApiService.IsLoggedIn()));
    }
}
