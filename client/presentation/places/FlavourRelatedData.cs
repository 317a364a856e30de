using Quorvale.Engine;

namespace Quorvale;

/// <summary>assets/data/boards.json: what the boards of a ground say at one of its moments.</summary>
/// <param name="Words">One of them is shown; {0} and so on are filled in.</param>
/// <param name="Big">What the big board shouts; without it that board goes on showing the score.</param>
/// <param name="Role">The colour of the big board.</param>
/// <param name="IsCall">An umpire's call: the boards round the field leave the ground's colours for it.</param>
/// <param name="Seconds">How long it runs; 0 stands still until the next word.</param>
public sealed record FlavourRelatedData(string[] Words, string? Big = null, Role Role = Role.Sky, bool IsCall = false, float Seconds = 0)
{
    /// <summary>Nothing for a moment of which the boards say nothing.</summary>
    public static FlavourRelatedData? GetFlavourTextAndColor(string moment) =>
        Tables.Get<Dictionary<string, FlavourRelatedData>>("boards").GetValueOrDefault(moment);

    /// <summary>What fills the gaps in the words of a moment.</summary>
    public static object[] GapsOf(string moment, PhysicsSceneManager match)
    {
        // What has been called counts, as on every other board.
        var (runs, wickets, balls, needed) = match.mScoreManager.OnBoards;
        var left = match.Fixture.mOverLimit * Judge.BallsOfOver - balls;
        return moment switch
        {
            "eAbility" => [match.AbilityUse.ShownAbility.ToUpperInvariant()],
            "eDynamicScorecard" => [runs, wickets],
            "eDynamicTargetNeed" or "eDynamicTargetNeedWithBall" => [needed, Plural(needed), left, Plural(left)],
            "eDynamicTargetNeedOnLastBall" => [needed],
            "eWin" => [(!match.Fixture.myteamWin ? UserSession.Instance.GetOpponentPlayerName
                : UserSession.Instance.Username is { Length: > 0 } name ? name
                : "YOU").ToUpperInvariant()],
            _ => [],
        };

        string Plural(int count) => count >= 2 ? "S" : "";
    }
}
