using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// The one door to what lies outside the game: the player's account, the store, the browser, pictures and words for others. Each client is made when it is first
/// asked for, and lives as long as the game. What the machine answers comes in here, and goes to whoever waits for it.
/// </summary>
public static class ONDEXHandler
{
    public static ONDEXLogin LoginClient => Game.Service<ONDEXLogin>();
    public static ONDEXSecurityVerifier SecurityVerifierClient => Game.Service<ONDEXSecurityVerifier>();
    public static ONDEXParentalControl ParentalControlClient => Game.Service<ONDEXParentalControl>();
    public static ONDEXInAppReview InAppReviewClient => Game.Service<ONDEXInAppReview>();
    public static ONDEXShare ShareClient => Game.Service<ONDEXShare>();
    public static SDK UtilityClient => Game.Service<SDK>();
    public static ONDEXAnnouncement AnnouncementClient => Game.Service<ONDEXAnnouncement>();
    public static ONDEXWebView WebViewClient => Game.Service<ONDEXWebView>();
    public static ONDEXPayment PaymentClient => Game.Service<ONDEXPayment>();
    public static ONDEXRedemption RedemptionClient => Game.Service<ONDEXRedemption>();
    public static ONDEXRegistrationForm RegistrationFormClient => Game.Service<ONDEXRegistrationForm>();

    /// <param name="enableLog">Whether the clients tell what they do.</param>
    public static void InitSDK(bool enableLog) => UtilityClient.Init(enableLog);

    /// <summary>The machine tells something: whoever waits hears it in a later frame, in the order in which it was told.</summary>
    /// <param name="answer">A record, which crosses the bridge as text.</param>
    public static void Send(string callback, BaseResult answer)
    {
        var text = BridgeText.Write(answer);
        Game.Current.MainThread.Post(() => Receive(callback, text));
    }

    /// <summary>An answer arrives. One that can't be read fails here, and nobody hears it; one for which nobody waits is dropped.</summary>
    public static void Receive(string callback, string message)
    {
        // Only the name: some answers hold what opens an account.
        OndexLogger.Info(() => $"v{UtilityClient.GetClientSDKVersion()} {callback} called");
        switch (callback)
        {
            case "OnLogin": LoginClient._loginCompletion.Hear(message); break;
            case "OnRestoreLogin": LoginClient._restoreLoginCompletion.Hear(message); break;
            case "OnLogout": LoginClient._logoutCompletion.Hear(message); break;
            case "CreateBindRequestResult": SecurityVerifierClient.OnCreateBindRequest.Hear(message); break;
            case "SwapSendOtpResult": SecurityVerifierClient.OnSwapSendOtp.Hear(message); break;
            case "OnSwapAccountLogin": SecurityVerifierClient._loginCompletion.Hear(message); break;
            case "OnPaymentOptionsLoaded": PaymentClient._onLoadedIAPItems.Hear(message); break;
            case "OnPaymentProcessed": PaymentClient._onPaymentProcessedResult.HearOrNothing(message); break;
            case "OnShareCallback": ShareClient.OnSharNotify(message); break;
            case "VerifyOtpResult": ParentalControlClient.VerifyOtpCb.Hear(message); break;
            case "BindOrUpdateMobileNumResult": ParentalControlClient.BindOrUpdateMobileNumCb.Hear(message); break;
            case "UnBindMobileNumResult": ParentalControlClient.UnBindMobileNumCb.Hear(message); break;
            case "OnRedemptionCodeResult": RedemptionClient.Redeemed.Hear(message); break;
            case "OnRegistrationFormResult": RegistrationFormClient.Answered.Hear(message); break;
            default: Log.Error($"Nobody waits for an answer named {callback}."); break;
        }
    }
}
