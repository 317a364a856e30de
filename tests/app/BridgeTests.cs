using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>The clients and the machine behind them: what is asked of it, and who hears what it answers.</summary>
public sealed class BridgeTests : IDisposable
{
    private readonly Game game = HeadlessHost.Start();
    private readonly Recorder machine = new();
    private readonly List<string> lines = [];

    /// <summary>Writes down what it is asked, and answers only what a test tells it to.</summary>
    private sealed class Recorder : NativeSide
    {
        public readonly List<string> Calls = [];
        public object? Reply;

        public override object? Call(string type, string method, params object?[] arguments)
        {
            Calls.Add($"{type}.{method}({string.Join(',', arguments.Select(static each => each is Dictionary<string, string> all ? $"{all.Count} entries" : each))})");
            return Reply;
        }
    }

    public BridgeTests()
    {
        game.Provide<NativeSide>(machine);
        Log.Listener = (_, line) => lines.Add(line);
    }

    public void Dispose()
    {
        Log.Listener = null;
        game.Dispose();
    }

    [Fact]
    public void The_clients_tell_of_their_work_only_where_it_was_asked_for()
    {
        ONDEXHandler.InitSDK(enableLog: false);
        ONDEXHandler.OvikLog("Start", "nothing");
        Assert.Empty(lines);
        ONDEXHandler.InitSDK(enableLog: true);
        ONDEXHandler.InitSDK(enableLog: true);
        ONDEXHandler.OvikLog("Start", "nothing");
        ONDEXHandler.UtilityClient.SetEnvironment(OndexEnvironment.Test);
        Assert.Equal(["[ONDEX]: ONDEX_v5.12.0 Start called with nothing", "Tarn Setting environment to: Test"], lines);
        Assert.Equal(["SdkEntry.init(False)", "SdkEntry.enableNativeDebugLog()", "SdkEntry.init(True)", "SdkEntry.enableNativeDebugLog()", "SdkEntry.init(True)", "SdkEntry.setEnvironment(1)"], machine.Calls);
        OndexLogger.Type = OndexLoggerType.Info;
        OndexLogger.Verbose(static () => throw new InvalidOperationException("Nobody takes this line."));
    }

    [Fact]
    public void Whoever_asks_last_hears_every_answer()
    {
        var heard = new List<string>();
        ONDEXHandler.LoginClient.Login(AccountPlatform.Guest, result => heard.Add($"first {result.openId}"));
        ONDEXHandler.LoginClient.Login(new FacebookLoginParams(), result => heard.Add($"second {result.openId}"));
        Assert.Equal(["LoginDelegate.login(4)", """LoginDelegate.login({"platform":3,"loginScenario":0,"facebookPermissions":[0,1,2]})"""], machine.Calls);
        ONDEXHandler.Receive("OnLogin", """{"resultCode":0,"openId":"a","unknown":1}""");
        ONDEXHandler.Receive("OnLogin", """{"openId":"b"}""");
        // Both names of an answer reach the same one.
        ONDEXHandler.ParentalControlClient.GetOtp("", "", result => heard.Add(result.Description));
        ONDEXHandler.Receive("GetOtpResult", """{"resultCode":3000}""");
        ONDEXHandler.Receive("OnRequestSendOtp", """{"resultCode":12345}""");
        // Nobody waits for it.
        ONDEXHandler.Receive("OnLogout", "{}");
        Assert.Equal(["second a", "second b", "LoginFailed", ""], heard);
    }

    [Fact]
    public void Pages_reach_only_whom_they_call_by_name()
    {
        var heard = new List<string>();
        var pages = ONDEXHandler.WebViewClient;
        pages.OpenFullScreen("https://example.org", new FullScreenWebViewParams(true, true, false, "score", message => heard.Add(message.data)), static _ => { });
        Say("score", "6");
        Say("nobody", "4");
        pages.RegisterJavaScriptHandler("score", message => heard.Add("now " + message.data));
        Say("score", "2");
        pages.UnregisterJavaScriptHandler("score");
        Say("score", "1");
        Assert.Equal(["6", "now 2"], heard);

        static void Say(string name, string data) => ONDEXHandler.Receive("OnJavaScriptPostMessage", $$"""{"handlerName":"{{name}}","data":"{{data}}"}""");
    }

    [Fact]
    public void What_cannot_be_shared_is_refused_at_once_and_an_answer_that_nobody_can_read_still_arrives()
    {
        var answers = new List<(ErrorCode, AccountPlatform)>();
        var (share, link) = (ONDEXHandler.ShareClient, new ShareLinkContent { URL = "https://example.org" });
        share.ShareLink(AccountPlatform.Facebook, link, Hear);
        share.ShareImage(AccountPlatform.Facebook, new TiktokImageContent(), Hear);
        share.ShareImage(AccountPlatform.Vkontakte, new ShareImageContent(), Hear);
        share.ShareLink(AccountPlatform.System, null, Hear);
        share.SendGameMessageToFriends(AccountPlatform.Facebook, [], new(), Hear);
        share.SendGameMessageToFriends(AccountPlatform.Facebook, ["a"], new(), Hear);
        share.ShareLink(AccountPlatform.Google, link, Hear);
        Assert.Empty(machine.Calls);
        share.ShareLink(AccountPlatform.System, link, Hear);
        ONDEXHandler.Receive("OnShareCallback", "{");
        Assert.Equal(["ShareDelegate.shareTextToSystem(https://example.org,,)"], machine.Calls);
        Assert.Equal(
        [
            (ErrorCode.UnsupportedOperation, AccountPlatform.Facebook), (ErrorCode.InvalidParameter, AccountPlatform.Facebook), (ErrorCode.InvalidParameter, AccountPlatform.Vkontakte),
            (ErrorCode.InvalidParameter, AccountPlatform.System), (ErrorCode.InvalidParameter, AccountPlatform.Facebook), (ErrorCode.UnsupportedOperation, AccountPlatform.Facebook),
            (ErrorCode.PluginError, AccountPlatform.None),
        ], answers);
        Assert.Equal("https://example.org", link.ToString());

        void Hear(ONDEXShareResult result) => answers.Add((result.resultCode, result.platform));
    }

    [Fact]
    public void The_store_answers_whoever_buys_and_tells_what_was_paid_and_never_came()
    {
        var store = ONDEXHandler.PaymentClient;
        var heard = new List<string>();
        machine.Reply = false;
        store.PurchaseProduct(new() { ProductIdentifier = "gems" }, result => heard.Add(result?.transactionInfo.transactionId ?? "nothing"));
        machine.Reply = true;
        store.PurchaseProduct(new() { ProductIdentifier = "gems" }, result => heard.Add(result?.transactionInfo.transactionId ?? "nothing"));
        Assert.Equal("features.IAP.purchase(0,0,,,0,)", Assert.Single(machine.Calls, static call => call.Contains("purchase")));
        ONDEXHandler.Receive("OnPaymentProcessed", """{"transactionInfo":{"transactionId":"t1"}}""");
        ONDEXHandler.Receive("OnPaymentProcessed", "");
        store.LoadIAPItems(new(), result => heard.Add(string.Join(',', result.data!.Select(static item => item.subscription == null))));
        ONDEXHandler.Receive("OnPaymentOptionsLoaded", """{"data":[{"subscription":{"period":2}},{"isSubscription":true,"subscription":{"period":2}}]}""");
        store.CommitPendingTransactions(0, 0, result => heard.Add($"{string.Join(',', result.data.succeedPurchases.Select(static each => each.productId))} {result.data.failedPurchases.Length}"));
        ONDEXHandler.Receive("OnScanGoogleInAppPurchaseInventoryResult", """{"data":{"succeedPurchases":[{"itemSku":"a"},{"itemSku":"b"}],"failedPurchases":[{"productId":"c"}]}}""");
        ONDEXHandler.Receive("OnScanGoogleInAppPurchaseInventoryResult", "{}");
        Assert.Equal(["t1", "nothing", "True,False", "a,b 1", " 0"], heard);
    }

    [Fact]
    public void Work_of_other_threads_runs_in_its_order_and_what_follows_a_failure_waits_for_the_next_picture()
    {
        var handler = new SceneObject("somewhere").Add<ONDEXHandler>();
        Assert.Equal(("ONDEXHandler", handler), (handler.Object.Name, ONDEXHandler.Instance));
        var done = new List<int>();
        handler.Enqueue(() => { done.Add(1); handler.Enqueue(() => done.Add(3)); });
        handler.Enqueue(() => { done.Add(2); throw new InvalidOperationException("a failure"); });
        game.Advance();
        Assert.Equal([1, 2], done);
        game.Advance();
        Assert.Equal([1, 2, 3], done);
    }
}
