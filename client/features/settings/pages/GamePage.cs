/*
 * Fills the page on the game itself: a card for graphics, switches, and rows that lead to matches,
 * downloads, help and mail. Switches and sharpness take effect at once, but another quality is
 * asked about first and then restarts the game. Windows opened from here make the settings leave
 * for a while, and mail is handed to the browser as a mailto address.
 */
using ONDEX;
using Quorvale.Engine;

namespace Quorvale;

public sealed class GamePage(SettingWindowV2 window) : SettingsPage(window)
{
    /// <summary>
    /// How long the loading panel stays up between the choice of a quality and the restart.
    /// </summary>
    private const float SecondsToRestart = 2;

    public override void Build()
    {
        Picture();
        Switch("FULL SCREEN", "F11 does the same.", FullScreen.IsOn, static on => FullScreen.IsOn = on);
        Switch("SCREEN SHAKE", "The screen shakes on big hits.", Settings.isHaptic, on =>
        {
            // Written through SetValue with its item number, unlike the switches below, which set
            // their property directly.
            Settings.SetValue(1, SettingTabs.Game, on);
            // Whoever turns it on gets a sample at once, and turning it off stays still.
            if (on) Window.Tremble();
        });
        Switch("SKIP REPLAYS", "A click ends each of them.", Settings.skipsFilms, static on => Settings.skipsFilms = on);
        Switch("REMINDERS", "Tells you when a kit is ready.", Settings.hasReminders, static on => Settings.hasReminders = on);
        Switch("HIGHLIGHTS", "Keeps a match's best moments.", Settings.hasHighlights, static on => Settings.hasHighlights = on);
        Buttons("SAVED MATCHES", "Watch them again.", ("WATCH", ShowKeptMatches));
        Buttons("DOWNLOADS", "What is on this computer.", ("SHOW", ShowDownloads));
        // Stars that nobody adds up are not asked for.
        if (Settings.isAnalytics) Buttons("HELP", "Questions?", ("ANSWERS", ShowAnswers), ("RATE IT", Review));
        else Buttons("HELP", "What players ask most often.", ("ANSWERS", ShowAnswers));
        // Without somebody at the support address the whole row is left out, so both of its
        // buttons can count on one.
        if (AppConfig.IsAnybodyAt(AppConfig.SupportAddress))
            Buttons("WRITE TO US", "Found a problem, or have an idea?", ("SUPPORT", OnSupport), ("FEEDBACK", static () => WriteMail("An idea for Quorvale")));
    }

    private void ShowAnswers() => Window.Legal.Open(LegalPage.Answers);

    /// <summary>The same moment in each quality, and how many points it has. What is too much for this machine is there to be seen, and says so.</summary>
    private void Picture()
    {
        const float side = 24, high = 178;
        // Qualities are compared by their enum values, so these must rise with what they ask of
        // the machine: whatever is greater than best counts as too much.
        var (now, best) = (Settings.qualityType, DeviceIdentification.Best);
        var card = new WhitePlate(Items, "graphics") { Size = new(0, 292) };
        var words = new Row(card) { Place = Place.TopLeft(side, 12), Gap = 16 };
        _ = new Icon(words, "photo", 64);
        var lines = new Column(words) { Gap = 0, Across = Lean.Start };
        _ = new Label(lines, "GRAPHICS", Style.Label);
        _ = new Label(lines, $"{DeviceIdentification.Recommended} runs best here.", Style.Note, Colour.Quiet);
        var points = new Row(card) { Place = Place.TopRight(side, 10), Gap = 12 };
        _ = new Label(points, "SHARPNESS", Style.Label);
        float[] scales = [0.6f, 0.8f, 1];
        var scale = DeviceIdentification.Instance.RenderScale;
        // The scale in use need not be one of the three, so the nearest is marked: 0.85 is 0.05
        // away from 0.8 and 0.15 from 1, which gives index 1, "Fine". IndexOf finds it exactly,
        // because MinBy returns an element of the same array. The names must stay in the order of
        // the scales.
        Choose(points, SettingTabs.Game, 5, ["Soft", "Fine", "Full"], Array.IndexOf(scales, scales.MinBy(each => MathF.Abs(each - scale))),
            index => DeviceIdentification.Instance.RenderScale = scales[index]);
        var pictures = new Row(card) { Place = Place.AlongBottom(high, 20, side, side), Gap = 14, Across = Lean.Stretch };
        foreach (var type in Enum.GetValues<QualityType>())
            new QualityPicture(pictures, type, type == now, type > best) { Grow = 1 }.Clicked += () =>
            {
                // A picture beyond the machine can still be clicked, but answers with a toast
                // alone. The one in use does nothing, and any other asks first.
                if (type > best) SettingWindowV2.ShowToast(ToastIcon.Error, "THIS SETTING IS NOT SUPPORTED FOR THIS DEVICE");
                else if (type != now) AskForQuality(type);
            };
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
        // Nothing is changed until he agrees, since all of it stands in the callback.
        Window.Ask.Open("CHANGE GRAPHICS?", $"The game restarts with {type.ToString().ToLowerInvariant()} quality.", () =>
        {
            // The choice goes out as a number through the signal, and whoever listens to it must
            // apply it. This comes before Save, so that what is written down can hold the new
            // quality when the game restarts.
            Signals.Get<SettingWindowSignals>().Dispatch((int)type);
            Window.RefreshContent();
            GenericLoadingPanel.Instance.ShowLoading();
            Preferences.Save();
            // Counted in real time rather than the game's. The callback is static and takes
            // nothing from this page, so it does not matter whether the page is still shown by
            // then.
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

    /// <summary>
    /// Subject and text are escaped, or a space, &amp; or # in them would break the address: "An
    /// idea for Quorvale" becomes "An%20idea%20for%20Quorvale". Line breaks are turned into CR LF
    /// first, as mailto wants them, and arrive as %0D%0A. An empty text leaves the body out.
    /// </summary>
    private static void WriteMail(string subject, string text = "") =>
        Browser.OpenURL($"mailto:{AppConfig.SupportAddress}?subject={Uri.EscapeDataString(subject)}{(text == "" ? "" : "&body=" + Uri.EscapeDataString(text.ReplaceLineEndings("\r\n")))}");

    private static void Review() => ONDEXHandler.InAppReviewClient.RequestInAppReview(InAppReviewMode.Default, "", null);
}
