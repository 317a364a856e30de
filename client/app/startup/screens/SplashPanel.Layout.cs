using Quorvale.Engine;

namespace Quorvale;

public sealed partial class SplashPanel
{
    private Logo logo = null!;

    protected override void Build()
    {
        new Room(Root);
        logo = new Logo(Root) { Place = Place.Centre(0, 40) };
    }
}
