using Quorvale.Engine;

namespace Quorvale;

/// <summary>Something new, in a window that waits until it was read.</summary>
public sealed class CoachNote : Widget
{
    public CoachNote(SceneObject parent, string title, string text, string pin, Action then) : base(parent, "coach's note")
    {
        Place = Place.Fill();
        _ = new Veil(this);
        var popup = new PopupFrame(this, title, 960, 440);
        _ = new Icon(popup, pin, 150) { Place = Place.Left(60, 150, 150, 30) };
        _ = new Label(popup, text, Style.Body) { Place = Place.Fill(250, 100, 60, 180), Wrap = true, Align = Align.Left };
        _ = new Button(popup, "GOT IT", () =>
        {
            Destroy();
            then();
        }, Role.Primary) { Place = Place.Bottom(44) };
    }
}
