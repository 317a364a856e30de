using System.Collections.Concurrent;
using Api;
using Google.Protobuf;

namespace Quorvale.Backend;

/// <summary>One game's connection to the presence channel.</summary>
public abstract class PresenceLine : IDeviceLine
{
    public string Player { get; internal set; } = "";
    public string Login { get; internal set; } = "";

    /// <summary>The player has said that he is here.</summary>
    internal bool IsAnnounced { get; set; }

    /// <summary>What he does, as he told it last. Whoever comes later hears it too.</summary>
    internal ActionPacket? State { get; set; }

    /// <summary>Whom this game takes for being here.</summary>
    internal HashSet<string> Sees { get; } = [];

    public abstract void Send(byte[] message);
    public abstract void Close();

    internal void Send(TcpEnvelope envelope) => Send(envelope.ToByteArray());
}

/// <summary>Tells friends who is there, and carries what they call to each other: challenges, invitations, news.</summary>
public sealed class Presence
{
    private const int MostAddressees = 100;
    private const string Kind = "EventType", State = "PLAYER_STATE", Declined = "FRIEND_DECLINE", Challenged = "PARTY_INVITE", Answered = "CHALLENGE";

    private readonly Server server;
    private readonly Lock gate = new();
    private readonly Devices<PresenceLine> devices = new();
    private readonly ConcurrentDictionary<(string From, string To), bool> partings = [];

    internal Presence(Server server) => this.server = server;

    /// <summary>Somebody else has his game open, and might want to play.</summary>
    internal bool HasOthersThan(string player)
    {
        lock (gate) return devices.All.Any(line => line.Player != player);
    }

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
            else if (request.Action == NetworkAction.OnlineFriendStatusNotify) Announce(line);
            else if (request.Action == NetworkAction.Action1Packet && request.Envelope?.ActionPkt is { } packet) Deliver(line, request.ToUserId, packet);
        }
    }

    public void Closed(PresenceLine line)
    {
        lock (gate)
        {
            if (line.Player == "" || !devices.Remove(line) || devices.IsHere(line.Player)) return;
            server.Do(line.Player, static call => call.Find(call.PlayerId) is { } player ? player.LastOnline = call.Now : 0);
            foreach (var friend in devices.All.Where(friend => friend.Sees.Remove(line.Player)))
                Tell(friend, line.Player, NetworkAction.FriendOffline, "OFFLINE");
            foreach (var parting in partings.Keys.Where(parting => parting.From == line.Player)) partings.TryRemove(parting, out _);
        }
    }

    /// <summary>One player wants nothing more to do with another, and may tell him so.</summary>
    internal void Part(string from, string to) => partings[(from, to)] = true;

    /// <summary>There is no such player any more.</summary>
    internal void Forget(string player)
    {
        lock (gate)
            foreach (var device in devices.Of(player).ToArray()) device.Close();
    }

    /// <summary>What waits for a player, if he is here.</summary>
    internal void BringNotices(string player)
    {
        lock (gate)
        {
            if (!devices.IsHere(player)) return;
            foreach (var notice in server.Do(player, Notices.Take))
                foreach (var device in devices.Of(player)) device.Send(new TcpEnvelope { UserId = player, ToUserId = player, ActionPkt = notice });
        }
    }

    /// <summary>The other devices at which the same team lies open show what it has now.</summary>
    internal void TellOthers(Claims login, int revision)
    {
        lock (gate)
            foreach (var device in devices.Of(login.PlayerId)) if (device.Login != login.Session) TellRevision(device, revision);
    }

    /// <summary>What he has was changed, and not by anything that he asked for.</summary>
    internal void TellOfChange(string player)
    {
        lock (gate)
        {
            if (!devices.IsHere(player)) return;
            var revision = server.Do("", call => call.Find(player)?.Revision ?? 0);
            foreach (var device in devices.Of(player)) TellRevision(device, revision);
        }
    }

    private static void TellRevision(PresenceLine line, int revision) =>
        line.Send(new TcpEnvelope { UserId = line.Player, ToUserId = line.Player,
            ActionPkt = new ActionPacket { Action = Routes.TeamChanged, O = { ["Revision"] = $"{revision}" } } });

    internal void TellAll(ActionPacket notice)
    {
        lock (gate)
            foreach (var device in devices.All) device.Send(new TcpEnvelope { UserId = device.Player, ToUserId = device.Player, ActionPkt = notice });
    }

    private void Prove(PresenceLine line, string token)
    {
        if (server.LoginOf(token) is not { } claims)
        {
            line.Close();
            return;
        }
        (line.Player, line.Login) = (claims.PlayerId, claims.Session);
        devices.Add(line)?.Close();
        Answer(line, NetworkAction.Auth, "AUTH_SUCCESS");
    }

    /// <summary>Each friend hears once that the player is here, and he of each friend.</summary>
    private void Announce(PresenceLine line)
    {
        line.IsAnnounced = true;
        BringNotices(line.Player);
        TellRevision(line, server.Do("", call => call.Find(line.Player)?.Revision ?? 0));
        foreach (var friend in server.Do("", call => Friends.Of(call, line.Player)))
        {
            foreach (var other in devices.Of(friend))
            {
                Show(line, other);
                if (other.IsAnnounced) Show(other, line);
            }
        }
    }

    private static void Show(PresenceLine who, PresenceLine to)
    {
        if (!to.Sees.Add(who.Player)) return;
        Tell(to, who.Player, NetworkAction.FriendOnline, "ONLINE");
        if (who.State != null) to.Send(new TcpEnvelope { UserId = who.Player, ToUserId = to.Player, ActionPkt = who.State });
    }

    private static void Tell(PresenceLine to, string about, NetworkAction action, string news) =>
        to.Send(new TcpEnvelope { UserId = about, ToUserId = to.Player, ResponsePkt = new ResponsePkt { Action = action, MessageType = news } });

    /// <summary>The sender is who is connected, whatever the packet says.</summary>
    private void Deliver(PresenceLine from, string to, ActionPacket packet)
    {
        packet.FromUserId = from.Player;
        packet.Action = "ACTION_PACKET_RECEIVED";
        IEnumerable<string> addressees = packet.BIds.Count > 0 ? packet.BIds.Take(MostAddressees).ToArray() : [to != "" ? to : packet.ToUserId];
        packet.BIds.Clear();
        packet.ToUserId = "";
        var kind = packet.O.GetValueOrDefault(Kind, "");
        if (kind == State) from.State = packet;
        foreach (var addressee in server.Do("", call => addressees.Where(devices.IsHere).Where(id => MayHear(call, id)).ToArray()))
        {
            foreach (var device in devices.Of(addressee)) Bring(device, addressee);
            // Where the same team lies open a second time, nobody is asked any more what he has answered here.
            if (kind is Challenged or Answered && addressee != from.Player)
                foreach (var device in devices.Of(from.Player)) if (device != from) Bring(device, addressee);
            if (kind != Declined) continue;
            foreach (var device in devices.Of(from.Player)) device.Sees.Remove(addressee);
            foreach (var device in devices.Of(addressee)) device.Sees.Remove(from.Player);
        }

        void Bring(PresenceLine device, string addressee) =>
            device.Send(new TcpEnvelope { UserId = from.Player, ToUserId = addressee, ActionPkt = packet });

        // Only friends play with each other. Whoever has asked for a friendship may say so, and whoever has ended one.
        bool MayHear(Call call, string id) => id == from.Player || Friends.Are(call, id, from.Player)
            || kind is "REQUEST_SENT" && Friends.Knows(call, id, from.Player) || kind is Declined && partings.TryRemove((from.Player, id), out _);
    }

    private static void Answer(PresenceLine line, NetworkAction action, string text) =>
        line.Send(new TcpEnvelope { UserId = line.Player, ResponsePkt = new ResponsePkt { Action = action, MessageType = text } });
}
