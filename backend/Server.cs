using System.Runtime.CompilerServices;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using Api;
using Google.Protobuf;
using Microsoft.Data.Sqlite;
using Quorvale.Backend.Tables;

namespace Quorvale.Backend;

/// <summary>Status and JSON text of an answer.</summary>
public readonly record struct Answer(int Status, string Body);

/// <summary>
/// The whole backend without a network: requests go in as text and come out as text. Clock and chance come from outside,
/// so that a thousand matches can be played in virtual time.
/// </summary>
public sealed class Server : IDisposable
{
    public const int LongestBody = 256 * 1024;

    /// <summary>Who asks where the owner's key has opened the door. No player is called so.</summary>
    internal const string Owner = "owner";

    /// <summary>Progress of somebody whom no lesson waits for.</summary>
    private const int LessonsOver = 6;

    private readonly Func<DateTimeOffset> clock;
    private readonly Func<double> seconds;

    private readonly RouteBook routes = new();
    private readonly byte[] gameKey, passwordSecret;
    private readonly WrongGuesses wrongGuesses = new();

    /// <summary>Whole tables are the same for everybody, and long: their text is made once.</summary>
    private readonly ConditionalWeakTable<IMessage, string> tables = [];

    public Server(BackendSettings settings)
    {
        Settings = settings;
        clock = settings.Clock ?? (static () => DateTimeOffset.UtcNow);
        seconds = settings.Clock is { } made ? () => made().ToUnixTimeMilliseconds() / 1000.0 : static () => Environment.TickCount64 / 1000.0;
        gameKey = Encoding.UTF8.GetBytes("Basic " + Convert.ToBase64String(Encoding.UTF8.GetBytes(settings.ServerKey + ":")));
        // Matches draw from it beside the requests.
        Random = settings.Seed is { } seed ? new Random(seed) : Random.Shared;
        Store = new Store(settings.DataFolder == null ? null : Path.Combine(settings.DataFolder, "players.db"));
        Tokens = new Tokens(Store.InTransaction(() => Secret("tokens")));
        passwordSecret = Store.InTransaction(() => Secret("passwords"));
        if (settings.PlayersMeetFrom is { } first) Data.OpenToFriends(first);
        if (settings.DataFolder is { } folder && Bots.ReadNames(folder) is { Length: > 0 } names) Data.Opponents.Call(names);
        if (!settings.TeachesNewPlayers) Data.NewPlayer = Data.NewPlayer with { Tutorial = LessonsOver };
        Content = new ContentShelf(settings.ContentFolder, Data.Tours);
        Realtime = new Realtime(this);
        Presence = new Presence(this);
    }

    /// <summary>Matches between players.</summary>
    public Realtime Realtime { get; }

    /// <summary>Which friends are there, and what they call to each other.</summary>
    public Presence Presence { get; }

    internal ContentShelf Content { get; }
    internal BackendSettings Settings { get; }
    internal StaticData Data { get; } = new();
    internal Store Store { get; }
    internal Tokens Tokens { get; }
    internal PrivateRooms Rooms { get; } = new();

    /// <summary>New teams from one address: a whole school on one day, and a few an hour after that.</summary>
    internal Allowances Newcomers { get; } = new(perSecond: 0.01, atOnce: 100);

    internal Faces Faces { get; } = new();
    internal LoginCodes LoginCodes { get; } = new(most: 10);

    /// <summary>With these a team opens on another device.</summary>
    internal LoginCodes DeviceCodes { get; } = new(most: 10_000);

    /// <summary>Tells this backend from all others, as long as its players' file lives.</summary>
    public string Id => Convert.ToHexStringLower(SHA256.HashData([.. "id"u8, .. Store.InTransaction(() => Secret("tokens"))]).AsSpan(0, 12));

    /// <summary>Tells this run of the backend from all others.</summary>
    internal byte[] Run { get; } = Guid.NewGuid().ToByteArray();

    internal Random Random { get; }
    internal long Now => Time.ToUnixTimeSeconds();

    /// <summary>Runs evenly: nobody loses his match because somebody sets the machine's clock.</summary>
    internal double PreciseNow => seconds();

    /// <summary>
    /// A machine that has forgotten the year lives in the first week of the first season, on the same day: before it there is nothing to win.
    /// </summary>
    private DateTimeOffset Time => clock() is var now && DateTimeOffset.FromUnixTimeMilliseconds(Data.League.StartTime) - now is { Ticks: > 0 } early
        ? now.AddDays(7 * Math.Ceiling(early.TotalDays / 7)) : now;

    /// <summary>Answers one HTTP request. Never throws.</summary>
    /// <param name="number">A request that comes again under the same number gets the answer that was given, and changes nothing more.</param>
    /// <param name="from">The sender's address, where there is one.</param>
    public Answer Answer(string method, string path, string query = "", string authorization = "", string body = "", string number = "", string from = "")
    {
        try
        {
            if (body.Length > LongestBody) throw new Refusal(413, "THE REQUEST IS TOO LARGE");
            if (path == Routes.AddFigures && method == "POST") return Do(Admit(Login.Player, authorization), call =>
            {
                Figures.Add(call, body);
                return new Answer(200, "{}");
            });
            var (route, answer, asked) = routes.Find(method, path, query);
            var player = Admit(route.Login, authorization);
            if (route == Routes.AuthenticateEmail) body = HidePassword(body, from);
            if (route == Routes.SendLoginCode) body = DrawCode(body);
            return new Answer(200, Write(Do(player, call =>
            {
                if (route is { Login: Login.Player, OnlyReads: false }) call.Afterwards(() => TellOtherDevices(call, authorization));
                return GivenAnswers.Once(call, route, number, () => answer(call, body, asked));
            }, from)));
        }
        catch (Refusal refusal)
        {
            return Refused(refusal.Status, refusal.Message, refusal.Code);
        }
        catch (Exception error) when (error is InvalidProtocolBufferException or InvalidJsonException)
        {
            return Refused(400, "THE REQUEST CANNOT BE READ", 400);
        }
        catch (SqliteException error) when (error.SqliteErrorCode == SQLitePCL.raw.SQLITE_FULL)
        {
            return Refused(503, "THE DISK IS FULL, SO NOTHING CAN BE KEPT. MAKE SOME ROOM, THEN TRY AGAIN.", Routes.DiskIsFull);
        }
        catch (Exception error)
        {
            Console.Error.WriteLine($"backend: {method} {path}: {error}");
            return Refused(500, "SOMETHING WENT WRONG. PLEASE TRY AGAIN.", 500);
        }
    }

    private string Write(IMessage reply) => Data.IsTable(reply) ? tables.GetValue(reply, Json.Write) : Json.Write(reply);

    private void TellOtherDevices(Call call, string authorization)
    {
        if (call.Changed > 0 && LoginOf(authorization["Bearer ".Length..]) is { } login) Presence.TellOthers(login, call.Changed);
    }

    /// <summary>The page that shows how the game is played here.</summary>
    public string ShowFigures() => FiguresPage.Write(Store.InTransaction(() => Figures.All(Store).ToArray()), DateOnly.FromDateTime(clock().UtcDateTime));

    /// <summary>For whoever asks faster than anybody plays.</summary>
    internal static Answer TooMany { get; } = Refused(503, "TOO MANY REQUESTS. PLEASE WAIT A MOMENT.", 429);

    public void Dispose() => Store.Dispose();

    /// <summary>Runs work for a player in one transaction.</summary>
    internal T Do<T>(string player, Func<Call, T> work, string from = "")
    {
        var call = new Call(this, player, Now) { From = from };
        var result = Store.InTransaction(() =>
        {
            var result = work(call);
            call.Save();
            call.Complete(result);
            return result;
        });
        call.End();
        return result;
    }

    /// <summary>The player whose token came along; nobody where only the game's own key is asked for, or nothing.</summary>
    private string Admit(Login login, string authorization)
    {
        switch (login)
        {
            case Login.Anyone: return "";
            case Login.ServerKey:
                return CryptographicOperations.FixedTimeEquals(Encoding.UTF8.GetBytes(authorization), gameKey) ? ""
                    : throw new Refusal(401, "THIS SERVER HAS ANOTHER KEY. ASK ITS OWNER FOR IT.");
            case Login.Owner:
                if (Settings.OwnerKey is not { Length: >= BackendSettings.ShortestOwnerKey } key)
                    throw new Refusal(403, "THIS BACKEND TAKES NO CHANGES: IT WAS STARTED WITHOUT AN OWNER'S KEY");
                // Digests are of one length, so that the time tells nothing.
                return CryptographicOperations.FixedTimeEquals(SHA256.HashData(Encoding.UTF8.GetBytes(authorization)),
                    SHA256.HashData(Encoding.UTF8.GetBytes("Bearer " + key)))
                    ? Owner : throw new Refusal(401, "THIS IS NOT THE OWNER'S KEY");
            default:
                var token = authorization.StartsWith("Bearer ", StringComparison.Ordinal) ? authorization[7..] : "";
                return LoginOf(token)?.PlayerId ?? throw new Refusal(401, "PLEASE LOG IN AGAIN");
        }
    }

    /// <summary>Who comes with this token; nobody once it is too old, or its login was ended.</summary>
    internal Claims? LoginOf(string token) =>
        Tokens.Check(token, Tokens.Auth, Now) is { } claims && !Store.InTransaction(() => Sessions.HasEnded(Store, claims)) ? claims : null;

    /// <summary>The password itself goes no further. Whoever has guessed too often is not even listened to.</summary>
    private string HidePassword(string body, string from)
    {
        var request = Json.Read<AuthenticateEmailRequest>(body);
        var (name, isGuess) = (request.EmailId = Passwords.Plain(request.EmailId), request.Create != true);
        Passwords.Check(name, request.Password);
        if (isGuess) wrongGuesses.Check(from, name, Now);
        request.Password = isGuess ? Passwords.Hide(name, request.Password, passwordSecret, Do("", call => Passwords.RoundsOf(call, name)))
            : Passwords.Hide(name, request.Password, passwordSecret);
        if (isGuess)
        {
            var isRight = Do("", call => Passwords.Find(call, request) != null);
            wrongGuesses.Remember(from, name, isRight, Now);
            if (!isRight) LoginCodes.Miss(name);
        }
        return Json.Write(request);
    }

    /// <summary>The number itself goes no further than to whoever runs this.</summary>
    private string DrawCode(string body)
    {
        var (name, code) = (Passwords.Plain(Json.Read<AuthenticateEmailRequest>(body).EmailId), LoginCodes.Draw());
        Passwords.Check(name, code);
        return Json.Write(new AuthenticateEmailRequest { EmailId = name, Username = code,
            Password = Passwords.Hide(name, code, passwordSecret, Do("", call => Passwords.RoundsOf(call, name))) });
    }

    private static Answer Refused(int status, string message, int code) =>
        new(status, JsonSerializer.Serialize(new Dictionary<string, object> { ["message"] = message, ["code"] = code }));

    /// <summary>Drawn once, and kept with the players.</summary>
    private byte[] Secret(string name)
    {
        if (Store.Bytes("", "secret", name) is { } kept) return kept;
        var secret = RandomNumberGenerator.GetBytes(32);
        Store.Put("", "secret", name, secret);
        return secret;
    }
}
