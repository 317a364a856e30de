namespace Quorvale;

/// <summary>The kind of a match: who the opponent is and where it is played.</summary>
public enum MatchType
{
    eNone = 0,
    eTutorialMatch = 1,
    ePracticeModeMatch = 2,
    eFirstTraineeMatchOutdoor = 3,
    eOnlineBotMatch = 4,
    eRealPlayerOnlineMatch = 5,
    eRealPlayerCustomRoomMatch = 6,
    eLocalBotMatchOutdoor_BotBatFirst = 7,
    eLocalBotMatchIndoor = 8,
    eLocalBotMatchOutdoor_PlayerBatFirst = 9,
    eThirdLocalBotMatchIndoor = 10,
    eEventModeMatch_TopScorer = 11,
}

public enum ControllerOption { eOptionA, eOptionB }

public enum BattingControlType { ReleaseToHit, SwipeToHit }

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
}
