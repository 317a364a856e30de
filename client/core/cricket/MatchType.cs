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
