using Quorvale.Engine;

namespace Quorvale;

/// <summary>In which order the shelf shows its items. Each page has its own orders, and what is new stands in front as long as there is something.</summary>
public sealed class GearDropdownManager
{
    private readonly DropDownHelper gearDropdownHelper;

    public GearDropdownManager(SceneObject parent, Action changed)
    {
        gearDropdownHelper = new DropDownHelper(parent) { Place = Place.TopRight(30, 40, 250, 76) };
        gearDropdownHelper.ValueChanged += value =>
        {
            gearDropdownHelper.UpdateDropdownItems(value);
            changed();
        };
    }

    public InventoryItem.Order Order => (InventoryItem.Order)gearDropdownHelper.Value;

    /// <param name="runsOut">Some of it is only lent.</param>
    public void ResetDropdown(bool runsOut)
    {
        gearDropdownHelper.sortingOptionHelpers.Clear();
        gearDropdownHelper.sortingOptionHelpers.AddRange([new("RARITY"), new("NEW")]);
        if (runsOut) gearDropdownHelper.sortingOptionHelpers.Add(new("TIME LEFT"));
        gearDropdownHelper.InitDropdownState();
        gearDropdownHelper.Value = 0;
    }

    /// <summary>Outfits are few: they need no order.</summary>
    public void SetActive(bool isActive) => gearDropdownHelper.SetActive(isActive);

    /// <returns>Whether the shelf has been ordered anew by it.</returns>
    public bool Choose(InventoryItem.Order order)
    {
        if (Order == order) return false;
        gearDropdownHelper.Value = (int)order;
        return true;
    }
}
