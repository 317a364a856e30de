using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// What the player has chosen to wear and to take along: clothes, bat and ball, taunts and emojis. The game reads it from this machine's preferences;
/// the backend keeps it, too, so that it comes back with him wherever he logs in. What it has not heard yet it hears later.
/// </summary>
public sealed class Trunk
{
    internal const string Untold = "TrunkToSave";

    private static readonly string[] Parts = Enum.GetNames<ModelMeshType>();

    /// <summary>Whoever dresses a legend changes several things at once.</summary>
    private const float Pause = 1;

    private bool isTelling;

    public static Trunk Instance => Game.Service<Trunk>();

    private static string[] Waiting
    {
        get => PlayerPrefsHelper.Read<string[]>(Untold) ?? [];
        set => PlayerPrefsHelper.Keep(Untold, value);
    }

    /// <summary>Whether a preference says what is worn or taken along: Revav_eHair_1, Slot_eEmojis_0, Gear_eBat.</summary>
    public static bool IsPlace(string name) => name == Constants.PlayerPrefNames.PresetIndex_Costume || name.Split('_') is [_, var part, ..] && Parts.Contains(part);

    public static bool IsUntold(string place) => Waiting.Contains(place);

    /// <param name="place">The name of the preference.</param>
    /// <param name="what">An item's id; empty where there shall be nothing.</param>
    public void Choose(string place, string what)
    {
        if (Preferences.GetText(place) == what) return;
        Preferences.Set(place, what);
        Waiting = [.. Waiting.Union([place])];
        _ = Tell();
    }

    /// <summary>The player has chosen something else at another device of his.</summary>
    public void UnpackAnew()
    {
        Unpack();
        foreach (var legend in DataContainer.Instance.allCharactersDataHolderObj.CharacterFixedDataList)
            legend.characterCoustumeIdHolder.DressAnew(legend.mCharacterId);
    }

    /// <summary>The player's record has come, and nobody is dressed yet.</summary>
    public void Unpack()
    {
        var changedHere = Waiting;
        foreach (var (place, what) in UserSession.Instance.myUser.Worn)
            if (!changedHere.Contains(place)) Preferences.Set(place, what);
        if (changedHere.Length > 0) _ = Tell();
    }

    private async Task Tell()
    {
        if (isTelling) return;
        isTelling = true;
        try
        {
            for (var isHeard = true; isHeard && Waiting.Length > 0;)
            {
                await Delay.RealSeconds(Pause);
                if (ApiService.Session == null) return;
                var worn = Waiting.ToDictionary(static place => place, static place => Preferences.GetText(place));
                var refused = false;
                isHeard = await NetworkService.ApiService.KeepWorn(worn, error => refused = error.StatusCode is 400 or 404);
                // More may have changed meanwhile. What the backend does not want stays on this machine.
                if (isHeard || refused) Waiting = [.. Waiting.Where(place => worn.GetValueOrDefault(place) != Preferences.GetText(place))];
            }
        }
        finally { isTelling = false; }
    }
}
