using System.Text;
using System.Text.RegularExpressions;

namespace Api;

/// <summary>How a name looks to whoever reads it, and what nobody is called by. The game says so while it is typed, the backend never keeps it.</summary>
public static class NameLetters
{
    /// <summary>Letters with accents or of other alphabets, and digits, that one takes for a plain Latin letter.</summary>
    private const string Alike = "àáâãäåçèéêëìíîïñòóôõöùúûüýÿāăąćĉċčďēĕėęěĝğġģĥĩīĭįĵķĺļľńņňōŏőŕŗřśŝşšţťũūŭůűųŵŷźżžøłđħıß"
        + "авекмнорстухіјѕԁһԛԝѵαβεικνορτυχ01i";
    private const string Latin = "aaaaaaceeeellllnooooouuuuyyaaaccccdeeeeegggghlllljklllnnnooorrrssssttuuuuuuwyzzzoldhls"
        + "abekmhopctyxljsdhqwvabelknoptuxoll";

    /// <summary>
    /// However they are written. These stand in no decent word; those below do, and count only by themselves: Kshitij, Wankhede, Scunthorpe.
    /// </summary>
    private static readonly string[] RudeAnywhere = [.. new[] { "fuck", "fvck", "phuck", "bitch", "nigger", "nigga", "faggot", "wanker", "whore",
        "asshole", "arsehole", "dickhead", "cocksuck", "motherf", "bastard", "retard", "hitler", "bullshit", "shithead", "porn", "blowjob" }.Select(Key)];
    private static readonly string[] RudeAlone = [.. new[] { "shit", "shitty", "cunt", "slut", "penis", "vagina", "rape", "rapist", "nazi", "fag",
        "cock", "dick", "pussy", "tits", "piss", "cum", "wank", "twat", "prick", "anus", "nigg", "kike", "paki", "coon", "spic" }.Select(Key)];

    /// <summary>Others see it: they shall not be insulted by it.</summary>
    public static bool AreRude(string name) => RudeAnywhere.Any(Key(name).Contains)
        || Regex.Split(name, @"[^\p{L}\p{N}]+|(?<=\p{L})(?=\p{N})").Append(name).Select(Key)
        .Any(static word => RudeAlone.Any(rude => word == rude || word == rude + "s"));

    /// <summary>What a reader takes in: no accents, blanks or dots, and each letter as it looks.</summary>
    public static string Key(string name)
    {
        var key = new StringBuilder();
        foreach (var letter in name.ToLowerInvariant().Where(char.IsLetterOrDigit))
            key.Append(Alike.IndexOf(letter) is >= 0 and var at ? Latin[at] : letter);
        return key.ToString();
    }
}
