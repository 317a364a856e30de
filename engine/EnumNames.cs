namespace Quorvale.Engine;

/// <summary>
/// The names of an enum's values. The runtime forgets them whenever memory is tidied up, and then looks all
/// of them up anew, in the middle of a frame.
/// </summary>
public static class EnumNames
{
    public static string NameOf<T>(this T value) where T : struct, Enum => Of<T>.Names.TryGetValue(value, out var name) ? name : value.ToString();

    private static class Of<T> where T : struct, Enum
    {
        public static readonly Dictionary<T, string> Names = Enum.GetValues<T>().Distinct()
            .ToDictionary(static value => value, static value => value.ToString());
    }
}
