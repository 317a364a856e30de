namespace Quorvale;

/// <summary>How full a ball is, told by where it pitches.</summary>
public static class PitchLength
{
    // The far edges of the zones, from the batter towards the bowler; and the ends of the pitch's playable part.
    private const float Fullest = -12.4f, Yorker = -10.4f, Full = -8, Good = -5, Shortest = -2;

    public static readonly BallLengthType[] All = [BallLengthType.yorker, BallLengthType.fullLength, BallLengthType.goodLength, BallLengthType.shortLength];

    public static BallLengthType GetBallLength(float pitchMarkerZ) =>
        pitchMarkerZ <= Yorker ? BallLengthType.yorker
        : pitchMarkerZ <= Full ? BallLengthType.fullLength
        : pitchMarkerZ <= Good ? BallLengthType.goodLength
        : BallLengthType.shortLength;

    /// <summary>From the batter's end to the bowler's.</summary>
    public static (float From, float To) Stretch(this BallLengthType length) => length switch
    {
        BallLengthType.yorker => (Fullest, Yorker), BallLengthType.fullLength => (Yorker, Full), BallLengthType.goodLength => (Full, Good),
        _ => (Good, Shortest),
    };

    public static string Name(this BallLengthType length) => length switch
    {
        BallLengthType.yorker => "YORKER", BallLengthType.fullLength => "FULL", BallLengthType.goodLength => "GOOD LENGTH", _ => "SHORT",
    };
}
