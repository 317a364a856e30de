/*
 * Speaks to the backend as one device would, with requests alone. Login must come first, since it
 * fetches the token that routes without the server key send along. Both forms of Ask go through
 * Send, which sets the headers, sends the request and reads the reply, and Win strings three of
 * them together into a won match.
 */
using System.Text;
using Api;
using Google.Protobuf;

namespace Quorvale.Bench;

/// <summary>A player without a game: only his requests.</summary>
internal sealed class Guest(HttpClient http, string device)
{
    private int lastNumber;

    public string Token { get; private set; } = "";
    public string RefreshToken { get; private set; } = "";

    public static HttpClient Line(int connections) =>
        new(new SocketsHttpHandler { MaxConnectionsPerServer = connections, UseProxy = false }) { Timeout = TimeSpan.FromSeconds(60) };

    /// <summary>
    /// The device's name in front keeps the numbers of different guests apart: the second call for
    /// "a" gives "a-2".
    /// </summary>
    public string NextNumber() => $"{device}-{++lastNumber}";

    public async Task Login(string address)
    {
        var session = await Ask(address, Routes.AuthenticateDevice, new AuthenticateDeviceRequest { Id = device, Create = true });
        (Token, RefreshToken) = (session.Token, session.RefreshToken);
    }

    public Task<TReply> Ask<TReply>(string address, Route<TReply> route, params object?[] values) where TReply : IMessage<TReply>, new() =>
        Send(address, route, route.Address(values), null, "");

    public Task<TReply> Ask<TRequest, TReply>(string address, Route<TRequest, TReply> route, TRequest request, string number = "")
        where TRequest : IMessage<TRequest>, new() where TReply : IMessage<TReply>, new() => Send(address, route, route.Address(), Json.Write(request), number);

    /// <summary>Wins against the computer.</summary>
    public async Task<(string Rival, BotMatchEndReply Reply)> Win(string address)
    {
        // The same rival must go through all three requests, so his id is taken from the first
        // reply.
        var rival = (await Ask(address, Routes.GetRandomBot, new GetRandomBotRequest { TourId = "tour_1" })).BotData.UserId;
        await Ask(address, Routes.UpdateBotLogData, new BotMatchSquadHistoryRequest { OpponentId = rival });
        return (rival, await Ask(address, Routes.GetBotRewards, Victory(rival), NextNumber()));
    }

    /// <summary>
    /// The rival's id must have at least 20 characters, or taking its last 20 throws.
    /// </summary>
    public static BotMatchEndRequest Victory(string rival) => new()
    {
        IsUserWin = true, UserRuns = 20, OpponentRuns = 10, TotalBallsBowled = 12, TourId = "tour_1", ProcessId = rival[^20..],
        OpponentUserId = rival, Stadium = "Outdoor_Mumbai",
    };

    private async Task<TReply> Send<TReply>(string address, Route<TReply> route, string path, string? body, string number)
        where TReply : IMessage<TReply>, new()
    {
        using var request = new HttpRequestMessage(new HttpMethod(route.Method), address + path);
        // Basic login wants name and password joined by a colon; the key is the name and the
        // password stays empty.
        request.Headers.TryAddWithoutValidation("Authorization",
            route.Login == Api.Login.ServerKey ? "Basic " + Convert.ToBase64String(Encoding.UTF8.GetBytes(BackendProgram.Key + ":")) : "Bearer " + Token);
        if (number != "") request.Headers.TryAddWithoutValidation(Routes.NumberHeader, number);
        if (body != null) request.Content = new StringContent(body, Encoding.UTF8, "application/json");
        using var answer = await http.SendAsync(request);
        var text = await answer.Content.ReadAsStringAsync();
        // Any status other than success throws, with route, status and the text of the answer, so
        // callers needn't check the reply for failure.
        return answer.IsSuccessStatusCode ? Json.Read<TReply>(text) : throw new InvalidOperationException($"{route}: {(int)answer.StatusCode} {text}");
    }
}
