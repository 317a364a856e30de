namespace Quorvale;

/// <summary>What the clients of <see cref="ONDEXHandler"/> stand on: whether they speak, and what the machine tells of itself.</summary>
public sealed class SDK
{
    private const string Entry = "SdkEntry";

    private string? deviceId;

    /// <param name="enableLog">Whether the clients tell what they do.</param>
    public void Init(bool enableLog)
    {
        if (enableLog)
        {
            OndexLogger.Shared.Clear();
            OndexLogger.Shared.AddSink(new OndexConsoleLoggerSink());
        }
        NativeSide.Current.Call(Entry, "init", enableLog);
    }

    public string GetClientSDKVersion() => "5.12.0";

    /// <summary>The owner's language and country: en_GB. The game itself reckons and writes the same everywhere.</summary>
    public string GetDefaultLocale() => NativeSide.Ask<string>(Entry, "getDefaultLocale");

    /// <summary>Tells this device from all others. Its real name opens its player's account, and is told to nobody.</summary>
    public string GetDeviceID() => deviceId ??= NativeSide.Ask<string>(Entry, "getDeviceID");
}
