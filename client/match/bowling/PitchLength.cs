namespace Quorvale;

/// <summary>How full a ball is, told by where it pitches.</summary>
public static class PitchLength
{
    // The far edges of the zones, from the batter towards the bowler.
    private const float Yorker = -10.4f, Full = -8, Good = -5;

    public static BallLengthType GetBallLength(float pitchMarkerZ) =>
        pitchMarkerZ <= Yorker ? BallLengthType.yorker : pitchMarkerZ <= Full ? BallLengthType.fullLength
        : pitchMarkerZ <= Good ? BallLengthType.goodLength : BallLengthType.shortLength;

    public static string Name(this BallLengthType length) => length switch
    {
        BallLengthType.yorker => "YORKER", BallLengthType.fullLength => "FULL", BallLengthType.goodLength => "GOOD LENGTH", _ => "SHORT",
    };
}
