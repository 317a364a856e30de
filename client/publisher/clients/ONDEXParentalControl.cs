namespace Quorvale;

public sealed class OnRetrieveMobileNumInfoResult : BaseResult
{
    /// <summary>Who watches over the player; nobody where it is empty.</summary>
    public string mobileNo = "";

    public long mobileUpdateTime;
}

/// <summary>
/// A grown-up's say in what costs money. A desktop can send no number to his telephone: he chooses one himself, the first time, and gives it again for each change.
/// </summary>
public sealed class ONDEXParentalControl
{
    private const string Feature = "features.ParentalControlFeature";

    internal readonly Waiting<OnRetrieveMobileNumInfoResult> RetrieveMobileNumInfoCb = new();
    internal readonly Waiting<BaseResult> GetOtpCb = new(), VerifyOtpCb = new(), BindOrUpdateMobileNumCb = new(), UnBindMobileNumCb = new();

    public void RetrieveMobileNumInfo(Action<OnRetrieveMobileNumInfoResult> callback) => Ask(RetrieveMobileNumInfoCb, callback, "retrieveMobileNumInfo");
    public void GetOtp(string region, string mobileNum, Action<BaseResult> callback) => Ask(GetOtpCb, callback, "getOTP", region, mobileNum);
    public void VerifyOtp(string mobileNum, string otpCode, Action<BaseResult> callback) => Ask(VerifyOtpCb, callback, "verifyOTP", mobileNum, otpCode);
    public void BindOrUpdateMobileNum(string mobileNum, string otpCode, Action<BaseResult> callback) => Ask(BindOrUpdateMobileNumCb, callback, "bindOrUpdateMobileNum", mobileNum, otpCode);
    public void UnBindMobileNum(string mobileNum, string otpCode, Action<BaseResult> callback) => Ask(UnBindMobileNumCb, callback, "unBindMobileNum", mobileNum, otpCode);

    private static void Ask<T>(Waiting<T> waiting, Action<T> callback, string method, params object?[] arguments)
    {
        waiting.For(callback);
        NativeSide.Current.Call(Feature, method, arguments);
    }
}
