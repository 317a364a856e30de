/*
 * Checks the HTTP side of the game's client without a network: logins and their renewal, errors,
 * repeated requests and referral links. A scripted adapter is provided to a headless game as its
 * device, so each test sets the answer, calls the service and then looks at the recorded calls and
 * at what the caller or the screen was told. Nothing moves unless the game is advanced, so tests
 * wait through Wait or AdvanceUntil and never block on a task. Each test has its own game, script
 * and session, made anew by the constructor.
 */
using System.Text;
using Api;
using Quorvale.Engine;

namespace Quorvale.Tests.Network;

public sealed class ApiServiceTests : IDisposable
{
    private readonly Game game = HeadlessHost.Start();
    private readonly Script http = new();
    private readonly ApiService api;

    public ApiServiceTests()
    {
        game.Provide<NetworkDevice>(new Device(http));
        (AppConfig.Servers.Api, AppConfig.Servers.ServerKey) = ("http://backend", "key");
        api = new ApiService();
        // An hour is far more than the margin at which a login is renewed, so tests that keep this
        // session see no renewal unless the backend asks for one.
        UserSession.Instance.Session = new NetworkSession(Token(3600), Token(86400), created: false);
    }

    public void Dispose() => game.Dispose();

    /// <summary>Answers what the test says, and writes down what was asked.</summary>
    private sealed class Script : IHttpAdapter
    {
        public List<HttpCall> Calls { get; } = [];
        public Func<HttpCall, HttpAnswer> Answer { get; set; } = _ => new HttpAnswer(200, "{}");

        /// <summary>
        /// The call is written down before the wait and answered after it. An answer that looks at
        /// Calls.Count therefore counts its own call and those begun meanwhile, and one that throws
        /// makes the task fail as a broken line would.
        /// </summary>
        public async Task<HttpAnswer> SendAsync(HttpCall call)
        {
            Calls.Add(call);
            await Delay.Frames(1);
            return Answer(call);
        }
    }

    private sealed class Device(IHttpAdapter http) : NetworkDevice
    {
        public override IHttpAdapter Http => http;
    }

    /// <summary>
    /// Shaped like a JSON Web Token, with base64url and no padding; header and signature are mere
    /// letters. Negative seconds give a token that has already run out.
    /// </summary>
    private static string Token(long seconds, string user = "u1")
    {
        var payload = $$"""{"uid":"{{user}}","usn":"Ann","vrs":{"a":"b"},"exp":{{Time.UtcNow.ToUnixTimeSeconds() + seconds}}}""";
        return $"h.{Convert.ToBase64String(Encoding.UTF8.GetBytes(payload)).TrimEnd('=').Replace('+', '-').Replace('/', '_')}.s";
    }

    /// <summary>
    /// The scripted answer waits for a frame, so the game has to run on until the task ends.
    /// GetResult then throws the task's own exception, not one wrapped in an AggregateException.
    /// </summary>
    private T Wait<T>(Task<T> task)
    {
        Assert.True(game.AdvanceUntil(() => task.IsCompleted), "It never ended.");
        return task.GetAwaiter().GetResult();
    }

    /// <summary>
    /// The message is the backend's message, followed by a space and the error if there is one,
    /// hence the leading space in the second row. A missing code becomes -1. A body that is not
    /// JSON, or is empty, gives status 0 whatever the backend's status was, even 200; its wording
    /// is left open by the null.
    /// </summary>
    [Theory]
    [InlineData(409, """{"message":"m","code":5,"error":"e"}""", 409, "m e", 5)]
    [InlineData(409, """{"error":"e"}""", 409, " e", -1)]
    [InlineData(500, "{}", 500, "", -1)]
    [InlineData(502, "<html>Bad gateway</html>", 0, null, 0)]
    [InlineData(404, "", 0, null, 0)]
    [InlineData(200, "no JSON", 0, null, 0)]
    [InlineData(200, "", 0, null, 0)]
    public void A_refusal_reaches_the_caller_as_the_backend_put_it(int status, string body, int expectedStatus, string? message, int code)
    {
        http.Answer = _ => new HttpAnswer(status, body);
        ApiResponseException? heard = null;
        Assert.Null(Wait(api.PurchaseItem("bat", "u1", false, error => heard = error)));
        Assert.Equal((expectedStatus, code), (heard!.StatusCode, heard.GrpcStatusCode));
        if (message != null) Assert.Equal(message, heard.Message);
    }

    /// <summary>
    /// The call with its own handler comes first: after the other one the text would already stand
    /// on the screen and the first check would prove nothing.
    /// </summary>
    [Fact]
    public void The_player_reads_what_the_backend_says_unless_the_caller_takes_it()
    {
        http.Answer = _ => new HttpAnswer(404, """{"message":"NO SUCH PLAYER"}""");
        Wait(api.GetProfileDetailsAsync("u2", onError: _ => { }));
        game.Advance(1);
        Assert.False(game.Sees("NO SUCH PLAYER"));
        Wait(api.GetProfileDetailsAsync("u2"));
        game.Advance(1);
        Assert.True(game.Sees("NO SUCH PLAYER"));
    }

    [Fact]
    public void A_request_without_a_reply_tells_a_lost_line_from_a_good_one()
    {
        ApiResponseException? heard = null;
        http.Answer = _ => throw new HttpRequestException("10.0.0.1:80 refused");
        var adding = api.AddFriend("v", 0, error => heard = error);
        // The panel is up as soon as the call returns, before a single frame has passed.
        Assert.True(GenericLoadingPanel.Instance.IsShown);
        Assert.True(game.AdvanceUntil(() => adding.IsCompletedSuccessfully));
        Assert.False(GenericLoadingPanel.Instance.IsShown);
        Assert.Equal(0, heard!.StatusCode);
        // The text of the exception names an address, which the player must not see.
        Assert.DoesNotContain("10.0", heard.Message);

        // Here an empty body with status 200 is a success, unlike in the calls that expect a
        // reply, where it is an error.
        foreach (var nothing in new[] { "{}", "" })
        {
            (heard, http.Answer) = (null, _ => new HttpAnswer(200, nothing));
            adding = api.AddFriend("v", 0, error => heard = error);
            Assert.True(game.AdvanceUntil(() => adding.IsCompletedSuccessfully));
            Assert.Null(heard);
        }
    }

    /// <summary>
    /// The claim is the first call and the read the second, both on their way together. The answer
    /// to the read is dropped because of the claim, and a third call is made, whose answer carries
    /// the count 3.
    /// </summary>
    [Fact]
    public void What_was_claimed_while_an_answer_was_on_its_way_is_asked_for_again()
    {
        http.Answer = _ => new HttpAnswer(200, $$"""{"server_time":"{{http.Calls.Count}}"}""");
        var (claim, read) = (api.ClaimActivenessMissionRewardsAsync("runs", 1, null), api.ListLActivenessMissionRecordsAsync(3));
        Wait(claim);
        Assert.Equal((3, 3), (Wait(read)!.ServerTime, http.Calls.Count));
    }

    [Fact]
    public void What_got_lost_goes_out_again_under_the_same_number()
    {
        // The count includes the call being answered, so the first two are lost and the third
        // arrives. The service repeats them by itself, within one purchase.
        http.Answer = _ => http.Calls.Count < 3 ? throw new HttpRequestException("gone") : new HttpAnswer(200, """{"updatedCoins":7}""");
        Assert.Equal(7, Wait(api.PurchaseItem("bat", "u1", false, null))!.UpdatedCoins);
        Assert.Equal(3, http.Calls.Count);
        Assert.Single(http.Calls.DistinctBy(call => call.Number));
        // The purchase before has succeeded, so the same item bought again is a new purchase and
        // needs a new number.
        Wait(api.PurchaseItem("bat", "u1", false, null));
        Assert.NotEqual(http.Calls[0].Number, http.Calls[^1].Number);

        // The player tries it again himself: he must not pay twice.
        http.Calls.Clear();
        // A cancelled call is not repeated by the service: the first purchase ends with null. Its
        // number is kept for the next try by hand and given up once an answer has come, which is
        // why the third differs.
        http.Answer = _ => http.Calls.Count < 2 ? throw new TaskCanceledException() : new HttpAnswer(200, "{}");
        Assert.Null(Wait(api.PurchaseItem("bat", "u1", false, null)));
        Assert.NotNull(Wait(api.PurchaseItem("bat", "u1", false, null)));
        Assert.NotNull(Wait(api.PurchaseItem("bat", "u1", false, null)));
        Assert.Equal(http.Calls[0].Number, http.Calls[1].Number);
        Assert.NotEqual(http.Calls[1].Number, http.Calls[2].Number);

        // So it is with the wheel: the second touch brings what the first one has won.
        http.Calls.Clear();
        // The script still cancels the first call after the list is cleared, so the first spin
        // brings nothing.
        Assert.Null(Wait(api.ClaimSpinWheelReward()));
        Assert.NotNull(Wait(api.ClaimSpinWheelReward()));
        var spins = http.Calls.Where(static call => call.Address.EndsWith("spin_wheel_reward")).ToArray();
        Assert.Equal(spins[0].Number, spins[1].Number);
    }

    [Fact]
    public void A_login_that_the_backend_calls_old_is_renewed_whatever_the_clock_here_says()
    {
        var renewed = Token(7200);
        // The address is looked at first, since the renewal does not carry the new token and would
        // otherwise be refused with 401 too.
        http.Answer = call => call.Address.EndsWith("refresh") ? new HttpAnswer(200, $$"""{"token":"{{renewed}}","refreshToken":"{{Token(90000)}}"}""")
            : call.Authorization.EndsWith(renewed) ? new HttpAnswer(200, """{"updatedCoins":7}""")
            : new HttpAnswer(401, """{"message":"PLEASE LOG IN AGAIN"}""");
        // The handler fails the test if it is called, so the 401 has to be dealt with inside the
        // service: renew, then send the purchase again.
        Assert.Equal(7, Wait(api.PurchaseItem("bat", "u1", false, _ => Assert.Fail("The player need not know.")))!.UpdatedCoins);
    }

    [Fact]
    public void A_login_that_runs_out_is_renewed_once_for_all_who_ask_meanwhile()
    {
        // With 310 seconds left the login is renewed before use; another test shows that 330 are
        // enough to leave it alone.
        var old = new NetworkSession(Token(310), Token(86400), created: true);
        UserSession.Instance.Session = old;
        var renewed = Token(7200, "u2");
        http.Answer = call => call.Address.EndsWith("refresh")
            ? new HttpAnswer(200, $$"""{"token":"{{renewed}}","refreshToken":"{{Token(90000)}}"}""") : new HttpAnswer(200, "{}");

        // The second request starts while the first is still waiting for the renewal, and must
        // join it instead of starting another.
        var first = api.GetTourDetailsAsync();
        Wait(api.GetConfigAsync());
        Wait(first);

        Assert.Equal(["/v1/session/refresh", "/v1/tour/get_tour_details", "/v1/config/get_config"],
            http.Calls.Select(call => new Uri(call.Address).AbsolutePath));
        Assert.Equal("Basic " + Convert.ToBase64String("key:"u8), http.Calls[0].Authorization);
        Assert.All(http.Calls.Skip(1), call => Assert.Equal("Bearer " + renewed, call.Authorization));
        // The session object is kept and its contents are replaced, so whoever holds it has the
        // new login; the user is read again from the new token.
        Assert.Same(old, UserSession.Instance.Session);
        Assert.Equal("u2", old.UserId);
    }

    /// <summary>
    /// The configuration gives a base of 2 and three retries, so the waits are 2, 4 and 8 and there
    /// are at most four calls. Three failures are just survived, nine are not, and 499 is not tried
    /// again.
    /// </summary>
    [Theory]
    [InlineData(500, 3, 4, new[] { 2, 4, 8 })]
    [InlineData(503, 9, 4, new[] { 2, 4, 8 })]
    [InlineData(499, 9, 1, new int[0])]
    public void What_may_pass_is_tried_again_after_growing_waits(int status, int failures, int calls, int[] waits)
    {
        var (history, asked) = (new RetryHistory(new RetryConfiguration(2, 3)), 0);
        // Counts first and compares afterwards: with three failures the calls 1 to 3 fail and the
        // fourth answers.
        var trial = new RetryInvoker().InvokeWithRetry(() => ++asked > failures ? Task.FromResult("yes")
            : Task.FromException<string>(new ApiResponseException(status, "no", 0)), history);
        Assert.True(game.AdvanceUntil(() => trial.IsCompleted, 1));
        Assert.Equal((calls, failures < calls), (asked, trial.IsCompletedSuccessfully));
        Assert.Equal(waits, history.Retries.Select(static retry => retry.ExponentialBackoff));
        Assert.All(history.Retries, static retry => Assert.InRange(retry.JitterBackoff, 0, retry.ExponentialBackoff));
    }

    [Fact]
    public void A_login_with_time_left_is_left_alone()
    {
        UserSession.Instance.Session = new NetworkSession(Token(330), Token(86400), created: false);
        Assert.False(Wait(api.CheckAndRefreshSession()));
        Assert.Empty(http.Calls);
    }

    /// <summary>
    /// Ten seconds are within the margin, so the upgrade needs a renewal first. A 401 there means
    /// that the login is gone and asks for a restart; a 503 does not. Either way the caller hears
    /// one refusal and the upgrade itself is never sent.
    /// </summary>
    [Theory]
    [InlineData(401, true)]
    [InlineData(503, false)]
    public void A_renewal_that_fails_is_a_refusal_like_any_other_and_a_lost_login_begins_the_game_anew(int status, bool beginsAnew)
    {
        var (restarts, refusals) = (0, 0);
        AppService.Instance.RestartRequested += () => restarts++;
        UserSession.Instance.Session = new NetworkSession(Token(10), Token(20), created: false);
        http.Answer = _ => new HttpAnswer(status, """{"message":"no"}""");
        Assert.Null(Wait(api.UpgradeCharacterAsync("Revav", _ => refusals++)));
        Assert.Equal((beginsAnew ? 1 : 0, 1), (restarts, refusals));
        Assert.All(http.Calls, call => Assert.EndsWith("refresh", call.Address));
    }

    /// <summary>
    /// A call that needs a login ends with null and takes the loading panel away again. The
    /// server's time can be asked without one, and then the bearer is empty.
    /// </summary>
    [Fact]
    public void Without_a_login_nothing_is_sent_and_the_screen_is_given_back()
    {
        UserSession.Instance.Session = null;
        Assert.Null(Wait(api.SetUserName("Ann")));
        Assert.False(GenericLoadingPanel.Instance.IsShown);
        Assert.Empty(http.Calls);
        Wait(api.GetServerUnixTimeStamp());
        Assert.Equal("Bearer ", http.Calls[0].Authorization);
    }

    [Fact]
    public void A_token_is_read_whole_or_not_at_all_and_never_shown()
    {
        // This expiry lies far beyond the last date that DateTimeOffset can hold, so the seconds
        // must not be turned into a date.
        Assert.True(NetworkSession.IsTokenValid(Token(99_999_999_999_999)));
        var session = new NetworkSession(Token(60), "", created: true);
        Assert.Equal(("u1", "Ann", "b", true), (session.UserId, session.Username, session.Vars["a"], session.IsRefreshExpired));
        var before = session.AuthToken;
        // The first token is good and the second is not. Both must be read before either is
        // stored, or the session would be left with half of the new login.
        Assert.ThrowsAny<Exception>(() => session.Update(Token(90), "broken"));
        Assert.Equal(before, session.AuthToken);
        Assert.DoesNotContain(before, session.ToString());
        Assert.Equal((true, false, false),
            (NetworkSession.IsTokenValid(Token(5)), NetworkSession.IsTokenValid(Token(-5)), NetworkSession.IsTokenValid("rubbish")));
    }

    /// <summary>
    /// A code counts if the link has a language and the action "fi" and names the code just once.
    /// Its escapes are decoded, and it ends at a second equals sign. Broken pieces are passed over
    /// without an exception.
    /// </summary>
    [Theory]
    [InlineData("https://q.example/x?lang=en&action=fi&secret_code=A%20B", "A B")]
    [InlineData("https://q.example/x?action=fi&secret_code=AB", null)]
    [InlineData("https://q.example/x?lang=en&action=ri&secret_code=AB", null)]
    [InlineData("&&=&action&action=fi&secret_code=", null)]
    [InlineData("https://q.example/x?lang=en&action=fi&secret_code=AB&secret_code=CD", null)]
    [InlineData("https://q.example/x?lang=en&action=fi&secret_code=AB=CD", "AB")]
    public void Only_a_friends_link_holds_a_referral(string link, string? code)
    {
        ProcessDeepLinkService.Instance.OnDeepLinkActivated(link);
        Assert.Equal(code, ProcessDeepLinkService.Instance.ReadReferralCode());
    }
}
