using Quorvale.Engine;
using static Quorvale.Constants.RemoteConfigStatic;

namespace Quorvale;

/// <summary>Keeps the remote configuration. On the desktop it comes from the table "remote-config", which may change while the game runs.</summary>
public sealed class RemoteConfigService
{
    private readonly Dictionary<string, string> values = SetRemoteVariableDefaultValue();
    private bool isListening;

    public static RemoteConfigService Instance => Game.Service<RemoteConfigService>();

    public bool IsInitialised { get; private set; }
    public bool isRemoteConfigLoaded { get; private set; }

    /// <summary>The same object all the time: whoever reads a value later reads the newest.</summary>
    public RemoteConfigData RemoteConfigData { get; } = new();

    /// <summary>Reads the configuration, and again whenever it changes.</summary>
    public void InitialiseServices()
    {
        FetchDataAsync();
        if (!isListening) Tables.Instance.Reloaded += FetchDataAsync;
        isListening = true;
        IsInitialised = true;
    }

    /// <summary>The text that holds for a key now; empty where there is none.</summary>
    public string GetValue(string key) => values.GetValueOrDefault(key, "");

    /// <summary>What holds until the configuration has come for the first time, and where it is silent.</summary>
    public static Dictionary<string, string> SetRemoteVariableDefaultValue() => new()
    {
        [CurrentV] = "0.01", [DeviceIds] = """["1234567890", "1111111111"]""", [InviteURL] = "android invite url here", [AppName] = "Quorvale Android",
        [AppID] = "example.quorvale", [StoreURL] = "https://quorvale.example", [MaintenanceWindow] = "false", [StartTime] = "1234567", [EndTime] = "1234567",
        [MaintenanceText1] = "android maintenance text__", [MaintenanceText2] = "android maintenance text__",
        [LastFuV] = "0.01", [ForceUpdateText] = "Update android", [ForceUpdateStatus] = "false", [SkipUpdateText] = "Update available",
        [ServerCdnConfig] = "android cdn url here", [MatchMaking] = "1", [BattingControllerType] = "tutl10001", [Cheat] = "false",
        [EarlyAccessDescription1] = "gaming is launching soon .......", [EarlyAccessDescription2] = "gaming is launching soon .......",
        [EarlyAccessTitle] = "Ready to play new cricket game & more fun", [EarlyAccessSubTitle] = "Ready to play new cricket game & more fun",
        [EarlyAccessEndTime] = "", [EarlyAccessStartTime] = "456", [EarlyOpenWindow] = "false", [EarlyWindow] = "false",
        [High] = "8000", [Medium] = "8000", [Low] = "2700", [teaSurveyMatchCount] = "3", [shieldMaxTourNumber] = "2",
        [Constants.RemoteConfigStatic.TutorialType] = "1",
    };

    /// <summary>A configuration that is broken is reported and changes nothing, so that the start goes on with what held before.</summary>
    private void FetchDataAsync()
    {
        try
        {
            foreach (var (key, value) in Tables.Get<Dictionary<string, string>>("remote-config")) values[key] = value;
        }
        catch (InvalidDataException error) { Log.Error(error.Message); }
        UpdateRemoteConfigData();
    }

    private void UpdateRemoteConfigData()
    {
        RemoteConfigData.Read(values);
        isRemoteConfigLoaded = true;
    }
}
