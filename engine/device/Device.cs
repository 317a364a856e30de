using System.Net.NetworkInformation;
using System.Runtime.InteropServices;

namespace Quorvale.Engine;

/// <summary>What the game wants to know of the machine that it runs on.</summary>
public sealed class Device
{
    private string? id;

    public static Device Instance => Game.Service<Device>();

    /// <summary>
    /// The same at every start on this machine, and never the same on two. It is drawn at the first start and lies beside the
    /// preferences, since whoever loses it becomes a new player.
    /// </summary>
    public string Id => id ??= ReadOrDrawId();

    /// <summary>All memory of the machine. Never 0: an unknown size counts as plenty.</summary>
    public int MemoryMegabytes
    {
        get
        {
            var bytes = GC.GetGCMemoryInfo().TotalAvailableMemoryBytes;
            return bytes <= 0 ? 8192 : (int)Math.Min(bytes >> 20, int.MaxValue);
        }
    }

    public int RefreshRate => Game.Current.Host.RefreshRate;
    public string Model => $"{RuntimeInformation.OSArchitecture} desktop, {Environment.ProcessorCount} processors";
    public string System => RuntimeInformation.OSDescription;

    /// <summary>A name to greet its owner by.</summary>
    public string Name => Environment.MachineName;

    public string Clipboard
    {
        get => Game.Current.Host.Clipboard;
        set => Game.Current.Host.Clipboard = value;
    }

    /// <summary>Asked of the system each time.</summary>
    public NetworkWay NetworkWay
    {
        get
        {
            var used = Used();
            return used.Length == 0 ? NetworkWay.None : Array.TrueForAll(used, IsOfCarrier) ? NetworkWay.Carrier : NetworkWay.Local;
        }
    }

    private static NetworkInterface[] Used() => [.. NetworkInterface.GetAllNetworkInterfaces()
        .Where(static each => each.OperationalStatus == OperationalStatus.Up && each.GetIPProperties().GatewayAddresses.Count > 0)];

    /// <summary>A radio carries it to the net of the house, not a cable.</summary>
    public bool IsWireless => Used()
        .Any(static each => each.NetworkInterfaceType == NetworkInterfaceType.Wireless80211 || each.Name.StartsWith("wl", StringComparison.Ordinal));

    /// <summary>Linux calls all of them Ethernet, but names them by their kind.</summary>
    private static bool IsOfCarrier(NetworkInterface way) =>
        way.NetworkInterfaceType is NetworkInterfaceType.Wwanpp or NetworkInterfaceType.Wwanpp2 or NetworkInterfaceType.Ppp
        || way.Name.StartsWith("ww", StringComparison.Ordinal);

    /// <summary>Opens a page in the browser, or a letter in the mail program.</summary>
    public bool Open(string address) => Game.Current.Host.OpenAddress(address);

    private static string ReadOrDrawId()
    {
        var path = Files.BesideData("device");
        try
        {
            if (Files.ReadText(path)?.Trim() is { Length: 32 } known && known.All(char.IsAsciiHexDigit)) return known;
            var drawn = Guid.NewGuid().ToString("n");
            Files.Write(path, drawn);
            return drawn;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Error($"The name of this device cannot be kept, so the next start will be a new player's: {error.Message}");
            return Guid.NewGuid().ToString("n");
        }
    }
}

/// <summary>How this machine reaches the net: not at all, by somebody who counts each byte, or by a net in the house.</summary>
public enum NetworkWay { None, Carrier, Local }
