using System.Text.RegularExpressions;
using Api;

namespace Quorvale.Backend;

/// <summary>Which names players may bear, and which of them look the same.</summary>
internal static class Names
{
    private const string Kind = "name";

    private static readonly Regex Good = new(@"^[\p{L}\p{N}_][\p{L}\p{M}\p{N} '._-]{1,18}[\p{L}\p{M}\p{N}._]$");

    /// <summary>The name without superfluous blanks; nothing where nobody may be called so.</summary>
    public static string? Clean(string name)
    {
        var clean = string.Join(' ', name.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries));
        return Good.IsMatch(clean) && NameLetters.Key(clean).Length > 0 ? clean : null;
    }

    public static string? OwnerOf(Call call, string name) => NameLetters.Key(name) is { Length: > 0 } key ? call.Store.PlayerOf(Kind, key) : null;

    public static void Give(Call call, string name, string player) => call.Store.SetKey(Kind, NameLetters.Key(name), player);

    public static void Free(Call call, string name, string player)
    {
        if (OwnerOf(call, name) == player) call.Store.DropKey(Kind, NameLetters.Key(name));
    }
}
