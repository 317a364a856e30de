using Quorvale.Engine;

namespace Quorvale;

/// <summary>The whole game in three little films: how one scores, how one is out, and who wins.</summary>
public sealed class RuleFilms : Row
{
    public RuleFilms(SceneObject? parent) : base(parent, "rules")
    {
        Gap = 32;
        Add("SCORE RUNS", static card => new RunsFilm(card));
        Add("GET THEM OUT", static card => new OutFilm(card));
        Add("WIN", static card => new WinFilm(card));
    }

    private void Add(string title, Func<SceneObject, LittleFilm> make)
    {
        var card = new Widget(this, title) { Size = new(560, 430) };
        _ = new Panel(card) { Place = Place.Fill(), Seam = false };
        _ = new Label(card, title, Style.Heading) { Place = Place.Top(20) };
        make(card).Place = Place.Fill(22, 84, 22, 26);
    }
}
