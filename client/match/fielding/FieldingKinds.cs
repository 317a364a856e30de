namespace Quorvale;

/// <summary>Where a throw goes: to the striker's stumps or to the bowler's.</summary>
public enum ThrowBallEnd { eWkEnd, eBowlerEnd }

public enum FieldingState { eNone, eFielderIsDeciding, eFielderDecided, eFielderNotDecided }

public enum BallForwardDir { eForward, eSide, eChasing, eReboundForward, eReboundSide, eReboundChasing, eBehindWithDive, eBehindWithOutDive }

public enum BallSidedDir { eRight, eLeft }

/// <summary>What a fielder could make of the ball in the air.</summary>
public enum CatchResult
{
    eNone,
    eSuccessDirectCatch,
    eFailBecauseOfBallGround,
    eFailBecauseOfNoBall,
    eFailBecauseOfFreeHit,
    eFailBecauseOfMissField,
    eFailBecauseOfRebound,
    eFailBecauseOfReplayAbility,
    eFailBecauseOfIgniteAbility,
    eFailBecauseAnimNotSutableForCatch,
    eCatchInOverthrow,
    eCatchBeyondBoundary,
    eSuccessReboundCatch,
}

/// <summary>What the fielding side reacts to.</summary>
public enum FielderReactionCondition
{
    eReactionOnWideBall,
    eReactionOnNoBall,
    eKeeperCollectBallPositive,
    eBowlerCollectBallPositive,
    eKeeperCollectBallNegative,
    eBowlerCollectBallNegative,
    eReactionAfterFieldPositive,
    eReactionAfterFieldNegative,
    eReactionOnCatchOut,
    eReactionOnRunOutAtWkEnd,
    eReactionOnRunOutAtBowerEnd,
    eReactionOnBoundary,
    eReactionOnBoldOut,
    eReactionOnMissTheBall,
    eReactionOnNotRunOutCloseCall,
}
