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
        player.See("save name");
        var before = UserSession.Instance.Username;
        player.Game.Type("Squad name", "X");
        player.Press("save name");
        player.See("SQUAD NAME UPDATED");
        var name = UserSession.Instance.Username;
        Assert.NotEqual(before, name);
        player.Press("Red Ball");
        player.Network.Advance(2);
        player.Press("Monsoon Champion");
        player.See("COMPLETE TOUR 1 TO WEAR IT");
        // Dearer than a newcomer's purse.
        player.Press("Owl");
        player.Press("buy");
        player.See("NOT ENOUGH COINS");
        player.Restart();
        player.See(name.ToUpperInvariant());
        Assert.Equal("Badge_2D_RedBall", DataContainer.Instance.globalInventoryHolder.BadgeOf(UserSession.Instance.userBadgeId));
        Assert.Equal([], player.Complaints);
    }

    [Fact]
    public void Five_legends_stand_for_a_player_and_he_says_who_they_are()
    {
        player.ComeIntoLobby();
        var five = UserSession.Instance.Top5Character;
        var other = DataContainer.Instance.allCharactersDataHolderObj.CharacterFixedDataList.First(legend => !legend.locked && five.TrueForAll(top => top.Id != legend.id));
        player.Press("profile");
        player.Press("BEST FIVE");
        player.Press("best 2");
        player.Press($"face {other.mCharacterName}");
        Assert.True(player.Network.AdvanceUntil(() => UserSession.Instance.Top5Character[1].Id == other.id));
        player.See(other.mCharacterName.ToUpperInvariant());
        player.Restart();
        player.See("PLAY");
        Assert.Equal([five[0].Id, other.id, five[2].Id, five[3].Id, five[4].Id], UserSession.Instance.Top5Character.Select(static top => top.Id));
        Assert.Equal([], player.Complaints);
    }

    [Fact]
    public void Stars_make_a_batter_and_a_bowler_the_best_and_bring_them_badges()
    {
        player.ComeIntoLobby();
        player.Press("profile");
        player.Press("STAR PLAYERS");
        player.See("NO BATTER YET");
        for (var i = 0; i < 5; i++)
        {
            var match = UnseenMatch.WinWithFigures();
            Assert.True(player.Network.AdvanceUntil(() => match.IsCompleted));
        }
        var legends = DataContainer.Instance.allCharactersDataHolderObj;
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

    [Theory]
    [InlineData(4, BadgeType.None)]
    [InlineData(5, BadgeType.Bronze)]
    [InlineData(19, BadgeType.Silver)]
    [InlineData(20, BadgeType.Gold)]
    public void A_step_is_reached_with_its_number(int stars, BadgeType expected) =>
        Assert.Equal(expected, new LegendHonour("", "", "", static _ => 0, 5, 10, 20).GetBadgeType(stars));

    [Theory]
    [InlineData(999, "999")]
    [InlineData(1000, "1.0K")]
    [InlineData(12345, "12.3K")]
    public void Large_steps_are_told_in_thousands(int number, string expected) => Assert.Equal(expected, HonourBadge.FormatBadgeText(number));
}
