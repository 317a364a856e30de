using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>What the clients of <see cref="ONDEXHandler"/> stand on.</summary>
public sealed class SDK
{
    private string? deviceId;

    public void Init(bool enableLog)
    {
        OndexLogger.Shared.Clear();
        if (enableLog) OndexLogger.Shared.AddSink(new OndexConsoleLoggerSink());
        OndexLogger.Info(() => $"The clients {GetClientSDKVersion()} are ready, in {GetDefaultLocale()}");
    }

    public string GetClientSDKVersion() => AppConfig.Version;

    /// <summary>Tells this device from all others. Its real name opens its player's account, and is told to nobody.</summary>
    public string GetDeviceID() => deviceId ??= Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes("figures " + Device.Instance.Id)))[..32];

    /// <summary>The owner's language and country: en_GB. The game itself reckons and writes the same everywhere.</summary>
    public string GetDefaultLocale() => (Environment.GetEnvironmentVariable("LC_ALL") ?? Environment.GetEnvironmentVariable("LANG") ?? "").Split('.')[0] is { Length: > 1 } told and not "POSIX"
        ? told : CultureInfo.InstalledUICulture.Name is { Length: > 0 } installed ? installed : "en";
}
