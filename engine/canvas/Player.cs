using System.Numerics;

namespace Quorvale.Engine;

/// <summary>
/// Uses the interface as a person would, on the headless host: it finds a widget by its name or its words and touches it where it stands.
/// What a person could not do, it refuses loudly: a widget that is covered, disabled or off the screen.
/// </summary>
public static class Player
{
    /// <summary>Presses and releases a widget; game time passes.</summary>
    public static void Press(this Game game, string nameOrWords) => game.Press(game.See(nameOrWords));

    public static void Press(this Game game, Widget widget)
    {
        var point = game.Reach(widget);
        var host = (HeadlessHost)game.Host;
        host.Point(point, TouchPhase.Began);
        game.Advance(0.05);
        host.Point(point, TouchPhase.Ended);
        game.Advance(0.05);
    }

    /// <summary>Drags from the middle of a widget by a distance in canvas units, right and up.</summary>
    public static void Drag(this Game game, string nameOrWords, float x, float y, double seconds = 0.3) => game.Drag(game.See(nameOrWords), x, y, seconds);

    public static void Drag(this Game game, Widget widget, float x, float y, double seconds = 0.3) =>
        game.Drag(widget.Middle, widget.Middle + new Vector2(x, y), seconds);

    /// <summary>Drags between two points of the canvas.</summary>
    public static void Drag(this Game game, Vector2 from, Vector2 to, double seconds = 0.3, int finger = 0)
    {
        game.Enter();
        var canvases = Game.Service<Canvases>();
        var host = (HeadlessHost)game.Host;
        host.Point(canvases.ToWindow(from), TouchPhase.Began, finger);
        game.Advance();
        var steps = Math.Max(2, (int)(seconds * 60));
        for (var i = 1; i <= steps; i++)
        {
            host.Point(canvases.ToWindow(Vector2.Lerp(from, to, (float)i / steps)), TouchPhase.Moved, finger);
            game.Advance();
        }
        host.Point(canvases.ToWindow(to), TouchPhase.Ended, finger);
        game.Advance();
    }

    /// <summary>Presses a text field and writes in it.</summary>
    public static void Type(this Game game, string nameOrWords, string text)
    {
        game.Press(nameOrWords);
        foreach (var letter in text) game.Host.Typed.Add(letter);
        game.Advance();
    }

    public static void Press(this Game game, Key key)
    {
        game.Host.KeysPressed.Add(key);
        game.Advance();
    }

    /// <summary>Whether a widget with this name or these words can be seen.</summary>
    public static bool Sees(this Game game, string nameOrWords) => game.Find(nameOrWords).Count > 0;

    /// <summary>Whether a player could press it now.</summary>
    public static bool Reaches(this Game game, string nameOrWords) =>
        game.Find(nameOrWords).Exists(each => each.CatchesPointer && game.Hindrance(each) is null);

    /// <summary>The widget that a player finds by this name or these words.</summary>
    public static Widget See(this Game game, string nameOrWords)
    {
        var found = game.Find(nameOrWords);
        if (found.Count == 0)
        {
            var there = string.Join(", ", Game.All<Widget>().Where(static each => each.CatchesPointer && each.Caption.Length > 0)
                .Select(static each => $"\"{each.Caption}\"").Distinct().Take(40));
            throw new InvalidOperationException($"Nobody sees \"{nameOrWords}\". One can see: {there}.");
        }
        // Of several, the one that can be pressed now; else the uppermost.
        return found.FindLast(each => each.CatchesPointer && game.Hindrance(each) is null) ?? found.FindLast(static each => each.CatchesPointer) ?? found[^1];
    }

    /// <summary>The point of the window where a widget can be touched.</summary>
    public static Vector2 Reach(this Game game, Widget widget)
    {
        game.Enter();
        if (game.Hindrance(widget) is { } why) throw new InvalidOperationException($"{widget} {why}.");
        return Game.Service<Canvases>().ToWindow(widget.Middle);
    }

    /// <summary>Why a player could not touch a widget now; null when one could.</summary>
    private static string? Hindrance(this Game game, Widget widget)
    {
        if (widget is Pressable { IsEnabled: false }) return "is disabled";
        if (!widget.IsActive) return "is not shown";
        var canvases = Game.Service<Canvases>();
        var middle = widget.Middle;
        if (middle.X < 0 || middle.Y < 0 || middle.X > canvases.Units.X || middle.Y > canvases.Units.Y) return $"lies off the screen, at {middle}";
        if (canvases.Pointers.IsLocked) return "cannot be touched: touches are locked";
        var over = canvases.WidgetAt(middle);
        for (SceneObject? at = over; at is not null; at = at.Parent)
            if (ReferenceEquals(at, widget)) return null;
        // What takes no touches itself is touched through what it lies on.
        for (SceneObject? at = widget; at is not null && !widget.CatchesPointer; at = at.Parent)
            if (ReferenceEquals(at, over)) return null;
        return over is null ? "takes no touches" : $"is covered by {over}";
    }

    private static List<Widget> Find(this Game game, string nameOrWords)
    {
        game.Enter();
        return [.. Game.All<Widget>().Where(each => each.Opacity > 0 && (each.Name == nameOrWords || each.Caption == nameOrWords))];
    }
}
