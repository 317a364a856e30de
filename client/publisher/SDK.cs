using System.Globalization;

namespace Quorvale;

/// <summary>What the clients of <see cref="ONDEXHandler"/> stand on.</summary>
public sealed class SDK
{
    public void Init(bool enableLog)
    {
        OndexLogger.Shared.Clear();
        if (enableLog) OndexLogger.Shared.AddSink(new OndexConsoleLoggerSink());
        OndexLogger.Info(() => $"The clients {GetClientSDKVersion()} are ready, in {GetDefaultLocale()}");
    }

    public string GetClientSDKVersion() => AppConfig.Version;

    /// <summary>The owner's language and country: en_GB. The game itself reckons and writes the same everywhere.</summary>
    public string GetDefaultLocale() => (Environment.GetEnvironmentVariable("LC_ALL") ?? Environment.GetEnvironmentVariable("LANG") ?? "").Split('.')[0] is { Length: > 1 } told and not "POSIX"
        ? told : CultureInfo.InstalledUICulture.Name is { Length: > 0 } installed ? installed : "en";
}
