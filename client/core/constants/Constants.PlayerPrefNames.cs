/*
 * Names the entries under which the game remembers things on the device, and builds further names
 * for entries that exist once per character, body part or slot. Most constants take their own
 * identifier as their value, so identifier and stored key change together. The functions at the
 * end put the names of enum members into the key: renaming a member leads to another entry, while
 * giving it another number does not. Two enum types with a member of the same name would give the
 * same key for the same slot.
 */
namespace Quorvale;

public static partial class Constants
{
    /// <summary>Names of preferences. They are stored on players' devices, so their spelling stays as it is.</summary>
    public static class PlayerPrefNames
    {
        /// <summary>
        /// With nameof the identifier is the key. Renaming the constant with a refactoring tool
        /// compiles without complaint, but then asks for a new entry and leaves the player's old
        /// value behind. To rename it without that loss, write the old key out as a literal.
        /// </summary>
        public const string PresetIndex_Costume = nameof(PresetIndex_Costume);
        public const string LbRankChangeBy = nameof(LbRankChangeBy);
        public const string LeagueRankChangeBy = nameof(LeagueRankChangeBy);
        public const string InventoryNewTag = nameof(InventoryNewTag);
        /// <summary>
        /// The doubled i is part of the stored key. Batting and bowling have an entry each, so
        /// having seen one introduction says nothing about the other.
        /// </summary>
        public const string ClassIntroducedBatiing = nameof(ClassIntroducedBatiing);
        public const string ClassIntroducedBowling = nameof(ClassIntroducedBowling);
        public const string NoBallExplained = nameof(NoBallExplained);
        public const string LateNoBallExplained = nameof(LateNoBallExplained);
        /// <summary>
        /// Stored with this spelling, as are the other unusual ones further down, such as
        /// RulePopUP.
        /// </summary>
        public const string SurveyPopUpAppearence = nameof(SurveyPopUpAppearence);
        public const string GameLaunchCounter = nameof(GameLaunchCounter);
        /// <summary>
        /// The recommended, current and customized configurations, and the predefined one further
        /// down, are separate entries; writing one leaves the others as they were.
        /// </summary>
        public const string RecommendedConfig = nameof(RecommendedConfig);
        public const string CurrentConfig = nameof(CurrentConfig);

        /// <summary>There once it has taken in its first new catalog.</summary>
        public const string AddressableCheck = nameof(AddressableCheck);
        public const string CustomizedConfig = nameof(CustomizedConfig);
        /// <summary>
        /// One entry for batting and one for bowling, so that a choice for one doesn't overwrite
        /// the other.
        /// </summary>
        public const string BattingConsumableType = nameof(BattingConsumableType);
        public const string BowlingConsumableType = nameof(BowlingConsumableType);
        public const string HighlightDataUserProfile = nameof(HighlightDataUserProfile);
        public const string CutsceneSpikOnOffStatusForMe = nameof(CutsceneSpikOnOffStatusForMe);
        public const string KitSlotFullWarning = nameof(KitSlotFullWarning);
        public const string RulePopUP = nameof(RulePopUP);
        public const string DailyRewardAutoPop = nameof(DailyRewardAutoPop);
        public const string InventoryOfferEndTimer = nameof(InventoryOfferEndTimer);
        public const string BgMusicOnOffStatus = nameof(BgMusicOnOffStatus);
        public const string CheckForRepeatFirstMatch = nameof(CheckForRepeatFirstMatch);
        /// <summary>
        /// Outdoor and indoor matches are remembered apart from each other and from the first match
        /// above.
        /// </summary>
        public const string CheckForRepeatLocalMatchOutdoor = nameof(CheckForRepeatLocalMatchOutdoor);
        public const string CheckForRepeatLocalMatchIndoor = nameof(CheckForRepeatLocalMatchIndoor);
        public const string OutOfScopeFeatureStatus = nameof(OutOfScopeFeatureStatus);
        public const string IndoorModeUnlockedPopupSeen = nameof(IndoorModeUnlockedPopupSeen);
        /// <summary>
        /// Score and last rank lie in separate entries, and so does the match count at the end of
        /// the constants; whoever clears one has to think of the others.
        /// </summary>
        public const string TopScorerCurrentMatchScore = nameof(TopScorerCurrentMatchScore);
        public const string TopScorerSessionLastRank = nameof(TopScorerSessionLastRank);
        public const string EditPlayerProfile = nameof(EditPlayerProfile);
        public const string NewTeamBadge = nameof(NewTeamBadge);
        public const string EventModeDialogBoxShown = nameof(EventModeDialogBoxShown);
        public const string CurrentLeagueNumber = nameof(CurrentLeagueNumber);
        public const string AutoCrosshairAimFeature = nameof(AutoCrosshairAimFeature);
        public const string AutoCrosshairAimIntroText = nameof(AutoCrosshairAimIntroText);
        public const string RematchCounter = nameof(RematchCounter);

        // What developers try, and what older versions have left on players' devices.
        public const string HasSavedTeam = "HasTeam";
        /// <summary>
        /// These are literals, so the constants can be renamed without touching what is stored. The
        /// keys are short and general: a new entry called \"Player1\" elsewhere would share this
        /// one, and the compiler would not notice.
        /// </summary>
        public const string TeamPlayer1 = "Player1";
        public const string TeamPlayer2 = "Player2";
        public const string TeamPlayer3 = "Player3";
        public const string TeamPlayer4 = "Player4";
        public const string TeamPlayer5 = "Player5";
        public const string TeamPlayer6 = "Player6";
        /// <summary>
        /// From here on the keys follow their identifiers again.
        /// </summary>
        public const string OnlineMatchCount = nameof(OnlineMatchCount);
        public const string LbRewardClaimStatus = nameof(LbRewardClaimStatus);
        public const string OptimizedStadium = nameof(OptimizedStadium);
        public const string PredefinedConfig = nameof(PredefinedConfig);
        public const string RecordSix = nameof(RecordSix);
        public const string MissionProgressionData = nameof(MissionProgressionData);
        public const string InnerCircleHideTest = nameof(InnerCircleHideTest);
        public const string CrosshairCheatOnOff = nameof(CrosshairCheatOnOff);
        /// <summary>
        /// The lower and upper force are stored one by one, apart from the switch above. Turning
        /// the switch doesn't change them.
        /// </summary>
        public const string CrosshairCheatMinForce = nameof(CrosshairCheatMinForce);
        public const string CrosshairCheatMaxForce = nameof(CrosshairCheatMaxForce);
        public const string TimingCheatOnOff = nameof(TimingCheatOnOff);
        public const string TimingCheatPerfectTimingPercentage = nameof(TimingCheatPerfectTimingPercentage);
        public const string ReduceForcePercentageAfterMissTime = nameof(ReduceForcePercentageAfterMissTime);
        public const string MinimapConeCheatOnOff = nameof(MinimapConeCheatOnOff);
        public const string MinimapConePercentageCheat = nameof(MinimapConePercentageCheat);
        /// <summary>
        /// Both ends of the range have their own key, as in the pair below, so a reader has to
        /// fetch two entries.
        /// </summary>
        public const string PenaltyMinPercentage = nameof(PenaltyMinPercentage);
        public const string PenaltyMaxPercentage = nameof(PenaltyMaxPercentage);
        public const string LvlDiffTimingReduceMinPercentage = nameof(LvlDiffTimingReduceMinPercentage);
        public const string LvlDiffTimingReduceMaxPercentage = nameof(LvlDiffTimingReduceMaxPercentage);
        /// <summary>
        /// One entry per level: having seen the introduction at level 3 leaves that of level 5
        /// still to come.
        /// </summary>
        public const string VariationBarIntro_Level3 = nameof(VariationBarIntro_Level3);
        public const string VariationBarIntro_Level5 = nameof(VariationBarIntro_Level5);
        public const string BattingControllOptionType = nameof(BattingControllOptionType);
        public const string TopScorerCurrentMatchCount = nameof(TopScorerCurrentMatchCount);

        /// <summary>Which costume item a character wears at one part of the body in one preset: Revav_eHair_1.</summary>
        public static string GetCostumePlayerPrefKey(Enum character, Enum part, int preset) => $"{character}_{part}_{preset}";

        /// <summary>How often somebody's own film was shown.</summary>
        public static string GetCharCutsceneCountKey(Enum character) => $"CutsceneCount_{character}";

        /// <summary>Which taunt or emoji lies in a slot: Slot_eEmojis_0.</summary>
        public static string GetSlotRelatedKey(Enum part, int slot) => $"Slot_{part}_{slot}";
    }
}
