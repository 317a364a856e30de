using System.Numerics;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// Seven windows along the pitch, from early to late. A shot is timed by the window in which the ball is when the batter plays.
/// </summary>
public class ShotTiming : Component
{
    // The marks from the bowler's end to the batter's; neighbouring windows share one.
    private readonly float[] marks = [8, 5.5f, 4, 2.5f, -0.5f, -2, -3.5f, -13];

    /// <summary>Lays the windows from where bat and ball meet towards the bowler.</summary>
    public void UpdatePerfectNLate(float batBallConnectionPointZ, float shotTimingDistance, float averageTimingSize, float goodTimingSize,
        float perfectTimingSize)
    {
        marks[6] = batBallConnectionPointZ + shotTimingDistance;
        marks[5] = marks[6] + averageTimingSize;
        marks[4] = marks[5] + goodTimingSize;
        marks[3] = marks[4] + perfectTimingSize;
        marks[2] = marks[3] + goodTimingSize;
        marks[1] = marks[2] + averageTimingSize;
    }

    /// <summary>The mark nearer the bowler and the one nearer the batter.</summary>
    public Vector2 Range(BatsmanHitTiming window) => new(marks[(int)window], marks[(int)window + 1]);

    /// <summary>The seven windows and the ball as shares of the whole bar.</summary>
    public float[] GetTimingPercentage(float currentBallZ)
    {
        var whole = marks[0] - marks[7];
        var shares = new float[8];
        for (var i = 0; i < 7; i++) shares[i] = (marks[i] - marks[i + 1]) / whole;
        shares[7] = (marks[0] - currentBallZ) / whole;
        return shares;
    }
}
