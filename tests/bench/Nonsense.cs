/*
 * Floods a backend with broken HTTP requests, framed TCP messages and UDP traffic, then judges
 * whether it bore them. Send logs a guest in first, because the other methods need its token, runs
 * a warm-up round and a main round, and compares the memory after each. A round is eight parallel
 * tasks that call Ask, Call and Play in turn. They share one Tallies, which is therefore changed
 * only through Interlocked or under a lock. The verdict rests on these counts, the logged errors
 * and the growth in memory.
 */
using System.Buffers.Binary;
using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using System.Text;
using Api;
using Google.Protobuf;
using LiteNetLib;
using Quorvale.Engine;
using Quorvale.Tests.Network;

namespace Quorvale.Bench;

/// <summary>Sends broken and mutated requests to all three servers of a backend: it must refuse them all, go on serving, and keep its size.</summary>
internal static class Nonsense
{
    private const int Lines = 8;

    public static async Task<bool> Send(Options options)
    {
        var (count, seed) = (options.Get("count", 100_000), options.Get("seed", 1));
        var folder = ScratchFolder.New("nonsense");
        using var backend = await new BackendProgram(folder).Open();
        using var http = Guest.Line(Lines);
        var guest = new Guest(http, "honest");
        await guest.Login(backend.Address);
        var tally = new Tallies();

        // The first tenth fills caches and pools.
        await Round(count / 10, seed);
        // The tuple is evaluated from left to right, so the stopwatch starts only after the
        // settling pause.
        var (before, watch) = (await Settled(backend), Stopwatch.StartNew());
        // The offset keeps the random series of the rounds apart: with seed 1 the first uses 1 to
        // 8, the second 1001 to 1008.
        await Round(count - count / 10, seed + 1000);
        var after = await Settled(backend);

        // An honest request at the end shows that the backend still serves and still knows the
        // guest after all the nonsense.
        var player = (await guest.Ask(backend.Address, Routes.GetPlayerDetails, null, false)).User;
        Console.WriteLine($"{tally.Sent} messages in {watch.Elapsed.TotalSeconds:0} s: {tally.Http} requests, {tally.Presence} calls, {tally.Realtime} match messages");
        Console.WriteLine($"{tally.Accepted} requests made sense after all, {tally.Errors} were answered with 500, {tally.Silent} not answered, slowest {tally.Slowest:0} ms; memory {before:0} -> {after:0} MB; {backend.Errors.Count} errors logged");
        foreach (var line in backend.Errors.Where(static line => line.StartsWith("backend:"))
            .Select(static line => line[..Math.Min(line.Length, 200)]).Distinct().Take(20))
            Console.Error.WriteLine(line);
        // The backend works in this folder, so it has to end before the folder is deleted.
        backend.Kill();
        Directory.Delete(folder, true);
        // Memory may grow by 30 percent and 20 MB: from 100 MB it has to stay below 150. The fixed
        // part keeps a small backend from failing over a few megabytes.
        return player.Username != "" && tally is { Errors: 0, Silent: 0 } && backend.Errors.Count == 0 && after < before * 1.3 + 20;

        Task Round(int messages, int from) => Task.WhenAll(Enumerable.Range(0, Lines).Select(line => Task.Run(async () =>
        {
            // Each task has its own generator, because a Random must not be shared between
            // threads.
            var random = new Random(from + line);
            // One turn sends up to 20 messages: 14 requests, 3 calls and 3 match messages. Of
            // 90000 messages each line takes 11250, which makes 563 turns. If a count in the body
            // changes, the step must change with it.
            for (var sent = 0; sent < messages / Lines; sent += 20)
            {
                for (var i = 0; i < 14; i++) await Ask(http, backend, guest, random, tally);
                await Call(backend, guest, random, tally);
                Play(backend, guest, random, tally);
            }
        })));
    }

    private sealed class Tallies
    {
        /// <summary>
        /// These are fields because Interlocked needs a reference to them, which a property can't
        /// give.
        /// </summary>
        public int Http, Presence, Realtime, Accepted, Errors, Silent;
        public double Slowest;
        public int Sent => Http + Presence + Realtime;
    }

    private static async Task<double> Settled(BackendProgram backend)
    {
        // The pause lets work still under way end, so that the reading shows what the backend
        // keeps and not what it is just using.
        await Task.Delay(3000);
        return backend.Megabytes;
    }

    private static async Task Ask(HttpClient http, BackendProgram backend, Guest guest, Random random, Tallies tally)
    {
        var route = Routes.All[random.Next(Routes.All.Count)];
        // All lines share one guest, so a deletion that succeeded would spoil the requests after
        // it. Such a draw sends nothing and isn't counted.
        if (route == Routes.DeleteUser || route == Routes.UserDeletionCallback) return;
        // The added x leaves a segment even for an empty word, and the escaping keeps a slash
        // inside it, so the path still has the shape of its route.
        var path = string.Join('/', route.Path.Split('/').Select(piece => piece.StartsWith('{') ? Uri.EscapeDataString(Oddities.Pick(random, Oddities.Words) + "x") : piece));
        path = random.Next(20) == 0 ? "/" + Uri.EscapeDataString(Oddities.Pick(random, Oddities.Words))
            : path + "?" + string.Join('&', route.Query.Select(key => $"{key}={Uri.EscapeDataString(Oddities.Pick(random, Oddities.Words))}"));
        using var request = new HttpRequestMessage(new HttpMethod(route.Method), backend.Address + path);
        var login = route.Login == Api.Login.ServerKey ? "Basic " + Convert.ToBase64String(Encoding.UTF8.GetBytes(BackendProgram.Key + ":"))
            : "Bearer " + (route.Login == Api.Login.Owner ? BackendProgram.OwnerKey : guest.Token);
        // One login in twenty is damaged. Characters beyond ASCII are dropped, since HttpClient by
        // default refuses them in a header and the request would fail before it was sent.
        request.Headers.TryAddWithoutValidation("Authorization",
            random.Next(20) == 0 ? string.Concat(Mutated(login, random).Where(char.IsAscii)).Replace("\0", "") : login);
        if (random.Next(3) == 0) request.Headers.TryAddWithoutValidation(Routes.NumberHeader, $"{random.Next()}-{random.Next(20)}");
        if (route.Requests != null)
        {
            // Parsing no bytes gives an empty message of the route's own type, which is then
            // filled. Half of the bodies stay well-formed JSON with odd values, the others are
            // damaged as text too.
            var body = Json.Write(Oddities.Filled(route.Requests.ParseFrom([]), random));
            request.Content = new StringContent(random.Next(2) == 0 ? Mutated(body, random) : body, Encoding.UTF8, "application/json");
        }
        Interlocked.Increment(ref tally.Http);
        var watch = Stopwatch.StartNew();
        // HttpClient reports a timeout as TaskCanceledException, which counts as silence. Other
        // failures, such as a refused connection, aren't caught and end the whole run.
        try
        {
            using var answer = await http.SendAsync(request);
            if (answer.IsSuccessStatusCode) Interlocked.Increment(ref tally.Accepted);
            if (answer.StatusCode == HttpStatusCode.InternalServerError) Interlocked.Increment(ref tally.Errors);
        }
        catch (TaskCanceledException) { Interlocked.Increment(ref tally.Silent); }
        // Finding the maximum reads and then writes, so two tasks without the lock could lose the
        // larger time.
        lock (tally) tally.Slowest = Math.Max(tally.Slowest, watch.Elapsed.TotalMilliseconds);
    }

    /// <summary>Three messages on the friends' channel, the last one with a length of its own.</summary>
    private static async Task Call(BackendProgram backend, Guest guest, Random random, Tallies tally)
    {
        using var socket = new Socket(SocketType.Stream, ProtocolType.Tcp);
        await socket.ConnectAsync(IPAddress.Loopback, backend.PresencePort);
        var proof = new TcpRequest { Action = NetworkAction.Auth, UserAuth = new UserAuthServer { Token = guest.Token } };
        // One call in four opens with noise instead of the login, so the broken messages also
        // arrive from somebody unknown.
        byte[][] messages = [random.Next(4) == 0 ? Oddities.Noise(random) : proof.ToByteArray(), Broken(new TcpRequest(), random), Broken(new TcpRequest(), random)];
        try
        {
            foreach (var message in messages)
            {
                var frame = new byte[4 + message.Length];
                // Four bytes, the highest first, announce the length. Each of the three frames has
                // a chance of one in ten to announce an odd number instead.
                BinaryPrimitives.WriteInt32BigEndian(frame, random.Next(10) == 0 ? Oddities.Pick(random, Oddities.Numbers) : message.Length);
                message.CopyTo(frame, 4);
                await socket.SendAsync(frame);
                Interlocked.Increment(ref tally.Presence);
            }
        }
        catch (SocketException) { /* It has hung up: as it should. */ }
    }

    /// <summary>A datagram that is none, and two messages of a player in the match channel.</summary>
    private static void Play(BackendProgram backend, Guest guest, Random random, Tallies tally)
    {
        using (var udp = new UdpClient()) udp.Send(Oddities.Noise(random), new IPEndPoint(IPAddress.Loopback, backend.RealtimePort));
        var listener = new EventBasedNetListener();
        var manager = new NetManager(listener) { IPv6Enabled = false };
        manager.Start();
        var peer = manager.Connect("127.0.0.1", backend.RealtimePort, Seal.KnockWith(BackendProgram.Key));
        // Waits at most about a second, 200 times 5 ms, and blocks its thread meanwhile. Without a
        // connection the code goes on all the same.
        for (var tries = 0; tries < 200 && peer?.ConnectionState != ConnectionState.Connected; tries++)
        {
            manager.PollEvents();
            Thread.Sleep(5);
        }
        // The login goes first, and ordered delivery keeps it ahead of the broken messages.
        peer?.Send(new Envelope { AuthenticateSession = new AuthenticateSession { Token = guest.Token } }.ToByteArray(), DeliveryMethod.ReliableOrdered);
        peer?.Send(Broken(new Envelope(), random), DeliveryMethod.ReliableOrdered);
        peer?.Send(Broken(new Envelope(), random), DeliveryMethod.ReliableOrdered);
        // Sending happens in the background, so the manager gets a moment before it is stopped.
        Thread.Sleep(20);
        manager.Stop();
        // Counts the datagram and the two broken messages, but not the login.
        Interlocked.Add(ref tally.Realtime, 3);
    }

    private static byte[] Broken(IMessage message, Random random)
    {
        var bytes = Oddities.Filled(message, random).ToByteArray();
        // One message in three gets one to three random bytes. An empty one is left alone, as it
        // has no byte to overwrite.
        if (bytes.Length > 0 && random.Next(3) == 0)
            for (var i = random.Next(1, 4); i > 0; i--) bytes[random.Next(bytes.Length)] = (byte)random.Next(256);
        // The upper bound is exclusive, so the cut can leave anything from no bytes to all of
        // them.
        return random.Next(10) == 0 ? bytes[..random.Next(bytes.Length + 1)] : bytes;
    }

    private static string Mutated(string text, Random random)
    {
        // An empty text has no character to remove, so it becomes an open brace instead.
        if (text.Length == 0) return "{";
        var at = random.Next(text.Length);
        // Cuts the text, inserts a word, drops a character, writes a number too large for 64 bits,
        // swaps the quotes or nests up to 1999 arrays. The two replacements change nothing where
        // the text has no 1 or no quote.
        return random.Next(6) switch
        {
            0 => text[..at],
            1 => text.Insert(at, Oddities.Pick(random, Oddities.Words)),
            2 => text.Remove(at, 1),
            3 => text.Replace("1", "99999999999999999999"),
            4 => text.Replace("\"", "'"),
            _ => new string('[', random.Next(2000)) + text,
        };
    }
}
