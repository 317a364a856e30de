using System.Net.Sockets;

namespace Api;

/// <summary>
/// Lets both ends of a line notice within two seconds that it is broken. Each says something twice a second; the system answers it, also while the
/// program is busy, and gives the line up where no answer comes.
/// </summary>
public static class Heartbeat
{
    public const double Seconds = 0.5;

    /// <summary>Linux: so many milliseconds may what was sent go without an answer.</summary>
    private const int Tcp = 6, UserTimeout = 18, Patience = 1200;

    /// <param name="patience">Milliseconds.</param>
    public static void Watch(Socket socket, int patience = Patience)
    {
        socket.SetSocketOption(SocketOptionLevel.Socket, SocketOptionName.KeepAlive, true);
        socket.SetSocketOption(SocketOptionLevel.Tcp, SocketOptionName.TcpKeepAliveTime, 1);
        socket.SetSocketOption(SocketOptionLevel.Tcp, SocketOptionName.TcpKeepAliveInterval, 1);
        socket.SetSocketOption(SocketOptionLevel.Tcp, SocketOptionName.TcpKeepAliveRetryCount, patience / 1000);
        if (OperatingSystem.IsLinux()) socket.SetRawSocketOption(Tcp, UserTimeout, BitConverter.GetBytes(patience));
    }
}
