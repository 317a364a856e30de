/*
 * Takes answers that come in from outside as one string each and passes them to the module for
 * their subject, such as Login, Payment or Push. The caller goes by method name, so the public
 * names and the single string parameter are a contract, even where the target inside is called
 * something else. Many answers go straight on; those for Payment and Friends, and some for
 * ParentalControl, take the way through Trace, which logs the outcome and then hands over the same
 * text. SecurityVerifier is mostly reached through callbacks that may be unset. The methods here
 * store nothing, so an answer is dealt with during the call or not at all.
 */
using ONDEX.Internal;

namespace ONDEX;

/// <summary>The answers, as the machine calls them.</summary>
public sealed partial class ONDEXHandler
{
    /// <summary>
    /// Handed on unread and without a log entry, as are the other answers for Login and Bind;
    /// whoever looks for them in the log has to log them in the module.
    /// </summary>
    public void OnLogin(string msg) => Login.OnLogin(msg);
    public void OnRestoreLogin(string msg) => Login.OnRestoreLogin(msg);
    public void OnLogout(string msg) => Login.OnLogout(msg);
    public void OnGetAvailableLoginPlatforms(string msg) => Login.OnGetAvailableLoginPlatforms(msg);
    public void OnFindBackGuestResult(string msg) => Login.OnFindBackGuest(msg);
    public void OnSaveGuestResult(string msg) => Login.OnSaveGuest(msg);

    public void OnBindGuestSuccess(string msg) => Bind.OnBindGuestSuccess(msg);
    public void OnGetGuestBindingTokenResult(string msg) => Bind.OnGetGuestBindingToken(msg);
    public void OnGetPlatformBindingInfoResult(string msg) => Bind.OnGetPlatformBindingInfo(msg);
    public void OnGetPlatformBindingTokenResult(string msg) => Bind.OnGetPlatformBindingToken(msg);

    /// <summary>
    /// The payment answers give Trace the module's method instead of calling it, because the log
    /// entry has to come first. The quoted name is only a label for the log and chooses nothing.
    /// </summary>
    public void OnPaymentOptionsLoaded(string msg) => Trace("onPaymentOptionsLoaded", msg, Payment.OnPaymentOptionsLoaded);
    public void OnPaymentProcessed(string msg) => Trace("onPaymentProcessed", msg, Payment.OnPaymentProcessed);
    public void OnGetRebateOptions(string msg) => Trace("onGetRebateOptions", msg, Payment.OnGetRebateOptions);
    public void OnRedeemResultObtained(string msg) => Trace("onRedeemResultObtained", msg, Payment.OnRedeemed);
    public void OnScanGoogleInAppPurchaseInventoryResult(string msg) =>
        Trace("onScanGoogleInAppPurchaseInventoryResult", msg, Payment.OnScanGoogleIAPInventoryResult);
    public void OnLoadEventConfigsResult(string msg) => Trace("onLoadEventConfigsResult", msg, Payment.OnLoadEventConfigsResult);
    public void OnEventPaymentOptionsLoaded(string msg) => Trace("onEventPaymentOptionsLoaded", msg, Payment.OnEventPaymentOptionsLoaded);
    public void OnEventPaymentProcessed(string msg) => Trace("onEventPaymentProcessed", msg, Payment.OnEventPaymentProcessed);
    /// <summary>
    /// The log has this answer as OnGetChannelList, so a search for the method's own name does not
    /// find it there.
    /// </summary>
    public void OnGetAppItems(string msg) => Trace("OnGetChannelList", msg, Payment.OnGetAppItems);

    public void GetServerRecommendationResult(string msg) => SDK.OnGetServerRecommendation(msg);

    public void OnShareCallback(string msg) => Share.OnSharNotify(msg);
    public void OnInviteFriends(string msg) => Share.OnInviteFriends(msg);
    public void OnSendGameMessageToFriends(string msg) => Share.OnSendGameMessageToFriends(msg);

    public void OnLoadAppFriendGroups(string msg) => Trace("OnLoadAppFriendGroups", msg, Friends.OnLoadAppFriendGroups);
    public void OnLoadGroupFriendsInfo(string msg) => Trace("OnLoadGroupFriendsInfo", msg, Friends.OnLoadGroupFriendsInfo);

    // The machine may use either name; only the second leaves a trace.
    public void RetrieveMobileNumInfoResult(string msg) => ParentalControl.OnGetMobileInfo(msg);
    /// <summary>
    /// Ends in the same ParentalControl method as the name before it. The pairs below work alike,
    /// so a change in such a method touches both ways in, and an answer sent under both names would
    /// be handled twice.
    /// </summary>
    public void OnGetMobileInfo(string msg) => Trace("OnGetMobileInfo", msg, ParentalControl.OnGetMobileInfo);
    public void GetOtpResult(string msg) => ParentalControl.OnRequestSendOtp(msg);
    public void OnRequestSendOtp(string msg) => Trace("OnRequestSendOtp", msg, ParentalControl.OnRequestSendOtp);
    public void VerifyOtpResult(string msg) => ParentalControl.OnVerifyOtp(msg);
    public void OnVerifyOtp(string msg) => Trace("OnVerifyOtp", msg, ParentalControl.OnVerifyOtp);
    public void BindOrUpdateMobileNumResult(string msg) => ParentalControl.OnBindMobileNumber(msg);
    /// <summary>
    /// Logged as OnBindMobile, shorter than the method's name; the unbinding below is shortened in
    /// the same way.
    /// </summary>
    public void OnBindMobileNumber(string msg) => Trace("OnBindMobile", msg, ParentalControl.OnBindMobileNumber);
    public void UnBindMobileNumResult(string msg) => ParentalControl.OnUnbindMobileNumber(msg);
    public void OnUnbindMobileNumber(string msg) => Trace("OnUnbindMobile", msg, ParentalControl.OnUnbindMobileNumber);

    /// <summary>
    /// These callbacks are delegates that may be null. While one is unset its answer is dropped
    /// without a log entry and is not kept for later, so it has to be set before the answer can
    /// arrive.
    /// </summary>
    public void GetBindInfoResult(string msg) => SecurityVerifier.OnGetBindInfo?.Invoke(msg);
    public void BindSendOtpResult(string msg) => SecurityVerifier.OnBindSendOtp?.Invoke(msg);
    public void VerifyBindOtpResult(string msg) => SecurityVerifier.OnVerifyBindOtp?.Invoke(msg);
    public void CreateBindRequestResult(string msg) => SecurityVerifier.OnCreateBindRequest?.Invoke(msg);
    public void CreateRebindRequestResult(string msg) => SecurityVerifier.OnCreateRebindRequest?.Invoke(msg);
    public void CreateUnbindRequestResult(string msg) => SecurityVerifier.OnCreateUnbindRequest?.Invoke(msg);
    public void CancelBindRequestResult(string msg) => SecurityVerifier.OnCancelBindRequest?.Invoke(msg);
    /// <summary>
    /// The name called from outside says Identify where the delegate says Identity. Only the
    /// delegate's side can be renamed from within this code.
    /// </summary>
    public void BindVerifyIdentifyWithSecondaryPasswordResult(string msg) => SecurityVerifier.OnBindVerifyIdentityWithSecondaryPassword?.Invoke(msg);
    public void BindVerifyIdentifyResult(string msg) => SecurityVerifier.OnBindVerifyIdentity?.Invoke(msg);
    public void SwapSendOtpResult(string msg) => SecurityVerifier.OnSwapSendOtp?.Invoke(msg);
    public void SwapVerifyOtpResult(string msg) => SecurityVerifier.OnSwapVerifyOtp?.Invoke(msg);
    public void OnSwapComplete(string msg) => SecurityVerifier.OnSwapCompleteWithCompletion?.Invoke(msg);
    /// <summary>
    /// Called without the null test of the callbacks above, so this answer is not silently passed
    /// over here.
    /// </summary>
    public void OnSwapAccountLogin(string msg) => SecurityVerifier.OnSwapAccountLogin(msg);

    public void OnScheduleLocalNotificationCallback(string msg) => Push.OnScheduleLocalNotificationCallback(msg);
    public void OnSubscribeTopicCallback(string msg) => Push.OnSubscribeTopicCallback(msg);
    public void OnUnSubscribeTopicCallback(string msg) => Push.OnUnSubscribeTopicCallback(msg);
    public void OnRequestNotificationPermission(string msg) => Push.OnRequestNotificationPermission(msg);
    public void OnRequestExactLocalNotificationPermission(string msg) => Push.OnRequestExactLocalNotificationPermission(msg);
    public void OnGetCurrentRegistrationToken(string msg) => Push.OnGetCurrentRegistrationToken(msg);
    public void OnNotificationReceived(string msg) => Push.OnNotificationReceived(msg);

    /// <summary>
    /// The text is ignored, since the event itself is the whole news; the parameter stays because
    /// the caller hands one over. Of the announcement answers only the finished request passes its
    /// text on.
    /// </summary>
    public void OnStartRequestAnnouncementsList(string msg) => Announcement.OnStartRequestAnnouncementsList();
    public void OnRequestAnnouncementCancelled(string msg) => Announcement.OnRequestCancelled();
    public void OnAnnouncementDialogShown(string msg) => Announcement.OnDialogShown();
    public void OnAnnouncementDialogClosed(string msg) => Announcement.OnDialogClosed();
    public void OnAnnouncementRequestFinished(string msg) => Announcement.OnAnnouncementRequestFinished(msg);

    public void OnRedemptionCodeResult(string msg) => Redemption.OnRedemptionCodeResult(msg);
    public void OnInAppReviewResult(string msg) => InAppReview.OnInAppReviewResult(msg);

    public void OnRegistrationFormDialogShown(string msg) => RegistrationForm.OnDialogShown();
    public void OnRegistrationFormDialogClosed(string msg) => RegistrationForm.OnDialogClosed();
    public void OnRegistrationFormResult(string msg) => RegistrationForm.OnRegistrationFormResult(msg);

    public void OnReceiveWebViewLog(string msg) => WebView.OnReceiveWebViewLog(msg);
    public void OnCaptureScreenshotCompletion(string msg) => WebView.OnCaptureScreenshotCompletion(msg);
    public void OnRunJavascriptCompletion(string msg) => WebView.OnRunJavascriptCompletion(msg);
    public void OnOpenCustomTabsCompletion(string msg) => WebView.OnOpenCustomTabsCompletion(msg);
    public void OnJavaScriptPostMessage(string msg) => WebView.OnJavaScriptPostMessage(msg);

    public void OnGetMShopLink(string msg) => MShop.OnGetMShopLink(msg);
    public void OnOpenMShopInWebViewError(string msg) => MShop.OnOpenMShopInWebViewError(msg);
    public void OnOpenMShopInNativeBrowser(string msg) => MShop.OnOpenMShopInNativeBrowser(msg);
    /// <summary>
    /// Closing carries no text onward either, unlike the other answers of the shop.
    /// </summary>
    public void OnMShopClosed(string msg) => MShop.OnMShopClosed();

    /// <summary>How it ended, but no more of it: proofs of payments and numbers of telephones would stand in the log.</summary>
    private static void Trace(string method, string msg, Action<string> hear)
    {
        // An empty text is logged as "nothing" and never read. Any other has to be readable as a
        // BaseResult, because an exception here would leave the method before hear is called. So
        // an answer whose text has another form cannot go through Trace.
        OvikLog(method, msg == "" ? "nothing" : BridgeText.Read<BaseResult>(msg).Description);
        // The module gets the full text as it came, even when empty, and not the shortened form of
        // the log. It runs within this call, so what it throws goes back to the caller.
        hear(msg);
    }
}
