using System.Text;
using Api;
using Google.Protobuf;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// All that the game asks of its backend, one method a request. A method answers with the reply, or with nothing when the
/// request failed: the caller's callback and the log then know why.
/// </summary>
public sealed partial class ApiService
{
    private readonly ApiClient client = new(Game.Service<NetworkDevice>().Http);
    private readonly RetryInvoker retries = new(new RetryConfiguration(BaseDelay: 2, MaxAttempts: 3));
    private readonly TimeSpan lookAhead = TimeSpan.FromSeconds(AppConfig.DefaultApiTimeoutSec);
    private Task? refresh;

    [Flags]
    private enum How
    {
        Plain = 0,

        /// <summary>Renews the login first when it is about to run out.</summary>
        Fresh = 1,

        /// <summary>Sends again what failed on its way.</summary>
        Stubborn = 2,

        /// <summary>Darkens the screen and catches all touches until the reply is there.</summary>
        Covered = 4,
    }

    public static ISession? Session => UserSession.Instance.Session;

    /// <summary>Whether logins are renewed by themselves.</summary>
    public bool AutoRefreshSession { get; set; } = true;

    public int Timeout { set => client.Timeout = value; }

    public static bool IsLoggedIn(ISession? session = null) => (session ?? Session) is { IsExpired: false };

    /// <summary>Renews the login when it is about to run out, and tells whether it did. Requests that ask together share one renewal.</summary>
    /// <exception cref="ApiResponseException">The backend no longer knows this login.</exception>
    public async Task<bool> CheckAndRefreshSession()
    {
        var session = Session ?? throw new InvalidOperationException("Nobody is logged in.");
        if (!AutoRefreshSession || string.IsNullOrEmpty(session.RefreshToken) || !session.AboutToExpire(Time.UtcNow.UtcDateTime + lookAhead)) return false;
        var mine = refresh ??= SessionRefreshAsync();
        try { await mine; }
        finally { if (refresh == mine) refresh = null; }
        return true;
    }

    public static void LogOut() => UserSession.Instance.Session = null;

    public static void LogError(ApiResponseException error) => ApiClient.LogError(error);

    public static void ShowToast(ApiResponseException error) => GenericToastMsg.Instance.ShowToast(ToastIcon.Error, error.Message);

    private async Task SessionRefreshAsync()
    {
        ApiResponseException? refusal = null;
        var reply = await Send(Routes.SessionRefresh, new SessionRefreshRequest { Token = Session!.RefreshToken, Vars = { LoginVariables() } }, How.Stubborn, error => refusal = error);
        if (reply == null) throw refusal is { StatusCode: >= 400 and < 500 } ? refusal : new InvalidOperationException("The login could not be renewed.", refusal);
        if (Session is NetworkSession session) session.Update(reply.Token, reply.RefreshToken);
        else UserSession.Instance.Session = new NetworkSession(reply.Token, reply.RefreshToken, reply.Created);
    }

    /// <summary>What the backend wants to know of the device at each login.</summary>
    private static Dictionary<string, string> LoginVariables() => new()
    {
        ["DeviceOS"] = Device.Instance.System,
        ["DeviceModel"] = Device.Instance.Model,
        ["GameVersion"] = AppConfig.Version,
    };

    /// <summary>Asks with all that is needed standing in the address.</summary>
    private Task<TReply?> Ask<TReply>(Route<TReply> route, How how, Action<ApiResponseException>? onError, params object?[] values)
        where TReply : class, IMessage<TReply>, new() => Run(how, () => client.Send(route, Credentials(route), null, onError, values));

    /// <summary>Sends a message.</summary>
    private Task<TReply?> Send<TRequest, TReply>(Route<TRequest, TReply> route, TRequest body, How how, Action<ApiResponseException>? onError = null)
        where TRequest : class, IMessage<TRequest>, new()
        where TReply : class, IMessage<TReply>, new() => Run(how, () => client.Send(route, Credentials(route), body, onError));

    private string Credentials(Route route) => route.Login switch
    {
        Login.ServerKey => "Basic " + Convert.ToBase64String(Encoding.UTF8.GetBytes(AppConfig.Servers.ServerKey + ":")),
        Login.Anyone => "Bearer ",
        _ => "Bearer " + (Session ?? throw new InvalidOperationException("Nobody is logged in.")).AuthToken,
    };

    private async Task<TReply?> Run<TReply>(How how, Func<Task<TReply?>> request) where TReply : class
    {
        if (how.HasFlag(How.Covered)) GenericLoadingPanel.Instance.ShowLoading();
        try
        {
            if (how.HasFlag(How.Fresh)) await CheckAndRefreshSession();
            return how.HasFlag(How.Stubborn) ? await retries.InvokeWithRetry(request) : await request();
        }
        finally { if (how.HasFlag(How.Covered)) GenericLoadingPanel.Instance.HideLoading(); }
    }
}
