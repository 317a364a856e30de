namespace Api;

/// <summary>What people read out to each other, or copy from a screen: none of these is taken for another one, as 5 is for S or 8 for B.</summary>
public static class CodeLetters
{
    public const string All = "ACDEFGHJKLMNPQRTUVWXY3479";

    public static string Draw(Random random, int length) => string.Concat(Enumerable.Range(0, length).Select(_ => All[random.Next(All.Length)]));
}
