/*
 * Sets up the client library and answers questions about the device, the store and the versions.
 * The first namespace holds the contracts and their data, and the SDK class in the second
 * implements both interfaces. Settings go out through the private Call, which expects no answer,
 * while questions go through NativeSide.Ask, which returns a typed value. The class itself
 * remembers only the listener for a server recommendation and the device's identifier. The other
 * settings live on the machine's side.
 */
using ONDEX.Logger;
using Quorvale.Engine;

namespace ONDEX
{
    /// <summary>
    /// Crosses to the machine as a number: Production is 0, Test 1 and Dev 2. Reordering the names
    /// would change what SetEnvironment sends and what GetEnvironment makes of the answer.
    /// </summary>
    public enum OndexEnvironment { Production, Test, Dev }

    /// <summary>The store from which the game came.</summary>
    public enum ChannelSource { Unknown, Apple, Google }

    public sealed class OnGetServerRecommendationResult : BaseResult
    {
        /// <summary>
        /// Starts as an object with empty texts, so a listener can read its fields even when
        /// nothing was filled in.
        /// </summary>
        public RecommendedServerInfo data = new();
    }

    public sealed class RecommendedServerInfo
    {
        public string country = "", countryCode = "", recommendedServer = "";
    }

    public static class ONDEXVersionNumber
    {
        public const string VERSION_STRING = "5.12.0";
        /// <summary>
        /// Parsed once from the constant, when the type is first initialised. A text that Version
        /// can't parse would make that initialisation throw. Three parts go in and three come out:
        /// "5.12.0" prints as 5.12.0.
        /// </summary>
        public static Version Value { get; } = new(VERSION_STRING);
    }

    /// <summary>
    /// Questions and small services for the running game. Settings belong to ISDKConfigs, though
    /// one SDK object serves as both.
    /// </summary>
    public interface IONDEXUtility
    {
        void Init(bool enableLog);
        string GetNativeSDKVersion();
        string GetClientSDKVersion();
        bool IsPlatformAppInstalled(AccountPlatform platform);
        string GetDefaultLocale();
        void GetServerRecommendation(string language, string country, Action<OnGetServerRecommendationResult>? completion);
        void ShowToast(string toast);
        void OpenDebugAssistant();
        string GetDeviceID();
    }

    public interface ISDKConfigs
    {
        void EnableNativeDebugLog();
        void SetEnvironment(OndexEnvironment environment);
        void SetApplicationKey(string key);
        OndexEnvironment GetEnvironment();
        void SetOAuthDomain(string domain);
        void SetDomain(string domain);
        void SetInspectTokenInterval(long interval);
        void SetRefreshTokenInterval(long interval);
        ChannelSource GetChannelSource();
        void SetFacebookGraphApiVersion(string version);
        void SetStorageNamePrefix(string storageNamePrefix);
        void SetCloudBackupEnable(bool enable);
        void SetLocalBackupEnable(bool enable);
        void SetPermissionRationaleDialogEnable(bool enable);
        void SetCustomExternalFileName(string externalFileName);
    }
}

namespace ONDEX.Internal
{
    /// <summary>
    /// What the clients of <see cref="ONDEXHandler"/> stand on: whether they speak, how they are set up, and what the machine tells of itself.
    /// </summary>
    public sealed class SDK : IONDEXUtility, ISDKConfigs
    {
        /// <summary>
        /// The machine's class that Call and most questions here address. The server recommendation
        /// goes to the login delegate instead.
        /// </summary>
        private const string Entry = "SdkEntry";

        /// <summary>
        /// Holds one listener. A second request before the first answer replaces it, and both
        /// answers then go to the newer one.
        /// </summary>
        private Action<OnGetServerRecommendationResult>? _getServerRecommendationCompletion;
        /// <summary>
        /// Null until GetDeviceID has had an answer.
        /// </summary>
        private string? deviceId;

        /// <param name="enableLog">Whether the clients tell what they do.</param>
        public void Init(bool enableLog)
        {
            // The order counts: the logger is cleared before the console sink is added, so the new
            // sink is not lost to the clearing. The native log is switched on before "init" is
            // sent, so it is already requested when initialisation begins. With false, the logger
            // is left as it was.
            if (enableLog)
            {
                OndexLogger.Shared.Clear();
                EnableNativeDebugLog();
                OndexLogger.Shared.AddSink(new OndexConsoleLoggerSink());
            }
            Call("init", enableLog);
        }

        public string GetNativeSDKVersion() => NativeSide.Ask<string>(Entry, "getNativeSDKVersion");
        /// <summary>
        /// Answered from the constant in this library without asking the machine, unlike the native
        /// version, which may differ.
        /// </summary>
        public string GetClientSDKVersion() => ONDEXVersionNumber.Value.ToString();
        /// <summary>
        /// The platform travels as its enum number, so the order of AccountPlatform is part of the
        /// agreement with the machine.
        /// </summary>
        public bool IsPlatformAppInstalled(AccountPlatform platform) => NativeSide.Ask<bool>(Entry, "isPlatformAppInstalled", (int)platform);

        /// <summary>The owner's language and country: en_GB. The game itself reckons and writes the same everywhere.</summary>
        public string GetDefaultLocale() => NativeSide.Ask<string>(Entry, "getDefaultLocale");

        public void GetServerRecommendation(string language, string country, Action<OnGetServerRecommendationResult>? completion)
        {
            // Stored first, because the answer could come back before the call below returns.
            _getServerRecommendationCompletion = completion;
            NativeSide.Current.Call(ONDEXLogin.Delegate, "getServerRecommendation", language, country);
        }

        /// <summary>
        /// Takes the machine's answer as text and passes it to the stored listener, which stays
        /// stored afterwards.
        /// </summary>
        public void OnGetServerRecommendation(string msg) => _getServerRecommendationCompletion.Hear(msg);
        public void ShowToast(string toast) => Call("showToast", toast);
        public void OpenDebugAssistant() => Call("openDebugAssistant");

        /// <summary>Tells this device from all others. Its real name opens its player's account, and is told to nobody.</summary>
        public string GetDeviceID() => deviceId ??= NativeSide.Ask<string>(Entry, "getDeviceID");

        public void EnableNativeDebugLog() => Call("enableNativeDebugLog");

        public void SetEnvironment(OndexEnvironment environment)
        {
            Log.Info($"Tarn Setting environment to: {environment}");
            // Sent as a number, so Dev goes out as 2.
            Call("setEnvironment", (int)environment);
        }

        public void SetApplicationKey(string key) => Call("setApplicationKey", key);
        /// <summary>
        /// Reads the setting back from the machine; no copy is kept here. The number is cast as it
        /// comes, so both sides must number the environments alike.
        /// </summary>
        public OndexEnvironment GetEnvironment() => (OndexEnvironment)NativeSide.Ask<int>(Entry, "getEnvironment");
        public void SetOAuthDomain(string domain) => Call("setOAuthDomain", domain);
        public void SetDomain(string domain) => Call("setDomain", domain);
        public void SetInspectTokenInterval(long interval) => Call("setInspectTokenInterval", interval);
        public void SetRefreshTokenInterval(long interval) => Call("setRefreshTokenInterval", interval);
        /// <summary>
        /// Accepts only numbers that the enum names: 2 gives Google, while 7 gives Unknown. Callers
        /// can therefore switch over the three values without meeting an unnamed one.
        /// </summary>
        public ChannelSource GetChannelSource() =>
            (ChannelSource)NativeSide.Ask<int>(Entry, "getChannelSource") is var told && Enum.IsDefined(told) ? told : ChannelSource.Unknown;
        public void SetFacebookGraphApiVersion(string version) => Call("setFacebookGraphApiVersion", version);
        public void SetStorageNamePrefix(string storageNamePrefix) => Call("setStorageNamePrefix", storageNamePrefix);
        public void SetCloudBackupEnable(bool enable) => Call("setCloudBackupEnable", enable);
        public void SetLocalBackupEnable(bool enable) => Call("setLocalBackupEnable", enable);
        public void SetPermissionRationaleDialogEnable(bool enable) => Call("setPermissionRationaleDialogEnable", enable);
        public void SetCustomExternalFileName(string externalFileName) => Call("setCustomExternalFileName", externalFileName);

        /// <summary>
        /// Gathers loose arguments into the array that NativeSide takes. Called without any, as in
        /// OpenDebugAssistant, it passes an empty array.
        /// </summary>
        private static void Call(string method, params object?[] arguments) => NativeSide.Current.Call(Entry, method, arguments);
    }
}
