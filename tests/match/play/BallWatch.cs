/*
 * Look, called once a frame, places the ball on the canvas, gathers the painted widgets that are
 * opaque enough, and keeps those that cover it. Found holds the longest unbroken run of frames for
 * each description, while now holds the latest run. The game state is part of the description, so
 * a new state starts a new count.
 */
using System.Numerics;
using Quorvale.Engine;

namespace Quorvale.Tests;

/// <summary>Finds what lies over the ball while it is in play. Whoever can't see it can't hit it.</summary>
public sealed class BallWatch(PhysicsSceneManager match)
{
    private const float Least = 0.3f;

    /// <summary>These belong on the ball.</summary>
    private static readonly string[] Aims = ["scope", "dot", "decoy"];

    private readonly List<(Widget Widget, float Opacity)> seen = [];
    private readonly Dictionary<string, (int Since, int Last)> now = [];
    private int frame;

    /// <summary>What was found, and in how many frames on end at most.</summary>
    public SortedDictionary<string, int> Found { get; } = [];

    public void Look()
    {
        // Counts before any return, so a frame without a visible ball in play breaks the runs.
        frame++;
        if (match.mCurrentGamePlayState is < GamePlayState.eBowlerThrowBall or > GamePlayState.eFielderThrowBall
            || match.mTimelineManager.IsPlaying || Camera.Main is not { } camera)
            return;
        var place = match.BallSeenAt;
        if (camera.ToScreen(place).Z < 0.5f) return;
        var ball = camera.ToCanvas(place);
        var units = Game.Service<Canvases>().Units;
        if (ball.X < 0 || ball.Y < 0 || ball.X > units.X || ball.Y > units.Y) return;
        seen.Clear();
        foreach (var canvas in Game.All<Canvas>()) Gather(canvas, SeenOf(canvas));
        foreach (var (widget, _) in seen)
        {
            var (one, two) = (widget.ToCanvas(widget.Box.Min), widget.ToCanvas(widget.Box.Max));
            // The two corners may change order on the way to the canvas, and the test below needs
            // the lower one first.
            var (low, high) = (Vector2.Min(one, two), Vector2.Max(one, two));
            if (ball.X < low.X || ball.Y < low.Y || ball.X > high.X || ball.Y > high.Y || !widget.Covers(ball)) continue;
            var what = $"{NameOf(widget)} in {match.mCurrentGamePlayState}, {(match.IsBatting ? "batting" : "bowling")}";
            // Covered in frames 7 to 9, a widget counts 3; missed in 10, it starts again at 1 in
            // 11. A second widget of the same description in one frame adds nothing.
            var since = now.TryGetValue(what, out var stretch) && stretch.Last >= frame - 1 ? stretch.Since : frame;
            now[what] = (since, frame);
            Found[what] = Math.Max(Found.GetValueOrDefault(what), frame - since + 1);
        }
    }

    /// <summary>
    /// Opacity multiplies on the way down: 0.5 within 0.5 is 0.25, below Least, and drops the whole
    /// branch. A painted widget stands for its children, which are not searched.
    /// </summary>
    private void Gather(SceneObject at, float opacity)
    {
        foreach (var child in at.Children)
        {
            if (child is not Widget { IsActive: true } widget || SeenOf(widget) * opacity < Least || Array.IndexOf(Aims, widget.Name) >= 0) continue;
            if (widget is PaintedWidget and not Label { Text: "" }) seen.Add((widget, SeenOf(widget) * opacity));
            else Gather(widget, SeenOf(widget) * opacity);
        }
    }

    private static float SeenOf(Widget widget) => widget.Opacity * widget.Glass;

    private static string NameOf(Widget widget) => widget.Caption.Length > 0 ? $"{widget.Name} ({widget.Caption})" : $"{widget.Name} of {widget.Parent?.Name}";
}
