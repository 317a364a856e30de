/*
 * Lays a veil over everything with a titled popup on it; its one button takes the note away and
 * then calls what was to follow.
 */
using Quorvale.Engine;

namespace Quorvale;

/// <summary>Something new, in a window that waits until it was read.</summary>
public sealed class CoachNote : Widget
{
    public CoachNote(SceneObject parent, string title, string text, string pin, Action then) : base(parent, "coach's note")
    {
        Place = Place.Fill();
        _ = new Veil(this);
        var popup = new PopupFrame(this, title, 960, 620);
        _ = PopupHead.With(popup, Role.Own, pin);
        _ = new Label(popup, text, Style.Body) { Place = Place.Top(282, 800, 140), Wrap = true };
        _ = new Button(popup, "GOT IT", () =>
        {
            // The note goes first, so that what follows never opens beneath its veil.
            Destroy();
            then();
        }, Role.Primary) { Place = Place.Bottom(44) };
    }
}
