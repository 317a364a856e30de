using System.Text.Json;
using System.Text.Json.Nodes;
using Api;
using Google.Protobuf;
using Google.Protobuf.WellKnownTypes;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Sends any request of the table <see cref="Routes"/> and reads its reply. Failures go to the caller's callback and the log, never further.</summary>
public sealed class ApiClient(IHttpAdapter http)
{
    /// <summary>Seconds until a request counts as failed.</summary>
    public int Timeout { get; set; } = AppConfig.DefaultApiTimeoutSec;

    /// <param name="body">The message, where the request has one.</param>
    /// <param name="values">What stands in the address: see <see cref="Route.Address"/>.</param>
    /// <returns>Nothing when the request failed, and where the backend replies with nothing.</returns>
    public async Task<TReply?> Send<TReply>(Route<TReply> route, string authorization, IMessage? body, Action<ApiResponseException>? onError, params object?[] values)
        where TReply : class, IMessage<TReply>, new()
    {
        if (route.Requests != null && body == null) throw new ArgumentException("'body' is required but was null.");
        var call = new HttpCall(route.Method, AppConfig.Servers.Api + route.Address(values), authorization, body == null ? null : Json.Write(body), Timeout);
        ApiResponseException failure;
        try
        {
            var answer = await http.SendAsync(call);
            if (answer.IsSuccess) return typeof(TReply) == typeof(Empty) ? null : Json.Read<TReply>(answer.Text);
            failure = ReadRefusal(answer);
        }
        // Who waits for no reply has nothing else that would tell a lost request from a good one.
        catch (Exception error) when (typeof(TReply) != typeof(Empty))
        {
            failure = new ApiResponseException(0, error.Message, 0, error);
        }
        onError?.Invoke(failure);
        LogError(failure);
        return null;
    }

    public static void LogError(ApiResponseException error) => Log.Error(error.ToString());

    /// <exception cref="JsonException">The backend did not answer this, but something between.</exception>
    private static ApiResponseException ReadRefusal(HttpAnswer answer)
    {
        var body = JsonNode.Parse(answer.Text) as JsonObject ?? throw new JsonException("The answer is no JSON object.");
        var message = body["message"]?.ToString() ?? "";
        if (body["error"] is { } reason) message += " " + reason;
        return new ApiResponseException(answer.Status, message, (int?)body["code"] ?? -1);
    }
}
