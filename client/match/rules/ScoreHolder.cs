namespace Quorvale;

/// <summary>What one side has made in this match.</summary>
public sealed class ScoreHolder
{
    public int mTotalScore { get; private set; }
    public int mTotalWickets { get; private set; }

    public void SetTotalScore(int totalScore, int totalWickets) => (mTotalScore, mTotalWickets) = (totalScore, totalWickets);
}
