using System.Globalization;
using System.Text.Json;
using Quorvale.Engine;

namespace Quorvale.Analytics;

/// <summary>
/// Events that go by their own name, with whatever they have to tell. Elsewhere services of others hear of them; here each is a row of the player's
/// own backend. Rows of tables are no events: they are there already.
/// </summary>
public sealed class AnalyticsBase
{
    private const string NotSet = "NOT SET";

    /// <summary>What is true of all events. What was never set is told only from <see cref="Init"/> on, and as nothing.</summary>
    private readonly Dictionary<string, string> general_data = [];

    public static AnalyticsBase Instance => Game.Service<AnalyticsBase>();

    public string AccountId { get; set => general_data["account_id"] = field = value; } = NotSet;
    public string ClientIP { get; set => general_data["client_ip"] = field = value; } = "0.0.0.0";
    public string ClientDeviceId { get; set => general_data["client_device_id"] = field = value; } = NotSet;
    public string ClientDeviceName { get; set => general_data["client_device_name"] = field = value; } = NotSet;
    public string ClientOS { get; set => general_data["client_os"] = field = value; } = NotSet;
    public int ClientOSId { get; set => general_data["client_os_id"] = Text(field = value); } = -1;
    public int Network { get; set => general_data["network"] = Text(field = value); } = -1;
    public string ClientVerion { get; set => general_data["client_version"] = field = value; } = NotSet;
    public int LoginChannel { get; set => general_data["login_channel"] = Text(field = value); } = -1;
    public string ServerRegion { get; set => general_data["server_region"] = field = value; } = NotSet;
    public string PlayerRegion { get; set => general_data["player_region"] = field = value; } = NotSet;
    public uint ServerId { get; set => general_data["server_id"] = Text(field = value); }
    public uint Tenure { get; set => general_data["tenure"] = Text(field = value); }

    public void Init()
    {
        general_data.Clear();
        foreach (var name in new[] { "dt", "account_id", "client_device_id", "client_device_name", "client_os", "network", "client_version",
            "login_channel", "player_region", "tenure" })
            general_data.Add(name, "");
    }

    /// <param name="addGeneral">Whether it tells the time.</param>
    public void SendEvent(string eventName, IReadOnlyDictionary<string, string> parameters, bool addGeneral = true)
    {
        if (addGeneral) general_data["dt"] = Time.UtcNow.UtcDateTime.ToString(CultureInfo.InvariantCulture);
        SendEventAF(eventName, parameters);
    }

    /// <summary>What is true of all events wins over what this one says.</summary>
    public void SendEventAF(string eventName, IReadOnlyDictionary<string, string> parameters)
    {
        var values = new Dictionary<string, string>(general_data);
        foreach (var (name, value) in parameters) values.TryAdd(name, value);
        new named_event { name = eventName, values = JsonSerializer.Serialize(values) }.SendEvent(SubEventNames.player_action);
    }

    private static string Text(long number) => number.ToString(CultureInfo.InvariantCulture);
}
