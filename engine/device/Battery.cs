using System.Globalization;

namespace Quorvale.Engine;

/// <summary>What this machine lives on while nobody has plugged it in.</summary>
/// <param name="Percent">How much of it is left.</param>
/// <param name="State">"Charging", "Not charging" or "Fully Charged".</param>
public sealed record Battery(int Percent, string State)
{
    private const string Supplies = "/sys/class/power_supply";

    /// <summary>Nothing where there is none, or where the system tells it in another way than Linux.</summary>
    public static Battery? Read()
    {
        try
        {
            foreach (var supply in Directory.Exists(Supplies) ? Directory.GetDirectories(Supplies) : [])
                if (Told(supply, "type") == "Battery" && int.TryParse(Told(supply, "capacity"), CultureInfo.InvariantCulture, out var percent))
                    return new Battery(percent, Told(supply, "status") switch { "Charging" => "Charging", "Full" => "Fully Charged", _ => "Not charging" });
        }
        // It was taken out while somebody asked.
        catch (IOException) { }
        return null;

        static string Told(string supply, string what) => Path.Combine(supply, what) is var file && File.Exists(file) ? File.ReadAllText(file).Trim() : "";
    }
}
