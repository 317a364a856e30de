namespace Quorvale;

/// <summary>What a ball came to. The scoring zones of a ground carry these values too.</summary>
public enum BallResult
{
    eNone = 0,
    eRun0 = 1,
    eRun1 = 2,
    eRun2 = 3,
    eRun3 = 4,
    eFour = 5,
    eSix = 6,
    eCatchOut = 7,
    eRunOut = 8,
    eNoBall = 9,
    eWideBall = 10,

    /// <summary>Of a zone only: six when the ball had not touched the ground, else four.</summary>
    eFourOrSix = 11,
    eBoldOut = 12,
    eLBWOut = 13,
    eMinus2 = 14,
    eMinus1 = 15,
    eStumpedOut = 16,
    eHappyFace = 17,
}

public static class BallResults
{
    public static bool IsOut(this BallResult result) => result is BallResult.eCatchOut or BallResult.eRunOut
        or BallResult.eBoldOut or BallResult.eLBWOut or BallResult.eStumpedOut;

    /// <summary>A run out is nobody's wicket.</summary>
    public static bool IsBowlerWicket(this BallResult result) => result.IsOut() && result != BallResult.eRunOut;

    public static bool IsBoundary(this BallResult result) => result is BallResult.eFour or BallResult.eSix;

    /// <summary>Wides and no-balls are bowled again.</summary>
    public static bool IsExtra(this BallResult result) => result is BallResult.eNoBall or BallResult.eWideBall;
}
