using Quorvale.Engine;

namespace Quorvale;

/// <summary>Escape presses the cross, the back arrow, the way out of a match or the "no" that the player sees, the uppermost one, and nothing where there is none.</summary>
public sealed class EscapeKey : Component
{
    protected override void OnUpdate()
    {
        var canvases = Game.Service<Canvases>();
        if (!Game.Current.Host.KeysPressed.Contains(Key.Escape) || canvases.Pointers.Focus != null || canvases.Pointers.IsLocked) return;
        Pressable? last = null;
        foreach (var key in Game.All<Pressable>())
            if (key is KeyButton { Sign: "x" or "back" or "exit" } or Button { Name: "no" } && key.IsEnabled && ReferenceEquals(canvases.WidgetAt(key.Middle), key)) last = key;
        if (last == null) return;
        ClickSounds.Play(last);
        last.Click();
    }
}
