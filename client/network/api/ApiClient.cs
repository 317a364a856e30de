using System.Text.Json;
using System.Text.Json.Nodes;
using Api;
using Google.Protobuf;
using Google.Protobuf.WellKnownTypes;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Sends any request of the table <see cref="Routes"/> and reads its reply.</summary>
public sealed class ApiClient(IHttpAdapter http)
{
    /// <summary>Seconds until a request counts as failed.</summary>
    public int Timeout { get; set; } = AppConfig.DefaultApiTimeoutSec;

    /// <param name="number">The request's own number. One that is sent again under the same number is acted on once.</param>
    /// <param name="body">The message, where the request has one.</param>
    /// <param name="values">What stands in the address: see <see cref="Route.Address"/>.</param>
    /// <exception cref="ApiResponseException">The request failed, for whatever reason. The message tells the player why.</exception>
    public async Task<TReply> Send<TReply>(Route<TReply> route, string authorization, string number, IMessage? body, params object?[] values)
        where TReply : class, IMessage<TReply>, new()
    {
        if (route.Requests != null && body == null) throw new ArgumentException("'body' is required but was null.");
        var call = new HttpCall(route.Method, AppConfig.Servers.Api + route.Address(values), authorization,
            body == null ? null : Json.Write(body), Timeout) { Number = number };
        try
        {
            var answer = await http.SendAsync(call);
            AppConfig.Servers.Remember();
            if (!answer.IsSuccess) throw ReadRefusal(answer);
            // Where there is nothing to say, a server may say nothing.
            return answer.Text == "" && typeof(TReply) == typeof(Empty) ? new TReply() : Json.Read<TReply>(answer.Text);
        }
        catch (Exception error) when (error is not ApiResponseException)
        {
            throw new ApiResponseException(0, InWords(error), 0, error);
        }
    }

    /// <summary>What nobody is logged in for was never sent, and is no fault.</summary>
    public static void LogError(ApiResponseException error)
    {
        if (error.StatusCode == -1) Log.Warn(error.ToString());
        else Log.Error(error.ToString());
    }

    /// <exception cref="JsonException">The backend did not answer this, but something between.</exception>
    private static ApiResponseException ReadRefusal(HttpAnswer answer)
    {
        var body = JsonNode.Parse(answer.Text) as JsonObject ?? throw new JsonException("The answer is no JSON object.");
        var message = body["message"]?.ToString() ?? "";
        if (body["error"] is { } reason) message += " " + reason;
        return new ApiResponseException(answer.Status, message, (int?)body["code"] ?? -1);
    }

    /// <summary>Addresses and exceptions are for the log.</summary>
    private static string InWords(Exception error) => error switch
    {
        HttpRequestException { InnerException: System.Security.Authentication.AuthenticationException } =>
            "THIS IS NOT THE SERVER YOU KNOW. ASK ITS OWNER FOR THE KEY.",
        HttpRequestException => "CAN'T REACH THE SERVER. CHECK YOUR CONNECTION.",
        OperationCanceledException => "THE SERVER ISN'T ANSWERING. PLEASE TRY AGAIN.",
        _ => "CAN'T READ THE SERVER'S ANSWER. PLEASE TRY AGAIN.",
    };
}
