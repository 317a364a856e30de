using System.Numerics;
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>A hand on the mouse, over the controls of a match.</summary>
public sealed class Hand(Game game)
{
    /// <summary>The newest widget of that name, shown or hidden.</summary>
    public static Widget Find(string name) =>
        Game.All<Canvas>().SelectMany(static canvas => canvas.GetAllBelow<Widget>(withInactive: true)).Last(each => each.Name == name);

    public void Point(Vector2 at, TouchPhase phase)
    {
        ((HeadlessHost)game.Host).Point(Game.Service<Canvases>().ToWindow(at), phase);
        game.Advance();
    }

    public void Drag(Vector2 from, Vector2 to, bool letGo)
    {
        Point(from, TouchPhase.Began);
        for (var i = 1; i <= 5; i++) Point(Vector2.Lerp(from, to, i / 5f), TouchPhase.Moved);
        if (letGo) Point(to, TouchPhase.Ended);
    }
}
