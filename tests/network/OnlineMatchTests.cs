/*
 * Runs real game services over a simulated network and checks what reaches the other side. A Side
 * logs in by itself and answers the messages of matchmaking until it is seated; the tests move the
 * clock and wait for its properties to change. Several games share one process, so a test enters a
 * game before it uses that game's Instance properties.
 */
using Api;
using Quorvale.Engine;

namespace Quorvale.Tests.Network;

public sealed class OnlineMatchTests
{
    private const int Envelopes = 10_000;

    /// <summary>One player at the table: logged in, matched, and writing down what arrives.</summary>
    private sealed class Side
    {
        /// <summary>
        /// Also the number of the last envelope, so numbering starts at 1 and the other side can
        /// check the order.
        /// </summary>
        private int sent;

        public Side(SimulatedNetwork network, int seed)
        {
            Game = network.NewGame(seed);
            Service = NetworkService.Instance;
            Service.ReceivedMessage += Hear;
            // Not awaited, because the login gets its answers only while the test advances the
            // network.
            _ = LogIn($"device {seed}");
        }

        public Game Game { get; }
        public NetworkService Service { get; }
        public bool IsSeated { get; private set; }
        public bool IsOnline => Game.Find<TCPConnection>() is { IsOnline: true };
        public List<int> Heard { get; } = [];
        /// <summary>
        /// Counts confirmations of numbered envelopes only; those with number zero are left out in
        /// LogIn.
        /// </summary>
        public int Confirmed { get; private set; }

        /// <summary>
        /// Sends at most four envelopes a call, so 10,000 need at least 2,500 calls and the cuts
        /// fall into a running stream.
        /// </summary>
        public void Play()
        {
            Game.Enter();
            for (var i = 0; i < 4 && sent < Envelopes; i++)
                Service.SendMessage(new Envelope { ClientSeqNum = ++sent, BowlingData = new BowlingData { BallCount = sent } });
        }

        private async Task LogIn(string device)
        {
            Service.AckMessage += envelope => { if (envelope.ClientSeqNum > 0) Confirmed++; };
            await NetworkService.ApiService.AuthenticateDeviceAsync(device, "");
            UserSession.Instance.UpdateCurrentUser((await NetworkService.ApiService.GetProfileDetailsAsync(forceUpdate: true))!.User);
            var tours = await NetworkService.ApiService.GetTourDetailsAsync();
            Service.Connect();
            // Both sides ask for exactly two players and the same first tour, so they can only be
            // matched with each other.
            Service.SendMessage(new Envelope { MatchmakerAdd = new MatchmakerAdd { MinCount = 2, MaxCount = 2, Query = "*",
                StringProperties = { ["tour_id"] = tours!.TourDetails[0].TourId } } });
        }

        /// <summary>
        /// Each message leads to the next step: matched, then joined, then the stadium, after which
        /// the side is seated and its bowling numbers are written down.
        /// </summary>
        private void Hear(Envelope envelope)
        {
            switch (envelope.MessageCase)
            {
                case Envelope.MessageOneofCase.MatchmakerMatched: Service.JoinMatch(envelope.MatchmakerMatched.Token, rejoin: false); break;
                case Envelope.MessageOneofCase.JoinedRoom: UserSession.Instance.Seat.CurrentMatchId = envelope.JoinedRoom.Match.MatchId; break;
                case Envelope.MessageOneofCase.StadiumSelect:
                    // From now on it is a match.
                    Service.SendMessage(new Envelope { OverLimit = new OverLimit() });
                    IsSeated = true;
                    break;
                case Envelope.MessageOneofCase.BowlingData: Heard.Add(envelope.ClientSeqNum); break;
            }
        }
    }

    [Theory]
    [InlineData(1, 4, 3, 3)]
    [InlineData(23, 19, 19, 21)]
    public void Two_games_hear_each_other_once_and_in_order_whatever_the_network_does(int seed, float lost, float doubled, float late)
    {
        using var network = new SimulatedNetwork(seed) { Lost = lost, Doubled = doubled, Late = late };
        var sides = new[] { new Side(network, 1), new Side(network, 2) };
        Assert.True(network.AdvanceUntil(() => sides.All(side => side.IsSeated)), "The two never met.");

        // Times count from the moment when both are seated: the first side loses its line after 5
        // and 23 seconds, the second after 14.
        var cuts = new Queue<(double At, Game Game)>([(network.Now + 5, sides[0].Game), (network.Now + 14, sides[1].Game), (network.Now + 23, sides[0].Game)]);
        // The condition also does the work: each time it is asked it makes the cuts that are due
        // and lets both sides send.
        Assert.True(network.AdvanceUntil(() =>
        {
            if (cuts.TryPeek(out var cut) && network.Now >= cut.At) network.Cut(cuts.Dequeue().Game);
            foreach (var side in sides) side.Play();
            return sides.All(side => side.Heard.Count >= Envelopes && side.Confirmed >= Envelopes);
        }, limit: 120), $"Heard {sides[0].Heard.Count} and {sides[1].Heard.Count}.");
        // Gives late or doubled envelopes time to arrive, so that a surplus one shows up below.
        network.Advance(10);

        // If a cut were left over, the sending would have ended too early to be tested by it.
        Assert.Empty(cuts);
        // One comparison with 1 to 10,000 finds gaps, repeats and wrong order alike.
        foreach (var side in sides) Assert.Equal(Enumerable.Range(1, Envelopes), side.Heard);
    }

    [Fact]
    public void Friends_hear_what_one_says_to_the_other()
    {
        using var network = new SimulatedNetwork();
        var sides = new[] { new Side(network, 1), new Side(network, 2) };
        Assert.True(network.AdvanceUntil(() => sides.All(side => side.IsOnline)), "The line to friends never opened.");
        var heard = "";
        // The listener, id and name must be those of the second player, so his game is entered
        // before they are read.
        sides[1].Game.Enter();
        var (listener, id, name) = (TCPConnection.Instance, UserSession.Instance.UserId, UserSession.Instance.Session!.Username);
        listener.Received += envelope => heard += envelope.ActionPkt?.O["EventType"];
        sides[0].Game.Enter();
        RequestData.SendInvite(id);
        network.Advance(1);
        // They are not friends yet, so the invitation must not arrive.
        Assert.Equal("", heard);
        sides[0].Game.Enter();
        var asking = NetworkService.ApiService.AddFriend(name, 1, null);
        Assert.True(network.AdvanceUntil(() => asking.IsCompleted));
        // Entered again, because advancing the network may have left another game entered.
        sides[0].Game.Enter();
        RequestData.SendInvite(id);
        RequestData.RequestSent(id);
        network.Advance(1);
        // Nobody is challenged by those who would only like to be friends.
        Assert.Equal("REQUEST_SENT", heard);
    }

    [Fact]
    public void A_login_that_the_backend_no_longer_accepts_leads_back_to_the_start()
    {
        using var network = new SimulatedNetwork();
        var side = new Side(network, 1);
        Assert.True(network.AdvanceUntil(() => side.Service.IsConnected));
        side.Game.Enter();
        var restarts = 0;
        AppService.Instance.RestartRequested += () => restarts++;
        // Otherwise the session could be renewed and would not run out.
        NetworkService.ApiService.AutoRefreshSession = false;
        // Goes one second past the end: with 600 seconds left it advances by 601.
        network.Advance(UserSession.Instance.Session!.ExpireTime - Time.UtcNow.ToUnixTimeSeconds() + 1);
        // Breaks the line so that the game has to come back with the login that has run out.
        side.Service.Disconnect();
        Assert.True(network.AdvanceUntil(() => restarts > 0), "The game goes on with a login that nobody accepts.");
        Assert.Equal("Session expired", Preferences.GetText("RestartReason"));
    }
}
