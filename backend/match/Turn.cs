using Api;

namespace Quorvale.Backend;

/// <summary>
/// On whom a match waits. For a ball to be played each side has certain things to say, and the other game stands still until it has heard them. Whoever keeps one
/// of them back lets the other one wait, whatever else he may say.
/// </summary>
internal sealed class Turn
{
    // Who plays next is chosen before the ball, and once more where somebody has to begin his game anew.
    private bool lacksBatter = true, lacksBowler = true, lackedBatter = true, lackedBowler = true;
    private bool isLocked, isScored, isDead;

    /// <summary>The ball is on its way to the batter.</summary>
    public bool IsBowled { get; private set; }

    /// <summary>The batter has answered it.</summary>
    public bool IsPlayed { get; private set; }

    /// <summary>How many of its words have been said.</summary>
    public int Words => (lacksBatter ? 0 : 1) + (lacksBowler ? 0 : 1) + (IsBowled ? 1 : 0) + (isLocked ? 1 : 0) + (IsPlayed ? 1 : 0) + (isScored ? 1 : 0);

    public void Hear(Envelope envelope, bool isBatting)
    {
        if (isBatting)
        {
            lacksBatter &= envelope.BatsmenInfo == null;
            IsPlayed |= envelope.BattingData != null;
            isScored |= envelope.ScoreBroadcastData != null;
        }
        else
        {
            lacksBowler &= envelope.BowlerInfo == null;
            IsBowled |= envelope.BowlingData != null;
            isLocked |= envelope.Decision is { DecisionType: (int)DecisionMsgType.eBowlingControlLocked };
        }
    }

    /// <summary>The last ball counts. Somebody else may have to bat or to bowl now.</summary>
    public void Expect(bool batter, bool bowler) => (lacksBatter, lacksBowler, lackedBatter, lackedBowler) = (batter, bowler, batter, bowler);

    public void BeginBall() => (IsBowled, isLocked, IsPlayed, isScored, isDead) = (false, false, false, false, false);

    /// <summary>What was said after the last ball is said again.</summary>
    public void BreakOff()
    {
        BeginBall();
        (lacksBatter, lacksBowler) = (lackedBatter, lackedBowler);
    }

    /// <summary>Nobody has to play this ball any more; both only say that it is over.</summary>
    public void Void() => isDead = true;

    /// <returns>True for the batting side, false for the bowling side. Null where both have said all that they had to say before the ball is over.</returns>
    /// <param name="isBowlerFirst">Before an innings the winner of the toss chooses first.</param>
    public bool? IsOfBatter(bool isBowlerFirst)
    {
        if (lacksBatter || lacksBowler) return lacksBatter && !(lacksBowler && isBowlerFirst);
        if (isDead || IsBowled && isLocked && IsPlayed && isScored) return null;
        return IsBowled && isLocked;
    }
}
