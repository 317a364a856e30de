/*
 * Shows a squad's badge that sways up and down all the time, and swings in when a different one is
 * set.
 */
using Quorvale.Engine;

namespace Quorvale;

/// <summary>A squad's badge that lives: it comes in with a swing, and then breathes.</summary>
public sealed class BadgeView : Widget
{
    private readonly Image picture;

    public BadgeView(SceneObject? parent) : base(parent, "badge")
    {
        picture = new Image(this) { Place = Place.Fill(), Whole = true };
        picture.Add<Sway>();
    }

    public void Show(string badge, bool withIntro = true)
    {
        // The same badge again changes nothing, so repeated calls don't replay the intro.
        if (picture.Picture == badge) return;
        picture.Picture = badge;
        if (!withIntro) return;
        picture.Scale = 0.2f;
        picture.ScaleTo(1, 0.5f).With(Eases.BackOut);
        // The turn eases out by the square: 200 at the start, 50 halfway, 0 at the end.
        picture.Tween(0.5f, share => picture.Turn = 200 * (1 - share) * (1 - share));
    }

    private sealed class Sway : Component
    {
        protected override void OnUpdate() => ((Widget)Object).At = new(0, 5 * MathF.Sin((float)Time.RealNow * 1.6f));
    }
}
