using System.Net;
using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>With which words the player, or his desktop, has started the game.</summary>
public sealed class StartOptions
{
    public const string Help = """
        ./play                                     play, with a backend of your own
        ./play --house                             play, and let others in this house play with you: they press JOIN and type your code
        ./play --server HOST --key KEY             play where others play: see dotnet run --project backend -- --help
        ./play --size 1920x1080                    in a window of that size
        ./play --home FOLDER                       as the player whose files lie there
        ./play --link LINK                         by a friend's invitation
        ./play --developer                         with the tools of those who make it: F9
        """;

    /// <summary>The desktop starts the game like this when a notice is due.</summary>
    private const string Remind = "--remind", Saying = "--saying", About = "--about";

    private static readonly string[] Alone = ["--house", "--developer"];
    private static readonly string[] WithValue = ["--server", "--key", "--size", "--home", "--link", Remind, Saying, About];

    private readonly Dictionary<string, string> given = [];

    private StartOptions(string[] args)
    {
        for (var i = 0; i < args.Length; i++) given[args[i]] = i + 1 < args.Length && !args[i + 1].StartsWith("--", StringComparison.Ordinal) ? args[++i] : "";
    }

    /// <returns>Nothing where they can't be understood.</returns>
    public static StartOptions? Read(string[] args) => new StartOptions(args) is { IsClear: true } read ? read : null;

    /// <summary>Where all files of the player lie.</summary>
    public string Home => given.GetValueOrDefault("--home", Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "Quorvale"));

    public bool NamesHome => given.ContainsKey("--home");

    /// <summary>Of the window, in pixels; empty where it was not understood.</summary>
    public int[] Size => [.. given.GetValueOrDefault("--size", "1280x720").Split('x').Select(static each => int.TryParse(each, out var pixels) ? pixels : 0)];

    /// <summary>Where others play; nothing for who brings his own backend.</summary>
    public ServerPlace? Server => given.TryGetValue("--server", out var place) ? ServerPlace.Read(place) : null;

    public string ServerKey => given.GetValueOrDefault("--key") ?? Environment.GetEnvironmentVariable("QUORVALE_SERVER_KEY") ?? "";

    /// <summary>Under this address others in the house come in: in all nets of this machine, or in one. Nothing where they don't.</summary>
    public string? House => !given.TryGetValue("--house", out var net) ? null : net == "" ? "0.0.0.0" : net;

    public string? Link => given.GetValueOrDefault("--link");
    public bool IsForDeveloper => given.ContainsKey("--developer");

    /// <summary>The notice that is due.</summary>
    public Reminder? Reminder => given.TryGetValue(Remind, out var title)
        ? new Reminder(title, given.GetValueOrDefault(Saying, ""), DateTimeOffset.UtcNow, given.GetValueOrDefault(About, "")) : null;

    private bool IsClear => given.All(static each => each.Value == "" ? Alone.Contains(each.Key) : Alone.Contains(each.Key) || WithValue.Contains(each.Key))
        && (Server != null || !given.ContainsKey("--server"))
        && (House == null || IPAddress.TryParse(House, out _))
        && Size is [> 0, > 0];
}
