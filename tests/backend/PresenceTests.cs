/*
 * Checks what players hear of each other over a live connection. Line takes the place of the
 * network: it reports itself to the backend's Presence, signs in with a token, and turns each
 * message it is sent into a short text in Heard. The tests open lines, let them speak through Say
 * and compare Heard, clearing it first so that the greetings on connecting do not count. A line
 * that goes away must be reported with Presence.Closed by the test itself.
 */
using Api;
using Google.Protobuf;
using Quorvale.Backend;

namespace Quorvale.Tests.Backend;

public sealed class PresenceTests
{
    private sealed class Line : PresenceLine
    {
        private readonly TestBackend backend;

        /// <summary>
        /// The line has to be known to Presence before it can speak, so Opened comes before the
        /// sign-in. Messages and a Close may arrive while this still runs; that works because Heard
        /// and IsOpen are set before the constructor's body.
        /// </summary>
        public Line(TestBackend backend, string token)
        {
            this.backend = backend;
            backend.Server.Presence.Opened(this);
            Say(new TcpRequest { Action = NetworkAction.Auth, UserAuth = new UserAuthServer { Token = token } });
        }

        public List<string> Heard { get; } = [];
        public bool IsOpen { get; private set; } = true;

        public void Say(TcpRequest request) => backend.Server.Presence.Receive(this, request.ToByteArray());

        public override void Send(byte[] message)
        {
            var envelope = TcpEnvelope.Parser.ParseFrom(message);
            // This is about the team itself.
            if (envelope.ActionPkt?.Action == Routes.TeamChanged) return;
            // Two kinds of message become one form: a call gives the sender and its EventType, as
            // in "id: CHALLENGE", anything else the user and the message type, as in "id: ONLINE".
            Heard.Add(envelope.ActionPkt is { } call ? $"{call.FromUserId}: {call.O["EventType"]}" : $"{envelope.UserId}: {envelope.ResponsePkt.MessageType}");
        }

        /// <summary>
        /// Only notes that the backend hung up; tests read it to see whether a token was accepted.
        /// </summary>
        public override void Close() => IsOpen = false;
    }

    [Fact]
    public void FriendsHearWhoComesAndGoesAndNobodySpeaksInAnothersName()
    {
        using var backend = new TestBackend();
        TestPlayer ann = backend.NewPlayer(), bob = backend.NewPlayer("bob"), stranger = backend.NewPlayer();
        // Both must add the other to be friends. One does it by Vid and the other by id, so both
        // ways are covered.
        ann.Ask(Routes.AddFriends, new AddFriendsRequest { Usernames = { bob.Profile.Vid } });
        bob.Ask(Routes.AddFriends, new AddFriendsRequest { Ids = { ann.Id } });

        Line first = new(backend, ann.Session.Token), other = new(backend, stranger.Session.Token), second = new(backend, bob.Session.Token);
        foreach (var line in new[] { first, other, second }) line.Heard.Clear();
        // Bob claims the stranger's id here and, in the next message, both outside and inside the
        // packet. Ann must still hear Bob's own id, taken from his signed-in line.
        second.Say(new TcpRequest { Action = NetworkAction.OnlineFriendStatusNotify, UserId = stranger.Id });
        second.Say(new TcpRequest
        {
            Action = NetworkAction.Action1Packet, UserId = stranger.Id, ToUserId = ann.Id,
            Envelope = new TcpEnvelope { ActionPkt = new ActionPacket { FromUserId = stranger.Id, O = { ["EventType"] = "CHALLENGE" } } },
        });
        // He leaves one of his two devices, and is still there.
        backend.Server.Presence.Closed(new Line(backend, backend.NewPlayer("bob").Session.Token));
        // Still only ONLINE and CHALLENGE: the brief second line of Bob caused no further message,
        // neither on coming nor on going.
        Assert.Equal(2, first.Heard.Count);
        backend.Server.Presence.Closed(second);
        Assert.Equal([$"{bob.Id}: ONLINE", $"{bob.Id}: CHALLENGE", $"{bob.Id}: OFFLINE"], first.Heard);
        Assert.Empty(other.Heard);

        Assert.False(new Line(backend, ann.Session.Token + "x").IsOpen);
        // A refresh token is genuine but does not open a line; only the session token does.
        Assert.False(new Line(backend, ann.Session.RefreshToken).IsOpen);
        Assert.True(first.IsOpen);
    }

    [Fact]
    public void WhoeverIsBlockedOrUnknownIsNotHeard()
    {
        using var backend = new TestBackend();
        TestPlayer ann = backend.NewPlayer(), bob = backend.NewPlayer(), stranger = backend.NewPlayer();
        // Ann does not answer this request. That it is enough for her to hear Bob is shown by the
        // call that follows the stranger's.
        bob.Ask(Routes.AddFriends, new AddFriendsRequest { Usernames = { ann.Profile.Vid } });
        Line listener = new(backend, ann.Session.Token), one = new(backend, bob.Session.Token), two = new(backend, stranger.Session.Token);
        listener.Heard.Clear();
        Call(two);
        Assert.Empty(listener.Heard);
        Call(one);
        Assert.Single(listener.Heard);
        ann.Ask(Routes.BlockFriends, new BlockFriendsRequest { Ids = { bob.Id } });
        Call(one);
        // The count stays at one, so the call made after the block was dropped.
        Assert.Single(listener.Heard);

        void Call(Line line) => line.Say(new TcpRequest { Action = NetworkAction.Action1Packet, ToUserId = ann.Id,
            Envelope = new TcpEnvelope { ActionPkt = new ActionPacket { O = { ["EventType"] = "REQUEST_SENT" } } } });
    }
}
