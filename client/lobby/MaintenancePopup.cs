/*
 * Tells the player why the game does not start yet, in one of four kinds of notice worded by the
 * remote configuration. OnPropertiesSet chooses words and buttons and keeps the caller's action,
 * OnUpdate counts down while the timer shows, and OkAction closes the panel and hands control to
 * that action. The widgets come from Build, which has to run before the properties are set.
 */
using System.Globalization;
using Quorvale.Engine;

namespace Quorvale;

public enum AppInfoPopup { MaintenancePopup, EarlyAccessStart, EarlyAccessEnd, ForceUpdate }

/// <param name="action">How the start goes on once the player has read the notice.</param>
public sealed class MaintenanceProperty(Action action, AppInfoPopup infoPopup) : PanelProperties
{
    public Action action { get; } = action;
    public AppInfoPopup infoPopup { get; } = infoPopup;
}

/// <summary>Why the game does not begin yet: maintenance, a new version, or the time of early access.</summary>
public sealed partial class MaintenancePopup : APanelController<MaintenanceProperty>
{
    private Action? okAction;

    protected override void OnPropertiesSet()
    {
        var told = RemoteConfigService.Instance.RemoteConfigData;
        okAction = Properties!.action;
        // The last value says whether OKAY is offered. A forced update leaves UPDATE and QUIT, the
        // end of early access only QUIT; the default arm serves EarlyAccessStart.
        var (title, text, more, canGoOn) = Properties.infoPopup switch
        {
            AppInfoPopup.MaintenancePopup => (told.MaintenanceTitle, told.MaintenanceText1, told.MaintenanceText2, true),
            AppInfoPopup.ForceUpdate => (told.ForceUpdateTitleText, told.ForceUpdateText, "", false),
            AppInfoPopup.EarlyAccessEnd => (told.EarlyAccessTitle, told.EarlyAccessDescription1, told.EarlyAccessDescription2, false),
            _ => (told.EarlyAccessTitle, told.EarlyAccessDescription1, told.EarlyAccessDescription2, true),
        };
        popup.Title = title.ToUpperInvariant();
        // Trim takes away the line break that stays behind when the second text is empty.
        message.Text = $"{text}\n{more}".Trim().ToUpperInvariant();
        ok.SetActive(canGoOn);
        store.SetActive(Properties.infoPopup == AppInfoPopup.ForceUpdate);
        timer.SetActive(Properties.infoPopup == AppInfoPopup.MaintenancePopup);
    }

    protected override void OnUpdate()
    {
        // An end time that is no whole number leaves the timer with the text it had.
        if (!timer.IsActive || !long.TryParse(RemoteConfigService.Instance.RemoteConfigData.EndTime, CultureInfo.InvariantCulture, out var end)) return;
        timer.Text = GetDisplayTimer(TimeUtils.GetTimeRemaining(end));
    }

    /// <summary>The two largest units, each with two digits: 01D 05H. Nothing once the time is over.</summary>
    internal static string GetDisplayTimer(TimeSpan left)
    {
        var parts = new[] { (left.Days, "D"), (left.Hours, "H"), (left.Minutes, "M"), (left.Seconds, "S") };
        var first = Array.FindIndex(parts, static part => part.Item1 > 0);
        // Zero units are dropped after the two are taken: 1 day 5 hours gives "01D 05H", but 2
        // hours 0 minutes 9 seconds gives just "02H". A span of zero or less has no unit above 0
        // and gives "".
        return first < 0 ? "" : string.Join(' ', parts.Skip(first).Take(2).Where(static part => part.Item1 > 0).Select(static part => $"{part.Item1:00}{part.Item2}"));
    }

    private void OkAction()
    {
        Preferences.Set(Constants.MaintenanceKey, 1);
        UIFrame.Instance!.HidePanel(ScreenId);
        var action = okAction;
        // Emptied before the call, so that a second press starts nothing, and an action that opens
        // this notice anew does not lose the one it has just set.
        okAction = null;
        action?.Invoke();
    }

    private static void ApplicationQuitAction() => Game.Current.Host.QuitRequested = true;
    private static void OnStoreBtn() => Device.Instance.Open(RemoteConfigService.Instance.RemoteConfigData.StoreUrl);
}
