using ONDEX;
using Quorvale.Engine;

namespace Quorvale;

public sealed class GamePage(SettingWindowV2 window) : SettingsPage(window)
{
    private const float SecondsToRestart = 2;

    public override void Build()
    {
        Picture();
        float[] scales = [0.6f, 0.8f, 1];
        var scale = DeviceIdentification.Instance.RenderScale;
        Choice(SettingTabs.Game, 5, "SHARPNESS", "Soft runs faster, full shows more detail.", ["Soft", "Fine", "Full"],
            Array.IndexOf(scales, scales.MinBy(each => MathF.Abs(each - scale))), index => DeviceIdentification.Instance.RenderScale = scales[index]);
        Switch("FULL SCREEN", "F11 does the same at any time.", FullScreen.IsOn, static on => FullScreen.IsOn = on);
        Switch("SCREEN SHAKE", "The screen shakes on big hits.", Settings.isHaptic, on =>
        {
            Settings.SetValue(1, SettingTabs.Game, on);
            if (on) Window.Tremble();
        });
        Switch("SKIP REPLAYS", "A click skips replays and celebrations.", Settings.skipsFilms, static on => Settings.skipsFilms = on);
        var highlights = Line("HIGHLIGHTS", "Watch a match's best moments again.").Controls;
        new Button(highlights, "SAVED MATCHES", ShowKeptMatches, Role.Secondary) { Size = new(310, 74), Style = Style.Label };
        _ = new Toggle(highlights, Settings.hasHighlights, static on => Settings.hasHighlights = on, "highlights");
        Buttons("DOWNLOADS", "What the game has saved on this computer.", ("SHOW", ShowDownloads));
        Switch("REMINDERS", "Tells you when a kit is ready, even after you quit.", Settings.hasReminders, static on => Settings.hasReminders = on);
        if (AppConfig.IsAnybodyAt(AppConfig.SupportAddress))
            Buttons("HELP", "Found a problem, or have an idea?", ("ANSWERS", () => Window.Legal.Open(LegalPage.Answers)), ("SUPPORT", OnSupport),
                ("FEEDBACK", () => WriteMail("An idea for Quorvale")));
        else Buttons("HELP", "What players ask most often.", ("ANSWERS", () => Window.Legal.Open(LegalPage.Answers)));
        // Stars that nobody adds up are not asked for.
        if (Settings.isAnalytics) Buttons("STARS", "How many stars would you give the game?", ("RATE IT", Review));
    }

    /// <summary>What is too much for this machine is there to be seen, and says so.</summary>
    private void Picture()
    {
        var (now, best) = (Settings.qualityType, DeviceIdentification.Best);
        var row = Line("GRAPHICS", $"{DeviceIdentification.Recommended} runs best here.").Controls;
        foreach (var type in Enum.GetValues<QualityType>())
        {
            _ = new Button(row, type.ToString().ToUpperInvariant(), () =>
            {
                if (type > best) SettingWindowV2.ShowToast(ToastIcon.Error, "THIS SETTING IS NOT SUPPORTED FOR THIS DEVICE");
                else if (type != now) AskForQuality(type);
            }, type == now ? Role.Secondary : type > best ? Role.Disabled : Role.Plain) { Size = new(176, 74), Style = Style.Label, Name = $"picture {type}" };
        }
    }

    private void ShowKeptMatches()
    {
        // Impatient fingers click once more while the settings leave.
        if (UIFrame.Instance!.IsWindowOpen(nameof(UIController.UIWindowName.HighlightHistoryWindlow))) return;
        Window.LeaveForAWhile();
        UIFrame.Instance.OpenWindow(UIController.UIWindowName.HighlightHistoryWindlow);
    }

    private void ShowDownloads()
    {
        Window.LeaveForAWhile();
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.UIDownloadWindow);
    }

    /// <summary>Grounds and figures are made for one quality: the game begins anew with another.</summary>
    private void AskForQuality(QualityType type)
    {
        Window.Ask.Open("CHANGE GRAPHICS?", $"The game restarts with {type.ToString().ToLowerInvariant()} quality.", () =>
        {
            Signals.Get<SettingWindowSignals>().Dispatch((int)type);
            Window.RefreshContent();
            GenericLoadingPanel.Instance.ShowLoading();
            Preferences.Save();
            Window.Root.After(SecondsToRestart, static () =>
            {
                GenericLoadingPanel.Instance.HideLoading();
                AppService.Instance.Restart();
            }).InRealTime();
        });
    }

    /// <summary>Whoever shall help wants to know what the game runs on, and what it has written down.</summary>
    private static void OnSupport() => WriteMail("Help", $"""

        Quorvale {AppConfig.Version}, {Device.Instance.System}, {Device.Instance.Model}, {Settings.qualityType}, {UserSession.Instance.PlayerVID}
        {(Log.File == "" ? "" : $"Please add this file: {Log.File}")}
        """);

    private static void WriteMail(string subject, string text = "") =>
        Browser.OpenURL($"mailto:{AppConfig.SupportAddress}?subject={Uri.EscapeDataString(subject)}{(text == "" ? "" : "&body=" + Uri.EscapeDataString(text.ReplaceLineEndings("\r\n")))}");

    private static void Review() => ONDEXHandler.InAppReviewClient.RequestInAppReview(InAppReviewMode.Default, "", null);
}
