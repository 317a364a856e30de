using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;
using Api;

namespace Quorvale.Backend;

/// <summary>Tells the games in the same house, once a second, that they may come in.</summary>
internal sealed class HouseCall : IDisposable
{
    private readonly UdpClient caller = new(AddressFamily.InterNetwork) { EnableBroadcast = true };
    private readonly CancellationTokenSource ended = new();

    /// <param name="address">Where the backend answers: a call goes no further.</param>
    public HouseCall(House house, IPAddress address)
    {
        House = house;
        _ = Call(address);
    }

    public House House { get; set; }

    public void Dispose()
    {
        ended.Cancel();
        caller.Dispose();
    }

    private async Task Call(IPAddress address)
    {
        try
        {
            while (true)
            {
                var call = House.ToCall();
                foreach (var all in Everybody(address))
                    try { await caller.SendAsync(call, new IPEndPoint(all, House.Port), ended.Token); }
                    // That part of the house has no line just now.
                    catch (SocketException) { }
                await Task.Delay(1000, ended.Token);
            }
        }
        catch (Exception error) when (error is OperationCanceledException or ObjectDisposedException) { }
    }

    /// <summary>The address under which all machines of a net hear: its own bits, and ones for the rest.</summary>
    private static IEnumerable<IPAddress> Everybody(IPAddress address) => NetworkInterface.GetAllNetworkInterfaces()
        .Where(static net => net.OperationalStatus is OperationalStatus.Up or OperationalStatus.Unknown)
        .SelectMany(static net => net.GetIPProperties().UnicastAddresses)
        .Where(own => own.Address.AddressFamily == AddressFamily.InterNetwork
            && (address.Equals(IPAddress.Any) || IPAddress.IsLoopback(own.Address) == IPAddress.IsLoopback(address)))
        .Select(static own =>
            new IPAddress([.. own.Address.GetAddressBytes().Zip(own.IPv4Mask.GetAddressBytes(), static (part, mask) => (byte)(part | ~mask))])).Distinct();
}
