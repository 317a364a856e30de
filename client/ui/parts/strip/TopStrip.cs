using Quorvale.Engine;

namespace Quorvale;

/// <summary>
/// The strip along the top of every menu, on one line. Left: back, then who I am. Right: what I own, then keys. A screen may leave things out, never move them.
/// </summary>
public sealed class TopStrip : Widget
{
    public TopStrip(SceneObject? parent) : base(parent)
    {
        var canvas = Theme.Current.Canvas;
        Place = Place.AlongTop(84, canvas.Top - 6, canvas.Side, canvas.Side);
        West = new Row(this, "left") { Place = Place.Left() };
        East = new Row(this, "right") { Place = Place.Right() };
    }

    public Row West { get; }
    public Row East { get; }

    public KeyButton AddBack(Action clicked) => new(West, "back", clicked);
    public ProfilePlate AddProfile(string team = "") => new(West, team);
    public TrophyPlate AddTrophies(int trophies = 0, string rank = "") => new(West, trophies, rank);
    public AcademyPlate AddAcademy(int level = 1, int points = 0, int next = 1) => new(West, level, points, next);
    public CurrencyPlate AddCurrency(string pin, long amount = 0, Action? plus = null) => new(East, pin, amount, plus);
    public KeyButton AddKey(string sign, Action clicked) => new(East, sign, clicked);
}
