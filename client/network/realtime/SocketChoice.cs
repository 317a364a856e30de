/*
 * Hands each call to one of several socket adapters and passes on the events of them all. The
 * adapter at index chosen gets Connect, Send, Tick and Close. Only Connect moves that index, and
 * it does so when no OnConnected has come since the Connect before.
 */
using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// Several ways to the match server, the best one first. Where one never gets through, the next is tried; one that did is taken again when it breaks.
/// </summary>
public sealed class SocketChoice : ISocketAdapter
{
    private readonly ISocketAdapter[] ways;
    private int chosen;
    private bool gotThrough;

    public SocketChoice(params ISocketAdapter[] ways)
    {
        this.ways = ways;
        // Registered before any outside handler can be, so gotThrough is already true when others
        // hear OnConnected.
        foreach (var way in ways) way.OnConnected += () => gotThrough = true;
    }

    /// <summary>
    /// Handlers hang on every way at once, so they need not move when chosen does.
    /// </summary>
    public event Action? OnConnected { add { foreach (var way in ways)
        way.OnConnected += value;
    } remove { foreach (var way in ways) way.OnConnected -= value; } }
    public event Action<int>? OnDisconnected { add { foreach (var way in ways)
        way.OnDisconnected += value;
    } remove { foreach (var way in ways) way.OnDisconnected -= value; } }
    public event Action<Exception>? ReceivedError { add { foreach (var way in ways)
        way.ReceivedError += value;
    } remove { foreach (var way in ways) way.ReceivedError -= value; } }
    public event Action<Envelope>? OnData { add { foreach (var way in ways) way.OnData += value; } remove { foreach (var way in ways) way.OnData -= value; } }
    public event Action<double>? OnLatency { add { foreach (var way in ways)
        way.OnLatency += value;
    } remove { foreach (var way in ways) way.OnLatency -= value; } }

    public bool IsConnected => Way.IsConnected;
    public bool IsConnecting => Way.IsConnecting;
    public bool IsInitiated { get; private set; }

    private ISocketAdapter Way => ways[chosen];

    public void Connect(string host, int port, string token)
    {
        // The first Connect stays with way 0. With two ways and no success the next calls take 1,
        // then 0 again. After a success the same way gets one more try, because gotThrough is
        // reset below.
        if (IsInitiated && !gotThrough)
        {
            chosen = (chosen + 1) % ways.Length;
            Log.Info($"The match server does not answer: now by {Way.GetType().Name}.");
        }
        (IsInitiated, gotThrough) = (true, false);
        Way.Connect(host, port, token);
    }

    public void Send(byte[] bytes) => Way.Send(bytes);
    public void Tick() => Way.Tick();
    public void Close() => Way.Close();

    public void Dispose()
    {
        foreach (var way in ways) way.Dispose();
    }
}
