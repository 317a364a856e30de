using System.Net.Http.Headers;
using System.Net.Sockets;
using System.Text;
using Api;

namespace Quorvale;

/// <summary>One request as it goes out. It fails after <paramref name="TimeoutSec"/> seconds without an answer.</summary>
public readonly record struct HttpCall(string Method, string Address, string Authorization, string? Body, int TimeoutSec)
{
    /// <summary>Stays the same when the request is sent again.</summary>
    public string Number { get; init; } = "";
}

/// <summary>What came back, whatever the backend thought of it.</summary>
public readonly record struct HttpAnswer(int Status, string Text)
{
    public bool IsSuccess => Status is >= 200 and < 300;
}

public interface IHttpAdapter
{
    /// <summary>Fails where no answer came: no connection, or none in time.</summary>
    Task<HttpAnswer> SendAsync(HttpCall call);

    /// <summary>The file at an address, as it comes in. Fails where there is none.</summary>
    Task<Stream> OpenAsync(string address) => Task.FromException<Stream>(new HttpRequestException($"{address} cannot be reached."));
}

/// <param name="servers">Say which server a sealed line may lead to.</param>
public sealed class HttpRequestAdapter(ServerAddresses servers) : IHttpAdapter, IDisposable
{
    /// <summary>A slow line that loses a packet or two on the way still gets there.</summary>
    private static readonly TimeSpan LongestWay = TimeSpan.FromSeconds(8);

    // Matches go past any proxy too.
    private readonly HttpClient client = new(new SocketsHttpHandler
    {
        PooledConnectionLifetime = TimeSpan.FromMinutes(5), UseProxy = false,
        ConnectTimeout = LongestWay, ConnectCallback = Open,
        SslOptions = { RemoteCertificateValidationCallback = (_, certificate, _, _) => certificate != null && servers.Knows(Seal.Of(certificate)) },
    }) { Timeout = Timeout.InfiniteTimeSpan };

    public void Dispose() => client.Dispose();

    public async Task<HttpAnswer> SendAsync(HttpCall call)
    {
        using var request = new HttpRequestMessage(new HttpMethod(call.Method), call.Address);
        request.Headers.Accept.Add(new MediaTypeWithQualityHeaderValue("application/json"));
        request.Headers.TryAddWithoutValidation("Authorization", call.Authorization);
        if (call.Number != "") request.Headers.TryAddWithoutValidation(Routes.NumberHeader, call.Number);
        if (call.Body != null) request.Content = new StringContent(call.Body, Encoding.UTF8, "application/json");
        using var limit = new CancellationTokenSource(TimeSpan.FromSeconds(call.TimeoutSec));
        using var response = await client.SendAsync(request, limit.Token).ConfigureAwait(false);
        return new HttpAnswer((int)response.StatusCode, await response.Content.ReadAsStringAsync(limit.Token).ConfigureAwait(false));
    }

    /// <summary>Behind a covered screen nobody waits for a line that has fallen silent. One that only thinks for long is waited for.</summary>
    private static async ValueTask<Stream> Open(SocketsHttpConnectionContext to, CancellationToken patience)
    {
        var socket = new Socket(SocketType.Stream, ProtocolType.Tcp) { NoDelay = true };
        try
        {
            await socket.ConnectAsync(to.DnsEndPoint, patience);
            Heartbeat.Watch(socket, AppConfig.DefaultSocketTimeoutSec * 1000);
            return new NetworkStream(socket, ownsSocket: true);
        }
        catch
        {
            socket.Dispose();
            throw;
        }
    }

    public Task<Stream> OpenAsync(string address) => client.GetStreamAsync(address);
}
