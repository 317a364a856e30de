/*
 * Leads to the shop if the remote configuration has switched it on, and otherwise only tells that
 * it is coming.
 */
using Quorvale.Engine;

namespace Quorvale;

public sealed class ShopTile(SceneObject parent) : LobbyTile(parent, "shop", "SHOP")
{
    private static bool IsBuilt => RemoteConfigService.Instance.RemoteConfigData.ShopBtnState;

    /// <summary>
    /// A gift goes before the hint for whoever points at the tile, so "FREE" stays while he does.
    /// </summary>
    protected override void ShowNews() => (Flag, FlagRole) = !IsBuilt || !Doors.IsOpen(UIController.UIWindowName.ShopWindow) ? ("OPENING SOON", Role.Slate)
        : ShopWindowDataFetch.HasGift ? ("FREE", Role.Gain)
        : (IsPointedAt ? "OPEN NOW" : "", Role.Own);

    protected override void Open()
    {
        if (IsBuilt) Doors.Open(UIController.UIWindowName.ShopWindow, new ShopWindowProperty(0));
        else Trouble.Tell("Coming soon!");
    }
}
