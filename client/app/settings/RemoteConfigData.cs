/*
 * Turns the remotely set texts into typed properties, so that other code reads a bool or a number
 * instead of looking up a key. RemoteConfigService owns one instance and the dictionary behind it;
 * at initialisation and at every reload of the tables it lays the new texts over the old ones and
 * hands the whole dictionary to Read. Read refills the same object through three local functions,
 * which differ in what they make of a missing key. The class announces no change, so a value
 * copied out earlier goes stale. Some properties can also be set from outside, and a later Read
 * may overwrite them.
 */
using System.Globalization;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>What the makers of the game can change from afar: windows of maintenance, versions, switches and thresholds.</summary>
public sealed class RemoteConfigData
{
    /// <summary>
    /// Versions stay plain text such as "0.01": nothing here parses or compares them, so a
    /// malformed one passes without a warning.
    /// </summary>
    public string CurrentVersion { get; private set; } = "";
    /// <summary>
    /// A list written as one text: the service's default is a JSON array with two entries. It is
    /// not taken apart here.
    /// </summary>
    public string DeviceIds { get; private set; } = "";
    public string InviteUrl { get; private set; } = "";
    public string AppName { get; private set; } = "";
    public string AppId { get; private set; } = "";
    public string StoreUrl { get; private set; } = "";
    public bool MaintenanceWindow { get; private set; }
    /// <summary>
    /// Empty only before the first Read; from then on the digits of a whole number, "0" where none
    /// could be read.
    /// </summary>
    public string StartTime { get; private set; } = "";
    public string EndTime { get; private set; } = "";
    public string MaintenanceText1 { get; private set; } = "";
    public string MaintenanceText2 { get; private set; } = "";
    public string MaintenanceTitle { get; private set; } = "";
    public string LastForceUpdate { get; private set; } = "";
    public string ForceUpdateText { get; private set; } = "";
    public string ForceUpdateTitleText { get; private set; } = "";
    public bool ForceUpdateStatus { get; private set; }
    public string SkipUpdateText { get; private set; } = "";
    public string ServerCdnConfig { get; private set; } = "";
    /// <summary>
    /// The initial true holds only until the first Read, which switches it off if the key is
    /// missing. The service's default of "1" is what keeps it on when the table does not mention
    /// it.
    /// </summary>
    public bool MatchMakingEnabled { get; private set; } = true;

    /// <summary>"ReleaseToHit" or "SwipeToHit". The settings window changes it too, until the configuration comes again.</summary>
    public string BattingControllerType { get; set; } = "";

    public bool Cheat { get; private set; }
    public string EarlyAccessDescription1 { get; private set; } = "";
    public string EarlyAccessDescription2 { get; private set; } = "";
    public string EarlyAccessTitle { get; private set; } = "";
    public string EarlyAccessSubTitle { get; private set; } = "";
    public string EarlyAccessEndTime { get; private set; } = "";
    public string EarlyAccessStartTime { get; private set; } = "";
    public bool EarlyOpenWindow { get; private set; }
    public bool EarlyWindow { get; private set; }

    /// <summary>Megabytes of memory above which a device counts as one of the better ones.</summary>
    public long High { get; private set; } = 8000;
    public long Medium { get; private set; } = 8000;
    public long Low { get; private set; } = 2700;

    public long teaSurveyMatchCount { get; private set; } = 3;
    public bool NewBotBehaviourLogicOn { get; private set; }
    public string FeedbackData { get; private set; } = "";
    public bool MatchState { get; private set; }
    public int CohortTypeForIndoorMatch { get; private set; }
    public int matchMakingInfoText { get; private set; }
    public int CohortTypeForBotBatFirst { get; private set; }
    public bool ShopBtnState { get; private set; }
    /// <summary>
    /// Can be set from outside, and that value survives a Read that finds no whole number under the
    /// key, because Number is given the present value to fall back on.
    /// </summary>
    public int EnhancedTutorial { get; set; }
    public int shieldMaxTourNumber { get; private set; } = 2;
    public int TutorialType { get; set; } = 1;
    public int TimingBarOn { get; private set; }

    /// <summary>Takes every value. A text that is not there is empty, a switch off; a number keeps what it was.</summary>
    internal void Read(IReadOnlyDictionary<string, string> values)
    {
        CurrentVersion = Text(Constants.RemoteConfigStatic.CurrentV);
        DeviceIds = Text(Constants.RemoteConfigStatic.DeviceIds);
        InviteUrl = Text(Constants.RemoteConfigStatic.InviteURL);
        AppName = Text(Constants.RemoteConfigStatic.AppName);
        AppId = Text(Constants.RemoteConfigStatic.AppID);
        StoreUrl = Text(Constants.RemoteConfigStatic.StoreURL);
        MaintenanceWindow = Flag(Constants.RemoteConfigStatic.MaintenanceWindow);
        // Parsed and written out again, so " 0123 " becomes "123" and an unreadable text becomes
        // "0". The fallback is a fixed 0, not the earlier value as with the numbers further down.
        StartTime = Number(Constants.RemoteConfigStatic.StartTime, 0).ToString(CultureInfo.InvariantCulture);
        EndTime = Number(Constants.RemoteConfigStatic.EndTime, 0).ToString(CultureInfo.InvariantCulture);
        MaintenanceText1 = Text(Constants.RemoteConfigStatic.MaintenanceText1);
        MaintenanceText2 = Text(Constants.RemoteConfigStatic.MaintenanceText2);
        MaintenanceTitle = Text(Constants.RemoteConfigStatic.MaintenanceTitle);
        LastForceUpdate = Text(Constants.RemoteConfigStatic.LastFuV);
        ForceUpdateText = Text(Constants.RemoteConfigStatic.ForceUpdateText);
        ForceUpdateTitleText = Text(Constants.RemoteConfigStatic.ForceUpdateTitleText);
        ForceUpdateStatus = Flag(Constants.RemoteConfigStatic.ForceUpdateStatus);
        SkipUpdateText = Text(Constants.RemoteConfigStatic.SkipUpdateText);
        ServerCdnConfig = Text(Constants.RemoteConfigStatic.ServerCdnConfig);
        MatchMakingEnabled = Flag(Constants.RemoteConfigStatic.MatchMaking);
        // Text has no fallback to the present value, so a choice made in the settings window is
        // replaced by each Read, even one without this key.
        BattingControllerType = Text(Constants.RemoteConfigStatic.BattingControllerType);
        Cheat = Flag(Constants.RemoteConfigStatic.Cheat);
        EarlyAccessDescription1 = Text(Constants.RemoteConfigStatic.EarlyAccessDescription1);
        EarlyAccessDescription2 = Text(Constants.RemoteConfigStatic.EarlyAccessDescription2);
        EarlyAccessTitle = Text(Constants.RemoteConfigStatic.EarlyAccessTitle);
        EarlyAccessSubTitle = Text(Constants.RemoteConfigStatic.EarlyAccessSubTitle);
        // Unlike StartTime and EndTime, these two are taken as they come and may be empty, as the
        // service's default for the end is.
        EarlyAccessEndTime = Text(Constants.RemoteConfigStatic.EarlyAccessEndTime);
        EarlyAccessStartTime = Text(Constants.RemoteConfigStatic.EarlyAccessStartTime);
        EarlyOpenWindow = Flag(Constants.RemoteConfigStatic.EarlyOpenWindow);
        EarlyWindow = Flag(Constants.RemoteConfigStatic.EarlyWindow);
        // The present value is the fallback: after a table has said "12000", a later "lots" logs a
        // warning and leaves 12000, not the initial 8000.
        High = Number(Constants.RemoteConfigStatic.High, High);
        Medium = Number(Constants.RemoteConfigStatic.Medium, Medium);
        Low = Number(Constants.RemoteConfigStatic.Low, Low);
        teaSurveyMatchCount = Number(Constants.RemoteConfigStatic.teaSurveyMatchCount, teaSurveyMatchCount);
        NewBotBehaviourLogicOn = Flag(Constants.RemoteConfigStatic.NewBotBehaviourLogicOn);
        FeedbackData = Text(Constants.RemoteConfigStatic.FeedbackData);
        MatchState = Flag(Constants.RemoteConfigStatic.MatchState);
        CohortTypeForIndoorMatch = (int)Number(Constants.RemoteConfigStatic.CohortTypeForIndoorMatch, CohortTypeForIndoorMatch);
        matchMakingInfoText = (int)Number(Constants.RemoteConfigStatic.MatchMakingInfo, matchMakingInfoText);
        CohortTypeForBotBatFirst = (int)Number(Constants.RemoteConfigStatic.CohortTypeForBotBatFirst, CohortTypeForBotBatFirst);
        ShopBtnState = Flag(Constants.RemoteConfigStatic.ShopBtnState);
        EnhancedTutorial = (int)Number(Constants.RemoteConfigStatic.EnhancedTutorial, EnhancedTutorial);
        shieldMaxTourNumber = (int)Number(Constants.RemoteConfigStatic.shieldMaxTourNumber, shieldMaxTourNumber);
        TutorialType = (int)Number(Constants.RemoteConfigStatic.TutorialType, TutorialType);
        TimingBarOn = (int)Number(Constants.RemoteConfigStatic.TimingBarOn, TimingBarOn);

        string Text(string key) => values.GetValueOrDefault(key, "");
        // Case does not matter, but spaces are not trimmed: "YES" is on, while "true ", "2" and an
        // empty text are off, without a warning.
        bool Flag(string key) => Text(key).ToLowerInvariant() is "true" or "1" or "yes" or "on" or "t" or "y";

        long Number(string key, long otherwise)
        {
            // Accepts a sign and spaces around the digits, whatever the player's culture. "1.5",
            // "8,000" and numbers too large for a long fail.
            if (long.TryParse(Text(key), CultureInfo.InvariantCulture, out var value)) return value;
            // A missing or empty value is normal and stays silent; only a text that fails to parse
            // is reported.
            if (Text(key) != "") Log.Warn($"The remote configuration's {key} is no whole number.");
            return otherwise;
        }
    }
}
