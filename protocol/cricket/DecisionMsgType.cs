namespace Quorvale;

/// <summary>Decisions that the two devices of a match send each other.</summary>
public enum DecisionMsgType
{
    eNone = -1,
    eOpponentJoinedSuccess = 1,
    eCreateRoomPlayerReady = 2,
    eJoinRoomPlayerReady = 3,
    ePlayerIsReadyForMatch = 4,
    eChooseAsBowlingTeam = 5,
    eChooseAsBattingTeam = 6,
    eBatsmanTriggerAbility = 7,
    eBowlerTriggerAbility = 8,
    eBowlingControlLocked = 9,
    eRunOutNonStriker = 10,
    eOneBallFinishWithUpdateBall = 11,
    eOneBallFinishWithoutUpdateBall = 12,

    /// <summary>The batter asks whether there is still time for his ability; the bowler's game says the same if there is.</summary>
    eBatsmanWantsAbility = 13,

    /// <summary>He needn't see the film to its end.</summary>
    eHasSeenEnough = 14,
}
