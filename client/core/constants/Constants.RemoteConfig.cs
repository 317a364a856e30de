/*
 * Lists the keys by which values are looked up in the remote configuration. A key has to match the
 * one set on the remote side letter by letter, and the compiler can't tell when it doesn't. The
 * spelling follows no single pattern: many keys are small letters with underscores, others repeat
 * the identifier, so the string can't be derived from the constant's name.
 */
namespace Quorvale;

public static partial class Constants
{
    /// <summary>Keys of the remote configuration.</summary>
    public static class RemoteConfigStatic
    {
        public const string CurrentV = "current_v";
        public const string DeviceIds = "device_ids";
        public const string InviteURL = "invite_url";
        public const string AppName = "app_name";
        public const string AppID = "app_id";
        public const string StoreURL = "store_url";
        public const string MaintenanceWindow = "maintenance_window";
        /// <summary>
        /// Start and end have no prefix in their keys, unlike the times of the early access further
        /// down, which are separate entries.
        /// </summary>
        public const string StartTime = "start_time";
        public const string EndTime = "end_time";
        public const string MaintenanceText1 = "maintenance_text_1";
        public const string MaintenanceText2 = "maintenance_text_2";
        public const string MaintenanceTitle = "maintenance_title";
        public const string LastFuV = "last_fu_v";
        public const string ForceUpdateText = "force_update_text";
        public const string ForceUpdateTitleText = "force_update_title_text";
        public const string ForceUpdateStatus = "force_update_status";
        public const string SkipUpdateText = "skip_update_text";
        public const string ServerCdnConfig = "server_cdn_config";
        /// <summary>
        /// One word in small letters; the key MatchMakingInfo below is another entry.
        /// </summary>
        public const string MatchMaking = "matchmaking";
        /// <summary>
        /// The key speaks of a tutorial although the constant speaks of the batting controller. It
        /// is not the entry of TutorialType below, so searching for \"tutorial\" finds both.
        /// </summary>
        public const string BattingControllerType = "tutorial_id";
        public const string Cheat = "cheat";
        public const string EarlyAccessDescription1 = "early_access_description_1";
        public const string EarlyAccessDescription2 = "early_access_description_2";
        public const string EarlyAccessTitle = "early_access_title";
        public const string EarlyAccessSubTitle = "early_access_sub_title";
        public const string EarlyAccessEndTime = "early_access_end_time";
        public const string EarlyAccessStartTime = "early_access_start_time";
        public const string EarlyOpenWindow = "early_open_window";
        public const string EarlyWindow = "early_window";
        public const string High = "High";
        public const string Medium = "Medium";
        public const string Low = "Low";
        /// <summary>
        /// Begins with a small letter in both constant and key, as does shieldMaxTourNumber below;
        /// the keys around them begin with a capital.
        /// </summary>
        public const string teaSurveyMatchCount = "teaSurveyMatchCount";
        public const string NewBotBehaviourLogicOn = "NewBotBehaviourLogicOn";
        public const string FeedbackData = "FeedbackData";
        public const string MatchState = "MatchState";
        public const string CohortTypeForIndoorMatch = "CohortTypeForIndoorMatch";
        public const string MatchMakingInfo = "MatchMakingInfo";
        public const string CohortTypeForBotBatFirst = "CohortTypeForBotBatFirst";
        public const string ShopBtnState = "ShopBtnState";
        public const string EnhancedTutorial = "EnhancedTutorial";
        public const string shieldMaxTourNumber = "shieldMaxTourNumber";
        public const string TutorialType = "TutorialType";
        public const string TimingBarOn = "TimingBarOn";
    }
}
