namespace Quorvale;

/// <summary>
/// A chase may end level: whoever plays it reads in time who has won then, and by what. How many there were of it, the result tells. Or it is lost
/// long before its last ball: then he reads what could still change that.
/// </summary>
public static class TieAhead
{
    /// <summary>A six, and one that an ability doubles.</summary>
    private const int OneHit = 6, BestHit = 12;

    /// <summary>Nothing while a tie is far away.</summary>
    public static (string Text, bool IsOurs)? Tell(Scoreboard book, CharacterId striker)
    {
        var (judge, balls) = (book.Judge, book.GetBallsLeft());
        if (judge.Target is not { } target || judge.Ruling != null || balls < 1) return null;
        var toLevel = target - 1 - judge.Batting.mTotalScore;
        if (toLevel >= balls * BestHit) return ($"ONLY EXTRAS CAN SAVE {(judge.Side == book.Ours ? "YOU" : "THEM")} NOW", judge.Side != book.Ours);
        if (toLevel > 0 && (balls > Judge.BallsOfOver || toLevel > balls * OneHit)) return null;
        // The last ball can only make it level in one way, and that counts, too.
        var tie = balls == 1 && toLevel <= OneHit ? judge.TieBreakAfter(new JudgedBall(Worth(toLevel), toLevel, (int)striker)) : judge.TieBreak;
        // A wicket is no dot ball: where that would turn the tie round, nobody can say yet whose it is.
        if (balls == 1 && toLevel == 0 && judge.TieBreakAfter(new JudgedBall(BallResult.eBoldOut, 0, (int)striker)).Ruling.Winner != tie.Ruling.Winner)
            return null;
        if (tie.Ruling.Winner is not { } winner) return ("A TIE WOULD BE A DRAW", false);
        var isOurs = winner == book.Ours;
        return ($"A TIE GOES TO {(isOurs ? "YOU" : "THEM")}: {TieWords.Reason(tie.Ruling.By)}", isOurs);
    }

    private static BallResult Worth(int runs) => runs switch { 4 => BallResult.eFour, 6 => BallResult.eSix, _ => BallResult.eNone };
}
