namespace Quorvale;

/// <summary>
/// The way out of this machine. A game that shall meet another in virtual time is given a simulated one instead,
/// with <c>game.Provide&lt;NetworkDevice&gt;(...)</c>, before anything connects.
/// </summary>
public class NetworkDevice
{
    public virtual IHttpAdapter Http { get; } = new HttpRequestAdapter();

    public virtual ISocketAdapter NewSocket() => new UdpSocketAdapter();
}
