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
        if (channel != null && now != isConnected) InternetStatusChanged?.Invoke(now);
        isConnected = now;
    }

    public static bool GetConnectedStatus => connected;

    /// <summary>Nothing where it looks already.</summary>
    public void BeginInternetCheck() => looking ??= Run(Look());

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

    protected override void OnCreated()
    {
        base.OnCreated();
        if (Instance == this) BeginInternetCheck();
    }

    private IEnumerable<Wait> Look()
    {
        while (true)
        {
            Refresh();
            yield return Wait.RealSeconds(internetTimeInterval);
        }
    }
}
