/*
 * Replays the recorded balls of both innings and yields a sentence for each point where the record
 * departs from this count. Check carries the total, wickets and ball counts from ball to ball,
 * asks Runs what each ball was worth and StrikerAfter who should face the next one. The first
 * innings' total becomes the second's target, so the innings must be taken in that order. Being an
 * iterator, Check does nothing until its result is enumerated.
 */
namespace Quorvale.Tests;

/// <summary>
/// Keeps the score of a match from what happened alone, by the laws and the rules of this game, and tells where the match's own book
/// says something else.
/// </summary>
public static class Scorer
{
    private const int Overs = 2, Wickets = 3;

    public static IEnumerable<string> Check(PlayedMatch match, bool outdoor)
    {
        var first = match.Balls.Where(static ball => ball.Innings == 1).ToList();
        var second = match.Balls.Where(static ball => ball.Innings == 2).ToList();
        var target = int.MaxValue;
        var totals = new Dictionary<string, int>();
        foreach (var innings in new[] { first, second })
        {
            var (total, wickets, legal, wrong) = (0, 0, 0, 0);
            BallRecord? last = null;
            foreach (var ball in innings)
            {
                var where = $"innings {ball.Innings}, over {ball.Over}, ball {ball.Ball} ({ball.Result})";
                // Tested before this ball is counted, so the ball that ends an innings passes and
                // only a further one is reported. Level with the target is not enough to end it.
                if (total > target || wickets == Wickets || legal == Overs * 6 || wrong == 5) yield return $"{where}: the innings was over.";
                // After 7 legal balls this expects over 2, ball 2. A wide leaves the count alone,
                // so the next ball bears the same number.
                if (ball.Over != legal / 6 + 1 || ball.Ball != legal % 6 + 1) yield return $"{where}: {legal} legal balls were bowled before.";
                if (last != null && StrikerAfter(last, legal) is { } striker && striker != ball.Batter) yield return $"{where}: {striker} has the strike.";
                if (ball.FreeHit && ball.Result is BallResult.eBoldOut or BallResult.eCatchOut or BallResult.eLBWOut && ball.FreeHit)
                    yield return $"{where}: nobody is out like that on a free hit.";

                var runs = Runs(ball, outdoor);
                // The total stops at zero, but the ball keeps its negative worth: minus 2 at a
                // total of 1 gives 0, with -2 still expected as its runs.
                total = Math.Max(total + runs, 0);
                if (ball.Out) wickets++;
                var isExtra = ball.Result is BallResult.eNoBall or BallResult.eWideBall;
                if (isExtra || ball.RunOutOnNoBall) wrong++;
                if (!isExtra && !ball.RunOutOnNoBall) legal++;
                if (runs != ball.Runs || total != ball.Total || wickets != ball.Wickets)
                    yield return $"{where}: {runs} runs make {total} for {wickets}, not {ball.Runs}, {ball.Total} for {ball.Wickets}.";
                last = ball;
            }
            // An innings without balls is reported here too.
            if (total <= target && wickets < Wickets && legal < Overs * 6 && wrong < 5)
                yield return $"An innings ended at {total} for {wickets} after {legal} balls.";
            if (innings.Count > 0) totals[innings[0].Side] = total;
            target = total;
            // Five such balls decide the match without regard to totals, so neither a later
            // innings nor the winner is checked.
            if (wrong == 5) yield break;
        }
        // Between equal totals boundaries and other things decide.
        var lead = totals.GetValueOrDefault("player") - totals.GetValueOrDefault("computer");
        if (lead != 0 && lead > 0 != match.HasWon) yield return "The wrong side has won.";
    }

    private static int Runs(BallRecord ball, bool outdoor)
    {
        var zone = ball.Result == BallResult.eNoBall ? ball.Behind : ball.Result;
        var worth = zone switch
        {
            BallResult.eRun1 => 1,
            BallResult.eRun2 => 2,
            BallResult.eRun3 => 3,
            BallResult.eFour => ball.BattingAbility == AbilityType.eSupercharge ? 5 : 4,
            BallResult.eSix => ball.BattingAbility == AbilityType.eSupercharge ? 8 : 6,
            BallResult.eMinus1 => -1,
            BallResult.eMinus2 => -2,
            _ => 0,
        };
        // Whoever is stumped off a no-ball is out in this game, and the extra is lost with him.
        if (ball.Result is BallResult.eNoBall or BallResult.eWideBall || (ball.RunOutOnNoBall && ball.Result == BallResult.eRunOut)) worth++;
        var isDead = ball.Result is BallResult.eCatchOut or BallResult.eBoldOut or BallResult.eStumpedOut
            || (outdoor && zone is BallResult.eFour or BallResult.eSix && outdoor);
        var ran = isDead ? 0 : ball.BattingAbility == AbilityType.eBonus ? 2 * ball.Ran : ball.Ran;
        // Doubling comes last and covers the extra: a no-ball hit for four gives (4 + 1) * 2 = 10.
        return (worth + ran) * (ball.BattingAbility == AbilityType.eDoubleScore ? 2 : 1);
    }

    /// <summary>Nothing when a new batter has come in.</summary>
    private static string? StrikerAfter(BallRecord last, int legal)
    {
        if (last.Out) return null;
        // A wide bowled after six legal balls still finds the count at 6, but must not change ends
        // again.
        var endsOver = legal % 6 == 0 && last.Result is not (BallResult.eNoBall or BallResult.eWideBall);
        // An odd run and the end of an over cancel out: after a single off the sixth ball the same
        // batter faces.
        return last.Ran % 2 == 1 != endsOver ? last.Partner : last.Batter;
    }
}
