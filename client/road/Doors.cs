using Quorvale.Engine;

namespace Quorvale;

/// <summary>The ways from a menu to the screens that its buttons name. Where a screen is not part of this version, the player is told so.</summary>
public static class Doors
{
    public static bool IsOpen(UIController.UIWindowName window) => Game.Service<ScreenTemplates>().Knows(window.ToString());

    /// <summary>Nothing happens when the player stands in that screen already.</summary>
    public static void Open(UIController.UIWindowName window, IWindowProperties? properties = null) => Pass(window, () =>
    {
        if (UIFrame.Instance is { } frame && frame.GetCurrentWindow()?.ScreenId != window.ToString()) frame.OpenWindow(window, properties);
    });

    /// <summary>The way to where things and legends are won that the player doesn't have; nothing for what isn't won anywhere.</summary>
    /// <param name="source">As the catalogue calls it.</param>
    public static Action? WayTo(string source) => source switch
    {
        nameof(InventoryItemUnlockFrom.Chest) => static () => Open(UIController.UIWindowName.ShopWindow, new ShopWindowProperty(ShopWindow.KitsTab)),
        nameof(InventoryItemUnlockFrom.Academy) => static () => Open(UIController.UIWindowName.AcademyV2Window),
        nameof(InventoryItemUnlockFrom.TrophyRoad) => static () => Open(UIController.UIWindowName.TrophyRoadWindow),
        nameof(InventoryItemUnlockFrom.DailyLoginBonus) => static () => Open(UIController.UIWindowName.DailyRewardsWindow),
        nameof(InventoryItemUnlockFrom.Leaderboard) => static () => Open(UIController.UIWindowName.LeagueRankingControllerWindow),
        nameof(InventoryItemUnlockFrom.ActivenessMissions) => static () => Open(UIController.UIWindowName.MissionWindow),
        nameof(InventoryItemUnlockFrom.SpinWheel) => static () => Open(UIController.UIWindowName.UISpinWheel),
        _ => null,
    };

    /// <summary>The way out of the game.</summary>
    public static void AskToLeave(SceneObject asker) => new Question(asker).Open("LEAVE THE GAME?", "Your squad keeps training until you're back.",
        static () => Game.Current.Host.QuitRequested = true, loses: true);

    /// <summary>Goes on to a screen that something else opens.</summary>
    public static void Pass(UIController.UIWindowName window, Action goOn)
    {
        if (IsOpen(window)) goOn();
        else GenericToastMsg.Instance.ShowToast(ToastIcon.Error, "Coming soon!", GenericToastMsg.Short);
    }
}
