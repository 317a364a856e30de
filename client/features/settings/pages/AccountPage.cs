using Api;
using ONDEX;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Whose team this is, how it comes to other computers, and what the game knows of its player.</summary>
public sealed class AccountPage(SettingWindowV2 window) : SettingsPage(window), IONDEXRegistrationFormDelegate
{
    private readonly PasswordForm password = new(window.Root);
    private readonly WordForm parents = new(window.Root, "parents' number", "shield", "SAVE", ParentsNumber.Most, ParentsNumber.IsNumber) { IsSecret = true };
    private readonly WordForm invitation = new(window.Root, "team code", "swap", "GO ON", 12, static word => word.Trim().Length > 5);
    private readonly WordForm gift = new(window.Root, "gift code", "gift", "OPEN", 30, static word => word.Trim().Length > 2);

    public override void Build()
    {
        var name = UserSession.Instance.BoundName;
        BuildTeam(name);
        // A server that nobody else reaches has nobody to bring a team to.
        if (!AppConfig.Servers.IsHere || AppConfig.Servers.HasOpenHouse)
        {
            Buttons("ANOTHER COMPUTER", "Its code is there.", ("TYPE CODE", AskForInvitation));
            Buttons("TAKE IT ALONG", "No password needed.", ("GET CODE", ShowInvitation));
        }
        Buttons("GIFT CODE", "Its gift goes to your inbox.", ("ENTER", AskForGift));
        // Where the shop only gives, there is nothing to lock.
        if (ParentsNumber.IsSet) Buttons("PARENTS", "The shop asks for their number.", ("REMOVE", RemoveParents));
        else if (!AppConfig.Servers.IsHere) Buttons("PARENTS", "Lock what costs money.", ("SET UP", AskForParents));
        Buttons("SMALL PRINT", "Rules and data.", ("TERMS", () => Window.Legal.Open(LegalPage.Terms)), ("PRIVACY", () => Window.Legal.Open(LegalPage.Privacy)));
        BuildStatistics();
        var (inShort, wayBack) = name == "" ? ("Your team waits here.", "Your team stays here until you come back.")
            : ("Your password brings it back.", "Your password opens your team again.");
        Buttons("LOG OUT", inShort, ("LOG OUT", () => Window.Ask.Open("LOG OUT?", $"{wayBack} Your settings come back with it.", OnClickLogout, loses: true)));
        Buttons("DELETE ACCOUNT", "Everything is lost for good.", ("DELETE", static () => UIFrame.Instance!.ShowPanel(UIController.UIPanelName.DeletionAlert)));
    }

    /// <summary>Whose team this is, and how it is opened elsewhere.</summary>
    private void BuildTeam(string name)
    {
        var card = name == "" ? new AccountCard(Items, "CONNECT TO AN ACCOUNT", $"A password opens your team {FromWhere}.")
            : new AccountCard(Items, $"CONNECTED TO {TextBlock.Escape(name.ToUpperInvariant())}", $"Your password opens your team {FromWhere}.");
        Add(card.Controls, ("LOG IN", AskForTeam), (name == "" ? "CONNECT" : "CHANGE", ChoosePassword));
    }

    private void BuildStatistics()
    {
        var isHere = AppConfig.Servers.IsHere;
        var figures = Line("STATISTICS", isHere ? "They stay here." : "Only your server sees them.").Controls;
        // Only whoever runs a server reads its page.
        if (isHere) Add(figures, ("LOOK", static () => Browser.OpenURL(AppConfig.Servers.Api + Routes.FiguresPage)));
        _ = new Toggle(figures, Settings.isAnalytics, static on =>
        {
            Settings.isAnalytics = on;
            if (!on) Analytics.CustomAnalyticsService.Instance.Forget();
        }, "statistics");
    }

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
        Window.ClosePanel();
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

    // Parents.

    /// <summary>Whoever is old enough decides for himself whether he wants a number.</summary>
    private void AskForParents()
    {
        ONDEXHandler.RegistrationFormClient.SetDelegate(this);
        ONDEXHandler.RegistrationFormClient.OpenForm("", "");
    }

    void IONDEXRegistrationFormDelegate.OnResult(OndexRegistrationFormResult result)
    {
        if (!result.IsSuccess || !IsOpen) return;
        parents.Open("PARENTS' NUMBER",
            $"{(result.data.hasUserIdentified ? "Choose" : "Let a grown-up choose")} {ParentsNumber.Least} to {ParentsNumber.Most} digits, asked for before anything that would cost money.",
            number => ONDEXHandler.ParentalControlClient.BindOrUpdateMobileNum("", number, ParentsAnswered));
    }

    private void RemoveParents() => parents.Open("PARENTS' NUMBER", "You need it to remove it again.",
        number => ONDEXHandler.ParentalControlClient.UnBindMobileNum("", number, ParentsAnswered));

    private void ParentsAnswered(BaseResult result)
    {
        if (!IsOpen) return;
        if (!result.IsSuccess)
        {
            parents.Refuse(result.message);
            return;
        }
        parents.SetActive(false);
        GenericToastMsg.Instance.ShowToast(ToastIcon.None, ParentsNumber.IsSet ? "THE SHOP ASKS FOR IT FROM NOW ON" : "THE SHOP NO LONGER ASKS FOR IT");
        Window.RefreshContent();
    }

    private async void LinkAccount(string name, string word)
    {
        if (await ONDEXManager.Instance.LinkAccount(name, word)) GenericToastMsg.Instance.ShowToast(ToastIcon.None, "YOUR TEAM NOW HAS A PASSWORD");
        else if (!IsOpen) return;
        // He has been told why: another name may be free.
        else ChoosePassword();
        if (IsOpen) Window.RefreshContent();
    }

    /// <summary>An answer may come when he looks at something else.</summary>
    private bool IsOpen => Window.IsOpenAt(SettingTabs.Account);

    /// <summary>Goes on as somebody else, whose password is right. The team of before waits until he logs out.</summary>
    private void ChangeTeams(string name, string word)
    {
        GenericLoadingPanel.Instance.ShowLoading();
        ONDEXHandler.SecurityVerifierClient.SwapAccountLogin(new PasswordLoginParams(name, word), result =>
        {
            GenericLoadingPanel.Instance.HideLoading();
            if (result.IsSuccess) BeginAnew(isKnown: true);
            else if (IsOpen)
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
}
