using Quorvale.Engine;

namespace Quorvale;

/// <summary>The computer between the wickets.</summary>
internal sealed class BotRunner(BattingAIController batter, PhysicsSceneManager match)
{
    private static BattingBotTable Table => Tables.Get<BattingBotTable>("batting-bot");

    /// <summary>After the shot and after every completed run: does the computer run (again)?</summary>
    public void Consider(int aRunningBwWicketCount)
    {
        var state = match.mCurrentGamePlayState;
        var isLoose = state is GamePlayState.eBallInField or GamePlayState.eFielderReachedAtFieldPoint;
        if (batter.Wish.Runs == BotRuns.AtOnce)
        {
            if (aRunningBwWicketCount < 8 && (isLoose || state is GamePlayState.eFielderFieldBall or GamePlayState.eFielderCatchBall))
                RunAfter(aRunningBwWicketCount == 0 ? 0.2f : 0);
        }
        else if (aRunningBwWicketCount == 0)
        {
            // A big hit that falls short is still worth a run.
            if (batter.mAIBallResult is >= AIBattingOutComes.eSingle and <= AIBattingOutComes.eSix) batter.Run(RunIfSafe());
            else if (batter.mAIBallResult == AIBattingOutComes.eOut && batter.mAIOutThroung != AIOutThrough.eStumpOut)
                batter.Run(RunIfSafe(batter.mAIOutThroung == AIOutThrough.eRunOut ? TooBold : 0));
        }
        else if (aRunningBwWicketCount == 1 && batter.mAIBallResult == AIBattingOutComes.eDouble && isLoose) RunAfter(0);
        // Who stands at the other end and sees the ball still far out runs again; beginners are glad to be home.
        else if (isLoose && (batter.Wish.Runs == BotRuns.WhileSafe || (batter.Level >= 2 && batter.mAIBallResult != AIBattingOutComes.eOut))) batter.Run(RunIfSafe());
    }

    /// <summary>Seconds that a batter believes to have who is run out.</summary>
    private const float TooBold = 0.7f;

    /// <summary>Watches where the ball goes, and sets off only when there is time to come home.</summary>
    /// <param name="boldness">Seconds that it credits itself with besides.</param>
    private IEnumerable<Wait> RunIfSafe(float boldness = 0)
    {
        yield return Wait.Seconds(0.2f);
        while (match.Chase.mCurrentFieldingState != FieldingState.eFielderDecided)
        {
            if (match.mCurrentGamePlayState != GamePlayState.eBallInField) yield break;
            yield return Wait.NextFrame;
        }
        // Nobody runs for a ball that goes over the rope, or to a board that is worth as much.
        if (match.Foresight.mIsHitBoundary) yield break;
        // The weaker it is, the worse it judges the throw; most of those who are unsure stay at home.
        var misjudged = match.Chance.Float(-1, 0.5f) * Table.Misjudges / Math.Max(batter.Level, 1);
        if (batter.Nerves.IsCollapsing) misjudged = MathF.Min(misjudged, 0);
        if (match.Runs.SecondsToSpare + misjudged + boldness > Table.Caution) match.Runs.OnClickRunBnt();
    }

    private void RunAfter(float seconds)
    {
        if (seconds <= 0) match.Runs.OnClickRunBnt();
        else batter.After(seconds, match.Runs.OnClickRunBnt);
    }
}
