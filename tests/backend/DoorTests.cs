using System.Net;
using Quorvale.Backend;

namespace Quorvale.Tests.Backend;

/// <summary>What a backend does for itself when others can reach it.</summary>
public sealed class DoorTests
{
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public async Task WhoAsksFasterThanAnybodyPlaysHasToWait(bool isOpenToOthers)
    {
        await using var backend = await LocalBackend.Start(new BackendSettings { ServerKey = TestBackend.Key, ContentFolder = null, IsOpenToOthers = isOpenToOthers });
        using var http = new HttpClient();
        var (refused, words) = (0, "");
        // Passwords cost most.
        for (var asked = 0; asked < 200 && refused == 0; asked++)
        {
            using var answer = await http.PostAsync($"http://127.0.0.1:{backend.HttpPort}/v1/authenticate/email", null);
            if (answer.StatusCode != HttpStatusCode.ServiceUnavailable) continue;
            refused++;
            words = await answer.Content.ReadAsStringAsync();
        }
        Assert.Equal(isOpenToOthers, refused > 0);
        if (isOpenToOthers) Assert.Contains("PLEASE WAIT A MOMENT", words);
    }

    [Fact]
    public void OneAddressCannotTakeAllConnectionsAndGetsThemBack()
    {
        var door = new Doorkeeper(isStrict: true);
        var (greedy, other) = (IPAddress.Parse("10.0.0.1"), IPAddress.Parse("10.0.0.2"));
        var entered = 0;
        while (entered < 10000 && door.Enter(greedy)) entered++;
        Assert.InRange(entered, 8, 1000);
        Assert.True(door.Enter(other));
        door.Leave(greedy);
        Assert.True(door.Enter(greedy));
        Assert.False(door.Enter(greedy));
    }
}
