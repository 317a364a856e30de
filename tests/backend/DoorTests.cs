/*
 * Tests the limits that hold back greedy callers: how fast logins may be tried, how many
 * connections and messages one address gets, and how many new accounts it may open. The limits are
 * tried at three levels, on a LocalBackend over HTTP, on a Doorkeeper alone, and on a Server that
 * is told the caller's address. Most checks have a counterpart showing that another address, or a
 * backend that is not open to others, is not held back.
 */
using System.Net;
using System.Text;
using Api;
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
        await using var backend =
            await LocalBackend.Start(new BackendSettings { ServerKey = TestBackend.Key, ContentFolder = null, IsOpenToOthers = isOpenToOthers });
        using var http = new HttpClient();
        var (refused, words) = (0, "");
        // Passwords cost most.
        for (var asked = 0; asked < 200 && refused == 0; asked++)
        {
            using var answer = await http.PostAsync($"http://127.0.0.1:{backend.HttpPort}/v1/authenticate/email", null);
            // Any answer but 503 counts as let through, whatever it says about the empty request.
            // The loop ends at the first 503 or after 200 attempts.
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
        // The range leaves the exact limit open: enough for several players behind one address,
        // yet far below the 10,000 at which the loop would stop by itself.
        Assert.InRange(entered, 8, 1000);
        Assert.True(door.Enter(other));
        // One place is given back, so exactly one more entry succeeds and the one after it fails.
        door.Leave(greedy);
        Assert.True(door.Enter(greedy));
        Assert.False(door.Enter(greedy));
    }

    /// <summary>Whoever has a line of the new kind has as many addresses as he likes.</summary>
    [Theory]
    [InlineData("10.0.0.1", "10.0.0.1", "10.0.0.2")]
    [InlineData("2001:db8:1:1::1", "2001:db8:1:1::2", "2001:db8:1:2::1")]
    public void WhoeverTalksTooMuchIsStoppedAndNobodyElse(string first, string again, string other)
    {
        var (now, said) = (0L, 0);
        // The clock is the local variable, so no time passes while the loop talks; adding 1000
        // further down is what gives the speaker new allowance. In the second row, ::1 and ::2
        // share the first four groups and count as one speaker, while 2001:db8:1:2 is somebody
        // else.
        var door = new Doorkeeper(isStrict: true, () => now);
        // Each time he comes with a new line.
        while (said < 1_000_000 && Says(first)) said++;
        Assert.InRange(said, 1000, 100_000);
        Assert.False(Says(again));
        Assert.True(Says(other));
        now += 1000;
        Assert.True(Says(again));

        // Each call comes with a new talk, so a limit kept for the talk alone would not stop
        // anybody here.
        bool Says(string from) => door.MaySay(IPAddress.Parse(from), RealtimeServer.NewTalk(), 30);
    }

    [Fact]
    public void NobodyFillsTheDiskWithNewTeams()
    {
        using var server = new Server(new BackendSettings { ServerKey = TestBackend.Key, IsOpenToOthers = true, ContentFolder = null });
        var teams = 0;
        while (teams < 1000 && Comes($"device {teams}", "10.0.0.1")) teams++;
        Assert.InRange(teams, 30, 500);
        // The address has used up its new accounts, but "device 0" exists already and must still
        // get in. The limit is on creating, not on logging in.
        Assert.True(Comes("device 0", "10.0.0.1"));
        Assert.True(Comes("another", "10.0.0.2"));

        bool Comes(string device, string from) => server.Answer("POST", Routes.AuthenticateDevice.Path, "",
            "Basic " + Convert.ToBase64String(Encoding.UTF8.GetBytes(TestBackend.Key + ":")),
            Json.Write(new AuthenticateDeviceRequest { Id = device, Create = true }), from: from).Status == 200;
    }
}
