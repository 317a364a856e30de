namespace Quorvale;

// What screens ask of the flow. The numbers say which of their buttons or events it was.

public enum SignalHolderForLobbyPanel
{
    eOnTourClick, eOnSquadClick, eOnSinglePlayClick, eOnBackClickFromSinglePlay, eOnSettingClick, eOnLootboxClick, eOnLeaderboardClick,
    eOnLobbySceneLoadSuccessForCustomization, eOnLobbySceneLoadSuccessForHomeLobby, eOnDailyReward, eOnEventModeClick, eOnEventModeUnlockPopupClick,
}

public enum SignalHolderForKitPanel { eRequestToKnowKitSlotFullStatus, eResponseKitSlotIsFull, eResponseKitSlotIsEmpty, eWantToPlayWithFullKitSlots }

public sealed class LobbyPanelSignals : ASignal<int>;

/// <summary>Whether there is room for another kit: the play button asks, the kit slots answer, the lobby goes on.</summary>
public sealed class KitPanelSignals : ASignal<SignalHolderForKitPanel>;

/// <summary>The stadium has finished loading.</summary>
public sealed class LoadingPanelSignalsForComplete : ASignal;

/// <summary>1: ready to play, 3: ready to play from the tutorial, 4: play against a bot.</summary>
public sealed class MatchMakingWindowSignals : ASignal<int>;

/// <summary>The same of a private room.</summary>
public sealed class CustomMatchMakingSignal : ASignal<int>;

/// <summary>1: back.</summary>
public sealed class HudPanelSignals : ASignal<int>;

/// <summary>Where a match goes next.</summary>
public sealed class VsWindowSignals : ASignal<int>
{
    /// <summary>Whatever follows on the way through a match.</summary>
    public const int GoOn = 0;

    public const int TeamIntro = 1, Toss = 2, FirstInningOver = 3, StartSecondInning = 4, SecondInningOver = 5, MatchOver = 6, Summary = 7, Lobby = 8,
        BattingOrBowling = 9, StartFirstInning = 10, RestartPractice = 11, RewardApplied = 12, Result = 13;
}

/// <summary>The same of a match among friends.</summary>
public sealed class CustomRoomVsWindowSignals : ASignal<int>;

/// <summary>1: leave the match, 2: leave it and play the first tour.</summary>
public sealed class GamePlayRunningSignals : ASignal<int>;

/// <summary>A match with the coach.</summary>
public sealed class TutorialSignals : ASignal<int>
{
    public const int Begin = 1, GroundSeen = 2;
}

/// <summary>0 to 2: low, medium and high quality, 3: back to the lobby.</summary>
public sealed class SettingWindowSignals : ASignal<int>;


/// <summary>Prepares a match of the chosen tour and looks for an opponent.</summary>
public sealed class TourWindowSignals : ASignal;

/// <summary>The coach has said what there was to say: the lessons with the bat begin.</summary>
public sealed class BattingTutorialRelatedSignals : ASignal<int>
{
    public const int StartCourse = 0;
}
