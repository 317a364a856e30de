/*
 * Follows a player from the choice of a tour to the field, through failing or incomplete answers,
 * an empty purse and practice. Those tests share one pattern: come into the lobby, bend the
 * server's answers by Network.Instead or its data by Backend.Do, then press and read the screen.
 * The last two methods need no screen and ask MatchKinds directly which match or hall comes next,
 * in a game of their own from HeadlessHost.Start.
 */
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>What may go wrong between the choice of a tour and the match.</summary>
public sealed class SearchTests : IDisposable
{
    /// <summary>
    /// The test runner makes a new object for each case, so every case has a fresh player, and
    /// Dispose ends his game.
    /// </summary>
    private readonly Newcomer player = new();

    public void Dispose() => player.Dispose();

    [Fact]
    public void A_search_without_answer_ends_in_the_tours_and_the_next_one_succeeds()
    {
        player.ComeIntoLobby();
        player.Press("PLAY");
        // Both addresses are needed, for "get_random_bot" does not contain "get_bot"; if one still
        // answered, the search might succeed after all.
        player.Network.Instead = static call => call.Address.Contains("get_random_bot") || call.Address.Contains("get_bot")
            ? new HttpAnswer(503, "{\"message\":\"THE DISK IS FULL\",\"code\":503}") : null;
        player.Press("play tour");
        player.See("Match making cancelled", 10);
        player.See("THE DISK IS FULL");
        // Has to come before the second press, which shows that the failed search left nothing in
        // the way.
        player.Network.Instead = null;
        player.Press("play tour");
        player.See("MATCH FOUND");
        Assert.True(player.Network.AdvanceUntil(static () => PhysicsSceneManager.Instance != null, 60), "The second search leads nowhere.");
    }

    [Fact]
    public void An_opponent_without_a_team_takes_the_field_with_the_players_own()
    {
        player.ComeIntoLobby();
        player.Press("PLAY");
        // Only the empty teamBotData is unusual in this answer; name, trophies and target are
        // there, so the missing team alone is tested.
        player.Network.Instead = static call => !call.Address.Contains("get_random_bot") ? null
            : new HttpAnswer(200, """{"difficulty":3,"target":20,"botData":{"userId":"bot_1","username":"Late Guests","trophy":5,"teamBotData":{}}}""");
        player.Press("play tour");
        player.See("MATCH FOUND");
        var (mine, theirs) = (MatchManager.Instance.MyTeam, MatchManager.Instance.Opponent!.Team);
        // The ids are compared in their order, so the same players must stand in the same places.
        Assert.Equal(mine.characterSharedDataList.Select(static each => each.mCharacterId),
            theirs.characterSharedDataList.Select(static each => each.mCharacterId));
        Assert.True(player.Sees("LATE GUESTS"));
        Assert.True(player.Network.AdvanceUntil(static () => PhysicsSceneManager.Instance != null, 60), "The match does not begin.");
    }

    [Fact]
    public void Without_coins_nobody_plays_but_he_hears_where_there_are_some()
    {
        player.ComeIntoLobby();
        // This changes the account at the server only. The session learns of the 10 coins by
        // Refresh, which must be complete before he presses PLAY.
        player.Network.Backend.Do(UserSession.Instance.UserId, static call => call.Player.Currencies.Coins = 10);
        var read = UserSession.Instance.Refresh();
        Assert.True(player.Network.AdvanceUntil(() => read.IsCompleted));
        player.Press("PLAY");
        player.Press("play tour");
        player.See("INSUFFICIENT COIN BALANCE");
        Assert.False(player.Game.Sees("FINDING MATCH"));
        player.See("THERE ARE COINS IN YOUR INBOX");
    }

    [Fact]
    public void Practice_costs_nothing_and_a_second_tap_changes_nothing()
    {
        player.ComeIntoLobby();
        var before = (UserSession.Instance.Coins, UserSession.Instance.Trophy);
        player.Press("PLAY");
        player.Press("PRACTICE");
        player.See("PRACTISE");
        player.Network.Advance(1);
        player.Game.Press("PRACTISE");
        // The second tap follows without any Advance between, and only if the button is still
        // there; a game that has already moved on passes, too.
        if (player.Game.Sees("PRACTISE")) player.Game.Press(player.Game.See("PRACTISE"));
        player.Press("leave");
        player.Press("YES");
        // Without a ball there is no result to read.
        player.See("MISSIONS");
        Assert.Equal(before, (UserSession.Instance.Coins, UserSession.Instance.Trophy));
    }

    /// <summary>
    /// While the first match is not won, everything comes a step later: after 1 match he is still
    /// outdoors and after 2 indoors. Once it is won, 1 leads indoors and 2 already to
    /// eOnlineBotMatch.
    /// </summary>
    [Theory]
    [InlineData(0, true, MatchType.eLocalBotMatchOutdoor_PlayerBatFirst)]
    [InlineData(1, true, MatchType.eLocalBotMatchOutdoor_BotBatFirst)]
    [InlineData(1, false, MatchType.eLocalBotMatchIndoor)]
    [InlineData(2, true, MatchType.eLocalBotMatchIndoor)]
    [InlineData(2, false, MatchType.eOnlineBotMatch)]
    [InlineData(12, false, MatchType.eOnlineBotMatch)]
    public void The_first_matches_grow_harder_once_the_first_is_won(int played, bool stillLosing, MatchType expected)
    {
        using var game = HeadlessHost.Start();
        // Only the won cases write the 0; for the others the key stays as the fresh game has it,
        // which counts as still losing.
        if (!stillLosing) Preferences.Set("CheckForRepeatFirstMatch", 0);
        Assert.Equal(expected, MatchKinds.NextKind(played));
    }

    /// <summary>What he has won elsewhere opens the halls on his new computer, too.</summary>
    [Theory]
    [InlineData(0, IndoorMode.Locked)]
    [InlineData(1, IndoorMode.OpensNow)]
    public void A_victory_counts_at_every_computer(int won, IndoorMode expected)
    {
        using var game = HeadlessHost.Start();
        // Both cases have played one match, so GamesWon alone decides between Locked and OpensNow.
        UserSession.Instance.UpdateCurrentUser(new Api.User { CloudData = new() { GamesWon = won, TotalMatchesPlayed = 1 } });
        Assert.Equal(expected, MatchKinds.CheckAndReturnCurrentStatusOfIndoorMode());
    }
}
