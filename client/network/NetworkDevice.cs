using System.Net.Sockets;
using Api;

namespace Quorvale;

/// <summary>
/// The way out of this machine. A game that shall meet another in virtual time is given a simulated one instead,
/// with <c>game.Provide&lt;NetworkDevice&gt;(...)</c>, before anything connects.
/// </summary>
public class NetworkDevice : IDisposable
{
    private HttpRequestAdapter? http;

    public virtual IHttpAdapter Http => http ??= new HttpRequestAdapter();

    public void Dispose() => http?.Dispose();

    public virtual ISocketAdapter NewSocket() => new UdpSocketAdapter();

    public virtual async Task<Stream> OpenPresence(string host, int port)
    {
        using var patience = new CancellationTokenSource(TimeSpan.FromSeconds(AppConfig.DefaultSocketTimeoutSec));
        var socket = new Socket(SocketType.Stream, ProtocolType.Tcp) { NoDelay = true, SendTimeout = AppConfig.DefaultSocketTimeoutSec * 1000 };
        try
        {
            await socket.ConnectAsync(host, port, patience.Token);
            Heartbeat.Watch(socket);
            return new NetworkStream(socket, ownsSocket: true);
        }
        catch
        {
            socket.Dispose();
            throw;
        }
    }
}
