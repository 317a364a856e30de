/*
 * Builds the splash: the game's name jumps up in a plain room, which fades out in 0.3 seconds when
 * hidden.
 */
using Quorvale.Engine;

namespace Quorvale;

public sealed partial class SplashPanel
{
    protected override void Build()
    {
        // What begins meanwhile lies behind it.
        TemplatePriority = PanelPriority.Blocker;
        AnimOut = Object.Add<SimpleFadeTransition>(static fade => (fade.fadeDuration, fade.fadeOut) = (0.3f, true));
        new Room(Root);
        new Cheer(Root, "QUORVALE") { Place = Place.Centre(0, 130) }.Jump();
    }
}
