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
/// <param name="TutorialBotMatchV2Target">Runs that end the batting lessons; so many balls end them too.</param>
/// <param name="TimedShots">Hits in the lesson about timing.</param>
/// <param name="StrikerTechniqueAngle">So many degrees a pupil's shot may stray.</param>
/// <param name="AbilityBall">The ball at which the batting ability is offered, in each version of the lessons.</param>
/// <param name="BowlingClamp">How far the ball can be pulled once it shall hit the stumps.</param>
/// <param name="NamesFirst">Words for the names that a new squad is offered; one of each kind makes a name.</param>
/// <param name="PitchMarkerTutorialPose">Where the player has to put the marker, ball by ball.</param>
public sealed record TutorialData(CharacterId Coach, CharacterId[] TutorialBattingTeam, CharacterId[] TutorialBowlingTeam,
    CharacterId BatiingTutorialBowler, CharacterId BowlingTutorialBowler, int TutorialBotMatchV2Target, int MostBallsForTarget, int TimedShots, float StrikerTechniqueAngle, int[] AbilityBall,
    Vector2 MaxBallSwingForBowlingTutorial, float MaxBallSpeedForFinalBall, float MaxBallSpinForFinalBall, float BowlingClamp,
    Vector2[] PitchMarkerTutorialPose, string[] HeadingsBatting, string[] HeadingsBowling, string[] NamesFirst, string[] NamesSecond)
{
    public int GetAbilityBall(TutorialVersion version) => AbilityBall[Math.Clamp((int)version, 0, AbilityBall.Length - 1)];
}
