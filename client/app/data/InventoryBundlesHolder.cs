using Api;

namespace Quorvale;

/// <summary>Items that are sold or given together.</summary>
public sealed class InventoryBundlesHolder
{
    private readonly Dictionary<string, InventoryBundleItemsObject> byId = [];

    public List<InventoryBundleItemsObject> InventoryBundlesObjectList { get; } = [];

    public void UpdateScriptableInventoryBundlesDataFromApi(InventoryBundleItemReply reply)
    {
        InventoryBundlesObjectList.Clear();
        InventoryBundlesObjectList.AddRange(reply.Details);
        byId.Clear();
        foreach (var bundle in InventoryBundlesObjectList) byId.TryAdd(bundle.BundleId, bundle);
    }

    public InventoryBundleItemsObject? GetBundleById(string id) => byId.GetValueOrDefault(id);

    public static int GetRarity(InventoryBundleItemsObject bundle) => RarityHolder.GetRarityIndex(bundle.ItemRarity);

    /// <summary>The legend for whom the bundle is; empty when it is for none.</summary>
    public static string GetCharacter(InventoryBundleItemsObject bundle) =>
        bundle.BundleItemsDetails.Count > 0
        && DataContainer.Instance.globalInventoryHolder.GetGlobalInventoryObjectFromDictonary(bundle.BundleItemsDetails[0].Id) is { } item
            ? GlobalInventoryHolder.GetCharacter(item) : "";
}
