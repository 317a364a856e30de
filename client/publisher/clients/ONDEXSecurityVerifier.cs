namespace Quorvale;

/// <summary>
/// The second way to an account: a name and a password, or a number that is sent once where the password is lost. Whether they are right, the backend alone
/// says; they pass through here, and are neither kept nor logged.
/// </summary>
public sealed class ONDEXSecurityVerifier
{
    internal readonly Waiting<BaseResult> OnCreateBindRequest = new(), OnSwapSendOtp = new();
    internal readonly Waiting<LoginResult> _loginCompletion = new();

    /// <summary>Gives this device's player a name and a password, or others than he had.</summary>
    public void CreateBindRequest(string address, string secondaryPassword, Action<BaseResult> completion) =>
        Ask(OnCreateBindRequest, completion, "createSecurityVerifierBindRequest", address, secondaryPassword);

    /// <summary>Asks whoever runs the server for a number. It takes the place of a lost password, once.</summary>
    /// <param name="address">The name that goes with the password, or that of the squad.</param>
    public void SwapSendOtp(string address, Action<BaseResult> completion) => Ask(OnSwapSendOtp, completion, "getSecurityVerifierSwapAccountOTP", address);

    /// <summary>This computer goes on as somebody else.</summary>
    public void SwapAccountLogin(PasswordLoginParams loginParams, Action<LoginResult> completion) => Ask(_loginCompletion, completion, "swapAccountLogin", BridgeText.Write(loginParams));

    private static void Ask<T>(Waiting<T> waiting, Action<T> completion, string method, params object?[] arguments)
    {
        waiting.For(completion);
        NativeSide.Current.Call("features.SecurityVerifierFeature", method, arguments);
    }
}
