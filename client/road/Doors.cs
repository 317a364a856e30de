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

    /// <summary>The way out of the game.</summary>
    public static void AskToLeave(SceneObject asker) => new Question(asker).Open("LEAVE THE GAME?", "Your squad keeps training until you're back.", static () => Game.Current.Host.QuitRequested = true, loses: true);

    /// <summary>Goes on to a screen that something else opens.</summary>
    public static void Pass(UIController.UIWindowName window, Action goOn)
    {
        if (IsOpen(window)) goOn();
        else GenericToastMsg.Instance.ShowToast(ToastIcon.None, "Coming soon!");
    }
}
