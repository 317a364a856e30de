using System.Collections.Concurrent;
using System.Globalization;
using System.Reflection;
using System.Text;
using System.Text.Json;
using ONDEX;
using Quorvale.Engine;

namespace Quorvale.Analytics;

/// <summary>
/// One row of the game's own figures. A class is a table and has its name; its fields are the columns. What nobody filled says -1.
/// Rows go to the player's own backend and to nobody else, and not at all if he doesn't want it.
/// </summary>
public abstract class BaseDetails
{
    protected const string Unset = "-1";

    private static readonly ConcurrentDictionary<Type, (string Name, FieldInfo[] Columns)> Tables = [];

    // What every row tells.
    public string tb_name = Unset, timestamp = Unset, account_id = Unset, device_id = Unset, client_os = Unset, network = Unset,
        client_version = Unset, device_RAM = Unset,
        device_model = Unset, device_type = Unset, processor_type = Unset, metric = "EVENT", env = Unset, event_id = Unset,
        event_name = Unset, sub_event_name = Unset,
        r_config_id = Unset, session_id = Unset, graphics_device_name = Unset, reg_region = Unset, ip_region = Unset,
        device_resolution = Unset, device_cat = Unset,
        param3 = Unset, param1 = Unset, param4 = Unset, param5 = Unset, param6 = Unset, param7 = Unset, param8 = Unset, param9 = Unset;

    public static long GetEpochTime() => Time.UtcNow.ToUnixTimeMilliseconds();

    /// <summary>Fills in what is common to all rows, and hands this one over.</summary>
    public void SendEvent(SubEventNames occasion)
    {
        if (!CustomAnalyticsService.IsWanted) return;
        Init(keepSession: occasion == SubEventNames.player_logout);
        if (occasion is SubEventNames.player_login or SubEventNames.player_logout or SubEventNames.game_home_screen_init
            && Preferences.Has(AppService.AccountID))
        {
            account_id = Preferences.GetText(AppService.AccountID);
            if (occasion == SubEventNames.player_logout) Preferences.Delete(AppService.AccountID);
        }
        tb_name = event_name = Table.Name;
        event_id = ((int)occasion).ToString(CultureInfo.InvariantCulture);
        sub_event_name = occasion.NameOf();
        CustomAnalyticsService.Instance.AddToQueue(ToJson());
    }

    /// <summary>The common columns first, then the table's own, in the order in which they are written here.</summary>
    public string ToJson()
    {
        using var text = new MemoryStream();
        using (var writer = new Utf8JsonWriter(text))
        {
            writer.WriteStartObject();
            foreach (var field in Table.Columns)
                switch (field.GetValue(this))
                {
                    case int number: writer.WriteNumber(field.Name, number); break;
                    case float number: writer.WriteNumber(field.Name, float.IsFinite(number) ? number : -1); break;
                    // A column that has nothing to say in this row.
                    case null: break;
                    case var value: writer.WriteString(field.Name, value as string ?? ""); break;
                }
            writer.WriteEndObject();
        }
        return Encoding.UTF8.GetString(text.ToArray());
    }

    private (string Name, FieldInfo[] Columns) Table =>
        Tables.GetOrAdd(GetType(), static type => (type.Name, [.. Declared(typeof(BaseDetails)), .. Declared(type)]));

    private static IEnumerable<FieldInfo> Declared(Type type) =>
        type.GetFields(BindingFlags.Public | BindingFlags.Instance | BindingFlags.DeclaredOnly).OrderBy(static field => field.MetadataToken);

    private void Init(bool keepSession)
    {
        var (device, me, told) = (Device.Instance, UserSession.Instance, RemoteConfigService.Instance.RemoteConfigData);
        timestamp = GetEpochTime().ToString(CultureInfo.InvariantCulture);
        (account_id, device_id, client_os, client_version) = (me.UserId, ONDEXHandler.UtilityClient.GetDeviceID(), device.System, AppConfig.Version);
        // Asking for a line that isn't there yet would make one.
        var (line, friends) = (Game.Current.Find<NetworkService>(), Game.Current.Find<TCPConnection>());
        network = line is { IsConnected: true } ? "2" : "0";
        param3 = line == null || friends == null ? Unset : $"{line.IsConnected}_{friends.isConnected}";
        device_RAM = device.MemoryMegabytes.ToString(CultureInfo.InvariantCulture);
        (device_model, device_cat, env) = (device.Model, "Desktop", "prod");
        (device_type, r_config_id) = (told.MatchState.ToString(), told.BattingControllerType);
        (processor_type, ip_region) = (Text(told.CohortTypeForIndoorMatch), Text(told.EnhancedTutorial));
        (param7, param8, reg_region) = (Text(told.TutorialType), Text(told.TimingBarOn), Text(me.PlayerType));
        if (!keepSession) session_id = me.LocalSessionId;
        graphics_device_name = "OpenGL 3.3";
        device_resolution = FormattableString.Invariant($"{Game.Current.Host.Width}x{Game.Current.Host.Height}");

        static string Text(int number) => number.ToString(CultureInfo.InvariantCulture);
    }
}
