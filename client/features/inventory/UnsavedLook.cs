using Quorvale.Engine;

namespace Quorvale;

/// <summary>What the player has chosen in the wardrobe and not saved: clothes for his legends, a bat, a ball. Whatever is worn anyway is no choice.</summary>
public sealed class UnsavedLook
{
    private readonly Dictionary<(CharacterFixedData? Legend, ModelMeshType Part), string> chosen = [];

    public bool IsEmpty => chosen.Count == 0;
    public bool HasGear => chosen.Keys.Any(static each => each.Legend == null);

    public bool IsFor(CharacterFixedData? legend) => legend != null && chosen.Keys.Any(each => each.Legend == legend);
    public IEnumerable<string> Of(CharacterFixedData? legend) => chosen.Where(each => each.Key.Legend == legend).Select(static each => each.Value);

    /// <param name="legend">Nobody for a bat or a ball.</param>
    public void Choose(CharacterFixedData? legend, ModelMeshType part, string id)
    {
        if (id == Saved(legend, part)) chosen.Remove((legend, part));
        else chosen[(legend, part)] = id;
    }

    /// <summary>What he will wear there if all is saved.</summary>
    public string At(CharacterFixedData? legend, ModelMeshType part) => chosen.GetValueOrDefault((legend, part)) ?? Saved(legend, part);

    public void Forget(CharacterFixedData legend)
    {
        foreach (var each in chosen.Keys.Where(each => each.Legend == legend).ToArray()) chosen.Remove(each);
    }

    public void Clear() => chosen.Clear();

    public void Save()
    {
        foreach (var ((legend, part), id) in chosen)
        {
            if (legend == null) Trunk.Instance.Choose(OwnGear.GearKey(part), id);
            else legend.characterCoustumeIdHolder.PutOn(legend.mCharacterId, part, id);
        }
        AnalyticsDetail.LookSaved([.. chosen.Select(static each => (each.Key.Part, each.Value))]);
        Clear();
    }

    private static string Saved(CharacterFixedData? legend, ModelMeshType part) => legend == null ? Preferences.GetText(OwnGear.GearKey(part))
        : legend.characterCoustumeIdHolder.GetCurrentCostumesBasedOnPreset().Find(slot => slot.MeshType == part)?.CoustumeIdList.FirstOrDefault() ?? "";
}
