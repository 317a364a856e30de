using Quorvale.Engine;

namespace Quorvale;

/// <summary>What somebody has to know before his first match.</summary>
public sealed class FirstMatchPopup : Widget
{
    public FirstMatchPopup(SceneObject? parent, Action then) : base(parent, "get ready")
    {
        Place = Place.Fill();
        _ = new Veil(this);
        _ = new Confetti(this);
        var done = new Cheer(this, "TUTORIAL COMPLETED", 96) { Place = Place.Top(70) };
        done.Jump();
        _ = new RuleFilms(this) { Place = Place.Centre(0, 20) };
        _ = new Button(this, "READY!", () =>
        {
            Destroy();
            then();
        }, Role.Primary) { Place = Place.Bottom(70) };
    }
}
