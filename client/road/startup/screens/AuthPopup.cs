using ONDEX;
using Quorvale.Engine;

namespace Quorvale;

/// <param name="refusal">Why the password that he has just given is not taken: he may give another one.</param>
public sealed class AuthPopupProperties(string? refusal = null) : PanelProperties
{
    public string? Refusal { get; } = refusal;
}

/// <summary>Who plays? Whoever played here before is let in at once.</summary>
public sealed partial class AuthPopup : APanelController<AuthPopupProperties>
{
    /// <summary>The preference that lets a player in without a question.</summary>
    internal const string Authenticated = "Authenticated";

    /// <summary>A new version asks once more. Whoever says yes goes on with the team that he had, from wherever it came to this computer.</summary>
    internal const string ComesBack = "ComesBack";

    private bool isLoggingIn;

    /// <summary>
    /// Somebody has played here before, and is let in without a question. So is whoever was in a friend's game when his own ended: somebody may wait for him
    /// on the field there, even if he has never played at home.
    /// </summary>
    internal static bool IsPlayerKnown => (Preferences.GetInt(Authenticated) == 1 || AppConfig.Servers.Visited != null) && Preferences.GetInt(Constants.TermsKey) != 0;

    protected override void OnPropertiesSet()
    {
        SetLoggingIn(false);
        HouseFinder.Instance.Listen();
        if (Properties?.Refusal is not { } refusal)
        {
            if (IsPlayerKnown) CheckForAutoLogin();
            return;
        }
        Properties = null;
        // What was said while he waited is over.
        UIFrame.Instance!.HidePanel(UIController.UIPanelName.ToastMsgPanel);
        AskForPassword();
        password.Refuse(refusal);
    }

    protected override void OnUpdate()
    {
        // Somebody in this house plays already, and lets others in.
        var found = isLoggingIn || AppConfig.Servers.Visited != null ? null : HouseFinder.Instance.Found;
        join.SetActive(found != null);
        if (found != null) join.Text = $"JOIN {found.Game}";
    }

    private void AskForPassword() =>
        password.Open("LOG IN", AppConfig.Servers is { IsHere: true, Visited: null } ? "Get back the team you had on this computer."
            : "Bring your team over from another computer.", "LOG IN", Login, isKnown: true);

    private void Join()
    {
        if (HouseFinder.Instance.Found is { } found) houseDoor.Knock(found, game =>
        {
            AppConfig.Servers.Visit(game);
            CheckForAutoLogin();
        });
    }

    private void CheckForAutoLogin()
    {
        SetLoggingIn(true);
        ONDEXManager.Instance.AutoLogin(OnLoginCallback);
    }

    private void OnClickLogin(AccountPlatform platform)
    {
        if (isLoggingIn)
        {
            ShowToast("LOGIN IS IN PROGRESS!");
            return;
        }
        if (Preferences.Has(ComesBack))
        {
            CheckForAutoLogin();
            return;
        }
        SetLoggingIn(true);
        ONDEXManager.Instance.LoginToONDEX(platform, OnLoginCallback);
    }

    private void Login(string name, string word)
    {
        if (isLoggingIn) return;
        SetLoggingIn(true);
        ONDEXManager.Instance.LoginToONDEX(name, word, OnLoginCallback);
    }

    private void OnLoginCallback(LoginResult result)
    {
        if (!result.IsSuccess)
        {
            SetLoggingIn(false);
            ShowToast("LOGIN FAILED. PLEASE TRY AGAIN");
            return;
        }
        // Whoever has only visited others is asked again.
        if (AppConfig.Servers.Visited == null)
        {
            Preferences.Set(Authenticated, 1);
            Preferences.Delete(ComesBack);
        }
        UIFrame.Instance!.HidePanel(UIController.UIPanelName.AuthPopup);
        _ = LoadingController.Instance?.InitialiseLoading(result);
    }

    private void SetLoggingIn(bool value)
    {
        isLoggingIn = value;
        busy.SetActive(value);
    }

    private static void ShowToast(string text) =>
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.ToastMsgPanel, new ToastMsgPanelProperties(ToastIcon.Error, text, 2));
}
