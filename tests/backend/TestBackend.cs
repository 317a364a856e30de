using System.Text;
using System.Text.Json;
using Api;
using Google.Protobuf;
using Quorvale.Backend;

namespace Quorvale.Tests.Backend;

/// <summary>A backend in memory, with a clock that only the test moves.</summary>
internal sealed class TestBackend : IDisposable
{
    public const string Key = "testkeys", OwnerKey = "the key of whoever runs it";

    public DateTimeOffset Time = new(2026, 3, 2, 9, 0, 0, TimeSpan.Zero);

    public TestBackend(string? folder = null, bool developer = false, bool givesAway = true, bool hasOwner = true)
    {
        Server = new Server(new BackendSettings { ServerKey = Key, OwnerKey = hasOwner ? OwnerKey : null, DataFolder = folder, Clock = () => Time,
            Seed = 5, DeveloperTools = developer, GivesAway = givesAway, PlayersMeetFrom = 1000000, CodeAsked = (team, code) => Codes.Add((team, code)) });
    }

    public Server Server { get; }

    /// <summary>What whoever runs it was told for those who have lost a password.</summary>
    public List<(string Team, string Code)> Codes { get; } = [];

    /// <param name="from">His address.</param>
    public TestPlayer NewPlayer(string device = "", string from = "") =>
        new((method, path, query, login, body) => Server.Answer(method, path, query, login, body, from: from),
            device == "" ? Guid.NewGuid().ToString() : device, Wait);

    /// <summary>What whoever runs it asks for, with his key.</summary>
    public TReply Order<TRequest, TReply>(Route<TRequest, TReply> route, TRequest request) where TRequest : IMessage<TRequest>, new()
        where TReply : IMessage<TReply>, new() =>
        Json.Read<TReply>(Order(route.Method, route.Path, "", Json.Write(request)));

    public string Order(string method, string path, string query = "", string body = "") =>
        Server.Answer(method, path, query, "Bearer " + OwnerKey, body) is { Status: 200 } answer ? answer.Body
        : throw new RefusedException(0, Server.Answer(method, path, query, "Bearer " + OwnerKey, body).Body);

    public void Wait(TimeSpan time) => Time += time;

    public void Dispose() => Server.Dispose();
}

/// <summary>An answer other than yes.</summary>
internal sealed class RefusedException(int status, string message) : Exception($"{status} {message}")
{
    public int Status => status;
}

/// <summary>A game made from the schema alone: it asks and reads as any client would.</summary>
internal sealed class TestPlayer
{
    /// <summary>Carries a request to a backend, wherever it runs.</summary>
    public delegate Answer Way(string method, string path, string query, string login, string body);

    private readonly Way way;
    private readonly Action<TimeSpan>? wait;

    /// <param name="wait">Lets time pass, where the test has it in hand.</param>
    public TestPlayer(Way way, string device, Action<TimeSpan>? wait = null)
    {
        (this.way, this.wait) = (way, wait);
        Session = Ask(Routes.AuthenticateDevice, new AuthenticateDeviceRequest { Id = device, Create = true, Vars = { ["DeviceOS"] = "test" } });
        Id = Profile.Id;
    }

    public Session Session { get; set; }
    public string Id { get; }
    public User Profile => Ask(Routes.GetPlayerDetails, null, false).User;

    public TReply Ask<TReply>(Route<TReply> route, params object?[] address) where TReply : IMessage<TReply>, new() => Send(route, route.Address(address), "");

    public TReply Ask<TRequest, TReply>(Route<TRequest, TReply> route, TRequest request)
        where TRequest : IMessage<TRequest>, new() where TReply : IMessage<TReply>, new() => Send(route, route.Address(), Json.Write(request));

    /// <summary>Meets the computer, and tells how the match went.</summary>
    public BotMatchEndReply Play(BotMatchEndRequest result)
    {
        result = result.Clone();
        result.OpponentUserId = Meet(result.TourId).UserId;
        wait?.Invoke(TimeSpan.FromSeconds(40));
        return Ask(Routes.GetBotRewards, result);
    }

    /// <summary>The computer's side in a match that has begun, or is only about to.</summary>
    public BotData Meet(string tour, bool hasBegun = true)
    {
        var rival = Ask(Routes.GetRandomBot, new GetRandomBotRequest { TourId = tour }).BotData;
        Assert.True(Ask(Routes.UpdateBotLogData, new BotMatchSquadHistoryRequest { OpponentId = rival.UserId, HasBegun = hasBegun }).Success);
        return rival;
    }

    /// <summary>The status of a refusal.</summary>
    public int Refused(Action<TestPlayer> ask) => Assert.Throws<RefusedException>(() => ask(this)).Status;

    private TReply Send<TReply>(Route<TReply> route, string address, string body) where TReply : IMessage<TReply>, new()
    {
        var login = route.Login switch
        {
            Login.ServerKey => "Basic " + Convert.ToBase64String(Encoding.UTF8.GetBytes(TestBackend.Key + ":")),
            _ => "Bearer " + Session?.Token,
        };
        var cut = address.IndexOf('?');
        var answer = way(route.Method, cut < 0 ? address : address[..cut], cut < 0 ? "" : address[cut..], login, body);
        if (answer.Status == 200) return Json.Read<TReply>(answer.Body);
        using var error = JsonDocument.Parse(answer.Body);
        throw new RefusedException(answer.Status, error.RootElement.GetProperty("message").GetString()!);
    }
}
