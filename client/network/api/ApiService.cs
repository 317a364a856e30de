using System.Text;
using Api;
using Google.Protobuf;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// All that the game asks of its backend, one method a request. A method answers with the reply, or with nothing when the
/// request failed: the caller's callback and the log then know why. It never throws, so that no button waits for ever.
/// </summary>
public sealed partial class ApiService
{
    private const float LongestGoodbye = 1.5f, SecondsUntilSure = 5, SecondsBetweenWarnings = 10;

    private readonly ApiClient client = new(Game.Service<NetworkDevice>().Http);
    private readonly RetryInvoker retries = new();

    private readonly RetryConfiguration retryConfiguration =
        new(2, 3, static (number, retry) => Log.Info($"A request failed and is sent again in {retry.JitterBackoff} ms, for the {number}. time"));
    private readonly TimeSpan lookAhead = TimeSpan.FromSeconds(AppConfig.DefaultApiTimeoutSec);
    private readonly string series = Guid.NewGuid().ToString("N")[..12];
    private readonly Dictionary<string, (Route Route, string Number)> unanswered = [];

    /// <summary>Something was asked for and never answered: the backend may have done it all the same.</summary>
    private bool isUnsure, tellsOfDisk;
    private int lastNumber, gifts;
    private Task? refresh;

    private enum How
    {
        Plain,

        /// <summary>Darkens the screen and catches all touches until the reply is there.</summary>
        Covered,

        /// <summary>Asks whether there is something. If not, that is an answer and no error.</summary>
        Wondering,
    }

    public static ISession? Session => UserSession.Instance.Session;

    /// <summary>Whether logins are renewed by themselves.</summary>
    public bool AutoRefreshSession { get; set; } = true;

    public int Timeout { set => client.Timeout = value; }

    public static bool IsLoggedIn(ISession? session = null) => (session ?? Session) is { IsExpired: false };

    /// <summary>Renews the login when it is about to run out, and tells whether it did. Requests that ask together share one renewal.</summary>
    /// <exception cref="ApiResponseException">The login could not be renewed. Where the backend no longer knows it, the game begins anew.</exception>
    public async Task<bool> CheckAndRefreshSession()
    {
        var session = Session ?? throw LoginIsMissing();
        if (!AutoRefreshSession || string.IsNullOrEmpty(session.RefreshToken) || !session.AboutToExpire(AppService.ServerTime.UtcDateTime + lookAhead))
            return false;
        await Renew();
        return true;
    }

    /// <summary>From now on nobody comes in with what this device still has of the login. Whoever has no line does not wait for it.</summary>
    public async Task LogOut()
    {
        if (Session is { } session)
            await Task.WhenAny(Send(Routes.SessionLogout, new() { Token = session.AuthToken, RefreshToken = session.RefreshToken }, How.Plain),
                Delay.RealSeconds(LongestGoodbye));
        UserSession.Instance.Session = null;
    }

    public static void LogError(ApiResponseException error) => ApiClient.LogError(error);

    public static void ShowToast(ApiResponseException error) => Trouble.Tell(error.Message);

    private async Task Renew()
    {
        var mine = refresh ??= SessionRefreshAsync();
        try { await mine; }
        finally { if (refresh == mine) refresh = null; }
    }

    private async Task SessionRefreshAsync()
    {
        Api.Session reply;
        try { reply = await Deliver(Routes.SessionRefresh, new SessionRefreshRequest { Token = Session!.RefreshToken, Vars = { LoginVariables() } }, ""); }
        catch (ApiResponseException error) when (error.StatusCode is >= 400 and < 500 and not 429)
        {
            // The backend no longer knows this login: only a new one helps.
            AppService.Instance.Restart("Session expired");
            throw;
        }
        if (Session is NetworkSession session) session.Update(reply.Token, reply.RefreshToken);
        else UserSession.Instance.Session = new NetworkSession(reply.Token, reply.RefreshToken, reply.Created);
        // A new login that seems to run out already: somebody has set this device's clock.
        if (Session!.AboutToExpire(AppService.ServerTime.UtcDateTime + lookAhead)) await AppService.Instance.UpdateUnixTimeStamp();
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
        where TReply : class, IMessage<TReply>, new() => Run(route, null, "", how, onError, values);

    /// <summary>Sends a message.</summary>
    /// <param name="number">That of a report which its sender keeps, and repeats himself.</param>
    private Task<TReply?> Send<TRequest, TReply>(Route<TRequest, TReply> route, TRequest body, How how,
        Action<ApiResponseException>? onError = null, string number = "")
        where TRequest : class, IMessage<TRequest>, new()
        where TReply : class, IMessage<TReply>, new() => Run(route, body, number, how, onError);

    private static string Credentials(Route route) => route.Login switch
    {
        Login.ServerKey => "Basic " + Convert.ToBase64String(Encoding.UTF8.GetBytes(AppConfig.Servers.ServerKey + ":")),
        Login.Anyone => "Bearer ",
        _ => "Bearer " + (Session ?? throw LoginIsMissing()).AuthToken,
    };

    /// <summary>What was claimed or bought while the answer was on its way may still wait there. Only the player's record says how new it is.</summary>
    private static bool MayBeOld(Route route) => route.OnlyReads && route != Routes.GetPlayerDetails;

    private static ApiResponseException LoginIsMissing() => new("PLEASE LOG IN AGAIN");

    /// <summary>Whatever goes wrong ends here: the caller hears why, and gets nothing.</summary>
    private async Task<TReply?> Run<TReply>(Route<TReply> route, IMessage? body, string number, How how,
        Action<ApiResponseException>? onError, params object?[] values)
        where TReply : class, IMessage<TReply>, new()
    {
        if (how == How.Covered) GenericLoadingPanel.Instance.ShowLoading();
        try
        {
            TReply reply;
            int known;
            do
            {
                known = gifts;
                reply = route.Login == Login.Player ? await DeliverAsPlayer(route, body, number, values) : await Deliver(route, body, number, values);
            }
            while (known != gifts && MayBeOld(route));
            if (reply is IBringsReward) gifts++;
            Count(route, body);
            AnswerNotes.Take(route, reply);
            return reply;
        }
        catch (ApiResponseException error)
        {
            // Whoever had to wait hears at least why it was in vain.
            (onError ?? (how == How.Covered ? ShowToast : null))?.Invoke(error);
            if (how != How.Wondering || error.StatusCode != 404) LogError(error);
            if (error.GrpcStatusCode == Routes.DiskIsFull && !tellsOfDisk) _ = TellOfDisk(error);
            // The game took something for possible that isn't: the same team has played on another device since.
            if (route.Login == Login.Player && !route.OnlyReads && how != How.Wondering && error.StatusCode is 402 or 404 or 409)
                _ = UserSession.Instance.Refresh();
            return null;
        }
        finally { if (how == How.Covered) GenericLoadingPanel.Instance.HideLoading(); }
    }

    /// <summary>Nobody loses an answer because it could not be counted.</summary>
    private static void Count(Route route, IMessage? body)
    {
        try { AnalyticsDetail.Done(route, body); }
        catch (Exception error) { Log.Error($"{route} was not counted", error); }
    }

    /// <summary>Whatever the screens say of their failures, the player can mend this one. It is said after them, and not at each request.</summary>
    private async Task TellOfDisk(ApiResponseException error)
    {
        tellsOfDisk = true;
        await Delay.RealSeconds(0.3f);
        ShowToast(error);
        await Delay.RealSeconds(SecondsBetweenWarnings);
        tellsOfDisk = false;
    }

    /// <summary>With a login that holds, also where this device's clock is wrong.</summary>
    private async Task<TReply> DeliverAsPlayer<TReply>(Route<TReply> route, IMessage? body, string number, object?[] values)
        where TReply : class, IMessage<TReply>, new()
    {
        var isRenewed = await CheckAndRefreshSession();
        try { return await Deliver(route, body, number, values); }
        catch (ApiResponseException error) when (error.StatusCode == 401 && !isRenewed && AutoRefreshSession && !string.IsNullOrEmpty(Session?.RefreshToken))
        {
            await Renew();
            return await Deliver(route, body, number, values);
        }
    }

    /// <summary>
    /// Again and again under one number, until it arrives or there is no hope: it counts once. A player who asks for the same thing again after
    /// an answer that never came uses that number, too, and gets what he has paid for already.
    /// </summary>
    private async Task<TReply> Deliver<TReply>(Route<TReply> route, IMessage? body, string number, params object?[] values)
        where TReply : class, IMessage<TReply>, new()
    {
        var what = route.OnlyReads || number != "" ? "" : $"{route} {body} {string.Join(' ', values)}";
        if (number == "") number = unanswered.Remove(what, out var open) ? open.Number : $"{series}-{++lastNumber}";
        try { return await Insist(() => client.Send(route, Credentials(route), number, body, values)); }
        catch (ApiResponseException error) when (what != "" && error.StatusCode is (0 or > 499))
        {
            unanswered[what] = (route, number);
            if (route.Login == Login.Player) _ = MakeSure();
            throw;
        }
    }

    /// <summary>Who has tried in vain hears the last reason.</summary>
    private async Task<T> Insist<T>(Func<Task<T>> request)
    {
        retries.JitterSeed = Random.Shared.Next();
        try { return await retries.InvokeWithRetry(request, new RetryHistory(retryConfiguration)); }
        catch (OperationCanceledException over) when (over.InnerException is ApiResponseException reason) { throw reason; }
    }

    /// <summary>Once the line is back, the game hears what has come of it.</summary>
    private async Task MakeSure()
    {
        if (isUnsure) return;
        var late = new List<Gain>();
        for (isUnsure = true; isUnsure && Session != null; isUnsure = !(await HearLateAnswers(late) && await UserSession.Instance.Refresh()))
            await Delay.RealSeconds(SecondsUntilSure);
        isUnsure = false;
        if (Session != null) EventStateHandler.ShowTeamAnew();
        if (late.Count > 0) Message.Publish(new LateGains(Gain.Sum(late)));
    }

    /// <summary>
    /// What was bought or claimed without a word from the backend is shown now, and whoever asks for the same thing again gets another one.
    /// What has never arrived there does not happen by this.
    /// </summary>
    /// <returns>Whether the line holds.</returns>
    private async Task<bool> HearLateAnswers(List<Gain> gains)
    {
        foreach (var (what, (route, number)) in unanswered.ToArray())
        {
            var holds = true;
            var answer = await Ask(Routes.GetGivenAnswer, How.Wondering, error => holds = error.StatusCode is >= 400 and < 500, number);
            if (!holds) return false;
            // Whoever has pressed again meanwhile gets the answer there.
            if (answer == null || !unanswered.Remove(what)) continue;
            if (route.Replies.ParseFrom(answer.Answer) is IBringsReward reply) gains.AddRange(AllRewardGiverAndHandler.Book(reply, RewardPlace.Late)!);
        }
        return true;
    }
}
