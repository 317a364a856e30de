using Api;

namespace Quorvale;

/// <summary>
/// The connection that carries a match: envelopes arrive whole and in the order of sending, as long as it holds. What was
/// on its way when it broke is lost. All events come out of <see cref="Tick"/>.
/// </summary>
public interface ISocketAdapter : IDisposable
{
    event Action? OnConnected;

    /// <summary>Hears the socket's error code.</summary>
    event Action<int>? OnDisconnected;
    event Action<Exception>? ReceivedError;
    event Action<Envelope>? OnData;

    /// <summary>Milliseconds.</summary>
    event Action<double>? OnLatency;

    bool IsConnected { get; }
    bool IsConnecting { get; }

    /// <summary>A connection was tried at least once.</summary>
    bool IsInitiated { get; }

    /// <param name="token">The player's login: the first message on every connection tells it.</param>
    void Connect(string host, int port, string token);
    void Send(byte[] bytes);
    void Tick();
    void Close();
}
