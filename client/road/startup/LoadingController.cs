using System.Security.Cryptography;
using Api;
using ONDEX;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// Leads the player from the first picture into the lobby: splash, terms, login, configuration, account, data, content. Whatever fails
/// on the way ends in a popup whose button tries again.
/// </summary>
public sealed partial class LoadingController : GenericSingleton<LoadingController>
{
    /// <summary>Each try has its number: whatever an earlier one still brings is forgotten.</summary>
    private int attempt;

    /// <summary>The first step has been taken.</summary>
    private bool isBegun;

    private static ApiService Api => NetworkService.ApiService;
    private static GameLoadingPanel? Window => UIFrame.Instance?.GetWindow<GameLoadingPanel>(nameof(GameLoadingPanel));

    protected override void OnStarted()
    {
        ScreenController.Instance.InitUIFrame(UIController.UIFor.eLoadingState);
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.SplashPanel, new SplashProperties());
        this.After(0, LobbyCharacterManager.Prefetch);
        // Whoever played here before is asked for nothing: he gets on while he looks at the splash.
        if (AuthPopup.IsPlayerKnown) this.After(0, Init);
    }

    /// <summary>Begins the way into the game, at the latest when the splash has left.</summary>
    public void Init()
    {
        if (isBegun) return;
        isBegun = true;
        GameConfig.Instance.Init();
        // Also whoever is asked again, because the game is a new one.
        if (!AuthPopup.IsPlayerKnown) StartRoom.BuildGround();
    }

    /// <summary>Everything from the login to the lobby. The retry button begins it again.</summary>
    public Task InitialiseLoading(LoginResult? login)
    {
        if (login == null || Preferences.GetInt(Constants.TermsKey) == 0) return Task.CompletedTask;
        return Guard(login, async mine =>
        {
            GameConfig.ClearData();
            AnalyticsDetail.GameLauch();
            if (Window is { } open) open.Restart();
            else UIFrame.Instance!.OpenWindow(UIController.UIWindowName.GameLoadingPanel);
            Step();
            RemoteConfigService.Instance.InitialiseServices();
            Step();
            DeviceIdentification.Instance.Init();
            await PassGates();
            await AppConfig.Servers.GetReady();
            await TellNews();
            if (mine != attempt) return;
            await InitGameData(login, mine);
        });
    }

    /// <summary>The retry popup. Its text depends on whether the player's own connection seems to be at fault.</summary>
    /// <param name="reason">What is known better than that.</param>
    public void ShowPopup(LoginResult login, string? reason = null)
    {
        var mine = ++attempt;
        if (Visit.GoHome()) return;
        InternetChecker.Instance.Refresh();
        _ = Ask(reason ?? InternetChecker.Fault);

        // Without this button nobody gets in: it waits for whatever he reads just now.
        async Task Ask(string why)
        {
            if (PopupManager.Instance.IsPopupEnabled) await PopupManager.WhenFree();
            if (mine == attempt) PopupManager.Instance.ShowSingleButtonPopup(why, "Retry", login, OnConnectionError);
        }
    }

    /// <summary>The player may take this device away from its other account.</summary>
    public void OnErrorReAuthenticate(LoginResult login) => _ = Guard(login, mine => AuthenticateDevice(login, mine, forceBind: true));

    /// <summary>He would rather log in as somebody else.</summary>
    public void OnErrorDeclineAuthenticate()
    {
        attempt++;
        UIFrame.Instance!.CloseWindow(UIController.UIWindowName.GameLoadingPanel);
        GameConfig.Instance.CheckDeviceConfig();
    }

    private void OnConnectionError(LoginResult login) => _ = InitialiseLoading(login);

    private async Task InitGameData(LoginResult login, int mine)
    {
        ProcessDeepLinkService.Instance.Init();
        Step();
        AppService.Instance.Init();
        Step();
        Preferences.Set("SessionCounter", Preferences.GetInt("SessionCounter") + 1);
        await AuthenticateDevice(login, mine, forceBind: false);
    }

    /// <summary>Logs in to the backend, and goes on with the player's profile.</summary>
    private async Task AuthenticateDevice(LoginResult login, int mine, bool forceBind)
    {
        ApiResponseException? refusal = null;
        // Which key fits is known once it is known who answers.
        if (!AppConfig.Servers.IsHere) await AppService.Instance.UpdateUnixTimeStamp();
        // With others he has the same name as at home.
        var (device, name) = (ApiService.DeviceKey, AppConfig.Servers.Visited == null ? "" : UserSession.Instance.Username);
        Step();
        // Whoever presses START PLAYING wants his own team, not that of somebody who came in here with a password. Before
        // the first player nobody can have done so.
        var isOwnWanted = forceBind || login.loginPlatform != AccountPlatform.None && UserSession.Instance.UserId != "";
        var token = login.primaryPlatform switch
        {
            AccountPlatform.Facebook =>
                await Api.AuthenticateFacebookAsync(device, login.openId, false, shouldReplace: forceBind, onError: error => refusal = error),
            AccountPlatform.Google =>
                await Api.AuthenticateGoogleAsync(device, login.openId, false, shouldReplace: forceBind, onError: error => refusal = error),
            AccountPlatform.Email => await Api.AuthenticateEmailAsync(device, login.openId, login.accessToken, error => refusal = error),
            _ => await Api.AuthenticateDeviceAsync(device, login.openId, name, shouldReplace: isOwnWanted, onError: error => refusal = error),
        };
        if (mine != attempt) return;
        if (token != null) await LoadProfile(login, mine);
        else if (login.primaryPlatform == AccountPlatform.Email ? refusal is { StatusCode: 400 or 401 or 429 }
            : refusal is { GrpcStatusCode: Routes.PasswordIsNew })
            AskAgain(refusal.Message);
        else if (Window == null || !Window.ShowError(login, refusal))
            ShowPopup(login, refusal is { StatusCode: 401, IsRefusal: true } ? refusal.Message : refusal?.Advice);
    }

    /// <summary>Name or password were wrong, or are so by now: the same again would not help.</summary>
    private static void AskAgain(string reason)
    {
        Preferences.Set(AuthPopup.Authenticated, 0);
        UIFrame.Instance!.CloseCurrentWindow();
        UIFrame.Instance.ShowPanel(UIController.UIPanelName.AuthPopup, new AuthPopupProperties(reason));
    }

    private async Task LoadProfile(LoginResult login, int mine)
    {
        Step();
        var reply = await Api.GetProfileDetailsAsync(forceUpdate: true, onError: static _ => { });
        if (mine != attempt) return;
        if (reply?.User == null)
        {
            ShowPopup(login);
            return;
        }
        var player = UserSession.Instance;
        Belongings.BringBack(reply.User.Id);
        player.UpdateCurrentUser(reply.User);
        player.LoginTill = reply.LoginTill;
        Belongings.Greet(player.UserId);
        LobbyCharacterManager.Prefetch();
        if (player.PlayerType >= 1)
        {
            await PlayerStateCheck(login, mine);
            return;
        }
        // The question stands alone before the squad.
        var progress = Window?.Object;
        progress?.SetActive(false);
        UIFrame.Instance!.ShowPanel(UIController.UIPanelName.PlayerTypeScreen, new PlayerTypeScreenProperties(() =>
        {
            progress.OrNull()?.SetActive(true);
            _ = Guard(login, now => PlayerStateCheck(login, now));
        }));
    }

    /// <summary>Connects, loads the game's data and its content, and opens the lobby.</summary>
    private async Task PlayerStateCheck(LoginResult login, int mine)
    {
        InitAnalyticsParams();
        Step();
        NetworkService.Instance.Connect();
        Step();
        await MatchManager.Instance.Last.Settle();
        await MatchReports.Instance.CatchUp();
        // Who closed the game in a match of an event has made his runs, whether he looks there again or not.
        _ = EventAPIFetch.Instance.PostEventMatchResult();
        var isComplete = await new DataLoader().Init(Step);
        if (mine != attempt) return;
        if (!isComplete)
        {
            ShowPopup(login);
            return;
        }
        await MatchManager.Instance.Last.HearWhetherItWaits();
        GameConfig.UpdateGameLaunchCounter();
        await DownloadManager.Instance.CheckForUpdate();
    }

    private static void InitAnalyticsParams()
    {
        if (UserSession.Instance.Session is { Created: true }) AnalyticsDetail.SendPlayerRegister();
        AnalyticsDetail.SendPlayerLogin();
    }

    /// <summary>Begins a new try. What it throws leads to the retry popup, unless it was given up meanwhile.</summary>
    private async Task Guard(LoginResult login, Func<int, Task> steps)
    {
        var mine = ++attempt;
        try { await steps(mine); }
        catch (Exception error)
        {
            Log.Error("The start", error);
            if (mine == attempt) ShowPopup(login, (error as NobodyServesException)?.Message);
        }
    }

    /// <summary>What has become of the player's file, and the code for his friends, he reads before he looks for his team.</summary>
    private static Task TellNews()
    {
        var (news, read) = (AppConfig.Servers.News, new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously));
        AppConfig.Servers.News = ("", "", "");
        if (news.Text == "") return Task.CompletedTask;
        PopupManager.Instance.ShowSingleButtonPopup(news.Text, "Okay", read.SetResult, news.Title, news.Picture);
        return read.Task;
    }

    private static void Step() => Window?.IncrementProgress();
}
