namespace Quorvale.Bench;

/// <summary>The first word of the command line, and its --name value pairs.</summary>
internal sealed class Options(string[] args)
{
    public string Command => args.Length > 0 ? args[0] : "";

    public string Get(string name, string otherwise)
    {
        var at = Array.IndexOf(args, "--" + name);
        return at >= 0 && at + 1 < args.Length ? args[at + 1] : otherwise;
    }

    public int Get(string name, int otherwise) => int.TryParse(Get(name, ""), out var value) ? value : otherwise;
}
