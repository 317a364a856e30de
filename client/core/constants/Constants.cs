using System.Numerics;

namespace Quorvale;

/// <summary>Names and values that many parts of the game share.</summary>
public static partial class Constants
{
    public const string Percentage = "%";
    public const string MessageJson = "json";
    public const string MessageProtobuf = "protobuf";
    public const string UserSession = "user_session";
    public const string UserId = "player_id";
    public const string Username = "username";

    /// <summary>The backend's ids of the bat and the ball that everybody owns.</summary>
    public const string DefaultGearId_Bat = "636f9417057c733f5f9ea247";
    public const string DefaultGearId_Ball = "637331e8bec8f55d46193702";

    public const string MatchesPlayedKey = "NoOfMatchesPlayed";
    public const string GraphicSettingKey = "QualityType";
    public const string ForceUpdateKey = "ForceUpdateKey";
    public const string currentTour = "currentTour";

    public const string TermsKey = "TermsType";
    public const string AppVersion = "app_version";
    public const string MaintenanceKey = "MaintenanceKey";

    /// <summary>Actions of links into the game: an invitation to a room, a friend's referral.</summary>
    public const string room_invite = "ri";
    public const string referal_code = "fi";

    /// <summary>Behind the names of the two teams when they are introduced.</summary>
    public static readonly Vector4 MyTeamColor = new(0.2156863f, 0.4196078f, 1, 1), OpponentTeamColor = new(0.6698113f, 0.1787834f, 0.1737718f, 1);

    /// <summary>Who plays for somebody who has no squad: four batters, then three bowlers.</summary>
    public static readonly IReadOnlyList<CharacterId> DefaultCharacters =
        [CharacterId.Revav, CharacterId.Dorez, CharacterId.DezAD, CharacterId.Zezo, CharacterId.Barricade, CharacterId.Slingshot, CharacterId.Trishot];

    /// <summary>The backend's static data types, numbered as in its map of versions.</summary>
    public enum ConfigType
    {
        Rarity = 1, Characters = 2, Attributes = 3, Tour = 4, Match = 5, Chest = 6, Academy = 8, Trophy = 9, GlobalInventory = 10,
        InventoryBundles = 11, DailyRewards = 12, LeaderboardConfig = 14, GlobalMetaConfig = 15, Inbox = 16, Mission = 17, Friends = 18,
        BattingBotData = 38, GearAttribute = 20, ConfigData = 21, BowlingMeterData = 45, SkillBasedMatchMakingConfig = 47, Total = 48,
    }

    public enum Duration { Long, Short }
    public enum PlayerSelection { Batting, Bowling }

    /// <summary>What the backend means by its numbers.</summary>
    public static class ApiErrors
    {
        public const int MatchJoinError = Api.MatchCodes.MatchIsGone;
    }
}
