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
        var (accounts, hands) = (new DesktopAccounts(), new DesktopHands());
        classes = new()
        {
            ["SdkEntry"] = new Entry(), [ONDEXLogin.Delegate] = accounts, ["features.SecurityVerifierFeature"] = accounts,
            ["features.IAP"] = new HomeStore(), ["ShareDelegate"] = hands, ["WebView"] = hands,
            ["features.ParentalControlFeature"] = new ParentsNumber(), ["features.RegistrationFormFeature"] = new AgeForm(),
            ["features.AnnouncementFeature"] = new ClubNews(), ["features.InAppReviewFeature"] = new StarsForm(), ["features.RedemptionFeature"] = new GiftCodes(),
        };
    }

    public override object? Call(string type, string method, params object?[] arguments) => classes[type].Call(method, arguments);

    /// <summary>The machine itself.</summary>
    private sealed class Entry : INativeClass
    {
        public object? Call(string method, object?[] with)
        {
            switch (method)
            {
                case "init": OndexLogger.Info(static () => $"The clients are ready, in {Locale}"); break;
                case "getDefaultLocale": return Locale;
                case "getDeviceID": return Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes("figures " + Device.Instance.Id)))[..32];
            }
            return null;
        }

        private static string Locale => (Environment.GetEnvironmentVariable("LC_ALL") ?? Environment.GetEnvironmentVariable("LANG") ?? "").Split('.')[0] is { Length: > 1 } told and not "POSIX"
            ? told : CultureInfo.InstalledUICulture.Name is { Length: > 0 } installed ? installed : "en";
    }
}
