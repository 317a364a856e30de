using System.Globalization;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Nobody plays before they agreed to the terms. They are asked once.</summary>
public sealed partial class TermsPopup : APanelController
{
    private const string OfferEnd = Constants.PlayerPrefNames.InventoryOfferEndTimer;

    protected override void OnPropertiesSet()
    {
        // After an update everybody is asked once more.
        (popup.Title, greeting.Text) = UserSession.Instance.UserId != ""
            ? ("WELCOME BACK!", $"Quorvale {AppConfig.Version} is here! Two things before you play:")
            : ("WELCOME!", "Two quick things before your first ball:");
        // He agrees by going on, as the greeting says; whoever doesn't switches it off.
        age.IsOn = terms.IsOn = true;
        Warn(false);
        page.SetActive(false);
    }

    protected override void AddListeners()
    {
        age.Changed += _ => OnValueChanged();
        terms.Changed += _ => OnValueChanged();
    }

    private void OnValueChanged() => Warn(!age.IsOn || !terms.IsOn);

    private void Warn(bool on) => (greeting.Opacity, warning.Opacity) = on ? (0, 1) : (1, 0);

    private void OnClickContinueBtn()
    {
        if (!age.IsOn || !terms.IsOn)
        {
            Warn(true);
            warning.Punch();
            return;
        }
        PushNotificationManager.Instance.ScheduleAutoNotification();
        Preferences.Set(Constants.TermsKey, 1);
        if (!Preferences.Has(OfferEnd)) Preferences.Set(OfferEnd, AppService.ServerTime.AddDays(7).ToString("O", CultureInfo.InvariantCulture));
        AnalyticsDetail.GameLauch();
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.AuthPopup);
        UIFrame.Instance.HidePanel(UIController.UIPanelName.TermsPopup);
    }
}
