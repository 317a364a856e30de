using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>What is special about the ball that has just been played, for whoever chooses how it is shown. It isn't in the book yet.</summary>
public sealed class FilmMoment
{
    private const int InARow = 3, Nervous = 12, Milestone = 25;

    /// <summary>True so often that nothing has to wait for it.</summary>
    private static readonly HashSet<string> Usual = ["Grass", "Hall", "Night", "Fans", "Bench", "Six", "Four", "Chased", "Struck"];

    private readonly HashSet<string> words = [];

    public FilmMoment(PhysicsSceneManager match)
    {
        var (score, book) = (match.mScoreManager, match.scoreboard);
        var result = match.EndOfBall.ResultBehindNoBall;
        var (striker, bowler) = (book.GetBatterStats(match.Striker.GetMyCharacterId), book.GetBowlerStats(match.CurrentBowler.GetMyCharacterId));
        var before = striker?.perBallData ?? [];
        Say("Grass", match.IsOutdoor);
        Say("Hall", !match.IsOutdoor);
        Say("Night", PlaceView.Ground is { IsNight: true });
        // From near the painted ones are cardboard.
        // Once in a match one sees where it is played.
        Say("Ground", true);
        Say("Fans", Game.First<CloseFans>() != null && Renderer.Instance.Quality != Quality.Low);
        Say("Bench", Game.First<Substitutes>() != null);
        Say("Six", result == BallResult.eSix);
        Say("Four", result == BallResult.eFour);
        Say("Chased", result == BallResult.eFour && match.IsOutdoor && match.mFielderManager.GetActiveFielder is { } chaser && Near(chaser.Position, match.BallPosition));
        Say("Struck", result.IsBoundary() && StrokeReplay.IsWorthIt(match));
        var row = before.AsEnumerable().Reverse().TakeWhile(static ball => ball.ballResult.IsBoundary()).Count() + 1;
        Say("InARow", result.IsBoundary() && row >= InARow);
        // He had just been beaten by the same bowler.
        Say("Answer", before.LastOrDefault() is { totalRunsInBall: 0, ballResult: BallResult.eNone } last && last.bowler == match.CurrentBowler.GetMyCharacterId && result.IsBoundary());
        Say("Milestone", striker is { totalRuns: < Milestone } && striker.totalRuns + score.currentBallTotalRun >= Milestone);
        Say("Revenge", score.currentBallResult.IsOut() && bowler?.perBallData.LastOrDefault() is { } hit && hit.ballResult.IsBoundary());
        Say("Duck", score.currentBallResult.IsOut() && striker is null or { totalRuns: 0 });
        var (needed, balls) = (book.RunsRequiredToWin() - score.currentBallTotalRun, book.GetBallsLeft() - 1);
        Say("Tight", match.Innings.HasTarget && needed is > 0 and <= Nervous && needed <= balls * 6 && balls is > 0 and <= 4);
    }

    public bool Has(string[] wanted) => Array.TrueForAll(wanted, word => word[0] == '!' ? !words.Contains(word[1..]) : words.Contains(word));

    /// <summary>It may not come again in this match.</summary>
    public bool IsRare(string[] wanted) => Array.Exists(wanted, word => word[0] != '!' && !Usual.Contains(word));

    private void Say(string word, bool isTrue)
    {
        if (isTrue) words.Add(word);
    }

    private static bool Near(Vector3 one, Vector3 other) => Vector3.Distance(one with { Y = 0 }, other with { Y = 0 }) < 14;
}
