using Api;
using Google.Protobuf;

namespace Quorvale.Backend;

/// <summary>One game's connection to the presence channel.</summary>
public abstract class PresenceLine
{
    internal string Player { get; set; } = "";

    public abstract void Send(byte[] message);
    public abstract void Close();

    internal void Send(TcpEnvelope envelope) => Send(envelope.ToByteArray());
}

/// <summary>Tells friends who is there, and carries what they call to each other: challenges, invitations, news.</summary>
public sealed class Presence
{
    private const int MostAddressees = 100;

    private readonly Server server;
    private readonly Lock gate = new();
    private readonly Dictionary<string, PresenceLine> lines = [];

    internal Presence(Server server) => this.server = server;

    public void Opened(PresenceLine line) => Answer(line, NetworkAction.Connected, "ACCEPTED");

    public void Receive(PresenceLine line, byte[] message)
    {
        TcpRequest request;
        try
        {
            request = TcpRequest.Parser.ParseFrom(message);
        }
        catch (InvalidProtocolBufferException)
        {
            line.Close();
            return;
        }
        lock (gate)
        {
            if (request.Action == NetworkAction.Auth) Prove(line, request.UserAuth?.Token ?? "");
            else if (line.Player == "") line.Close();
            else if (request.Action == NetworkAction.Ping) Answer(line, NetworkAction.Pong, "PONG_SUCCESS");
            else if (request.Action == NetworkAction.OnlineFriendStatusNotify) TellFriends(line.Player, NetworkAction.FriendOnline, "ONLINE");
            else if (request.Action == NetworkAction.Action1Packet && request.Envelope?.ActionPkt is { } packet) Deliver(line.Player, request.ToUserId, packet);
        }
    }

    public void Closed(PresenceLine line)
    {
        lock (gate)
        {
            if (line.Player == "" || lines.GetValueOrDefault(line.Player) != line) return;
            lines.Remove(line.Player);
            TellFriends(line.Player, NetworkAction.FriendOffline, "OFFLINE");
        }
    }

    private void Prove(PresenceLine line, string token)
    {
        if (server.Tokens.Check(token, Tokens.Auth, server.Now) is not { } claims)
        {
            line.Close();
            return;
        }
        line.Player = claims.PlayerId;
        if (lines.Remove(line.Player, out var old) && old != line) old.Close();
        lines[line.Player] = line;
        Answer(line, NetworkAction.Auth, "AUTH_SUCCESS");
    }

    private void TellFriends(string player, NetworkAction action, string news)
    {
        foreach (var friend in server.Do("", call => Friends.Of(call, player)))
            if (lines.TryGetValue(friend, out var line)) line.Send(new TcpEnvelope { UserId = player, ToUserId = friend, ResponsePkt = new ResponsePkt { Action = action, MessageType = news } });
    }

    /// <summary>The sender is who is connected, whatever the packet says.</summary>
    private void Deliver(string from, string to, ActionPacket packet)
    {
        packet.FromUserId = from;
        packet.Action = "ACTION_PACKET_RECEIVED";
        IEnumerable<string> addressees = packet.BIds.Count > 0 ? packet.BIds.Take(MostAddressees).ToArray() : [to != "" ? to : packet.ToUserId];
        packet.BIds.Clear();
        foreach (var addressee in server.Do("", call => addressees.Where(lines.ContainsKey).Where(id => Friends.Knows(call, id, from)).ToArray()))
            if (lines.TryGetValue(addressee, out var line)) line.Send(new TcpEnvelope { UserId = from, ToUserId = addressee, ActionPkt = packet });
    }

    private static void Answer(PresenceLine line, NetworkAction action, string text) =>
        line.Send(new TcpEnvelope { UserId = line.Player, ResponsePkt = new ResponsePkt { Action = action, MessageType = text } });
}
