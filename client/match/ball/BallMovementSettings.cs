namespace Quorvale;

/// <summary>What the current bowler can do with this ball.</summary>
public sealed class BallMovementSettings
{
    public float MaxUISpeed, MinUISpeed;

    /// <summary>Seconds per metre at a full and at an empty speed meter.</summary>
    public float MaxSpeedFinalValue, MinSpeedFinalValue;

    public float Swing, SpinDominant, SpinNonDominant;
    public float PitchMarkerSize = 1;

    /// <summary>Depth of the ball from which on the batter sees the white dot, and from which on it moves.</summary>
    public float WhiteDotVisibility, WhiteDotStartMove;

    public float WhiteDotOffset;

    /// <summary>0 for those who turn the ball to leg, 1 for the others.</summary>
    public int SpinDominantSide;

    /// <summary>The bowler's own values count, not the plain ones of a practice.</summary>
    public bool activation = true;

    /// <summary>How high the ball is given air.</summary>
    public float trajectorSlider;
}
