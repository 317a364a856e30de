using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;

namespace Quorvale.Backend;

/// <summary>So much a second, and for a moment a little more. Whoever wants more than that has to wait.</summary>
internal sealed class Allowance(double perSecond, double atOnce)
{
    private readonly Lock gate = new();
    private double spent;
    private long last = Environment.TickCount64;

    public bool IsUntouched => Spend(0) && spent == 0;

    public bool Spend(double amount = 1)
    {
        lock (gate)
        {
            var now = Environment.TickCount64;
            spent = Math.Max(0, spent - (now - last) * perSecond / 1000);
            last = now;
            if (spent + amount > atOnce) return false;
            spent += amount;
            return true;
        }
    }
}

/// <summary>
/// Lets nobody take the backend from the others: so many connections and requests from one address, and so many connections in all. A
/// backend that only serves its own machine counts nothing but the latter.
/// </summary>
internal sealed class Doorkeeper(bool isStrict)
{
    /// <summary>A whole class room may play behind one address.</summary>
    private const int ConnectionsOfOne = 64, Connections = 4096, RequestsASecond = 100, RequestsAtOnce = 500, MostAddresses = 10000;

    private readonly ConcurrentDictionary<IPAddress, int> open = new();
    private readonly ConcurrentDictionary<IPAddress, Allowance> requests = new();
    private int all;

    /// <summary>One line has as many addresses of the new kind as it likes: the first half of them tells whose they are.</summary>
    public static string Sender(IPAddress address)
    {
        if (address.IsIPv4MappedToIPv6) address = address.MapToIPv4();
        return address.AddressFamily == AddressFamily.InterNetworkV6 ? Convert.ToHexStringLower(address.GetAddressBytes().AsSpan(0, 8)) : address.ToString();
    }

    public bool Enter(IPAddress address)
    {
        var (everybody, own) = (Interlocked.Increment(ref all), open.AddOrUpdate(address, 1, static (_, count) => count + 1));
        if (everybody <= Connections && (!isStrict || own <= ConnectionsOfOne)) return true;
        Leave(address);
        return false;
    }

    public void Leave(IPAddress address)
    {
        Interlocked.Decrement(ref all);
        if (open.AddOrUpdate(address, 0, static (_, count) => count - 1) <= 0) open.TryRemove(new KeyValuePair<IPAddress, int>(address, 0));
    }

    /// <param name="effort">How many usual requests it is worth.</param>
    public bool MayAsk(IPAddress address, int effort = 1)
    {
        if (!isStrict) return true;
        if (requests.Count > MostAddresses)
            foreach (var (quiet, _) in requests.Where(static each => each.Value.IsUntouched)) requests.TryRemove(quiet, out _);
        return requests.GetOrAdd(address, static _ => new Allowance(RequestsASecond, RequestsAtOnce)).Spend(effort);
    }
}
