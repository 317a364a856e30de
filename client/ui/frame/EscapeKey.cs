using Quorvale.Engine;

namespace Quorvale;

/// <summary>Escape presses the cross or the back arrow that the player sees, the uppermost one, and nothing where there is none.</summary>
public sealed class EscapeKey : Component
{
    protected override void OnUpdate()
    {
        var canvases = Game.Service<Canvases>();
        if (!Game.Current.Host.KeysPressed.Contains(Key.Escape) || canvases.Pointers.Focus != null || canvases.Pointers.IsLocked) return;
        KeyButton? last = null;
        foreach (var key in Game.All<KeyButton>())
            if (key is { Sign: "x" or "back", IsEnabled: true } && ReferenceEquals(canvases.WidgetAt(key.Middle), key)) last = key;
        last?.Click();
    }
}
