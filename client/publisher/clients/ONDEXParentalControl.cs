/*
 * Takes a guardian's telephone number and one-time codes to the native side and brings the
 * verdicts back. A request stores its callback and sends its arguments on as they are, without
 * checking the number or the code. The answer's text comes to the matching public method, which
 * reads it and invokes the callback. The five requests have separate fields, so different kinds
 * can wait at once, while a repeat of one kind replaces its earlier callback.
 */
using ONDEX.Internal;

namespace ONDEX;

public sealed class OnRetrieveMobileNumInfoResult : BaseResult
{
    public string mobileNo = "";
    public long mobileUpdateTime;
}

/// <summary>
/// The four delegates after this one have the same shape but are distinct types: a variable of one
/// can't be assigned to another, nor to an Action&lt;BaseResult&gt;.
/// </summary>
public delegate void RetrieveMobileNumInfoCb(OnRetrieveMobileNumInfoResult result);
public delegate void GetOtpCb(BaseResult result);
public delegate void VerifyOtpCb(BaseResult result);
public delegate void BindOrUpdateMobileNumCb(BaseResult result);
public delegate void UnBindMobileNumCb(BaseResult result);

public interface IONDEXParentalControl
{
    void RetrieveMobileNumInfo(RetrieveMobileNumInfoCb? callback);
    void GetOtp(string region, string mobileNum, GetOtpCb? callback);
    void VerifyOtp(string mobileNum, string otpCode, VerifyOtpCb? callback);
    void BindOrUpdateMobileNum(string mobileNum, string otpCode, BindOrUpdateMobileNumCb? callback);
    void UnBindMobileNum(string mobileNum, string otpCode, UnBindMobileNumCb? callback);
}

/// <summary>
/// A grown-up's say in what costs money. A desktop can send no number to his telephone: he chooses one himself, the first time, and gives it again for each
/// change. His telephone's own number stays empty there.
/// </summary>
public sealed class ONDEXParentalControl : IONDEXParentalControl
{
    private RetrieveMobileNumInfoCb? _retrieveMobileNumInfoCb;
    private GetOtpCb? _getOtpCb;
    private VerifyOtpCb? _verifyOtpCb;
    private BindOrUpdateMobileNumCb? _bindOrUpdateMobileNumCb;
    private UnBindMobileNumCb? _unBindMobileNumCb;

    public void RetrieveMobileNumInfo(RetrieveMobileNumInfoCb? callback)
    {
        _retrieveMobileNumInfoCb = callback;
        Call("retrieveMobileNumInfo");
    }

    public void GetOtp(string region, string mobileNum, GetOtpCb? callback)
    {
        _getOtpCb = callback;
        Call("getOTP", region, mobileNum);
    }

    public void VerifyOtp(string mobileNum, string otpCode, VerifyOtpCb? callback)
    {
        _verifyOtpCb = callback;
        Call("verifyOTP", mobileNum, otpCode);
    }

    public void BindOrUpdateMobileNum(string mobileNum, string otpCode, BindOrUpdateMobileNumCb? callback)
    {
        _bindOrUpdateMobileNumCb = callback;
        // The code goes along again, even after VerifyOtp: this class remembers no verified code
        // and doesn't insist that one was verified first.
        Call("bindOrUpdateMobileNum", mobileNum, otpCode);
    }

    public void UnBindMobileNum(string mobileNum, string otpCode, UnBindMobileNumCb? callback)
    {
        _unBindMobileNumCb = callback;
        Call("unBindMobileNum", mobileNum, otpCode);
    }

    public void OnGetMobileInfo(string msg)
    {
        // Read apart from the other answers, because Hear makes a plain BaseResult, which would
        // lack the number and its time.
        var result = BridgeText.Read<OnRetrieveMobileNumInfoResult>(msg);
        _retrieveMobileNumInfoCb?.Invoke(result);
    }

    /// <summary>
    /// The lambda turns the callback's own type into the Action that Hear takes. It looks at the
    /// field when the answer comes, so the callback set last is the one invoked.
    /// </summary>
    public void OnRequestSendOtp(string msg) => Hear(msg, result => _getOtpCb?.Invoke(result));
    public void OnVerifyOtp(string msg) => Hear(msg, result => _verifyOtpCb?.Invoke(result));
    public void OnBindMobileNumber(string msg) => Hear(msg, result => _bindOrUpdateMobileNumCb?.Invoke(result));
    public void OnUnbindMobileNumber(string msg) => Hear(msg, result => _unBindMobileNumCb?.Invoke(result));

    private static void Hear(string msg, Action<BaseResult> callback) => callback(BridgeText.Read<BaseResult>(msg));
    private static void Call(string method, params object?[] arguments) => NativeSide.Current.Call("features.ParentalControlFeature", method, arguments);
}
