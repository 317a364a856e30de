using System.Text;
using System.Text.RegularExpressions;

namespace Quorvale.Backend;

/// <summary>Which names players may bear, and which of them look the same.</summary>
internal static class Names
{
    private const string Kind = "name";

    /// <summary>Letters with accents or of other alphabets, and digits, that one takes for a plain Latin letter.</summary>
    private const string Alike = "àáâãäåçèéêëìíîïñòóôõöùúûüýÿāăąćĉċčďēĕėęěĝğġģĥĩīĭįĵķĺļľńņňōŏőŕŗřśŝşšţťũūŭůűųŵŷźżžøłđħıß"
        + "авекмнорстухіјѕԁһԛԝѵαβεικνορτυχ01i";
    private const string Latin = "aaaaaaceeeellllnooooouuuuyyaaaccccdeeeeegggghlllljklllnnnooorrrssssttuuuuuuwyzzzoldhls"
        + "abekmhopctyxljsdhqwvabelknoptuxoll";

    private static readonly Regex Good = new(@"^[\p{L}\p{N}_][\p{L}\p{M}\p{N} '._-]{1,18}[\p{L}\p{M}\p{N}._]$");

    /// <summary>
    /// Words that nobody is called by, however they are written. These stand in no decent one; those below do, and count only by
    /// themselves: Kshitij, Wankhede, Scunthorpe.
    /// </summary>
    private static readonly string[] RudeAnywhere = [.. new[] { "fuck", "fvck", "phuck", "bitch", "nigger", "nigga", "faggot", "wanker", "whore",
        "asshole", "arsehole", "dickhead", "cocksuck", "motherf", "bastard", "retard", "hitler", "bullshit", "shithead", "porn", "blowjob" }.Select(Key)];
    private static readonly string[] RudeAlone = [.. new[] { "shit", "shitty", "cunt", "slut", "penis", "vagina", "rape", "rapist", "nazi", "fag",
        "cock", "dick", "pussy", "tits", "piss", "cum", "wank", "twat", "prick", "anus", "nigg", "kike", "paki", "coon", "spic" }.Select(Key)];

    /// <summary>Others see it: they shall not be insulted by it.</summary>
    public static bool IsRude(string name) => RudeAnywhere.Any(Key(name).Contains)
        || Regex.Split(name, @"[^\p{L}\p{N}]+|(?<=\p{L})(?=\p{N})").Append(name).Select(Key)
        .Any(static word => RudeAlone.Any(rude => word == rude || word == rude + "s"));

    /// <summary>The name without superfluous blanks; nothing where nobody may be called so.</summary>
    public static string? Clean(string name)
    {
        var clean = string.Join(' ', name.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries));
        return Good.IsMatch(clean) && Key(clean).Length > 0 ? clean : null;
    }

    public static string? OwnerOf(Call call, string name) => Key(name) is { Length: > 0 } key ? call.Store.PlayerOf(Kind, key) : null;

    public static void Give(Call call, string name, string player) => call.Store.SetKey(Kind, Key(name), player);

    public static void Free(Call call, string name, string player)
    {
        if (OwnerOf(call, name) == player) call.Store.DropKey(Kind, Key(name));
    }

    /// <summary>What a reader takes in: no accents, blanks or dots, and each letter as it looks.</summary>
    private static string Key(string name)
    {
        var key = new StringBuilder();
        foreach (var letter in name.ToLowerInvariant().Where(char.IsLetterOrDigit))
            key.Append(Alike.IndexOf(letter) is >= 0 and var at ? Latin[at] : letter);
        return key.ToString();
    }
}
