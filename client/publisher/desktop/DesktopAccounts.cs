using ONDEX;
using ONDEX.Internal;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// The ways into an account: as this machine's guest, and with a name and a password. Whether those are right the backend
/// alone says; nothing of them is kept here.
/// </summary>
internal sealed class DesktopAccounts : INativeClass
{
    /// <summary>What a machine without networks and telephones can't do, and by what name it says so.</summary>
    private static readonly Dictionary<string, string> Refused = new()
    {
        ["saveGuest"] = "OnSaveGuestResult", ["getGuestBindingTokenV2"] = "OnGetGuestBindingTokenResult",
        ["getPlatformBindingToken"] = "OnGetPlatformBindingTokenResult", ["onBindGuestSuccess"] = "OnBindGuestSuccess",
        ["getSecurityVerifierBindAccountOtp"] = "BindSendOtpResult", ["verifySecurityVerifierBindAccountOtp"] = "VerifyBindOtpResult",
        ["createSecurityVerifierRebindRequest"] = "CreateRebindRequestResult",
        ["createSecurityVerifierUnbindRequest"] = "CreateUnbindRequestResult", ["cancelSecurityVerifierRequest"] = "CancelBindRequestResult",
        ["verifySecurityVerifierIdentityByPassword"] = "BindVerifyIdentifyWithSecondaryPasswordResult",
        ["verifySecurityVerifierIdentityByOTP"] = "BindVerifyIdentifyResult", ["verifySecurityVerifierSwapOTP"] = "SwapVerifyOtpResult",
    };

    private static ApiService Api => NetworkService.ApiService;

    /// <summary>The player of this machine: the backend knows him by it.</summary>
    private static LoginResult Guest => new() { originalPlatform = AccountPlatform.Guest, primaryPlatform = AccountPlatform.Guest };

    public object? Call(string method, object?[] with)
    {
        switch (method)
        {
            case "getLoginRecord": return BridgeText.Write(Guest);
            case "login": ONDEXHandler.Send("OnLogin", with[0] is int platform ? Login((AccountPlatform)platform) : Login((string)with[0]!)); break;
            // The backend knows this device's player: nobody has come in by any way now.
            case "restoreLogin": ONDEXHandler.Send("OnRestoreLogin", Guest); break;
            case "logout": ONDEXHandler.Send("OnLogout", new BaseResult()); break;
            case "getAvailableLoginPlatforms":
                ONDEXHandler.Send("OnGetAvailableLoginPlatforms",
                    new GetAvailableLoginPlatformsResult { platforms = [(int)AccountPlatform.Guest, (int)AccountPlatform.Email] });
                break;
            case "hasGuestAccount": return UserSession.Instance.UserId != "";
            case "getGuestUID": return UserSession.Instance.PlayerVID;
            // The guest's password is this device itself, which is told to nobody.
            case "getGuestPassword": return "";
            case "findBackGuest":
                ONDEXHandler.Send("OnFindBackGuestResult", new OnFindBackGuestResult { uid = UserSession.Instance.PlayerVID,
                    resultCode = UserSession.Instance.UserId == "" ? ErrorCode.GuestLoginFailed : ErrorCode.Success });
                break;
            case "getServerRecommendation":
                ONDEXHandler.Send("GetServerRecommendationResult", new OnGetServerRecommendationResult { data = new() { country = (string)with[1]!,
                    countryCode = (string)with[1]!, recommendedServer = AppConfig.Servers.SocketHost } });
                break;
            case "getPlatformBindingInfo": ONDEXHandler.Send("OnGetPlatformBindingInfoResult", Bound()); break;
            case "getSecurityVerifierBindInfo":
                ONDEXHandler.Send("GetBindInfoResult", new BindInfo { bindInfoItem = new() { email = UserSession.Instance.BoundName } });
                break;
            case "createSecurityVerifierBindRequest": _ = Bind((string)with[1]!, (string)with[2]!); break;
            case "getSecurityVerifierSwapAccountOTP": _ = SendNumber((string)with[1]!); break;
            case "swapAccountLogin": _ = Swap((string)with[0]!); break;
            default:
                if (Refused.TryGetValue(method, out var answer)) ONDEXHandler.Send(answer, new LoginResult { resultCode = ErrorCode.UnsupportedOperation });
                break;
        }
        return null;
    }

    private static LoginResult Login(AccountPlatform platform) =>
        new() { resultCode = platform == AccountPlatform.Guest ? ErrorCode.Success : ErrorCode.UnsupportedOperation,
            loginPlatform = platform, primaryPlatform = platform };

    /// <summary>Name and password go on to the backend, with the rest of the login.</summary>
    private static LoginResult Login(string parameters)
    {
        var told = BridgeText.Read<PasswordLoginParams>(parameters);
        return new() { loginPlatform = told.platform, primaryPlatform = told.platform, openId = told.address, accessToken = told.password };
    }

    private static OnGetPlatformBindingInfoResult Bound() => new()
    {
        availablePlatforms = [(int)AccountPlatform.Email],
        boundedAccounts = UserSession.Instance.BoundName is { Length: > 0 } name ? [new() { platform = (int)AccountPlatform.Email,
            uid = UserSession.Instance.PlayerVID, accountInfo = new() { nickname = UserSession.Instance.Username, email = name } }] : [],
    };

    /// <summary>The player is told of a refusal while it is sent.</summary>
    private static async Task Bind(string address, string password)
    {
        var isDone = await Api.LinkPassword(address, password);
        if (isDone) UserSession.Instance.BoundName = address.Trim().ToLowerInvariant();
        ONDEXHandler.Send("CreateBindRequestResult", new BaseResult { resultCode = isDone ? ErrorCode.Success : ErrorCode.CreateRequestFailed });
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
    }
}

/// <summary>Somebody has lost the password of a team that lives on this computer.</summary>
public static class LostPassword
{
    /// <summary>Whoever plays here hears of it after his match.</summary>
    public static async Task PassOn(string team, string otp)
    {
        await Delay.Until(static () => !PopupManager.Instance.IsPopupEnabled
            && (!GameFlowManager.HasInstance || GameFlowManager.Instance.GetCurrentGameFlowState is GameFlowState.eNone
                or GameFlowState.eSplashState or GameFlowState.eLobbyState));
        // Where nobody else reaches this server, only somebody at this computer can have asked.
        var whose = AppConfig.Servers.HasOpenHouse ? $"Pass on <b>{otp}</b> only if it is really {TextBlock.Escape(team)} who asks."
            : $"<b>{otp}</b> opens {TextBlock.Escape(team)}.";
        PopupManager.Instance.ShowSingleButtonPopup($"{whose} Typed as the password, it works once, within ten minutes.", "GOT IT",
            title: "A LOST PASSWORD", picture: "key");
    }
}
