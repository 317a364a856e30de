using Quorvale.Engine;

namespace Quorvale;

/// <summary>Builds the frame of one context and loads screens into it when they are first asked for.</summary>
public sealed class UISettings
{
    /// <summary>The frame that was built last.</summary>
    public UIFrame? mFrame { get; private set; }

    public UIFrame CreateUIInstance(bool instanceAndRegisterScreens) => mFrame = UIFrame.Create();

    public void LoadShowScreen(string screenId, Action? _successAction)
    {
        var root = Game.Service<ScreenTemplates>().Create(screenId);
        if (root is null) return;
        var controller = root.Get<IUIScreenController>();
        if (controller is null)
        {
            Log.Error($"[UIConfig] Screen doesn't contain a ScreenController! Skipping {screenId}");
            return;
        }
        mFrame!.RegisterScreen(screenId, controller, root);
        root.SetActive(false);
        _successAction?.Invoke();
    }
}
