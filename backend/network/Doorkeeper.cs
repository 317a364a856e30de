using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;

namespace Quorvale.Backend;

/// <summary>So much a second, and for a moment a little more. Whoever wants more than that has to wait.</summary>
/// <param name="clock">Milliseconds; of this machine where there are no others.</param>
internal sealed class Allowance(double perSecond, double atOnce, Func<long>? clock = null)
{
    private readonly Lock gate = new();
    private double spent;
    private long last = Now(clock);

    public bool IsUntouched => Spend(0) && spent == 0;

    public bool Spend(double amount = 1)
    {
        lock (gate)
        {
            var now = Now(clock);
            spent = Math.Max(0, spent - (now - last) * perSecond / 1000);
            last = now;
            if (spent + amount > atOnce) return false;
            spent += amount;
            return true;
        }
    }

    private static long Now(Func<long>? clock) => clock?.Invoke() ?? Environment.TickCount64;
}

/// <summary>The same for each sender.</summary>
internal sealed class Allowances(double perSecond, double atOnce, Func<long>? clock = null)
{
    private const int Many = 10000;

    private readonly ConcurrentDictionary<string, Allowance> senders = new();

    public bool Spend(string sender, double amount = 1)
    {
        if (senders.Count > Many)
            foreach (var (quiet, _) in senders.Where(static each => each.Value.IsUntouched)) senders.TryRemove(quiet, out _);
        return senders.GetOrAdd(sender, _ => new Allowance(perSecond, atOnce, clock)).Spend(amount);
    }
}

/// <summary>
/// Lets nobody take the backend from the others: so many connections and requests from one address, and so many connections in all. A
/// backend that only serves its own machine counts nothing but the latter.
/// </summary>
internal sealed class Doorkeeper(bool isStrict, Func<long>? clock = null)
{
    /// <summary>A whole class room may play behind one address.</summary>
    private const int ConnectionsOfOne = 64, Connections = 4096, RequestsASecond = 100, RequestsAtOnce = 500;

    /// <summary>Bytes on open lines. Thirty matches need a tenth of it.</summary>
    private const int Talk = 256 * 1024, TalkAtOnce = 4 * 1024 * 1024;

    /// <summary>Whoever says many short things makes as much work as whoever says long ones. Games say a handful of them a second.</summary>
    private const int ShortMessage = 1024;

    private readonly ConcurrentDictionary<string, int> open = new();
    private readonly Allowances requests = new(RequestsASecond, RequestsAtOnce, clock), talk = new(Talk, TalkAtOnce, clock);
    private int all;

    /// <summary>One line has as many addresses of the new kind as it likes: the first half of them tells whose they are.</summary>
    public static string Sender(IPAddress address)
    {
        if (address.IsIPv4MappedToIPv6) address = address.MapToIPv4();
        return address.AddressFamily == AddressFamily.InterNetworkV6 ? Convert.ToHexStringLower(address.GetAddressBytes().AsSpan(0, 8)) : address.ToString();
    }

    public bool Enter(IPAddress address)
    {
        var (everybody, own) = (Interlocked.Increment(ref all), open.AddOrUpdate(Sender(address), 1, static (_, count) => count + 1));
        if (everybody <= Connections && (!isStrict || own <= ConnectionsOfOne)) return true;
        Leave(address);
        return false;
    }

    public void Leave(IPAddress address)
    {
        var sender = Sender(address);
        Interlocked.Decrement(ref all);
        if (open.AddOrUpdate(sender, 0, static (_, count) => count - 1) <= 0) open.TryRemove(new KeyValuePair<string, int>(sender, 0));
    }

    /// <param name="effort">How many usual requests it is worth.</param>
    public bool MayAsk(IPAddress address, int effort = 1) => !isStrict || requests.Spend(Sender(address), effort);

    /// <param name="line">What this one line may say.</param>
    /// <param name="bytes">How long the message is that has come.</param>
    public bool MaySay(IPAddress address, Allowance line, int bytes)
    {
        var weight = Math.Max(bytes, ShortMessage);
        return line.Spend(weight) && (!isStrict || talk.Spend(Sender(address), weight));
    }
}
