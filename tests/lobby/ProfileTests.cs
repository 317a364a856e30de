/*
 * Goes through the player's profile: name and badge, achievements, match log, best five and star
 * players, and the figures shown there. Most tests walk there from the lobby by pressing words,
 * and put wins, coins or statistics into the backend first where they need them. Restarts show
 * what has been saved, and cuts, delays or refused calls show what the profile does without a
 * prompt answer. The theories call the formatting and the badge steps directly.
 */
using Quorvale.Engine;

namespace Quorvale.Tests;

public sealed class ProfileTests : IDisposable
{
    private readonly Newcomer player = new();

    public void Dispose() => player.Dispose();

    [Fact]
    public void A_squad_takes_a_new_name_and_a_badge_of_its_own()
    {
        player.ComeIntoLobby();
        player.Press("profile");
        player.Press("edit name");
        player.See("save squad name");
        // Single fails unless exactly one text field is active, so the text can't end up in a
        // field of another window.
        var input = Game.All<TextInput>().Single(static each => each.IsActive);
        input.Text = "to";
        player.See("MINIMUM 3 CHARACTERS");
        input.Text = "Bull Shit";
        player.See("THIS NAME IS NOT AVAILABLE, TRY ANOTHER.");
        input.Text = "top cat";
        player.Press("save squad name");
        player.See("SQUAD NAME UPDATED");
        player.See("TOP CAT");
        // Friends read it as it is written.
        player.Press("edit name");
        player.See("save squad name");
        Game.All<TextInput>().Single(static each => each.IsActive).Text = "Top Cat";
        player.Press("save squad name");
        // The screen shows TOP CAT for both spellings, so the session's own name is what tells
        // whether the new capitals were saved.
        Assert.True(player.Network.AdvanceUntil(static () => UserSession.Instance.Username == "Top Cat", 5));

        player.Press("edit badge");
        player.Press("Monsoon Champion");
        player.See("TOUR 1 REWARD");
        // Dearer than a newcomer's purse.
        player.Press("Owl");
        player.Press("buy badge");
        player.See("Insufficient Coins.");
        player.Press("Red Ball");
        // Closing with an unsaved choice brings up the question about the old badge. The answer
        // "no" therefore saves the new one.
        player.Press("close");
        player.See("KEEP YOUR OLD BADGE?");
        player.Press("no");
        player.See("SQUAD BADGE UPDATED");
        player.Restart();
        player.See("TOP CAT");
        // After the restart the badge comes from saved data and no longer from the choice made on
        // the screen.
        Assert.Equal("Badge_2D_RedBall", DataContainer.Instance.globalInventoryHolder.BadgeOf(UserSession.Instance.userBadgeId));
        Assert.Equal([], player.Complaints);
    }

    [Fact]
    public void A_name_is_saved_as_soon_as_the_backend_answers_again()
    {
        player.ComeIntoLobby();
        player.Press("profile");
        player.Press("edit name");
        player.See("save squad name");
        // Taken before the cut of 4 seconds, so once Now has passed it the line is back.
        var back = player.Network.Now + 4;
        player.Network.Cut(player.Game, 4);
        Assert.True(player.Network.AdvanceUntil(static () => !InternetChecker.connected));
        Game.All<TextInput>().Single(static each => each.IsActive).Text = "top cat";
        Assert.True(player.Network.AdvanceUntil(() => player.Network.Now > back));
        // The test has a meaning just while the game still believes itself offline although the
        // backend would answer. If the checker had noticed already, saving would prove nothing.
        Assert.False(InternetChecker.connected, "The line of matches has come back too soon to tell.");
        player.Press("save squad name");
        player.See("SQUAD NAME UPDATED");
    }

    [Fact]
    public void A_badge_that_was_bought_is_looked_at_and_lies_in_the_hand_afterwards()
    {
        player.ComeIntoLobby();
        var me = UserSession.Instance;
        // Gems and trophies are passed back as they are, so that the purse is what changes.
        var rich = NetworkService.ApiService.UpdateCheatAsync([], me.Gems, 50000, 1, me.Trophy, 0);
        Assert.True(player.Network.AdvanceUntil(() => rich.IsCompleted));
        // Nobody waits for this refresh here; the presses that follow let the network run and
        // bring it in.
        _ = me.Refresh();
        player.Press("profile");
        player.Press("edit badge");
        player.Press("Owl");
        player.Press("buy badge");
        player.Press("buy");
        player.See("YOURS!");
        // Nobody presses it away before he has seen it.
        player.Game.Host.KeysPressed.Add(Key.Escape);
        player.Network.Advance(0.05);
        player.Game.Host.KeysPressed.Clear();
        // The first Escape came too early and must have changed nothing. The second one, after the
        // words for going on have appeared, closes the picture, and "select badge" can be pressed.
        Assert.True(player.Sees("YOURS!"));
        player.See(GoOnWord.ByMouse);
        player.Game.Host.KeysPressed.Add(Key.Escape);
        player.Network.Advance(0.05);
        player.Game.Host.KeysPressed.Clear();
        player.Press("select badge");
        player.See("SQUAD BADGE UPDATED");
        Assert.Equal([], player.Complaints);
    }

    [Fact]
    public void A_badge_that_was_won_is_news_until_it_was_looked_at()
    {
        player.ComeIntoLobby();
        var badge = DataContainer.Instance.globalInventoryHolder.teamBadges.First(static each => each.ItemSource == "Tour1");
        // The badge is booked in the running game and the restart comes right after, so the news
        // has to outlive the end of the game.
        AllRewardGiverAndHandler.Book(new Api.GlobalRewardsResp { TeamBadges = { badge.Id } }, RewardPlace.Letter);
        player.Restart();
        player.See("PLAY");
        Assert.True(Game.First<ProfilePlate>()!.HasNews);
        player.Press("profile");
        player.Press("edit badge");
        // Opening the list of badges is not all he does: he presses the badge itself, and then the
        // mark is gone from the lobby.
        player.Press(badge.DisplayName);
        player.Press("close");
        player.Press("back");
        player.See("PLAY");
        Assert.False(Game.First<ProfilePlate>()!.HasNews);
    }

    /// <summary>Half an over for 6, a whole one for 4, and one for 14 that brings the first wicket.</summary>
    [Fact]
    public void Every_ball_counts_in_what_a_bowler_costs()
    {
        player.ComeIntoLobby();
        // The last place of the squad is taken as the bowler here, and the test of the star
        // players does the same.
        var bowler = UserSession.Instance.Squad[^1];
        // Half an over for 6 runs makes an economy of 12. TotalOvers counts whole overs, so those
        // three balls arrive as 0 overs.
        foreach (var (overs, economy, wickets) in new[] { (0, 12f, 0), (1, 4f, 0), (1, 14f, 1) })
        {
            player.WinMatchUnseen();
            var match = new Api.MatchPlayedCharStats
            {
                Id = bowler, TotalOvers = overs, Economy = economy, TotalWickets = wickets, BowlingAverage = wickets * economy,
                BestFigure = wickets > 0 ? "14/1" : "0/0",
            };
            var told = NetworkService.ApiService.UpdateCharacterStatsAsync(new() { MatchCharStats = { match } }, null);
            Assert.True(player.Network.AdvanceUntil(() => told.IsCompleted));
        }
        var read = NetworkService.ApiService.GetCharacterStatsAsync(UserSession.Instance.UserId, null);
        Assert.True(player.Network.AdvanceUntil(() => read.IsCompleted));
        var record = read.Result!.CharStats.Single();
        // 6, 4 and 14 make 24 runs from 3, 6 and 6 balls, which is 24 * 6 / 15 = 9.6 an over. The
        // mean of the three economies would be 10, so the tolerance of 0.01 tells the two apart.
        Assert.Equal(24 * 6 / 15f, record.Economy, 0.01f);
        // The one wicket is set against the runs of all three matches, which gives 24, although
        // the last match by itself reported 14.
        Assert.Equal(24, record.BowlingAverage, 0.01f);
    }

    [Fact]
    public void An_achievement_is_new_once()
    {
        player.ComeIntoLobby();
        for (var won = 0; won < 5; won++) player.WinMatchUnseen();
        player.ReadNews();
        player.Press("profile");
        player.Press("ACHIEVEMENTS");
        player.See("VICTORIOUS NEW!");
        // Five wins reach a step, and the count now runs towards the next one at 25.
        player.See("5/25");
        Assert.False(player.Sees("WICKET HUNTER NEW!"));
        player.Network.Advance(3);
        // Leaving the page and coming back is what takes the mark away; the achievement itself has
        // to stay.
        player.Press("MATCH LOG");
        player.Press("ACHIEVEMENTS");
        player.Network.Advance(3);
        Assert.True(player.Sees("VICTORIOUS") && !player.Sees("VICTORIOUS NEW!"));
        Assert.Equal([], player.Complaints);
    }

    [Fact]
    public void A_match_against_the_computer_can_be_seen_again_from_the_log_whatever_the_clock_says()
    {
        player.ComeIntoLobby();
        // The computer's own clock is wrong, and the game knows it.
        ((HeadlessHost)player.Game.Host).SkipTime(TimeSpan.FromHours(5));
        // The game compares its clock with the backend's before the match. The log and the replay
        // then have to work although the machine is five hours ahead.
        var compared = AppService.Instance.UpdateUnixTimeStamp();
        Assert.True(player.Network.AdvanceUntil(() => compared.IsCompleted));
        player.Press("PLAY");
        player.Press("play tour");
        player.See("MATCH FOUND");
        player.PlayMatch(Skill.Of("good"));
        player.See("SCOREBOARD", 1500);
        player.ReturnToLobby();
        player.ReadNews();
        player.Press("profile");
        player.Press("MATCH LOG");
        player.Press("watch match", 10);
        player.See("KEEP THIS MATCH", 10);
    }

    [Fact]
    public void Without_a_line_a_player_still_sees_his_own_profile()
    {
        player.ComeIntoLobby();
        // From here on each call fails as if the connection were refused. The lobby has been
        // loaded before, so the session still holds the player's own data.
        player.Network.Instead = static _ => throw new HttpRequestException("Connection refused");
        player.Press("profile");
        // What the game knows stands there at once.
        player.See("BEST BATTING", 0.5);
        player.Network.Advance(5);
        player.See("edit name");
        // After five seconds of failed calls he still has to be in his profile, and not back in
        // the lobby.
        Assert.IsType<UIProfile>(UIFrame.Instance!.GetCurrentWindow());
    }

    [Fact]
    public void A_profile_can_be_saved_as_a_picture()
    {
        player.ComeIntoLobby();
        player.Press("profile");
        player.Press("save picture");
        player.Press("save file");
        // Single fails if no picture was written, and also if one press wrote several.
        var file = Directory.GetFiles(player.Game.Host.PicturesFolder, "*ProfilePic.png").Single();
        Assert.True(new FileInfo(file).Length > 50_000);
        player.See($"SAVED: {file}");
    }

    /// <summary>
    /// The first form cuts off and never rounds up: 1500 is 1k and 999999 is 999k. The second keeps
    /// one decimal and goes over to millions sooner, so 999999 is 0.9 M there. It also sets a space
    /// before the letter, except at exactly 1000 and 1000000.
    /// </summary>
    [Theory]
    [InlineData(0, "0", "0.0")]
    [InlineData(999, "999", "999.0")]
    [InlineData(1000, "1k", "1.0k")]
    [InlineData(1500, "1k", "1.5 k")]
    [InlineData(12345, "12k", "12.3 k")]
    [InlineData(999999, "999k", "0.9 M")]
    [InlineData(1000000, "1M", "1.0M")]
    public void Long_careers_are_told_in_short(int score, string rounded, string exact) =>
        Assert.Equal((rounded, exact), (UserProfileDetail.ScoreFormatRounded(score), UserProfileDetail.ScoreFormat(score)));

    [Fact]
    public void Five_legends_stand_for_a_player_and_he_says_who_they_are()
    {
        player.ComeIntoLobby();
        var five = UserSession.Instance.Top5Character;
        // He has to be unlocked and not yet among the five, since otherwise the swap could not be
        // made or would not be seen.
        var other = DataContainer.Instance.allCharactersDataHolderObj.CharacterFixedDataList.First(legend => !legend.locked
            && five.TrueForAll(top => top.Id != legend.id));
        player.Press("profile");
        player.Press("BEST FIVE");
        player.Press("best 3");
        // Escape drops the choice of the third place. If it stayed in force, the face pressed
        // below could end up there instead of in the second.
        player.Game.Press(Key.Escape);
        player.See("CLICK A LEGEND TO SWAP", 1);
        player.Press("best 2");
        player.Press($"face {other.mCharacterName}");
        Assert.True(player.Network.AdvanceUntil(() => UserSession.Instance.Top5Character[1].Id == other.id));
        player.See(other.mCharacterName.ToUpperInvariant());
        player.Restart();
        player.See("PLAY");
        // Just the second place has changed. The other four are compared with those from before
        // the swap, in their order, after the data was loaded afresh.
        Assert.Equal([five[0].Id, other.id, five[2].Id, five[3].Id, five[4].Id], UserSession.Instance.Top5Character.Select(static top => top.Id));
        Assert.Equal([], player.Complaints);
    }

    [Fact]
    public void Stars_make_a_batter_and_a_bowler_the_best_and_bring_them_badges()
    {
        player.ComeIntoLobby();
        player.Press("profile");
        player.Press("STAR PLAYERS");
        player.See("No Batsman");
        player.See("No Bowler");
        // The matches are won while the profile is open, so the pages opened next have to show
        // figures that were not there when he came in.
        for (var i = 0; i < 5; i++)
        {
            var match = UnseenMatch.WinWithFigures();
            Assert.True(player.Network.AdvanceUntil(() => match.IsCompleted));
        }
        var legends = DataContainer.Instance.allCharactersDataHolderObj;
        // Batter and bowler are taken from the two ends of the squad, and both have to turn up
        // under STAR PLAYERS.
        var (batter, bowler) = (legends.GetCharacterById(UserSession.Instance.Squad[0])!, legends.GetCharacterById(UserSession.Instance.Squad[^1])!);
        player.Press("TOP LEGENDS");
        player.See("STRIKE RATE");
        player.Press(bowler.mCharacterName);
        player.See("ECONOMY");
        player.Press("STAR PLAYERS");
        player.See(batter.mCharacterName.ToUpperInvariant());
        player.See(bowler.mCharacterName.ToUpperInvariant());
        player.Press("HALF CENTURIES");
        player.See("HALF CENTURIES: 20 MORE FOR SILVER");
        Assert.Equal([], player.Complaints);
    }

    [Fact]
    public void Honours_without_known_steps_keep_nobody_from_his_stars_twice()
    {
        player.ComeIntoLobby();
        // Just the steps are refused, and the hook stays for the rest of the test. The second
        // visit therefore has to succeed under the same refusal that sent him back to the lobby on
        // the first.
        player.Network.Instead = static call => call.Address.Contains(Api.Routes.GetCharacterStatsThreshold.Path) ? new HttpAnswer(400, "{}") : null;
        player.Press("profile");
        player.Press("STAR PLAYERS");
        player.See("PLAY");
        player.Press("profile");
        player.Press("STAR PLAYERS");
        player.See("No Batsman");
    }

    /// <summary>
    /// With steps at 5, 10 and 20 a step counts as reached at its own number: 5 is bronze and 20 is
    /// gold, while 4 has nothing yet and 19 is still silver.
    /// </summary>
    [Theory]
    [InlineData(4, BadgeType.None)]
    [InlineData(5, BadgeType.Bronze)]
    [InlineData(19, BadgeType.Silver)]
    [InlineData(20, BadgeType.Gold)]
    public void A_step_is_reached_with_its_number(int stars, BadgeType expected) =>
        Assert.Equal(expected, new LegendHonour("", "", "", static _ => 0, 5, 10, 20).GetBadgeType(stars));

    /// <summary>
    /// Up to 999 the number stands as it is. From 1000 on it is told in thousands with one decimal,
    /// so 12345 becomes 12.3K.
    /// </summary>
    [Theory]
    [InlineData(999, "999")]
    [InlineData(1000, "1.0K")]
    [InlineData(12345, "12.3K")]
    public void Large_steps_are_told_in_thousands(int number, string expected) => Assert.Equal(expected, HonourBadge.FormatBadgeText(number));

    [Fact]
    public void Whoever_changes_his_best_five_is_not_disturbed_by_news_of_himself()
    {
        player.ComeIntoLobby();
        // Answers now take 1.5 seconds, so that he can be choosing already while the record for
        // the profile is still under way.
        player.Network.Delay = 1.5;
        Doors.Open(UIController.UIWindowName.UIProfile, ProfileProperties.Own);
        player.Press("BEST FIVE");
        player.Press("best 3");
        // The record arrives while he looks at those whom he could take.
        Assert.Contains(Game.All<PlayerIconCard>(), static face => face.IsActive);
        // Four seconds are well beyond the delay, so the record has arrived by now, and the faces
        // must still be open to choose from.
        player.Network.Advance(4);
        Assert.Contains(Game.All<PlayerIconCard>(), static face => face.IsActive);
    }
}
