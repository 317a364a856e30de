using System.Text.Json;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// The ways into an account: as this machine's guest, and with a name and a password. Whether those are right the backend alone says; nothing of them is kept here.
/// </summary>
internal sealed class DesktopAccounts : INativeClass
{
    private static ApiService Api => NetworkService.ApiService;

    private LoginResult last = new() { resultCode = ErrorCode.InvalidLoginStatus };

    public object? Call(string method, object?[] with)
    {
        switch (method)
        {
            case "login" when with[0] is int platform: Answer("OnLogin", Login((AccountPlatform)platform)); break;
            case "login": Answer("OnLogin", Login((string)with[0]!)); break;
            // The backend knows this device's player: nobody has come in by any way now.
            case "restoreLogin": Answer("OnRestoreLogin", new LoginResult { originalPlatform = AccountPlatform.Guest, primaryPlatform = AccountPlatform.Guest }); break;
            case "logout": Forget(); ONDEXHandler.Send("OnLogout", new BaseResult()); break;
            case "logoutDirectly" or "deleteGuest": Forget(); break;
            case "getLoginRecord": return BridgeText.Write(last);
            case "getAvailableLoginPlatforms": ONDEXHandler.Send("OnGetAvailableLoginPlatforms", new GetAvailableLoginPlatformsResult { platforms = [AccountPlatform.Guest, AccountPlatform.Email] }); break;
            case "hasGuestAccount": return AuthPopup.IsPlayerKnown;
            case "getGuestUID": return UserSession.Instance.PlayerVID;
            // Nobody has it but the player, and what was made of it at the backend.
            case "getGuestPassword": return "";
            case "saveGuest": _ = Bind("OnSaveGuestResult", (string)with[0]!, (string)with[1]!); break;
            case "findBackGuest": ONDEXHandler.Send("OnFindBackGuestResult", new OnFindBackGuestResult { resultCode = Bound == "" ? ErrorCode.BindingInfoNotFound : ErrorCode.Success, uid = Bound }); break;
            case "getServerRecommendation":
                ONDEXHandler.Send("GetServerRecommendationResult", new OnGetServerRecommendationResult { data = new() { country = (string)with[1]!, countryCode = (string)with[1]!, recommendedServer = AppConfig.Servers.SocketHost } });
                break;

            case "getGuestBindingTokenV2": ONDEXHandler.Send("OnGetGuestBindingTokenResult", Refused((AccountPlatform)(int)with[0]!)); break;
            case "getPlatformBindingToken": ONDEXHandler.Send("OnGetPlatformBindingTokenResult", Refused((AccountPlatform)(int)with[0]!)); break;
            case "onBindGuestSuccess": ONDEXHandler.Send("OnBindGuestSuccess", new BaseResult()); break;
            case "getPlatformBindingInfo": ONDEXHandler.Send("OnGetPlatformBindingInfoResult", Bindings()); break;

            case "getSecurityVerifierBindInfo": ONDEXHandler.Send("GetBindInfoResult", new BindInfo { bindInfoItem = new() { email = Bound } }); break;
            case "createSecurityVerifierBindRequest": _ = Bind("CreateBindRequestResult", (string)with[1]!, (string)with[2]!); break;
            case "getSecurityVerifierSwapAccountOTP": _ = SendNumber((string)with[1]!); break;
            case "swapAccountLogin": _ = Swap((string)with[0]!); break;
            // A name is chosen, not proven: no number goes to it, and no request waits for one.
            case "getSecurityVerifierBindAccountOtp": Refuse("BindSendOtpResult"); break;
            case "verifySecurityVerifierBindAccountOtp": Refuse("VerifyBindOtpResult"); break;
            case "createSecurityVerifierRebindRequest": Refuse("CreateRebindRequestResult"); break;
            case "createSecurityVerifierUnbindRequest": Refuse("CreateUnbindRequestResult"); break;
            case "cancelSecurityVerifierRequest": Refuse("CancelBindRequestResult"); break;
            case "verifySecurityVerifierIdentityByPassword": Refuse("BindVerifyIdentifyWithSecondaryPasswordResult"); break;
            case "verifySecurityVerifierIdentityByOTP": Refuse("BindVerifyIdentifyResult"); break;
            case "verifySecurityVerifierSwapOTP": Refuse("SwapVerifyOtpResult"); break;
        }
        return null;
    }

    private static string Bound => UserSession.Instance.BoundName;

    private static LoginResult Login(AccountPlatform platform) =>
        new() { resultCode = platform == AccountPlatform.Guest ? ErrorCode.Success : ErrorCode.UnsupportedOperation, loginPlatform = platform, originalPlatform = platform, primaryPlatform = platform };

    /// <summary>Name and password go on to the backend, with the rest of the login.</summary>
    private static LoginResult Login(string parameters)
    {
        using var told = JsonDocument.Parse(parameters);
        var result = Login((AccountPlatform)told.RootElement.GetProperty(nameof(LoginParams.platform)).GetInt32());
        if (!told.RootElement.TryGetProperty(nameof(PasswordLoginParams.address), out var address)) return result;
        (result.resultCode, result.openId, result.accessToken) = (ErrorCode.Success, address.GetString()!, told.RootElement.GetProperty(nameof(PasswordLoginParams.password)).GetString()!);
        return result;
    }

    /// <summary>What opens the account is handed on, and not remembered.</summary>
    private void Answer(string callback, LoginResult result)
    {
        last = new() { resultCode = result.resultCode, loginPlatform = result.loginPlatform, originalPlatform = result.originalPlatform, primaryPlatform = result.primaryPlatform };
        ONDEXHandler.Send(callback, result);
    }

    private void Forget() => last = new() { resultCode = ErrorCode.InvalidLoginStatus };

    private static OnGetBindingTokenResult Refused(AccountPlatform platform) => new() { resultCode = ErrorCode.UnsupportedOperation, loginPlatform = platform };
    private static void Refuse(string callback) => ONDEXHandler.Send(callback, new BaseResult { resultCode = ErrorCode.UnsupportedOperation });

    private static OnGetPlatformBindingInfoResult Bindings()
    {
        var info = new OnGetPlatformBindingInfoResult { availablePlatforms = [AccountPlatform.Email] };
        if (Bound != "") info.boundedAccounts.Add(new() { platform = AccountPlatform.Email, uid = UserSession.Instance.PlayerVID, accountInfo = new() { nickname = UserSession.Instance.Username, email = Bound } });
        return info;
    }

    /// <summary>The player is told of a refusal while it is sent.</summary>
    private static async Task Bind(string callback, string address, string password)
    {
        var isDone = await Api.LinkPassword(address, password);
        if (isDone) UserSession.Instance.BoundName = address.Trim().ToLowerInvariant();
        ONDEXHandler.Send(callback, new BaseResult { resultCode = isDone ? ErrorCode.Success : ErrorCode.CreateRequestFailed });
    }

    private static async Task SendNumber(string address)
    {
        var refusal = "";
        try
        {
            await AppConfig.Servers.GetReady();
            await Api.SendLoginCode(address, error => refusal = error.Message);
        }
        catch (NobodyServesException error) { refusal = error.Message; }
        ONDEXHandler.Send("SwapSendOtpResult", new BaseResult { resultCode = refusal == "" ? ErrorCode.Success : ErrorCode.SendOtpFailed, message = refusal });
    }

    /// <summary>Goes on as somebody else, whose password is right. The team of before waits until he logs out.</summary>
    private static async Task Swap(string parameters)
    {
        var result = Login(parameters);
        var token = await Api.AuthenticateEmailAsync(ApiService.DeviceKey, result.openId, result.accessToken, error => result.message = error.Message);
        result.accessToken = "";
        if (token == null) result.resultCode = ErrorCode.LoginFailed;
        ONDEXHandler.Send("OnSwapAccountLogin", result);
        if (token != null) ONDEXHandler.Send("OnSwapComplete", result);
    }
}

/// <summary>Somebody has lost the password of a team that lives on this computer.</summary>
public static class LostPassword
{
    /// <summary>Whoever plays here hears of it after his match.</summary>
    public static async Task PassOn(string team, string otp)
    {
        await Delay.Until(static () => !PopupManager.Instance.IsPopupEnabled
            && (!GameFlowManager.HasInstance || GameFlowManager.Instance.GetCurrentGameFlowState is GameFlowState.eNone or GameFlowState.eSplashState or GameFlowState.eLobbyState));
        PopupManager.Instance.ShowSingleButtonPopup($"Pass on <b>{otp}</b> only if it is really {TextBlock.Escape(team)} who asks. Typed as the password, it opens the team once, within ten minutes.", "GOT IT",
            title: "A LOST PASSWORD", picture: "key");
    }
}
