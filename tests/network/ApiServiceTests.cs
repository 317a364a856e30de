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
        UserSession.Instance.Session = new NetworkSession(Token(3600), Token(86400), created: false);
    }

    public void Dispose() => game.Dispose();

    /// <summary>Answers what the test says, and writes down what was asked.</summary>
    private sealed class Script : IHttpAdapter
    {
        public List<HttpCall> Calls { get; } = [];
        public Func<HttpCall, HttpAnswer> Answer { get; set; } = _ => new HttpAnswer(200, "{}");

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

    private static string Token(int seconds, string user = "u1")
    {
        var payload = $$"""{"uid":"{{user}}","usn":"Ann","vrs":{"a":"b"},"exp":{{Time.UtcNow.ToUnixTimeSeconds() + seconds}}}""";
        return $"h.{Convert.ToBase64String(Encoding.UTF8.GetBytes(payload)).TrimEnd('=').Replace('+', '-').Replace('/', '_')}.s";
    }

    private T Wait<T>(Task<T> task)
    {
        Assert.True(game.AdvanceUntil(() => task.IsCompleted), "It never ended.");
        return task.GetAwaiter().GetResult();
    }

    [Theory]
    [InlineData(409, """{"message":"m","code":5,"error":"e"}""", 409, "m e", 5)]
    [InlineData(409, """{"error":"e"}""", 409, " e", -1)]
    [InlineData(500, "{}", 500, "", -1)]
    [InlineData(502, "<html>Bad gateway</html>", 0, null, 0)]
    [InlineData(404, "", 0, null, 0)]
    [InlineData(200, "no JSON", 0, null, 0)]
    public void A_refusal_reaches_the_caller_as_the_backend_put_it(int status, string body, int expectedStatus, string? message, int code)
    {
        http.Answer = _ => new HttpAnswer(status, body);
        ApiResponseException? heard = null;
        Assert.Null(Wait(api.PurchaseItem("bat", "u1", false, error => heard = error)));
        Assert.Equal((expectedStatus, code), (heard!.StatusCode, heard.GrpcStatusCode));
        if (message != null) Assert.Equal(message, heard.Message);
        Assert.Single(http.Calls);
    }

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
    public void A_lost_connection_is_a_refusal_where_a_reply_is_awaited_and_a_fault_where_none_is()
    {
        http.Answer = _ => throw new HttpRequestException("gone");
        ApiResponseException? heard = null;
        Assert.Null(Wait(api.GetFriendList(Friend.Types.State.Friend, error => heard = error)));
        Assert.Equal((0, "gone"), (heard!.StatusCode, heard.Message));

        var adding = api.AddFriend("v", 0, _ => Assert.Fail("Nobody answered."));
        Assert.True(GenericLoadingPanel.Instance.IsShown);
        Assert.True(game.AdvanceUntil(() => adding.IsCompleted));
        Assert.IsType<HttpRequestException>(adding.Exception!.InnerException);
        Assert.False(GenericLoadingPanel.Instance.IsShown);
    }

    [Fact]
    public void A_login_that_runs_out_is_renewed_once_for_all_who_ask_meanwhile()
    {
        var old = new NetworkSession(Token(310), Token(86400), created: true);
        UserSession.Instance.Session = old;
        var renewed = Token(7200, "u2");
        http.Answer = call => call.Address.EndsWith("refresh") ? new HttpAnswer(200, $$"""{"token":"{{renewed}}","refreshToken":"{{Token(90000)}}"}""") : new HttpAnswer(200, "{}");

        var first = api.GetTourDetailsAsync();
        Wait(api.GetConfigAsync());
        Wait(first);

        Assert.Equal(["/v1/session/refresh", "/v1/tour/get_tour_details", "/v1/config/get_config"], http.Calls.Select(call => new Uri(call.Address).AbsolutePath));
        Assert.Equal("Basic " + Convert.ToBase64String("key:"u8), http.Calls[0].Authorization);
        Assert.All(http.Calls.Skip(1), call => Assert.Equal("Bearer " + renewed, call.Authorization));
        Assert.Same(old, UserSession.Instance.Session);
        Assert.Equal("u2", old.UserId);
    }

    [Fact]
    public void A_login_with_time_left_is_left_alone()
    {
        UserSession.Instance.Session = new NetworkSession(Token(330), Token(86400), created: false);
        Assert.False(Wait(api.CheckAndRefreshSession()));
        Assert.Empty(http.Calls);
    }

    [Theory]
    [InlineData(401, typeof(ApiResponseException))]
    [InlineData(503, typeof(InvalidOperationException))]
    public void A_renewal_tells_a_lost_login_from_a_backend_in_trouble(int status, Type expected)
    {
        var session = new NetworkSession(Token(10), Token(20), created: false);
        UserSession.Instance.Session = session;
        http.Answer = _ => new HttpAnswer(status, """{"message":"no"}""");
        Assert.IsType(expected, Record.Exception(() => Wait(api.GetTourDetailsAsync())));
        Assert.Same(session, UserSession.Instance.Session);
        Assert.Single(http.Calls);
    }

    [Fact]
    public void Without_a_login_nothing_is_sent_and_the_screen_is_given_back()
    {
        ApiService.LogOut();
        Assert.Throws<InvalidOperationException>(() => Wait(api.SetUserName("Ann")));
        Assert.False(GenericLoadingPanel.Instance.IsShown);
        Assert.Empty(http.Calls);
        Wait(api.GetServerUnixTimeStamp());
        Assert.Equal("Bearer ", http.Calls[0].Authorization);
    }

    [Fact]
    public void A_token_is_read_whole_or_not_at_all_and_never_shown()
    {
        var session = new NetworkSession(Token(60), "", created: true);
        Assert.Equal(("u1", "Ann", "b", true), (session.UserId, session.Username, session.Vars["a"], session.IsRefreshExpired));
        var before = session.AuthToken;
        Assert.ThrowsAny<Exception>(() => session.Update(Token(90), "broken"));
        Assert.Equal(before, session.AuthToken);
        Assert.DoesNotContain(before, session.ToString());
        Assert.Equal((true, false, false), (NetworkSession.IsTokenValid(Token(5)), NetworkSession.IsTokenValid(Token(-5)), NetworkSession.IsTokenValid("rubbish")));
    }

    [Theory]
    [InlineData("https://q.example/x?lang=en&action=fi&secret_code=A%20B", "A B")]
    [InlineData("https://q.example/x?action=fi&secret_code=AB", null)]
    [InlineData("https://q.example/x?lang=en&action=ri&secret_code=AB", null)]
    [InlineData("&&=&action&action=fi&secret_code=", null)]
    public void Only_a_friends_link_holds_a_referral(string link, string? code)
    {
        ProcessDeepLinkService.Instance.OnDeepLinkActivated(link);
        Assert.Equal(code, ProcessDeepLinkService.Instance.ReadReferralCode());
    }
}
