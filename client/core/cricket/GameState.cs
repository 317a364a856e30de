namespace Quorvale;

/// <summary>The page of a match: what the interface shows around the balls.</summary>
public enum GameState
{
    eNone = 0,
    eHomePage = 1,
    eWaitingForOpponentToJoin = 2,
    eTeamViewPage = 3,
    eStadiumIntro = 4,
    eTeamAIntro = 5,
    eTeamBIntro = 6,
    eTossScreen = 7,
    eBattingControlOption = 8,
    eBowlingControlOption = 9,
    eBatsmanChoosePanel = 10,
    eBowlerChoosePanel = 11,
    eWaitingForOpponent = 12,
    eGamePlayRunning = 13,
    eFirstInningOver = 14,
    eSecondInningOver = 15,
    eSinglePlayerPanel = 16,
    eSinglePlayerAllOutPanel = 17,
    eMatchFinish = 18,
}
