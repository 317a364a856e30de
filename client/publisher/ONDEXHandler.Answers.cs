using Quorvale.Engine;

namespace Quorvale;

// What a machine may answer, each by its name, and who waits for it.
public sealed partial class ONDEXHandler
{
    /// <summary>The machine tells something: everybody hears it in a later frame, in the order in which it was told.</summary>
    /// <param name="answer">A record, which crosses the bridge as text.</param>
    public static void Send(string callback, object? answer = null)
    {
        var text = answer == null ? "" : BridgeText.Write(answer);
        Game.Current.MainThread.Post(() => Receive(callback, text));
    }

    /// <summary>An answer arrives. One that can't be read fails here, and nobody hears it; one for which nobody waits is dropped.</summary>
    public static void Receive(string callback, string message)
    {
        switch (callback)
        {
            case "OnLogin": LoginClient._loginCompletion.Hear(message); break;
            case "OnRestoreLogin": LoginClient._restoreLoginCompletion.Hear(message); break;
            case "OnLogout": LoginClient._logoutCompletion.Hear(message); break;
            case "OnGetAvailableLoginPlatforms": LoginClient._getAvailableLoginPlatformsCompletion.Hear(message); break;
            case "OnFindBackGuestResult": LoginClient.OnFindBackGuest(message); break;
            case "OnSaveGuestResult": LoginClient._saveGuestCompletion.Hear(message); break;

            case "OnBindGuestSuccess": BindClient._onBindGuestSuccessCompletion.Hear(message); break;
            case "OnGetGuestBindingTokenResult": BindClient.OnGetGuestBindingToken(message); break;
            case "OnGetPlatformBindingInfoResult": BindClient.OnGetPlatformBindingInfo(message); break;
            case "OnGetPlatformBindingTokenResult": BindClient.OnGetPlatformBindingToken(message); break;

            case "OnPaymentOptionsLoaded": Told("onPaymentOptionsLoaded"); PaymentClient.OnPaymentOptionsLoaded(message); break;
            case "OnPaymentProcessed": Told("onPaymentProcessed"); PaymentClient._onPaymentProcessedResult.HearOrNothing(message); break;
            case "OnGetRebateOptions": Told("onGetRebateOptions"); PaymentClient._onLoadedRebateOptions.Hear(message); break;
            case "OnRedeemResultObtained": Told("onRedeemResultObtained"); PaymentClient._onRedeemedRebateOptions.Hear(message); break;
            case "OnScanGoogleInAppPurchaseInventoryResult": Told("onScanGoogleInAppPurchaseInventoryResult"); PaymentClient._onScanIAPInventoryResult.Hear(message); break;
            case "OnLoadEventConfigsResult": Told("onLoadEventConfigsResult"); PaymentClient._onLoadEventConfigs.Hear(message); break;
            case "OnEventPaymentOptionsLoaded": Told("onEventPaymentOptionsLoaded"); PaymentClient._onLoadedEventIAPItems.Hear(message); break;
            case "OnEventPaymentProcessed": Told("onEventPaymentProcessed"); PaymentClient._onEventPaymentProcessedResult.HearOrNothing(message); break;
            case "OnGetAppItems": Told("OnGetChannelList"); PaymentClient._onLoadAppItems.HearOrNothing(message); break;

            case "GetServerRecommendationResult": UtilityClient._getServerRecommendationCompletion.Hear(message); break;

            case "OnShareCallback" or "OnInviteFriends" or "OnSendGameMessageToFriends": ShareClient.OnSharNotify(message); break;

            case "OnLoadAppFriendGroups": Told(callback); FriendsClient.Groups.Hear(message); break;
            case "OnLoadGroupFriendsInfo": Told(callback); FriendsClient.Infos.Hear(message); break;

            // Numbers of parents are no business of a log: only that they were asked for stands there.
            case "RetrieveMobileNumInfoResult": ParentalControlClient.RetrieveMobileNumInfoCb.Hear(message); break;
            case "OnGetMobileInfo": OvikLog(callback, ""); ParentalControlClient.RetrieveMobileNumInfoCb.Hear(message); break;
            case "GetOtpResult": ParentalControlClient.GetOtpCb.Hear(message); break;
            case "OnRequestSendOtp": Told(callback); ParentalControlClient.GetOtpCb.Hear(message); break;
            case "VerifyOtpResult": ParentalControlClient.VerifyOtpCb.Hear(message); break;
            case "OnVerifyOtp": Told(callback); ParentalControlClient.VerifyOtpCb.Hear(message); break;
            case "BindOrUpdateMobileNumResult": ParentalControlClient.BindOrUpdateMobileNumCb.Hear(message); break;
            case "OnBindMobileNumber": Told("OnBindMobile"); ParentalControlClient.BindOrUpdateMobileNumCb.Hear(message); break;
            case "UnBindMobileNumResult": ParentalControlClient.UnBindMobileNumCb.Hear(message); break;
            case "OnUnbindMobileNumber": Told("OnUnbindMobile"); ParentalControlClient.UnBindMobileNumCb.Hear(message); break;

            case "GetBindInfoResult": SecurityVerifierClient.OnGetBindInfo.Hear(message); break;
            case "BindSendOtpResult": SecurityVerifierClient.OnBindSendOtp.Hear(message); break;
            case "VerifyBindOtpResult": SecurityVerifierClient.OnVerifyBindOtp.Hear(message); break;
            case "CreateBindRequestResult": SecurityVerifierClient.OnCreateBindRequest.Hear(message); break;
            case "CreateRebindRequestResult": SecurityVerifierClient.OnCreateRebindRequest.Hear(message); break;
            case "CreateUnbindRequestResult": SecurityVerifierClient.OnCreateUnbindRequest.Hear(message); break;
            case "CancelBindRequestResult": SecurityVerifierClient.OnCancelBindRequest.Hear(message); break;
            case "BindVerifyIdentifyWithSecondaryPasswordResult": SecurityVerifierClient.OnBindVerifyIdentityWithSecondaryPassword.Hear(message); break;
            case "BindVerifyIdentifyResult": SecurityVerifierClient.OnBindVerifyIdentity.Hear(message); break;
            case "SwapSendOtpResult": SecurityVerifierClient.OnSwapSendOtp.Hear(message); break;
            case "SwapVerifyOtpResult": SecurityVerifierClient.OnSwapVerifyOtp.Hear(message); break;
            case "OnSwapComplete": SecurityVerifierClient.OnSwapCompleteWithCompletion.Hear(message); break;
            case "OnSwapAccountLogin": SecurityVerifierClient._loginCompletion.Hear(message); break;

            case "OnScheduleLocalNotificationCallback": PushClient._scheduleNotificationCb.Hear(message); break;
            case "OnSubscribeTopicCallback": PushClient._subscribeTopicCb.Hear(message); break;
            case "OnUnSubscribeTopicCallback": PushClient._unSubscribeTopicCb.Hear(message); break;
            case "OnRequestNotificationPermission": PushClient._requestNotificationPermissionCb.Hear(message); break;
            case "OnRequestExactLocalNotificationPermission": PushClient._requestExactLocalNotificationPermissionCb.Hear(message); break;
            case "OnGetCurrentRegistrationToken": PushClient._getCurrentRegistrationTokenCb.Hear(message); break;
            case "OnNotificationReceived": PushClient._notificationHandler?.Invoke(message); break;

            case "OnStartRequestAnnouncementsList": AnnouncementClient.Delegate?.OnStartRequestAnnouncementsList(); break;
            case "OnRequestAnnouncementCancelled": AnnouncementClient.Delegate?.OnRequestCancelled(); break;
            case "OnAnnouncementDialogShown": AnnouncementClient.Delegate?.OnDialogShown(); break;
            case "OnAnnouncementDialogClosed": AnnouncementClient.Delegate?.OnDialogClosed(); break;
            case "OnAnnouncementRequestFinished": AnnouncementClient.Delegate?.OnResult(BridgeText.Read<AnnouncementListResult>(message)); break;

            case "OnRedemptionCodeResult": RedemptionClient.Redeemed.Hear(message); break;
            case "OnInAppReviewResult": InAppReviewClient.Reviewed.Hear(message); break;

            case "OnRegistrationFormDialogShown": RegistrationFormClient.Delegate?.OnDialogShown(); break;
            case "OnRegistrationFormDialogClosed": RegistrationFormClient.Delegate?.OnDialogClosed(); break;
            case "OnRegistrationFormResult": RegistrationFormClient.Delegate?.OnResult(BridgeText.Read<OndexRegistrationFormResult>(message)); break;

            case "OnReceiveWebViewLog": WebViewClient._onReceiveWebViewLog.Hear(message); break;
            case "OnCaptureScreenshotCompletion": WebViewClient._onCaptureScreenshotCompletion.Hear(message); break;
            case "OnRunJavascriptCompletion": WebViewClient._onRunJavaScriptCompletion.Hear(message); break;
            case "OnOpenCustomTabsCompletion": WebViewClient._onOpenCustomTabsCompletion.Hear(message); break;
            case "OnJavaScriptPostMessage": WebViewClient.OnJavaScriptPostMessage(message); break;

            case "OnGetMShopLink": MShopClient.Link.Hear(message); break;
            case "OnOpenMShopInWebViewError": MShopClient.Failed.Hear(message); break;
            case "OnOpenMShopInNativeBrowser": MShopClient.Opened.Hear(message); break;
            case "OnMShopClosed": MShopClient.OnMShopClosed(); break;

            default: Log.Error($"Nobody waits for an answer named {callback}."); break;
        }

        void Told(string name) => OvikLog(name, message);
    }
}
