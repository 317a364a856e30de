namespace Quorvale;

// What screens ask of the flow. What they say goes by number, and each number has its name here.

public enum SignalHolderForLobbyPanel
{
    eOnTourClick, eOnSquadClick, eOnSinglePlayClick, eOnBackClickFromSinglePlay, eOnSettingClick, eOnLootboxClick, eOnLeaderboardClick,
    eOnLobbySceneLoadSuccessForCustomization, eOnLobbySceneLoadSuccessForHomeLobby, eOnDailyReward, eOnEventModeClick, eOnEventModeUnlockPopupClick,
}

public enum SignalHolderForKitPanel { eRequestToKnowKitSlotFullStatus, eResponseKitSlotIsFull, eResponseKitSlotIsEmpty, eWantToPlayWithFullKitSlots }

public sealed class LobbyPanelSignals : ASignal<SignalHolderForLobbyPanel>;

/// <summary>Whether there is room for another kit: the play button asks, the kit slots answer, the lobby goes on.</summary>
public sealed class KitPanelSignals : ASignal<SignalHolderForKitPanel>;

/// <summary>The stadium has finished loading.</summary>
public sealed class LoadingPanelSignalsForComplete : ASignal;

/// <summary>What has come of the search for an opponent.</summary>
public sealed class MatchMakingWindowSignals : ASignal<int>
{
    public const int Ready = 1, CalledOff = 2, ReadyForLesson = 3, AgainstComputer = 4;
}

/// <summary>The same of a private room.</summary>
public sealed class CustomMatchMakingSignal : ASignal<int>;

/// <summary>The keys of the strip along the top of every menu.</summary>
public sealed class HudPanelSignals : ASignal<int>
{
    public const int Back = 1, Settings = 2;
}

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

/// <summary>The player leaves a running match, for the lobby or straight for a match of the first tour.</summary>
public sealed class GamePlayRunningSignals : ASignal<int>
{
    public const int ToLobby = 1, ToFirstTour = 2;
}

/// <summary>A match with the coach.</summary>
public sealed class TutorialSignals : ASignal<int>
{
    public const int Begin = 1, GroundSeen = 2;
}

/// <summary>Another <see cref="QualityType"/>, by its number, or the way back.</summary>
public sealed class SettingWindowSignals : ASignal<int>
{
    public const int ToLobby = 3;
}

/// <summary>Prepares a match of the chosen tour and looks for an opponent.</summary>
public sealed class TourWindowSignals : ASignal;

/// <summary>The coach has said what there was to say: the lessons with the bat begin.</summary>
public sealed class BattingTutorialRelatedSignals : ASignal<int>
{
    public const int StartCourse = 0;
}
