using Quorvale.Engine;

namespace Quorvale;

/// <summary>A window without a way back of its own.</summary>
public interface IAnswersEscape
{
    /// <summary>It may be covered.</summary>
    void OnEscape();
}

/// <summary>Escape presses the cross, the back arrow, the way out of a match or the "no" that the player sees, the uppermost one, and asks the window where there is none.</summary>
public sealed class EscapeKey : Component
{
    protected override void OnUpdate()
    {
        var canvases = Game.Service<Canvases>();
        if (!Game.Current.Host.KeysPressed.Contains(Key.Escape) || canvases.Pointers.Focus != null || canvases.Pointers.IsLocked) return;
        Pressable? last = null;
        foreach (var key in Game.All<Pressable>())
            if (key is KeyButton { Sign: "x" or "back" or "exit" } or Button { Name: "no" or "back" } && key.IsEnabled && ReferenceEquals(canvases.WidgetAt(key.Middle), key)) last = key;
        if (last == null)
        {
            (UIFrame.Instance?.GetCurrentWindow() as IAnswersEscape)?.OnEscape();
            return;
        }
        ClickSounds.Play(last);
        last.Click();
    }
}
