using Api;
using Quorvale.Engine;
using SealOfServer = Api.Seal;

namespace Quorvale;

/// <summary>The fixed settings of this build, and where its servers are.</summary>
public static class AppConfig
{
    /// <summary>The game was started by somebody who makes it: he finds his tools in it.</summary>
    public static bool IsDeveloper { get; set; }

    /// <summary>Above <see cref="AddressableWipedVersion"/>, or every update would empty the data folder.</summary>
    public const string Version = "1.0";

    /// <summary>The highest version whose update still empties the data folder. Versions are numbers: 0.6 is above it.</summary>
    public const decimal AddressableWipedVersion = 0.52m;

    /// <summary>Overs of a match in a private room, and wickets that end an innings.</summary>
    public const int OverLimit = Judge.UsualOvers;
    public const int MaxWickets = 3;

    // Seconds, unless the name says otherwise.
    public const int NetworkCheckTimeSec = 2;
    public const int SocketEnvelopeTimeout = 2;
    public const int PingDefaultSec = 1;
    public const int DefaultApiTimeoutSec = 20;
    public const int DefaultSocketTimeoutSec = 5;
    public const int ReconnectDelayMSec = 500;
    public const float CustomRoomMatchMakingTimout = 300;
    public const float LobbyInternetCheckDelay = 5;

    /// <summary>In place of a time: nobody looks any more.</summary>
    public const float StopInternetCheck = -1;
    public const int challengeTimeOutSeconds = 10;
    public const int challengeMuteMinutes = 5;
    public const float RematchSeconds = 60;

    /// <summary>The longest pause after which the game simply goes on.</summary>
    public const int AppTimeoutTimeSec = 45;

    /// <summary>The least memory in megabytes with which the game starts.</summary>
    public const float minimumSystemMemory = 1500;

    /// <summary>Whether somebody is at a page or a mail address: names with this ending belong to nobody, and no button shall lead there.</summary>
    public static bool IsAnybodyAt(string address) =>
        !address.Split('/', '@', '?').Any(static part => part.EndsWith(".example", StringComparison.OrdinalIgnoreCase));

    /// <summary>Where players write to; a setting of the build.</summary>
    public const string SupportAddress = "support@quorvale.example";

    /// <summary>Where links between friends lead; a setting of the build.</summary>
    public const string ShareAddress = "https://play.quorvale.example";

    public const string NotificationChannelId = "Test";
    public const string NotificationChannelName = "Default Channel";

    public const int MaxChestKey = 10;
    public const int DezAdUnlockTrophy = 5;
    public const int MaxMatchCount = 1;
    public const int TrainingRewardGems = 50;
    public const string coachBadgeId = "6577fb1209be682f6c304e30";

    public static ServerAddresses Servers => Game.Service<ServerAddresses>();
}
