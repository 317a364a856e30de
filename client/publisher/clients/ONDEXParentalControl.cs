namespace Quorvale;

/// <summary>
/// A grown-up's say in what costs money. A desktop can send no number to his telephone: he chooses one himself, the first time, and gives it again for each change.
/// </summary>
public sealed class ONDEXParentalControl
{
    internal readonly Waiting<BaseResult> VerifyOtpCb = new(), BindOrUpdateMobileNumCb = new(), UnBindMobileNumCb = new();

    public void VerifyOtp(string otpCode, Action<BaseResult> callback) => Ask(VerifyOtpCb, callback, "verifyOTP", otpCode);
    public void BindOrUpdateMobileNum(string otpCode, Action<BaseResult> callback) => Ask(BindOrUpdateMobileNumCb, callback, "bindOrUpdateMobileNum", otpCode);
    public void UnBindMobileNum(string otpCode, Action<BaseResult> callback) => Ask(UnBindMobileNumCb, callback, "unBindMobileNum", otpCode);

    private static void Ask(Waiting<BaseResult> waiting, Action<BaseResult> callback, string method, string otpCode)
    {
        waiting.For(callback);
        NativeSide.Current.Call("features.ParentalControlFeature", method, otpCode);
    }
}
