using Quorvale.Engine;

namespace Quorvale;

/// <summary>Knows whether the realtime channel is open. Screens ask before they do what needs it.</summary>
public sealed class InternetChecker : Singleton<InternetChecker>
{
    private float interval = AppConfig.LobbyInternetCheckDelay;
    private Routine? loop;
    private Action<bool>? changed;
    private bool isConnected;

    /// <summary>The answer of the last look, never older than a few seconds.</summary>
    public static bool connected => Instance.isConnected;

    public static bool GetConnectedStatus() => connected;

    /// <summary>Hears the new state before <see cref="connected"/> tells it. Nobody hears it twice.</summary>
    public static void RegisterEvent(Action<bool>? listener)
    {
        Instance.changed -= listener;
        Instance.changed += listener;
    }

    public static void UnRegisterEvent(Action<bool>? listener) => Instance.changed -= listener;

    public static void ShowNoNetworkToastMsg() => UIFrame.Instance?.ShowPanel(UIController.UIPanelName.ToastMsgPanel,
        new ToastMsgPanelProperties(ToastIcon.Error, "CHECK YOUR INTERNET CONNECTION", 1.5f));

    /// <summary>Looks every so many seconds from now on; <see cref="AppConfig.StopInternetCheck"/> ends it and forgets all listeners.</summary>
    public void ChangeInternetCheckState(float period)
    {
        loop?.Stop();
        interval = period;
        if (period == AppConfig.StopInternetCheck) changed = null;
        else loop = Run(Look());
    }

    /// <summary>Looks at once, where the answer decides what the player is told.</summary>
    public void Refresh()
    {
        var now = Game.Current.Find<NetworkService>()?.IsConnected ?? false;
        if (now != isConnected) changed?.Invoke(now);
        isConnected = now;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        loop = Run(Look());
    }

    private IEnumerable<Wait> Look()
    {
        while (true)
        {
            Refresh();
            yield return Wait.RealSeconds(interval);
        }
    }
}
