using Api;

namespace Quorvale.Backend;

/// <summary>One player's place in a match. It keeps what the player has not got yet, and the time that is left to come back.</summary>
internal sealed class Seat(string player, string login)
{
    /// <summary>Seconds that a player may be away in one match, all absences together.</summary>
    public const double Patience = 30;

    /// <summary>Far more than one match says in half a minute.</summary>
    private const int Kept = 16384, KeptBytes = 4 * 1024 * 1024;

    private readonly List<Envelope> sent = [];
    private int firstNumber = 1, bytes;
    private double awaySince = double.NaN, used;
    private double comesSince = double.NaN;

    /// <summary>A player who is back tells the last number that arrived. Until then nothing is sent, so that the order holds.</summary>
    private double silentUntil;

    public string Player => player;

    /// <summary>The device at which he plays.</summary>
    public string Login { get; private set; } = login;

    public RealtimeLine? Line { get; private set; }
    public bool HasJoined { get; private set; }

    /// <summary>His game knows whom he plays. From now on leaving is a defeat.</summary>
    public bool HasMet { get; set; }

    /// <summary>He has said with whom he plays, and cannot change it any more.</summary>
    public bool HasTeam { get; set; }

    public MatchEnd? Report { get; set; }

    /// <summary>He has read the result and gone home: nobody can ask him for another match here.</summary>
    public bool HasGone { get; set; }

    /// <summary>He was still looking at the result: when he has a line again he may be asked.</summary>
    public bool HasLostLineAfterwards { get; set; }

    /// <summary>He has no line, or has put the game away.</summary>
    public bool IsAway => !double.IsNaN(awaySince);

    /// <summary>Seconds in which a machine finds its way from the first picture to the field.</summary>
    private const double LongestWay = 60;

    /// <summary>He has begun his game anew, and is on his way back to the field.</summary>
    public bool IsComing => !double.IsNaN(comesSince);

    /// <summary>What he says still belongs to a ball that nobody will finish.</summary>
    public bool IsBehind { get; set; }

    /// <summary>His ground is loaded.</summary>
    public bool HasArrived { get; private set; }

    public double LeftAt(double now) =>
        Patience - used - (IsAway ? now - awaySince : 0) - (IsComing ? Math.Max(0, now - comesSince - LongestWay) : 0);

    public void Sit(RealtimeLine line, double now, bool returns)
    {
        HasJoined = true;
        BeBack(now);
        (Line, Login) = (line, line.Login);
        silentUntil = returns && sent.Count > 0 ? now + 1 : 0;
    }

    /// <summary>His game remembers nothing of the match: he is told anew where it stands, and not what was said before.</summary>
    public void ComeAnew(RealtimeLine line, double now)
    {
        ForgetOldest(sent.Count);
        Sit(line, now, returns: false);
        (comesSince, IsBehind) = (now, false);
    }

    /// <summary>The backend has begun anew: he had been there, and is away since now.</summary>
    public void WasHere(double now)
    {
        HasJoined = HasMet = HasTeam = true;
        BeAway(now);
    }

    public void Arrive() => (comesSince, HasArrived) = (double.NaN, true);

    public void Leave(double now)
    {
        Line = null;
        BeAway(now);
    }

    public void BeAway(double now)
    {
        if (!IsAway) awaySince = now;
    }

    public void BeBack(double now)
    {
        if (IsAway) used += now - awaySince;
        awaySince = double.NaN;
    }

    /// <summary>Sends now, or keeps it for the player's return. Each gets a number of its own, one more than the last.</summary>
    public void Send(Envelope envelope)
    {
        envelope.ServerSeqNum = firstNumber + sent.Count;
        sent.Add(envelope);
        bytes += envelope.CalculateSize();
        if (sent.Count > Kept || bytes > KeptBytes) ForgetOldest(sent.Count / 2);
        if (silentUntil == 0) Line?.Send(envelope);
    }

    /// <summary>A word of the backend's own. Who has no line to number it has one that nobody uses.</summary>
    public void Answer(Envelope envelope)
    {
        envelope.AckId = Line?.Memory.NewAckId() ?? 10000 + Random.Shared.Next(1, int.MaxValue / 2);
        Send(envelope);
    }

    private void ForgetOldest(int count)
    {
        bytes -= sent.Take(count).Sum(static each => each.CalculateSize());
        sent.RemoveRange(0, count);
        firstNumber += count;
    }

    /// <summary>Sends again what came after this number.</summary>
    public void Replay(int last)
    {
        // He has that number from an earlier run of the backend.
        if (last >= firstNumber + sent.Count) last = 0;
        silentUntil = 0;
        if (Line == null) return;
        for (var i = Math.Clamp(last + 1 - firstNumber, 0, sent.Count); i < sent.Count; i++) Line.Send(sent[i]);
    }

    /// <summary>A player who was back for a second without telling a number has got nothing at all.</summary>
    public void Tick(double now)
    {
        if (silentUntil > 0 && now >= silentUntil) Replay(0);
    }
}
