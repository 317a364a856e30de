/*
 * Carries envelopes over a web socket whose work runs in the background. Connect starts Carry,
 * which opens the socket, lets Speak send what Send has queued and lets Listen parse what arrives.
 * Neither touches the flags or raises events: Carry and Listen queue actions, and Tick runs them
 * on its caller's thread. Each Connect has its own queue, channel and cancellation, so a line that
 * ends late cannot disturb its successor.
 */
using System.Collections.Concurrent;
using System.Net.WebSockets;
using System.Threading.Channels;
using Api;
using Google.Protobuf;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// The match's messages over the line by which the game asks for everything else. A lost packet holds up those behind it:
/// this is for nets that let no datagrams through.
/// </summary>
public sealed class WebSocketAdapter : ISocketAdapter
{
    /// <summary>
    /// In bytes, 262144, and for all parts of a message together.
    /// </summary>
    private const int LongestMessage = 256 * 1024;

    /// <summary>What came in, until the game asks for it. Each line has its own, so that an old one has no say any more.</summary>
    private ConcurrentQueue<Action> news = new();
    private Channel<byte[]> waiting = Channel.CreateUnbounded<byte[]>();
    private CancellationTokenSource end = new();

    public event Action? OnConnected;
    public event Action<int>? OnDisconnected;
    public event Action<Exception>? ReceivedError;
    public event Action<Envelope>? OnData;
    /// <summary>
    /// This way measures no latency, so handlers are accepted and never called.
    /// </summary>
    public event Action<double>? OnLatency { add { } remove { } }

    public bool IsConnected { get; private set; }
    public bool IsConnecting { get; private set; }
    public bool IsInitiated { get; private set; }

    /// <param name="host">The web server's own address counts: it is the same machine.</param>
    public void Connect(string host, int port, string token)
    {
        // Ends the former line and also puts a fresh queue into news, which the new line takes
        // over below.
        Close();
        (IsConnecting, IsInitiated, end, waiting) = (true, true, new(), Channel.CreateUnbounded<byte[]>());
        // Queued before the line exists; the channel keeps its order, so the token is the first
        // message sent.
        Send(new Envelope { AuthenticateSession = new AuthenticateSession { Token = token } }.ToByteArray());
        // Carry gets these as arguments because a later Connect replaces the fields while it may
        // still be running.
        var (servers, stop, told, saying) = (AppConfig.Servers, end.Token, news, waiting.Reader);
        // Cutting off four letters keeps the "s" of a secure address: "http" becomes "ws" and
        // "https" becomes "wss".
        var (address, knock) = ("ws" + servers.Api["http".Length..] + Routes.MatchLine, Seal.KnockWith(servers.ServerKey));
        _ = Task.Run(() => Carry(servers, address, knock, told, saying, stop), CancellationToken.None);
    }

    /// <summary>
    /// After Close, or once the end of the line has been handled, the channel is complete: TryWrite
    /// returns false and the message is dropped.
    /// </summary>
    public void Send(byte[] bytes) => waiting.Writer.TryWrite(bytes);

    public void Tick()
    {
        // A handler may call Close or Connect, which replaces news. The comparison then stops the
        // loop, and what is left of the old line is not told.
        var now = news;
        while (now == news && now.TryDequeue(out var each)) each();
    }

    public void Close()
    {
        // Must come before the notice below, which belongs in the new queue: the next Tick raises
        // it, ahead of anything a new line reports.
        news = new();
        // The next line may begin before this one has noticed its end.
        if (IsConnected || IsConnecting) news.Enqueue(() => OnDisconnected?.Invoke(0));
        IsConnected = IsConnecting = false;
        waiting.Writer.TryComplete();
        end.Cancel();
    }

    public void Dispose() => Close();

    private async Task Carry(ServerAddresses servers, string address, string knock, ConcurrentQueue<Action> told,
        ChannelReader<byte[]> saying, CancellationToken stop)
    {
        using var socket = new ClientWebSocket();
        var silence = TimeSpan.FromSeconds(AppConfig.DefaultSocketTimeoutSec);
        (socket.Options.KeepAliveInterval, socket.Options.KeepAliveTimeout) = (TimeSpan.FromSeconds(AppConfig.PingDefaultSec), silence);
        socket.Options.Proxy = null;
        // This callback alone decides on the certificate, and the platform's own findings are not
        // looked at: its seal must be one that servers knows.
        socket.Options.RemoteCertificateValidationCallback = (_, certificate, _, _) => certificate != null && servers.Knows(Seal.Of(certificate));
        socket.Options.SetRequestHeader("Authorization", knock);
        try
        {
            // The time limit covers only the connecting. Once that is done the source is disposed,
            // and only stop or the keep-alive ends a quiet line.
            using (var patience = CancellationTokenSource.CreateLinkedTokenSource(stop))
            {
                patience.CancelAfter(silence);
                await socket.ConnectAsync(new Uri(address), patience.Token);
            }
            // Queued before Listen starts, so OnConnected is raised before the first OnData.
            told.Enqueue(() =>
            {
                (IsConnected, IsConnecting) = (true, false);
                OnConnected?.Invoke();
            });
            using var over = CancellationTokenSource.CreateLinkedTokenSource(stop);
            _ = Speak(socket, saying, over.Token);
            // However listening ends, Speak is cancelled too, for it would otherwise go on waiting
            // for messages.
            try { await Listen(socket, told, stop); }
            finally { await over.CancelAsync(); }
        }
        catch (Exception error) when (error is WebSocketException or OperationCanceledException or IOException
            or InvalidOperationException or UriFormatException)
        {
            // After Close the cancellation was wanted and is no error. When the time limit for
            // connecting runs out, stop is not cancelled, and the error is told.
            if (!stop.IsCancellationRequested) told.Enqueue(() => ReceivedError?.Invoke(error));
        }
        // Follows a normal end as well as a caught error, then after ReceivedError. If Close came
        // first, this lands in a queue that Tick no longer reads, so OnDisconnected is not raised
        // twice.
        told.Enqueue(() =>
        {
            IsConnected = IsConnecting = false;
            waiting.Writer.TryComplete();
            OnDisconnected?.Invoke(0);
        });
    }

    private async Task Listen(ClientWebSocket socket, ConcurrentQueue<Action> told, CancellationToken stop)
    {
        var buffer = new byte[LongestMessage];
        // Parts are joined in the buffer: 1000 bytes and then 500 are parsed together as 1500, and
        // length returns to 0. A message that fills the buffer without ending stops the loop, and
        // with it the line.
        for (var length = 0; length < buffer.Length;)
        {
            var part = await socket.ReceiveAsync(buffer.AsMemory(length), stop);
            if (part.MessageType == WebSocketMessageType.Close) return;
            length += part.Count;
            if (!part.EndOfMessage) continue;
            try
            {
                // Parsed here and not in the queued action, because the next message overwrites
                // the buffer.
                var envelope = Envelope.Parser.ParseFrom(buffer, 0, length);
                told.Enqueue(() => OnData?.Invoke(envelope));
            }
            catch (InvalidProtocolBufferException error) { Log.Warn($"A message of the match server cannot be read: {error.Message}"); }
            length = 0;
        }
    }

    private static async Task Speak(ClientWebSocket socket, ChannelReader<byte[]> saying, CancellationToken stop)
    {
        try
        {
            // Each send is awaited before the next, since a web socket allows only one at a time.
            await foreach (var message in saying.ReadAllAsync(stop)) await socket.SendAsync(message, WebSocketMessageType.Binary, true, stop);
        }
        // Whoever listens notices it, too.
        catch (Exception error) when (error is WebSocketException or OperationCanceledException or IOException
            or ObjectDisposedException or InvalidOperationException)
        {
        }
    }
}
