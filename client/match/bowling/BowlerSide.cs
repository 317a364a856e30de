namespace Quorvale;

public enum BowlerSide { eOverTheWicket, eRoundTheWicket }

/// <summary>The part of the speed meter that the bowler hit.</summary>
public enum BowlingSpeedSelectedZone { eNone, eFastZone, eMediumZone, eSlowZone, eFastNoBallZone, eSlowNoBallZone }

/// <summary>What a stretch of the delivery path crosses.</summary>
public enum BallLengthType
{
    stumps,
    inLineWithStumps,
    yorker,
    fullLength,
    goodLength,
    shortLength,
    ForPitchMarkerPosRecording_Min,
    ForPitchMarkerPosRecording_Max,
}
