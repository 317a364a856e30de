using Quorvale.Engine;

namespace Quorvale;

/// <summary>A window without a way back of its own.</summary>
public interface IAnswersEscape
{
    /// <summary>It may be covered.</summary>
    void OnEscape();
}

/// <summary>A window in which something may be unfolded: that goes before the window does.</summary>
public interface IFoldsAway
{
    /// <returns>Whether there was anything.</returns>
    bool Fold();
}

/// <summary>
/// Escape closes a list that hangs open; else it presses the cross, the back arrow, the way out of a match or the "no" that the player sees, the
/// uppermost one, a popup's first, and asks the window where there is none.
/// </summary>
public sealed class EscapeKey : Component
{
    protected override void OnUpdate()
    {
        if (Game.Current.Host.KeysPressed.Contains(Key.Escape) && Game.Service<Canvases>().Pointers is { Focus: null, IsLocked: false })
            Close(Game.Service<Canvases>());
    }

    /// <summary>The strip's way back lies above a window's own popup: it leads out of that first.</summary>
    /// <returns>Whether there was one.</returns>
    public static bool LeavePopup()
    {
        if (WayOut(Game.Service<Canvases>()).Key is not { } way || way.GetAbove<PopupFrame>() == null) return false;
        way.Click();
        return true;
    }

    private static void Close(Canvases canvases)
    {
        if (Game.All<DropDown>().FirstOrDefault(static each => each.IsOpen) is { } list)
        {
            list.Close();
            return;
        }
        var (last, _) = WayOut(canvases);
        if (last is KeyButton { Sign: "back" } && UIFrame.Instance?.GetCurrentWindow() is IFoldsAway window && window.Fold()) return;
        if (last == null)
        {
            (UIFrame.Instance?.GetCurrentWindow() as IAnswersEscape)?.OnEscape();
            return;
        }
        ClickSounds.Play(last);
        last.Click();
    }

    private static (Pressable? Key, bool IsOfPopup) WayOut(Canvases canvases)
    {
        Pressable? last = null;
        var isOfPopup = false;
        foreach (var key in Game.All<Pressable>())
            if (key is KeyButton { Name: "close" } or KeyButton { Sign: "back" or "exit" } or Button { Name: "no" or "back" } && key.IsEnabled
                && ReferenceEquals(canvases.WidgetAt(key.Middle), key))
            {
                // The strip's way back lies above a window's own popup or question, and yet comes after it.
                var inPopup = key.Name is "close" or "no" || key.GetAbove<PopupFrame>() != null;
                if (isOfPopup && !inPopup) continue;
                // Where a popup has a cross as well, its "no" is an answer.
                if (last is { Name: "close" } && key.Name == "no" && key.GetAbove<PopupFrame>() == last.GetAbove<PopupFrame>()) continue;
                (last, isOfPopup) = (key, inPopup);
            }
        // What only wants to be read is read, before anybody leaves what lies below it. A switch wants an answer, and Escape gives none.
        if (!isOfPopup && Game.All<PopupFrame>().Where(static frame => frame is { IsActive: true, CloseKey: null } && !frame.GetAllBelow<Toggle>().Any())
            .Select(static frame => frame.GetAllBelow<Button>().ToArray())
            .LastOrDefault(buttons => buttons is [{ IsEnabled: true } only] && ReferenceEquals(canvases.WidgetAt(only.Middle), only)) is [var answer])
            return (answer, true);
        return (last, isOfPopup);
    }
}
