/*
 * Builds the splash picture from a room and the game's name, which starts to jump at once.
 */
using Quorvale.Engine;

namespace Quorvale;

public sealed partial class SplashPanel
{
    protected override void Build()
    {
        new Room(Root);
        new Cheer(Root, "QUORVALE") { Place = Place.Centre(0, 130) }.Jump();
    }
}
