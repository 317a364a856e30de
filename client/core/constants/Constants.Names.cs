/*
 * Gathers the names by which scenes, an asset and data files are found, so that those who write
 * and those who read use the same string. The values are plain strings that the compiler can't
 * check against what exists. A renamed scene or file therefore has to be changed here too, or
 * looking it up by the constant finds nothing under the new name.
 */
namespace Quorvale;

public static partial class Constants
{
    /// <summary>Names of scenes and scene templates.</summary>
    public static class Scenes
    {
        public const string LoadingScene = "LoadingScene";
        public const string SampleScene = "SampleScene";
        /// <summary>
        /// Written with a small b in the string, unlike the constant.
        /// </summary>
        public const string LootBoxScene = "LootboxScene";
        public const string LobbyScene = "LobbyScene";
        public const string TrophyRoadScene = "TrophyRoadScene";
        public const string AcademyScene = "AcademyScene";
        public const string AcademyV2Scene = "AcademyV2Scene";
        public const string AcademyV3Scene = "AcademyV3Scene";
        public const string BaseCharacterScene = "BaseCharacterScene";
        public const string CharacterInfoScreen = "CharacterInfoScreen";
        /// <summary>
        /// A C# name can't begin with a digit, so the constant leaves out the \"3D\" that the
        /// string has.
        /// </summary>
        public const string MatchMakingScene = "3DMatchMakingScene";
        public const string RewardScene = "RewardScene";
        public const string PredictScene = "PredictScene";
        public const string RestartScene = "RestartScene";
        public const string MissionScene = "MissionScene";
        public const string ProfileScene = "ProfileScene";
        public const string InboxScene = "InboxScene";
        public const string FriendsScene = "FriendsScene";
    }

    public static class AssetNames
    {
        public const string DroneUmpire = "DroneUmpire";
    }

    /// <summary>Files in the data folder: the player and the caches of the game data.</summary>
    public static class Bin
    {
        /// <summary>
        /// Not the same file as configData.bin below, which has a constant of its own.
        /// </summary>
        public const string ConfigBin = "config.bin";
        public const string UserBin = "user.bin";
        public const string CharacterBin = "character.bin";
        public const string RarityBin = "rarity.bin";
        public const string ChestBin = "chest.bin";
        public const string ToursBin = "tours.bin";
        public const string AttributeBin = "attribute.bin";
        public const string AcademyBin = "academy.bin";
        /// <summary>
        /// Capitals differ from file to file. Where the file system tells them apart, another
        /// spelling names another file, and a cache already written under the old one is no longer
        /// found.
        /// </summary>
        public const string DailyRewardBin = "dailyReward.bin";
        public const string TrophyBin = "trophy.bin";
        public const string GlobalInventoryBin = "globalinventory.bin";
        public const string InventoryBundlesBin = "inventorybundles.bin";
        public const string LeaderboardConfigBin = "leaderboardconfig.bin";
        public const string GlobalMetaConfigBin = "globalmetaconfig.bin";
        public const string GearAttributeBin = "gearattribute.bin";
        public const string BattingBotDataBin = "battingbotdata.bin";
        public const string ConfigDataBin = "configData.bin";
        public const string BowlingMeterDataBin = "BowlingMeterData.bin";
        public const string SkillBasedMatchMakingConfigBin = "SkillBasedMatchMakingConfig.bin";
    }
}
