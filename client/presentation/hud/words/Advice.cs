using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// While a ball is played all eyes are on it. What would have been better is read when one thinks of the next one: a single thing, and only if nobody else speaks then.
/// </summary>
public sealed class Advice(PhysicsSceneManager match)
{
    private const float UntilKeysAreInPlace = 0.8f;

    private (Innings Innings, Action Say)? kept;

    /// <summary>What comes first is nearest to what has happened.</summary>
    public void Keep(Action say) => kept ??= (match.Innings, say);

    public void On(GamePlayState entered)
    {
        if (entered != GamePlayState.eBowlingControlSelection || kept is not { } advice) return;
        kept = null;
        var sheet = match.mGamePlayUIController;
        sheet.After(UntilKeysAreInPlace, () =>
        {
            // Whoever is in a hurry reads it while the bowler runs.
            if (match.Innings == advice.Innings && match.mCurrentGamePlayState is >= GamePlayState.eBowlingControlSelection and < GamePlayState.eBowlerAboutToThrowBall
                && !sheet.NewKeys.HasSpoken && !sheet.IsSomethingSaid) advice.Say();
        }).InRealTime();
    }
}
