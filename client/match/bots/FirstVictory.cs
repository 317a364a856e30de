namespace Quorvale;

/// <summary>
/// A newcomer wins his first matches. The side that chases stays near him to the last over, nearer in one match than in the next, and never gets there.
/// </summary>
public sealed class FirstVictory(PhysicsSceneManager match) : MatchPart(match)
{
    private const int RunsForEachLevel = 8, BestToBeBeaten = 4;

    /// <summary>Runs that it lacks in the end, at least; how many more, and by how many it may be ahead of an even pace.</summary>
    private const int Least = 3, More = 5, Ahead = 3;

    private int made, balls;

    /// <summary>Who has made hardly anything cannot be let win: nobody fails at a single run, and nobody would believe it.</summary>
    private const int LeastToDefend = 8;

    private bool IsPromised => Innings.HasTarget && Fixture.IsFirstWin && Goal > LeastToDefend;
    private int Goal => Fixture.scoreboard.mMyScoreHolder.mTotalScore + 1;

    /// <summary>Where it cannot win anyway it may be as good as he is: the more he has made, the better.</summary>
    public int LevelOf(int difficulty) => IsPromised ? Math.Clamp(Goal / RunsForEachLevel - 1, difficulty, Math.Max(difficulty, BestToBeBeaten)) : difficulty;

    /// <summary>The next ball, after so many.</summary>
    public void Await(int balls, int made) => (this.balls, this.made) = (balls, made);

    /// <summary>Wickets are always his. Only what was to be a catch may fly over everybody, and that must not even draw level.</summary>
    private bool Endangers(AIBattingOutComes wanted) =>
        wanted == AIBattingOutComes.eOut ? Goal - made <= 7 && !Trajectory.mIsBallWillHitOnWicket : Worth(wanted) > Allowed;

    private int Allowed =>
        Math.Min(Goal - Least - (int)((1 - ComputersGoal.Grit) * More), Goal * (balls + 1) / (Judge.BallsOfOver * Fixture.mOverLimit) + Ahead) - made;

    /// <summary>What it goes for in place of more than it may have; nothing where it may.</summary>
    public AIBattingOutComes? InsteadOf(AIBattingOutComes wanted) => !IsPromised || !Endangers(wanted) ? null
        : Allowed switch { >= 4 => AIBattingOutComes.eFour, >= 1 => AIBattingOutComes.eSingle, _ => AIBattingOutComes.eZero };

    private static int Worth(AIBattingOutComes wanted) => wanted switch
    {
        AIBattingOutComes.eSingle => 1, AIBattingOutComes.eDouble => 2, AIBattingOutComes.eFour => 4, AIBattingOutComes.eSix => 6, _ => 0,
    };
}
