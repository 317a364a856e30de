namespace Quorvale;

/// <summary>By what a match was won.</summary>
public enum WonBy { Runs, Boundaries, Sixes, DotBalls, Wickets, BestScore, WrongBalls, Surrender, LostLine }

/// <summary>Who bats first, or second.</summary>
public enum BattingSide { First, Second }

/// <summary>How a match ended.</summary>
/// <param name="Winner">Nobody where the sides do not differ in anything.</param>
public readonly record struct Ruling(BattingSide? Winner, WonBy By);

/// <summary>What parts two sides that have made as many runs.</summary>
/// <param name="First">How much of it the side has that batted first, and the other one.</param>
public readonly record struct TieBreak(Ruling Ruling, int First, int Second);

/// <summary>One ball as it counts.</summary>
/// <param name="Runs">All that it brought its side; some balls take runs away.</param>
/// <param name="Striker">Whoever faced it, by any number that tells him from the others.</param>
/// <param name="IsOffNoBall">Somebody was run out off a no-ball: he has to go, but the ball is bowled again.</param>
public readonly record struct JudgedBall(BallResult Result, int Runs, int Striker, bool IsOffNoBall = false)
{
    /// <summary>It has to be bowled again.</summary>
    public bool IsWrong => Result.IsExtra() || IsOffNoBall;
}

/// <summary>What one side has made with the bat.</summary>
public sealed class ScoreHolder
{
    private Dictionary<int, int> batters = [];

    public int mTotalScore { get; private set; }
    public int mTotalWickets { get; private set; }

    /// <summary>Balls that did not have to be bowled again.</summary>
    public int Balls { get; private set; }

    /// <summary>Wides and no-balls that the other side has bowled.</summary>
    public int currentNoBallCounterToLoose { get; private set; }

    public int Boundaries { get; private set; }

    internal int Sixes { get; private set; }
    internal int DotBalls { get; private set; }
    internal int LostToBowlers { get; private set; }
    internal int Best => batters.Values.DefaultIfEmpty().Max();

    /// <summary>What it would be after this ball.</summary>
    internal ScoreHolder With(JudgedBall ball)
    {
        var then = (ScoreHolder)MemberwiseClone();
        then.batters = new(batters);
        then.Add(ball);
        return then;
    }

    internal void Add(JudgedBall ball)
    {
        mTotalScore += ball.Runs;
        if (ball.Result.IsOut()) mTotalWickets++;
        if (ball.Result.IsBowlerWicket()) LostToBowlers++;
        if (ball.IsWrong) currentNoBallCounterToLoose++;
        else Balls++;
        if (ball.Result.IsBoundary()) Boundaries++;
        if (ball.Result == BallResult.eSix) Sixes++;
        if (ball is { Result: BallResult.eNone, Runs: 0 }) DotBalls++;
        if (ball.Result == BallResult.eWideBall) return;
        // The run for the no-ball itself is nobody's; a stumping brings none.
        batters[ball.Striker] = batters.GetValueOrDefault(ball.Striker) + ball.Runs - (ball.IsWrong && !ball.Result.IsBowlerWicket() ? 1 : 0);
    }
}

/// <summary>
/// Keeps the score of a match, and alone says when it is over, who has won, and why. Both devices and the backend have one each, and
/// let it count the same balls.
/// </summary>
/// <param name="mostWrongBalls">So many in one innings lose the match.</param>
public sealed class Judge(int overs = Judge.UsualOvers, int mostWrongBalls = Judge.MaxNoBallCounterToLoose)
{
    public const int UsualOvers = 2, MostOvers = 20, BallsOfOver = 6, WicketsOfInnings = 3, MaxNoBallCounterToLoose = 5;

    private readonly ScoreHolder[] scores = [new(), new()];

    /// <summary>Of each innings.</summary>
    public int Overs => overs;

    /// <summary>Who bats now.</summary>
    public BattingSide Side { get; private set; }

    /// <summary>The match is over.</summary>
    public Ruling? Ruling { get; private set; }

    public ScoreHolder Batting => this[Side];

    public ScoreHolder this[BattingSide side] => scores[(int)side];

    /// <summary>Runs with which the side that bats now has won; none in the first innings.</summary>
    public int? Target => Side == BattingSide.Second ? this[BattingSide.First].mTotalScore + 1 : null;

    /// <summary>So many more in this innings lose the match. Where they don't count it is a number that nobody ever reaches.</summary>
    public int WrongBallsLeft => mostWrongBalls - Batting.currentNoBallCounterToLoose;

    public bool IsAllOut => Batting.mTotalWickets >= WicketsOfInnings;
    public int BallsLeft => overs * BallsOfOver - Batting.Balls;
    public bool AreOversDone => BallsLeft <= 0;
    public bool IsChased => Batting.mTotalScore >= Target;
    public bool IsInningsOver => IsAllOut || AreOversDone || IsChased;

    public void Count(JudgedBall ball)
    {
        if (Ruling != null || IsInningsOver) return;
        Batting.Add(ball);
        if (IsInningsOver)
        {
            if (Side == BattingSide.Second) Ruling = ByScore(this[BattingSide.First], this[BattingSide.Second]);
        }
        else if (Batting.currentNoBallCounterToLoose >= mostWrongBalls) Declare(Side, WonBy.WrongBalls);
    }

    /// <summary>The sides change.</summary>
    public void BeginSecondInnings() => Side = BattingSide.Second;

    /// <summary>The match ends before its time. What has been decided stays.</summary>
    public void Declare(BattingSide winner, WonBy by) => Ruling ??= new Ruling(winner, by);

    /// <summary>Who wins a tie with what both have made so far.</summary>
    public TieBreak TieBreak => Part(this[BattingSide.First], this[BattingSide.Second]);

    /// <summary>The same, if this ball of the chase came on top.</summary>
    public TieBreak TieBreakAfter(JudgedBall ball) => Part(this[BattingSide.First], this[BattingSide.Second].With(ball));

    private static Ruling ByScore(ScoreHolder first, ScoreHolder second) => first.mTotalScore == second.mTotalScore ? Part(first, second).Ruling
        : new Ruling(first.mTotalScore > second.mTotalScore ? BattingSide.First : BattingSide.Second, WonBy.Runs);

    /// <summary>Between equal scores the first of these decides in which the sides differ.</summary>
    private static TieBreak Part(ScoreHolder first, ScoreHolder second)
    {
        ReadOnlySpan<(WonBy By, int First, int Second, bool IsMoreBetter)> marks =
        [
            (WonBy.Boundaries, first.Boundaries, second.Boundaries, true),
            (WonBy.Sixes, first.Sixes, second.Sixes, true),
            (WonBy.DotBalls, first.DotBalls, second.DotBalls, false),
            (WonBy.Wickets, first.LostToBowlers, second.LostToBowlers, false),
            (WonBy.BestScore, first.Best, second.Best, true),
        ];
        foreach (var (by, one, other, isMoreBetter) in marks)
            if (one != other) return new TieBreak(new Ruling(one > other == isMoreBetter ? BattingSide.First : BattingSide.Second, by), one, other);
        return new TieBreak(new Ruling(null, WonBy.BestScore), first.Best, second.Best);
    }
}
