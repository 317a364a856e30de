using Quorvale.Engine;

namespace Quorvale;

/// <summary>What somebody has to know before his first match, in three little films: how one scores, how one is out, and who wins.</summary>
public sealed class FirstMatchPopup : Widget
{
    public FirstMatchPopup(SceneObject? parent, Action then) : base(parent, "get ready")
    {
        Place = Place.Fill();
        _ = new Veil(this);
        _ = new Confetti(this);
        var done = new Cheer(this, "TUTORIAL COMPLETED", 96) { Place = Place.Top(70) };
        done.Jump();
        var films = new Row(this) { Place = Place.Centre(0, 20), Gap = 32 };
        foreach (var (title, make) in new (string, Func<SceneObject, LittleFilm>)[]
        {
            ("SCORE RUNS", static parent => new RunsFilm(parent)), ("GET THEM OUT", static parent => new OutFilm(parent)), ("WIN", static parent => new WinFilm(parent)),
        })
        {
            var card = new Widget(films, title) { Size = new(560, 430) };
            _ = new Panel(card) { Place = Place.Fill(), Seam = false };
            _ = new Label(card, title, Style.Heading) { Place = Place.Top(20) };
            make(card).Place = Place.Fill(22, 84, 22, 26);
        }
        _ = new Button(this, "READY!", () =>
        {
            Destroy();
            then();
        }, Role.Primary) { Place = Place.Bottom(70) };
    }
}
