using System.Net.Sockets;

namespace Api;

/// <summary>Lets both ends of a line notice within two seconds that it is broken, also while neither says anything.</summary>
public static class Heartbeat
{
    private const int Seconds = 1, Attempts = 1;

    /// <summary>Linux: so many milliseconds may what was sent go without an answer.</summary>
    private const int Tcp = 6, UserTimeout = 18, Patience = 1800;

    public static void Watch(Socket socket)
    {
        socket.SetSocketOption(SocketOptionLevel.Socket, SocketOptionName.KeepAlive, true);
        socket.SetSocketOption(SocketOptionLevel.Tcp, SocketOptionName.TcpKeepAliveTime, Seconds);
        socket.SetSocketOption(SocketOptionLevel.Tcp, SocketOptionName.TcpKeepAliveInterval, Seconds);
        socket.SetSocketOption(SocketOptionLevel.Tcp, SocketOptionName.TcpKeepAliveRetryCount, Attempts);
        if (OperatingSystem.IsLinux()) socket.SetRawSocketOption(Tcp, UserTimeout, BitConverter.GetBytes(Patience));
    }
}
