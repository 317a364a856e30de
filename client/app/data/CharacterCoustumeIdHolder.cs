using Quorvale.Engine;

namespace Quorvale;

/// <summary>Items for one part of the body.</summary>
public sealed class CharacterCoustumeIdHolderBasedOnType(ModelMeshType meshType)
{
    public ModelMeshType MeshType => meshType;
    public List<string> CoustumeIdList { get; init; } = [];
}

/// <summary>A legend's wardrobe: everything there is for him, and two outfits. Look parts up by their mesh type, never by position.</summary>
public sealed class CharacterCoustumeIdHolder
{
    public List<CharacterCoustumeIdHolderBasedOnType> totalCostumes { get; } = [];
    public List<CharacterCoustumeIdHolderBasedOnType> currentCostumes_Preset_1 { get; } = [];
    public List<CharacterCoustumeIdHolderBasedOnType> currentCostumes_Preset_2 { get; } = [];

    /// <summary>The outfit that the player chose for all his legends.</summary>
    public List<CharacterCoustumeIdHolderBasedOnType> GetCurrentCostumesBasedOnPreset() =>
        Preferences.GetInt(Constants.PlayerPrefNames.PresetIndex_Costume) == 1 ? currentCostumes_Preset_2 : currentCostumes_Preset_1;

    /// <summary>Changes a part of the outfit that is worn, and remembers it.</summary>
    public void PutOn(CharacterId who, ModelMeshType part, string itemId)
    {
        var preset = ReferenceEquals(GetCurrentCostumesBasedOnPreset(), currentCostumes_Preset_2) ? 1 : 0;
        GetCurrentCostumesBasedOnPreset().RemoveAll(slot => slot.MeshType == part);
        Add(GetCurrentCostumesBasedOnPreset(), part, itemId);
        Trunk.Instance.Choose(Constants.PlayerPrefNames.GetCostumePlayerPrefKey(who, part, preset), itemId);
    }

    /// <summary>He was dressed at another device meanwhile.</summary>
    public void DressAnew(CharacterId who)
    {
        foreach (var (preset, outfit) in new[] { currentCostumes_Preset_1, currentCostumes_Preset_2 }.Index())
            foreach (var slot in outfit)
                if (Preferences.GetText(Constants.PlayerPrefNames.GetCostumePlayerPrefKey(who, slot.MeshType, preset)) is { Length: > 0 } worn)
                    slot.CoustumeIdList[0] = worn;
    }

    internal static void Add(List<CharacterCoustumeIdHolderBasedOnType> outfit, ModelMeshType part, string itemId)
    {
        var slot = outfit.Find(each => each.MeshType == part);
        if (slot == null) outfit.Add(slot = new CharacterCoustumeIdHolderBasedOnType(part));
        if (!slot.CoustumeIdList.Contains(itemId)) slot.CoustumeIdList.Add(itemId);
    }
}
