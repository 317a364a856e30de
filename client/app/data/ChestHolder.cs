/*
 * Keeps the kits that the backend sends, merged by id, and finds them by id or by name and tour.
 */
using Api;

namespace Quorvale;

/// <summary>The kits: their names, times and contents.</summary>
public sealed class ChestHolder
{
    public List<Chest> Chests { get; } = [];

    /// <summary>
    /// Replaces a known kit in its place and appends a new one; kits that a reply leaves out stay.
    /// Look a kit up again after an update, since a kept reference may be to the replaced object.
    /// </summary>
    public void UpdateScriptableChestLevelFromApi(IEnumerable<Chest> chests)
    {
        foreach (var chest in chests)
        {
            var known = Chests.FindIndex(each => each.Id == chest.Id);
            if (known < 0) Chests.Add(chest);
            else Chests[known] = chest;
        }
    }

    /// <summary>
    /// A plain loop, because a lambda that captures the id would allocate on every call.
    /// </summary>
    public Chest? GetChest(string id)
    {
        // Clocks ask for it in each frame.
        foreach (var chest in Chests)
            if (chest.Id == id) return chest;
        return null;
    }

    /// <summary>That of a name as a tour gives it.</summary>
    public Chest? Find(string name, string tour) => Chests.Find(chest => chest.Name == name && chest.Tour.ToString() == tour);

    public static SoundLibary.UIInteractionSounds GetKitSound(string chestName) => chestName switch
    {
        "BASIC" or "BASIC_2" or "BASIC_3" or "CLASSIC" or "LEGEND" or "ACE" => SoundLibary.UIInteractionSounds.ChestOpenAce,
        "SUPER" or "TROPHY" or "TROPHY_4" or "TROPHY_6" or "ACTIVENESS_MISSION_MILESTONE_2" or "ACTIVENESS_MISSION_MILESTONE_4"
            or "ACTIVENESS_MISSION_MILESTONE_7" or "ACTIVENESS_MISSION_MILESTONE_10" => SoundLibary.UIInteractionSounds.ChestOpenSuper,
        _ => SoundLibary.UIInteractionSounds.ChestOpenBasic,
    };
}
