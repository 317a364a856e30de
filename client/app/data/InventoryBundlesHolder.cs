/*
 * Keeps the backend's bundles as a list in the order sent and as a lookup by id, both refilled on
 * each update; a bundle's legend is that of its first item, looked up in the global inventory.
 */
using Api;

namespace Quorvale;

/// <summary>Items that are sold or given together.</summary>
public sealed class InventoryBundlesHolder
{
    private readonly Dictionary<string, InventoryBundleItemsObject> InventoryBundlesObjectDict = [];

    public List<InventoryBundleItemsObject> InventoryBundlesObjectList { get; } = [];

    public void UpdateScriptableInventoryBundlesDataFromApi(InventoryBundleItemReply reply)
    {
        InventoryBundlesObjectList.Clear();
        InventoryBundlesObjectList.AddRange(reply.Details);
        InventoryBundlesObjectDict.Clear();
        // Of two bundles with one id the first is found by it, while the list keeps both. Add
        // would throw on the second.
        foreach (var bundle in InventoryBundlesObjectList) InventoryBundlesObjectDict.TryAdd(bundle.BundleId, bundle);
    }

    public InventoryBundleItemsObject? GetBundleById(string id) => InventoryBundlesObjectDict.GetValueOrDefault(id);

    /// <summary>
    /// Any text but rare or epic gives 0.
    /// </summary>
    public static int GetRarity(InventoryBundleItemsObject bundle) => RarityHolder.GetRarityIndex(bundle.ItemRarity);

    /// <summary>The legend for whom the bundle is; empty when it is for none.</summary>
    public static string GetCharacter(InventoryBundleItemsObject bundle) =>
        bundle.BundleItemsDetails.Count > 0
        && DataContainer.Instance.globalInventoryHolder.GetGlobalInventoryObjectFromDictonary(bundle.BundleItemsDetails[0].Id) is { } item
            ? GlobalInventoryHolder.GetCharacter(item) : "";
}
