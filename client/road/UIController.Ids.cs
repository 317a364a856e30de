/*
 * Names the screens that UIController opens, closes and compares, one enum for windows and one for
 * panels. The names work as text at run time: CloseIfOpen compares a window's ScreenId with
 * ToString() of the value, and other checks use nameof. Renaming a value therefore changes the id
 * that is looked for, while the compiler notices nothing wrong in the screen itself.
 */
namespace Quorvale;

// The ids of all screens: the text of a value's name is the id, and the name of the class that builds it.
public sealed partial class UIController
{
    /// <summary>For whom a frame is built.</summary>
    public enum UIFor { eOutSideGamePlay, eInSideGamePlay, eLoadingState }

    /// <summary>
    /// Values for OpenWindow and CloseWindow. SettingWindowV2 also goes to ShowPanel, but as nameof
    /// text, since that call otherwise takes a UIPanelName.
    /// </summary>
    public enum UIWindowName
    {
        TermsWindow, LobbyWindow, VsWindow, PlayerInfoWindow, PlayerCompareWindow, SettingWindowV2, KitRewardWindow, AcademyWindow,
        TrophyRoadWindow, TourWindow, SquadWindow, MatchMakingWindow, DailyRewardsWindow, CustomizationWindow, CustomFieldWindow,
        KitSlotsFullWindow, DailyRewardInfoWindow, LeaderboardWindow, DailyRewardClaimWindow, SurveyWindow, RulesWindow,
        RewardInfoWindow, GenericConditionalPopup, AttributeWindow, CustomRoom, CustomMatchMaking, ConsumableInfoWindow,
        MissionWindow, TourInfoWindow, MissionRewardWindow, AcademyV2Window, MissionInfoWindow, InningHighlightWindow,
        HighlightGamePlayWindow, HighlightHistoryWindlow, UIInbox, ShopWindow, InterruptWindow, UIProfile, UpgradeInfoPopUpWindow,
        CustomRoomUnLockPopUpWindow, InboxRewardWindow, GameRewardWindow, UIFriendSystem, ChallengePopup, UISpinWheel,
        VideoPlayerWindow, TossWindow, GameLoadingPanel, LeagueRankingControllerWindow, LeagueLastWeekStanding,
        LeagueLastMatchRanking, EventModeSquadWindow, EventModeSelectionWindow, TopScorerMainUiWindow, TopScorerRewardsUiWindow,
        CrosshairPowerAssistPopup,
    }

    /// <summary>
    /// Values for ShowPanel and HidePanel. TourInfoWindow stands in both enums with the same text,
    /// so the enum type, not the id, tells which is meant.
    /// </summary>
    public enum UIPanelName
    {
        SplashPanel, HudPanel, LoadingPanel, KitPanel, ToastMsgPanel, MissionToastMsgPanel, EditTeamName, UIScreenShot,
        MatchLogPanel, ProfilePicEdit, ConfirmPopup, PurchaseSuccessPopup, BoosterPanel, InGameEmoji, TourInfoWindow,
        UIDownloadWindow, FriendRequestPanel, MatchRequest, AbilityDescription, TransitionPanel, TutorialPanelV2, DeviceNotSupport,
        TermsPopup, MaintenancePopup, DownloadPanel, TourUnlockPanel, ConfirmPopupShop, OutOfGemsPopup, ShopPurchaseSuccessPopup,
        KitHolderWindow, GenericVideoPlayer, GenericErrorPanel, AuthPopup, DeletionAlert, PlayerTypeScreen, CoinRewardPopup, UnlockPreview,
    }
}
