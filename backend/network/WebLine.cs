using System.Net;
using System.Net.WebSockets;
using System.Threading.Channels;

namespace Quorvale.Backend;

/// <summary>The match channel of a game whose net lets no datagrams through: the same messages, over the line of the web server.</summary>
internal sealed class WebLine(WebSocket socket, Doorkeeper door, IPAddress from) : RealtimeLine
{
    /// <summary>A game that takes nothing for so long is gone.</summary>
    private const int MostWaiting = 1024;

    private static readonly TimeSpan Farewell = TimeSpan.FromSeconds(2);

    private readonly Channel<byte[]> waiting = Channel.CreateBounded<byte[]>(MostWaiting);
    private readonly Allowance talk = RealtimeServer.NewTalk();
    private readonly CancellationTokenSource patience = new(RealtimeServer.IntroductionMs);

    public override void Send(byte[] message)
    {
        if (!waiting.Writer.TryWrite(message)) Close();
    }

    public override void Close(byte[]? lastWord = null)
    {
        if (lastWord != null) waiting.Writer.TryWrite(lastWord);
        waiting.Writer.TryComplete();
    }

    /// <summary>Returns when the line has ended.</summary>
    public async Task Carry(Realtime realtime)
    {
        var speaking = Speak();
        try { await Listen(realtime); }
        catch (Exception error) when (error is WebSocketException or OperationCanceledException or IOException) { }
        finally
        {
            realtime.Closed(this);
            Close();
            await speaking;
            socket.Dispose();
        }
    }

    private async Task Listen(Realtime realtime)
    {
        var buffer = new byte[RealtimeServer.LongestMessage];
        for (var length = 0; length < buffer.Length;)
        {
            var part = await socket.ReceiveAsync(buffer.AsMemory(length), patience.Token);
            if (part.MessageType == WebSocketMessageType.Close || !door.MaySay(from, talk, part.Count)) return;
            length += part.Count;
            if (!part.EndOfMessage) continue;
            realtime.Receive(this, buffer[..length]);
            length = 0;
            // Now it is known who speaks.
            if (Player != "") patience.CancelAfter(Timeout.InfiniteTimeSpan);
        }
    }

    private async Task Speak()
    {
        try
        {
            await foreach (var message in waiting.Reader.ReadAllAsync())
                await socket.SendAsync(message, WebSocketMessageType.Binary, true, CancellationToken.None);
            if (socket.State is WebSocketState.Open or WebSocketState.CloseReceived)
                await socket.CloseOutputAsync(WebSocketCloseStatus.NormalClosure, null, CancellationToken.None);
        }
        catch (Exception error) when (error is WebSocketException or ObjectDisposedException or IOException or OperationCanceledException) { }
        // Whoever does not answer to the end is not waited for.
        finally { patience.CancelAfter(Farewell); }
    }
}
