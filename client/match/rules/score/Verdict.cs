/*
 * Tells a match's outcome from our side: the first Of compares the winner with us, the second
 * picks the reason.
 */
namespace Quorvale;

/// <summary>Who has won, and by what, as our side tells it.</summary>
public readonly record struct Verdict(bool WeWon, GameWinThrough Through)
{
    public static Verdict Of(Ruling ruling, BattingSide ours) => Of(ruling.Winner == ours, ruling.By);

    /// <summary>
    /// WrongBalls, Surrender and LostLine differ by side: a loss by Surrender gives
    /// eLossBySelfForfeited. Other reasons give winner and loser the same value, so it means little
    /// without WeWon.
    /// </summary>
    public static Verdict Of(bool won, WonBy by) => new(won, by switch
    {
        WonBy.Boundaries => GameWinThrough.eWinbyDrawMostBoundaries,
        WonBy.Sixes => GameWinThrough.eWinbyDrawMostSixes,
        WonBy.DotBalls => GameWinThrough.eWinbyDrawLeastDotBalls,
        WonBy.Wickets => GameWinThrough.eWinbyDrawLeastWicketsLost,
        WonBy.BestScore => GameWinThrough.eWinbyDrawHighestIndivisualScore,
        WonBy.WrongBalls => won ? GameWinThrough.eWinByExceedExtraBalls : GameWinThrough.eLossByExceedExtraBalls,
        WonBy.Surrender => won ? GameWinThrough.eWinByOpponentForfeited : GameWinThrough.eLossBySelfForfeited,
        WonBy.LostLine => won ? GameWinThrough.eWinByDisconnected : GameWinThrough.eLossByDisconnected,
        _ => GameWinThrough.eNormalWinHighScore,
    });
}
