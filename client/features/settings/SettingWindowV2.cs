using System.Numerics;
using ONDEX;
using Quorvale.Engine;

namespace Quorvale;

/// <param name="closed">During a match: what he can set without leaving it, and then this.</param>
public sealed class SettingWindowV2Properties(Action? closed = null) : PanelProperties
{
    public Action? Closed { get; } = closed;
}

/// <summary>All that a player can set, a tab for each subject. Every change counts at once.</summary>
public sealed partial class SettingWindowV2 : APanelController<SettingWindowV2Properties>, IONDEXRegistrationFormDelegate
{
    private const float SecondsToRestart = 2;
    private const int ManyRows = 7;
    private const float Page = 790, TallRow = 176;

    private SettingTabs currentCategory = SettingTabs.None;
    private (int, int) waysBefore;

    /// <summary>Where he was when something here led him away. He finds it like that when he comes back.</summary>
    private (int Tab, float Offset)? left;

    private static SettingData Settings => SettingData.Instance;

    /// <summary>How he bats and bowls.</summary>
    private static (int, int) Ways => (OlderWays.BattingChoice, OlderWays.BowlingChoice);

    protected override void OnPropertiesSet()
    {
        (currentCategory, waysBefore) = (SettingTabs.None, Ways);
        playerId.Text = $"PLAYERID: {TextBlock.Escape(UserSession.Instance.PlayerVID)}";
        // Whatever begins the game anew would cost him the match.
        var first = Properties?.Closed == null ? 0 : Array.IndexOf(Tabs, SettingTabs.Controls);
        for (var i = 0; i < Tabs.Length; i++)
            tabs.Row.Children[i].SetActive(first == 0 ? Tabs[i] != SettingTabs.Social || AppConfig.IsAnybodyAt(Settings.youtubeLink)
                : Tabs[i] is SettingTabs.Controls or SettingTabs.Sound);
        leave.SetActive(first == 0);
        var at = first == 0 ? left ?? (0, 0) : (first, 0);
        left = null;
        tabs.Chosen = at.Tab;
        CategorySelect(at.Tab);
        scroll.Offset = at.Offset;
    }

    protected override void WhileHiding()
    {
        Preferences.Save();
        Properties?.Closed?.Invoke();
    }

    private void CategorySelect(int index)
    {
        if (currentCategory == Tabs[index]) return;
        currentCategory = Tabs[index];
        scroll.Stop();
        scroll.Offset = 0;
        RefreshContent();
    }

    private void RefreshContent()
    {
        while (items.Children.Count > 0) items.Children[^1].Destroy();
        BuildItems(currentCategory);
        // Few lines share the room of many. Where there are more than can be seen, the next one looks out far enough to be noticed.
        var rows = items.Children.Count;
        items.Gap = rows < ManyRows ? 24 : rows == ManyRows ? 14 : 7;
        var high = Math.Clamp((Page - (rows - 1) * items.Gap) / rows, SettingItems.Standard.Y, TallRow);
        foreach (var row in items.Children.OfType<SettingItems>()) row.Size = SettingItems.Standard with { Y = high };
    }

    private void ShowKeptMatches()
    {
        // Impatient fingers click once more while the settings leave.
        if (UIFrame.Instance!.IsWindowOpen(nameof(UIController.UIWindowName.HighlightHistoryWindlow))) return;
        left = (tabs.Chosen, scroll.Offset);
        ClosePanel();
        UIFrame.Instance.OpenWindow(UIController.UIWindowName.HighlightHistoryWindlow);
    }

    private void ShowDownloads()
    {
        left = (tabs.Chosen, scroll.Offset);
        ClosePanel();
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.UIDownloadWindow);
    }

    /// <summary>Nobody has to lose a match with a new way to play only to learn it.</summary>
    private void LeaveSettings()
    {
        var ((bat, ball), (batBefore, ballBefore)) = (Ways, waysBefore);
        var isNew = GameFlowManager.Instance.GetCurrentGameFlowState == GameFlowState.eLobbyState
            && (bat != batBefore && IsNew("Batting", bat) || ball != ballBefore && IsNew("Bowling", ball));
        waysBefore = Ways;
        if (isNew) ask.Open("TRY IT FIRST?", "Two free overs, to get used to your new controls.", Practise, ClosePanel);
        else ClosePanel();
    }

    /// <summary>The first way everybody knows, and each other one is new only once.</summary>
    private static bool IsNew(string side, int way)
    {
        var known = $"{side}WayOffered{way}";
        if (way == 0 || Preferences.GetInt(known) != 0) return false;
        Preferences.Set(known, 1);
        return true;
    }

    private void ClosePanel() => UIFrame.Instance!.HidePanel(ScreenId);

    private void ShowRules()
    {
        left = (tabs.Chosen, scroll.Offset);
        ClosePanel();
        UIFrame.Instance!.OpenWindow(UIController.UIWindowName.RulesWindow,
            new RulesWindowWindowPropeties(fromTutorial: false, static () => UIFrame.Instance!.ShowPanel(nameof(SettingWindowV2))));
    }

    private void Practise()
    {
        ClosePanel();
        Doors.Open(UIController.UIWindowName.TourWindow, new TourWindowProperties { LeadsToPractice = true });
    }

    private void MeetCoach()
    {
        ClosePanel();
        TutorialV2Controller.Instance.MeetCoachAgain();
    }

    /// <summary>Grounds and figures are made for one quality: the game begins anew with another.</summary>
    private void AskForQuality(QualityType type)
    {
        ask.Open("CHANGE GRAPHICS?", $"The game restarts with {type.ToString().ToLowerInvariant()} quality.", () =>
        {
            Signals.Get<SettingWindowSignals>().Dispatch((int)type);
            RefreshContent();
            GenericLoadingPanel.Instance.ShowLoading();
            Preferences.Save();
            Root.After(SecondsToRestart, static () =>
            {
                GenericLoadingPanel.Instance.HideLoading();
                AppService.Instance.Restart();
            }).InRealTime();
        });
    }

    /// <summary>What the switch is about.</summary>
    private void Tremble()
    {
        var rest = window.At;
        window.Tween(0.2f, t => window.At = rest + new Vector2(MathF.Sin(t * 40) * 10 * (1 - t), 0)).Then(() => window.At = rest);
    }

    private static void Visit(int page) => Browser.OpenURL(Settings.GetValue<string>(page, SettingTabs.Social));

    private static void CopyAction()
    {
        Device.Instance.Clipboard = UserSession.Instance.PlayerVID;
        ShowToast(ToastIcon.CopyIcon, "PLAYER ID COPIED");
    }

    /// <summary>Whoever shall help wants to know what the game runs on, and what it has written down.</summary>
    private static void OnSupport() => WriteMail("Help", $"""



        Quorvale {AppConfig.Version}, {Device.Instance.System}, {Device.Instance.Model}, {Settings.qualityType}, {UserSession.Instance.PlayerVID}
        {(Log.File == "" ? "" : $"Please add this file: {Log.File}")}
        """);

    private static void WriteMail(string subject, string text = "") =>
        Browser.OpenURL($"mailto:{AppConfig.SupportAddress}?subject={Uri.EscapeDataString(subject)}{(text == "" ? "" : "&body=" + Uri.EscapeDataString(text.ReplaceLineEndings("\r\n")))}");

    /// <summary>From where a password opens the team: a server that nobody else reaches serves this computer alone.</summary>
    private static string FromWhere => AppConfig.Servers switch
    {
        { IsHere: false } => "from any computer",
        { HasOpenHouse: true } => "anywhere in this house",
        _ => "on this computer",
    };

    private void ChoosePassword() => password.Open("YOUR PASSWORD", $"It opens your team {FromWhere}.", "SAVE", LinkAccount);

    private void AskForTeam() => password.Open("CHANGE TEAMS", "This computer switches to the team with that name.", "LOG IN", ChangeTeams, isKnown: true);

    private void AskForGift() => gift.Open("GIFT CODE", "Got a gift code? Type it here.", word => ONDEXHandler.RedemptionClient.Redeem(0, 0, "", word, result =>
    {
        if (gift.IsDestroyed) return;
        if (!result.IsSuccess)
        {
            gift.Refuse(result.message);
            return;
        }
        gift.SetActive(false);
        ClosePanel();
        Doors.Open(UIController.UIWindowName.UIInbox);
    }));

    private static async void ShowInvitation()
    {
        if (await NetworkService.ApiService.GetInviteCodeAsync(isExternal: false) is not { InviteCode: { Length: > 0 } code }) return;
        PopupManager.Instance.ShowSingleButtonPopup($"On the other computer, type <b>{code}</b> under SETTINGS, ACCOUNT, ANOTHER COMPUTER within ten minutes. It works once, and your team stays here, too.",
            "COPY IT",
            () => Device.Instance.Clipboard = code, "TAKE YOUR TEAM ALONG", "swap");
    }

    private void AskForInvitation() => invitation.Open("YOUR TEAM'S CODE",
        "Get it on the computer where your team is. The team on this computer waits until you log out.", async word =>
    {
        var reply = await NetworkService.ApiService.BindDeviceWithInviteAsync(ApiService.DeviceKey, word.Trim());
        if (reply is { Success: true }) BeginAnew(isKnown: true);
        else if (!invitation.IsDestroyed) invitation.Refuse(reply?.Message ?? InternetChecker.Fault);
    });

    private static void Review() => ONDEXHandler.InAppReviewClient.RequestInAppReview(InAppReviewMode.Default, "", null);

    // --- Parents

    /// <summary>Whoever is old enough decides for himself whether he wants a number.</summary>
    private void AskForParents()
    {
        ONDEXHandler.RegistrationFormClient.SetDelegate(this);
        ONDEXHandler.RegistrationFormClient.OpenForm("", "");
    }

    void IONDEXRegistrationFormDelegate.OnResult(OndexRegistrationFormResult result)
    {
        if (!result.IsSuccess || !IsOpenAt(SettingTabs.Account)) return;
        parents.Open("PARENTS' NUMBER",
            $"{(result.data.hasUserIdentified ? "Choose" : "Let a grown-up choose")} {ParentsNumber.Least} to {ParentsNumber.Most} digits, asked for before anything that would cost money.",
            number => ONDEXHandler.ParentalControlClient.BindOrUpdateMobileNum("", number, ParentsAnswered));
    }

    private void RemoveParents() => parents.Open("PARENTS' NUMBER", "You need it to remove it again.",
        number => ONDEXHandler.ParentalControlClient.UnBindMobileNum("", number, ParentsAnswered));

    private void ParentsAnswered(BaseResult result)
    {
        if (!IsOpenAt(SettingTabs.Account)) return;
        if (!result.IsSuccess)
        {
            parents.Refuse(result.message);
            return;
        }
        parents.SetActive(false);
        GenericToastMsg.Instance.ShowToast(ToastIcon.None, ParentsNumber.IsSet ? "THE SHOP ASKS FOR IT FROM NOW ON" : "THE SHOP NO LONGER ASKS FOR IT");
        RefreshContent();
    }

    private async void LinkAccount(string name, string word)
    {
        if (await ONDEXManager.Instance.LinkAccount(name, word)) GenericToastMsg.Instance.ShowToast(ToastIcon.None, "YOUR TEAM NOW HAS A PASSWORD");
        else if (!IsOpenAt(SettingTabs.Account)) return;
        // He has been told why: another name may be free.
        else ChoosePassword();
        if (IsOpenAt(SettingTabs.Account)) RefreshContent();
    }

    private bool IsOpenAt(SettingTabs tab) => UIFrame.Instance.OrNull()?.IsPanelOpen(ScreenId) == true && currentCategory == tab;

    /// <summary>Goes on as somebody else, whose password is right. The team of before waits until he logs out.</summary>
    private void ChangeTeams(string name, string word)
    {
        GenericLoadingPanel.Instance.ShowLoading();
        ONDEXHandler.SecurityVerifierClient.SwapAccountLogin(new PasswordLoginParams(name, word), result =>
        {
            GenericLoadingPanel.Instance.HideLoading();
            if (result.IsSuccess) BeginAnew(isKnown: true);
            else if (IsOpenAt(SettingTabs.Account))
            {
                AskForTeam();
                password.Refuse(result.message);
            }
        });
    }

    /// <summary>The next start asks for a login again, but not for the terms.</summary>
    private static async void OnClickLogout()
    {
        await NetworkService.ApiService.LogOut();
        ONDEXManager.Instance.LogoutToONDEX();
        BeginAnew(isKnown: false);
    }

    /// <summary>What the game has kept for one player is nothing for the next.</summary>
    /// <param name="isKnown">He comes in without a question.</param>
    private static void BeginAnew(bool isKnown)
    {
        Belongings.PutAside();
        Preferences.Set(Constants.TermsKey, 1);
        if (isKnown) Preferences.Set(AuthPopup.Authenticated, 1);
        AppService.Instance.Restart();
    }

    private static void ShowToast(ToastIcon icon, string text) =>
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.ToastMsgPanel, new ToastMsgPanelProperties(icon, text, 2));
}
