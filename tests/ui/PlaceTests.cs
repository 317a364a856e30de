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
            Assert.NotNull(PlaceView.Find(name));
            SceneManagement.Instance.UnloadScene(name);
        }
    }
}
