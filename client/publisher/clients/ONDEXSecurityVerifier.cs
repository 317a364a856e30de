/*
 * Sends the steps of binding an address to an account, and of swapping to another account, to the
 * native side. Nearly all requests wrap their completion in a delegate that takes text and put it
 * in a property of their own, which other code in the assembly can invoke with the answer.
 * SwapAccountLogin instead stores its completion in a field, and OnSwapAccountLogin receives the
 * answer. The class keeps no track of which step was done and enforces no order. Requests of
 * different kinds can wait together, but a repeat replaces the one before.
 */
using ONDEX.Internal;

namespace ONDEX;

/// <summary>What an address is. A desktop's own accounts have names, which count as the first kind.</summary>
public enum OtpRecipientType { Email, Mobile, Whatsapp }

public sealed class BindInfoItem
{
    public string mobile = "", email = "", mobileToBe = "", emailToBe = "";
    public int requestExecCountdown;
}

public sealed class BindInfo : BaseResult
{
    /// <summary>
    /// Filled from the start, so a result made without an answer still has an item with empty texts
    /// and a countdown of 0.
    /// </summary>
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

public interface IONDEXSecurityVerifier
{
    void GetBindInfo(Action<BindInfo>? completion);
    void BindSendOtp(OtpRecipientType type, string address, string region, string locale, Action<BaseResult>? completion);
    void VerifyBindOtp(OtpRecipientType type, string address, string otp, Action<BaseResult>? completion);
    void CreateBindRequest(OtpRecipientType type, string address, string secondaryPassword, Action<BaseResult>? completion);
    void CreateRebindRequest(OtpRecipientType type, string address, Action<BaseResult>? completion);
    void CreateUnbindRequest(Action<BaseResult>? completion);
    void CancelBindRequest(Action<BaseResult>? completion);
    void BindVerifyIdentityWithSecondaryPassword(string secondaryPassword, Action<BaseResult>? completion);
    void BindVerifyIdentity(OtpRecipientType type, string address, string otp, Action<BaseResult>? completion);
    void SwapSendOtp(OtpRecipientType type, string address, string region, string locale, Action<BaseResult>? completion);
    void SwapVerifyOtp(OtpRecipientType type, string address, string otp, Action<SwapTokenInfo>? completion);
    void SwapAccountLogin(LoginParams loginParams, Action<LoginResult>? completion);
    void OnSwapComplete(Action<LoginResult>? completion);
}

/// <summary>
/// The second way to an account: a name and a password, or a number that is sent once where the password is lost. Whether they are right, the backend alone
/// says; they pass through here, and are neither kept nor logged.
/// </summary>
public sealed class ONDEXSecurityVerifier : IONDEXSecurityVerifier
{
    /// <summary>
    /// For SwapAccountLogin alone; OnSwapComplete also ends in a LoginResult but has its own
    /// property, so neither displaces the other.
    /// </summary>
    private Action<LoginResult>? _loginCompletion;

    // Each takes the text of an answer. Whoever asks last hears it.
    internal Action<string>? OnGetBindInfo { get; private set; }
    /// <summary>
    /// Null until the first request of its kind, so whoever invokes one of these must allow for
    /// that. It isn't emptied after an answer.
    /// </summary>
    internal Action<string>? OnBindSendOtp { get; private set; }
    internal Action<string>? OnVerifyBindOtp { get; private set; }
    internal Action<string>? OnCreateBindRequest { get; private set; }
    internal Action<string>? OnCreateRebindRequest { get; private set; }
    internal Action<string>? OnCreateUnbindRequest { get; private set; }
    internal Action<string>? OnCancelBindRequest { get; private set; }
    internal Action<string>? OnBindVerifyIdentityWithSecondaryPassword { get; private set; }
    internal Action<string>? OnBindVerifyIdentity { get; private set; }
    internal Action<string>? OnSwapSendOtp { get; private set; }
    internal Action<string>? OnSwapVerifyOtp { get; private set; }
    /// <summary>
    /// Longer than its siblings' names because the method OnSwapComplete exists, and C# doesn't let
    /// a property and a method of one class share a name.
    /// </summary>
    internal Action<string>? OnSwapCompleteWithCompletion { get; private set; }

    public void GetBindInfo(Action<BindInfo>? completion)
    {
        // Hear is an extension method, so this binds it to the completion as it is now and hides
        // the result's type behind an Action<string>. With a null completion the property still
        // becomes non-null: it tells that somebody asked, not that somebody listens.
        OnGetBindInfo = completion.Hear;
        Call("getSecurityVerifierBindInfo");
    }

    public void BindSendOtp(OtpRecipientType type, string address, string region, string locale, Action<BaseResult>? completion)
    {
        OnBindSendOtp = completion.Hear;
        // The type goes out as its number, Email 0, Mobile 1 and Whatsapp 2, so the order of the
        // enum is part of the message and new kinds belong at the end.
        Call("getSecurityVerifierBindAccountOtp", (int)type, address, region, locale);
    }

    public void VerifyBindOtp(OtpRecipientType type, string address, string otp, Action<BaseResult>? completion)
    {
        OnVerifyBindOtp = completion.Hear;
        Call("verifySecurityVerifierBindAccountOtp", (int)type, address, otp);
    }

    /// <summary>Gives this device's player a name and a password, or others than he had.</summary>
    public void CreateBindRequest(OtpRecipientType type, string address, string secondaryPassword, Action<BaseResult>? completion)
    {
        OnCreateBindRequest = completion.Hear;
        Call("createSecurityVerifierBindRequest", (int)type, address, secondaryPassword);
    }

    public void CreateRebindRequest(OtpRecipientType type, string address, Action<BaseResult>? completion)
    {
        OnCreateRebindRequest = completion.Hear;
        // Takes no password, unlike CreateBindRequest. Nothing here checks that the identity was
        // verified before; whether the request stands is told by the answer.
        Call("createSecurityVerifierRebindRequest", (int)type, address);
    }

    public void CreateUnbindRequest(Action<BaseResult>? completion)
    {
        OnCreateUnbindRequest = completion.Hear;
        Call("createSecurityVerifierUnbindRequest");
    }

    public void CancelBindRequest(Action<BaseResult>? completion)
    {
        OnCancelBindRequest = completion.Hear;
        // Names no request, so the caller can't choose which one is meant. The completions of
        // requests made earlier stay in their properties and aren't told of the cancelling from
        // here.
        Call("cancelSecurityVerifierRequest");
    }

    public void BindVerifyIdentityWithSecondaryPassword(string secondaryPassword, Action<BaseResult>? completion)
    {
        OnBindVerifyIdentityWithSecondaryPassword = completion.Hear;
        // The password goes alone, whereas BindVerifyIdentity sends type, address and code. The
        // two ways have separate properties, so trying one leaves the other's listener in place.
        Call("verifySecurityVerifierIdentityByPassword", secondaryPassword);
    }

    public void BindVerifyIdentity(OtpRecipientType type, string address, string otp, Action<BaseResult>? completion)
    {
        OnBindVerifyIdentity = completion.Hear;
        Call("verifySecurityVerifierIdentityByOTP", (int)type, address, otp);
    }

    /// <summary>Asks whoever runs the server for a number. It takes the place of a lost password, once.</summary>
    /// <param name="address">The name that goes with the password, or that of the squad.</param>
    public void SwapSendOtp(OtpRecipientType type, string address, string region, string locale, Action<BaseResult>? completion)
    {
        OnSwapSendOtp = completion.Hear;
        // Ends in OTP, where the native name in BindSendOtp ends in Otp. These names are sent
        // letter by letter, so evening out the spelling would ask for another method.
        Call("getSecurityVerifierSwapAccountOTP", (int)type, address, region, locale);
    }

    public void SwapVerifyOtp(OtpRecipientType type, string address, string otp, Action<SwapTokenInfo>? completion)
    {
        // The completion gets a SwapTokenInfo, with the token and the old id in its data. Neither
        // is kept here, so the caller must hold on to what it needs for the login that follows.
        OnSwapVerifyOtp = completion.Hear;
        Call("verifySecurityVerifierSwapOTP", (int)type, address, otp);
    }

    /// <summary>This computer goes on as somebody else.</summary>
    public void SwapAccountLogin(LoginParams loginParams, Action<LoginResult>? completion)
    {
        _loginCompletion = completion;
        Call("swapAccountLogin", loginParams.Serialize());
    }

    /// <summary>
    /// A request in spite of its name: it tells the native side that the swap is complete and waits
    /// for a LoginResult. The answer comes through OnSwapCompleteWithCompletion.
    /// </summary>
    public void OnSwapComplete(Action<LoginResult>? completion)
    {
        OnSwapCompleteWithCompletion = completion.Hear;
        Call("onSwapComplete");
    }

    public void OnSwapAccountLogin(string msg) => _loginCompletion.Hear(msg);

    /// <summary>
    /// Hands the array on as the argument list itself, so the native side gets the values one by
    /// one and not an array within an array.
    /// </summary>
    private static void Call(string method, params object?[] arguments) => NativeSide.Current.Call("features.SecurityVerifierFeature", method, arguments);
}
