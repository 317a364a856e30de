namespace Quorvale;

public enum TutorialType { None, BattingTutorial, BowlingTutorial, LobbyTutorial, SquadTutorial }

public enum TutorialVersion { tutl10001, tutl10002, tutl10003 }

public enum BattingTutotialV2Steps
{
    PreInGameTutorial = -2, off = -1, StartTutorial = 0, PlayDummyShot, CrossHairConnectInitiate, CrossHairConnect, CrossHairConnectFail, PrePlay3Shot,
    Play3Shot, RedDot, CrossHair, PlayAShot, LoftShot, ArrowDirection, JoyStickDirection, PlayAShotUsingAllControl, TutorialComplete, PlayABotMatch,
    TutorialEnd, LearnPower, PlayBattingVideo,
}

public enum BowlingTutorialV2Steps { off = -1, StartTutorial, ShowPitchMarker, SetPitchMarker, HoldNDragBall, PlaySecondBall, PlayThirdBall = 6, TutorialEnd }

/// <summary>assets/data/tutorial.json: the numbers that shape the lessons.</summary>
/// <param name="AbilityBall">The ball at which the batting ability is offered, in each version of the lessons.</param>
public sealed record TutorialData(int[] AbilityBall, System.Numerics.Vector2 MaxBallSwingForBowlingTutorial, float MaxBallSpeedForFinalBall, float MaxBallSpinForFinalBall)
{
    public int GetAbilityBall(TutorialVersion version) => AbilityBall[Math.Clamp((int)version, 0, AbilityBall.Length - 1)];
}
