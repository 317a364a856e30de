using System.Globalization;
using System.Text.Json;
using Quorvale.Engine;

namespace Quorvale.Analytics;

/// <summary>
/// Events that go by their own name, with whatever they have to tell. Elsewhere services of others hear of them; here each is a row of the player's own backend.
/// Rows of tables are no events: they are there already.
/// </summary>
public sealed class AnalyticsBase
{
    /// <summary>What is true of all events. A property that was never set is not told.</summary>
    private readonly Dictionary<string, string> general_data = [];

    public static AnalyticsBase Instance => Game.Service<AnalyticsBase>();

    public string AccountId { set => general_data["account_id"] = value; }
    public string ClientDeviceId { set => general_data["client_device_id"] = value; }
    public string ClientDeviceName { set => general_data["client_device_name"] = value; }
    public string ClientOS { set => general_data["client_os"] = value; }
    public int Network { set => general_data["network"] = value.ToString(CultureInfo.InvariantCulture); }
    public string ClientVerion { set => general_data["client_version"] = value; }

    /// <summary>What is true of all events wins over what this one says.</summary>
    public void SendEvent(string eventName, IReadOnlyDictionary<string, string> parameters)
    {
        general_data["dt"] = Time.UtcNow.UtcDateTime.ToString(CultureInfo.InvariantCulture);
        var values = new Dictionary<string, string>(general_data);
        foreach (var (name, value) in parameters) values.TryAdd(name, value);
        new NamedEvent { name = eventName, values = JsonSerializer.Serialize(values) }.SendEvent(SubEventNames.player_action);
    }
}
