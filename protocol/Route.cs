using System.Collections;
using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;
using Google.Protobuf;

namespace Api;

/// <summary>Who may ask: what the header "Authorization" must hold.</summary>
public enum Login
{
    /// <summary>"Bearer " and the auth token of the player's session.</summary>
    Player,
    /// <summary>"Basic " and the server key with an empty password: the requests that begin or renew a session.</summary>
    ServerKey,
    /// <summary>Nothing is checked.</summary>
    Anyone,
    /// <summary>"Bearer " and the key of whoever runs the backend. No game has it.</summary>
    Owner,
}

/// <summary>One request of the backend: its address and the messages that go there and back.</summary>
public abstract class Route(string method, string path, Login login, string[] query)
{
    public string Method { get; } = method;

    /// <summary>The path, with parameters in braces: "/v1/survey/list/{platform}".</summary>
    public string Path { get; } = path;

    public Login Login { get; } = login;

    /// <summary>Whoever asks changes nothing. Two prizes are taken by what looks like a question.</summary>
    public bool OnlyReads => Method == "GET" && this != Routes.GetSpinWheelRewards && this != Routes.ClaimLeagueRewards;

    /// <summary>Keys that may stand behind the question mark, in the order in which they are sent.</summary>
    public IReadOnlyList<string> Query { get; } = query;

    public abstract MessageParser Replies { get; }

    /// <summary>The message in the request's body; none where everything stands in the address.</summary>
    public virtual MessageParser? Requests => null;

    /// <summary>
    /// Path and query for these values: first those of the path, then one for each query key. A value may be a text,
    /// a number, a flag or a list of texts (its key is repeated); a key whose value is null is left out.
    /// </summary>
    public string Address(params ReadOnlySpan<object?> values)
    {
        var next = 0;
        var address = new StringBuilder();
        foreach (var piece in Pieces.Split(Path))
        {
            if (!piece.StartsWith('{')) { address.Append(piece); continue; }
            var value = next < values.Length ? values[next++] : null;
            address.Append(Escape(value ?? throw new ArgumentException($"'{piece[1..^1]}' is required but was null.")));
        }
        var separator = '?';
        for (var key = 0; key < Query.Count && next < values.Length; key++, next++)
        {
            IEnumerable all = values[next] switch { null => Array.Empty<string>(), IEnumerable<string> list => list, var one => new[] { one } };
            foreach (var value in all)
            {
                address.Append(separator).Append(Query[key]).Append('=').Append(Escape(value));
                separator = '&';
            }
        }
        if (next < values.Length) throw new ArgumentException($"{this} has no parameter for '{values[next]}'.");
        return address.Append(separator == '&' ? "&" : "").ToString();
    }

    public override string ToString() => $"{Method} {Path}";

    static string Escape(object value) => value is bool flag
        ? flag ? "true" : "false"
        : Uri.EscapeDataString(Convert.ToString(value, CultureInfo.InvariantCulture)!);

    private static readonly Regex Pieces = new(@"(\{\w+\})");
}

/// <summary>A request without a body: all it says stands in its address.</summary>
public class Route<TReply>(string method, string path, Login login, params string[] query) : Route(method, path, login, query)
    where TReply : IMessage<TReply>, new()
{
    public Route(string method, string path, params string[] query) : this(method, path, Login.Player, query) { }

    public override MessageParser<TReply> Replies { get; } = new(() => new TReply());
}

/// <summary>A request whose body is a message.</summary>
public sealed class Route<TRequest, TReply>(string method, string path, Login login = Login.Player) : Route<TReply>(method, path, login)
    where TRequest : IMessage<TRequest>, new()
    where TReply : IMessage<TReply>, new()
{
    public override MessageParser<TRequest> Requests { get; } = new(() => new TRequest());
}
