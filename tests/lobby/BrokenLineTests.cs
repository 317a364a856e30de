/*
 * Cuts the simulated network, skips time or makes single calls fail, and then checks whether the
 * player stays, recovers or is sent back to the start. Restarts are counted by a handler that a
 * test adds to RestartRequested after coming into the lobby. Cut takes a number of seconds, and
 * tests choose it longer than their wait when the game has to act before the line returns.
 * LoseLineAndLogin and AssertIsBack belong together: the first breaks line and login, the second
 * gives time to recover and demands that no restart was asked for.
 */
using Quorvale.Engine;
using Quorvale.Tests.Network;

namespace Quorvale.Tests;

/// <summary>A line that is gone for a moment, and a login that runs out meanwhile, cost nobody a match.</summary>
public sealed class BrokenLineTests : IDisposable
{
    /// <summary>
    /// The length of the cut, and also how long the result of a match is refused in the test of a
    /// victory.
    /// </summary>
    private const double SecondsWithoutLine = 5;

    private readonly Newcomer player = new();
    /// <summary>
    /// Starts at zero for each test, since xunit creates a new instance.
    /// </summary>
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
        PhysicsSceneManager.Instance!.BallScored += () => balls++;
        // One ball has to be scored first, so that the break falls into a running match.
        Assert.True(player.Network.AdvanceUntil(() => balls == 1, 90));
        player.Game.Pause(true);
        // Line and login are lost while the game is paused, and the line is still gone when it
        // resumes. Two more balls prove that play goes on.
        LoseLineAndLogin();
        player.Game.Pause(false);
        Assert.True(player.Network.AdvanceUntil(() => balls == 3, 90));
        AssertIsBack();
    }

    /// <summary>Nobody has lost a match because his friend went to bed.</summary>
    [Fact]
    public void Whoever_plays_in_a_friends_game_that_ends_is_led_home()
    {
        player.ComeIntoLobby();
        player.Press("PLAY");
        player.Press("play tour");
        player.PlayMatch(Skill.Of("fair"));
        AppConfig.Servers.Visited = new Neighbour(new Api.House("a house", "PIP", 1, 2, 3, []), "127.0.0.1");
        new SceneObject("visit").Add<Visit>();
        AppService.Instance.RestartRequested += () => restarts++;
        player.Network.Advance(25);
        // The cut outlasts the wait of 60 seconds, so the visit has to end by itself and not
        // because the line has returned.
        player.Network.Cut(player.Game, 100);
        // A lost match ends the wait too, and the comparison below then fails at once on the count
        // of restarts.
        Assert.True(player.Network.AdvanceUntil(() => restarts > 0 || player.Sees("YOU LOSE!"), 60));
        Assert.Equal((1, "PIP'S GAME HAS ENDED. YOU'RE BACK HOME."), (restarts, Preferences.GetText("RestartReason")));
    }

    /// <summary>A game that begins anew has other doors.</summary>
    [Fact]
    public void Whoever_has_lost_his_host_follows_him_when_he_calls_again()
    {
        player.ComeIntoLobby();
        var house = new Api.House("a house", "PIP", 1, 2, 3, []);
        AppConfig.Servers.Visited = new Neighbour(house, "127.0.0.1");
        new SceneObject("visit").Add<Visit>();
        player.Network.Advance(0.5);
        // The same house calls with new ports before the line is cut. Realtime has to become
        // UdpPort, and Http the end of the Api address, while the line is still gone.
        player.Network.Call(house with { Http = 4, Realtime = 5, Presence = 6 });
        player.Network.Cut(player.Game, 100);
        Assert.True(player.Network.AdvanceUntil(static () => AppConfig.Servers.UdpPort == 5, 10));
        Assert.EndsWith(":4", AppConfig.Servers.Api);
    }

    [Fact]
    public void Who_stands_in_the_lobby_for_hours_stays_there_when_the_line_breaks()
    {
        player.ComeIntoLobby();
        AppService.Instance.RestartRequested += () => restarts++;
        LoseLineAndLogin();
        AssertIsBack();
    }

    /// <param name="looksIn">He comes back for a moment only, and has the backend's time once he is here for good.</param>
    [Theory]
    [InlineData(40, false, 0)]
    [InlineData(50, false, 1)]
    [InlineData(50, true, 1)]
    public void Who_was_away_from_the_lobby_for_long_begins_anew(int seconds, bool looksIn, int expected)
    {
        player.ComeIntoLobby();
        AppService.Instance.RestartRequested += () => restarts++;
        // The backend needs half a second to answer. A look in of 0.1 seconds is therefore over
        // before he has its time, and the short second absence must not wipe out the long first
        // one.
        player.Network.Delay = 0.5;
        player.Game.Pause(true);
        player.Network.SkipTime(TimeSpan.FromSeconds(seconds));
        player.Game.Pause(false);
        if (looksIn)
        {
            player.Network.Advance(0.1);
            player.Game.Pause(true);
            player.Network.SkipTime(TimeSpan.FromSeconds(2));
            player.Game.Pause(false);
        }
        player.Network.Advance(3);
        // Asks whether a restart was requested, not how often. Between 40 and 50 seconds away lies
        // the limit.
        Assert.Equal(expected, Math.Min(restarts, 1));
    }

    [Fact]
    public void A_victory_counts_without_a_question_when_the_line_was_gone_for_a_moment()
    {
        player.ComeIntoLobby();
        var end = double.MaxValue;
        player.Network.Instead = call =>
        {
            if (!call.Address.EndsWith(Api.Routes.GetBotRewards.Path, StringComparison.Ordinal)) return null;
            // The first call for the rewards sets the end, and Min keeps it there. A call at
            // second 100 sets 105; one at 103 would give 108, so 105 stays and calls from then on
            // go through.
            end = Math.Min(end, player.Network.Now + SecondsWithoutLine);
            return player.Network.Now < end ? throw new HttpRequestException("There is no line.") : null;
        };
        var told = UnseenMatch.Win();
        Assert.True(player.Network.AdvanceUntil(() => told.IsCompleted, 12));
        // The trophies arrive without anybody having been asked to press RETRY.
        Assert.True(UserSession.Instance.Trophy > 0);
        Assert.False(player.Sees("RETRY"));
    }

    [Fact]
    public void A_result_goes_out_by_itself_once_the_line_is_back()
    {
        player.ComeIntoLobby();
        player.Network.Instead = call =>
        {
            if (!call.Address.EndsWith(Api.Routes.GetBotRewards.Path, StringComparison.Ordinal)) return null;
            // The hook removes itself at the first call for the rewards, so later ones meet the
            // ordinary network, which is cut for 30 seconds.
            player.Network.Instead = null;
            player.Network.Cut(player.Game, 30);
            throw new HttpRequestException("There is no line.");
        };
        _ = UnseenMatch.Win();
        // RETRY has to show within 25 seconds, while the line is still gone. Nobody presses it:
        // the trophies must come by themselves, and the question must go.
        player.See("RETRY", 25);
        Assert.True(player.Network.AdvanceUntil(() => UserSession.Instance.Trophy > 0, 30));
        Assert.False(player.Sees("RETRY"));
    }

    [Fact]
    public void A_search_that_cannot_begin_names_the_line()
    {
        player.ComeIntoLobby();
        player.Press("PLAY");
        player.See("play tour");
        player.Network.Advance(1);
        player.Network.Cut(player.Game, 30);
        player.Game.Press("play tour");
        // Twelve seconds are less than the cut of 30, so the reason must be named while there is
        // no line.
        player.See("Match making cancelled. CHECK YOUR INTERNET CONNECTION", 12);
    }

    [Fact]
    public void Whoever_has_no_line_reads_that_at_his_first_press()
    {
        player.ComeIntoLobby();
        Doors.Open(UIController.UIWindowName.UIInbox);
        player.See("claim letter");
        player.Network.Advance(2);
        player.Network.Cut(player.Game, 30);
        player.Game.Press("claim letter");
        player.See("CHECK INTERNET CONNECTION", 2);
    }

    private void LoseLineAndLogin()
    {
        // Two hours make the login run out. They are skipped before the cut, so that its seconds
        // count from the new time.
        player.Network.SkipTime(TimeSpan.FromHours(2));
        player.Network.Cut(player.Game, SecondsWithoutLine);
        player.Game.Enter();
    }

    private void AssertIsBack()
    {
        // Waits out the cut and leaves 15 seconds more for connecting and logging in again.
        player.Network.Advance(SecondsWithoutLine + 15);
        player.Game.Enter();
        Assert.Equal((0, true, true), (restarts, NetworkService.Instance.IsConnected, ApiService.IsLoggedIn()));
    }
}
