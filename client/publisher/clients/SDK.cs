using Quorvale.Engine;

namespace Quorvale;

public enum OndexEnvironment { Production = 0, Test = 1, Dev = 2 }

/// <summary>Where the game was bought.</summary>
public enum ChannelSource { Unknown = 0, Apple = 1, Google = 2 }

public static class ONDEXVersionNumber
{
    public const string VERSION_STRING = "5.12.0";
    public static Version Value { get; } = Version.Parse(VERSION_STRING);
}

public sealed class RecommendedServerInfo
{
    public string country = "", countryCode = "", recommendedServer = "";
}

public sealed class OnGetServerRecommendationResult : BaseResult
{
    public RecommendedServerInfo data = new();
}

/// <summary>What the clients of <see cref="ONDEXHandler"/> stand on: their settings, and what the machine tells of itself.</summary>
public sealed class SDK
{
    private const string Entry = "SdkEntry";

    internal readonly Waiting<OnGetServerRecommendationResult> _getServerRecommendationCompletion = new();
    private string? deviceId;

    /// <param name="enableLog">Whether the clients tell what they do.</param>
    public void Init(bool enableLog)
    {
        if (enableLog)
        {
            OndexLogger.Shared.Clear();
            EnableNativeDebugLog();
            OndexLogger.Shared.AddSink(new OndexConsoleLoggerSink());
        }
        Tell("init", enableLog);
    }

    public string GetNativeSDKVersion() => NativeSide.Ask<string>(Entry, "getNativeSDKVersion");
    public string GetClientSDKVersion() => ONDEXVersionNumber.Value.ToString();
    public bool IsPlatformAppInstalled(AccountPlatform platform) => NativeSide.Ask<bool>(Entry, "isPlatformAppInstalled", (int)platform);

    /// <summary>The owner's language and country: en_GB. The game itself reckons and writes the same everywhere.</summary>
    public string GetDefaultLocale() => NativeSide.Ask<string>(Entry, "getDefaultLocale");

    /// <summary>Tells this device from all others. Its real name opens its player's account, and is told to nobody.</summary>
    public string GetDeviceID() => deviceId ??= NativeSide.Ask<string>(Entry, "getDeviceID");

    public void GetServerRecommendation(string language, string country, Action<OnGetServerRecommendationResult> completion)
    {
        _getServerRecommendationCompletion.For(completion);
        NativeSide.Current.Call(ONDEXLogin.Delegate, "getServerRecommendation", language, country);
    }

    public void ShowToast(string toast) => Tell("showToast", toast);
    public void OpenDebugAssistant() => Tell("openDebugAssistant");

    public void EnableNativeDebugLog() => Tell("enableNativeDebugLog");

    public void SetEnvironment(OndexEnvironment environment)
    {
        Log.Info($"Tarn Setting environment to: {environment}");
        Tell("setEnvironment", (int)environment);
    }

    public OndexEnvironment GetEnvironment() => (OndexEnvironment)NativeSide.Ask<int>(Entry, "getEnvironment");
    public void SetApplicationKey(string key) => Tell("setApplicationKey", key);
    public void SetOAuthDomain(string domain) => Tell("setOAuthDomain", domain);
    public void SetDomain(string domain) => Tell("setDomain", domain);
    public void SetInspectTokenInterval(long interval) => Tell("setInspectTokenInterval", interval);
    public void SetRefreshTokenInterval(long interval) => Tell("setRefreshTokenInterval", interval);
    public ChannelSource GetChannelSource() => (ChannelSource)NativeSide.Ask<int>(Entry, "getChannelSource") is var told && Enum.IsDefined(told) ? told : ChannelSource.Unknown;
    public void SetFacebookGraphApiVersion(string version) => Tell("setFacebookGraphApiVersion", version);
    public void SetStorageNamePrefix(string storageNamePrefix) => Tell("setStorageNamePrefix", storageNamePrefix);
    public void SetCloudBackupEnable(bool enable) => Tell("setCloudBackupEnable", enable);
    public void SetLocalBackupEnable(bool enable) => Tell("setLocalBackupEnable", enable);
    public void SetPermissionRationaleDialogEnable(bool enable) => Tell("setPermissionRationaleDialogEnable", enable);
    public void SetCustomExternalFileName(string externalFileName) => Tell("setCustomExternalFileName", externalFileName);

    private static void Tell(string method, params object?[] arguments) => NativeSide.Current.Call(Entry, method, arguments);
}
