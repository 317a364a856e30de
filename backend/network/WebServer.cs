/*
 * Runs a small Kestrel server in front of the backend. Each connection goes through Greet, which
 * asks the doorkeeper, and then through the TLS cover if there are seals. Each request goes to
 * Answer, which checks the sender's allowance and then tries content files, the match line and the
 * browser pages, before it leaves the rest to the backend's own Answer. The port opens before the
 * server task is done, so a request that needs the backend awaits that task and is held until it
 * completes.
 */
using System.Net;
using System.Text;
using Api;
using Microsoft.AspNetCore.Connections;

namespace Quorvale.Backend;

/// <summary>Carries HTTP requests to the backend and its answers back. It opens while the backend still reads its tables.</summary>
internal sealed class WebServer(Task<Server> server, Doorkeeper door, SealedLines? seals) : IAsyncDisposable
{
    private static readonly TimeSpan HeadersTime = TimeSpan.FromSeconds(10), IdleTime = TimeSpan.FromMinutes(2), SilenceTime = TimeSpan.FromSeconds(5);

    /// <summary>A password takes a fifth of a second to look at.</summary>
    private const int PasswordEffort = 25;

    /// <summary>Signals to end belong to the program around us. The usual lifetime of a web server would swallow them.</summary>
    private sealed class GuestLifetime : IHostLifetime
    {
        public Task WaitForStartAsync(CancellationToken cancellation) => Task.CompletedTask;
        public Task StopAsync(CancellationToken cancellation) => Task.CompletedTask;
    }

    private WebApplication? host;

    public int Port { get; private set; }

    public async Task Start(IPAddress address, int port)
    {
        // The empty builder brings no configuration, logging or server of its own, so what is
        // needed has to be added here by hand.
        var builder = WebApplication.CreateEmptyBuilder(new WebApplicationOptions());
        builder.WebHost.UseKestrelCore().ConfigureKestrel(options =>
        {
            options.AddServerHeader = false;
            // Reading a longer body throws a BadHttpRequestException with status 413, which Answer
            // catches.
            options.Limits.MaxRequestBodySize = Server.LongestBody;
            options.Limits.RequestHeadersTimeout = HeadersTime;
            options.Limits.KeepAliveTimeout = IdleTime;
            options.Listen(address, port, lines =>
            {
                // Steps run in the order they are added. Greet comes first, so a refused guest
                // costs no handshake, and its place stays taken until the encrypted line has
                // ended.
                lines.Use(Greet);
                if (seals != null) lines.Use(seals.Cover);
            });
        });
        builder.Services.AddSingleton<IHostLifetime, GuestLifetime>();
        host = builder.Build();
        // A ping each second, and five seconds without an answer end the line. This finds a game
        // that has vanished even when WebLine itself no longer limits the wait.
        host.UseWebSockets(new WebSocketOptions { KeepAliveInterval = TimeSpan.FromSeconds(1), KeepAliveTimeout = SilenceTime });
        // With a handler as its argument, Run only adds the last step of the request chain and
        // returns; StartAsync opens the port.
        host.Run(Answer);
        await host.StartAsync();
        // Read back after the start, because port 0 lets the system choose one.
        Port = new Uri(host.Urls.First()).Port;
    }

    public async ValueTask DisposeAsync()
    {
        // Without a Start there is no host and nothing to end.
        if (host != null) await host.DisposeAsync();
    }

    /// <summary>One connection, as long as it lasts.</summary>
    private ConnectionDelegate Greet(ConnectionDelegate next) => async line =>
    {
        // Guests whose address is unknown are all counted under IPAddress.None.
        var from = (line.RemoteEndPoint as IPEndPoint)?.Address ?? IPAddress.None;
        if (!door.Enter(from))
        {
            line.Abort();
            return;
        }
        // The finally pairs each successful Enter with one Leave, also when the connection ends in
        // an exception. A refused guest returns earlier and is not checked out.
        try { await next(line); }
        finally { door.Leave(from); }
    };

    private async Task Answer(HttpContext context)
    {
        var request = context.Request;
        // This comes before the body is read or the backend is awaited, so a refusal stays cheap.
        // Signing in by email weighs 25 and any other request 1: one sign-in uses up as much as 25
        // ordinary requests.
        if (!door.MayAsk(context.Connection.RemoteIpAddress ?? IPAddress.None,
            request.Path.StartsWithSegments(Routes.AuthenticateEmail.Path) ? PasswordEffort : 1))
        {
            await Write(context, Server.TooMany);
            return;
        }
        if (request.Method == "GET" && request.Path.Value is { } path && path.StartsWith(ContentCatalog.Root, StringComparison.Ordinal))
        {
            await Hand(context.Response, (await server).Content.Open(path));
            return;
        }
        // An ordinary request to this path is not taken here and goes on to the backend's Answer.
        if (request.Path.Value == Routes.MatchLine && context.WebSockets.IsWebSocketRequest)
        {
            await CarryMatch(context);
            return;
        }
        // This has to come before the body is read below, because the survey page reads it itself
        // and it can be read only once.
        if (await ShowPage(context)) return;
        string? body = null;
        try
        {
            using var reader = new StreamReader(request.Body, Encoding.UTF8);
            body = await reader.ReadToEndAsync(context.RequestAborted);
        }
        catch (BadHttpRequestException error) when (error.StatusCode == StatusCodes.Status413PayloadTooLarge)
        {
            // One character over the limit stands in for the body that was cut off, so the
            // backend's Answer still runs and sees that it is too long, and the game gets a reply
            // in the usual form.
            body = new string(' ', Server.LongestBody + 1);
        }
        var answer = (await server).Answer(request.Method, request.Path.Value ?? "", request.QueryString.Value ?? "",
            request.Headers.Authorization.ToString(), body, request.Headers[Routes.NumberHeader].ToString(),
            Doorkeeper.Sender(context.Connection.RemoteIpAddress ?? IPAddress.None));
        await Write(context, answer);
    }

    /// <summary>
    /// The key is checked before the socket is accepted, since a status can no longer be sent after
    /// the upgrade. Carry is awaited to its end, because the web server ends the connection once
    /// this method returns.
    /// </summary>
    private async Task CarryMatch(HttpContext context)
    {
        var there = await server;
        // Whoever comes this way knows the server's key, as over datagrams.
        if (context.Request.Headers.Authorization != Seal.KnockWith(there.Settings.ServerKey)) context.Response.StatusCode = StatusCodes.Status401Unauthorized;
        else
            await new WebLine(await context.WebSockets.AcceptWebSocketAsync(), door,
                context.Connection.RemoteIpAddress ?? IPAddress.None).Carry(there.Realtime);
    }

    /// <summary>What people read in their browser.</summary>
    /// <returns>False where a game asks.</returns>
    private async Task<bool> ShowPage(HttpContext context)
    {
        var request = context.Request;
        switch (request)
        {
            case { Path.Value: Surveys.Page }:
                context.Response.ContentType = "text/html; charset=utf-8";
                // Stays null unless the page was posted, so Surveys.Show can tell a first visit
                // from a form that was sent in, even an empty one.
                string? form = null;
                if (request.Method == "POST")
                {
                    using var answers = new StreamReader(request.Body, Encoding.UTF8);
                    form = await answers.ReadToEndAsync(context.RequestAborted);
                }
                await context.Response.WriteAsync(Surveys.Show(await server, request.QueryString.Value ?? "", form), context.RequestAborted);
                return true;
            case { Method: "GET", Path.Value: Routes.DeletionPage }:
                await context.Response.WriteAsync(Payments.Show(await server, request.Query["code"].ToString()), context.RequestAborted);
                return true;
            // For whoever sits at this machine.
            case { Method: "GET", Path.Value: (Routes.FiguresPage or Routes.OwnersPage) and { } page }
                when IPAddress.IsLoopback(context.Connection.RemoteIpAddress ?? IPAddress.None):
                context.Response.ContentType = "text/html; charset=utf-8";
                await context.Response.WriteAsync(page == Routes.OwnersPage ? OwnersPage.Write(await server)
                    : (await server).ShowFigures(), context.RequestAborted);
                return true;
            // The figures and owners pages also end here when they are asked for from another
            // machine, and are then handled like any other request.
            default: return false;
        }
    }

    private static Task Write(HttpContext context, Answer answer)
    {
        context.Response.StatusCode = answer.Status;
        context.Response.ContentType = "application/json; charset=utf-8";
        return context.Response.WriteAsync(answer.Body, context.RequestAborted);
    }

    private static async Task Hand(HttpResponse response, byte[]? file)
    {
        // Status and length must be set before the first write, which sends the headers. A missing
        // file gives 404 with length 0; an empty one gives 200 with length 0.
        response.StatusCode = file == null ? StatusCodes.Status404NotFound : StatusCodes.Status200OK;
        response.ContentLength = file?.Length ?? 0;
        if (file != null) await response.Body.WriteAsync(file, response.HttpContext.RequestAborted);
    }
}
