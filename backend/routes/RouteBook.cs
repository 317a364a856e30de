/*
 * Finds the function that answers a request. The constructor lets each Add method register its
 * answers through On, then sorts the routes of Routes.All into fixed paths, found by one lookup,
 * and open paths with {names} in them, tried in turn. Find returns the route, its answer and an
 * Asked holding the values from path and query.
 */
using Api;
using Google.Protobuf;
using Route = Api.Route;

namespace Quorvale.Backend;

/// <summary>What a request without a body says in its address.</summary>
internal sealed class Asked(Dictionary<string, List<string>> values)
{
    /// <summary>
    /// A missing key gives "", and of several values the first counts. Find never leaves a list
    /// empty, so given[0] exists.
    /// </summary>
    public string this[string key] => values.TryGetValue(key, out var given) ? given[0] : "";

    public int Int(string key) => int.TryParse(this[key], out var number) ? number : 0;

    /// <summary>How many rows are wanted; without a word about it as many as there may be.</summary>
    public int Limit(int most) => this["limit"] == "" ? most : Math.Clamp(Int("limit"), 1, most);

    /// <summary>
    /// Only "true", in any case, counts as set; "1" or a missing key is false.
    /// </summary>
    public bool Flag(string key) => bool.TryParse(this[key], out var isSet) && isSet;

    public IReadOnlyList<string> All(string key) => values.TryGetValue(key, out var given) ? given : [];
}

/// <summary>Which plain function answers which route of the table that game and backend share.</summary>
internal sealed partial class RouteBook
{
    private sealed record Entry(Route Route, string[] Pieces, Func<Call, string, Asked, IMessage> Answer);

    /// <summary>
    /// The key is the route's ToString, which has to read "METHOD path", as Find builds it.
    /// </summary>
    private readonly Dictionary<string, Entry> fixedPaths = [];
    private readonly List<Entry> openPaths = [];
    private readonly Dictionary<Route, Func<Call, string, Asked, IMessage>> answers = [];

    public RouteBook()
    {
        AddSession();
        AddStaticData();
        AddPlayer();
        AddMatches();
        AddRewards();
        AddSocial();
        AddSeason();
        AddShop();
        AddOwner();
        foreach (var route in Routes.All)
        {
            // A route without a registered answer throws here, so it shows when the book is built
            // and not at the first request.
            var entry = new Entry(route, route.Path.Split('/'), answers[route]);
            if (route.Path.Contains('{')) openPaths.Add(entry);
            else fixedPaths.Add(route.ToString(), entry);
        }
    }

    /// <summary>The route of a request and the function that answers it.</summary>
    public (Route Route, Func<Call, string, Asked, IMessage> Answer, Asked Asked) Find(string method, string path, string query)
    {
        var values = new Dictionary<string, List<string>>();
        if (!fixedPaths.TryGetValue($"{method} {path}", out var entry))
        {
            var pieces = path.Split('/');
            entry = openPaths.FirstOrDefault(open => open.Route.Method == method && Fits(open.Pieces, pieces))
                ?? throw new Refusal(404, "THERE IS NO SUCH REQUEST");
            // The braces are cut off to get the key: the pattern piece {id} against 7 gives id =
            // "7". Unescaping comes after the split, so an escaped slash stays within its piece.
            for (var i = 0; i < pieces.Length; i++)
                if (entry.Pieces[i].StartsWith('{')) values[entry.Pieces[i][1..^1]] = [Uri.UnescapeDataString(pieces[i])];
        }
        foreach (var pair in query.TrimStart('?').Split('&', StringSplitOptions.RemoveEmptyEntries))
        {
            // Only the first = divides: a=b=c gives the key a with b=c, and a bare a gives "".
            var cut = pair.IndexOf('=');
            var key = Uri.UnescapeDataString(cut < 0 ? pair : pair[..cut]);
            // Repeated keys gather in one list. A query value with the name of a path piece lands
            // behind it, so the indexer still gives the one from the path.
            if (!values.TryGetValue(key, out var given)) values[key] = given = [];
            given.Add(cut < 0 ? "" : Uri.UnescapeDataString(pair[(cut + 1)..]));
        }
        return (entry.Route, entry.Answer, new Asked(values));
    }

    private static bool Fits(string[] open, string[] pieces)
    {
        // Find relies on equal lengths when it pairs up the pieces.
        if (open.Length != pieces.Length) return false;
        for (var i = 0; i < open.Length; i++)
            if (open[i] != pieces[i] && !open[i].StartsWith('{')) return false;
        return true;
    }

    /// <summary>
    /// For routes with a body: an empty one becomes a request with default values, and what the
    /// address says is ignored.
    /// </summary>
    private void On<TRequest, TReply>(Route<TRequest, TReply> route, Func<Call, TRequest, TReply> answer)
        where TRequest : IMessage<TRequest>, new() where TReply : IMessage<TReply>, new() =>
        answers.Add(route, (call, body, _) => answer(call, body == "" ? new TRequest() : Json.Read<TRequest>(body)));

    /// <summary>
    /// For routes without a body: the answer gets Asked instead, and any body sent is ignored.
    /// </summary>
    private void On<TReply>(Route<TReply> route, Func<Call, Asked, TReply> answer) where TReply : IMessage<TReply>, new() =>
        answers.Add(route, (call, _, asked) => answer(call, asked));
}
