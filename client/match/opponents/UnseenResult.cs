using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// How a match has ended whose result nobody has seen yet. It is written down with the ball that decides it: when the game ends before the
/// winners have met, the player reads it at the next start.
/// </summary>
public static class UnseenResult
{
    public const string Draw = "YOUR LAST MATCH WAS A DRAW";

    private const string Key = "UnseenResult";

    private static string Owner => UserSession.Instance.UserId + " ";

    /// <summary>Nothing, when all results have been seen.</summary>
    public static string? News => Preferences.GetText(Key) is var kept && kept.StartsWith(Owner, StringComparison.Ordinal) ? kept[Owner.Length..] : null;

    /// <param name="won">Nothing after a draw.</param>
    public static void Keep(bool? won, int ours, int theirs)
    {
        Preferences.Set(Key, Owner + (won == null ? Draw : $"YOU {(won.Value ? "WON" : "LOST")} YOUR LAST MATCH") + $", {ours} TO {theirs}");
        Preferences.Save();
    }

    public static void Forget() => Preferences.Delete(Key);
}
