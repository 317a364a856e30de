using System.Numerics;

namespace Quorvale;

public enum TutorialType { None, BattingTutorial, BowlingTutorial, LobbyTutorial, SquadTutorial }

public enum TutorialVersion { tutl10001, tutl10002, tutl10003 }

/// <summary>Which balls and films belong to the lessons. The remote configuration names one.</summary>
public enum TutorialV3Version { TutorialV3_1_Video_1, TutorialV3_1_Video_0, TutorialV3_2_Video_1, TutorialV3_2_Video_0, TutorialV3_2_Video_0_BMatch_0 }

public enum BattingTutotialV2Steps
{
    PreInGameTutorial = -2, off = -1, StartTutorial = 0, PlayDummyShot, CrossHairConnectInitiate, CrossHairConnect, CrossHairConnectFail, PrePlay3Shot,
    Play3Shot, RedDot, CrossHair, PlayAShot, LoftShot, ArrowDirection, JoyStickDirection, PlayAShotUsingAllControl, TutorialComplete, PlayABotMatch,
    TutorialEnd, LearnPower, PlayBattingVideo,
}

public enum BowlingTutorialV2Steps { off = -1, StartTutorial, ShowPitchMarker, SetPitchMarker, HoldNDragBall, PlaySecondBall, PlayThirdBall = 6, TutorialEnd }

/// <summary>assets/data/tutorial.json: who teaches whom, and the numbers that shape the lessons.</summary>
/// <param name="Coach">Whose face speaks.</param>
/// <param name="StrikerTechniqueAngle">So many degrees a pupil's shot may stray.</param>
/// <param name="BowlingClamp">How far the ball can be pulled once it shall hit the stumps.</param>
/// <param name="Results">What a ball was worth, in plain words.</param>
/// <param name="ResultsForBowler">The same where it sounds different to whoever has bowled the ball.</param>
/// <param name="NamesFirst">Words for the names that a new squad is offered; one of each kind makes a name.</param>
/// <param name="PitchMarkerTutorialPose">Where the player has to put the marker, ball by ball.</param>
/// <param name="TutEndCamPose">Where the last picture of a lesson is seen from: beside, above and before its hero.</param>
public sealed record TutorialData(CharacterId Coach, CharacterId[] TutorialBattingTeam, CharacterId[] TutorialBowlingTeam,
    CharacterId BatiingTutorialBowler, CharacterId BowlingTutorialBowler, float StrikerTechniqueAngle,
    Vector2 MaxBallSwingForBowlingTutorial, float MaxBallSpeedForFinalBall, float MaxBallSpinForFinalBall, float BowlingClamp,
    Vector2[] PitchMarkerTutorialPose, Vector3 TutEndCamPose, Vector3 TutEndCamRotation, string[] HeadingsBowling,
    Dictionary<BallResult, string> Results, Dictionary<BallResult, string> ResultsForBowler, string[] NamesFirst, string[] NamesSecond);
