namespace Quorvale;

/// <summary>Of what kind an address is. Here each is the name that a player has chosen himself.</summary>
public enum OtpRecipientType { Email, Mobile, Whatsapp }

public sealed class BindInfoItem
{
    public string mobile = "", email = "", mobileToBe = "", emailToBe = "";
    public int requestExecCountdown;
}

public sealed class BindInfo : BaseResult
{
    public BindInfoItem bindInfoItem = new();
}

public sealed class SwapToken
{
    public string token = "", oldOpenID = "";
}

public sealed class SwapTokenInfo : BaseResult
{
    public SwapToken data = new();
}

/// <summary>
/// The second way to an account: a name and a password, or a number that is sent once where the password is lost. Whether they are right, the backend alone
/// says; they pass through here, and are neither kept nor logged.
/// </summary>
public sealed class ONDEXSecurityVerifier
{
    private const string Feature = "features.SecurityVerifierFeature";

    internal readonly Waiting<BindInfo> OnGetBindInfo = new();
    internal readonly Waiting<BaseResult> OnBindSendOtp = new(), OnVerifyBindOtp = new(), OnCreateBindRequest = new(), OnCreateRebindRequest = new(), OnCreateUnbindRequest = new(),
        OnCancelBindRequest = new(), OnBindVerifyIdentityWithSecondaryPassword = new(), OnBindVerifyIdentity = new(), OnSwapSendOtp = new();
    internal readonly Waiting<SwapTokenInfo> OnSwapVerifyOtp = new();
    internal readonly Waiting<LoginResult> _loginCompletion = new(), OnSwapCompleteWithCompletion = new();

    /// <summary>By which name the player comes in from any computer; by none while there is only this one.</summary>
    public void GetBindInfo(Action<BindInfo> completion) => Ask(OnGetBindInfo, completion, "getSecurityVerifierBindInfo");

    public void BindSendOtp(OtpRecipientType type, string address, string region, string locale, Action<BaseResult> completion) =>
        Ask(OnBindSendOtp, completion, "getSecurityVerifierBindAccountOtp", (int)type, address, region, locale);

    public void VerifyBindOtp(OtpRecipientType type, string address, string otp, Action<BaseResult> completion) =>
        Ask(OnVerifyBindOtp, completion, "verifySecurityVerifierBindAccountOtp", (int)type, address, otp);

    /// <summary>Gives this device's player a name and a password, or others than he had.</summary>
    public void CreateBindRequest(OtpRecipientType type, string address, string secondaryPassword, Action<BaseResult> completion) =>
        Ask(OnCreateBindRequest, completion, "createSecurityVerifierBindRequest", (int)type, address, secondaryPassword);

    public void CreateRebindRequest(OtpRecipientType type, string address, Action<BaseResult> completion) =>
        Ask(OnCreateRebindRequest, completion, "createSecurityVerifierRebindRequest", (int)type, address);

    public void CreateUnbindRequest(Action<BaseResult> completion) => Ask(OnCreateUnbindRequest, completion, "createSecurityVerifierUnbindRequest");
    public void CancelBindRequest(Action<BaseResult> completion) => Ask(OnCancelBindRequest, completion, "cancelSecurityVerifierRequest");

    public void BindVerifyIdentityWithSecondaryPassword(string secondaryPassword, Action<BaseResult> completion) =>
        Ask(OnBindVerifyIdentityWithSecondaryPassword, completion, "verifySecurityVerifierIdentityByPassword", secondaryPassword);

    public void BindVerifyIdentity(OtpRecipientType type, string address, string otp, Action<BaseResult> completion) =>
        Ask(OnBindVerifyIdentity, completion, "verifySecurityVerifierIdentityByOTP", (int)type, address, otp);

    /// <summary>Asks whoever runs the server for a number. It takes the place of a lost password, once.</summary>
    /// <param name="address">The name that goes with the password, or that of the squad.</param>
    public void SwapSendOtp(OtpRecipientType type, string address, string region, string locale, Action<BaseResult> completion) =>
        Ask(OnSwapSendOtp, completion, "getSecurityVerifierSwapAccountOTP", (int)type, address, region, locale);

    public void SwapVerifyOtp(OtpRecipientType type, string address, string otp, Action<SwapTokenInfo> completion) =>
        Ask(OnSwapVerifyOtp, completion, "verifySecurityVerifierSwapOTP", (int)type, address, otp);

    public void SwapAccountLogin(LoginParams loginParams, Action<LoginResult> completion) => Ask(_loginCompletion, completion, "swapAccountLogin", loginParams.Serialize());
    public void OnSwapComplete(Action<LoginResult> completion) => Ask(OnSwapCompleteWithCompletion, completion, "onSwapComplete");

    private static void Ask<T>(Waiting<T> waiting, Action<T> completion, string method, params object?[] arguments)
    {
        waiting.For(completion);
        NativeSide.Current.Call(Feature, method, arguments);
    }
}
