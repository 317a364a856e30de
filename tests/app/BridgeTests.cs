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
        public readonly List<string> Calls = [];

        public override object? Call(string type, string method, params object?[] arguments)
        {
            Calls.Add($"{type}.{method}({string.Join(',', arguments)})");
            return null;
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
    public void The_clients_tell_of_their_work_only_where_it_was_asked_for_and_never_what_opens_an_account()
    {
        ONDEXHandler.InitSDK(enableLog: false);
        ONDEXHandler.Receive("OnLogin", """{"accessToken":"secret"}""");
        Assert.Empty(lines);
        ONDEXHandler.InitSDK(enableLog: true);
        ONDEXHandler.InitSDK(enableLog: true);
        ONDEXHandler.Receive("OnLogin", """{"accessToken":"secret"}""");
        Assert.Equal(["[ONDEX]: v5.12.0 OnLogin called"], lines);
        OndexLogger.Type = OndexLoggerType.Error;
        OndexLogger.Info(static () => throw new InvalidOperationException("Nobody takes this line."));
    }

    [Fact]
    public void Whoever_asks_last_hears_every_answer()
    {
        ONDEXHandler.LoginClient.Login(AccountPlatform.Guest, result => heard.Add($"first {result.openId}"));
        ONDEXHandler.LoginClient.Login(AccountPlatform.Facebook, result => heard.Add($"second {result.openId} {result.Description}"));
        Assert.Equal(["LoginDelegate.login(4)", "LoginDelegate.login(3)"], machine.Calls);
        ONDEXHandler.Receive("OnLogin", """{"resultCode":0,"openId":"a","unknown":1}""");
        ONDEXHandler.Receive("OnLogin", """{"resultCode":3000,"openId":"b"}""");
        ONDEXHandler.Receive("OnLogin", """{"resultCode":12345}""");
        // Nobody waits for it.
        ONDEXHandler.Receive("OnLogout", "{}");
        Assert.Equal(["second a Success", "second b LoginFailed", "second  "], heard);
    }

    [Fact]
    public void An_answer_that_is_empty_or_broken_still_reaches_whoever_waits()
    {
        ONDEXHandler.PaymentClient.PurchaseProduct(new() { ItemId = "gems" }, result => heard.Add(result?.transactionId ?? "nothing"));
        ONDEXHandler.Receive("OnPaymentProcessed", """{"transactionId":"t1"}""");
        ONDEXHandler.Receive("OnPaymentProcessed", "");
        ONDEXHandler.ShareClient.ShareLink(AccountPlatform.Facebook, new("https://example.org"), Hear);
        ONDEXHandler.ShareClient.ShareLink(AccountPlatform.System, new("https://example.org"), Hear);
        ONDEXHandler.Receive("OnShareCallback", "{");
        Assert.Equal(["t1", "nothing", "UnsupportedOperation", "PluginError"], heard);

        void Hear(ONDEXShareResult result) => heard.Add(result.Description);
    }
}
