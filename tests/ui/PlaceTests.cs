/*
 * Loads grounds by name and checks that their models exist, that an environment is found for each,
 * and that night falls over the outdoor ground but not the indoor one. Each test has its own
 * headless game, started with the instance and disposed after it.
 */
using Quorvale.Engine;

namespace Quorvale.Tests;

public sealed class PlaceTests : IDisposable
{
    private readonly Game game = HeadlessHost.Start();

    public void Dispose() => game.Dispose();

    [Fact]
    public void Every_ground_and_set_can_be_shown_by_its_name()
    {
        var places = Tables.Get<PlaceTable>("places").Places;
        Assert.All(places.Values, place => Assert.True(Assets.Exists<Model>(place.Model), place.Model));
        foreach (var name in Enum.GetNames<StadiumName>().Where(name => name[0] != 'e'))
        {
            SceneManagement.Instance.LoadScene(name);
            Assert.NotNull(EnvironmentManager.Find(name));
            SceneManagement.Instance.UnloadScene(name);
        }
    }

    [Theory]
    [InlineData("", 4, false)]
    [InlineData("", 5, true)]
    [InlineData("ab", 5, false)] // 97 + 98: two players of one match see the same sky, however many each has played.
    [InlineData("ad", 4, true)]
    public void Every_third_match_outdoors_is_played_at_night(string match, int played, bool isNight)
    {
        (UserSession.Instance.Seat.CurrentMatchId, UserSession.Instance.MatchPlayed) = (match, played);
        // Night in these rows goes with a remainder of 2 after division by 3: 5 matches played, or
        // 97 + 100 = 197 for "ad". 4 leaves 1 and 195 leaves 0.
        SceneManagement.Instance.LoadScene(nameof(StadiumName.Outdoor_Mumbai));
        SceneManagement.Instance.LoadScene(nameof(StadiumName.Indoor_Dubai));
        Assert.Equal((isNight, false),
            (EnvironmentManager.Find(nameof(StadiumName.Outdoor_Mumbai))!.IsNight, EnvironmentManager.Find(nameof(StadiumName.Indoor_Dubai))!.IsNight));
    }
}
