/*
 * Drives the ONDEX clients against a recorded machine instead of a real one. A request travels
 * from a client to Recorder.Call, which writes it down as text; the answer comes back when a test
 * hands an event name and JSON to ONDEXHandler.Receive, which finds the waiting callback. Tests
 * compare three lists: the machine's calls, the log lines and what the callbacks heard. The
 * constructor has to put the recorder in place before a client is used, and Dispose takes the log
 * listener away again.
 */
using ONDEX;
using ONDEX.Internal;
using ONDEX.Logger;
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>The clients and the machine behind them: what is asked of it, and who hears what it answers.</summary>
public sealed class BridgeTests : IDisposable
{
    private readonly Game game = HeadlessHost.Start();
    private readonly Recorder machine = new();
    private readonly List<string> lines = [], heard = [];

    /// <summary>Writes down what it is asked, and answers only what a test tells it to.</summary>
    private sealed class Recorder : NativeSide
    {
        /// <summary>
        /// Holds the requests in the order in which they came, so that tests can check sequence as
        /// well as content.
        /// </summary>
        public readonly List<string> Calls = [];
        public bool Sells = true;

        /// <summary>
        /// Joining writes a null argument as nothing between its commas, which is why a purchase
        /// can read "(0,0,,,0,)". Apart from the two methods named here the answer is null, so real
        /// results have to come through Receive.
        /// </summary>
        public override object? Call(string type, string method, params object?[] arguments)
        {
            // Returns before the call is written down, so the question whether the store is
            // available doesn't disturb the expected lists and counts.
            if (method == "IsGooglePlayServicesAvailable") return Sells;
            Calls.Add($"{type}.{method}({string.Join(',', arguments)})");
            return method == "getChannelSource" ? 7 : null;
        }
    }

    public BridgeTests()
    {
        game.Provide<NativeSide>(machine);
        Log.Listener = (_, line) => lines.Add(line);
    }

    /// <summary>
    /// The listener is static and would go on filling this instance's list after the test, so it is
    /// taken off before the game ends.
    /// </summary>
    public void Dispose()
    {
        Log.Listener = null;
        game.Dispose();
    }

    [Fact]
    public void The_clients_tell_of_their_work_only_where_it_was_asked_for_and_never_what_opens_an_account_or_pays()
    {
        ONDEXHandler.InitSDK(enableLog: false);
        ONDEXHandler.Receive("OnPaymentProcessed", """{"transactionInfo":{"transactionId":"secret"}}""");
        Assert.Empty(lines);
        ONDEXHandler.InitSDK(enableLog: true);
        // Switching the log on a second time must not double the lines: below, each event is still
        // told once.
        ONDEXHandler.InitSDK(enableLog: true);
        Assert.Equal(["SdkEntry.init(False)", "SdkEntry.enableNativeDebugLog()", "SdkEntry.init(True)",
            "SdkEntry.enableNativeDebugLog()", "SdkEntry.init(True)"], machine.Calls);
        // A login and the answer about a one-time password leave no line at all. A payment leaves
        // its name and result without the transaction id, and since its JSON has no resultCode, it
        // counts as Success.
        ONDEXHandler.Receive("OnLogin", """{"accessToken":"secret"}""");
        ONDEXHandler.Receive("OnPaymentProcessed", """{"transactionInfo":{"transactionId":"secret"}}""");
        ONDEXHandler.Receive("GetOtpResult", "{}");
        ONDEXHandler.Receive("OnRequestSendOtp", """{"resultCode":5004}""");
        Assert.Equal(["[ONDEX]: ONDEX_v5.12.0 onPaymentProcessed called with Success",
            "[ONDEX]: ONDEX_v5.12.0 OnRequestSendOtp called with SendOtpFailed"], lines);
        OndexLogger.Type = OndexLoggerType.Error;
        // The text is passed as a function that throws. The test gets past this line only if a
        // message below the Error level isn't even built.
        OndexLogger.Info(static () => throw new InvalidOperationException("Nobody takes this line."));
    }

    [Fact]
    public void Whoever_asks_last_hears_every_answer()
    {
        ONDEXHandler.LoginClient.Login(AccountPlatform.Guest, result => heard.Add($"first {result.openId}"));
        // Replaces the callback of the guest login, though both requests still reach the machine.
        ONDEXHandler.LoginClient.Login(new FacebookLoginParams(), result => heard.Add($"second {result.openId} {result.Description}"));
        Assert.Equal(["LoginDelegate.login(4)", """LoginDelegate.login({"platform":3,"loginScenario":0,"facebookPermissions":[0,1,2]})"""], machine.Calls);
        // The callback stays after an answer, so one request hears all three. A field that the
        // result doesn't know is skipped.
        ONDEXHandler.Receive("OnLogin", """{"resultCode":0,"openId":"a","unknown":1}""");
        ONDEXHandler.Receive("OnLogin", """{"resultCode":3000,"openId":"b"}""");
        // A code without a known meaning still arrives, with an empty description and no openId:
        // hence "second" followed by two spaces.
        ONDEXHandler.Receive("OnLogin", """{"resultCode":12345}""");
        // Nobody waits for these.
        ONDEXHandler.Receive("OnLogout", "{}");
        ONDEXHandler.Receive("GetBindInfoResult", "{}");
        Assert.Equal(["second a Success", "second b LoginFailed", "second  "], heard);
        // The recorder answers 7 to this question, and the client makes Unknown of it.
        Assert.Equal(ChannelSource.Unknown, ((ISDKConfigs)ONDEXHandler.UtilityClient).GetChannelSource());
    }

    [Fact]
    public void An_answer_that_is_empty_or_broken_still_reaches_whoever_waits()
    {
        var store = ONDEXHandler.PaymentClient;
        store.ShowPurchasePage("Gem", new(), _ => heard.Add("the page"));
        // Takes over from the page opened before: "the page" is missing from what is heard at the
        // end.
        store.PurchaseProduct(new() { ProductIdentifier = "gems" }, result => heard.Add(result?.transactionInfo.transactionId ?? "nothing"));
        Assert.Equal("features.IAP.purchase(0,0,,,0,)", machine.Calls[^1]);
        machine.Sells = false;
        store.PurchaseProduct(new() { ItemId = "gems" }, result => heard.Add(result?.transactionInfo.transactionId ?? "nothing"));
        // The two calls are the page and the first purchase. With the store unavailable the second
        // purchase doesn't get as far as the machine, and tells its callback nothing by itself.
        Assert.Equal(2, machine.Calls.Count);
        ONDEXHandler.Receive("OnPaymentProcessed", """{"transactionInfo":{"transactionId":"t1"}}""");
        // An empty answer is heard as "nothing", while a transactionInfo of null in the next one
        // still gives an object with an empty id. Callbacks can therefore read transactionInfo of
        // a result without checking it.
        ONDEXHandler.Receive("OnPaymentProcessed", "");
        ONDEXHandler.Receive("OnPaymentProcessed", """{"transactionInfo":null,"message":null}""");
        ONDEXHandler.ShareClient.ShareLink(AccountPlatform.System, new ShareLinkContent { URL = "https://example.org" }, Hear);
        Assert.Equal("ShareDelegate.shareTextToSystem(https://example.org,,)", machine.Calls[^1]);
        // JSON that breaks off becomes a result with PluginError, so the one who waits isn't left
        // without an answer.
        ONDEXHandler.Receive("OnShareCallback", "{");
        Assert.Equal(["t1", "nothing", "", "PluginError"], heard);

        void Hear(ONDEXShareResult result) => heard.Add(result.Description);
    }

    [Fact]
    public void What_was_paid_and_never_handed_out_is_told_in_the_games_own_words()
    {
        CommitPendingTransactionsResult? told = null;
        ONDEXHandler.PaymentClient.CommitPendingTransactions(1, 2, result => told = result);
        // The incoming itemSku is read as productId, so paid and failed purchases name their
        // product alike.
        ONDEXHandler.Receive("OnScanGoogleInAppPurchaseInventoryResult",
            """{"data":{"succeedPurchases":[{"itemSku":"gems","appPointAmount":80}],"failedPurchases":[{"productId":"coins","errorCode":4,"errorMessage":"late"}]}}""");
        Assert.Equal(("gems", 80, "coins", 4), (told!.data.succeedPurchases[0].productId, told.data.succeedPurchases[0].appPointAmount,
            told.data.failedPurchases[0].productId, told.data.failedPurchases[0].errorCode));
        // An error without data brings two empty arrays, not null, so the callback may read their
        // lengths. It also shows that the request made once above hears a second answer.
        ONDEXHandler.Receive("OnScanGoogleInAppPurchaseInventoryResult", """{"resultCode":4010}""");
        Assert.Equal((ErrorCode.ConnectBillingServiceFailed, 0, 0), (told.resultCode, told.data.succeedPurchases.Length, told.data.failedPurchases.Length));
    }

    /// <summary>Refused at once, or wrong, or no answer at all.</summary>
    [Fact]
    public void What_a_network_takes_and_refuses_depends_on_the_content()
    {
        var client = ONDEXHandler.ShareClient;
        // Content meant for another network gives 1006, while content of the right kind with
        // nothing in it gives 1001, as the next line shows.
        client.ShareImage(AccountPlatform.Facebook, new TiktokImageContent(), Hear);
        client.ShareImage(AccountPlatform.Facebook, new ShareImageContent(), Hear);
        client.ShareImage(AccountPlatform.Vkontakte, new ShareImageContent(), Hear);
        client.ShareImage(AccountPlatform.Tiktok, new TiktokImageContent(), Hear);
        client.ShareLink(AccountPlatform.Tiktok, null, Hear);
        client.ShareLink(AccountPlatform.System, null, Hear);
        client.SendGameMessageToFriends(AccountPlatform.Facebook, [], new(), Hear);
        client.SendGameMessageToFriends(AccountPlatform.Facebook, ["1"], new(), Hear);
        client.SendGameMessageToFriends(AccountPlatform.Line, [], new(), Hear);
        client.ShareLink(AccountPlatform.Google, new ShareLinkContent(), Hear);
        // Ten calls bring nine answers, because one of the last two stays silent. The answers are
        // there without a frame having passed, and the machine was asked nothing.
        Assert.Equal(["1006 3", "1001 3", "1006 5", "1001 -2", "1001 -2", "1006 -1", "1006 3", "1001 3", "1001 6"], heard);
        Assert.Empty(machine.Calls);

        void Hear(ONDEXShareResult result) => heard.Add($"{(int)result.resultCode} {(int)result.platform}");
    }

    [Fact]
    public void Pages_reach_only_whoever_listens_by_that_name()
    {
        var client = ONDEXHandler.WebViewClient;
        // Opening a page registers its handler under the name given in the parameters. Registering
        // "shop" again on the next line replaces it, so "old a" is not heard.
        client.OpenFullScreen("https://example.org", new(true, true, true, "shop", message => heard.Add($"old {message.data}")), null);
        client.RegisterJavaScriptHandler("shop", message => heard.Add(message.data));
        ONDEXHandler.Receive("OnJavaScriptPostMessage", """{"handlerName":"shop","data":"a"}""");
        client.UnregisterJavaScriptHandler("shop");
        ONDEXHandler.Receive("OnJavaScriptPostMessage", """{"handlerName":"shop","data":"b"}""");
        ONDEXHandler.Receive("OnJavaScriptPostMessage", """{"handlerName":"club","data":"c"}""");
        Assert.Equal(["a"], heard);
    }

    [Fact]
    public void The_clients_are_set_up_once_and_a_login_does_not_wait_for_it()
    {
        var manager = ONDEXManager.Instance;
        // A second manager in the scene must not set the clients up again: the expected calls hold
        // one init.
        new SceneObject("second").Add<ONDEXManager>();
        game.Advance(1);
        // Comes one second in, before the set-up has reached the machine, and so stands first in
        // the list of calls.
        manager.LoginToONDEX(AccountPlatform.Guest, static _ => { });
        game.Advance(5);
        Assert.Equal(["LoginDelegate.login(4)", "SdkEntry.init(False)", "SdkEntry.setApplicationKey()", "SdkEntry.setEnvironment(0)",
            "SdkEntry.setDomain(127.0.0.1)", "SdkEntry.setOAuthDomain(127.0.0.1)"], machine.Calls);
        Assert.Equal(["Tarn Setting environment to: Production"], lines);
        manager.LinkAccount(AccountPlatform.Facebook, result => heard.Add($"{(int)result.resultCode} {result.openId}"));
        // A failed link is told to the callback but writes no line; the two success lines appear
        // once, after the second answer.
        ONDEXHandler.Receive("OnGetGuestBindingTokenResult", """{"resultCode":1002}""");
        ONDEXHandler.Receive("OnGetGuestBindingTokenResult", """{"openId":"a"}""");
        Assert.Equal(["1002 ", "0 a"], heard);
        Assert.Equal(["Tarn Setting environment to: Production", "GetGuestBindingToken() success", "Binding account success"], lines);
    }

    [Fact]
    public void What_other_threads_have_finished_runs_in_the_next_frame_with_all_that_follows_from_it()
    {
        var handler = new SceneObject("any").Add<ONDEXHandler>();
        // The object was created as "any" and carries the handler's name as soon as the component
        // is added.
        Assert.Equal(("ONDEXHandler", true), (handler.Object.Name, ONDEXHandler.Instance == handler));
        handler.Enqueue(() =>
        {
            heard.Add("first");
            // Queued while the queue is being worked off, this lands behind "second" and still
            // runs in the same step of 0.02 seconds.
            handler.Enqueue(() => heard.Add("third"));
        });
        handler.Enqueue(() => heard.Add("second"));
        game.Advance(0.02);
        Assert.Equal(["first", "second", "third"], heard);
    }
}
