namespace Quorvale;

/// <summary>Where the current ball is between the bowler's choice and the next ball.</summary>
public enum GamePlayState
{
    eNone = 0,
    eBallLoopInitiate = 1,
    eIntroductionStateConsumable = 2,
    eIntroductionStatePlayerClass = 3,
    eWaitingForAbility = 4,
    eTriggerBattingAbility = 5,
    eTriggerBowlingAbility = 6,
    eBowlingControlSelection = 7,
    eBowlerRunnerUp = 8,
    eBowlerAboutToThrowBall = 9,
    eBowlerThrowBall = 10,
    eCalculateShotData = 11,
    eExecuteShot = 12,
    eBallBodyCollision = 13,
    eBallInField = 14,
    eFielderReachedAtFieldPoint = 15,
    eFielderFieldBall = 16,
    eFielderCatchBall = 17,
    eFielderThrowBall = 18,
    eFielderThrowBallReached = 19,
    eDroneUmpireState = 20,
    eRelaxState = 21,
    eTransiction = 22,
    eSpecialShotExecution = 23,
    eBlockForBallLoop = 24,
    eBlockUserForOneBallLoop = 25,
}

/// <summary>The side of the player in front of this screen.</summary>
public enum PlayerState { eNone, eBattingTeam, eBowlingTeam }

/// <summary>Which of the two batters this device controls while it bats.</summary>
public enum BatsmanSubState { eNone, eStriker, eNonStiker }

public enum GameBehaviour { eNormal, eWithSpecial, eWithAbility }
