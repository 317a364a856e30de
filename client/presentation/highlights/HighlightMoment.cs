using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>One ball of an innings, as one remembers it: when it was, what happened, who did it, and how it stood then.</summary>
/// <param name="Over">2.3 is the third ball of the third over; one that has to be bowled again shares its number with the next.</param>
/// <param name="Score">Runs and wickets, with this ball.</param>
public sealed record HighlightMoment(HighlightData Ball, string Over, string Score)
{
    /// <summary>All of an innings, in their order.</summary>
    public static IEnumerable<HighlightMoment> Of(List<HighlightData> innings)
    {
        int runs = 0, wickets = 0, bowled = 0;
        foreach (var ball in innings)
        {
            var over = $"{bowled / Judge.BallsOfOver}.{bowled % Judge.BallsOfOver + 1}";
            runs += ball.mScore.Runs;
            if (ball.mCurrentBallResult.IsOut()) wickets++;
            if (!ball.IsWrong) bowled++;
            yield return new HighlightMoment(ball, over, $"{runs}/{wickets}");
        }
    }

    /// <summary>Runs belong to the batter, all else to the bowler.</summary>
    public bool IsBatters => !Ball.mCurrentBallResult.IsOut() && !Ball.mCurrentBallResult.IsExtra() && Ball.mScore.Runs > 0;

    public CharacterId Hero => IsBatters ? Ball.mStrikerId : Ball.mBowlerId;

    /// <summary>Where somebody had the ball in his hands, or it left the ground; nothing when no bat has met it.</summary>
    public Vector3? CameTo
    {
        get
        {
            var (fielding, output) = (Ball.mMyFieldingData, (BatsmanOutput)Ball.mMyBattingData.finalBatsmanOutput);
            var place = fielding.fielderBallConnectionPoint;
            return output <= BatsmanOutput.eInsideEdge && (place.x, place.z) != (0, 0) ? new Vector3(place.x, place.y, place.z) : null;
        }
    }

    /// <summary>Hit high: it flew there.</summary>
    public bool HasFlown => Ball.mMyBattingData.finalVelocity.y > 6;

    /// <summary>The stroke that the striker played; none where there is none any more.</summary>
    public ShotAnimId Stroke => Tables.Get<BattingShotDataHolder>("shots").Strokes.ElementAtOrDefault(Ball.mMyBattingData.shotIndex)?.Shot ?? ShotAnimId.eNone;

    public string Words => Ball.mCurrentBallResult switch
    {
        BallResult.eSix => "SIX",
        BallResult.eFour => "FOUR",
        BallResult.eWideBall => "WIDE",
        BallResult.eNoBall => "NO-BALL",
        var result when result.IsOut() => "WICKET",
        _ => Ball.mScore.Runs == 0 ? "DOT BALL" : Numbers.Counted(Ball.mScore.Runs, "RUN"),
    };
}
