using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Knows whether the realtime channel is open. Screens ask before they do what needs it.</summary>
public sealed class InternetChecker : Singleton<InternetChecker>
{
    private Action<bool>? InternetStatusChanged;
    private Routine? looking;
    private NetworkService? heard;
    private float internetTimeInterval = AppConfig.LobbyInternetCheckDelay;
    private bool isConnected;

    /// <summary>The answer of the last look, never older than a few seconds.</summary>
    public static bool connected => Instance.isConnected;

    /// <summary>Why a request has failed, in words: nobody is sent to look after a line that is there.</summary>
    public static string Fault => connected ? Constants.Errors.ServerErrorPopup : Constants.Errors.NetworkOfflinePopup;

    /// <summary>Hears the new state before <see cref="connected"/> tells it. Nobody hears it twice who asks twice.</summary>
    public static void RegisterEvent(Action<bool>? listener)
    {
        Instance.InternetStatusChanged -= listener;
        Instance.InternetStatusChanged += listener;
    }

    public static void UnRegisterEvent(Action<bool>? listener) => Instance.InternetStatusChanged -= listener;

    public static void ShowNoNetworkToastMsg() => UIFrame.Instance?.ShowPanel(UIController.UIPanelName.ToastMsgPanel,
        new ToastMsgPanelProperties(ToastIcon.Error, "CHECK YOUR INTERNET CONNECTION", 1.5f));

    /// <summary>Looks at once, where the answer decides what the player is told.</summary>
    public void Refresh()
    {
        var channel = Game.Current.Find<NetworkService>();
        if (channel != null && channel != heard)
        {
            // Nobody is told that he has no line in the seconds after it came back.
            heard = channel;
            channel.Connected += Refresh;
        }
        var now = channel?.IsConnected ?? false;
        if (channel != null) Become(now);
        else isConnected = false;
    }

    public static bool GetConnectedStatus => connected;

    /// <summary>Nothing where it looks already.</summary>
    public void BeginInternetCheck() => looking ??= Run(PingThisWebRequestSocket());

    /// <summary>Whoever listened has to ask again.</summary>
    public void StopInternetCheck()
    {
        InternetStatusChanged = null;
        looking?.Stop();
        looking = null;
    }

    /// <param name="period">Seconds from one look to the next, or <see cref="AppConfig.StopInternetCheck"/>.</param>
    public void ChangeInternetCheckState(float period)
    {
        internetTimeInterval = period;
        if (period == AppConfig.StopInternetCheck) StopInternetCheck();
        else BeginInternetCheck();
    }

    /// <summary>One more look at the line of matches, now.</summary>
    public void StartCheckConnection() => Refresh();

    /// <summary>Whether the backend answers a plain question, however its line for matches is.</summary>
    public static async Task<bool> Answers()
    {
        try { return await Ask(); }
        catch (Exception error) when (error is HttpRequestException or OperationCanceledException or IOException) { return false; }
    }

    /// <summary>The backend's machine is there, and says that no backend runs on it.</summary>
    public static async Task<bool> HasEnded()
    {
        try { await Ask(); }
        catch (HttpRequestException error) { return error.GetBaseException() is SocketException { SocketErrorCode: SocketError.ConnectionRefused }; }
        catch (Exception error) when (error is OperationCanceledException or IOException) { }
        return false;
    }

    private static async Task<bool> Ask()
    {
        const int limit = 5;
        return (await Game.Service<NetworkDevice>().Http.SendAsync(new HttpCall("GET", AppConfig.Servers.Api + Api.Routes.ServerHealthCheck.Path,
            "Bearer " + UserSession.Instance.Session?.AuthToken, null, limit))).IsSuccess;
    }

    /// <summary>The same as the answer to whoever asks, until the next look.</summary>
    public async Task PingThisWebRequest()
    {
        Become(await Answers());
        _ = this.After(internetTimeInterval, Refresh);
    }

    /// <summary>Whether its machine can be reached at all.</summary>
    public async Task DoPing()
    {
        Become(await Game.Service<NetworkVerifier>().DoPing());
        _ = this.After(internetTimeInterval, Refresh);
    }

    private void Become(bool now)
    {
        if (now != isConnected) InternetStatusChanged?.Invoke(now);
        isConnected = now;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        if (Instance == this) BeginInternetCheck();
    }

    private IEnumerable<Wait> PingThisWebRequestSocket()
    {
        while (true)
        {
            Refresh();
            yield return Wait.RealSeconds(internetTimeInterval);
        }
    }
}

/// <summary>The net below all of the game's own lines: does the backend's machine send an echo?</summary>
public sealed class NetworkVerifier
{
    private const int Limit = 10000, Bytes = 32, Hops = 64;

    private bool status;

    public async Task<bool> DoPing() => status = await GetIPAddress() is { } ipAdd && await PingThis(ipAdd);

    private static async Task<IPAddress?> GetIPAddress()
    {
        try { return (await Dns.GetHostAddressesAsync(AppConfig.Servers.SocketHost, AddressFamily.InterNetwork)).FirstOrDefault(); }
        catch (SocketException) { return null; }
    }

    /// <summary>Who is late is not gone: then the last answer holds.</summary>
    private async Task<bool> PingThis(IPAddress ipAdd)
    {
        try
        {
            using var ping = new Ping();
            var answer = await ping.SendPingAsync(ipAdd, Limit, new byte[Bytes], new PingOptions(Hops, dontFragment: true));
            return answer.Status == IPStatus.Success || answer.Status == IPStatus.TimedOut && status;
        }
        catch (Exception error) when (error is PingException or PlatformNotSupportedException) { return false; }
    }
}
