/*
 * Tells the player why he has to wait or update, with texts from the remote configuration. Init
 * sets up the popup for one kind of notice, and OnUpdate then turns the picture and counts down
 * where an end is known. OKAY hides the popup and lets the start go on through the action that
 * came with the properties. The survey button asks the backend for an address first, and opens it
 * if there is one.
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
    /// <summary>
    /// Degrees in a second, so a full turn takes 15 seconds. After 20 seconds, -480 % 360 leaves
    /// -120.
    /// </summary>
    private const float SlowTurn = 24;

    private Action? okAction;
    private bool startTimer;

    /// <summary>When it is over, if anybody has said so.</summary>
    private string End => !IsVisible ? "" : Properties!.infoPopup switch
    {
        AppInfoPopup.MaintenancePopup => Told.EndTime, AppInfoPopup.EarlyAccessEnd => Told.EarlyAccessEndTime, _ => "",
    };

    private static RemoteConfigData Told => RemoteConfigService.Instance.RemoteConfigData;

    protected override void OnPropertiesSet() => Init(Properties!.action, Properties.infoPopup);

    protected override void WhileHiding() => startTimer = false;

    protected override void OnUpdate()
    {
        // Somebody works on it.
        picture.Turn = startTimer ? -SlowTurn * (float)Time.RealNow % 360 : 0;
        // End is empty for a forced update, for the start of early access and while the popup is
        // hidden. The parse fails then, and the texts from Init stay as they are.
        if (!long.TryParse(End, CultureInfo.InvariantCulture, out var end)) return;
        var left = TimeUtils.GetTimeRemaining(end);
        // The countdown takes the place of the lead that Init wrote, and is written anew at each
        // update.
        subTitle.Text = ClockText.Padded(left);
        timer.Text = ClockText.Padded(left, hasUnits: false);
        timer.SetActive(timer.Text != "");
        // The clock's text may have become empty or come back, so the message's size is settled
        // again.
        ShareRoom();
    }

    /// <summary>What stands there alone stands there large.</summary>
    private void ShareRoom()
    {
        subTitle.SetActive(subTitle.Text != "");
        message.Style = subTitle.ActiveSelf ? Style.Label : Style.Heading;
    }

    private void Init(Action action, AppInfoPopup infoPopup)
    {
        okAction = action;
        startTimer = infoPopup == AppInfoPopup.MaintenancePopup;
        var (title, lead, texts) = infoPopup switch
        {
            AppInfoPopup.MaintenancePopup => (Told.MaintenanceTitle, "", new[] { Told.MaintenanceText1, Told.MaintenanceText2 }),
            AppInfoPopup.ForceUpdate => (Told.ForceUpdateTitleText, "", [Told.ForceUpdateText]),
            _ => (Told.EarlyAccessTitle, Told.EarlyAccessSubTitle, [Told.EarlyAccessDescription1, Told.EarlyAccessDescription2]),
        };
        popup.Title = title.ToUpperInvariant();
        // A lead that only repeats the title is dropped, and ShareRoom then gives the message the
        // larger style.
        subTitle.Text = lead == title ? "" : lead.ToUpperInvariant();
        // Empty texts go before the join, or they would leave blank lines: "A" and "" give just
        // "A".
        message.Text = string.Join('\n', texts.Where(static text => text != "")).ToUpperInvariant();
        picture.Pin = infoPopup switch { AppInfoPopup.MaintenancePopup => "cog", AppInfoPopup.ForceUpdate => "download", _ => "clock" };
        // Hidden until OnUpdate has read an end time, since the text may still be that of an
        // earlier notice.
        timer.SetActive(false);
        ShareRoom();
        ok.SetActive(infoPopup is AppInfoPopup.MaintenancePopup or AppInfoPopup.EarlyAccessStart);
        store.SetActive(infoPopup == AppInfoPopup.ForceUpdate);
        survey.SetActive(infoPopup == AppInfoPopup.EarlyAccessEnd);
    }

    private void OkAction()
    {
        Preferences.Set(Constants.MaintenanceKey, 1);
        UIFrame.Instance!.HidePanel(ScreenId);
        // The field is cleared before the call, so a second press runs nothing. Clearing it
        // afterwards could wipe out a new action, if this one shows the notice again.
        var action = okAction;
        okAction = null;
        action?.Invoke();
    }

    private static void ApplicationQuitAction() => Game.Current.Host.QuitRequested = true;
    private static void OnStoreBtn() => Browser.OpenURL(Told.StoreUrl);

    private async void TakeSurveyAction()
    {
        survey.IsEnabled = false;
        // Null means no answer, an empty string means no questions, and anything longer is opened.
        string? address = null;
        var trouble = "";
        try { address = await GetSurveyInfoFromAPI(); }
        catch (NobodyServesException error) { trouble = error.Message; }
        // The popup may have been destroyed during the wait, and its button must not be touched
        // then.
        if (IsDestroyed) return;
        survey.IsEnabled = true;
        if (address is { Length: > 0 }) Browser.OpenURL(address);
        else if (address == "") GenericToastMsg.Instance.ShowToast(ToastIcon.None, "THERE ARE NO QUESTIONS RIGHT NOW");
        else Trouble.Tell(trouble == "" ? Trouble.Words() : trouble);
    }

    /// <summary>The notice comes before the login, and the questions are asked by name: who has none yet is asked nothing.</summary>
    /// <returns>Nothing without an answer.</returns>
    private static async Task<string?> GetSurveyInfoFromAPI()
    {
        if (ApiService.Session == null)
        {
            var isCutOff = false;
            await AppConfig.Servers.GetReady();
            await NetworkService.ApiService.AuthenticateDeviceAsync(ApiService.DeviceKey, "", create: false, onError: error => isCutOff = error.IsCutOff);
            // Still no session: null if the connection was cut, which is told as trouble,
            // otherwise an empty string, which is told as no questions.
            if (ApiService.Session == null) return isCutOff ? null : "";
        }
        return (await UserSession.Instance.Surveys.GetSurveyDetailsFromApi())?.Address;
    }
}
