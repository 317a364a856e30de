using Quorvale.Engine;

namespace Quorvale;

public sealed class SplashProperties : PanelProperties;

/// <summary>The first picture: the name of the game. The start goes on when it leaves.</summary>
public sealed partial class SplashPanel : APanelController<SplashProperties>
{
    private const float Rest = 0.5f;

    protected override void OnPropertiesSet() => logo.Play(() => this.After(Rest, LogoAnimationComplete));

    protected override void WhileHiding() => LoadingController.Instance?.Init();

    private void LogoAnimationComplete() => UIFrame.Instance!.HidePanel(UIController.UIPanelName.SplashPanel);
}
