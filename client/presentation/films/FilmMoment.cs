using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>What is special about the ball that has just been played, for whoever chooses how it is shown. It isn't in the book yet.</summary>
public sealed class FilmMoment
{
    private const int InARow = 3, Nervous = 12, Milestone = 25, GoodInnings = 15, FewWrongBalls = 2;

    /// <summary>True so often that nothing has to wait for it.</summary>
    private static readonly HashSet<string> Usual = ["Grass", "Hall", "Night", "Fans", "Bench", "Six", "Four", "Chased", "Struck", "Special", "Routine"];

    private readonly HashSet<string> words = [];

    /// <param name="told">What this match has shown so far. Another ball of the same kind, with nothing new about it, is routine:
    /// nobody wants to look at it for long.</param>
    public FilmMoment(PhysicsSceneManager match, HashSet<string> told)
    {
        var result = match.mScoreManager.ResultBehindNoBall;
        SayWhereItIs(match);
        SayHowItWasHit(match, result);
        SayWhatItMeans(match, result);
        SayWhoHasMetBefore(match, result);
        // The free hit that a no-ball brings is news each time, and the umpire needs his time to tell it.
        var isNew = told.Add($"{result} {match.IsBatting}") || result == BallResult.eNoBall;
        var isSpecial = words.Except(Usual).Count(told.Add) > 0;
        Say("Special", isSpecial);
        Say("Routine", !isNew && !isSpecial);
        // Once in a match one sees where it is played.
        Say("Ground", true);
    }

    public bool Has(string[] wanted) => Array.TrueForAll(wanted, word => word[0] == '!' ? !words.Contains(word[1..]) : words.Contains(word));

    /// <summary>It may not come again in this match.</summary>
    public bool IsRare(string[] wanted) => Array.Exists(wanted, static word => word[0] != '!' && !Usual.Contains(word));

    private void SayWhereItIs(PhysicsSceneManager match)
    {
        Say("Grass", match.IsOutdoor);
        Say("Hall", !match.IsOutdoor);
        Say("Night", EnvironmentManager.Ground is { IsNight: true });
        // From near the painted ones are cardboard.
        Say("Fans", Game.First<CloseFans>() != null && Renderer.Instance.Quality != Quality.Low);
        // Those who field have nobody left on theirs.
        Say("Bench", Game.First<Substitutes>() != null && !match.mScoreManager.currentBallResult.IsOut());
    }

    private void SayHowItWasHit(PhysicsSceneManager match, BallResult result)
    {
        Say("Six", result == BallResult.eSix);
        Say("Four", result == BallResult.eFour);
        Say("Chased", result == BallResult.eFour && match.IsOutdoor && match.mFielderManager.GetActiveFielder is { } chaser
            && Near(chaser.Position, match.BallPosition));
        Say("Struck", result.IsBoundary() && StrokeReplay.IsWorthIt(match));
    }

    private void SayWhatItMeans(PhysicsSceneManager match, BallResult result)
    {
        var (judge, made, isOut, isWrong) = (match.scoreboard.Judge, match.mScoreManager.Announced.Runs,
            match.mScoreManager.currentBallResult.IsOut(), match.mScoreManager.currentBallResult.IsExtra() || match.mScoreManager.mIsRunoutAtNoBall);
        var (needed, balls) = (match.scoreboard.RunsRequiredToWin() - made, judge.BallsLeft - (isWrong ? 0 : 1));
        var hasTarget = judge.Target != null;
        // As many runs as the others: something else has decided it.
        var isWonTie = needed == 1 && balls == 0
            && judge.TieBreakAfter(new JudgedBall(result, made, (int)match.Striker.GetMyCharacterId)).Ruling.Winner == judge.Side;
        var hasWon = hasTarget && (needed <= 0 || isWonTie);
        Say("Wins", hasWon);
        Say("TooLate", hasTarget && !hasWon && balls == 0 && result.IsBoundary());
        Say("LastBall", !hasTarget && balls == 0 && result.IsBoundary());
        Say("FirstBall", judge.Batting.Balls == 0 && !isWrong && result.IsBoundary());
        Say("AllOut", isOut && judge.Batting.mTotalWickets == Judge.WicketsOfInnings - 1);
        Say("Trouble", isWrong && !hasWon && judge.WrongBallsLeft - 1 is > 0 and <= FewWrongBalls);
        Say("Tight", hasTarget && needed is > 0 and <= Nervous && needed <= balls * 6 && balls is > 0 and <= 4);
    }

    private void SayWhoHasMetBefore(PhysicsSceneManager match, BallResult result)
    {
        var (striker, bowler) = (match.scoreboard.GetBatterStats(match.Striker.GetMyCharacterId),
            match.scoreboard.GetBowlerStats(match.CurrentBowler.GetMyCharacterId));
        var (runs, isOut) = (striker?.totalRuns ?? 0, match.mScoreManager.currentBallResult.IsOut());
        var row = (striker?.perBallData ?? []).AsEnumerable().Reverse().TakeWhile(static ball => ball.ResultBehindNoBall.IsBoundary()).Count() + 1;
        var last = bowler?.perBallData.LastOrDefault();
        Say("InARow", result.IsBoundary() && row >= InARow);
        // He had just been beaten by the same bowler.
        Say("Answer", result.IsBoundary() && last is { ballResult: BallResult.eNone, totalRunsInBall: 0 } && last.batter == striker?.characterId);
        Say("Milestone", result.IsBoundary() && runs / Milestone < (runs + match.mScoreManager.Announced.Runs) / Milestone);
        Say("Revenge", isOut && last?.ResultBehindNoBall.IsBoundary() == true);
        // Whoever is run out has to go, also when the other one had hit the ball.
        var made = match.mBatsmanManager.mLoadNewCharInPlaceOf == BatsmanSubState.eNonStiker && match.mBatsmanManager.mNonStrikerBatsman is { } partner
            ? match.scoreboard.GetBatterStats(partner.myCharacter.GetMyCharacterId)?.totalRuns ?? 0 : runs;
        Say("Duck", isOut && made == 0);
        Say("GoodInnings", isOut && made >= GoodInnings);
    }

    private void Say(string word, bool isTrue)
    {
        if (isTrue) words.Add(word);
    }

    private static bool Near(Vector3 one, Vector3 other) => Vector3.Distance(one with { Y = 0 }, other with { Y = 0 }) < 14;
}
