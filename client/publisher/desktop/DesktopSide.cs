using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>One class of the machine's side.</summary>
internal interface INativeClass
{
    object? Call(string method, object?[] with);
}

/// <summary>What a desktop does for the clients, a class for each subject. What it can't do it refuses, so that nobody waits for nothing.</summary>
public sealed class DesktopSide : NativeSide
{
    private readonly Dictionary<string, INativeClass> classes;

    public DesktopSide()
    {
        var (store, accounts, parents) = (new HomeStore(), new DesktopAccounts(), new ParentsNumber());
        classes = new()
        {
            ["SdkEntry"] = new Entry(), [ONDEXLogin.Delegate] = accounts, ["BindDelegate"] = accounts, ["features.SecurityVerifierFeature"] = accounts,
            ["features.IAP"] = store, ["features.GoogleIAP"] = store, ["ShareDelegate"] = new DesktopHands(), ["WebView"] = new DesktopHands(),
            ["features.ParentalControlFeature"] = parents, ["features.RegistrationFormFeature"] = new AgeForm(),
            ["features.AnnouncementFeature"] = new ClubNews(), ["features.InAppReviewFeature"] = new StarsForm(), ["features.PushFeature"] = new DesktopNotices(), ["features.RedemptionFeature"] = new GiftCodes(),
        };
    }

    /// <summary>Whoever tells others about the player finds nobody to tell.</summary>
    public override object? Call(string type, string method, params object?[] arguments) => classes.GetValueOrDefault(type)?.Call(method, arguments);

    /// <summary>The machine itself, and how the clients are set up.</summary>
    private sealed class Entry : INativeClass
    {
        private readonly Dictionary<string, object?> told = [];

        public object? Call(string method, object?[] with)
        {
            switch (method)
            {
                case "init": OndexLogger.Info(static () => $"The clients {ONDEXVersionNumber.Value} are ready, in {Locale}"); break;
                case "getNativeSDKVersion": return AppConfig.Version;
                case "isPlatformAppInstalled": return (AccountPlatform)(int)with[0]! is AccountPlatform.Guest or AccountPlatform.Email or AccountPlatform.System;
                case "getDefaultLocale": return Locale;
                case "getDeviceID": return Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes("figures " + Device.Instance.Id)))[..32];
                case "showToast": GenericToastMsg.Instance.ShowToast(ToastIcon.None, (string)with[0]!); break;
                case "openDebugAssistant": DeveloperDesk.Instance?.Turn(); break;
                case "getEnvironment": return told.GetValueOrDefault("setEnvironment") ?? 0;
                case "getChannelSource": return (int)ChannelSource.Unknown;
                case var set: told[set] = with.FirstOrDefault(); break;
            }
            return null;
        }

        private static string Locale => (Environment.GetEnvironmentVariable("LC_ALL") ?? Environment.GetEnvironmentVariable("LANG") ?? "").Split('.')[0] is { Length: > 1 } told and not "POSIX"
            ? told : CultureInfo.InstalledUICulture.Name is { Length: > 0 } installed ? installed : "en";
    }
}
