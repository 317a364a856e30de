using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// Messages of a match that had to be sent again, and those of the opponent that came too early and wait. It outlives every scene; without
/// developers there is none, and nobody keeps such a list.
/// </summary>
public sealed class PacketInformation
{
    private readonly List<Envelope> sent = [], received = [];

    public static PacketInformation? Instance => AppConfig.IsDeveloper ? Game.Service<PacketInformation>() : null;

    public IReadOnlyList<Envelope> Packets(bool asSender) => asSender ? sent : received;

    /// <summary>Each once, however often it is sent.</summary>
    public void AddPacketInList(bool asSender, Envelope message)
    {
        var list = asSender ? sent : received;
        if (!list.Exists(each => each.AckId == message.AckId)) list.Add(message);
    }

    public void RemovePacketFromList(bool asSender, int ackId) => (asSender ? sent : received).RemoveAll(each => each.AckId == ackId);

    public void ClearAllPacket()
    {
        sent.Clear();
        received.Clear();
    }

    /// <summary>A decision has a name of its own; everything else is called after what it carries.</summary>
    public static string NameOf(Envelope message) => message.MessageCase == Envelope.MessageOneofCase.Decision
        ? ((DecisionMsgType)message.Decision.DecisionType).ToString() : message.MessageCase.ToString();
}

/// <summary>Shows them, and drops the next message if one asks for it.</summary>
public sealed class PacketPanel : Widget
{
    private readonly Label counts, sent, received;
    private readonly Button fail;

    public PacketPanel(SceneObject parent) : base(parent, "packets")
    {
        counts = new Label(this, "", Style.Heading) { Place = Place.TopLeft(0, 6) };
        fail = new Button(this, "LOSE THE NEXT ONE", OnClickFailPacketBtn) { Place = Place.TopRight(0, 0, 460, 84) };
        sent = new Label(this, "", Style.Label) { Place = Place.TopLeft(0, 110, 680, 560), Wrap = true };
        received = new Label(this, "", Style.Label) { Place = Place.TopLeft(710, 110, 680, 560), Wrap = true };
        Add<Refresh>(refresh => refresh.Show = CheckForSignal);
    }

    private static void OnClickFailPacketBtn() => NetworkService.Instance.shouldSend = false;

    private void CheckForSignal()
    {
        var packets = PacketInformation.Instance!;
        fail.Role = NetworkService.Instance.shouldSend ? Role.Gain : Role.Danger;
        counts.Text = $"SENT AGAIN: {packets.Packets(true).Count} {Signal(true)}     CAME TOO EARLY: {packets.Packets(false).Count} {Signal(false)}";
        sent.Text = Rows(true);
        received.Text = Rows(false);

        string Signal(bool asSender) => !NetworkService.Instance.IsConnected ? "(no line)" : packets.Packets(asSender).Count switch { 0 =>
            "(strong)", 1 => "(weak)", _ => "(too weak)" };

        // What belongs to a ball has a number, and must wait for those before it.
        string Rows(bool asSender) => string.Join('\n', packets.Packets(asSender).Take(14).Select(static each =>
            $"<color={(each.ClientSeqNum < 1 ? "#1a8a3a" : "#c02020")}>{each.AckId} {PacketInformation.NameOf(each)}</color>"));
    }
}

/// <summary>Calls four times a second: nobody reads faster.</summary>
internal sealed class Refresh : Component
{
    private double next;

    public Action Show { get; set; } = static () => { };

    /// <summary>The page is turned.</summary>
    public Action Left { get; set; } = static () => { };

    protected override void OnDestroyed() => Left();

    protected override void OnUpdate()
    {
        if (Time.RealNow < next) return;
        next = Time.RealNow + 0.25;
        Show();
    }
}
