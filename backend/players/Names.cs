using System.Text;
using System.Text.RegularExpressions;

namespace Quorvale.Backend;

/// <summary>Which names players may bear, and which of them look the same.</summary>
internal static class Names
{
    private const string Kind = "name";

    /// <summary>Letters with accents or of other alphabets, and digits, that one takes for a plain Latin letter.</summary>
    private const string Alike = "àáâãäåçèéêëìíîïñòóôõöùúûüýÿāăąćĉċčďēĕėęěĝğġģĥĩīĭįĵķĺļľńņňōŏőŕŗřśŝşšţťũūŭůűųŵŷźżžøłđħıß" + "авекмнорстухіјѕԁһԛԝѵαβεικνορτυχ01i";
    private const string Latin = "aaaaaaceeeellllnooooouuuuyyaaaccccdeeeeegggghlllljklllnnnooorrrssssttuuuuuuwyzzzoldhls" + "abekmhopctyxljsdhqwvabelknoptuxoll";

    private static readonly Regex Good = new(@"^[\p{L}\p{N}_][\p{L}\p{M}\p{N} '._-]{1,18}[\p{L}\p{M}\p{N}._]$");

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
