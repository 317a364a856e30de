/*
 * Fills the settings tabs with their lines. BuildItems picks the builder for a tab, and each
 * builder adds its lines in the order of its calls, reading the present value and handing over a
 * callback that stores the new one. Lines come and go with the lobby, the kind of server, the
 * bound account and other settings, so a page is true only for the moment it was built. A change
 * that alters other lines has to call RefreshContent, as the stroke does in BuildScope.
 */
using Api;
using Quorvale.Engine;

namespace Quorvale;

// What stands on each page of the settings, from top to bottom.
public sealed partial class SettingWindowV2
{
    /// <summary>
    /// A tab without a case here, such as None, adds nothing. Sound is one desk instead of a column
    /// of lines, and it has songs only in the lobby.
    /// </summary>
    private void BuildItems(SettingTabs tab)
    {
        switch (tab)
        {
            case SettingTabs.Game: BuildGame(); break;
            case SettingTabs.Controls: BuildControls(); break;
            case SettingTabs.Sound:
                _ = new SoundDesk(items, hasSongs: GameFlowManager.Instance.GetCurrentGameFlowState == GameFlowState.eLobbyState);
                break;
            case SettingTabs.Social: BuildSocial(); break;
            case SettingTabs.Account: BuildAccount(); break;
        }
    }

    private void BuildGame()
    {
        Picture();
        // The saved scale need not be one of these, so the nearest is shown as chosen: 0.75 lies
        // 0.15, 0.05 and 0.25 away, which gives index 1, Fine. The order must match the three
        // labels, because the chosen index is read back through this array.
        float[] scales = [0.6f, 0.8f, 1];
        var scale = DeviceIdentification.Instance.RenderScale;
        Choice(SettingTabs.Game, 5, "SHARPNESS", "Soft runs faster, full shows more detail.", ["Soft", "Fine", "Full"],
            Array.IndexOf(scales, scales.MinBy(each => MathF.Abs(each - scale))), index => DeviceIdentification.Instance.RenderScale = scales[index]);
        Switch("FULL SCREEN", "F11 does the same at any time.", FullScreen.IsOn, static on => FullScreen.IsOn = on);
        // The value is stored first, and the window shakes only on switching on, as a sample of
        // what was chosen.
        Switch("SCREEN SHAKE", "The screen shakes on big hits.", Settings.isHaptic, on =>
        {
            Settings.SetValue(1, SettingTabs.Game, on);
            if (on) Tremble();
        });
        Switch("SKIP REPLAYS", "A click skips replays and celebrations.", Settings.skipsFilms, static on => Settings.skipsFilms = on);
        // The button and the toggle share the one row of controls that the line brings with it.
        var highlights = Line("HIGHLIGHTS", "Watch a match's best moments again.").Controls;
        new Button(highlights, "SAVED MATCHES", ShowKeptMatches, Role.Secondary) { Size = new(310, 84), Style = Style.Label };
        _ = new Toggle(highlights, Settings.hasHighlights, static on => Settings.hasHighlights = on, "highlights");
        Buttons("DOWNLOADS", "What the game has saved on this computer.", ("SHOW", ShowDownloads));
        Switch("REMINDERS", "Tells you when a kit is ready, even after you quit.", Settings.hasReminders, static on => Settings.hasReminders = on);
        if (AppConfig.IsAnybodyAt(AppConfig.SupportAddress))
            Buttons("HELP", "Found a problem, or have an idea?", ("ANSWERS", () => page.Open(LegalPage.Answers)), ("SUPPORT", OnSupport),
                ("FEEDBACK", () => WriteMail("An idea for Quorvale")));
        else Buttons("HELP", "What players ask most often.", ("ANSWERS", () => page.Open(LegalPage.Answers)));
        // Stars that nobody adds up are not asked for.
        if (Settings.isAnalytics) Buttons("STARS", "How many stars would you give the game?", ("RATE IT", Review));
    }

    private void BuildControls()
    {
        // Both ways are read again by BuildScope's condition below and by LeaveSettings, which
        // compares them with those at opening to offer practice.
        OlderWay("BAT WITH", OlderWays.Batting, OlderWays.BattingChoice, static index => OlderWays.BattingChoice = index);
        OlderWay("BOWL WITH", OlderWays.Bowling, OlderWays.BowlingChoice, static index => OlderWays.BowlingChoice = index);
        if (GameFlowManager.Instance.GetCurrentGameFlowState == GameFlowState.eLobbyState)
        {
            // Practise closes the settings and opens the tour window, so this stands only where no
            // match is running.
            Buttons("PRACTICE", "Two free overs, to get used to your controls.", ("TRY THEM", Practise));
            Buttons("COACH", "Learn batting and bowling from the first ball.", ("RULES", ShowRules), ("MEET COACH", MeetCoach));
        }
        Buttons("KEYS", "All keyboard and gamepad controls.", ("SHOW", keys.Open));
        Slider(SettingTabs.Controls, 4, "MARKER", "How fast it follows your mouse.");
        // Last, because they come and go with the way one bats: what lies under the hand stays there.
        if (OlderWays.BattingChoice == 0) BuildScope();
        Switch("TIMING BAR", "Shows when to hit. Off: only while you're still learning.", Settings.keepsTimingBar,
            static on => Settings.keepsTimingBar = on);
    }

    /// <summary>
    /// The number, not the caption, tells Visit where to go, so it has to move along with its line.
    /// </summary>
    private void BuildSocial()
    {
        Buttons("FILMS", "The best overs of the week.", ("WATCH", () => Visit(0)));
        Buttons("PICTURES", "Grounds, legends, and who made them.", ("LOOK", () => Visit(1)));
        Buttons("CHAT", "Other captains, and the people who make the game.", ("TALK", () => Visit(2)));
    }

    /// <summary>
    /// An empty bound name means that no account is connected yet, and it changes captions, texts
    /// and the warning at log out. The parents' line has three cases: with a number set it offers
    /// REMOVE on any server; without one it offers SET UP, but only when the server is not on this
    /// computer; otherwise it is left out.
    /// </summary>
    private void BuildAccount()
    {
        var name = UserSession.Instance.BoundName;
        Buttons(name == "" ? "CONNECT TO AN ACCOUNT" : $"CONNECTED TO {TextBlock.Escape(name.ToUpperInvariant())}",
            name == "" ? $"A password opens your team {FromWhere}." : $"Your password opens your team {FromWhere}.",
            ("LOG IN", AskForTeam),
            (name == "" ? "CONNECT" : "CHANGE", ChoosePassword));
        // A server that nobody else reaches has nobody to bring a team to.
        if (!AppConfig.Servers.IsHere || AppConfig.Servers.HasOpenHouse)
            Buttons("ANOTHER COMPUTER", "Move your team with a code, no password needed.",
                ("TYPE CODE", AskForInvitation), ("GET CODE", ShowInvitation));
        Buttons("GIFT CODE", "Got a code? Its gift goes to your inbox.", ("ENTER", AskForGift));
        // Where the shop only gives, there is nothing to lock.
        if (ParentsNumber.IsSet) Buttons("PARENTS", "Gem packs and offers in the shop need your parents' number.", ("REMOVE", RemoveParents));
        else if (!AppConfig.Servers.IsHere)
            Buttons("PARENTS", "Lock gem packs and offers in the shop with a secret number.", ("SET UP", AskForParents));
        Buttons("SMALL PRINT", "The rules, and what the game knows about you.", ("TERMS", () => page.Open(LegalPage.Terms)),
            ("PRIVACY", () => page.Open(LegalPage.Privacy)));
        BuildStatistics();
        // One sentence serves both the line and the question, so the two cannot promise different
        // things. Without an account there is no password to come back with, hence the other
        // wording.
        var wayBack = name == "" ? "Your team stays here until you come back." : "Your password opens your team again.";
        // Logging out happens only from the answer to this question. Deleting, below, asks nothing
        // here: it opens a panel of its own.
        Buttons("LOG OUT", wayBack, ("LOG OUT", () => ask.Open("LOG OUT?", $"{wayBack} Your settings come back with it.", OnClickLogout, loses: true)));
        Buttons("DELETE ACCOUNT", "Your team and everything it has won will be lost for good.",
            ("DELETE", () => UIFrame.Instance!.ShowPanel(UIController.UIPanelName.DeletionAlert)));
    }

    /// <summary>
    /// The promise in the text and the LOOK button hang on the same question, whether the server
    /// runs on this computer.
    /// </summary>
    private void BuildStatistics()
    {
        var figures = Line("STATISTICS",
            $"Counts how the game is played. {(AppConfig.Servers.IsHere ? "Nothing leaves this computer." : "Only your server sees it.")}").Controls;
        // Only whoever runs a server reads its page.
        if (AppConfig.Servers.IsHere)
            _ = new Button(figures, "LOOK", static () => Browser.OpenURL(AppConfig.Servers.Api + Routes.FiguresPage), Role.Secondary)
            {
                Size = new(230, 84), Style = Style.Label,
            };
        // Switching off clears the flag before Forget is called; switching on only sets it.
        // BuildGame reads the same flag to decide whether the STARS line is there.
        _ = new Toggle(figures, Settings.isAnalytics, static on =>
        {
            Settings.isAnalytics = on;
            if (!on) Analytics.CustomAnalyticsService.Instance.Forget();
        }, "statistics");
    }

    /// <summary>What is too much for this machine is there to be seen, and says so.</summary>
    private void Picture()
    {
        // Taken once and kept by the buttons' callbacks, so the row has to be built anew after the
        // quality changes. The comparisons rely on the enum rising from light to heavy.
        var (now, suits, best) = (Settings.qualityType, DeviceIdentification.Recommended, DeviceIdentification.Best);
        // The limit is named only when it lies above the recommended quality and below Ultra. If
        // it is Ultra, or no higher than the recommendation, the short sentence is enough.
        var row = Line("GRAPHICS", best < QualityType.Ultra && best > suits ? $"{suits} runs best here. Up to {best}."
            : $"{suits} suits this computer best.").Controls;
        foreach (var type in Enum.GetValues<QualityType>())
        {
            _ = new Button(row, type.ToString().ToUpperInvariant(), () =>
            {
                // A button above the limit looks disabled but still answers, with a toast that
                // tells why. The present quality does nothing when clicked, unless it is itself
                // above the limit: then the toast comes first.
                if (type > best) ShowToast(ToastIcon.Error, "THIS SETTING IS NOT SUPPORTED FOR THIS DEVICE");
                else if (type != now) AskForQuality(type);
            }, type == now ? Role.Secondary : type > best ? Role.Disabled : Role.Plain) { Size = new(176, 84), Style = Style.Label, Name = $"picture {type}" };
        }
        // Offered only when there is something to go back from; it asks in the same way as the
        // other buttons.
        if (now != suits)
            _ = new Button(row, "RESET", () => AskForQuality(suits), Role.Plain) { Size = new(130, 70), Style = Style.Tag, Name = "picture reset" };
    }

    /// <summary>How one holds the sight on the ball, and hits.</summary>
    private void BuildScope()
    {
        const SettingTabs tab = SettingTabs.Controls;
        // Read once for the whole build: it picks the text of STROKE and decides whether HANDS or
        // DIRECTION stands below.
        var isSwipe = Settings.controlSceme == 0;
        Choice(tab, 0, "STROKE", isSwipe ? "Hold the scope on the ball, and swipe when it arrives." : "Hold the scope on the ball, and let go when it arrives.",
            ["Swipe", "Release"], Settings.controlSceme, index =>
            {
                // Stored before the refresh, because the rebuilt page reads Settings.controlSceme
                // again to choose its lines.
                Settings.SetValue(0, tab, index);
                RefreshContent();
            });
        // The numbers are the items of the Controls tab: 0 to 3 are used here and 4 is MARKER in
        // BuildControls. Two lines with one number would set the same value.
        Slider(tab, 1, "AIM", "How fast it follows your mouse.");
        // Whoever releases to hit has only one way to hold it.
        if (isSwipe)
            Choice(tab, 3, "HANDS", "Scope and swipe change sides.", ["Normal", "Swapped"], Settings.invertControl, index => Settings.SetValue(3, tab, index));
        else Slider(tab, 2, "DIRECTION", "How fast arrow keys turn it.");
    }
}
