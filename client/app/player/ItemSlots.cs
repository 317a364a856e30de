using Api;
using Quorvale.Engine;

namespace Quorvale;

/// <summary>The taunts and emojis that go into a match: six of each kind. They lie in the <see cref="Trunk"/>.</summary>
public static class ItemSlots
{
    public const int Count = 6;

    /// <summary>What lies in a slot; empty where nothing does.</summary>
    public static string In(ModelMeshType kind, int slot) => Preferences.GetText(Constants.PlayerPrefNames.GetSlotRelatedKey(kind, slot));

    /// <summary>All that is in them, by slot.</summary>
    public static IEnumerable<(int Slot, GlobalInventoryObject Item)> Of(ModelMeshType kind)
    {
        for (var slot = 0; slot < Count; slot++)
            if (DataContainer.Instance.globalInventoryHolder.GetGlobalInventoryObjectFromDictonary(In(kind, slot)) is { } item) yield return (slot, item);
    }

    /// <summary>Each thing lies in one slot only: it leaves the one where it was.</summary>
    public static void Put(ModelMeshType kind, int slot, string id)
    {
        for (var other = 0; other < Count; other++)
            if (In(kind, other) == id) Trunk.Instance.Choose(Constants.PlayerPrefNames.GetSlotRelatedKey(kind, other), In(kind, slot));
        Trunk.Instance.Choose(Constants.PlayerPrefNames.GetSlotRelatedKey(kind, slot), id);
    }

    /// <summary>Nothing that was won stays unused: as long as there is a free slot it goes in there.</summary>
    public static void PutWhereFree(ModelMeshType kind, string id)
    {
        var slots = Enumerable.Range(0, Count);
        if (!slots.Any(slot => In(kind, slot) == id) && slots.FirstOrDefault(slot => In(kind, slot) == "", -1) is >= 0 and var free) Put(kind, free, id);
    }

    public static ModelMeshType KindOf(GlobalInventoryObject item) =>
        item.Tag == "Emotes" ? ModelMeshType.eEmojis : item.ItemClass == "bowling" ? ModelMeshType.eBowlingTaunt : ModelMeshType.eBattingTaunt;
}
