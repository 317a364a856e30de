using Quorvale.Engine;

namespace Quorvale;

public sealed class SplashProperties : PanelProperties;

/// <summary>The first picture: the name of the game. A new player goes on when it leaves.</summary>
public sealed partial class SplashPanel : APanelController<SplashProperties>
{
    /// <summary>The letters have jumped up by then, and stood for a moment.</summary>
    private const float Seconds = 1.2f;

    protected override void OnPropertiesSet() => this.After(Seconds, LogoAnimationComplete);

    protected override void WhileHiding() => LoadingController.Instance?.Init();

    private void LogoAnimationComplete() => UIFrame.Instance!.HidePanel(UIController.UIPanelName.SplashPanel);
}
