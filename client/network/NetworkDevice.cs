using System.Net;
using System.Net.Security;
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
    private UdpClient? ear;

    public virtual IHttpAdapter Http => http ??= new HttpRequestAdapter(AppConfig.Servers);

    public void Dispose()
    {
        http?.Dispose();
        ear?.Dispose();
    }

    /// <summary>The next call of a game in this house, and the machine from which it comes.</summary>
    public virtual async Task<(byte[] Call, string From)> HearCall()
    {
        if (ear == null)
        {
            ear = new UdpClient(AddressFamily.InterNetwork);
            // Several games on one machine hear the same calls.
            ear.Client.SetSocketOption(SocketOptionLevel.Socket, SocketOptionName.ReuseAddress, true);
            ear.Client.Bind(new IPEndPoint(IPAddress.Any, House.Port));
        }
        var heard = await ear.ReceiveAsync();
        return (heard.Buffer, heard.RemoteEndPoint.Address.ToString());
    }

    public virtual ISocketAdapter NewSocket() => new SocketChoice(new UdpSocketAdapter(), new WebSocketAdapter());

    public virtual async Task<Stream> OpenPresence(string host, int port)
    {
        var servers = AppConfig.Servers;
        using var patience = new CancellationTokenSource(TimeSpan.FromSeconds(AppConfig.DefaultSocketTimeoutSec));
        var socket = new Socket(SocketType.Stream, ProtocolType.Tcp) { NoDelay = true, SendTimeout = AppConfig.DefaultSocketTimeoutSec * 1000 };
        try
        {
            await socket.ConnectAsync(host, port, patience.Token);
            Heartbeat.Watch(socket);
            var line = new NetworkStream(socket, ownsSocket: true);
            if (Seal.IsHere(host)) return line;
            var cover = new SslStream(line, leaveInnerStreamOpen: false, (_, certificate, _, _) => certificate != null && servers.Knows(Seal.Of(certificate)));
            await cover.AuthenticateAsClientAsync(new SslClientAuthenticationOptions { TargetHost = host }, patience.Token);
            return cover;
        }
        catch
        {
            socket.Dispose();
            throw;
        }
    }
}
