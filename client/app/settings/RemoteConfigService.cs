using Quorvale.Engine;

namespace Quorvale;

/// <summary>Keeps the remote configuration. On the desktop it comes from the table "remote-config", which may change while the game runs.</summary>
public sealed class RemoteConfigService
{
    private bool isListening;

    public static RemoteConfigService Instance => Game.Service<RemoteConfigService>();

    public bool IsInitialised { get; private set; }
    public bool isRemoteConfigLoaded { get; private set; }
    public RemoteConfigData RemoteConfigData { get; } = new();

    /// <summary>Reads the configuration once. A broken one is reported and leaves the built-in values, so that the start goes on.</summary>
    public void InitialiseServices()
    {
        UpdateRemoteConfigData();
        if (!isListening) Tables.Instance.Reloaded += UpdateRemoteConfigData;
        isListening = true;
        IsInitialised = true;
    }

    private void UpdateRemoteConfigData()
    {
        try { RemoteConfigData.Read(Tables.Get<Dictionary<string, string>>("remote-config")); }
        catch (InvalidDataException error) { Log.Error(error.Message); }
        isRemoteConfigLoaded = true;
    }
}
